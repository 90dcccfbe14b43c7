// Mechanics that throw the fighter itself at the foe.
import { cos, sin } from '../../../core/exact-math';
import { applyKnockback, setStatus } from '../../combat/statuses';
import { DEFAULT_CHARGE_DUR, MELEE_WINDOW } from '../../constants';
import { showFx } from '../../effects/attack-fx';
import { addZone } from '../../effects/zones';
import type { AttackPhase, PhasedAttackData, PhasedShape } from '../../types';
import { pointAt } from '../../world/geometry';
import {
  type Attack,
  type FireDetails,
  flight,
  type Mechanic,
  plant,
  share,
  shoot,
  startPhasedAttack,
  tuned,
} from '../attack';

const COMBO_LENGTH = 3;
const POUNCE_ACTIVE = 0.08;

export const MELEE = {
  combo(attack) {
    const { state, fighter, angle, extras } = attack;
    // A strike within the window of the last one moves the count 1, 2, 3 and back to 1; a later
    // one starts again at 1. The old `comboLastT` has to be read here before the next line
    // replaces it.
    fighter.comboN = state.t - fighter.comboLastT <= MELEE_WINDOW ? (fighter.comboN % COMBO_LENGTH) + 1 : 1;
    fighter.comboLastT = state.t;
    fighter.lastMeleeT = state.t;
    // The third strike does not hit at once. It winds up for 0.18 seconds and carries 1.9 times
    // the damage, with aim and extras stored for the moment it lands. The first two are short
    // swipes with a small step forward.
    if (fighter.comboN === COMBO_LENGTH) {
      return windUp(
        attack,
        'combo3',
        { windup: 0.18, active: 0.05, recovery: 0.2 },
        { baseDmg: share(attack, 1.9), aim: angle, extras },
      );
    }
    shoot(attack, 0, {
      ...flight(attack, 1.15),
      r: 15,
      hitR: fighter.swipeHitR || 17,
      shape: 'swipe',
      mech: 'combo',
    });
    applyKnockback(fighter, angle, 26);
    return { k: 'combo', n: fighter.comboN };
  },

  charge,

  lavacharge(attack) {
    const { state, fighter, angle } = attack;
    const details = charge(attack);
    // The blasts lie 70, 160, 250 and 340 ahead of where the charge starts, with delays of 0.25,
    // 0.39, 0.53 and 0.67, so they go off one after another along the way. Each `t` is 0.45 longer
    // than its delay.
    for (let k = 0; k < 4; k++) {
      const timing = { delay: 0.25 + 0.14 * k, t: 0.7 + 0.14 * k };
      const blast = { r: 48, dmg: share(attack, 0.35), vt: 'fire', status: { burnT: 2 } };
      addZone(state, fighter, 'blast', { ...pointAt(fighter, angle, 70 + 90 * k), ...timing, ...blast });
    }
    return details;
  },

  // Both pounces run through `crouch` and differ only in shape and default timing.
  clawlunge: (attack) => crouch(attack, 'wolfpounce', { windup: 0.22, recovery: 0.3 }),
  pounce: (attack) => crouch(attack, 'shadowpounce', { windup: 0.25, recovery: 0.35 }),
} satisfies Record<string, Mechanic>;

/**
 * `chargeT` is set before the rest because the protection and the antler's life are counted from
 * it: they last 0.12 and 0.1 seconds longer than the charge. The direction is stored apart from
 * `aim`. While `chargeT` is above 0, `mayFire` refuses another attack.
 */
function charge(attack: Attack): FireDetails {
  const { state, fighter, angle } = attack;
  fighter.aim = angle;
  fighter.chargeDirX = cos(angle);
  fighter.chargeDirY = sin(angle);
  fighter.chargeT = fighter.chargeDur || DEFAULT_CHARGE_DUR;
  fighter.lastMeleeT = state.t;
  setStatus(fighter, { damageReductionT: fighter.chargeT + 0.12 });
  const chargeOff = 0.7 * fighter.r;
  // The antler is a shot that follows its owner, held 0.7 of the body radius in front. For a
  // radius of 20 that is 14 ahead with a hit body of 18.
  plant(attack, chargeOff, 0, {
    r: Math.round(0.9 * fighter.r),
    life: fighter.chargeT + 0.1,
    shape: 'antler',
    mech: 'charge',
    followOwner: true,
    chargeOff,
    kbDist: 115,
    noBlock: true,
  });
  return { k: 'charge' };
}

/** A pounce keeps no direction: it goes where the fighter faces when it springs. */
function crouch(attack: Attack, shape: PhasedShape, seconds: { windup: number; recovery: number }): 'later' {
  // Only windup and recovery can be tuned; the active time is added after them and stays at 0.08.
  // The damage is fixed now, before the spring.
  return windUp(
    attack,
    shape,
    { ...tuned(attack, seconds), active: POUNCE_ACTIVE },
    { baseDmg: attack.damage, extras: attack.extras },
  );
}

/**
 * Turns the fighter to the attack's angle, starts the phases and shows the windup. Its `later` has
 * to reach `fireBasicAttack` unchanged, or the attack would be announced while the fighter is
 * still winding up.
 */
function windUp(
  { state, fighter, angle }: Attack,
  shape: PhasedShape,
  seconds: Record<AttackPhase, number>,
  data: PhasedAttackData,
): 'later' {
  fighter.aim = angle;
  startPhasedAttack(fighter, shape, seconds, data);
  showFx(state, 'windup', fighter, { idx: fighter.idx, a: angle });
  return 'later';
}
