// How Thundermane's shots fly and end.
import { WHITE } from '../../../kits';
import type { DrawSet } from '../../shot';
import { boltTrail, LILAC, stormDie, stormGlow, VIOLET } from './parts';

/**
 * Upper limit on splitT for the white, swollen look.
 */
const SWELLS_FOR = 0.25;

export const THUNDERMANE_DRAWS: DrawSet = {
  'thundermane:thunder': {
    replace: true,
    draw(shot) {
      boltTrail(shot, LILAC, { length: 100, width: 10 + 0.5 * shot.radius, jitter: 22 });
      boltTrail(shot, WHITE, { length: 100, width: 3, jitter: 14 });
      stormGlow(shot, WHITE, 3.4, 'flare_01');
      // The bolts and glow above are drawn on every call; only a fresh shot goes on to the two
      // rings.
      if (!shot.fresh) return;
      shot.ring(6, 60, 0.25, LILAC);
      shot.ring(6, 95, 0.35, WHITE, 0.6);
    },
    impact: stormDie(LILAC, 2, 1.2),
  },
  'thundermane:ball': {
    replace: true,
    draw(shot) {
      // Zero has to be shut out explicitly, as it would pass the upper limit too. A splitT of 0.2
      // swells the glow from 4 to 6 radii.
      const splitting = shot.projectile.splitT > 0 && shot.projectile.splitT < SWELLS_FOR;
      shot.shade(6 * shot.radius, VIOLET, 0.8);
      stormGlow(shot, splitting ? WHITE : LILAC, splitting ? 6 : 4);
      boltTrail(shot, VIOLET, { length: 30, width: 2, jitter: 8 });
    },
    impact: stormDie(LILAC, 1, 0.8),
  },
};
