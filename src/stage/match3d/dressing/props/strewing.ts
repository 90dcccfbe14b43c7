// Finds a place, a size and a shade for every strewn prop, all from one stream seeded by the map.

import { Color, Euler, Matrix4, Quaternion, Vector3 } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { randomStream } from '../../../../game/core/rng';
import {
  between,
  centroid,
  distanceBetween,
  distToPoly,
  type GroundPoint,
  type Outline,
  plusMinus,
  pointBetween,
  pointInPoly,
  pushedFrom,
  type Random,
  scalePoly,
} from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { watersOf } from '../ground-shapes';
import type { ArenaGround } from '../types';
import { type PropRule, type PropZone, placementOf } from './placement-table';

/**
 * The ground's y is z in the scene, and the transform already has it there.
 */
interface StrewnProp extends GroundPoint {
  size: number;
  transform: Matrix4;
  shade: Color;
}

export interface StrewnBatch {
  rule: PropRule;
  props: StrewnProp[];
}

interface Terrain extends ArenaGround {
  /** The outlined obstacles, a little grown. */
  walls: Outline[];
  waters: readonly Outline[];
  rng: Random;
}

/**
 * Share of each rule's count. Of 26 props, medium asks for 16 and low for 6.
 */
const PROP_COUNT_SCALE: Record<QualityTier, number> = { high: 1, medium: 0.62, low: 0.22 };
const TRIES = 60;
const BORDER = 36;
/**
 * Stands in for the radius of a round obstacle that gives none.
 */
const PLAIN_RADIUS = 30;

/**
 * The stream depends on the map's name alone, not on the match, so a map looks the same in every
 * game. Counts differ by tier and shift the stream, so the tiers do not share a layout.
 */
export function strewProps(ground: ArenaGround, mapId: LookId, tier: QualityTier): StrewnBatch[] {
  const { W, H, arena, seed } = ground;
  // An outline with fewer than three corners is no wall here; isFree treats such an obstacle as
  // round.
  const walls = arena.obstacles.flatMap(({ poly }) =>
    poly && poly.length >= 3 ? [scalePoly(poly, 1.1)] : [],
  );
  const rng = randomStream(4242 + 31 * mapId.length);
  const terrain = { W, H, arena, seed, walls, waters: watersOf(arena), rng };
  return placementOf(mapId)
    .filter((rule) => !(tier === 'low' && rule.zone === 'field' && rule.wind))
    .map((rule) => {
      const count = Math.round(rule.n * PROP_COUNT_SCALE[tier]);
      // A prop without a free spot is left out, so a batch may hold fewer than count, or none.
      return { rule, props: Array.from({ length: count }, () => strewOne(terrain, rule) ?? []).flat() };
    });
}

function strewOne(terrain: Terrain, { zone, w, tilt = 0, sink = 0 }: PropRule): StrewnProp | undefined {
  const { rng } = terrain;
  // The power favours small props: a draw of 0.25 becomes 0.125, so a range of 44 to 90 gives
  // 49.75.
  const size = w[0] + rng() ** 1.5 * (w[1] - w[0]);
  // The size is drawn first because the gaps depend on it. Every failed try also uses up the
  // stream, so a change to isFree moves later props too.
  const spot = findSpot(terrain, zone, size);
  if (!spot) return undefined;
  const turn = new Quaternion().setFromEuler(
    new Euler(plusMinus(rng, tilt), rng() * 6.2832, plusMinus(rng, tilt)),
  );
  const scale = new Vector3(size, size * between(rng, 0.85, 1.15), size);
  const transform = new Matrix4().compose(new Vector3(spot.x, -size * sink, spot.y), turn, scale);
  const light = between(rng, 0.82, 1.12);
  const shade = new Color(light, light * between(rng, 0.96, 1.04), light * between(rng, 0.94, 1.04));
  return { ...spot, size, transform, shade };
}

function findSpot(terrain: Terrain, zone: PropZone, size: number): GroundPoint | undefined {
  // Without this, alongWall would look for a corner in a list with no walls.
  if (zone === 'wall' && terrain.walls.length === 0) return undefined;
  const draw = { field: inField, edge: alongEdge, wall: alongWall }[zone];
  for (let tries = 0; tries < TRIES; tries++) {
    const spot = draw(terrain, size);
    if (isFree(terrain, spot, size)) return spot;
  }
  return undefined;
}

function inField({ W, H, rng }: Terrain): GroundPoint {
  return { x: between(rng, 60, W - 60), y: between(rng, 60, H - 60) };
}

function alongEdge({ W, H, rng }: Terrain, size: number): GroundPoint {
  const side = Math.floor(rng() * 4);
  // The band starts farther in for larger props: size 80 lies between 74 and 224 from the border.
  const inset = 34 + 0.5 * size + 150 * rng();
  const along = rng();
  if (side < 2) return { x: along * W, y: side === 0 ? inset : H - inset };
  return { x: side === 2 ? inset : W - inset, y: along * H };
}

function alongWall({ walls, rng }: Terrain, size: number): GroundPoint {
  // Draws among the corners of all walls together, so a wall with many corners gets more props
  // than a plain one. With walls of 4 and 6 corners, a draw of 7.3 leaves 3.3 and picks the edge
  // from corner 3 to 4 of the second.
  let vertex = rng() * walls.reduce((sum, wall) => sum + wall.length, 0);
  let index = 0;
  while (index < walls.length - 1 && vertex > walls[index].length) vertex -= walls[index++].length;
  const wall = walls[index];
  // The loop lets a value equal to the corner count through, which would point past the last
  // corner.
  const corner = Math.min(wall.length - 1, Math.floor(vertex));
  const foot = pointBetween(wall[corner], wall[(corner + 1) % wall.length], rng());
  // The push starts 2 beyond the gap that isFree demands. For size 50 it is 23.5 to 57.5, against
  // a gap of 21.5.
  return pushedFrom(centroid(wall), foot, 0.35 * size + 6 + 34 * rng());
}

/**
 * Gaps grow with the size. For size 50 the middle keeps 39 from water and 71 from a round obstacle
 * of radius 30. For bushes only the middle must lie outside, so the rim of a prop may reach in.
 */
function isFree({ W, H, arena, walls, waters }: Terrain, spot: GroundPoint, size: number): boolean {
  const { x, y } = spot;
  const clearOf = (gap: number) => (poly: Outline) =>
    !pointInPoly(x, y, poly) && distToPoly(x, y, poly) >= gap;
  return (
    Math.min(x, y, W - x, H - y) >= BORDER &&
    walls.every(clearOf(0.35 * size + 4)) &&
    // Growing a bent wall about its middle moves its hollow side away from the real one.
    arena.obstacles.every(({ poly = [] }) => !pointInPoly(x, y, poly)) &&
    waters.every(clearOf(0.5 * size + 14)) &&
    arena.bushes.every((bush) => distanceBetween(bush, spot) >= bush.r) &&
    arena.obstacles.every(
      (round) =>
        (round.poly?.length ?? 0) >= 3 ||
        distanceBetween(round, spot) >= (round.r || PLAIN_RADIUS) + 0.5 * size + 16,
    )
  );
}
