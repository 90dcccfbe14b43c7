// The colours and painted art that supers of one style share.
import type { FrameName } from '../engine/frames';

/**
 * One object per kit is handed by reference to every super that names it, as `context.kit`, so the
 * fields are readonly: a write during one super would recolour the others. Colours are 0xRRGGBB
 * numbers.
 */
export interface SuperKit {
  readonly hot: number;
  readonly mid: number;
  readonly deep: number;
  readonly smoke: number;
  readonly rune: FrameName;
  readonly burst: FrameName;
  readonly ring: FrameName;
  readonly spark: FrameName;
  readonly decal: FrameName;
  /**
   * The two tints are optional, so code that reads them needs an answer for undefined: `fire`, for
   * one, sets neither.
   */
  readonly runeTint?: number;
  readonly ringTint?: number;
}

/**
 * Taken from the keys of `KIT_ROWS`, so a new row there widens the type by itself.
 */
export type KitName = keyof typeof KIT_ROWS;

/**
 * `as const` keeps the strings literal. As plain `string` they would no longer fit `FrameName`
 * once a row spreads them.
 */
const FIRE_ART = {
  rune: 'rune_fire',
  burst: 'fire_burst',
  ring: 'fire_ring',
  spark: 'fire_embers',
  decal: 'fire_scorch',
} as const;
const STORM_ART = {
  rune: 'rune_storm',
  burst: 'flare',
  ring: 'storm_ring',
  spark: 'storm_streak',
  decal: 'fire_scorch',
} as const;
const WATER_ART = {
  rune: 'rune_water',
  burst: 'water_spray',
  ring: 'water_foam',
  spark: 'glow',
  decal: 'water_foam',
} as const;
const ICE_ART = {
  rune: 'rune_ice',
  burst: 'ice_burst',
  ring: 'shock_ring',
  spark: 'ice_sparkle',
  decal: 'ice_crack',
} as const;

/**
 * A row's own keys come after the spread and win over it: `steam` starts from `WATER_ART`, swaps
 * rune and decal for the fire ones and keeps `water_spray`, `water_foam` and `glow`. Put the
 * spread first in a new row, or it undoes the row's changes. `satisfies` checks the rows yet keeps
 * their names; an annotation of `Record<string, SuperKit>` would turn `KitName` into `string`.
 */
const KIT_ROWS = {
  fire: { ...FIRE_ART, hot: 0xfff4d6, mid: 0xff8a1c, deep: 0xc0280a, smoke: 0x4a3830 },
  magma: { ...FIRE_ART, hot: 0xfff0c0, mid: 0xff5a10, deep: 0x7a1606, smoke: 0x3a2c26, runeTint: 0xffb080 },
  steam: {
    ...WATER_ART,
    rune: 'rune_fire',
    decal: 'fire_scorch',
    hot: 0xffffff,
    mid: 0xffa060,
    deep: 0xb84010,
    smoke: 0xeef2f6,
    ringTint: 0xffe2c8,
  },
  storm: {
    ...STORM_ART,
    burst: 'storm_orb',
    hot: 0xf2fdff,
    mid: 0x4cc8ff,
    deep: 0x2a3cff,
    smoke: 0x3a4466,
    runeTint: 0xffe14a,
  },
  gold: {
    ...STORM_ART,
    rune: 'storm_ring',
    hot: 0xfffbe0,
    mid: 0xffd23a,
    deep: 0xc06a10,
    smoke: 0x4a4436,
    runeTint: 0xffe070,
    ringTint: 0xffe070,
  },
  lime: {
    ...STORM_ART,
    hot: 0xf8ffe0,
    mid: 0xc8ff4a,
    deep: 0x4a8a10,
    smoke: 0x3e4a30,
    runeTint: 0xe8ffb0,
    ringTint: 0xd8ff7a,
  },
  gale: {
    ...STORM_ART,
    hot: 0xffffff,
    mid: 0xcfe4f0,
    deep: 0x5a6a7a,
    smoke: 0x8a8078,
    runeTint: 0xeef0f2,
    ringTint: 0xe8e4dc,
  },
  water: { ...WATER_ART, hot: 0xf0fdff, mid: 0x38c4f0, deep: 0x0a4cc0, smoke: 0xcfefff },
  ink: {
    ...WATER_ART,
    decal: 'fire_scorch',
    hot: 0xf0e8ff,
    mid: 0x9d8cff,
    deep: 0x2a1a4a,
    smoke: 0x2a2238,
    runeTint: 0xc8b8ff,
    ringTint: 0xc0b0ff,
  },
  mud: {
    ...WATER_ART,
    burst: 'water_crown',
    decal: 'fire_scorch',
    hot: 0xeef6c8,
    mid: 0x9ac85a,
    deep: 0x2f3a14,
    smoke: 0x5a4a30,
    runeTint: 0xc8f0a0,
    ringTint: 0xb8c890,
  },
  ice: { ...ICE_ART, hot: 0xffffff, mid: 0x9fe6ff, deep: 0x2f7ee0, smoke: 0xe6f6ff },
  frost: { ...ICE_ART, ring: 'storm_ring', hot: 0xffffff, mid: 0x8fd8ff, deep: 0x2f7ee0, smoke: 0xe6f6ff },
  astral: {
    ...ICE_ART,
    burst: 'flare',
    decal: 'fire_scorch',
    hot: 0xfff6e0,
    mid: 0xb89cff,
    deep: 0x5a3cff,
    smoke: 0x3a3450,
    runeTint: 0xe8d8ff,
  },
  nature: {
    rune: 'nat_rune',
    burst: 'nat_burst',
    ring: 'nat_ring',
    spark: 'nat_pollen',
    decal: 'nat_moss',
    hot: 0xf6ffd8,
    mid: 0x86e040,
    deep: 0x2e7a14,
    smoke: 0x7a9a50,
  },
  earth: {
    rune: 'ear_rune',
    burst: 'ear_rocks',
    ring: 'ear_dustring',
    spark: 'ear_shard',
    decal: 'ear_crack',
    hot: 0xfff2cc,
    mid: 0xffa83a,
    deep: 0x7a4012,
    smoke: 0xc9a476,
  },
  shadow: {
    rune: 'sha_rune',
    burst: 'sha_ring',
    ring: 'sha_ring',
    spark: 'sha_shard',
    decal: 'sha_wisps',
    hot: 0xfbe8ff,
    mid: 0xd264ff,
    deep: 0x3c0c78,
    smoke: 0x2c1840,
  },
} as const satisfies Record<string, SuperKit>;

/**
 * The same objects under the wider type, so that `runeTint` and `ringTint` can be read on
 * whichever kit, also on rows that leave them out.
 */
export const SUPER_KITS: Readonly<Record<KitName, SuperKit>> = KIT_ROWS;
