// The shots of the fire species: flame, molten rock, steam and ash.
import type { DrawSet } from '../../shot';
import { ASHBLAZE_DRAWS } from './ashblaze';
import { BLAZELION_DRAWS } from './blazelion';
import { CINDERFOX_DRAWS } from './cinderfox';
import { EMBERGECKO_DRAWS } from './embergecko';
import { LAVABEAST_DRAWS } from './lavabeast';
import { MAGMABULL_DRAWS } from './magmabull';
import { PYROCLAST_DRAWS } from './pyroclast';
import { SCORCHTALON_DRAWS } from './scorchtalon';
import { STEAMDRAKE_DRAWS } from './steamdrake';

/**
 * Each key must belong to one species only. Spreading copies the entries in order, so if two sets
 * held the same key, the one spread later would silently replace the earlier one, and the type
 * would not object.
 */
export const FIRE_DRAWS: DrawSet = {
  ...ASHBLAZE_DRAWS,
  ...BLAZELION_DRAWS,
  ...CINDERFOX_DRAWS,
  ...EMBERGECKO_DRAWS,
  ...LAVABEAST_DRAWS,
  ...MAGMABULL_DRAWS,
  ...PYROCLAST_DRAWS,
  ...SCORCHTALON_DRAWS,
  ...STEAMDRAKE_DRAWS,
};
