/*
 * Checks which frames the pacer leaves out, and when it lowers and restores its rate, on a made-up
 * clock that moves only as frames are asked for.
 */
import { expect, it } from 'vitest';
import { FramePacer } from './render-quality';

function pacing() {
  const pacer = new FramePacer();
  let now = 0;
  pacer.skips(now);
  /** How many of so many frames were drawn. */
  const drawn = (frames: number, gapMs: number) =>
    Array.from({ length: frames }).filter(() => {
      now += gapMs;
      return !pacer.skips(now);
    }).length;
  return { pacer, drawn };
}

// At 60 a second the least gap is 16.67 - 1.6 = 15.07 ms: 15 is too soon and every second frame is
// drawn, 15.1 passes.
it.each([
  [15, 5],
  [15.1, 10],
  [1000 / 120, 5],
])('of ten frames %d ms apart it draws %i', (gapMs, count) => {
  expect(pacing().drawn(10, gapMs)).toBe(count);
});

it('halves the rate after two slow windows in a row, and tries again after ten seconds', () => {
  const { pacer, drawn } = pacing();
  const rateAfter = (frames: number, gapMs: number) => drawn(frames, gapMs) && pacer.fps;
  // A mean of exactly 38 is not slow, and the quick window between clears the count.
  expect([rateAfter(180, 38), rateAfter(90, 39), rateAfter(90, 17), rateAfter(179, 39)]).toEqual([
    60, 60, 60, 60,
  ]);
  // A pause starts the window anew.
  expect([rateAfter(1, 1000), rateAfter(89, 39), rateAfter(1, 39)]).toEqual([60, 60, 30]);
  // The 270 drawn frames end at 9 s, still sparing; the next window ends at 12 s.
  expect([drawn(540, 1000 / 60), pacer.fps, rateAfter(180, 1000 / 60)]).toEqual([270, 30, 60]);
});
