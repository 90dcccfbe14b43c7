// The pumpkin from whole to burst, and its seeds.
import { pumpkinDrawing, pumpkinTop, seedDrawing } from '../../../src/base/ui/art/gift-drawings';
import { mark, piece } from '../../../src/base/ui/icons/clay';
import { ellipse, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { around, bothSides, glow, scaled, transformed } from '../drawing';
import { family } from './family';

/**
 * Gives the stages of a pumpkin and two states of a seed their file names and sizes. Whole and
 * cracked pumpkins and the seeds come from shared drawings; only the burst is composed here.
 */
const BOLD = { line: 1.5, lift: 2 };

/**
 * Shorthand makes the function's name the file name, so renaming smash would rename its picture.
 */
export const GIFT_PICTURES = {
  ...family('ui/pumpkin', 448, {
    ...Object.fromEntries([0, 1, 2, 3].map((cracks) => [`pumpkin-${cracks}`, () => pumpkinDrawing(cracks)])),
    smash,
  }),
  ...family('ui/pumpkin', 160, {
    'seed-closed': () => seedDrawing(false),
    'seed-open': () => seedDrawing(true, '#fff2a8'),
  }),
};

function smash(): string {
  const half = 'M29 58C13 60 3 50 5 34L11 38L13 31L19 41L23 39L24 48L30 50z';
  // Light and stars lie at the back, then flying seeds, shell halves and lid. The lid is first
  // raised by 3, then turned 14 degrees.
  return (
    glow(ellipse(32, 32, 32), '#ffb53c', 0.4) +
    mark(starPath(32, 34, 27, 13, 11, 0.4), '#ffe27a') +
    mark(starPath(32, 34, 16, 8, 9, 0.4), '#fffbe0') +
    around(7, () => scaled(0.14, 32, 6, seedDrawing(false))) +
    bothSides(
      piece(half, '#ff8a1f', BOLD) +
        piece(poly('5,22 13,15 16,24 11,23', 0.8), '#f47a18', { line: 1.2, lift: 1.2 }),
    ) +
    transformed(
      'rotate(14 32 20) translate(0 -3)',
      piece('M19 25Q22 18 32 18T45 25L40 24L37 28L32 24.5L27 28L24 24z', '#ff9424', BOLD) + pumpkinTop(),
    )
  );
}
