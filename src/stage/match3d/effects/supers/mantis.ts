// Leafmantis's claws in its predator form. At rest it holds them out, open; with a saw they shoot out on jointed arms,
// open wider before a foe, snap shut on it and are back at once.
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
import { type DuelState, type Fighter, isFoe, type Point, type Projectile } from '../../../../game/sim';
import { ACROSS, SIDES } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import type { Brush } from '../particles/brush';
import { SCYTHES } from './primitives';

/** In widths of the form. At the fighter's feet, its body would hide the farther claw. */
const CLAWS = { ahead: 0.46, apart: 0.23, thickness: 0.56, slimness: 1.6, height: 54 } as const;
/** How far a claw turns outwards. Below 0 the two cross. */
const TURN = { rest: 0.05, wide: 0.5, shut: -0.26 } as const;
/** From the shoulders to where the claws meet, in widths. */
const GRIP = 0.62;
/** The gaps between a saw and a foe at which the claws begin to open, and are shut. */
const GAP = { opens: 150, wide: 70, shut: 12 } as const;
/** How long they stay shut, how fast they follow a saw and come back, and how far before a foe they meet, in widths. */
const BITE = { seconds: 0.1, armSpeed: 2600, grip: 0.56 } as const;
/** Each arm bends outwards at its elbow. Places are in widths of the form. */
const ARM = { shoulder: 0.16, elbow: 0.34, wrist: 0.05, height: CLAWS.height - 4 } as const;
const UPPER_ARM = { size: 96, color: 0x2fae3e } as const;
const FOREARM = { size: 78, color: 0x74e03a } as const;
/** One and a half fighters wide, a little before the foe, whom it must not hide. */
const SLASH = {
  size: 180,
  onFoe: 0.3,
  height: 60,
  turn: 0.9,
  core: flatColor(0xf4ffe0),
  rim: 0x8dff3c,
  edge: 1.2,
} as const;

/** How far a mantis has stretched its arms, and its last bite. */
interface Reach {
  length: number;
  heading: number;
  clock: number;
  biteAt: number;
  biteX: number;
  biteY: number;
  /** The id of the saw that bit. */
  bitten: number;
}

const reaches = new WeakMap<Fighter, Reach>();
const hand: Point = { x: 0, y: 0 };
const shoulder: Point = { x: 0, y: 0 };
const elbow: Point = { x: 0, y: 0 };
const wrist: Point = { x: 0, y: 0 };

export function mantisClaws(
  vfx: EffectTools,
  state: DuelState,
  mantis: Fighter,
  width: number,
  clock: number,
): void {
  const reach = reachOf(mantis, clock);
  const sinceBite = clock - reach.biteAt;
  const shut = sinceBite >= 0 && sinceBite < BITE.seconds;
  const saw = shut ? undefined : outgoingSaw(state, mantis, reach.bitten);
  const foe = saw && nearestFoe(state, mantis, saw);
  const gap = saw && foe ? gapBetween(foe, saw) : Number.POSITIVE_INFINITY;
  if (!shut) stretch(reach, mantis, saw, width, clock);
  reach.clock = clock;
  if (saw && foe && gap <= GAP.shut) {
    reach.biteAt = clock;
    reach.bitten = saw.id;
    reach.biteX = lerp(saw.x, foe.x, SLASH.onFoe);
    reach.biteY = lerp(saw.y, foe.y, SLASH.onFoe);
    reach.length = Math.max(0, Math.hypot(foe.x - mantis.x, foe.y - mantis.y) - BITE.grip * width);
  }
  const wide = clamp01((GAP.opens - gap) / (GAP.opens - GAP.wide));
  put(hand, mantis, reach.heading, reach.length, 0);
  arms(vfx, mantis, reach, width);
  claws(vfx, hand, reach.heading, width, shut ? TURN.shut : lerp(TURN.rest, TURN.wide, wide));
  if (shut) slash(vfx, reach);
}

function reachOf(mantis: Fighter, clock: number): Reach {
  let reach = reaches.get(mantis);
  if (!reach) {
    const biteAt = Number.NEGATIVE_INFINITY;
    reach = { length: 0, heading: mantis.aim, clock, biteAt, biteX: 0, biteY: 0, bitten: -1 };
    reaches.set(mantis, reach);
  }
  return reach;
}

/** The arms keep up with a saw that flies out, and are drawn in without one. */
function stretch(reach: Reach, mantis: Fighter, saw: Projectile | undefined, width: number, clock: number) {
  const step = BITE.armSpeed * clamp(clock - reach.clock, 0, 0.1);
  const wanted = saw ? Math.max(0, Math.hypot(saw.x - mantis.x, saw.y - mantis.y) - GRIP * width) : 0;
  reach.length = clamp(wanted, reach.length - step, reach.length + step);
  if (saw) reach.heading = Math.atan2(saw.y - mantis.y, saw.x - mantis.x);
  else if (reach.length === 0) reach.heading = mantis.aim;
}

/** The first that is still on its way out and has not yet bitten. */
function outgoingSaw({ projectiles }: DuelState, { idx }: Fighter, bitten: number): Projectile | undefined {
  for (const shot of projectiles)
    if (shot.ownerIdx === idx && shot.shape === 'boomerang' && !shot.returning && shot.id > bitten)
      return shot;
  return undefined;
}

function nearestFoe(state: DuelState, mantis: Fighter, saw: Projectile): Fighter | undefined {
  let nearest: Fighter | undefined;
  for (const foe of state.fighters)
    if (foe.alive && !foe.hidden && isFoe(state, mantis.idx, foe))
      if (!nearest || gapBetween(foe, saw) < gapBetween(nearest, saw)) nearest = foe;
  return nearest;
}

function gapBetween(foe: Fighter, saw: Projectile): number {
  return Math.hypot(foe.x - saw.x, foe.y - saw.y) - foe.r - saw.r;
}

function put(into: Point, { x, y }: Point, heading: number, along: number, across: number): void {
  into.x = x + along * Math.cos(heading) - across * Math.sin(heading);
  into.y = y + along * Math.sin(heading) + across * Math.cos(heading);
}

function claws(vfx: EffectTools, { x, y }: Point, aim: number, width: number, turn: number): void {
  for (const side of SIDES) {
    const heading = aim + side * turn;
    vfx
      .sprite(SCYTHES[side], x, y, CLAWS.height)
      .flat()
      .solid()
      .away(heading, CLAWS.ahead * width)
      .away(heading + side * ACROSS, CLAWS.apart * width)
      .size(CLAWS.thickness * width)
      .stretch(CLAWS.slimness)
      .point(heading)
      .go();
  }
}

function arms(vfx: EffectTools, mantis: Fighter, { length, heading }: Reach, width: number): void {
  if (length < ARM.elbow * width) return;
  for (const side of SIDES) {
    put(shoulder, mantis, heading, 0, side * ARM.shoulder * width);
    put(elbow, mantis, heading, 0.5 * length, side * ARM.elbow * width);
    put(wrist, mantis, heading, length + 0.1 * width, side * ARM.wrist * width);
    limb(vfx, shoulder, elbow, UPPER_ARM);
    limb(vfx, elbow, wrist, FOREARM);
  }
}

/** It narrows towards its end. */
function limb(vfx: EffectTools, from: Point, to: Point, { size, color }: { size: number; color: number }) {
  const length = 1.15 * Math.hypot(to.x - from.x, to.y - from.y);
  vfx
    .sprite('trace_04', (from.x + to.x) / 2, (from.y + to.y) / 2, ARM.height)
    .flat()
    .solid()
    .size(size)
    .stretch(length / size)
    .tint(color)
    .point(Math.atan2(from.y - to.y, from.x - to.x))
    .go();
}

function slash(vfx: EffectTools, reach: Reach): void {
  cut(vfx, reach, SLASH.edge * SLASH.size)
    .tint(SLASH.rim)
    .go();
  cut(vfx, reach, SLASH.size).tint(SLASH.core).unlined().go();
}

function cut(vfx: EffectTools, { biteX, biteY, heading }: Reach, size: number): Brush {
  return vfx
    .sprite('slash_04', biteX, biteY, SLASH.height)
    .size(size)
    .point(heading + SLASH.turn);
}
