// How Krakling's shots fly and end.
import { anyAngle } from '../../../chance';
import type { DrawSet } from '../../shot';
import { DEEP_INK } from './parts';

/**
 * Draws the ink shot as a pulsing blob with a flame shape that points backwards, leaves dark puffs
 * behind it and ends it in a burst of puffs, a ring and a stain. The sprites take their sizes from
 * the shot's radius, so small and large shots keep the same proportions.
 */
const INK = 0x2a2470;
const INK_SHEEN = 0x6a5cff;

export const KRAKLING_DRAWS: DrawSet = {
  'krakling:ink': {
    replace: true,
    // At radius 10 this gives 60, against the 54 that draw starts from before the pulse.
    body: ({ radius }) => 6 * radius,
    draw(shot) {
      const { radius } = shot;
      const size = 5.4 * radius * (1 + 0.15 * shot.wave(16));
      shot.shade(8 * radius, INK_SHEEN, 0.9);
      shot
        .sprite('flame_05', -0.8 * radius)
        .solid()
        .size(1.3 * size)
        .tint(INK)
        .point(shot.heading + Math.PI)
        .go();
      shot
        .sprite('smoke_08')
        .solid()
        .size(0.8 * size)
        .tint(INK)
        .turn(4 * shot.clock)
        .go();
      shot.glow(0.9 * size, INK_SHEEN, 1, 'circle_01');
      shot
        .sprite('smoke_08', 0.3 * radius)
        .solid()
        .size(0.42 * size)
        .tint(shot.kit.hot)
        .go();
    },
    trail(shot) {
      if (shot.every(0.04))
        shot
          .at('smoke_05', shot.height - 2)
          .solid()
          .jitter(4)
          .life(0.6)
          .size(1.8 * shot.radius, 3.4 * shot.radius)
          .tint(INK, DEEP_INK)
          .alpha(0.7)
          .rise(-10)
          .tumble()
          .go();
    },
    impact(shot) {
      const { vfx, radius } = shot;
      // The number of puffs is what the emitter grants out of 4; with none granted, the ring and
      // the stain still mark the end.
      for (let left = vfx.emitter.grant(4); left > 0; left--) {
        const angle = anyAngle();
        shot
          .at('smoke_05', 18)
          .solid()
          .away(angle, 14)
          .life(0.9)
          .size(2 * radius, 6 * radius)
          .tint(INK, DEEP_INK)
          .alpha(0.75)
          .toward(angle, 30)
          .tumble()
          .go();
      }
      shot.ring(6, 5 * radius, 0.35, INK, 0.7);
      vfx.decal('wet', shot.x, shot.y, 3 * radius, 1.2);
    },
  },
};
