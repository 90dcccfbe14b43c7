// The species' own draws, by "species:shape", "species:super", or the species alone for all its other shots.
import { own } from '../../../../game/core/own';
import { EARTH_DRAWS } from './draws/earth';
import { FIRE_DRAWS } from './draws/fire';
import { ICE_DRAWS } from './draws/ice';
import { NATURE_DRAWS } from './draws/nature';
import { SHADOW_DRAWS } from './draws/shadow';
import { STORM_DRAWS } from './draws/storm';
import { WATER_DRAWS } from './draws/water';
import type { DrawSet, ProjectileFx } from './shot';

/**
 * With equal keys the later set wins, so keys have to be unique across the seven sets.
 */
export const PROJECTILE_FX: DrawSet = {
  ...FIRE_DRAWS,
  ...EARTH_DRAWS,
  ...ICE_DRAWS,
  ...WATER_DRAWS,
  ...STORM_DRAWS,
  ...NATURE_DRAWS,
  ...SHADOW_DRAWS,
};

export function projectileFxFor(
  species: string,
  shape: string,
  superLike: boolean,
): ProjectileFx | undefined {
  // A super shot ignores its shape: 'briarwing' with 'ball' looks for 'briarwing:super', then for
  // 'briarwing'. If neither exists the result is undefined, and the plain look is used.
  return own(PROJECTILE_FX, `${species}:${superLike ? 'super' : shape}`) ?? own(PROJECTILE_FX, species);
}
