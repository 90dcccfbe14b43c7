import { expect, it } from 'vitest';
import { restoreSave } from '../restore';
import { FIXTURE_TIME, FIXTURES } from '../testing/fixtures';
import { type MatchEnds, noteDue, openAdvances, openDues, RESULT_HOLDS_MS } from './accounts';
import { bookMatch } from './pay';

const NOW = Date.parse(FIXTURE_TIME);
const TERMS = { now: NOW, tzOffsetMin: 0, rng: () => 0.1 };
const SEAT = { player: 'ann', roomId: 'room', beganAt: 0 };
const END: MatchEnds['showdown'] = {
  kind: 'showdown',
  ...{ uid: 'c4', origin: 'quick', forTrophies: true, place: 1, kills: 3, isCutShort: false },
  ...{ totalPlayers: 10, totalPlaces: 10, damageDealt: 900 },
};
const DEEDS = { caps: 1, returns: 1, carrierKOs: 0 };
const player = () => FIXTURES.week(NOW);

it.each([1, 3, 4, 6])(
  'a match that broke off and ends in place %i after all pays in two parts what it would have paid in one',
  (place) => {
    const [once, twice] = [player(), player()];
    const end = { ...END, place };
    bookMatch(once, { id: 'a' }, 'showdown', end, TERMS);
    const soFar = { ...END, place: Math.max(3, place), kills: 1, isCutShort: true };
    expect(bookMatch(twice, { id: 'a', seat: SEAT }, 'showdown', soFar, TERMS)?.tro).toBe(0);
    expect(openAdvances(twice, NOW)).toMatchObject([{ id: 'a', advance: { player: 'ann', kills: 1 } }]);
    expect(bookMatch(twice, { id: 'a', seat: SEAT }, 'showdown', soFar, TERMS)).toBeNull();
    bookMatch(twice, { id: 'a' }, 'showdown', end, TERMS);
    expect(twice).toEqual(once);
    expect(bookMatch(twice, { id: 'a' }, 'showdown', end, TERMS)).toBeNull();
    expect(twice).toEqual(once);
  },
);

it("a stranger's figures never make the save look damaged", () => {
  const save = player();
  noteDue(save, 'a', { ...END, kills: 0.5, damageDealt: 1e300, place: 2.5 }, NOW);
  noteDue(save, 'b', { ...END, place: Number.NaN }, NOW);
  const stored = JSON.parse(JSON.stringify(save));
  expect([openDues(save).length, restoreSave(stored, save).damaged]).toEqual([1, false]);
  expect(bookMatch(save, { id: 'b' }, 'showdown', END, TERMS)).not.toBeNull();
});

it('a paid match owes nothing again, and is forgotten only when nobody can ask for it any more', () => {
  const save = player();
  noteDue(save, 'a', { ...END, place: 5 }, NOW);
  noteDue(save, 'a', END, NOW);
  expect(openDues(save)).toEqual([{ id: 'a', due: END }]);
  bookMatch(save, { id: 'a' }, 'showdown', END, TERMS);
  noteDue(save, 'a', END, NOW);
  expect(openDues(save)).toEqual([]);
  noteDue(save, 'b', END, NOW + RESULT_HOLDS_MS);
  expect(save.matchAccounts?.map(({ id }) => id)).toEqual(['b']);
});

it.each([
  {
    kind: 'heist',
    ...{ party: true, won: true, draw: false, kills: 2, score: { mine: 1, theirs: 0 }, deeds: DEEDS },
  },
  { kind: 'santa', party: true, outcome: 'elves', iAmSanta: false, santaIdx: 1, kills: 0, santaName: '' },
] as const)("a party's $kind pays a quarter from the sixth of a day on", (end) => {
  const save = player();
  const paid = Array.from({ length: 7 }, (_, match) =>
    bookMatch(save, { id: `${match}` }, end.kind, end, TERMS),
  );
  const coins = paid.map((settled) => settled?.reward.coins ?? 0);
  expect(coins.slice(0, 5)).toEqual(Array(5).fill(coins[0]));
  expect(coins.slice(5)).toEqual(Array(2).fill(Math.floor(coins[0] / 4)));
  expect(coins[0]).toBeGreaterThan(0);
});
