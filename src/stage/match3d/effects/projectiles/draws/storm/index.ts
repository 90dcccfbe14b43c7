// The shots that look like lightning, wind and falling stars.
import type { DrawSet } from '../../shot';
import { BOLTPYRAX_DRAWS } from './boltpyrax';
import { CELESTDRAGON_DRAWS } from './celestdragon';
import { GALESTRIKE_DRAWS } from './galestrike';
import { SPARKHORN_DRAWS } from './sparkhorn';
import { THUNDERMANE_DRAWS } from './thundermane';
import { VOLTFOX_DRAWS } from './voltfox';
import { VOLTSTAG_DRAWS } from './voltstag';

/**
 * Merged once at load. If two species used the same key, the later spread would silently win, so
 * keys have to stay distinct across these sets.
 */
export const STORM_DRAWS: DrawSet = {
  ...BOLTPYRAX_DRAWS,
  ...CELESTDRAGON_DRAWS,
  ...GALESTRIKE_DRAWS,
  ...SPARKHORN_DRAWS,
  ...THUNDERMANE_DRAWS,
  ...VOLTFOX_DRAWS,
  ...VOLTSTAG_DRAWS,
};
