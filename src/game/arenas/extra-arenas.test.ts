// The committed level data of the three newer arenas, measured.

import { describe, expect, test } from 'vitest';
import { EXTRA_ARENAS } from './extra-arenas';
import { boundingBox, distance, distanceToOutline, farthestVertex, insidePolygon } from './geometry';
import {
  area,
  clearance,
  clumpSizes,
  countWithImage,
  fromEdge,
  least,
  leastGap,
  present,
  range,
  tally,
} from './testing/measures';
import type { Point } from './types';

/**
 * Pins the level data to measured numbers, so an edit to an arena has to be matched by new numbers
 * in the tables. It reads the definitions directly, before any compiling, refining or scaling, and
 * all coordinates are therefore in the 2880 by 1600 field. Counts and symmetries must match
 * exactly, while most distances are only lower or upper bounds. Several tests address walls by
 * index, so the order of the walls is part of what is checked.
 */
const CENTRE = { x: 1440, y: 800 };
const acrossX = ({ x, y }: Point) => ({ x: 2880 - x, y });
const halfTurn = ({ x, y }: Point) => ({ x: 2880 - x, y: 1600 - y });
const arenaOf = (id: string) => present(EXTRA_ARENAS.find((arena) => arena.id === id));

// biome-ignore format: a table
describe.each([
  {
    id: 'coliseum', vertices: { 22: 20, 30: 4, 14: 4, 8: 4 }, radii: [43.3, 220.9], ponds: 4, props: [4, 4, 32],
    bushes: { 54: 4, 56: 8, 58: 8, 60: 8, 64: 4, 66: 4 }, clumps: { 2: 8, 3: 4, 4: 2 }, mirroredBushes: 36, pairedSpawns: 12,
    fromCentre: [690, 1232], widestGap: 60, besideSpawns: 4, gaps: [132, 120, 54, 442, 44, 81, 126],
  },
  {
    id: 'hollow', vertices: { 22: 26, 16: 6 }, radii: [48.4, 183.2], ponds: 2, props: [16, 4, 24],
    bushes: { 52: 4, 56: 20, 58: 24, 60: 8, 62: 12, 64: 16, 66: 4 }, clumps: { 1: 12, 3: 8, 4: 2, 5: 4, 6: 4 }, mirroredBushes: 80, pairedSpawns: 6,
    fromCentre: [422, 1260], widestGap: 50, besideSpawns: 11, gaps: [131, 110, 50, 421, 16, 70, 115],
  },
  {
    id: 'passes', vertices: { 22: 12, 16: 2, 14: 2 }, radii: [69.8, 259.5], ponds: 2, props: [4, 22, 18],
    bushes: { 50: 2, 54: 4, 56: 8, 58: 2, 60: 2, 62: 2, 64: 2 }, clumps: { 1: 8, 2: 4, 3: 2 }, mirroredBushes: 0, pairedSpawns: 12,
    fromCentre: [632, 1289], widestGap: 60, besideSpawns: 4, gaps: [131, 120, 54, 468, 144, 65, 112],
  },
])('$id', (wanted) => {
  // This runs while tests are collected, so a missing arena shows up before any single test
  // starts.
  const { walls, ponds, bushes, spawns, dressing } = arenaOf(wanted.id);
  const { props, react } = present(dressing);
  const outlines = walls.map((wall) => wall.poly);
  const fromWalls = (points: Point[]) => least(points, (point) => clearance(outlines, point));

  test('walls are measured from their bounding box, and the last are the ponds', () => {
    expect(tally(outlines.map((outline) => outline.length))).toEqual(wanted.vertices);
    expect(range(walls.map((wall) => wall.r))).toEqual(wanted.radii);
    expect(ponds).toEqual(outlines.slice(-wanted.ponds));
    for (const wall of walls) {
      const { x0, y0, x1, y1 } = boundingBox(wall.poly);
      // The centre is that of the bounding box, not the mean of the vertices, and r reaches from
      // it to the farthest vertex.
      expect(distance(wall, { x: (x0 + x1) / 2, y: (y0 + y1) / 2 })).toBeLessThan(0.11);
      expect(Math.abs(wall.r - farthestVertex(wall.poly, wall))).toBeLessThan(0.11);
    }
  });

  test('bushes and props stand in their numbers and symmetries, clear of the walls', () => {
    expect(tally(bushes.map((bush) => bush.r))).toEqual(wanted.bushes);
    expect(tally(clumpSizes(bushes))).toEqual(wanted.clumps);
    // Spreading the array turns its positions into keys: [4, 4, 32] becomes 4 props of k 0, 4 of k
    // 1 and 32 of k 2.
    expect(tally(props.map((prop) => prop.k))).toEqual({ ...wanted.props });
    // Every bush needs a half-turn partner; the mirror count is merely pinned, and is 0 for the
    // passes.
    expect([countWithImage(bushes, halfTurn), countWithImage(bushes, acrossX)]).toEqual([bushes.length, wanted.mirroredBushes]);
    expect(countWithImage(props, halfTurn)).toBe(props.length);
    // Zero is allowed: a bush may touch a wall but not overlap it.
    expect(least(bushes, (bush) => clearance(outlines, bush) - bush.r)).toBeGreaterThanOrEqual(0);
    expect(leastGap([...props, ...react], bushes)).toBeGreaterThan(0);
  });

  test('twelve spawns keep their distances', () => {
    const angles = spawns.map(({ x, y }) => (Math.atan2(y - CENTRE.y, x - CENTRE.x) * 180) / Math.PI).sort((a, b) => a - b);
    const [nearest, farthest] = range(spawns.map((spawn) => distance(spawn, CENTRE)));
    expect([spawns.length, countWithImage(spawns, halfTurn)]).toEqual([12, wanted.pairedSpawns]);
    expect(nearest).toBeGreaterThanOrEqual(wanted.fromCentre[0]);
    expect(farthest).toBeLessThanOrEqual(wanted.fromCentre[1]);
    // The modulo closes the circle from the last angle to the first: from 175 to -170 is -345 +
    // 360 = 15 degrees.
    expect(Math.max(...angles.map((angle, index) => (angles[(index + 1) % 12] - angle + 360) % 360))).toBeLessThanOrEqual(wanted.widestGap);
    expect(bushes.filter((bush) => leastGap(spawns, [bush]) < 70)).toHaveLength(wanted.besideSpawns);
    const measured = [fromWalls(spawns), least(spawns, fromEdge), leastGap(spawns, bushes), leastGap(spawns, spawns), leastGap(spawns, react), fromWalls(props), fromWalls(react)];
    // Capping at the wanted value turns each number into a minimum: with 132 wanted, 140 becomes
    // 132 and passes, while 125 stays and fails. The wanted gaps follow the order of the measured
    // list.
    expect(measured.map((gap, index) => Math.min(gap, wanted.gaps[index]))).toEqual(wanted.gaps);
  });
});

test.each([
  ['coliseum', { N: [22, 23], S: [20, 21], W: [21, 22], E: [20, 23] }],
  ['passes', { P1: [10, 11], C: [], P3: [12, 13] }],
])('the gates of %s reach into the walls beside them', (id, wanted) => {
  const { walls, features } = arenaOf(id);
  // A wall counts only if one of its vertices lies in the gate; an edge that merely crosses it
  // does not.
  const reachedBy = (gate: Point[]) =>
    walls.flatMap((wall, index) => (wall.poly.some(({ x, y }) => insidePolygon(gate, x, y)) ? [index] : []));
  expect(Object.fromEntries(present(features).gates.map((gate) => [gate.id, reachedBy(gate.poly)]))).toEqual(
    wanted,
  );
});

test('the middle pass leaves no room beside its gate, and six props lie in the gates', () => {
  const { walls, features, dressing } = arenaOf('passes');
  const { gates } = present(features);
  // Precision 0 accepts less than 0.5 either way. Index 1 is gate C, so reordering the gates
  // breaks this test.
  for (const mass of [walls[11], walls[12]]) {
    expect(least(mass.poly, ({ x, y }) => distanceToOutline(gates[1].poly, x, y))).toBeCloseTo(37, 0);
  }
  // The counts follow the gate order P1, C, P3.
  expect(
    gates.map(({ poly }) => dressing?.props.filter(({ x, y }) => insidePolygon(poly, x, y)).length),
  ).toEqual([1, 4, 1]);
});

test('the caps of the fairy ring are of one size', () => {
  // Walls 24 to 29 are the six just before the two ponds. Precision 1 lets each area differ from
  // 5926 by just under 5 percent.
  for (const cap of arenaOf('hollow').walls.slice(24, 30)) expect(area(cap.poly) / 5926).toBeCloseTo(1, 1);
});
