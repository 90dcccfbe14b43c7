// How a creature holds itself at its work, as a function of the seconds it has been at it.

import { fract, smoothstep } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';

export type JobEffect = 'spark' | 'dust' | 'mote' | 'arcane' | 'gem' | 'bubble' | 'sparkle';

/** Shares run from 0 to 1. */
export interface ActivityPose {
  lunge: number;
  windup: number;
  victory: number;
  /** How far the flat picture is pressed down by a blow. */
  punch: number;
  /** World units above the ground. */
  hop: number;
  breath: number;
  /** Radians aside of where it looks. */
  look: number;
  /** 0 while it is inside its building. */
  scale: number;
  effect: JobEffect | undefined;
  /** An effect is due whenever this changes. */
  beat: number;
  /** The effect belongs to what it works on, and not over its head. */
  atTarget: boolean;
}

/** Where in its work a creature is. */
interface Moment {
  /** Which beat it is, and the seconds since it began. */
  beat: number;
  at: number;
  /** Seconds at this work. */
  time: number;
  /** Up to 6.28; keeps creatures out of step. */
  seed: number;
}

/** Changes a resting pose. All of this runs for every creature in every frame, so nothing is made anew. */
type Recipe = (pose: ActivityPose, moment: Moment) => void;

const RESTING: ActivityPose = {
  lunge: 0,
  windup: 0,
  victory: 0,
  punch: 0,
  hop: 0,
  breath: 0,
  look: 0,
  scale: 1,
  effect: undefined,
  beat: -1,
  atTarget: false,
};
const DOOR_SECONDS = 0.6;
const BUBBLES_EVERY = 3;

const moment: Moment = { beat: 0, at: 0, time: 0, seed: 0 };

/** One blow of magic or of the pick, after gathering strength. */
function strike(pose: ActivityPose, { at, beat }: Moment, from: number, effect: JobEffect): void {
  pose.windup = at < from ? 1 : 0;
  pose.lunge = during(at, from, 0.14);
  pose.punch = fading(at, from, 0.5);
  if (at >= from) show(pose, effect, beat);
}

const WORK: Record<string, { every: number; hold: Recipe }> = {
  spar: {
    every: 2.6,
    hold(pose, { at, beat }) {
      pose.lunge = Math.max(during(at, 0, 0.14), during(at, 0.95, 0.14));
      pose.punch = Math.max(fading(at, 0, 0.4), fading(at, 0.95, 0.4));
      pose.victory = beat % 4 === 3 && at > 1.6 && at < 2.5 ? 1 : 0;
      pose.atTarget = true;
      if (pose.lunge > 0) show(pose, 'spark', 2 * beat + (at > 0.9 ? 1 : 0));
    },
  },
  study: {
    every: 6,
    hold(pose, now) {
      strike(pose, now, 0.7, 'mote');
      pose.look = 0.22 * Math.sin(0.9 * now.time + now.seed);
      pose.breath = 0.02 * Math.sin(2 * now.time + now.seed);
    },
  },
  cast: {
    every: 3.6,
    hold(pose, now) {
      strike(pose, now, 0.6, 'arcane');
      pose.breath = 0.015 * Math.sin(2.4 * now.time + now.seed);
    },
  },
  gather: {
    every: 3.2,
    hold(pose, now) {
      strike(pose, now, 0.55, 'gem');
      pose.atTarget = true;
    },
  },
  hammer: {
    every: 1,
    hold(pose, { at, beat }) {
      pose.lunge = during(at, 0, 0.12);
      pose.punch = fading(at, 0, 0.35);
      pose.atTarget = true;
      if (pose.lunge > 0 && beat % 2 === 0) show(pose, 'dust', beat);
    },
  },
  rest: {
    every: 9,
    hold(pose, { at, time, seed }) {
      pose.breath = 0.035 * Math.sin(2.3 * time + seed);
      pose.victory = at > 6 && at < 7.4 ? 1 : 0;
      const jump = (at - 6) / 0.7;
      if (pose.victory && jump < 2) pose.hop = 6 * Math.abs(Math.sin(Math.PI * jump));
      show(
        pose,
        'bubble',
        Math.floor(sinceFirstBeat(time, BUBBLES_EVERY, seed) / periodOf(BUBBLES_EVERY, seed)),
      );
    },
  },
  patrol: {
    every: 1,
    hold(pose, { time, seed }) {
      pose.look = 0.9 * Math.sin(0.55 * time + seed);
      pose.breath = 0.02 * Math.sin(2.1 * time + seed);
    },
  },
  loot: {
    every: 1,
    hold(pose) {
      pose.victory = 1;
      show(pose, 'sparkle', 0);
    },
  },
  carry: { every: 1.1, hold: (pose, { beat }) => show(pose, 'gem', beat) },
};

export function restingActivity(): ActivityPose {
  return { ...RESTING };
}

/** Changes `pose` to that of an activity after so many seconds. `isStill`: motion is unwanted. */
export function holdPose(
  pose: ActivityPose,
  activity: string,
  time: number,
  seed: number,
  isStill: boolean,
): void {
  setFields(pose, RESTING);
  if (activity === 'away') pose.scale = 0;
  if (activity === 'enter' || activity === 'exit') {
    const outside = isStill ? 1 : smoothstep(0, DOOR_SECONDS, time);
    pose.scale = activity === 'exit' ? outside : 1 - outside;
    if (!isStill) show(pose, 'sparkle', 0);
  }
  const work = Object.hasOwn(WORK, activity) && !isStill ? WORK[activity] : undefined;
  if (!work) return;
  const period = periodOf(work.every, seed);
  const passed = sinceFirstBeat(time, work.every, seed);
  moment.beat = Math.floor(passed / period);
  moment.at = passed - moment.beat * period;
  moment.time = time;
  moment.seed = seed;
  work.hold(pose, moment);
}

function show(pose: ActivityPose, effect: JobEffect, beat: number): void {
  pose.effect = effect;
  pose.beat = beat;
}

function periodOf(every: number, seed: number): number {
  return every * (0.88 + 0.24 * fract((7.31 * seed) / 6.28));
}

function sinceFirstBeat(time: number, every: number, seed: number): number {
  return time + (5.3 * seed * every) / 6.28;
}

function during(at: number, from: number, length: number): number {
  return at >= from && at < from + length ? 1 : 0;
}

function fading(at: number, from: number, length: number): number {
  return at >= from && at < from + length ? 1 - (at - from) / length : 0;
}
