/*
 * Checks the heist arenas through `HEISTMAP`, as other code sees them. A table of arenas is
 * compared with known counts, pad directions, lane lengths and vault positions, and its ground is
 * then tested with the same `heistPointOpen` that aims the pads. Further tests cover unknown ids,
 * the older bushes and registration. Registered arenas stay in the shared catalogue, so a test
 * added after the last one would also find "draft" there.
 */
import { describe, expect, test } from 'vitest';
import { RING } from '../data/heist';
import { HEISTMAP } from '../index';
import { walkAbout } from '../testing/measures';
import { heistPointOpen } from './pads';

// biome-ignore format: a table
describe.each([
  { id: 'temple', counts: [14, 9, 17], eighths: [1, 7, 1, 7], lanes: { north: 7, center: 5, south: 7 }, vaultB: [2050, 630] },
  { id: 'garden', counts: [18, 0, 20], eighths: [-1, 7, -3, 5], lanes: { east: 14, north: 18 }, vaultB: [2065, 220] },
  { id: 'ring', counts: [17, 10, 16], eighths: [2, 6, -2, -6], lanes: { north: 7, south: 7 }, vaultB: [2050, 630] },
])('$id', ({ id, counts, eighths, lanes, vaultB }) => {
  // Built once for both tests below, which just read it.
  const arena = HEISTMAP.build(id);

  test('is completed by its symmetry, with pads that point the way', () => {
    expect([arena.walls.length, arena.pillars.length, arena.bushes.length]).toEqual(counts);
    // Directions are compared in eighths of π, the spacing of the sixteen directions a pad can be
    // given. The garden's −3 is thus −67.5 degrees.
    expect(arena.pads.map((pad) => Math.round((pad.dir * 8) / Math.PI))).toEqual(eighths);
    expect(Object.fromEntries(Object.entries(arena.lanes).map(([name, lane]) => [name, lane.length]))).toEqual(lanes);
    expect([arena.vaults.B.x, arena.vaults.B.y]).toEqual(vaultB);
  });

  test('every post can be walked to, and lanes run clear of the walls', () => {
    const { spawns, guardPosts, pads, bushes, vaults } = arena;
    const posts = [...spawns.A, ...spawns.B, ...guardPosts.A, ...guardPosts.B, ...pads, ...bushes, vaults.B];
    const walk = walkAbout(arena.W, arena.H, ({ x, y }) => heistPointOpen(arena, x, y), posts);
    expect(walk).toEqual({ unreached: [], cutOffShare: 0 });
    // Twenty samples for each stretch, from its end back towards its start. `slice(1)` shifts the
    // indices, so `lane[index]` is the point before `to`. The very first point of a lane is not
    // sampled.
    const steps = Object.values(arena.lanes).flatMap((lane) =>
      lane.slice(1).flatMap((to, index) =>
        Array.from({ length: 20 }, (_, step) => ({
          x: to.x + ((lane[index].x - to.x) * step) / 20,
          y: to.y + ((lane[index].y - to.y) * step) / 20,
        })),
      ),
    );
    expect(steps.filter(({ x, y }) => !heistPointOpen(arena, x, y))).toEqual([]);
  });
});

test('an unknown arena is the temple', () => {
  expect(['heist', 'heist:ring', 'heist:moon', 'heist:constructor', null].map(HEISTMAP.idOf)).toEqual([
    'temple',
    'ring',
    'temple',
    'temple',
    'temple',
  ]);
  // `isKind` looks no further than the prefix, so "heist:moon" is a heist match although `idOf`
  // plays it on the temple.
  expect(['heist', 'heist:moon', 'heistmoon', undefined].map(HEISTMAP.isKind)).toEqual([
    true,
    true,
    false,
    false,
  ]);
  expect(HEISTMAP.build('__proto__')).toEqual(HEISTMAP.build());
  expect(HEISTMAP.build().decor.statues.map(({ side, face }) => side + face)).toEqual([
    'A1',
    'B-1',
    'A1',
    'B-1',
  ]);
});

test('older peers get their bushes', () => {
  expect(HEISTMAP.build('garden', true).bushes).toHaveLength(22);
  expect([false, true].map((legacy) => HEISTMAP.build('ring', legacy).bushes[10].x)).toEqual([925, 960]);
});

test('a definition with an empty wall is refused, and a disabled one stays out of the pool', () => {
  // The throw comes before the definition is stored, which is why "broken" is absent from the ids
  // below.
  const broken = () =>
    HEISTMAP.register({ ...RING, id: 'broken', walls: [{ r: [5, 5, 5, 9], role: 'cover' }] });
  expect(broken).toThrow('heist-map: empty wall rect 5,5,5,9');
  HEISTMAP.register({
    ...RING,
    id: 'draft',
    enabled: false,
    pads: [{ x: 1150, y: 630, r: 44, kind: 'speed' }],
  });
  expect([HEISTMAP.ids().join(), HEISTMAP.pool().join()]).toEqual([
    'temple,garden,ring,draft',
    'temple,garden,ring',
  ]);
  expect(HEISTMAP.build('draft').pads[0].dir).toBe(0);
});
