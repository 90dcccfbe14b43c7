// Light, shade and haze without an edge: computed for a coarse grid, and enlarged.
import { newSurface, type Pen } from '../../fx2d/canvas';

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
