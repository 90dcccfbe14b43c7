/*
 * Drives the match loop by hand, with a clock that starts at 100 ms and a list in place of the
 * browser's frame requests, and records which handlers ran with which `dt`. Times run in
 * milliseconds, so a frame at 120 gives 0.02 seconds.
 */
import { expect, it } from 'vitest';
import { lend } from '../../../base/ui/testing/app-page';
import { matchLoop, NEXT, STOP } from './loop';

/** Offers a frame at each of the times for as long as the loop asks for one. */
function run(
  times: number[],
  answers: { before?: unknown; after?: unknown; aliveUntil?: number } = {},
): string[] {
  const calls: string[] = [];
  const asked: ((time: number) => void)[] = [];
  const handler = (name: 'before' | 'after') => (_time: number, dt: number) => {
    calls.push(`${name} ${dt}`);
    return answers[name];
  };
  matchLoop
    .install({ raf: (frame) => asked.push(frame), now: () => 100 })
    .create({
      alive: (time) => time <= (answers.aliveUntil ?? Infinity),
      before: handler('before'),
      after: handler('after'),
    })
    .start();
  // A loop that has stopped leaves the list empty, and the remaining times go nowhere.
  for (const time of times) asked.pop()?.(time);
  return calls;
}

it.each([
  [{}, ['before 0.02', 'after 0.02', 'before 0.25', 'after 0.25']],
  [{ before: NEXT }, ['before 0.02', 'before 0.25']],
  [{ before: STOP }, ['before 0.02']],
  [{ after: STOP }, ['before 0.02', 'after 0.02']],
  [{ aliveUntil: 0 }, []],
])('a frame and a stall, answered with %o', (answers, calls) => {
  // The second frame comes two seconds after the first, yet counts as 0.25.
  expect(run([120, 2120], answers)).toEqual(calls);
});

it("carries a skipped frame's time into the next", () => {
  // The skipped frame must not move the loop's clock: 140 - 100 makes 0.04.
  lend({ render: { quality: { paceSkip: (time: number) => time === 120 } } });
  expect(run([120, 140], { before: NEXT })).toEqual(['before 0.04']);
});
