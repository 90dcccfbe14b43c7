// The records of showdown arenas: layouts as they are authored (2880 × 1600), and compiled maps (scaled).

export interface Point {
  x: number;
  y: number;
}

export interface Circle extends Point {
  r: number;
}

/** A closed outline; the first point is not repeated and either winding may occur. */
export type Polygon = Point[];

export interface LayoutWall extends Circle {
  kind: 'wall';
  hp: number;
  maxHp: number;
  poly: Polygon;
}

export interface WaterBody extends Point {
  rx: number;
  ry: number;
  ang: number;
  poly?: Polygon;
}

export interface DressingProp extends Point {
  /** Texture variant: 0, 1 or 2. */
  k: number;
  /** Size factor. */
  s: number;
  rot: number;
}

export interface MapDressing {
  kind: 'none' | 'ember' | 'spore' | 'seed';
  glow: string;
  /** Number of bush cover variants. */
  cover: number;
  gates: number;
  props: DressingProp[];
  react: DressingProp[];
}

export interface GateDef {
  id: string;
  poly: Polygon;
}

export type GateSchedule =
  | { mode: 'alternate'; groups: string[][]; period: number; warn: number; grace: number }
  | { mode: 'rotate'; order: string[]; period: number; closed: number; warn: number; grace: number };

interface RevealClouds {
  every: number;
  dur: number;
  r: number;
  count: number;
}

export interface MapFeatureSet {
  gates: GateDef[];
  sched?: GateSchedule;
  react: 'brazier' | 'bounce' | 'breeze';
  clouds?: RevealClouds;
}

export interface MapLayout {
  walls: LayoutWall[];
  water: WaterBody[];
  bushes: Circle[];
  spawns: Point[];
  ponds?: Polygon[];
  dressing?: MapDressing;
  features?: MapFeatureSet;
  baked: true;
}

export type BorderStyle = 'cliff' | 'molten' | 'frost' | 'root' | 'stone';

export interface MapDef {
  id: string;
  name: string;
  border: BorderStyle;
  tags?: string[];
  art?: string;
  enabled?: boolean;
  walls: (Circle & { poly: Polygon })[];
  water: Omit<WaterBody, 'ang'>[];
  bushes: Circle[];
  spawns: Point[];
  ponds?: Polygon[];
  dressing?: MapDressing;
  features?: MapFeatureSet;
  edge?: { tint: string };
}

export interface CompiledWall extends Circle {
  kind: 'wall';
  poly: Polygon;
  /** Rim walls have no hit points. */
  hp?: number;
  maxHp?: number;
  /** Extra collision margin of a scaled outline. */
  grow?: number;
  rim?: true;
  /** The outline for drawing. Not enumerable: carry it over with `holdVisibleOutline`. */
  vis?: Polygon;
}

/** Shared by every caller: read it, never change it. */
export interface CompiledMap {
  id: string;
  W: number;
  H: number;
  obstacles: CompiledWall[];
  bushes: Circle[];
  water: WaterBody[];
  spawns: Point[];
  ponds: Polygon[];
  dressing?: MapDressing;
  features?: MapFeatureSet;
  baked: true;
}

export interface CompileOptions {
  noEdges?: boolean;
  legacyBush?: boolean;
}

export interface SpawnPoint extends Point {
  facing: number;
  /** Only on neighbourhood spawns. */
  hood?: number;
}

export type PointTest = (x: number, y: number) => boolean;

export interface SpawnOptions {
  seed?: number | string;
  /** "versus", "duos" or "trios"; anything else is free-for-all. */
  mode?: string;
  count?: number;
  neighbourhoods?: boolean;
  isClear?: PointTest;
}

export interface BoundaryBounds {
  loX: number;
  hiX: number;
  loY: number;
  hiY: number;
}

export interface PoolEntry {
  id: string;
  name: string;
  legacy: boolean;
  w: number;
}

/** A point as fractions of the field's width and height. */
export type FieldFraction = readonly [x: number, y: number];

export interface WallOverride {
  /** Index of the wall, those made from solid water counted after the layout's own. */
  i: number;
  /** Vertex mean of the outline this override was made for. */
  c: FieldFraction;
  poly: readonly FieldFraction[];
  vis: readonly FieldFraction[];
}

interface MapEdges {
  walls: readonly WallOverride[];
  rim: readonly (readonly FieldFraction[])[];
}

export type EdgeTable = Readonly<Record<string, MapEdges>>;
