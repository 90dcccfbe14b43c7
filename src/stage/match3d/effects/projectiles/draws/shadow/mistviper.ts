// How Mistviper's shots fly and end.
import type { DrawSet } from '../../shot';
import { type Burst, scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

const VENOM_DROPS: Burst = {
  sprite: 'circle_05',
  from: PALETTE.venom,
  to: PALETTE.mist,
  speed: 120,
  life: 0.45,
  size: 14,
  gravity: 800,
  lift: 120,
};

export const MISTVIPER_DRAWS: DrawSet = {
  mistviper: {
    replace: true,
    // A little more than the largest dark disc, which is 1.5 * 5.4 = 8.1 radii for bead 0.
    body: ({ radius }) => 8.6 * radius,
    draw(shot) {
      const { radius } = shot;
      // Runs from tail to head so the head ends up on top. Each bead nearer the front is 0.8 radii
      // larger.
      for (let bead = 3; bead >= 0; bead--) {
        // The 1.3 per bead delays the swing along the body, and the id sets snakes apart.
        const weave = 7 * Math.sin(26 * shot.clock + shot.id + 1.3 * bead);
        const size = radius * (5.4 - 0.8 * bead);
        shot
          .sprite('circle_05', -17 * bead, weave)
          .solid()
          .size(1.5 * size)
          .tint(PALETTE.mistDark)
          .alpha(0.9 - 0.1 * bead)
          .go();
        // Smaller than the bead's nominal size, which leaves a wide dark border. Turning by the
        // bead's index keeps the four smoke sprites from looking alike.
        shot
          .sprite('smoke_08', -17 * bead, weave)
          .size(0.8 * size)
          .tint(PALETTE.venom)
          .turn(bead)
          .go();
      }
      shot.glow(2.6 * radius, PALETTE.mist);
      // The puff shrinks from 2.4 radii to one as it rises.
      if (shot.pulse(0.1))
        shot
          .sprite('smoke_05', -40)
          .solid()
          .life(0.4)
          .size(2.4 * radius, radius)
          .tint(PALETTE.mist)
          .alpha(0.2)
          .rise(24)
          .tumble()
          .go();
    },
    impact(shot) {
      shot.groundFlash(4, 24 + 3 * shot.radius, 0.3, PALETTE.venom, 0.7);
      scatter(shot, 5, VENOM_DROPS);
    },
  },
};
