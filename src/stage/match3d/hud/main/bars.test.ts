// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { LabelSpace } from '../screen/label-space';
import { HealthTrail, healthLevel } from './health-bar';

test('the ghost waits for the fill to settle, drains, and never trails a rise', () => {
  const trail = new HealthTrail();
  const play = (share: number, frames: number) => {
    for (let frame = 0; frame < frames; frame++) trail.follow(share, 1 / 60);
  };
  // From a full bar, one frame covers 0.15 of the 0.5 lost.
  play(0.5, 1);
  expect(trail.fill).toBeCloseTo(0.85);
  // 36 frames in all, 0.6 seconds, and the ghost has not moved yet.
  play(0.5, 35);
  expect(trail.ghost).toBe(1);
  play(0.5, 120);
  expect(trail.ghost).toBeCloseTo(0.5);
  // One frame suffices: on a rise the ghost jumps to the new share exactly.
  play(0.9, 1);
  expect(trail.ghost).toBe(0.9);
});

test('a bar near a threshold keeps its colour', () => {
  // The former level matters: 0.26 stays low if it was low, and 0.28 gets out.
  expect([healthLevel(0.26), healthLevel(0.26, 'low'), healthLevel(0.28, 'low')]).toEqual([
    'mid',
    'low',
    'mid',
  ]);
  expect([healthLevel(0.51), healthLevel(0.51, 'mid')]).toEqual(['full', 'mid']);
});

test('of labels that lie on each other only the first keeps its place, in every frame anew', () => {
  const space = new LabelSpace();
  for (let frame = 0; frame < 2; frame++) {
    space.clear();
    // The second label overlaps the first; the third overlaps only the refused one, which holds no
    // room.
    expect([0, 30, 60].map((left) => space.take(left, 0, left + 40, 10))).toEqual([true, false, true]);
  }
});
