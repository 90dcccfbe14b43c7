// How Scorchtalon's shots fly and end.
import { plusMinus } from '../../../chance';
import { SIDES } from '../../../directions';
import type { DrawSet, Shot } from '../../shot';
import { DARK_ASH, sparking } from './parts';

export const SCORCHTALON_DRAWS: DrawSet = {
  'scorchtalon:boomerang': {
    replace: true,
    draw(shot) {
      talonStreak(shot);
      // The extra flare is the only difference from the dive's body, and marks the way back.
      if (shot.projectile.returning) shot.glow(60, shot.kit.hot, 0.9, 'flare_01');
    },
    trail: sparking(0.06, 4, 0.7),
    impact: (shot) => shot.groundFlash(6, 60, 0.25, shot.kit.hot),
  },
  'scorchtalon:dive': {
    replace: true,
    draw: talonStreak,
    trail: sparking(0.07, 4, 0.7),
    impact(shot) {
      // Two slashes, each turned 0.7 radians off the heading, cross over the target and shrink
      // from 7 to 3 radii.
      for (const side of SIDES)
        shot
          .at('slash_02', 28)
          .life(0.2)
          .size(7 * shot.radius, 3 * shot.radius)
          .tint(shot.kit.hot, shot.kit.mid)
          .alpha(0.95)
          .point(shot.heading + 0.7 * side)
          .go();
    },
  },
};

function talonStreak(shot: Shot): void {
  const { radius, kit } = shot;
  // The wide streak is drawn before the narrower, shorter hot one. Their fixed parts keep both
  // visible at a tiny radius: at 10 the widths are 29 and 13.
  shot.streak(190, 14 + 1.5 * radius, kit.mid);
  shot.streak(120, 6 + 0.7 * radius, kit.hot);
  shot
    .sprite('slash_02', -radius)
    .size(6 * radius)
    .tint(kit.accent)
    .point(shot.heading)
    .go();
  // Everything below is optional wing smoke, so parts of the body belong above this return. A shot
  // that is not rich leaves before pulse is asked.
  if (!shot.rich || !shot.pulse(0.03)) return;
  for (const side of SIDES)
    shot
      .sprite('smoke_05', -34, side * 2.2 * radius + plusMinus(4))
      .solid()
      .life(0.2)
      .size(1.4 * radius, 3.4 * radius)
      .tint(DARK_ASH)
      .alpha(0.4)
      .tumble()
      .go();
}
