// Haircuts, and what is worn over them.
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, INK, lit, STEEL } from '../../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { bothSides } from '../drawing';
import { CLAY, FINE } from './faces';

/**
 * Supplies hair as uncoloured path strings and headgear as finished markup, all in the 64 by 64
 * space of a portrait. portrait looks up one haircut and one piece of gear by key, fills the two
 * hair strings itself, and hands the coat colour to the gear function. Gear does its own layering:
 * strings joined with + are painted in that order, so what must be covered comes first. An empty
 * string in either table means that nothing is drawn there.
 */
const DOME = 'M15 32C11 15 22 9.5 32 9.5C43 9.5 53 16 49 32';
/**
 * DOME stops at 49,32 without closing, so a hairline added to it starts there and has to lead back
 * to 15,32. The jump from 32,24 up to 33.5,21 cuts the notch in this fringe.
 */
const FRINGE = `${DOME}C47 28 45.5 24 44 20C40 23 36 24 32 24L33.5 21C29 24 24 24.5 20 23.5C18 26 17 28 15 32z`;
/**
 * The two curves mirror each other and meet at 32,16.5, the highest point of this hairline, which
 * makes a centre parting.
 */
const PARTED = `${DOME}C46 24 37 23 32 16.5C27 23 18 24 15 32z`;
const SWEPT = `${DOME}C48 27 46 22 42 18.5C36 24 25 22 19 27z`;
/**
 * A straight edge at y 24, broken by one notch 2 wide and 3 deep around x 37.
 */
const BLUNT = `${DOME}L46.5 24H38L37 21L36 24H17.5z`;
/**
 * Closer to the skull than DOME, with its top at y 11.5 instead of 9.5, so it is a whole outline
 * of its own.
 */
const CROPPED = 'M16 30C13 15 22 11.5 32 11.5S51 15 48 30L45 21.5Q32 18 19 21.5z';

/**
 * Joins circles of one radius into a single path string, so a haircut of many curls still fits the
 * one string that each layer allows.
 */
const balls = (radius: number, ...places: [x: number, y: number][]): string =>
  places.map(([x, y]) => ellipse(x, y, radius)).join('');

/** What lies behind the head, and what falls over the brow. */
export const HAIRCUTS = {
  short: ['', FRINGE],
  cropped: ['', CROPPED],
  bald: [balls(5, [15, 28], [49, 28]), ''],
  quiff: [
    '',
    'M16 31C12 22 14 15 19 12C22 3 38 2 52 5C51 8 49 10 47 12C52 17 51 24 48 31L45 20C37 23 27 18 20 22z',
  ],
  spiky: [
    '',
    poly('15,31 9,19 16,18 14,8 24,11 30,2 37,10 48,6 47,16 55,19 49,31 44,21 38,24 32,19 26,24 20,21', 1),
  ],
  mohawk: ['', poly('27,22 22,9 27,10 28,1 33,6 38,1 38,9 43,9 37,22 32,24', 1)],
  long: ['M13 28C13 5 51 5 51 28L55 57H9z', PARTED],
  wavy: [
    'M14 22C16 3 48 3 50 22C57 28 51 34 56 41C61 50 52 57 44 55H20C12 57 3 50 8 41C13 34 7 28 14 22z',
    SWEPT,
  ],
  bob: ['M11 30C11 3 53 3 53 30C54 40 53 47 46 47H18C11 47 10 40 11 30z', BLUNT],
  buns: [balls(7.5, [14, 12], [50, 12]), PARTED],
  knot: [ellipse(32, 7.5, 7, 5.5), PARTED],
  curls: [
    balls(8, [12, 31], [13, 18], [24, 10], [40, 10], [51, 18], [52, 31]),
    balls(5.5, [21, 19], [28, 16], [36, 16], [43, 19]),
  ],
  tail: ['M42 12C57 0 64 24 58 47C51 41 54 28 46 24z', SWEPT],
  pigtails: ['M19 16C4 10 0 30 5 46C12 41 11 30 17 26zM45 16C60 10 64 30 59 46C52 41 53 30 47 26z', FRINGE],
  braids: [balls(3.8, [14, 39], [13, 45], [12.5, 51], [50, 39], [51, 45], [51.5, 51]), PARTED],
} as const;

/** Each takes the colour of the coat. */
export const GEAR = {
  // portrait calls the chosen entry without a check, so bare heads need a function too. Entries
  // that ignore the coat simply declare no parameter.
  none: () => '',
  cap: (colour: string) =>
    piece('M15 21C15 2 49 2 49 21z', colour, CLAY) +
    piece('M13 21C24 16 44 16 57 22C50 25.5 24 22 13 23.5z', deep(colour, 1.3), CLAY) +
    mark(starPath(32, 12.5, 4, 2, 5, 0.5), CREAM),
  // The loose ends come first, so the band, which reaches x 49, covers their root at x 48.
  band: (colour: string) =>
    piece('M48 21L58 17L56 23L60 29L48 24z', colour, FINE) +
    piece('M15 20C25 15.5 39 15.5 49 20V24.5C39 20 25 20 15 24.5z', colour, FINE),
  // The glints stay outside bothSides on purpose: 24 and 38 each lie one unit left of the lens
  // centres 25 and 39, while a mirrored 24 would land at 40.
  goggles: () =>
    piece(box(14, 14, 36, 4, 1.5), '#7a4a2a', FINE) +
    bothSides(piece(ellipse(25, 15, 5.4), GOLD, FINE) + mark(ellipse(25, 15, 3.4), '#7de0f5')) +
    glint(24, 14, 1.3, 0.8) +
    glint(38, 14, 1.3, 0.8),
  // The lenses are only a faint tint, since gear is painted after the eyes and must let them show.
  // The bridge runs from 30.5 to 33.5 and fills the gap between the rims, which end at 30.3 and
  // 33.7.
  glasses: () =>
    mark(ellipse(25, 33.3, 5.3) + ellipse(39, 33.3, 5.3), '#fff', 0.2) +
    line(`${ellipse(25, 33.3, 5.3)}${ellipse(39, 33.3, 5.3)}M30.5 32.5h3`, INK, 1),
  flower: () => piece(starPath(47, 16, 8, 4.6, 6, 2), '#ff9ec4', FINE) + mark(ellipse(47, 16, 2.2), GOLD),
  // The coat colours only the ribbon; the straw itself has a fixed colour.
  straw: (colour: string) =>
    piece(ellipse(32, 17.5, 27, 5.5), '#e8c078', CLAY) +
    piece('M19 16.5C18 -1 46 -1 45 16.5C38 19.5 26 19.5 19 16.5z', '#e8c078', CLAY) +
    line('M20 14C27 17 37 17 44 14', colour, 3),
  witch: (colour: string) =>
    piece(ellipse(32, 18, 27, 5), deep(colour, 1.4), CLAY) +
    piece('M19 17C22 6 28 -1 40 0L52 7L41 6.5L45 17C38 20 26 20 19 17z', colour, CLAY) +
    piece(starPath(32, 12, 4.4, 2.2, 5, 0.5), GOLD, FINE),
  // The bobble reaches down to y 10 and the dome rises to y 6.5, so drawing the dome second hides
  // the join.
  beanie: (colour: string) =>
    piece(starPath(32, 5, 5, 4, 9, 1), CREAM, FINE) +
    piece('M15 20C15 2 49 2 49 20z', colour, CLAY) +
    piece('M14 18Q32 13 50 18V24Q32 19 14 24z', lit(colour, 0.7), FINE),
  // The ridge box is added to the path of the rim, so both are one piece. It ends at y 18.5, below
  // the rim's upper edge at y 17 in the middle, and so leaves no gap.
  horns: () =>
    bothSides(piece('M18 19C8 19 5 11 8 3C10 9 14 11 21 11z', CREAM, CLAY)) +
    piece('M15 22C15 2 49 2 49 22z', STEEL, CLAY) +
    piece(`M14 19Q32 15 50 19V24Q32 20 14 24z${box(30, 6.5, 4, 12, 1)}`, GOLD, FINE),
  // The same arc is stroked twice: 4.4 wide in ink, then 2.4 in cream, which leaves an ink edge of
  // 1 on each side.
  headphones: (colour: string) =>
    line('M13 30C10 2 54 2 51 30', INK, 4.4) +
    line('M13 30C10 2 54 2 51 30', CREAM, 2.4) +
    bothSides(piece(box(9.5, 27, 7.5, 13, 3), colour, CLAY)),
  circlet: () =>
    piece(poly('19,20 20,11.5 26,15.5 32,8 38,15.5 44,11.5 45,20 32,18.5', 0.8), GOLD, FINE) +
    mark(ellipse(32, 15, 1.6), '#f2503f'),
  eyepatch: () =>
    line('M19 23L48 35', INK, 1.1) + piece('M34.5 29.5L44 32C44 40 33.5 39.5 34.5 29.5z', '#3a3044', FINE),
};
