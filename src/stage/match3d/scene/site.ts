// The one record that all parts of an arena are built from and enter themselves in.
import { type Color, Group, type IUniform, Vector3 } from 'three';
import { own } from '../../../game/core/own';
import type { DuelState } from '../../../game/sim';
import type { SpriteMaterial } from '../../kit3d/billboard';
import { colorMix } from '../../kit3d/geometry';
import type { QualityTier } from '../../kit3d/quality/tiers';
import type { ShadowProxyJob } from '../../kit3d/shading/shadow-proxies';
import {
  type ArenaLook,
  type FormationStyle,
  formationStyleOf,
  isWinterMap,
  usesPaintedGround,
} from './looks';
import type { ModePropsKind } from './mode-props/kinds';
import { ArenaTextures } from './textures';
import type { WallRecord } from './walls/see-through';
import { pondWallMap } from './water/pond-walls';

/** How many fighters make ripples and open the rim. */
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
export interface ArenaUniforms {
  uTime: IUniform<number>;
  /** Centre and radius of the storm's ring. */
  uRing: IUniform<Vector3>;
  /** Position and ripple strength of each fighter. */
  uWho: IUniform<Vector3[]>;
}

export interface ArenaSite {
  /** Read, never changed. */
  readonly state: DuelState;
  readonly look: ArenaLook;
  readonly mapId: string;
  readonly quality: QualityTier;
  readonly kind: ModePropsKind | undefined;
  /** The floor is a painted plate; only then can there be a formation style. */
  readonly painted: boolean;
  readonly style: FormationStyle | undefined;
  readonly winter: boolean;
  /** The light that unlit sprites are tinted with. */
  readonly amb: Color;
  /** Pond index to the index of the obstacle that stands on it. */
  readonly pondWalls: ReadonlyMap<number, number>;
  readonly uniforms: ArenaUniforms;
  readonly textures: ArenaTextures;

  readonly group: Group;
  /** Every wall that can turn see-through. */
  readonly walls: WallRecord[];
  /** Sprite materials that follow the match clock. */
  readonly sway: SpriteMaterial[];
  readonly proxyJobs: ShadowProxyJob[];
  /** What must be disposed although no mesh in `group` may lead to it. */
  readonly owned: { dispose(): void }[];
}

export function createSite(
  state: DuelState,
  look: ArenaLook,
  mapId: string,
  quality: QualityTier,
  kind?: ModePropsKind,
): ArenaSite {
  const painted = usesPaintedGround(mapId);
  const textures = new ArenaTextures();
  return {
    state,
    look,
    mapId,
    quality,
    kind,
    painted,
    style: painted ? own(formationStyleOf, look.id) : undefined,
    winter: isWinterMap(mapId),
    amb: ambientTint(look),
    pondWalls: pondWallMap(state.arena.obstacles, state.arena.ponds ?? []),
    uniforms: {
      uTime: { value: 0 },
      uRing: { value: new Vector3(0, 0, FAR_AWAY) },
      uWho: { value: Array.from({ length: WATCHED_FIGHTERS }, () => new Vector3(FAR_AWAY, FAR_AWAY, 0)) },
    },
    textures,
    group: new Group(),
    walls: [],
    sway: [],
    proxyJobs: [],
    owned: [textures],
  };
}

function ambientTint(look: ArenaLook): Color {
  const tint = colorMix(look.sunColor, look.hemiSky, 0.45);
  return tint.multiplyScalar(0.92 / Math.max(0.01, tint.r, tint.g, tint.b));
}
