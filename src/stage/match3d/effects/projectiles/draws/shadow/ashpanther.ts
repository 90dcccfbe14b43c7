// How Ashpanther's shots fly and end.
import { anyAngle, between } from '../../../chance';
import type { DrawSet } from '../../shot';
import { scatter } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { EMBERS, FLASHES_BEFORE } from './parts';

/**
 * A darker neutral than the ash tint of the impact smoke, used only for the turning cloud around
 * the fire.
 */
const SOOT = 0x5a5450;

export const ASHPANTHER_DRAWS: DrawSet = {
  ashpanther: {
    replace: true,
    // Slightly less than the 9 radii of the smoke drawn below. Look at it again when that layer is
    // resized.
    body: ({ radius }) => 8.4 * radius,
    draw(shot) {
      const { radius } = shot;
      const { splitT } = shot.projectile;
      shot.shade(14 * radius, PALETTE.night, 0.6);
      shot
        .sprite('smoke_05')
        .solid()
        .size(9 * radius)
        .tint(SOOT)
        .turn(5 * shot.clock)
        .go();
      // Turns at the same rate as the smoke but the other way, so the fire visibly churns inside
      // the cloud.
      shot
        .sprite('fire_burst')
        .solid()
        .size(5.4 * radius)
        .turn(-5 * shot.clock)
        .go();
      // Zero means no flash. With a radius of 10 the flare measures 68 when splitT is 0.18, 100 at
      // 0.1 and nearly 140 just before zero.
      if (splitT > 0 && splitT < FLASHES_BEFORE.split) {
        shot.glow(radius * (14 - 40 * splitT), PALETTE.ember, 1, 'flare_01');
        shot.glow(6 * radius, PALETTE.ashRim, 1, 'star_04');
      }
      // Off the pulse the loop runs zero times; on it, a higher stage sheds more sparks.
      for (let left = shot.pulse(0.05) ? 1 + shot.stage : 0; left > 0; left--)
        shot
          .sprite('spark_05')
          .away(anyAngle(), between(0, 2.4 * radius))
          .life(0.5)
          .size(2.4 * radius, 2)
          .tint(PALETTE.ember, PALETTE.ash)
          .rise(between(40, 80))
          .tumble()
          .go();
    },
    impact(shot) {
      shot
        .at('smoke_05', 24)
        .solid()
        .life(0.6)
        .size(8 * shot.radius)
        .tint(PALETTE.ash)
        .alpha(0.5)
        .go();
      scatter(shot, 6, EMBERS);
    },
  },
  'ashpanther:ashember': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.shade(13 * radius, PALETTE.night, 0.6);
      shot.glow(11 * radius, PALETTE.ember);
      shot.glow(6 * radius, PALETTE.ashRim, 1, 'flare_01');
      // One spark per pulse at any stage, unlike the parent shot.
      if (shot.pulse(0.04))
        shot
          .sprite('spark_05')
          .life(0.4)
          .size(2.6 * radius, 2)
          .tint(PALETTE.ember, PALETTE.ash)
          .rise(30)
          .tumble()
          .go();
    },
    impact: (shot) => scatter(shot, 3, EMBERS),
  },
};
