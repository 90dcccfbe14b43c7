// Every species' super, made of painted art: one file each, put together from the parts in `parts.ts`.
import type { SpeciesId } from '../../../game/rules/creatures';
import type { SuperRecipe } from '../player';
import * as earth from './earth';
import * as fire from './fire';
import * as nature from './nature';
import * as shadow from './shadow';
import * as storm from './storm';
import * as water from './water';

export const SUPERS: Readonly<Record<SpeciesId, SuperRecipe>> = {
  ...earth,
  ...fire,
  ...nature,
  ...shadow,
  ...storm,
  ...water,
};
