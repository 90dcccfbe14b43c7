// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { createDuel, type DuelState } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { simOptionsFromRequest } from '../../../game/wire/match-request';
import { sampleRequest } from '../testing/sample-matches';
import { resultsCard } from './results-card';

/**
 * Slot 0 is the hero, as in the default of `resultsCard`. A `placement` of 0 means not placed.
 * `ending` is assigned last, so it can override anything set here, `over` included.
 */
function finished(mode: MatchModeId, ending: Partial<DuelState>, placement = 0): DuelState {
  const state = createDuel(simOptionsFromRequest(sampleRequest(mode)));
  state.fighters[0].placement = placement;
  state.fighters[1].name = 'Ava';
  // Makes the hero Santa where the mode has one; other modes skip this.
  if (state.rules?.santa) state.rules.santa.idx = 0;
  return Object.assign(state, { over: true }, ending);
}

// A winning team of 99 is neither the hero's nor negative, so it gives a plain loss, while -1
// gives a tie. The unplaced showdown loser comes out tenth of ten.
test.each<[MatchModeId, Partial<DuelState>, number, object]>([
  ['showdown', { winner: 0 }, 1, { win: true, place: 1, headline: 'VICTORY!' }],
  ['showdown', { winner: 1 }, 0, { win: false, place: 10, headline: 'DEFEATED' }],
  ['mutation', { winner: 1 }, 4, { total: 10, sub: 'Ava won. You finished #4 of 10.' }],
  ['duos', { winningTeam: 99 }, 2, { headline: 'SO CLOSE', sub: 'Your team finished #2 of 5.' }],
  ['bushwar', { winningTeam: -1 }, 0, { draw: true, sub: 'TIED', score: { label: 'TEAM KOS' } }],
  ['santa', { winningTeam: 99 }, 0, { teamResult: true, headline: 'SANTA FELL', sub: 'You were Santa.' }],
])('%s ending with %o', (mode, ending, placement, card) => {
  expect(resultsCard(finished(mode, ending, placement), mode)).toMatchObject(card);
});

// The gap alone doesn't decide: two behind is close at 8 to 10 but not at 0 to 2.
test.each([
  [0, 1, 'SO CLOSE. RUN IT BACK'],
  [0, 2, 'GET THEM NEXT TIME'],
  [8, 10, 'SO CLOSE. RUN IT BACK'],
])('a heist lost %i to %i says "%s"', (mine, theirs, sub) => {
  const state = finished('heist', { winningTeam: 1 });
  // Scores are keyed by team, and the hero's team is 0 here.
  if (state.rules?.timed) state.rules.timed.score = { 0: mine, 1: theirs };
  expect(resultsCard(state, 'heist')).toMatchObject({ win: false, sub });
});

test('leaving is never a victory', () => {
  // The state still names the hero as winner; only the third argument, `quit`, takes the win away.
  expect(resultsCard(finished('showdown', { winner: 0 }), 'showdown', true).win).toBe(false);
});
