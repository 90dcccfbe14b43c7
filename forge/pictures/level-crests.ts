// The crests of the trainer's milestone levels, in two drawings: a shield over swords ("m") and a medallion
// in a wreath ("f"). Every milestone adds something to the outline, so they are told apart without colour.
import { line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, GREEN, INK, lit, STEEL, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { around, bothSides, scaled, sparkle, transformed } from './drawing';
import type { IconPicture } from './icon-pictures';

/**
 * Builds a table from picture path to a function that draws the crest of one level in one drawing,
 * as a string of SVG markup. For that, crest picks the grade the level has reached and stacks
 * layers from back to front, each let in from its level in ADDED. The helpers return markup and
 * keep no state, so what covers what depends only on the order in which the strings are joined.
 * Shapes are laid out around x = 32, and bothSides adds the mirrored half.
 */
type Drawing = 'm' | 'f';

/**
 * Holds from its level until the next grade begins. Both drawings share the metal but have their
 * own field colour and outline.
 */
interface Grade {
  readonly from: number;
  readonly metal: string;
  readonly field: Record<Drawing, string>;
  readonly outline: Record<Drawing, string>;
}

/**
 * Each level after 1 has exactly one entry in ADDED. A level put in here without one there would
 * differ from the level before by little more than its number.
 */
const LEVELS = [1, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 100];
const BOLD = { line: 1.6, lift: 2, rim: 0.7 };
const TRIM = { line: 1.1, lift: 1.1, rim: 0.7 };

/**
 * The shield outlines lie around 32,34, because crest shrinks the same path toward that point to
 * get the field inside the metal rim.
 */
const HEATER = 'M18 20H46V35C46 43 39 48 32 51C25 48 18 43 18 35z';
const PEAKED = 'M32 16.5C37 20 42 21 47 21C48 36 44 46 32 52C20 46 16 36 17 21C22 21 27 20 32 16.5z';
const CUT = poly('22,18 42,18 48,25 46,42 32,53 18,42 16,25', 1);
const FLARED = 'M32 16L38 20L50 18C46 27 48 33 49 39L32 54L15 39C16 33 18 27 14 18L26 20z';
/**
 * The petals reach 18.5 from the centre and the notches between them go in to the inner radius: 17
 * leaves a nearly plain edge, 14 a deeply cut one.
 */
const rosette = (petals: number, inner: number, soft: number) => starPath(32, 34, 18.5, inner, petals, soft);

// biome-ignore format: one grade a line
const GRADES: readonly Grade[] = [
  { from: 1, metal: WOOD, field: { m: '#4f9c4a', f: '#3fa88f' }, outline: { m: HEATER, f: ellipse(32, 34, 15.5) } },
  { from: 10, metal: '#e8904a', field: { m: '#2f7f8f', f: '#b8446a' }, outline: { m: HEATER, f: rosette(8, 14.5, 4) } },
  { from: 25, metal: '#d4e0ea', field: { m: '#2f6fd8', f: '#8a5ae0' }, outline: { m: PEAKED, f: rosette(6, 14, 5) } },
  { from: 40, metal: GOLD, field: { m: '#d0342c', f: '#e0448f' }, outline: { m: PEAKED, f: rosette(12, 15, 2) } },
  { from: 60, metal: '#7fe8f5', field: { m: '#2448b8', f: '#128f8a' }, outline: { m: CUT, f: rosette(4, 17, 1) } },
  { from: 75, metal: '#cf9cff', field: { m: '#43248f', f: '#8f1f86' }, outline: { m: FLARED, f: rosette(8, 14.5, 0.8) } },
  { from: 90, metal: '#ffdc5a', field: { m: '#3a1c4a', f: '#b81c4a' }, outline: { m: FLARED, f: rosette(10, 14.5, 0.8) } },
];

/** The level at which each thing is added; of a list, one more at each. */
const ADDED = {
  studs: 5,
  ribbon: 10,
  star: 15,
  arms: 20,
  feathers: [25, 30, 35, 50, 65],
  crown: 40,
  pendant: 45,
  sideStars: 55,
  highCrown: 60,
  streamers: 70,
  rays: 75,
  sideJewels: 80,
  sparkles: 85,
  flames: 90,
  rainbow: 100,
};
/**
 * One colour for each of the five feathers of a full wing, in the order of their angles.
 */
const RAINBOW = ['#ff5c7a', '#ffb52a', '#7fe86a', '#4fd0ff', '#b88aff'];

/** Strokes in a box 6 wide and 11 tall. */
const DIGITS = [
  'M3 0C-1 0 -1 11 3 11S7 0 3 0z',
  'M1.2 2L3.8 0V11',
  'M.2 2.3C1 -1.3 7 -.5 5.5 4L.3 11H6',
  'M.4 1C5 -2 8 4 2.7 5.2C8.5 6 5.5 13.5 .2 10',
  'M4.6 11V0L0 7.7H6.3',
  'M5.6 0H1L.6 4.8C8 2.5 7 14 .2 10.2',
  'M5 .2C-1 -.5 -1.2 11 3.2 11C7.3 11 7 2.5 .5 5.8',
  'M0 0H6L2.2 11',
  'M3 5C-.7 4.5 0 0 3 0S6.7 4.5 3 5C-1.2 5.5 -.7 11 3 11S7.2 5.5 3 5z',
  'M1 10.8C7 11.5 7.2 0 2.8 0C-1.3 0 -1 8.5 5.5 5.2',
];

/**
 * Twenty levels in two drawings make 40 entries. Nothing is drawn until an entry's draw is called.
 */
export const LEVEL_CRESTS: Record<string, IconPicture> = Object.fromEntries(
  LEVELS.flatMap((level) =>
    (['m', 'f'] as const).map((drawing) => [
      `assets/icons/levels/lvl${level}_${drawing}.webp`,
      { draw: () => crest(level, drawing), pixels: 176 },
    ]),
  ),
);

/** A whole number, centred on a point, in strokes with an ink edge. */
export function numeral(value: number, x: number, y: number, size = 1): string {
  // The value must not be negative or have a fraction: a minus sign or a point turns into NaN,
  // which has no strokes in DIGITS.
  const digits = [...String(value)].map(Number);
  // Digits stand 9 apart, and the 1.5 centres each 6 wide box in its share. Two digits start at
  // -7.5 and 1.5, so the number runs from -7.5 to 7.5.
  const strokes = (colour: string, width: number) =>
    digits
      .map((digit, index) =>
        transformed(
          `translate(${(index - digits.length / 2) * 9 + 1.5} -5.5)`,
          line(DIGITS[digit], colour, width),
        ),
      )
      .join('');
  // The ink of all digits goes below the light strokes of all, or one digit's edge would cut into
  // its neighbour. The difference in width leaves 1.15 of ink on each side.
  return transformed(`translate(${x} ${y}) scale(${size})`, strokes(INK, 4.8) + strokes('#fffbe6', 2.5));
}

function crest(level: number, drawing: Drawing): string {
  // Takes the last grade that fits, so GRADES must stay in rising order: level 35 gets the grade
  // from 25. A level below 1 falls back to the first.
  const grade = GRADES.findLast(({ from }) => from <= level) ?? GRADES[0];
  const { metal } = grade;
  const [field, outline] = [grade.field[drawing], grade.outline[drawing]];
  // The shapes are built in any case; too low a level only drops them.
  const from = (first: number, shapes: string) => (level >= first ? shapes : '');
  // From back to front. What comes before the metal outline has its inner end covered by it, and
  // the numeral lies over all but the sparkles. At the level of the crown the star gives up its
  // place to it, and the wreath turns from green to metal. The wing needs no level here, as it
  // counts its own feathers.
  const layers = [
    from(
      ADDED.rays,
      around(12, () => mark(poly('32,0.5 36,14 28,14', 0.3), lit(metal, 0.4))),
    ),
    from(
      ADDED.flames,
      bothSides(piece('M24 26C13 22 11 13 15 4C16 9 19 10 20 7C22 11 26 13 28 20z', '#ff7a24', TRIM)),
    ),
    from(
      ADDED.streamers,
      bothSides(piece(poly('21,46 28,49 24,62 21,58 16,59.5', 0.5), lit(field, 0.25), TRIM)),
    ),
    from(ADDED.arms, bothSides(drawing === 'm' ? sword(metal) : wreath(level < ADDED.crown ? GREEN : metal))),
    bothSides(wing(level, drawing, metal)),
    from(ADDED.crown, crown(level, drawing, metal, field)),
    piece(outline, metal, BOLD),
    scaled(
      0.76,
      32,
      34,
      piece(drawing === 'm' ? outline : ellipse(32, 34, 16), field, { ...TRIM, lift: -2.5, rim: 0 }),
    ),
    from(ADDED.studs, bothSides(mark(ellipse(19, 34, 0.9) + ellipse(22.5, 24, 0.9), deep(metal, 3.5)))),
    from(ADDED.ribbon, ribbon(lit(field, 0.2))),
    from(ADDED.pendant, jewel(32, 53, 5.5, lit(field, 0.3))),
    from(ADDED.sideStars, bothSides(star(24, 48, 3.2))),
    from(ADDED.star, level < ADDED.crown ? star(32, 16.5, 6.5) : ''),
    from(ADDED.sideJewels, bothSides(jewel(15.5, 33, 4, '#5fe8f5'))),
    numeral(level, 32, 33.5, level < 100 ? 0.98 : 0.8),
    from(ADDED.sparkles, bothSides(sparkle(7, 55, 4) + sparkle(6, 7, 3))),
  ];
  // A plain crest is drawn a little larger, so that it does not look lost in its picture.
  return scaled(level < ADDED.arms ? 1.25 : 1, 32, 34, layers.join(''));
}

/**
 * Gives the left wing, with one feather for each level reached in the list: none below 25, three
 * at 35, five from 65 on.
 */
function wing(level: number, drawing: Drawing, metal: string): string {
  const count = ADDED.feathers.filter((first) => level >= first).length;
  const feather =
    drawing === 'm' ? poly('24,31 8,30 2.5,33 8,37.5 24,38', 0.6) : 'M24 32C14 29 3 29 3 33.5S14 39 24 37z';
  // The slice goes by the order in which feathers are gained, the sort by angle. Level 50 has 16,
  // 0, 32 and -16, drawn as -16, 0, 16, 32, so that they overlap evenly and the rainbow runs in
  // order.
  const turns = [16, 0, 32, -16, 47].slice(0, count).sort((one, other) => one - other);
  const colourOf = (index: number) =>
    level >= ADDED.rainbow ? RAINBOW[index] : lit(metal, drawing === 'm' ? 0.2 : 0.7);
  return turns
    .map((turn, index) => piece(feather, colourOf(index), { ...TRIM, transform: `rotate(${turn} 29 37)` }))
    .join('');
}

/**
 * Drawn upright and then turned as a whole, so that blade and hilt stay in line. Its mirror image
 * makes the crossed pair.
 */
function sword(metal: string): string {
  const blade = piece(poly('32,1 35,6 35,54 29,54 29,6', 0.5), STEEL, TRIM);
  const hilt = piece(box(30.4, 55, 3.2, 9, 1), WOOD, TRIM) + piece(box(26, 54, 12, 3, 1.2), metal, TRIM);
  return transformed('rotate(-40 32 33)', blade + hilt);
}

/**
 * One leaf at the foot, turned around 32,33 in steps of 22 degrees up the left side. The highest
 * is drawn first, so that each lower leaf overlaps the one above it.
 */
function wreath(colour: string): string {
  const leaf = (turn: number) =>
    piece('M32 53C28 52 24 55 22 59C27 61 32 58 32 53z', colour, {
      ...TRIM,
      transform: `rotate(${turn} 32 33)`,
    });
  return [134, 112, 90, 68, 46, 24, 2].map(leaf).join('');
}

/**
 * The high form reaches up to y = 2 instead of 6 and has more points, while the jewel keeps its
 * place in both.
 */
function crown(level: number, drawing: Drawing, metal: string, jewelColour: string): string {
  const high = level >= ADDED.highCrown;
  const points = high
    ? '23,21 19,8 24.5,12 26,5 29.5,10 32,2 34.5,10 38,5 39.5,12 45,8 41,21'
    : '24,21 22,9 28,13 32,6 36,13 42,9 40,21';
  const tiara = high
    ? 'M22 21C18 15 19 10 21 7C24 8 26 10 27 12C27 8 29 4 32 2C35 4 37 8 37 12C38 10 40 8 43 7C45 10 46 15 42 21z'
    : 'M23 21C22 13 29 14 32 6C35 14 42 13 41 21z';
  return (
    piece(drawing === 'm' ? poly(points, 0.5) : tiara, metal, TRIM) +
    jewel(32, 12.5, 2.4, lit(jewelColour, 0.3))
  );
}

/**
 * The tails go first, so that the band covers their inner ends.
 */
function ribbon(colour: string): string {
  return (
    bothSides(piece(poly('20,43 10.5,44.5 13.5,47.5 12,51.5 22,49.5', 0.5), deep(colour, 1.3), TRIM)) +
    piece('M18 42.5Q32 48 46 42.5V48Q32 53.5 18 48z', colour, TRIM)
  );
}

function star(x: number, y: number, size: number): string {
  return piece(starPath(x, y, size, size * 0.5, 5, 0.5), lit(GOLD, 0.3), { ...TRIM, line: 0.9 });
}

/**
 * Shallow notches make the four-pointed star look like a cut stone; the cream sparkle on top is
 * its gleam.
 */
function jewel(x: number, y: number, size: number, colour: string): string {
  return (
    piece(starPath(x, y, size, size * 0.55, 4, 0.4), colour, { ...TRIM, line: 0.9 }) +
    sparkle(x, y, size * 0.45, CREAM)
  );
}
