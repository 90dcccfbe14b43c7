// The dials' symbols, moulded like the icons: big features, for they are read on a drum that turns.
import { drawing, type Markup } from '../../../base/ui/html';
import { ICONS } from '../../../base/ui/icons';
import { glint, line, mark, piece } from '../../../base/ui/icons/clay';
import { INK } from '../../../base/ui/icons/palette';
import { ellipse, starPath } from '../../../base/ui/icons/shapes';
import type { SYMBOLS } from '../../../game/meta/save/parts/haunted';

/**
 * Taken from the list in the save's code, so DRAWINGS does not compile if a symbol is added there
 * without a drawing here.
 */
type DialSymbol = (typeof SYMBOLS)[number];

/**
 * Only the outline; the eyes are added in DRAWINGS.
 */
const BAT =
  'M28 25C25 17 12 15 2 27C9 29 11 33 10 41C16 37 21 40 22 47C26 44 30 47 32 54C34 47 38 44 42 47C43 40 48 37 54 41C53 33 55 29 62 27C52 15 39 17 36 25L37 13L32 18L27 13z';

/**
 * Each drawing is a string of SVG parts put together in painting order, so a mark must come after
 * the piece it lies on. Ellipses joined inside one mark form a single path with one colour. The
 * pumpkin is the only one borrowed whole from the icons.
 */
const DRAWINGS: Record<DialSymbol, string> = {
  moon:
    piece('M40 5A28 28 0 1 0 59 42A23 23 0 0 1 40 5z', '#ffdf7e') +
    mark(ellipse(20, 37, 4) + ellipse(31, 50, 2.8) + ellipse(23, 23, 2.4), '#d99a2e', 0.7),
  bat: piece(BAT, '#b48cff', { lift: 2.5 }) + mark(ellipse(28.5, 28, 2.2, 3) + ellipse(35.5, 28, 2.2, 3)),
  star: piece(starPath(32, 34, 29, 14.5, 5, 5), '#ffc53a') + glint(26, 23, 2.4, 5, 24),
  pumpkin: ICONS.pumpkin(),
  skull:
    piece('M32 4C49 4 58 15 58 28C58 37 54 42 47 45V59H17V45C10 42 6 37 6 28C6 15 15 4 32 4z', '#f3ead2') +
    mark(ellipse(21, 28, 7, 8) + ellipse(43, 28, 7, 8)) +
    mark('M32 36L36 43H28z') +
    line('M27 50V58M37 50V58', INK, 3),
};

export function symbolHTML(symbol: DialSymbol): Markup {
  // The drawings use a field of 64 by 64. The view box begins at -2 and measures 68, which leaves
  // 2 units of room on each side for edges that reach beyond the field.
  return drawing(`<svg class="hh-symbol" viewBox="-2 -2 68 68" aria-hidden="true">${DRAWINGS[symbol]}</svg>`);
}
