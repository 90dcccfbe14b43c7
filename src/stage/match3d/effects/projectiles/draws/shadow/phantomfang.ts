// How Phantomfang's shots fly and end.
import type { DrawSet } from '../../shot';
import { type Burst, starburst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

const FANG_SPARKS: Burst = {
  sprite: 'trace_04',
  from: PALETTE.fang,
  to: PALETTE.fangRim,
  speed: 185,
  life: 0.3,
  size: 21,
};

export const PHANTOMFANG_DRAWS: DrawSet = {
  phantomfang: {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      // All streak and echo sizes derive from this, so a higher stage stretches the whole shot.
      const length = 130 + 16 * stage;
      shot.streak(length, 9 + 1.3 * radius, PALETTE.fangRim);
      shot.streak(0.7 * length, 4 + 0.5 * radius, PALETTE.fang);
      // Two echoes at stage 0, three above. Starting at 1, echo can divide the alpha without
      // reaching zero, giving 0.45, 0.225 and 0.15.
      for (let echo = shot.ageStep(0.045) ? Math.min(3, 2 + stage) : 0; echo > 0; echo--)
        shot
          .sprite('trace_04', -16 * echo)
          .life(0.26)
          .size(0.2 * length, 0.14 * length)
          .tint(PALETTE.fang)
          .alpha(0.45 / echo)
          .toward(shot.heading, 8)
          .stretch(3.5)
          .go();
    },
    impact(shot) {
      shot
        .at('flare_01', 28)
        .life(0.2)
        .size(6 * shot.radius, 2 * shot.radius)
        .tint(PALETTE.fang, PALETTE.fangRim)
        .go();
      // The burst is set half a radian off the heading, so its sparks do not line up with the
      // flight path.
      starburst(shot, 3, FANG_SPARKS, shot.heading + 0.5);
    },
  },
  'phantomfang:boomerang': {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      const { returning } = shot.projectile;
      // Shows which way it is going: veil marks the return.
      const color = returning ? PALETTE.veil : PALETTE.fangRim;
      const turn = 14 * shot.clock + shot.id;
      // With a radius of 10 this is 52 at stage 0 and 68 at stage 2, and the shade, blades and
      // twirl scale from it.
      const reach = 5.2 * radius + 8 * stage;
      shot.shade(1.9 * reach, PALETTE.night, 0.8);
      // The two blades share one angle. The negative length of the second makes it point the
      // opposite way.
      shot.streak(reach, 14 + radius, color, turn);
      shot.streak(-0.8 * reach, 12 + 0.8 * radius, PALETTE.fang, turn);
      shot
        .sprite('twirl_03')
        .size(1.3 * reach)
        .tint(color)
        .turn(-turn)
        .go();
      // Adds one echo for the return and one from stage 1, so between one and three appear per
      // pulse, 40 apart.
      for (let echo = shot.pulse(0.04) ? 1 + Number(returning) + Math.min(1, stage) : 0; echo > 0; echo--)
        shot
          .sprite('star_08', -40 * echo)
          .life(0.28)
          .size(4.4 * radius)
          .tint(color)
          .alpha(0.5 / echo)
          .go();
    },
    impact(shot) {
      shot.groundFlash(8, 34 + 2 * shot.radius, 0.35, PALETTE.fangRim);
      starburst(shot, 4, FANG_SPARKS);
    },
  },
};
