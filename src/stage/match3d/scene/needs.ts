// What the arena takes from its dressing. Every member is optional: without it the arena keeps its plain look.
import type { BufferGeometry, Color, Group, IUniform, Material, Mesh, Vector3 } from 'three';
import { MV } from '../../../game/core/registry';
import type { DuelState } from '../../../game/sim';
import type { Outline } from '../../kit3d/geometry';
import type { QualityTier } from '../../kit3d/quality/tiers';
import type { BlockerFader } from '../dressing';
import type { Triple } from './looks';

export interface ArenaDressing {
  createPropManager(request: PropManagerRequest): BlockerFader;

  // Upgrades behind switches: each answers nothing while its switch is off.
  procProps(): ProcProps | undefined;
  propModels(): PropModels | undefined;
  createLiquids(options: LiquidOptions): Liquids | undefined;
}

declare module '../../../game/core/registry' {
  interface Modules {
    arenaDressing: Partial<ArenaDressing>;
  }
}

export function arenaDressing(): Partial<ArenaDressing> {
  return MV.arenaDressing ?? {};
}

/** Whatever the dressing puts into `group` is disposed with the arena, unless it is pinned. */
interface DressingRequest {
  group: Group;
  state: DuelState;
  mapId: string;
  tier: QualityTier;
  amb: Color;
  uTime: IUniform<number>;
}

export interface PropManagerRequest extends DressingRequest {
  proc?: { theme: string; mat(fade: boolean): Material };
}

export interface ProcProp {
  geo: BufferGeometry;
  radius: number;
  height: number;
  tris: number;
  yawFree: boolean;
}

export interface ProcProps {
  mapTheme(mapId: string): string;
  thicketTheme(mapId: string): string;
  procProp(kind: string, theme: string, seed: number, level: number): ProcProp;
  propTriEstimate(kind: string, level: number): number;
  procPropMaterial(options: { fade: boolean; sway: boolean; uTime: IUniform<number> }): Material;
}

export interface PropModel {
  geo: BufferGeometry;
  /** A new material for the model; with `fade` it reads the per-instance attribute `aFade`. */
  material(options: { tint: Color; fade?: boolean }): Material;
}

export interface PropModels {
  /** Keys of the map's two cover models. */
  arenaCover(mapId: string): { a: string; b: string } | undefined;
  /** Nothing on any failure. */
  loadProp3(key: string): Promise<PropModel | undefined>;
  fitArenaCover(key: string, cell: number): { s: number; height: number; dz: number };
  fitExploreProp(key: string, size: number): { s: number } | undefined;
  propYaw(key: string, seed: number): number;
}

export type LiquidKind = 'water' | 'lava';

export interface LiquidOptions {
  uTime: IUniform<number>;
  uWho: IUniform<Vector3[]>;
  tier: QualityTier;
  color: Triple;
  sun: Triple;
  biomeId: string;
  winter: boolean;
}

export interface Liquids {
  /** Throws for an outline that it cannot fill. */
  pond(kind: LiquidKind, outline: Outline, seed: number, height: number): Mesh;
  dispose(): void;
}
