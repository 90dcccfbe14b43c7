// The monkey is only worth its time if it can tell a fault.
import { expect, it } from 'vitest';
import { FIXTURE_TIME, FIXTURES } from '../../src/game/meta/testing/fixtures';
import { growthFaults } from './growth';
import { saveFaults } from './save-check';

it('finds what the repair would change in a save, and nothing in a sound one', () => {
  // The fixtures are made for one fixed moment, so the outcome does not depend on the day of the
  // run.
  const saves = Object.values(FIXTURES).map((make) => make(Date.parse(FIXTURE_TIME)));
  expect(saves.flatMap((save) => saveFaults(JSON.stringify(save)))).toEqual([]);
  const [save] = saves;
  const damaged = { ...save, coins: -5, creatures: [{ ...save.creatures[0], lvl: 'high' }] };
  expect(saveFaults(JSON.stringify(damaged))).toEqual([
    'repair would change save.coins from -5 to 0',
    'repair would change save.creatures.0.lvl from "high" to 1',
  ]);
});

it('tells what climbs for ever from what was loaded once', () => {
  const rounds = Array.from({ length: 9 }, (_, round) => round);
  const weigh = (nodes: (round: number) => number) =>
    growthFaults(rounds.map((round) => ({ listeners: 150, nodes: nodes(round), heapMB: 12 })));
  // Nodes climb to 3500 by round 3 and stay there. The three warm-up rounds are dropped, so only
  // level figures remain.
  expect(weigh((round) => 2000 + Math.min(round, 3) * 500)).toEqual([]);
  // Rounds 3 to 8 remain, with 2600 to 3600 nodes. The medians of their halves are 2800 and 3400,
  // three rounds apart: 600 / 3 = 200, above the allowed 100.
  expect(weigh((round) => 2000 + round * 200)).toEqual(['nodes grow by 200.0 with every round']);
});
