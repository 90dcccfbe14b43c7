// What the cards and a creature's page are trimmed with: frames and badges by rarity, attack icons, the plinth.
import { ICONS } from '../../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, GOLD, INK, lit, RED } from '../../../src/base/ui/icons/palette';
import { ellipse, leafBox, paw, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { bothSides, scaled, sparkle, transformed } from '../drawing';
import { at, type Painter, shaded, sheet, times } from './sheet';

const FINE = { line: 1, lift: 0.9 };
const BOLD = { line: 2.4, lift: 2.6 };
/**
 * The keys are the rarities: CORNERS and BADGES are looked up by them, and byRarity() lists them
 * again. A new rarity needs an entry in each.
 */
const COLOURS = { common: '#a9c0c4', rare: '#36b0ff', epic: '#d05cf0', legend: '#ffb52a' };

/** For the frame's round corners; all within 20 units of the corner, which is where a card cuts it. */
const CORNERS = {
  common: () => piece(ellipse(5.6, 5.6, 1.7), '#e6f0f0', FINE),
  rare: () => piece(poly('2.4,2.4 9,4 10,10 4,9', 0.6), '#bdf0ff', FINE),
  epic: () =>
    piece('M3 16Q2 6 6 6Q6 2 16 3Q9 5 8 8Q5 9 3 16z', '#f5c4ff', FINE) +
    piece(starPath(6, 6, 4.6, 2.2, 4, 0.4), '#ff7ce0', FINE),
  // Corners are drawn for the upper left alone; frame() turns a copy for the lower right. This one
  // reaches 19 along both edges, close to the limit of 20.
  legend: () =>
    piece('M2 19Q1 11 3 9L1.6 1.6L9 3Q11 1 19 2Q15 6 12 6L9 9L6 12Q6 15 2 19z', '#ffe680', FINE) +
    piece(ellipse(6, 6, 2.5), RED, FINE),
};

const BADGES = {
  common: () => piece(ellipse(32, 32, 24), COLOURS.common, BOLD) + mark(paw(32, 32, 1.35), '#4d6970'),
  rare: () =>
    piece(poly('32,5 56,14 52,44 32,60 12,44 8,14', 4), COLOURS.rare, BOLD) +
    piece(poly('32,16 43,31 32,47 21,31', 1.5), '#d9f6ff', { line: 1.5, lift: 2 }),
  epic: () =>
    piece(starPath(32, 32, 30, 20, 6, 2), COLOURS.epic, BOLD) +
    piece(starPath(32, 33, 15, 7, 5, 1.5), '#ffe6ff', { line: 1.5, lift: 2 }),
  // The wings are painted first so that the shield covers their inner ends, and the crown goes on
  // last.
  legend: () =>
    bothSides(piece('M22 50C8 46 2 34 3 16C8 22 12 22 16 24z', '#fff0b8', BOLD)) +
    piece(poly('32,8 50,16 48,44 32,60 16,44 14,16', 4), COLOURS.legend, BOLD) +
    scaled(0.45, 32, 33, ICONS.crown()),
};

/**
 * Both rarity sets and the attack tiers are built as pairs of path and painter and spread into one
 * record, so two equal paths would leave just the later painter.
 */
export const ORNAMENT_PICTURES: Record<string, Painter> = {
  ...byRarity((rarity) => [`assets/ui/rarity/${rarity}.webp`, sheet(64, 64, 4, () => frame(rarity))]),
  ...byRarity((rarity) => [`assets/ui/detail/badge-rarity-${rarity}.webp`, iconSheet(BADGES[rarity])]),
  'assets/ui/detail/icon-main-attack.webp': iconSheet(claws),
  ...Object.fromEntries(
    [1, 2, 3].map((tier) => [`assets/ui/detail/icon-special-${tier}.webp`, iconSheet(() => special(tier))]),
  ),
  'assets/ui/detail/plinth.webp': sheet(64, 30, 12, plinth),
  'assets/icons/ui/star.webp': iconSheet(ICONS.star),
};

function byRarity(entry: (rarity: keyof typeof COLOURS) => [string, Painter]): Record<string, Painter> {
  // The constant list keeps the names as literal types, which entry requires.
  return Object.fromEntries((['common', 'rare', 'epic', 'legend'] as const).map(entry));
}

function iconSheet(shapes: () => string): Painter {
  return sheet(64, 64, 2, shapes);
}

function frame(rarity: keyof typeof COLOURS): string {
  const colour = COLOURS[rarity];
  // The box runs from 2.8 to 61.2. Half of the widest stroke, 2.7, still fits outside it, leaving
  // 0.1 to the edge of the 64-unit sheet.
  const rim = leafBox(2.8, 2.8, 58.4, 13, 4);
  const corner = CORNERS[rarity]();
  // Ever narrower strokes are laid over each other, and the two lighter ones are moved up and to
  // the left, so the rim looks raised. The half turn about (32, 32) takes the corner to the
  // opposite one.
  return (
    line(rim, INK, 5.4) +
    line(rim, deep(colour), 2.8) +
    transformed('translate(-.35 -.45)', line(rim, colour, 1.9)) +
    transformed('translate(-.7 -.8)', line(rim, lit(colour, 0.7), 0.6)) +
    corner +
    transformed('rotate(180 32 32)', corner)
  );
}

function claws(): string {
  const slash = piece('M14 -24C10 -4 0 12 -14 24C-8 6 2 -10 14 -24z', '#fff3d0', { line: 2, lift: 1.4 });
  // The slashes step 11 across and 4 down, with the middle one centred on (32, 32).
  return (
    piece(starPath(32, 32, 28, 19, 9, 2), '#ff8a2a', BOLD) +
    times(3, (index) => at(21 + index * 11, 28 + index * 4, slash, 0.85))
  );
}

function special(tier: number): string {
  // Tiers count from 1, hence the subtraction; a tier outside 1 to 3 would have no colour.
  const colour = ['#3aa8f0', '#b35cff', GOLD][tier - 1];
  // The big star gains two points a tier: 4, 6, then 8. The small ones stay centred on x 32: at
  // 24.5 and 39.5 for tier 2, at 17, 32 and 47 for tier 3.
  return (
    piece(starPath(32, 30, 27, 20, 2 + tier * 2, 2), colour, BOLD) +
    scaled(0.55, 32, 28, ICONS.bolt()) +
    times(tier, (index) =>
      piece(starPath(32 + (index - (tier - 1) / 2) * 15, 53, 8, 4, 5, 1), '#fff3c9', {
        line: 1.8,
        lift: 1.2,
      }),
    )
  );
}

/** Its top face is the ellipse about (32, 9.5) with the radii 28 and 8.4; the screens' styles count on that. */
function plinth(): string {
  // The path goes down the left side, along the front arc, up the right and back along the far
  // arc. Arcs are flattened to 0.3 of the radius, so radius 28 gives the 8.4 of the top face.
  const drum = (y: number, radius: number, height: number) =>
    `M${32 - radius} ${y}v${height}a${radius} ${radius * 0.3} 0 0 0 ${2 * radius} 0v${-height}a${radius} ${radius * 0.3} 0 0 0 ${-2 * radius} 0z`;
  // Points follow the front half of the rim from left to right, half a step in from the ends: with
  // nine of them the angles are 10, 30 and so on to 170 degrees.
  const onRim = (index: number, count: number) => {
    const angle = ((index + 0.5) / count) * Math.PI;
    return [32 - Math.cos(angle) * 28, 9.5 + Math.sin(angle) * 8.4];
  };
  // The top face must come after the drums and the marks on their side, because it covers the
  // upper drum's surface. The paw is squeezed to 0.3 of its height like the ellipse; the shift of
  // 6.6 brings its centre back from 2.85 to about 9.5.
  return (
    shaded(ellipse(32, 21, 32, 9), ['#091e2c88', '#091e2c66', '#091e2c00'], 'radial') +
    piece(drum(15, 30, 2.2), '#b9a588', { line: 0.5, lift: 1.2, rim: 0.2 }) +
    piece(drum(9.5, 28, 4.6), '#d6bf98', { line: 0.5, lift: 1, rim: 0.2 }) +
    times(9, (index) => {
      const [x, y] = onRim(index, 9);
      // Odd points get a gold diamond and even ones a joint, making four and five. Both end within
      // the drum's height of 4.6.
      return index % 2
        ? piece(
            poly(`${x},${y + 0.9} ${x + 1.3},${y + 2.4} ${x},${y + 3.9} ${x - 1.3},${y + 2.4}`, 0.2),
            GOLD,
            { line: 0.25, lift: 0.4, rim: 0 },
          )
        : line(`M${x} ${y}v4.5`, '#8a6f4c', 0.3);
    }) +
    shaded(ellipse(32, 9.5, 28, 8.4), ['#fff6dc', '#ead4a8']) +
    line(ellipse(32, 9.5, 28, 8.4), '#8a6f4c', 0.35) +
    line(ellipse(32, 9.5, 23.5, 6.8) + ellipse(32, 9.5, 15, 4.3), '#c9ad7e', 0.4) +
    line('M9 13l3.4-.8 1.4.7M53 5.4l-3 .8', '#b2946a', 0.3) +
    transformed('translate(0 6.6) scale(1 .3)', mark(paw(32, 9.5, 0.9), '#d9c092')) +
    glint(14, 5.4, 2.4, 0.4, -14) +
    sparkle(9.5, 17, 1.2)
  );
}
