/*
 * Pins the outline, scattering, noise and mesh helpers to numbers that can be worked out by hand.
 * Most cases start from one 100 x 100 square, and the meshes are checked through their bounding
 * box, attributes or normals instead of vertex by vertex. Random streams get fixed seeds, so each
 * run sees the same shapes.
 */
import { Box3, type BufferGeometry, Color, LineCurve3, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { sineHash } from '../../../game/core/noise';
import { randomStream } from '../../../game/core/rng';
import {
  chaikin,
  distanceBetween,
  extrudePoly,
  extrudeRing,
  type FormationPart,
  flatPoly,
  heightfieldMesh,
  noisyTube,
  rectangleOutline,
  resampleLoop,
  resamplePoly,
  scalePoly,
  scatterInPolygon,
  signedDistance,
  simplifyPoly,
  stoneColumn,
  vnoise3,
  wobbleLoop,
} from '.';

/**
 * Corners (0, 200), (100, 200), (100, 300) and (0, 300), in that order; the sizes passed in are
 * halves.
 */
const SQUARE = rectangleOutline({ x: 50, y: 250 }, 50, 50);
const boxOf = (geometry: BufferGeometry) => new Box3().setFromArray(geometry.getAttribute('position').array);

it('resamples, cuts and simplifies outlines', () => {
  const counts = [
    resamplePoly(SQUARE),
    resamplePoly(SQUARE, 500),
    chaikin(SQUARE),
    wobbleLoop(SQUARE, 5, randomStream(1)),
  ];
  // Each 100 long edge gives round(100 / 36) = 3 pieces, so 12 points; a step of 500 still leaves
  // one piece per edge. Two cutting passes make 4, 8, 16, and the wobble raises 2 * 4 to its
  // minimum of 24.
  expect(counts.map((outline) => outline.length)).toEqual([12, 4, 16, 24]);
  expect(simplifyPoly(SQUARE.toSpliced(1, 0, { x: 50, y: 200.5 }))).toEqual(SQUARE);
  expect(resampleLoop([SQUARE[0], SQUARE[0]], 3)).toEqual([SQUARE[0], SQUARE[0], SQUARE[0]]);
  expect([signedDistance(10, 250, SQUARE), signedDistance(103, 304, SQUARE)]).toEqual([10, -5]);
});

it.each([
  ['a solid', extrudePoly(SQUARE, 40, 7, 5), 5, 45],
  ['a solid lower than its bevels', extrudePoly(SQUARE, 10), -5, 10],
  ['a ring', extrudeRing(SQUARE, scalePoly(SQUARE, 0.5), 17), 0, 17],
  ['a flat shape', flatPoly(SQUARE, 2), 2, 2],
])('stands %s on its outline', (_what, geometry, bottom, top) => {
  const { min, max } = boxOf(geometry);
  expect([...min, ...max]).toEqual([0, bottom, 200, 100, top, 300].map((value) => expect.closeTo(value, 3)));
});

it('scatters discs deepest first and apart, and always finds one', () => {
  const sites = scatterInPolygon(scalePoly(SQUARE, 3), randomStream(2), 12, 26, 10);
  expect(sites.map((site) => site.d)).toEqual(sites.map((site) => site.d).sort((a, b) => b - a));
  expect(
    sites.filter((a) => sites.some((b) => a !== b && distanceBetween(a, b) < 0.72 * (a.r + b.r))),
  ).toEqual([]);
  // With a least radius of 300 the grid step is 210, so its first row would lie at 200 + 105, past
  // the far edge at 300. There are no candidates, and the centroid is returned.
  expect(scatterInPolygon(SQUARE, randomStream(2), 300, 400, 5)).toEqual([{ x: 50, y: 250, r: 300, d: 300 }]);
});

it.each([0, 30])('sinks the rim of a heightfield under the floor (crease %d)', (faceted) => {
  const parts: FormationPart[] = [];
  expect(heightfieldMesh(parts, SQUARE, { step: 10, faceted, fn: () => 20, col: () => new Color() })).toBe(
    20,
  );
  const { min, max } = boxOf(parts[0]);
  expect([min.y, max.y]).toEqual([expect.closeTo(-5.85), expect.closeTo(20.15)]);
  expect([parts[0].index, Object.keys(parts[0].attributes).sort()]).toEqual([
    null,
    ['aGlow', 'color', 'normal', 'position'],
  ]);
  // Every third number from index 1 is a y, so this asks that no normal points sideways or down.
  expect(parts[0].getAttribute('normal').array.every((value, index) => index % 3 !== 1 || value > 0)).toBe(
    true,
  );
});

it.each([
  ['spire', stoneColumn(randomStream(1), 10, 60)],
  ['tube', noisyTube(new LineCurve3(new Vector3(), new Vector3(0, 50, 0)), 4, 6, () => 5, randomStream(1))],
])('turns the faces of a %s outward', (_what, geometry) => {
  geometry.computeVertexNormals();
  // Both shapes have six points to a ring, so vertex 8 is the third point of the second ring. With
  // y set to 0 its position points straight away from the upright axis.
  const [position, normal] = ['position', 'normal'].map((name) =>
    new Vector3().fromBufferAttribute(geometry.getAttribute(name), 8),
  );
  expect(position.setY(0).dot(normal)).toBeGreaterThan(0);
});

it('gives the lattice hash at lattice points, whatever was asked before', () => {
  // Indices four steps apart differ by 16384 and share a cache slot, so later queries evict
  // earlier ones.
  for (let index = -40000; index < 40000; index += 4096)
    expect(vnoise3(index, 3, -2)).toBe(sineHash(index, 3, -2));
});
