// How Magmabull's shots fly and end.
import { between } from '../../../chance';
import { ACROSS, SIDES } from '../../../directions';
import { FOE_RED } from '../../../kits';
import type { DrawSet, Shot } from '../../shot';
import { CINDER, flame, MOLTEN, moltenDrip } from './parts';

/**
 * The stomp has no trail or impact of its own: lavaStomp draws the ground effect and also sets off
 * the opening burst.
 */
export const MAGMABULL_DRAWS: DrawSet = {
  'magmabull:stomp': { replace: true, draw: lavaStomp },
  'magmabull:antler': {
    replace: true,
    // The head never gets smaller than 60, which holds up to radius 20. The trail repeats the same
    // expression, so the cracks left behind match the head; change both together.
    draw: (shot) => horns(shot, Math.max(60, 3 * shot.radius), 110, 0.5),
    trail(shot) {
      // Leaving early holds back the crack and the drip together, so they share one rhythm.
      if (!shot.every(0.045)) return;
      shot
        .sprite('ear_crack', -18)
        .height(2)
        .flat()
        .solid()
        .life(0.6)
        .size(Math.max(60, 3 * shot.radius))
        .alpha(0.9)
        .tumble()
        .go();
      moltenDrip(shot);
    },
    impact(shot) {
      shot.groundFlash(10, 90, 0.3, shot.kit.hot, 0.9);
      // The loop runs for as many rocks as vfx.count returns for a request of six, and a result of
      // zero draws none.
      for (let left = shot.vfx.count(6); left > 0; left--)
        shot
          .at('ear_rocks', 10)
          .solid()
          .life(0.7)
          .size(40, 24)
          .outward(160)
          .rise(between(220, 340), 800)
          .tumble(10)
          .go();
    },
  },
  'magmabull:super': {
    replace: true,
    draw(shot) {
      const size = 3.6 * shot.radius;
      // The streak is sized from the same value as the burst, and neither has a minimum, unlike
      // the antler.
      shot.streak(130, 0.8 * size, shot.kit.mid);
      shot
        .sprite('fire_burst')
        .solid()
        .size(1.9 * size)
        .turn(-14 * shot.clock)
        .go();
      // Drips are spawned from the draw step on their own interval, apart from the ground puffs,
      // which the trail spaces with pulse.
      if (shot.every(0.03)) moltenDrip(shot);
    },
    trail(shot) {
      if (shot.pulse(0.04))
        shot
          .at('circle_05', 3)
          .flat()
          .life(0.9)
          .size(2.4 * shot.radius, 2 * shot.radius)
          .tint(shot.kit.mid, CINDER)
          .alpha(0.7)
          .go();
    },
  },
};

function lavaStomp(shot: Shot): void {
  const { x, y, kit, owner } = shot;
  // A zero or absent r becomes 34 before the minimum applies, so 0 gives 34 while 12 gives 20.
  const radius = Math.max(20, shot.projectile.r || 34);
  const size = radius * shot.grown(0.12);
  // Drives the cooling: the glow changes from the hot tone to MOLTEN at 0.5, and at 1 its alpha is
  // down to 0.57 and the burst has shrunk from 1.9 to 1 times the size.
  const cooled = shot.grown(0.5);
  shot
    .at('ear_crack', 2)
    .flat()
    .solid()
    .size(3 * size)
    .alpha(0.95)
    .turn(1.7 * shot.id)
    .go();
  shot
    .at('spark_01', 3)
    .flat()
    .size(2.1 * size)
    .tint(cooled < 0.5 ? kit.hot : MOLTEN)
    .alpha(0.95 - 0.38 * cooled)
    .turn(1.7 * shot.id)
    .go();
  shot
    .at('fire_burst', 4)
    .flat()
    .solid()
    .size(size * (1.9 - 0.9 * cooled))
    .turn(2.3 * shot.id - 4 * shot.clock)
    .go();
  // Without an owner there is no point to draw the lava trace from, so it is left out.
  if (owner) {
    const heading = Math.atan2(y - owner.y, x - owner.x);
    // The trace is centred half its length back towards the owner, so it ends at the stomp. An
    // owner 200 away gives the capped 105, stretched 3.5 times from a size of 30.
    const length = Math.min(105, Math.hypot(x - owner.x, y - owner.y));
    shot
      .at('trace_04', 3)
      .flat()
      .away(heading, -length / 2)
      .size(30)
      .tint(MOLTEN)
      .alpha(0.9)
      .point(heading)
      .stretch(length / 30)
      .go();
  }
  // Only stomps that are not the player's own get the red mark. It takes the full radius and not
  // the growing size, so the whole area shows at once.
  if (!shot.own) shot.mark(x, y, radius, FOE_RED, 0.5);
  // The draw repeats, so the burst must be tied to the fresh shot or it would be spawned again and
  // again.
  if (shot.fresh) stompBurst(shot, radius);
}

function stompBurst(shot: Shot, radius: number): void {
  const { vfx, kit } = shot;
  shot.groundFlash(0.4 * radius, 1.5 * radius, 0.3, kit.hot);
  for (let left = vfx.count(5); left > 0; left--)
    shot
      .at('dirt_01', 8)
      .solid()
      .life(0.6)
      .size(14, 8)
      .tint(CINDER, kit.dark)
      .outward(110)
      .rise(between(220, 380), 800)
      .tumble(10)
      .go();
  shot
    .at('flame_05', 26)
    .life(0.25)
    .size(0.8 * radius, 2.2 * radius)
    .tint(kit.hot, kit.mid)
    .alpha(0.9)
    .go();
}

/** A bull's head of lava: a streak with two horns that splay by `splay`. */
function horns(shot: Shot, size: number, length: number, splay: number): void {
  // Each horn sits one radius out to the side but points only splay radians off the heading, so
  // both lean forward.
  const { heading, radius, kit } = shot;
  shot.streak(length, 0.8 * size, kit.mid);
  for (const side of SIDES)
    flame(shot, heading + side * ACROSS, radius, heading + side * splay, size, kit.mid);
  shot
    .sprite('fire_burst')
    .size(0.8 * size)
    .turn(-14 * shot.clock)
    .go();
}
