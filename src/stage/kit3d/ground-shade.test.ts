/*
 * Shades a two-pixel ground of snow and one of sand in turn, then compares the channels of the two
 * resulting shadow colours.
 */
import { expect, it } from 'vitest';
import { groundShade, shadeGround } from './ground-shade';

const SNOW = [230, 240, 255, 255];
const SAND = [225, 190, 130, 255];

it('is much darker than the ground, and cooler, but keeps some of its colour', () => {
  const [onSnow, onSand] = [SNOW, SAND].map((ground) => {
    shadeGround(Uint8ClampedArray.from([...ground, ...ground]));
    // The next ground overwrites the same colour object, so each result has to be copied.
    return groundShade.clone();
  });
  for (const { r, g, b } of [onSnow, onSand]) expect([r < g, g < b, b < 0.35]).toEqual([true, true, true]);
  expect(onSnow.b / onSnow.r).toBeGreaterThan(2 * (onSand.b / onSand.r));
});
