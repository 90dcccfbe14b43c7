import { expect, it } from 'vitest';
import { activityPose } from './poses';

const SEED = 0;
const poseAt = (activity: string, time: number) => activityPose(activity, time, SEED, false);

it('goes in and out through the door, and stays hidden inside', () => {
  expect([0, 0.3, 0.7].map((time) => poseAt('enter', time).scale)).toEqual([1, 0.5, 0]);
  expect([0, 0.3, 0.7].map((time) => poseAt('exit', time).scale)).toEqual([0, 0.5, 1]);
  expect([poseAt('away', 5).scale, activityPose('enter', 0, SEED, true).scale]).toEqual([0, 0]);
});

it('sends one effect for each blow, and none while motion is unwanted', () => {
  const effects = (activity: string, isStill = false) => {
    const beats = new Set<string>();
    for (let time = 0; time < 10; time += 1 / 60) {
      const { effect, beat } = activityPose(activity, time, SEED, isStill);
      if (effect) beats.add(`${effect}${beat}`);
    }
    return beats.size;
  };
  // Two blows every 2.3 seconds; a hammer's dust at every second stroke; one cheer.
  expect(['spar', 'hammer', 'gather', 'loot', 'patrol', 'unheard-of'].map((name) => effects(name))).toEqual([
    9, 6, 4, 1, 0, 0,
  ]);
  expect(effects('spar', true)).toBe(0);
});
