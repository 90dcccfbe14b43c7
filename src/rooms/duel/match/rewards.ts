// Books a Showdown into the save, once, whichever way the match ends.
import { mvNow } from '../../../base/platform/clock';
import { creatureByUid, S, updateSave } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { attempt } from '../../../game/core/report';
import { consumeDoubleXp } from '../../../game/meta/onboarding/first-wins';
import { countMatch } from '../../../game/meta/progression/stats';
import { rankOf } from '../../../game/meta/rank-ladder';
import { recordOutcome } from '../../../game/meta/streak';
import {
  type AppliedResult,
  applyMatchResult,
  grant,
  oneRoadOn,
  peakRankXp,
  SEASON_MAX,
  syncRoadLevel,
} from '../../../game/rules/economy';
import { duel } from '../state';
import type { MatchRewards } from '../types';

const PODIUM = 3;

/** Null when this match has been paid already. `totalPlaces` counts teams in a team match. */
export function applyMatchRewards(
  place: number,
  totalPlayers: number,
  totalPlaces = totalPlayers,
): MatchRewards | null {
  if (duel.rewardsApplied) return null;
  duel.rewardsApplied = true;
  updateSave(() => {
    duel.rewardsPaid = book(place, totalPlayers, totalPlaces);
  });
  return duel.rewardsPaid;
}

export function applyDeathAward(): void {
  const award = duel.pendingDeathAward;
  duel.pendingDeathAward = null;
  if (award) attempt('match.deathAward', award);
}

/** Pays for ranks above the best ever reached, and says how much that was. Does not save. */
export function addRankXp(oldTrophies: number): number {
  const rankXp = peakRankXp(S, rankOf(oldTrophies).index, rankOf(S.trophies).index);
  addSeasonXp(rankXp);
  return rankXp;
}

export function addSeasonXp(xp: number): void {
  S.seasonXp = Math.min(SEASON_MAX, S.seasonXp + xp);
}

function book(place: number, totalPlayers: number, totalPlaces: number): MatchRewards {
  const creature = creatureByUid(duel.myFighter?.uid);
  const levelBefore = S.lvl;
  const applied = applyMatchResult(S, creature, {
    place,
    kills: duel.myKills,
    totalPlayers,
    totalPlaces,
    mode: duel.localShowdownMode ?? undefined,
    rng: rnd,
    now: mvNow(),
  });
  // Nobody shall lose trophies because somebody else has gone.
  if (duel.isFunMatch || (duel.isCutShort && applied.tro < 0)) takeTrophiesBack(applied, levelBefore);
  countMatch(S, {
    won: place === 1,
    onPodium: place <= PODIUM,
    kills: applied.kills,
    tro: applied.tro,
    creature,
  });
  const rankXp = attempt('match.reward.season', () => addRankXp(applied.oldTro)) ?? 0;
  const damageDealt = duel.renderState?.fighters[duel.mySlot]?.damageDealt ?? 0;
  const paid = { ...applied, rankXp, outcome: recordOutcome(S, place === 1, damageDealt) };
  attempt('match.reward.dxp', () => doubleFirstXp(paid));
  return paid;
}

function takeTrophiesBack(applied: AppliedResult, levelBefore: number): void {
  S.trophies = applied.oldTro;
  Object.assign(applied, { tro: 0, newTro: applied.oldTro });
  if (!oneRoadOn()) return;
  S.lvl = levelBefore;
  applied.trainerLeveled = syncRoadLevel(S) - levelBefore;
}

function doubleFirstXp({ reward }: MatchRewards): void {
  if (!reward.xp || !consumeDoubleXp(S)) return;
  grant(S, { xp: reward.xp });
  reward.xp *= 2;
}
