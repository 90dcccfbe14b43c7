/*
 * Checks the power code step by step: merging into the shared state, deriving caps, gating frames,
 * reading address switches and carrying time between frames. The first test leaves `thermal: 2` in
 * the module's state, so the caps test builds its inputs from `DEFAULT_POWER` instead of reading
 * that state.
 */
import { expect, it, vi } from 'vitest';
import { countAcc, thinnedStep } from '../rates';
import { FrameGate } from './frame-gate';
import { govFloor, gpuFeature } from './gpu-switches';
import { powerCaps } from './power-caps';
import { DEFAULT_POWER, onPowerChange, powerState, setPowerState } from './power-state';

it('takes only known fields of the right type, and tells listeners only of changes', () => {
  const listener = vi.fn();
  const stop = onPowerChange(listener);
  // The first has the wrong type, the second equals the default and the third is no record, so
  // only the last reaches the listener, without `other`.
  for (const partial of [{ thermal: '2' }, { saverFps: 30 }, null, { thermal: 2, other: 1 }])
    setPowerState(partial);
  stop();
  expect(listener).toHaveBeenCalledTimes(1);
  expect(powerState()).toEqual({ ...DEFAULT_POWER, thermal: 2 });
});

it.each([
  [{}, { fpsCap: 0, reason: 'off' }],
  [
    { mobile: true, highFps: true },
    { fpsCap: 0, reason: 'high-fps' },
  ],
  [
    { mobile: true, saverFps: 12 },
    { fpsCap: 20, prCap: 0, reason: 'default-30' },
  ],
  [
    { lowPower: true, saverFps: 0 },
    { fpsCap: 30, prCap: 1.25, calmFx: true },
  ],
  [
    { lowPower: true, saverAllowed: false },
    { fpsCap: 0, calmFx: false },
  ],
])('caps a phone in the state %o', (power, caps) => {
  expect(powerCaps({ ...DEFAULT_POWER, ...power }, true)).toMatchObject(caps);
});

it('keeps capped frames on a grid, and starts it anew after a stall', () => {
  const gate = new FrameGate(30);
  // The period is 33.3 ms. The frame at 32 comes within the jitter and is booked on slot 33.3, so
  // 66 is measured from there. At 200 the gap from slot 66.7 exceeds 2.5 periods, and the grid
  // restarts at 200.
  expect([0, 16.7, 32, 50, 66, 83, 200, 216.7, 233].filter((now) => gate.gate(now))).toEqual([
    0, 32, 66, 200, 233,
  ]);
});

it('reads the renderer switches', () => {
  expect(['?gpu=all', '?gpu=all,off', '?gpu=gov', ''].map((query) => gpuFeature('fxaa', query))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  // The range includes its ends, so 1.5 passes; NaN from `x` fails both comparisons.
  expect(['.2', 'x', '1.5', 'sharp'].map((value) => govFloor(0.85, `?govfloor=${value}`))).toEqual([
    undefined,
    undefined,
    1.5,
    0.85,
  ]);
});

it('loses neither time nor spawns between frames', () => {
  const held = { dt: 0, n: 0 };
  // Held steps return -1, and the third hands over all 3 units at once. The unthinned last call
  // releases the 1 still held plus its own 1.
  expect([true, true, true, true, false].map((thin) => thinnedStep(held, 1, thin, 3))).toEqual([
    -1, -1, 3, -1, 2,
  ]);
  expect(countAcc(countAcc(0, 30, 1 / 60).acc, 30, 1 / 60)).toEqual({ n: 1, acc: 0 });
});
