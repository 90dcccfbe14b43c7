// Who comes of whom. A pair's key is its two ids, sorted and joined with "+".
import type { SpeciesId } from '../../rules/creatures';

/**
 * Each recipe has to agree with the tables above. Sorted and joined, `boltpyrax` and `embergecko`
 * give "boltpyrax+embergecko", the row of `scorchtalon`. `stonegolem` and `blazelion` have no row
 * of their own, so `lavabeast` rests on the row "earth+fire" for their types. A new row in either
 * table that brings a new child needs a recipe here too.
 */
export interface Recipe {
  /**
   * No child occurs twice in `RECIPES`, though one may have several rows: `glacieraptor` comes
   * from "frostbear+voltfox" and from "storm+water", and its recipe shows the first. A child that
   * is itself a parent of another stands earlier in the list, as `boltpyrax` does before
   * `scorchtalon`, so going from top to bottom no pair needs a species that is still to come.
   */
  readonly child: SpeciesId;
  /**
   * Not sorted, unlike the keys: `voltfox` stands before `frostbear` here, while the row is called
   * "frostbear+voltfox". Sort the two before joining them, or the lookup finds nothing. The
   * compiler checks both ids against `SpeciesId`, but the keys of the two tables are plain
   * strings, so a misspelt or unsorted key there goes unnoticed until a pair fails to match.
   */
  readonly parents: readonly [SpeciesId, SpeciesId];
}

/** By the parents' species; these come first. */
export const SPECIES_BREED_RESULTS: Readonly<Record<string, SpeciesId>> = {
  'boltpyrax+embergecko': 'scorchtalon',
  'blazelion+boltpyrax': 'thundermane',
  'ashpanther+blazelion': 'ashblaze',
  'aquaserpent+steamdrake': 'torrentdrake',
  'cinderfox+leafmantis': 'briarblade',
  'leafmantis+tidewolf': 'thornwolf',
  'glacieraptor+voltfox': 'shockglacer',
  'frostbear+voltfox': 'glacieraptor',
  'aquaserpent+mudgolem': 'swampserpent',
  'aquaserpent+mistviper': 'phantomfang',
  'thornstag+voltstag': 'sparkhorn',
  'irongrove+thornstag': 'rootkin',
  'leafmantis+thornraven': 'briarwing',
  'boulderawk+voltfox': 'galestrike',
  'voidwyrm+voltfox': 'voidgale',
  'gravemoth+stonegolem': 'gravemoss',
  'lavabeast+stonegolem': 'pyroclast',
};

/** By the parents' types. Pairs of one type and pairs with ice have no row. */
export const BREEDING_RESULTS: Readonly<Record<string, SpeciesId>> = {
  'earth+fire': 'lavabeast',
  'fire+water': 'steamdrake',
  'fire+nature': 'cinderfox',
  'fire+storm': 'boltpyrax',
  'fire+shadow': 'ashpanther',
  'nature+water': 'tidewolf',
  'storm+water': 'glacieraptor',
  'earth+water': 'mudgolem',
  'shadow+water': 'mistviper',
  'nature+storm': 'voltstag',
  'earth+nature': 'irongrove',
  'nature+shadow': 'thornraven',
  'earth+storm': 'boulderawk',
  'shadow+storm': 'voidwyrm',
  'earth+shadow': 'gravemoth',
};

/** One pair for each child of the two tables, in the order in which the nursery lists and names them. */
export const RECIPES: readonly Recipe[] = [
  { child: 'lavabeast', parents: ['stonegolem', 'blazelion'] },
  { child: 'steamdrake', parents: ['blazelion', 'aquaserpent'] },
  { child: 'cinderfox', parents: ['embergecko', 'leafmantis'] },
  { child: 'boltpyrax', parents: ['voltfox', 'embergecko'] },
  { child: 'ashpanther', parents: ['shadowpanther', 'embergecko'] },
  { child: 'tidewolf', parents: ['leafmantis', 'aquaserpent'] },
  { child: 'glacieraptor', parents: ['voltfox', 'frostbear'] },
  { child: 'mudgolem', parents: ['stonegolem', 'aquaserpent'] },
  { child: 'mistviper', parents: ['nightraven', 'aquaserpent'] },
  { child: 'voltstag', parents: ['voltfox', 'thornstag'] },
  { child: 'irongrove', parents: ['stonegolem', 'thornstag'] },
  { child: 'thornraven', parents: ['nightraven', 'leafmantis'] },
  { child: 'boulderawk', parents: ['stonegolem', 'voltfox'] },
  { child: 'voidwyrm', parents: ['nightraven', 'voltfox'] },
  { child: 'gravemoth', parents: ['stonegolem', 'nightraven'] },
  { child: 'scorchtalon', parents: ['boltpyrax', 'embergecko'] },
  { child: 'thundermane', parents: ['boltpyrax', 'blazelion'] },
  { child: 'ashblaze', parents: ['ashpanther', 'blazelion'] },
  { child: 'torrentdrake', parents: ['steamdrake', 'aquaserpent'] },
  { child: 'briarblade', parents: ['cinderfox', 'leafmantis'] },
  { child: 'thornwolf', parents: ['tidewolf', 'leafmantis'] },
  { child: 'shockglacer', parents: ['glacieraptor', 'voltfox'] },
  { child: 'swampserpent', parents: ['mudgolem', 'aquaserpent'] },
  { child: 'phantomfang', parents: ['mistviper', 'aquaserpent'] },
  { child: 'sparkhorn', parents: ['voltstag', 'thornstag'] },
  { child: 'rootkin', parents: ['irongrove', 'thornstag'] },
  { child: 'briarwing', parents: ['thornraven', 'leafmantis'] },
  { child: 'galestrike', parents: ['boulderawk', 'voltfox'] },
  { child: 'voidgale', parents: ['voidwyrm', 'voltfox'] },
  { child: 'gravemoss', parents: ['gravemoth', 'stonegolem'] },
  { child: 'pyroclast', parents: ['lavabeast', 'stonegolem'] },
];
