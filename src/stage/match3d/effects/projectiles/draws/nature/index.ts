// The shots of the nature species.
import type { DrawSet } from '../../shot';
import { BRIARBLADE_DRAWS } from './briarblade';
import { BRIARWING_DRAWS } from './briarwing';
import { LEAFMANTIS_DRAWS } from './leafmantis';
import { THORNSTAG_DRAWS } from './thornstag';
import { THORNWOLF_DRAWS } from './thornwolf';

/**
 * Merges the draw sets of five nature species into one; if two shared a key, the one spread later
 * would win.
 */
export const NATURE_DRAWS: DrawSet = {
  ...BRIARBLADE_DRAWS,
  ...BRIARWING_DRAWS,
  ...LEAFMANTIS_DRAWS,
  ...THORNSTAG_DRAWS,
  ...THORNWOLF_DRAWS,
};
