/*
 * Checks the outline rules with plain shapes whose results can be worked out by hand;
 * signedDistance is positive inside an outline and negative outside it.
 */
import { expect, it } from 'vitest';
import { rectangleOutline, scalePoly, signedDistance } from '../../../kit3d/geometry';
import { drawnToBorder, isBorderWall, resizedOutline } from './outlines';

/**
 * An L with arms 100 thick. Scaling it about its centre would push the arms off their own ground,
 * which forces the fallback.
 */
const ELBOW = [
  [0, 0],
  [900, 0],
  [900, 100],
  [100, 100],
  [100, 900],
  [0, 900],
].map(([x, y]) => ({ x, y }));

it('scales a compact wall, and keeps the crown of a bent one on its body', () => {
  const square = rectangleOutline({ x: 0, y: 0 }, 50, 50);
  expect(resizedOutline(square, 0.8, -26)).toEqual(scalePoly(square, 0.8));
  const depths = (factor: number, by: number) =>
    resizedOutline(ELBOW, factor, by).map(({ x, y }) => signedDistance(x, y, ELBOW));
  // The edge moves in by 26, so 20 leaves room for resampling and simplifying.
  expect(Math.min(...depths(0.8, -26))).toBeGreaterThan(20);
  expect(Math.max(...depths(1.2, 24))).toBeLessThan(-20);
});

// On a field of 1000 the limits are 24 to the edge, 340 in width and 460 in depth; the last three
// rows give 20, 360 and 480.
it.each([
  ['free', 500, 50, 50, false],
  ['at the edge', 70, 50, 50, true],
  ['very wide', 500, 180, 50, true],
  ['very deep', 500, 50, 240, true],
])('a %s wall', (_what, x, halfWidth, halfDepth, border) => {
  expect(isBorderWall(rectangleOutline({ x, y: 500 }, halfWidth, halfDepth), { W: 1000, H: 1000 })).toBe(
    border,
  );
});

it('draws a wall in the corner on beyond the edge, but leaves its side to the field where it is', () => {
  const corner = [
    { x: 700, y: 1000 },
    { x: 800, y: 600 },
    { x: 1000, y: 500 },
    { x: 1000, y: 1000 },
  ];
  // The corner at 1000, 1000 moves out to 1118, 1118. Its two neighbours on the edge stay and each
  // gain a point beyond it, which makes three.
  const drawn = drawnToBorder(corner, { W: 1000, H: 1000 });
  const beyond = drawn.filter(({ x, y }) => x > 1000 || y > 1000);
  expect(drawn.filter((point) => !beyond.includes(point))).toEqual(corner.slice(0, 3));
  expect([beyond.length, signedDistance(1050, 1050, drawn) > 0]).toEqual([3, true]);
});
