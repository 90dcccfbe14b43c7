// The outlines that walls are raised on.
import { TAU } from '../../../../game/core/numbers';
import type { ArenaObstacle, World } from '../../../../game/sim';
import {
  boundsOf,
  chaikin,
  type Outline,
  pointAround,
  rectangleOutline,
  resamplePoly,
  scalePoly,
  signedDistance,
  simplifyPoly,
} from '../../../kit3d/geometry';

const BORDER = { margin: 24, widestShare: 0.34, deepestShare: 0.46, overlap: 118 };
const STRAY_TOLERANCE = 2;
const ROUND_POINTS = 14;
const NEVER_ROUND_COVER: ReadonlySet<string> = new Set(['crate', 'powercrate', 'wall', 'pillar']);

export function outlineOf({ poly }: ArenaObstacle): Outline | undefined {
  return poly && poly.length >= 3 ? poly : undefined;
}

export function smoothedOutline(poly: Outline): Outline {
  return simplifyPoly(chaikin(resamplePoly(poly, 52), 2));
}

/** Walls at the arena's edge and very large ones are part of the land rather than of the field. */
export function isBorderWall(poly: Outline, { W, H }: Pick<World, 'W' | 'H'>): boolean {
  const box = boundsOf(poly);
  const toEdge = Math.min(box.minX, box.minY, W - box.maxX, H - box.maxY);
  return toEdge < BORDER.margin || box.width > BORDER.widestShare * W || box.depth > BORDER.deepestShare * H;
}

/** What ends at the arena's edge goes on below the border's slabs, or a strip of floor would show between them. */
export function drawnToBorder(poly: Outline, { W, H }: Pick<World, 'W' | 'H'>): Outline {
  const beyond = (at: number, size: number) => {
    if (at < 1) return -BORDER.overlap;
    return at > size - 1 ? size + BORDER.overlap : at;
  };
  const drawn = poly.map(({ x, y }) => ({ x: beyond(x, W), y: beyond(y, H) }));
  const onEdge = (index: number) => {
    const at = (index + poly.length) % poly.length;
    return drawn[at].x !== poly[at].x || drawn[at].y !== poly[at].y;
  };
  // Where it comes to the edge it keeps its corner, so that one bumps into what one sees.
  return poly.flatMap((point, index) => {
    const [before, after] = [onEdge(index - 1), onEdge(index + 1)];
    if (!onEdge(index) || !(before || after)) return [point];
    if (before && after) return [drawn[index]];
    return before ? [drawn[index], point] : [point, drawn[index]];
  });
}

export function heistPoly(obstacle: ArenaObstacle): Outline | undefined {
  const { kind, hw, hh, r } = obstacle;
  if (kind === 'wall' && hw) return rectangleOutline(obstacle, hw, hh ?? hw);
  if (kind !== 'pillar') return undefined;
  return Array.from({ length: ROUND_POINTS }, (_, index) =>
    pointAround(obstacle, (TAU * index) / ROUND_POINTS, r),
  );
}

export function isRoundCover({ poly, hw, r, kind }: ArenaObstacle): boolean {
  return !poly && !hw && r > 0 && !NEVER_ROUND_COVER.has(kind);
}

/** A wobbly ring that stands in for a round cover. */
export function roundObstaclePoly(obstacle: ArenaObstacle): Outline {
  const turn = obstacle.rot ?? 0;
  return Array.from({ length: ROUND_POINTS }, (_, index) => {
    const angle = (TAU * index) / ROUND_POINTS;
    const wobble = 1.12 + 0.1 * Math.sin(3 * angle + turn) + 0.05 * Math.sin(5 * angle + 2 * turn);
    return pointAround(obstacle, angle, obstacle.r * wobble);
  });
}

/** Covers lie elsewhere in every match, so their cached geometry is told apart by place. */
export function obstacleKey({ x, y, r, kind }: ArenaObstacle): string {
  return `|${Math.round(x)},${Math.round(y)},${Math.round(r)},${kind}`;
}

/**
 * The outline scaled about its centre. A long bent wall would shift sideways under that, with its crown
 * hanging over open floor, so there the edge is moved by `fallback` units instead (outward when positive).
 */
export function resizedOutline(poly: Outline, factor: number, fallback: number): Outline {
  const scaled = scalePoly(poly, factor);
  const strays = scaled.some(
    ({ x, y }) => signedDistance(x, y, poly) * Math.sign(1 - factor) < -STRAY_TOLERANCE,
  );
  if (!strays) return scaled;
  const even = resamplePoly(poly, Math.abs(fallback));
  const moved = even.flatMap((point, index) => {
    const before = even[(index + even.length - 1) % even.length];
    const after = even[(index + 1) % even.length];
    const across = Math.atan2(after.y - before.y, after.x - before.x) + Math.PI / 2;
    // Of the two sides, the right one is where the point ends up far enough; in a tight corner neither is.
    return [fallback, -fallback]
      .map((distance) => pointAround(point, across, distance))
      .filter(({ x, y }) => -signedDistance(x, y, poly) / fallback > 0.9)
      .slice(0, 1);
  });
  return moved.length >= 3 ? simplifyPoly(moved) : poly;
}
