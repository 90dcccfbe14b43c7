// Outlines for the regions' landmarks, as "x,y x,y …" around the foot. A landmark is about 300 wide and 300 tall.
import { TAU } from '../../../src/game/core/numbers';
import type { FigurePart } from '../landscape/composition';

type Corner = readonly [x: number, y: number];

/**
 * Curried: the first call fixes `is`, the second takes one colour and any number of outlines and
 * returns one part per outline, in their order.
 */
const shapesOf =
  (is: FigurePart['is']) =>
  (colour: string, ...outlines: string[]): FigurePart[] =>
    outlines.map((points) => ({ points, colour, is }));

export const built = shapesOf('built');
export const round = shapesOf('round');
export const light = shapesOf('light');
export const beam = shapesOf('beam');

/**
 * Reads back what joined writes. Corners must be parted by exactly one space, since a second one
 * would count as a corner of its own.
 */
export function cornersOf(points: string): Corner[] {
  return points.split(' ').map((corner) => {
    const [x, y] = corner.split(',').map(Number);
    return [x, y];
  });
}

function joined(corners: readonly Corner[]): string {
  return corners.map(([x, y]) => `${Math.round(x)},${Math.round(y)}`).join(' ');
}

/**
 * `wide` and `tall` are measured from the centre, so the oval spans twice each.
 */
export function oval(x: number, y: number, wide: number, tall = wide): string {
  return joined(
    Array.from({ length: 24 }, (_, step) => [
      x + Math.cos((step / 24) * TAU) * wide,
      y + Math.sin((step / 24) * TAU) * tall,
    ]),
  );
}

/**
 * Outer and inner corners alternate. With 4 tips they are 45° apart: step 0 points straight up at
 * `outer`, step 1 is on `inner`, step 2 points right.
 */
export function star(x: number, y: number, outer: number, inner: number, tips = 4): string {
  const corner = (step: number): Corner => {
    const [angle, reach] = [(step * Math.PI) / tips, step % 2 ? inner : outer];
    return [x + Math.sin(angle) * reach, y - Math.cos(angle) * reach];
  };
  return joined(Array.from({ length: tips * 2 }, (_, step) => corner(step)));
}

/** Standing on `foot`, and narrowing to `topWidth`. */
export function block(x: number, foot: number, width: number, height: number, topWidth = width): string {
  return joined([
    [x - width / 2, foot],
    [x - topWidth / 2, foot - height],
    [x + topWidth / 2, foot - height],
    [x + width / 2, foot],
  ]);
}

/** A crystal: its whole outline, and the facet that catches the light. */
export function shard(
  x: number,
  width: number,
  height: number,
  lean = 0,
  foot = 0,
): [whole: string, facet: string] {
  // Takes shares of the width and height. The lean grows with `up`, so the foot stays put and the
  // tip shifts by all of `lean`.
  const at = (across: number, up: number): Corner => [x + across * width + lean * up, foot - up * height];
  return [
    joined([at(-0.36, 0), at(-0.5, 0.7), at(0, 1), at(0.5, 0.7), at(0.36, 0)]),
    joined([at(-0.36, 0), at(-0.5, 0.7), at(0, 1), at(0.04, 0)]),
  ];
}

export function crystals(
  colour: string,
  facetColour: string,
  ...shards: ReturnType<typeof shard>[]
): FigurePart[] {
  return shards.flatMap(([whole, facet]) => [...built(colour, whole), ...built(facetColour, facet)]);
}

/** A limb along the points that thins towards the last. */
export function limb(points: string, width: number, tipWidth = 3): string {
  // At least two points are needed, because the taper divides by the length less one.
  const spine = cornersOf(points);
  const side = (sign: number) =>
    spine.map(([x, y], index): Corner => {
      // The limb's direction here runs from the previous point to the next; at either end the
      // point itself stands in for the missing neighbour.
      const [[fromX, fromY], [toX, toY]] = [
        spine[index - 1] ?? spine[index],
        spine[index + 1] ?? spine[index],
      ];
      // Tapers by index, not by distance: 20 wide with a tip of 4 over three points gives halves
      // of 10, 6 and 2.
      const half = (width + ((tipWidth - width) * index) / (spine.length - 1)) / 2;
      const across = (sign * half) / Math.hypot(toX - fromX, toY - fromY);
      return [x + (fromY - toY) * across, y + (toX - fromX) * across];
    });
  // Down one side and back along the other, or the outline would cross itself.
  return joined([...side(1), ...side(-1).reverse()]);
}

export function bolt(x: number, y: number, size: number): string {
  return joined(
    cornersOf('10,0 -26,56 -4,56 -18,104 30,40 6,40 34,0').map(([across, down]) => [
      x + across * size,
      y + down * size,
    ]),
  );
}

/** The outline and its mirror image. */
export function pair(points: string): [string, string] {
  // Mirrored about x = 0, so the points must be drawn relative to the landmark's middle line.
  return [points, joined(cornersOf(points).map(([x, y]) => [-x, y]))];
}
