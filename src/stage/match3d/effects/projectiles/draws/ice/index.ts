// The shots that look like ice.
import type { DrawSet } from '../../shot';
import { CRYSWOLF_DRAWS } from './cryswolf';
import { FROSTBEAR_DRAWS } from './frostbear';
import { GLACIERAPTOR_DRAWS } from './glacieraptor';
import { SHOCKGLACER_DRAWS } from './shockglacer';

/**
 * Keys must differ between the species, because a set spread later replaces an equal key without
 * notice.
 */
export const ICE_DRAWS: DrawSet = {
  ...CRYSWOLF_DRAWS,
  ...FROSTBEAR_DRAWS,
  ...GLACIERAPTOR_DRAWS,
  ...SHOCKGLACER_DRAWS,
};
