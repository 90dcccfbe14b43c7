// @vitest-environment happy-dom
import { describe, expect, it, vi } from 'vitest';
import { setPowerState } from '../../kit3d/power/power-state';
import { reportUncaught } from './failures';
import { createFrameScheduler, type FrameMode } from './frame-scheduler';
import { watchPower } from './power-policy';

/** A scheduler on a display of 60 Hz that the test drives. */
function display(mode: FrameMode) {
  const page = { mode, running: true, now: 0, draw: vi.fn() };
  const requests: FrameRequestCallback[] = [];
  const scheduler = createFrameScheduler({
    name: 'test',
    mode: () => page.mode,
    running: () => page.running,
    draw: page.draw,
    // `push` returns the new length, which serves as the request's number. The scheduler has at
    // most one request open, so `pop` finds the right one.
    raf: (callback) => requests.push(callback),
    caf: () => requests.pop(),
  });
  const drawnIn = (frames: number): number => {
    const before = scheduler.stats.drawn;
    for (let frame = 0; frame < frames; frame++) {
      page.now += 1000 / 60;
      // While the scheduler is parked there is nothing to pop, yet the time goes on.
      requests.pop()?.(page.now);
    }
    return scheduler.stats.drawn - before;
  };
  return { page, scheduler, drawnIn };
}

describe('the frame scheduler', () => {
  it.each([
    ['full', 60],
    ['idle', 20],
    ['static', 0],
  ] as const)('in mode %s draws %i frames a second', (mode, frames) => {
    const { scheduler, drawnIn } = display(mode);
    // A rate of 0 is ignored, so idle stays at 20. Its gap is 1000 / 20 - 2 = 48 ms, which three
    // frames of 16.7 ms reach: every third frame is drawn, 20 of 60.
    scheduler.setIdleFps(0);
    expect(drawnIn(60)).toBe(frames);
  });

  it('asks for no frame while paused, and makes no jump after a pause or a stall', () => {
    const { page, scheduler, drawnIn } = display('full');
    drawnIn(1);
    // A stall while running: the step would be about 2 seconds, but is cut to 0.1.
    page.now += 2000;
    drawnIn(1);
    page.running = false;
    // Two ticks drew, and the third found the page paused and asked for no more, so the other 599
    // frames reach nobody.
    expect([drawnIn(600), scheduler.stats.ticks, scheduler.stats.paused]).toEqual([0, 3, 1]);
    page.running = true;
    scheduler.wake();
    // Ten seconds have passed, but the first step after `wake` is again 1/60.
    drawnIn(1);
    expect(page.draw.mock.calls.map(([dt]) => dt)).toEqual([1 / 60, 0.1, 1 / 60]);
  });

  it('outlives a draw that throws, but not its stop', () => {
    const { page, scheduler, drawnIn } = display('full');
    page.draw.mockImplementationOnce(() => JSON.parse('{'));
    expect(() => drawnIn(1)).toThrow();
    // The frame after the one that threw had been requested before the draw, so none of the five
    // is lost.
    expect(drawnIn(5)).toBe(5);
    scheduler.stop();
    scheduler.wake();
    expect(drawnIn(5)).toBe(0);
  });
});

it('reports three uncaught errors, and harmless ones never', () => {
  const send = vi.fn();
  reportUncaught(send);
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: 'one' }));
  // The first two are harmless and use up none of the three reports. With 'one' already sent,
  // 'two' and 'three' fill the limit and 'four' is dropped.
  for (const message of ['ResizeObserver loop limit', 'Script error.', 'two', 'three', 'four'])
    window.dispatchEvent(new ErrorEvent('error', { message }));
  expect(send.mock.calls.map(([, { why }]) => why)).toEqual([
    'uncaught: one',
    'uncaught: two',
    'uncaught: three',
  ]);
});

it('spends less in Low Power Mode or heat, and says so only when that changes', () => {
  const given: unknown[] = [];
  watchPower(
    () => 3,
    ({ pr, idleFps }) => given.push([pr, idleFps]),
    { innerWidth: 390, innerHeight: 844 },
  );
  // Heat that joins low power leaves the policy as it was, so it brings no news. While
  // `thermalGov` is on, heat also keeps eco going after low power ends.
  for (const change of [{ lowPower: true }, { thermal: 2 }, { lowPower: false }, { thermalGov: false }])
    setPowerState(change);
  expect(given).toEqual([
    [3, 20],
    [1.25, 15],
    [3, 20],
  ]);
});
