// How Emberveil's shots fly and end.
import { anyAngle, between } from '../../../chance';
import type { DrawSet } from '../../shot';
import { type Burst, scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { EMBERS, MOONLIGHT } from './parts';

/**
 * Overrides follow the spread so that they win. Sprite, life, size and spin still come from the
 * shared EMBERS, which the ashpanther impacts also use.
 */
const VEIL_SPARKS: Burst = {
  ...EMBERS,
  from: PALETTE.veilHot,
  to: PALETTE.veil,
  speed: 90,
  gravity: -20,
  lift: 70,
};

export const EMBERVEIL_DRAWS: DrawSet = {
  emberveil: {
    replace: true,
    // Uses the same grown(1 / 3) as the draw, so the body widens in step with the flames: from 7.6
    // to 11.6 radii while they go from 6.5 to 9.9. Change both spans together.
    body: (shot) => shot.radius * (7.6 + 4 * shot.grown(1 / 3)),
    draw(shot) {
      const { radius } = shot;
      const bloom = shot.grown(1 / 3);
      shot
        .sprite('sha_flames')
        .size(radius * (6.5 + 3.4 * bloom))
        .turn(-9 * shot.clock)
        .go();
      // Has the same turn as the flames, so the pale twirl stays locked to them as their heart. It
      // is issued after them to lie on top.
      shot
        .sprite('twirl_03')
        .solid()
        .size(radius * (3 + 2 * bloom))
        .tint(MOONLIGHT)
        .turn(-9 * shot.clock)
        .go();
      if (shot.stage >= 1) shot.glow(radius * (4.6 + 6 * bloom), PALETTE.veil, 0.5, 'circle_01');
      if (shot.pulse(0.05))
        shot
          .sprite('sha_wisp', -18)
          .life(0.45)
          .size(4 * radius, 2 * radius)
          .alpha(0.7)
          .rise(60)
          .go();
    },
    impact(shot) {
      shot.groundFlash(4, 30 + 3 * shot.radius, 0.35, PALETTE.veil);
      scatter(shot, 4, VEIL_SPARKS);
    },
  },
  'emberveil:veilbloom': {
    replace: true,
    draw(shot) {
      // Scales both flat layers, so the bloom opens from its centre.
      const size = shot.radius * shot.grown(0.15);
      shot
        .at('circle_03', 3)
        .flat()
        .size(4.4 * size)
        .tint(PALETTE.veil)
        .alpha(0.85)
        .turn(shot.clock)
        .go();
      shot
        .at('sha_flames', 4)
        .flat()
        .size(3 * size)
        .alpha(0.85)
        .turn(-3 * shot.clock)
        .go();
      // Flames start anywhere within 1.6 of the full radius, even while the bloom is still
      // opening.
      if (shot.pulse(0.08))
        shot
          .at('flame_05', 10)
          .away(anyAngle(), between(0, 1.6 * shot.radius))
          .life(0.6)
          .size(shot.radius, 2)
          .tint(PALETTE.veilHot, PALETTE.veil)
          .rise(70)
          .go();
    },
    impact: (shot) => shot.groundFlash(8, 40 + 2 * shot.radius, 0.35, PALETTE.veil),
  },
};
