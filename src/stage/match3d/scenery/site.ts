// What scenery is built from and enters itself in, whether the arena or its dressing makes it.

import type { Color, Group, IUniform, Vector3 } from 'three';
import type { LookId } from '../../../game/arenas/ids';
import type { Circle, DuelState } from '../../../game/sim';
import type { SpriteMaterial } from '../../kit3d/billboard';
import type { QualityTier } from '../../kit3d/quality/tiers';
import type { ShadowProxyJob } from '../../kit3d/shading/shadow-proxies';
import type { ArenaLook, FormationStyle, SceneryLook } from '../looks';
import type { ModePropsKind } from './mode-kinds';
import type { ArenaTextures } from './textures';

/** How many fighters make ripples. */
export const WATCHED_FIGHTERS = 10;
/** Where an absent ring or fighter is parked. */
export const FAR_AWAY = 1e9;

/** A fighter as it is drawn in this frame. */
export interface ArenaFighter {
  x: number;
  y: number;
  r?: number;
  vx?: number;
  vy?: number;
  alive: boolean;
  team?: number | string | null;
  hidden?: boolean;
  reveal?: boolean;
}

/** Shared by reference, so one write a frame reaches every shader. */
interface ArenaUniforms {
  uTime: IUniform<number>;
  /** Centre and radius of the storm's ring. */
  uRing: IUniform<Vector3>;
  /** Position and ripple strength of each fighter. */
  uWho: IUniform<Vector3[]>;
}

/** A soft dark disc under something that stands. */
export interface ContactShadow extends Circle {
  opacity?: number;
}

export interface ScenerySite {
  /** Read, never changed. */
  readonly state: DuelState;
  readonly look: ArenaLook;
  readonly scenery: SceneryLook;
  readonly mapId: LookId;
  readonly quality: QualityTier;
  readonly kind: ModePropsKind | undefined;
  /** The floor is a painted plate; only then can there be a formation style. */
  readonly painted: boolean;
  readonly style: FormationStyle | undefined;
  readonly winter: boolean;
  /** The light that unlit sprites are tinted with. */
  readonly ambient: Color;
  readonly uniforms: ArenaUniforms;
  readonly textures: ArenaTextures;

  readonly group: Group;
  /** Sprite materials that follow the match clock. */
  readonly sway: SpriteMaterial[];
  readonly proxyJobs: ShadowProxyJob[];
  /** Drawn at once when all of the scenery stands. */
  readonly contactShadows: ContactShadow[];
  /** What must be disposed although no mesh in `group` may lead to it. */
  readonly owned: { dispose(): void }[];
}
