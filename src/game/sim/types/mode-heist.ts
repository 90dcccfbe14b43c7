// The state, events and snapshot of the Creature Heist. Teams are 0 and 1; an egg is named by the team that owns it.
import type { Point } from './arena';
import type { Bit } from './bit';

type HeistPhase = 'kickoff' | 'play' | 'celebrate' | 'over';
export type EggPlace = 'vault' | 'carried' | 'dropped' | 'flying' | 'captured';
export type HeistRole = 'runner' | 'guardian' | 'breaker';

export interface HeistSettings {
  capsToWin?: number;
  /** Seconds of the first kickoff, and of the later ones. */
  kickoffFirst?: number;
  kickoff?: number;
}

export interface Vault extends Point {
  domeR: number;
  padR: number;
  /** The shield. */
  max: number;
  hp: number;
  broken: boolean;
  lastHitT: number;
}

export interface EggFlight {
  /** A pass, or a return home. */
  k: 'p' | 'r';
  fx: number;
  fy: number;
  tx: number;
  ty: number;
  /** Seconds flown, of `d`. */
  t: number;
  d: number;
  /** The receiver, or -1. */
  to: number;
}

export interface Egg extends Point {
  st: EggPlace;
  z: number;
  /** The carrier, or -1. */
  c: number;
  /** While dropped: seconds, return progress 0..1, contested, who is returning it. */
  dt: number;
  rp: number;
  ct: Bit;
  rb: number;
  fl: EggFlight | null;
}

export interface HeistJob extends Point {
  k: 'carry' | 'intercept' | 'return' | 'grab' | 'escort' | 'guard' | 'siege';
  lane: string | null;
  /** Within this radius of the goal the bot holds its ground; 0 for a job that runs all the way. */
  hr: number;
  /** The waypoint, and the match time it was chosen. */
  nav: Point | null;
  nt: number;
}

export interface HeistFighter {
  /** Team of the egg it carries, or -1. */
  cy: number;
  boostT: number;
  passCd: number;
  st: [captures: number, returns: number, carrierKnockOuts: number, vaultDamage: number];
  /** Vault hits towards the next unit of super charge. */
  vh: number;
  /** Fell while carrying. */
  cd: Bit;
  /** The whole length of its respawn wait; 0 while alive. */
  rm: number;
  role: HeistRole | null;
  lane: string | null;
  laneT: number;
  planT: number;
  job: HeistJob | null;
  aiT: number;
  passEvalT: number;
}

interface HeistCapture extends Point {
  team: number;
  t0: number;
  by: number;
}

export interface HeistState extends HeistSettings {
  capsToWin: number;
  kickFirst: number;
  kick: number;
  /** The phase and its seconds left. */
  ph: HeistPhase;
  pt: number;
  /** Length of this kickoff, whether it is the first, and the last number counted. */
  kl: number;
  fk: Bit;
  lastTick: number;
  /** Overtime: both vaults stand open and the next capture wins. */
  ot: boolean;
  /** The winning team while it celebrates. */
  pw: number | null;
  cap: HeistCapture | null;
  /** Vaults and eggs by team. */
  v: Vault[];
  e: Egg[];
  /** Match time at which each speed pad last boosted someone. */
  padT: number[];
  shrineT: number;
  shrineAt: number;
  /** By fighter index. */
  fs: HeistFighter[];
}

export interface HeistEventFields {
  hsKickoff: { first: Bit };
  hsTick: { n: number };
  hsGo: object;
  hsVaultHit: Point & { team: number; a: number; by: number };
  hsBreach: { team: number; by: number };
  hsReform: { team: number };
  /** `v`: taken from the vault; `c`: caught from a pass. */
  hsPickup: { team: number; idx: number; v: Bit; c: Bit };
  hsDrop: Point & { team: number };
  hsPass: { team: number; idx: number; to: number };
  hsPassDeny: { idx: number; why: 'cd' | 'range' };
  hsReturn: { team: number; by: number };
  hsHome: { team: number };
  /** Here `team` is the one that scores. */
  hsCapture: Point & { team: number; idx: number; win: Bit };
  hsOvertime: object;
  hsEnd: { w: number };
  hsSpeed: { idx: number; pad: number };
  hsHeal: { idx: number; n: number };
}

/** `place` is an index into `EGG_PLACES`. */
export type EggRow = [
  place: number,
  x: number,
  y: number,
  z: number,
  carrier: number,
  returnProgress: number,
  contested: Bit,
  secondsDropped: number,
];

export interface HeistDigest {
  ph: HeistPhase;
  pt: number;
  kl: number;
  fk: Bit;
  ot: Bit;
  /** Time left, scores, captures to win. */
  tl: number;
  sc: [number, number];
  cw: number;
  v: [shield: number, max: number, broken: Bit][];
  e: EggRow[];
  cap: [team: number, x: number, y: number, time: number, carrier: number] | null;
  pw: number | null;
  /** When the shrine last healed, and each pad last boosted. */
  sh: number;
  pads: number[];
  st: [captures: number, returns: number, carrierKnockOuts: number][];
}
