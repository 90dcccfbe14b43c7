// `npm run forge -- cosmetics [pictures | measure]`; without a word it does both. The README has the details.
import sharp from 'sharp';
import { entriesOf, keysOf } from '../../src/game/core/records';
import { SEAT } from '../../src/stage/creatures2d/hats/seats';
import { writePublic } from '../kit/output';
import { hatSvg } from './hats';
import { writeTables } from './measure/tables';
import { SPARKLES } from './sparkles';

/**
 * The order of the keys is the order of the work, whatever order the words are typed in.
 */
const JOBS: Record<string, () => Promise<void>> = { pictures: writePictures, measure: writeTables };
const WEBP = { quality: 88, effort: 6, smartSubsample: true };

export async function make(args: string[]): Promise<void> {
  // No words selects every job. Words that name no job are ignored as long as another one matches;
  // `make(['hats'])` matches nothing and throws.
  const wanted = Object.keys(JOBS).filter((name) => !args.length || args.includes(name));
  if (!wanted.length) throw new Error(`Say ${Object.keys(JOBS).join(' or ')}`);
  // Awaited one at a time, so a job that fails stops those after it.
  for (const name of wanted) await JOBS[name]();
}

async function writePictures(): Promise<void> {
  for (const id of keysOf(SEAT)) await writeSvg(`assets/icons/season2/hats/${id}.webp`, hatSvg(id));
  for (const [type, svg] of entriesOf(SPARKLES)) await writeSvg(`assets/vfx/sparkle-${type}.webp`, svg);
}

async function writeSvg(path: string, svg: string): Promise<void> {
  // The SVG is rasterised in memory, and only the finished WebP is handed on for writing.
  writePublic(path, await sharp(Buffer.from(svg)).webp(WEBP).toBuffer());
}
