// The wall colour that a painted plate suggests: the average of the picture under the obstacles.

import { Color, SRGBColorSpace } from 'three';
import { setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import type { World } from '../../../../game/sim';
import { boundsOf, luminance, pointInPoly } from '../../../kit3d/geometry';
import type { Picture } from '../../../kit3d/page/prefetch';

/**
 * A picture is shrunk to this many columns, with rows in proportion, so 2048 by 1024 becomes 256
 * by 128 and the sampling loop stays small however large the plate is.
 */
const SAMPLE_COLUMNS = 256;
const LEAST_SAMPLES = 30;
const TINT = { saturation: 0.7, gain: 3, most: 1.2 };

type Ground = Pick<World, 'W' | 'H' | 'arena'>;
type Pixels = Pick<ImageData, 'width' | 'height' | 'data'>;

/**
 * Gives undefined when there is nothing to go by: an image that cannot be drawn or has no size, no
 * 2D context, or too few pixels under the obstacles.
 */
export function sampleObstacleTint(
  image: unknown,
  ground: Ground,
  pondWalls: ReadonlyMap<number, number>,
): Color | undefined {
  if (!isPicture(image)) return undefined;
  const pixels = attempt('arena.obstacleTint', () => readSmall(image));
  return pixels && tintUnderObstacles(pixels, ground, pondWalls);
}

function tintUnderObstacles(
  pixels: Pixels,
  { W, H, arena }: Ground,
  pondWalls: ReadonlyMap<number, number>,
): Color | undefined {
  // The values of the map are indices into the arena's obstacles. Those walls are left out of the
  // average.
  const onPonds = new Set(pondWalls.values());
  // World units for each pixel, as the picture is stretched over the whole arena with its first
  // row at y = 0.
  const cellWidth = W / pixels.width;
  const cellDepth = H / pixels.height;
  const sum = [0, 0, 0];
  let samples = 0;
  for (const [index, { poly }] of arena.obstacles.entries()) {
    if (!poly || poly.length < 3 || onPonds.has(index)) continue;
    const box = boundsOf(poly);
    for (const row of cellsBetween(box.minY / cellDepth, box.maxY / cellDepth, pixels.height)) {
      for (const column of cellsBetween(box.minX / cellWidth, box.maxX / cellWidth, pixels.width)) {
        // The box only narrows the search. A pixel counts when its middle, hence the 0.5, lies
        // inside the polygon.
        if (!pointInPoly((column + 0.5) * cellWidth, (row + 0.5) * cellDepth, poly)) continue;
        for (let channel = 0; channel < 3; channel++)
          sum[channel] += pixels.data[(row * pixels.width + column) * 4 + channel];
        samples++;
      }
    }
  }
  // This also keeps the division below from meeting zero samples.
  if (samples < LEAST_SAMPLES) return undefined;
  const [red, green, blue] = sum.map((total) => total / samples / 255);
  // Naming the colour space turns the stored bytes into linear light, which the luminance and the
  // gain below work on.
  const mean = new Color().setRGB(red, green, blue, SRGBColorSpace);
  const grey = luminance(mean.r, mean.g, mean.b);
  // Each channel is drawn towards grey, then brightened and capped. With grey 0.1, a channel of
  // 0.2 gives (0.1 + 0.07) * 3 = 0.51, while 0.6 gives 1.35 and is cut to 1.2. A channel of zero
  // still keeps 0.3 of the grey, so nothing turns negative.
  return mean.fromArray(
    mean
      .toArray()
      .map((channel) => Math.min(TINT.most, (grey + (channel - grey) * TINT.saturation) * TINT.gain)),
  );
}

function cellsBetween(from: number, to: number, count: number): number[] {
  // Both ends are clamped to the picture, and a range wholly outside it gives an empty list. From
  // 2.3 to 4.1 yields 2, 3, 4 and 5.
  const first = Math.max(0, Math.floor(from));
  const last = Math.min(count - 1, Math.ceil(to));
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
}

function isPicture(image: unknown): image is Picture {
  return [HTMLImageElement, HTMLCanvasElement, ImageBitmap].some((Kind) => image instanceof Kind);
}

function readSmall(image: Picture): Pixels | undefined {
  if (!image.width || !image.height) return undefined;
  const height = Math.round((SAMPLE_COLUMNS * image.height) / image.width);
  const context = setFields(document.createElement('canvas'), {
    width: SAMPLE_COLUMNS,
    height,
  }).getContext('2d');
  context?.drawImage(image, 0, 0, SAMPLE_COLUMNS, height);
  return context?.getImageData(0, 0, SAMPLE_COLUMNS, height);
}
