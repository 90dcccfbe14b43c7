/*
 * Checks the storm's phases, countdown and chip opacity at moments around each change, with the
 * default start at 10 s and 150 s of shrinking.
 */
import { expect, test } from 'vitest';
import { stormPhase } from './storm-phase';

// At 10.75 s the chip is half faded: 1 - 0.75 / 1.5 = 0.5.
test.each([
  [4.9, 'calm', false, 0, 6],
  [5, 'warn', true, 0, 5],
  [5.35, 'warn', true, 1, 5],
  [9.2, 'warn', true, 1, 1],
  [10, 'shrinking', true, 1, 0],
  [10.75, 'shrinking', true, 0.5, 0],
  [11.5, 'shrinking', false, 0, 0],
  [160, 'closed', false, 0, 0],
])('at %f s the storm is %s', (time, phase, banner, alpha, secs) => {
  expect(stormPhase(time, {})).toMatchObject({ phase, banner, alpha: expect.closeTo(alpha), secs });
});
