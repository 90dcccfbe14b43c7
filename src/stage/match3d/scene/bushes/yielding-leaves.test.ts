/*
 * Feeds fighters in by slot and reads back the places handed to the shader.
 */
import { expect, it } from 'vitest';
import { YieldingLeaves } from './yielding-leaves';

it('yields to whom the player sees beside a bush, and never follows one who hides', () => {
  const leaves = new YieldingLeaves([{ x: 500, y: 500, r: 80 }]);
  const seen = () => {
    leaves.update();
    return leaves.uSeen.value.slice(0, leaves.uSeenCount.value).map(({ x, y }) => [x, y]);
  };
  // Slot 0 is 1500 from the bush, beyond 80 + 130, so it is left out.
  leaves.follow(0, { x: 2000, y: 500, alive: true }, true, 1);
  leaves.follow(1, { x: 580, y: 500, alive: true }, true, 1);
  expect(seen()).toEqual([[580, 500]]);
  // Half the yield remains, at the place last seen.
  leaves.follow(1, { x: 520, y: 510, alive: true }, false, 0.5);
  expect(seen()).toEqual([[580, 500]]);
  leaves.follow(1, { x: 500, y: 500, alive: true }, false, 1);
  expect(seen()).toEqual([]);
});
