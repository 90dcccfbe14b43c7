// Mechanics built on one fast, straight shot.

import { SURGE } from '../../shots/tuning';
import type { ShotOptions } from '../../types';
import { type Attack, BOTH_SIDES, flight, type Mechanic, puddle, share, shoot, tuned } from '../attack';

/**
 * Base number of jumps, to which a spark rider's `chainBonus` is added.
 */
const CHAIN_JUMPS = 2;

export const BOLTS = {
  // Fires jets while `cur` is below the needed stacks, then spends them all on one wave at 1.7
  // times the damage. Here `cur` is only read and cleared; the jets carry the `surge` tag. The
  // returned details tell the two shots apart.
  surge(attack) {
    const { fighter } = attack;
    if (fighter.cur < SURGE.stacks) {
      shoot(attack, 0, { ...jet(attack), mech: 'surge' });
      return { k: 'jet', cur: fighter.cur };
    }
    fighter.cur = 0;
    fighter.curT = 0;
    shoot(attack, 0, { ...tideWave(attack, 0.62), dmg: share(attack, 1.7), waveMaxR: 42, kbDist: 60 });
    return { k: 'wave' };
  },

  // Sends two shots along the same line: a quick jet for 0.8 of the damage and a much slower wave
  // for 0.7, which also carries the puddle. A foe in the path can therefore meet them one after
  // the other.
  riptide(attack) {
    const { waveSpd, waveDmg, waveR, pr, pt, pslow } = tuned(attack, {
      waveSpd: 0.6,
      waveDmg: 0.7,
      waveR: 38,
      pr: 65,
      pt: 2,
      pslow: 0.5,
    });
    shoot(attack, 0, { ...jet(attack), dmg: share(attack, 0.8) });
    shoot(attack, 0, {
      ...tideWave(attack, waveSpd),
      ...puddle(pr, pt, 2, pslow),
      dmg: share(attack, waveDmg),
      waveMaxR: waveR,
      kbDist: 40,
    });
  },

  chain(attack) {
    const { pzRider } = attack.fighter;
    // The rider counts only if it is of kind `spark` and has a bonus other than zero. Otherwise
    // the bolt keeps 2 jumps and `chainMult` stays undefined; with a bonus of 1 it gets 3 jumps.
    const prismatic = pzRider?.kind === 'spark' && pzRider.chainBonus ? pzRider : null;
    shoot(attack, 0, {
      ...flight(attack, 1.6, 0.04),
      r: 6,
      hitR: 11,
      shape: 'chainbolt',
      mech: 'chain',
      chainLeft: CHAIN_JUMPS + (prismatic?.chainBonus ?? 0),
      chainMult: prismatic?.chainMult,
      chainBase: attack.damage,
    });
  },

  // The flight is worked out for 2.2 times the range, which leaves path to travel after a bounce.
  talonbounce(attack) {
    shoot(attack, 0, {
      ...flight(attack, 1.5, 0, 2.2 * attack.fighter.range),
      r: 8,
      pierce: true,
      burnOnHit: 2,
      bounces: 2,
    });
    return { k: 'ricochet' };
  },

  sparkbounce(attack) {
    const { lifeMul, dmgMul, bounces } = tuned(attack, { lifeMul: 2.6, dmgMul: 0.9, bounces: 3 });
    // The life for range plus 60 is stretched by `lifeMul`, 2.6 by default, so that the shot does
    // not run out before it can use its bounces.
    const { spd, life } = flight(attack, 1.3, 0, attack.fighter.range + 60);
    shoot(attack, 0, {
      spd,
      life: life * lifeMul,
      r: 10,
      dmg: share(attack, dmgMul),
      shape: 'bounce',
      bounces,
    });
  },

  ricochet(attack) {
    // Here `life` is a time of its own and replaces the one from `flight`, so unlike `sparkbounce`
    // this shot does not live longer for a fighter with more range.
    const { spd, r, life, dmgMul, bounces } = tuned(attack, {
      spd: 1.15,
      r: 8,
      life: 2.2,
      dmgMul: 1,
      bounces: 3,
    });
    const shape = attack.fighter.starP.shape ?? 'bounce';
    shoot(attack, 0, { ...flight(attack, spd), life, r, dmg: share(attack, dmgMul), shape, bounces });
  },

  tetherlash(attack) {
    // `dps` is 0 by default, so the tether's damage over time has to come from tuning; length and
    // duration have working defaults.
    const { spd, r, dmgMul, len, t, dps } = tuned(attack, {
      spd: 1.1,
      r: 7,
      dmgMul: 0.9,
      len: 140,
      t: 2.2,
      dps: 0,
    });
    const shape = attack.fighter.starP.shape ?? 'chainbolt';
    shoot(attack, 0, {
      ...flight(attack, spd, 0.05),
      r,
      dmg: share(attack, dmgMul),
      shape,
      tetherLen: len,
      tetherT: t,
      tetherDps: dps,
    });
  },

  markshot(attack) {
    const { spd, r, dmgMul, t, bonus } = tuned(attack, { spd: 1.1, r: 6, dmgMul: 0.7, t: 4, bonus: 0.6 });
    const body = { r, hitR: attack.state.atkFix ? 11 : 0, shape: attack.fighter.starP.shape ?? 'fork' };
    shoot(attack, 0, {
      ...flight(attack, spd, 0.05),
      ...body,
      dmg: share(attack, dmgMul),
      markOnHit: t,
      markBonus: bonus,
    });
  },

  // The front lance flies to range plus 60 and the rear one, turned by half a circle, to a share
  // of the range. With a range of 300 that is 360 ahead and 210 behind. Only the rear lance has
  // its damage cut.
  rearlance(attack) {
    const { range } = attack.fighter;
    const { atkFix } = attack.state;
    const { rearReach, rearDmg } = tuned(attack, { rearReach: 0.7, rearDmg: 0.6 });
    const lance = { shape: 'pierce', pierce: true };
    shoot(attack, 0, { ...lance, ...flight(attack, 1.35, 0, range + 60), hitR: atkFix ? 11 : 0 });
    shoot(attack, Math.PI, {
      ...lance,
      ...flight(attack, 1.1, 0, rearReach * range),
      r: 6,
      hitR: atkFix ? 10 : 0,
      dmg: share(attack, rearDmg),
    });
  },

  // A straight bolt with two side branches. Each branch starts 0.28 off the aim and its curve has
  // the opposite sign, so it bends inwards: 1.4 for 0.3 seconds turns it by 0.42, which leaves it
  // heading 0.14 across the centre line.
  antlerfork(attack) {
    const { angle, branchLen, branchDmg, bend } = tuned(attack, {
      angle: 0.28,
      branchLen: 0.6,
      branchDmg: 0.45,
      bend: 1.4,
    });
    shoot(attack, 0, { ...flight(attack, 7.5, 0.03), r: 5, shape: 'bolt' });
    const branch = {
      ...flight(attack, 5, 0, attack.fighter.range * branchLen),
      r: 5,
      dmg: share(attack, branchDmg),
      shape: 'bolt',
    };
    for (const side of BOTH_SIDES)
      shoot(attack, side * angle, { ...branch, curve: -side * bend, curveT: 0.3 });
  },
} satisfies Record<string, Mechanic>;

/**
 * Base for `surge` and `riptide`. Both spread it first and add their own tag or damage after it.
 * The hit radius is twice the body radius, which makes the thin, fast shot easier to land.
 */
function jet(attack: Attack): ShotOptions {
  return { ...flight(attack, 1.7, 0.03), r: 5, hitR: 10, shape: 'jet', pierce: true };
}

/**
 * Reaches only 0.85 of the fighter's range. Damage, `waveMaxR` and knockback are not set here, so
 * each caller has to add them after the spread.
 */
function tideWave(attack: Attack, speed: number): ShotOptions {
  return {
    ...flight(attack, speed, 0.08, 0.85 * attack.fighter.range),
    r: 8,
    shape: 'tidewave',
    waveShot: true,
    pierce: true,
    wetOnHit: true,
  };
}
