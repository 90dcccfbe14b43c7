// How Blazelion's shots fly and end.
import { smoothstep } from '../../../../../../game/core/numbers';
import { fitSize } from '../../../fit/hit-fit';
import { crescentReach } from '../../plain-bodies';
import type { DrawSet, ProjectileFx } from '../../shot';
import { emberSpark, fireTongue, WHITE_HOT } from './parts';

/** Behind the crescent, in its reach: the middle one is the longest. */
const FLAMES = { middle: 1.05, shorter: 0.4, fan: 0.25 } as const;

/** A small crescent is all there is: its flames would melt into one blob with it. They grow between these reaches. */
const FLAMES_FROM = [34, 48] as const;

/** In its last moment it shrinks, and leaves a few sparks: a blow has a flash of its own. */
const SHRINKS_IN = 0.08;

export const BLAZELION_DRAWS: DrawSet = {
  'blazelion:swipe': flameCrescent(3, 1),
  'blazelion:swipe3': flameCrescent(5, 1.5),
  'blazelion:slash': flameCrescent(3, 0.8),
  'blazelion:solarorbit': flameCrescent(4, 1.2),
};

/** A clean sickle of fire with a white-hot heart, from which flames trail. */
function flameCrescent(count: number, scale: number): ProjectileFx {
  return {
    replace: true,
    draw(shot) {
      const { heading, kit } = shot;
      const left = shot.fade(SHRINKS_IN);
      const reach = crescentReach(shot) * (0.8 + 0.2 * scale) * left;
      const grown = smoothstep(...FLAMES_FROM, fitSize(reach));
      const flames = grown === 0 ? 0 : shot.rich ? count : Math.min(count, 3);
      for (let index = 0; index < flames; index++) {
        const aside = (2 * index) / (flames - 1) - 1;
        const length = grown * (FLAMES.middle - FLAMES.shorter * Math.abs(aside));
        fireTongue(shot, length * reach, {
          ahead: (0.1 - 0.4 * length) * reach,
          across: 0.55 * aside * reach,
          turn: -FLAMES.fan * aside,
        }).go();
      }
      shot
        .sprite('slash_02')
        .size(1.9 * reach)
        .tint(kit.mid)
        .point(heading)
        .go();
      shot
        .sprite('slash_02', 0.05 * reach)
        .size(1.5 * reach)
        .tint(WHITE_HOT)
        .unlined()
        .point(heading)
        .go();
    },
    impact(shot) {
      for (let left = shot.vfx.count(3); left > 0; left--) emberSpark(shot, 30, 1.3);
    },
    trail(shot) {
      if (shot.every(0.06)) emberSpark(shot, 22, 1);
    },
  };
}
