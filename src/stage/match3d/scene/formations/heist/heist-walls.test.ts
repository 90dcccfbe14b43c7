/*
 * Builds each wall of three arenas and measures the finished geometry against the wall's collision
 * box and the height the builder reports.
 */
import { Box3 } from 'three';
import { expect, it } from 'vitest';
import { HEISTMAP } from '../../../../../game/arenas';
import { randomStream } from '../../../../../game/core/rng';
import { rectangleOutline } from '../../../../kit3d/geometry';
import { buildFormation } from '..';

it.each([
  ['temple', 'temple'],
  ['ring', 'monolith'],
  ['garden', 'hedge'],
] as const)('keeps every wall of the %s on its collision box, and reports its height', (id, style) => {
  for (const wall of HEISTMAP.build(id).walls) {
    const outline = rectangleOutline(wall, wall.hw, wall.hh);
    // A fresh stream for each wall keeps its result independent of the walls before it.
    const built = buildFormation(style, outline, randomStream(3), 1, { role: wall.heistRole });
    const { min, max } = new Box3().setFromArray(built.geo.getAttribute('position').array);
    const misses = [
      max.x - wall.x - wall.hw,
      wall.x - wall.hw - min.x,
      max.z - wall.y - wall.hh,
      wall.y - wall.hh - min.z,
      max.y - built.h,
    ];
    // The absolute value makes falling short count as much as sticking out.
    expect(Math.max(...misses.map(Math.abs))).toBeLessThan(5);
  }
});
