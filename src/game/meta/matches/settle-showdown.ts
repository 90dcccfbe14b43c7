// Books a Showdown: trophies, rewards, counters and streak.
import {
  type AppliedResult,
  addSeasonXp,
  applyMatchResult,
  grant,
  type MatchOutcome,
  peakRankXp,
} from '../../rules/economy';
import { consumeDoubleXp } from '../onboarding/first-wins';
import { countMatch } from '../progression/stats';
import { rankOf } from '../rank-ladder';
import type { SaveRecord } from '../save-record';
import { type ResultOutcome, recordOutcome } from '../streak';

interface ShowdownEnd extends MatchOutcome {
  /** The creature that fought. */
  uid?: string;
  damageDealt: number;
}

export interface ShowdownSettlement extends AppliedResult {
  /** Season XP for ranks never reached before. */
  rankXp: number;
  outcome: ResultOutcome;
}

const PODIUM = 3;

export function settleShowdown(save: SaveRecord, end: ShowdownEnd): ShowdownSettlement {
  const { uid, place, isCutShort = false, advance, damageDealt } = end;
  const creature = save.creatures.find((candidate) => candidate.uid === uid);
  // Must run before the ranks are compared below: they need `save.trophies` as the match leaves
  // it, and `oldTro` as it was before.
  const applied = applyMatchResult(save, creature, end);
  // First place in a match cut short isn't a win yet, as its end may still be booked.
  const won = place === 1 && !isCutShort;
  // Kills of a first part were counted when that was booked: 3 at the end after 1 in the advance
  // add 2.
  countMatch(save, {
    won,
    onPodium: place <= PODIUM && !isCutShort,
    isKnown: advance !== undefined,
    kills: Math.max(0, applied.kills - (advance?.kills ?? 0)),
    tro: applied.tro,
    creature,
  });
  const rankXp = peakRankXp(save, rankOf(applied.oldTro).index, rankOf(save.trophies).index);
  addSeasonXp(save, rankXp);
  const outcome = recordOutcome(save, isCutShort ? null : won, damageDealt);
  const settled = { ...applied, rankXp, outcome };
  doubleFirstXp(save, settled);
  return settled;
}

/**
 * Grants the same XP a second time, then doubles the reported figure, so 50 shows as 100. A reward
 * without XP returns before `consumeDoubleXp` is called.
 */
function doubleFirstXp(save: SaveRecord, { reward }: ShowdownSettlement): void {
  if (!reward.xp || !consumeDoubleXp(save)) return;
  grant(save, { xp: reward.xp });
  reward.xp *= 2;
}
