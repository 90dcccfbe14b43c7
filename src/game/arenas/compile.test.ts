/*
 * Compiles arenas and checks the result: reachable spawns, solid water, scaling, refined outlines,
 * settled bushes, free ground and the wavy border. Built-in maps are measured against known
 * figures, while special cases are registered under the single id "trial", which each new
 * registration replaces. The catalogue and the edge table are shared by the tests, so one that
 * switches a built-in map or swaps the edge table has to be followed by a reset. Coordinates are
 * authored on a field of 2880 by 1600 and come out 1.3 times as large.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { buildLayout, classicDressingOf } from './catalogue';
import { SDMAPS_EDGES } from './edges';
import { MAP_IDS } from './ids';
import {
  boundaryBoundsAt,
  compile,
  hashNoise,
  type MapDef,
  mapPointClear,
  SDMAPS,
  setEdgeTable,
} from './index';
import { leastGap, present, walkAbout } from './testing/measures';

const FIGHTER_ROOM = 40;

const compiled = (...request: Parameters<typeof compile>) => present(compile(...request));
/**
 * Here r is half the side, not the distance to a corner.
 */
const square = (x: number, y: number, half: number) => ({
  x,
  y,
  r: half,
  poly: [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([dx, dy]) => ({ x: x + dx * half, y: y + dy * half })),
});

/**
 * Registering again also drops the compiled copies of the trial, so each call starts from its new
 * pieces.
 */
function trial(pieces: Partial<MapDef>): string {
  SDMAPS.register({
    id: 'trial',
    name: 'Trial',
    border: 'stone',
    walls: [],
    water: [],
    bushes: [],
    spawns: [],
    ...pieces,
  });
  return 'trial';
}

// Without this, the trial overrides set below would stay in force for later tests.
afterEach(() => setEdgeTable(SDMAPS_EDGES));

test.each(MAP_IDS)('on %s every spawn can be walked to and no ground is cut off', (id) => {
  const map = compiled(id);
  // Bushes are taken out because mapPointClear also refuses points near them, which would count as
  // ground cut off.
  const ground = { ...map, bushes: [] };
  const walk = walkAbout(map.W, map.H, ({ x, y }) => mapPointClear(ground, x, y, FIGHTER_ROOM), map.spawns);
  expect(walk.unreached).toEqual([]);
  expect(walk.cutOffShare).toBeLessThan(0.002);
  expect(map.bushes).toHaveLength(present(buildLayout(id)).bushes.length);
  // Seventy authored units from spawn to bush, scaled by 1.3; the tiny allowance absorbs rounding.
  expect(leastGap(map.spawns, map.bushes)).toBeGreaterThanOrEqual(70 * 1.3 - 1e-6);
});

// Names such as constructor exist on plain objects, so a table that was not a Map would answer to
// them.
test.each(['nowhere', 'constructor', '__proto__', 'toString', 'canyons#0'])('%s is no map', (id) => {
  compile('canyons', { noEdges: true });
  expect([compile(id), SDMAPS.bakedArtPath(id), SDMAPS.pickSpawns(id)]).toEqual([undefined, undefined, []]);
});

test('each variant is compiled once, until its map changes', () => {
  const first = compiled(trial({}));
  expect(compile('trial')).toBe(first);
  // noEdges wins over legacyBush: asking for both returns the very same object as noEdges alone.
  expect(compile('trial', { noEdges: true, legacyBush: true })).toBe(compile('trial', { noEdges: true }));
  expect(compile('trial', { legacyBush: true })).not.toBe(first);
  expect(compiled(trial({ name: 'Again' }))).not.toBe(first);
  expect(SDMAPS.EXTRA.map((entry) => entry.name)).toEqual([
    'Sunken Coliseum',
    'Mushroom Hollow',
    'Splitrock Passes',
    'Again',
  ]);
});

test('solid water becomes walls and ponds, open water stays', () => {
  const counts = (id: string) => [
    compiled(id).obstacles.length,
    compiled(id).ponds.length,
    compiled(id).water.length,
  ];
  // Walls, ponds, open water. The canyons have 16 walls and one pond that also blocks, hence 17;
  // the oasis keeps its three lakes open.
  expect(['canyons', 'santa', 'bramble', 'rubble', 'oasis'].map(counts)).toEqual([
    [17, 1, 0],
    [26, 2, 0],
    [17, 1, 0],
    [41, 2, 0],
    [16, 0, 3],
  ]);
  SDMAPS.solidWater('oasis');
  expect(counts('oasis')).toEqual([19, 3, 0]);
  // The setting outlives this test, so it is taken back.
  SDMAPS.solidWater('oasis', false);
  SDMAPS.solidWater(
    trial({
      water: [
        { ...square(400, 400, 50), rx: 50, ry: 50 },
        { x: 900, y: 400, rx: 50, ry: 50 },
      ],
    }),
  );
  // One body without an outline is enough to keep both bodies open, although the map is marked as
  // solid.
  expect(counts('trial')).toEqual([0, 0, 2]);
});

test('everything is scaled on a copy', () => {
  const { W, H, obstacles, features, dressing } = compiled('coliseum');
  expect([W, H]).toEqual([3744, 2080]);
  expect(obstacles[0].grow).toBeCloseTo(7.8);
  expect(features?.gates[0].poly[0].y).toBeCloseTo(556.4);
  expect(dressing?.react[0]).toMatchObject({ x: expect.closeTo(838.63), y: expect.closeTo(762.06), s: 1.1 });
  expect(compiled('hollow').features?.clouds).toEqual({ every: 28, dur: 5, r: 312, count: 4 });
  expect(compiled('canyons').dressing?.props[0]).toMatchObject({ x: expect.closeTo(2199.73), s: 1.2 });
  // The compiled prop stands at 1692.1 * 1.3 = 2199.73, and the dressing in the catalogue still
  // has its authored place.
  expect(classicDressingOf('canyons')?.props[0]).toMatchObject({ x: 1692.1, y: 259.7 });
  expect(compiled('commons').dressing).toBeUndefined();
});

test('without big maps the field keeps its size and walls do not grow', async () => {
  // A fresh module registry lets the arenas and the flags imported below share one new instance,
  // so the spy reaches the code under test and not the modules imported at the top.
  vi.resetModules();
  const arenas = await import('./index');
  const { funFlags } = await import('../core/flags');
  vi.spyOn(funFlags, 'on').mockReturnValue(false);
  const map = present(arenas.compile('bramble'));
  expect([map.W, map.H, map.obstacles[0].grow]).toEqual([2880, 1600, undefined]);
});

test('refined outlines replace those of the canyons, only dress the gardens, and stay out of snapshots', () => {
  // Compares wall by wall with the noEdges copy. This relies on both variants listing their
  // obstacles in the same order.
  const replaced = (id: string) =>
    compiled(id).obstacles.filter(
      (wall, index) =>
        JSON.stringify(wall.poly) !== JSON.stringify(compiled(id, { noEdges: true }).obstacles[index].poly),
    ).length;
  const dressed = (...request: Parameters<typeof compile>) =>
    compiled(...request).obstacles.filter((wall) => wall.vis).length;
  expect([replaced('canyons'), replaced('mirror')]).toEqual([17, 0]);
  expect([dressed('canyons'), dressed('mirror'), dressed('canyons', { noEdges: true })]).toEqual([17, 26, 0]);
  // The visible outline can be read from a wall, yet JSON leaves it out.
  expect(JSON.stringify(compiled('canyons').obstacles)).not.toContain('vis');
  expect([compiled('canyons').spawns[1].x, compiled('commons').spawns[1].x]).toEqual([
    2010 * 1.3,
    1833 * 1.3,
  ]);
});

test('an override for another outline is skipped, and rim walls come last without hit points', () => {
  const outline = [
    [0.1, 0.1],
    [0.2, 0.1],
    [0.2, 0.2],
  ] as const;
  // The miss shifts the expected centre as a fraction of the width: 0.005 is 14.4 units and gets
  // the override skipped, 0.003 is 8.64 and still matches. Index 7 has no wall at all.
  const override = (i: number, miss: number) => ({
    i,
    c: [0.5 + miss, 0.5] as const,
    poly: outline,
    vis: outline,
  });
  setEdgeTable({
    trial: { walls: [override(0, 0.005), override(1, 0.003), override(7, 0)], rim: [outline] },
  });
  const { obstacles } = compiled(trial({ walls: [square(1440, 800, 50), square(1440, 800, 80)] }));
  expect(obstacles.map(({ poly, hp, rim }) => [poly.length, hp, rim])).toEqual([
    [4, 90, undefined],
    [3, 90, undefined],
    [3, undefined, true],
  ]);
});

test('bushes leave walls and spawns, or the map when there is no room', () => {
  const id = trial({
    walls: [square(500, 500, 100)],
    spawns: [{ x: 1500, y: 800 }],
    bushes: [
      { x: 580, y: 500, r: 50 },
      { x: 1600, y: 800, r: 50 },
    ],
  });
  const places = (options = {}) =>
    compiled(id, options).bushes.map(({ x, y }) => [Math.round(x / 1.3), Math.round(y / 1.3)]);
  // The first bush is pushed out of the wall to 600 + 50. The second stands 100 from the spawn but
  // needs its radius of 50 plus 70; the first ring, 20 further, gives exactly 120.
  expect(places()).toEqual([
    [650, 500],
    [1620, 800],
  ]);
  expect(places({ legacyBush: true })).toEqual([
    [650, 500],
    [1600, 800],
  ]);
  // The push takes this bush through the top side at y -2200 to y -2250, right onto the spawn. The
  // search reaches 440 units, at best y -1810, still off the field, so the bush is dropped.
  const walledIn = compiled(
    trial({
      walls: [square(1440, 800, 3000)],
      bushes: [{ x: 1440, y: 800, r: 50 }],
      spawns: [{ x: 1440, y: -2250 }],
    }),
  );
  expect(walledIn.bushes).toEqual([]);
});

test('a free place keeps its margin from edge, walls and water, and ten from a bush', () => {
  const ground = {
    W: 2000,
    H: 1000,
    obstacles: [square(500, 500, 100), { x: 900, y: 500, r: 40 }],
    water: [{ x: 1300, y: 500, rx: 200, ry: 20, ang: Math.PI / 2 }],
    bushes: [{ x: 1700, y: 500, r: 50 }],
  };
  for (const [blocked, free] of [
    [55, 56],
    [655, 656],
    [995, 996],
    [1375, 1377],
    [1759, 1760],
  ]) {
    // The free points show a margin of 56: 600 + 56 beside the square, 940 + 56 beside the round
    // wall. The water is turned upright, so its short radius counts: 1300 + 20 + 56. The bush asks
    // for 1700 + 50 + 10.
    expect([mapPointClear(ground, blocked, 500), mapPointClear(ground, free, 500)]).toEqual([false, true]);
  }
  expect(mapPointClear(ground, 500, 500)).toBe(false);
});

test('the border runs straight between its knots and stops at the ends', () => {
  // Both sides divide into pieces of exactly 40, so knots lie at multiples of 40. Position 10 is a
  // quarter of the way to the second knot, hence the weights 0.75 and 0.25 below.
  const knot = (at: number, seed: number) => (hashNoise(at * 0.05 + seed) * 2 - 1) * 32;
  expect(boundaryBoundsAt(2880, 1600, 40, 10)).toEqual({
    loX: expect.closeTo(-(knot(0, 3000) * 0.75 + knot(40, 3000) * 0.25)),
    hiX: expect.closeTo(2880 + knot(0, 1000) * 0.75 + knot(40, 1000) * 0.25),
    loY: expect.closeTo(-knot(40, 0)),
    hiY: expect.closeTo(1600 + knot(40, 2000)),
  });
  // Positions off the field take the offset of the nearest corner: 9999 counts as 2880 and -50 as
  // 0.
  expect(boundaryBoundsAt(2880, 1600, 9999, -50)).toEqual(boundaryBoundsAt(2880, 1600, 2880, 0));
});
