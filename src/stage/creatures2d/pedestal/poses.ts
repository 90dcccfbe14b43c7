// The pose that a reaction gives the creature on a canvas pedestal at one moment.

import { easeOutQuad } from '../../../game/core/easing';
import { smoothstep, TAU } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import type { PedestalItem, Reaction } from './stands';

export interface PedestalPose {
  /** In shares of the art square's side; negative is up. */
  dy: number;
  sx: number;
  sy: number;
  rot: number;
  /** Factor on the shadow's size. */
  shadowK: number;
  /** How deep it sleeps, 0 to 1. */
  nap: number;
}

/** One stretch of a reaction. `progress` runs from 0 to 1 within it, and `arc` from 0 over 1 to 0. */
interface Phase {
  /**
   * Seconds since the start of the reaction, not the length of the phase. The moment itself
   * already belongs to the next phase.
   */
  readonly until: number;
  shape(progress: number, arc: number, seconds: number): void;
}

/**
 * Every pose starts from these values, so a shape sets only what it changes.
 */
const REST: PedestalPose = { dy: 0, sx: 1, sy: 1, rot: 0, shadowK: 1, nap: 0 };
/** Reused for every pose. */
const pose = { ...REST };

/**
 * All in seconds; `breath` is the length of one breath.
 */
const NAP = { asleepAt: 0.7, wakesAt: 4, endsAt: 4.8, breath: 1.9 };

/**
 * Phases must stand in rising order of `until`, because `poseFor` takes the first one that is not
 * over. Where one ends, the next should begin with the same values, or the creature jerks.
 */
const PHASES: Record<Exclude<Reaction, 'beat'>, readonly Phase[]> = {
  win: [
    { until: 0.12, shape: (progress) => stretch(0.07 * progress, -0.1 * progress) },
    {
      until: 0.52,
      shape(_, arc) {
        jump(0.16 * arc, 0.45 * arc);
        stretch(-0.05 * arc, 0.07 * arc);
      },
    },
    { until: 0.64, shape: (_, arc) => stretch(0.06 * arc, -0.09 * arc) },
    { until: 0.92, shape: (_, arc) => jump(0.06 * arc, 0.2 * arc) },
    { until: 1.02, shape: (_, arc) => stretch(0.03 * arc, -0.04 * arc) },
  ],
  tap: [
    { until: 0.08, shape: (progress) => stretch(0.08 * progress, -0.11 * progress) },
    {
      until: 0.4,
      // Starts from the squash in which the first phase ended, 0.08 wider and 0.11 flatter, and
      // lets it fade while the jump stretches the body. Halfway, `sx` is 1 + 0.04 - 0.06 = 0.98.
      shape(progress, arc) {
        jump(0.1 * arc, 0.35 * arc);
        stretch(0.08 * (1 - progress) - 0.06 * arc, -0.11 * (1 - progress) + 0.08 * arc);
      },
    },
    { until: 0.5, shape: (_, arc) => stretch(0.06 * arc, -0.08 * arc) },
    { until: 0.66, shape: (_, arc) => stretch(-0.02 * arc, 0.025 * arc) },
  ],
  nap: [
    { until: NAP.asleepAt, shape: (progress, _, seconds) => sleep(smoothstep(0, 1, progress), seconds) },
    { until: NAP.wakesAt, shape: (_, __, seconds) => sleep(1, seconds) },
    { until: NAP.endsAt, shape: (progress, _, seconds) => sleep(1 - smoothstep(0, 1, progress), seconds) },
  ],
  loss: [
    { until: 0.35, shape: (progress) => slump(easeOutQuad(progress)) },
    { until: 1.6, shape: () => slump(1) },
    { until: 2.3, shape: (progress) => slump(1 - smoothstep(0, 1, progress)) },
  ],
};

/** The small thing that a creature does every few seconds, by its element. */
const BEATS = {
  fire: beat(1, (swell) => stretch(-0.03 * swell, 0.05 * swell, -0.075 * swell)),
  storm: beat(0.55, (swell, _, seconds) => stretch(0, 0.02 * swell, 0.022 * swell * Math.sin(62 * seconds))),
  water: beat(1.3, (swell, progress) => {
    jump(0.012 * swell, 0);
    // Three half waves make the body lean to one side, to the other and back again, while `swell`
    // brings the lean in and out.
    stretch(0, 0, 0.05 * swell * Math.sin(3 * Math.PI * progress));
  }),
  nature: beat(1.2, (swell) => stretch(-0.035 * swell, 0.06 * swell, -0.025 * swell)),
  earth: [
    {
      until: 0.35 * 0.8,
      // The hop lasts 0.28 s; the rest of the beat, up to 0.8 s, is the squash of the landing.
      shape(_, arc) {
        jump(0.035 * arc, 0.15 * arc);
        stretch(0, 0.03 * arc);
      },
    },
    { until: 0.8, shape: (_, arc) => stretch(0.05 * arc, -0.07 * arc) },
  ],
  shadow: beat(1.1, (swell) => stretch(0.04 * swell, -0.06 * swell, 0.05 * swell)),
  ice: beat(0.7, (swell, _, seconds) => {
    // 75 radians a second are about twelve shivers a second.
    const shiver = swell * Math.sin(75 * seconds);
    stretch(0.018 * shiver, -0.012 * shiver);
  }),
} satisfies Record<string, readonly Phase[]>;
/**
 * Stands in for an element that has no entry in `BEATS`.
 */
const PLAIN_BEAT = beat(0.9, (swell) => stretch(-0.025 * swell, 0.04 * swell));

/** Ends the reaction when its time is over. Before a delayed start the first phase runs with negative time. */
export function poseFor(
  item: Pick<PedestalItem, 'reaction' | 'reactT0' | 'type'>,
  now: number,
): Readonly<PedestalPose> {
  // The same object is returned each time, so a caller has to use a pose before asking for the
  // next. Without the reset, fields of the last pose would show through.
  setFields(pose, REST);
  if (!item.reaction || item.reactT0 === null) return pose;
  const seconds = (now - item.reactT0) / 1000;
  let from = 0;
  for (const { until, shape } of item.reaction === 'beat'
    ? (own(BEATS, item.type) ?? PLAIN_BEAT)
    : PHASES[item.reaction]) {
    if (seconds < until) {
      // A start that lies 120 ms ahead gives a win -0.12 / 0.12 = -1, which turns its crouch into
      // a stretch: `sy` 1.1 and `sx` 0.93.
      const progress = (seconds - from) / (until - from);
      shape(progress, Math.sin(Math.PI * progress), seconds);
      return pose;
    }
    from = until;
  }
  // Reached only when every phase is over. The pose is then at rest, and the item is free for
  // another reaction.
  item.reaction = null;
  return pose;
}

function beat(until: number, shape: (swell: number, progress: number, seconds: number) => void): Phase[] {
  // Squaring the arc makes the movement start and end without a jolt, as the sine alone would not.
  return [{ until, shape: (progress, arc, seconds) => shape(arc * arc, progress, seconds) }];
}

/**
 * Sets all three fields afresh, so a second call in the same shape replaces the first, and leaving
 * out `lean` sets the creature upright.
 */
function stretch(wider: number, taller: number, lean = 0): void {
  pose.sx = 1 + wider;
  pose.sy = 1 + taller;
  pose.rot = lean;
}

function jump(height: number, shadowLoss: number): void {
  pose.dy = -height;
  pose.shadowK = 1 - shadowLoss;
}

function slump(amount: number): void {
  stretch(0.05 * amount, -0.09 * amount, 0.09 * amount);
}

function sleep(depth: number, seconds: number): void {
  // The breath stays at 0 until the creature is asleep and then runs on one clock through sleeping
  // and waking, so it does not skip between phases. At full depth `sy` swings between 0.816 and
  // 0.864.
  const breath = Math.sin((Math.max(0, seconds - NAP.asleepAt) * TAU) / NAP.breath);
  stretch(depth * (0.09 - 0.013 * breath), depth * (0.024 * breath - 0.16), 0.07 * depth);
  pose.shadowK = 1 + 0.08 * depth;
  pose.nap = depth;
}
