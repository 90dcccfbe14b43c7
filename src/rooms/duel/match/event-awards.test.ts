// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { newGame, S, SAVE_KEY } from '../../../base/save';
import { book, bushWarAward, heistAward, mutationAward } from './event-awards';
import { santaAward } from './santa';

// Checks that an event award is added to what storage holds at that moment, and that a booking
// which throws changes neither memory nor storage. Each test starts from a new game at a fixed
// date, with the results screens replaced by empty functions.
vi.mock('../results', () => ({
  showResults() {},
  celebrate() {},
  closeResults() {},
  showRankUpAnimation() {},
}));

const WON = { won: true, draw: false, kills: 2 };
const DEEDS = { caps: 1, returns: 0, carrierKOs: 0 };
const WAYS = { close() {}, again() {} };
const stored = () => JSON.parse(localStorage.getItem(SAVE_KEY) ?? '');

beforeEach(() => {
  // The finale of a season pays double.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2026, 0, 1) });
  newGame();
});

it.each([
  [
    'heist',
    () => heistAward({ ...WON, deeds: DEEDS, score: { mine: 1, theirs: 0 } }, WAYS),
    { trophies: 123, wins: 1, seasonXp: 40 },
  ],
  [
    'bush war',
    () => bushWarAward({ ...WON, myTeamKills: 5, theirKills: 2, myKills: 2 }, WAYS),
    { trophies: 103, wins: 1, seasonXp: 30 },
  ],
  [
    'Mutation Showdown',
    () => mutationAward({ ...WON, place: 1, total: 10, winnerName: '' }, WAYS),
    { trophies: 120, wins: 1, seasonXp: 20, matchesPlayed: 1, wheelSpins: 1 },
  ],
  [
    'Zuzud Oduvavur',
    () => santaAward({ outcome: 'santa', iAmSanta: true, santaIdx: 0, kills: 4, santaName: '' }, WAYS),
    { trophies: 130, wins: 1, seasonXp: 30, matchesPlayed: 1 },
  ],
])('a %s is paid on top of what another tab has saved in that moment', (_mode, award, paid) => {
  // Changes storage but not the save in memory, as another tab would. The heist must end at 123,
  // which is 23 on top of the stored 100; an award based on memory would miss the 100.
  localStorage.setItem(SAVE_KEY, JSON.stringify({ ...stored(), trophies: 100, dna: 700 }));
  award();
  expect(stored()).toMatchObject(paid);
  // A lower bound, since the award may add to the 700 but must not lose it.
  expect(stored().dna).toBeGreaterThanOrEqual(700);
  expect(S.trophies).toBe(paid.trophies);
});

it('an award that fails half-way leaves nothing behind', () => {
  const before = stored();
  const failing = () =>
    book(WAYS, (save) => {
      // Changed before the throw, so the test has a half-made change that must vanish.
      save.trophies += 23;
      throw new Error('half-way');
    });
  expect(failing).toThrow('could not be booked');
  // Memory and storage are compared separately, as either could keep the change alone.
  expect([S.trophies, stored()]).toEqual([before.trophies, before]);
});
