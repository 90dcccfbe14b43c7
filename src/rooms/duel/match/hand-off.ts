// The end of a Showdown: pays it, and gives the results screen all that it shows and does.

import { haptic } from '../../../base/ui/feel';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import { type MatchResultState, placeOf, standingsOf, statsOf } from '../../../game/meta/result-state';
import { onlineWaysOn } from '../online/ways-on';
import { closeResults, showResults } from '../results';
import type { ArenaResultContext } from '../results/types';
import { currentTurn, duel } from '../state';
import type { OwnFighter } from '../types';
import { fighterName, ownNick, speciesName } from '../util';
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

let outcomeNotedFor: number | undefined;

export function finishLocalPlace(state: MatchResultState): void {
  payAndShowResults(placeOf(state), state.fighters.length);
}

/** Of the match in `duel.renderState`, when there is one. `totalPlaces` counts teams in a team match. */
export function payAndShowResults(
  place: number,
  total: number,
  totalPlaces = total,
  more: ArenaResultContext = {},
): void {
  const paid = applyMatchRewards(place, total, totalPlaces) ?? duel.rewardsPaid;
  if (!paid) throw new Error('the match could not be booked');
  const { kills, reward, oldTro, newTro, rankXp, seasonXp, outcome } = paid;
  noteOutcome(place, total);
  showResults({
    place,
    kos: kills,
    reward,
    ...trophyChange(oldTro, newTro),
    rankXp,
    seasonXp,
    outcome,
    pending: false,
    context: { ...resultsContext(total, totalPlaces), ...more },
  });
}

/** `places` counts teams in a team match. */
export function resultsContext(total: number, places: number): ArenaResultContext {
  const { renderState, myKills } = duel;
  return {
    total,
    places,
    modeLabel: t(own(MODE_LABELS, duel.localShowdownMode) ?? 'results.mode.solo'),
    ...creaturePlate(duel.myFighter),
    standings: standingsOf(renderState, myKills, speciesName),
    knockout: duel.myKnockout,
    matchStats:
      renderState && statsOf(renderState, myKills, (performance.now() - duel.matchStartedAt) / 1000),
    onClose: leaveResults,
    onAgain: () => playAgain(replayShowdown),
    ...onlineWaysOn(),
  };
}

/** Once for each match: one who falls early sees its results twice. */
export function noteOutcome(place: number, total: number): void {
  if (outcomeNotedFor === duel.matchStartedAt) return;
  outcomeNotedFor = duel.matchStartedAt;
  soundOutcome(place === 1);
  MV.MVPedestal?.noteResult(place > 1 && place <= LAST_DECENT_PLACE && total > 2 ? 'neutral' : place === 1);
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
  return rank.index > rankOf(oldTrophies).index ? rank : null;
}

export function creaturePlate(creature: OwnFighter | null | undefined): ArenaResultContext {
  if (!creature) return {};
  const { sp, stage = 0, lvl, uid } = creature;
  return {
    creatureSp: sp,
    creatureStage: stage,
    creatureName: fighterName(creature),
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
  if (duel.localShowdownMode) MV.DuelApp.launchShowdown(duel.localShowdownMode);
}
