// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import { keysOf } from '../../game/core/records';
import { FLASHES, framePaths } from './flash-table';
import { playFlash } from './painted';

// The paths are looked up from the directory in which the tests run.
it('has a picture for every frame', () => {
  expect(
    keysOf(FLASHES)
      .flatMap(framePaths)
      .filter((path) => !existsSync(`public/${path}`)),
  ).toEqual([]);
});

// The flash is due at 900 ms. Frames end it soon after, hence 950; without them the safety timer
// does so at 900 + 400.
it.each([
  ['a visible page', true, 950],
  ['a page whose frames stand still', false, 1300],
])('puts its anchor on the point and takes its canvas away on %s', (_, hasFrames, ms) => {
  vi.useFakeTimers();
  if (!hasFrames) vi.stubGlobal('requestAnimationFrame', () => 0);
  const onDone = vi.fn();
  const canvas = playFlash(document.body, 'levelup', { x: 200, y: 300, width: 320, seconds: 0.9, onDone });
  // Width 320 over 160 sprite pixels doubles everything: left is 200 - 80 * 2, height 135 * 2.
  expect([canvas?.style.left, canvas?.style.height]).toEqual(['40px', '270px']);
  vi.advanceTimersByTime(880);
  expect(canvas?.isConnected).toBe(true);
  vi.advanceTimersByTime(ms - 880);
  // `onDone` comes from the frame loop alone, so the timer's ending leaves it uncalled.
  expect([canvas?.isConnected, onDone.mock.calls.length > 0]).toEqual([false, hasFrames]);
});
