// How Tidewolf's shots fly and end.
import type { DrawSet } from '../../shot';
import { dripping, FOAM, wave } from './parts';

const OCEAN = 0x3fa8ff;
const DEEP_OCEAN = 0x1d4f9c;

export const TIDEWOLF_DRAWS: DrawSet = {
  'tidewolf:wave': wave(OCEAN, 0.8, dripping(0.05, OCEAN, 2, 0.8)),
  'tidewolf:super': wave(OCEAN, 1.2, dripping(0.03, OCEAN, 2.2, 0.9)),
  'tidewolf:boomerang': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      const { returning } = shot.projectile;
      shot
        .sprite('slash_02', -radius)
        .size(10 * radius)
        .tint(returning ? DEEP_OCEAN : OCEAN)
        .point(shot.heading)
        .go();
      for (let bead = -1; bead <= 1; bead += 0.5)
        shot
          .sprite('smoke_08', radius * (2.2 - 1.8 * bead * bead), 3 * radius * bead)
          .size(2 * radius)
          .tint(returning ? OCEAN : FOAM)
          .turn(9 * shot.clock + 5 * bead)
          .go();
    },
    trail: dripping(0.05, FOAM, 4, 1),
  },
};
