// How Tidewolf's shots fly and end.
import { WHITE } from '../../../kits';
import type { DrawSet } from '../../shot';
import { curl, dripping, FOAM, WAVE_WIDTH, wave, waveWidth } from './parts';

const OCEAN = 0x3fa8ff;
const DEEP_OCEAN = 0x1d4f9c;
/** On its way back the wave is spent, and darker. */
const OCEAN_SHADE = 0xb4d2ff;

export const TIDEWOLF_DRAWS: DrawSet = {
  'tidewolf:wave': wave(OCEAN, 0.8, dripping(0.05, OCEAN, 2, 0.8)),
  'tidewolf:super': wave(OCEAN, 1.2, dripping(0.03, OCEAN, 2.2, 0.9)),
  'tidewolf:boomerang': {
    replace: true,
    body: waveWidth,
    draw(shot) {
      const width = WAVE_WIDTH * shot.radius;
      shot.glow(width, DEEP_OCEAN, 0.45);
      curl(shot, width, shot.projectile.returning ? OCEAN_SHADE : WHITE);
    },
    trail: dripping(0.05, FOAM, 4, 1),
  },
};
