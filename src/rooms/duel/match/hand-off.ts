// The end of a Showdown: pays it, and gives the results screen all that it shows and does.

import { haptic } from '../../../base/ui/feel';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import { type MatchResultState, placeOf, standingsOf, statsOf } from '../../../game/meta/result-state';
import { closeResults, showResults } from '../results';
import type { ArenaResultContext } from '../results/types';
import { currentTurn, duel } from '../state';
import type { OwnFighter } from '../types';
import { ownNick, speciesName } from '../util';
import { exitMatch } from './exit';
import { applyMatchRewards } from './rewards';

const MODE_LABELS = {
  quick: 'results.mode.quick',
  ranked: 'results.mode.ranked',
  elite: 'results.mode.elite',
  elementwar: 'results.mode.elementwar',
  livingarena: 'results.mode.livingarena',
} as const;
/** The lobby's creature sulks only about places worse than this. */
const LAST_DECENT_PLACE = 4;

export function finishLocalPlace(rs: MatchResultState): void {
  const place = placeOf(rs);
  const total = rs.fighters.length;
  const paid = applyMatchRewards(place, total) ?? duel.rewardsPaid;
  if (!paid) throw new Error('the match could not be booked');
  const { kills, reward, oldTro, newTro, rankXp, seasonXp, outcome } = paid;
  soundOutcome(place === 1);
  MV.MVPedestal?.noteResult(place > 1 && place <= LAST_DECENT_PLACE && total > 2 ? 'neutral' : place === 1);
  const ctx: ArenaResultContext = {
    total,
    modeLabel: t(own(MODE_LABELS, duel.localShowdownMode) ?? 'results.mode.solo'),
    ...creaturePlate(duel.myFighter),
    standings: standingsOf(rs, kills, speciesName),
    knockout: duel.myKnockout,
    matchStats: statsOf(rs, kills, (performance.now() - duel.matchStartedAt) / 1000),
    onClose: leaveResults,
    onAgain: () => playAgain(replayShowdown),
  };
  showResults({
    place,
    kos: kills,
    reward,
    ...trophyChange(oldTro, newTro),
    rankXp,
    seasonXp,
    outcome,
    pending: false,
    ctx,
  });
}

/** What was really won or taken: the floor at 0 may have cut a loss. */
export function trophyChange(oldTrophies: number, newTrophies: number) {
  const rankedUp = rankGained(oldTrophies, newTrophies);
  return { oldTrophies, newTrophies, trophyDelta: newTrophies - oldTrophies, rankedUp };
}

export function soundOutcome(won: boolean): void {
  if (won) haptic('success');
  attempt('sfx.matchEnd', () => MV.sfx?.matchEnd(won));
}

export function rankGained(oldTrophies: number, newTrophies: number): RankInfo | null {
  const rank = rankOf(newTrophies);
  return rank.idx > rankOf(oldTrophies).idx ? rank : null;
}

export function creaturePlate(creature: OwnFighter | null | undefined): ArenaResultContext {
  if (!creature) return {};
  const { sp, stage = 0, lvl, uid } = creature;
  return {
    creatureSp: sp,
    creatureStage: stage,
    creatureName: speciesName(sp),
    creatureNick: ownNick(uid),
    creatureLevel: lvl,
    creatureUid: uid,
  };
}

export function leaveResults(): void {
  closeResults();
  exitMatch();
}

/** A start that refuses has told why, and the player goes back to the menus. */
export function playAgain(start: () => void): void {
  const hasNotStarted = currentTurn();
  closeResults();
  start();
  if (hasNotStarted()) exitMatch();
}

function replayShowdown(): void {
  if (duel.localShowdownMode) MV.DuelApp?.launchShowdown(duel.localShowdownMode);
}
