// The one record that all parts of an arena are built from and enter themselves in.

import { type Color, Group, Vector3 } from 'three';
import type { LookId } from '../../../game/arenas/ids';
import { own } from '../../../game/core/own';
import type { DuelState } from '../../../game/sim';
import { colorMix } from '../../kit3d/geometry';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { type ArenaLook, formationStyleOf, isWinterMap, sceneryLook, usesPaintedGround } from '../looks';
import type { ModePropsKind } from '../scenery/mode-kinds';
import { FAR_AWAY, type ScenerySite, WATCHED_FIGHTERS } from '../scenery/site';
import { ArenaTextures } from '../scenery/textures';
import type { WallRecord } from './walls/see-through';
import { pondWallMap } from './water/pond-walls';

/**
 * The fields are readonly, yet the walls array itself grows: each wall builder pushes its record
 * while it adds its mesh to the group.
 */
export interface ArenaSite extends ScenerySite {
  /** Pond index to the index of the obstacle that stands on it. */
  readonly pondWalls: ReadonlyMap<number, number>;
  /** Every wall that can turn see-through. */
  readonly walls: WallRecord[];
}

/**
 * Makes the record with empty lists and a group that has no parent yet, so it has to exist before
 * any wall is built. The textures are both a field and the first entry of the owned list.
 */
export function createSite(
  state: DuelState,
  look: ArenaLook,
  mapId: LookId,
  quality: QualityTier,
  kind?: ModePropsKind,
): ArenaSite {
  // Decides whether there is a formation style at all: without painted ground the style stays
  // undefined.
  const painted = usesPaintedGround(mapId);
  const textures = new ArenaTextures();
  // In uRing x and y are the centre and z is the radius. Each watched fighter needs a vector of
  // its own, hence the callback: one shared vector would move all of them at once.
  return {
    state,
    look,
    scenery: sceneryLook(look.id, isWinterMap(mapId)),
    mapId,
    quality,
    kind,
    painted,
    style: painted ? own(formationStyleOf, look.id) : undefined,
    winter: isWinterMap(mapId),
    ambient: ambientTint(look),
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
    contactShadows: [],
    owned: [textures],
  };
}

/**
 * Keeps the hue of the mixed light but brings its strongest channel to 0.92, so that dim and
 * bright looks tint alike. For example (0.5, 0.4, 0.25) is multiplied by 1.84 and becomes (0.92,
 * 0.736, 0.46).
 */
function ambientTint(look: ArenaLook): Color {
  const tint = colorMix(look.sunColor, look.hemiSky, 0.45);
  // The floor of 0.01 prevents a division by zero: a black mix simply stays black.
  return tint.multiplyScalar(0.92 / Math.max(0.01, tint.r, tint.g, tint.b));
}
