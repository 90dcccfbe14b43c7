// What the second-generation supers add to zones, shots and fighters.
import type { Statuses } from './statuses';

export type SecondZoneMode = 'field2' | 'fence' | 'beam' | 'mine' | 'mark' | 'portal';
export type FallLook = 'rock' | 'star' | 'hail' | 'meteor' | 'ember' | 'quill';

/** Hints for the picture of a zone; they travel to guests unchanged. */
export interface ZoneExtras {
  /** Heading, length and width of a lane. */
  la?: number;
  ll?: number;
  lw?: number;
  /** It pushes, swirls, pulls, helps allies, drifts. */
  pu?: 1;
  sw?: 1;
  pl?: 1;
  al?: 1;
  mv?: 1;
  /** Time scale, and the radius it grows to. */
  ts?: number;
  gr?: number;
  /** Heading, length and width of a beam; there from its first active step on. */
  ba?: number;
  bl?: number;
  bw?: number;
  /** A sky marker: what falls, and its place in the pattern. */
  sk?: 1;
  fl?: FallLook;
  i?: number;
  mk?: 'thrown' | 'return';
  /** Seconds a mine is shown flying to its place. */
  lob?: number;
  rift?: 1;
  smoke?: 1;
  tail?: 1;
  well?: 1;
  spit?: 1;
  ign?: 1;
}

export interface Blast {
  r: number;
  dmg: number;
  status?: Readonly<Statuses> | null;
}

interface FieldFields {
  /** Radius at the end of its life, and at the start. */
  growTo?: number;
  r0?: number;
  /** Drifts along `a` until it meets the arena's edge. */
  mobile?: { a: number; spd: number };
  /** Units per second by which it moves foes. */
  push?: number;
  swirl?: number;
  /** A rectangle from the center along `a`, in place of the circle. */
  lane?: { a: number; len: number; w: number };
  /** Hostile shots inside run this much slower. */
  timeScale?: number;
  ally?: { hasteT: number };
  healAlly?: number;
}

interface LineFields {
  /** Far end of a fence. */
  x2?: number;
  y2?: number;
  /** Width of a fence or a beam. */
  w?: number;
  /** A beam sweeps from `a0` to `a1` in `sweepT` seconds; `a` is where it points now. */
  a0?: number;
  a1?: number;
  a?: number;
  sweepT?: number;
  len?: number;
  hitDmg?: number;
  /** Seconds between two hits on one fighter, and the time of the last by fighter index. */
  gap?: number;
  hitAt?: Record<number, number>;
}

interface TrapFields {
  /** A mine's blast, and the radius in which a shot sets it off. */
  payload?: Blast;
  hitR?: number;
  /** A mark's blasts where its owner leaves and arrives. */
  dep?: Blast;
  arr?: Blast;
  invuln?: number;
  /** Shared by the two doors of a portal. */
  pairId?: number;
  lockT?: number;
  chip?: Blast;
}

export interface SecondZoneFields extends FieldFields, LineFields, TrapFields {
  ex?: ZoneExtras;
  /** Past its delay. */
  on?: boolean;
}

export interface LinkPlan {
  mode: 'pull' | 'leash' | 'swing';
  t: number;
  /** A leash snaps at this length. */
  len: number;
  snapDmg: number;
  pullSpd: number;
  /** A pull ends within this distance and roots for `root` seconds. */
  stopD: number;
  root: number;
  /** A swing: radius, duration, radians per second, and the distance of the fling. */
  rad: number;
  swingT: number;
  w: number;
  fling: number;
}

export interface LinkEffect extends LinkPlan {
  kind: 'link';
  /** The holder and the held. */
  o: number;
  b: number;
  maxT: number;
  /** Direction from the holder to the held. */
  ang: number;
  /** Seconds swung. */
  sw: number;
  /** Pull steps in a row that something blocked. */
  stuck: number;
}

export interface ChainState {
  /** Hops still allowed. */
  left: number;
  hopR: number;
  hopT: number;
  /** A first strike that finds nobody to hop to strikes once more. */
  back: boolean;
  /** The fighters struck so far. */
  hit: number[];
  /** Damage factor of each hop. */
  fall: number;
}

export interface FormState {
  takenMul: number;
}
