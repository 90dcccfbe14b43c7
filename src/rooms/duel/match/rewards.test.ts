// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { newGame, S, SAVE_KEY } from '../../../base/save';
import type { MatchEnds, MatchKind } from '../../../game/meta/matches/accounts';
import { newMatch } from '../state';
import { payLeftOvers } from './left-over';
import { oweMatch, payMatch, payOwed } from './rewards';

const WON = { won: true, draw: false, kills: 2 };
const DEEDS = { caps: 1, returns: 0, carrierKOs: 0 };
/**
 * Read from the storage and not from `S`, to see what another tab or the next start would find.
 */
const stored = () => JSON.parse(localStorage.getItem(SAVE_KEY) ?? '');
const aMatch = () => newMatch({ origin: 'bots', fighter: S.creatures[0], forTrophies: true });

beforeEach(() => {
  // The finale of a season pays double.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2026, 0, 1) });
  newGame();
});

// The trophies are counted from the 100 that the other tab has saved: the heist pays 23 on top,
// the bush war 3.
it.each<[MatchEnds[MatchKind], object]>([
  [
    { kind: 'heist', ...WON, deeds: DEEDS, score: { mine: 1, theirs: 0 } },
    { trophies: 123, wins: 1, seasonXp: 40 },
  ],
  [
    { kind: 'bushwar', ...WON, myTeamKills: 5, theirKills: 2, myKills: 2 },
    { trophies: 103, wins: 1, seasonXp: 30 },
  ],
  [
    { kind: 'mutation', ...WON, place: 1, total: 10, winnerName: '' },
    { trophies: 120, wins: 1, seasonXp: 20, matchesPlayed: 1, wheelSpins: 1 },
  ],
  [
    { kind: 'santa', outcome: 'santa', iAmSanta: true, santaIdx: 0, kills: 4, santaName: '' },
    { trophies: 130, wins: 1, seasonXp: 30, matchesPlayed: 1 },
  ],
])('%o is paid on top of what another tab has saved in that moment', (due, paid) => {
  const match = aMatch();
  oweMatch(match, due);
  // Another tab saves in between. The debt stays in the storage because the rest of the save is
  // spread in. Paying from this tab's older copy would lose the 100 trophies and the 700 dna.
  localStorage.setItem(SAVE_KEY, JSON.stringify({ ...stored(), trophies: 100, dna: 700 }));
  payOwed(match);
  expect(stored()).toMatchObject(paid);
  expect(stored().dna).toBeGreaterThanOrEqual(700);
  // The match remembers what it has paid, so a second call changes nothing.
  payOwed(match);
  expect(S).toMatchObject(paid);
});

it('a booking that fails half-way leaves nothing behind but the debt, and is tried again', () => {
  const match = aMatch();
  const due = {
    kind: 'mutation',
    uid: S.creatures[0].uid,
    ...WON,
    place: 1,
    total: 10,
    winnerName: '',
  } as const;
  oweMatch(match, due);
  // Taken after the debt was noted, so equality with it later also proves that the debt is still
  // there.
  const before = stored();
  const [fighter] = S.creatures;
  // A write to a frozen object throws in module code, which breaks the booking off in the middle.
  S.creatures[0] = Object.freeze({ ...fighter });
  expect(payMatch(match, 'mutation', due)).toBeNull();
  expect([S.trophies, stored()]).toEqual([before.trophies, before]);
  S.creatures[0] = fighter;
  // The failure left `paid` unset, and so the same call books now.
  expect([payMatch(match, 'mutation', due)?.tro, S.trophies]).toEqual([20, before.trophies + 20]);
});

it('what another tab has paid is not paid again', () => {
  const match = aMatch();
  const due = { kind: 'mutation', ...WON, place: 1, total: 10, winnerName: '' } as const;
  oweMatch(match, due);
  // The same match id with an empty memory, as another tab would have it. The copy pays, and then
  // the save itself must turn the original away.
  payOwed({ ...match, paid: {} });
  expect([payMatch(match, 'mutation', due), S.wins]).toEqual([null, 1]);
});

it('what another tab is about to show is left to that tab', async () => {
  // The stub answers with this very array, so emptying it below releases the lock.
  const held = [{ name: 'mv-match-due' }];
  vi.stubGlobal('navigator', { locks: { query: async () => ({ held }), request: async () => {} } });
  oweMatch(aMatch(), { kind: 'mutation', ...WON, place: 1, total: 10, winnerName: '' });
  await payLeftOvers();
  expect(S.wins).toBe(0);
  held.length = 0;
  await payLeftOvers();
  expect(S.wins).toBe(1);
  vi.unstubAllGlobals();
});
