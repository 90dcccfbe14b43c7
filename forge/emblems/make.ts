// Photographs the 3D rank emblems, so that the flat ones and the live ones agree.
import sharp from 'sharp';
import { TIER_NAMES } from '../../src/game/meta/ranked/ladder';
import { openDevPage } from '../../tools/dev-page';
import { writePublic } from '../kit/output';

const SIDE = 448;
const CLEAR = { r: 0, g: 0, b: 0, alpha: 0 };

export async function make(): Promise<void> {
  const { page, close } = await openDevPage('/forge/emblems/studio.html', { width: 300, height: 300 });
  try {
    // The global appears once the studio's module has run. The `undefined` fills the place of the
    // predicate's argument, so that the options come third.
    await page.waitForFunction(() => 'photographEmblem' in globalThis, undefined, { timeout: 120_000 });
    for (const tier of TIER_NAMES) {
      const address = await page.evaluate((name) => photographEmblem(name), tier);
      const trimmed = await sharp(Buffer.from(address.split(',')[1], 'base64'))
        .trim()
        .toBuffer();
      // The longer side becomes 448 px and clear pixels pad the other: a trimmed picture of 600 by
      // 300 becomes 448 by 224, with 112 clear rows above and below.
      const picture = sharp(trimmed).resize(SIDE, SIDE, { fit: 'contain', background: CLEAR });
      writePublic(
        `assets/icons/ranked/${tier.toLowerCase()}.webp`,
        await picture.webp({ quality: 88, effort: 6 }).toBuffer(),
      );
    }
  } finally {
    await close();
  }
}
