/*
 * Builds whole ponds through LiquidBuilder and checks the geometry and resources that come out,
 * with no renderer involved. Triangle and spark counts are exact, so a change to the ring or spark
 * tables has to be matched here. The other cases cover an outline whose middle is dry land,
 * outlines that must be refused, and the sharing and freeing of materials.
 */
import { type BufferGeometry, type Mesh, Points, Triangle, Vector3 } from 'three';
import { expect, it, vi } from 'vitest';
import { pointAround, pointInPoly, triangleCount } from '../geometry';
import type { QualityTier } from '../quality/tiers';
import { LiquidBuilder } from '.';

/**
 * Forty steps of a twentieth of pi make one full turn, so the outline closes without repeating its
 * first point.
 */
const circle = (radius: number) =>
  Array.from({ length: 40 }, (_, k) => pointAround({ x: 500, y: 300 }, (k * Math.PI) / 20, radius));
const builderOf = (tier: QualityTier) =>
  new LiquidBuilder({ uTime: { value: 0 }, tier, biomeId: 'rubble', winter: false });
const sparksOf = (pond: Mesh) => pond.children.filter((child) => child instanceof Points);

/**
 * A triangle without area fails too, because its normal is zero and y must be above 0. An empty
 * index would pass, which the exact triangle count beside it rules out.
 */
function facesUp(geometry: BufferGeometry): boolean {
  const index = Array.from(geometry.index?.array ?? []);
  return Array.from({ length: index.length / 3 }, (_, face) =>
    new Triangle().setFromAttributeAndIndices(
      geometry.getAttribute('position'),
      index[3 * face],
      index[3 * face + 1],
      index[3 * face + 2],
    ),
  ).every((face) => face.getNormal(new Vector3()).y > 0);
}

// The centre fan gives one triangle for each rim point, and each further ring two. High water has
// 48 points and 14 rings: 48 + 13 * 96 = 1296. Lava's halo ring adds 96, which makes 1392.
it.each([
  ['high', 'water', 1296, 0],
  ['medium', 'water', 288, 0],
  ['high', 'lava', 1392, 42],
  ['medium', 'lava', 352, 18],
  ['low', 'lava', 140, 0],
] as const)(
  '%s %s has %d triangles that face up, and %d sparks, whichever way its outline runs',
  (tier, kind, triangles, sparks) => {
    for (const outline of [circle(250), circle(250).reverse()]) {
      const pond = builderOf(tier).pond(kind, outline, 2100, 4);
      expect(triangleCount(pond.geometry)).toBe(triangles);
      expect(facesUp(pond.geometry)).toBe(true);
      // Centre 500 plus radius 250 is 750, and a pond this large gets the full halo of 44, hence
      // 794. The precision of -1 allows an error below 5, as the resampled rim may cut slightly
      // inside the circle.
      expect(pond.geometry.boundingBox?.max.x).toBeCloseTo(kind === 'lava' ? 794 : 750, -1);
      expect(sparksOf(pond)[0]?.geometry.getAttribute('aJ').count ?? 0).toBe(sparks);
    }
  },
);

// The centroid falls into the notch, so the grid search picks the centre instead: (50, 50), the
// first grid point that lies 50 from the shore. Straight lines from there to the far arm cross
// land, and the rings must stop before it.
it('keeps the inner rings of a horseshoe in the water', () => {
  const corners = [
    [0, 0],
    [400, 0],
    [400, 400],
    [300, 400],
    [300, 100],
    [100, 100],
    [100, 400],
    [0, 400],
  ];
  const outline = corners.map(([x, y]) => ({ x, y }));
  const { position, aEdge } = builderOf('high').pond('water', outline, 1, 0).geometry.attributes;
  const inner = Array.from({ length: position.count }, (_, vertex) => vertex).filter(
    (vertex) => aEdge.getX(vertex) > 0,
  );
  // The centre plus 13 inner rings of 48 points. The rim is left out because its edge is exactly
  // 0.
  expect(inner).toHaveLength(1 + 13 * 48);
  expect(inner.every((vertex) => pointInPoly(position.getX(vertex), position.getZ(vertex), outline))).toBe(
    true,
  );
});

it('refuses what it cannot fill', () => {
  // Fewer than three points count as empty. The NaN circle has enough points, so it gets as far as
  // the finiteness check.
  expect(() => builderOf('low').pond('water', [], 1, 0)).toThrow('empty');
  expect(() => builderOf('low').pond('water', circle(Number.NaN), 1, 0)).toThrow('not finite');
});

it('shares one material among ponds, and frees everything, the sparks too', () => {
  const builder = builderOf('high');
  const ponds = [200, 250].map((radius) => builder.pond('lava', circle(radius), 2100, 4));
  expect(ponds[0].material).toBe(ponds[1].material);
  // Four resources: the second pond's geometry and material, then those of its sparks. High lava
  // is used because it has sparks.
  const resources = [ponds[1], ...sparksOf(ponds[1])].flatMap(({ geometry, material }) =>
    [geometry, material].flat(),
  );
  const freed = resources.map((resource) => vi.spyOn(resource, 'dispose'));
  builder.dispose();
  // Once each, although two ponds share the materials: the builder frees geometries pond by pond,
  // but materials from its own map.
  expect(freed.map((spy) => spy.mock.calls.length)).toEqual([1, 1, 1, 1]);
});
