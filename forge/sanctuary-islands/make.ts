// Photographs the sanctuary's islands for its 2D map, so that both show the same land.
// Arguments narrow the work to islands whose id contains one of them.
import sharp from 'sharp';
import { ISLAND_IDS, type IslandId } from '../../src/game/meta/sanctuary/islands';
import { openDevPage } from '../../tools/dev-page';
import { showProgress, writePublic } from '../kit/output';

/** Photographed larger than written, which smooths every edge. */
const SHOT_SCALE = 1;
const WRITTEN_SCALE = 0.7;
/** The map's sea round home, into which it fades that picture's edges. */
const SEA = '#4aa5e2';
const QUALITY = { jpeg: 84, webp: 84 };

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
  const { width } = await sharp(shot).metadata();
  const picture = sharp(shot).resize(Math.round((width * WRITTEN_SCALE) / SHOT_SCALE));
  if (id === 'earth') {
    const { jpeg: quality } = QUALITY;
    const jpeg = picture.flatten({ background: SEA }).jpeg({ quality, mozjpeg: true });
    writePublic('assets/sanctuary/island-earth.jpg', await jpeg.toBuffer());
    return;
  }
  const webp = picture.webp({ quality: QUALITY.webp, effort: 6 });
  writePublic(`assets/sanctuary/islands/island-${id}.webp`, await webp.toBuffer());
}
