// The kinds and themes of procedural props, and which of them stand for a map or a model. Light: no recipes here.

import type { LookId } from '../../../game/arenas/ids';
import { own } from '../../../game/core/own';
import { keysOf } from '../../../game/core/records';

/** The order of both lists goes into every seed: add at the end only. */
export const PROC_KIND_ORDER = [
  'boulder',
  'rockCluster',
  'crystal',
  'shards',
  'tree',
  'bush',
  'mushroom',
  'ruinArch',
  'ruinColumn',
  'ruinWall',
  'thornLogs',
  'log',
  'stump',
  'coral',
  'cactus',
  'agave',
  'spire',
  'thicket',
] as const;
export const PROP_THEMES = [
  'meadow',
  'frost',
  'ember',
  'hollow',
  'desert',
  'bramble',
  'ruin',
  'void',
  'storm',
  'reef',
  'jungle',
  'canyon',
  'oasis',
  'santa',
  'autumn',
  'cinder',
] as const;

/**
 * Derived from the list, so a kind added there joins the type by itself, and a form in the table
 * below that names an unlisted kind fails to compile.
 */
export type PropKind = (typeof PROC_KIND_ORDER)[number];
export type PropTheme = (typeof PROP_THEMES)[number];

export interface PropForm {
  kind: PropKind;
  theme: PropTheme;
}

/**
 * Several ids may share one form: ruin_pillar_round and ruin_pillar_square both give a ruinColumn
 * in the ruin theme. The keys are plain strings, so the compiler does not notice a misspelt id; it
 * ends in the fallback of propKindOf.
 */
const PROP_IDS: Record<string, PropForm> = {
  crystal: { kind: 'crystal', theme: 'meadow' },
  rock: { kind: 'boulder', theme: 'meadow' },
  bush: { kind: 'bush', theme: 'meadow' },
  tree: { kind: 'tree', theme: 'meadow' },
  log: { kind: 'log', theme: 'meadow' },
  stump: { kind: 'stump', theme: 'meadow' },
  void_spire: { kind: 'spire', theme: 'void' },
  void_crystal_cluster: { kind: 'crystal', theme: 'void' },
  void_rock: { kind: 'boulder', theme: 'void' },
  void_bush: { kind: 'bush', theme: 'void' },
  molten_rock: { kind: 'boulder', theme: 'ember' },
  molten_rock_cluster: { kind: 'rockCluster', theme: 'ember' },
  molten_bush: { kind: 'bush', theme: 'ember' },
  molten_shard: { kind: 'shards', theme: 'ember' },
  frost_rock: { kind: 'boulder', theme: 'frost' },
  frost_rock_cluster: { kind: 'rockCluster', theme: 'frost' },
  frost_shards: { kind: 'shards', theme: 'frost' },
  reef_coral: { kind: 'coral', theme: 'reef' },
  reef_rock: { kind: 'boulder', theme: 'reef' },
  storm_rock: { kind: 'boulder', theme: 'storm' },
  storm_shards: { kind: 'shards', theme: 'storm' },
  ruin_pillar_round: { kind: 'ruinColumn', theme: 'ruin' },
  ruin_pillar_square: { kind: 'ruinColumn', theme: 'ruin' },
  ruin_corner_heavy: { kind: 'ruinArch', theme: 'ruin' },
  ruin_wall_low: { kind: 'ruinWall', theme: 'ruin' },
  cactus_saguaro: { kind: 'cactus', theme: 'desert' },
  cactus_cluster: { kind: 'cactus', theme: 'desert' },
  cactus_branching: { kind: 'cactus', theme: 'desert' },
  rock_desert: { kind: 'boulder', theme: 'desert' },
};

/**
 * Keys are not checked against LookId: a misspelt map compiles and gets the default theme. The
 * oasis and santa maps take desert and frost here; the themes that bear their names are reached
 * through the thicket table.
 */
const MAP_THEMES: Record<string, PropTheme> = {
  canyons: 'desert',
  mirror: 'frost',
  hollow: 'hollow',
  bramble: 'bramble',
  rubble: 'ember',
  coliseum: 'ruin',
  passes: 'meadow',
  commons: 'meadow',
  oasis: 'desert',
  santa: 'frost',
  'heist-temple': 'ruin',
  'heist-ring': 'storm',
  'heist-garden': 'jungle',
};

/** Where a bush in the map's own theme would vanish against the ground. */
const THICKET_THEMES: Record<string, PropTheme> = {
  canyons: 'canyon',
  rubble: 'cinder',
  commons: 'autumn',
  oasis: 'oasis',
  santa: 'santa',
};

export function mapTheme(mapId: LookId): PropTheme {
  return own(MAP_THEMES, mapId) ?? 'meadow';
}

/**
 * Looks for an override first, then falls back to the map's own theme. For canyons this gives
 * canyon where mapTheme gives desert; bramble has no override and stays bramble; a map in neither
 * table ends at meadow.
 */
export function thicketTheme(mapId: LookId): PropTheme {
  return own(THICKET_THEMES, mapId) ?? mapTheme(mapId);
}

/** What stands in for a prop model. */
export function propKindOf(id: string): PropForm {
  // An unknown id gets the same form as rock, a meadow boulder, so a caller cannot tell from the
  // result that the id was missing.
  return own(PROP_IDS, id) ?? { kind: 'boulder', theme: 'meadow' };
}

/**
 * Covers the ids in the table only, while propKindOf answers for others too.
 */
export function propIds(): string[] {
  return keysOf(PROP_IDS);
}
