// What a recipe may draw with: the part of the effects system that knows no recipe itself.
import type { Group } from 'three';
import type { DuelState } from '../../../game/sim';
import type { AmbientKind } from '../looks/types';
import type { GroundMatter } from './ground-matter';
import type { DecalKind } from './kit-tables';
import type { Tone } from './kits';
import type { Brush } from './particles/brush';
import type { SpriteName } from './particles/sprites';
import type { BoltStrands } from './solids/bolt-strands';
import type { Clusters } from './solids/clusters';
import type { DangerGround } from './solids/danger-ground';
import type { SpikeField } from './solids/spike-field';

export interface EffectTools {
  readonly group: Group;
  /** The match being shown. */
  readonly state: DuelState | null;
  readonly spikes: SpikeField;
  readonly ice: Clusters;
  readonly thorns: Clusters;
  readonly zones: { readonly dangers: DangerGround };
  readonly boltsAdd: BoltStrands;
  readonly strandsSolid: BoltStrands;
  /** `pop` flashes the one light of the supers. */
  readonly supers: { pop(x: number, y: number, color: Tone, strength?: number): void };
  readonly kind: AmbientKind;
  readonly ground: GroundMatter;
  readonly countFactor: number;
  sizeFactor: number;
  /** Whether what is emitted is litter beside the shape that leads: smaller and sooner gone. */
  litter: boolean;
  windupCarry: number;

  count(count: number): number;
  setPriority(on: boolean): void;
  sprite(name: SpriteName, x: number, y: number, z: number): Brush;
  ring(x: number, y: number, from: number, to: number, life: number, color: Tone, alpha?: number): void;
  pillar(x: number, y: number, height: number, radius: number, life: number, color: Tone): void;
  decal(kind: DecalKind, x: number, y: number, radius: number, life?: number): void;
  scorch(x: number, y: number, radius: number, life?: number): void;
  dust(x: number, y: number, count?: number, vx?: number, vy?: number, size?: number): void;
}
