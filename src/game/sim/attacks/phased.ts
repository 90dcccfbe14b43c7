// Attacks that take time: a wind-up, the strike, a recovery. The fighter fires nothing else meanwhile.
import { applyKnockback, setStatus } from '../combat/statuses';
import { newHitLog } from '../shots/spawn';
import { BODY_UNIT } from '../shots/tuning';
import type { DuelState, Fighter, PhasedAttack, PhasedAttackData, PhasedShape } from '../types';
import { type Attack, announceFire, eitherSide, flight, orbiter, plant, share, shoot, tuned } from './attack';
import { lashToSeed, plantSeed } from './seed-line';

/** The suns' sizes are in body units. */
const SUNS = { offset: 0.4363, speed: 6.06, circle: 1.55, r: 0.16 };
/**
 * Added to the recovery's length to give the slow that `leap` sets. That slow starts with the
 * strike, ahead of the active phase.
 */
const SLOW_BEYOND_RECOVERY = 0.1;

/**
 * A strike is called once, as the wind-up ends. It may call its attack off by clearing
 * `fighter._atk`, as `lashToSeed` does; the tick does nothing after the call that would bring it
 * back.
 */
const STRIKES: Record<PhasedShape, (attack: Attack, data: PhasedAttackData, timing: PhasedAttack) => void> = {
  seedstrike: plantSeed,
  thornline: lashToSeed,

  combo3(attack) {
    const swipe = flight(attack, 0.95, 0, 1.1 * attack.fighter.range);
    shoot(attack, 0, { ...swipe, r: 26, hitR: 30, shape: 'swipe3', mech: 'combo3', kbDist: 120 });
    // Pushes the attacker itself 48 along its aim, a step into the blow.
    applyKnockback(attack.fighter, attack.angle, 48);
    announceFire(attack.state, attack.fighter, attack.angle, { k: 'combo', n: 3 });
  },

  solarorbit(attack, _data, { activeDur }) {
    const unit = BODY_UNIT * attack.fighter.r;
    const sun = { dmg: attack.damage, r: SUNS.r * unit, life: activeDur, shape: 'solarorbit', pierce: true };
    // Made once, outside the loop, so that both suns share the same log; two logs would keep their
    // hits apart.
    const sharedHitLog = newHitLog(attack.state);
    // The suns start on opposite sides of the aim and circle in opposite directions. `activeDur`
    // as their life ends them with the active phase.
    for (const orbitDir of [1, -1]) {
      orbiter(attack, orbitDir * SUNS.offset, SUNS.circle * unit, {
        ...sun,
        orbitDir,
        orbitSpeed: SUNS.speed,
        sharedHitLog,
      });
    }
    announceFire(attack.state, attack.fighter, attack.angle);
  },

  wolfpounce(attack, _data, timing) {
    const { fan, dmgMul, lunge } = tuned(attack, { fan: 0.36, dmgMul: 0.9, lunge: 90 });
    const claw = {
      ...flight(attack, 0.82, 0, attack.fighter.range * 0.5),
      r: 12,
      dmg: share(attack, dmgMul),
    };
    for (const side of eitherSide(1))
      shoot(attack, side * fan, { ...claw, shape: 'clawslash', poison: true });
    leap(attack, lunge, timing, 'clawlunge');
  },

  shadowpounce(attack, _data, timing) {
    const tuning = tuned(attack, { poolR: 30, poolLife: 1.6, slow: 1.2, lunge: 140, clawR: 20, dmgMul: 1.4 });
    const pool = { dmg: share(attack, 0.3), r: tuning.poolR, life: tuning.poolLife, slowOnHit: tuning.slow };
    // Planted before the leap, at distance 0, so the pool lies where the fighter jumps off.
    plant(attack, 0, 0, { ...pool, shape: 'shadowpool', pierce: true, noBlock: true });
    const claw = {
      spd: 0.9 * attack.fighter.projSpeed,
      r: tuning.clawR,
      life: 0.32,
      dmg: share(attack, tuning.dmgMul),
    };
    shoot(attack, 0, { ...claw, shape: 'pounceclaw', pierce: true });
    leap(attack, tuning.lunge, timing, 'pounce');
  },
};

/** At most one change of phase in a step. */
export function tickPhasedAttack(state: DuelState, fighter: Fighter, dt: number): void {
  const running = fighter._atk;
  if (!running) return;
  running.t += dt;
  if (running.t < phaseLength(running)) return;
  // Time past the end of a phase is dropped, not carried on: a wind-up of 0.12 in steps of 0.05
  // ends at 0.15, and the active phase still starts from 0.
  running.t = 0;
  if (running.phase === 'windup') {
    running.phase = 'active';
    const { data } = running;
    // The damage was stored when the attack began, but without a stored aim the strike goes where
    // the fighter aims now. `??` lets a stored aim of 0 count.
    const attack = {
      state,
      fighter,
      angle: data.aim ?? fighter.aim,
      damage: data.baseDmg,
      extras: data.extras ?? {},
    };
    STRIKES[running.shape](attack, data, running);
  } else if (running.phase === 'active') {
    running.phase = 'recovery';
  } else {
    fighter._atk = null;
  }
}

export function phaseLength({ phase, windupDur, activeDur, recoveryDur }: PhasedAttack): number {
  if (phase === 'windup') return windupDur;
  return phase === 'active' ? activeDur : recoveryDur;
}

function leap(
  { state, fighter, angle }: Attack,
  reach: number,
  { recoveryDur }: PhasedAttack,
  k: string,
): void {
  applyKnockback(fighter, angle, reach);
  setStatus(fighter, { slowT: recoveryDur + SLOW_BEYOND_RECOVERY });
  announceFire(state, fighter, angle, { k });
}
