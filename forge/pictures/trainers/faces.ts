// Heads and what is on them. The eyes lie on y = 33, at x = 25 and 39.
import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, GOLD, INK } from '../../../src/base/ui/icons/palette';
import { box, ellipse, poly } from '../../../src/base/ui/icons/shapes';
import { bothSides, sparkle, transformed } from '../drawing';

/**
 * Supplies the parts of a head on a square of 64 with its middle at x = 32: outlines, traits, nose
 * and cheeks, and whole expressions. HEADS are bare paths that a caller still has to fill, while
 * traits and functions return finished markup in the colours they are given. An expression starts
 * from a mood, whose five names are looked up among the eyes, brows and mouths. Eyes and brows are
 * drawn for the left side only and mirrored for the right.
 */
export const CLAY = { line: 1.1, lift: 1.6, rim: 0.45 };
export const FINE = { line: 0.8, lift: 0.9, rim: 0.45 };
const GULLET = '#6a1c2c';

/**
 * The crown runs from (16, 30) to (48, 30) and peaks at y = 15, so the heads differ only below the
 * temples. A jaw must go on from the right temple and lead back to the left one; the square jaw
 * stops at (16.5, 42) and lets z draw the last side.
 */
const skullWith = (jaw: string): string => `M16 30C16 10 48 10 48 30${jaw}z`;

export const HEADS = {
  round: skullWith('C50 43 42 49 32 49S14 43 16 30'),
  oval: skullWith('C48 42 41 51 32 51S16 42 16 30'),
  heart: skullWith('C48 40 38 50 32 50S16 40 16 30'),
  square: skullWith('L47.5 42Q46 46 39 50.5H25Q18 46 16.5 42'),
  plump: skullWith('C54 44 45 50.5 32 50.5S10 44 16 30'),
};

/** One eye, around (25, 33), with its outer corner on the left. */
const EYE = {
  wide: (iris: string) => eyeball(ellipse(25, 33, 3.7, 4.2), iris, 2.8),
  lashed: (iris: string) =>
    eyeball('M21 33C21 28 28.5 27.5 28.7 34C28 37.5 22 38 21 33z', iris, 2.7) +
    line('M19.5 30.5L21.2 31.7C23 28 28 28.5 28.7 33', INK, 1.3),
  keen: (iris: string) =>
    eyeball('M20.8 30.7L29 32.7C28.5 37.5 21 37.5 20.8 30.7z', iris, 2.3) +
    line('M20.3 30.5L29 32.6', INK, 1.3),
  sleepy: (iris: string) =>
    eyeball('M21.2 32.5H28.8C28.8 37.8 21.2 37.8 21.2 32.5z', iris, 2.4) +
    line('M20.5 32.7L29 32.3', INK, 1.4),
  dot: () => mark(ellipse(25, 33.5, 1.8, 2.5)) + mark(ellipse(24.5, 32.6, 0.7), '#fff'),
  shut: () => line('M21.7 34.5Q25 30 28.3 34.5', INK, 1.4),
  starry: (iris: string) => eyeball(ellipse(25, 33, 3.9, 4.4), iris, 3.3) + sparkle(25.3, 33.3, 2.7),
};

/**
 * The matrix sends x to 64 - x, so an eye around 25 lands on 39. The right one is passed in drawn
 * as a left one, even when the two differ, and its outer corner ends up outside.
 */
const pair = (left: string, right: string): string => left + transformed('matrix(-1 0 0 1 64 0)', right);

const BROWS = {
  calm: 'M21.5 27.5Q25 25.8 28.3 27.2',
  high: 'M21.5 26.5Q24.5 23.8 28 25.5',
  stern: 'M21 26.8L29 29.3',
  soft: 'M21.3 28.3Q25 27.5 28.3 25.8',
};

/**
 * These are finished strings, built once as the module loads. GULLET must therefore be declared
 * above, and open must remain a hoisted function: as a const further down it would throw on
 * loading.
 */
const MOUTHS = {
  smile: line('M28 42.5Q32 46 36 42.5', INK, 1.1),
  smirk: line('M28.5 43.8Q34 45 37 41.5M36.2 41l1.6.9', INK, 1.1),
  set: line('M28.5 44Q32 43 35.5 44', INK, 1.1),
  cat: line('M27.5 42.3Q29.7 45.3 32 42.5Q34.3 45.3 36.5 42.3', INK, 1),
  lips:
    mark('M28 42.7Q30.5 41.3 32 42.2Q33.5 41.3 36 42.7Q32 47.5 28 42.7z', '#d93a5a') +
    line('M28 42.7Q32 44.3 36 42.7', GULLET, 0.6),
  gasp: open(ellipse(32, 44, 2.1, 2.5), GULLET) + mark(ellipse(32, 45.3, 1.3, 0.9), '#ff7a86'),
  laugh:
    open('M26.5 41H37.5C37.5 49.5 26.5 49.5 26.5 41z', GULLET) +
    mark(ellipse(32, 45.7, 2.8, 1.4), '#ff7a86') +
    mark(box(27.3, 41.3, 9.4, 1.5, 0.6), '#fff'),
  teeth:
    open('M26 41.5Q32 42.7 38 41C37 47.7 27 47.7 26 41.5z', '#fff') +
    line('M27.5 43.8Q32 45 36.7 43.5', INK, 0.4, 0.4),
  tongue:
    open('M32 44h4v1.5C36 48.5 32 48.5 32 45.5z', '#ff7a86') + line('M27.5 42.3Q32 45.8 37 42.3', INK, 1.1),
};

/**
 * The order of the five names matters, as expression unpacks them by position. Left and right are
 * the picture's sides, so left is the eye at x = 25.
 */
type Mood = readonly [
  left: keyof typeof EYE,
  right: keyof typeof EYE,
  leftBrow: keyof typeof BROWS,
  rightBrow: keyof typeof BROWS,
  mouth: keyof typeof MOUTHS,
];

/**
 * The satisfies clause checks every name against the tables, while as const keeps the exact keys,
 * so expression accepts only moods that exist here.
 */
export const MOODS = {
  eager: ['wide', 'wide', 'high', 'high', 'laugh'],
  kind: ['lashed', 'lashed', 'calm', 'calm', 'smile'],
  proud: ['lashed', 'lashed', 'calm', 'high', 'lips'],
  bold: ['keen', 'keen', 'stern', 'stern', 'teeth'],
  grim: ['keen', 'keen', 'stern', 'stern', 'set'],
  sly: ['sleepy', 'sleepy', 'stern', 'high', 'smirk'],
  dreamy: ['sleepy', 'sleepy', 'soft', 'soft', 'smile'],
  jolly: ['shut', 'shut', 'high', 'high', 'laugh'],
  content: ['shut', 'shut', 'soft', 'soft', 'cat'],
  cheeky: ['lashed', 'shut', 'high', 'calm', 'tongue'],
  winking: ['shut', 'wide', 'calm', 'high', 'teeth'],
  amazed: ['starry', 'starry', 'high', 'high', 'gasp'],
  mild: ['dot', 'dot', 'calm', 'calm', 'smile'],
} as const satisfies Record<string, Mood>;

/** What marks a face, given the colour of the hair. Drawn under the eyes and the mouth. */
export const TRAITS = {
  none: () => '',
  freckles: () =>
    bothSides(mark(ellipse(21, 39, 0.5) + ellipse(23.5, 40, 0.5) + ellipse(25.5, 38.7, 0.5), '#a8502c')),
  plaster: () =>
    piece(box(38, 38, 7, 3.2, 1), '#fff3dc', { ...FINE, line: 0.4, transform: 'rotate(-20 41 39)' }),
  scar: () => line('M41.5 26.5L39.5 41M38.5 38.5l3 .6', '#a8402c', 0.8),
  paint: () => bothSides(line('M18.5 38.3l6 1M19.5 41l4.5.6', '#fff6dc', 1.2)),
  earrings: () => bothSides(line(ellipse(15, 41, 2.4), INK, 2) + line(ellipse(15, 41, 2.4), GOLD, 1)),
  // Its upper edge lies near y = 39.5, so it covers the place of the mouth; painted after the
  // expression, it would hide it.
  beard: (hair: string) =>
    piece('M16 34C19 41 24 40 32 39.5C40 40 45 41 48 34C50 49 40 56.5 32 56.5S14 49 16 34z', hair, FINE),
  // One half, from the middle line outwards. It starts and ends at x = 32, so the two halves meet
  // without a gap.
  moustache: (hair: string) =>
    bothSides(piece('M32 39.5C28 37.5 26 42 21.5 39.5C22 44.5 29 44.5 32 41.7z', hair, FINE)),
  goatee: (hair: string) => piece(poly('28.5,47.7 35.5,47.7 32,54.5', 1), hair, FINE),
};

export function expression(mood: keyof typeof MOODS, iris: string, hair: string): string {
  // For cheeky this gives a lashed eye on the left and a shut one on the right, brows high and
  // calm, and the mouth with the tongue. Shut and dot eyes are handed the iris too and ignore it.
  const [left, right, leftBrow, rightBrow, mouth] = MOODS[mood];
  const brow = (kind: keyof typeof BROWS) => line(BROWS[kind], deep(hair, 2.6), 1.4);
  return pair(EYE[left](iris), EYE[right](iris)) + pair(brow(leftBrow), brow(rightBrow)) + MOUTHS[mouth];
}

export function noseAndCheeks(skin: string): string {
  // The nose stays outside bothSides because it is a single bent line, shaded to one side.
  return (
    bothSides(mark(ellipse(21.5, 39.5, 3, 1.8), '#ff6a5c', 0.3)) +
    line('M31.8 36.3L33 38.8L31.2 39.2', deep(skin, 2.2), 0.9)
  );
}

function open(path: string, colour: string): string {
  return mark(path, colour) + line(path, INK, 0.8);
}

function eyeball(outline: string, iris: string, size: number): string {
  // Clip ids are shared by a whole SVG, so the id is made from the outline itself: equal outlines
  // get equal ids, and then the clip is the same too, whichever one is found. Signs, dots and
  // spaces are dropped, so 21.2 becomes 212; two outlines that differ only in these would clash.
  const id = `eye-${outline.replace(/\W/g, '')}`;
  // The iris is a little taller than wide: size 2.8 gives 3.22 in height, with a pupil of 1.54 by
  // 1.85.
  const inside =
    mark(ellipse(25.3, 33.3, size, size * 1.15), iris) + mark(ellipse(25.3, 33.3, size * 0.55, size * 0.66));
  // Only iris, pupil and highlight are clipped, so a lowered lid cuts them off. In the keen eye
  // the iris reaches up to y = 30.7, above the slanting lid. The outline is stroked last and
  // outside the clip, which would otherwise shave off its outer half.
  return (
    `${mark(outline, '#fff')}<clipPath id="${id}"><path d="${outline}"/></clipPath>` +
    `<g clip-path="url(#${id})">${inside}${mark(ellipse(24.3, 32.4, 0.9), '#fff')}</g>${line(outline, INK, 0.7)}`
  );
}
