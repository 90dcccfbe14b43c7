import { expect, it } from 'vitest';
import { holdPose, restingActivity } from './poses';

const SEED = 0;

function poseAt(activity: string, time: number, isStill = false) {
  const pose = restingActivity();
  holdPose(pose, activity, time, SEED, isStill);
  return pose;
}

it('goes in and out through the door, and stays hidden inside', () => {
  expect([0, 0.3, 0.7].map((time) => poseAt('enter', time).scale)).toEqual([1, 0.5, 0]);
  expect([0, 0.3, 0.7].map((time) => poseAt('exit', time).scale)).toEqual([0, 0.5, 1]);
  expect([poseAt('away', 5).scale, poseAt('enter', 0, true).scale]).toEqual([0, 0]);
});

it('sends one effect for each blow, and none while motion is unwanted', () => {
  const effects = (activity: string, isStill = false) => {
    const beats = new Set<string>();
    for (let time = 0; time < 10; time += 1 / 60) {
      const { effect, beat } = poseAt(activity, time, isStill);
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
