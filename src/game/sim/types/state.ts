// The whole world of one match. It is plain data: a JSON copy steps on exactly like the original.
import type { RngState } from '../../core/rng';
import type { Point, World } from './arena';
import type { DuelEffect } from './effects';
import type { DuelEvent } from './events';
import type { Fighter } from './fighter';
import type { RingOptions, TeamKey } from './input';
import type { Minion } from './minions';
import type { RuleConfigs } from './modes';
import type { Projectile } from './projectile';

export interface Ring extends RingOptions {
  cx: number;
  cy: number;
  r: number;
  startR: number;
  /** Gas damage per second. */
  dmg: number;
}

export interface DuelShard extends Point {
  id: number;
  vx: number;
  vy: number;
}

export interface PacingObjective {
  k: number;
  /** Match times at which it is announced and appears. */
  tele: number;
  spawn: number;
  drop: number;
  hp: number;
  /** Waiting, announced, spawned, cancelled. */
  phase: 0 | 1 | 2 | 3;
  x: number | null;
  y: number | null;
}

export interface PacingState {
  /** The fighters kept in the action: the humans, or fighter 0 among bots. */
  focus: number[];
  /** Seconds without action, by focus index. */
  quiet: Record<number, number>;
  objs: PacingObjective[];
  hoods: number[] | null;
}

export interface PositionRecord {
  t: number;
  pos: Point[];
}

export interface DuelState extends World {
  version: number;
  t: number;
  tick: number;
  /** Number of fighters at creation; rules may append more. */
  n: number;
  over: boolean;
  /** -1 for a draw, null while the match runs. */
  winner: number | null;
  teamMode: boolean;
  winningTeam: TeamKey | null;
  duos: boolean;
  rng: RngState;
  /** Never reordered or shortened: the index is the fighter's identity. */
  fighters: Fighter[];
  projectiles: Projectile[];
  effects: DuelEffect[];
  nextPid: number;
  /** For each orbiting volley in flight: the time of its last hit, by fighter index. */
  hitLogs: Record<number, Record<number, number>>;
  ring: Ring;
  elemWarMode: boolean;
  elemZones: string[] | null;
  /** What happened in the last step. A new list every step; the final one stays. */
  events: DuelEvent[];
  /** Newest last. Records are reused: copy what you keep. */
  posHistory: PositionRecord[];
  shardsOn: boolean;
  shards: DuelShard[];
  nextShardId: number;
  rallySpawned: boolean;
  funPacing: boolean;
  pacing: PacingState | null;
  rules: Partial<RuleConfigs> | null;
  /** Root lines, thorn mines and spores leave crates alone. */
  ca0?: 1;
  /** Attack identity, star attacks, attack fixes, second-generation supers. */
  funAtk: boolean;
  starAtk: boolean;
  atkFix: boolean;
  sr2: boolean;
  minions: Minion[];
  nextMinionId: number;
  nextFxId: number;
}
