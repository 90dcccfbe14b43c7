// How Galestrike's shots fly and end.
import { plusMinus } from '../../../chance';
import { SIDES } from '../../../directions';
import { WHITE } from '../../../kits';
import { BACKING, type DrawSet } from '../../shot';

const WIND = 0xb8ffe6;

export const GALESTRIKE_DRAWS: DrawSet = {
  'galestrike:windblade': {
    replace: true,
    draw(shot) {
      const size = 1.05 * Math.max(8, shot.radius);
      shot.streak(150, 9, WIND);
      for (const side of SIDES) shot.sideStreak(-8, 1.2 * size * side, 100, 4, WHITE);
      shot.shade(5 * size, BACKING, 0.4);
      shot
        .sprite('slash_02', -0.5 * size)
        .size(4 * size)
        .tint(WIND)
        .point(shot.heading)
        .go();
    },
    trail(shot) {
      if (shot.every(0.04))
        shot
          .sprite('trace_01', 0, plusMinus(shot.radius))
          .life(0.3)
          .size(18, 3)
          .tint(WHITE, WIND)
          .alpha(0.9)
          .toward(shot.heading, -90)
          .stretch(4)
          .drag(2)
          .go();
    },
    impact: (shot) => shot.ring(shot.radius, 2.6 * shot.radius, 0.25, WIND),
  },
};
