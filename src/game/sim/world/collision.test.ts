/*
 * Checks pushing bodies out of solids, lines of fire and navigation. Most cases run on small
 * hand-built 1000 by 1000 worlds whose answers can be worked out on paper. The grid lookup is
 * instead compared with a full scan on generated arenas, where no answer is known beforehand.
 */
import { describe, expect, it } from 'vitest';
import { mapIds } from '../../arenas';
import { randomStream } from '../../core/rng';
import {
  type ArenaObstacle,
  createDuel,
  navGrid,
  navReport,
  obstaclePenetration,
  polyPushOut,
  predictionView,
  resolveObstacleCollision,
  shotClear,
  type World,
} from '../index';
import { findClearSpot } from '../nav/clear-spot';
import { solidsOf } from './solids';

function worldOf(...obstacles: ArenaObstacle[]): World {
  return predictionView(
    { seed: 1, W: 1000, H: 1000, arenaKind: 'bushfield' },
    { obstacles, bushes: [], water: [] },
  );
}

/**
 * As r, hw + hh is never less than the half diagonal, so that circle encloses the box.
 */
function box(x: number, y: number, hw: number, hh: number): ArenaObstacle {
  return { x, y, hw, hh, r: hw + hh, kind: 'wall' };
}

/** A sealed room around (300, 300). */
const ROOM = [box(300, 200, 110, 10), box(300, 400, 110, 10), box(200, 300, 10, 110), box(400, 300, 10, 110)];

describe('pushing a body of radius 22 out', () => {
  // The gap is the solid's reach plus a margin: 30 + 22 for the pillar, 30 * 1.1 + 22 for the
  // square wall. Rock and log take the wider sprite margin, 35.2 here: 30 + 35.2, and 30 * 1.05 +
  // 35.2 along the log.
  it.each<[ArenaObstacle['kind'], number]>([
    ['pillar', 52],
    ['rock', 65.2],
    ['log', 66.7],
    ['wall', 55],
  ])('of a %s of radius 30', (kind, gap) => {
    const { x, y } = resolveObstacleCollision(worldOf({ x: 500, y: 500, r: 30, kind }), 520, 500, 22, 'fire');
    expect([x - 500, y]).toEqual([expect.closeTo(gap), 500]);
  });

  it('of water, unless it swims', () => {
    const world = worldOf();
    world.arena.water.push({ x: 500, y: 500, rx: 100, ry: 60, ang: 0.3 });
    const dry = resolveObstacleCollision(world, 520, 500, 22, 'fire');
    expect(dry.x).toBeGreaterThan(580);
    expect(obstaclePenetration(world, dry.x, dry.y, 22, 'fire')).toBeCloseTo(0);
    expect(resolveObstacleCollision(world, 520, 500, 22, 'water')).toEqual({ x: 520, y: 500 });
  });

  it('of a polygon', () => {
    const square = [
      { x: 0, y: 0 },
      { x: 10, y: 0 },
      { x: 10, y: 10 },
      { x: 0, y: 10 },
    ];
    // From x = 12 the edge at 10 is 2 away, so the overlap is 5 - 2. From 9 the centre is inside
    // and must first travel 1 to the edge, so it is 5 + 1. At 16 the gap of 6 exceeds the radius.
    expect([12, 9, 16].map((x) => polyPushOut(square, x, 5, 5))).toEqual([
      { x: 15, y: 5, pen: 3 },
      { x: 15, y: 5, pen: 6 },
      null,
    ]);
  });
});

it('the grid of nearby solids gives the same answers as looking at all of them', () => {
  const draw = randomStream(7);
  for (const options of [
    ...mapIds().map((mapId) => ({ mapId })),
    { arenaKind: 'heist' },
    { arenaScale: 2 },
  ]) {
    const world = createDuel({ ...options, shards: true });
    const slow = { ...world, arena: { ...world.arena } };
    const index = solidsOf(slow.arena);
    // With every solid in each cell, a lookup can miss none.
    index.rows = index.rows.map((row) => row.map(() => index.all));
    const probes = Array.from({ length: 600 }, () => [draw() * world.W, draw() * world.H, 10 + draw() * 60]);
    const answers = (of: World) =>
      probes.map(([x, y, r]) => [
        resolveObstacleCollision(of, x, y, r, 'fire'),
        obstaclePenetration(of, x, y, r, 'fire'),
      ]);
    // Compared without tolerance: pushes depend on their order, so the grid must also keep the
    // arena's order.
    expect(answers(world)).toEqual(answers(slow));
  }
});

it('a line of fire is blocked by what stands within its pad, but not by power crates or rubble', () => {
  const isClear = (changes: Partial<ArenaObstacle>, pad?: number) =>
    shotClear(worldOf({ x: 500, y: 533, r: 30, kind: 'rock', ...changes }), 100, 500, 900, 500, pad);
  // The line passes 33 from the rock's centre: within 30 + 6 by default, but outside 30 with no
  // pad.
  expect([isClear({}), isClear({}, 0), isClear({ kind: 'powercrate' }), isClear({ broken: true })]).toEqual([
    false,
    true,
    true,
    true,
  ]);
});

describe('navigation', () => {
  it('knows a sealed room as a pocket, and finds no clear spot in it until a wall breaks', () => {
    // Copies, because breaking a wall below would otherwise leave ROOM open for the next test.
    const world = worldOf(...ROOM.map((wall) => ({ ...wall })));
    expect(navReport(world).pockets).toMatchObject([{ x: 300, y: 300 }]);
    expect(findClearSpot(world, 300, 300, 22, 'fire')).not.toEqual({ x: 300, y: 300 });
    world.arena.obstacles[0].broken = true;
    expect(findClearSpot(world, 300, 300, 22, 'fire')).toEqual({ x: 300, y: 300 });
  });

  it('shares a grid between equal layouts only, even when as many walls are broken', () => {
    const gridWithout = (broken: number) =>
      navGrid(worldOf(...ROOM.map((wall, i) => ({ ...wall, broken: i === broken }))));
    // Two separately built worlds must get the very same grid object.
    expect(gridWithout(0)).toBe(gridWithout(0));
    expect(gridWithout(0).free).not.toEqual(gridWithout(1).free);
  });
});
