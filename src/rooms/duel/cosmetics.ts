// What the fighters wear: the aura of the save, and the winter season's hats, trails and knock-out effects.
import { mvNow } from '../../base/platform/clock';
import { askSeasonTwo } from '../../base/platform/season-two';
import { S } from '../../base/save';
import { funFlags } from '../../game/core/flags';
import { attempt } from '../../game/core/report';
import { botHat, equipped, localHatForSp } from '../../game/meta/seasons/cosmetics';
import type { SlotCosmetics } from '../../game/wire/match-request';
import type { OwnFighter } from './types';

type Wearer = Pick<OwnFighter, 'sp' | 'uid'>;

/** With `picks`, the hats of a whole series by species. Null when the player wears nothing. */
export function myCos(creature?: Wearer | null, picks: readonly Wearer[] = []): SlotCosmetics | null {
  const isWinter = askSeasonTwo('isActive');
  const worn = Object.entries({
    ...attempt('cosmetics.hats', () => (picks.length ? hatsOf(picks) : { h: hatOf(creature ?? null) })),
    a: funFlags.on('auraFx') && S.skins.global,
    t: isWinter && equipped(S, 'trail'),
    k: isWinter && equipped(S, 'ko'),
  }).filter(([, item]) => item);
  return worn.length ? Object.fromEntries(worn) : null;
}

export function botCosmetics({ sp, name, isReal }: OwnFighter): SlotCosmetics {
  return isReal ? {} : { h: botHat(`${name || 'bot'}|${sp}`, mvNow()) ?? undefined };
}

/** In a match with Santa, only his seat is dressed as Santa. Without a seat of his, all keep what they wear. */
export function withSantaCostume(
  worn: Readonly<Record<string, SlotCosmetics>>,
  santaSeat = -1,
): Record<string, SlotCosmetics> {
  if (santaSeat < 0) return worn;
  const dressed = Object.entries(worn).map(([seat, record]) => [
    seat,
    record.h === 'santa' ? { ...record, h: 'beanie' } : record,
  ]);
  return { ...Object.fromEntries(dressed), [santaSeat]: { ...worn[santaSeat], h: 'santa' } };
}

function hatsOf(picks: readonly Wearer[]): Pick<SlotCosmetics, 'hs'> {
  const hats = picks.map((pick) => [pick.sp, hatOf(pick)]).filter(([, hat]) => hat);
  return hats.length ? { hs: Object.fromEntries(hats) } : {};
}

function hatOf(wearer: Wearer | null): string | undefined {
  return (wearer && localHatForSp(S, mvNow(), wearer.sp, wearer.uid)) || undefined;
}
