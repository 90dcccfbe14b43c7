// Icons of buttons and settings.
import { TAU, times } from '../../../game/core/numbers';
import { glint, inkedLine, line, mark, piece } from './clay';
import { BLUE, CREAM, GOLD, INK, PINK, STEEL, TEAL, WOOD } from './palette';
import { box, ellipse, poly } from './shapes';

/** The corners of a gear's tooth: how far each is turned from the middle of the tooth, and how far out it lies. */
const TOOTH = [
  [-0.24, 19],
  [-0.15, 27],
  [0.15, 27],
  [0.24, 19],
];
/**
 * One tooth spans 0.48 radians, from -0.24 to 0.24, and eight teeth stand 0.785 apart, which
 * leaves a gap of about 0.305. From 14 teeth on the step is under 0.48, and neighbouring teeth
 * would overlap.
 */
const TEETH = 8;
/**
 * The corners must run in order around the wheel, because `poly` joins neighbours in the list.
 * `flat` removes one level only: eight lists of four pairs become one list of 32 pairs. It is
 * worked out once, when the module loads.
 */
const GEAR = times(TEETH, (tooth) =>
  TOOTH.map(([turn, reach]) => {
    // Tooth 0 points right. Its first corner, turned -0.24 at reach 19, lands near 50.5,27.5.
    const angle = (tooth * TAU) / TEETH + turn;
    return [32 + Math.cos(angle) * reach, 32 + Math.sin(angle) * reach];
  }),
).flat();

/**
 * Entries are drawn back to front on the 64 grid, and every call moulds new pieces with new ids.
 */
export const CONTROLS = {
  // The clapper spans y 46 to 58 and is drawn first, so the body, which ends at 52, leaves only
  // its lower part in sight.
  bell: () =>
    piece(ellipse(32, 52, 8, 6), '#e58f1a') +
    piece(
      'M32 6C36 6 38 9 38 12C47 15 49 23 49 32C49 40 52 43 57 47C57 51 54 52 32 52C10 52 7 51 7 47C12 43 15 40 15 32C15 23 17 15 26 12C26 9 28 6 32 6z',
      GOLD,
      { lift: 4.5 },
    ) +
    glint(24, 24, 2.6, 7, 14),
  settings: () =>
    piece(poly(GEAR, 2.4), '#b9c9d3', { lift: 4 }) +
    mark(ellipse(32, 32, 11), INK) +
    mark(ellipse(32, 32.5, 7.5), '#4f6f80'),
  // One outline of twelve corners. Two crossed bars would each get a rim of light, and those rims
  // would show inside the cross.
  close: () =>
    piece(poly('17,7 32,22 47,7 57,17 42,32 57,47 47,57 32,42 17,57 7,47 22,32 7,17', 3.5), '#fff1d2', {
      lift: 3.5,
    }),
  back: () => piece(poly('38,7 49,17 34,32 49,47 38,57 13,32', 4), '#fff1d2', { lift: 3.5 }),
  // The shackle's legs run down to y = 30, below the top of the body at 27, so the body hides
  // their ends.
  lock: () =>
    inkedLine('M20 30V21C20 13 25 9 32 9C39 9 44 13 44 21V30', '#b6c6d0', 6.5, 14) +
    piece(box(10, 27, 44, 30, 7), GOLD, { lift: 4 }) +
    mark(`${ellipse(32, 39, 4.6)}M30 40H34L36 50H28z`, '#6b3a0c'),
  // The orange sector starts at twelve o'clock and sweeps clockwise through about 115 degrees. The
  // hands are drawn over it.
  timer: () =>
    piece(box(27, 4, 10, 9, 2), '#e9a11d', { lift: 2 }) +
    piece(poly('47,9 54,16 49,21 42,14', 2), '#e9a11d', { lift: 1.5 }) +
    piece(ellipse(32, 35, 23), GOLD, { lift: 3.5 }) +
    mark(ellipse(32, 35, 16.5), INK) +
    mark(ellipse(32, 35.5, 14.5), '#fff4d8') +
    mark('M32 35V21A14.5 14.5 0 0 1 45 41z', '#ff7a4a') +
    line('M32 24V35L40 40', INK, 3.6),
  play: () => piece(poly('15,7 55,32 15,57', 6), '#fff1d2', { lift: 4 }),
  // Both bars share one path and so one piece. The gap between them is 10 wide, and the outlines
  // take 4 from each side, which leaves 2 open.
  pause: () => piece(box(12, 9, 15, 46, 4) + box(37, 9, 15, 46, 4), '#fff1d2'),
  plus: () =>
    piece(poly('24,7 40,7 40,24 57,24 57,40 40,40 40,57 24,57 24,40 7,40 7,24 24,24', 3), '#fff1d2'),
  check: () => piece(poly('17,28 27,38 47,12 58,21 28,54 6,38', 4), '#7fe05a'),
  // Drawn upright with the tip down, then turned 45 degrees about the centre, so the tip ends up
  // at the lower left. Change the shapes in their upright place.
  pencil: () =>
    `<g transform="rotate(45 32 32)">${piece(poly('24,46 40,46 32,62', 1.5), CREAM, { lift: 1.5 })}${piece(box(24, 12, 16, 35, 1), GOLD, { lift: 2 })}${piece(box(24, 2, 16, 11, 3), PINK, { lift: 2 })}${mark('M29.5 57L34.5 57L32 62z')}</g>`,
  search: () =>
    piece(poly('38,44 44,38 59,52 52,59', 4), WOOD, { lift: 2 }) +
    piece(ellipse(27, 27, 21), GOLD, { lift: 3 }) +
    mark(ellipse(27, 27, 14.5), INK) +
    mark(ellipse(27, 27.5, 12.5), '#9fe3f2') +
    glint(21, 21, 5, 2.8),
  info: () =>
    piece(ellipse(32, 32, 25), BLUE, { lift: 4.5 }) +
    mark(ellipse(32, 19.5, 4.5) + box(27.5, 27, 9, 21, 3), '#fff6de'),
  warning: () =>
    piece(poly('32,5 61,56 3,56', 7), '#ffb21e', { lift: 4 }) +
    mark(box(28.5, 21, 7, 18, 3) + ellipse(32, 45.5, 4)),
  sound: () =>
    piece(poly('7,23 18,23 34,9 34,55 18,41 7,41', 3.5), CREAM, { lift: 3 }) +
    inkedLine('M42 23C46 28 46 36 42 41M50 15C58 25 58 39 50 49', GOLD),
  up: () => piece(poly('32,6 57,33 43,33 43,57 21,57 21,33 7,33', 4), '#7fe05a', { lift: 4 }),
  eye: () =>
    piece('M5 32C13 18 22 13 32 13C42 13 51 18 59 32C51 46 42 51 32 51C22 51 13 46 5 32z', '#fff6e0', {
      lift: 3,
    }) +
    piece(ellipse(32, 32, 12), TEAL, { line: 2, lift: 2.5 }) +
    mark(ellipse(32, 32, 5.5)) +
    mark(ellipse(28.5, 28, 3), '#fff'),
  // The heads come after the arcs to cover their starting ends. The second head is the first one
  // given half a turn about 32,32: 58,12 becomes 6,52.
  refresh: () =>
    inkedLine(
      'M50 24C46 14 37 10 28 12C18 14 12 22 12 32M14 40C18 50 27 54 36 52C46 50 52 42 52 32',
      '#fff1d2',
      6.5,
      14,
    ) +
    piece(poly('58,12 58,30 40,28', 2), '#fff1d2', { lift: 2 }) +
    piece(poly('6,52 6,34 24,36', 2), '#fff1d2', { lift: 2 }),
  // Transforms apply from right to left: the hammer is shrunk toward the origin, moved by 3 to
  // bring it back near the centre, then turned.
  hammer: () =>
    `<g transform="rotate(42 32 32) translate(3 3) scale(.9)">${piece(box(27, 22, 10, 40, 3), WOOD, { lift: 2 })}${piece(poly('11,6 47,6 54,14 47,25 11,25', 4), STEEL, { lift: 3.5 })}</g>`,
};
