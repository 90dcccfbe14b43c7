// How Voltfox's shots fly and end.
import { between } from '../../../chance';
import { WHITE } from '../../../kits';
import { BACKING, type DrawSet } from '../../shot';
import { boltTrail, GOLD, PALE_YELLOW, SPARK, stormDie, stormGlow } from './parts';

const ORANGE = 0xffa31a;

export const VOLTFOX_DRAWS: DrawSet = {
  'voltfox:bounce': {
    replace: true,
    draw(shot) {
      shot.shade(56, BACKING, 0.5);
      shot.streak(70, 12, ORANGE);
      shot.bolt(110, 4, 8, ORANGE);
      shot.sprite('storm_orb').size(50).tumble().go();
    },
    trail(shot) {
      if (shot.every(0.03))
        shot
          .sprite('trace_04')
          .life(0.22)
          .size(10, 3)
          .tint(SPARK, ORANGE)
          .toward(shot.heading, -160)
          .drift(25)
          .rise(between(-15, 35))
          .stretch(4)
          .drag(2)
          .go();
    },
    impact(shot) {
      shot.at('spark_01', 30).life(0.12).size(40, 26).tint(WHITE, ORANGE).alpha(0.95).go();
      shot.ring(shot.radius, 3 * shot.radius, 0.25, ORANGE);
    },
  },
  'voltfox:chainbolt': {
    replace: true,
    draw(shot) {
      boltTrail(shot, PALE_YELLOW, 60, 3, 12, true);
      stormGlow(shot, PALE_YELLOW, 3.4);
    },
    impact: stormDie(ORANGE, 1, 0.9),
  },
  'voltfox:super': {
    replace: true,
    draw(shot) {
      boltTrail(shot, ORANGE, 90, 5, 14, true);
      boltTrail(shot, PALE_YELLOW, 50, 2.5, 10);
      stormGlow(shot, GOLD, 5);
    },
    impact: stormDie(ORANGE, 2),
  },
};
