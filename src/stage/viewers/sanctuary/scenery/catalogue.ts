// The kinds of scenery, with what their surroundings have to know of them. `pieces/` builds them.
import { keysOf } from '../../../../game/core/records';
import type { Theme } from './themes';

interface SceneryEntry {
  /** How many shapes there are; a piece's seed chooses. */
  variants: number;
  /** Size of the soft shadow on the ground; 0 is none. */
  ground: number;
  /** Still drawn when the whole world is in view. */
  far?: true;
  /** Its best side, towards +z, is never turned far from the eye. */
  front?: true;
}

const SCENERY_CATALOGUE = {
  oak: { variants: 2, ground: 1.15, far: true },
  oakBig: { variants: 2, ground: 1.2, far: true },
  conifer: { variants: 2, ground: 0.95, far: true },
  palm: { variants: 3, ground: 0.8, far: true },
  willow: { variants: 2, ground: 1.2, far: true },
  crystalTree: { variants: 3, ground: 0.8, far: true },
  ashTree: { variants: 3, ground: 0.8, far: true },
  bush: { variants: 2, ground: 1 },
  flowerBush: { variants: 1, ground: 1 },
  mushrooms: { variants: 2, ground: 0.8 },
  rocks: { variants: 2, ground: 1.1 },
  rock: { variants: 2, ground: 1.1 },
  stump: { variants: 1, ground: 0.8 },
  log: { variants: 1, ground: 0.9, front: true },
  fence: { variants: 1, ground: 0 },
  lantern: { variants: 1, ground: 0.5 },
  signpost: { variants: 1, ground: 0.4, front: true },
  flowerbed: { variants: 1, ground: 0 },
  pond: { variants: 1, ground: 0 },
  stepping: { variants: 1, ground: 0 },
  totem: { variants: 1, ground: 0.4 },
  basalt: { variants: 3, ground: 1.1 },
  volcano: { variants: 2, ground: 1.15, far: true },
  lavaPool: { variants: 2, ground: 0 },
  lavaRiver: { variants: 3, ground: 0 },
  obsidian: { variants: 3, ground: 0.8 },
  crystals: { variants: 3, ground: 0.9 },
  iceSpikes: { variants: 3, ground: 0.9 },
  glacier: { variants: 2, ground: 1.1, far: true },
  snowDrift: { variants: 3, ground: 0.8 },
  frozenBoulder: { variants: 1, ground: 0.8 },
  frozenPond: { variants: 1, ground: 0 },
  igloo: { variants: 1, ground: 1.1, front: true },
  slate: { variants: 2, ground: 0.9, far: true },
  rod: { variants: 1, ground: 0.7 },
  windTree: { variants: 3, ground: 1.1, far: true, front: true },
  floatRock: { variants: 2, ground: 1 },
  twistTree: { variants: 3, ground: 1.1, far: true },
  bigMushroom: { variants: 3, ground: 0.9 },
  motes: { variants: 2, ground: 0 },
  obelisk: { variants: 1, ground: 1, far: true },
  reeds: { variants: 3, ground: 0.5 },
  coral: { variants: 3, ground: 0.9, front: true },
  driftwood: { variants: 2, ground: 0.9 },
  shells: { variants: 3, ground: 0.8 },
  whirlpool: { variants: 1, ground: 0 },
  shipwreck: { variants: 2, ground: 1.1, far: true, front: true },
  fern: { variants: 3, ground: 0.9 },
  ruins: { variants: 3, ground: 1, front: true },
  thorns: { variants: 3, ground: 0.9 },
  rootArch: { variants: 2, ground: 1, far: true, front: true },
  ancientStump: { variants: 2, ground: 1.1, front: true },
} as const satisfies Record<string, SceneryEntry>;

export type SceneryKind = keyof typeof SCENERY_CATALOGUE;
export const SCENERY_KINDS = keysOf(SCENERY_CATALOGUE);

export function sceneryEntry(kind: SceneryKind): SceneryEntry {
  return SCENERY_CATALOGUE[kind];
}

/** Smoke that rises from a piece of size 1: where it leaves, how wide and high it goes, in how many puffs. */
export const SMOKERS: Partial<Record<SceneryKind, { top: number; w: number; rise: number; n: number }>> = {
  volcano: { top: 1.36, w: 0.2, rise: 2.7, n: 13 },
  lavaPool: { top: 0.3, w: 0.16, rise: 1.1, n: 4 },
  lavaRiver: { top: 0.2, w: 0.14, rise: 0.9, n: 3 },
};

/** A soft light around crystals: its height and spread. */
export const HALOS: Partial<Record<SceneryKind, { y: number; s: number }>> = {
  glacier: { y: 0.95, s: 2.7 },
  iceSpikes: { y: 0.7, s: 1.9 },
  crystalTree: { y: 1.3, s: 2.2 },
  crystals: { y: 0.8, s: 1.8 },
};
const HALO_COLOURS: Partial<Record<Theme, number>> = {
  frost: 0x8ad8ff,
  void: 0xb48cff,
  bramble: 0xff7ab0,
  storm: 0xffe45a,
};
const PLAIN_HALO = 0x9ad8ff;

/** Radius of the open water, where ripples run. */
export const POOLS: Partial<Record<SceneryKind, number>> = { pond: 0.7, whirlpool: 0.8 };

export function haloColour(theme: Theme): number {
  return HALO_COLOURS[theme] ?? PLAIN_HALO;
}

/** Colour factors that keep neighbours of one kind apart. Snow would look dirty in colour, so it only varies in grey. */
export function pieceTint(theme: Theme, seed: number): readonly [number, number, number] {
  const warmth = share(seed, 2654435761);
  if (theme === 'frost') {
    const grey = 0.94 + warmth * 0.1;
    return [grey, grey, grey];
  }
  const green = share(seed, 40503) - 0.5;
  return [1 + 0.2 * (warmth - 0.5), 1 + 0.12 * green, 1 - 0.2 * (warmth - 0.5)];
}

function share(seed: number, factor: number): number {
  return (((seed * factor) >>> 0) % 1000) / 1000;
}
