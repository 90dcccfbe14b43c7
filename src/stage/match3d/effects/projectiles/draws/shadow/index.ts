// The shots of the shadow species.
import type { DrawSet } from '../../shot';
import { ASHPANTHER_DRAWS } from './ashpanther';
import { EMBERVEIL_DRAWS } from './emberveil';
import { GRAVEMOTH_DRAWS } from './gravemoth';
import { MISTVIPER_DRAWS } from './mistviper';
import { NIGHTRAVEN_DRAWS } from './nightraven';
import { PHANTOMFANG_DRAWS } from './phantomfang';
import { SHADOWPANTHER_DRAWS } from './shadowpanther';
import { THORNRAVEN_DRAWS } from './thornraven';
import { VOIDGALE_DRAWS } from './voidgale';
import { VOIDWYRM_DRAWS } from './voidwyrm';

/**
 * Joins the sets of the single species into one table. On a repeated key the later spread would
 * silently win, so keys must stay unique; starting each with its species name, as the sets do,
 * ensures that.
 */
export const SHADOW_DRAWS: DrawSet = {
  ...ASHPANTHER_DRAWS,
  ...EMBERVEIL_DRAWS,
  ...GRAVEMOTH_DRAWS,
  ...MISTVIPER_DRAWS,
  ...NIGHTRAVEN_DRAWS,
  ...PHANTOMFANG_DRAWS,
  ...SHADOWPANTHER_DRAWS,
  ...THORNRAVEN_DRAWS,
  ...VOIDGALE_DRAWS,
  ...VOIDWYRM_DRAWS,
};
