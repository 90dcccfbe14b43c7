/*
 * Checks the record of a finished match without playing one: createDuel makes a fresh state from a
 * sample request, the fields of the ending are written over it, and buildMatchResult reads the
 * outcome. The first table varies mode, ending and hero; the second follows a team result on
 * through rsFromResult and bushWarSum to the verdict the app reads.
 */
import { expect, it } from 'vitest';
import { bushWarSum, rsFromResult } from '../../../../game/meta/result-state';
import { createDuel, type DuelState } from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { simOptionsFromRequest } from '../../../../game/wire/match-request';
import type { EndedBy } from '../../../../game/wire/match-result';
import { sampleRequest } from '../../testing/sample-matches';
import { buildMatchResult } from './build-result';

// Each row gives a title, the mode, how it ended, the overwritten fields, the hero's index and the
// expected part of the result.
it.each<[string, MatchModeId, EndedBy, Partial<DuelState>, number, object]>([
  [
    'a winner who quits has not won',
    'showdown',
    'quit',
    { winner: 0 },
    0,
    { won: false, place: 10, card: { headline: 'DEFEATED' } },
  ],
  [
    'clones take no places',
    'mutation',
    'over',
    { winner: 2, winningTeam: 2 },
    0,
    { isTeam: false, total: 10, placeTotal: 10, card: { sub: 'Juno won. You finished #10 of 10.' } },
  ],
  ['the last mutant standing', 'mutation', 'over', { winner: 0 }, 0, { won: true, place: 1 }],
  [
    'a tie',
    'bushwar',
    'over',
    { winner: -1, winningTeam: -1 },
    0,
    {
      won: false,
      draw: true,
      placeTotal: 2,
      score: { mine: 0, theirs: 0, label: 'TEAM KOS' },
      card: { sub: 'TIED' },
    },
  ],
  [
    "a mate's win",
    'heist',
    'over',
    { winner: 3, winningTeam: 1 },
    4,
    { won: true, heist: { caps: 0 }, card: { headline: 'HEIST WON' } },
  ],
  [
    'Santa falls',
    'santa',
    'over',
    { winner: 0, winningTeam: 7 },
    1,
    { won: false, card: { headline: 'SANTA FELL', sub: 'You were Santa.' } },
  ],
  [
    'terrain is counted',
    'livingarena',
    'over',
    { winner: 0 },
    0,
    { won: true, stats: { terrainKills: { kills: 0, terrain: 0 } } },
  ],
])('%s', (_, mode, endedBy, ending, hero, expected) => {
  const request = sampleRequest(mode);
  // `ending` is merged last, and fields it doesn't name keep their value from createDuel.
  const state = Object.assign(createDuel(simOptionsFromRequest(request)), { over: true }, ending);
  const result = buildMatchResult(state, request, endedBy, hero);
  expect(result).toMatchObject(expected);
  // The record must survive JSON unchanged. A NaN or an infinite number would come back as null
  // and fail here.
  expect(JSON.parse(JSON.stringify(result))).toEqual(result);
});

// A winning team of -1 means a draw, which is neither a win nor a loss.
it.each([
  [0, { won: true, draw: false }],
  [1, { won: false, draw: false }],
  [-1, { won: false, draw: true }],
])('the app reads a team match that team %i won as %j', (winningTeam, verdict) => {
  const request = sampleRequest('bushwar');
  const state = Object.assign(createDuel(simOptionsFromRequest(request)), { over: true, winningTeam });
  expect(bushWarSum(rsFromResult(buildMatchResult(state, request, 'over')))).toMatchObject(verdict);
});
