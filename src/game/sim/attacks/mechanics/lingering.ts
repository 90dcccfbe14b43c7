// Mechanics whose one slow shot stays, or leaves something behind.

import { puddleOf } from '../../shots/tuning';
import { placementDistance } from '../aiming';
import { flight, type Mechanic, plant, puddle, share, shoot, tuned } from '../attack';

export const LINGERING = {
  // Everything about the shot and its puddle comes from the species' entry. One flag, `venomous`,
  // sets dust, poison and puddle poison together, so they cannot differ. `splashDmg` is passed
  // even when `splash` is off.
  puddle(attack) {
    const kind = puddleOf(attack.fighter.sp);
    shoot(attack, 0, {
      ...flight(attack, kind.speed, 0.1),
      ...puddle(kind.puddleR, kind.t, kind.dps, kind.slow),
      r: kind.r,
      splashOnDie: kind.splash,
      splashDmg: share(attack, 0.5),
      dustShot: kind.venomous,
      poison: kind.venomous,
      puddlePoison: kind.venomous,
      puddleBlast: share(attack, kind.blast),
      puddlePull: kind.pull,
    });
  },

  // The cloud pierces, so one foe does not stop it, and its puddle has a default radius of 85
  // against 13 for the shot itself.
  inkcloud(attack) {
    const { spd, slow, pr, pt, pslow } = tuned(attack, { spd: 0.48, slow: 1.5, pr: 85, pt: 3, pslow: 0.8 });
    const ink = { r: 13, shape: 'ink', inkShot: true, pierce: true, slowOnHit: slow };
    shoot(attack, 0, {
      ...flight(attack, spd, 0.08, attack.fighter.range + 60),
      ...ink,
      ...puddle(pr, pt, 5, pslow),
    });
  },

  // The mine itself deals half the damage; each spore is worth 0.7 by default. `ringA0` starts the
  // ring of spores at the aim under `atkFix` and is null otherwise.
  sporemine(attack) {
    const tuning = tuned(attack, { spd: 0.7, life: 4, decel: 1.8, n: 4, childDmg: 0.7, childLife: 1.4 });
    shoot(attack, 0, {
      spd: attack.fighter.projSpeed * tuning.spd,
      life: tuning.life,
      decel: tuning.decel,
      r: 10,
      dmg: share(attack, 0.5),
      shape: 'sporemine',
      poison: true,
      noBlock: true,
      ringA0: attack.state.atkFix ? attack.angle : null,
      mech: 'spore',
      sporeN: tuning.n,
      sporeDmg: share(attack, tuning.childDmg),
      sporeLife: tuning.childLife,
    });
  },

  crystalmine(attack) {
    const { life, decel } = tuned(attack, { life: 3, decel: 2 });
    const spd = 1.4 * attack.fighter.projSpeed;
    // Under `atkFix` braking follows from speed and range, and the tuned `decel` is ignored. With
    // `projSpeed` 200 and range 350 the speed is 280 and `decel` is 0.8 instead of 2, so a fighter
    // with more range has a mine that brakes more gently and gets further.
    shoot(attack, 0, {
      spd,
      life,
      decel: attack.state.atkFix ? spd / attack.fighter.range : decel,
      dmg: share(attack, 0.8),
      shape: 'icebolt',
      splitOnDie: true,
      splitN: 5,
      splitDmg: share(attack, 0.4),
    });
  },

  // Most of the harm comes at the end: touching the well deals 0.6 of the damage by default, its
  // collapse 1.4, paid out as the splash when it dies.
  gravwell(attack) {
    const { spd, life, dmgMul, collapse, decel } = tuned(attack, {
      spd: 0.55,
      life: 2.6,
      dmgMul: 0.6,
      collapse: 1.4,
      decel: 1.2,
    });
    const well = { spd: attack.fighter.projSpeed * spd, life, decel, r: 10, voidRift: true, pierce: true };
    shoot(attack, 0, {
      ...well,
      dmg: share(attack, dmgMul),
      splashOnDie: true,
      splashDmg: share(attack, collapse),
    });
  },

  ashburst(attack) {
    const { state, fighter } = attack;
    const tuning = tuned(attack, {
      delay: 0.55,
      n: 6,
      childSpd: 0.9,
      childLife: 1.8,
      dmgMul: 0.6,
      childDecel: 2.2,
    });
    const spd = 0.62 * fighter.projSpeed;
    // Turns the distance to the chosen spot into a flight time, so that the shot bursts there.
    // `spd * delay` is the distance of the usual fuse. With a `projSpeed` of 200 the speed is 124,
    // the usual distance 68.2, and a spot 186 away gives a fuse of 1.5.
    const fuse = state.atkFix ? placementDistance(state, fighter, spd * tuning.delay) / spd : tuning.delay;
    // Life runs 0.05 past the fuse, so the burst is due before the shot expires. The children get
    // their own speed from `projSpeed`, not from the slower carrier.
    shoot(attack, 0, {
      spd,
      life: fuse + 0.05,
      dmg: share(attack, 0.5),
      dustShot: true,
      poison: true,
      splitT: fuse,
      splitN: tuning.n,
      ringA0: state.atkFix ? attack.angle : null,
      splitSpd: fighter.projSpeed * tuning.childSpd,
      splitLife: tuning.childLife,
      splitDmg: share(attack, tuning.dmgMul),
      splitDecel: tuning.childDecel,
      splitPierce: true,
    });
  },

  // A planted shield instead of a flying shot. `reflectR` is the same number as `r`, so tuning the
  // radius changes the body and the reflecting area together.
  reflector(attack) {
    const { dist, r, life, dmgMul } = tuned(attack, { dist: 60, r: 30, life: 0.9, dmgMul: 0.25 });
    const shape = attack.fighter.starP.shape ?? 'shockring';
    plant(attack, dist, 0, {
      r,
      life,
      dmg: share(attack, dmgMul),
      shape,
      pierce: true,
      noBlock: true,
      reflectR: r,
    });
  },
} satisfies Record<string, Mechanic>;
