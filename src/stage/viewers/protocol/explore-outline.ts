// Uneven shapes with corners, as rock breaks.
import { lerp, TAU, times } from '../../../game/core/numbers';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';

interface Blot extends Spot {
  across: number;
  down: number;
  corners: number;
  /** By how much a corner may draw back, as a share. */
  uneven: number;
}

export function outlineOf({ x, y, across, down, corners, uneven }: Blot, chance: () => number): Spot[] {
  const first = TAU * chance();
  return times(corners, (corner) => {
    const angle = first + (TAU * (corner + 0.5 * chance())) / corners;
    const reach = lerp(1 - uneven, 1, chance());
    return { x: x + Math.cos(angle) * reach * across, y: y + Math.sin(angle) * reach * down };
  });
}

/** Adds the closed shape to the pen's path, moved aside and down. */
export function traceOutline(pen: Pen, outline: readonly Spot[], aside = 0, down = 0): void {
  for (const [corner, { x, y }] of outline.entries())
    corner === 0 ? pen.moveTo(x + aside, y + down) : pen.lineTo(x + aside, y + down);
  pen.closePath();
}

/** A line from the spot to the right crosses the outline an odd number of times. */
export function isInside(outline: readonly Spot[], { x, y }: Spot): boolean {
  let inside = false;
  let from = outline[outline.length - 1];
  for (const to of outline) {
    if (from.y > y !== to.y > y && x < from.x + ((to.x - from.x) * (y - from.y)) / (to.y - from.y))
      inside = !inside;
    from = to;
  }
  return inside;
}

/** So much land stays around the middle of an outline that bows. */
const LEAST_LEFT = 110;

/** Whether an outline that bows around the circle has it inside. */
export function bowsBeyond(outline: readonly Spot[], middle: Spot, circle: Round): boolean {
  return isInside(outline, circle) || distance(middle, circle) < circle.r + LEAST_LEFT;
}

/**
 * The outline as it was, but for a bow around the circle, which stays on the side of it where it lies: unless that would
 * leave too little land around the middle.
 */
export function ledAround(
  outline: readonly Spot[],
  middle: Spot,
  circle: Round,
  isKept = bowsBeyond(outline, middle, circle),
): Spot[] {
  const bend = (corner: Spot): Spot => {
    const away = distance(middle, corner);
    const [onX, onY] = [(corner.x - middle.x) / away, (corner.y - middle.y) / away];
    const [toX, toY] = [circle.x - middle.x, circle.y - middle.y];
    // The line from the middle through the corner is in the circle for `half` before and behind its nearest spot.
    const nearest = onX * toX + onY * toY;
    const half = Math.sqrt(Math.max(0, circle.r ** 2 - (onX * toY - onY * toX) ** 2));
    if (Math.abs(away - nearest) >= half) return corner;
    const reach = nearest + (isKept ? half : -half);
    return { x: middle.x + onX * reach, y: middle.y + onY * reach };
  };
  return outline.flatMap((from, corner) => {
    const to = outline[(corner + 1) % outline.length];
    const between = [1 / 3, 2 / 3].map((share) => ({
      x: lerp(from.x, to.x, share),
      y: lerp(from.y, to.y, share),
    }));
    // A bow has more corners, or its straight pieces would cut the circle.
    return [bend(from), ...between.flatMap((spot) => (bend(spot) === spot ? [] : [bend(spot)]))];
  });
}
