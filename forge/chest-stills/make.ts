// Photographs the reward chests as 3D models. They stand where the drawn ones stand, so that the one golden burst can
// take the place of any of them.
import sharp from 'sharp';
import type { ChestTier } from '../../src/base/ui/art/chests';
import { openDevPage } from '../../tools/dev-page';
import { writePublic } from '../kit/output';
import { polish } from '../kit/polish';

/** Photographs are taken larger and scaled down, which smooths their edges. */
const CAMERA_PIXELS = 1024;
const PIXELS = 400;
const TIERS: readonly ChestTier[] = ['common', 'rare', 'epic', 'legendary'];

export async function make(): Promise<void> {
  const size = { width: CAMERA_PIXELS, height: CAMERA_PIXELS };
  const { page, close } = await openDevPage('/forge/chest-stills/studio.html', size);
  try {
    await page.waitForFunction(() => 'photographChest' in globalThis);
    for (const tier of TIERS) {
      const address = await page.evaluate((name) => photographChest(name), tier);
      const photograph = await polish(Buffer.from(address.split(',')[1], 'base64'));
      const picture = sharp(photograph).resize(PIXELS).webp({ quality: 88, effort: 6 });
      writePublic(`assets/chests/chest3d-${tier}.webp`, await picture.toBuffer());
    }
  } finally {
    await close();
  }
}
