// How Frostbear's shots fly and end.
import { clamp } from '../../../../../../game/core/numbers';
import { elementPalette } from '../../../kits';
import { frostShatter } from '../../../motifs';
import type { DrawSet, Shot } from '../../shot';
import { FROST, frostGlint, glinting, iceFan, iceOrbBody, icePillar, iceShard, iceShatter } from './parts';

export const FROSTBEAR_DRAWS: DrawSet = {
  'frostbear:stomp': {
    replace: true,
    // The 2.2 seconds are only a fallback for a projectile without remaining life.
    draw: (shot) => icePillar(shot, 1.05 * shot.radius, 2.2),
    trail(shot) {
      if (shot.every(0.18)) frostGlint(shot, FROST, 1.6 * shot.radius, 1.2);
    },
    // Frost stays on the ground for the stomp and the slash only; the ball breaks without leaving
    // any.
    impact: (shot) => iceShatter(shot, FROST, { count: 5, scale: 1.2, leavesFrost: true }),
  },
  'frostbear:slash': {
    replace: true,
    draw(shot) {
      iceFan(shot, 6, 0.8, FROST);
      // The fan is redrawn with the shot, but the launch burst must happen once.
      if (shot.fresh) frostLaunch(shot);
    },
    trail: glinting(0.05, FROST, 40, 1.4),
    impact: (shot) => iceShatter(shot, FROST, { count: 5, scale: 1.1, leavesFrost: true }),
  },
  'frostbear:ball': {
    replace: true,
    body: ({ radius }) => 5 * radius,
    // The full size is 7.5 radii; iceShard starts at a quarter of it and grows to the whole, as
    // these leave one place together.
    draw: (shot) => iceShard(shot, 7.5 * shot.radius),
    trail: glinting(0.08, FROST, 6, 1.1),
    impact: (shot) => iceShatter(shot, FROST, { count: 2, scale: 1.3 }),
  },
  'frostbear:pellet': {
    replace: true,
    draw(shot) {
      const { life, maxLife } = shot.projectile;
      // Full until three quarters of the life remain, then falling to 0.4: half the life gives
      // 0.75. The check on maxLife avoids dividing by zero.
      const left = maxLife > 0 ? clamp(life / maxLife + 0.25, 0.4, 1) : 1;
      iceOrbBody(shot, FROST, 46 * left, (4 + shot.radius) * left);
    },
    trail: glinting(0.06, FROST, 8, 1.1),
  },
};

function frostLaunch({ vfx, x, y, height, dx, dy, heading, radius }: Shot): void {
  // At radius 20 the reach is 240, which puts the decal 132 ahead with a size of 60, while the
  // shatter starts 40 ahead.
  const reach = 120 + 6 * radius;
  frostShatter(
    vfx,
    { x: x + 40 * dx, y: y + 40 * dy, z: height, heading, size: 3.4 * radius, spread: 1.2 },
    elementPalette('ice'),
  );
  vfx.decal('frost', x + 0.55 * reach * dx, y + 0.55 * reach * dy, 0.25 * reach, 1.5);
}
