// The committed level data of the older arenas, measured.

import { describe, expect, test } from 'vitest';
import { buildLayout, classicDressingOf } from './catalogue';
import { SDMAPS_EDGES } from './edges';
import { mirrorItem, mirrorPoint } from './field';
import { boundingBox, distance, farthestVertex, insidePolygon, vertexMean } from './geometry';
import { area, clearance, fromEdge, least, leastGap, present, range, sum, tally } from './testing/measures';
import type { FieldFraction, MapLayout, Point } from './types';

/**
 * Each call builds a new layout, so a test may reshape its copy without touching another's.
 */
const layoutOf = (id: string) => present(buildLayout(id));
const shoresOf = ({ water }: MapLayout) => water.map((body) => present(body.poly));
const outlinesOf = (layout: MapLayout) => [...layout.walls.map((wall) => wall.poly), ...shoresOf(layout)];
/**
 * A percentage of the 4,608,000 square units of a 2880 by 1600 field. The areas are simply added
 * up, so ground shared by two outlines counts twice. A cover of 31.5 is about 1.45 million square
 * units.
 */
const share = (outlines: Point[][]) => (100 * sum(outlines.map(area))) / (2880 * 1600);
/**
 * Both coordinates must match to the stored decimal; a centre moved by 0.1 gives undefined.
 */
const wallAt = (id: string, x: number, y: number) =>
  layoutOf(id).walls.find((wall) => wall.x === x && wall.y === y);

// biome-ignore format: a table
describe.each([
  { id: 'canyons', walls: 16, touching: 8, vertices: [8, 30, 313], cover: 31.5, bushes: 31, onTiles: 3, sides: [3, 2, 2, 3], water: [[1675.9, 625.7, 148.1, 110.5, 12]] },
  { id: 'mirror', walls: 24, touching: 4, vertices: [8, 28, 408], cover: 25.5, bushes: 24, onTiles: 4, sides: [4, 2, 2, 2], water: [[602.4, 823.5, 200.4, 113.7, 31], [2277.6, 823.5, 200.4, 113.7, 31]] },
  { id: 'oasis', walls: 16, touching: 1, vertices: [13, 49, 373], cover: 22.6, bushes: 30, onTiles: 4, sides: [4, 2, 1, 3], water: [[543.5, 330.7, 212.8, 119.9, 11], [1440.8, 786.4, 591.6, 468.4, 15], [2378.8, 1244.7, 237.7, 127.6, 13]] },
  { id: 'bramble', walls: 16, touching: 0, vertices: [10, 21, 260], cover: 14.9, bushes: 41, onTiles: 8, sides: [3, 2, 2, 3], water: [[2423.6, 835.7, 186, 92.7, 12]] },
  { id: 'rubble', walls: 39, touching: 8, vertices: [6, 25, 539], cover: 18, bushes: 42, onTiles: 7, sides: [3, 2, 2, 3], water: [[2132.4, 1052.7, 249.1, 119.9, 12], [738.4, 499.5, 221.6, 120.6, 12]] },
])('$id', (wanted) => {
  const layout = layoutOf(wanted.id);
  const outlines = layout.walls.map((wall) => wall.poly);

  test('has its walls, waters and bushes', () => {
    const counts = outlines.map((outline) => outline.length);
    expect(outlines).toHaveLength(wanted.walls);
    // Fewest, most and total vertices: a canyon wall has 8 to 30, and its 16 walls have 313
    // together.
    expect([...range(counts), sum(counts)]).toEqual(wanted.vertices);
    expect(outlines.filter((outline) => least(outline, fromEdge) <= 0)).toHaveLength(wanted.touching);
    // With zero digits the share may stray by less than 0.5, so 31.5 accepts 31.2 and refuses
    // 32.1.
    expect(share(outlines)).toBeCloseTo(wanted.cover, 0);
    expect(layout.water.map(({ x, y, rx, ry, poly }) => [x, y, rx, ry, poly?.length])).toEqual(wanted.water);
    expect(layout.bushes).toHaveLength(wanted.bushes);
    const beyond = outlines.flat().filter((vertex) => fromEdge(vertex) < 0);
    // Four vertices of the oasis overhang the top edge by 40; the other arenas of the table keep
    // theirs on the field.
    expect(beyond.map(({ y }) => y)).toEqual(wanted.id === 'oasis' ? [-40, -40, -40, -40] : []);
  });

  test('a wall’s centre and radius are those of its outline', () => {
    for (const wall of layout.walls) {
      // The centre is the mean of the vertices, not the centre of area. Rounding both coordinates
      // to one decimal can shift a point by up to 0.071, which this limit still admits.
      expect(distance(wall, vertexMean(wall.poly))).toBeLessThan(0.08);
      expect(Math.abs(wall.r - farthestVertex(wall.poly, wall))).toBeLessThan(0.11);
    }
  });

  test('ten spawns ring the field on open ground', () => {
    // The first side that matches counts, in the order top, left, right, bottom: a spawn at 200,
    // 1500 is on the left. One near no side yields -1, a key that the expected tally lacks.
    const sideOf = ({ x, y }: Point) => [y <= 370, x <= 240, x >= 2640, y >= 1360].indexOf(true);
    // Spreading [3, 2, 2, 3] gives { 0: 3, 1: 2, 2: 2, 3: 3 }, keyed like the results of sideOf.
    // Each row adds up to ten.
    expect(tally(layout.spawns.map(sideOf))).toEqual({ ...wanted.sides });
    // The one spawn deeper than 240 has y 370, which just passes the test for the top side.
    expect(layout.spawns.filter((spawn) => fromEdge(spawn) > 240)).toEqual(wanted.id === 'canyons' ? [{ x: 1833, y: 370 }] : []);
    expect(layout.spawns.filter(({ x, y }) => x % 80 === 40 && y % 80 === 40)).toHaveLength(wanted.onTiles);
    expect(least(layout.spawns, (spawn) => clearance(outlinesOf(layout), spawn))).toBeGreaterThan(60);
  });
});

// biome-ignore format: a table
test.each([
  ['canyons', 2201, 214.9, 939.2, 22], ['canyons', 206.5, 737.5, 962.6, 21], ['canyons', 881.2, 1423.8, 312.4, 25],
  ['mirror', 912.5, 1463.5, 32, 8], ['mirror', 911, 117.4, 34.3, 8], ['mirror', 270.6, 1347.2, 536.5, 28], ['mirror', 238.3, 207.3, 476.7, 28],
  ['oasis', 2439.9, 250.6, 473.6, 28], ['oasis', 1484.5, 292.8, 394, 47], ['oasis', 394, 1234.4, 436.4, 28],
  ['rubble', 887.7, 1481.8, 32.3, 6],
])('%s has its landmark at %d, %d', (id, x, y, r, vertices) => {
  const wall = wallAt(id, x, y);
  // A wall that was not found turns up here as three undefined values instead of throwing.
  expect([wall?.r, wall?.poly.length, wall?.hp]).toEqual([r, vertices, id === 'oasis' ? 220 : 90]);
});

test('the sizes of the bramble and rubble walls', () => {
  expect(range(layoutOf('bramble').walls.map((wall) => wall.r))).toEqual([111.1, 198.5]);
  expect(range(layoutOf('rubble').walls.map((wall) => wall.r))).toEqual([32.3, 335.1]);
});

test('the gardens are mirrored and their middle is bare', () => {
  const { walls, bushes, spawns } = layoutOf('mirror');
  expect(layoutOf('santa')).toEqual(layoutOf('mirror'));
  // Exact equality holds because mirrorLayout computes the second half from the first, in the same
  // order.
  expect(spawns.slice(5)).toEqual(spawns.slice(0, 5).map(mirrorPoint));
  expect(bushes.slice(12)).toEqual(bushes.slice(0, 12).map(mirrorItem));
  const [left, right] = [walls.slice(0, 12), walls.slice(12)].map((half) =>
    half.flatMap((wall) => wall.poly),
  );
  // The walls of both halves are stored, not computed, hence a tolerance. Comparing by index also
  // demands that the right half lists its walls and vertices in the order of the left.
  expect(Math.max(...left.map((vertex, index) => distance(mirrorPoint(vertex), right[index])))).toBeLessThan(
    1e-6,
  );
  expect(boundingBox(left).x1).toBe(1100.1);
  // The left half ends at 1138 and its mirror image starts at 2880 - 1138 = 1742, which leaves 604
  // units without bush or wall.
  expect(Math.max(...bushes.slice(0, 12).map(({ x, r }) => x + r))).toBe(1138);
});

test('the commons close the notch on their own copy', () => {
  const closed = layoutOf('commons').walls[4];
  const notched = layoutOf('canyons').walls[4];
  // The patch swaps the seven vertices between its anchors for six: 25 - 7 + 6 = 24.
  expect([closed.poly.length, notched.poly.length]).toEqual([24, 25]);
  expect({ ...closed, poly: [] }).toEqual({ ...notched, poly: [] });
  // One digit allows a deviation of just under 5 percent. Closing the notch adds about 17,000
  // square units.
  expect(area(notched.poly) / 93_960).toBeCloseTo(1, 1);
  expect(area(closed.poly) / 110_940).toBeCloseTo(1, 1);
});

test('the clash differs from the oasis in its spawns, and the rally crate has room', () => {
  const clash = layoutOf('oasis-clash');
  const crate = { x: 2000, y: 920 };
  expect({ ...clash, spawns: [] }).toEqual({ ...layoutOf('oasis'), spawns: [] });
  expect(least(clash.spawns, (spawn) => clearance(outlinesOf(clash), spawn))).toBeGreaterThan(50);
  expect(
    clearance(
      clash.walls.map((wall) => wall.poly),
      crate,
    ),
  ).toBeGreaterThanOrEqual(107);
  expect(clearance(shoresOf(clash), crate)).toBeGreaterThanOrEqual(140);
  expect(leastGap([crate], clash.bushes)).toBeGreaterThanOrEqual(200);
  expect(share(shoresOf(clash))).toBeCloseTo(13.8, 0);
});

test.each([
  { id: 'canyons', equal: [0, 1, 2, 3, 4, 8, 13, 14, 15], collision: [8, 42, 406], visible: [8, 80, 511] },
  { id: 'mirror', equal: [3, 4, 11, 15, 16, 23], collision: [7, 100, 766], visible: [12, 115, 996] },
])('the refined outlines of $id', ({ id, equal, collision, visible }) => {
  const { walls } = SDMAPS_EDGES[id];
  const counts = (lengths: number[]) => [...range(lengths), sum(lengths)];
  const points = (outline: readonly FieldFraction[]) => outline.map(([x, y]) => ({ x, y }));
  expect(counts(walls.map((wall) => wall.poly.length))).toEqual(collision);
  expect(counts(walls.map((wall) => wall.vis.length))).toEqual(visible);
  // A template string flattens nested arrays into comma-separated numbers, so equal text means
  // equal points in equal order.
  expect(walls.filter((wall) => `${wall.poly}` === `${wall.vis}`).map((wall) => wall.i)).toEqual(equal);
  // The entries past the layout's own walls belong to its water: 17 - 16 = 1 for the canyons, 26 -
  // 24 = 2 for the gardens. Their collision outline has to stay within the visible one.
  for (const pond of walls.slice(layoutOf(id).walls.length)) {
    expect(pond.poly.every(([x, y]) => insidePolygon(points(pond.vis), x, y))).toBe(true);
  }
});

// biome-ignore format: a table
test.each([
  { id: 'canyons', variants: [13, 14, 17], s: [0.8, 1.24], rot: [-0.39, 0.39], gaps: [146.4, 119.3, 56, 35, 148] },
  { id: 'mirror', variants: [18, 12, 14], s: [0.82, 1.24], rot: [-0.4, 0.4], gaps: [146.3, 145.8, 69, 27, 140] },
  { id: 'bramble', variants: [21, 14, 9], s: [0.81, 1.25], rot: [-0.4, 0.38], gaps: [147.2, 100.2, 51, 26, 144] },
  { id: 'rubble', variants: [21, 10, 13], s: [0.81, 1.25], rot: [-0.37, 0.4], gaps: [148.7, 114, 23, 28, 142] },
  { id: 'santa', variants: [12, 13, 19], s: [0.8, 1.25], rot: [-0.38, 0.39], gaps: [146.4, 127.3, 70, 27, 139] },
])('the ground props of $id keep their distances', ({ id, variants, s, rot, gaps }) => {
  const { props } = present(classicDressingOf(id));
  const layout = layoutOf(id);
  // Keyed by variant number from 0. The three counts add up to 44 in each row.
  expect(tally(props.map((prop) => prop.k))).toEqual({ ...variants });
  expect([range(props.map((prop) => prop.s)), range(props.map((prop) => prop.rot))]).toEqual([s, rot]);
  const measured = [
    leastGap(props, props),
    least(props, fromEdge),
    least(props, (prop) => clearance(outlinesOf(layout), prop)),
    leastGap(props, layout.bushes),
    leastGap(props, layout.spawns),
  ];
  // Clipping each gap to its limit turns equality into "at least": 150 against 146.4 becomes 146.4
  // and passes, while 140 stays 140 and the failure shows which distance is short.
  expect(measured.map((gap, index) => Math.min(gap, gaps[index]))).toEqual(gaps);
});
