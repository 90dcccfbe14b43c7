// What a step tells its presenters. Nothing in the simulation reads events back.

import type { SpeciesId } from '../../rules/creatures';
import type { Point } from './arena';
import type { DamageKind } from './fighter';
import type { SecondEventFields } from './minions';
import type { ModeEventFields } from './modes';

interface At extends Point {
  idx: number;
}

export type AttackFxKind =
  | 'windup'
  | 'heavy'
  | 'gore'
  | 'surgeReady'
  | 'chain'
  | 'blast'
  | 'boomTurn'
  | 'catch'
  | 'reflect'
  | 'mark'
  | 'markpop'
  | 'tether'
  | 'thorns'
  | 'pz'
  | 'zburst'
  | 'bloom'
  | 'blink'
  | 'swap'
  | 'swapsmoke'
  | 'portal'
  | 'mnclaw'
  | 'link'
  | 'snap'
  | 'form';

export interface AttackFx extends Point {
  k: AttackFxKind;
  idx?: number;
  by?: number;
  a?: number;
  r?: number;
  /** The far end of a chain, a blink or a swap. */
  x2?: number;
  y2?: number;
  dtype?: string;
  /** Element of the turret that shot. */
  zt?: string;
  /** Kind of the prismatic rider, or "flare". */
  rk?: string;
  pz?: 1;
  on?: 0 | 1;
  /** The minion that struck. */
  id?: number;
}

export interface EventFields extends ModeEventFields, SecondEventFields {
  dash: At & { a: number };
  /** `k` names the mechanic's picture, `n` the hit of a combo, `cur` the surge stacks. */
  fire: At & { a: number; k?: string; n?: number; cur?: number };
  hit: At & { by: number; dmg: number; dtype: string; crit: boolean; pz?: 1 };
  immune: At & { by: number };
  atkfx: AttackFx;
  magic: At & { name: string };
  superWindup: At & { aim: number };
  super: At & { nv: 0 | 1; name: string; prism: 0 | 1 };
  prism: At & { dtype: string };
  eliminate: { idx: number; sp: SpeciesId; bot: 0 | 1; by: number; kind: DamageKind | '' };
  respawn: { idx: number; tg?: 'd' | 'c' | ''; timed?: 1 };
  shard: { idx: number; n: number };
  shardAbility: { idx: number; ability: string };
  rally: Point;
  crateBreak: Point;
  /** Practice cover adds its kind, its radius and the strength `s` of the break. */
  wallBreak: Point & { kind?: string; r?: number; s?: number };
  coverHit: Point & { hp: number; max: number; kind: string; r: number };
  objTele: Point & { k: number };
  objSpawn: Point & { k: number };
}

export type DuelEventType = keyof EventFields;
export type DuelEventOf<Type extends DuelEventType> = { type: Type } & EventFields[Type];
export type DuelEvent = { [Type in DuelEventType]: DuelEventOf<Type> }[DuelEventType];
