// Leafmantis's claws in its predator form. At rest it holds them out, open; with a saw they shoot out as far as the saw
// flies, open wider before a foe, and snap shut on it.
import { clamp01, lerp, TAU } from '../../../../game/core/numbers';
import { type DuelState, type Fighter, isFoe, type Projectile } from '../../../../game/sim';
import { ACROSS, SIDES } from '../directions';
import type { EffectTools } from '../effect-tools';
import { SCYTHES } from './primitives';

/** In widths of the form. At the fighter's feet, its body would hide the farther claw. */
const CLAWS = { ahead: 0.46, apart: 0.23, thickness: 0.56, slimness: 1.6, height: 54 } as const;
/** How far a claw turns outwards. Below 0 the two cross. */
const TURN = { rest: 0.05, wide: 0.5, shut: -0.26 } as const;
/** From the shoulders to where the claws meet, in widths. */
const GRIP = 0.62;
/** The gaps between a saw and a foe at which the claws begin to open, and are shut. */
const GAP = { opens: 150, wide: 70, shut: 12 } as const;
/** A saw that hovers bites so often a second. */
const BITES = 4;
const ARM = { size: 190, color: 0x8fe04a } as const;
/** One and a half fighters wide. */
const SLASH = { size: 300, slimness: 0.6, height: 60, core: 0xf4ffe0, rim: 0x8dff3c } as const;

export function mantisClaws(
  vfx: EffectTools,
  state: DuelState,
  mantis: Fighter,
  width: number,
  clock: number,
): void {
  const saw = farthestSaw(state, mantis);
  if (!saw) {
    claws(vfx, mantis.x, mantis.y, mantis.aim, width, TURN.rest);
    return;
  }
  const heading = Math.atan2(saw.y - mantis.y, saw.x - mantis.x);
  const reach = Math.max(0, Math.hypot(saw.x - mantis.x, saw.y - mantis.y) - GRIP * width);
  const x = mantis.x + Math.cos(heading) * reach;
  const y = mantis.y + Math.sin(heading) * reach;
  const gap = gapToFoe(state, mantis, saw);
  const hovers = saw.vx === 0 && saw.vy === 0;
  const bite = gap > GAP.shut ? 0 : hovers ? 0.5 + 0.5 * Math.cos(TAU * BITES * clock) : 1;
  const wide = clamp01((GAP.opens - gap) / (GAP.opens - GAP.wide));
  arms(vfx, mantis, heading, reach, width);
  claws(vfx, x, y, heading, width, lerp(lerp(TURN.rest, TURN.wide, wide), TURN.shut, bite));
  if (bite > 0.5) slash(vfx, saw.x, saw.y, heading);
}

function farthestSaw({ projectiles }: DuelState, { idx, x, y }: Fighter): Projectile | undefined {
  let farthest: Projectile | undefined;
  let most = 0;
  for (const shot of projectiles) {
    const distance = Math.hypot(shot.x - x, shot.y - y);
    if (shot.ownerIdx !== idx || shot.shape !== 'boomerang' || distance <= most) continue;
    farthest = shot;
    most = distance;
  }
  return farthest;
}

function gapToFoe(state: DuelState, mantis: Fighter, saw: Projectile): number {
  let least = Number.POSITIVE_INFINITY;
  for (const foe of state.fighters)
    if (foe.alive && !foe.hidden && isFoe(state, mantis.idx, foe))
      least = Math.min(least, Math.hypot(foe.x - saw.x, foe.y - saw.y) - foe.r - saw.r);
  return least;
}

function claws(vfx: EffectTools, x: number, y: number, aim: number, width: number, turn: number): void {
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

function arms(vfx: EffectTools, { x, y }: Fighter, heading: number, reach: number, width: number): void {
  const length = reach + 0.2 * width;
  for (const side of SIDES)
    vfx
      .sprite('trace_01', x, y, CLAWS.height - 4)
      .flat()
      .solid()
      .away(heading, length / 2)
      .away(heading + side * ACROSS, 0.8 * CLAWS.apart * width)
      .size(ARM.size)
      .stretch(length / ARM.size)
      .tint(ARM.color)
      .point(heading)
      .go();
}

function slash(vfx: EffectTools, x: number, y: number, heading: number): void {
  for (const side of SIDES)
    for (const [tint, share] of [
      [SLASH.rim, 1],
      [SLASH.core, 0.78],
    ] as const)
      vfx
        .sprite('trace_01', x, y, SLASH.height)
        .size(share * SLASH.size)
        .stretch(SLASH.slimness)
        .tint(tint)
        .unlined()
        .point(heading + side * 0.8)
        .go();
}
