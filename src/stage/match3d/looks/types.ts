// The shapes of the look tables. Single numbers for colours are 24-bit sRGB; triples are linear or factors.

import type { LookId } from '../../../game/arenas/ids';

export type Triple = readonly [number, number, number];
export type MapTable<Row> = Readonly<Partial<Record<LookId, Row>>>;
/** By kind of obstacle, element, theme or texture. */
export type KindTable<Row> = Readonly<Record<string, Row | undefined>>;
export type AmbientKind = 'dust' | 'fireflies' | 'embers' | 'pollen';

export type TerrainStyle =
  'strata' | 'crystal' | 'mushroom' | 'thorn' | 'basalt' | 'ruin' | 'granite' | 'gifts';
export type FormationStyle = TerrainStyle | 'temple' | 'monolith' | 'hedge';

export interface ArenaLook {
  id: LookId;
  label: string;
  /** Texture set of the textured floor, and the world units one repeat of it covers. */
  floor: string;
  floorTile: number;
  floorTint: number;
  /** The dirt laid over worn places of the textured floor. */
  floor2: string;
  floor2Tint: number;
  dirtBias: number;
  wall: string;
  wallTile: number;
  wallTint: number;
  /** Fog and sky. */
  fog: number;
  sunColor: number;
  sunPower: number;
  /** Towards the sun, not normalised. */
  sunDir: Triple;
  hemiSky: number;
  hemiGround: number;
  hemiPower: number;
  water: Triple;
  accent: number;
  /** The storm outside the ring. */
  gasTint: number;
  ambient: AmbientKind;
  clutter: readonly string[];
}

export interface WallMaterial {
  tex: string;
  col: number;
  /** How far the texture is flattened toward its average colour. */
  flat: number;
  rough: number;
  emis: number;
  emisCol?: number;
}

export interface ColorGrade {
  sat: number;
  con: number;
  exposure: number;
  shadow: Triple;
  high: Triple;
  groundK: number;
  groundSat: number;
  wallK: number;
  /** Brightness reached at the top of walls. */
  wallTop: number;
  /** Factor on the bloom, 1 when absent. */
  bloomK?: number;
  /** Amount of the final tone curve, 0 when absent. */
  tone?: number;
}

/** Factors on the channels of the painted floor, where it is dark and where it is light. */
export interface FloorHue {
  dark: Triple;
  light: Triple;
  /** Smooth snow and ice: the sun's shadows are soft there, and the painted edges are drawn as sharp as the screen. */
  isSnow?: boolean;
}

export type StoneName = Exclude<TerrainStyle, 'thorn' | 'gifts'>;
export type OrnamentName =
  | 'bush'
  | 'tussock'
  | 'tree'
  | 'pine'
  | 'fir'
  | 'palm'
  | 'cactus'
  | 'deadTree'
  | 'mushrooms'
  | 'coral'
  | 'tuft'
  | 'flowers'
  | 'crystals'
  | 'spires'
  | 'column'
  | 'obelisk'
  | 'peak'
  | 'volcano'
  | 'pyramid'
  | 'portal'
  | 'lighthouse'
  | 'banner'
  | 'trilithon'
  | 'eggAltar'
  | 'brazier'
  | 'ribs'
  | 'throne'
  | 'beacon'
  | 'idol'
  | 'vault'
  | 'orrery'
  | 'colonnade';

/** The colours of what grows and stands in a place. Each list runs from dark to light. */
export interface Growth {
  leaves: Triple;
  /** Lies on the crowns of foliage. */
  snow?: number;
  bloom: number;
  /** Of crystals, mushroom caps, coral and whatever glows. */
  gem: readonly [number, number];
  rock: readonly [number, number];
  /** The small things on top of slabs. */
  sprigs: readonly OrnamentName[];
}

export interface SceneryLook extends Growth {
  /** Of the border's slabs. */
  stone: StoneName;
  tint?: number;
  /** The plateau beyond them, what stands on it, and what looks down on the arena from behind. */
  land: number;
  /** The land is one plane of snow, heaped against the wall. */
  snowfield?: true;
  skyline: readonly OrnamentName[];
  landmark?: OrnamentName;
}
