// How Stonegolem's shots fly and end.
import { clamp } from '../../../../../../game/core/numbers';
import { between, random } from '../../../chance';
import type { DrawSet, ShotDraw } from '../../shot';
import { AMBER, groundShadow, PALE_ROCK, rockChunk, rockImpact } from './parts';

/**
 * Draws a light and a heavy thrown rock, which share their trail and impact code but pass
 * different numbers to it. The pellet shrinks as its life runs out and has an amber streak, while
 * the heavy rock keeps its size and gets a smoky shade and a ground shadow.
 */
const STONE_SMOKE = 0x3c352e;

export const STONEGOLEM_DRAWS: DrawSet = {
  'stonegolem:pellet': {
    replace: true,
    body: ({ radius }) => Math.max(80, 11 * radius),
    draw(shot) {
      const { life, maxLife } = shot.projectile;
      // Shrinks late in flight: the added 0.25 keeps full size until life falls below three
      // quarters, half life gives 0.75, and from 0.35 down it stays at 0.6. A maxLife of 0 skips
      // the division.
      const size = Math.max(64, 9 * shot.radius) * (maxLife > 0 ? clamp(life / maxLife + 0.25, 0.6, 1) : 1);
      shot.streak(size, 0.45 * size, AMBER);
      shot
        .sprite('ear_rocks')
        .solid()
        .size(1.45 * size)
        .tint(PALE_ROCK)
        .turn(9 * shot.clock + shot.id)
        .go();
    },
    trail: rockTrail(0.08),
    impact: (shot) => rockImpact(shot, 2, 7),
  },
  'stonegolem:heavy': {
    replace: true,
    // Same formula as the size of the rock drawn below, so the two must change together.
    body: ({ radius }) => Math.max(130, 9 * radius),
    draw(shot) {
      shot.shade(Math.max(170, 13 * shot.radius), STONE_SMOKE, 0.7);
      shot
        .sprite('ear_rocks')
        .solid()
        .size(Math.max(130, 9 * shot.radius))
        .tint(PALE_ROCK)
        .turn(4 * shot.clock)
        .go();
      groundShadow(shot, 3.2 * shot.radius, 0.35);
    },
    trail: rockTrail(0.035),
    impact: (shot) => rockImpact(shot, 6, 16),
  },
};

function rockTrail(interval: number): ShotDraw {
  return (shot) => {
    const { radius } = shot;
    if (!shot.every(interval)) return;
    rockChunk(shot.at('ear_rocks', shot.height - 4).jitter(radius / 2), 1.4 * radius)
      .drift(30)
      .toward(shot.heading, -30)
      .rise(between(30, 80), 750)
      .go();
    // Rolled after the interval check, so about one rich trail step in four adds smoke.
    if (shot.rich && random() < 0.25)
      shot
        .at('smoke_05', shot.height - 6)
        .solid()
        .life(0.6)
        .size(4 * radius, 8 * radius)
        .tint(shot.vfx.ground.raised, shot.vfx.ground.settled)
        .alpha(0.5)
        .rise(20)
        .tumble()
        .go();
  };
}
