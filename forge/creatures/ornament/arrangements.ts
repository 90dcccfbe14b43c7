// Ways of setting sprigs on a creature: singly, in rows, fans, bunches, manes and collars.
import { lerp } from '../../../src/game/core/numbers';
import type { Body } from '../anatomy/body';
import type { Creature, Spot, Tube } from '../sculpt/creature';
import {
  add,
  aim,
  along,
  cross,
  DEGREE,
  FORWARD,
  mix,
  rotate,
  SIDEWAYS,
  spread,
  squareTo,
  step,
  sub,
  tangent,
  UP,
  unit,
} from '../sculpt/vector';
import { type Sprig, sprig } from './sprigs';

export function sprout(creature: Creature, spots: Spot | readonly Spot[], look: Sprig): void {
  for (const spot of [spots].flat()) creature.attach(spot, sprig(spot.at, spot.out, look));
}

/** A row, largest at `peak` (0 to 1), with the flat sides looking sideways. */
export function row(creature: Creature, spots: readonly Spot[], look: Sprig, peak = 0.3): void {
  for (const [index, spot] of spots.entries()) {
    const size = 1 - 0.6 * Math.abs(index / Math.max(1, spots.length - 1) - peak);
    sprout(creature, spot, resized({ face: SIDEWAYS, ...look }, size));
  }
}

/** Evenly spaced spots along the back. */
export function spine(body: Body, count: number, from: number, to: number, around = 0): Spot[] {
  return spread(count, from, to).map((share) => body.back(share, around));
}

/** Evenly spaced spots on the upper side of a tube. */
export function onTube(tube: Tube, count: number, from: number, to: number): Spot[] {
  return spread(count, from, to).map((share) => {
    const forward = tangent(tube.path, share);
    const out = unit(cross(SIDEWAYS, forward));
    const bone = tube.bones[Math.min(tube.bones.length - 1, Math.floor(share * tube.bones.length))];
    return {
      at: step(along(tube.path, share), out, tube.radius(share)),
      out,
      bone,
      single: !bone.endsWith('_L'),
    };
  });
}

/** A flat fan that opens over `degrees`, longest in the middle. */
export function fan(creature: Creature, spot: Spot, count: number, degrees: number, look: Sprig): void {
  const middle = unit(look.toward ?? spot.out);
  const face = squareTo(middle, look.face ?? FORWARD);
  for (const share of spread(count, -1, 1)) {
    const toward = rotate(middle, face, (share * degrees) / 2);
    const layered = { ...spot, at: step(spot.at, face, -Math.abs(share) * 0.1) };
    creature.attach(
      spot,
      sprig(layered.at, toward, resized({ ...look, toward, face }, 1 - 0.25 * share * share)),
    );
  }
}

/** One large sprig with smaller ones leaning out around it: torches, tail tufts, clusters of crystal. */
export function bunch(creature: Creature, spot: Spot, count: number, degrees: number, look: Sprig): void {
  const middle = unit(look.toward ?? spot.out);
  sprout(creature, spot, { face: SIDEWAYS, ...look });
  for (let index = 0; index < count; index++) {
    const aside = rotate(squareTo(middle, FORWARD), middle, ((index + 0.3) * 360) / count);
    const toward = step(middle, aside, Math.tan(degrees * DEGREE));
    const root = step(spot.at, aside, look.long * 0.07);
    creature.attach(
      spot,
      sprig(root, toward, resized({ ...look, toward, face: aside }, index % 2 ? 0.62 : 0.76)),
    );
  }
}

export interface ManeOptions {
  /** Sprigs on each side, and the degrees from the crown (0) towards the chin (180) between which they stand. */
  readonly count: number;
  readonly from?: number;
  readonly to: number;
  /** Degrees behind the ears. */
  readonly behind?: number;
}

/** A ring around the face. */
export function mane(
  creature: Creature,
  { count, from = 0, to, behind = 0 }: ManeOptions,
  look: Sprig,
): void {
  for (const [index, degrees] of spread(count, from, to).entries()) {
    const out = rotate(aim(180, 90 - behind), FORWARD, -degrees);
    const spot = { ...creature.onHeadToward(out), out };
    sprout(creature, spot, resized(look, lerp(1, 0.72, degrees / 180) * (index % 2 ? 0.88 : 1)));
  }
}

export interface CollarOptions {
  /** Sprigs on each side, and the degrees from the throat (0) to the nape (180) between which they hang. */
  readonly count: number;
  readonly from?: number;
  readonly to?: number;
  /** Place between chest (0) and head (1). */
  readonly high?: number;
  /** How closely they lie on the shoulders; negative stands up. */
  readonly droop?: number;
}

export function collar(
  creature: Creature,
  body: Body,
  { count, from = 0, to = 180, high = 0.45, droop = 0.7 }: CollarOptions,
  look: Sprig,
): void {
  const axis = unit(sub(creature.head, body.chest));
  for (const [index, degrees] of spread(count, from, to).entries()) {
    const out = rotate(squareTo(axis, [0, -0.3, 1]), axis, degrees);
    const spot = creature.spot(/^neck|^spine/, mix(body.chest, creature.head, high), out);
    const lying = {
      toward: step(out, axis, -droop),
      face: add(axis, out),
      bend: step([0, 0, 0], axis, -0.2 * droop),
      ...look,
    };
    sprout(creature, spot, resized(lying, index % 2 ? 0.86 : 1));
  }
}

/** Overlapping rows that lie along the back like a coat: quills, scales, leaves. */
export function mantle(
  creature: Creature,
  body: Body,
  rows: readonly number[],
  arounds: readonly number[],
  look: Sprig,
): void {
  const downwards = unit(sub(body.hips, body.chest));
  for (const [index, share] of rows.entries()) {
    for (const around of arounds) {
      const spot = body.back(share, around);
      sprout(
        creature,
        spot,
        resized({ comb: downwards, face: add(spot.out, UP), ...look }, 1 - index * 0.08 - around / 500),
      );
    }
  }
}

function resized(look: Sprig, by: number): Sprig {
  return { ...look, long: look.long * by, wide: look.wide && look.wide * Math.sqrt(by) };
}
