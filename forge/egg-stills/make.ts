// Photographs the 3D eggs in the egg viewer itself, so that a still and the live egg laid over it coincide.
// Run it after `npm run forge -- pictures egg-art`.
import sharp from 'sharp';
import { EGG_BOX, EGG_STILL_BOX, eggArtPath, eggStillPath } from '../../src/base/ui/art/egg-designs';
import { EGG_SIZE } from '../../src/stage/viewers/protocol/eggs';
import { openDevPage } from '../../tools/dev-page';
import { writePublic } from '../kit/output';
import { EGG_NAMES } from '../pictures/collection/eggs';

const SCALE = 8;
const WRITTEN_WIDTH = 320;
const SIZE = { width: EGG_STILL_BOX.width * SCALE, height: EGG_STILL_BOX.height * SCALE };
const PLACE = {
  cx: (EGG_BOX.width / 2 - EGG_STILL_BOX.x) * SCALE,
  cy: (EGG_BOX.bodyY - EGG_STILL_BOX.y) * SCALE,
  ew: (EGG_BOX.bodyWidth / EGG_SIZE.width) * SCALE,
};

export async function make(): Promise<void> {
  const { page, close } = await openDevPage('/forge/egg-stills/studio.html', SIZE);
  try {
    await page.waitForFunction(() => 'photographEgg' in globalThis);
    for (const name of EGG_NAMES) {
      const address = await page.evaluate(([art, place]) => photographEgg(art, place), [
        `/${eggArtPath(name)}`,
        PLACE,
      ] as const);
      const picture = sharp(Buffer.from(address.split(',')[1], 'base64')).resize(WRITTEN_WIDTH);
      writePublic(eggStillPath(name), await picture.webp({ quality: 86, effort: 6 }).toBuffer());
    }
  } finally {
    await close();
  }
}
