/*
 * Checks the hull on shapes whose right answer is known beforehand: a box, a flat triangle, a comb
 * of ridges and a ball. Each goes through `hullGeometry`, and its corners and normals are compared
 * with what the geometry demands.
 */
import { BoxGeometry, BufferGeometry, PlaneGeometry, SphereGeometry, Vector3 } from 'three';
import { MeshoptSimplifier } from 'three/addons/libs/meshopt_simplifier.module.js';
import { expect, it } from 'vitest';
import { hullGeometry } from './hull';

function directionsOf(geometry: BufferGeometry): { place: Vector3; outward: Vector3 }[] {
  const { position, normal } = hullGeometry(geometry).attributes;
  return Array.from({ length: position.count }, (_, vertex) => ({
    place: new Vector3().fromBufferAttribute(position, vertex),
    outward: new Vector3().fromBufferAttribute(normal, vertex),
  }));
}

it('keeps the faces of a hard corner together', () => {
  for (const { place, outward } of directionsOf(new BoxGeometry()))
    expect(outward.dot(place.normalize())).toBeCloseTo(1);
});

it('widens a blade that has no thickness', () => {
  // The corners lie at distance 1 from the centre, so `place` is already a unit vector. Drawn from
  // both sides, the faces cancel out, and only the way outward is left.
  const [a, b, c] = [0, 1, 2].map((turn) =>
    new Vector3().setFromCylindricalCoords(1, (turn * 2 * Math.PI) / 3, 0),
  );
  for (const { place, outward } of directionsOf(new BufferGeometry().setFromPoints([a, b, c, c, b, a])))
    expect(outward.dot(place)).toBeCloseTo(1);
});

it('fills the gaps between small tufts, and leaves the valleys of the large form', () => {
  const depthOf = (rows: number) => {
    const comb = new PlaneGeometry(100, 100, rows, rows).rotateX(-Math.PI / 2);
    const { position } = comb.attributes;
    for (let at = 0; at < position.count; at++)
      if (Math.floor(at / (rows + 1)) % 2 === 1) position.setY(at, -3);
    return Math.min(...directionsOf(comb).map(({ place }) => place.y));
  };
  // Rows lie 6.25 apart here, within the reach of 14 (0.14 of 100); with 4 rows they lie 25 apart,
  // beyond it.
  expect(depthOf(16)).toBeGreaterThan(-1.5);
  expect(depthOf(4)).toBeCloseTo(-3);
});

it('keeps the outline with far fewer triangles', async () => {
  await MeshoptSimplifier.ready;
  const ball = new SphereGeometry(1, 60, 40);
  const hull = hullGeometry(ball);
  expect(hull.index?.count).toBeLessThan((ball.index?.count ?? 0) / 4);
  hull.computeBoundingBox();
  const size = hull.boundingBox?.getSize(new Vector3());
  // The full width is 2, so at most 2 percent may be lost.
  expect(Math.min(size?.x ?? 0, size?.y ?? 0, size?.z ?? 0)).toBeGreaterThan(1.96);
});
