// The one way a shot comes into the world.

import { cos, sin } from '../../core/exact-math';
import { own } from '../../core/own';
import { setFields } from '../../core/records';
import type { DuelState, Fighter, Point, Projectile, ShotOptions } from '../types';
import { blankShot } from './blank';

/** Shots leave this far outside their owner's body. */
export const MUZZLE_GAP = 6;
const SPARE_LIFE = 0.06;

/** Thin shapes reach further than they are drawn. */
const SHAPE_REACH = {
  blade: 11,
  bolt: 11,
  lunge: 11,
  pierce: 11,
  phantom: 11,
  dive: 11,
  bounce: 11,
  thunder: 12,
  icebolt: 9,
  stalk: 10,
};
const SCALED_BY_ABILITY = ['dmg', 'splashDmg', 'waveBase', 'waveBaseVsFire', 'meteDmg'] as const;

/** What the options leave out comes from the owner: its shot's speed, range, damage, element and shape. */
export function spawn(
  state: DuelState,
  owner: Fighter,
  angle: number,
  options: ShotOptions = {},
): Projectile {
  const { spd = owner.projSpeed, x0, y0, vx0, vy0, noMirror, ...fields } = options;
  if (state.sr2 && fields.shape !== 'super' && !noMirror) owner._fireT = state.t;
  const dx = cos(angle);
  const dy = sin(angle);
  return addShot(state, {
    ...fields,
    ownerIdx: owner.idx,
    x: x0 ?? owner.x + dx * (owner.r + MUZZLE_GAP),
    y: y0 ?? owner.y + dy * (owner.r + MUZZLE_GAP),
    vx: vx0 ?? dx * spd,
    vy: vy0 ?? dy * spd,
    life: fields.life ?? owner.range / (spd || owner.projSpeed) + SPARE_LIFE,
    dmg: fields.dmg ?? owner._baseDmg,
    type: fields.type ?? owner.type,
    shape: fields.shape ?? owner.projShape,
    hitR: fields.hitR ?? (fields.shape ? 0 : own(SHAPE_REACH, owner.projShape)),
  });
}

/** `spawn`, with every damage of the options scaled by the caster's shards and ability. */
export function superSpawn(
  state: DuelState,
  owner: Fighter,
  angle: number,
  options: ShotOptions,
): Projectile {
  const scale = owner.shardDmg * owner.abilityScale;
  const scaled = { ...options };
  for (const field of SCALED_BY_ABILITY) {
    const damage = options[field];
    if (damage && scale !== 1) scaled[field] = Math.round(damage * scale);
  }
  return spawn(state, owner, angle, scaled);
}

/** A shot that takes nothing from a fighter: the splinter of another shot. */
export function addShot(state: DuelState, fields: Partial<Projectile>): Projectile {
  const shot = overlay(blankShot(), fields);
  shot.id = state.nextPid++;
  if (shot.pierce) shot.pierced = [];
  if (shot.wave) shot.waveHit = [];
  // Whatever changes with a shot's age does so over its whole life.
  if (shot.dustShot) shot.dustMaxLife ||= shot.life;
  if (shot.waveShot) shot.waveMaxLife ||= shot.life;
  if (shot.inkShot) shot.inkMaxLife ||= shot.life;
  if (shot.thornGrow) shot.thornMaxLife ||= shot.life;
  if (shot.falloff) shot.maxLife ||= shot.life;
  state.projectiles.push(shot);
  return shot;
}

/** A stand-in for one hit. It never enters the world. */
export function copyOfShot(shot: Projectile, changes: Partial<Projectile>): Projectile {
  return setFields(blankShot(), shot, changes);
}

/** 1 for a fresh shot, 0 at the end of its life. */
export function lifeShare(shot: Projectile, fullLife: number): number {
  return Math.max(0, shot.life) / (fullLife || 1);
}

export function startingAt({ x, y }: Point): ShotOptions {
  return { x0: x, y0: y };
}

export function standingAt({ x, y }: Point): ShotOptions {
  return { x0: x, y0: y, vx0: 0, vy0: 0 };
}

/** The shots of one volley hit each fighter and crate once. */
export function newVolleyId(state: DuelState): number {
  return ++state.nextPid;
}

/** A log for the orbs about to be spawned; it is dropped with the last of them. */
export function newHitLog(state: DuelState): number {
  state.hitLogs[state.nextPid] = {};
  return state.nextPid;
}

function overlay<Target extends object>(target: Target, fields: Partial<Target>): Target {
  for (const key in fields) {
    const value = fields[key];
    if (value !== undefined) target[key] = value;
  }
  return target;
}
