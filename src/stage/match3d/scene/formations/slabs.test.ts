/*
 * Builds slabs and whole formations from fixed seeds, so that a failure can be repeated, and
 * judges them by area and by rays instead of comparing meshes. The outline's signed distance,
 * positive inside, says where a ray from above must hit and where it must miss. Both windings have
 * to pass. The last test sends rays toward the camera to see that the groves on a plateau cover
 * nothing behind it.
 */
import { Mesh, Raycaster, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { randomStream } from '../../../../game/core/rng';
import { polyArea, rectangleOutline, signedDistance } from '../../../kit3d/geometry';
import { sceneryLook } from '../../looks';
import { splitOutline } from '../../scenery/stonework/slab-outlines';
import { buildFormation } from '.';

/**
 * Its area is 400 * 300 less the hollow of 220 * 210, which leaves 73800.
 */
const HORSESHOE = [
  [0, 0],
  [400, 0],
  [400, 300],
  [310, 300],
  [310, 90],
  [90, 90],
  [90, 300],
  [0, 300],
].map(([x, y]) => ({ x, y }));

it('tiles a bent outline without covering its hollow', () => {
  for (let seed = 1; seed <= 20; seed++) {
    const areas = splitOutline(HORSESHOE, 12000, randomStream(seed)).map(polyArea);
    expect(areas.length).toBeGreaterThan(4);
    // Two digits allow an error below 0.005, about 369 units of area, so neither overlaps nor a
    // filled hollow can pass.
    expect(areas.reduce((sum, area) => sum + area) / polyArea(HORSESHOE)).toBeCloseTo(1, 2);
  }
});

it.each([
  ['granite', 'passes'],
  ['strata', 'passes'],
  ['ruin', 'passes'],
  ['thorn', 'passes'],
  ['basalt', 'passes'],
  ['crystal', 'passes'],
  ['crystal', 'mirror'],
  ['mushroom', 'passes'],
] as const)(
  '%s in %s is solid inside its outline and leaves the floor free, in either winding',
  (style, mapId) => {
    // The copy matters, since `reverse` works in place and would turn the shared outline.
    for (const outline of [HORSESHOE, [...HORSESHOE].reverse()]) {
      const growth = sceneryLook(mapId);
      const wall = new Mesh(buildFormation(style, outline, randomStream(5), 2, { growth }).geo);
      for (let x = -17; x < 430; x += 29) {
        for (let z = -17; z < 330; z += 29) {
          const depth = signedDistance(x, z, outline);
          const hits = new Raycaster(new Vector3(x, 500, z), new Vector3(0, -1, 0)).intersectObject(wall);
          // Thorns stick out of their hedge.
          if (depth > 6 || depth < (style === 'thorn' ? -30 : -6))
            expect(hits.length > 0, `${x},${z}`).toBe(depth > 0);
        }
      }
    }
  },
);

it('plants groves on a snowy plateau that hide nobody behind it', () => {
  const outline = rectangleOutline({ x: 500, y: 400 }, 460, 320);
  const growth = sceneryLook('mirror');
  // About 54 degrees above the ground, so a ray climbs roughly 1.4 for each unit of z.
  const toCamera = new Vector3(0, Math.sin(0.95), Math.cos(0.95));
  for (const seed of [1, 2, 3]) {
    const { geo, h } = buildFormation('crystal', outline, randomStream(seed), 2, { growth });
    geo.computeBoundingBox();
    expect(geo.boundingBox?.max.y).toBeGreaterThan(h + 80);
    const plateau = new Mesh(geo);
    for (let x = 60; x < 940; x += 20) {
      const hits = new Raycaster(new Vector3(x, 30, 40), toCamera).intersectObject(plateau);
      // Seed and x are compared along with the count so that a failure names the ray.
      expect([seed, x, hits.length]).toEqual([seed, x, 0]);
    }
  }
});
