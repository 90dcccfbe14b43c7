// How Pyroclast's shots fly and end.
import { between } from '../../../chance';
import { WHITE } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';
import { ASH, CINDER, DARK_ASH, emberSpark } from './parts';

export const PYROCLAST_DRAWS: DrawSet = {
  'pyroclast:magma': {
    // Everything is lifted 15 or 16 above the shot's height, the rock one unit above the flames,
    // and they turn in opposite directions. The smoke trail uses the same lift, so it starts at
    // the rock.
    draw(shot) {
      const { radius, height } = shot;
      shot
        .at('circle_05', height + 15)
        .size(5 * radius)
        .tint(shot.kit.mid)
        .alpha(0.7)
        .go();
      // Holds the rock at 40 until the radius passes about 11.
      const size = Math.max(40, 3.6 * radius);
      shot
        .at('fire_burst', height + 15)
        .solid()
        .size(1.25 * size)
        .turn(-6 * shot.clock)
        .go();
      shot
        .at('fire_scorch', height + 16)
        .solid()
        .size(0.8 * size)
        .turn(4 * shot.clock)
        .go();
    },
    trail(shot) {
      // This return also covers the spark below, so a spark can only come along with a puff of
      // smoke, and only for a rich shot.
      if (!shot.every(0.07)) return;
      shot
        .at('smoke_05', shot.height + 16)
        .solid()
        .life(0.5)
        .size(1.4 * shot.radius, 3 * shot.radius)
        .tint(ASH)
        .alpha(0.8)
        .rise(40)
        .tumble(0.5)
        .go();
      if (shot.rich) emberSpark(shot, 8, 0.8);
    },
    // A landing radius of zero counts as unknown and becomes 52, while a small one such as 30 is
    // raised to 40.
    impact: (shot) => magmaCrater(shot, Math.max(40, shot.landingRadius || 52)),
  },
};

/**
 * Flash, ring, burst and scorch all follow size, so the crater matches the landing area; the
 * flying dirt keeps fixed measures.
 */
function magmaCrater(shot: Shot, size: number): void {
  const { kit } = shot;
  shot.groundFlash(0.5 * size, size, 0.3, kit.hot, 0.95);
  shot.ring(0.95 * size, size, 0.5, kit.mid, 0.7);
  shot
    .at('fire_burst', 18)
    .life(0.25)
    .size(1.1 * size, 1.7 * size)
    .tint(WHITE, kit.mid)
    .tumble()
    .go();
  shot
    .at('fire_scorch', 2)
    .flat()
    .solid()
    .life(0.7)
    .size(1.9 * size, 2 * size)
    .alpha(0.75)
    .turn(shot.x)
    .go();
  for (let left = shot.vfx.count(4); left > 0; left--)
    shot
      .at('dirt_01', 12)
      .solid()
      .life(0.5)
      .size(14, 8)
      .tint(CINDER, DARK_ASH)
      .outward(110)
      .rise(between(160, 260), 700)
      .tumble(8)
      .go();
}
