// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { createDuel } from '../../../../game/sim';
import type { Match3dFault } from '../../../../game/wire/match-handoff';
import { simOptionsFromRequest } from '../../../../game/wire/match-request';
import { QualityGovernor } from '../../../kit3d/quality/governor';
import { Stage } from '../../../kit3d/stage';
import { nullRenderer } from '../../../kit3d/testing/null-renderer';
import { sampleRequest } from '../../testing/sample-matches';
import { FaultGuard } from './fault-guard';
import { stuckAboveLow } from './frame-budget';

/**
 * Drives a real guard in a simulated page and collects its faults in an array. Events sent to
 * window and canvas stand for the browser's, `guard.frame` moves the clock of play, and fake
 * timers move the grace period, so the two kinds of time advance separately. Every test gets a new
 * guard, canvas and state; the old guard is disposed because the window is shared and its
 * listeners would hear the next test's errors.
 */
let guard: FaultGuard;
let faults: Match3dFault[];
let canvas: HTMLCanvasElement;
let state = createDuel(simOptionsFromRequest(sampleRequest('duel')));

const throwUncaught = (message: string) =>
  window.dispatchEvent(new ErrorEvent('error', { error: new Error(message) }));
/**
 * A plain event with a `reason` is enough, as that is the only field the guard reads.
 */
const reject = (reason: unknown) =>
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));

/**
 * Eleven seconds at 20 ms make 550 frames; a leftover part counts as a whole frame. The 62.5 and
 * 31.25 ms used below are exact in binary once divided by 1000, so no rounding error builds up
 * over whole seconds.
 */
function playSeconds(seconds: number, frameMs: number, stuck = true): void {
  for (let frame = 0; frame < (seconds * 1000) / frameMs; frame++) guard.frame(frameMs / 1000, true, stuck);
}

beforeEach(() => {
  vi.useFakeTimers();
  faults = [];
  canvas = document.createElement('canvas');
  state = createDuel(simOptionsFromRequest(sampleRequest('duel')));
  // The state is passed as a function, so the guard sees what a test changes later.
  guard = new FaultGuard({ win: window, canvas, state: () => state, mode: 'duel', seed: 'x' });
  guard.arm((fault) => faults.push(fault));
});
afterEach(() => {
  guard.dispose();
  vi.useRealTimers();
});

describe('errors', () => {
  it('a graphics error faults at once, once, with the live state', () => {
    state.t = 12.34;
    throwUncaught('WebGL: INVALID_OPERATION');
    // Fatal as well, but the first fault has already disposed the guard.
    throwUncaught('out of memory');
    expect(faults).toMatchObject([
      { name: 'Match3dFault', kind: 'js-error', handoff: { source: 'live', tick: 370, seed: 'x' } },
    ]);
  });

  it('the fifth ordinary error within ten seconds of play faults', () => {
    throwUncaught('long ago');
    // Moves the first error out of the ten-second window, so that the next four stay one short of
    // the limit.
    playSeconds(11, 20);
    for (const message of ['a', 'b', 'c', 'd']) throwUncaught(message);
    expect(faults).toEqual([]);
    reject(new Error('e'));
    expect(faults[0].message).toBe('5 uncaught errors in 10 s: e');
  });

  it('browser noise and failed downloads never count', () => {
    // Five rounds would reach the limit of five if even one of these kinds counted. The bare
    // string matches a fatal word but is no Error, so it is dropped too.
    for (let round = 0; round < 5; round++) {
      throwUncaught('ResizeObserver loop completed');
      throwUncaught('Script error.');
      reject(new TypeError('Failed to FETCH'));
      reject(Object.assign(new Error('no'), { name: 'NotAllowedError' }));
      reject('shader');
    }
    expect(faults).toEqual([]);
  });
});

describe('a lost graphics context', () => {
  it('may come back once', () => {
    canvas.dispatchEvent(new Event('webglcontextlost'));
    vi.advanceTimersByTime(1000);
    canvas.dispatchEvent(new Event('webglcontextrestored'));
    // Long enough for the grace period to run out, had the restored context not cleared its timer.
    vi.advanceTimersByTime(5000);
    expect(faults).toEqual([]);
    canvas.dispatchEvent(new Event('webglcontextlost'));
    expect(faults[0].message).toBe('WebGL context lost twice');
  });

  it('faults after its grace, with the last checkpoint when the live state is broken', () => {
    playSeconds(4, 20);
    // The first four seconds leave a good checkpoint. From here on no snapshot succeeds, and the
    // failed attempts must not replace it.
    state.fighters[1].hp = Number.NaN;
    playSeconds(4, 20);
    canvas.dispatchEvent(new Event('webglcontextlost'));
    vi.advanceTimersByTime(1500);
    expect(faults).toMatchObject([{ kind: 'context-lost', handoff: { source: 'checkpoint' } }]);
  });
});

describe('slow frames', () => {
  it.each([
    ['low', 'auto', false],
    ['low', 'fixed', false],
    ['high', 'auto', false],
    ['high', 'fixed', true],
  ] as const)('at the least resolution of %s (%s) count against the match: %s', (tier, mode, counted) => {
    const stage = new Stage(canvas, tier, {}, nullRenderer());
    stage.governor = new QualityGovernor(stage, mode);
    stage.setPixelRatio(0);
    expect(stuckAboveLow(stage)).toBe(counted);
  });

  it('are borne while quality can still drop', () => {
    // Every frame is over the 50 ms budget, and only the false `stuck` keeps the minute from
    // faulting.
    playSeconds(60, 62.5, false);
    expect(faults).toEqual([]);
  });

  it('on a pinned tier fault with the 15th slow second when every other second is good', () => {
    playSeconds(8, 31.25);
    let slowSeconds = 0;
    // Good seconds pay back only part of the slow ones: with no payback the 8 s would be full at
    // the eighth slow second, with full payback never. The bound of 40 ends the loop if no fault
    // comes.
    while (faults.length === 0 && slowSeconds < 40) {
      playSeconds(1, 62.5);
      slowSeconds++;
      playSeconds(1, 31.25);
    }
    expect([slowSeconds, faults[0].message]).toEqual([15, 'frames over 50 ms for 8 s on a pinned tier']);
  });
});
