// The ground a match is fought on. Scenes draw it and never change it.
import type { CompiledMap } from '../../arenas';
import type { MapId } from '../../arenas/ids';

export interface Point {
  x: number;
  y: number;
}

export interface Circle extends Point {
  r: number;
}

export type Polygon = Point[];

export interface Box extends Point {
  hw: number;
  hh: number;
}

export type ObstacleKind =
  'rock' | 'cactus' | 'crate' | 'log' | 'stump' | 'tree' | 'ruins' | 'wall' | 'pillar' | 'powercrate';

/** For a wall, `r` is the radius of the enclosing circle. */
export interface ArenaObstacle extends Circle {
  kind: ObstacleKind;
  /** Half sizes of a rectangle wall. */
  hw?: number;
  hh?: number;
  poly?: Polygon;
  /** Drawing angle. */
  rot?: number;
  hp?: number;
  maxHp?: number;
  /** A broken obstacle neither blocks nor takes damage. An open gate is a broken wall. */
  broken?: boolean;
  /** Breakable practice cover, how often it broke and the strength of its last break. */
  cover?: boolean;
  pinata?: boolean;
  breaks?: number;
  sur?: number;
  gate?: number;
  role?: string;
  rally?: boolean;
  /** Shards inside a power crate; 1 when absent. */
  cache?: number;
  /** The pacing objective this crate belongs to. */
  pobj?: number;
  rim?: true;
  /** Extra thickness of a polygon wall. */
  grow?: number;
  /** Drawing data of a compiled map. Not enumerable, so copies and checkpoints leave it out. */
  vis?: Polygon;
  /** The volley and the pass-through shot that last damaged this crate. */
  stompHit?: number;
  passHit?: number;
}

export interface ArenaBush extends Circle {
  noHide?: boolean;
  /** Living arena: grown by a super; and such a bush after its end. */
  tmp?: boolean;
  gone?: boolean;
}

/** A polygon when `poly` is set, else a wobbling ellipse. */
export interface ArenaWater extends Point {
  rx: number;
  ry: number;
  ang: number;
  poly?: Polygon;
}

export interface ArenaLayout {
  /** In a fixed order, only ever appended to during a match: shots and gates refer to indices. */
  obstacles: ArenaObstacle[];
  bushes: ArenaBush[];
  water: ArenaWater[];
  /** "duel", "bushfield" or a heist kind; absent for compiled maps and the random arena. */
  kind?: string;
  biome?: string;
  id?: string;
  baked?: CompiledMap['baked'];
  dressing?: CompiledMap['dressing'];
  features?: CompiledMap['features'];
  ponds?: CompiledMap['ponds'];
}

export interface NavRect {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

/** What collision and navigation need of a world. A `DuelState` and a `PredictionView` both are one. */
export interface World {
  W: number;
  H: number;
  seed: number;
  mapId: MapId | null;
  ring: { cx: number; cy: number; startR: number };
  arena: ArenaLayout;
  arenaKind?: string;
  /** Marks of a map compiled without edge overrides, and with the old bush placement. */
  me0?: 1;
  bp0?: 1;
  navRect?: NavRect;
  navLegacy?: boolean;
}

export interface PredictionView extends World {
  ring: { cx: number; cy: number; r: number; startR: number };
}
