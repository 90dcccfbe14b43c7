// The shots that look like water, ink and swamp.
import type { DrawSet } from '../../shot';
import { AQUASERPENT_DRAWS } from './aquaserpent';
import { KRAKLING_DRAWS } from './krakling';
import { SWAMPSERPENT_DRAWS } from './swampserpent';
import { TIDEWOLF_DRAWS } from './tidewolf';
import { TORRENTDRAKE_DRAWS } from './torrentdrake';

export const WATER_DRAWS: DrawSet = {
  ...AQUASERPENT_DRAWS,
  ...KRAKLING_DRAWS,
  ...SWAMPSERPENT_DRAWS,
  ...TIDEWOLF_DRAWS,
  ...TORRENTDRAKE_DRAWS,
};
