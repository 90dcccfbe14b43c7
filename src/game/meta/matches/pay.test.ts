/*
 * Plays matches through `bookMatch` against whole saves and checks that each pays once, however
 * its news arrives. The main device is a pair of equal saves: one books the end in a single step,
 * the other books a break-off first and then the end, and both must come out alike. The other
 * tests cover the accounts themselves: dues noted and struck off, unnamed matches closed, spoiled
 * figures, and the daily limit for parties.
 */
import { expect, it } from 'vitest';
import { restoreSave } from '../restore';
import { FIXTURE_TIME, FIXTURES } from '../testing/fixtures';
import { closeUnnamed, type MatchEnds, noteDue, openAdvances, openDues, RESULT_HOLDS_MS } from './accounts';
import { bookMatch } from './pay';

const NOW = Date.parse(FIXTURE_TIME);
/**
 * A fixed 0.1 lies below the heist's gem chance of 0.45, and lets two saves roll alike.
 */
const TERMS = { now: NOW, tzOffsetMin: 0, rng: () => 0.1 };
const SEAT = { player: 'ann', roomId: 'room', beganAt: 0 };
const END: MatchEnds['showdown'] = {
  kind: 'showdown',
  ...{ uid: 'c4', origin: 'quick', forTrophies: true, place: 1, kills: 3, isCutShort: false },
  ...{ totalPlayers: 10, totalPlaces: 10, damageDealt: 900 },
};
const DEEDS = { caps: 1, returns: 1, carrierKOs: 0 };
const HEIST: MatchEnds['heist'] = {
  kind: 'heist',
  uid: 'c4',
  ...{ party: true, won: true, draw: false, kills: 2, score: { mine: 1, theirs: 0 }, deeds: DEEDS },
};
const SANTA: MatchEnds['santa'] = {
  kind: 'santa',
  uid: 'c4',
  ...{ party: true, outcome: 'elves', iAmSanta: false, santaIdx: 1, kills: 2, santaName: '' },
};
const player = () => FIXTURES.week(NOW);

it.each([1, 3, 4, 6])(
  'a match that broke off and ends in place %i after all pays in two parts what it would have paid in one',
  (place) => {
    const [once, twice] = [player(), player()];
    const end = { ...END, place };
    bookMatch(once, { id: 'a' }, 'showdown', end, TERMS);
    // An end in place 1 gets a first part in place 3; places 4 and 6 stay as they are.
    const soFar = { ...END, place: Math.max(3, place), kills: 1, isCutShort: true };
    expect(bookMatch(twice, { id: 'a', seat: SEAT }, 'showdown', soFar, TERMS)?.tro).toBe(0);
    expect(openAdvances(twice, NOW)).toMatchObject([{ id: 'a', advance: { player: 'ann', kills: 1 } }]);
    // A second break-off under the same id finds the advance and pays nothing.
    expect(bookMatch(twice, { id: 'a', seat: SEAT }, 'showdown', soFar, TERMS)).toBeNull();
    bookMatch(twice, { id: 'a' }, 'showdown', end, TERMS);
    // Compares entire saves, so counters, trophies and the account left behind must agree as well
    // as the currency.
    expect(twice).toEqual(once);
    expect(bookMatch(twice, { id: 'a' }, 'showdown', end, TERMS)).toBeNull();
    expect(twice).toEqual(once);
  },
);

it.each([HEIST, SANTA])('a $kind that broke off and ends after all pays only what is missing', (end) => {
  const [once, twice] = [player(), player()];
  bookMatch(once, { id: 'a' }, end.kind, end, TERMS);
  // The break-off is paid as a Showdown even though the match ends as another kind; settling the
  // event subtracts that pay.
  const soFar = { ...END, place: 10, kills: 1, isCutShort: true, damageDealt: 0 };
  bookMatch(twice, { id: 'a', seat: SEAT }, 'showdown', soFar, TERMS);
  expect(bookMatch(twice, { id: 'a' }, end.kind, end, TERMS)).not.toBeNull();
  expect(bookMatch(twice, { id: 'a' }, end.kind, end, TERMS)).toBeNull();
  expect(twice).toMatchObject(once);
});

it('once the next match in a room begins, an earlier one waits only for a result that names it', () => {
  const save = player();
  const soFar = { ...END, isCutShort: true };
  bookMatch(save, { id: 'unnamed', seat: SEAT }, 'showdown', soFar, TERMS);
  bookMatch(save, { id: 'named', seat: { ...SEAT, match: 'm' } }, 'showdown', soFar, TERMS);
  const awaited = () => openAdvances(save, NOW).map(({ id }) => id);
  closeUnnamed(save, 'another room', NOW);
  expect(awaited()).toEqual(['unnamed', 'named']);
  // Closing drops the advance, and an account with neither a due nor an advance counts as paid.
  // The late result for `unnamed` therefore gets null, while `named` still waits.
  closeUnnamed(save, SEAT.roomId, NOW);
  expect([awaited(), bookMatch(save, { id: 'unnamed' }, 'showdown', END, TERMS)]).toEqual([['named'], null]);
});

it("a stranger's figures never make the save look damaged", () => {
  const save = player();
  noteDue(save, 'a', { ...END, kills: 0.5, damageDealt: 1e300, place: 2.5 }, NOW);
  noteDue(save, 'b', { ...END, place: Number.NaN }, NOW);
  // JSON has no NaN and writes it as null, so the round trip shows what the next start would
  // really read.
  const stored = JSON.parse(JSON.stringify(save));
  expect([openDues(save).length, restoreSave(stored, save).damaged]).toEqual([1, false]);
  expect(bookMatch(save, { id: 'b' }, 'showdown', END, TERMS)).not.toBeNull();
});

it('a paid match owes nothing again, and is forgotten only when nobody can ask for it any more', () => {
  const save = player();
  noteDue(save, 'a', { ...END, place: 5 }, NOW);
  // A later note for an unpaid match replaces the earlier one: place 5 gives way to place 1.
  noteDue(save, 'a', END, NOW);
  expect(openDues(save)).toEqual([{ id: 'a', due: END }]);
  bookMatch(save, { id: 'a' }, 'showdown', END, TERMS);
  noteDue(save, 'a', END, NOW);
  expect(openDues(save)).toEqual([]);
  // At exactly the holding time the paid `a` is dropped, since an account that owes nothing must
  // be strictly younger to stay.
  noteDue(save, 'b', END, NOW + RESULT_HOLDS_MS);
  expect(save.matchAccounts?.map(({ id }) => id)).toEqual(['b']);
  // By now `b` is two holding times older than `c`, but it still has a due, and age doesn't remove
  // that.
  bookMatch(save, { id: 'c' }, 'showdown', END, { ...TERMS, now: NOW + 3 * RESULT_HOLDS_MS });
  expect(openDues(save).map(({ id }) => id)).toEqual(['b']);
});

it.each([
  [HEIST, SANTA],
  [SANTA, HEIST],
])("a party's $kind pays a quarter from the sixth of a day on, whatever else was played", (end, other) => {
  const save = player();
  const coinsFor = (played: typeof end, match: number) =>
    bookMatch(save, { id: `${played.kind} ${match}` }, played.kind, played, TERMS)?.reward.coins ?? 0;
  // Five matches of the other kind go first, to show that the two kinds are counted apart.
  for (let match = 0; match < 5; match++) coinsFor(other, match);
  // The heist brings 180 + 40 + 42 = 262 coins five times, then 65 for the sixth and the seventh.
  const coins = Array.from({ length: 7 }, (_, match) => coinsFor(end, match));
  expect(coins.slice(0, 5)).toEqual(Array(5).fill(coins[0]));
  expect(coins.slice(5)).toEqual(Array(2).fill(Math.floor(coins[0] / 4)));
  // Without this, a pay of 0 would pass both checks above.
  expect(coins[0]).toBeGreaterThan(0);
});
