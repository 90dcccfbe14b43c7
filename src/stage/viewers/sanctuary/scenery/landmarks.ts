// Which piece stands for an obstacle or a decoration of the map.

import { own } from '../../../../game/core/own';
import type { DecorKind } from '../../../../game/meta/sanctuary/catalogue';
import type { IslandId } from '../../../../game/meta/sanctuary/islands';
import type { SceneryKind } from './catalogue';
import { ISLAND_BIOME, type Theme } from './themes';

/** Kinds that look different in each theme. */
type GeneralKind = 'tree' | 'boulder' | 'rockCluster' | 'bush';
/**
 * The first half may still be a general kind; `pieceKind` turns it into a kind that can be built,
 * with the help of the theme and a seed.
 */
type Landmark = readonly [kind: SceneryKind | GeneralKind, theme: Theme];

/**
 * Island first, then the obstacle's kind on the map. The theme is stored with each entry since it
 * can differ within an island: the brambles of `shadow` use `bramble`, its other obstacles `void`.
 */
const LANDMARKS: Record<IslandId, Record<string, Landmark>> = {
  earth: { tree: ['tree', 'meadow'], rock: ['boulder', 'meadow'], bush: ['bush', 'meadow'] },
  fire: {
    volcano: ['volcano', 'ember'],
    lavapool: ['lavaPool', 'ember'],
    lavariver: ['lavaRiver', 'ember'],
    moltenrock: ['basalt', 'ember'],
  },
  water: {
    shipwreck: ['shipwreck', 'reef'],
    whirlrocks: ['whirlpool', 'reef'],
    coral: ['coral', 'reef'],
    shells: ['shells', 'reef'],
  },
  nature: {
    roots: ['rootArch', 'jungle'],
    stump: ['ancientStump', 'jungle'],
    log: ['log', 'jungle'],
    thicket: ['bush', 'jungle'],
  },
  storm: {
    spire: ['slate', 'storm'],
    blasted: ['ashTree', 'storm'],
    crystals: ['crystals', 'storm'],
    rod: ['rod', 'storm'],
  },
  shadow: {
    obelisk: ['obelisk', 'void'],
    cursed: ['rockCluster', 'void'],
    void: ['crystals', 'void'],
    brambles: ['thorns', 'bramble'],
  },
  ice: {
    glacier: ['glacier', 'frost'],
    boulder: ['frozenBoulder', 'frost'],
    spikes: ['iceSpikes', 'frost'],
    drift: ['snowDrift', 'frost'],
  },
};

/** Decorations drawn as a piece of their own seed, and their size as a share of the decoration's width. */
export const DECOR_PIECES: Partial<Record<DecorKind, { kind: GeneralKind; size: number }>> = {
  sapling: { kind: 'tree', size: 0.42 },
  bush: { kind: 'bush', size: 0.5 },
  boulder: { kind: 'boulder', size: 0.48 },
};

/** Decorations that all look alike, and the size of their shared shape. */
export const DECOR_SHAPES = {
  lantern: 0.8,
  signpost: 0.8,
  totem: 1.2,
  flowerbed: 0.55,
  pond: 0.52,
} as const satisfies Partial<Record<DecorKind, number>>;

export function landmarkFor(island: IslandId, obstacleKind: string): Landmark {
  // The island's own entry wins, and earth's entries serve as the fallback. A `tree` on `fire`
  // therefore comes out as a tree in `meadow` colours, not in those of the island.
  const known = own(LANDMARKS[island], obstacleKind) ?? own(LANDMARKS.earth, obstacleKind);
  // An obstacle kind that neither table knows still gets a piece, a boulder in the island's own
  // theme.
  return known ?? ['boulder', ISLAND_BIOME[island]];
}

export function pieceKind(kind: SceneryKind | GeneralKind, theme: Theme, seed: number): SceneryKind {
  // Makes a whole number that is not negative. Without it a seed of -3 would leave -1 in `choice %
  // 2`, and the test for 1 in `treeOf` would miss it.
  const choice = Math.abs(seed | 0);
  switch (kind) {
    case 'tree':
      return treeOf(theme, choice);
    case 'boulder':
      return 'rock';
    case 'rockCluster':
      return 'rocks';
    case 'bush':
      // In the meadow a choice of 6 flowers and 7 or 8 does not.
      return theme === 'meadow' && choice % 3 === 0 ? 'flowerBush' : 'bush';
    default:
      // The general kinds are used up by the cases above, so what is left can be built as it is.
      return kind;
  }
}

function treeOf(theme: Theme, choice: number): SceneryKind {
  switch (theme) {
    case 'meadow':
      // Remainders 0 to 2 give an oak, 3 and 4 a conifer: choice 7 is an oak, choice 8 a conifer.
      return choice % 5 < 3 ? 'oak' : 'conifer';
    case 'jungle':
      return choice % 3 === 0 ? 'willow' : 'oakBig';
    case 'frost':
      return 'conifer';
    case 'reef':
      return choice % 4 === 0 ? 'willow' : 'palm';
    case 'void':
    case 'bramble':
      return 'crystalTree';
    case 'storm':
      return choice % 2 === 1 ? 'ashTree' : 'oak';
    case 'ember':
      return 'ashTree';
  }
}
