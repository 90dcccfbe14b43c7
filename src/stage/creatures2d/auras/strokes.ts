// What every layer of an aura draws with: fixed chance, counts, opacity, lines and glows.

import { withOpacity } from '../../../game/core/colour';
import { TAU } from '../../../game/core/numbers';
import { radialSprite, type Sprite, spriteCache, stamp } from '../../fx2d/canvas';
import { rainbowColour } from './colours';
import type { AuraFrame, Colours } from './types';

export const WHITE = '#ffffff';
/** Lies behind light particles, so that they show on a light ground. */
export const BACKING = '#140c24';

const FAINTEST_GLOW = 0.02;

const glows = spriteCache();

export function layerCount({ low }: AuraFrame, count: number): number {
  return low ? Math.ceil(count / 2) : count;
}

/** On a course around the body, the near half belongs to the front pass. */
export function inThisPass({ front }: AuraFrame, angle: number): boolean {
  return Math.sin(angle) >= 0 === front;
}

export function particleColour(
  { t }: AuraFrame,
  colours: Colours | 'rainbow',
  index: number,
  count: number,
): string {
  return colours === 'rainbow'
    ? rainbowColour(70 * t + (360 * index) / count)
    : colours[index % colours.length];
}

export function setOpacity({ pen, alpha }: AuraFrame, opacity: number): void {
  pen.globalAlpha = alpha * opacity;
}

/** Strokes the pen's present path. */
export function stroke(frame: AuraFrame, colour: string, width: number, opacity: number): void {
  setOpacity(frame, opacity);
  frame.pen.strokeStyle = colour;
  frame.pen.lineWidth = width;
  frame.pen.stroke();
}

export function traceOval(
  { pen }: AuraFrame,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
  from = 0,
  to = TAU,
): void {
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, from, to);
}

export function glowSprite(colour: string): Sprite {
  return glows(colour, 48, (pen) =>
    radialSprite(pen, 0, [
      [0, withOpacity(colour, 0.9)],
      [0.3, withOpacity(colour, 0.45)],
      [1, withOpacity(colour, 0)],
    ]),
  );
}

export function drawGlow(
  frame: AuraFrame,
  colour: string,
  x: number,
  y: number,
  radius: number,
  opacity: number,
): void {
  if (frame.low || opacity <= FAINTEST_GLOW) return;
  setOpacity(frame, opacity);
  stamp(frame.pen, glowSprite(colour), x, y, radius);
}
