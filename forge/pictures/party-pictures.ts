// The party's modes, and the rune on which a friend stands in the lobby.
import { ICONS } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, CREAM, GOLD, GREEN, INK, RED } from '../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly } from '../../src/base/ui/icons/shapes';
import { SHIELD } from '../../src/base/ui/icons/silhouettes';
import { around, transformed } from './drawing';
import type { IconPicture } from './icon-pictures';
import { critter, placed } from './match-icons';

/**
 * Draws the mode icons on the 64-unit grid, reusing the critter and placing helpers of the match
 * icons, and maps them to paths and sizes for make.ts. The rune takes another route: its carving
 * is drawn as a flat circle and then squashed to lie on a slab seen from above. It is also half as
 * large again, 384 pixels instead of 256.
 */
const PIXELS = 256;
const RUNE_LIGHT = '#8ff7dc';

const MODES = {
  // The gold critter comes first and so stands behind. The other two lie 15.5 units to either side
  // of the middle.
  trio: () =>
    placed(piece(SHIELD, BLUE, { line: 3, lift: 4 }), 32, 31, 1.04) +
    critter(32, 23, 0.56, GOLD) +
    critter(16.5, 43, 0.58, '#ff8a5c') +
    critter(47.5, 43, 0.58, '#8be06a'),
  duos: () =>
    critter(44, 38, 0.72, '#b08cff') + critter(21, 42, 0.76, GOLD) + placed(ICONS.heart(), 34, 12, 0.36, 8),
  versus: ICONS.swords,
  // The fur band follows the hat to cover its lower edge, and the berry follows the leaves to
  // cover where they meet.
  santa: () =>
    piece('M9 46C11 24 21 7 36 7C47 7 55 17 56 32L48 33C47 28 45 25 43 24C48 32 50 39 51 46z', RED, {
      line: 3,
      lift: 4,
    }) +
    piece(box(4, 41, 52, 15, 7.5), CREAM, { line: 3, lift: 3 }) +
    piece(ellipse(54, 33, 7), CREAM, { line: 3, lift: 2.5 }) +
    piece(poly('18,45 8,38 17,36', 1.5) + poly('19,45 24,35 30,42', 1.5), GREEN, { line: 1.6, lift: 1.2 }) +
    piece(ellipse(19, 45, 3), RED, { line: 1.6, lift: 1 }) +
    glint(26, 19, 5, 2.2),
};

export const PARTY_PICTURES: Record<string, IconPicture> = {
  ...Object.fromEntries(
    Object.entries(MODES).map(([mode, draw]) => [`assets/icons/mode/${mode}.webp`, { draw, pixels: PIXELS }]),
  ),
  'assets/ui/home/podium-rune.webp': { draw: rune, pixels: 1.5 * PIXELS },
};

/** It fills the middle half of the picture's height. */
function rune(): string {
  const thin = { line: 1.1, lift: 1.3 };
  // Even and odd indices take turns, giving six arrowheads and six short strokes.
  const ticks = around(12, (index) =>
    line(index % 2 ? 'M32 6V10' : 'M29.5 10L32 5.5L34.5 10', RUNE_LIGHT, 1.5),
  );
  const carving =
    ticks + line(ellipse(32, 32, 18), RUNE_LIGHT, 1.6) + mark(paw(32, 32, 0.5), RUNE_LIGHT, 0.55);
  // The carving shrinks to 0.84 across and 0.275 down about its centre. An arrow tip 26.5 units
  // out ends at 22.3 across or 7.3 down, inside the teal ellipse of 25 by 8.2.
  return (
    mark(ellipse(32.5, 36.5, 31, 10), INK, 0.28) +
    piece('M3 30v4.4a29 10 0 0 0 58 0V30z', '#a8967c', thin) +
    piece(ellipse(32, 30, 29, 10), '#e8dcc0', thin) +
    mark(ellipse(32, 30, 25, 8.2), '#2c7f86') +
    transformed('translate(32 30) scale(.84 .275) translate(-32 -32)', carving)
  );
}
