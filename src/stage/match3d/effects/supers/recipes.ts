// Finds the look of a species' super.
import { own } from '../../../../game/core/own';
import { SUPER_RECIPES } from './classic-recipes';
import { embers, rays, shock } from './primitives';
import { SUPER_RECIPES_2 } from './second-recipes';
import { type CastRecipe, step } from './types';

/** On while the match runs the second generation of supers. */
export const superRecipeSwitch = { on: false };

export const DEFAULT_RECIPE: CastRecipe = {
  kit: 'fire',
  R: 170,
  cast: [step(shock, { n: 3 }), step(rays, { n: 12 }), step(embers, { n: 20 })],
};
export const DEFAULT_BURST = [step(shock, { n: 2 }), step(rays, { n: 8 })];

export function recipeOf(species: string | undefined): CastRecipe | undefined {
  return (superRecipeSwitch.on ? own(SUPER_RECIPES_2, species) : undefined) ?? own(SUPER_RECIPES, species);
}
