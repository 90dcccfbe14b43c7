// The basic attack of a fighter without a mechanic: the pattern of its shot shape.
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { own } from '../../core/own';
import { DROP_MIN_REACH } from '../constants';
import { MUZZLE_GAP, newVolleyId, standingAt, startingAt } from '../shots/spawn';
import { pointAt } from '../world/geometry';
import { landingDistance } from './aiming';
import { type Attack, BOTH_SIDES, eitherSide, lob, plant, share, shoot, startPhasedAttack } from './attack';
import { PATTERNS, type PatternRow } from './plain-patterns';
import { startSeedLine } from './seed-line';

/**
 * Shapes that a pattern row cannot express. They are looked up before PATTERNS, so a name present
 * in both would fire from here.
 */
const SPECIAL_SHAPES: Readonly<Record<string, (attack: Attack) => void>> = {
  twin(attack) {
    const { fighter, angle } = attack;
    // Both shots fly parallel to the aim, 26 apart; only their starting points differ.
    for (const side of BOTH_SIDES)
      shoot(attack, 0, startingAt(pointAt(fighter, angle, fighter.r + MUZZLE_GAP, side * 13)));
  },

  root(attack) {
    plant(attack, 210, 0, { dmg: share(attack, 1.5), r: 28, life: 0.28, shape: 'root' });
  },

  stomp(attack) {
    const stompVol = newVolleyId(attack.state);
    for (let j = 0; j < 4; j++) {
      // The four stand at 45, 150, 255 and 360 along the aim and live 0.24 to 0.42 s, the farthest
      // longest, all with one volley id.
      plant(attack, 45 + 105 * j, 0, {
        dmg: share(attack, 0.75),
        r: 34,
        life: 0.24 + 0.06 * j,
        shape: 'stomp',
        stompVol,
      });
    }
  },

  // Four patches with one volley id: one ahead at 165, one at 130 on either side, turned by 0.38
  // rad, and a near one at 75.
  vine(attack) {
    const vine = { life: 0.21, shape: 'vine', stompVol: newVolleyId(attack.state) };
    for (const side of eitherSide(1)) {
      const spot = pointAt(attack.fighter, attack.angle + side * 0.38, side === 0 ? 165 : 130);
      shoot(attack, 0, { ...vine, ...standingAt(spot), dmg: share(attack, side === 0 ? 1.25 : 0.85), r: 22 });
    }
    plant(attack, 75, 0, { ...vine, dmg: share(attack, 0.85), r: 24 });
  },

  drop(attack) {
    const { state, fighter, angle } = attack;
    const { x, y } = pointAt(fighter, angle, landingDistance(state, fighter, DROP_MIN_REACH, fighter._aimD));
    const height = 150;
    const fall = 1.2 * fighter.projSpeed;
    // Falls straight down from 150 above the spot, up being negative y. With a shot speed of 500
    // the fall takes 150 / 600 = 0.25 s, to which `life` adds 0.05.
    shoot(attack, 0, {
      x0: x,
      y0: y - height,
      vx0: 0,
      vy0: fall,
      life: height / fall + 0.05,
      dmg: share(attack, 1.6),
      r: 15,
      shape: 'drop',
      splashOnDie: true,
      splashDmg: share(attack, 0.7),
      noBlock: true,
    });
  },

  spinedive(attack) {
    const turns = Array.from({ length: 8 }, (_, j) => (j / 8) * TAU);
    // The copy with angle 0 puts the eight shots at fixed headings, 45 degrees apart, whatever the
    // aim, and leaves the given attack unchanged.
    fireRow({ ...attack, angle: 0 }, { turns, r: 5, speed: 0.92, reach: 0.55, spare: 0.04, poison: true });
  },

  /** A flat lob: it rises and falls on the ground's own y axis. */
  seed(attack) {
    const speed = 0.45 * attack.fighter.projSpeed;
    // The 180 is an upward push, as y grows downwards. Gravity 420 brings the seed back level
    // after 360 / 420, about 0.86 s, inside its life of 1.1.
    const velocity = { vx0: cos(attack.angle) * speed, vy0: sin(attack.angle) * speed - 180 };
    shoot(attack, 0, {
      ...velocity,
      r: 9,
      life: 1.1,
      basicMeteor: true,
      meteGrav: 420,
      meteDmg: share(attack, 1.2),
      meterR: 38,
    });
  },

  solarorbit(attack) {
    // Nothing is fired yet: the strike of the same name in STRIKES puts the suns out after the
    // wind-up and takes the 0.72 as their life.
    startPhasedAttack(
      attack.fighter,
      'solarorbit',
      { windup: 0.22, active: 0.72, recovery: 0.18 },
      { baseDmg: share(attack, 0.65) },
    );
  },

  seedline: startSeedLine,
};

export function firePlainShape(attack: Attack): void {
  const { projShape } = attack.fighter;
  const special = own(SPECIAL_SHAPES, projShape);
  // A shape found in neither table fires as a `ball`.
  if (special) special(attack);
  else for (const row of own(PATTERNS, projShape) ?? PATTERNS.ball) fireRow(attack, row);
}

function fireRow(attack: Attack, row: PatternRow): void {
  const { turns = [0], speed = 1, reach = 1, spare = 0, damage = 1, splash, landing, ...fields } = row;
  const spd = speed * attack.fighter.projSpeed;
  // `fields` comes last, so a `life` written in the row, such as 1.8 for `meteor`, replaces the
  // computed one. Otherwise, for `heavy` with range 300 and shot speed 500, it is 300 / 210 + 0.1,
  // about 1.53 s.
  const options = {
    spd,
    life: (attack.fighter.range / spd) * reach + spare,
    dmg: share(attack, damage),
    ...(splash && { splashOnDie: true, splashDmg: share(attack, splash) }),
    ...(landing && lob(landing.rise, landing.gravity, share(attack, landing.damage), landing.r)),
    ...fields,
  };
  for (const turn of turns) shoot(attack, turn, options);
}
