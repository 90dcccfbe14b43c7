// What sets the islands apart: the colours of grass, earth and rock, and what grows, glows and hangs there.
import { own } from '../../../../game/core/own';
import type { IslandId } from '../../../../game/meta/sanctuary/islands';

/** Colours are 24-bit sRGB values. */
export interface IslandLook {
  /** The meadow's shaded, sunny and parched tones. */
  grassLo: number;
  grassHi: number;
  grassDry: number;
  /** Paths, and bare ground round buildings. */
  dirt: number;
  sand: number;
  /** Rock from the light tone to the dark, and what shows between its blocks. */
  cliffHi: number;
  cliffMid: number;
  cliffLo: number;
  under: number;
  /** Two to four colours of wildflowers. */
  flower: readonly number[];
  /** Pools, and crystals where nothing glows. */
  water: number;
  /** Seams, veins and embers, and how bright the rock's seams and crystals are; 0 where nothing glows. */
  glow: number;
  glowAmount: number;
  /** What the element does to ground and rock. */
  pattern: GroundPattern;
  /** The share of the joints in the rock that glow. */
  seams: number;
  /** A factor on the usual number of crystals. */
  crystals: number;
  hasIcicles: boolean;
  /** The share of upper ledges that moss covers. Vines hang where there is any. */
  moss: number;
}

export type GroundPattern = 'plain' | 'lava' | 'ice' | 'void' | 'beach' | 'slabs' | 'grove';

const ISLAND_LOOKS = {
  earth: {
    grassLo: 0x5f9f68,
    grassHi: 0x97cf8c,
    grassDry: 0xc6dc98,
    dirt: 0xc2a088,
    sand: 0xe8cfa6,
    cliffHi: 0xdcae92,
    cliffMid: 0xb98570,
    cliffLo: 0x6e4a46,
    under: 0x3a2a2e,
    flower: [0xff6f91, 0xffd24d, 0xffffff, 0xb18cff],
    water: 0x3fb4e8,
    glow: 0xff7a1c,
    glowAmount: 0,
    pattern: 'plain',
    seams: 0,
    crystals: 1,
    hasIcicles: false,
    moss: 0.3,
  },
  fire: {
    grassLo: 0x4a3c44,
    grassHi: 0x7a6468,
    grassDry: 0x8c7068,
    dirt: 0x4c3a40,
    sand: 0x84665c,
    cliffHi: 0x7c666c,
    cliffMid: 0x584850,
    cliffLo: 0x30262e,
    under: 0x1c1418,
    flower: [0xff6a1a, 0xffc53a],
    water: 0xff6a1a,
    glow: 0xff5a10,
    glowAmount: 1.15,
    pattern: 'lava',
    seams: 0.42,
    crystals: 1,
    hasIcicles: false,
    moss: 0,
  },
  water: {
    grassLo: 0x5cab90,
    grassHi: 0xa2dcb8,
    grassDry: 0xd8e4b8,
    dirt: 0xdcc6a8,
    sand: 0xf5e6ca,
    cliffHi: 0xf2dcbc,
    cliffMid: 0xdab490,
    cliffLo: 0x9c7a66,
    under: 0x5e4c48,
    flower: [0x6fd8ff, 0xffffff, 0xff9ab8],
    water: 0x2fd0e0,
    glow: 0xff7a1c,
    glowAmount: 0,
    pattern: 'beach',
    seams: 0,
    crystals: 0.7,
    hasIcicles: false,
    moss: 0.3,
  },
  nature: {
    grassLo: 0x3c7a58,
    grassHi: 0x70b278,
    grassDry: 0x9cc084,
    dirt: 0x9c7a60,
    sand: 0xc8b290,
    cliffHi: 0xb4b096,
    cliffMid: 0x848672,
    cliffLo: 0x4a5648,
    under: 0x2c3630,
    flower: [0xff5fa0, 0xffe04d, 0xffffff, 0xff9a3a],
    water: 0x3fb4e8,
    glow: 0xff7a1c,
    glowAmount: 0,
    pattern: 'grove',
    seams: 0,
    crystals: 1,
    hasIcicles: false,
    moss: 0.62,
  },
  storm: {
    grassLo: 0x5c8c90,
    grassHi: 0x98c0b0,
    grassDry: 0xc4ccb0,
    dirt: 0x8c8684,
    sand: 0xc4bfa8,
    cliffHi: 0xa8b2d0,
    cliffMid: 0x7680a4,
    cliffLo: 0x3e4668,
    under: 0x262a3e,
    flower: [0xffe04d, 0xffffff, 0x9adcff],
    water: 0x3fb4e8,
    glow: 0xffe05a,
    glowAmount: 1.1,
    pattern: 'slabs',
    seams: 0.34,
    crystals: 1,
    hasIcicles: false,
    moss: 0.1,
  },
  shadow: {
    grassLo: 0x5a4690,
    grassHi: 0x8e72c4,
    grassDry: 0xa88cd8,
    dirt: 0x4e3e74,
    sand: 0x77659c,
    cliffHi: 0xa07ed8,
    cliffMid: 0x5a449e,
    cliffLo: 0x2c2060,
    under: 0x1c1438,
    flower: [0xd080ff, 0x60f0d8, 0xff80e0],
    water: 0x8a5aff,
    glow: 0xa878ff,
    glowAmount: 1,
    pattern: 'void',
    seams: 0.24,
    crystals: 3,
    hasIcicles: false,
    moss: 0,
  },
  ice: {
    grassLo: 0xa4c6f4,
    grassHi: 0xd6eaff,
    grassDry: 0xc4e0ff,
    dirt: 0x7fa6da,
    sand: 0xb4d2f6,
    cliffHi: 0x9cc4e8,
    cliffMid: 0x6c9cd0,
    cliffLo: 0x4a74b0,
    under: 0x2e4a84,
    flower: [0x58b8ff, 0x9a9cff],
    water: 0x7fd0ff,
    glow: 0xc4ecff,
    glowAmount: 0.5,
    pattern: 'ice',
    seams: 0,
    crystals: 1.8,
    hasIcicles: true,
    moss: 0,
  },
} as const satisfies Record<IslandId, IslandLook>;

/** An island that has no look of its own gets the home island's. */
export function islandLook(id: string): IslandLook {
  return own(ISLAND_LOOKS, id) ?? ISLAND_LOOKS.earth;
}
