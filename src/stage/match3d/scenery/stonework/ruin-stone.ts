// The pale stone of the coliseum's slabs, for what lies loose beside them.
import { type ColorRule, colorMix, noiseAt, vnoise3 } from '../../../kit3d/geometry';
import type { Finish } from './workbench';

const ruinStoneColor: ColorRule = (x, y, z, normalY) => {
  const fleck = noiseAt(0.4, x, y, z);
  const stone = colorMix(
    colorMix(0x9c90a8, 0xdcd4d0, noiseAt(0.08, x, y, z)),
    0x705878,
    fleck > 0.74 ? 0.5 : 0,
  );
  const moss = normalY > 0.7 ? 0.2 * vnoise3(0.12 * x + 5, 0, 0.12 * z) : Math.max(0, 0.08 - 0.003 * y);
  return colorMix(stone, 0x7a9a3a, moss).multiplyScalar(0.84 + 0.26 * fleck);
};

export const RUIN_STONE: Finish = { color: ruinStoneColor, crease: 35 };
