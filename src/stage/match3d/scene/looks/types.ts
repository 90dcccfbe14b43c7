// The shapes of the look tables. Single numbers for colours are 24-bit sRGB; triples are linear or factors.
import type { BaseLookId } from './base-looks';

export type Triple = readonly [number, number, number];
export type MapTable<Row> = Readonly<Record<string, Row | undefined>>;
export type AmbientKind = 'dust' | 'fireflies' | 'embers' | 'pollen';

export type TerrainStyle =
  'strata' | 'crystal' | 'mushroom' | 'thorn' | 'basalt' | 'ruin' | 'granite' | 'gifts';
export type FormationStyle = TerrainStyle | 'temple' | 'monolith' | 'hedge';

export interface ArenaLook {
  id: string;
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
  bushSprites: readonly string[];
}

export interface PlateArena {
  id: string;
  label: string;
  base: BaseLookId;
  /** Style of its round covers and walls. */
  form?: TerrainStyle;
  formTint?: number;
  /** Size factor of the outline around each round cover. */
  scale?: number;
  /** Finest level of detail that its formations get. */
  lodMin?: number;
  /** It has a ground plate of its own. */
  plate: boolean;
  grade: Triple;
  /** Colour of the centre ring; no ring without. */
  ring?: number;
  biome?: Partial<Pick<ArenaLook, 'fog' | 'floorTint' | 'floor2Tint' | 'bushSprites'>>;
  frame?: { mist: number; tint: number };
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

export interface RimLook {
  kind: 'stone' | 'ice' | 'hedge' | 'lava' | 'crystal' | 'fence';
  /** Height and width of the barrier band at the edge; the cliffs rise just beyond it. */
  bh: number;
  bw: number;
  cliff: number;
  /** Depth of the chasm beyond the edge nearest the camera. */
  drop: number;
  mist: number;
  mistK: number;
  glow?: number;
  props: readonly string[];
  dense: number;
  /** Finer terraces and ridged crests. */
  detail?: boolean;
}
