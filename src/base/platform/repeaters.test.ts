// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { idleLoop } from './idle-loop';
import { announceAppState } from './visibility';
import { visibleInterval } from './visible-interval';

function setHidden(hidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it.each([
  ['a hidden page', setHidden],
  ['an app in the background', (away: boolean) => announceAppState(!away)],
])('an interval rests in %s and catches up after', (_, setAway) => {
  const work = vi.fn(() => JSON.parse('{'));
  const interval = visibleInterval(work, 1000);
  vi.advanceTimersByTime(2000);
  setAway(true);
  interval.start();
  vi.advanceTimersByTime(5000);
  expect([work.mock.calls.length, interval.running()]).toEqual([2, false]);
  setAway(false);
  expect(work).toHaveBeenCalledTimes(3);
  interval.stop();
  setAway(false);
  expect([work.mock.calls.length, vi.getTimerCount()]).toEqual([3, 0]);
});

it('an idle loop keeps its rate, parks while away and ends at a failure', () => {
  const work = vi.fn();
  const loop = idleLoop(work, { fps: 0 });
  loop.start();
  vi.advanceTimersByTime(320);
  expect(work).toHaveBeenCalledTimes(10);
  setHidden(true);
  vi.advanceTimersByTime(5000);
  work.mockClear().mockImplementation(() => JSON.parse('{'));
  setHidden(false);
  vi.advanceTimersByTime(320);
  expect(work.mock.calls).toEqual([[expect.any(Number), 1000 / 30]]);
  expect(loop.running()).toBe(false);
});
