// The light copy of one fighter with which a guest replays its own movement, and what an aim guide draws from.
import type { StarParams } from './catalogue';
import type { Fighter } from './fighter';

/** They are sent in this order. */
export const KINEMATIC_KEYS = [
  'x',
  'y',
  'aim',
  'vx',
  'vy',
  'kvx',
  'kvy',
  'speed',
  'r',
  'dashT',
  'dashCd',
  'dashDirX',
  'dashDirY',
  'frozenT',
  'slowT',
  'shrunkT',
  'dizzyT',
  'phaseT',
  'flyT',
  'superWindupT',
  'chargeT',
  'chargeRecT',
  'chargeDirX',
  'chargeDirY',
] as const;

/** A phased attack's shape travels as its index here; 0 stands for any shape that does not slow. */
export const ATK_SHAPE_CODES = ['', 'solarorbit', 'combo3', 'seedstrike', 'thornline'] as const;

/** The part of a fighter that the step and the prediction move with the same code. */
export type Mover = Pick<Fighter, (typeof KINEMATIC_KEYS)[number] | 'type'>;

export interface FighterKinematics extends Mover {
  alive: boolean;
  pocketT: number;
  /** -1 without an attack. */
  atkShape: number;
  /** 0 wind-up, 1 active, 2 recovery. */
  atkPhase: number;
  atkT: number;
  atkWindup: number;
  atkActive: number;
  atkRecovery: number;
}

export interface BasicAim {
  shape: string;
  range: number;
  projSpeed: number;
  mechanic: string;
  chargeDur: number;
  dropMin: number;
  starP?: StarParams;
  barrageMin?: number;
  barrageGap?: number;
  barrageR?: number;
  puddleSpd?: number;
  puddleR?: number;
  splitLob?: boolean;
  splitN?: number;
  splitSpread?: number;
  seedMin?: number;
  seedLink?: number;
  lashLen?: number;
  lashBend?: number;
}
