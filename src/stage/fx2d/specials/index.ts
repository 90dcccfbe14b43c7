// The effect of a species' special, made from what the special does, in the colours of its super.
import { isOwnKey } from '../../../game/core/own';
import { keysOf } from '../../../game/core/records';
import { ABILITIES, NAMES } from '../../../game/rules/abilities';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { SuperRecipe } from '../player';
import { SUPERS } from '../supers';
import { landSpecial } from './bursts';
import { specialRings } from './rings';
import { STATUS_LOOKS } from './statuses';
import { type Deed, summarise } from './summary';

/**
 * Caps the particle looks handed to landSpecial. The rings are told of foe statuses from the whole
 * list, so the cap does not touch them.
 */
const MOST_STATUSES = 3;
/**
 * Sizes the effect. A radius of 200 gives 0.85 * 200 = 170, while a radius of 100 would give 85
 * and is lifted to the least, 110.
 */
const REACH = { ofAll: 190, alone: 100, least: 110, share: 0.85 };

const recipes = new Map<SpeciesId, SuperRecipe>();

/** None for a species without a super. */
export function specialRecipe(sp: SpeciesId): SuperRecipe | undefined {
  // Without a kit there is nothing to colour by, so the function returns undefined before it reads
  // the abilities and keeps nothing in the map.
  const kit = SUPERS[sp]?.kit;
  const kept = recipes.get(sp);
  if (kept || !kit) return kept;
  const recipe = newRecipe(summarise(ABILITIES[sp]), NAMES[sp], kit);
  // One recipe serves every later call for the species, so what belongs to a single showing must
  // live inside make, not on the recipe.
  recipes.set(sp, recipe);
  return recipe;
}

function newRecipe(deed: Deed, label: string, kit: SuperRecipe['kit']): SuperRecipe {
  // Statuses without an entry in STATUS_LOOKS drop out here, so on their own they do not bring the
  // foe ring either.
  const statuses = keysOf(deed.foe).filter((status) => isOwnKey(STATUS_LOOKS, status));
  return {
    label,
    kit,
    duration: 1.25,
    reach: reachOf(deed),
    anchor: deed.own.invisibleT || deed.own.phaseT ? 'zone' : 'caster',
    hollow: 0.3,
    make(context) {
      landSpecial(context, deed, statuses.slice(0, MOST_STATUSES));
      const rings = specialRings(context, deed, statuses.length > 0);
      return (time) => {
        for (const pose of rings) pose(time);
      };
    },
  };
}

/**
 * Hitting all foes outranks any radius, and a radius of 0 means that nothing acts near by.
 */
function reachOf({ hitsAll, radius }: Deed): number {
  if (hitsAll) return REACH.ofAll;
  return radius > 0 ? Math.max(REACH.least, REACH.share * radius) : REACH.alone;
}
