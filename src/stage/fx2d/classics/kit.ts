// What the plain-shape supers are drawn with. A line style stays in force until it is changed, and what is
// filled meanwhile gets that outline too: many of these looks rely on it.
import { easeOutBack } from '../../../game/core/easing';
import type { Point, VectorLayer } from '../engine';

export { times } from '../../../game/core/numbers';
export {
  bell,
  type ClassicRecipe,
  clamp01,
  easeIn,
  easeOut,
  lerp,
  pose,
  progress,
  TAU,
} from '../player';
export { dice, flicker, onEllipse, type Point, polar } from '../supers/parts';
export type { VectorLayer };

type Line = readonly Readonly<Point>[];

export const ORIGIN: Readonly<Point> = { x: 0, y: 0 };
/** Flashes and large soft fills are never stronger, so that the creature stays visible. */
export const SOFT = 0.42;

/** Overshoots a little before it settles. */
export function settle(share: number): number {
  return easeOutBack(share, 0.7);
}

/** From `-spread` to `spread`, evenly. */
export function fanOffset(index: number, count: number, spread: number): number {
  return count > 1 ? (index / (count - 1) - 0.5) * 2 * spread : 0;
}

export function shifted({ x, y }: Readonly<Point>, byX: number, byY = 0): Point {
  return { x: x + byX, y: y + byY };
}

/** The point that far from another one in a direction. */
export function beyond({ x, y }: Readonly<Point>, angle: number, distance: number): Point {
  return { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
}

/** A way between two points that leaves the straight line by up to half of `jitter`. */
export function jaggedPath(
  random: () => number,
  from: Readonly<Point>,
  to: Readonly<Point>,
  steps: number,
  jitter: number,
): Point[] {
  const [wayX, wayY] = [to.x - from.x, to.y - from.y];
  const length = Math.hypot(wayX, wayY) || 1;
  return Array.from({ length: steps + 1 }, (_, step) => {
    const share = step / steps;
    const aside = step % steps === 0 ? 0 : ((random() - 0.5) * jitter) / length;
    return { x: from.x + wayX * share - wayY * aside, y: from.y + wayY * share + wayX * aside };
  });
}

/** Radii of an uneven lump, as factors around 1. */
export function lumps(random: () => number, corners: number, amount: number): number[] {
  return Array.from({ length: corners }, () => 1 - amount / 2 + random() * amount);
}

export function drawLine(layer: VectorLayer, ...[first, ...others]: Line): void {
  layer.moveTo(first.x, first.y);
  for (const { x, y } of others) layer.lineTo(x, y);
}

/** The width changes from one end to the other. The last piece's line style stays in force. */
export function drawTaper(
  layer: VectorLayer,
  points: Line,
  startWidth: number,
  endWidth: number,
  colour: number,
  alpha: number,
): void {
  const pieces = points.length - 1;
  for (let piece = 0; piece < pieces; piece++) {
    const width = startWidth + ((endWidth - startWidth) * piece) / pieces;
    layer.lineStyle(Math.max(0.5, width), colour, alpha);
    drawLine(layer, points[piece], points[piece + 1]);
  }
}

/** As the layer wants a polygon. */
export function flat(corners: Line): number[] {
  return corners.flatMap(({ x, y }) => [x, y]);
}

export function outline(layer: VectorLayer, corners: Line): void {
  layer.polygon(flat(corners));
}

export function fillShape(layer: VectorLayer, colour: number, alpha: number, corners: Line): void {
  layer.beginFill(colour, alpha);
  outline(layer, corners);
  layer.endFill();
}

export function fillCircle(
  layer: VectorLayer,
  colour: number,
  alpha: number,
  radius: number,
  { x, y }: Readonly<Point> = ORIGIN,
): void {
  layer.beginFill(colour, alpha).circle(x, y, radius).endFill();
}

export function fillOval(
  layer: VectorLayer,
  colour: number,
  alpha: number,
  radiusX: number,
  radiusY: number,
  { x, y }: Readonly<Point> = ORIGIN,
): void {
  layer.beginFill(colour, alpha).ellipse(x, y, radiusX, radiusY).endFill();
}

/** A kite from its foot along a direction. */
export function fillLeaf(
  layer: VectorLayer,
  foot: Readonly<Point>,
  angle: number,
  length: number,
  width: number,
  colour: number,
  alpha: number,
): void {
  const middle = beyond(foot, angle, 0.45 * length);
  const [left, right] = [width, -width].map((side) => beyond(middle, angle + Math.PI / 2, side));
  fillShape(layer, colour, alpha, [foot, left, beyond(foot, angle, length), right]);
}

export function fillLump(
  layer: VectorLayer,
  middle: Readonly<Point>,
  radius: number,
  radii: readonly number[],
  turn: number,
  colour: number,
  alpha: number,
): void {
  const corners = radii.map((factor, corner) =>
    beyond(middle, turn + (corner / radii.length) * 2 * Math.PI, radius * factor),
  );
  fillShape(layer, colour, alpha, corners);
}

export function fillStar(
  layer: VectorLayer,
  middle: Readonly<Point>,
  radius: number,
  points: number,
  turn: number,
  colour: number,
  alpha: number,
): void {
  const radii = Array.from({ length: 2 * points }, (_, corner) => (corner % 2 ? 0.42 : 1));
  fillLump(layer, middle, radius, radii, turn, colour, alpha);
}

/** A disc of light that widens from `radius` by `growth` while it goes. */
export function drawFlash(
  layer: VectorLayer,
  colour: number,
  time: number,
  lasts: number,
  radius: number,
  growth: number,
): void {
  if (time < lasts) fillCircle(layer, colour, SOFT * (1 - time / lasts), radius + growth * time);
}
