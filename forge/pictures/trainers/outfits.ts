// What the trainers wear, from the shoulders down. Each takes the colour of the coat.
import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, INK, lit, RED, STEEL } from '../../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { bothSides } from '../drawing';
import { CLAY, FINE } from './faces';

/**
 * Draws the ten outfits, each a function from a coat colour to markup, painted in the order in
 * which the strings are joined. Every outfit is built on one of two shoulder outlines, NARROW or
 * BROAD. Both run down to y 68, past the canvas edge at 64, so their bottom line stays out of the
 * picture.
 */
const NARROW = 'M11 68C11 55 20 51 32 51S53 55 53 68z';
/**
 * 56 units across at the foot, against 42 for NARROW.
 */
const BROAD = 'M4 68C4 53 17 50 32 50S60 53 60 68z';

export const OUTFITS = {
  // The hanging end is drawn before the loop round the neck, which then covers its top.
  scarf: (coat: string) =>
    piece(NARROW, coat, CLAY) +
    piece(poly('36,54 44,53 47,66 39,66', 1), CREAM, FINE) +
    line('M38.5 60l6.5-1M39.3 63l6.5-1', coat, 1.2) +
    piece('M19 47Q32 53 45 47L46 53Q32 61 18 53z', CREAM, FINE),
  hoodie: (coat: string) =>
    piece(BROAD, coat, CLAY) +
    piece('M14 47C14 40 50 40 50 47C50 54 39 56 32 58C25 56 14 54 14 47z', lit(coat, 0.25), CLAY) +
    bothSides(line('M28 57.5v5', CREAM, 1.2)),
  armour: (coat: string) =>
    piece(BROAD, coat, CLAY) +
    piece(poly('21,50 43,50 42,66 22,66', 2), STEEL, FINE) +
    bothSides(
      piece('M3 62C2 50 13 46 21 51C20 58 12 62 3 62z', STEEL, CLAY) +
        line('M5 59.5Q15 59 18.7 52', GOLD, 1.4),
    ) +
    piece(starPath(32, 58.5, 4, 2, 5, 0.4), GOLD, FINE),
  // The lapels reach in to x 28 and so overlap the edge of the shirt panel, which starts at x 26.
  jacket: (coat: string) =>
    piece(BROAD, coat, CLAY) +
    piece(box(26, 50, 12, 18, 1), '#3a3448', FINE) +
    bothSides(piece(poly('15,43 26,51 28,62 21,57 17,57', 1), lit(coat, 0.3), FINE)),
  // The coat itself keeps a fixed colour; the trainer's colour goes to the wedge at the front. The
  // bow is given as one half with its point at x 32, where the two halves meet.
  labcoat: (coat: string) =>
    piece(BROAD, '#f4f7fb', CLAY) +
    piece(poly('24,50 40,50 32,69', 1), coat, FINE) +
    bothSides(line('M23 51L20.5 57L28 64', INK, 0.7) + piece(poly('32,54.5 26,52 26,57.5', 0.6), RED, FINE)),
  // The bib starts at y 59 and hides the lower part of the straps, and the buttons go on last,
  // over the corners where they meet.
  overalls: (coat: string) =>
    piece(NARROW, CREAM, CLAY) +
    bothSides(piece(box(19, 52, 5, 14, 0.5), coat, FINE)) +
    piece(box(19, 59, 26, 9, 1), coat, FINE) +
    bothSides(piece(ellipse(21.7, 60, 1.5), GOLD, FINE)),
  // The collar comes before the body, the reverse of the other outfits, so that the shoulders
  // cover its lower ends.
  cloak: (coat: string) =>
    bothSides(piece(poly('7,38 24,48 22,56 13,54', 1.5), deep(coat), CLAY)) +
    piece(NARROW, coat, CLAY) +
    line('M32 57L27 66M32 57L37 66', GOLD, 1.3) +
    piece(ellipse(32, 56, 3.4), GOLD, FINE) +
    mark(ellipse(32, 56, 1.7), '#5fe0f0'),
  // The second band is painted over the first, which gives the wrap its crossing.
  wrap: (coat: string) =>
    piece(NARROW, coat, CLAY) +
    piece(poly('21,51 26,50 37,63 33,66', 0.5), CREAM, FINE) +
    piece(poly('43,51 38,50 24,66 30,67', 0.5), CREAM, FINE) +
    bothSides(mark(starPath(18, 60, 2.6, 1.5, 5, 0.8), lit(coat, 0.7))),
  fur: (coat: string) =>
    piece(BROAD, coat, CLAY) +
    piece(
      poly(
        '10,47 32,44 54,47 52,51 57,55 49,55 48,60 41,57 37,62 32,58 27,62 23,57 16,60 15,55 7,55 12,51',
        1.5,
      ),
      '#fff6e6',
      FINE,
    ),
  // Only the collar takes the coat colour. Its white stripe turns at y 60.5, just inside the
  // collar's point at y 63.
  sailor: (coat: string) =>
    piece(NARROW, '#f4f7fb', CLAY) +
    piece(poly('14,54 24,49.5 32,55 40,49.5 50,54 32,63', 1), coat, FINE) +
    line('M18.5 54L32 60.5L45.5 54', '#fff', 0.7) +
    piece(poly('32,60 37,66 27,66', 0.8), RED, FINE),
};
