// Tiers, ranks and arenas in the player's language.
import { t } from '../../core/texts';
import { shownName } from '../social/trainer';
import { BOT_UID, GHOST_UID } from './bots';
import { LADDER, type TierName } from './ladder';
import type { RankedMap } from './maps';

// biome-ignore format: a table
const TIER_KEYS = {
  Unranked: 'unranked', Bronze: 'bronze', Silver: 'silver', Gold: 'gold',
  Platinum: 'platinum', Diamond: 'diamond', Master: 'master', Grandmaster: 'grandmaster',
} as const;

const RIVAL_MARKS = [
  { uid: BOT_UID, written: ' (Bot)', key: 'ranked.rival.bot' },
  { uid: GHOST_UID, written: ' (Ghost)', key: 'ranked.rival.ghost' },
] as const;

export function tierDisplay(tier: TierName): string {
  return t(`ranked.tier.${TIER_KEYS[tier]}`);
}

/** No line breaks before the numeral. */
export function labelDisplay(label: string): string {
  const entry = LADDER.find((each) => each.label === label);
  return entry ? `${tierDisplay(entry.tierName)}\u00a0${entry.divisionRoman}`.trim() : label;
}

export function mapDisplay({ id }: RankedMap): string {
  return t(`ranked.map.${id}`);
}

/** As the player reads it: what the game has named itself is saved, and sent, with an English mark behind it. */
export function rivalDisplay(name: string, uid: string): string {
  const mark = RIVAL_MARKS.find((each) => each.uid === uid && name.endsWith(each.written));
  return mark ? t(mark.key, { name: name.slice(0, -mark.written.length) }) : name;
}

/** The game has named its own rivals itself. */
export function shownRival(played: { opponentUid: string; opponentName: string }): string {
  const { opponentUid, opponentName } = played;
  return opponentUid === BOT_UID ? opponentName : shownName(opponentName);
}
