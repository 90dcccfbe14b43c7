// How Boltpyrax's shots fly and end.
import { WHITE } from '../../../kits';
import type { DrawSet } from '../../shot';
import { GOLD, PALE_YELLOW, stormDie } from './parts';

export const BOLTPYRAX_DRAWS: DrawSet = {
  'boltpyrax:pierce': {
    replace: true,
    draw(shot) {
      // Both lengths follow the distance flown, so a new shot shows a short stub: 30 for the gold
      // and 20 for the white core. The caps of 260 and 150 hold them back later in the flight.
      shot.streak(Math.min(260, 30 + shot.age * shot.speed), 4 + 0.6 * shot.radius, GOLD);
      shot.streak(Math.min(150, 20 + shot.age * shot.speed), 2, WHITE);
      if (shot.fresh) shot.ring(3, 22, 0.22, PALE_YELLOW, 0.85);
    },
    trail(shot) {
      if (shot.every(0.05))
        shot
          .sprite('spark_05')
          .life(0.25)
          .size(1.2 * shot.radius, 1)
          .tint(PALE_YELLOW, GOLD)
          .alpha(0.9)
          .tumble()
          .go();
    },
    impact: stormDie(PALE_YELLOW),
  },
  'boltpyrax:boomerang': {
    replace: true,
    draw(shot) {
      const { returning } = shot.projectile;
      // Negates both streak lengths while the shot is returning; widths and the glow are untouched
      // by it.
      const way = returning ? -1 : 1;
      shot.streak(240 * way, 5 + shot.radius, returning ? WHITE : PALE_YELLOW);
      shot.streak(140 * way, 2, WHITE);
      shot.glow(7 * shot.radius, GOLD, 0.45);
      // Timed by every rather than fresh, so the ring repeats during the flight.
      if (shot.every(0.2)) shot.ring(4, 36, 0.2, PALE_YELLOW, 0.7);
    },
  },
};
