// How Briarwing's shots fly and end.
import type { DrawSet } from '../../shot';
import { scatter, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { LEAVES } from './parts';

/**
 * Draws a fluttering feather shot and scatters leaves where it ends. One beat value scales the
 * widths of the trail and streaks together, so they pulse as one wing, and the stage lengthens
 * them.
 */
export const BRIARWING_DRAWS: DrawSet = {
  briarwing: {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      // Ranges from 0.5 to 1, with the id shifting the phase between shots.
      const beat = 0.75 + 0.25 * Math.sin(34 * shot.clock + 1.7 * shot.id);
      const length = 56 + 10 * stage;
      underTrail(shot, length, (14 + 1.4 * radius) * beat, PALETTE.leafDark, 0.8);
      shot.streak(length, (12 + 1.4 * radius) * beat, PALETTE.leaf);
      if (stage >= 1) shot.sideStreak(-8, 0, 0.6 * length, 7 * beat, PALETTE.feather);
      shot
        .sprite('slash_01')
        .size(5 * radius)
        .tint(PALETTE.feather)
        .point(shot.heading + 0.5 * shot.wave(22))
        .go();
      // Limits shed feathers to ids divisible by five, sparing particles in large flocks.
      if (shot.id % 5 === 0 && shot.ageStep(0.06))
        shot
          .sprite('slash_01')
          .solid()
          .life(0.6)
          .size(2.6 * radius, 1.8 * radius)
          .tint(PALETTE.feather)
          .alpha(0.9)
          .drift(40)
          .rise(30, 100)
          .tumble()
          .spin(10)
          .go();
    },
    impact: (shot) => scatter(shot, 4, LEAVES),
  },
};
