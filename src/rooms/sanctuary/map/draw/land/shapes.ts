// Trees, bushes and rocks drawn by hand: blobs in three tones with a dark edge, lit from the upper left.
import { mixColours } from '../../../../../game/core/colour';
import { TAU } from '../../../../../game/core/numbers';
import type { Point } from '../../../../../game/meta/sanctuary/shapes';
import { fillOval, INK, type Pen } from '../../../../../stage/fx2d/canvas';

/**
 * Builds each plant or rock from overlapping circles given as shares of the size, measured from
 * the point where it stands, with negative y going up. A flat shadow is laid first, then a trunk
 * if there is one, and then drawBlobs paints the same circles once per tone from dark to light.
 * The pen's fill style is left changed.
 */
type Blob = readonly [x: number, y: number, radius: number];

const SHADE = 'rgba(30,20,10,0.28)';
const CROWN: readonly Blob[] = [
  [-0.42, -0.62, 0.42],
  [0.4, -0.6, 0.44],
  [0, -0.95, 0.5],
  [0.02, -0.5, 0.5],
];
const HEAP: readonly Blob[] = [
  [-0.5, -0.18, 0.36],
  [0.48, -0.16, 0.38],
  [0, -0.34, 0.5],
];
const BOULDER: readonly Blob[] = [
  [-0.3, -0.24, 0.42],
  [0.28, -0.3, 0.48],
  [0.05, -0.16, 0.46],
];
const GREEN = '#4f9a35';
const STONE = '#98a0ab';

/** The point is where it stands; the size is about half its width. */
export function drawTree(pen: Pen, at: Point, size: number): void {
  fillOval(pen, SHADE, at.x + 0.12 * size, at.y, 0.8 * size, 0.28 * size);
  pen.fillStyle = INK;
  // Wider than the brown trunk and a little longer, so a dark rim remains around it. At size 20 it
  // is 6 wide against 4, which leaves 1 on each side.
  pen.fillRect(at.x - 0.15 * size, at.y - 0.5 * size, 0.3 * size, 0.54 * size);
  pen.fillStyle = '#8a5a33';
  pen.fillRect(at.x - 0.1 * size, at.y - 0.5 * size, 0.2 * size, 0.5 * size);
  drawBlobs(pen, at, size, CROWN, GREEN);
}

export function drawBush(pen: Pen, at: Point, size: number, colour = GREEN): void {
  fillOval(pen, SHADE, at.x + 0.1 * size, at.y + 0.04 * size, 0.95 * size, 0.3 * size);
  drawBlobs(pen, at, size, HEAP, colour);
}

export function drawRock(pen: Pen, at: Point, size: number, colour = STONE): void {
  fillOval(pen, SHADE, at.x + 0.1 * size, at.y + 0.04 * size, 0.85 * size, 0.28 * size);
  drawBlobs(pen, at, size, BOULDER, colour);
}

function drawBlobs(pen: Pen, at: Point, size: number, blobs: readonly Blob[], colour: string): void {
  // Painted from first to last. For a circle of 0.5 at size 20 the radii are 11.2, 10, 9 and 5.2,
  // and the last one is moved 2.8 up and to the left.
  const tones = [
    { paint: INK, grown: 0.06, shift: 0 },
    { paint: mixColours(colour, '#1d2a3a', 0.35), grown: 0, shift: 0 },
    { paint: colour, grown: -0.05, shift: -0.05 },
    { paint: mixColours(colour, '#fff6c8', 0.26), grown: -0.24, shift: -0.14 },
  ];
  for (const { paint, grown, shift } of tones) {
    pen.fillStyle = paint;
    // All circles of a tone share one path, so they melt into one shape and the dark edge shows
    // only around the whole.
    pen.beginPath();
    for (const [x, y, radius] of blobs) {
      const [middleX, middleY] = [at.x + (x + shift) * size, at.y + (y + shift) * size];
      // The lower limit keeps the radius positive, as arc throws on a negative one.
      const reach = Math.max(0.04, radius + grown) * size;
      pen.moveTo(middleX + reach, middleY);
      pen.arc(middleX, middleY, reach, 0, TAU);
    }
    pen.fill();
  }
}
