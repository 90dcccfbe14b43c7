// The 24 trainer portraits. The save holds a portrait's number, so the order of the table never changes.
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, INK, lit, RED } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import type { IconPicture } from './icon-pictures';

/**
 * Composes portraits from small tables instead of drawing them one by one. A row of TRAINERS picks
 * a skin by index, a haircut and headgear by key, and gives the colours of hair, coat and sky;
 * portrait stacks these from back to front. The row's position becomes the number that decides
 * both the file name and the mouth. A new trainer can therefore only be added at the end, and a
 * new haircut or piece of gear only needs a new key.
 */
const CLAY = { line: 1.5, lift: 1.8, rim: 0.5 };
const SKINS = ['#ffd9b3', '#f5bd8c', '#d99a66', '#a8683e', '#7a4a2e'];
/**
 * The path runs over the crown at y = 10 and back across the brow between the same ends, (15, 31)
 * and (49, 31), so it covers the forehead and leaves the eyes free.
 */
const FRINGE =
  'M15 31C12 15 22 10 32 10C44 10 52 17 49 31C46 27 44 24 42 20C35 26 26 26 21 24C19 26 17 28 15 31z';
const PARTED = 'M15 33C11 16 22 10 32 10C42 10 53 16 49 33C45 28 36 25 32 18C28 25 19 28 15 33z';

/** What lies behind the head, and what falls over the brow. */
const HAIRCUTS = {
  short: ['', FRINGE],
  spiky: [
    '',
    poly('15,31 10,19 17,18 16,9 25,12 31,4 37,11 47,8 47,17 54,20 49,31 43,22 37,26 31,21 25,26 21,22', 1.2),
  ],
  long: ['M13 28C13 6 51 6 51 28L54 54H10z', PARTED],
  bob: ['M11 30C11 4 53 4 53 30C54 40 52 46 46 46H18C12 46 10 40 11 30z', FRINGE],
  buns: [ellipse(14, 13, 7.5) + ellipse(50, 13, 7.5), PARTED],
  curls: [
    [
      [13, 30],
      [15, 17],
      [25, 10],
      [39, 10],
      [49, 17],
      [51, 30],
    ]
      .map(([x, y]) => ellipse(x, y, 8))
      .join(''),
    ellipse(22, 19, 6) + ellipse(32, 17, 6.5) + ellipse(42, 19, 6),
  ],
  tail: ['M44 14C58 6 62 26 57 44C51 40 52 28 46 24z', FRINGE],
} as const;

/**
 * Each entry can be called with the coat's colour, though only cap, band and hat use it, to match
 * the coat. With none giving an empty string, portrait needs no special case for a bare head.
 */
const GEAR = {
  none: () => '',
  cap: (colour: string) =>
    piece('M15 22C15 3 49 3 49 22z', colour, CLAY) +
    piece('M13 22C24 17 44 17 56 23C50 27 24 24 13 25z', deep(colour, 1.3), CLAY) +
    mark(starPath(32, 13.5, 4, 2, 5, 0.5), CREAM),
  band: (colour: string) => piece('M15 21C25 16 39 16 49 21V25.5C39 21 25 21 15 25.5z', colour, CLAY),
  goggles: () =>
    piece(box(14, 15, 36, 4, 1.5), '#7a4a2a', CLAY) +
    piece(ellipse(25, 16, 5.4) + ellipse(39, 16, 5.4), GOLD, CLAY) +
    mark(ellipse(25, 16, 3.4) + ellipse(39, 16, 3.4), '#7de0f5') +
    glint(24, 15, 1.3, 0.8) +
    glint(38, 15, 1.3, 0.8),
  // Lenses and bridge form one path. With centres at 25 and 39 and a radius of 5.4, the lenses end
  // at 30.4 and begin again at 33.6; the bridge from 30.5 to 33.5 spans that gap.
  glasses: () => line(`${ellipse(25, 33, 5.4)}${ellipse(39, 33, 5.4)}M30.5 32.5h3`, INK, 1.3),
  flower: () => piece(starPath(46, 16, 7.5, 4.4, 6, 2), '#ff9ec4', CLAY) + mark(ellipse(46, 16, 2.2), GOLD),
  hat: (colour: string) =>
    piece(ellipse(32, 19, 26, 5.5), '#e8c078', CLAY) +
    piece('M19 18C18 0 46 0 45 18C38 21 26 21 19 18z', '#e8c078', CLAY) +
    line('M20 15.5C27 18.5 37 18.5 44 15.5', colour, 3),
};

/**
 * The compiler checks cut and gear against their tables, but skin is any number: it must be 0 to
 * 4, or SKINS yields undefined and the face has no colour.
 */
type Trainer = [
  skin: number,
  hair: string,
  cut: keyof typeof HAIRCUTS,
  gear: keyof typeof GEAR,
  coat: string,
  sky: string,
];

// biome-ignore format: one trainer a line
const TRAINERS: Trainer[] = [
  [1, '#8a4a24', 'bob', 'goggles', RED, '#5cc8f0'],
  [0, '#f2a13a', 'buns', 'none', '#3aa8f0', '#ffd87a'],
  [3, '#3a2a30', 'curls', 'band', '#ffb52a', '#7fdc9a'],
  [2, '#33304a', 'spiky', 'none', '#b07cff', '#ff9e7a'],
  [0, '#d8dde8', 'short', 'glasses', '#2f8fa0', '#c8a8ff'],
  [4, '#2e2226', 'long', 'flower', '#56d97a', '#ffd87a'],
  [1, '#e8542c', 'tail', 'goggles', '#63c94d', '#8fd8ff'],
  [2, '#5a3420', 'short', 'hat', '#f2503f', '#9fe08a'],
  [0, '#ffd45a', 'spiky', 'band', '#3a78e0', '#ff9ec4'],
  [3, '#7a4ad8', 'bob', 'none', '#ffce4d', '#7de0d8'],
  [1, '#2f3a58', 'long', 'glasses', '#ff7a9c', '#ffe0a0'],
  [4, '#2e2226', 'short', 'cap', '#2fd0ae', '#ffb070'],
  [0, '#ff8fc0', 'tail', 'none', '#8a7dff', '#9fe8f5'],
  [2, '#3fae6a', 'spiky', 'goggles', '#c07d45', '#ffe58a'],
  [3, '#f2e8d8', 'buns', 'glasses', '#f2503f', '#8fc0ff'],
  [1, '#4aa8e8', 'long', 'none', '#f5f0e0', '#c8a8ff'],
  [0, '#a85a2c', 'curls', 'none', '#63c94d', '#ffc0a0'],
  [4, '#c8702c', 'curls', 'goggles', '#3aa8f0', '#b8f08a'],
  [2, '#2e2226', 'tail', 'band', '#ff5c9f', '#7dd0ff'],
  [1, '#f5d070', 'long', 'hat', '#3aa8f0', '#9fe0b8'],
  [3, '#e8e8f0', 'spiky', 'none', '#39507a', '#ff9a7a'],
  [0, '#33304a', 'bob', 'flower', '#ff7a3c', '#a8e8ff'],
  [2, '#b8342c', 'short', 'band', '#ffc62e', '#8fe0c4'],
  [4, '#5a48c8', 'buns', 'none', '#ff8a4e', '#ffe8a8'],
];

/**
 * Row 0 becomes portrait_00.webp and row 23 portrait_23.webp, the number padded to two digits. The
 * arrow holds on to its row, so the drawing is made when draw is called.
 */
export const TRAINER_PORTRAITS: Record<string, IconPicture> = Object.fromEntries(
  TRAINERS.map((trainer, number) => [
    `assets/trainers/portrait_${String(number).padStart(2, '0')}.webp`,
    { draw: () => portrait(trainer, number), pixels: 256 },
  ]),
);

function portrait([tone, hair, cut, gear, coat, sky]: Trainer, number: number): string {
  const skin = SKINS[tone];
  const [behind, brow] = HAIRCUTS[cut];
  // Sky and rays stay outside the group, so they fill the square while the figure is lowered by 2.
  // Hair that falls behind comes first; for short and spiky it is an empty string, which && passes
  // on instead of drawing an empty shape. The ears span x = 12.1 to 18.9 on the left and the head
  // starts at 15.5, so the head must follow to cover their inner part. Brow hair goes over the
  // face, and gear over the hair. The coat runs past the lower edge, so no sky shows beneath it.
  return (
    mark('M0 0H64V64H0z', sky) +
    mark(starPath(32, 32, 48, 24, 10, 1), lit(sky, 0.4)) +
    `<g transform="translate(0 2)">${behind && piece(behind, hair, CLAY)}` +
    piece('M10 68C10 54 20 49 32 49C44 49 54 54 54 68z', coat, CLAY) +
    piece(poly('22,48 42,48 32,60', 3), CREAM, CLAY) +
    piece(ellipse(15.5, 35, 3.4) + ellipse(48.5, 35, 3.4), skin, CLAY) +
    piece(ellipse(32, 32.5, 16.5, 17), skin, CLAY) +
    face(number) +
    `${piece(brow, hair, CLAY)}${GEAR[gear](coat)}</g>`
  );
}

function face(number: number): string {
  // The remainder picks one of three: number 3 gets the open mouth again, number 23 the third,
  // crooked one. A fourth entry would change existing portraits, since number 3 would then move to
  // it.
  const mouths = [
    mark('M27 41H37C37 47.5 27 47.5 27 41z') + mark(ellipse(32, 44.4, 2.6, 1.2), '#ff7a7a'),
    line('M28 42C30 44.5 34 44.5 36 42', INK, 1.4),
    line('M28.5 43C32 44.5 35 43.5 37 41', INK, 1.4),
  ];
  // The highlights lie 0.8 to the left of the pupil's centre in both eyes, as if lit from one
  // side. Mirroring one eye to get the other would lose that.
  return (
    mark(ellipse(21.5, 39.5, 3, 1.8) + ellipse(42.5, 39.5, 3, 1.8), '#ff6a5c', 0.35) +
    mark(ellipse(25, 33.5, 2.6, 3.5) + ellipse(39, 33.5, 2.6, 3.5)) +
    mark(ellipse(24.2, 32.2, 1.05) + ellipse(38.2, 32.2, 1.05), '#fff') +
    line('M31.2 38.2H32.8', INK, 1, 0.45) +
    mouths[number % mouths.length]
  );
}
