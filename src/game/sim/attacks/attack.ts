// One basic attack on its way out, and the words in which shapes and mechanics describe their shots.
import { TAU } from '../../core/numbers';
import { own } from '../../core/own';
import { mapValues } from '../../core/records';
import { newHitLog, spawn, standingAt } from '../shots/spawn';
import type {
  AttackPhase,
  DuelState,
  EventFields,
  Fighter,
  PhasedAttackData,
  PhasedShape,
  Projectile,
  ShotExtras,
  ShotOptions,
} from '../types';
import { pointAt } from '../world/geometry';

export interface Attack {
  state: DuelState;
  fighter: Fighter;
  angle: number;
  /** After buffs and profile; what a shot deals unless it says otherwise. */
  damage: number;
  extras: ShotExtras;
}

export type FireDetails = Pick<EventFields['fire'], 'k' | 'n' | 'cur'>;

/** May answer what its fire event says in place of its own name, or that the event comes later. */
// biome-ignore lint/suspicious/noConfusingVoidType: most mechanics have nothing to say
export type Mechanic = (attack: Attack) => FireDetails | 'later' | void;

/** One shot, `turn` radians off the attack's direction. */
export function shoot(
  { state, fighter, angle, damage, extras }: Attack,
  turn: number,
  options: ShotOptions,
): Projectile {
  return spawn(state, fighter, angle + turn, { dmg: damage, ...options, ...extras });
}

/** A shot that stands still, ahead of the fighter. */
export function plant(attack: Attack, forward: number, sideways: number, options: ShotOptions): Projectile {
  return shoot(attack, 0, {
    ...standingAt(pointAt(attack.fighter, attack.angle, forward, sideways)),
    ...options,
  });
}

/** Speed, as a multiple of the fighter's, and the life it takes to fly `reach`. */
export function flight(
  { fighter }: Attack,
  speed: number,
  spareLife = 0,
  reach = fighter.range,
): { spd: number; life: number } {
  const spd = speed * fighter.projSpeed;
  return { spd, life: reach / spd + spareLife };
}

export function share({ damage }: Attack, factor: number): number {
  return Math.round(damage * factor);
}

/** -n..n */
export function eitherSide(n: number): number[] {
  return Array.from({ length: 2 * n + 1 }, (_, i) => i - n);
}

export const BOTH_SIDES = [-1, 1] as const;

/** The species' own value for each key where it has one, else the default. */
export function tuned<Key extends string>(
  { fighter }: Attack,
  defaults: Record<Key, number>,
): Record<Key, number> {
  return mapValues(defaults, (fallback, key) => {
    const value = own(fighter.starP, key);
    return typeof value === 'number' && value !== 0 ? value : fallback;
  });
}

export function puddle(r: number, t: number, dps: number, slow: number): ShotOptions {
  return { puddleOnDie: true, puddleR: r, puddleT: t, puddleDps: dps, puddleSlow: slow };
}

/** A shot that rises, falls, and hurts where it lands. */
export function lob(rise: number, gravity: number, meteDmg: number, meterR: number): ShotOptions {
  return { basicMeteor: true, useHeightArc: true, meteVH: rise, meteGrav: gravity, meteDmg, meterR };
}

/** A shot on its circle around the fighter, `turn` off the attack's direction. */
export function orbiter(attack: Attack, turn: number, orbitRadius: number, options: ShotOptions): void {
  const { fighter } = attack;
  const orbitAngle = attack.angle + turn;
  shoot(attack, turn, {
    ...standingAt(pointAt(fighter, orbitAngle, orbitRadius)),
    orbitShot: true,
    orbitAngle,
    orbitRadius,
    orbitDir: 1,
    orbitCx: fighter.x,
    orbitCy: fighter.y,
    orbitBaseDmg: options.dmg,
    ...options,
  });
}

/** Evenly spread, and sharing one log of their hits. */
export function orbitRing(
  attack: Attack,
  count: number,
  radius: number,
  optionsOf: (place: number) => ShotOptions,
): void {
  const sharedHitLog = newHitLog(attack.state);
  for (let place = 0; place < count; place++)
    orbiter(attack, (place / count) * TAU, radius, { ...optionsOf(place), sharedHitLog });
}

export function startPhasedAttack(
  fighter: Fighter,
  shape: PhasedShape,
  seconds: Record<AttackPhase, number>,
  data: PhasedAttackData,
): void {
  fighter._atk = {
    shape,
    phase: 'windup',
    t: 0,
    windupDur: seconds.windup,
    activeDur: seconds.active,
    recoveryDur: seconds.recovery,
    data,
  };
}

export function announceFire(
  state: DuelState,
  { idx, x, y }: Fighter,
  a: number,
  details?: FireDetails,
): void {
  state.events.push({ type: 'fire', idx, x, y, a, ...details });
}
