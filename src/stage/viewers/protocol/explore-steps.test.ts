/*
 * Twelve seeded fields each get steps and then stairs, and every obstacle is checked against both.
 * Obstacles that stand on one level are counted as a share over all fields together, while the
 * number of stairs has to hold in each field.
 */
import { expect, it } from 'vitest';
import { TAU, times } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import type { Round } from '../../../game/meta/world/field';
import { regionField } from '../../../game/meta/world/region-field';
import { REGIONS } from '../../../game/meta/world/regions';
import { isOnStairs } from './explore-stairs';
import { levelSeenAt, stairsOn, stepsOn } from './explore-steps';

const LEAD = { sp: 'voltfox', stage: 1, lvl: 5 } as const;
/**
 * One height for each step of a mesa, from its foot up. With fewer than three, `stepsOn` would
 * read undefined and its edges would become NaN.
 */
const HEIGHTS = [40, 50, 66];

it('leads the steps around what stands on them, and keeps it off the stairs', () => {
  const fields = times(12, (seed) => {
    const field = regionField(REGIONS.stonepeak, LEAD, randomStream(seed), 'never');
    const steps = stepsOn(field, HEIGHTS, randomStream(seed));
    const stairs = stairsOn(steps, field).flat();
    const standsWhole = ({ x, y, r }: Round) => {
      const around = times(16, (side) => {
        const angle = (TAU * side) / 16;
        return levelSeenAt(steps, [], { x: x + 0.9 * r * Math.cos(angle), y: y + 0.9 * r * Math.sin(angle) });
      });
      // Land below all steps counts as a level too, as -1. Undefined means that a wall is seen
      // there, so the first side is checked apart: sixteen times undefined would otherwise pass as
      // equal.
      return around[0] !== undefined && around.every((level) => level === around[0]);
    };
    return {
      stairs: stairs.length,
      things: field.obstacles.length,
      whole: field.obstacles.filter(standsWhole).length,
      onStairs: field.obstacles.filter((thing) =>
        stairs.some((flight) => isOnStairs(flight, thing, thing.r)),
      ),
    };
  });
  const sum = (of: 'things' | 'whole') => fields.reduce((total, field) => total + field[of], 0);
  // Where many crowd together, one may still stand across an edge.
  expect(sum('whole') / sum('things')).toBeGreaterThan(0.85);
  expect(fields.flatMap(({ onStairs }) => onStairs)).toEqual([]);
  expect(Math.min(...fields.map(({ stairs }) => stairs))).toBeGreaterThan(3);
});
