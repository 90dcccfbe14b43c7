// The seed line: one shot plants a seed, the next lashes to it and on beyond it.
import { clamp } from '../../core/numbers';
import { MUZZLE_GAP, spawn, standingAt } from '../shots/spawn';
import { BODY_UNIT, SEED_LINE } from '../shots/tuning';
import type { DuelState, Fighter, PhasedAttackData, Point, Projectile } from '../types';
import { resolveObstacleCollision } from '../world/collision';
import { angleTo, distance, pointAt, wrapAngle } from '../world/geometry';
import { landingDistance } from './aiming';
import { type Attack, announceFire, flight, share, shoot, startPhasedAttack } from './attack';

/** Sizes and speeds in body units. */
const SEED = { r: 0.2, life: 5, stepBack: 1.5, stepsBack: 6 };
const LASH_SPEED = 8;

/**
 * A seed that has died or is gone counts as none; `uprootSeed` stores 0 in `_seedId` for the same
 * meaning.
 */
export function seedMarkerOf(state: Pick<DuelState, 'projectiles'>, fighter: Fighter): Projectile | null {
  return state.projectiles.find((shot) => shot.id === fighter._seedId && !shot.dead) ?? null;
}

export function startSeedLine(attack: Attack): void {
  const { state, fighter } = attack;
  // The press only chooses the attack. `lashToSeed` looks for the seed again at the strike, as it
  // may die or fall out of reach during the wind-up.
  if (seedInReach(state, fighter)) {
    const data = { baseDmg: share(attack, 0.75), seg2Dmg: share(attack, 1.15) };
    startPhasedAttack(fighter, 'thornline', { windup: 0.22, active: 0.05, recovery: 0.26 }, data);
  } else {
    // The aimed distance is fixed at the press, while the direction is read from the fighter at
    // the strike, because no `aim` is stored.
    const data = { baseDmg: attack.damage, aimDist: fighter._aimD };
    startPhasedAttack(fighter, 'seedstrike', { windup: 0.12, active: 0.14, recovery: 0.16 }, data);
  }
}

export function plantSeed(attack: Attack, { aimDist = null }: PhasedAttackData): void {
  const { state, fighter } = attack;
  const unit = BODY_UNIT * fighter.r;
  shoot(attack, 0, { ...flight(attack, 1.25), r: 12, shape: 'thornline1', slowOnHit: 1 });
  const spot = seedSpot(attack, landingDistance(state, fighter, SEED_LINE.seedMin * unit, aimDist));
  // The old seed goes even when no clear spot was found. This must come before the new id is
  // stored, or it would kill the new seed.
  uprootSeed(state, fighter);
  if (spot) {
    const marker = { dmg: 0, r: SEED.r * unit, life: SEED.life, shape: 'seedmarker', markerOnly: true };
    fighter._seedId = shoot(attack, 0, { ...standingAt(spot), ...marker }).id;
  }
  announceFire(state, fighter, fighter.aim);
}

/** When the seed has gone meanwhile, the attack ends and its shot is given back. */
export function lashToSeed(attack: Attack, { seg2Dmg }: PhasedAttackData): void {
  const { state, fighter } = attack;
  const seed = seedInReach(state, fighter);
  if (!seed) {
    // The phase is already active by now, so clearing `_atk` is what skips the rest of the attack,
    // recovery included.
    fighter._atk = null;
    fighter.ammo = Math.min(fighter.ammoMax, fighter.ammo + 1);
    fighter.fireCd = 0;
    return;
  }
  const heading = angleTo(fighter, seed);
  const spd = LASH_SPEED * BODY_UNIT * fighter.r;
  // The first stretch lives just long enough to get from the muzzle to the seed; the minimum of 1
  // keeps its life above zero when the seed lies at the fighter's feet. The second bends towards
  // the aim by at most `lashBend`. Wrapping matters near half a turn: aim 3.1 and heading -3.1
  // differ by 6.2, but wrapped by only -0.08.
  spawn(state, fighter, heading, {
    spd,
    life: Math.max(1, distance(fighter, seed) - (fighter.r + MUZZLE_GAP)) / spd,
    dmg: attack.damage,
    r: 13,
    shape: 'thornline1',
    pierce: true,
    seedlineSeg1: true,
    seg2Angle: heading + clamp(wrapAngle(fighter.aim - heading), -SEED_LINE.lashBend, SEED_LINE.lashBend),
    seg2Dmg,
  });
  uprootSeed(state, fighter);
  announceFire(state, fighter, fighter.aim);
}

function seedInReach(state: DuelState, fighter: Fighter): Projectile | null {
  const seed = seedMarkerOf(state, fighter);
  return seed && distance(fighter, seed) <= SEED_LINE.seedLink * BODY_UNIT * fighter.r ? seed : null;
}

function uprootSeed(state: DuelState, fighter: Fighter): void {
  const seed = seedMarkerOf(state, fighter);
  if (seed) seed.dead = true;
  fighter._seedId = 0;
}

/** The wished spot, or the first clear one a little nearer. */
function seedSpot({ state, fighter, angle }: Attack, wished: number): Point | null {
  const unit = BODY_UNIT * fighter.r;
  // How far back the search may go; subtracting the radius keeps the nearest try out of the
  // fighter's own body.
  const furthestBack = Math.min(wished - fighter.r, SEED.stepBack * unit);
  // Seven tries at even distances, the wished one first: going back 30 from 200, they are 200, 195
  // and so on to 170.
  for (let step = 0; step <= SEED.stepsBack; step++) {
    const spot = pointAt(fighter, angle, wished - (furthestBack * step) / SEED.stepsBack);
    // Zero distance means that the collision check did not push the spot away, so a seed of this
    // size fits there.
    if (distance(spot, resolveObstacleCollision(state, spot.x, spot.y, SEED.r * unit, fighter.type)) === 0)
      return spot;
  }
  return null;
}
