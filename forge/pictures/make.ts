// Makes the pictures of the menus. Arguments narrow the work to paths that contain one of them:
// `npm run forge -- pictures lobby icons/nav`.
import sharp from 'sharp';
import { writePublic } from '../kit/output';
import { BACKDROPS } from './backdrops';
import { CHEST_PICTURES } from './chests';
import { COLLECTION_PICTURES } from './collection';
import { HAUNTED_BACKDROPS, HAUNTED_PICTURES } from './haunted';
import { HOME_PICTURES } from './home-pictures';
import { HUB_PICTURES } from './hub-pictures';
import { ICON_PICTURES, type IconPicture } from './icon-pictures';
import { paintLandscape } from './landscape';
import { LEVEL_CRESTS } from './level-crests';
import { paintLogo } from './logo';
import { MATCH_ICONS } from './match-icons';
import { MATCH_SCENES } from './match-scenes';
import { PARTY_PICTURES } from './party-pictures';
import { MISSION_BANNERS, PASS_TILES, PROGRESSION_BACKDROPS, PROGRESSION_ICONS } from './progression';
import { RANKED_BACKDROPS } from './ranked';
import { ROOM_BACKDROPS, ROOM_THUMBNAILS } from './room-scenes';
import { SOCIAL_BACKDROPS, SOCIAL_PICTURES } from './social';
import { TRAINER_PORTRAITS } from './trainers';
import { TUTORIAL_PICTURES } from './tutorial-pictures';
import { EFFECT_STAGES, WINTER_BACKDROPS, WINTER_PICTURES } from './winter';
import { WORLD_ICONS } from './world';

/**
 * Turns tables of drawings into image files. One entry joins a target path to a function that
 * paints on demand, so loading the tables paints nothing yet. A run filters the entries by path,
 * then paints, encodes and hands them over for writing one after another. Landscapes arrive as
 * painted scenes, icons as shapes that still need an SVG frame, and pass tiles as finished SVG
 * text, but encoding treats them alike as bytes.
 */
interface Picture {
  path: string;
  /** PNG or SVG bytes; the path's ending decides what is written. */
  paint: () => Buffer;
  /**
   * Used for JPEG and WebP; a path ending in .png ignores it.
   */
  quality: number;
  /** Scaled down and cut to this size around its middle. */
  strip?: { width: number; height: number };
  /**
   * Marks the pictures whose saturation is raised while encoding.
   */
  isLandscape?: boolean;
}

/**
 * Within one spread object a repeated path keeps the later table's drawing, so the order of the
 * tables matters when two share a folder.
 */
const PICTURES: Picture[] = [
  ...Object.entries({
    ...BACKDROPS,
    ...MATCH_SCENES,
    ...SOCIAL_BACKDROPS,
    ...ROOM_BACKDROPS,
    ...RANKED_BACKDROPS,
    ...PROGRESSION_BACKDROPS,
    ...WINTER_BACKDROPS,
    ...HAUNTED_BACKDROPS,
  }).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    isLandscape: true,
    quality: 78,
  })),
  ...Object.entries({
    ...ICON_PICTURES,
    ...MATCH_ICONS,
    ...TRAINER_PORTRAITS,
    ...CHEST_PICTURES,
    ...LEVEL_CRESTS,
    ...HOME_PICTURES,
    ...PROGRESSION_ICONS,
    ...HUB_PICTURES,
    ...PARTY_PICTURES,
    ...SOCIAL_PICTURES,
    ...WORLD_ICONS,
    ...WINTER_PICTURES,
    ...TUTORIAL_PICTURES,
  }).map(([path, icon]) => ({
    path,
    paint: () => svgOf(icon),
    quality: 88,
  })),
  ...COLLECTION_PICTURES,
  ...HAUNTED_PICTURES,
  ...Object.entries(MISSION_BANNERS).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    isLandscape: true,
    quality: 78,
    strip: { width: 800, height: 220 },
  })),
  ...Object.entries(ROOM_THUMBNAILS).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    isLandscape: true,
    quality: 80,
    strip: { width: 270, height: 180 },
  })),
  ...Object.entries(EFFECT_STAGES).map(([path, plan]) => ({
    path,
    paint: () => paintLandscape(plan),
    isLandscape: true,
    quality: 80,
    strip: { width: 1200, height: 675 },
  })),
  ...Object.entries(PASS_TILES).map(([path, draw]) => ({
    path,
    // These drawings bring their own svg element, so they must not pass through svgOf, which would
    // wrap them in a square one.
    paint: () => Buffer.from(draw()),
    quality: 88,
  })),
  { path: 'assets/ui/logo.webp', paint: paintLogo, quality: 88 },
];

export async function make(args: string[]): Promise<void> {
  // Without arguments the whole list is made. The argument "icons/nav" picks
  // assets/icons/nav/missions.webp, among others, because a plain, case-sensitive substring is
  // enough.
  const wanted = PICTURES.filter(({ path }) => !args.length || args.some((part) => path.includes(part)));
  // A mistyped argument fails here, before anything is painted or written.
  if (!wanted.length) throw new Error(`No picture's path contains ${args.join(' or ')}`);
  // One at a time, so a failing picture stops the run and those before it have already been handed
  // to writePublic.
  for (const picture of wanted) await writePublic(picture.path, await encode(picture));
}

/**
 * Icons are drawn on a grid of 64 by 64. Only width and height change with the wanted size, so at
 * 320 pixels one grid unit becomes 5 pixels.
 */
function svgOf({ draw, pixels }: IconPicture): Buffer {
  const measures = `viewBox="0 0 64 64" width="${pixels}" height="${pixels}"`;
  return Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" ${measures}>${draw()}</svg>`);
}

function encode({ path, paint, quality, strip, isLandscape }: Picture): Promise<Buffer> {
  const image = strip ? sharp(paint()).resize(strip) : sharp(paint());
  // Layer upon layer of haze takes some of the colour.
  if (isLandscape) image.modulate({ saturation: 1.14 });
  // The ending picks the format, and whatever is neither .jpg nor .png becomes WebP. An unfamiliar
  // ending would therefore hold WebP data.
  if (path.endsWith('.jpg')) return image.jpeg({ quality, mozjpeg: true }).toBuffer();
  if (path.endsWith('.png')) return image.png({ palette: true }).toBuffer();
  return image.webp({ quality, effort: 6 }).toBuffer();
}
