// Whom a shot would go for, and whether it can be taken: for the predicted flash and the aim guides.
import type { Vector3 } from 'three';
import type { DuelState, Fighter, Point } from '../../../game/sim';
import { distanceBetween } from '../../kit3d/geometry/polygons';

/** Counters taken before a frame's steps, to tell afterwards what the hero did. */
export interface ActionGate {
  cooldown: number;
  ammo: number;
  dashCd: number;
  dashT: number;
}

const SIGHT = { intoBushes: 160, blinded: 110 } as const;
const LANE_SLACK = 10;
const EPSILON = 1e-6;

export function canFire(fighter: Fighter): boolean {
  const busy = Math.max(
    fighter.fireCd,
    fighter.frozenT,
    fighter.dashT,
    fighter.superWindupT,
    fighter.chargeT,
    fighter.chargeRecT,
  );
  return fighter.alive && fighter.ammo >= 1 && !fighter._atk && busy <= 0;
}

export function gateSnapshot(fighter: Fighter, gate: ActionGate): void {
  gate.cooldown = fighter.fireCd;
  gate.ammo = fighter.ammo;
  gate.dashCd = fighter.dashCd;
  gate.dashT = fighter.dashT;
}

export function firedSince(gate: ActionGate, fighter: Fighter): boolean {
  return fighter.fireCd > gate.cooldown + EPSILON || fighter.ammo < gate.ammo - EPSILON;
}

export function dashedSince(gate: ActionGate, fighter: Fighter): boolean {
  return fighter.dashCd > gate.dashCd + EPSILON || (fighter.dashT > 0 && gate.dashT <= 0);
}

/** Towards the nearest visible foe, the later of two equally near; without one, straight on. */
export function autoAimAngle(me: Fighter, fighters: readonly Fighter[]): number {
  let aim = me.aim;
  let nearest = me.blindT > 0 ? SIGHT.blinded : Number.POSITIVE_INFINITY;
  for (const other of fighters) {
    if (other === me || !other.alive || other.team === me.team || other.invisibleT > 0) continue;
    const distance = distanceBetween(me, other);
    if (distance > nearest || (other.hidden && distance >= SIGHT.intoBushes)) continue;
    nearest = distance;
    aim = angleTo(me.x, me.y, other.x, other.y);
  }
  return aim;
}

/** The first foe in the aimed lane that `prefer` accepts. The lane grows by `widen` per unit of length. */
export function pickAimTarget(
  { fighters }: Pick<DuelState, 'fighters'>,
  me: Fighter,
  aim: number,
  range: number,
  widen: number,
  prefer: (myType: string, theirType: string) => boolean,
): Fighter | null {
  let found: Fighter | null = null;
  let nearest = Number.POSITIVE_INFINITY;
  for (const other of fighters) {
    if (other === me || !other.alive || other.team === me.team || (other.hidden && me.revealBushT <= 0))
      continue;
    const along = (other.x - me.x) * Math.cos(aim) + (other.y - me.y) * Math.sin(aim);
    const across = Math.abs((other.y - me.y) * Math.cos(aim) - (other.x - me.x) * Math.sin(aim));
    const inLane = along > 0 && along <= range + other.r && across <= other.r + LANE_SLACK + along * widen;
    if (!inLane || along >= nearest || !prefer(me.type, other.type)) continue;
    nearest = along;
    found = other;
  }
  return found;
}

/** Where a ray meets the ground, as a point of the simulation. */
export function groundHit(origin: Vector3, direction: Vector3): Point | null {
  const length = -origin.y / direction.y;
  if (Math.abs(direction.y) < EPSILON || length < 0) return null;
  return { x: origin.x + direction.x * length, y: origin.z + direction.z * length };
}

export function angleTo(x1: number, y1: number, x2: number, y2: number): number {
  return Math.atan2(y2 - y1, x2 - x1);
}
