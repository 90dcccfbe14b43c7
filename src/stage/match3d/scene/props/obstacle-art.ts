// Which picture, procedural prop or model stands for an obstacle, by mode and place.
import { clamp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import type { ArenaObstacle, DuelState } from '../../../../game/sim';
import { type KindTable, obstacleSpritePath, type SceneryLook, themeLook } from '../../looks';
import type { ModePropsKind } from '../../scenery/mode-kinds';
import { positionHash } from './fitting';

/**
 * Only the arena width and the list of elements are read, so a plain object with these two fields
 * is enough.
 */
type Zones = Pick<DuelState, 'W' | 'elemZones'>;
type Mode = ModePropsKind | undefined;

export interface ProcKind {
  kind: string;
  theme: string;
}

/**
 * This set is the gate for `obstacleSprite` and `obstacleProcKind`: a kind outside it, such as
 * `pillar`, gets undefined from both.
 */
export const PROP_KINDS: ReadonlySet<string> = new Set([
  'tree',
  'stump',
  'crate',
  'rock',
  'cactus',
  'log',
  'ruins',
]);
/**
 * The element war divides the width into this many equal strips, and `elementAt` turns an x into
 * an index from 0 to 4.
 */
export const ZONE_COUNT = 5;

const ROCK_SPRITES = [
  'rock_small_a',
  'rock_small_b',
  'rock_small_c',
  'rock_small_d',
  'rock_small_e',
  'rock_medium_a',
  'rock_medium_b',
  'rock_medium_c',
  'rock_medium_d',
  'rock_medium_e',
  'rock_large_a',
  'rock_cluster_a',
  'rock_cluster_b',
  'rock_cluster_c',
  'rock_ridge_a',
  'rock_ridge_b',
  'rock_ridge_c',
  'rock_broken_a',
];
const CRATE_SPRITES = ['crate_standard', 'crate_reinforced', 'crate_broken', 'crate_banded'];
const RUIN_SPRITES = [
  'pillar_round',
  'pillar_square',
  'ruin_corner_intact',
  'ruin_corner_cracked',
  'ruin_corner_heavy',
  'wall_stone_low',
];
/**
 * Kinds that come in several pictures. The key also serves as the folder name in `setSpritePath`,
 * so the two have to match.
 */
const SPRITE_SETS: KindTable<readonly string[]> = {
  rock: ROCK_SPRITES,
  crate: CRATE_SPRITES,
  ruins: RUIN_SPRITES,
};

/**
 * A kind without an entry under its element falls back to its ordinary picture. Nature leaves out
 * `rock`, so rocks there still vary through `SPRITE_SETS`, and no element has a `crate`, so crates
 * look the same in every zone.
 */
const ELEMENT_OBSTACLE_SPRITES: KindTable<KindTable<string>> = {
  fire: {
    rock: 'molten_rock',
    tree: 'molten_stump',
    stump: 'molten_stump',
    cactus: 'molten_shard',
    log: 'molten_rock_cluster',
    ruins: 'molten_rock_cluster',
  },
  water: {
    rock: 'reef_rock',
    tree: 'reef_coral',
    stump: 'reef_rock',
    cactus: 'reef_coral',
    log: 'reef_rock',
    ruins: 'reef_rock',
  },
  storm: {
    rock: 'storm_rock',
    tree: 'storm_shards',
    stump: 'storm_rock',
    cactus: 'storm_shards',
    log: 'storm_rock',
    ruins: 'storm_rock',
  },
  nature: { cactus: 'stump', ruins: 'log' },
  ice: {
    rock: 'frost_rock',
    tree: 'frost_shrub',
    stump: 'frost_rock',
    cactus: 'frost_shards',
    log: 'frost_rock_cluster',
    ruins: 'frost_rock_cluster',
  },
};

/**
 * Unlike the element tables, this one also replaces crates, so no kind in `PROP_KINDS` keeps its
 * ordinary picture in the mutation.
 */
const VOID_OBSTACLE_SPRITES: KindTable<string> = {
  rock: 'void_rock',
  tree: 'void_spire',
  stump: 'void_crystal_cluster',
  cactus: 'void_spire',
  log: 'void_rock',
  ruins: 'void_crystal_cluster',
  crate: 'crystal',
};

const ELEMENT_THEMES: KindTable<string> = {
  fire: 'ember',
  water: 'reef',
  storm: 'storm',
  nature: 'meadow',
  ice: 'frost',
};

/** A theme without an entry keeps the obstacle's own kind; a rock is always a boulder. */
const PROC_KIND_BY_THEME: KindTable<KindTable<string>> = {
  tree: { ember: 'thornLogs', desert: 'cactus', void: 'spire', storm: 'spire', reef: 'coral' },
  stump: { ember: 'boulder', desert: 'agave', void: 'crystal', storm: 'boulder', reef: 'boulder' },
  log: { ember: 'thornLogs', void: 'shards', storm: 'shards', reef: 'boulder' },
  cactus: {
    meadow: 'bush',
    frost: 'shards',
    ember: 'shards',
    reef: 'coral',
    storm: 'shards',
    void: 'spire',
    hollow: 'mushroom',
    bramble: 'bush',
    ruin: 'agave',
    jungle: 'bush',
  },
};

const GREEN_THEMES: ReadonlySet<string> = new Set(['meadow', 'jungle', 'hollow', 'bramble']);

/**
 * Keyed by the names in `RUIN_SPRITES`. The three corner pictures share one key, so they differ as
 * sprites but not here.
 */
const RUIN_PROP_KEYS: KindTable<string> = {
  pillar_round: 'ruin_pillar_round',
  pillar_square: 'ruin_pillar_square',
  ruin_corner_intact: 'ruin_corner_heavy',
  ruin_corner_cracked: 'ruin_corner_heavy',
  ruin_corner_heavy: 'ruin_corner_heavy',
  wall_stone_low: 'ruin_wall_low',
};

export function setSpritePath(set: string, name: string): string {
  return `/assets/terrain/_staging/obstacles/${set}/${name}.webp`;
}

/**
 * A themed picture wins over a set, and a set wins over the single picture named after the kind. A
 * duel's tree has neither theme nor set and so becomes plain `tree`.
 */
export function obstacleSprite(mode: Mode, obstacle: ArenaObstacle, zones: Zones): string | undefined {
  const { kind } = obstacle;
  if (!PROP_KINDS.has(kind)) return undefined;
  const themed =
    mode === 'mutation'
      ? VOID_OBSTACLE_SPRITES
      : own(ELEMENT_OBSTACLE_SPRITES, elementAt(mode, zones, obstacle.x));
  const set = SPRITE_SETS[kind];
  if (themed?.[kind] || !set) return obstacleSpritePath(themed?.[kind] ?? kind);
  // Choosing by the obstacle's hash instead of a random draw gives equal hashes the same picture
  // on each call. The remainder keeps the index inside the set: among four crates, a hash of 6
  // picks index 2, `crate_broken`.
  return setSpritePath(kind, set[positionHash(obstacle) % set.length]);
}

/**
 * The mutation ignores both zone and map. In the other modes the map's theme is used whenever no
 * element applies at this x.
 */
export function dressingTheme(mode: Mode, zones: Zones, x: number, mapTheme: string): string {
  return mode === 'mutation' ? 'void' : (own(ELEMENT_THEMES, elementAt(mode, zones, x)) ?? mapTheme);
}

/** In the element war and the mutation, what grows and blocks follows the zone rather than the map. */
export function zoneLook(mode: Mode, zones: Zones, x: number): SceneryLook | undefined {
  return themeLook(dressingTheme(mode, zones, x, ''));
}

/**
 * Expects the path that `obstacleSprite` returned for the same obstacle, because the picture's
 * name decides between boulder and cluster, or between column, wall and arch. Crates return
 * undefined although they do have a picture.
 */
export function obstacleProcKind(
  mode: Mode,
  { kind, x }: ArenaObstacle,
  zones: Zones,
  sprite: string,
  mapTheme: string,
): ProcKind | undefined {
  if (!PROP_KINDS.has(kind) || kind === 'crate') return undefined;
  const theme = dressingTheme(mode, zones, x, mapTheme);
  const name = spriteName(sprite);
  if (kind === 'ruins') return ruinProcKind(mode, name, theme);
  // Only the `rock_cluster_*` pictures of the set contain `cluster`; the themed rock pictures do
  // not, so rocks in fire, water, storm, ice or the mutation become single boulders.
  if (kind === 'rock') return { kind: name.includes('cluster') ? 'rockCluster' : 'boulder', theme };
  // A log in the fire zone has theme `ember` and becomes `thornLogs`; a tree in `meadow` has no
  // entry and stays `tree`.
  return { kind: PROC_KIND_BY_THEME[kind]?.[theme] ?? kind, theme };
}

/**
 * The folder is checked before the name, so the themed pictures that stand in for ruins, which do
 * not lie in a `ruins` folder, give undefined.
 */
export function ruinPropKey(sprite: string): string | undefined {
  return sprite.split('/').at(-2) === 'ruins' ? RUIN_PROP_KEYS[spriteName(sprite)] : undefined;
}

/**
 * The two modes have to be handled before the name is looked at: their ruins use pictures such as
 * `molten_rock_cluster`, which match neither prefix and would end up as arches.
 */
function ruinProcKind(mode: Mode, name: string, zoneTheme: string): ProcKind {
  if (mode === 'elementwar') return { kind: 'rockCluster', theme: zoneTheme };
  if (mode === 'mutation') return { kind: 'crystal', theme: zoneTheme };
  // Ruins on green themes take the `ruin` theme, while others such as `desert` keep their own.
  const theme = GREEN_THEMES.has(zoneTheme) ? 'ruin' : zoneTheme;
  if (name.startsWith('pillar')) return { kind: 'ruinColumn', theme };
  return { kind: name.startsWith('wall') ? 'ruinWall' : 'ruinArch', theme };
}

/**
 * With a width of 1000, x = 500 gives floor(2.5) = 2, the third strip. At x = 1000 the quotient is
 * 5, one past the end, and the clamp brings it back to 4. Outside the element war, or without a
 * zone list, the result is undefined.
 */
function elementAt(mode: Mode, { W, elemZones }: Zones, x: number): string | undefined {
  return mode === 'elementwar'
    ? elemZones?.[clamp(Math.floor((ZONE_COUNT * x) / W), 0, ZONE_COUNT - 1)]
    : undefined;
}

/**
 * A path without a slash works too: `lastIndexOf` gives -1, so the slice starts at 0.
 */
function spriteName(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1).replace(/\.webp$/, '');
}
