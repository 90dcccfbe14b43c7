// The colours and numbers of grass, flowers and pebbles on each island.
import { Color } from 'three';
import type { IslandId } from '../../../../../game/meta/sanctuary/islands';
import type { Tier } from '../../shared';

type Pair = readonly [Color, Color];

const pair = (dark: number, light: number): Pair => [new Color(dark), new Color(light)];

export const GRASS: Record<IslandId, Pair> = {
  earth: pair(0x4a8e34, 0x72ad40),
  nature: pair(0x3a8a30, 0x7ac040),
  water: pair(0x6ab07a, 0xb8d890),
  fire: pair(0x6a4a30, 0x9a6a3a),
  storm: pair(0x8a9a4a, 0xc8c060),
  shadow: pair(0x5a4a8a, 0x8a6ac0),
  ice: pair(0xc8dcef, 0xffffff),
};

export const PEBBLES: Record<IslandId, Color> = {
  earth: new Color(0xa8a090),
  fire: new Color(0x4a3e3a),
  ice: new Color(0xc8d4e4),
  shadow: new Color(0x6a5a80),
  storm: new Color(0x8a909a),
  water: new Color(0xd8c8a8),
  nature: new Color(0x8a8a78),
};

export const FLOWERS = [0xf2c14e, 0xfff4e0, 0xf08aa0].map((hex) => new Color(hex));

export const TIER_DENSITY: Record<Tier, number> = { high: 1, medium: 0.75, low: 0.45 };
/** Of an island's cover, by whose it is. */
export const LAND_DENSITY = { earth: 1, owned: 0.6, foreign: 0.3 };
/** Square map pixels for each try. */
export const AREA = { patch: 34_000, cluster: 22_000 };
/** Steps along roads and coasts, which grow no further apart than at the least density. */
export const STEP = { verge: 34, rim: 60, leastDensity: 0.4 };
