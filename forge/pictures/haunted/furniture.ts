// What stands along the hall's walls, in map units. Each lies on the rectangle at which the game answers taps.
import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, INK, lit } from '../../../src/base/ui/icons/palette';
import { box, ellipse, poly } from '../../../src/base/ui/icons/shapes';
import { pickOne } from '../../../src/game/core/chance';
import { randomStream } from '../../../src/game/core/rng';
import { PAW_PRINTS } from '../../../src/game/meta/haunted/walls';
import { sparkle, transformed } from '../drawing';
import { BAT, BONE, BRASS, flame, NIGHT, STONE } from './things';

/**
 * Draws the hall's furniture as SVG text, mostly at fixed places on the map. Text that comes later
 * is painted over what came before, so the order of the joined strings decides what hides what.
 * `solid`, `rod`, `times` and `candle` are the common building blocks, and the hall borrows some
 * of them for its walls. The window, the fireplace and the sealed door are filled by the ids
 * `sky`, `embers` and `hush`, which the hall defines; their drawings need those gradients in the
 * same picture.
 */
const WALNUT = '#7a4a34';
const CRIMSON = '#a82e52';
const ARMOUR = '#aeb8d0';
const SPINES = ['#c2455c', '#3f8f8a', '#d9a441', '#6b56b8', '#4f7fc2', '#6fa04a'];

export function solid(path: string, colour: string): string {
  return piece(path, colour, { line: 1.5, lift: 2.6, rim: 0.35 });
}

/**
 * Calls `draw` strictly from 0 upward, which the bookshelf's random numbers rely on. A count of 0
 * gives an empty string.
 */
export function times(count: number, draw: (index: number) => string): string {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}

/**
 * `y` is the level on which the candle stands. The wax rises 17 above it, the flame starts 2
 * higher, and the dish is painted last to cover the foot of the wax.
 */
export function candle(x: number, y: number): string {
  return (
    solid(box(x - 3, y - 17, 6, 17, 2), BONE) +
    solid(box(x - 8, y - 2, 16, 5, 2), BRASS) +
    flame(x, y - 19, 0.5)
  );
}

/**
 * Strokes the path twice: the ink is 3 wider and goes first, so 1.5 of it shows along each side of
 * the colour.
 */
function rod(path: string, colour: string, width: number): string {
  return line(path, INK, width + 3) + line(path, colour, width);
}

export function chandelier(): string {
  // Each arm ends at the very point where its candle stands, so one `reach` moves both.
  const arms = [-76, -42, 42, 76].map(
    (reach) => rod(`M557 78Q${557 + reach} 108 ${557 + reach} 60`, BRASS, 4) + candle(557 + reach, 60),
  );
  // Six drops, 24 apart, from x 497 to 617, which keeps them even about the chandelier's middle at
  // 557.
  const drops = times(6, (index) =>
    transformed(`translate(${497 + index * 24} 93)`, solid(poly('0,0 4,8 0,17 -4,8', 1), '#bfe4ff')),
  );
  const dials = times(
    3,
    (index) => mark(ellipse(543 + index * 14, 25, 5), NIGHT) + sparkle(543 + index * 14, 25, 3.5),
  );
  return `${rod('M557 0V80', BRASS, 4)}${arms.join('')}${drops}${solid(ellipse(557, 82, 20, 11), BRASS)}${solid(box(533, 15, 48, 20, 6), BRASS)}${dials}`;
}

export function moonWindow(): string {
  // Used twice: filled as the sky, then stroked as the frame together with the glazing bars. The
  // bars come after the moon, the stars and the tree, so that these seem to be outside.
  const glass = 'M540 350V176C540 148 566 134 585 130C604 134 630 148 630 176V350z';
  const stars = [
    [552, 250],
    [615, 268],
    [570, 285],
    [620, 215],
    [552, 178],
  ].map(([x, y]) => sparkle(x, y, 3.5));
  // Only the left curtain is drawn. The matrix turns x into 1170 - x, a mirror about 585, the
  // window's middle, so the edge at 500 appears again at 670.
  const curtain =
    solid('M500 122H548C546 190 530 240 516 268C524 300 526 340 524 384H498z', CRIMSON) +
    line('M514 126Q516 210 506 262M530 126Q528 200 512 262M510 276V380', deep(CRIMSON, 2.4), 2) +
    rod('M499 268H517', BRASS, 4);
  return (
    solid('M530 358V174C530 140 562 124 585 119C608 124 640 140 640 174V358z', STONE) +
    mark(glass, 'url(#sky)') +
    mark(ellipse(592, 186, 31), '#fff6cf') +
    mark(ellipse(603, 176, 6) + ellipse(584, 198, 4) + ellipse(606, 198, 3), '#e9d9a0') +
    stars.join('') +
    mark('M540 350V318Q565 300 590 318Q612 304 630 312V350z', '#1d2258') +
    line('M612 312V286M612 300L602 290M612 294L622 282', '#1d2258', 3) +
    line(`${glass}M585 132V350M540 240H630M540 296H630`, NIGHT, 3) +
    curtain +
    transformed('matrix(-1 0 0 1 1170 0)', curtain) +
    solid(box(524, 356, 126, 13, 4), lit(STONE, 0.2))
  );
}

export function fireplace(): string {
  // Brick joints for the two sides of the hearth at y 298, 328, 358, 388 and 418; the opening
  // between x 888 and 988 is left free.
  const joints = times(5, (row) => `M866 ${298 + row * 30}h24M986 ${298 + row * 30}h24`);
  return (
    solid(box(864, 262, 148, 184, 3), '#7d7599') +
    line(`${joints}M866 298H1010M900 272v26M938 272v26M976 272v26`, '#4d4668', 2) +
    solid('M888 446V356C888 300 988 300 988 356V446z', NIGHT) +
    mark('M890 444V356C890 303 986 303 986 356V444z', 'url(#embers)') +
    flame(908, 436, 1.5) +
    flame(966, 436, 1.7) +
    flame(938, 436, 2.2) +
    rod('M902 438L970 430M906 430L974 439', WALNUT, 8) +
    solid(poly('928,300 948,300 944,322 932,322', 2), lit(STONE)) +
    solid(box(858, 256, 160, 16, 4), WALNUT) +
    solid(box(858, 442, 160, 11, 3), STONE) +
    candle(880, 255) +
    candle(996, 255)
  );
}

export function bookshelf(x: number, y: number, width: number, height: number): string {
  // Seeded by the shelf's x, so the same books return each time the hall is painted. The hall's
  // picture and the card's are painted separately and would otherwise differ.
  const rng = randomStream(x);
  // For the shelf of 102 by 136 this gives 3 rows of 40 units with 10 books in each; the one of 48
  // by 190 gets 5 rows of 34.8 with 4 books.
  const rows = Math.round(height / 42);
  const rowHeight = (height - 16) / rows;
  const books = Math.floor((width - 12) / 9);
  const row = (index: number) => {
    // The bottom of the row's dark recess, on which the books stand. With y 300 and rows of 40 it
    // is 345, 385 and 425. The recess is 5 shorter than the row, and that strip of walnut is left
    // as the board.
    const board = y + 10 + rowHeight * (index + 1) - 5;
    const book = (place: number) => {
      // For a random number from 0 to 1 a book takes 55 to 80% of the row: 22 to 32 units of 40,
      // under the recess's 35. Height is drawn before colour; swapping the two calls would change
      // the whole shelf.
      const [left, tall] = [x + 6 + (place * (width - 12)) / books, rowHeight * (0.55 + rng() * 0.25)];
      return (
        mark(box(left, board - tall, 8, tall, 1), pickOne(rng, SPINES)) +
        line(`M${left + 2} ${board - tall + 6}h4`, BONE, 1.4, 0.7)
      );
    };
    return (
      mark(box(x + 5, board - rowHeight + 5, width - 10, rowHeight - 5, 1), '#21131f') + times(books, book)
    );
  };
  return (
    solid(box(x, y, width, height, 3), WALNUT) +
    times(rows, row) +
    solid(box(x - 3, y - 2, width + 6, 9, 3), lit(WALNUT, 0.15))
  );
}

export function littleChest(): string {
  return (
    solid(box(433, 408, 8, 13, 2) + box(479, 408, 8, 13, 2), WALNUT) +
    solid(box(431, 377, 58, 35, 3), '#3f8f8a') +
    solid(box(437, 385, 46, 21, 2), '#54aaa0') +
    solid(box(428, 372, 64, 8, 3), '#2f6f70') +
    solid(ellipse(460, 395, 6, 7), BRASS) +
    mark(ellipse(460, 393.5, 2)) +
    line('M460 394v4', INK, 2)
  );
}

export function stool(): string {
  return (
    rod('M671 392L665 419M693 392L699 419M682 392V414', WALNUT, 4) + solid(ellipse(682, 388, 21, 8), CRIMSON)
  );
}

export function armour(): string {
  // One arm, leg and shoulder. The mirror below turns x into 1598 - x, about the suit's middle at
  // 799, so the other parts must stay centred there too.
  const side =
    solid(box(786, 374, 11, 48, 4), ARMOUR) +
    solid(ellipse(791, 397, 7, 5), ARMOUR) +
    solid(ellipse(789, 423, 10, 5), ARMOUR) +
    solid(box(773, 332, 10, 42, 5), ARMOUR) +
    solid(ellipse(780, 331, 10, 8), ARMOUR);
  return (
    solid(box(771, 425, 56, 11, 3), deep(STONE)) +
    solid('M786 362H812L816 380H782z', deep(ARMOUR)) +
    solid('M782 324H816L812 364H786z', ARMOUR) +
    side +
    transformed('matrix(-1 0 0 1 1598 0)', side) +
    line('M799 328V360', deep(ARMOUR), 1.6) +
    solid('M797 298C794 282 814 278 822 294C814 290 806 292 803 300z', CRIMSON) +
    solid(box(786, 295, 26, 30, 11), ARMOUR) +
    mark(box(789, 305, 20, 7, 3), NIGHT) +
    mark(ellipse(795, 308.5, 1.7) + ellipse(803, 308.5, 1.7), '#9dffd9')
  );
}

/** `sitter` is drawn about the middle of the canvas. */
function portrait([x, y, width, height]: number[], canvas: string, sitter: string): string {
  // Nothing clips the sitter, so a drawing has to fit the canvas by itself. A frame of 48 by 94
  // leaves 34 by 80, that is 17 to each side and 40 up and down from the middle.
  const [middleX, middleY] = [x + width / 2, y + height / 2];
  return (
    solid(box(x, y, width, height, 5), '#c2933a') +
    solid(box(x + 7, y + 7, width - 14, height - 14, 3), canvas) +
    transformed(`translate(${middleX} ${middleY})`, sitter) +
    solid(ellipse(middleX, y, 9, 6), BRASS)
  );
}

export function portraits(): string {
  // Both pupils sit 1 unit to the right of the whites' middles, so the sitters glance sideways.
  const eyes = (y: number) =>
    mark(ellipse(-4.5, y, 3) + ellipse(4.5, y, 3), '#fff') +
    mark(ellipse(-3.5, y, 1.5) + ellipse(5.5, y, 1.5));
  const aunt =
    solid('M-15 39C-15 4 15 4 15 39z', '#6b56b8') +
    solid(ellipse(0, -23, 7) + ellipse(0, -8, 14, 13), '#d8d4e8') +
    solid(ellipse(0, -2, 10, 13), '#a9e0cf') +
    eyes(-3) +
    line('M-3 6h6', INK, 1.4);
  const count =
    solid('M-22 68V22L-13 12L-21 -8L0 6L21 -8L13 12L22 22V68z', '#2c2148') +
    mark('M-7 10H7L0 44z', BONE) +
    solid(ellipse(0, -14, 13, 19), '#cfd8f0') +
    mark('M-14 -16C-16 -42 16 -42 14 -16L9 -26L0 -19L-9 -26z', NIGHT) +
    eyes(-14) +
    line('M-6 -4Q0 0 6 -4', INK, 1.4) +
    mark('M-5 -3l1.5 5l1.5 -4M5 -3l-1.5 5l-1.5 -4', '#fff');
  const moor = mark(ellipse(10, -34, 9), '#fff6cf') + mark('M-26 53V24Q-6 8 26 26V53z', '#1d2258');
  // Centred on x 62, the middle of the first portrait, and painted after it so that it lies across
  // the frame's lower edge.
  const lock =
    solid(box(39, 146, 46, 16, 4), BRASS) +
    times(4, (index) => mark(box(43 + index * 10, 149, 8, 10, 2), NIGHT));
  return (
    portrait([28, 44, 68, 122], '#4a56a8', moor) +
    lock +
    portrait([180, 98, 48, 94], '#2f5f5c', aunt) +
    portrait([920, 62, 62, 152], '#7a2844', count)
  );
}

/**
 * The bat's middle on its own grid, (32, 32), lands at about (815, 147) after the scale of .8, the
 * centre of the pale disc.
 */
export function banner(): string {
  return (
    solid('M786 92H844V226L815 204L786 226z', '#d9701e') +
    line('M792 98V213L815 196L838 213V98', '#ffd36a', 1.8) +
    mark(ellipse(815, 146, 18), '#ffe9a8') +
    transformed('translate(789.5 121) scale(.8)', mark(BAT, NIGHT)) +
    rod('M780 90H850', BRASS, 4)
  );
}

/** Four steps that rise to the right, one under each paw print, and the sealed door at their top. */
export function stairs(): string {
  // The list is copied in reverse, which leaves the shared one as it was. The last print becomes
  // step 0, and each later step starts 7 units further left of its print and is painted over the
  // one before.
  const steps = PAW_PRINTS.toReversed().map(({ x, y }, fromTop) => {
    const [left, top] = [x - 46 - fromTop * 7, y - 22];
    // A step is 50 deep unless that would pass 456. A print at y 420 gives a top of 398 and a
    // bottom of 448; one at 430 gives 408 and stops at 456.
    const bottom = Math.min(456, top + 50);
    return (
      solid(box(left, top, 298 - left, bottom - top, 2), '#6a5f8f') +
      mark(box(x - 30, top + 4, 62, bottom - top - 5, 1), '#86284a') +
      solid(box(left - 4, top - 3, 304 - left, 10, 3), lit(STONE, 0.1)) +
      solid(box(x - 32, top - 4, 66, 12, 3), CRIMSON)
    );
  });
  // The posts climb 22 for every 23 across, nearly the handrail's own slope, so their heads stay
  // just beneath it. Change one and the other must follow. The steps are painted last, in front of
  // the posts.
  const posts = times(7, (index) =>
    rod(`M${72 + index * 23} ${352 - index * 22}v${index % 2 ? 84 : 66}`, WALNUT, 4),
  );
  const door =
    solid('M230 280V186C230 136 304 136 304 186V280z', STONE) +
    mark('M238 278V188C238 147 296 147 296 188V278z', 'url(#hush)') +
    mark('M252 200l11 4q-7 7 -11 -4M282 200l-11 4q7 7 11 -4', '#ffe27a');
  return (
    door +
    posts +
    rod('M66 356L214 214', lit(WALNUT, 0.15), 7) +
    solid(ellipse(68, 350, 8), BRASS) +
    steps.join('')
  );
}
