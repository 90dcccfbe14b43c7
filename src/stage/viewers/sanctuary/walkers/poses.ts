// How a creature holds itself at its work, as a function of the seconds it has been at it.
import { fract, smoothstep } from '../../../../game/core/numbers';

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
  effect?: JobEffect;
  /** An effect is due whenever this changes. */
  beat: number;
  /** The effect belongs to what it works on, and not over its head. */
  atTarget: boolean;
}

interface Beat {
  /** Which beat it is, and the seconds since it began. */
  number: number;
  at: number;
}
type Moment = Beat & { time: number; seed: number };
type Recipe = (moment: Moment) => Partial<ActivityPose>;

const RESTING: ActivityPose = {
  ...{ lunge: 0, windup: 0, victory: 0, punch: 0, hop: 0, breath: 0, look: 0, scale: 1 },
  ...{ beat: -1, atTarget: false },
};
const DOOR_SECONDS = 0.6;
const BUBBLES_EVERY = 3;

/** One blow of magic or of the pick, after gathering strength. */
function strike({ at, number }: Beat, from: number, effect: JobEffect): Partial<ActivityPose> {
  return {
    windup: at < from ? 1 : 0,
    lunge: during(at, from, 0.14),
    punch: fading(at, from, 0.5),
    ...(at >= from && { effect, beat: number }),
  };
}

const WORK: Record<string, { every: number; pose: Recipe }> = {
  spar: {
    every: 2.6,
    pose: ({ at, number }) => {
      const lunge = Math.max(during(at, 0, 0.14), during(at, 0.95, 0.14));
      return {
        lunge,
        punch: Math.max(fading(at, 0, 0.4), fading(at, 0.95, 0.4)),
        victory: number % 4 === 3 && at > 1.6 && at < 2.5 ? 1 : 0,
        atTarget: true,
        ...(lunge > 0 && { effect: 'spark', beat: 2 * number + (at > 0.9 ? 1 : 0) }),
      };
    },
  },
  study: {
    every: 6,
    pose: (moment) => ({
      ...strike(moment, 0.7, 'mote'),
      look: 0.22 * Math.sin(0.9 * moment.time + moment.seed),
      breath: 0.02 * Math.sin(2 * moment.time + moment.seed),
    }),
  },
  cast: {
    every: 3.6,
    pose: (moment) => ({
      ...strike(moment, 0.6, 'arcane'),
      breath: 0.015 * Math.sin(2.4 * moment.time + moment.seed),
    }),
  },
  gather: { every: 3.2, pose: (moment) => ({ ...strike(moment, 0.55, 'gem'), atTarget: true }) },
  hammer: {
    every: 1,
    pose: ({ at, number }) => {
      const lunge = during(at, 0, 0.12);
      const effect = lunge > 0 && number % 2 === 0 ? 'dust' : undefined;
      return { lunge, punch: fading(at, 0, 0.35), atTarget: true, ...(effect && { effect, beat: number }) };
    },
  },
  rest: {
    every: 9,
    pose: ({ at, time, seed }) => {
      const isHappy = at > 6 && at < 7.4;
      const jump = (at - 6) / 0.7;
      return {
        breath: 0.035 * Math.sin(2.3 * time + seed),
        victory: isHappy ? 1 : 0,
        hop: isHappy && jump < 2 ? 6 * Math.abs(Math.sin(Math.PI * jump)) : 0,
        ...{ effect: 'bubble', beat: beatAt(time, BUBBLES_EVERY, seed).number },
      };
    },
  },
  patrol: {
    every: 1,
    pose: ({ time, seed }) => ({
      look: 0.9 * Math.sin(0.55 * time + seed),
      breath: 0.02 * Math.sin(2.1 * time + seed),
    }),
  },
  loot: { every: 1, pose: () => ({ victory: 1, effect: 'sparkle', beat: 0 }) },
  carry: { every: 1.1, pose: ({ number }) => ({ effect: 'gem', beat: number }) },
};

/** `seed` runs to 6.28 and keeps creatures out of step. `isStill`: motion is unwanted. */
export function activityPose(activity: string, time: number, seed: number, isStill: boolean): ActivityPose {
  if (activity === 'away') return { ...RESTING, scale: 0 };
  if (activity === 'enter' || activity === 'exit') {
    const outside = isStill ? 1 : smoothstep(0, DOOR_SECONDS, time);
    const scale = activity === 'exit' ? outside : 1 - outside;
    return { ...RESTING, scale, ...(!isStill && { effect: 'sparkle', beat: 0 }) };
  }
  const work = Object.hasOwn(WORK, activity) && !isStill ? WORK[activity] : undefined;
  if (!work) return RESTING;
  return { ...RESTING, ...work.pose({ ...beatAt(time, work.every, seed), time, seed }) };
}

function beatAt(time: number, every: number, seed: number): Beat {
  const share = seed / 6.28;
  const period = every * (0.88 + 0.24 * fract(7.31 * share));
  const passed = time + 5.3 * share * every;
  const number = Math.floor(passed / period);
  return { number, at: passed - number * period };
}

function during(at: number, from: number, length: number): number {
  return at >= from && at < from + length ? 1 : 0;
}

function fading(at: number, from: number, length: number): number {
  return at >= from && at < from + length ? 1 - (at - from) / length : 0;
}
