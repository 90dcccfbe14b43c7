// How Boulderawk's shots fly and end.
import { clamp01 } from '../../../../../../game/core/numbers';
import { between } from '../../../chance';
import { endFit } from '../../../fit/hit-fit';
import type { Brush } from '../../../particles/brush';
import type { DrawSet, Shot } from '../../shot';
import { AMBER, PALE_ROCK, rockChunk, rockImpact, SHADOW } from './parts';

export const BOULDERAWK_DRAWS: DrawSet = {
  'boulderawk:drop': {
    replace: true,
    draw: fallingRock,
    trail(shot) {
      // The chips start from atRock, up in the air where the rock is drawn, and not from the
      // shot's own place in the simulation.
      if (shot.every(0.03))
        rockChunk(atRock(shot).jitter(shot.radius / 2), 0.5 * shot.radius)
          .drift(30)
          .rise(between(30, 80), 750)
          .go();
    },
    impact(shot) {
      // A missing or zero radius falls back to 48, for which the shock ring grows from 48 to
      // 124.8.
      const radius = shot.landingRadius || 48;
      // Both coordinates must be set before the drawing below and only once: the landing functions
      // add the rest of the fall, which a second call would add again.
      shot.x = landingX(shot);
      shot.y = landingY(shot);
      endFit();
      shot
        .at('shock_ring', 3)
        .flat()
        .solid()
        .life(0.4)
        .size(radius, 2.6 * radius)
        .go();
      shot
        .at('muzzle_05', 30)
        .life(0.3)
        .size(1.4 * radius, 2 * radius)
        .tint(AMBER)
        .go();
      rockImpact(shot, 8, 11, radius);
    },
  },
};

/** In the simulation it falls along y. Online neither its life nor its goal is known: it is drawn where it is. */
function landingX({ projectile, x }: Shot): number {
  return projectile.landOnly ? projectile.lx : x + projectile.vx * Math.max(0, projectile.life);
}

function landingY({ projectile, y }: Shot): number {
  // For y = 50, vy = 300 and life 0.5 the goal is 200; as life runs out it meets y itself.
  return projectile.landOnly ? projectile.ly : y + projectile.vy * Math.max(0, projectile.life);
}

function rockHeight({ projectile }: Shot): number {
  // The remaining fall turned into height, plus 20 so that the rock ends just above the ground.
  return 20 + Math.max(0, projectile.life) * Math.max(0, projectile.vy);
}

function atRock(shot: Shot): Brush {
  return shot.vfx.sprite('ear_rocks', landingX(shot), landingY(shot), rockHeight(shot));
}

function fallingRock(shot: Shot): void {
  const { vfx, projectile, age, radius: shotRadius } = shot;
  const x = landingX(shot);
  const y = landingY(shot);
  // The share of the fall already done, from age and remaining life alone: 0.2 with 0.6 left gives
  // 0.25, and a default mark radius of 48 * 0.5125 = 24.6.
  const progress = projectile.life > 0 ? clamp01(age / (age + projectile.life)) : 1;
  const radius = (projectile.meterR || 48) * (0.35 + 0.65 * progress);
  vfx
    .sprite('circle_05', x, y, 1.5)
    .flat()
    .solid()
    .size(2 * radius)
    .tint(SHADOW)
    .alpha(0.25 + 0.5 * progress)
    .go();
  shot.mark(x, y, radius, shot.warning(AMBER), 0.6 + 0.4 * progress);
  atRock(shot)
    .solid()
    .size(Math.max(80, 5.4 * shotRadius))
    .tint(PALE_ROCK)
    .turn(7 * shot.clock)
    .go();
  shot.streaks.push(x, rockHeight(shot) + 50, y, 0, -130, 0, 2 * shotRadius, AMBER, false);
}
