// The outline of an island's top, from which its ground, cliff, clouds, falls and bridges are all built.
import { fbm3 } from '../../../../game/core/noise';
import { lerp, TAU } from '../../../../game/core/numbers';
import { hashText } from '../../../../game/core/rng';
import {
  boundsOf,
  centroid,
  chaikin,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pointBetween,
  resampleLoop,
  scalePoly,
} from '../../../kit3d/geometry';
import type { SceneIsland } from '../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing, type RingPoint } from '../shared';

/** The middle and half sizes of the box round an island, in world units. */
export interface IslandBox {
  x: number;
  z: number;
  rx: number;
  rz: number;
}

const SMOOTHING_PASSES = 3;
const LEAST_POINTS = 12;
/** Home is drawn a little larger than its coast, or buildings on its outer plots would stand in the air. */
const HOME_SIZE = 1.15;
/** The others swell unevenly, between these sizes. */
const BULGES = { least: 0.89, most: 1.2, frequency: 1.6, noiseSeed: 13 };
const OUTLINE_STEP = 60;

/**
 * The outline of an island's top. Its points are about `step` apart, evenly, always in the same direction: to the left
 * for one who looks at the coast from outside. Rock and turf rely on both.
 */
export function islandRing({ id, coast }: Pick<SceneIsland, 'id' | 'coast'>, step: number): IslandRing {
  const smooth = chaikin(
    coast.map(([x, y]) => ({ x, y: y * DEPTH_SCALE })),
    SMOOTHING_PASSES,
  );
  const outline = resampleLoop(smooth, Math.max(LEAST_POINTS, Math.round(perimeterOf(smooth) / step)));
  const shaped = id === 'earth' ? [...scalePoly(outline, HOME_SIZE)] : bulging(outline, hashText(id));
  if (signedArea(shaped) < 0) shaped.reverse();
  return shaped.map(({ x, y }) => ({ x, z: y }));
}

/** The island with the coast that it is drawn with, for all that must stand on its ground. */
export function asDrawn(island: SceneIsland): SceneIsland {
  return { ...island, coast: ringOnMap(islandRing(island, OUTLINE_STEP)).map(({ x, y }) => [x, y]) };
}

export function ringOnMap(ring: IslandRing): Outline {
  return ring.map(({ x, z }) => ({ x, y: z / DEPTH_SCALE }));
}

/** One for each point, away from the island. */
export function outwardNormals(ring: IslandRing): RingPoint[] {
  return ring.map((_, index) => {
    const next = ring[(index + 1) % ring.length];
    const previous = ring[(index + ring.length - 1) % ring.length];
    const length = Math.hypot(next.x - previous.x, next.z - previous.z) || 1;
    return { x: (next.z - previous.z) / length, z: (previous.x - next.x) / length };
  });
}

export function ringLength(ring: IslandRing): number {
  return perimeterOf(ringOutline(ring));
}

export function ringBox(ring: IslandRing): IslandBox {
  const { centre, width, depth } = boundsOf(ringOutline(ring));
  return { x: centre.x, z: centre.y, rx: width / 2, rz: depth / 2 };
}

/** The ring as the geometry helpers take it: their y is the world's z. */
export function ringOutline(ring: IslandRing): Outline {
  return ring.map(({ x, z }) => ({ x, y: z }));
}

/** Positive when the outline runs as a ring should. */
function signedArea(outline: Outline): number {
  return outline.reduce((sum, to, index) => {
    const from = outline.at(index - 1) ?? to;
    return sum + ((from.x - to.x) * (from.y + to.y)) / 2;
  }, 0);
}

function bulging(outline: Outline, seed: number): GroundPoint[] {
  const centre = centroid(outline);
  const { least, most, frequency, noiseSeed } = BULGES;
  return outline.map((point, index) => {
    const angle = (TAU * index) / outline.length;
    const [x, y] = [frequency * Math.cos(angle) + 0.001 * seed, frequency * Math.sin(angle)];
    return pointBetween(centre, point, lerp(least, most, fbm3(x, y, 0.5, noiseSeed)));
  });
}
