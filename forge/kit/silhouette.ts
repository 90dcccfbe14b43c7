// Sets a cut-out picture off from whatever it will stand before: its solid shape, grown into a contour or lit on one side.
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { TAU } from '../../src/game/core/numbers';

/** Shades and glows are thinner than this, and have no contour. */
const SOLID = 242;
const STEPS = 20;

/** All that is solid in a picture, down to the row `foot`, in one colour. */
export function silhouetteOf(
  sheet: SKRSContext2D,
  colour: string,
  foot = sheet.canvas.height,
): SKRSContext2D {
  const { width, height } = sheet.canvas;
  const picture = sheet.getImageData(0, 0, width, height);
  const { data } = picture;
  for (let at = 3; at < data.length; at += 4) data[at] = data[at] >= SOLID ? 255 : 0;
  const shape = createCanvas(width, height).getContext('2d');
  shape.putImageData(picture, 0, 0);
  shape.globalCompositeOperation = 'source-in';
  shape.fillStyle = colour;
  shape.fillRect(0, 0, width, Math.min(height, foot));
  return shape;
}

/** A shape grown by so many pixels on all sides. */
export function grown({ canvas }: SKRSContext2D, by: number): SKRSContext2D {
  const contour = createCanvas(canvas.width, canvas.height).getContext('2d');
  for (let step = 0; step < STEPS; step++) {
    const angle = (TAU * step) / STEPS;
    contour.drawImage(canvas, by * Math.cos(angle), by * Math.sin(angle));
  }
  return contour;
}

/** What is left of a shape when the same shape, moved by (dx, dy), is taken away. */
export function edgeOf({ canvas }: SKRSContext2D, dx: number, dy: number): SKRSContext2D {
  const edge = createCanvas(canvas.width, canvas.height).getContext('2d');
  edge.drawImage(canvas, 0, 0);
  edge.globalCompositeOperation = 'destination-out';
  edge.drawImage(canvas, dx, dy);
  return edge;
}
