// Natural-looking outlines, and places to stand things inside them.

import { plusMinus, type Random } from '../../../game/core/chance';
import { clamp } from '../../../game/core/numbers';
import { vnoise3 } from './noise';
import {
  boundsOf,
  centroid,
  chaikin,
  distanceBetween,
  distToPoly,
  type GroundPoint,
  type Outline,
  pointBetween,
  pointInPoly,
  pushedFrom,
} from './polygons';

/**
 * `r` may exceed `d`, so a disc can reach over the outline. In the fallback site of
 * `scatterInPolygon`, `d` is just the least radius, not a measured distance.
 */
export interface ScatterSite extends GroundPoint {
  r: number;
  /** Distance of the centre to the outline. */
  d: number;
}

const SCATTER_CANDIDATES = 320;

/** `count` points evenly spaced by arc length, starting at the first corner. */
export function resampleLoop(outline: Outline, count: number): Outline {
  const next = (edge: number) => outline[(edge + 1) % outline.length];
  // Arc length at each corner; the extra last entry is the whole perimeter.
  const lengths = [0];
  outline.forEach((point, edge) => {
    lengths.push(lengths[edge] + distanceBetween(point, next(edge)));
  });
  // Kept between callbacks: targets only grow, so one walk round the outline serves all points.
  let edge = 0;
  return Array.from({ length: count }, (_, index) => {
    const target = (index / count) * lengths[outline.length];
    while (lengths[edge + 1] < target && edge < outline.length - 1) edge++;
    // For the perimeter of 400 of a 100 x 100 square and 6 points, the third target is 133.3: edge
    // 1, share 0.333. The floor of 1e-6 avoids 0 / 0 on an edge without length.
    const share = (target - lengths[edge]) / Math.max(1e-6, lengths[edge + 1] - lengths[edge]);
    return pointBetween(outline[edge], next(edge), share);
  });
}

/** The outline softened, then pushed in and out by noise. */
export function wobbleLoop(outline: Outline, amplitude: number, rng: Random): Outline {
  const points = resampleLoop(chaikin(outline, 1), clamp(2 * outline.length, 24, 56));
  const centre = centroid(points);
  const offset = rng() * 40;
  return points.map((point) => {
    // Noise is read by place, not by index, so the loop closes without a jump. The push stays
    // within `amplitude` either way.
    const noise = vnoise3(point.x * 0.017 + offset, 0, point.y * 0.017);
    return pushedFrom(centre, point, amplitude * 2 * (noise - 0.5));
  });
}

/** Up to `count` discs that keep apart, the deepest and largest first; always at least one. */
export function scatterInPolygon(
  outline: Outline,
  rng: Random,
  leastRadius: number,
  mostRadius: number,
  count: number,
  spacing = 0.72,
): ScatterSite[] {
  const sites: ScatterSite[] = [];
  for (const candidate of candidatesByDepth(outline, rng, leastRadius)) {
    // Stopping is right only because candidates come deepest first: all later ones are at least as
    // shallow.
    if (sites.length >= count || candidate.d < 0.5 * leastRadius) break;
    // With radii 12 to 26, a depth of 8 gives 12, 20 gives 22.4 and 30 gives 26. At a spacing of
    // 0.72 two discs of radius 20 may stand 28.8 apart, so they can overlap.
    const radius = Math.min(mostRadius, Math.max(leastRadius, 1.12 * candidate.d));
    const crowded = sites.some((site) => distanceBetween(site, candidate) < (site.r + radius) * spacing);
    if (!crowded) sites.push({ ...candidate, r: radius });
  }
  return sites.length > 0 ? sites : [{ ...centroid(outline), r: leastRadius, d: leastRadius }];
}

function candidatesByDepth(outline: Outline, rng: Random, leastRadius: number) {
  const box = boundsOf(outline);
  // The box is cut into roughly `SCATTER_CANDIDATES` cells, or fewer when the least radius is
  // large. A 300 x 300 box with a least radius of 12 gets max(8.4, 16.8) = 16.8.
  const step = Math.max(0.7 * leastRadius, Math.sqrt((box.width * box.depth) / SCATTER_CANDIDATES));
  const candidates: Omit<ScatterSite, 'r'>[] = [];
  for (let row = box.minY + step / 2; row < box.maxY; row += step) {
    for (let column = box.minX + step / 2; column < box.maxX; column += step) {
      // Both draws come before the inside test, so a rejected cell uses up the stream too. A reach
      // of 0.4 steps keeps the point in its own cell.
      const x = column + plusMinus(rng, 0.4 * step);
      const y = row + plusMinus(rng, 0.4 * step);
      if (pointInPoly(x, y, outline)) candidates.push({ x, y, d: distToPoly(x, y, outline) });
    }
  }
  return candidates.sort((a, b) => b.d - a.d);
}
