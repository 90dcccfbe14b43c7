// The lasting things on the ground or around a fighter. `o` is the owner's index, `t` the seconds left.
import type { ShotOptions } from './projectile';
import type { LinkEffect, SecondZoneFields, SecondZoneMode } from './second';
import type { Statuses } from './statuses';

export type ZoneMode = 'field' | 'turret' | 'decoy' | 'blast' | 'pulse' | SecondZoneMode;

export interface ZoneEffect extends SecondZoneFields {
  kind: 'zone';
  mode: ZoneMode;
  o: number;
  x: number;
  y: number;
  r: number;
  t: number;
  maxT: number;
  /** Seconds from creation until it acts. */
  delay: number;
  type: string;
  /** The element shown, where it differs from `type`. */
  vt?: string;
  status: Statuses | null;
  dps: number;
  fired: boolean;
  /** Seconds to the next shot or pulse. */
  cd: number;
  follow?: boolean;
  /** Index of the fighter it stays on until shortly before it acts. */
  track?: number | null;
  chase?: number;
  pull?: number;
  healFrac?: number;
  chargesSuper?: boolean;
  range?: number;
  every?: number;
  pulseDmg?: number;
  boomR?: number;
  boomDmg?: number;
  dmg?: number;
  shards?: { n: number; spd: number; opts: ShotOptions };
  kb?: number;
  /** Null once it has been made. */
  leave?: FollowUpZone | null;
}

export type ZoneOptions = Partial<Omit<ZoneEffect, 'kind' | 'mode' | 'o' | 'maxT'>>;

/** A zone left behind by another; a "field2" unless it says otherwise. */
export interface FollowUpZone extends ZoneOptions {
  mode?: ZoneMode;
}

/** A breath that follows its caster's aim. */
export interface ConeEffect {
  kind: 'firebreath' | 'poisonmist';
  o: number;
  t: number;
  coneLen: number;
  half: number;
  dps: number;
  immuneInvinc: boolean;
  /** Given to every living victim when the cone ends. */
  expire: Statuses;
  victims: number[];
  lastDir: number;
}

export interface PrismField {
  kind: 'prismfield';
  o: number;
  x: number;
  y: number;
  r: number;
  t: number;
  maxT: number;
  dps: number;
  status: Statuses | null;
  type: string;
}

export type DuelEffect = ZoneEffect | ConeEffect | PrismField | LinkEffect;
