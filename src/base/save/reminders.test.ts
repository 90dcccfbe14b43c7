// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { scheduleNotifs } from './reminders';
import { S } from './store';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['the service worker, the only way on Android', true],
  ['the page where there is no worker', false],
])('an egg that is ready is told by %s', async (_way, hasWorker) => {
  const shown: string[] = [];
  class PageNotification {
    static permission = 'granted';
    constructor(title: string) {
      // Throws as a browser that leaves notifying to the worker would. If `notifSend` took the
      // constructor here, the error would be reported, `shown` would stay empty, and the last
      // check would fail.
      if (hasWorker) throw new TypeError('Illegal constructor');
      shown.push(title);
    }
  }
  const worker = { active: {}, showNotification: async (title: string) => void shown.push(title) };
  const serviceWorker = { getRegistration: async () => (hasWorker ? worker : undefined) };
  // The clock is faked before the egg is made, so that the egg and `scheduleNotifs` agree on the
  // time: silent at 59,000 ms, ready at 60,000, told by 61,000.
  vi.useFakeTimers();
  vi.stubGlobal('Notification', PageNotification);
  vi.stubGlobal('navigator', { serviceWorker });
  Object.assign(S, { eggs: [{ hatchStartMs: Date.now(), hatchMs: 60_000 }] });

  scheduleNotifs();
  await vi.advanceTimersByTimeAsync(59_000);
  expect(shown).toEqual([]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(shown).toHaveLength(1);
});
