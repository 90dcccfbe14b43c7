// Mechanics that send several shots out at once, some of them curving back together.
import { TAU } from '../../../core/numbers';
import { applyKnockback, setStatus } from '../../combat/statuses';
import {
  type Attack,
  BOTH_SIDES,
  eitherSide,
  flight,
  type Mechanic,
  puddle,
  share,
  shoot,
  tuned,
} from '../attack';

/**
 * Indexed by side + 1, so sides -1, 0 and 1 get 3.5, 3 and 2.5. A `starP.spds` that replaces it
 * needs three entries as well.
 */
const GALLOP_SPEEDS = [3.5, 3, 2.5];
/**
 * Angle between neighbouring howls; the echoes use half steps of it to fly through the gaps.
 */
const HOWL_STEP = 0.22;

export const FANS = {
  shotgun(attack) {
    const { fighter } = attack;
    // The number goes up and the hit record is emptied before any pellet leaves, so all pellets of
    // this shot carry the same new number and start with no hits counted.
    fighter.volleyN++;
    fighter.volleyHits = {};
    const { spd, life } = flight(attack, 1.35);
    for (const side of eitherSide(2)) {
      // Outer pellets are slower but live equally long, so they fall short of the middle one: at
      // side 2 the speed factor is 1 - 0.08 = 0.92, and so is the distance covered.
      const pellet = {
        spd: spd * (1 - 0.04 * Math.abs(side)),
        life,
        r: 6,
        shape: 'pellet',
        falloff: true,
        noKb: true,
      };
      shoot(attack, side * 0.13, { ...pellet, mech: 'shotgun', volley: fighter.volleyN });
    }
  },

  gallop(attack) {
    const { r, dmgMul, lunge } = tuned(attack, { r: 6, dmgMul: 0.6, lunge: 36 });
    const speeds = attack.fighter.starP.spds ?? GALLOP_SPEEDS;
    for (const side of eitherSide(1)) {
      shoot(attack, side * 0.05, {
        ...flight(attack, speeds[side + 1], 0.03),
        r,
        dmg: share(attack, dmgMul),
        shape: 'surge',
      });
    }
    // The push is on the fighter itself and along the aim, which makes it a lunge forward with the
    // shots.
    applyKnockback(attack.fighter, attack.angle, lunge);
  },

  pressure(attack) {
    const { step, dmgMul, recoil } = tuned(attack, { step: 0.07, dmgMul: 0.75, recoil: 50 });
    for (const side of eitherSide(2)) {
      shoot(attack, side * step, {
        ...flight(attack, 1.1 - 0.06 * Math.abs(side), 0.06),
        r: 8,
        dmg: share(attack, dmgMul),
        shape: 'torrent',
      });
    }
    // Adding half a circle turns the same kind of push into recoil, away from the aim.
    applyKnockback(attack.fighter, attack.angle + Math.PI, recoil);
  },

  shockring(attack) {
    const { dmgMul, selfSlow } = tuned(attack, { dmgMul: 0.9, selfSlow: 0.5 });
    // Six shots a sixth of a circle apart. The first has no offset, so one of them goes along the
    // aim.
    for (let k = 0; k < 6; k++) {
      shoot(attack, (k / 6) * TAU, {
        ...farFlight(attack, 1.6),
        r: 9,
        dmg: share(attack, dmgMul),
        shape: 'thunder',
        slowOnHit: 1.5,
      });
    }
    setStatus(attack.fighter, { slowT: selfSlow });
  },

  // The life for the lengthened flight is multiplied by 2.2 by default, as the claws need time
  // left over after bouncing.
  ricochetclaw(attack) {
    const { lifeMul, dmgMul, bounces } = tuned(attack, { lifeMul: 2.2, dmgMul: 0.85, bounces: 2 });
    const { spd, life } = farFlight(attack, 2.1);
    const claw = { spd, life: life * lifeMul, r: 4, hitR: attack.state.atkFix ? 9 : 0, shape: 'frostclaw' };
    for (const side of eitherSide(1))
      shoot(attack, side * 0.28, { ...claw, dmg: share(attack, dmgMul), bounces });
  },

  // Each of the darts carries the mark and the full burst of 2.2 times the damage by default, so
  // the burst is not divided among them.
  venomlink(attack) {
    const { slow, mark, burst } = tuned(attack, { slow: 0.8, mark: 3, burst: 2.2 });
    const dart = {
      ...flight(attack, 1.38, 0.05),
      r: 4,
      hitR: attack.state.atkFix ? 8 : undefined,
      poison: true,
      slowOnHit: slow,
    };
    for (const side of eitherSide(1))
      shoot(attack, side * 0.09, {
        ...dart,
        mech: 'venom',
        venomMark: mark,
        venomBurst: share(attack, burst),
      });
  },

  howlecho(attack) {
    const { n, pr, pt, pslow, echoSpd, echoDmg } = tuned(attack, {
      n: 2,
      pr: 70,
      pt: 2.5,
      pslow: 0.6,
      echoSpd: 0.7,
      echoDmg: 0.45,
    });
    // Only the middle howl carries a puddle; for the others the condition is false and the spread
    // adds nothing.
    for (const side of eitherSide(n)) {
      shoot(attack, side * HOWL_STEP, {
        ...farFlight(attack, 1.18),
        r: 5,
        shape: 'howl',
        ...(side === 0 && puddle(pr, pt, 3, pslow)),
      });
    }
    // Echoes fill the gaps between the howls, one fewer than there are howls. With n = 2 the howls
    // fly at 0, ±0.22 and ±0.44, and the echoes at ±0.11 and ±0.33. Their speed is 0.7 of a howl's
    // by default, so they arrive as a second wave.
    for (let gap = -n; gap < n; gap++) {
      shoot(attack, (gap + 0.5) * HOWL_STEP, {
        ...farFlight(attack, 1.18 * echoSpd),
        r: 5,
        shape: 'howl',
        dmg: share(attack, echoDmg),
      });
    }
  },

  // All three bubbles splash when they die, but just the middle one leaves a puddle, which poisons
  // and has a slow of 0. The outer two are slightly slower, 0.45 against 0.5, so the middle one
  // leads.
  bubbletrio(attack) {
    const { step, dmgMul, pr, pt } = tuned(attack, { step: 0.3, dmgMul: 0.55, pr: 55, pt: 2.5 });
    for (const side of eitherSide(1)) {
      shoot(attack, side * step, {
        ...flight(attack, 0.5 - 0.05 * Math.abs(side), 0.1),
        ...(side === 0 && { ...puddle(pr, pt, 4, 0), puddlePoison: true }),
        r: 10,
        dmg: share(attack, dmgMul),
        shape: 'swampshot',
        dustShot: true,
        poison: true,
        splashOnDie: true,
        splashDmg: share(attack, 0.3),
      });
    }
  },

  // The feathers spread evenly over `spread` and brake as they fly. The fixed `life` comes after
  // the flight values and so replaces the one worked out from the range.
  featherfield(attack) {
    const { n, spread, life, dmgMul, decel } = tuned(attack, {
      n: 5,
      spread: 0.7,
      life: 2.4,
      dmgMul: 0.8,
      decel: 0.9,
    });
    const feather = {
      ...flight(attack, 1.1),
      life,
      r: 6,
      dmg: share(attack, dmgMul),
      shape: 'wingblade',
      poison: true,
      pierce: true,
    };
    const bounces = attack.fighter.starP.bounces ?? 2;
    for (let i = 0; i < n; i++) {
      // With n = 5 and a spread of 0.7 the angles run from -0.35 to 0.35 in steps of 0.175. A
      // single feather goes straight ahead, which also avoids dividing zero by zero. Odd and even
      // feathers brake by 1.035 and 0.765, so they come to rest in two rows.
      shoot(attack, n > 1 ? (i / (n - 1) - 0.5) * spread : 0, {
        ...feather,
        bounces,
        decel: decel * (0.85 + 0.3 * (i % 2)),
      });
    }
  },

  gustfan(attack) {
    const { ang, crossAt } = tuned(attack, { ang: 0.4, crossAt: 0.55 });
    const blade = { shape: 'windblade', slowOnHit: 1.5 };
    shoot(attack, 0, { ...blade, ...farFlight(attack, 1.25), r: 11 });
    const wing = farFlight(attack, 0.9);
    // The wings finish turning after this part of their life. Each turns by twice its starting
    // angle, from 0.4 on one side to 0.4 the other way, which brings both back to the centre line
    // at about that moment. Shortening `curveT` moves the crossing closer.
    const curveT = crossAt * wing.life;
    for (const side of BOTH_SIDES) {
      shoot(attack, side * ang, {
        ...blade,
        ...wing,
        r: 9,
        dmg: share(attack, 0.6),
        curve: -side * ((2 * ang) / curveT),
        curveT,
      });
    }
  },

  swoop(attack) {
    const tuning = tuned(attack, {
      off: 0.2,
      dmgMul: 0.9,
      curveT: 0.4,
      curve: 2.2,
      splitAt: 0.4,
      n: 3,
      arc: 0.9,
      childMul: 0.55,
    });
    const feather = flight(attack, 1.15, 0.15);
    for (const side of BOTH_SIDES) {
      // Under `atkFix` the curve turns a feather by twice its offset, 0.4 in all, so the pair
      // meets on the aim line. Otherwise 2.2 for 0.4 seconds turns it by 0.88, far past the
      // centre. By default the split comes just as the bend ends, and the children's arc leans
      // only 0.04 to the feather's own side.
      shoot(attack, side * tuning.off, {
        ...feather,
        r: 5,
        dmg: share(attack, tuning.dmgMul),
        shape: 'feather',
        poison: true,
        curve: -side * (attack.state.atkFix ? (2 * tuning.off) / tuning.curveT : tuning.curve),
        curveT: tuning.curveT,
        splitT: tuning.splitAt,
        splitN: tuning.n,
        splitArc: tuning.arc,
        splitA0: attack.angle + 0.2 * side * tuning.off,
        splitSpd: feather.spd,
        splitLife: 0.5,
        splitDmg: share(attack, tuning.childMul),
        splitR: 4,
        splitPoison: true,
        splitBurn: 0,
        splitShape: 'feather',
      });
    }
  },

  veilcurtain(attack) {
    const { atkFix } = attack.state;
    const tuning = tuned(attack, {
      spd: 0.65,
      spread: 0.3,
      mergeAt: 0.5,
      dmgMul: 0.6,
      bloomLife: 2,
      bloomDmg: 1.1,
      bloomR: 34,
    });
    // Under `atkFix` the veils meet no earlier than 0.72 of the range, even if tuning asks for
    // less.
    const mergeAt = atkFix ? Math.max(0.72, tuning.mergeAt) : tuning.mergeAt;
    const { spd, life: untilMerge } = flight(attack, tuning.spd, 0, mergeAt * attack.fighter.range);
    for (const side of eitherSide(1)) {
      // A factor of 2 turns an outer veil from 0.3 on one side to 0.3 the other way, so it is back
      // at the centre when the bloom comes; a factor of 1 only makes it parallel to the aim. The
      // middle veil has no curve and is the only one to bloom. The extra 0.1 of life keeps the
      // veil alive until its split, and turning stops just before that.
      shoot(attack, side * tuning.spread, {
        spd,
        life: untilMerge + 0.1,
        dmg: share(attack, tuning.dmgMul),
        shape: 'veil',
        burnOnHit: 1,
        pierce: true,
        curve: (-side * (atkFix ? 2 : 1) * tuning.spread) / untilMerge,
        curveT: 0.99 * untilMerge,
        splitT: untilMerge,
        splitN: side === 0 ? 1 : 0,
        splitLife: tuning.bloomLife,
        splitDmg: share(attack, tuning.bloomDmg),
        splitR: tuning.bloomR,
        splitShape: 'veilbloom',
        splitPierce: true,
      });
    }
  },

  crosslance(attack) {
    const tuning = tuned(attack, {
      ang: 0.3,
      crossAt: 0.5,
      dmgMul: 1,
      nodeLife: 1.2,
      nodeDmg: 0.9,
      nodeR: 30,
    });
    // Time until the lances cross. It sets the curve, the end of the turning and the birth of the
    // node, so these three have to share one value to happen at the same place.
    const untilCross = flight(attack, 1.6, 0, tuning.crossAt * attack.fighter.range).life;
    const node = {
      splitT: untilCross,
      splitN: 1,
      splitKeep: true,
      splitLife: tuning.nodeLife,
      splitDmg: share(attack, tuning.nodeDmg),
      splitR: tuning.nodeR,
      splitBurn: 0,
      splitShape: 'voidnode',
      splitRift: true,
      splitPierce: true,
    };
    for (const side of BOTH_SIDES) {
      // Both lances meet at the crossing, but only the one on the negative side carries the node,
      // or there would be two on one spot. `splitKeep` goes with it, as the lance is meant to fly
      // on. Under `atkFix` both get the aim as the angle to end their curve on.
      shoot(attack, side * tuning.ang, {
        ...flight(attack, 1.6, 0.05),
        ...(side < 0 && node),
        dmg: share(attack, tuning.dmgMul),
        shape: 'voidlance',
        pierce: true,
        curve: -side * ((2 * tuning.ang) / untilCross),
        curveT: untilCross,
        curveEndA: attack.state.atkFix ? attack.angle : null,
      });
    }
  },
} satisfies Record<string, Mechanic>;

/** Wide shots fly a little past the fighter's range. */
function farFlight(attack: Attack, speed: number): { spd: number; life: number } {
  return flight(attack, speed, 0, attack.fighter.range + 60);
}
