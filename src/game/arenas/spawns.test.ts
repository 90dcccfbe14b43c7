/*
 * Checks where fighters start, mostly on a small trial map whose spawns each test chooses, and on
 * a few real maps for neighbourhoods. Spawns are written in authored units, drawn through
 * `pickSpawns`, which answers in compiled units, and divided back for comparison. A fixed seed
 * makes the ring start at its first entry, so whole results can be written out.
 */
import { expect, test } from 'vitest';
import { hashSeed, makeRng, rng } from '../core/rng';
import { distance } from './geometry';
import { compile, mapPointClear, neighbourhoodSpawns, type Point, pickSpawns, SDMAPS } from './index';
import { hoodSizes } from './neighbourhoods';
import { leastGap, present } from './testing/measures';

/** Its draw picks the first spawn of the ring. */
const FIRST = present([...Array(99).keys()].find((seed) => rng(makeRng(seed)) < 0.1));

/**
 * Each call registers under the same id again, so draw from one set of spawns before asking for
 * the next.
 */
function withSpawns(...spawns: [number, number][]): string {
  SDMAPS.register({
    id: 'trial',
    name: 'Trial',
    border: 'stone',
    walls: [],
    water: [],
    bushes: [],
    spawns: spawns.map(([x, y]) => ({ x, y })),
  });
  return 'trial';
}

/**
 * Compiled maps are 1.3 times the authored size; rounding removes what the division leaves over.
 */
const unscaled = (points: Point[]) => points.map(({ x, y }) => [Math.round(x / 1.3), Math.round(y / 1.3)]);

test('singles go round the centre from the drawn start, evenly or over and over', () => {
  // These are the corners of a square around the authored centre (1440, 800), listed out of order
  // to show that the ring is sorted by angle. Two fighters take places 0 and 2; five take 0 to 4,
  // and the fifth wraps round to the first.
  const id = withSpawns([1540, 900], [1340, 700], [1340, 900], [1540, 700]);
  expect(unscaled(pickSpawns(id, { seed: FIRST, count: 2 }))).toEqual([
    [1340, 700],
    [1540, 900],
  ]);
  expect(unscaled(pickSpawns(id, { seed: FIRST, count: 5 }))).toEqual([
    [1340, 700],
    [1540, 700],
    [1540, 900],
    [1340, 900],
    [1340, 700],
  ]);
  expect(pickSpawns(id, { seed: FIRST })[0].facing).toBeCloseTo(Math.PI / 4);
  // No corner is far enough from another for the versus limit, so the partner is the one half the
  // ring away.
  expect(unscaled(pickSpawns(id, { seed: FIRST, mode: 'versus' }))).toEqual([
    [1340, 700],
    [1540, 900],
  ]);
});

test('a versus partner stands as near to a thousand away as the map allows', () => {
  // From the first spawn the others are about 791, 1163 and 2613 compiled units away. The nearest
  // is below the least distance of 850, and of the other two 1163 misses 1000 by less. The count
  // of 9 has no effect in versus.
  const id = withSpawns([400, 700], [1000, 600], [1200, 300], [2400, 900]);
  expect(unscaled(pickSpawns(id, { seed: FIRST, mode: 'versus', count: 9 }))).toEqual([
    [400, 700],
    [1200, 300],
  ]);
});

test('teams stand in formation and are shifted into the arena as a whole', () => {
  // The spawn compiles to (13, 1040) and faces right, which puts the two rear members at x = -12.
  // They need a shift of 76 to reach 64, and the leader moves along from 13 to 89.
  const trio = pickSpawns(withSpawns([10, 800]), { mode: 'trios' });
  expect(trio.map(({ x, y }) => [Math.round(x), Math.round(y)])).toEqual([
    [89, 1040],
    [64, 1100],
    [64, 980],
  ]);
  const duos = pickSpawns('bramble', { mode: 'duos', count: 5, seed: 'match' });
  // Five fighters round up to three pairs, and the sixth place is cut off. Entries 2 and 3 are the
  // second pair, 55 to either side of their point.
  expect(duos).toHaveLength(5);
  expect(distance(duos[2], duos[3])).toBeCloseTo(110);
  expect(duos).toEqual(pickSpawns('bramble', { mode: 'duos', count: 5, seed: hashSeed('match') }));
});

test.each(['ffa', 'versus', 'duos', 'trios'])('a map without spawns gives none for %s', (mode) => {
  expect(pickSpawns(withSpawns(), { mode })).toEqual([]);
});

test('the first neighbourhood is never lonely', () => {
  // Each group of digits holds the sizes for one count: "3322" is ten fighters in hoods of three,
  // three, two and two.
  expect([4, 5, 6, 7, 8, 9, 10, 11, 12].map((count) => hoodSizes(count).join('')).join(' ')).toBe(
    '31 32 33 322 332 3222 3322 3332 33222',
  );
});

test.each(['canyons', 'rubble', 'hollow'])('neighbourhoods on %s start on free ground, well apart', (id) => {
  const map = present(compile(id));
  const spawns = pickSpawns(id, { neighbourhoods: true, seed: 7 });
  expect(spawns.map((spawn) => spawn.hood).join('')).toBe('0001112233');
  expect(spawns.every(({ x, y }) => mapPointClear(map, x, y))).toBe(true);
  expect(leastGap(spawns, spawns)).toBeGreaterThanOrEqual(380);
  // Entries 6 and 7 form the hood numbered 2, and the first of them looks at the second.
  expect(spawns[6].facing).toBeCloseTo(Math.atan2(spawns[7].y - spawns[6].y, spawns[7].x - spawns[6].x));
});

test('without room for neighbourhoods the map’s own spawns are used', () => {
  // Both no free ground at all and a strip too small for the hoods have to end in the ordinary
  // draw.
  for (const isClear of [() => false, (x: number) => x < 300]) {
    expect(pickSpawns('bramble', { neighbourhoods: true, seed: 3, isClear })).toEqual(
      pickSpawns('bramble', { seed: 3 }),
    );
  }
});

test('a lone fighter faces the centre', () => {
  const [alone, ...others] = present(neighbourhoodSpawns(2000, 1000, 1, 5, () => true));
  expect(others).toEqual([]);
  expect(alone.facing).toBeCloseTo(Math.atan2(500 - alone.y, 1000 - alone.x));
});
