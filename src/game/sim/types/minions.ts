// The helpers that a super summons: their state, their rows in a snapshot and their events.
import type { Circle, Point } from './arena';
import type { ZoneOptions } from './effects';
import type { Statuses } from './statuses';

export type MinionKind = 'cub' | 'crow' | 'ghost' | 'herd' | 'post' | 'turret' | 'totem' | 'shroom';

export type MinionBehavior = 'chase' | 'mirror' | 'static' | 'lane' | 'guard';

/** What a standing minion does while a foe is in range; `heal` runs all the time. */
export interface MinionPulse {
  range?: number;
  every?: number;
  dmg?: number;
  status?: Statuses;
  zone?: ZoneOptions;
  heal?: { r: number; frac: number };
}

/** A chaser's own way of weaving in. */
export interface ChaseStyle {
  phase: number;
  side: 1 | -1;
  frequency: number;
  width: number;
}

export interface Minion extends Circle {
  id: number;
  o: number;
  kind: MinionKind;
  ai: MinionBehavior;
  /** Heading. */
  a: number;
  /** The element shown, and the one that obstacles see. */
  ty: string;
  type: string;
  vt?: string;
  hp: number;
  max: number;
  t: number;
  maxT: number;
  spd: number;
  turn: number;
  dmg: number;
  every: number;
  cd: number;
  /** Strikes made. */
  n: number;
  flash: number;
  /** The fighters a lane runner has struck. */
  hit: number[];
  /** The time of the owner's shot that a mirror copied last. */
  seen: number;
  /** Counts against the caps of walls. */
  wall?: boolean;
  /** False: bodies pass through. */
  solid?: boolean;
  /** Stops its owner and allies too. */
  blocks?: boolean;
  reflect?: boolean;
  /** Nobody inside this circle can shoot it. */
  cage?: Circle;
  status?: Statuses;
  statusEvery?: { n: number; status: Statuses };
  /** Vanishes after its first strike; when no foe is in sight. */
  once?: boolean;
  vanishNoTarget?: boolean;
  /** A mirror's share of the owner's damage, and its place beside the owner. */
  atk?: number;
  off?: { fwd: number; side: number };
  pulse?: MinionPulse;
  /** A guard attacks foes within `atkR` of its owner and stays within `guardR`. */
  atkR?: number;
  guardR?: number;
  style?: ChaseStyle;
  /** A chaser in contact with its target. */
  still?: boolean;
  /** A lane runner that has struck every foe. */
  spent?: boolean;
}

export interface MinionRow extends Point {
  k: 'mn';
  id: number;
  o: number;
  kd: MinionKind;
  a: number;
  hp: number;
  mh: number;
  t: number;
  r: number;
  ty: string;
  ai: MinionBehavior;
  /** Hit flash. */
  f: 0 | 1;
}

export type MinionChange = 'spawn' | 'evict' | 'die' | 'expire';

export interface SecondEventFields {
  minion: Point & { k: MinionChange; id: number; kd: MinionKind; o: number };
  mnhit: Point & { id: number; dmg: number };
}
