// Fills a pond's outline with rings of vertices that know their distance to the shore.
import { BufferGeometry, Float32BufferAttribute } from 'three';
import { clamp } from '../../../game/core/numbers';
import {
  boundsOf,
  centroid,
  distanceBetween,
  distToPoly,
  type GroundPoint,
  type Outline,
  pointBetween,
  pointInPoly,
  resampleLoop,
} from '../geometry';
import type { QualityTier } from '../quality/tiers';

export type LiquidKind = 'water' | 'lava';

export interface PondShape {
  outline: Outline;
  /** The outline in evenly spaced points. */
  rim: Outline;
  centre: GroundPoint;
  radius: number;
  seed: number;
}

interface PondVertex extends GroundPoint {
  /** Distance to the shore, negative outside. */
  edge: number;
}

const POND_RINGS: Record<QualityTier, { points: number; rings: number }> = {
  high: { points: 48, rings: 14 },
  medium: { points: 32, rings: 5 },
  low: { points: 20, rings: 3 },
};
/** How far the glow of a full-sized lava pond reaches over its bank. */
export const LAVA_HALO = 44;
const CENTRE_GRID = 16;
const REACH_STEPS = 40;
/** The shaders move vertices by less than this. */
const DISPLACEMENT = 6;

export function pondShape(outline: Outline, tier: QualityTier, seed?: number): PondShape {
  if (outline.length < 3) throw new Error('liquid geometry is empty');
  if (!outline.every(({ x, y }) => Number.isFinite(x + y))) throw new Error('liquid geometry is not finite');
  const rim = resampleLoop(outline, POND_RINGS[tier].points);
  const centre = pondCentre(outline);
  const radius = Math.max(1, ...rim.map((point) => distanceBetween(centre, point)));
  return {
    outline,
    rim,
    centre,
    radius,
    seed: seed ?? hash01(Math.round(7.1 * centre.x) + 131 * Math.round(3.7 * centre.y)),
  };
}

/** Lava gets one more ring outside the shore, for its halo. */
export function pondGeometry(shape: PondShape, tier: QualityTier, kind: LiquidKind): BufferGeometry {
  const { centre, outline, rim } = shape;
  const rings = [...innerRings(shape, POND_RINGS[tier].rings), rim.map((point) => ({ ...point, edge: 0 }))];
  if (kind === 'lava') rings.push(haloRing(shape));
  const vertices = [{ ...centre, edge: distToPoly(centre.x, centre.y, outline) }, ...rings.flat()];
  const positions = vertices.flatMap(({ x, y }) => [x, 0, y]);
  if (!positions.every(Number.isFinite)) throw new Error('liquid geometry is not finite');
  const edges = vertices.map(({ edge }) => edge);
  const geometry = withPondAttributes(shape, positions)
    .setAttribute('aEdge', new Float32BufferAttribute(edges, 1))
    .setIndex(
      ringTriangles(rings.length, rim.length).flatMap((face) => (turnOf(rim) > 0 ? face : face.reverse())),
    );
  geometry.computeBoundingBox();
  geometry.computeBoundingSphere();
  geometry.boundingBox?.min.setY(-DISPLACEMENT);
  geometry.boundingBox?.max.setY(DISPLACEMENT);
  if (geometry.boundingSphere) geometry.boundingSphere.radius += DISPLACEMENT;
  return geometry;
}

/** A geometry whose every vertex carries the pond's seed, centre and radius. */
export function withPondAttributes({ centre, radius, seed }: PondShape, positions: number[]): BufferGeometry {
  const onEvery = (...values: number[]) =>
    new Float32BufferAttribute(new Array(positions.length / 3).fill(values).flat(), values.length);
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('aSeed', onEvery(seed))
    .setAttribute('aPond', onEvery(centre.x, centre.y, radius));
}

/** Small ponds get a finer pattern and a narrower halo. The shaders use the same rule. */
export function pondScale(radius: number): number {
  return clamp(radius / 190, 0.4, 1);
}

export function hash01(value: number): number {
  let hash = value ^ 0x9e3779b9;
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/** The centroid of a bent pond can lie on dry land; then its deepest place serves. */
function pondCentre(outline: Outline): GroundPoint {
  let best = centroid(outline);
  if (pointInPoly(best.x, best.y, outline)) return best;
  const { minX, maxX, minY, maxY } = boundsOf(outline);
  let deepest = -1;
  for (let row = 0; row <= CENTRE_GRID; row++) {
    for (let column = 0; column <= CENTRE_GRID; column++) {
      const x = minX + ((maxX - minX) * column) / CENTRE_GRID;
      const y = minY + ((maxY - minY) * row) / CENTRE_GRID;
      const depth = pointInPoly(x, y, outline) ? distToPoly(x, y, outline) : -1;
      if (depth > deepest) [best, deepest] = [{ x, y }, depth];
    }
  }
  return best;
}

/** They crowd toward the shore, and stop short where the way to it crosses land. */
function innerRings({ outline, rim, centre }: PondShape, rings: number): PondVertex[][] {
  const reaches = rim.map((end) => {
    for (let step = 1; step <= REACH_STEPS; step++) {
      const { x, y } = pointBetween(centre, end, step / REACH_STEPS);
      if (!pointInPoly(x, y, outline)) return Math.max(0, (step - 1.5) / REACH_STEPS);
    }
    return 1;
  });
  return Array.from({ length: rings - 1 }, (_, ring) =>
    rim.map((end, k) => {
      const share = Math.min(1 - (1 - (ring + 1) / rings) ** 1.5, 0.985 * reaches[k]);
      const { x, y } = pointBetween(centre, end, share);
      return { x, y, edge: distToPoly(x, y, outline) };
    }),
  );
}

function haloRing({ rim, radius }: PondShape): PondVertex[] {
  const width = LAVA_HALO * pondScale(radius);
  const outward = turnOf(rim) * width;
  return rim.map(({ x, y }, k) => {
    const [before, next] = [rim[(k + rim.length - 1) % rim.length], rim[(k + 1) % rim.length]];
    const reach = outward / (distanceBetween(before, next) || 1);
    return { x: x + reach * (next.y - before.y), y: y - reach * (next.x - before.x), edge: -width };
  });
}

/** They face up when the rim's turn is positive. */
function ringTriangles(rings: number, points: number): number[][] {
  const at = (ring: number, k: number) => 1 + ring * points + (k % points);
  const faces = Array.from({ length: points }, (_, k) => [0, at(0, k + 1), at(0, k)]);
  for (let ring = 1; ring < rings; ring++) {
    for (let k = 0; k < points; k++) {
      faces.push([at(ring - 1, k), at(ring - 1, k + 1), at(ring, k)]);
      faces.push([at(ring - 1, k + 1), at(ring, k + 1), at(ring, k)]);
    }
  }
  return faces;
}

function turnOf(rim: Outline): number {
  const doubleArea = rim.reduce((sum, { x, y }, k) => {
    const next = rim[(k + 1) % rim.length];
    return sum + x * next.y - next.x * y;
  }, 0);
  return doubleArea >= 0 ? 1 : -1;
}
