// How a photographed piece becomes a picture that the 2D map can place.
import sharp from 'sharp';
import { PHOTOGRAPH } from './photograph';

/** What the map does with an obstacle's picture, in radii of the obstacle. */
const MAP = { width: 2.9, standsBelow: 0.45, liesAbove: 0.55, pieceSize: 0.85 };
const CLEAR = { r: 0, g: 0, b: 0, alpha: 0 };
const WEBP = { quality: 86, effort: 6 };

interface Bounds {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The piece alone, its lowest point on the lower edge. */
export async function cutOut(photograph: Buffer, longestSide: number): Promise<Buffer> {
  return sharp(
    await sharp(photograph)
      .extract(await boundsOf(photograph))
      .toBuffer(),
  )
    .resize(longestSide, longestSide, { fit: 'inside' })
    .webp(WEBP)
    .toBuffer();
}

/** Framed so that on the map the piece has the size and the place that it has in 3D. */
export async function mapPicture(photograph: Buffer, isTall: boolean, width: number): Promise<Buffer> {
  const { side, unit, foot } = PHOTOGRAPH;
  const radius = unit / MAP.pieceSize;
  const bounds = await boundsOf(photograph);
  const [above, below] = [foot - bounds.top, bounds.top + bounds.height - foot];
  const reach = Math.max(side / 2 - bounds.left, bounds.left + bounds.width - side / 2);
  // The few pieces that spread wider than the map's frame are shown a little smaller.
  const half = Math.ceil(Math.max((MAP.width * radius) / 2, reach));
  const grown = half / ((MAP.width * radius) / 2);
  const height = isTall
    ? above + Math.max(below, MAP.standsBelow * radius * grown)
    : Math.max(above / MAP.liesAbove, below / (1 - MAP.liesAbove));
  const top = foot - (isTall ? above : MAP.liesAbove * height);
  const frame = { left: side / 2 - half, top: Math.round(top), width: 2 * half, height: Math.ceil(height) };
  return sharp(await framed(photograph, frame))
    .resize(width)
    .webp(WEBP)
    .toBuffer();
}

/** Frames may reach past the photograph. */
async function framed(photograph: Buffer, { left, top, width, height }: Bounds): Promise<Buffer> {
  const { side } = PHOTOGRAPH;
  const margin = side;
  const wide = await sharp(photograph)
    .extend({ top: margin, bottom: margin, left: margin, right: margin, background: CLEAR })
    .png()
    .toBuffer();
  return sharp(wide)
    .extract({ left: left + margin, top: top + margin, width, height })
    .png()
    .toBuffer();
}

async function boundsOf(photograph: Buffer): Promise<Bounds> {
  const { info } = await sharp(photograph).trim({ background: CLEAR, threshold: 8 }).toBuffer({
    resolveWithObject: true,
  });
  const { width, height, trimOffsetLeft = 0, trimOffsetTop = 0 } = info;
  return { left: -trimOffsetLeft, top: -trimOffsetTop, width, height };
}
