// How Blazelion's shots fly and end.
import { elementKit } from '../../../kits';
import { crescentReach, foeEdge } from '../../plain-bodies';
import type { DrawSet, ProjectileFx } from '../../shot';
import { emberSpark } from './parts';

/** Brighter than its tint, so that the dark rim of the mask turns yellow and not brown. */
const HEART = elementKit('fire').hot.clone().multiplyScalar(1.6);

/** In its last moment it shrinks, and leaves a few sparks: a blow has a flash of its own. */
const SHRINKS_IN = 0.08;

export const BLAZELION_DRAWS: DrawSet = {
  'blazelion:swipe': flameCrescent(3, 0.55, 1),
  'blazelion:swipe3': flameCrescent(5, 0.9, 1.5),
  'blazelion:slash': flameCrescent(3, 0.5, 0.8),
  'blazelion:solarorbit': flameCrescent(4, 0.8, 1.2),
};

/** A clean sickle of fire with a white-hot heart. Only its flames reach beyond its edge, in its own colour. */
function flameCrescent(count: number, spread: number, scale: number): ProjectileFx {
  return {
    replace: true,
    marksFoe: true,
    draw(shot) {
      const { heading, radius, kit } = shot;
      const left = shot.fade(SHRINKS_IN);
      const reach = crescentReach(shot) * (0.8 + 0.2 * scale) * left;
      // Around a foe's runs the red edge instead.
      const flames = !shot.own ? 0 : shot.rich ? count : Math.min(count, 3);
      if (shot.rich) shot.glow(2.6 * reach, kit.dark, 0.35);
      foeEdge(shot, 1.9 * reach, 0, shot.height);
      for (let index = 0; index < flames; index++) {
        const angle = heading + ((2 * index) / (flames - 1) - 1) * spread;
        shot
          .sprite('fire_tongue')
          .solid()
          .away(angle, 0.6 * reach)
          .size(5 * radius * left)
          .point(angle)
          .go();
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
        .tint(HEART)
        .unlined()
        .point(heading)
        .go();
    },
    impact(shot) {
      for (let left = shot.vfx.count(3); left > 0; left--) emberSpark(shot, 30, 1.3);
    },
    trail(shot) {
      if (!shot.every(0.045)) return;
      emberSpark(shot, 22, 1);
      if (shot.rich)
        shot
          .sprite('fire_tongue', -20)
          .solid()
          .jitter(12)
          .life(0.35)
          .size(2.8 * shot.radius, 0.8 * shot.radius)
          .toward(shot.heading, -40)
          .rise(60)
          .go();
    },
  };
}
