// How Sparkhorn's shots fly and end.
import type { DrawSet } from '../../shot';
import { boltTrail, SPARK, stormDie, stormGlow } from './parts';

const PINK = 0xff4fd0;

export const SPARKHORN_DRAWS: DrawSet = {
  'sparkhorn:surge': {
    replace: true,
    draw(shot) {
      // One value from 0 to 1 drives colour, width, forks and glow, so they peak together: at 1
      // the bolt is yellow, 8 wide and forked, with a glow of 5.4 radii.
      const surge = 0.5 + 0.5 * Math.sin(38 * shot.age + shot.id);
      boltTrail(shot, surge > 0.5 ? SPARK : PINK, {
        length: 170,
        width: 4 + 4 * surge,
        jitter: 14,
        forks: surge > 0.8,
      });
      stormGlow(shot, PINK, 3.4 + 2 * surge);
      if (shot.fresh) shot.ring(6, 40, 0.2, PINK);
    },
    impact: stormDie(PINK),
  },
};
