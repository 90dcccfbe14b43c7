// Every species' super drawn with plain shapes, for when the painted art isn't here.
import type { SpeciesId } from '../../../game/rules/creatures';
import type { ClassicRecipe } from '../player';
import * as earth from './earth';
import * as fire from './fire';
import * as ice from './ice';
import * as lava from './lava';
import * as nature from './nature';
import * as shadow from './shadow';
import * as storm from './storm';
import * as rifts from './void';
import * as water from './water';

export const CLASSICS: Readonly<Record<SpeciesId, ClassicRecipe>> = {
  ...fire,
  ...lava,
  ...water,
  ...ice,
  ...storm,
  ...nature,
  ...earth,
  ...shadow,
  ...rifts,
};
