// The pictures of the lobby and the results: game modes, mutations, the high ranks and the plinths.
import { ICONS } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, CREAM, deep, GOLD, GREEN, INK, lit, RED, STEEL, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly, starPath } from '../../src/base/ui/icons/shapes';
import { BOLT, EGG, FLAME, SHIELD } from '../../src/base/ui/icons/silhouettes';
import type { IconPicture } from './icon-pictures';

/** These are shown large, on posters and in the rank-up scene. */
const POSTER = 320;
/**
 * For the main shapes of a poster. At 320 pixels a line of 2.6 units is 13 pixels wide.
 */
const FINE = { line: 2.6, lift: 2.6 };
const DETAIL = { line: 1.6, lift: 1.5 };

/**
 * The keys become file names under assets/icons/mode. The party's modes go to the same folder, so
 * a name used in both would leave only one picture.
 */
const MODES = {
  ranked: ICONS.trophy,
  // At 1.1 the flame grows from the grid's corner, and the shift of -3 brings its middle back: 32
  // * 1.1 - 3 = 32.2. The crown comes last, over both fires.
  elite: () =>
    piece(FLAME, '#ff6a2c', { ...FINE, transform: 'translate(-3 -3) scale(1.1)' }) +
    mark('M32 20C36 29 46 33 45 46C44 54 38 57 32 57C25 57 18 53 18 45C18 35 29 32 32 20z', '#ffc23c') +
    placed(ICONS.crown(), 32, 43, 0.58),
  // Painted from back to front: leaves, dark hollow, eyes, then the lower leaves, which cover the
  // hollow's bottom edge. Ellipses are path text, so adding them joins several into one piece.
  bushwar: () =>
    piece(ellipse(19, 30, 12) + ellipse(33, 20, 13) + ellipse(46, 30, 12), '#3fae4a', FINE) +
    piece(ellipse(32, 35, 17, 11), '#17482f', { line: 0, lift: 0, rim: 0 }) +
    mark(ellipse(25, 33, 4.6, 5.2) + ellipse(39, 33, 4.6, 5.2), '#fff3b8') +
    mark(ellipse(26.4, 33.6, 2.2, 3.2) + ellipse(37.6, 33.6, 2.2, 3.2)) +
    line('M19 26L29 29.5M45 26L35 29.5', '#17482f', 3.4) +
    piece(ellipse(14, 47, 9.5) + ellipse(50, 47, 9.5), '#55c24c', FINE) +
    piece(ellipse(26, 50, 9) + ellipse(38, 50, 9), '#7fd850', FINE) +
    piece(ellipse(13, 44, 2) + ellipse(42, 51, 2) + ellipse(36, 13, 2), RED, { line: 1, lift: 0.8 }),
  // At 0.52 an icon's grid is 33.3 units wide while the centres lie 28 apart, so neighbouring
  // grids overlap by about 5 units. The turns alternate in sign to make opposite corners lean
  // alike.
  elementwar: () =>
    placed(ICONS.fire(), 18, 18, 0.52, -7) +
    placed(ICONS.water(), 46, 18, 0.52, 7) +
    placed(ICONS.nature(), 18, 46, 0.52, 7) +
    placed(ICONS.storm(), 46, 46, 0.52, -7),
  livingarena: () =>
    placed(ICONS.fire(), 18.5, 20, 0.58, -9) +
    placed(ICONS.water(), 45.5, 20, 0.58, 9) +
    placed(ICONS.nature(), 32, 44, 0.58),
  // The pupils sit 2 units right of the eyes' centres, which gives the sideways glance.
  heist: () =>
    piece(EGG, GOLD, { line: 3, lift: 4.5 }) +
    piece('M50 30L60 24L59 33L61 41L51 37z', '#5b3a8c', DETAIL) +
    piece('M12 30C22 25 42 25 52 30L53 39C46 43 38 42 32 39C26 42 18 43 11 39z', '#5b3a8c', DETAIL) +
    mark(ellipse(23, 34, 4.6, 3.4) + ellipse(41, 34, 4.6, 3.4), CREAM) +
    mark(ellipse(25, 34, 2, 2.6) + ellipse(43, 34, 2, 2.6)) +
    line('M28 48C32 50 36 49 39 46', '#8a4a08', 2) +
    glint(25, 17, 2.6, 5.4, 24),
  team: ICONS.friends,
};

const MUTATIONS = {
  tiny: () =>
    streaks('M6 24H20M4 34H15M8 44H21', '#bfeaff') +
    critter(41, 36, 0.62, '#37bdf8') +
    placed(ICONS.bolt(), 53, 16, 0.32, 10),
  // A scale above 1 still fits because the critter leaves a margin in its grid: its body reaches
  // from about 5 to 55 across here, before the outline.
  giant: () => critter(30, 35, 1.08, '#ff9f4a') + placed(ICONS.up(), 53, 50, 0.34),
  fireball: () =>
    piece(FLAME, '#ff5d1a', { line: 3, lift: 3.5 }) +
    piece(ellipse(32, 43, 12), '#ffc23c', { line: 0 }) +
    mark(ellipse(31, 44, 6.5), '#fff6d0'),
  // The opacity is on the group, so the rear critter fades as a whole and its ears don't show
  // through its body.
  clone: () => `<g opacity=".75">${critter(41, 27, 0.8, '#5c3fa8')}</g>${critter(24, 39, 0.8, '#b08cff')}`,
  ghost: () =>
    piece(
      'M12 55V28C12 14 21 7 32 7C43 7 52 14 52 28V55C48 58 46 51 42 51S37 57 32 57S26 51 22 51S16 58 12 55z',
      '#e2f4ff',
      { line: 3 },
    ) +
    mark(ellipse(25, 28, 3.4, 4.8) + ellipse(39, 28, 3.4, 4.8) + ellipse(32, 39, 3, 3.6)) +
    glint(22, 16, 4, 2),
  bouncy: () =>
    piece(box(8, 49, 48, 9, 3), WOOD, FINE) +
    streaks('M7 17L25 44L38 27', CREAM) +
    piece(ellipse(45, 19, 12), '#3ddc84', { line: 3 }) +
    glint(40, 14, 3.6, 2),
  // The line is drawn at 4.5 because placing shrinks it too: 4.5 * 0.64 is about 2.9.
  hyper: () =>
    [
      [21, 22],
      [44, 27],
      [29, 42],
    ]
      .map(([x, y]) => placed(piece(BOLT, '#ffd84d', { line: 4.5 }), x, y, 0.64, 18))
      .join(''),
  shield: () =>
    piece(SHIELD, '#46a6ef', { line: 3, lift: 4 }) +
    piece(
      poly('28,19 36,19 36,28 45,28 45,36 36,36 36,45 28,45 28,36 19,36 19,28 28,28', 1.6),
      CREAM,
      DETAIL,
    ),
  gravity: () =>
    piece(ellipse(32, 32, 26), '#6a55e0', { line: 3 }) +
    line('M32 32C38 28 40 38 33 41C24 43 20 32 25 25C32 16 47 22 48 34C48 44 40 51 30 51', '#d9d2ff', 3.6) +
    mark(ellipse(32, 33, 4.6)) +
    mark(starPath(16, 22, 4, 1.6, 4, 0.3), CREAM),
  // Horseshoe and steel tips are placed as one group, so they shrink and turn together.
  magnet: () =>
    placed(
      piece('M9 9H25V33C25 43 39 43 39 33V9H55V33C55 65 9 65 9 33z', '#ff5d6c', { line: 3.5 }) +
        piece(box(9, 7, 16, 12, 2) + box(39, 7, 16, 12, 2), STEEL, FINE),
      30,
      35,
      0.82,
      35,
    ) + placed(ICONS.gems(), 51, 11, 0.3, 20),
};

const HIGH_RANKS = {
  diamond: () => crest('#8ad4ff', '#f2fbff') + placed(ICONS.shard(), 32, 36, 0.52) + sparkle(32, 10),
  master: () =>
    crest('#a06cf0', '#e3ccff') + placed(ICONS.star(), 32, 37, 0.42) + placed(ICONS.crown(), 32, 13, 0.44),
  // The flame goes before the crest, so wings and shield cover its lower part.
  legend: () =>
    placed(piece(FLAME, '#ffb02e', { line: 5 }), 32, 17, 0.56) +
    crest('#f2503f', GOLD) +
    piece(paw(32, 37, 1.05), GOLD, DETAIL),
};

/**
 * Keys are the paths that make.ts writes to. Drawings are passed as functions, not called, so
 * nothing is drawn until a picture is wanted.
 */
export const MATCH_ICONS: Record<string, IconPicture> = {
  ...posters('icons/mode', MODES),
  ...posters('mutations', MUTATIONS),
  ...posters('icons/ranks', { rookie: ICONS.rookie, bronze: ICONS.bronze, silver: ICONS.silver }),
  ...posters('icons/ranks', { gold: ICONS.gold, crystal: ICONS.crystal, ...HIGH_RANKS }),
  ...posters('ui/rooms', { 'swords-large': ICONS.swords }),
  'assets/icons/missions/ic_crown.webp': { draw: ICONS.crown, pixels: 128 },
  'assets/icons/nav/missions.webp': { draw: ICONS.missions, pixels: 128 },
  'assets/ui/results/plinth-win.webp': { draw: () => plinth(GOLD, RED), pixels: 720 },
  'assets/ui/results/plinth-podium.webp': { draw: () => plinth('#d5e0ea', BLUE), pixels: 720 },
  'assets/ui/results/plinth-loss.webp': { draw: () => plinth('#9aa3bd', GREEN), pixels: 720 },
};

function posters(folder: string, drawings: Record<string, () => string>): Record<string, IconPicture> {
  const entries = Object.entries(drawings).map(([name, draw]) => [
    `assets/${folder}/${name}.webp`,
    { draw, pixels: POSTER },
  ]);
  return Object.fromEntries(entries);
}

/** Shapes of the whole grid, shrunk and turned about their centre. */
export function placed(shapes: string, x: number, y: number, scale: number, turn = 0): string {
  // Transforms apply from right to left: the grid's centre moves to the origin, is scaled and
  // turned there, and then goes to x, y. With scale 0.52 and no turn at 18, 18, the corner 0, 0
  // lands at 1.36, 1.36.
  return `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale}) translate(-32 -32)">${shapes}</g>`;
}

function streaks(path: string, colour: string): string {
  // The wide ink stroke goes under the coloured one and shows (9 - 3.8) / 2 = 2.6 units on either
  // side, as much as the lines of FINE.
  return line(path, INK, 9) + line(path, colour, 3.8);
}

function sparkle(x: number, y: number): string {
  return piece(starPath(x, y, 9, 3.6, 4, 0.8), '#ffffff', { line: 2.4, lift: 1 });
}

export function critter(x: number, y: number, scale: number, colour: string): string {
  // The ears come before the body, which hides their lower ends. The white glints must follow the
  // eyes they lie on.
  const shapes =
    piece(poly('12,26 13,6 29,16', 3) + poly('52,26 51,6 35,16', 3), colour, { lift: 2 }) +
    piece(ellipse(32, 35, 23, 20), colour, { lift: 4 }) +
    mark(ellipse(23, 33, 3.4, 4.4) + ellipse(41, 33, 3.4, 4.4)) +
    mark(ellipse(22, 31.5, 1.3) + ellipse(40, 31.5, 1.3), '#fff') +
    line('M27 42C30 45 34 45 37 42', INK, 2.6);
  // x and y place the grid's centre; the body's centre is 3 units lower, so at scale 0.62 it sits
  // 1.86 below y.
  return placed(shapes, x, y, scale);
}

function crest(metal: string, feathers: string): string {
  // Three feathers from the lowest to the highest, so an upper one overlaps the one beneath.
  const wing =
    piece(poly('22,44 7,47 9,36 20,30', 2), feathers, FINE) +
    piece(poly('22,38 4,35 4,23 20,24', 2), feathers, FINE) +
    piece(poly('22,30 6,22 5,8 22,19', 2), feathers, FINE);
  // The mirror maps x to 64 - x, taking a feather tip from 4 to 60. Both shields share the centre
  // 32, 37, and the smaller one leaves a rim of the metal visible.
  return (
    `${wing}<g transform="translate(64 0) scale(-1 1)">${wing}</g>` +
    placed(piece(SHIELD, metal, { line: 5, lift: 5 }), 32, 37, 0.78) +
    placed(mark(SHIELD, deep(metal, 2.3), 0.55), 32, 37, 0.56)
  );
}

/** The creature's feet stand in the very middle of the picture. */
function plinth(metal: string, jewel: string): string {
  // The side of a round slab: down the left edge, along the front curve, up the right. For 32, 25,
  // 7, 5.6 it runs from x 7 to 57 and dips to 32 + 5.6 + 7 = 44.6. Its straight top edge must be
  // covered by an ellipse painted afterwards.
  const drum = (y: number, rx: number, ry: number, height: number) =>
    `M${32 - rx} ${y}v${height}a${rx} ${ry} 0 0 0 ${2 * rx} 0v${-height}z`;
  // These widths look tiny, but at 720 pixels a unit is 11.25 pixels, so 0.7 is nearly 8 pixels.
  const thin = { line: 0.7, lift: 0.9 };
  const studs = [-19, -10, 0, 10, 19].map((offset) => {
    // Follows the front curve of the metal drum at about half its height: offset 0 gives 42,
    // offset 19 about 39.5. An offset beyond 25 would take the root of a negative number.
    const y = 35 + 7 * Math.sqrt(1 - (offset / 25) ** 2);
    // An offset of 0 counts as false, which gives the middle stud its larger size.
    return piece(starPath(32 + offset, y, offset ? 1.5 : 2.4, offset ? 1.05 : 1.6, 4, 0.3), jewel, {
      line: 0.35,
      lift: 0.5,
    });
  });
  // The order builds the plinth from the ground up: shadow, lower slab and its top, metal drum,
  // studs, upper top.
  return (
    mark(ellipse(32.5, 42, 31.5, 9.4), INK, 0.28) +
    piece(drum(38, 29.5, 8.6, 2.6), '#b3a088', thin) +
    piece(ellipse(32, 38, 29.5, 8.6), '#e8dcc0', thin) +
    piece(drum(32, 25, 7, 5.6), metal, { line: 0.7, lift: 1.6, rim: 0.3 }) +
    studs.join('') +
    piece(ellipse(32, 32, 25, 7), lit(metal, 0.3), thin) +
    piece(ellipse(32, 31.8, 21.5, 5.5), '#f6ecd2', { line: 0.3, lift: 0.7 }) +
    line(ellipse(32, 31.8, 15, 3.6), '#c9b78f', 0.4) +
    glint(13, 38.2, 0.6, 1.6, 8)
  );
}
