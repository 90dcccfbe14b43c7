/*
 * Turns small live setups into requests and checks the mode, map, seed and difficulty they come
 * out with. The same builder then feeds the validator, whose rows break one built request or more
 * and expect the full list of problems.
 */
import { expect, it } from 'vitest';
import { type LiveSetup, requestFromLive, validateRequest } from './match-request';

/**
 * Slot 0 alone is no bot, as the validator demands of the hero.
 */
const seats = (count: number) =>
  Array.from({ length: count }, (_, slot) => ({ sp: 'blazelion' as const, lvl: 1, isBot: slot > 0 }));
const request = (kind: LiveSetup['kind'], count: number, opts?: LiveSetup['opts']) =>
  requestFromLive({ kind, players: seats(count), opts });

// Seed 0 must survive as '0', since only a missing seed becomes 'local'. Showdown has no default
// map, so 'elite' ends at 'coliseum'; a `mapId` wins over a `biome`.
it.each([
  [
    'partysanta',
    {},
    { mode: 'santa', map: 'santa', seed: 'local', difficulty: { tier: 'quick', trophies: 0 } },
  ],
  ['elite', { seed: 0 }, { mode: 'showdown', map: 'coliseum', seed: '0', difficulty: { tier: 'elite' } }],
  ['practice', {}, { map: 'duel_practice' }],
  ['versus', { biome: 'duel_canyon' }, { mode: 'ranked', map: 'duel_canyon' }],
  ['quick', { mapId: 'oasis', biome: 'hollow' }, { map: 'oasis' }],
] as const)('the kind %s with %j', (kind, opts, expected) => {
  expect(request(kind, 2, opts)).toMatchObject(expected);
});

// `JSON.parse` returns `any`, which gets the name past the type of `kind`.
it('knows no kind by an inherited name', () => {
  expect(() => request(JSON.parse('"constructor"'), 2)).toThrow('unknown live mode: constructor');
});

// An unknown mode skips the head count, so three players under 'toString' bring no complaint about
// their number.
it.each([
  [request('quick', 2), []],
  [request('quick', 11), ['showdown plays 2 to 10 players, got 11']],
  [request('solo', 11), ['quickmatch plays at most 10 players']],
  [request('duel', 3), ['duel plays 2 players, got 3']],
  [
    { ...request('duel', 0), version: 2, seed: '' },
    ['version must be 1', 'seed is required', 'players must start with the hero'],
  ],
  [
    {
      ...request('duel', 2),
      mode: 'toString',
      players: [{ sp: '../x', lvl: 1, isBot: true }, null, { sp: 'blazelion', lvl: '9' }],
    },
    [
      'unknown mode',
      'slot 0 must be the human player',
      ...[0, 1, 2].map((slot) => `player ${slot} needs sp and lvl`),
    ],
  ],
  [
    null,
    [
      'version must be 1',
      'unknown mode',
      'seed is required',
      'map is required',
      'players must start with the hero',
    ],
  ],
])('names what is wrong with request %#', (asked, problems) => {
  expect(validateRequest(asked)).toEqual(problems);
});
