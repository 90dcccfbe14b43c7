// Mechanics that put something on the ground at a distance, or drop it there.
import { DROP_MIN_REACH } from '../../constants';
import { addZone } from '../../effects/zones';
import { newVolleyId } from '../../shots/spawn';
import { BARRAGE, splitOf } from '../../shots/tuning';
import type { ZoneOptions } from '../../types';
import { clampPoint } from '../../world/bounds';
import { pointAt } from '../../world/geometry';
import { landingDistance, placementDistance } from '../aiming';
import {
  type Attack,
  BOTH_SIDES,
  eitherSide,
  flight,
  lob,
  type Mechanic,
  plant,
  puddle,
  share,
  shoot,
  tuned,
} from '../attack';

/**
 * Also the divisor that scales the path of thorns leading to the wall. Both uses need the same
 * number, or path and wall drift apart when the reach is shortened.
 */
const THORN_WALL_DISTANCE = 150;
/**
 * Seconds until the first root is armed, and what each further root adds: 0.04, 0.10 and 0.16 for
 * three roots.
 */
const ROOT_ARMING = { first: 0.04, each: 0.06 };

export const PLACED = {
  thornwall(attack) {
    const reach = placed(attack, THORN_WALL_DISTANCE);
    for (let step = 0; step < 4; step++) {
      // At full reach the path lies at 45, 100, 155 and 210, so its last patch is beyond the wall
      // at 150. A reach of 75 halves them to 22.5, 50, 77.5 and 105.
      const forward = ((45 + 55 * step) * reach) / THORN_WALL_DISTANCE;
      growThorns(attack, forward, 0, { r: 32, delay: 0.06 * step, t: 1.2, status: { slowT: 0.5 } });
    }
    // Five patches at -92, -46, 0, 46 and 92 across the aim. The delay grows from 0 in the middle
    // to 0.1 s at the ends, so the wall spreads outwards.
    for (const side of eitherSide(2)) {
      growThorns(attack, reach, 46 * side, {
        r: 30,
        delay: 0.05 * Math.abs(side),
        t: 2.2,
        status: { slowT: 0.7 },
      });
    }
  },

  icewall(attack) {
    const { dist, gap, dmgMul, r, life, slow } = tuned(attack, {
      dist: 150,
      gap: 62,
      dmgMul: 0.6,
      r: 26,
      life: 2.2,
      slow: 1.3,
    });
    const reach = placed(attack, dist);
    // The three pillars copy this object and so carry one volley id; asking for it inside the loop
    // would give each its own.
    const pillar = {
      dmg: share(attack, dmgMul),
      r,
      shape: 'stomp',
      slowOnHit: slow,
      noBlock: true,
      stompVol: newVolleyId(attack.state),
    };
    const shatter = { splitOnDie: true, splitN: 4, splitDmg: share(attack, 0.3) };
    for (const side of eitherSide(1))
      plant(attack, reach, gap * side, { ...pillar, ...shatter, life: life + 0.12 * Math.abs(side) });
  },

  // Plants roots along the aim, by default at 70, 155 and 240. These distances are used as tuned,
  // without the adjustment that `placed` makes for `thornwall` and `icewall`.
  rootline(attack) {
    const tuning = tuned(attack, {
      n: 3,
      d0: 70,
      gap: 85,
      dmgMul: 0.8,
      r: 24,
      life: 0.5,
      slow: 1.4,
      poison: 0,
      linger: 0,
    });
    const stompVol = newVolleyId(attack.state);
    for (let root = 0; root < tuning.n; root++) {
      // With `atkFix` off this is 0, and the spread below adds no arming fields. With it on, the
      // wait is also added to `life`, so a later root loses no standing time to it: by default the
      // third has armT 0.16 and life 0.5 + 0.12 + 0.16 = 0.78.
      const armT = attack.state.atkFix ? ROOT_ARMING.first + ROOT_ARMING.each * root : 0;
      plant(attack, tuning.d0 + tuning.gap * root, 0, {
        ...(armT > 0 && { armT, arm0: armT, rootA: attack.angle, rootI: root }),
        dmg: share(attack, tuning.dmgMul),
        r: tuning.r,
        life: tuning.life + 0.06 * root + armT,
        shape: 'rootline',
        slowOnHit: tuning.slow,
        poison: tuning.poison > 0,
        pierce: tuning.linger > 0,
        noBlock: true,
        stompVol,
      });
    }
  },

  wallline(attack) {
    const { n, dist, gap, r, life, dmgMul, slow } = tuned(attack, {
      n: 5,
      dist: 170,
      gap: 34,
      r: 14,
      life: 3,
      dmgMul: 0.5,
      slow: 0.8,
    });
    const shape = attack.fighter.starP.shape ?? 'thornmine';
    const post = { r, life, dmg: share(attack, dmgMul), shape, pierce: true, slowOnHit: slow, noBlock: true };
    // Centres the row on the aim for odd and even counts: five posts stand at -68, -34, 0, 34 and
    // 68, four would stand at -51, -17, 17 and 51.
    for (let i = 0; i < n; i++) plant(attack, dist, (i - (n - 1) / 2) * gap, post);
  },

  thornmine(attack) {
    const tuning = tuned(attack, {
      dist: 150,
      gap: 70,
      dmgMul: 1.3,
      r: 18,
      life: 4,
      wireDmg: 0.5,
      wireSlow: 0.8,
    });
    const reach = placed(attack, tuning.dist);
    const mine = {
      dmg: share(attack, tuning.dmgMul),
      r: tuning.r,
      life: tuning.life,
      shape: 'thornmine',
      poison: true,
      noBlock: true,
    };
    const [first, second] = BOTH_SIDES.map((side) => plant(attack, reach, tuning.gap * side, mine));
    // The wire needs the second mine's id, which exists only once both are planted. Just the first
    // mine carries it, so the pair has one wire.
    first.wireTo = second.id;
    first.wireDmg = share(attack, tuning.wireDmg);
    first.wireSlow = tuning.wireSlow;
  },

  split(attack) {
    const kind = splitOf(attack.fighter.sp);
    const shell = {
      r: 14,
      splitOnDie: true,
      splitN: kind.count,
      splitSpread: kind.spread,
      splitDmg: share(attack, kind.damage),
      splitBurn: kind.burn,
      splitPool: kind.pool,
    };
    if (!kind.lobbed) {
      shoot(attack, 0, { ...shell, ...flight(attack, 0.42, 0.1), dmg: share(attack, 1.4) });
      return;
    }
    // Rise 320 against gravity 560 brings the shell back to its starting height after 2 × 320 /
    // 560, about 1.14 s. The same quotient goes to `lobSpeed` below and must change together with
    // this arc.
    const arc = lob(320, 560, share(attack, 1.3), 52);
    shoot(attack, 0, {
      ...shell,
      ...arc,
      spd: lobSpeed(attack, 0.52, 640 / 560),
      life: 1.6,
      burnOnHit: 3,
      airOnly: attack.state.atkFix,
    });
  },

  starcluster(attack) {
    const { spread, dmgMul, r } = tuned(attack, { spread: 0.22, dmgMul: 0.5, r: 54 });
    const arc = lob(300, 640, Math.round(1.6 * attack.damage * dmgMul), r);
    const meteor = {
      ...arc,
      spd: lobSpeed(attack, 0.55 * 1.12, 600 / 640),
      r: 11,
      life: 1.8,
      shape: 'meteor',
      airOnly: attack.state.atkFix,
    };
    // Only the middle meteor leaves a puddle; for the others, spreading `false` adds nothing.
    for (const side of eitherSide(1))
      shoot(attack, side * spread, { ...meteor, ...(side === 0 && puddle(60, 2, 4, 0.5)) });
  },

  barrage(attack) {
    const { state, fighter, angle } = attack;
    const first = landingDistance(state, fighter, DROP_MIN_REACH, fighter._aimD);
    const fall = 1.2 * fighter.projSpeed;
    for (let drop = 0; drop < BARRAGE.drops; drop++) {
      const { x, y } = pointAt(fighter, angle, first + BARRAGE.gap * drop);
      // Each further drop starts 110 higher and falls at the same speed, so they land one after
      // another. With a shot speed of 500 the fall is 600, and the heights 150, 260 and 370 take
      // 0.25, 0.43 and 0.62 s.
      const height = 150 + 110 * drop;
      const falling = { x0: x, y0: y - height, vx0: 0, vy0: fall, life: height / fall, noBlock: true };
      const landing = {
        landOnly: true,
        lx: x,
        ly: y,
        meterR: BARRAGE.r,
        meteDmg: share(attack, BARRAGE.damage),
      };
      shoot(attack, 0, {
        ...falling,
        ...landing,
        ...puddle(BARRAGE.r, 2.4, 0, 0.45),
        dmg: share(attack, 0.9),
        r: 15,
        shape: 'drop',
      });
    }
  },
} satisfies Record<string, Mechanic>;

function placed({ state, fighter }: Attack, full: number): number {
  return placementDistance(state, fighter, full);
}

/** A lob is always in the air equally long, so a nearer one flies slower. */
function lobSpeed(attack: Attack, speed: number, airTime: number): number {
  const full = speed * attack.fighter.projSpeed;
  // Comes to the placed distance over the air time. With speed 0.52, shot speed 500 and 1.14 s,
  // the full flight is about 297 at 260 a second; half that distance gives 130. The shot speed
  // must be above zero, as the full distance is a divisor.
  return full * (placed(attack, full * airTime) / (full * airTime));
}

function growThorns(attack: Attack, forward: number, sideways: number, options: ZoneOptions): void {
  const { state, fighter, angle } = attack;
  const spot = clampPoint(state, pointAt(fighter, angle, forward, sideways));
  // `dps` and `chargesSuper` stand after the spread, so a caller's options cannot replace them.
  addZone(state, fighter, 'field', { ...spot, ...options, dps: share(attack, 0.8), chargesSuper: state.sr2 });
}
