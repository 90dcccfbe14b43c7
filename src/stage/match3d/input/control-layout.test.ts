/*
 * Checks the layout for phones held both ways and a tablet, then exact places, dragged controls
 * and the left-handed mirror.
 */
import { expect, it } from 'vitest';
import { layoutControls } from './control-layout';

it.each([
  [844, 390],
  [390, 844],
  [1366, 1024],
])('on %d x %d every control is on screen and none covers another', (width, height) => {
  const { move, aim, special, superB, dash, baseR } = layoutControls(width, height, {
    specials: true,
    safeSide: 21,
    safeBot: 21,
  });
  // The sticks are bare points and borrow `baseR`. The count of five makes sure that the special
  // is really there.
  const circles = [{ ...move, r: baseR }, { ...aim, r: baseR }, superB, dash, ...(special ? [special] : [])];
  expect(circles).toHaveLength(5);
  for (const a of circles) {
    expect(Math.min(a.x, a.y, width - a.x, height - a.y)).toBeGreaterThanOrEqual(a.r);
    for (const b of circles.filter((other) => other !== a))
      expect(Math.hypot(a.x - b.x, a.y - b.y)).toBeGreaterThanOrEqual(a.r + b.r);
  }
});

it('without specials the super sits above the aim stick', () => {
  // The stick is 14% of 844 from the right, 118.16, and the super 34 further in.
  expect(layoutControls(844, 390)).toMatchObject({
    special: null,
    aim: { x: 725.84, y: 312 },
    superB: { x: 691.84, y: 216 },
  });
});

it('keeps dragged controls on screen, and mirrors them with their offsets for the left hand', () => {
  // The huge drag stops at the stick's radius, 52, and the NaN counts as no drag.
  const offsets = { move: { dx: -999, dy: 0 }, dash: { dx: -20, dy: Number.NaN } };
  const right = layoutControls(844, 390, { offsets });
  const left = layoutControls(844, 390, { offsets, lefty: true });
  expect(right.move.x).toBe(52);
  expect([left.move.x, left.dash.x, left.dash.y]).toEqual([844 - 52, 844 - right.dash.x, 216]);
});
