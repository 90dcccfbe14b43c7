// How Mudgolem's shots fly and end.
import { between } from '../../../chance';
import { markLanding } from '../../plain-bodies';
import type { DrawSet } from '../../shot';
import { groundShadow } from './parts';

/**
 * Draws a lobbed ball of mud as three stacked smoke sprites over a ground shadow, with splats
 * along its way and a burst where it ends. Sizes derive from the shot's radius, and both the ball
 * and its burst hold that radius to at least 8 so that tiny shots stay visible. Whether the shot
 * flies in an arc decides the ball's height and whether a landing mark is drawn.
 */
const MUD = 0x6a4a28;
const LIGHT_MUD = 0xa07c48;
const DARK_MUD = 0x2a1a0c;
const WET_SHEEN = 0xffe8b8;

export const MUDGOLEM_DRAWS: DrawSet = {
  'mudgolem:lob': {
    replace: true,
    // Matches the dark outer ball before its wobble: at radius 10 this gives 41, and the sprite
    // below is 3.9 * 10.5 = 40.95. Change the two together.
    body: ({ radius }) => 4.1 * Math.max(8, radius),
    draw(shot) {
      const size = 1.05 * Math.max(8, shot.radius);
      const z = shot.projectile.useHeightArc ? shot.height : 16;
      groundShadow(shot, 4 * size, 0.6);
      shot
        .at('smoke_a', z)
        .solid()
        .size(3.9 * size * (1 + 0.08 * shot.wave(18)))
        .tint(DARK_MUD)
        .turn(3 * shot.clock + shot.id)
        .go();
      shot
        .at('smoke_a', z + 1)
        .solid()
        .size(3 * size)
        .tint(LIGHT_MUD)
        .turn(-2 * shot.clock)
        .go();
      // The offset angle is fixed at about -135 degrees, so the sheen stays on one side of the
      // ball while its picture spins.
      shot
        .at('smoke_a', z + 2)
        .solid()
        .away(-2.36, 0.3 * size)
        .size(1.5 * size)
        .tint(WET_SHEEN)
        .turn(-2 * shot.clock)
        .go();
      if (shot.projectile.useHeightArc) markLanding(shot, shot.projectile.meterR || 46);
    },
    trail(shot) {
      const { radius } = shot;
      // Leaving here holds back the splat and the extra blob alike, so both share one 0.06
      // interval.
      if (!shot.every(0.06)) return;
      shot
        .at('scorch_03', 1.5)
        .flat()
        .solid()
        .life(0.6)
        .size(2.2 * radius, 2.4 * radius)
        .tint(MUD)
        .alpha(0.9)
        .tumble()
        .go();
      if (shot.rich)
        shot
          .at('circle_05', 12)
          .solid()
          .life(0.4)
          .size(radius, 0.5 * radius)
          .tint(MUD, LIGHT_MUD)
          .alpha(0.9)
          .drift(20)
          .rise(60, 700)
          .go();
    },
    impact(shot) {
      const size = 2.6 * Math.max(8, shot.radius);
      shot.groundFlash(4, size, 0.35, LIGHT_MUD, 0.7);
      shot
        .at('scorch_01', 1.5)
        .flat()
        .solid()
        .life(0.7)
        .size(1.6 * size, 1.8 * size)
        .tint(MUD)
        .alpha(0.8)
        .turn(shot.x)
        .go();
      for (let left = shot.vfx.count(5); left > 0; left--)
        shot
          .at('smoke_08', 14)
          .solid()
          .life(0.4)
          .size(12, 5)
          .tint(MUD, LIGHT_MUD)
          .outward(between(60, 90))
          .rise(between(110, 190), 800)
          .go();
    },
  },
};
