/*
 * Drives whole walks through stepWalk in steps of 0.05 seconds and checks where the bodies end up
 * and which hooks were called. Each case builds a field of 1000 by 1000 with the walker at its
 * middle, (500, 500), and adds only the things it needs. The hooks are mocks, so their recorded
 * calls also show that nothing fires twice.
 */
import { expect, it, vi } from 'vitest';
import { exploreMe, type Field, type Pickup } from './field';
import { newRoamer } from './region-field';
import { newWalk, stepWalk, type Walk } from './walk';

const STILL = { x: 0, y: 0 };
const RIGHT = { x: 1, y: 0 };
/**
 * Keeps a roamer's aim unchanged when it turns, which the expected velocity [0, 55] relies on.
 */
const straightOn = () => 0.5;
const coin = (x: number): Pickup => ({ x, y: 500, r: 20, kind: 'coin', taken: false });
const roamerAt = (x: number) => newRoamer('voltfox', 1, { x, y: 500 }, Math.PI / 2);

function walkWith(field: Partial<Field>, race?: Walk['race']) {
  const hooks = { chest: vi.fn(), encounter: vi.fn(), finish: vi.fn() };
  const me = exploreMe({ sp: 'blazelion', stage: 0 }, 1000, 100);
  return {
    hooks,
    walk: newWalk(
      { W: 1000, H: 1000, me, obstacles: [], decos: [], chests: [], roamers: [], ...field },
      hooks,
      race,
    ),
  };
}

function run(walk: Walk, steering: typeof STILL, seconds: number): void {
  for (let step = 0; step < seconds * 20; step++) stepWalk(walk, steering, 0.05, straightOn);
}

it.each([
  [{ x: 1, y: 1 }, 100],
  [{ x: 2, y: 0 }, 100],
  [{ x: 0, y: -0.5 }, 50],
])('steering %o walks %d in a second', (steering, far) => {
  const { walk } = walkWith({});
  run(walk, steering, 1);
  expect(Math.hypot(walk.me.x - 500, walk.me.y - 500)).toBeCloseTo(far);
});

it('is stopped by water and by the border', () => {
  const { walk } = walkWith({ obstacles: [{ x: 700, y: 500, r: 60, kind: 'water' }] });
  run(walk, RIGHT, 3);
  // 700 less the pond's radius of 60 and the walker's of 24; unhindered it would have come to 800.
  expect(walk.me.x).toBeCloseTo(616);
  run(walk, { x: 0, y: -1 }, 8);
  expect(walk.me.y).toBe(24);
});

it('takes a pickup once, however long it stands on it', () => {
  // One coin is 51 away and the other 52, on either side of the reach.
  const { walk, hooks } = walkWith({ chests: [coin(551), coin(448)] });
  run(walk, STILL, 1);
  expect(hooks.chest.mock.calls).toEqual([[{ ...coin(551), taken: true }]]);
});

it.each([
  [556, true],
  [600, false],
])('a race whose last coin lies at %d as time runs out is won: %s', (x, won) => {
  // The clock runs out within the first step, which takes the walker to 505: 51 from the coin at
  // 556, but 95 from the one at 600.
  const { walk, hooks } = walkWith({ chests: [coin(x)] }, { goal: 1, timeLeft: 0.04 });
  run(walk, RIGHT, 1);
  expect(hooks.finish.mock.calls).toEqual([[won]]);
  expect([walk.race?.timeLeft, walk.me.x]).toEqual([0, 505]);
});

it('a wild creature flees from near by, is caught up with, and is met once', () => {
  const { walk, hooks } = walkWith({ roamers: [roamerAt(600), roamerAt(100)] });
  run(walk, STILL, 0.05);
  // The first is 100 away and flees at 55 times 1.4; the second, 400 away, wanders at 55.
  expect(walk.roamers.map(({ vx, vy }) => [Math.round(vx), Math.round(vy)])).toEqual([
    [77, 0],
    [0, 55],
  ]);
  // At 100 against 77 the walker gains 23 a second.
  run(walk, RIGHT, 5);
  expect(hooks.encounter.mock.calls).toEqual([[walk.roamers[0]]]);
  expect(walk.t).toBeLessThan(3);
});
