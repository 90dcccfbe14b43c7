// How Glacieraptor's shots fly and end.
import { between } from '../../../chance';
import { type Tone, WHITE } from '../../../kits';
import type { DrawSet, ProjectileFx, ShotDraw } from '../../shot';
import { DEEP_ICE, iceFan, iceOrbBody, iceShatter } from './parts';

const CYAN = 0x35e0ff;
const TEAL = 0x35e8d0;

export const GLACIERAPTOR_DRAWS: DrawSet = {
  'glacieraptor:frostclaw': {
    replace: true,
    draw: (shot) => iceOrbBody(shot, CYAN, 70, 4 + shot.radius),
    trail: dripping(CYAN),
    // The claw mark shrinks from 9 to 3 radii along the heading, and a small shatter without frost
    // follows it.
    impact(shot) {
      shot
        .at('slash_02', 28)
        .life(0.18)
        .size(9 * shot.radius, 3 * shot.radius)
        .tint(CYAN, WHITE)
        .alpha(0.95)
        .point(shot.heading)
        .go();
      iceShatter(shot, CYAN, { count: 3, scale: 0.7 });
    },
  },
  'glacieraptor:swipe': clawFan(3),
  'glacieraptor:swipe3': clawFan(5),
};

function dripping(color: Tone): ShotDraw {
  return (shot) => {
    // The interval check sits in the returned function, so it is asked of the shot being drawn and
    // not once when the table is built.
    if (shot.every(0.03))
      shot
        .sprite('circle_05')
        .jitter(4)
        .life(0.35)
        .size(1.6 * shot.radius, 0.5)
        .tint(color, DEEP_ICE)
        .drift(20)
        .rise(between(20, 40), 600)
        .go();
  };
}

function clawFan(count: number): ProjectileFx {
  // Both swipes span 0.6 radians to either side, so more blades make the claw denser and not
  // wider. iceFan needs at least two.
  return { draw: (shot) => iceFan(shot, count, 0.6, TEAL), trail: dripping(TEAL) };
}
