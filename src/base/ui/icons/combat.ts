// Icons of stats and moves.
import { glint, inkedLine, line, mark, piece } from './clay';
import { BLUE, GOLD, RED, STEEL, WOOD } from './palette';
import { ellipse, paw, poly } from './shapes';
import { BOLT, HEART, SHIELD } from './silhouettes';

/**
 * Each entry is a function that returns fresh SVG markup when called. Its strings are joined back
 * to front, so a later piece covers an earlier one, and marks tint whatever lies under them. The
 * spread into `ICONS` merges these names with the other tables, where a repeated name would
 * replace the earlier entry.
 */
export const COMBAT = {
  // The guard and the pommel come last because they cover the two ends of the grip.
  sword: () =>
    piece(poly('56,6 57,20 29,46 18,35 43,7', 2.5), STEEL, { lift: 3 }) +
    line('M50 13L27 37', '#8ba3b3', 2.6) +
    piece(poly('11,52 20,41 24,45 13,55', 2), WOOD, { lift: 1.5 }) +
    piece(poly('12,29 19,27 37,45 35,52 30,52 12,34', 3), GOLD, { lift: 2.5 }) +
    piece(ellipse(10.5, 54, 5), RED, { lift: 2 }),
  // The closing mark is the right half of the blue field, cut straight down x = 32, which leaves
  // the lighter half on the left.
  shield: () =>
    piece(SHIELD, GOLD, { lift: 4 }) +
    piece('M32 15C37 18 42 19.5 47 20C48 34 43 44 32 50C21 44 16 34 17 20C22 19.5 27 18 32 15z', BLUE, {
      line: 2,
      lift: 3,
    }) +
    mark('M32 15C37 18 42 19.5 47 20C48 34 43 44 32 50z', '#0b4f99', 0.35),
  heart: () => piece(HEART, '#ff4d62', { lift: 5 }) + glint(18, 20, 5, 3.2),
  bolt: () => piece(BOLT, '#ffd83a', { lift: 3.5 }),
  dash: () =>
    inkedLine('M5 20H17M3 33H13M8 46H19', '#fff1d2', 4.4, 10) +
    piece(paw(40, 33, 1.85), '#ffb43a', { lift: 2.5 }),
  // The arrow comes last, with its tip at 34,31, inside the innermost disc of radius 4 around
  // 32,33.
  target: () =>
    piece(ellipse(32, 33, 25), '#ff5a47', { lift: 3.5 }) +
    mark(ellipse(32, 33, 17.5), '#fff2d6') +
    mark(ellipse(32, 33, 10.5), '#f2503f') +
    mark(ellipse(32, 33, 4), '#fff2d6') +
    piece(poly('34,31 50,7 52,14 59,15 37,34', 1.5), GOLD, { line: 3, lift: 1.5 }),
};
