// Uneven shapes with corners, as rock breaks.
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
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
  const crossed = outline.filter((from, corner) => {
    const to = outline[(corner + 1) % outline.length];
    return from.y > y !== to.y > y && x < from.x + ((to.x - from.x) * (y - from.y)) / (to.y - from.y);
  });
  return crossed.length % 2 === 1;
}
