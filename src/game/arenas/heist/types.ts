// The records of heist arenas: a definition gives side A, a built arena holds both sides.

import type { Circle, Point } from '../types';

export type HeistTeam = 'A' | 'B';
export type Rect = [x0: number, y0: number, x1: number, y1: number];

export interface HeistWall extends Circle {
  hw: number;
  hh: number;
  kind: 'wall';
  skinDrawn: true;
  heistRole: string;
  rect: Rect;
}

export interface HeistWallRect {
  rect: Rect;
  role: string;
  side: HeistTeam | 'C';
}

export interface HeistPillar extends Circle {
  role: string;
  kind: 'pillar';
  skinDrawn: true;
}

export interface HeistPad extends Circle {
  kind: 'speed';
  /** The way to the enemy vault, in (−π, π]. */
  dir: number;
}

interface HeistVault extends Point {
  team: HeistTeam;
  domeR: number;
  padR: number;
}

interface HeistDecorItem extends Point {
  side: HeistTeam;
}

interface HeistDecor {
  statues: (HeistDecorItem & { face: number })[];
  banners: HeistDecorItem[];
  braziers: HeistDecorItem[];
}

export interface HeistArena {
  /** Absent on the temple, like `baked`, `tint`, `navLattice`, `navStep` and `sym`. */
  id?: string;
  W: number;
  H: number;
  walls: HeistWall[];
  cells: HeistWall[];
  wallRects: HeistWallRect[];
  pillars: HeistPillar[];
  bushes: Circle[];
  pads: HeistPad[];
  shrine?: Circle;
  vaults: Record<HeistTeam, HeistVault>;
  spawns: Record<HeistTeam, Point[]>;
  guardPosts: Record<HeistTeam, Point[]>;
  lanes: Record<string, Point[]>;
  decor: HeistDecor;
  baked?: string;
  tint?: string;
  navLattice?: boolean;
  navStep?: number;
  sym?: string;
}

export interface HeistWallDef {
  r: Rect;
  role: string;
}

type HeistPillarDef = Circle & { role: string };
export type HeistPadDef = Circle & { kind: 'speed'; dir?: number };

export interface HeistDef {
  id: string;
  name: string;
  W: number;
  H: number;
  /** "rot" is a half turn about the centre; anything else mirrors left to right. */
  sym?: string;
  tint?: string;
  art?: string;
  biome?: string;
  seed?: number;
  walls: HeistWallDef[];
  wallsCenter?: HeistWallDef[];
  pillars?: HeistPillarDef[];
  pillarsCenter?: HeistPillarDef[];
  bushes?: Circle[];
  bushesCenter?: Circle[];
  pads?: HeistPadDef[];
  padsCenter?: HeistPadDef[];
  vault: Omit<HeistVault, 'team'>;
  spawns: Point[];
  guard: Point[];
  /** Side A's half of each lane, from its vault towards the centre. */
  lanes: Record<string, Point[]>;
  shrine?: Circle;
  navLattice?: boolean;
  navStep?: number;
  enabled?: boolean;
}
