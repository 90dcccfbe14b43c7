// Gives a rendered arena the look of a photographed miniature: sharp across the middle, soft near and far.
import sharp from 'sharp';

const BLUR = 4.5;
/** How blurred the picture is, from its top (0) to its bottom (1). */
const DEPTH_OF_FIELD = [
  [0, 1],
  [0.3, 0],
  [0.76, 0],
  [1, 0.85],
];
/** For what stands high in the picture and is its subject. */
const SHARP_ABOVE = [[0, 0], ...DEPTH_OF_FIELD.slice(2)];
const COLOUR = { saturation: 1.06, brightness: 1.02 };

export async function finish(picture: Buffer, isSharpAbove = false): Promise<Buffer> {
  const { width, height } = await sharp(picture).metadata();
  const stops = (isSharpAbove ? SHARP_ABOVE : DEPTH_OF_FIELD).map(
    ([offset, opacity]) => `<stop offset="${offset}" stop-opacity="${opacity}"/>`,
  );
  const mask = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <linearGradient id="depth" x2="0" y2="1">${stops.join('')}</linearGradient>
    <rect width="100%" height="100%" fill="url(#depth)"/>
  </svg>`;
  const blurred = sharp(picture).ensureAlpha().blur(BLUR);
  const soft = await blurred
    .composite([{ input: Buffer.from(mask), blend: 'dest-in' }])
    .png()
    .toBuffer();
  const joined = await sharp(picture)
    .composite([{ input: soft }])
    .png()
    .toBuffer();
  return sharp(joined).removeAlpha().modulate(COLOUR).png().toBuffer();
}

/** Light that falls in from behind the upper part of a picture. */
export function inSunlight(
  picture: Buffer,
  { width, height }: { width: number; height: number },
): Promise<Buffer> {
  const sun = Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <radialGradient id="sun" cx="0.5" cy="0.16" r="0.75">
      <stop offset="0" stop-color="#fff6dc" stop-opacity="0.75"/>
      <stop offset="0.7" stop-color="#fff6dc" stop-opacity="0.1"/>
      <stop offset="1" stop-color="#181030" stop-opacity="0.4"/>
    </radialGradient>
    <rect width="100%" height="100%" fill="url(#sun)"/>
  </svg>`);
  return sharp(picture)
    .composite([{ input: sun, blend: 'soft-light' }])
    .png()
    .toBuffer();
}
