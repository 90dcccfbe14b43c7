// What the 2D painters share. Where no canvas can be had, a sprite is null and stamping it draws nothing.

import { TAU } from '../../game/core/numbers';
import { setFields } from '../../game/core/records';

export type Pen = CanvasRenderingContext2D;
export type Paint = string | CanvasGradient;
export type Sprite = HTMLCanvasElement | null;
export type Stops = readonly (readonly [offset: number, colour: string])[];

/** The outline colour of everything painted. */
export const INK = '#2a1710';

export function newSurface(
  width: number,
  height: number,
  settings?: CanvasRenderingContext2DSettings,
): Pen | null {
  if (typeof document === 'undefined') return null;
  return setFields(document.createElement('canvas'), { width, height }).getContext('2d', settings);
}

/** Gives a function that paints a square sprite the first time its key is asked for. */
export function spriteCache(): (key: string, side: number, paint: (pen: Pen) => void) => Sprite {
  const sprites = new Map<string, Sprite>();
  return (key, side, paint) => {
    const kept = sprites.get(key);
    if (kept !== undefined) return kept;
    const pen = newSurface(side, side);
    if (pen) paint(pen);
    sprites.set(key, pen?.canvas ?? null);
    return pen?.canvas ?? null;
  };
}

export function withStops(gradient: CanvasGradient, stops: Stops): CanvasGradient {
  for (const [offset, colour] of stops) gradient.addColorStop(offset, colour);
  return gradient;
}

/** Fills a square sprite with a gradient that runs from `innerRadius` to its edge. */
export function radialSprite(pen: Pen, innerRadius: number, stops: Stops): void {
  const half = pen.canvas.width / 2;
  pen.fillStyle = withStops(pen.createRadialGradient(half, half, innerRadius, half, half, half), stops);
  pen.fillRect(0, 0, 2 * half, 2 * half);
}

/** Draws a picture as a square around a point: first squashed along its own upright, then turned. */
export function stamp(
  pen: Pen,
  picture: CanvasImageSource | null,
  x: number,
  y: number,
  half: number,
  turn = 0,
  squash = 1,
): void {
  if (!picture) return;
  if (turn === 0 && squash === 1) {
    pen.drawImage(picture, x - half, y - half, 2 * half, 2 * half);
    return;
  }
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  pen.scale(1, squash);
  pen.drawImage(picture, -half, -half, 2 * half, 2 * half);
  pen.restore();
}

export function fillDisc(pen: Pen, paint: Paint, x: number, y: number, radius: number): void {
  pen.fillStyle = paint;
  pen.beginPath();
  pen.arc(x, y, radius, 0, TAU);
  pen.fill();
}

/** A gradient given as paint is one around the origin with radius 1: it is squashed with the oval. */
export function fillOval(
  pen: Pen,
  paint: Paint,
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(radiusX, radiusY);
  fillDisc(pen, paint, 0, 0, 1);
  pen.restore();
}

/** Device pixels for one unit of the pen's present transform. */
export function deviceScale(pen: Pen): number {
  const { a, b, c, d } = pen.getTransform();
  return Math.sqrt(Math.abs(a * d - b * c)) || 1;
}

export function isLoaded(image: HTMLImageElement | null | undefined): image is HTMLImageElement {
  return Boolean(image?.complete && image.naturalWidth > 0);
}
