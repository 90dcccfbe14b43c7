// Photographs the sanctuary's 3D buildings, so that its map, sheets and cards show the same houses.
import sharp from 'sharp';
import { COSTS, isPortal, maxLevel } from '../../src/game/meta/sanctuary/catalogue';
import { ART_BOXES } from '../../src/game/meta/sanctuary/footprints';
import { CAMERA_TILT } from '../../src/stage/viewers/sanctuary/shared';
import { openDevPage } from '../../tools/dev-page';
import type { Sitting } from '../../tools/facility-sheet/studio';
import { showProgress, writePublic } from '../kit/output';
import { polish } from '../kit/polish';
import { type Outline, outlineOf } from './framing';

interface Picture {
  path: string;
  sitting: Sitting;
  finish(photograph: Buffer): Promise<Buffer>;
}

const FOLDER = 'assets/sanctuary';
/** Photographs are taken larger and scaled down, which smooths their edges. */
const CAMERA_PIXELS = 1024;
const WEBP = { quality: 86, effort: 6 };

/** Where a still has its foot, and how much of it may be filled. */
const STILL = { pixels: 448, foot: 0.82, width: 0.84, height: 0.8 };
/** The map's pictures: a building may be shown lower or taller by so much before its garden grows. */
const MAP = { pixels: 420, lowest: 0.88, tallest: 1.3, air: 0.04 };

export async function make(words: string[] = []): Promise<void> {
  const pictures = Object.keys(COSTS)
    .flatMap((type) => [...stillsOf(type), ...mapPicturesOf(type)])
    .filter(({ path }) => words.length === 0 || words.some((word) => path.includes(word)));
  const { page, close } = await openDevPage('/tools/facility-sheet/index.html?type=none');
  try {
    await page.waitForFunction(() => 'photographFacility' in globalThis);
    for (const [index, { path, sitting, finish }] of pictures.entries()) {
      const address = await page.evaluate((wish) => photographFacility(wish), sitting);
      writePublic(path, await finish(await polish(Buffer.from(address.split(',')[1], 'base64'))));
      showProgress('sanctuary buildings', index + 1, pictures.length);
    }
  } finally {
    await close();
  }
}

/** Square ones for sheets and cards. Higher levels look larger, but the first is no speck. */
function stillsOf(type: string): Picture[] {
  const outlines = Array.from({ length: maxLevel(type) }, (_, index) => outlineOf(type, index + 1));
  const spans = outlines.map((outline) =>
    Math.max((2 * outline.half) / STILL.width, (outline.top(1) + outline.front) / STILL.height),
  );
  const widest = Math.max(...spans);
  return outlines.map((outline, index) => {
    const span = (spans[index] + widest) / 2;
    const foot = STILL.foot - outline.front / span;
    return {
      path: `${FOLDER}/3d/${type}-${index + 1}.webp`,
      sitting: { type, level: index + 1, size: CAMERA_PIXELS, span, foot, isCutOut: true },
      finish: (photograph) => sharp(photograph).resize(STILL.pixels).webp(WEBP).toBuffer(),
    };
  });
}

/** Those that the flat map draws, which fill the boxes that its layout reckons with. */
function mapPicturesOf(type: string): Picture[] {
  const tiers = isPortal(type) ? [1] : [1, 3, 6];
  return tiers.map((tier) => {
    const level = Math.min(tier, maxLevel(type));
    const [aspect, left, top, right, bottom] = ART_BOXES[`${type}-${tier}`];
    const [width, height] = [MAP.pixels, Math.round(MAP.pixels * aspect)];
    const box = {
      left: Math.round(left * width),
      top: Math.round(top * height),
      width: Math.round((right - left) * width),
      height: Math.round((bottom - top) * height),
    };
    const outline = outlineOf(type, level);
    return {
      path: `${FOLDER}/${type}-${tier}.webp`,
      sitting: {
        type,
        level,
        size: CAMERA_PIXELS,
        isCutOut: true,
        ...inGarden(outline, box.height / box.width),
      },
      finish: async (photograph) => {
        const filled = await sharp(await sharp(photograph).trim().toBuffer())
          .resize(box.width, box.height, { fit: 'fill' })
          .toBuffer();
        return sharp({ create: { width, height, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } })
          .composite([{ input: filled, left: box.left, top: box.top }])
          .webp(WEBP)
          .toBuffer();
      },
    };
  });
}

/** Stretches the building and widens its lawn until both have the shape asked for. */
function inGarden(outline: Outline, aspect: number): Pick<Sitting, 'stretch' | 'lawn' | 'span' | 'foot'> {
  const front = outline.front + MAP.air;
  const heightAt = (stretch: number) => outline.top(stretch) + front;
  const narrow = outline.half + MAP.air;
  let stretch = MAP.lowest;
  while (stretch < MAP.tallest && heightAt(stretch) < 2 * narrow * aspect) stretch += 0.01;
  const height = heightAt(stretch);
  const radiusX = Math.max(narrow, height / aspect / 2);
  const span = 1.3 * Math.max(height, 2 * radiusX);
  const radiusZ = front / Math.cos(CAMERA_TILT);
  return { stretch, lawn: { radiusX, radiusZ }, span, foot: (outline.top(stretch) + 0.12 * span) / span };
}
