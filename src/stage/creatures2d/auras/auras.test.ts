// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { shadeColour } from '../../../game/core/colour';
import { openPage, recordingPen, type Stroke } from '../testing/page';
import { auraFx } from '.';
import { rainbowColour } from './colours';
import type { AuraOptions } from './types';

/**
 * Joins the back and front passes into one list. `front` comes after the spread, so a caller's
 * options can't override it. The pen must come back with full opacity and no transform, or one
 * aura would leak into the next drawing.
 */
function picture(id: string, time: number, options: AuraOptions = {}): Stroke[] {
  const { pen, strokes } = recordingPen();
  for (const front of [false, true]) auraFx.draw(pen, id, 100, 100, 200, time, { ...options, front });
  expect([pen.globalAlpha, pen.getTransform().isIdentity]).toEqual([1, true]);
  return strokes.filter(({ call }) => call !== 'setLineDash' && call !== 'beginPath');
}

const inked = (strokes: Stroke[]) =>
  strokes.filter(({ call }) => ['fill', 'stroke', 'drawImage'].includes(call));
/**
 * Flattens a recording to its opacities and numeric arguments, so that two pictures can be
 * compared; arguments of other types are left out.
 */
const numbers = (strokes: Stroke[]) =>
  strokes.flatMap(({ args, alpha }) => [alpha, ...args.filter((arg) => typeof arg === 'number')]);

beforeEach(() => openPage());

it.each(auraFx.ids())(
  '%s moves, depends on nothing but its arguments, and obeys opacity and low mode',
  (id) => {
    const usual = picture(id, 2.4);
    expect(numbers(usual).every(Number.isFinite)).toBe(true);
    expect(numbers(picture(id, 7.1))).not.toEqual(numbers(usual));
    expect(numbers(picture(id, 2.4))).toEqual(numbers(usual));
    // Same strokes in the same order, each at 0.45 of its usual opacity.
    expect(inked(picture(id, 2.4, { alpha: 0.45 })).map(({ alpha }) => alpha)).toEqual(
      inked(usual).map(({ alpha }) => expect.closeTo(0.45 * alpha)),
    );
    expect(inked(picture(id, 2.4, { low: true })).length).toBeLessThan(inked(usual).length);
  },
);

it('draws each particle in one pass only, the ring behind, and slower under reduced motion', () => {
  const count = (front: boolean, call: string) => {
    const { pen, strokes } = recordingPen();
    auraFx.draw(pen, 'gold', 0, 0, 100, 1, { front });
    return strokes.filter((stroke) => stroke.call === call).length;
  };
  // The arcs are summed over both passes: a particle drawn in both would raise the sum above nine.
  expect([count(false, 'stroke'), count(true, 'stroke'), count(false, 'arc') + count(true, 'arc')]).toEqual([
    3,
    0,
    8 + 1,
  ]);
  // Reduced motion runs time at 0.4 of its pace, so second 10 looks like second 4.
  expect(numbers(picture('gold', 10, { reducedMotion: true }))).toEqual(numbers(picture('gold', 4)));
});

it('parts a match into the floor, whose ring is round, and what moves around the body', () => {
  const drawn = (view: AuraOptions['view']) => {
    const { pen, strokes } = recordingPen();
    for (const front of [false, true]) auraFx.draw(pen, 'inferno', 100, 100, 200, 1, { view, front });
    return strokes;
  };
  const rings = (strokes: Stroke[]) => strokes.filter(({ call }) => call === 'ellipse');
  // The third and fourth arguments of `ellipse` are its radii; equal ones make a circle.
  const [, , across, deep] = rings(drawn('floor'))[0].args;
  expect([deep === across, rings(drawn('match')).length]).toEqual([true, 0]);
  expect(inked(drawn('match')).length + inked(drawn('floor')).length).toBe(inked(drawn('portrait')).length);
});

it('draws nothing for what it does not know, nor after a burst has ended', () => {
  const { pen, strokes } = recordingPen();
  // `constructor` is found on any plain object by inheritance, so it shows that recipes are looked
  // up by own keys. A size of NaN fails the `size > 0` test.
  const asked = [
    auraFx.draw(pen, 'none', 0, 0, 9, 0),
    auraFx.draw(pen, 'constructor', 0, 0, 9, 0),
    auraFx.draw(pen, 'gold', 0, 0, Number.NaN, 0),
  ];
  auraFx.burst(pen, 'gold', 0, 0, 100, 1);
  expect([asked, strokes]).toEqual([[false, false, false], []]);
  // An unknown id still bursts, with stars. At progress 0 the ring is centred 0.08 of the side
  // above the anchor, with radii of 0.2 and 0.22: -8, 20 and 22 for a side of 100.
  auraFx.burst(pen, 'none', 0, 0, 100, 0, 'gold');
  expect(strokes.find(({ call }) => call === 'ellipse')?.args.slice(0, 4)).toEqual([0, -8, 20, 22]);
});

it('mixes its colours', () => {
  // 7 degrees rounds to step 0; -120 is step -8, which counts from the end of the 24 hues to the
  // one at 240 degrees.
  expect([0, 7, 120, -120].map(rainbowColour)).toEqual(['#fb5656', '#fb5656', '#56fb56', '#5656fb']);
  expect([1, -1, 0.5].map((amount) => shadeColour('#000000', amount))).toEqual([
    '#fffcf0',
    '#2a1710',
    '#807e78',
  ]);
});
