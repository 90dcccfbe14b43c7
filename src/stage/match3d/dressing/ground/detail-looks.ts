// How the ground detail looks on each painted map. Colours here are factors on the paint.
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import type { MapTable, Triple } from '../../looks';

interface GroundDetailLook {
  /** Strength of the large patches of light and dark, and the colour of the light ones. */
  macro: number;
  tint: Triple;
  /** Contact shade at the foot of cover. */
  ao: number;
  /** Strength and colour of the floor's glow. */
  glow: number;
  gc: Triple;
  ripple: number;
  /** Veins of a cooling crust. */
  vein: number;
  /** Where the light comes from, in the ground plane. */
  L: readonly [number, number];
  /** The gradient across the map along the light, from `cool` to `warm`. */
  grad: number;
  warm: Triple;
  cool: Triple;
  shadow: number;
  /** Dark worn lines; when negative, light trampled paths. */
  wear: number;
  con: number;
  /** Brightness never falls below this. */
  fl: number;
}

interface GroundExtras {
  strata: number;
  dunes: number;
  dry: number;
  paving: number;
  cracked: number;
  flowers: number;
  dryTint: Triple;
}

interface GroundBands {
  slope: number;
  pathTint: Triple;
  strataTint: Triple;
}

type WeightedTint = readonly [r: number, g: number, b: number, weight: number];

const GROUND_DETAIL: MapTable<GroundDetailLook> = {
  canyons: {
    macro: 0.8,
    ao: 0.25,
    tint: [1.12, 0.92, 0.76],
    glow: 0,
    gc: [1, 1, 1],
    ripple: 0.12,
    vein: 0,
    L: [-0.7, -0.7],
    grad: 0.45,
    shadow: 0.3,
    wear: 0.22,
    warm: [1.08, 1, 0.84],
    cool: [0.86, 0.82, 0.94],
    con: 0.18,
    fl: 0.8,
  },
  mirror: {
    macro: 0.4,
    ao: 0.15,
    tint: [0.9, 1, 1.14],
    glow: 0.4,
    gc: [0.6, 0.82, 1],
    ripple: 0.03,
    vein: 0,
    L: [0.6, -0.8],
    grad: 0.35,
    shadow: 0.22,
    wear: -0.1,
    warm: [1, 1.04, 1.1],
    cool: [0.88, 0.9, 1.14],
    con: 0.1,
    fl: 0.86,
  },
  bramble: {
    macro: 1,
    ao: 0.4,
    tint: [0.58, 1, 0.48],
    glow: 0,
    gc: [1, 1, 1],
    ripple: 0,
    vein: 0,
    L: [-0.5, -0.85],
    grad: 0.35,
    shadow: 0.25,
    wear: -0.32,
    warm: [1.04, 1.04, 0.9],
    cool: [0.84, 0.92, 0.94],
    con: 0.1,
    fl: 0.82,
  },
  rubble: {
    macro: 0.5,
    ao: 0.25,
    tint: [1, 0.8, 0.72],
    glow: 0.55,
    gc: [1, 0.2, 0.02],
    ripple: 0,
    vein: 0.7,
    L: [0.7, -0.7],
    grad: 0.4,
    shadow: 0.3,
    wear: 0.15,
    warm: [1.2, 0.96, 0.78],
    cool: [0.76, 0.74, 0.9],
    con: 0.2,
    fl: 0.7,
  },
  coliseum: {
    macro: 0.8,
    ao: 0.22,
    tint: [1.06, 0.95, 0.82],
    glow: 0,
    gc: [1, 1, 1],
    ripple: 0.1,
    vein: 0,
    L: [-0.8, -0.5],
    grad: 0.4,
    shadow: 0.28,
    wear: 0.3,
    warm: [1.06, 1.02, 0.88],
    cool: [0.88, 0.86, 0.96],
    con: 0.12,
    fl: 0.82,
  },
  hollow: {
    macro: 0.7,
    ao: 0.22,
    tint: [0.82, 0.92, 1.2],
    glow: 0.45,
    gc: [0.3, 0.78, 1],
    ripple: 0,
    vein: 0.22,
    L: [0.3, -0.95],
    grad: 0.4,
    shadow: 0.28,
    wear: 0.26,
    warm: [0.96, 1.06, 1.16],
    cool: [0.84, 0.88, 1.1],
    con: 0.16,
    fl: 0.74,
  },
  passes: {
    macro: 0.7,
    ao: 0.22,
    tint: [1.04, 0.94, 0.8],
    glow: 0,
    gc: [1, 1, 1],
    ripple: 0.1,
    vein: 0,
    L: [-0.6, -0.8],
    grad: 0.4,
    shadow: 0.28,
    wear: 0.28,
    warm: [1.05, 1.02, 0.88],
    cool: [0.88, 0.86, 0.96],
    con: 0.12,
    fl: 0.82,
  },
};

const GROUND_DETAIL_DEFAULT: GroundDetailLook = {
  macro: 0.5,
  ao: 0.3,
  tint: [1, 1, 1],
  glow: 0,
  gc: [1, 1, 1],
  ripple: 0,
  vein: 0,
  L: [-0.6, -0.8],
  grad: 0.3,
  shadow: 0.3,
  wear: 0.2,
  warm: [1, 1, 1],
  cool: [1, 1, 1],
  con: 0.1,
  fl: 0.8,
};

const NO_EXTRAS: GroundExtras = {
  strata: 0,
  dunes: 0,
  dry: 0,
  paving: 0,
  cracked: 0,
  flowers: 0,
  dryTint: [1, 1, 1],
};
const GROUND_EXTRAS: MapTable<Partial<GroundExtras>> = {
  canyons: { strata: 0.5, dunes: 0.9 },
  bramble: { dry: 1, flowers: 1, dryTint: [1.3, 1.16, 0.7] },
  coliseum: { paving: 1, cracked: 1 },
  passes: { strata: 1, dry: 1.35, paving: 1, cracked: 1, dryTint: [1, 0.82, 0.62] },
  mirror: { strata: 0.7, cracked: 0.7 },
};

const LEVEL_BANDS: GroundBands = { slope: 0, pathTint: [1.34, 1.14, 0.7], strataTint: [1, 0.86, 0.76] };
const GROUND_BANDS: MapTable<Partial<GroundBands>> = {
  passes: { slope: 0.007 },
  mirror: { slope: 0.006, pathTint: [1, 1.12, 1.3], strataTint: [0.76, 0.96, 1.2] },
};

const GROUND_GLOW_GAIN: MapTable<number> = { hollow: 0.4, mirror: 0.15 };

/** Dark maps are darker at the margin and lifted in the middle, where the fight is. */
const EDGE_READABILITY: MapTable<readonly [margin: number, lift: number]> = {
  rubble: [0.5, 0.55],
  hollow: [0.45, 0.45],
};

const NO_TINT: WeightedTint = [1, 1, 1, 0];

/** The ground in the contact shade of cover. */
const COVER_TINTS: MapTable<WeightedTint> = {
  canyons: [0.92, 0.8, 0.72, 1.2],
  mirror: [0.82, 0.94, 1.12, 1.4],
  bramble: [0.7, 0.9, 0.68, 1.5],
  rubble: [0.7, 0.55, 0.5, 1.4],
  coliseum: [0.9, 0.85, 0.75, 1],
  hollow: [0.75, 0.95, 1.1, 1.2],
  passes: [0.92, 0.84, 0.72, 1],
};

/** The ground around ponds; the weight is that of the game trail between them. */
const POND_TINTS: MapTable<WeightedTint> = {
  rubble: [1.08, 0.95, 0.86, 0],
  canyons: [0.8, 0.9, 0.7, 0.7],
  coliseum: [0.72, 0.92, 0.72, 0.8],
  passes: [0.76, 0.92, 0.7, 0.8],
  bramble: [0.68, 0.92, 0.72, 0.9],
  hollow: [0.7, 1.05, 1.3, 0],
  mirror: [0.78, 1.04, 1.3, 0],
};

export type DetailLook = ReturnType<typeof detailLookOf>;

/** The map's rows of all tables in one record. */
export function detailLookOf(mapId: LookId) {
  return {
    ...(own(GROUND_DETAIL, mapId) ?? GROUND_DETAIL_DEFAULT),
    ...NO_EXTRAS,
    ...own(GROUND_EXTRAS, mapId),
    ...LEVEL_BANDS,
    ...own(GROUND_BANDS, mapId),
    glowGain: own(GROUND_GLOW_GAIN, mapId) ?? 0.1,
    edge: own(EDGE_READABILITY, mapId) ?? ([0, 0] as const),
    coverTint: own(COVER_TINTS, mapId) ?? NO_TINT,
    pondTint: own(POND_TINTS, mapId) ?? NO_TINT,
  };
}
