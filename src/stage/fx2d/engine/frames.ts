// Every piece of painted effect art: its size in pixels and how it was painted. Recipes scale by these
// sizes. `add` art adds light, `normal` art covers.

type FrameBlend = 'add' | 'normal';
type FrameRow = readonly [width: number, height: number, blend: FrameBlend];

/** Fire, storm, water and ice, and what every element shares. */
const ELEMENTAL = {
  fire_burst: [320, 313, 'add'],
  fire_embers: [179, 192, 'add'],
  fire_ring: [320, 316, 'add'],
  fire_scorch: [256, 252, 'normal'],
  fire_tongue: [102, 320, 'add'],
  flare: [192, 187, 'add'],
  glow: [128, 128, 'add'],
  ice_burst: [320, 305, 'add'],
  ice_crack: [256, 244, 'add'],
  ice_mist: [183, 192, 'normal'],
  ice_shards: [262, 320, 'add'],
  ice_sparkle: [91, 96, 'add'],
  rune_fire: [482, 512, 'add'],
  rune_ice: [512, 509, 'add'],
  rune_storm: [512, 505, 'add'],
  rune_water: [512, 510, 'add'],
  shock_ring: [317, 320, 'add'],
  smoke_a: [151, 160, 'normal'],
  smoke_b: [160, 110, 'normal'],
  smoke_c: [160, 139, 'normal'],
  storm_bolt: [512, 165, 'add'],
  storm_bolt2: [512, 136, 'add'],
  storm_bolt3: [384, 110, 'add'],
  storm_orb: [191, 192, 'add'],
  storm_ring: [313, 320, 'add'],
  storm_streak: [256, 67, 'add'],
  streak: [256, 37, 'add'],
  water_crest: [374, 384, 'add'],
  water_crown: [256, 224, 'add'],
  water_foam: [312, 320, 'add'],
  water_spray: [256, 219, 'add'],
  water_swirl: [320, 311, 'add'],
} as const satisfies Record<string, FrameRow>;

/** Nature, earth and shadow. */
const EARTHLY = {
  ear_crack: [256, 232, 'normal'],
  ear_dust: [256, 225, 'normal'],
  ear_dustring: [256, 231, 'normal'],
  ear_rocks: [256, 254, 'normal'],
  ear_rune: [384, 377, 'add'],
  ear_shard: [44, 64, 'normal'],
  ear_shard2: [40, 64, 'normal'],
  ear_spikes: [256, 244, 'normal'],
  nat_burst: [256, 241, 'add'],
  nat_leaf: [60, 64, 'normal'],
  nat_leaf2: [64, 44, 'normal'],
  nat_moss: [256, 229, 'normal'],
  nat_pollen: [256, 231, 'add'],
  nat_ring: [256, 214, 'add'],
  nat_rune: [384, 373, 'add'],
  nat_vine: [228, 256, 'normal'],
  nes_streak: [256, 40, 'add'],
  sha_claws: [256, 230, 'add'],
  sha_crest: [378, 384, 'add'],
  sha_flames: [242, 256, 'add'],
  sha_ring: [256, 240, 'add'],
  sha_rune: [384, 365, 'add'],
  sha_shard: [38, 48, 'add'],
  sha_vortex: [384, 372, 'add'],
  sha_wisp: [80, 96, 'add'],
  sha_wisps: [241, 256, 'add'],
} as const satisfies Record<string, FrameRow>;

export type FrameName = keyof typeof ELEMENTAL | keyof typeof EARTHLY;

/** One picture each. */
export const SHEETS = { 'super-v2': ELEMENTAL, 'super-v2b': EARTHLY } as const;
export type SheetName = keyof typeof SHEETS;

export const FRAMES: Readonly<Record<FrameName, FrameRow>> = { ...ELEMENTAL, ...EARTHLY };

function longestSide(frame: FrameName): number {
  return Math.max(FRAMES[frame][0], FRAMES[frame][1]);
}

/** The factor that gives a frame's longest side this many pixels. */
export function frameScale(frame: FrameName, size: number): number {
  return size / longestSide(frame);
}
