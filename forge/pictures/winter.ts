// The winter season's pictures: the lobby and the shop in snow, the calendar's sweets, and Zuzud Oduvavur's signs.
import { presentDrawing, type Wrapping } from '../../src/base/ui/art/gift-drawings';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { deep, GOLD, INK, lit } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { BACKDROPS } from './backdrops';
import { around, bothSides, scaled, sparkle, transformed } from './drawing';
import type { IconPicture } from './icon-pictures';
import type { Composition, FigurePart } from './landscape/composition';
import { REGIONS } from './landscape/regions';

/**
 * Holds two kinds of winter art. Backdrops are compositions whose figures are lists of point
 * strings, standing on y 0 with negative y upwards; icons are functions that return markup on a 64
 * unit canvas. DRAWINGS gathers the icons by name and WINTER_PICTURES turns those names into asset
 * paths. The helpers ring and parcel are called while the tables above them are being built, so
 * the constants that parcel reads have to stay near the top.
 */
const BOLD = { line: 2, lift: 2.4 };
const TRIM = { line: 1.2, lift: 1.3 };
/**
 * This RED belongs to the season and is not the RED of the palette, which other pictures import.
 */
const [RED, FIR, SNOW, RIBBON] = ['#d62839', '#1f9a54', '#fbf7f0', '#ffd34d'];
const BULBS = ['#ffd27a', '#ff6b6b', '#7ee08a', '#8ecbff'];

/**
 * Listed from the back forwards: trunk, tiers from the bottom up, bulbs, star. The lowest tier
 * peaks at y -132 and the next begins at -92, so each tier overlaps the one before it.
 */
const FESTIVE_TREE: FigurePart[] = [
  { points: '-14,2 -14,-50 14,-50 14,2', colour: '#7a4a2a', is: 'built' },
  ...[0, 1, 2, 3].map((tier): FigurePart => {
    // Half the width and the height of the hem: 118 and -34 for the lowest tier, 46 and -208 for
    // the top one, whose peak at -306 lies behind the star at -312.
    const [half, foot] = [118 - tier * 24, -34 - tier * 58];
    // Runs from left to right and sags by 13 in the middle. The points that follow must return
    // from right to left, or the outline would cross itself.
    const hem = `${-half},${foot} ${-half / 2},${foot + 10} 0,${foot + 13} ${half / 2},${foot + 10} ${half},${foot}`;
    return {
      points: `${hem} ${half * 0.25},${foot - 78} 0,${foot - 98} ${-half * 0.25},${foot - 78}`,
      colour: FIR,
      is: 'built',
    };
  }),
  ...[0, 1, 2, 3].flatMap((tier) =>
    Array.from({ length: 6 - tier }, (_, index): FigurePart => {
      // Runs from -1 to 1 along the string. The lowest tier has six bulbs at -1, -0.6, -0.2, 0.2,
      // 0.6 and 1, the top one three at -1, 0 and 1. A sixth tier would have a single bulb and
      // divide zero by zero.
      const across = (2 * index) / (5 - tier) - 1;
      // The string slants: on the lowest tier its left end hangs at -84,-59 and its right end at
      // 84,-41.
      const points = ring(across * (84 - tier * 20), -50 - tier * 58 + across * 9, 6);
      // Adding the tier shifts the colours by one on each string, so the strings do not all start
      // with the same bulb.
      return { points, colour: BULBS[(index + tier) % BULBS.length], is: 'light' };
    }),
  ),
  { points: ring(0, -312, 26, 0.45), colour: RIBBON, is: 'light' },
];

/**
 * The body reaches from y 10, a little below the ground line, up to -102, and the head down to
 * -78, so the two overlap and the scarf covers the join. The last four rings are two eyes and two
 * buttons.
 */
const SNOWMAN: FigurePart[] = [
  { points: ring(0, -46, 56), colour: '#eef6ff', is: 'round' },
  { points: ring(0, -118, 40), colour: '#eef6ff', is: 'round' },
  { points: '-32,-96 32,-96 30,-82 22,-82 28,-50 12,-48 8,-82 -30,-82', colour: RED, is: 'built' },
  {
    points: '-38,-142 -38,-150 -22,-150 -24,-186 24,-186 22,-150 38,-150 38,-142',
    colour: '#3a3450',
    is: 'built',
  },
  { points: '0,-122 36,-114 0,-110', colour: '#f08a24', is: 'built' },
  ...[ring(-12, -128, 5), ring(14, -129, 5), ring(-6, -62, 5), ring(-6, -38, 5)].map(
    (points): FigurePart => ({ points, colour: INK, is: 'round' }),
  ),
];

/**
 * Each entry spreads an existing backdrop first and then overrides it, so the spread must stay on
 * top. A list such as near replaces the inherited one as a whole. The order within near matters
 * where figures overlap: the parcels follow the tree they stand in front of.
 */
export const WINTER_BACKDROPS: Record<string, Composition> = {
  'assets/backgrounds/home-christmas.webp': {
    ...BACKDROPS['assets/ui/lobby-landscape-bg.jpg'],
    region: 'holiday',
    isSnowy: true,
    path: false,
    near: [
      { kind: 'cottage', x: 1500, y: 600, scale: 0.75, colour: RED },
      { kind: 'cottage', x: 400, y: 590, scale: 0.6, colour: RED },
      { kind: 'figure', x: 660, y: 640, scale: 0.62, parts: SNOWMAN },
      { kind: 'figure', x: 1262, y: 640, scale: 0.95, parts: FESTIVE_TREE },
      { kind: 'figure', x: 1200, y: 672, scale: 0.42, parts: parcel(RED) },
      { kind: 'figure', x: 1310, y: 680, scale: 0.5, parts: parcel('#2f7fd8') },
    ],
  },
  'assets/backgrounds/shop-christmas.webp': {
    ...BACKDROPS['assets/ui/shop-landscape-bg.jpg'],
    region: 'holiday',
    isSnowy: true,
    afloat: [],
    near: [
      { kind: 'figure', x: 850, y: 590, scale: 1.05, parts: FESTIVE_TREE },
      { kind: 'stall', x: 570, y: 610, scale: 0.7, colour: FIR },
      { kind: 'stall', x: 1140, y: 630, scale: 0.85, colour: RED },
      { kind: 'stall', x: 290, y: 770, scale: 1.6, colour: RED },
      { kind: 'stall', x: 1450, y: 810, scale: 1.7, colour: FIR },
    ],
    path: false,
  },
};

/** Where an effect is shown: an open field of snow at dusk, dim enough for crystals and sparks to shine. */
export const EFFECT_STAGES: Record<string, Composition> = {
  'assets/backgrounds/effect-stage.webp': {
    region: {
      ...REGIONS.holiday,
      sky: ['#191c62', '#5446ac', '#ff9f9c'],
      sun: '#ffc49a',
      far: ['#d8b8ee', '#4f4ea8'],
      mid: ['#9aa4ec', '#3c4496'],
      near: ['#a8b6f6', '#4654aa'],
      ground: ['#c6d0ff', '#4a60c8'],
      leaf: ['#86a6ea', '#1a2a6c'],
    },
    seed: 2612,
    sun: [836, 330],
    valleyX: 836,
    drop: -40,
    rises: [330, 150, 110],
    lake: 0,
    clouds: [],
    near: [],
    foreground: [],
    hasDrifts: true,
    isSnowy: true,
    dim: 0.1,
  },
};

/**
 * Each shape is combined with each kind of chocolate, so five shapes and two kinds give ten
 * pictures, such as calendar/star-milk. The keys end up in file names. All shapes must fit the
 * disc of radius 22 that chocolate paints beneath them.
 */
const CHOCOLATE_SHAPES = {
  star: starPath(32, 33, 20, 10, 5, 2),
  tree: poly('32,12 42,26 38,26 48,43 36,43 36,50 28,50 28,43 16,43 26,26 22,26', 1.5),
  bell: 'M32 13C42 13 43 24 44 33C45 39 49 40 49 44H37A5 5 0 0 1 27 44H15C15 40 19 39 20 33C21 24 22 13 32 13z',
  heart: 'M32 50C10 36 13 17 24 17C28 17 31 20 32 23C33 20 36 17 40 17C51 17 54 36 32 50z',
  disc: ellipse(32, 32, 17),
};
const CHOCOLATES = { milk: '#8a4b26', white: '#f6e6c4' };
/**
 * The position sets the number in fx-gift-1 to fx-gift-4, and the first wrapping also serves the
 * large present.
 */
const GIFT_WRAPPINGS: Wrapping[] = [
  { paper: RED, ribbon: RIBBON },
  { paper: FIR, ribbon: RIBBON },
  { paper: '#2f7fd8', ribbon: '#eef6ff' },
  { paper: '#8b3fd9', ribbon: RIBBON },
];

/**
 * The keys are file names without folder root or extension. The values are functions, so nothing
 * is drawn until a picture is asked for.
 */
const DRAWINGS: Record<string, () => string> = {
  present: () => presentDrawing('epic', GIFT_WRAPPINGS[0]),
  'present-open': openPresent,
  coal,
  'prize-wheel': prizeWheel,
  shard,
  team,
  'calendar/holly': holly,
  'calendar/bow': bow,
  ...Object.fromEntries(
    GIFT_WRAPPINGS.map((wrapping, index) => [`fx-gift-${index + 1}`, () => presentDrawing('rare', wrapping)]),
  ),
  ...Object.fromEntries(
    Object.entries(CHOCOLATE_SHAPES).flatMap(([shape, path]) =>
      Object.entries(CHOCOLATES).map(([kind, colour]) => [
        `calendar/${shape}-${kind}`,
        () => chocolate(path, colour, shape === 'disc'),
      ]),
    ),
  ),
};

/**
 * A slash in a name becomes a folder: calendar/bow gives assets/icons/season2/calendar/bow.webp.
 */
export const WINTER_PICTURES: Record<string, IconPicture> = Object.fromEntries(
  Object.entries(DRAWINGS).map(([name, draw]) => [
    `assets/icons/season2/${name}.webp`,
    { draw, pixels: 160 },
  ]),
);

/** Ten points around a centre; with `dent`, every second one is drawn in, which makes a star. */
function ring(x: number, y: number, radius: number, dent = 1): string {
  const points = Array.from({ length: 10 }, (_, index) => {
    // Steps of 36 degrees, clockwise from the top. For the star on the tree, ring(0, -312, 26,
    // 0.45), the first point is 0,-338, and the second has a reach of 11.7 and lands near
    // 6.9,-321.5. With a dent of 1 all ten points keep the full radius.
    const [angle, reach] = [(index * Math.PI) / 5, index % 2 ? radius * dent : radius];
    return `${x + Math.sin(angle) * reach},${y - Math.cos(angle) * reach}`;
  });
  return points.join(' ');
}

/**
 * Stands on y 0, so the position in a composition is the spot where the parcel touches the ground.
 * The lid starts 6 below the top of the box to hide the seam, and ribbon and bow are one outline,
 * up the left side and down the right.
 */
function parcel(colour: string): FigurePart[] {
  return [
    { points: '-52,0 -52,-76 52,-76 52,0', colour, is: 'built' },
    { points: '-60,-70 -60,-96 60,-96 60,-70', colour, is: 'built' },
    {
      points: '-10,0 -10,-96 -42,-104 -34,-130 0,-102 34,-130 42,-104 10,-96 10,0',
      colour: RIBBON,
      is: 'built',
    },
  ];
}

function chocolate(shape: string, colour: string, hasIcing: boolean): string {
  // The wrapper has 18 points and 18 creases, so the two numbers must change together. A crease
  // runs from 27 to 22 units off the centre and stops at the edge of the inner disc. The icing is
  // four arcs of 6 units, from x 20 to 44; each t mirrors the arc before it, which makes them wave
  // up and down.
  return (
    piece(starPath(32, 32, 30, 26, 18, 1), GOLD, TRIM) +
    around(18, () => line('M32 5V10', deep(GOLD), 0.9)) +
    mark(ellipse(32, 32, 22), deep(GOLD, 3)) +
    piece(shape, colour, { line: 1.1, lift: 2.6 }) +
    (hasIcing ? line('M20 32q3-8 6 0t6 0t6 0t6 0', '#e2475a', 2.2) : glint(28, 26, 2.6, 1.3))
  );
}

function holly(): string {
  const leaf = 'M32 38Q26 36 27 27Q20 29 17 19Q11 22 3 18Q7 26 4 32Q13 32 14 41Q21 37 25 44z';
  // The berries lie closer together than their width of 11. Each is drawn as its own piece below,
  // so the last one, at the top, lies over the other two.
  const berries = [ellipse(27, 41, 5.5), ellipse(38, 41, 5.5), ellipse(32, 33, 5.5)];
  return (
    bothSides(piece(leaf, FIR, BOLD) + line('M28 37L9 23', lit(FIR), 1.1)) +
    berries.map((berry) => piece(berry, RED, TRIM)).join('') +
    glint(30, 31, 1.6, 1)
  );
}

function bow(): string {
  const loop = 'M32 28C24 14 6 10 5 25C5 40 22 38 32 28z';
  // Tails, loops and their shading are each given for one side. The knot comes last because it has
  // to cover the middle, where both sides meet.
  return (
    bothSides(piece('M30 30L14 52L22 51L25 58L33 32z', RED, BOLD) + piece(loop, RED, BOLD)) +
    bothSides(mark('M29 28C22 21 13 20 13 25C14 30 22 30 29 28z', INK, 0.35)) +
    piece(box(26, 22, 12, 13, 4), RED, BOLD)
  );
}

function openPresent(): string {
  // Lid, ribbon and bow go through one rotation about 32,17, the centre of the lid, so they tilt
  // together and the right end rises.
  const lid = piece(box(10, 12, 44, 10, 2), RED, BOLD) + mark('M28 12h8v10h-8z', RIBBON);
  return (
    mark('M16 36L6 12H58L48 36z', '#fff3b0', 0.55) +
    piece(box(13, 34, 38, 25, 2), RED, BOLD) +
    mark('M28 34h8v25h-8z', RIBBON) +
    transformed('rotate(-16 32 17)', lid + scaled(0.3, 32, 0, bow())) +
    sparkle(44, 27, 5) +
    sparkle(56, 36, 3.5)
  );
}

function coal(): string {
  // One long crack with three branches that start at its corners. The same path is stroked three
  // times below, wide and faint, then narrower, then as a thin core, so the glow follows the crack
  // exactly.
  const cracks = 'M17 36L26 38L31 31L40 35L47 30M31 31L29 22M26 38L29 49M40 35L42 46';
  return (
    piece(poly('6,38 13,19 31,10 50,17 58,36 49,53 20,55', 2.5), '#3d3844', BOLD) +
    mark('M13 19L31 10L38 22L20 29z', '#fff', 0.14) +
    line(cracks, '#ff6a1c', 6, 0.3) +
    line(cracks, '#ff8a2c', 2.4) +
    line(cracks, '#ffe27a', 0.8) +
    sparkle(52, 11, 4.5) +
    sparkle(8, 16, 3)
  );
}

function prizeWheel(): string {
  // A wedge spans 45 degrees on a radius of 21: its arc ends at 32 + 14.85 = 46.85 and 32 - 14.85
  // = 17.15. Another number of sectors would need a new end point as well as a new angle. Four
  // colours over eight sectors give opposite sectors the same colour.
  const sectors = Array.from({ length: 8 }, (_, index) =>
    transformed(
      `rotate(${index * 45} 32 32)`,
      mark('M32 32V11A21 21 0 0 1 46.85 17.15z', [RED, SNOW, FIR, RIBBON][index % 4]),
    ),
  );
  // Each of the six turns places two studs 30 degrees apart, twelve in all, light and dark by
  // turns. They sit 24 from the centre, midway between the sectors at 21 and the rim at 27.
  const studs = around(
    6,
    () => mark(ellipse(32, 8, 1.6), '#fff6c8') + mark(ellipse(44, 11.2, 1.6), deep(GOLD, 3)),
  );
  const wheel =
    piece(ellipse(32, 32, 27), GOLD, BOLD) +
    sectors.join('') +
    line(ellipse(32, 32, 21), INK, 1.2) +
    studs +
    piece(ellipse(32, 32, 6), FIR, TRIM) +
    line('M32 28v8M28 32h8', RIBBON, 1.8);
  // Only the wheel is moved down by 2. The pointer keeps its own place, and its tip at y 19
  // reaches past the rim into the sectors, which now begin at y 13.
  return (
    transformed('translate(0 2)', wheel) +
    piece(poly('26,5 38,5 32,19', 1), SNOW, TRIM) +
    line('M29 10h6', RED, 2) +
    piece(ellipse(32, 4.5, 2.6), GOLD, TRIM)
  );
}

function shard(): string {
  // The light and the dark facet share the corner 30,35 inside the crystal; the other two facets
  // keep the base colour.
  return (
    mark(ellipse(32, 32, 25, 30), '#c58cff', 0.25) +
    piece(poly('32,4 48,30 32,60 16,30', 1), '#a855f7', BOLD) +
    mark('M32 4L16 30L30 35z', '#fff', 0.4) +
    mark('M48 30L32 60L30 35z', INK, 0.3)
  );
}

function team(): string {
  const elves = [
    { x: 18, y: 20, size: 0.44, colour: '#ff8a3c' },
    { x: 46, y: 20, size: 0.44, colour: '#3aa8f0' },
    { x: 17, y: 45, size: 0.54, colour: '#63c94d' },
    { x: 47, y: 45, size: 0.54, colour: GOLD },
  ];
  // Read from right to left: the elf is centred on the origin, scaled, then moved into place. A
  // negative width flips those on the right, so the hat tips, drawn at the left, point outwards on
  // both sides. The smaller, upper pair comes first and lies behind the lower one.
  const faces = elves.map(({ x, y, size, colour }) =>
    transformed(
      `translate(${x} ${y}) scale(${x < 32 ? size : -size} ${size}) translate(-32 -32)`,
      elf(colour),
    ),
  );
  return faces.join('') + piece(starPath(32, 33, 7.5, 3.6, 5, 0.8), GOLD, TRIM);
}

function elf(colour: string): string {
  // Drawn at full size and then shrunk to about half by team, which is why some outlines are as
  // thick as 3. Ears come before the head and the hat's brim after the hat, each hiding a join.
  return (
    bothSides(piece(poly('16,46 4,32 18,34', 1), colour, BOLD)) +
    piece(ellipse(32, 42, 20, 18), colour, { line: 3, lift: 3 }) +
    piece('M14 29C15 18 16 12 9 7C28 1 46 10 50 29z', FIR, { line: 3, lift: 2 }) +
    piece(box(11, 25, 42, 8, 4) + ellipse(9, 8, 5), SNOW, BOLD) +
    bothSides(mark(ellipse(24, 42, 2.8, 3.6)) + mark(ellipse(19, 49, 3.4, 2.2), '#ff7a9c')) +
    line('M27 50q5 5 10 0', INK, 2.4)
  );
}
