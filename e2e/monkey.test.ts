// A short life of the seeded monkey from each fixture save. `npm run monkey` lets it live longer.
import { afterAll, describe, it } from 'vitest';
import { type Life, live } from '../tools/monkey/run';
import { openJungle } from '../tools/monkey/site';

const LIVES: readonly Life[] = [
  { save: 'new', seed: 1, steps: 120 },
  { save: 'week', seed: 2, steps: 120 },
  { save: 'everything', seed: 3, steps: 120 },
];

const jungle = await openJungle();
afterAll(jungle.close);

describe.concurrent('a monkey finds no way to break the game', () => {
  it.for(LIVES)('from the save "$save", seed $seed', async (life, { expect }) => {
    const { faults, trail } = await live(jungle, life);
    expect(faults.length ? [...trail, ...faults] : []).toEqual([]);
  });
});
