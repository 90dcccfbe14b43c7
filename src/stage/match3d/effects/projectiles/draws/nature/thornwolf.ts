// How Thornwolf's shots fly and end.
import { between, random } from '../../../chance';
import { ACROSS } from '../../../directions';
import type { DrawSet } from '../../shot';
import { type Burst, starburst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { THORNS } from './parts';

/**
 * Draws a clawing shot as a flare and a scratch ahead of its centre, shedding splinters to either
 * side as it flies. SPLINTERS recolours the shared THORNS for the impact and makes them faster and
 * shorter-lived.
 */
const SPLINTERS: Burst = { ...THORNS, from: PALETTE.claw, to: PALETTE.bark, speed: 190, life: 0.28 };

export const THORNWOLF_DRAWS: DrawSet = {
  thornwolf: {
    draw(shot) {
      const { radius, heading } = shot;
      shot
        .sprite('flare_01', radius)
        .size(3.2 * radius)
        .tint(PALETTE.claw)
        .alpha(0.8)
        .go();
      shot
        .sprite('scratch_01', 1.2 * radius)
        .size(110)
        .tint(PALETTE.claw)
        .point(heading)
        .go();
      // Higher stages shed more densely: the step falls from 0.035 at stage 0 to about 0.019 at
      // stage 2.
      if (shot.ageStep(0.035 / (1 + 0.4 * shot.stage)))
        shot
          .sprite('trace_06')
          .solid()
          .life(0.32)
          .size(18, 6)
          .tint(PALETTE.bark)
          .toward(heading + (random() < 0.5 ? ACROSS : -ACROSS), between(120, 260))
          .toward(heading, 40)
          .rise(30, 300)
          .stretch(3)
          .drag(2)
          .go();
    },
    // The angle passed on is about an eighth of a turn off the heading.
    impact: (shot) => starburst(shot, 4, SPLINTERS, shot.heading + 0.78),
  },
};
