// The round light over braziers and reactive props. White, because the scene tints it.

import sharp from 'sharp';
import { smoothstep } from '../../src/game/core/numbers';
import type { Picture } from './picture';

const SIZE = 128;

export const GLOW: Picture = {
  path: 'assets/vfx/glow-fire.webp',
  make() {
    // Every byte starts at 255, so the loop needs to write only the alpha.
    const pixels = new Uint8ClampedArray(SIZE * SIZE * 4).fill(255);
    const middle = (SIZE - 1) / 2;
    for (let index = 0; index < SIZE * SIZE; index++) {
      const reach = Math.hypot((index % SIZE) - middle, Math.floor(index / SIZE) - middle) / middle;
      // `reach` is 0 in the centre and 1 at the middle of each side, where the light ends. Halfway
      // out, 0.5 ** 1.8 leaves an alpha of about 73.
      pixels[index * 4 + 3] = 255 * smoothstep(1, 0, reach) ** 1.8;
    }
    return sharp(pixels, { raw: { width: SIZE, height: SIZE, channels: 4 } })
      .webp({ lossless: true })
      .toBuffer();
  },
};
