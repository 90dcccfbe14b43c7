// Photographs the sanctuary's islands for its 2D map, so that both show the same land.
// Arguments narrow the work to islands whose id contains one of them.
import sharp from 'sharp';
import { ISLAND_IDS, type IslandId } from '../../src/game/meta/sanctuary/islands';
import { openDevPage } from '../../tools/dev-page';
import { showProgress, writePublic } from '../kit/output';

/** Photographed larger than written, which smooths every edge. */
const SHOT_SCALE = 1;
const WRITTEN_SCALE = 0.7;
const QUALITY = 84;
/** What hangs down to the lower edge of its picture fades there. */
const FADE =
  '<svg width="WIDTH" height="HEIGHT"><linearGradient id="fade" x2="0" y2="1"><stop offset=".96" stop-color="#fff"/>' +
  '<stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient><rect width="100%" height="100%" fill="url(#fade)"/></svg>';

export async function make(args: string[]): Promise<void> {
  const wanted = ISLAND_IDS.filter((id) => !args.length || args.some((part) => id.includes(part)));
  const { page, problems, close } = await openDevPage('/forge/sanctuary-islands/studio.html');
  try {
    await page.waitForFunction(() => 'photographIsland' in globalThis);
    for (const [index, id] of wanted.entries()) {
      const address = await page.evaluate(([id, scale]) => photographIsland(id, scale), [
        id,
        SHOT_SCALE,
      ] as const);
      await write(id, Buffer.from(address.split(',')[1], 'base64'));
      showProgress('sanctuary islands', index + 1, wanted.length);
    }
  } finally {
    await close();
  }
  if (problems.length) throw new Error(`These pictures may be incomplete:\n${problems.join('\n')}`);
}

async function write(id: IslandId, shot: Buffer): Promise<void> {
  const shotSize = await sharp(shot).metadata();
  const [width, height] = [shotSize.width, shotSize.height].map((side) =>
    Math.round((side * WRITTEN_SCALE) / SHOT_SCALE),
  );
  const fade = Buffer.from(FADE.replace('WIDTH', String(width)).replace('HEIGHT', String(height)));
  const picture = sharp(shot).resize(width, height);
  const webp = picture.composite([{ input: fade, blend: 'dest-in' }]).webp({ quality: QUALITY, effort: 6 });
  writePublic(`assets/sanctuary/islands/island-${id}.webp`, await webp.toBuffer());
}
