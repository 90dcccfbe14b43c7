// The seven types: each as an emblem on a tile, and as the bare element.
import { line, mark, piece } from './clay';
import { TYPE_COLOURS } from './palette';
import { leafBox, starPath } from './shapes';
import { BOLT, CRYSTAL, DROP, FLAME, LEAF, MOON, PEAK } from './silhouettes';

/** The element alone: big on the super button, small on its emblem. */
const glyph = (d: string, over = '', colour = '#fff6dc'): string =>
  piece(d, colour, { line: 4.5, lift: 3, rim: 0.4 }) + over;
const GLYPHS: Record<keyof typeof TYPE_COLOURS, () => string> = {
  fire: () =>
    glyph(
      FLAME,
      mark('M33 30C35 37 42 39 41 47C40 53 36 55 32 55C27 55 23 52 23 46C23 40 31 38 33 30z', '#ffb02e'),
    ),
  water: () => glyph(DROP, line('M20 41C21 47 25 51 31 52', '#5fc2f2', 4)),
  nature: () => glyph(LEAF, line('M9 58C17 44 27 32 42 22M25 38L24 27M32 31L41 35', '#2f9c50', 4)),
  storm: () => glyph(BOLT, '', '#ffe45c'),
  earth: () =>
    glyph(
      PEAK,
      mark('M24 14L33 27L29 33L24 28L19 33L16.5 31z', '#fff') +
        mark('M33 27L40 20L57 54H38L42 42z', '#b98452', 0.7),
      '#ffeccb',
    ),
  shadow: () => glyph(MOON, mark(starPath(46, 24, 8, 3.2, 4, 0.5), '#fff')),
  ice: () =>
    glyph(
      CRYSTAL,
      mark('M32 5L47 20L32 26z', '#e3f4ff') +
        mark('M32 26L47 20L43 50L32 59z', '#79b6ee') +
        mark('M32 26L17 20L21 50L32 59z', '#cfe9ff'),
      '#ffffff',
    ),
};

/** Type emblems: a leaf-cut tile in the type's colour with the element standing out of it. */
const emblem = (type: keyof typeof TYPE_COLOURS): string =>
  piece(leafBox(6, 6, 52), TYPE_COLOURS[type], { lift: 4 }) +
  `<g transform="translate(32 32) scale(.7) translate(-32 -32)">${GLYPHS[type]()}</g>`;

export const ELEMENTS = {
  fire: () => emblem('fire'),
  water: () => emblem('water'),
  nature: () => emblem('nature'),
  storm: () => emblem('storm'),
  earth: () => emblem('earth'),
  shadow: () => emblem('shadow'),
  ice: () => emblem('ice'),
  flame: GLYPHS.fire,
  drop: GLYPHS.water,
  leaf: GLYPHS.nature,
  spark: GLYPHS.storm,
  peak: GLYPHS.earth,
  moon: GLYPHS.shadow,
  shard: GLYPHS.ice,
};
