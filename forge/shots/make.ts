// Paints the pictures of the 2D shots and their small cores from the game's own drawings, so that all of
// them agree: `npm run forge -- shots`.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { own } from '../../src/game/core/own';
import { keysOf } from '../../src/game/core/records';
import { CORES, type Core, corePath, ELEMENT_CORES } from '../../src/stage/fx2d/shots/cores';
import {
  LOOP_FRAMES,
  PAINTED_LOOPS,
  PAINTED_STILLS,
  type PaintedShot,
  type PicturePlace,
} from '../../src/stage/fx2d/shots/painted-table';
import { openDevPage } from '../../tools/dev-page';
import { ROOT } from '../../tools/paths';
import { showProgress, writePublic } from '../kit/output';
import { CORE_DESIGNS, DESIGNS, type Design } from './designs';
import { SHEET } from './sheet';
import type { Moment } from './studio';

const LONGEST_SIDE = 256;
const CORE_SIDE = 128;
const WEBP = { quality: 72, alphaQuality: 70, effort: 6, smartSubsample: true };
const PLACES_FILE = join(ROOT, 'src/stage/fx2d/shots/picture-places.ts');

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export async function make(): Promise<void> {
  const { page, close } = await openDevPage('/forge/shots/studio.html', { width: 300, height: 300 });
  try {
    await page.waitForFunction(() => 'paintShot' in globalThis, undefined, { timeout: 120_000 });
    const places: [PaintedShot, PicturePlace][] = [];
    const names = [...PAINTED_STILLS, ...PAINTED_LOOPS];
    for (const name of names) {
      places.push([name, await writeShot(page, name)]);
      showProgress('shots', places.length, names.length);
    }
    writePlaces(places);
    for (const shape of keysOf(CORES)) await writeCore(page, shape, CORES[shape]);
    for (const element of keysOf(ELEMENT_CORES)) await writeCore(page, element, ELEMENT_CORES[element]);
  } finally {
    await close();
  }
}

async function writeShot(page: Page, name: PaintedShot): Promise<PicturePlace> {
  const [shape, element] = name.split('-');
  const count = PAINTED_LOOPS.some((loop) => loop === name) ? LOOP_FRAMES : 1;
  const frames: Buffer[] = [];
  for (let frame = 0; frame < count; frame++)
    frames.push(await paint(page, { shape, element, design: DESIGNS[name], phase: frame / count }));
  const box = unionOf(await Promise.all(frames.map(paintedBox)));
  const scale = Math.min(1, LONGEST_SIDE / Math.max(box.width, box.height));
  const [width, height] = [Math.round(box.width * scale), Math.round(box.height * scale)];
  for (const [frame, picture] of frames.entries()) {
    const file = count > 1 ? `${name}-f${frame}` : name;
    const fitted = sharp(picture).extract(box).resize(width, height, { fit: 'fill' });
    writePublic(`assets/vfx/shots/${file}.webp`, await fitted.webp(WEBP).toBuffer());
  }
  return {
    width,
    height,
    x: rounded((SHEET.x - box.left) * scale),
    y: rounded((SHEET.y - box.top) * scale),
    scale: rounded(SHEET.radius * scale),
  };
}

/** The whole body fills a square around its middle. */
async function writeCore(page: Page, name: string, core: Core): Promise<void> {
  const painted = keysOf(DESIGNS).find((shot) => shot.startsWith(`${name}-`));
  const design: Design | undefined = own(CORE_DESIGNS, name) ?? (painted && DESIGNS[painted]);
  if (!design) throw new Error(`Give the core "${name}" a design`);
  // The game adds the shot's own glitter to every core that has no glint.
  const bare = { ...design, hasNoTrail: true, hasNoSparkle: !core.glint };
  const picture = await paint(page, { shape: name, element: name, design: bare, phase: 0 });
  const box = await paintedBox(picture);
  const reach = Math.max(
    ...[SHEET.x - box.left, box.left + box.width - SHEET.x],
    ...[SHEET.y - box.top, box.top + box.height - SHEET.y],
  );
  const square = { left: SHEET.x - reach, top: SHEET.y - reach, width: 2 * reach, height: 2 * reach };
  const fitted = sharp(picture).extract(square).resize(CORE_SIDE, CORE_SIDE);
  writePublic(corePath(name), await fitted.webp(WEBP).toBuffer());
}

async function paint(page: Page, moment: Moment): Promise<Buffer> {
  const address = await page.evaluate((wanted) => paintShot(wanted), moment);
  return Buffer.from(address.split(',')[1], 'base64');
}

async function paintedBox(picture: Buffer): Promise<Box> {
  const { info } = await sharp(picture)
    .trim({ background: '#0000', threshold: 6 })
    .toBuffer({ resolveWithObject: true });
  const { trimOffsetLeft = 0, trimOffsetTop = 0, width, height } = info;
  return { left: -trimOffsetLeft, top: -trimOffsetTop, width, height };
}

function unionOf(boxes: Box[]): Box {
  const left = Math.min(...boxes.map((box) => box.left));
  const top = Math.min(...boxes.map((box) => box.top));
  const right = Math.max(...boxes.map((box) => box.left + box.width));
  const bottom = Math.max(...boxes.map((box) => box.top + box.height));
  return { left, top, width: right - left, height: bottom - top };
}

function rounded(value: number): number {
  return Math.round(value * 10) / 10;
}

function writePlaces(places: [PaintedShot, PicturePlace][]): void {
  const rows = places.map(([name, { width, height, x, y, scale }]) => {
    const numbers = `width: ${width}, height: ${height}, x: ${x}, y: ${y}, scale: ${scale}`;
    return `  '${name}': { ${numbers} },\n`;
  });
  writeFileSync(
    PLACES_FILE,
    `// How each shot's pictures lie. Measured by \`npm run forge -- shots\`; do not edit.
import type { PaintedShot, PicturePlace } from './painted-table';

export const PICTURE_PLACES: Readonly<Record<PaintedShot, PicturePlace>> = {
${rows.join('')}};
`,
  );
}
