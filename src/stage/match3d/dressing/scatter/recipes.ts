// What is strewn over each painted map, how much of it, and in which colours.

import { sharedSwitch } from '../../../../base/platform/address';
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { dressingDir, type MapTable } from '../../looks';
import type { Range } from '../types';

/**
 * One map's supply of sprites: which pictures it may use, how many pieces of each kind, and the
 * range of their sizes.
 */
export interface ScatterRecipe {
  /** Numbers of the sprite files: upright ones, lying ones, and the larger upright plants. */
  stand: readonly number[];
  /**
   * A list may be empty, and its count is then 0, as with the flat sprites of hollow or the plants
   * of coliseum.
   */
  flat: readonly number[];
  react: readonly number[];
  /** Counts on an arena of the reference size, on the high tier. */
  nStand: number;
  /**
   * Counted apart from the upright sprites, so the floor can be covered densely while the view
   * stays open.
   */
  nFlat: number;
  nReact: number;
  size: Range;
  flatSize: Range;
}

/** Flanks vary between `lo` and `hi`; upward faces lean toward `top`. */
export interface StoryPalette {
  lo: number;
  hi: number;
  top: number;
  /**
   * Strength of the surface's own light. Left out, `PropMaker.add` gives the piece no glow.
   */
  emit?: number;
  isIce?: true;
}

/**
 * A palette that also carries the shape of the stones, so one entry settles the whole look of a
 * map's debris.
 */
export interface DebrisLook extends StoryPalette {
  /** Roughness, flattening and number of cut facets of the stones. */
  amp: number;
  flat: number;
  cut: number;
}

/**
 * An entry here is what gives a map scatter: without one, `scatterOn` is false and the layout is
 * empty. The numbers in the lists are parts of file names, not amounts, so a new one needs its
 * picture in the map's folder.
 */
export const SCATTER_RECIPES: MapTable<ScatterRecipe> = {
  canyons: {
    stand: [0],
    flat: [1],
    react: [1],
    nStand: 70,
    nFlat: 110,
    nReact: 7,
    size: [38, 62],
    flatSize: [46, 80],
  },
  mirror: {
    stand: [1],
    flat: [2],
    react: [0],
    nStand: 24,
    nFlat: 70,
    nReact: 9,
    size: [36, 58],
    flatSize: [46, 84],
  },
  bramble: {
    stand: [0, 1],
    flat: [2],
    react: [1],
    nStand: 70,
    nFlat: 90,
    nReact: 6,
    size: [38, 60],
    flatSize: [46, 80],
  },
  rubble: {
    stand: [0],
    flat: [1, 2],
    react: [0, 2],
    nStand: 46,
    nFlat: 120,
    nReact: 7,
    size: [36, 60],
    flatSize: [46, 86],
  },
  coliseum: {
    stand: [1],
    flat: [0, 2],
    react: [],
    nStand: 22,
    nFlat: 80,
    nReact: 0,
    size: [38, 60],
    flatSize: [46, 80],
  },
  hollow: {
    stand: [0, 1, 2],
    flat: [],
    react: [0],
    nStand: 90,
    nFlat: 0,
    nReact: 6,
    size: [34, 56],
    flatSize: [46, 80],
  },
  passes: {
    stand: [1, 0],
    flat: [2],
    react: [1],
    nStand: 76,
    nFlat: 34,
    nReact: 6,
    size: [38, 60],
    flatSize: [46, 80],
  },
  'heist-ring': {
    stand: [1, 0],
    flat: [2],
    react: [],
    nStand: 26,
    nFlat: 34,
    nReact: 0,
    size: [34, 54],
    flatSize: [46, 80],
  },
  'heist-temple': {
    stand: [1],
    flat: [0, 2],
    react: [],
    nStand: 12,
    nFlat: 44,
    nReact: 0,
    size: [34, 52],
    flatSize: [46, 80],
  },
};

/**
 * These maps borrow the pictures of another one, but keep their own counts and sizes. The numbers
 * in their recipes therefore refer to files in the other map's folder.
 */
const SPRITE_FOLDER_ALIAS: MapTable<LookId> = { 'heist-ring': 'passes', 'heist-temple': 'coliseum' };

/**
 * Shares of the high tier's counts. The 110 flat pieces of canyons come to 82.5 on medium and 49.5
 * on low, so the product still has to be rounded.
 */
export const SCATTER_DENSITY: Record<QualityTier, number> = { high: 1, medium: 0.75, low: 0.45 };

/**
 * Not every map with a recipe is listed: mirror and both heist maps have no entry, so a lookup has
 * to cope with undefined.
 */
export const LOW_PIECE_SIZE: MapTable<number> = {
  rubble: 190,
  bramble: 215,
  hollow: 130,
  canyons: 125,
  coliseum: 150,
  passes: 130,
};

/**
 * Rubble and hollow are the two whose stones glow. In coliseum `hi` and `top` are equal, so upward
 * faces there only move toward the brighter flank.
 */
export const DEBRIS_LOOKS: MapTable<DebrisLook> = {
  canyons: { lo: 0xa9452a, hi: 0xd9733d, top: 0xf0c58a, amp: 0.34, flat: 0.7, cut: 3 },
  mirror: { lo: 0x7a9ad8, hi: 0xcfe0ff, top: 0xf4f8ff, amp: 0.3, flat: 0.8, cut: 4 },
  bramble: { lo: 0x6a6458, hi: 0x948a78, top: 0x5a7a2c, amp: 0.3, flat: 0.7, cut: 2 },
  rubble: { lo: 0x211f28, hi: 0x57505e, top: 0x8a6a58, amp: 0.3, flat: 0.8, cut: 4, emit: 0.5 },
  coliseum: { lo: 0xbc7c3a, hi: 0xe2ab5e, top: 0xe2ab5e, amp: 0.15, flat: 0.6, cut: 5 },
  hollow: { lo: 0x2a3a6a, hi: 0x3a7a8a, top: 0x4a8aa0, amp: 0.3, flat: 0.75, cut: 2, emit: 0.35 },
  passes: { lo: 0x938472, hi: 0xc2b095, top: 0xb0a07a, amp: 0.3, flat: 0.7, cut: 3 },
};

/**
 * The heist maps have no entry, here or among the debris looks. Borrowing a sprite folder does not
 * bring the colours along.
 */
export const LANDMARK_PALETTES: MapTable<StoryPalette> = {
  canyons: { lo: 0x6e2616, hi: 0xb85630, top: 0xf4bc84 },
  mirror: { lo: 0x2c70d8, hi: 0x74c4f8, top: 0xf4fbff, emit: 0.5, isIce: true },
  bramble: { lo: 0x4a4a44, hi: 0x86867a, top: 0x5f9a34 },
  rubble: { lo: 0x3a1a14, hi: 0x9a3a1a, top: 0xff7a28, emit: 1 },
  coliseum: { lo: 0x7a4c20, hi: 0xc08a48, top: 0xf0d49a },
  hollow: { lo: 0x3a2a9a, hi: 0x7a5ae0, top: 0x4ad0e0, emit: 0.4 },
  passes: { lo: 0x7a6650, hi: 0xc0a888, top: 0xe6d8b0 },
};

/** Where the low pieces differ from the landmarks. */
export const LOW_PALETTES: MapTable<StoryPalette> = {
  rubble: { lo: 0x4a3a38, hi: 0x9a8680, top: 0xcab8ae },
  mirror: { lo: 0x7e9ee8, hi: 0xc4d8ff, top: 0xdbe8ff },
};

/** How much the floor shapes breathe on the high tier. */
export const GROUND_PULSE: MapTable<number> = { rubble: 0.3, hollow: 0.3, mirror: 0.15 };

/**
 * A recipe is required, and then only the value "0" of the switch turns the scatter off; a switch
 * that is not set leaves it on.
 */
export function scatterOn(mapId: LookId): boolean {
  return own(SCATTER_RECIPES, mapId) !== undefined && sharedSwitch('scatter') !== '0';
}

/**
 * Standing and flat sprites share the prefix "prop", so their numbers come from one series, while
 * "react" has its own. Flat 2 of heist-ring becomes prop_2.webp in the folder of passes.
 */
export function scatterSpriteUrl(mapId: LookId, kind: 'stand' | 'flat' | 'react', code: number): string {
  const folder = dressingDir(own(SPRITE_FOLDER_ALIAS, mapId) ?? mapId);
  return `${folder}${kind === 'react' ? 'react' : 'prop'}_${code}.webp`;
}

/** Every picture that the map's scatter may ask for. */
export function scatterSpriteUrls(mapId: LookId): string[] {
  const recipe = own(SCATTER_RECIPES, mapId);
  // With the scatter switched off the list is empty, so no pictures are asked for in vain.
  if (!recipe || !scatterOn(mapId)) return [];
  // Canyons gives prop_0, prop_1 and react_1. A number listed both as standing and as flat would
  // appear twice; the recipes above keep the two lists apart.
  return (['stand', 'flat', 'react'] as const).flatMap((kind) =>
    recipe[kind].map((code) => scatterSpriteUrl(mapId, kind, code)),
  );
}
