// How Galestrike's shots fly and end.
import { plusMinus } from '../../../chance';
import { SIDES } from '../../../directions';
import type { DrawSet } from '../../shot';

const WIND = 0x7fefc8;
const PALE_WIND = 0xc8ffec;

export const GALESTRIKE_DRAWS: DrawSet = {
  'galestrike:windblade': {
    replace: true,
    draw(shot) {
      // Holds the blade and its side streaks to at least 8.4 for thin shots; the trail and the
      // impact ring follow the real radius.
      const size = 1.05 * Math.max(8, shot.radius);
      shot.streak(150, 15, WIND);
      // One streak for each entry of SIDES, set 1.4 sizes off the path, so at the smallest size
      // they run 11.76 out.
      for (const side of SIDES) shot.sideStreak(-14, 1.4 * size * side, 70, 9, WIND);
      shot
        .sprite('slash_02', -0.5 * size)
        .size(5 * size)
        .tint(WIND)
        .point(shot.heading)
        .go();
    },
    trail(shot) {
      if (shot.every(0.1))
        shot
          .sprite('trace_01', 0, plusMinus(shot.radius))
          .life(0.3)
          .size(26, 8)
          .tint(PALE_WIND, WIND)
          .alpha(0.9)
          .toward(shot.heading, -90)
          .stretch(4)
          .drag(2)
          .go();
    },
    impact: (shot) => shot.ring(shot.radius, 2.6 * shot.radius, 0.25, WIND),
  },
};
