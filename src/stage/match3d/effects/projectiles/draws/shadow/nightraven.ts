// How Nightraven's shots fly and end.
import type { DrawSet } from '../../shot';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { raven, ravenImpact } from './parts';

export const NIGHTRAVEN_DRAWS: DrawSet = {
  nightraven: {
    replace: true,
    // A base length of 76 gives 76, 88 and 100 for stages 0 to 2.
    draw: (shot) => raven(shot, PALETTE.nightRim, PALETTE.night, 76),
    impact: ravenImpact,
  },
};
