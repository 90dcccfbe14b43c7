// The monkey is only worth its time if it can tell a fault.
import { expect, it } from 'vitest';
import { FIXTURE_TIME, FIXTURES } from '../../src/game/meta/testing/fixtures';
import { growthFaults } from './growth';
import { saveFaults } from './save-check';

it('finds what the repair would change in a save, and nothing in a sound one', () => {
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
  const visits = Array.from({ length: 40 }, (_, visit) => visit);
  const weigh = (nodes: (visit: number) => number) =>
    growthFaults(visits.map((visit) => ({ listeners: 150, nodes: nodes(visit), heapMB: 12 })));
  expect(weigh((visit) => 2000 + Math.min(visit, 8) * 500)).toEqual([]);
  expect(weigh((visit) => 2000 + visit * 100)).toEqual(['nodes grow by 100.0 with every visit home']);
});
