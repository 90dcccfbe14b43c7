// What grows on each island, and in which colours.
import type { IslandId } from '../../../../game/meta/sanctuary/islands';

export type Theme = 'meadow' | 'jungle' | 'reef' | 'ember' | 'storm' | 'void' | 'frost' | 'bramble';

export const ISLAND_BIOME: Record<IslandId, Theme> = {
  earth: 'meadow',
  fire: 'ember',
  water: 'reef',
  nature: 'jungle',
  storm: 'storm',
  shadow: 'void',
  ice: 'frost',
};

interface ThemeColours {
  /** From dark to light. */
  leaf: readonly [number, number, number];
  /** Light, then dark. */
  bark: readonly [number, number];
  rock: readonly [number, number];
  /** Snow, moss or lichen on what faces up. */
  cap?: number;
  /** Flowers, berries, gems and sparks. */
  accent: readonly number[];
  /** Above 0, caps, leaves and flowers shine by themselves. */
  glow?: number;
  /** How dark the lowest leaves are. */
  shade?: number;
}

export const THEME_COLOURS: Record<Theme, ThemeColours> = {
  meadow: {
    leaf: [0x135c4a, 0x3f9a58, 0x8fd078],
    bark: [0xa48468, 0x68503f],
    rock: [0xc8c4c2, 0x8a8690],
    cap: 0x6aa83a,
    accent: [0xe8405a, 0xffd24d, 0xff8fb0, 0xffffff],
  },
  jungle: {
    leaf: [0x0f5250, 0x2a9070, 0x74d898],
    bark: [0x8e7864, 0x5a4a44],
    rock: [0xa4b0a4, 0x66786c],
    cap: 0x3f9a46,
    accent: [0xff6fb4, 0xffa83a, 0xb18cff],
  },
  reef: {
    leaf: [0x1c7a5c, 0x46b27a, 0x9cdc94],
    bark: [0xd0a468, 0x8a6a40],
    rock: [0xe6d8b6, 0xb09c78],
    cap: 0xf2e6c0,
    accent: [0xff8a6a, 0xffd24d, 0xff6fa0],
  },
  ember: {
    leaf: [0x5a4a30, 0x8a6a3a, 0xd49a4a],
    bark: [0x5a4e4c, 0x342c2c],
    rock: [0x6c5854, 0x3a3032],
    accent: [0xff7a1c, 0xffb040],
    glow: 1,
  },
  storm: {
    leaf: [0x3f6a58, 0x74a070, 0xbcd49c],
    bark: [0x94826e, 0x625648],
    rock: [0x8a929c, 0x5a626e],
    accent: [0xffe45a, 0x9ad0ff],
  },
  void: {
    leaf: [0x4a3a7a, 0x7a58c0, 0xc89cff],
    bark: [0x5c4a7c, 0x342850],
    rock: [0x8074b4, 0x463c78],
    accent: [0xb48cff, 0x6ae0ff, 0xff6fd0],
    glow: 1,
  },
  frost: {
    leaf: [0x24666a, 0x428f8c, 0xa4dccc],
    bark: [0x7a6a62, 0x4a403c],
    rock: [0xc4d6ea, 0x8aa2c4],
    cap: 0xe2f0ff,
    accent: [0x9fe0ff, 0xffffff],
    shade: 0.72,
  },
  bramble: {
    leaf: [0x3a2a52, 0x6a3a7a, 0xa860c0],
    bark: [0x2a2036, 0x140e1e],
    rock: [0x5a4a70, 0x2a2240],
    accent: [0xff5a8a, 0xb48cff],
    glow: 0.6,
  },
};

/** Deep, middle and tip of a crystal shard. */
export const CRYSTAL_COLOURS: Record<Theme, readonly [number, number, number]> = {
  void: [0x2a0a70, 0x8a3cff, 0xdcb0ff],
  bramble: [0x4a1060, 0xd04aff, 0xffd0f4],
  frost: [0x1a60b8, 0x5cc0ff, 0xe8fbff],
  storm: [0x2858c8, 0x58b8ff, 0xfff0a0],
  ember: [0x4a0c14, 0xd0301c, 0xffc060],
  reef: [0x1a8ab0, 0x6ae8e0, 0xffffff],
  jungle: [0x1a8a5a, 0x5ae8a0, 0xf0fff0],
  meadow: [0x2a6ac8, 0x8ab8ff, 0xffffff],
};

/** Dark lava, hot lava, and the glow in its midst. */
export const LAVA_COLOURS = [0x8c2004, 0xe84a06, 0xffa21c] as const;
