// The second part of the seed line's lash. `attacks/seed-line.ts` has what comes before.
import { isVisible, nearestFoe } from '../combat/foes';
import type { DuelState, Projectile } from '../types';
import { angleTo } from '../world/geometry';
import { spawn, startingAt } from './spawn';
import { BODY_UNIT, SEED_LINE } from './tuning';

/** In body units. */
const ONWARD_SPEED = 10.5;

/** The first part of the lash has reached the seed: the second goes on, at a foe if one is near. */
export function lashOnward(state: DuelState, first: Projectile): void {
  const owner = state.fighters[first.ownerIdx];
  const unit = BODY_UNIT * owner.r;
  const reach = SEED_LINE.lashLen * unit;
  const spd = ONWARD_SPEED * unit;
  const foe = nearestFoe(state, owner, first, reach, isVisible);
  spawn(state, owner, foe ? angleTo(first, foe) : first.seg2Angle, {
    ...startingAt(first),
    spd,
    life: reach / spd,
    dmg: first.seg2Dmg || first.dmg,
    type: first.type,
    r: 20,
    shape: 'thornline2',
    pierce: true,
    pierceCap: 2,
    slowOnHit: 1.5,
    thornGrow: true,
    thornMinR: 20,
    thornMaxR: 38,
  });
}
