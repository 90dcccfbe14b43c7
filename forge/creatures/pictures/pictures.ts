// The pictures of a form that the game shows: stills, figures and portraits, as transparent WebP.
import sharp, { type Sharp } from 'sharp';
import { paint } from './painter';
import type { Subject } from './subject';
import { fallenView, figureView, portraitView, stillView } from './views';

const SIDES = { still: 1024, smallStill: 512, figure: 512, portrait: 384, thumb: 160 };
const WEBP = { quality: 86, alphaQuality: 90, effort: 3, smartSubsample: true };
/** As wide as all lie, and the most of that width that the tallest of them may rise. */
export const FALLEN = { width: 360, rise: 0.8 };
/** Figures get an ink line, which holds them together on any ground and at any size. */
const INK = { color: '#2a1838', blur: 3.4, gain: 16, floor: 130 };

export async function stillPictures(subject: Subject): Promise<Record<'full' | 'small' | 'thumb', Buffer>> {
  const view = stillView(subject);
  const painted = paint(subject.posed(), view, SIDES.still * 2);
  return {
    full: await webp(painted, SIDES.still),
    small: await webp(painted, SIDES.smallStill),
    thumb: await webp(painted, SIDES.thumb),
  };
}

export async function figurePictures(
  subject: Subject,
  species: string,
): Promise<Record<'full' | 'thumb', Buffer>> {
  const side = SIDES.figure * 2;
  const view = figureView(subject, species);
  const inked = await outlined(paint(subject.posed(), view, side), side);
  return { full: await webp(inked, SIDES.figure), thumb: await webp(inked, SIDES.thumb) };
}

/** Cropped to the creature, so that stars and dust find its head and the ground. */
export async function fallenPicture(subject: Subject): Promise<Buffer> {
  const side = SIDES.figure * 2;
  const view = fallenView(subject);
  const inked = await outlined(paint(subject.posed(), view, side), side);
  const { data, info } = await inked.trim().png().toBuffer({ resolveWithObject: true });
  const height = Math.round(FALLEN.width * Math.min(FALLEN.rise, info.height / info.width));
  return sharp(data)
    .resize(FALLEN.width, height, { fit: 'contain', background: '#0000', kernel: 'mitchell' })
    .webp(WEBP)
    .toBuffer();
}

export function portraitPicture(subject: Subject): Promise<Buffer> {
  const view = portraitView(subject);
  return webp(paint(subject.posed(), view, SIDES.portrait * 3), SIDES.portrait);
}

function webp(picture: Sharp, side: number): Promise<Buffer> {
  return picture.clone().resize(side, side, { kernel: 'mitchell' }).webp(WEBP).toBuffer();
}

async function outlined(picture: Sharp, side: number): Promise<Sharp> {
  const raw = <Channels extends 1 | 4>(channels: Channels) => ({
    raw: { width: side, height: side, channels },
  });
  const blurred = await picture.clone().blur(INK.blur).extractChannel('alpha').raw().toBuffer();
  const grown = Buffer.from(new Uint8ClampedArray(blurred).map((alpha) => alpha * INK.gain - INK.floor));
  const ink = await sharp({ create: { width: side, height: side, channels: 3, background: INK.color } })
    .joinChannel(grown, raw(1))
    .raw()
    .toBuffer();
  const layers = [{ input: await picture.clone().raw().toBuffer(), ...raw(4) }];
  return sharp(await sharp(ink, raw(4)).composite(layers).raw().toBuffer(), raw(4));
}
