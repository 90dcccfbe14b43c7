// From a "fire" input to a basic attack: may it leave, how hard does it hit, where does it go.
import { own } from '../../core/own';
import { shapeDmgMult } from '../../rules/combat';
import { REGEN_DELAY, TICK_HZ } from '../constants';
import { splitOf } from '../shots/tuning';
import type { DuelState, Fighter } from '../types';
import { angleTo } from '../world/geometry';
import { autoAim, nearestVisibleFoe } from './aiming';
import { type Attack, announceFire } from './attack';
import { ATTACK_MECHANICS } from './mechanics';
import { firePlainShape } from './plain-shapes';

/** Nobody shoots in the first second of a match. */
const OPENING_HOLD = 1;
const EMPOWERED_BURN = 3;
/** Below this a shot's damage is rounded up and down in turn, so that fine tuning still shows over many shots. */
const DITHER = { below: 4, perTick: 0.6180339887, perFighter: 0.37 };
/**
 * Looked up by `isPlaced`, which lets these attacks go straight at the nearest visible foe. Being
 * listed is not enough for `split`: the species' split must also be lobbed.
 */
const PLACEMENT_MECHANICS = new Set([
  'rootline',
  'icewall',
  'thornmine',
  'thornwall',
  'starcluster',
  'split',
  'barrage',
  'ashburst',
]);

/**
 * A refused shot changes nothing. Once allowed, the order matters: damage is worked out while
 * `nextShotMult` still holds its boost, and the direction is read before the manual aim is
 * cleared.
 */
export function fireBasicAttack(state: DuelState, fighter: Fighter): void {
  if (!mayFire(state, fighter)) return;
  fighter.fireCd = fighter.reload;
  fighter.ammo -= 1;
  fighter.regenDelay = REGEN_DELAY;
  fighter._baseDmg = shotDamage(state, fighter);
  const extras = fighter.nextShotBurn ? { burnOnHit: EMPOWERED_BURN } : {};
  // Firing a boosted shot uses up the boost and ends invisibility. With a multiplier of 1,
  // `invisibleT` is left alone.
  if (fighter.nextShotMult > 1) {
    fighter.nextShotMult = 1;
    fighter.invisibleT = 0;
  }
  fighter.nextShotBurn = false;

  const attack: Attack = {
    state,
    fighter,
    angle: direction(state, fighter),
    damage: fighter._baseDmg,
    extras,
  };
  // A manual aim serves one shot. Its distance is handed on in `_aimD`, where null means that the
  // player gave no aim, and the distance then goes back to 1.
  fighter._aimD = fighter._manualAim === null ? null : fighter._manualAimDist;
  fighter._manualAim = null;
  fighter._manualAimDist = 1;

  const mechanic = state.funAtk ? own(ATTACK_MECHANICS, fighter.mechanic) : undefined;
  if (mechanic) {
    const details = mechanic(attack);
    // `later` means that the attack has only begun its windup, so nothing is announced yet. A
    // mechanic that returns nothing is announced under its own name.
    if (details !== 'later') announceFire(state, fighter, attack.angle, details || { k: fighter.mechanic });
  } else {
    firePlainShape(attack);
    // `mayFire` let the shot through only with `_atk` null, so a value here means that the plain
    // shape started a phased attack, which is not announced at this point.
    if (!fighter._atk) announceFire(state, fighter, fighter.aim);
  }
}

/**
 * Requiring at least 1 ammo keeps the later subtraction from going below zero.
 */
function mayFire(state: DuelState, fighter: Fighter): boolean {
  const isBusy =
    fighter._atk !== null ||
    fighter.dashT > 0 ||
    fighter.superWindupT > 0 ||
    fighter.chargeT > 0 ||
    fighter.chargeRecT > 0;
  return (
    fighter.fireCd <= 0 && fighter.ammo >= 1 && fighter.frozenT <= 0 && !isBusy && state.t >= OPENING_HOLD
  );
}

function shotDamage(state: DuelState, fighter: Fighter): number {
  const profileFactor = state.funAtk ? fighter.atkDmgMult : 1;
  const raw =
    fighter.projDmg *
    (fighter.buff || 1) *
    fighter.nextShotMult *
    shapeDmgMult(fighter.projShape) *
    profileFactor;
  if (!state.sr2 || raw >= DITHER.below) return Math.round(raw);
  // The tick number and the fighter's index give a fraction from 0 up to 1. A raw damage of 2.4
  // becomes 3 when that fraction is at least 0.6 and 2 otherwise, so it averages out near 2.4. The
  // index keeps fighters from rounding in step, and the result is never below 1.
  const dither = (Math.round(state.t * TICK_HZ) * DITHER.perTick + fighter.idx * DITHER.perFighter) % 1;
  return Math.max(1, Math.floor(raw + dither));
}

/**
 * Bots keep the aim they have already chosen, and a manual aim beats any automatic one. Placed
 * attacks take the nearest visible foe under `atkFix`; if there is none, they fall back to
 * `autoAim` like the rest.
 */
function direction(state: DuelState, fighter: Fighter): number {
  if (fighter.isBot) return fighter.aim;
  if (fighter._manualAim !== null) return fighter._manualAim;
  const foe = state.atkFix && isPlaced(fighter) ? nearestVisibleFoe(state, fighter) : null;
  return foe ? angleTo(fighter, foe) : autoAim(state, fighter, fighter.aim);
}

function isPlaced({ mechanic, sp }: Fighter): boolean {
  return PLACEMENT_MECHANICS.has(mechanic) && (mechanic !== 'split' || splitOf(sp).lobbed);
}
