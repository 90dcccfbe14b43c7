// How Shockglacer's shots fly and end.
import type { DrawSet } from '../../shot';
import { DEEP_ICE, glinting, icePillar, iceShatter, SPARK } from './parts';

/**
 * Draws two lightning-laced ice shots. The icebolt picks its look by speed: below 60 it is a
 * pillar with a short bolt, otherwise a spinning burst with a streak, a glow and a longer bolt.
 * Its impact shatters ice and adds a brief spark, while the chainbolt defines only its flight.
 */
const RESTS_BELOW = 60;

export const SHOCKGLACER_DRAWS: DrawSet = {
  'shockglacer:icebolt': {
    replace: true,
    // A radius of 5 is lifted to the floor of 8 and gives 41.6; a radius of 10 gives 52.
    body: ({ radius }) => 5.2 * Math.max(8, radius),
    draw(shot) {
      const size = 1.05 * Math.max(8, shot.radius);
      if (shot.speed < RESTS_BELOW) {
        icePillar(shot, size, 3);
        return shot.bolt(30, 3, 7, SPARK, 0.5 * shot.radius * shot.wave(40));
      }
      shot.streak(90, 2.2 * size, DEEP_ICE);
      shot.glow(4.4 * size, DEEP_ICE, 0.5);
      shot
        .sprite('ice_burst')
        .size(4 * size)
        .turn(5 * shot.clock + shot.id)
        .go();
      shot.bolt(56, 3, 7, SPARK, 0.5 * shot.radius * shot.wave(40));
    },
    trail: glinting(0.05, SPARK, 14, 0.9),
    impact(shot) {
      iceShatter(shot, DEEP_ICE, { count: 4, scale: 0.9 });
      shot
        .at('spark_01', 30)
        .life(0.12)
        .size(6 * shot.radius, 4 * shot.radius)
        .tint(SPARK)
        .alpha(0.95)
        .go();
    },
  },
  'shockglacer:chainbolt': {
    replace: true,
    draw(shot) {
      shot.streak(60, 12 + 2 * shot.radius, DEEP_ICE);
      shot.glow(7 * shot.radius, DEEP_ICE, 0.5);
      shot.bolt(46, 4, 8, SPARK, 2 * shot.radius * shot.wave(40));
    },
  },
};
