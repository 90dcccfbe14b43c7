// The shop's tabs, its gift, and the knight of the first season's pass.
import { ICONS } from '../../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { CREAM, GOLD, INK, PINK, RED, TEAL } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { SHIELD } from '../../../src/base/ui/icons/silhouettes';
import { bothSides, glow, scaled, sparkle, transformed } from '../drawing';
import { family } from './family';

/**
 * Draws icons as strings of SVG markup joined with +, so whatever stands later in a sum is painted
 * over what stands earlier; the order of the terms is the order of depth. BOLD and TRIM are the
 * two outline weights, the heavier for large bodies and the lighter for fittings. The tables can
 * name mask, dailyChest and knight above their bodies because function declarations are hoisted.
 */
const BOLD = { line: 1.7, lift: 2.2 };
const TRIM = { line: 1.1, lift: 1.2 };
const NIGHT_STEEL = '#7468b8';

export const SHOP_PICTURES = {
  ...family('icons/shop/tabs', 128, {
    star: ICONS.star,
    paw: () => piece(paw(32, 32, 2.25), '#ff9a4a', { line: 3.2 }),
    mask,
    // The other icons are handed over uncalled, but here both are called inside the arrow, because
    // scaled needs their finished markup. The gems come second and so lie over the coins.
    gems: () => scaled(0.62, 2, 50, ICONS.coins()) + scaled(0.8, 60, 16, ICONS.gems()),
    crown: ICONS.crown,
  }),
  ...family('icons/shop', 448, { 'chest-daily': dailyChest, 'passbanner-knight': knight }),
};

function mask(): string {
  const shape =
    'M32 27C24 19 13 21 5 17C4 36 11 48 21 48C27 48 29 43 32 43S37 48 43 48C53 48 60 36 59 17C51 21 40 19 32 27z';
  // The feather goes first, so the mask covers its root: it ends at y = 28, just below the notch
  // at y = 27. The eyeholes fill the same path that was stroked in gold, which hides the inner
  // half of the 3.4 stroke and leaves a rim of 1.7.
  return (
    piece('M32 28C25 20 27 10 32 5C37 10 39 20 32 28z', TEAL, { line: 3, lift: 2 }) +
    piece(shape, PINK, { line: 3.4 }) +
    bothSides(line('M13 31Q21 28 26 36Q17 41 13 31z', GOLD, 3.4) + mark('M13 31Q21 28 26 36Q17 41 13 31z')) +
    sparkle(32, 32, 4.5)
  );
}

/** A little ajar, so that one sees it is full. */
function dailyChest(): string {
  const coin = (x: number, y: number) =>
    piece(ellipse(x, y, 4.2), GOLD, TRIM) + mark(paw(x, y, 0.22), '#a85c08');
  // Drawn shut and level, then tilted as one string, so the trims and the star keep their places
  // on it.
  const lid =
    piece('M8 27C8 14 15 9 24 9H40C49 9 56 14 56 27z', '#2fb8a6', BOLD) +
    bothSides(piece('M13 27V14Q16 10 19.5 9.4V27z', GOLD, TRIM)) +
    piece(box(6.5, 23.5, 51, 5, 1.6), GOLD, TRIM) +
    piece(starPath(32, 17, 6, 3.6, 8, 0.5), '#ffe680', TRIM) +
    glint(24, 12.6, 2.6, 0.9, -5);
  // Painted from back to front: inside, lid, glow, treasure, then the front panel. SVG applies the
  // right-hand transform first, so the lid rises by 1 and then turns about (8, 30), its left end.
  // The coins stand at y = 34, 33, 32 and 34 with a gap between x = 22 and 43 for the gems; the
  // front and its band, painted later, hide their lower edges.
  return (
    mark(ellipse(32, 59, 27, 3), INK, 0.3) +
    piece(poly('10.5,28 53.5,22.5 53.5,38 10.5,38', 1), '#b8741a', TRIM) +
    transformed('rotate(-7 8 30) translate(0 -1)', lid) +
    glow(poly('11.5,28.6 52.5,23.4 52.5,38 11.5,38', 1), '#fff0a0', 0.2, 26) +
    [15, 22, 43, 50].map((x, index) => coin(x, 34 - (index % 3))).join('') +
    scaled(0.26, 34, 30, ICONS.gems()) +
    piece(poly('9,36 55,36 53,58 11,58', 2), '#239a90', BOLD) +
    line('M11 45H53M11 51.5H53', '#11605f', 0.8) +
    bothSides(
      piece(poly('13,37 19.5,37 19.5,58.5 14,58.5', 0.8), GOLD, TRIM) +
        mark(ellipse(16.6, 53, 0.9), '#a85c08'),
    ) +
    piece(box(7, 35, 50, 5, 1.6), GOLD, TRIM) +
    piece('M26 36H38V44Q37 49 32 50.5Q27 49 26 44z', '#ffe27a', TRIM) +
    mark(`${ellipse(32, 41.6, 1.9)}M31.2 42H32.8L33.4 46.5H30.6z`) +
    sparkle(58, 18, 4) +
    sparkle(4, 14, 2.6)
  );
}

function knight(): string {
  const sword =
    piece(poly('11,3 14.5,9 14,37 8,37 7.5,9', 0.8), '#dff0ff', BOLD) +
    line('M11 9V35', '#9db8d8', 0.8) +
    piece(box(4, 36, 14, 3.6, 1.6), GOLD, TRIM) +
    piece(ellipse(11, 44, 4), NIGHT_STEEL, TRIM);
  const helmet =
    piece('M31 13C29 3 42 0 50 7C45 7 44 11 46 16C41 12 37 12 35 15z', RED, BOLD) +
    bothSides(piece(poly('20,21 17,8 27,14', 1.5), NIGHT_STEEL, BOLD)) +
    piece('M18 29C17 17 24 12 32 12S47 17 46 29Q45 38 32 39Q19 38 18 29z', NIGHT_STEEL, BOLD) +
    mark('M21 24Q32 27 43 24Q43 32 35 32L32 36L29 32Q21 32 21 24z', '#1c1236') +
    bothSides(mark('M24 27L30 28.6Q26 32 24 27z', '#7ff5ff')) +
    piece(poly('32,11 34.4,19 32,25 29.6,19', 0.6), GOLD, TRIM) +
    glint(24, 18, 2.6, 1.2);
  // The cape comes first and the shield last. The helmet must follow the body and shoulders to
  // overlap them.
  return (
    piece('M21 35C14 44 14 53 11 58Q32 62 54 58C50 52 50 44 43 35z', '#b8244c', BOLD) +
    bothSides(piece(box(22, 51, 8.5, 9, 3), '#554a94', BOLD)) +
    piece('M22 36H42Q44 48 40 54H24Q20 48 22 36z', NIGHT_STEEL, BOLD) +
    piece(box(22.5, 48, 19, 3.4, 1), GOLD, TRIM) +
    bothSides(piece(ellipse(20, 39.5, 6, 4.4), '#968ad8', BOLD)) +
    helmet +
    sword +
    scaled(
      0.42,
      62,
      56,
      piece(SHIELD, GOLD) + scaled(0.74, 32, 31, mark(SHIELD, '#3a2470')) + mark(paw(32, 30, 1.1), CREAM),
    )
  );
}
