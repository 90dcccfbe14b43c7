// Where a marking lies. A mask is negative inside; the skin is cut along its zero line, so edges stay crisp.
import { clamp01, lerp } from '../../../src/game/core/numbers';
import { axesOn } from './pieces';
import type { Spot, Tube } from './spots';
import { along, distance, dot, length, mix, radii, spread, sub, unit, type V2, type V3 } from './vector';

export type Mask = (at: V3, normal: V3) => number;

const leftOf = (point: V3): V3 => [Math.abs(point[0]), point[1], point[2]];

export const everywhere: Mask = () => -1;
export const below =
  (height: number): Mask =>
  (at) =>
    at[1] - height;
export const above =
  (height: number): Mask =>
  (at) =>
    height - at[1];
export const not =
  (mask: Mask): Mask =>
  (at, normal) =>
    -mask(at, normal);
export const all =
  (...masks: Mask[]): Mask =>
  (at, normal) =>
    Math.max(...masks.map((mask) => mask(at, normal)));
export const any =
  (...masks: Mask[]): Mask =>
  (at, normal) =>
    Math.min(...masks.map((mask) => mask(at, normal)));
/** A line along the edge of another mask. */
export const edgeOf =
  (mask: Mask, half: number): Mask =>
  (at, normal) =>
    Math.abs(mask(at, normal)) - half;
/** A stripe down the middle of the body. */
export const midline =
  (half: number): Mask =>
  (at) =>
    Math.abs(at[0]) - half;

/** Inside an ellipsoid, on both sides of the body. */
export function patch(center: V3, size: number | V3): Mask {
  const [radiusX, radiusY, radiusZ] = radii(size);
  return (at) => {
    const [x, y, z] = sub(leftOf(at), center);
    return (length([x / radiusX, y / radiusY, z / radiusZ]) - 1) * Math.min(radiusX, radiusY, radiusZ);
  };
}

/** Skin that looks in a direction: bellies and backs. `least` is the cosine at the edge. */
export function facing(way: V3, least = 0.5): Mask {
  const towards = unit(way);
  return (_, normal) => least - dot(leftOf(normal), towards);
}

/** Gives an edge the zigzag of fur or flames; the teeth follow each other along `way`. */
export function jagged(mask: Mask, depth = 0.12, period = 0.4, way: V3 = [1, 0, 0.8]): Mask {
  return (at, normal) => mask(at, normal) + depth * (4 * offBeat(dot(leftOf(at), way) / period) - 1);
}

/** Bands square to `way`; a sideways part in it makes chevrons. `share` is the painted part. */
export function stripes(way: V3, period: number, share = 0.4): Mask {
  return (at) => (offBeat(dot(leftOf(at), way) / period) - share / 2) * period;
}

/** Stripes that are widest on the spine and run out in points down the flanks. */
export function tigerStripes(period: number, share = 0.45): Mask {
  const way: V3 = [0.3, 0, 1];
  return (at, normal) =>
    (offBeat(dot(leftOf(at), way) / period) - (share / 2) * (0.3 + 0.8 * normal[1])) * period;
}

/** Round spots on the given places of the skin, on both sides. */
export function dots(spots: readonly Spot[], radius: number): Mask {
  const centers = spots.map(({ at }) => leftOf(at));
  return (at) => Math.min(...centers.map((center) => distance(leftOf(at), center))) - radius;
}

/** Spots of uneven size, about `period` apart. */
export function speckles(period: number, radius: number): Mask {
  return (at) => nearestSeeds(leftOf(at), period)[0].far - radius;
}

/** The seams between cells about `period` wide: lava, dry mud, scales. */
export function cracks(period: number, half: number): Mask {
  return (at, normal) => {
    const [first, second] = nearestSeeds(leftOf(at), period);
    const across = unit(sub(second.seed, first.seed));
    // A seam that meets the skin at a slant would come out wide.
    const slant = Math.sqrt(Math.max(0.15, 1 - dot(across, leftOf(normal)) ** 2));
    return dot(sub(mix(first.seed, second.seed, 0.5), leftOf(at)), across) / slant - half;
  };
}

/** A brush stroke through places on the skin that thins to a point, on both sides. */
export function stroke(spots: readonly Spot[], half: number, endHalf = 0): Mask {
  const path = spots.map(({ at }) => leftOf(at));
  const nearest = nearestOn(path);
  return (at) => {
    const { t: share, far } = nearest(leftOf(at));
    return far - lerp(half, endHalf, share * share);
  };
}

/** An outline stamped on the skin, on both sides. */
export function emblem(spot: Spot, outline: readonly V2[], size: number): Mask {
  const [right, up] = axesOn(spot.out);
  const centered = Math.abs(spot.at[0]) < 0.02;
  return (at) => {
    const offset = sub(centered ? at : leftOf(at), spot.at);
    const depth = Math.abs(dot(offset, spot.out)) - size * 0.8;
    if (depth > 0.2) return depth;
    return Math.max(
      depth,
      outlineDistance(outline, dot(offset, right) / size, dot(offset, up) / size) * size,
    );
  };
}

/** Rings around a tail or a serpent. */
export function rings(tube: Tube, count: number, share = 0.4): Mask {
  const nearest = nearestOn(tube.path);
  return (at) => offBeat(nearest(at).t * count + 0.5) - share / 2;
}

/** The belly of a tube that rises in the middle plane; `half` is its half width. */
export function underside(tube: Tube, half: number): Mask {
  const nearest = nearestOn(tube.path);
  return (at) => {
    const { point, way } = nearest(at);
    return Math.max(Math.abs(at[0]) - half, dot(sub(at, point), unit([0, way[2], -way[1]])));
  };
}

/** The end of a tube, from t on. */
export function endOf(tube: Tube, from: number): Mask {
  const nearest = nearestOn(tube.path);
  return (at) => (from - nearest(at).t) * 3;
}

/** Distance from the nearest whole number. */
function offBeat(value: number): number {
  return Math.abs(value - Math.round(value));
}

/** The nearest place on a curve: its share t of the curve's length, the point, the way on, and the distance to it. */
function nearestOn(path: readonly V3[]): (at: V3) => { t: number; point: V3; way: V3; far: number } {
  const points = spread(path.length * 5).map((share) => along(path, share));
  const walked = [0];
  for (let index = 1; index < points.length; index++)
    walked.push(walked[index - 1] + distance(points[index - 1], points[index]));
  return (at) => {
    let best = { t: 0, point: at, way: at, far: Infinity };
    for (let index = 1; index < points.length; index++) {
      const way = sub(points[index], points[index - 1]);
      const fraction = clamp01(dot(sub(at, points[index - 1]), way) / dot(way, way));
      const point = mix(points[index - 1], points[index], fraction);
      const far = distance(at, point);
      if (far < best.far)
        best = {
          t: lerp(walked[index - 1], walked[index], fraction) / walked[points.length - 1],
          point,
          way,
          far,
        };
    }
    return best;
  };
}

function nearestSeeds(at: V3, period: number): { seed: V3; far: number }[] {
  const [centreX, centreY, centreZ] = at.map((value) => Math.floor(value / period));
  const nearest = [0, 1].map(() => ({ seed: at, far: Infinity }));
  for (let index = 0; index < 27; index++) {
    const x = centreX + (index % 3) - 1;
    const y = centreY + (Math.floor(index / 3) % 3) - 1;
    const z = centreZ + Math.floor(index / 9) - 1;
    const hash = Math.imul(
      Math.imul(x, 73856093) ^ Math.imul(y, 19349663) ^ Math.imul(z, 83492791),
      0x9e3779b1,
    );
    const inCell = (shift: number): number => 0.2 + (0.6 * ((hash >>> shift) & 255)) / 255;
    const seed: V3 = [(x + inCell(8)) * period, (y + inCell(16)) * period, (z + inCell(24)) * period];
    const far = distance(at, seed);
    if (far < nearest[1].far) nearest[1] = { seed, far };
    if (far < nearest[0].far) nearest.reverse();
  }
  return nearest;
}

function outlineDistance(outline: readonly V2[], x: number, y: number): number {
  let least = Infinity;
  let inside = false;
  for (const [index, [fromX, fromY]] of outline.entries()) {
    const [toX, toY] = outline[(index + 1) % outline.length];
    const fraction = clamp01(
      ((x - fromX) * (toX - fromX) + (y - fromY) * (toY - fromY)) / ((toX - fromX) ** 2 + (toY - fromY) ** 2),
    );
    least = Math.min(least, Math.hypot(x - lerp(fromX, toX, fraction), y - lerp(fromY, toY, fraction)));
    if (fromY > y !== toY > y && x < fromX + ((y - fromY) / (toY - fromY)) * (toX - fromX)) inside = !inside;
  }
  return inside ? -least : least;
}
