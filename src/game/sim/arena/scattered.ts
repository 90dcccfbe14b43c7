// The arenas that are strewn by chance, and the power crates strewn over any arena.
import { pickOne, type Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import { SHARDS } from '../../rules/combat';
import { navRepairLayout } from '../nav/repair';
import { sideStream } from '../streams';
import type { ArenaBush, ArenaLayout, ArenaObstacle, ObstacleKind, Point, Polygon } from '../types';
import { halfDiagonal } from '../world/bounds';
import { distance } from '../world/geometry';
import { outlineOf, touchesOutline } from '../world/polygons';

/**
 * One bush for each `areaEach` of ground, held between `least` and `most`: 1500 by 1000 gives
 * 1500000 / 55000, rounded to 27.
 */
const BUSHES = { areaEach: 55000, least: 14, most: 40, margin: 80 };
/**
 * The gaps run from the edge of what already stands to the centre of the new piece, whose own
 * radius is not counted. A log of nearly 62 therefore leaves about 10 of a `coverGap` of 72.
 */
const COVER = {
  areaEach: 100000,
  least: 8,
  most: 24,
  margin: 110,
  tries: 30,
  centreGap: 150,
  coverGap: 72,
  bushGap: 12,
};
const COVER_KINDS: readonly ObstacleKind[] = [
  'rock',
  'rock',
  'rock',
  'cactus',
  'cactus',
  'crate',
  'log',
  'stump',
  'tree',
  'tree',
  'ruins',
];
const COVER_RADIUS: Partial<Record<ObstacleKind, readonly [least: number, spread: number]>> = {
  log: [40, 22],
  crate: [28, 12],
};
const USUAL_RADIUS = [28, 30];
const BUSHFIELD = { start: 47, pitch: 95, jitter: 55, extra: 80, margin: 20 };
const CRATES = { r: 30, margin: 130, tries: 40, centreGap: 220, coverGap: 80, bushGap: 20, waterGap: 90 };

export function randomArena(seed: number, W: number, H: number): ArenaLayout {
  // The order of draws is part of the layout: one more or one fewer draw shifts everything placed
  // after it, and the same seed then gives another arena.
  const draw = sideStream(seed, 'randomArena');
  const countOf = ({ areaEach, least, most }: typeof BUSHES) =>
    clamp(Math.round((W * H) / areaEach), least, most);
  const bushes = Array.from({ length: countOf(BUSHES) }, () => ({
    ...drawPoint(draw, W, H, BUSHES.margin),
    r: 40 + draw() * 32,
  }));
  const obstacles: ArenaObstacle[] = [];
  // Reads `obstacles` while it grows, so each piece is measured against those before it. The
  // bushes have to be drawn first for the same reason.
  const isCrowded = (spot: Point) =>
    distance(spot, { x: W / 2, y: H / 2 }) < COVER.centreGap ||
    obstacles.some((obstacle) => distance(spot, obstacle) < obstacle.r + COVER.coverGap) ||
    bushes.some((bush) => distance(spot, bush) < bush.r + COVER.bushGap);
  // Each pass adds a piece even if its spot is crowded, so the loop ends and the count is met.
  while (obstacles.length < countOf(COVER)) {
    const spot = drawFreePoint(draw, W, H, COVER, isCrowded);
    const kind = pickOne(draw, COVER_KINDS);
    const [least, spread] = COVER_RADIUS[kind] ?? USUAL_RADIUS;
    obstacles.push({ ...spot, r: least + draw() * spread, kind, rot: draw() * Math.PI });
  }
  const arena = { obstacles, bushes, water: [] };
  openPockets(arena, W, H);
  return arena;
}

export function bushfield(seed: number, W: number, H: number): ArenaLayout {
  const { start, pitch, jitter, extra, margin } = BUSHFIELD;
  const draw = sideStream(seed, 'bushfield');
  // A side of 1000 gives 953 / 95, rounded to 10, plus 1: eleven bushes, the last at 47 + 950 =
  // 997 before jitter. A very short side still gets one.
  const countAlong = (side: number) => Math.max(1, Math.round((side - start) / pitch) + 1);
  const jittered = (index: number) => start + pitch * index + (draw() - 0.5) * jitter;
  const bushes: ArenaBush[] = [];
  for (let col = 0; col < countAlong(W); col++) {
    for (let row = 0; row < countAlong(H); row++)
      bushes.push({ x: jittered(col), y: jittered(row), r: 60 + draw() * 40 });
  }
  for (let i = 0; i < extra; i++) bushes.push({ ...drawPoint(draw, W, H, margin), r: 52 + draw() * 38 });
  return { obstacles: [], bushes, water: [], kind: 'bushfield' };
}

export function addPowerCrates(arena: ArenaLayout, seed: number, W: number, H: number): void {
  // A stream of its own, drawn after the ground is done, so the rest of the layout is the same
  // with and without crates.
  const draw = sideStream(seed, 'powerCrates');
  // Crates already placed count as obstacles for the next one. A pool is taken as a circle of its
  // mean radius: with rx 100 and ry 60, a spot must be 80 + 90 = 170 from its centre.
  const isCrowded = (spot: Point) =>
    distance(spot, { x: W / 2, y: H / 2 }) < CRATES.centreGap ||
    arena.obstacles.some((obstacle) => isNear(spot, obstacle, obstacle.r, CRATES.coverGap)) ||
    arena.bushes.some((bush) => isNear(spot, bush, bush.r, CRATES.bushGap)) ||
    arena.water.some((water) => isNear(spot, water, (water.rx + water.ry) / 2, CRATES.waterGap));
  for (let i = 0; i < SHARDS.CRATE_COUNT; i++) {
    const spot = drawFreePoint(draw, W, H, CRATES, isCrowded);
    arena.obstacles.push({
      ...spot,
      r: CRATES.r,
      kind: 'powercrate',
      rot: draw() * Math.PI,
      hp: SHARDS.CRATE_HP,
      maxHp: SHARDS.CRATE_HP,
    });
  }
}

/**
 * Changes the arena in place and returns nothing. Half the diagonal as radius makes the circle
 * reach the corners, so the whole ground lies within it.
 */
export function openPockets(arena: ArenaLayout, W: number, H: number): void {
  navRepairLayout(arena, W, H, null, { cx: W / 2, cy: H / 2, startR: halfDiagonal(W, H) });
}

/**
 * A polygon is measured from its outline and its radius is ignored, since the circle around a long
 * wall would also rule out the free ground beside it.
 */
function isNear(spot: Point, thing: Point & { poly?: Polygon }, radius: number, gap: number): boolean {
  return thing.poly
    ? touchesOutline(outlineOf(thing.poly), spot.x, spot.y, gap)
    : distance(spot, thing) < radius + gap;
}

/** When every try is crowded, the last one stays. */
function drawFreePoint(
  draw: Random,
  W: number,
  H: number,
  rules: { margin: number; tries: number },
  isCrowded: (spot: Point) => boolean,
): Point {
  let spot = drawPoint(draw, W, H, rules.margin);
  // The draw above is the first try, so `tries` of 30 means at most 30 points.
  for (let tried = 1; tried < rules.tries && isCrowded(spot); tried++)
    spot = drawPoint(draw, W, H, rules.margin);
  return spot;
}

function drawPoint(draw: Random, W: number, H: number, margin: number): Point {
  // With W 1000 and margin 80, x runs from 80 to 920. The side has to be longer than two margins,
  // or the range turns around.
  return { x: margin + draw() * (W - 2 * margin), y: margin + draw() * (H - 2 * margin) };
}
