// Presents and pumpkins as SVG shapes on the 64 grid. The forge bakes pictures from the same drawings.
import type { GiftTier } from '../../../game/meta/progression/rewards';
import { glint, line, mark, piece } from '../icons/clay';
import { INK, lit } from '../icons/palette';
import { box, ellipse, poly, starPath } from '../icons/shapes';

export interface Wrapping {
  paper: string;
  ribbon: string;
}

const WRAPPINGS: Record<GiftTier, Wrapping> = {
  common: { paper: '#d62839', ribbon: '#ffd34d' },
  rare: { paper: '#2f7fd8', ribbon: '#eef6ff' },
  epic: { paper: '#8b3fd9', ribbon: '#ffd34d' },
  legendary: { paper: '#f2b632', ribbon: '#d62839' },
};

const BOLD = { line: 1.5, lift: 2 };
const TRIM = { line: 1.1, lift: 1.2 };
/**
 * Shared by the face and the cracks, so that both seem to let out the same light.
 */
const CANDLE = '#ffe27a';

interface PumpkinLook {
  /**
   * Girth and height are factors on the common drawing, where 1 leaves it as it is.
   */
  girth: number;
  height: number;
  skin: string;
  /** The lobes at its sides. */
  sides: string;
  /**
   * One path for two uses: pumpkinDrawing lines it in brown and then fills it with CANDLE. It is
   * scaled along with the body, so its coordinates are those of the unscaled pumpkin.
   */
  face: string;
}

/** As they grew: no two neighbours in a patch are alike. */
const PUMPKINS: readonly PumpkinLook[] = [
  {
    girth: 1,
    height: 1,
    skin: '#ff9424',
    sides: '#f47a18',
    face:
      poly('17,37 22.5,28.5 28,37', 0.8) +
      poly('36,37 41.5,28.5 47,37', 0.8) +
      poly('29.5,41 32,37 34.5,41', 0.5) +
      'M16 42L22 45L25 43L28.5 46.5L32 44L35.5 46.5L39 43L42 45L48 42Q46 50 40 51.5L37.5 49.5L35 52.5H29L26.5 49.5L24 51.5Q18 50 16 42z',
  },
  {
    girth: 0.8,
    height: 1,
    skin: '#ffb03a',
    sides: '#e88a1c',
    face: ellipse(23, 32, 4.4, 5.4) + ellipse(41, 32, 4.4, 5.4) + ellipse(32, 46.5, 5, 5.6),
  },
  {
    girth: 1,
    height: 0.8,
    skin: '#f8701e',
    sides: '#d8540f',
    face:
      poly('15,27 28,34 18,38', 0.8) +
      poly('49,27 36,34 46,38', 0.8) +
      'M15 47L20 41L25 46L29 41H35L39 46L44 41L49 47L44 51L39 49.5L35 52H29L25 49.5L20 51z',
  },
  {
    girth: 0.88,
    height: 0.9,
    skin: '#f6e3bd',
    sides: '#dcbf92',
    face:
      'M16 36Q22.5 25 29 36Q22.5 31.5 16 36zM35 36Q41.5 25 48 36Q41.5 31.5 35 36z' +
      'M17 41Q32 46 47 41Q45 53 35 53V49H29V53Q19 53 17 41z',
  },
];

/** Each is one more than the picture before it has. */
const CRACKS = [
  'M21 19L19 24L22.5 26.5L17 30',
  'M43 19L47 24L44 27L51 30L49.5 35',
  'M31 57L33.5 53L30 50.5M8 38L13 40L11.5 44L16 47',
];

/** A better present is larger and wears more. */
export function presentDrawing(tier: GiftTier, { paper, ribbon } = WRAPPINGS[tier]): string {
  // Size, tag, bow and sparks follow the tier even when the caller passes a wrapping of its own;
  // that replaces the two colours only.
  const size = { common: 0.8, rare: 0.87, epic: 0.94, legendary: 1 }[tier];
  const isFancy = tier === 'epic' || tier === 'legendary';
  // These stay outside the scaled group, so their places and sizes hold on the 64 grid for both
  // fancy tiers.
  const glints = isFancy
    ? [spark(6, 16, 3.6), spark(57, 10, 4.2), spark(60, 42, 2.6), spark(4, 45, 2.6)].join('')
    : '';
  // Later shapes cover earlier ones: the bow comes last and hides the start of the tag's string.
  const shapes = wrappedBox(paper, ribbon) + (tier === 'common' ? '' : tag()) + bow(ribbon, isFancy);
  const topper = tier === 'legendary' ? piece(starPath(32, 18, 6.5, 3.2, 5, 0.8), '#fff3b0', TRIM) : '';
  // SVG applies the list from right to left, so the scaling leaves the point 32,58 where it is. At
  // 0.8 a point at y 18 moves to 58 - 40 * 0.8 = 26, while the foot stays on the unscaled shadow.
  return `${groundShadow()}<g transform="translate(32 58) scale(${size}) translate(-32 -58)">${shapes}${topper}</g>${glints}`;
}

/** `kind` counts through the looks, again and again. */
export function pumpkinDrawing(cracks: number, kind = 0): string {
  // With four looks, kind 5 gives 5 % 4 = 1, the second. It must be a whole number from 0 up, as a
  // negative remainder finds no look.
  const { girth, height, skin, sides, face } = PUMPKINS[kind % PUMPKINS.length];
  // Each crack starts with its own M, so they join into one path. A count of 2 gives the first
  // two, more than three adds nothing, and 0 gives an empty string, which skips both crack lines
  // below.
  const broken = CRACKS.slice(0, cracks).join('');
  const shapes =
    piece(ellipse(18, 38, 13, 17.5) + ellipse(46, 38, 13, 17.5), sides, BOLD) +
    piece(ellipse(32, 37.5, 16.5, 19.5), skin, { ...BOLD, line: 0.7 }) +
    pumpkinTop() +
    line(face, '#7a2c08', 1.8) +
    mark(face, CANDLE) +
    (broken && line(broken, CANDLE, 2.4) + line(broken, INK, 1.1)) +
    glint(11.5, 30, 1.3, 3.4, 24);
  const grown = `translate(32 58) scale(${girth} ${height}) translate(-32 -58)`;
  return `${groundShadow()}<g transform="${grown}">${shapes}</g>`;
}

/**
 * Drawn in unscaled coordinates, for use inside a scaled group. The stem reaches below y 21 and
 * the body begins at y 18, so this has to be painted after the body.
 */
export function pumpkinTop(): string {
  return (
    piece('M34 17C38 9 46 9 51 13C47 19 40 21 34 17z', '#63c94d', TRIM) +
    piece('M28 21C29.5 16 28 12 26 9.5L31.5 7C35 11 35.5 16 36 21Q32 23 28 21z', '#5d8f34', TRIM)
  );
}

export function seedDrawing(isOpen: boolean, colour = '#f6e6bd'): string {
  const seed = 'M32 7C42 17 48 29 48 40C48 51 41 57 32 57S16 51 16 40C16 29 22 17 32 7z';
  // One half serves for both sides. A side of 1 leaves it as it is; -1 gives matrix(-1 0 0 1 64
  // 0), which turns x into 64 - x and so mirrors it about the middle, 32.
  const husk = (side: number) =>
    piece('M32 58C19 58 9 50 8 35L15 39L18 32L23 43L28 42z', '#e9d19a', {
      line: 2.2,
      lift: 2,
      transform: `matrix(${side} 0 0 1 ${32 - 32 * side} 0)`,
    });
  const core = piece(seed, colour, { line: 2.6, lift: 3.5 }) + glint(25, 30, 2, 5.5, 20);
  // The husks follow the core so that they lie over its lower part. A closed seed has a seam in
  // their place.
  return isOpen
    ? core + husk(1) + husk(-1) + spark(48, 14, 8)
    : core + line('M32 17C39 26 42 33 42 40C42 47 38 51 32 51', '#c9a765', 1.8);
}

function wrappedBox(paper: string, ribbon: string): string {
  // Derived from the paper, so the print suits any wrapping that is passed in.
  const print = lit(paper, 0.62);
  // biome-ignore format: places in one line
  const dots = [[15.5, 41], [19.5, 52.5], [35, 54], [39, 40], [50.5, 46]].map(([x, y]) => ellipse(x, y, 1.2));
  // biome-ignore format: places in one line
  const stars = [[16, 48], [20.5, 38.5], [37.5, 47]].map(([x, y]) => starPath(x, y, 2.6, 1.2, 5, 0.3));
  // The order builds the box up: body, its shaded side, print, ribbon, the shadow below the lid,
  // then the lid, which covers what lies beneath, and its own ribbon last. Shade is laid over the
  // paper as INK marks, so no wrapping needs extra colours.
  return (
    piece(poly('11,30 53,25 53,52 43,58 11,58', 1.6), paper, BOLD) +
    mark('M43 33L53 27V52L43 58z', INK, 0.26) +
    mark(dots.join('') + stars.join(''), print) +
    mark('M24 33H31V58H24z', ribbon) +
    mark('M46.5 31L49.5 29V54.1L46.5 55.9z', ribbon, 0.75) +
    mark('M11 33H43L53 28V31.5L43 37H11z', INK, 0.28) +
    piece(poly('8,24.5 19,18.5 56,18.5 56,27.5 45,34 8,34', 1.4), paper, BOLD) +
    mark('M8.6 24.5L19 18.8H55.5L45 25z', '#fffbe6', 0.28) +
    mark('M45 25L56 18.8V27.5L45 34z', INK, 0.22) +
    mark('M23.5 34V24.7L33 18.5H40L31.5 24.7V34zM13 21.8L16.5 20H53V29.3L49.5 31.4V22.4z', ribbon) +
    glint(13.5, 28, 2.8, 0.9, 0)
  );
}

/**
 * The tails come first and the knot last, to cover the place where all loops meet. A fancy bow
 * gets its upper loops in between, behind the main ones.
 */
function bow(ribbon: string, isFancy: boolean): string {
  const loops = 'M32 20C25 22 14 19 16 11.5C18 5 28 9 32 20C36 9 46 5 48 11.5C50 19 39 22 32 20z';
  const upper = 'M32 19C26 14 23 5 27.5 3.5C31 2.5 32 9 32 12C32 9 33 2.5 36.5 3.5C41 5 38 14 32 19z';
  return (
    piece('M31 20L20 29L19.5 25L15.5 24.5L29 18zM33 20L42 30L43 26L47 25.5L35 18z', ribbon, TRIM) +
    (isFancy ? piece(upper, ribbon, TRIM) : '') +
    piece(loops, ribbon, TRIM) +
    mark(
      'M30 18.5C26 18 20 16 21 13C23 11 27 14 30 18.5zM34 18.5C38 18 44 16 43 13C41 11 37 14 34 18.5z',
      INK,
      0.35,
    ) +
    piece(box(28.6, 15.5, 6.8, 6.8, 2.4), ribbon, TRIM)
  );
}

function tag(): string {
  return (
    line('M33 21Q38 28 36 34', '#fff3d0', 0.7) +
    piece(poly('36,32 39.5,35 39,42 32.5,41.5 33,34.5', 0.8), '#fff3d0', { line: 0.8, lift: 0.8 }) +
    mark(starPath(36, 38, 2.2, 1, 5, 0.2), '#d62839')
  );
}

/**
 * Both drawings put this first and outside their scaled group, so it lies underneath and keeps its
 * width however slim the thing above is.
 */
function groundShadow(): string {
  return mark(ellipse(32, 58.5, 25, 3.4), INK, 0.3);
}

function spark(x: number, y: number, size: number): string {
  return mark(starPath(x, y, size, size * 0.28, 4, 0.2), '#fffbe0');
}
