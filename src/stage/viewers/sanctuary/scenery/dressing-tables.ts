// What grows by itself on an island of each theme. Sizes are map pixels.
import type { SceneryKind } from './catalogue';
import type { Theme } from './themes';

/**
 * The weight is a share among the kinds of one theme, not a count: meadow's nine weights add up to
 * 1, and oak holds 0.22 of that.
 */
export type MixEntry = readonly [kind: SceneryKind, weight: number, size: number];
/**
 * The middle number is a whole count here, not a weight. Both tuples have the same shape to the
 * compiler, so it won't notice an entry that lands in the wrong table.
 */
type SetPiece = readonly [kind: SceneryKind, count: number, size: number];

/**
 * The key type asks for a list for each theme but bramble, so a new theme doesn't compile until it
 * has one, and bramble must be ruled out before a lookup. The size belongs to the entry, not to
 * the kind: mushrooms are 20 in meadow and 38 in void.
 */
export const BIOME_MIX: Record<Exclude<Theme, 'bramble'>, readonly MixEntry[]> = {
  meadow: [
    ['oak', 0.22, 44],
    ['conifer', 0.12, 38],
    ['bush', 0.15, 28],
    ['flowerBush', 0.12, 28],
    ['rocks', 0.12, 32],
    ['mushrooms', 0.07, 20],
    ['stump', 0.05, 20],
    ['log', 0.05, 24],
    ['rock', 0.1, 22],
  ],
  jungle: [
    ['oakBig', 0.2, 50],
    ['willow', 0.06, 48],
    ['fern', 0.2, 34],
    ['bush', 0.1, 32],
    ['flowerBush', 0.1, 28],
    ['mushrooms', 0.08, 22],
    ['bigMushroom', 0.05, 30],
    ['log', 0.06, 26],
    ['stump', 0.04, 22],
    ['rocks', 0.05, 30],
    ['ruins', 0.06, 40],
  ],
  reef: [
    ['palm', 0.26, 36],
    ['willow', 0.04, 44],
    ['bush', 0.07, 28],
    ['rocks', 0.1, 32],
    ['coral', 0.16, 32],
    ['reeds', 0.12, 28],
    ['driftwood', 0.07, 32],
    ['shells', 0.12, 24],
    ['rock', 0.06, 20],
  ],
  ember: [
    ['ashTree', 0.2, 46],
    ['basalt', 0.2, 36],
    ['obsidian', 0.14, 30],
    ['lavaPool', 0.06, 38],
    ['rocks', 0.2, 32],
    ['stump', 0.06, 22],
    ['rock', 0.1, 22],
  ],
  storm: [
    ['windTree', 0.16, 46],
    ['ashTree', 0.08, 44],
    ['rod', 0.08, 26],
    ['floatRock', 0.12, 32],
    ['crystals', 0.14, 28],
    ['slate', 0.06, 32],
    ['rocks', 0.2, 32],
    ['bush', 0.08, 26],
    ['rock', 0.08, 20],
  ],
  void: [
    ['twistTree', 0.22, 46],
    ['crystalTree', 0.1, 44],
    ['mushrooms', 0.14, 38],
    ['bigMushroom', 0.1, 36],
    ['motes', 0.1, 32],
    ['crystals', 0.12, 30],
    ['thorns', 0.06, 30],
    ['rocks', 0.1, 32],
    ['rock', 0.06, 20],
  ],
  frost: [
    ['conifer', 0.34, 38],
    ['iceSpikes', 0.14, 30],
    ['snowDrift', 0.18, 34],
    ['rocks', 0.14, 32],
    ['rock', 0.12, 20],
    ['stump', 0.04, 22],
    ['log', 0.04, 24],
  ],
};

/**
 * Its keys follow the table above, so a theme added there must be added here too. A kind may stand
 * in both tables of a theme, and is then 2 to 4 pixels larger here: jungle's ruins are 44 instead
 * of 40. Ponds, igloos, fences, flowerbeds and signposts come from this table alone.
 */
export const BIOME_SET_PIECES: Record<keyof typeof BIOME_MIX, readonly SetPiece[]> = {
  meadow: [
    ['pond', 2, 40],
    ['flowerbed', 2, 26],
    ['fence', 2, 24],
    ['signpost', 1, 20],
  ],
  jungle: [
    ['pond', 2, 40],
    ['flowerbed', 1, 26],
    ['ruins', 1, 44],
  ],
  reef: [
    ['signpost', 1, 20],
    ['driftwood', 1, 34],
    ['coral', 2, 34],
  ],
  ember: [
    ['signpost', 1, 20],
    ['lavaPool', 2, 40],
    ['basalt', 2, 38],
    ['obsidian', 1, 32],
  ],
  storm: [
    ['signpost', 1, 20],
    ['rod', 2, 28],
    ['floatRock', 1, 34],
  ],
  void: [
    ['signpost', 1, 20],
    ['motes', 1, 34],
    ['bigMushroom', 1, 38],
  ],
  frost: [
    ['signpost', 1, 20],
    ['frozenPond', 2, 44],
    ['igloo', 2, 40],
  ],
};

/** Most of these are left out, so that they don't fill the room that trees could have. */
export const SMALL_KINDS: ReadonlySet<SceneryKind> = new Set<SceneryKind>([
  ...(['mushrooms', 'stump', 'log', 'rock', 'fern', 'shells', 'reeds', 'motes', 'thorns'] as const),
]);
