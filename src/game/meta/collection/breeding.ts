// What a pair yields and how long it takes. No chance plays in, so the nursery can show the egg beforehand.
import { own } from '../../core/own';
import { HOUR_MS } from '../../core/time-units';
import { isSpeciesId, type Rarity, SPECIES, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { BREEDING_RESULTS, RECIPES, type Recipe, SPECIES_BREED_RESULTS } from './breeding-tables';
import { workerUids } from './busy';
import { type Refusal, refuse } from './outcome';
import { leadOf } from './roster';

export interface OpenRecipe extends Recipe {
  /** The parents of which the player owns no creature. */
  readonly lacking: readonly SpeciesId[];
}

type RecipeParents =
  | { ok: true; parents: [CreatureRecord, CreatureRecord] }
  | (Refusal<'lacking' | 'working'> & { species: readonly SpeciesId[] });

const RARITY_HOURS: Record<Rarity, number> = { common: 1, rare: 2, epic: 4, legend: 8 };

/** Null when either is no species. The order of the two does not matter. */
export function breedResult(first: string, second: string): SpeciesId | null {
  if (!isSpeciesId(first) || !isSpeciesId(second)) return null;
  const key = breedKey(first, second);
  const types = [SPECIES[first].type, SPECIES[second].type];
  const listed = own(SPECIES_BREED_RESULTS, key) ?? own(BREEDING_RESULTS, breedKey(...types));
  if (listed) return listed;
  const wild = SPECIES_IDS.filter((sp) => !SPECIES[sp].breed && types.includes(SPECIES[sp].type)).sort();
  return wild[hashOf(key) % wild.length] ?? first;
}

/** What one parent adds to the breeding time. */
export function breedHours(sp: string): number {
  return RARITY_HOURS[own(SPECIES, sp)?.rarity ?? 'common'];
}

export function breedDuration(first: string, second: string): number {
  return (breedHours(first) + breedHours(second)) * HOUR_MS;
}

export function breedDiscovered(save: SaveRecord, sp: string): boolean {
  return save.discoveredBreeds.some((found) => found === sp);
}

/** Those nearest to hand first. */
export function recipesToDiscover(save: SaveRecord): OpenRecipe[] {
  return RECIPES.filter(({ child }) => !breedDiscovered(save, child))
    .map((recipe) => ({ ...recipe, lacking: lackingParents(save, recipe) }))
    .sort((a, b) => a.lacking.length - b.lacking.length || a.parents[0].localeCompare(b.parents[0]));
}

/** In the order of their discovery. */
export function discoveredRecipes(save: SaveRecord): Recipe[] {
  return save.discoveredBreeds.flatMap((sp) => RECIPES.filter(({ child }) => child === sp));
}

/** Of each species the creature that will be missed least: not the lead, and of the lowest level. */
export function parentsFor(save: SaveRecord, recipe: Recipe): RecipeParents {
  const lacking = lackingParents(save, recipe);
  if (lacking.length) return { ...refuse('lacking'), species: lacking };
  const workers = workerUids(save);
  const lead = leadOf(save);
  const [first, second] = recipe.parents.map((species) =>
    save.creatures
      .filter(({ sp, uid }) => sp === species && !workers.has(uid))
      .sort((a, b) => Number(a === lead) - Number(b === lead) || a.lvl - b.lvl)
      .at(0),
  );
  if (first && second) return { ok: true, parents: [first, second] };
  return { ...refuse('working'), species: [recipe.parents[first ? 1 : 0]] };
}

function lackingParents(save: SaveRecord, { parents }: Recipe): SpeciesId[] {
  return parents.filter((species) => !save.creatures.some(({ sp }) => sp === species));
}

function breedKey(...ids: string[]): string {
  return ids.sort().join('+');
}

function hashOf(key: string): number {
  return [...key].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) >>> 0, 0);
}
