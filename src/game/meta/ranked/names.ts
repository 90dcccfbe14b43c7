// Tiers, ranks and arenas in the player's language.
import { t } from '../../core/texts';
import { shownName } from '../social/trainer';
import { BOT_UID } from './bots';
import { LADDER, type TierName } from './ladder';
import type { RankedMap } from './maps';

// biome-ignore format: a table
const TIER_KEYS = {
  Unranked: 'unranked', Bronze: 'bronze', Silver: 'silver', Gold: 'gold',
  Platinum: 'platinum', Diamond: 'diamond', Master: 'master', Grandmaster: 'grandmaster',
} as const;

export function tierDisplay(tier: TierName): string {
  return t(`ranked.tier.${TIER_KEYS[tier]}`);
}

export function labelDisplay(label: string): string {
  const entry = LADDER.find((each) => each.label === label);
  return entry ? `${tierDisplay(entry.tierName)} ${entry.divisionRoman}`.trim() : label;
}

export function mapDisplay({ id }: RankedMap): string {
  return t(`ranked.map.${id}`);
}

/** The game has named its own rivals itself. */
export function shownRival(played: { opponentUid: string; opponentName: string }): string {
  const { opponentUid, opponentName } = played;
  return opponentUid === BOT_UID ? opponentName : shownName(opponentName);
}
