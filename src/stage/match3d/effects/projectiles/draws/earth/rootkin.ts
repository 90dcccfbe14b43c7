// How Rootkin's shots fly and end.
import { ACROSS, SIDES } from '../../../directions';
import { endFit } from '../../../fit/hit-fit';
import type { DrawSet, ProjectileFx, Shot } from '../../shot';

/**
 * Draws thorn bolts, a whirling vine lasso and a seed marker lying on the ground. The bolts come
 * from a factory that takes a scale, and the other two are drawn directly. All motion is worked
 * out from the shot's clock, age and growth, so nothing is remembered between calls.
 */
const SEED = 0xc8e86a;
const PALE_THORN = 0xf6ffc8;
const DARK_GREEN = 0x5c9a30;
const LASSO = { loop: 170, bloom: 84, link: 96, linkEvery: 52 } as const;

export const ROOTKIN_DRAWS: DrawSet = {
  'rootkin:thornline1': thornLine(1),
  'rootkin:thornline2': thornLine(1.4),
  'rootkin:super': { replace: true, draw: lasso },
  'rootkin:seedmarker': {
    replace: true,
    draw(shot) {
      const size = Math.max(14, shot.projectile.r || 16);
      shot
        .at('nat_moss', 2)
        .flat()
        .solid()
        .size(2.4 * size)
        .go();
      shot
        .at('circle_05', 10)
        .size(3 * size)
        .tint(SEED)
        .alpha(0.5)
        .go();
      // The star climbs from height 12 and stops at 32, which it reaches at age 0.5.
      shot
        .at('star_04', 12 + Math.min(20, 40 * shot.age))
        .size(2.4 * size * (0.7 + 0.3 * shot.wave(6)))
        .tint(SEED)
        .turn(shot.clock)
        .go();
    },
  },
};

/** A wide loop of vine, whirling at the end of a stem that leads back to the thrower. */
function lasso(shot: Shot): void {
  const { owner, heading, clock } = shot;
  endFit();
  const thrown = owner ? Math.hypot(shot.x - owner.x, shot.y - owner.y) : 0;
  // Links are laid backwards from the loop and stop half a spacing short of the thrower, so none
  // lands on top of it. For a throw of 200 they sit at 52, 104 and 156. Without an owner the
  // distance is 0 and no link is drawn.
  for (let behind = LASSO.linkEvery; behind < thrown - LASSO.linkEvery / 2; behind += LASSO.linkEvery)
    shot.sprite('nat_vine', -behind).solid().size(LASSO.link).point(heading).go();
  shot
    .sprite('nat_ring')
    .solid()
    .size(LASSO.loop * (0.5 + 0.5 * shot.grown(0.15)))
    .turn(9 * clock)
    .go();
  shot
    .sprite('nat_burst')
    .solid()
    .size(LASSO.bloom)
    .turn(-6 * clock)
    .go();
}

function thornLine(scale: number): ProjectileFx {
  return {
    replace: true,
    body: ({ radius }) => 10 * radius,
    draw(shot) {
      const { heading, radius } = shot;
      shot.streak(70, (36 + 3 * radius) * scale, DARK_GREEN);
      // One thorn on each side of the flight line, turned outwards by 0.9 radians from the
      // heading.
      for (const side of SIDES)
        shot
          .sprite('ear_spikes', -14)
          .away(heading + side * ACROSS, 1.6 * radius)
          .size(9 * radius * scale)
          .tint(SEED)
          .point(heading + 0.9 * side)
          .go();
      shot
        .sprite('star_06', -4)
        .size(14 * radius * scale)
        .tint(PALE_THORN)
        .point(heading)
        .go();
    },
  };
}
