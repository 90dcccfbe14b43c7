// What the fighters wear: the aura of the save, and the winter season's hats, trails and knock-out effects.
import { askSeasonTwo } from '../../base/platform/season-two';
import { S } from '../../base/save';
import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import type { SlotCosmetics } from '../../game/wire/match-request';
import { duel } from './state';
import type { OwnFighter } from './types';

type Wearer = Pick<OwnFighter, 'sp' | 'uid'>;

/** With `picks`, the hats of a whole series by species. Null when the player wears nothing. */
export function myCos(creature?: Wearer | null, picks: readonly Wearer[] = []): SlotCosmetics | null {
  const season = winterSeason();
  const worn = Object.entries({
    ...attempt('cosmetics.hats', () =>
      picks.length ? hatsOf(picks) : { h: hatOf(creature ?? duel.myFighter) },
    ),
    a: funFlags.on('auraFx') && S.skins.global,
    t: attempt('cosmetics.trail', () => season?.equipped(S, 'trail')),
    k: attempt('cosmetics.ko', () => season?.equipped(S, 'ko')),
  }).filter(([, item]) => item);
  return worn.length ? Object.fromEntries(worn) : null;
}

export function botCosmetics({ sp, name, isReal }: OwnFighter): SlotCosmetics {
  return isReal ? {} : { h: winterSeason()?.botHat(`${name || 'bot'}|${sp}`) ?? undefined };
}

function hatsOf(picks: readonly Wearer[]): Pick<SlotCosmetics, 'hs'> {
  const hats = picks.map((pick) => [pick.sp, hatOf(pick)]).filter(([, hat]) => hat);
  return hats.length ? { hs: Object.fromEntries(hats) } : {};
}

function hatOf(wearer: Wearer | null): string | undefined {
  return (wearer && winterSeason()?.localHatForSp(S, wearer.sp, wearer.uid)) || undefined;
}

function winterSeason() {
  return askSeasonTwo('isActive') ? MV.MVSeason2 : undefined;
}
