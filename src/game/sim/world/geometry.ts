// Points, circles, boxes and segments. The swept tests answer how far along the segment the contact is (0..1), or MISS.
import { atan2, cos, sin } from '../../core/exact-math';
import { clamp, TAU } from '../../core/numbers';
import type { Box, Point } from '../types';

export const MISS = -1;
const TINY = 1e-9;

export function length(dx: number, dy: number): number {
  return Math.sqrt(dx * dx + dy * dy);
}

export function distance(from: Point, to: Point): number {
  return length(to.x - from.x, to.y - from.y);
}

/** Adding 0 turns -0 into 0, as a JSON copy of the state does; the two would give opposite angles. */
export function headingOf(dx: number, dy: number): number {
  return atan2(dy + 0, dx + 0);
}

export function angleTo(from: Point, to: Point): number {
  return headingOf(to.x - from.x, to.y - from.y);
}

/** The point `forward` along the angle and `sideways` across it. */
export function pointAt(from: Point, angle: number, forward: number, sideways = 0): Point {
  const dx = cos(angle);
  const dy = sin(angle);
  return { x: from.x + dx * forward - dy * sideways, y: from.y + dy * forward + dx * sideways };
}

/** Into -pi..pi. */
export function wrapAngle(angle: number): number {
  const rest = angle % TAU;
  if (rest > Math.PI) return rest - TAU;
  return rest < -Math.PI ? rest + TAU : rest;
}

/** Moves a point straight towards a target, which must lie `gap` away. */
export function moveTowards(point: Point, target: Point, gap: number, travel: number): void {
  const dx = target.x - point.x;
  const dy = target.y - point.y;
  point.x += (dx / gap) * travel;
  point.y += (dy / gap) * travel;
}

export function nearestOnSegment(from: Point, to: Point, point: Point): Point {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const squared = dx * dx + dy * dy;
  const along =
    squared > TINY ? clamp(((point.x - from.x) * dx + (point.y - from.y) * dy) / squared, 0, 1) : 0;
  return { x: from.x + dx * along, y: from.y + dy * along };
}

/** A segment that starts inside the circle touches it at 0. */
export function sweptCircleHit(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  middle: Point,
  radius: number,
): number {
  const dx = x1 - x0;
  const dy = y1 - y0;
  const fx = x0 - middle.x;
  const fy = y0 - middle.y;
  const a = dx * dx + dy * dy;
  const c = fx * fx + fy * fy - radius * radius;
  if (a < TINY) return c <= 0 ? 1 : MISS;
  const b = 2 * (fx * dx + fy * dy);
  const discriminant = b * b - 4 * a * c;
  if (discriminant < 0) return MISS;
  const root = Math.sqrt(discriminant);
  const entry = (-b - root) / (2 * a);
  if (entry < 0) return -b + root >= 0 ? 0 : MISS;
  return entry > 1 ? MISS : entry;
}

/** Against the box grown by `pad` on every side. */
export function segmentHitsRect(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  box: Box,
  pad: number,
): number {
  let entry = 0;
  let exit = 1;
  for (let axis = 0; axis < 2; axis++) {
    const offset = axis === 0 ? x0 - box.x : y0 - box.y;
    const motion = axis === 0 ? x1 - x0 : y1 - y0;
    const half = (axis === 0 ? box.hw : box.hh) + pad;
    if (Math.abs(motion) < TINY) {
      if (Math.abs(offset) > half) return MISS;
      continue;
    }
    const near = (-half - offset) / motion;
    const far = (half - offset) / motion;
    entry = Math.max(entry, Math.min(near, far));
    exit = Math.min(exit, Math.max(near, far));
    if (entry > exit) return MISS;
  }
  return entry;
}

export function nearestOnRect(box: Box, x: number, y: number): Point {
  return { x: clamp(x, box.x - box.hw, box.x + box.hw), y: clamp(y, box.y - box.hh, box.y + box.hh) };
}

export function boxPenetration(box: Box, x: number, y: number, r: number): number {
  const dx = Math.abs(x - box.x) - box.hw;
  const dy = Math.abs(y - box.y) - box.hh;
  const signed = dx <= 0 && dy <= 0 ? Math.max(dx, dy) : length(Math.max(dx, 0), Math.max(dy, 0));
  return signed < r ? r - signed : 0;
}

/** Moves the centre of a circle out of a box; false when they do not touch. */
export function circleOutOfRect(box: Box, centre: Point, r: number): boolean {
  const dx = centre.x - box.x;
  const dy = centre.y - box.y;
  const depthX = box.hw - Math.abs(dx);
  const depthY = box.hh - Math.abs(dy);
  if (depthX <= -r || depthY <= -r) return false;
  if (depthX >= 0 && depthY >= 0) {
    if (depthX <= depthY) centre.x = box.x + (dx < 0 ? -1 : 1) * (box.hw + r);
    else centre.y = box.y + (dy < 0 ? -1 : 1) * (box.hh + r);
    return true;
  }
  const nearest = nearestOnRect(box, centre.x, centre.y);
  const gap = distance(nearest, centre);
  if (gap >= r || gap === 0) return false;
  centre.x = nearest.x + ((centre.x - nearest.x) / gap) * r;
  centre.y = nearest.y + ((centre.y - nearest.y) / gap) * r;
  return true;
}
