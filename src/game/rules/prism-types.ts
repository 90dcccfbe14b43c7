// The shapes of a prismatic form. Distances in arena units, times in seconds.
import type { StatusTimer } from './ability-types';

type EchoStatuses = Readonly<Partial<Record<StatusTimer, number>>>;

/** One step of the echo, carried out where the super went off. */
export type EchoStep =
  | { op: 'field'; r: number; t: number; dps: number; status: EchoStatuses }
  | { op: 'ring'; r: number; dmg: number; status: EchoStatuses }
  | { op: 'wave'; spd: number; r: number; base: number; wet: number }
  | { op: 'shards'; n: number; dmg: number; spd: number; r: number; burnOnHit?: number; slowOnHit?: number }
  | { op: 'heal'; frac: number }
  | { op: 'drain'; r: number; dmg: number; heal: number; status: EchoStatuses }
  | { op: 'self'; status: EchoStatuses }
  | { op: 'overdrive'; t: number };

/** What every basic hit carries; `every` counted hits set off the strong effect. */
export type PrismRider =
  | { kind: 'burn'; t: number; dps: number; flare?: number; flareR?: number }
  | {
      kind: 'soak';
      wetT: number;
      slowT: number;
      every: number;
      burst: number;
      burstR: number;
      curBonus?: number;
    }
  | { kind: 'snare'; poisonT: number; every: number; rootT: number }
  | { kind: 'spark'; frac: number; r: number; chainBonus?: number; chainMult?: number }
  | { kind: 'crush'; shredT: number; shred: number; every: number; kb: number; staggerT: number }
  | { kind: 'drain'; steal: number; every: number; blindT: number }
  | { kind: 'chill'; slowT: number; every: number; freezeT: number };

export interface PrismPalette {
  readonly core: string;
  readonly glow: string;
  readonly accent: string;
  /** The two colors of the iridescent sheen. */
  readonly prismA: string;
  readonly prismB: string;
  readonly particle: 'ember' | 'bubble' | 'leaf' | 'spark' | 'shard' | 'wisp' | 'snow';
}
