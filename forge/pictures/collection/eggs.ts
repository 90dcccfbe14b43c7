// The painted eggs. Their middle also wraps the 3D egg, so they are evenly lit and have no ink outline.
import { EGG_SILHOUETTE, eggArtPath } from '../../../src/base/ui/art/egg-designs';
import { line, mark } from '../../../src/base/ui/icons/clay';
import { ellipse, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { sparkle } from '../drawing';
import { at, type Painter, shaded, sheet, times } from './sheet';

const WHOLE = 'M0 0H56V64H0z';
/** The 3D egg mirrors the picture at these columns, so a motif that stands on one becomes whole. */
const MIRRORS = [7.2, 48.8];
/**
 * The columns are 20.8 apart, and BETWEEN holds the midpoints, 17.6 and 38.4. A motif on a mirror
 * column should be symmetrical, since one half of it is reflected; the lopsided pebbles of the
 * earth egg therefore suit BETWEEN.
 */
const REPEATS = [MIRRORS[0], 28, MIRRORS[1]];
const BETWEEN = [17.6, 38.4];
/**
 * The motifs are drawn about the origin for row() to place. The flame reaches from -17 to 10, so
 * at y 47 and scale 1.35 it runs from about 24 to 60.5.
 */
const FLAME = 'M0 -17C3 -10 9 -7 9 1C9 7 5 10 0 10S-9 7 -9 1C-9 -7 -3 -10 0 -17z';
const LEAF = 'M0 -11C7 -6 7 5 0 11C-7 5 -7 -6 0 -11z';
const DROP = 'M0 -4C2 -1 3 0 3 1.5A3 3 0 0 1 -3 1.5C-3 0 -2 -1 0 -4z';

/**
 * Each entry returns a bare pattern that starts by filling the sheet; shell() cuts it to the egg
 * later. The keys also become the names and paths of the pictures.
 */
const TYPE_EGGS = {
  // The inner flame is scaled before it is set 3 lower, so it spans -6.35 to 8.5 and stays within
  // the outer one.
  fire: () =>
    shaded(WHOLE, ['#c92a2a', '#f0481f', '#ff7a2a']) +
    row(BETWEEN, 47, mark(FLAME, '#ff9b26'), 1.35) +
    row(REPEATS, 50, mark(FLAME, '#ffc233') + at(0, 3, mark(FLAME, '#fff3b0'), 0.55), 1.15) +
    row(REPEATS, 23, mark(FLAME, '#ffb52a'), 0.3) +
    row(BETWEEN, 16, mark(FLAME, '#ff8a3c'), 0.2),
  // Each wave is filled down to the foot of the sheet, so the later, lower ones must follow.
  // Alternating the shift staggers their crests.
  water: () =>
    shaded(WHOLE, ['#b8f1ff', '#5fd0fb', '#37bdf8']) +
    ['#2aa4ee', '#1b7fdc', '#1659b8']
      .map((colour, index) => wave(30 + index * 9.5, colour, index % 2))
      .join('') +
    row(BETWEEN, 20, mark(DROP, '#f2fdff'), 0.9) +
    row(REPEATS, 15, line(ellipse(0, 0, 1.6), '#f2fdff', 0.9)),
  nature: () =>
    shaded(WHOLE, ['#f1f9b8', '#c4ea72', '#8fd45a']) +
    row(BETWEEN, 43, leaf('#4cb84f'), 1.35) +
    row(REPEATS, 50, leaf('#1f8f4e'), 1.25) +
    row(
      REPEATS,
      22,
      times(5, (petal) => at(0, 0, mark(ellipse(0, -2.3, 1.7, 2), '#ff8fb8'), 1, petal * 72)) +
        mark(ellipse(0, 0, 1.3), '#ffe34d'),
    ),
  // One zigzag is stroked three times, ever narrower: 9 against 5.4 leaves a dark border of 1.8 on
  // either side of the yellow.
  storm: () =>
    shaded(WHOLE, ['#4a2bb0', '#7f52ea', '#b07cff']) +
    line(zigzag(35, 6), '#3a1f8f', 9) +
    line(zigzag(35, 6), '#ffd21f', 5.4) +
    line(zigzag(35, 6), '#fffbd0', 1.6) +
    line(zigzag(52, 2.4), '#e6d2ff', 1.4) +
    row(BETWEEN, 18, sparkle(0, 0, 4, '#ffe866')),
  earth: () =>
    shaded(WHOLE, ['#f0c88a', '#dba05c']) +
    ['#c98748', '#a86a38', '#7d4c2c']
      .map((colour, index) => stratum(27 + index * 11, colour, index))
      .join('') +
    row(REPEATS, 35, gem('#58e0b8', '#c8ffee'), 0.9) +
    row(BETWEEN, 19, mark(poly('-3,0 -1,-2 3,-1 2,2 -2,2', 1), '#b57a42')),
  // The two arcs form a crescent lying on its back, with its horns at y 26; the sparkle at y 24
  // sits between them.
  shadow: () =>
    shaded(WHOLE, ['#1f1448', '#3a2280', '#5a32b0']) +
    wave(46, '#8b5cf6', 1, '#c9b0ff') +
    row(REPEATS, 29, mark('M-6.5 -3A6.8 6.8 0 1 0 6.5 -3A7.4 7.4 0 0 1 -6.5 -3z', '#f1e4ff')) +
    row(REPEATS, 24, sparkle(0, 0, 2.6, '#ff9de6')) +
    row(BETWEEN, 17, sparkle(0, 0, 2, '#c9b0ff')) +
    row(BETWEEN, 39, sparkle(0, 0, 1.6, '#c9b0ff')),
  // At scale 2.6 a crystal is 20.8 wide, exactly the column spacing, so neighbours touch at x 28.
  // Their lower tips pass the edge of the sheet.
  ice: () =>
    shaded(WHOLE, ['#f4fdff', '#bfe6ff', '#8fc4fb']) +
    row(BETWEEN, 52, gem('#7db8f5', '#d9f3ff'), 2.6) +
    row(REPEATS, 56, gem('#4f92e8', '#b5e2ff'), 2.2) +
    row(
      REPEATS,
      24,
      times(6, (arm) => at(0, 0, line('M0 0V-6M-1.8 -5L0 -3.4L1.8 -5', '#4f92e8', 1), 1, arm * 60)),
    ),
};

const RARITY_EGGS = {
  common: () =>
    shaded(WHOLE, ['#fff3d6', '#ecd5a6']) +
    row(REPEATS, 25, mark(ellipse(0, 0, 4.2), '#c69a62')) +
    row(BETWEEN, 37, mark(ellipse(0, 0, 5), '#b98652')) +
    row(REPEATS, 48, mark(ellipse(0, 0, 3.4), '#c69a62')) +
    row(BETWEEN, 16, mark(ellipse(0, 0, 2), '#d4b07c')),
  rare: () =>
    shaded(WHOLE, ['#7fd4ff', '#2f96f0', '#1d62d8']) +
    band(35, 14, '#1a4fc0', '#d9f3ff') +
    row(REPEATS, 35, gem('#8fe0ff', '#f2fdff')) +
    row(BETWEEN, 35, mark(ellipse(0, 0, 1.4), '#d9f3ff')) +
    row(BETWEEN, 19, mark(DROP, '#e6f8ff'), 0.7),
  epic: () =>
    shaded(WHOLE, ['#e38bff', '#a845f0', '#6d28d9']) +
    wave(45, '#4f1aa8', 0, '#f5c4ff') +
    row(
      REPEATS,
      29,
      mark(starPath(0, 0, 8, 3.6, 5, 1), '#ffe1ff') + mark(starPath(0, 0, 4, 1.8, 5, 0.5), '#f07cf5'),
    ) +
    row(BETWEEN, 18, sparkle(0, 0, 2.8)) +
    row(BETWEEN, 39, sparkle(0, 0, 2)),
  // The crown is 20.8 wide too, so the repeats join into one ring. Its foot reaches y 33 and the
  // band starts at 32.5, so the band has to be painted after it.
  legend: () =>
    shaded(WHOLE, ['#fff08a', '#ffc02a', '#f08a12']) +
    row(REPEATS, 27, mark(poly('-10.4,6 -7,-4 -3.5,1 0,-9 3.5,1 7,-4 10.4,6', 0.6), '#fffbe0')) +
    band(38, 11, '#c22a3c', '#fff3b0') +
    row(REPEATS, 38, gem('#3ee0d0', '#e0fffa'), 0.75) +
    row(BETWEEN, 38, mark(ellipse(0, 0, 1.6), '#ffe680')) +
    row(BETWEEN, 51, sparkle(0, 0, 3)),
};

/** A rarity's egg stands in a square, of whose width its body takes 70.6 %. */
const SQUARE = 52 / 0.706;

export const EGG_NAMES = [
  ...Object.keys(TYPE_EGGS),
  ...Object.keys(RARITY_EGGS).map((rarity) => `rarity-${rarity}`),
];

/**
 * Type eggs fill their own 56 by 64 sheet. Rarity eggs are moved by about 8.8 and 3.3, which
 * brings the point (28, 33.5) to the middle of a square some 73.7 wide. The names passed to
 * eggArtPath must match EGG_NAMES.
 */
export const EGG_PICTURES: Record<string, Painter> = Object.fromEntries([
  ...Object.entries(TYPE_EGGS).map(([type, paint]) => [
    eggArtPath(type),
    sheet(56, 64, 8, () => shell(paint())),
  ]),
  ...Object.entries(RARITY_EGGS).map(([rarity, paint]) => [
    eggArtPath(`rarity-${rarity}`),
    sheet(SQUARE, SQUARE, 6, () => at(SQUARE / 2 - 28, SQUARE / 2 - 33.5, shell(paint()))),
  ]),
]);

/**
 * The clip path sits beside the pattern, so both move together when the rarity eggs are shifted.
 * Its id is fixed, which suits one shell to a picture.
 */
function shell(pattern: string): string {
  return `<clipPath id="shell"><path d="${EGG_SILHOUETTE}"/></clipPath><g clip-path="url(#shell)">${pattern}</g>`;
}

function row(columns: readonly number[], y: number, motif: string, scale = 1): string {
  return columns.map((x) => at(x, y, motif, scale)).join('');
}

function wave(y: number, colour: string, shifted: number, foam = '#e6faff'): string {
  // Unshifted, the peaks fall on the REPEATS columns; a shift of 1 moves them to BETWEEN. Either
  // way the wave is symmetrical about the mirrors. Four arcs from -13.6 end at 69.6, past both
  // sides of the sheet.
  const crest = `M${MIRRORS[0] - 20.8 + shifted * 10.4} ${y}${'q10.4 10 20.8 0'.repeat(4)}`;
  return mark(`${crest}V64H-14z`, colour) + line(crest, foam, 1.3);
}

function zigzag(y: number, reach: number): string {
  // Seven points run from x -3.2 to 59.2, with an upper corner on each mirror column when the
  // reach is positive. The space after each point separates the pairs, which SVG reads as further
  // line segments.
  return `M${times(7, (step) => `${MIRRORS[0] + (step - 1) * 10.4} ${y + (step % 2 ? -reach : reach)} `)}`;
}

function stratum(y: number, colour: string, index: number): string {
  // A negative reach turns the teeth over, so neighbouring layers do not run parallel.
  const edge = zigzag(y, index % 2 ? 2 : -1.6);
  return mark(`${edge}V64H-4z`, colour) + line(edge, '#ffe6b8', 0.7, 0.7);
}

function band(y: number, height: number, colour: string, trim: string): string {
  const [top, bottom] = [y - height / 2, y + height / 2];
  return mark(`M0 ${top}H56V${bottom}H0z`, colour) + line(`M0 ${top}H56M0 ${bottom}H56`, trim, 1.5);
}

function leaf(colour: string): string {
  return mark(LEAF, colour) + line('M0 -7V10M-3 -2L0 1L3 -2M-3.4 3L0 6L3.4 3', '#dcf7a0', 0.6);
}

function gem(colour: string, facet: string): string {
  return mark('M0 -6L4 0L0 6L-4 0z', colour) + mark('M0 -6L1.7 0L0 6L-1.7 0z', facet);
}
