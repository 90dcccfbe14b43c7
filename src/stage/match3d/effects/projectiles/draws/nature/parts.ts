// What the shots of several nature species share.
import type { Burst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

/**
 * Holds Burst presets that species files pass to starburst or scatter, or spread into variants, so
 * a change here reaches several species.
 */
export const LEAVES: Burst = {
  sprite: 'slash_01',
  from: PALETTE.leaf,
  to: PALETTE.feather,
  speed: 110,
  life: 0.55,
  size: 19,
  solid: true,
  gravity: 230,
  spin: 12,
};
export const THORNS: Burst = {
  sprite: 'trace_06',
  from: PALETTE.bramble,
  to: PALETTE.brambleDark,
  speed: 180,
  life: 0.33,
  size: 17,
  solid: true,
};
