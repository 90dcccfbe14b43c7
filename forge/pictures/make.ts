// Makes the pictures of the menus. Arguments narrow the work to paths that contain one of them:
// `npm run forge -- pictures lobby icons/nav`.
import sharp from 'sharp';
import { writePublic } from '../kit/output';
import { BACKDROPS } from './backdrops';
import { ICON_PICTURES, type IconPicture } from './icon-pictures';
import { paintLandscape } from './landscape';
import { paintLogo } from './logo';
import { MATCH_ICONS } from './match-icons';
import { MATCH_SCENES } from './match-scenes';
import { TRAINER_PORTRAITS } from './trainers';

interface Picture {
  path: string;
  /** PNG or SVG bytes; the path's ending decides what is written. */
  paint: () => Buffer;
  quality: number;
}

const PICTURES: Picture[] = [
  ...Object.entries({ ...BACKDROPS, ...MATCH_SCENES }).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    quality: 78,
  })),
  ...Object.entries({ ...ICON_PICTURES, ...MATCH_ICONS, ...TRAINER_PORTRAITS }).map(([path, icon]) => ({
    path,
    paint: () => svgOf(icon),
    quality: 88,
  })),
  { path: 'assets/ui/logo.webp', paint: paintLogo, quality: 88 },
];

export async function make(args: string[]): Promise<void> {
  const wanted = PICTURES.filter(({ path }) => !args.length || args.some((part) => path.includes(part)));
  if (!wanted.length) throw new Error(`No picture's path contains ${args.join(' or ')}`);
  for (const picture of wanted) await writePublic(picture.path, await encode(picture));
}

function svgOf({ draw, pixels }: IconPicture): Buffer {
  const measures = `viewBox="0 0 64 64" width="${pixels}" height="${pixels}"`;
  return Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${measures}>${draw()}</svg>`);
}

function encode({ path, paint, quality }: Picture): Promise<Buffer> {
  const image = sharp(paint());
  if (path.endsWith('.jpg')) return image.jpeg({ quality, mozjpeg: true }).toBuffer();
  if (path.endsWith('.png')) return image.png({ palette: true }).toBuffer();
  return image.webp({ quality, effort: 6 }).toBuffer();
}
