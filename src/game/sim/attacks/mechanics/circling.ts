// Mechanics whose shots come back to the fighter or circle around it.
import { setStatus } from '../../combat/statuses';
import type { ShotOptions } from '../../types';
import { type Attack, flight, type Mechanic, orbitRing, share, shoot, tuned } from '../attack';

/**
 * Burn and slow shared by the boomerangs of `boomerang`, `foxmine` and `tidepair`; `sawboomerang`
 * goes without them.
 */
const FIERY = { burnOnHit: 2, slowOnHit: 0.7 };

export const CIRCLING = {
  boomerang(attack) {
    throwBoomerang(attack, FIERY);
  },

  // Same throw as `boomerang` with a `turnMine` worth 0.8 of the damage. It is announced as
  // `boomerang`, so the two look alike in the announcement.
  foxmine(attack) {
    throwBoomerang(attack, { ...FIERY, turnMine: share(attack, 0.8) });
    return { k: 'boomerang' };
  },

  sawboomerang(attack) {
    // Every default is 0, so without tuning this is a bare boomerang that has no burn, slow, hover
    // or mark.
    const { hover, retMul, mark, bonus } = tuned(attack, { hover: 0, retMul: 0, mark: 0, bonus: 0 });
    throwBoomerang(attack, { boomHover: hover, retMul, markOnHit: mark, markBonus: bonus });
  },

  tidepair(attack) {
    const { waveSpd, dmgMul, waveR } = tuned(attack, { waveSpd: 0.5, dmgMul: 0.6, waveR: 34 });
    throwBoomerang(attack, FIERY);
    const wave = { r: 6, shape: 'wave', waveShot: true, waveMaxR: waveR, pierce: true, wetOnHit: true };
    shoot(attack, 0, {
      ...flight(attack, waveSpd, 0, attack.fighter.range + 60),
      ...wave,
      dmg: share(attack, dmgMul),
    });
  },

  halo(attack) {
    const ember = {
      dmg: share(attack, 0.5),
      life: 1.2,
      shape: 'halo',
      burnOnHit: 1,
      orbitSpeed: 6,
      haloBlast: share(attack, 0.9),
    };
    // The embers go off in turn, 0.06 seconds apart. Even a place of 4 gives 1.14, which stays
    // under their life of 1.2, so no ember expires before its `haloT`.
    orbitRing(attack, 4, 2.6 * attack.fighter.r, (place) => ({ ...ember, haloT: 0.9 + 0.06 * place }));
    shoot(attack, 0, { ...flight(attack, 0.9, 0.05), r: 8, burnOnHit: 2 });
  },

  quillring(attack) {
    const { state, fighter, angle } = attack;
    const tuning = tuned(attack, {
      n: 5,
      hold: 0.5,
      stagger: 0.07,
      radius: 2,
      launchSpd: 1.3,
      dmgMul: 0.8,
      orbitSpd: 8,
      selfSlow: 0,
    });
    // The flight is worked out before the ring because a quill's life has to cover both waiting
    // and flying. With the defaults that is 0.5 + 0.35 + 0.1 plus the flight time. Even a place of
    // 5 launches at 0.85, so the whole flight still fits.
    const launch = flight(attack, tuning.launchSpd);
    orbitRing(attack, tuning.n, fighter.r * tuning.radius, (place) => ({
      dmg: share(attack, tuning.dmgMul),
      r: 5,
      life: tuning.hold + tuning.stagger * tuning.n + launch.life + 0.1,
      shape: 'quillring',
      poison: true,
      orbitSpeed: tuning.orbitSpd,
      quillT: tuning.hold + place * tuning.stagger,
      quillSpd: launch.spd,
      quillA: angle,
    }));
    if (state.atkFix) fighter.aim = angle;
    setStatus(fighter, { slowT: tuning.selfSlow });
  },

  orbitburst(attack) {
    const { state, fighter } = attack;
    const orbs = tuned(attack, { n: 3, hold: 0.8, radius: 2.2, dmgMul: 0.6, orbitSpd: 6 });
    const children = tuned(attack, { kids: 3, childSpd: 0.8, childLife: 0.5, kidDmg: 0.7, kidR: 5 });
    // Under `atkFix` the orbs wait at most half a second, so the default 0.8 becomes 0.5. Both the
    // split time and the life follow from this value.
    const hold = state.atkFix ? Math.min(0.5, orbs.hold) : orbs.hold;
    // Life is 0.2 longer than the hold, so an orb is still there when its split is due. With a
    // damage of 20 a child deals 14, or 5 under `atkFix`, where the children share an arc of 0.9
    // around the aim.
    orbitRing(attack, orbs.n, fighter.r * orbs.radius, () => ({
      dmg: share(attack, orbs.dmgMul),
      r: 6,
      life: hold + 0.2,
      shape: fighter.starP.shape ?? 'ball',
      orbitSpeed: orbs.orbitSpd,
      splitT: hold,
      splitN: children.kids,
      splitSpd: fighter.projSpeed * children.childSpd,
      splitLife: children.childLife,
      splitR: children.kidR,
      // Aimed children all go the foe's way, so each is weaker.
      splitDmg: Math.round(attack.damage * children.kidDmg * (state.atkFix ? 0.35 : 1)),
      splitArc: state.atkFix ? 0.9 : 0,
      splitA0: attack.angle,
    }));
  },
} satisfies Record<string, Mechanic>;

/**
 * Sets up the shot for all boomerang mechanics. `options` are spread last, so a caller can
 * override any field.
 */
function throwBoomerang(attack: Attack, options: ShotOptions): void {
  const { range, projSpeed } = attack.fighter;
  const boomSpd = 1.05 * projSpeed;
  // Life allows a trip out and back at `boomSpd` plus 1.4 seconds to spare, and a hover adds its
  // own time. With range 300 and `projSpeed` 200, `boomSpd` is 210 and life is about 2.86 + 1.4 =
  // 4.26. The throw itself starts at one and a half times `boomSpd`.
  shoot(attack, 0, {
    spd: 1.5 * boomSpd,
    life: (2 * range) / boomSpd + 1.4 + (options.boomHover ?? 0),
    r: 11,
    hitR: 20,
    shape: 'boomerang',
    pierce: true,
    noBlock: true,
    boomer: true,
    boomOut: range,
    boomA: attack.angle,
    boomSpd,
    boomV: 1.5 * boomSpd,
    ...options,
  });
}
