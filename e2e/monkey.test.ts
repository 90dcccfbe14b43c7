// A short life of the seeded monkey from each fixture save. `npm run monkey` lets it live longer.
import { afterAll, describe, it } from 'vitest';
import { type Life, live } from '../tools/monkey/run';
import { openJungle } from '../tools/monkey/site';

const SHORT = { steps: 120, limitMs: 20_000 };
const LIVES: readonly Life[] = [
  { save: 'new', seed: 1, ...SHORT },
  { save: 'week', seed: 2, ...SHORT },
  { save: 'everything', seed: 3, ...SHORT },
];

const jungle = await openJungle();
afterAll(jungle.close);

describe.concurrent('a monkey finds no way to break the game', () => {
  it.for(LIVES)('from the save $save, seed $seed', async (life, { expect }) => {
    const { faults, trail } = await live(jungle, life);
    expect(faults.length ? [...trail, ...faults] : []).toEqual([]);
  });
});
