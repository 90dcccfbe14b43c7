// The sprites of the effects atlas, in cell order. Masks are white and take the particle's colour; painted ones keep theirs.

export const PACK_SPRITES = [
  'circle_05',
  'flare_01',
  'spark_05',
  'star_04',
  'smoke_05',
  'flame_02',
  'magic_03',
  'light_01',
  'scorch_02',
  'dirt_02',
  'muzzle_02',
  'spark_02',
  'smoke_08',
  'circle_02',
  'slash_02',
  'flame_05',
  'trace_04',
  'trace_06',
  'twirl_01',
  'twirl_03',
  'star_06',
  'star_08',
  'slash_03',
  'slash_04',
  'magic_01',
  'magic_02',
  'magic_05',
  'spark_01',
  'spark_03',
  'spark_06',
  'spark_07',
  'flame_06',
  'muzzle_01',
  'muzzle_04',
  'muzzle_05',
  'smoke_09',
  'smoke_10',
  'smoke_02',
  'smoke_07',
  'circle_03',
  'circle_01',
  'light_03',
  'scorch_01',
  'scorch_03',
  'dirt_01',
  'dirt_03',
  'scratch_01',
  'window_04',
  'fire_01',
  'flame_03',
  'star_01',
  'symbol_02',
  'slash_01',
  'twirl_02',
  'trace_02',
  'star_09',
  'trace_01',
  'flame_01',
] as const;

export const PAINTED_SPRITES = [
  'ice_pillar_tall',
  'ice_pillar_leaning',
  'ice_pillar_broad',
  'water_curl',
  'hit_burst',
  'fire_burst',
  'fire_ring',
  'fire_scorch',
  'fire_tongue',
  'fire_embers',
  'ice_burst',
  'ice_crack',
  'ice_shards',
  'ice_mist',
  'ice_sparkle',
  'rune_fire',
  'rune_ice',
  'rune_storm',
  'rune_water',
  'shock_ring',
  'smoke_a',
  'storm_bolt',
  'storm_orb',
  'storm_ring',
  'water_crest',
  'water_crown',
  'water_foam',
  'water_spray',
  'water_swirl',
  'ear_crack',
  'ear_dust',
  'ear_dustring',
  'ear_rocks',
  'ear_rune',
  'ear_spikes',
  'nat_burst',
  'nat_leaf',
  'nat_moss',
  'nat_ring',
  'nat_rune',
  'nat_vine',
  'sha_claws',
  'sha_crest',
  'sha_flames',
  'sha_ring',
  'sha_rune',
  'sha_vortex',
  'sha_wisp',
  'sha_shard',
  'nat_scythe_left',
  'nat_scythe_right',
  'sha_pit',
  'sha_depth',
] as const;

export type PaintedSprite = (typeof PAINTED_SPRITES)[number];
export type SpriteName = (typeof PACK_SPRITES)[number] | PaintedSprite;

export const ATLAS = { cell: 128, columns: 8, rows: 14, emptyCell: 58, firstPainted: 59 } as const;

/** These live from their soft edge and fade. All others are cut crisp at any size and break up at their end. */
const SOFT_SPRITES: readonly SpriteName[] = [
  'circle_05',
  'circle_02',
  'circle_01',
  'light_01',
  'light_03',
  'flare_01',
  'spark_02',
  'spark_05',
  'star_04',
  'star_08',
  'star_09',
  'scorch_01',
  'scorch_02',
  'scorch_03',
  'magic_01',
  'magic_02',
  'magic_03',
  'magic_05',
  'symbol_02',
  'shock_ring',
  'ice_crack',
  'ice_sparkle',
  'water_swirl',
];

const CELLS = new Map<string, number>([
  ...PACK_SPRITES.map((name, index) => [name, index] as const),
  ...PAINTED_SPRITES.map((name, index) => [name, ATLAS.firstPainted + index] as const),
]);

/** An unknown name gets the empty cell. */
export function atlasIndex(name: string): number {
  return CELLS.get(name) ?? ATLAS.emptyCell;
}

/** Cut crisp in the atlas, but its edge melts away: smoke that must not hide what it drifts over. */
const FEATHERED_SPRITE: SpriteName = 'smoke_02';

/** Drawn as round clouds with a shaded underside and a line. They do not break up: they shrink away. */
const PUFF_SPRITES: readonly SpriteName[] = ['smoke_05', 'smoke_07', 'smoke_08', 'smoke_09', 'smoke_10'];

/** Crisp, and with the line of a puff wherever they burn, so that fire and smoke are drawn by one hand. */
const FLAME_SPRITES: readonly SpriteName[] = [
  'flame_01',
  'flame_02',
  'flame_03',
  'flame_05',
  'flame_06',
  'fire_01',
  'fire_tongue',
];

/** How a cell is drawn. The shader reads it as the cell's fraction. */
export const CELL_KINDS = {
  crisp: 0,
  flame: 0.125,
  puff: 0.25,
  soft: 0.5,
  feathered: 0.75,
} as const;
/** By cell. */
export const KINDS_OF_CELLS = new Float32Array(ATLAS.columns * ATLAS.rows);
for (const name of SOFT_SPRITES) KINDS_OF_CELLS[atlasIndex(name)] = CELL_KINDS.soft;
for (const name of FLAME_SPRITES) KINDS_OF_CELLS[atlasIndex(name)] = CELL_KINDS.flame;
for (const name of PUFF_SPRITES) KINDS_OF_CELLS[atlasIndex(name)] = CELL_KINDS.puff;
KINDS_OF_CELLS[atlasIndex(FEATHERED_SPRITE)] = CELL_KINDS.feathered;
