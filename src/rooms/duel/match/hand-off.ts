// The end of a Showdown: pays it, and gives the results screen all that it shows and does.

import { haptic } from '../../../base/ui/feel';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { type RankInfo, rankOf } from '../../../game/meta/rank-ladder';
import { standingsOf, statsOf } from '../../../game/meta/result-state';
import type { ShowdownMode } from '../../../game/rules/modes';
import { closeResults, showResults } from '../results';
import type { ArenaResultContext } from '../results/types';
import { showMatchScreen } from '../screens';
import { currentTurn, duel, takeMatchToken } from '../state';
import type { Finish, OwnFighter, PlayedMatch } from '../types';
import { fighterName, ownNick, speciesName } from '../util';
import { exitMatch } from './exit';
import { guardResults } from './failures';
import { payMatch, showdownEnd } from './rewards';
import { onlineWaysOn } from './ways-on';

const MODE_LABELS = {
  quick: 'results.mode.quick',
  ranked: 'results.mode.ranked',
  elite: 'results.mode.elite',
  elementwar: 'results.mode.elementwar',
  livingarena: 'results.mode.livingarena',
} as const satisfies Record<ShowdownMode, string>;
/** The lobby's creature sulks only about places worse than this. */
const LAST_DECENT_PLACE = 4;

let outcomeNotedFor: PlayedMatch | undefined;

export function payAndShowResults(match: PlayedMatch, finish: Finish, more: ArenaResultContext = {}): void {
  const paid = payMatch(match, 'showdown', showdownEnd(match, finish));
  if (!paid) throw new Error('the match could not be booked');
  const { place, total } = finish;
  const { kills, reward, oldTro, newTro, rankXp, seasonXp, outcome } = paid;
  if (!finish.isCutShort) noteOutcome(match, place, total);
  showResults({
    place,
    kos: kills,
    reward,
    ...trophyChange(oldTro, newTro),
    rankXp,
    seasonXp,
    outcome,
    pending: false,
    context: { ...resultsContext(match, finish), sub: teamVerdict(finish), ...more },
  });
}

/** In a team the place alone does not say who has won. */
function teamVerdict({ place, total, placeTotal, isCutShort }: Finish): string | undefined {
  if (placeTotal === total || isCutShort) return undefined;
  return t(place === 1 ? 'result.teamwon' : 'result.teamlost');
}

export function resultsContext(match: PlayedMatch, { total, placeTotal }: Finish): ArenaResultContext {
  const { terms, state, kills, knockout, startedAt } = match;
  return {
    total,
    places: placeTotal,
    modeLabel: t(own(MODE_LABELS, terms.mode) ?? 'results.mode.solo'),
    ...creaturePlate(terms.fighter),
    standings: standingsOf(state, kills, speciesName),
    knockout,
    matchStats: state && statsOf(state, kills, (performance.now() - startedAt) / 1000),
    onClose: leaveResults,
    onAgain: () => playAgain(() => terms.mode && MV.DuelApp.launchShowdown(terms.mode)),
    ...onlineWaysOn(match),
  };
}

/** Once for each match: one who falls early sees its results twice. */
export function noteOutcome(match: PlayedMatch, place: number, total: number): void {
  if (outcomeNotedFor === match) return;
  outcomeNotedFor = match;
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

/** The results of a match that is not on screen. */
export function showOver(match: PlayedMatch, showResults: () => void): void {
  takeMatchToken();
  duel.match = match;
  showMatchScreen();
  guardResults(showResults);
}

export function leaveResults(): void {
  closeResults();
  exitMatch();
}

/** A start that refuses has told why, and the player goes back to the menus. */
export function playAgain(start: () => unknown): void {
  const hasNotStarted = currentTurn();
  closeResults();
  start();
  if (hasNotStarted()) exitMatch();
}
