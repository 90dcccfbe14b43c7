// The state, events and snapshots of the two rules that bring the ground to life: living arena and map features.
import type { MapFeatureSet } from '../../arenas';
import type { Circle, Point } from './arena';
import type { Bit } from './bit';

/** Seconds and arena units. */
export interface LivingArenaSettings {
  burnT: number;
  burnDps: number;
  scorchT: number;
  puddleR: number;
  puddleT: number;
  puddleMax: number;
  puddleSlow: number;
  puddleCd: number;
  tmpBushR: number;
  tmpBushT: number;
  superFireR: number;
  nearPad: number;
  nearWindow: number;
}

export type LivingElement = 'fire' | 'water' | 'nature';

/** Growing (a temporary bush), burning, scorched. */
type BushPhase = 0 | 1 | 2;

export interface LivingBush {
  s: BushPhase;
  /** Match times at which the phase began and ends. */
  t0: number;
  t: number;
  /** Who lit it, or -1. */
  by?: number;
  tmp?: 1;
  /** When a burning temporary bush would have ended. */
  t1?: number;
}

interface Puddle extends Circle {
  t0: number;
  t: number;
}

/** A living shot as it was last seen, so that its end can touch the ground. */
export interface SeenShot extends Point {
  id: number;
  element: LivingElement;
  reach: number;
  vx: number;
  vy: number;
  owner: number;
}

export interface LivingArenaState extends LivingArenaSettings {
  /** By bush index; a bush without an entry is untouched. */
  bs: Record<number, LivingBush>;
  /** Oldest first. */
  pd: Puddle[];
  /** By fighter index: when it last made a puddle, and last stood near a living element. */
  pcd: Record<number, number>;
  near: Record<number, number>;
  seen: SeenShot[];
  /** Knock-outs, and those near a living element. */
  kills: number;
  tk: number;
}

export interface LivingArenaDigest {
  b: [
    bush: number,
    x: number,
    y: number,
    r: number,
    phase: BushPhase,
    left: number,
    age: number,
    temporary: Bit,
  ][];
  p: [x: number, y: number, r: number, age: number, left: number][];
  k: [kills: number, nearElement: number];
}

/** Open, warning, closed. */
type GatePhase = 0 | 1 | 2;

export interface MapFeaturesState {
  /** False on an arena without features; the lists are then empty. */
  on: boolean;
  F: {
    react: MapFeatureSet['react'] | null;
    sched: NonNullable<MapFeatureSet['sched']> | null;
    clouds: NonNullable<MapFeatureSet['clouds']> | null;
  };
  /** The reactive props; for each, the match times until which it cools down and glows. */
  pieces: Point[];
  cd: number[];
  lit: number[];
  /** `oi` is the index of the gate's obstacle. */
  gates: { id: string; oi: number; st: GatePhase }[];
  /** By fighter index. */
  boost: Record<number, { until: number }>;
  /** The reveal clouds, each on a prop, and the number of the last burst. */
  cl: { i: number; until: number }[];
  burst: number;
}

/** Times are tenths of a second left. */
export interface MapFeaturesDigest {
  g: GatePhase[];
  c: number[];
  l: number[];
  k: [prop: number, left: number][];
}

export interface TerrainEventFields {
  /** `i` is the bush; `n` marks a bush that regrew by itself. */
  la: Point & { k: 'ignite' | 'douse' | 'regrow' | 'puddle' | 'grow'; r?: number; i?: number; n?: 1 };
  /** `i` is the gate or the prop. */
  mf: Point & {
    k: 'gateWarn' | 'gateClose' | 'gateOpen' | 'launch' | 'light' | 'breeze' | 'burst';
    i: number;
    idx?: number;
    a?: number;
    r?: number;
    dur?: number;
  };
}
