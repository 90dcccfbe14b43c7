// Gives a cut-out photograph of a 3D model the finish of the drawn pictures: full colours, a bold contour, and sunlight
// along its edge. For photographs of about 1000 pixels that are scaled down afterwards.
import { createCanvas, loadImage } from '@napi-rs/canvas';
import sharp from 'sharp';
import { lerp, smoothstep } from '../../src/game/core/numbers';
import { edgeOf, grown, silhouetteOf } from './silhouette';

/** In pixels of the photograph. */
const CONTOUR = { colour: '#20121c', width: 4.5 };
/** The sun stands in the upper left. */
const SUNLIT_EDGE = { colour: '#fff4c8', dx: 9, dy: 13, opacity: 0.6, blur: 5 };
const SATURATION = 1.12;
/** Brightness from 0 to 1: lines stay dark up to the first, and what lies above the second is lifted in full. */
const LIFT = { from: 0.14, full: 0.32, gamma: 1.45 };

export async function polish(photograph: Buffer): Promise<Buffer> {
  const { data, info } = await sharp(photograph)
    .ensureAlpha()
    .modulate({ saturation: SATURATION })
    .raw()
    .toBuffer({ resolveWithObject: true });
  for (let at = 0; at < data.length; at += 4) brighten(data.subarray(at, at + 3));
  const { width, height } = info;
  const piece = await loadImage(
    await sharp(data, { raw: { width, height, channels: 4 } })
      .png()
      .toBuffer(),
  );
  const sheet = createCanvas(width, height).getContext('2d');
  sheet.drawImage(piece, 0, 0);

  const { dx, dy, colour, opacity, blur } = SUNLIT_EDGE;
  const sunlit = edgeOf(silhouetteOf(sheet, colour), dx, dy);
  const contour = grown(silhouetteOf(sheet, CONTOUR.colour), CONTOUR.width);
  sheet.globalCompositeOperation = 'source-atop';
  sheet.globalAlpha = opacity;
  sheet.filter = `blur(${blur}px)`;
  sheet.drawImage(sunlit.canvas, 0, 0);
  sheet.filter = 'none';
  sheet.globalAlpha = 1;
  sheet.globalCompositeOperation = 'destination-over';
  sheet.drawImage(contour.canvas, 0, 0);
  return sheet.canvas.toBuffer('image/png');
}

/** All channels alike, so that dark wood turns into lit wood and not into grey. */
function brighten(pixel: Uint8Array): void {
  const value = Math.max(pixel[0], pixel[1], pixel[2]) / 255;
  const lifted = value ** (1 / LIFT.gamma);
  const factor = lerp(1, lifted / Math.max(value, 0.01), smoothstep(LIFT.from, LIFT.full, value));
  for (let channel = 0; channel < 3; channel++) pixel[channel] = Math.min(255, factor * pixel[channel]);
}
