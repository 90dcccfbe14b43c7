// Finds the look of a species' super.
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import { embers, rays, shock } from '../primitives';
import { type CastRecipe, type RecipeTable, step } from '../types';
import { CLASSIC_EARTH, SECOND_EARTH } from './earth';
import { CLASSIC_FIRE, SECOND_FIRE } from './fire';
import { CLASSIC_ICE, SECOND_ICE } from './ice';
import { CLASSIC_NATURE, SECOND_NATURE } from './nature';
import { CLASSIC_SHADOW, SECOND_SHADOW } from './shadow';
import { CLASSIC_STORM, SECOND_STORM } from './storm';
import { CLASSIC_WATER, SECOND_WATER } from './water';

/** The first generation. Reaches, fans and cones are those of the simulation's rows. */
const SUPER_RECIPES: Readonly<Record<SpeciesId, CastRecipe>> = {
  ...CLASSIC_EARTH,
  ...CLASSIC_FIRE,
  ...CLASSIC_ICE,
  ...CLASSIC_NATURE,
  ...CLASSIC_SHADOW,
  ...CLASSIC_STORM,
  ...CLASSIC_WATER,
};

/**
 * The second generation. Its minions, walls and markers are drawn by the zone layer; these are the moments around
 * them. Cast steps are moved and scaled by the species' fit, so read the numbers with it.
 */
const SUPER_RECIPES_2: RecipeTable = {
  ...SECOND_EARTH,
  ...SECOND_FIRE,
  ...SECOND_ICE,
  ...SECOND_NATURE,
  ...SECOND_SHADOW,
  ...SECOND_STORM,
  ...SECOND_WATER,
};

/** On while the match runs the second generation of supers. */
export const superRecipeSwitch = { on: false };

export const DEFAULT_RECIPE: CastRecipe = {
  kit: 'fire',
  reach: 170,
  cast: [step(shock, { pulses: 3 }), step(rays, { count: 12 }), step(embers, { count: 20 })],
};
export const DEFAULT_BURST = [step(shock, { pulses: 2 }), step(rays, { count: 8 })];

export function recipeOf(species: SpeciesId | undefined): CastRecipe | undefined {
  return (superRecipeSwitch.on ? own(SUPER_RECIPES_2, species) : undefined) ?? own(SUPER_RECIPES, species);
}
