// What is strewn over each map that has the textured floor, and which procedural kind can stand in for a model.
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import type { PropKind } from '../../../kit3d/props/themes';
import type { Range } from '../types';

/**
 * Chooses how strewing draws a spot: near an outlined obstacle, in a band along the border, or
 * anywhere inside the map.
 */
export type PropZone = 'wall' | 'edge' | 'field';

/**
 * One kind of prop in one zone. The same id may stand in several rules, which then share one
 * loaded model but get meshes of their own.
 */
export interface PropRule {
  id: PropModelId;
  zone: PropZone;
  /** How many on the high tier. */
  n: number;
  /** The footprint's longer side. */
  w: Range;
  /**
   * Real shadow casting, which happens on the high tier only. The soft contact discs do not depend
   * on it.
   */
  shadow?: boolean;
  /**
   * Greatest lean in radians about each of the two level axes.
   */
  tilt?: number;
  /** The share of its size that lies below the ground. */
  sink?: number;
  /**
   * Multiplied into the colour of a loaded model; left out, it counts as white. Procedural props
   * do not read it.
   */
  tint?: number;
  /**
   * Strength of the sway. Any value but 0 also marks the rule as a plant: it gets no contact disc,
   * and on the low tier it is dropped from the field.
   */
  wind?: number;
}

/**
 * The keys double as folder and file names of the models. With "as const satisfies" they stay
 * literal, so PropModelId can be derived from them, while each value is still checked to be a
 * PropKind.
 */
export const PROP_KINDS = {
  namaqualand_boulder_02: 'boulder',
  namaqualand_boulder_05: 'boulder',
  namaqualand_stones_01: 'boulder',
  moon_rock_01: 'boulder',
  moon_rock_03: 'boulder',
  moon_rock_05: 'boulder',
  rock_07: 'boulder',
  rock_09: 'boulder',
  stone_01: 'boulder',
  namaqualand_rocks_01: 'rockCluster',
  rock_moss_set_01: 'rockCluster',
  rock_moss_set_02: 'rockCluster',
  dead_quiver_trunk: 'log',
  dead_tree_trunk: 'log',
  dead_tree_trunk_02: 'log',
  dead_quiver_branch_01: 'log',
  root_cluster_01: 'thornLogs',
  tree_stump_01: 'stump',
  tree_stump_02: 'stump',
  wild_rooibos_bush: 'bush',
  shrub_01: 'bush',
  shrub_02: 'bush',
  shrub_03: 'bush',
  shrub_04: 'bush',
  fern_02: 'bush',
  grass_medium_01: 'bush',
  moss_01: 'bush',
  cheiridopsis_succulent: 'agave',
} as const satisfies Record<string, PropKind>;

export type PropModelId = keyof typeof PROP_KINDS;

/**
 * These size tables must stand above PROP_PLACEMENT, because its entries call rock, wood, plant
 * and stones while the module loads. Those functions are hoisted, the constants are not.
 */
const ROCK_SIZES: Record<PropZone, Range> = { wall: [44, 90], edge: [80, 150], field: [24, 50] };
const WOOD_SIZES: Record<PropZone, Range> = { wall: [36, 64], edge: [80, 140], field: [32, 58] };
/** Small enough that nobody takes them for a bush to hide in. */
const PLANT_SIZES: Record<PropZone, Range> = { wall: [32, 56], edge: [32, 56], field: [24, 42] };
const STONES: Range = [20, 42];

/**
 * Kept apart from the table because it also serves every map without an entry there.
 */
const COLISEUM: PropRule[] = [
  { id: 'namaqualand_boulder_02', zone: 'wall', n: 26, w: [46, 96], shadow: true, tilt: 0.12, sink: 0.12 },
  { id: 'namaqualand_boulder_05', zone: 'wall', n: 22, w: [44, 90], shadow: true, tilt: 0.12, sink: 0.12 },
  { id: 'namaqualand_rocks_01', zone: 'field', n: 34, w: [26, 56], tilt: 0.08, sink: 0.1 },
  { id: 'namaqualand_stones_01', zone: 'field', n: 70, w: [20, 44], tilt: 0.06, sink: 0.08 },
  { id: 'namaqualand_rocks_01', zone: 'edge', n: 16, w: [70, 130], shadow: true, sink: 0.12 },
  { id: 'dead_quiver_trunk', zone: 'edge', n: 10, w: [90, 150], sink: 0.1, tint: 0xe6d6c0 },
  { id: 'dead_quiver_branch_01', zone: 'field', n: 26, w: [34, 64], tint: 0xe8dcc8 },
  { id: 'wild_rooibos_bush', zone: 'wall', n: 30, w: [34, 62], tint: 0xdfe4c4, wind: 1 },
  { id: 'wild_rooibos_bush', zone: 'field', n: 28, w: [26, 46], tint: 0xdfe4c4, wind: 1 },
  { id: 'cheiridopsis_succulent', zone: 'wall', n: 28, w: [20, 34], wind: 0.3 },
  { id: 'cheiridopsis_succulent', zone: 'field', n: 22, w: [16, 28], wind: 0.3 },
];

/**
 * The order of rules matters. All of a map's props are drawn from one random stream in this order,
 * so adding, moving or resizing a rule shifts the props of the rules after it.
 */
const PROP_PLACEMENT: Record<string, PropRule[]> = {
  coliseum: COLISEUM,
  duel: [
    { id: 'rock_07', zone: 'field', n: 22, w: [24, 48], sink: 0.1, tint: 0xd8d0c0 },
    { id: 'rock_09', zone: 'field', n: 16, w: [26, 52], sink: 0.1, tint: 0xd8d0c0 },
    { id: 'stone_01', zone: 'field', n: 60, w: [20, 42], sink: 0.08, tint: 0xd8d0c0 },
    { id: 'rock_07', zone: 'edge', n: 14, w: [80, 140], shadow: true, sink: 0.12, tint: 0xcfc6b4 },
    { id: 'moss_01', zone: 'field', n: 16, w: [30, 56], tint: 0xc8d8a8 },
  ],
  hollow: [
    rock('rock_moss_set_01', 'wall', 24, 0xd8cce8),
    rock('rock_moss_set_02', 'wall', 20, 0xd8cce8),
    rock('rock_moss_set_01', 'field', 22, 0xd8cce8),
    rock('rock_moss_set_02', 'field', 22, 0xd8cce8),
    wood('root_cluster_01', 'wall', 16, 0xc8b8e0),
    wood('dead_tree_trunk_02', 'edge', 10, 0xc8b8e0),
    wood('tree_stump_02', 'wall', 14, 0xc8b8e0),
    wood('tree_stump_02', 'field', 8, 0xc8b8e0),
    plant('fern_02', 'wall', 40, 1, 0xb8c8f0),
    plant('fern_02', 'field', 44, 1, 0xb8c8f0),
    { id: 'moss_01', zone: 'field', n: 34, w: [30, 56], tint: 0xa8e8d8 },
  ],
  rubble: [
    rock('moon_rock_01', 'wall', 28, 0xe6c0a8),
    rock('moon_rock_03', 'wall', 22, 0xe6c0a8),
    rock('moon_rock_05', 'field', 34, 0xe6c0a8),
    rock('rock_09', 'field', 34, 0xe6c0a8),
    stones('stone_01', 60, 0xe6c0a8),
    rock('moon_rock_01', 'edge', 14, 0xe6c0a8),
    wood('dead_tree_trunk', 'edge', 10, 0x6a5648),
    wood('dead_tree_trunk', 'field', 8, 0x6a5648),
    wood('dead_quiver_branch_01', 'field', 26, 0x5a4a40),
  ],
  canyons: [
    rock('namaqualand_boulder_02', 'wall', 26, 0xf0b890),
    rock('namaqualand_boulder_05', 'wall', 22, 0xf0b890),
    rock('namaqualand_rocks_01', 'field', 30, 0xf0b890),
    stones('namaqualand_stones_01', 64, 0xf0b890),
    wood('dead_quiver_trunk', 'edge', 8, 0xe6d6c0),
    plant('wild_rooibos_bush', 'wall', 28, 1, 0xdfe4c4),
    { id: 'cheiridopsis_succulent', zone: 'wall', n: 28, w: [20, 34], wind: 0.3 },
    { id: 'cheiridopsis_succulent', zone: 'field', n: 22, w: [16, 28], wind: 0.3 },
  ],
  mirror: [
    rock('rock_07', 'wall', 22, 0xc4d4f4),
    rock('rock_09', 'wall', 16, 0xc4d4f4),
    rock('rock_07', 'field', 22, 0xc8d8f8),
    stones('stone_01', 60, 0xc8d8f8),
    { id: 'moss_01', zone: 'field', n: 20, w: [30, 56], tint: 0xd8ecff },
  ],
  passes: [
    rock('rock_07', 'wall', 26),
    rock('rock_09', 'wall', 18),
    rock('rock_07', 'field', 26),
    stones('stone_01', 50),
    plant('shrub_03', 'field', 30),
    plant('shrub_04', 'field', 26),
    plant('grass_medium_01', 'field', 90, 1.4),
    wood('tree_stump_01', 'wall', 10),
  ],
  commons: [
    rock('rock_moss_set_01', 'wall', 26),
    rock('rock_moss_set_02', 'wall', 22),
    rock('rock_moss_set_01', 'field', 14),
    wood('tree_stump_01', 'wall', 12),
    plant('shrub_01', 'wall', 30),
    plant('shrub_02', 'wall', 26),
    plant('shrub_03', 'field', 26),
    plant('fern_02', 'field', 30),
    plant('grass_medium_01', 'field', 80, 1.4),
  ],
  bramble: [
    rock('rock_07', 'wall', 24),
    rock('rock_09', 'wall', 16),
    rock('rock_07', 'field', 26),
    wood('tree_stump_01', 'wall', 14),
    wood('tree_stump_01', 'edge', 10),
    wood('dead_tree_trunk', 'edge', 8),
    plant('shrub_01', 'wall', 36),
    plant('shrub_02', 'wall', 30),
    plant('shrub_03', 'field', 34),
    plant('shrub_04', 'field', 34),
    plant('grass_medium_01', 'field', 90, 1.4),
    plant('grass_medium_01', 'wall', 50, 1.4),
  ],
};

/**
 * A map that has no entry, such as "oasis", gets the coliseum's rules rather than an empty floor.
 */
export function placementOf(mapId: LookId): PropRule[] {
  return own(PROP_PLACEMENT, mapId) ?? COLISEUM;
}

/**
 * For example, "rock_07" becomes /models/props/rock_07/rock_07.glb.
 */
export function strewnModelPath(id: PropModelId): string {
  return `/models/props/${id}/${id}.glb`;
}

/**
 * The exceptions go by the theme of the procedural supply, not by the map. They are asked first,
 * and everything else takes the kind from PROP_KINDS: moss_01 is a mushroom under "hollow" but a
 * bush under "frost".
 */
export function propKindFor(id: PropModelId, theme: string): PropKind {
  if (id === 'moss_01' && theme === 'hollow') return 'mushroom';
  if (id === 'cheiridopsis_succulent' && theme === 'desert') return 'cactus';
  // The thorny kind is left to the ember and bramble themes; under any other the roots become
  // plain logs.
  if (id === 'root_cluster_01' && theme !== 'ember' && theme !== 'bramble') return 'log';
  return PROP_KINDS[id];
}

/**
 * Rocks at walls and edges are larger, cast shadows and sit a little deeper than those in the
 * field. A wall rock of size 90 has its origin 0.12 * 90 = 10.8 below the ground.
 */
function rock(id: PropModelId, zone: PropZone, n: number, tint?: number): PropRule {
  const open = zone === 'field';
  return { id, zone, n, w: ROCK_SIZES[zone], shadow: !open, tilt: 0.1, sink: open ? 0.1 : 0.12, tint };
}

/**
 * Small field stones, without tilt or cast shadow. Their size comes from STONES, not from the
 * smaller end of ROCK_SIZES.
 */
function stones(id: PropModelId, n: number, tint?: number): PropRule {
  return { id, zone: 'field', n, w: STONES, sink: 0.08, tint };
}

/**
 * Wood lies almost on the surface: a trunk of size 140 sinks by 0.03 * 140 = 4.2. It neither tilts
 * nor casts a shadow.
 */
function wood(id: PropModelId, zone: PropZone, n: number, tint?: number): PropRule {
  return { id, zone, n, w: WOOD_SIZES[zone], sink: 0.03, tint };
}

/**
 * Wind comes before tint, so a tinted plant must name its wind too, even when that is the usual 1.
 * Plants have no sink and stand right on the ground.
 */
function plant(id: PropModelId, zone: PropZone, n: number, wind = 1, tint?: number): PropRule {
  return { id, zone, n, w: PLANT_SIZES[zone], wind, tint };
}
