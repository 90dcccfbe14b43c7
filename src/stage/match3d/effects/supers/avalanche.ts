// Rocks that fall one after the other along a strip: one lane on the ground, and boulders that land, break and roll on.
import { clamp, clamp01 } from '../../../../game/core/numbers';
import {
  type DuelEffect,
  type DuelState,
  type Fighter,
  isFoe,
  type Point,
  type ZoneEffect,
} from '../../../../game/sim';
import { FIXED_DT } from '../../../../game/sim/constants';
import { endFit } from '../fit/hit-fit';
import { putBoulder } from '../solids/boulder';
import { armingLeft } from '../solids/zone-discs';
import { shatter, thud } from './boulder-blow';
import type { ZoneTick } from './zone-tick';

/** Sizes and widths are in radii of the blast. */
const FALL = { seconds: 0.42, height: 430, size: 0.56, turns: 3 } as const;
const SHADOW = { seconds: 0.5, width: 1.8, color: 0x1a0e16, alpha: 0.7 } as const;
/** Seconds that a boulder lies where it struck before it breaks. */
const WHOLE_FOR = 0.15;
const ROLL = { size: 0.85, turns: 7 } as const;
/** How far from the middle of its blast a boulder may come down to land on a foe. */
const LEAN = 0.42;

/** Where a boulder comes down, and how far it has come. */
interface Fall extends Point {
  stage: 'falling' | 'whole' | 'broken';
  /** Seconds until that stage ends. */
  left: number;
}

const falls = new WeakMap<ZoneEffect, Fall>();

/** Where the disc under this zone ends. A row of rocks has one lane, from the next of them to the last. */
export function endOfDisc(zone: ZoneEffect, effects: readonly DuelEffect[]): ZoneEffect | undefined {
  if (zone.ex?.fl !== 'rock') return zone;
  let next: ZoneEffect | undefined;
  let last: ZoneEffect | undefined;
  for (const other of effects) {
    if (other.kind !== 'zone' || other.o !== zone.o || other.ex?.fl !== 'rock' || armingLeft(other) <= 0)
      continue;
    next ??= other;
    last = other;
  }
  if (zone === next) return last;
  return zone === last ? zone : undefined;
}

/** Its shadow grows before it, it drops onto a blast and lies there for a moment; the rest rolls along with a zone. */
export function boulder(tick: ZoneTick): void {
  // It is as large as what it hits, and stands where that is.
  endFit();
  if (tick.zone.mode === 'blast') drop(tick);
  else roll(tick);
}

function roll({ vfx, zone, radius }: ZoneTick): void {
  const age = zone.maxT - zone.t;
  if (age > WHOLE_FOR) putBoulder(vfx.spikes, zone, ROLL.size * radius, 0, ROLL.turns * age);
}

function drop(tick: ZoneTick): void {
  const { vfx, zone, radius, dt } = tick;
  const fall = falls.get(zone) ?? beginFall(zone);
  const wait = armingLeft(zone);
  fall.left -= dt;
  if (fall.stage === 'falling') {
    // Between two steps of the simulation it falls on.
    fall.left = clamp(fall.left, wait - FIXED_DT, wait);
    if (wait === 0) strike(tick, fall);
    else if (wait < SHADOW.seconds) approach(tick, fall);
  }
  if (fall.stage !== 'whole') return;
  if (fall.left > 0) putBoulder(vfx.spikes, fall, FALL.size * radius, 0, 0);
  else {
    fall.stage = 'broken';
    shatter(vfx, fall, radius);
  }
}

/** One that struck before it was met, as after joining a match, is over. */
function beginFall(zone: ZoneEffect): Fall {
  const left = armingLeft(zone);
  const fall: Fall = { x: zone.x, y: zone.y, stage: left > 0 ? 'falling' : 'broken', left };
  falls.set(zone, fall);
  return fall;
}

function approach({ vfx, zone, radius }: ZoneTick, fall: Fall): void {
  aimAtFoe(vfx.state, zone, radius, fall);
  const grown = clamp01(1 - fall.left / SHADOW.seconds);
  vfx
    .sprite('dirt_01', fall.x, fall.y, 2)
    .flat()
    .solid()
    .size((0.35 + 0.65 * grown) * SHADOW.width * radius)
    .tint(SHADOW.color)
    .alpha(SHADOW.alpha * (0.4 + 0.6 * grown))
    .go();
  const fallen = 1 - Math.max(0, fall.left) / FALL.seconds;
  if (fallen <= 0) return;
  const height = FALL.height * (1 - fallen ** 2);
  putBoulder(vfx.spikes, fall, FALL.size * radius, height, FALL.turns * fall.left);
}

function strike({ vfx, radius }: ZoneTick, fall: Fall): void {
  fall.stage = 'whole';
  fall.left = WHOLE_FOR;
  thud(vfx, fall, radius);
}

/** It leans less towards a foe who is about to leave the blast, so that it never jumps. */
function aimAtFoe(state: DuelState | null, zone: ZoneEffect, radius: number, fall: Fall): void {
  fall.x = zone.x;
  fall.y = zone.y;
  const foe = state && nearestFoe(state, zone);
  if (!foe) return;
  const away = Math.hypot(foe.x - zone.x, foe.y - zone.y);
  const held = clamp01(3 * (1 - away / (radius + foe.r)));
  const share = (held * Math.min(away, LEAN * radius)) / (away || 1);
  fall.x += share * (foe.x - zone.x);
  fall.y += share * (foe.y - zone.y);
}

function nearestFoe(state: DuelState, { o, x, y }: ZoneEffect): Fighter | undefined {
  let nearest: Fighter | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const foe of state.fighters) {
    const away = Math.hypot(foe.x - x, foe.y - y);
    if (away >= least || !foe.alive || foe.hidden || foe.invisibleT > 0 || !isFoe(state, o, foe)) continue;
    nearest = foe;
    least = away;
  }
  return nearest;
}
