// The strokes that signs in the snow are drawn with.

import type { SKRSContext2D } from '@napi-rs/canvas';
import { lerp, TAU } from '../../../src/game/core/numbers';

export type Pen = SKRSContext2D;
export type Chance = () => number;
export type Range = readonly [least: number, most: number];

/** What a sign is pressed into: its shaded side, and the one that catches the sun. */
export interface Surface {
  shade: string;
  sunlit: string;
}

/** The sun stands up and to the left, so the far wall of a hollow is bright. */
export const SUNLIT_SIDE = { x: 1.8, y: 2.4 } as const;
/** The wind blows across the light, as it does over the drifts. */
export const WIND = -0.2;

export const between = ([least, most]: Range, chance: Chance) => lerp(least, most, chance());

/** Pointed at both ends, between two bows over the same chord. */
export function sickle(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  upper: number,
  lower: number,
  fill: string,
): void {
  pen.beginPath();
  pen.moveTo(x - half, y);
  pen.bezierCurveTo(x - 0.45 * half, y + upper, x + 0.35 * half, y + upper, x + half, y);
  pen.bezierCurveTo(x + 0.35 * half, y + lower, x - 0.45 * half, y + lower, x - half, y);
  pen.fillStyle = fill;
  pen.fill();
}

/** A smooth outline through the middles between its corners. */
export function pool(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  bumps: readonly number[],
  fill: string,
): void {
  const corners = bumps.map((bump, index) => {
    const angle = (index / bumps.length) * TAU;
    return { x: x + bump * width * Math.cos(angle), y: y + bump * height * Math.sin(angle) };
  });
  pen.beginPath();
  for (const [index, corner] of corners.entries()) {
    const next = corners[(index + 1) % corners.length];
    const after = corners[(index + 2) % corners.length];
    if (index === 0) pen.moveTo((corner.x + next.x) / 2, (corner.y + next.y) / 2);
    pen.quadraticCurveTo(next.x, next.y, (next.x + after.x) / 2, (next.y + after.y) / 2);
  }
  pen.fillStyle = fill;
  pen.fill();
}

export function oval(pen: Pen, x: number, y: number, radiusX: number, radiusY: number, fill: string): void {
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, TAU);
  pen.fillStyle = fill;
  pen.fill();
}
