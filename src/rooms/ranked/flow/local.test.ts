// @vitest-environment happy-dom
// A match against a bot from its ban to its booking. The screens answer at once, and the test says who wins each round.
import { expect, it, vi } from 'vitest';
import { freshCreature, newGame, S } from '../../../base/save';
import { lend } from '../../../base/ui/testing/app-page';
import type { MatchResultState } from '../../../game/meta/result-state';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { showRankedResults } from '../results';
import { playBot } from './local';
import type { Arena } from './match';

// Plays whole bot matches through the real `playBot` and `RankedMatch` on a fresh save, with
// screens, choices and the results page replaced. A fake `DuelApp` takes each round's winner from
// a list and calls back at once. The outcome is read from the counts in the save and from what the
// results page was given.
vi.mock('../net/place', () => ({ keepPlace() {} }));
vi.mock('../results', () => ({ showRankedResults: vi.fn() }));
vi.mock('../screens/gauntlet', () => ({
  showGauntletHUD: () => () => {},
  async showRankedVsIntro() {},
  async showKOTransition() {},
}));
vi.mock('./introduction', () => ({ async introduceRival() {} }));
vi.mock('./choices', () => ({
  chooseBan: async () => '',
  chooseTeam: async () => S.creatures.slice(0, 3),
}));

type RoundEnds = Record<'onAwardDue' | 'onLocalMatchEnd', (state: MatchResultState) => void>;

it.each([
  ['won', 0, [1, 0]],
  ['lost', 1, [0, 1]],
])('a match against a bot that stood 2:2 is %s with its last round', async (_, lastWinner, booked) => {
  newGame();
  S.creatures = SPECIES_IDS.slice(0, 6).map((sp) => freshCreature(sp));
  // Slot 0 is the player. The first four rounds leave two fallen on each side, so the fifth
  // decides.
  const winners = [0, 1, 0, 1, lastWinner];
  function startLocal(_mine: unknown, _players: unknown, { onAwardDue, onLocalMatchEnd }: RoundEnds): void {
    // `??` lets a winner of 0 through. A sixth round would find the list empty and fail the test.
    const winner = winners.shift() ?? expect.unreachable();
    const state = { winner, fighters: [], mySlot: 0, over: true, winningTeam: -1, seconds: 9 };
    // The award comes first, as it books the match. The second call resolves the round that
    // `fight` waits for.
    onAwardDue(state);
    onLocalMatchEnd(state);
  }
  lend({ DuelApp: { prepareLocal() {}, startLocal } });
  const arena: Partial<Arena> = { showMatchScreen() {}, exitMatch() {} };
  await playBot({ arena: arena as Arena, searchAgain() {} });
  // The empty list shows that all five rounds were played.
  expect([S.rankedWins ?? 0, S.rankedLosses ?? 0, winners]).toEqual([...booked, []]);
  expect(showRankedResults).toHaveBeenLastCalledWith(
    expect.objectContaining({ won: lastWinner === 0 }),
    expect.anything(),
  );
});
