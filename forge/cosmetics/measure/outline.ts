// What can be read from the opaque part of a creature's picture. Lengths are shares of the picture's side.
import sharp from 'sharp';
import { publicPath } from '../../kit/output';

export interface Outline {
  /** How much of the picture the creature covers. */
  readonly area: number;
  /** The middle of what it stands on, and its lowest point. */
  readonly feet: readonly [x: number, y: number];
}

const OPAQUE_ABOVE = 128;
/** So much of the creature's height, from below, counts as its feet: seen from above, hind feet stand higher. */
const FEET_BAND = 0.16;

export async function outlineOf(path: string): Promise<Outline> {
  const { data, info } = await sharp(publicPath(path))
    .extractChannel('alpha')
    .raw()
    .toBuffer({ resolveWithObject: true });
  const side = info.width;
  const opaque = [...data.keys()].filter((index) => data[index] > OPAQUE_ABOVE);
  if (opaque.length === 0) throw new Error(`${path} is empty`);
  const rowOf = (index: number) => Math.floor(index / side);
  const [top, bottom] = [rowOf(opaque[0]), rowOf(opaque[opaque.length - 1]) + 1];
  const band = opaque.filter((index) => rowOf(index) >= bottom - FEET_BAND * (bottom - top));
  const middle = band.reduce((sum, index) => sum + (index % side) + 0.5, 0) / band.length;
  return { area: opaque.length / side ** 2, feet: [middle / side, bottom / side] };
}
