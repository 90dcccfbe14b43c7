// Gems and coins by the heap, so that a prize looks like what it is worth.
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { GOLD, WOOD } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly } from '../../../src/base/ui/icons/shapes';
import { bothSides, sparkle, transformed } from '../drawing';
import { family } from './family';

/** However small a gem or coin is, its outline keeps this width. */
const OUTLINE = 2.2;
/**
 * For shapes drawn at full scale, whose outline needs no correction.
 */
const BOUND = { line: OUTLINE, lift: 2 };

/**
 * The position is that of the gem's grid centre, size is a scale where 1 fills the grid, and turn
 * is in degrees.
 */
type Place = readonly [x: number, y: number, size: number, turn: number];

/**
 * Later gems cover earlier ones, so the two lower gems come last.
 */
const CHESTFUL: readonly Place[] = [
  [16, 27, 0.36, -26],
  [48, 27, 0.36, 26],
  [32, 19, 0.42, 4],
  [24, 32, 0.38, -10],
  [41, 32, 0.38, 14],
];

/**
 * The coin piles take their numbers from the index: feet at 54, 51 and 54, counts of 3, 5 and 4.
 * The middle pile therefore starts higher and is the tallest, and the two loose coins lie in
 * front.
 */
export const HEAPS = family('icons/heaps', 160, {
  'gems-pair': () => gems([43, 22, 0.56, 14], [24, 37, 0.76, -8]),
  'gems-trio': () => gems([17, 24, 0.52, -16], [47, 22, 0.52, 14], [32, 40, 0.7, 0]),
  'gems-pile': () =>
    gems(
      [32, 16, 0.42, 5],
      [20, 30, 0.42, -20],
      [44, 30, 0.42, 18],
      [15, 47, 0.42, 30],
      [49, 47, 0.42, -30],
      [32, 46, 0.5, 0],
    ),
  'gems-chest': chest,
  'coins-pile': () =>
    [17, 32, 47].map((x, index) => stack(x, 54 - (index % 2) * 3, 3 + ((index * 2) % 3))).join('') +
    coin(23, 47, 11) +
    coin(45, 49, 10),
});

function gems(...places: readonly Place[]): string {
  return places.map(gem).join('');
}

function gem([x, y, size, turn]: Place): string {
  // The line is divided by the size because the transform below shrinks it again: at 0.42 it is
  // drawn 5.24 wide and ends as 2.2. A size of 0 would make it infinite. The facets then go over
  // this single outlined body.
  const cut =
    piece(poly('18,9 46,9 58,25 32,57 6,25', 3), '#b35cff', { line: OUTLINE / size, lift: 2 }) +
    mark('M18 9L22 25L32 9z', '#e9c8ff') +
    mark('M32 9L42 25L46 9z', '#c98cff') +
    mark('M22 25H42L32 57z', '#b969ff') +
    mark('M22 25L32 9L42 25z', '#f8eaff') +
    mark('M42 25H58L32 57z', '#7a2bd0') +
    glint(19, 19, 3.6, 2);
  return transformed(`translate(${x} ${y}) rotate(${turn}) scale(${size}) translate(-32 -32)`, cut);
}

function chest(): string {
  const lid = 'M9 34V19C9 9 16 5 24 5H40C48 5 55 9 55 19V34z';
  const hollow = 'M14 34V20C14 13 18 10 25 10H39C46 10 50 13 50 20V34z';
  // The gems go between the dark hollow and the front. The lower ones reach down to about 41, so
  // the gold band from 35 and the wood from 38 hide their tips and they seem to lie inside.
  return (
    piece(lid, '#d5894a', BOUND) +
    mark(hollow, '#4a2412') +
    gems(...CHESTFUL) +
    piece(box(6, 38, 52, 21, 4), WOOD, BOUND) +
    bothSides(mark('M13 39H19V58H13z', '#f6b62a') + mark('M17 39H19V58H17z', '#b06d10')) +
    piece(box(4, 35, 56, 7, 2.5), GOLD, BOUND) +
    piece(box(26, 37, 12, 13, 3.5), GOLD, BOUND) +
    mark(`${ellipse(32, 42, 2)}M31 42H33L34 47H30z`, '#6b3a0c') +
    sparkle(57, 13, 5) +
    sparkle(7, 10, 3.6)
  );
}

/** Seen from a little above, the lowest coin first. */
function stack(x: number, foot: number, count: number): string {
  const disc = (y: number) =>
    piece(ellipse(x, y, 12, 5.6), GOLD, { line: OUTLINE, lift: 2.2 }) +
    line(ellipse(x, y - 1.6, 7.6, 2.8), '#d98a12', 1.1);
  // Painting upwards lets a coin cover the back of the one below it.
  return Array.from({ length: count + 2 }, (_, level) => disc(foot - level * 6)).join('');
}

/**
 * A coin facing the viewer. Rims, paw and the glint's place follow the radius, while the outline
 * keeps its width.
 */
function coin(x: number, y: number, radius: number): string {
  return (
    piece(ellipse(x, y, radius), GOLD, BOUND) +
    mark(ellipse(x, y, radius * 0.72), '#f0a012') +
    mark(ellipse(x + 0.4, y + 0.7, radius * 0.66), '#ffd75a') +
    mark(paw(x, y, radius * 0.05), '#a85c08') +
    glint(x - radius * 0.45, y - radius * 0.5, 2, 1.1)
  );
}
