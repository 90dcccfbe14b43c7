// Light, shade and haze without an edge: computed for a coarse grid, and enlarged.
import { withOpacity } from '../../../game/core/colour';
import type { Spot } from '../../../game/meta/world/field';
import { fillOval, newSurface, type Pen, withStops } from '../../fx2d/canvas';

interface Area {
  left: number;
  top: number;
  width: number;
  height: number;
  /** The side of a cell. */
  step: number;
}

/** Red, green and blue from 0 to 255, and an opacity from 0 to 1. */
type SoftPaint = readonly [red: number, green: number, blue: number, opacity: number];

export function paintSoftly(
  pen: Pen,
  { left, top, width, height, step }: Area,
  paintAt: (x: number, y: number) => SoftPaint,
): void {
  const [columns, rows] = [Math.ceil(width / step), Math.ceil(height / step)];
  const sheet = newSurface(columns, rows);
  if (!sheet) return;
  const picture = sheet.createImageData(columns, rows);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const [red, green, blue, opacity] = paintAt(left + (column + 0.5) * step, top + (row + 0.5) * step);
      picture.data.set([red, green, blue, 255 * opacity], 4 * (row * columns + column));
    }
  }
  sheet.putImageData(picture, 0, 0);
  pen.drawImage(sheet.canvas, left, top, columns * step, rows * step);
}

/** A pool of light that has no edge. */
export function paintGlow(
  pen: Pen,
  { colour, strongest }: { colour: string; strongest: number },
  { x, y }: Spot,
  across: number,
  down: number,
): void {
  const light = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), [
    [0, withOpacity(colour, strongest)],
    [0.5, withOpacity(colour, 0.45 * strongest)],
    [1, withOpacity(colour, 0)],
  ]);
  fillOval(pen, light, x, y, across, down);
}
