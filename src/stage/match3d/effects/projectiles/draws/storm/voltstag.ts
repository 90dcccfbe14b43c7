// How Voltstag's shots fly and end.
import { fitSize } from '../../../fit/hit-fit';
import type { Tone } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';
import { boltTrail, stormDie, stormGlow } from './parts';

const BLUE = 0x2f8cff;

const BLUE_BURST = stormDie(BLUE);

export const VOLTSTAG_DRAWS: DrawSet = {
  'voltstag:bolt': {
    replace: true,
    draw(shot) {
      boltTrail(shot, BLUE, { length: 320, width: 10 + 0.6 * shot.radius, jitter: 20, forks: true });
      stormGlow(shot, BLUE, 5);
      if (shot.fresh)
        shot
          .sprite('flare_01')
          .life(0.12)
          .size(6 * shot.radius, 3 * shot.radius)
          .tint(BLUE)
          .alpha(0.9)
          .go();
    },
    impact(shot) {
      afterBolt(shot, BLUE);
      BLUE_BURST(shot);
    },
  },
  'voltstag:super': {
    replace: true,
    draw(shot) {
      boltTrail(shot, BLUE, { length: 100, width: 5, jitter: 13, forks: true });
      stormGlow(shot, BLUE, 4.4);
    },
    impact: stormDie(BLUE, 2),
  },
};

/** A shot that is over in three frames stays in the air a moment longer, all the way back to where it began. */
function afterBolt({ vfx, x, y, height, dx, dy, age, speed }: Shot, color: Tone): void {
  const length = (age * speed) / fitSize(1);
  vfx.boltsAdd.span(x - dx * length, y - dy * length, height, x, y, height).bolt(12, 24, color, 0.2);
}
