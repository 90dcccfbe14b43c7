// How Swampserpent's shots fly and end.
import { between } from '../../../chance';
import type { DrawSet } from '../../shot';
import { DEEP_INK, waterSplash } from './parts';

/**
 * Draws the swamp shot as a pulsing blob with a glint on a dark shade, lets bubbles rise from it,
 * and ends it through waterSplash with a stain of sludge.
 */
const SWAMP = 0x8aa63a;
const SCUM = 0xc8ec7a;

export const SWAMPSERPENT_DRAWS: DrawSet = {
  'swampserpent:swampshot': {
    replace: true,
    draw(shot) {
      // The fixed 24 keeps small shots visible: before the pulse, radius 2 gives 30 and radius 10
      // gives 54.
      const size = (24 + 3 * shot.radius) * (1 + 0.08 * shot.wave(12));
      shot.shade(1.7 * size, DEEP_INK, 0.6);
      shot.shade(size, SWAMP, 0.95, 'smoke_08');
      shot.glow(1.1 * size, shot.warning(SCUM), 0.9, 'circle_01');
      shot
        .at('flare_01', shot.height + 4)
        .away(-2.55, 0.2 * size)
        .size(0.5 * size)
        .go();
    },
    trail(shot) {
      if (shot.every(0.06))
        shot
          .at('circle_03', shot.height - 4)
          .jitter(7)
          .life(0.6)
          .size(1.6 * shot.radius, 2.2 * shot.radius)
          .tint(SCUM, SWAMP)
          .alpha(0.8)
          .rise(between(45, 75))
          .drag(1)
          .go();
    },
    // Radius 10 makes a splash of 34 and a stain of 27.2; as the stain is not 'wet', waterSplash
    // adds its ring.
    impact: (shot) => waterSplash(shot, SWAMP, 3.4 * shot.radius, 6, 'sludge'),
  },
};
