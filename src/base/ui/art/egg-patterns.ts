// The patterns and ornaments of an egg that is drawn without a picture, in the egg's 56 x 64 box.
import { ellipse } from '../icons/shapes';

/** Without a width it is filled; without a colour it has the design's accent. */
export type EggShape = readonly [path: string, opacity: number, width?: number, colour?: string];
/**
 * Taken from the keys of the table, so a new pattern is a valid name at once and a removed one
 * breaks the designs that use it at compile time. This needs the table's "satisfies": annotated as
 * a Record of string, its keys would widen to any string.
 */
export type PatternName = keyof typeof EGG_PATTERNS;
/**
 * Kept apart from the patterns because drawnShell paints ornaments last and outside the clip.
 */
export type OrnamentName = keyof typeof EGG_ORNAMENTS;

/**
 * An open zigzag that has to be stroked. The electric pattern lays it down twice, 4 wide in the
 * accent and then 1.5 wide in white, which gives the bolt a bright core.
 */
const BOLT = 'M36 12L22 33H34L20 56';
const SWIRLS = ['M20 14C6 26 30 34 16 54', 'M38 16C26 28 48 36 36 56'];

/**
 * Shapes are painted in list order, later ones on top. The clip to the silhouette lets them run
 * past the shell, as the thorns do from x 56. The group's opacity, ripeness * 0.82, multiplies
 * each shape's own: 0.5 shows as 0.41 on a ripe egg, and at ripeness 0 the pattern is invisible. A
 * width above 0 turns the fill off.
 */
export const EGG_PATTERNS = {
  dots: [[ellipse(28, 35, 5), 0.5]],
  rocky: [
    ['M10 30l7-4 3 7-7 3z', 0.55],
    ['M37 22l7 2-1 7-7-2z', 0.45],
    ['M34 47l8-3 2 7-8 2z', 0.5],
    ['M28 9l-3 12 5 10-4 12 3 12M25 21l-7-2M30 31l9 4M26 43l-9 4', 0.7, 1.8],
  ],
  lionfire: [
    ['M28 26C33 38 40 44 36 62H20C15 46 26 40 28 26z', 1],
    ['M11 38C14 46 20 50 18 62H8zM45 38C42 46 36 50 38 62H48z', 0.75],
  ],
  snakescale: [
    [scales(3, 50), 1, 2.8],
    [scales(2, 37), 1, 2.5],
    [scales(2, 23), 1, 2.2],
  ],
  electric: [
    [BOLT, 1, 4],
    [BOLT, 0.6, 1.5, '#fff'],
    [ellipse(28, 33, 4), 0.5],
  ],
  spotted: [
    [ellipse(17, 26, 4) + ellipse(36, 44, 4.5), 0.8],
    [ellipse(35, 18, 3) + ellipse(18, 46, 3.5), 0.7],
    [ellipse(45, 32, 2.5) + ellipse(27, 34, 2.5), 0.65],
  ],
  leafy: [
    ['M12 20Q26 20 24 37Q10 35 12 20z', 0.9],
    ['M44 26Q46 42 32 44Q30 28 44 26z', 0.85],
    ['M24 44Q31 50 23 60Q17 52 24 44z', 0.65],
    ['M12 20L24 37M44 26L32 44', 0.5, 1, '#14532d'],
  ],
  shadowswirl: [
    [SWIRLS[0], 1, 3],
    [SWIRLS[1], 0.7, 2.2],
    [SWIRLS[0], 0.3, 1, '#fff'],
  ],
  feathered: [
    ['M26 54Q8 42 14 22M30 54Q48 42 42 22', 1, 3],
    ['M26 46Q18 36 21 22M30 46Q38 36 35 22', 0.5, 2],
  ],
  icy: [
    ['M28 17V53M13 26L43 44M43 26L13 44', 1, 2.2],
    ['M23 17l5 5 5-5M23 53l5-5 5 5', 1, 1.5],
    [ellipse(28, 35, 3.5), 0.6],
  ],
  thorny: [
    ['M50 18L36 24L54 28z', 1],
    ['M56 32L38 38L56 42z', 0.9],
    ['M52 46L38 52L48 57z', 0.8],
    ['M2 24L18 31L0 34z', 0.6],
    ['M0 40L17 46L6 52z', 0.5],
  ],
  molten: [
    ['M14 63C10 48 24 46 26 32C36 40 32 46 40 44C46 52 42 58 40 63z', 1],
    ['M12 40Q10 28 20 20', 0.75, 2.5],
    [ellipse(38, 27, 4), 0.55],
  ],
  drakescale: [
    [scales(3, 48), 1, 3],
    [scales(2, 35), 1, 2.5],
    [scales(1, 22), 1, 2],
  ],
  wolfscale: [
    [scales(3, 45), 1, 2.5],
    [scales(2, 31), 1, 2.2],
  ],
  void: [
    [SWIRLS[0], 1, 2.8],
    [SWIRLS[1], 0.75, 2],
    [ellipse(28, 35, 6), 0.18],
    [ellipse(28, 35, 3), 0.35],
  ],
  dragonclaw: [
    ['M16 54Q4 38 16 20M40 54Q52 38 40 20', 1, 3],
    ['M21 48Q14 37 21 25M35 48Q42 37 35 25', 0.6, 2],
    [ellipse(28, 36, 5), 0.4],
  ],
} satisfies Record<string, EggShape[]>;

/** They may reach over the shell's edge. */
export const EGG_ORNAMENTS = {
  chevrons: [['M7 31l5 5-5 5M49 31l-5 5 5 5', 1, 2.4]],
  flames: [['M28-5Q35 4 28 10Q21 4 28-5zM17 1Q25 5 21 13Q14 10 17 1zM39 1Q31 5 35 13Q42 10 39 1z', 1]],
  fins: [['M4 28L-3 24L-1 40L3 42zM52 28L59 24L57 40L53 42z', 1]],
  ears: [['M12 15L11 0L22 7zM44 15L45 0L34 7z', 1]],
  spots: [[ellipse(22, 11, 2) + ellipse(33, 10, 1.5) + ellipse(8, 37, 2), 1]],
  leaves: [['M28 6Q16 6 16-3Q27-4 28 6zM28 6Q40 6 40-3Q29-4 28 6z', 1]],
  eyes: [
    [ellipse(21, 18, 4, 3) + ellipse(35, 18, 4, 3), 1],
    [ellipse(21, 18, 1.2, 2.6) + ellipse(35, 18, 1.2, 2.6), 1, 0, '#1e1033'],
  ],
  wings: [['M6 26Q-2 22-3 14M4 33Q-2 31-4 25M50 26Q58 22 59 14M52 33Q58 31 60 25', 1, 2.4]],
  spikes: [['M16 11L17 0L23 6L28-5L33 6L39 0L40 11z', 1]],
  horns: [['M14 13Q6 6 11-3Q13 5 21 7zM42 13Q50 6 45-3Q43 5 35 7z', 1]],
  antlers: [['M20 8L14-4M17 2L10 1M16 0L19-5M36 8L42-4M39 2L46 1M40 0L37-5', 1, 2]],
} satisfies Record<string, EggShape[]>;

/** A row of arcs about the egg's middle line. */
function scales(count: number, y: number): string {
  // Each arc is 14 wide, so starting 7 * count to the left of x 28 centres the row: scales(3, 50)
  // runs from 28 - 21 = 7 to 49. The relative q starts where the last arc ended, which joins them.
  // A control point 9 lower makes each arc sag by half of that, 4.5.
  return `M${28 - 7 * count} ${y}${'q7 9 14 0'.repeat(count)}`;
}
