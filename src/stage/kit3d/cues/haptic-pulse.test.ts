// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { setSetting } from '../page/settings';
import { hapticPulse } from './haptic-pulse';

it('drops a pulse that crowds the last unless it is heavy, and all when the player says so', () => {
  vi.useFakeTimers();
  const vibrate = vi.fn();
  vi.stubGlobal('navigator', { vibrate });
  hapticPulse('light');
  vi.advanceTimersByTime(10);
  hapticPulse('medium');
  hapticPulse('heavy');
  // The heavy pulse at 10 ms restarted the gap, so by 60 ms a full 50 ms have passed, more than
  // the 45 needed, and the success pulse gets through.
  vi.advanceTimersByTime(50);
  hapticPulse('success');
  setSetting('haptics', false);
  hapticPulse('heavy');
  expect(vibrate.mock.calls.flat()).toEqual([[8], [30], [12, 40, 24]]);
});
