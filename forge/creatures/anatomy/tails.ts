// Tails: smooth ones that grow out of the body, and bushy ones made of a single lock of fur.
import type { Tint } from '../sculpt/color';
import type { Creature, Tube } from '../sculpt/creature';
import { type SweepOptions, sweep } from '../sculpt/pieces';
import {
  add,
  along,
  curveOf,
  FORWARD,
  rotate,
  SIDEWAYS,
  scale,
  tangent,
  type V3,
  ZERO,
} from '../sculpt/vector';
import type { Body } from './body';

/** Ways a tail can take, about one unit long. */
const TAIL_WAYS = {
  raised: [
    [0, 0.08, -0.32],
    [0, 0.36, -0.5],
    [0, 0.7, -0.44],
  ],
  hooked: [
    [0, 0.02, -0.3],
    [0, 0.28, -0.46],
    [0, 0.58, -0.36],
    [0, 0.8, -0.42],
    [0, 0.8, -0.6],
  ],
  curled: [
    [0, 0.06, -0.28],
    [0, 0.32, -0.42],
    [0, 0.56, -0.28],
    [0, 0.54, -0.08],
  ],
  flowing: [
    [0, 0.12, -0.3],
    [0, 0.36, -0.52],
    [0, 0.62, -0.6],
    [0, 0.8, -0.78],
  ],
  level: [
    [0, 0.04, -0.33],
    [0, 0.04, -0.66],
    [0, 0.26, -0.92],
  ],
  trailing: [
    [0, -0.12, -0.3],
    [-0.04, -0.14, -0.58],
    [-0.14, 0, -0.8],
    [-0.2, 0.22, -0.88],
  ],
} as const satisfies Record<string, readonly V3[]>;

type TailWay = keyof typeof TAIL_WAYS;

export function tail(
  creature: Creature,
  body: Body,
  way: TailWay,
  long: number,
  widths: readonly number[],
  color: string,
): Tube {
  // The first width sets how deep the root sinks, so a thicker tail starts deeper inside the body.
  const root = rump(creature, body, widths[0]);
  const tube = creature.tube(
    'tail',
    'spine_01',
    offsets(way, long).map((offset) => add(root, offset)),
    widths,
    color,
  );
  // Sets `single` on a copy, which leaves the tube that the creature handed out as it was.
  return { ...tube, end: { ...tube.end, single: true } };
}

export interface BrushOptions {
  readonly way: TailWay;
  /**
   * Scales the whole way: `level` with 2 ends at [0, 0.52, -1.84].
   */
  readonly long: number;
  readonly wide: number;
  readonly color: Tint;
  readonly tip?: SweepOptions['tip'];
  /** One tail for each angle, in degrees from upright towards the left. */
  readonly fan?: readonly number[];
}

/**
 * Shares of `wide` from root to tip: the lock starts at 0.3, swells to full width and closes at 0.
 */
const BRUSH_OUTLINE = curveOf([0.3, 0.62, 0.92, 1, 0.8, 0.42, 0]);

export function brush(
  creature: Creature,
  body: Body,
  { way, long, wide, color, tip, fan = [0] }: BrushOptions,
): Tube {
  const root = rump(creature, body, 0.3);
  // The offsets are turned before the root is added, so the locks of a fan spread from one shared
  // point.
  const pathAt = (angle: number): V3[] =>
    offsets(way, long).map((offset) => add(root, rotate(offset, FORWARD, -angle)));
  // The bones and the returned path follow the upright lock even if `fan` has no 0 in it; the
  // locks of a fan share these three bones.
  const path = pathAt(0);
  const bones = creature.chain('tail', 'spine_01', path, 3);
  const radius = (share: number): number => BRUSH_OUTLINE(share) * wide;
  for (const angle of fan)
    creature.add(
      bones,
      sweep({ path: pathAt(angle), width: radius, color, tip, face: SIDEWAYS, rows: 12, sides: 12 }),
    );
  return { path, bones, radius, end: { at: along(path, 0.9), out: tangent(path, 0.9), bone: bones[2] } };
}

/**
 * Puts the root itself in front, since the table leaves it out: three listed points give a path of
 * four.
 */
function offsets(way: TailWay, long: number): V3[] {
  return [ZERO, ...TAIL_WAYS[way]].map((point) => scale(point, long));
}

/**
 * Looks from the hips backwards and slightly up for a spot on the spine, then moves forward into
 * the body: a `sunk` of 0.3 shifts it by 0.27.
 */
function rump(creature: Creature, body: Body, sunk: number): V3 {
  return add(creature.spot(/^spine/, body.hips, [0, 0.2, -1]).at, [0, 0, sunk * 0.9]);
}
