// The redesigned supers: one row for each species, and the kit of mechanics that the step calls.
import { register } from '../../../core/registry';
import type { SpeciesId } from '../../../rules/creatures';
import { installSuperKit, type SuperRow } from '../../hooks/super-kit';
import type { DuelState, Fighter, Projectile } from '../../types';
import { CAPS } from './caps';
import { continueChain } from './chains';
import { aoeMinions, projVsMinions, separate } from './contacts';
import { tickForm } from './forms';
import { attachLink, linkTick } from './links';
import { tickMinions } from './minion-step';
import { snapMinion } from './minions';
import { EARTH_SUPERS } from './rows/earth';
import { FIRE_SUPERS } from './rows/fire';
import { NATURE_SUPERS } from './rows/nature';
import { SHADOW_SUPERS } from './rows/shadow';
import { STORM_SUPERS } from './rows/storm';
import { WATER_SUPERS } from './rows/water';
import { PATTERNS, rngFor } from './skyfall';
import { projScale, zonePost, zonePre } from './zone-step';

export { CAPS, PATTERNS, snapMinion };

/**
 * superRowOf looks here before the classic rows. If two groups held the same species, the later
 * spread would win.
 */
export const SUPERS2: Readonly<Record<SpeciesId, SuperRow>> = {
  ...FIRE_SUPERS,
  ...WATER_SUPERS,
  ...NATURE_SUPERS,
  ...STORM_SUPERS,
  ...EARTH_SUPERS,
  ...SHADOW_SUPERS,
};

// Runs when the module is loaded, so importing it is enough to switch the kit on. `tick` and
// `projPost` can be named here because function declarations are hoisted, whereas SUPERS2 must
// already be filled above.
installSuperKit({
  SUPERS2,
  tick,
  separate,
  projScale,
  projVsMinions,
  projPost,
  aoeMinions,
  zonePre,
  zonePost,
  linkTick,
  snapMinion,
});

const supers2 = { SUPERS2, CAPS, PATTERNS, rngFor };

/**
 * Adds the type of this entry to the registry's interface, and has no effect at run time.
 */
declare module '../../../core/registry' {
  interface Modules {
    supers2: typeof supers2;
  }
}
register('supers2', supers2);

function tick(state: DuelState, dt: number): void {
  // Stops counting at or just below 0, so test for `portalT > 0` and not for exactly 0.
  for (const fighter of state.fighters) if (fighter.portalT > 0) fighter.portalT -= dt;
  // Minions act before the forms are ticked, so a form that ends in this step still counts while
  // they do.
  tickMinions(state, dt);
  for (const fighter of state.fighters) tickForm(state, fighter, dt);
}

/**
 * A shot with both a link and a chain only attaches its link.
 */
function projPost(state: DuelState, shot: Projectile, target: Fighter, shooter: Fighter): void {
  if (shot.link) attachLink(state, shot.link, target, shooter);
  else if (shot.chain) continueChain(state, shot, shot.chain, target, shooter);
}
