// The rounded picture of a match that viewers and guests get. The short names are the ones sent to peers.

import type { MapId } from '../../arenas/ids';
import type { SpeciesId } from '../../rules/creatures';
import type { SentStatus } from '../../rules/data/statuses';
import type { Point } from './arena';
import type { Bit } from './bit';
import type { ConeEffect, ZoneMode } from './effects';
import type { DuelEvent } from './events';
import type { AttackPhase, DamageKind } from './fighter';
import type { TeamKey } from './input';
import type { MinionRow } from './minions';
import type { FighterRowModeFields, SnapshotModeFields } from './modes';
import type { ZoneExtras } from './second';
import type { Statuses } from './statuses';

/** "ns" is a boosted next shot. */
export type StatusBits = Record<SentStatus | 'ns', Bit>;

export interface FighterRow extends Point, FighterRowModeFields {
  idx: number;
  sp: SpeciesId;
  type: string;
  r: number;
  max: number;
  shield: number;
  buff: number;
  name: string;
  vx: number;
  vy: number;
  aim: number;
  hp: number;
  /** Power score. */
  pw: number;
  ammo: number;
  /** Super charge and what a super needs. */
  sc: number;
  smax: number;
  /** Seconds left: special cooldown, dash cooldown, super wind-up, respawn wait. */
  scd: number;
  dcd: number;
  swu: number;
  rt: number;
  /** Dashing, super ready, super active, alive, hit flash, bot, hidden, eliminated, revive shield. */
  dsh: Bit;
  sr: Bit;
  sa: Bit;
  alive: Bit;
  hf: Bit;
  bot: Bit;
  hd: Bit;
  el: Bit;
  rvs: Bit;
  st: StatusBits;
  /** Placement, bush index, team, level. */
  pl: number;
  bi: number;
  tm: TeamKey;
  lv: number;
  stage: number;
  /** Shards held. */
  sh: number;
  /** The phased attack in progress: shape, phase and progress of the phase. */
  atk: { sh: string; ph: AttackPhase; u: number } | null;
  /** Damage dealt and taken, biggest hit, lowest health, knock-outs. */
  dd: number;
  dtk: number;
  mh: number;
  mnhp: number;
  ko: number;
  /** Kind of the last hit taken and of its last finishing blow. */
  lhk: DamageKind | '';
  fbk: DamageKind | '';
  /** Clip size, surge stacks, prismatic, overdrive: only where they apply. */
  am?: number;
  cur?: number;
  pz?: 1;
  pzo?: Bit;
}

export interface ProjectileRow extends Point {
  id: number;
  vx: number;
  vy: number;
  type: string;
  r: number;
  shape: string;
  /** Owner, wave, linked, chained. */
  o: number;
  w: Bit;
  /** Its reach against fighters, where that is beyond `r`. */
  hitR?: number;
  lk?: 1;
  ch?: 1;
}

export interface ZoneRow extends Point {
  k: 'zone';
  md: ZoneMode;
  o: number;
  t: number;
  mt: number;
  r: number;
  ty: string;
  /** Delay still to run, and the whole delay. */
  dl: number;
  dt: number;
  dps?: number;
  status?: Statuses;
  ex?: ZoneExtras;
  x2?: number;
  y2?: number;
  w?: number;
}

interface LinkRow {
  k: 'link';
  o: number;
  b: number;
  md: string;
  t: number;
  mt: number;
  len: number;
}

interface PrismFieldRow extends Point {
  k: 'prismfield';
  o: number;
  t: number;
  mt: number;
  r: number;
  ty: string;
}

interface ConeRow {
  k: ConeEffect['kind'];
  o: number;
  t: number;
  len: number;
  /** Half angle. */
  ha: number;
}

export type EffectRow = ZoneRow | LinkRow | PrismFieldRow | ConeRow | MinionRow;

export interface PacingDigest {
  /** The crate's health is -1 while it is only announced. */
  o: [x: number, y: number, phase: number, crateHp: number, maxHp: number, k: number][];
  q: Record<number, number>;
}

export interface DuelSnapshot extends SnapshotModeFields {
  tick: number;
  t: number;
  seed: number;
  f: FighterRow[];
  p: ProjectileRow[];
  fx: EffectRow[];
  ring: { r: number };
  w: number;
  h: number;
  /** Fighters alive. */
  na: number;
  over: Bit;
  winner: number | null;
  winningTeam: TeamKey;
  mapId: MapId | null;
  duos: Bit;
  /** Arena kind. */
  ak?: string;
  me0?: 1;
  bp0?: 1;
  ca0?: 1;
  teamsLeft?: number;
  ev: DuelEvent[];
  elemZones?: string[];
  shards?: [id: number, x: number, y: number][];
  /** Health of each power crate in obstacle order, 0 when broken. */
  crates?: number[];
  rally?: [x: number, y: number, hp: number] | null;
  pace?: PacingDigest;
  /** Health of each wall that is no rectangle: 0 when broken or open, null when it stands and has none. */
  walls?: (number | null)[];
}
