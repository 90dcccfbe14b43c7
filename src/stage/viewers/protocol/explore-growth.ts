// Where the ground's own picture is green, plants grow out of it: so whoever paints over it can go on where it ends.
import { fract } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import { newSurface } from '../../fx2d/canvas';
import { GROUND_TILE } from './explore-art';

/** Each way across the picture. */
const SAMPLES = 128;
/** How much more green than red and blue a plant has. */
const GREEN = { overRed: 1.06, overBlue: 1.3 };

/** Nothing grows while there is no picture. */
export function growthOn(ground: CanvasImageSource | undefined): (spot: Spot) => boolean {
  const pen = ground && newSurface(SAMPLES, SAMPLES, { willReadFrequently: true });
  if (!pen) return () => false;
  pen.drawImage(ground, 0, 0, SAMPLES, SAMPLES);
  const { data } = pen.getImageData(0, 0, SAMPLES, SAMPLES);
  return ({ x, y }) => {
    const [column, row] = [x, y].map((place) => Math.floor(SAMPLES * fract(place / GROUND_TILE)));
    const first = 4 * (row * SAMPLES + column);
    const [red, green, blue] = data.subarray(first, first + 3);
    return green > GREEN.overRed * red && green > GREEN.overBlue * blue;
  };
}
