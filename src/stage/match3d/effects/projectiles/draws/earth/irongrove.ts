// How Irongrove's shots fly and end.
import { between } from '../../../chance';
import { crescentReach } from '../../plain-bodies';
import type { DrawSet, ProjectileFx, Shot } from '../../shot';
import { PALE_ROCK, rockChunk } from './parts';

/**
 * Builds a vine that reaches out from its thrower and two fan-shaped swipes. The vine is a plain
 * draw function, while ironFan is a factory whose arguments live on in the draw and trail closures
 * it returns. No state is kept here: growth, freshness and trail timing are asked of the shot on
 * each call.
 */
const IRON = 0x8a9aa0;
/** Grey vines would pass for a shrub. */
const DARK_IRON = 0x2e3a38;

export const IRONGROVE_DRAWS: DrawSet = {
  'irongrove:vine': { replace: true, draw: ironVine },
  'irongrove:swipe': ironFan(3, 0.55, 0.05, 8),
  'irongrove:swipe3': ironFan(5, 0.9, 0.04, 10),
};

function ironVine(shot: Shot): void {
  const { vfx, x, y, owner } = shot;
  // A radius of 0 falls back to 22, while a small one such as 10 is raised to 18.
  const radius = Math.max(18, shot.projectile.r || 22);
  const grown = shot.grown(0.09);
  const fade = shot.fade(0.1);
  if (owner) {
    const heading = Math.atan2(y - owner.y, x - owner.x);
    // The sprite is centred half this length from the owner and stretched by length / 40 at size
    // 40, so the stem keeps its foot at the thrower while its tip moves out.
    const length = grown * Math.hypot(x - owner.x, y - owner.y);
    vfx
      .sprite('trace_01', owner.x, owner.y, 3)
      .flat()
      .solid()
      .away(heading, length / 2)
      .size(40)
      .tint(DARK_IRON)
      .alpha(0.7)
      .point(heading)
      .stretch(length / 40)
      .go();
  }
  shot.hazard(1.1 * radius * grown);
  shot
    .at('ear_spikes', 24 * grown)
    .solid()
    .size(3 * radius * grown * (0.6 + 0.4 * fade))
    .tint(PALE_ROCK)
    .go();
  for (let left = shot.fresh ? vfx.count(5) : 0; left > 0; left--)
    rockChunk(shot.at('ear_rocks', 6), 8).outward(100).rise(between(150, 250), 750).go();
}

function ironFan(count: number, spread: number, interval: number, chip: number): ProjectileFx {
  return {
    replace: true,
    draw(shot) {
      const reach = crescentReach(shot);
      const spikes = shot.rich ? count : 3;
      for (let index = 0; index < spikes; index++) {
        // Three spikes with a spread of 0.55 get offsets of -0.55, 0 and 0.55. There must be at
        // least two spikes, or the divisor is zero.
        const heading = shot.heading + ((2 * index) / (spikes - 1) - 1) * spread;
        shot
          .sprite('ear_spikes')
          .solid()
          .away(heading, 0.65 * reach)
          .size(4 * shot.radius)
          .tint(IRON)
          .point(heading)
          .go();
      }
      shot
        .sprite('slash_02', -0.1 * reach)
        .size(1.9 * reach)
        .tint(IRON)
        .alpha(0.9)
        .point(shot.heading)
        .go();
    },
    trail(shot) {
      if (shot.every(interval))
        rockChunk(shot.sprite('ear_rocks'), chip)
          .drift(4 * chip)
          .rise(10 * chip, 750)
          .go();
    },
  };
}
