// The covers of duels, regions and the modes without a map: supply crates, and a small formation for every round obstacle.
import type { Mesh } from 'three';
import { urlSwitch } from '../../../../base/platform/address';
import type { ArenaObstacle } from '../../../../game/sim';
import type { Outline } from '../../../kit3d/geometry';
import { procProps } from '../../dressing';
import { plateArena } from '../../looks';
import { zoneLook } from '../props/obstacle-art';
import type { ArenaSite } from '../site';
import { buildFormationWall, type FormationPlan } from './formation-walls';
import { contactShadows } from './ground-bands';
import { isRoundCover, obstacleKey, roundObstaclePoly } from './outlines';
import type { WallRecord } from './see-through';
import { supplyCrateMaker } from './supply-crate';

type CoverLook = Pick<FormationPlan, 'style' | 'tint' | 'growth'>;

/** Where the view of breakable practice cover finds the mesh of each obstacle. */
export const supplyCrateMeshes = new WeakMap<ArenaObstacle, Mesh>();
export const coverWallRecords = new WeakMap<ArenaObstacle, WallRecord>();

/** Returns the obstacles that got a mesh. */
export function buildRoundCovers(site: ArenaSite): ArenaObstacle[] {
  const supplyCrateMesh = supplyCrateMaker();
  const lasting: Outline[] = [];
  const covered = site.state.arena.obstacles.filter((obstacle, index) => {
    const look = coverLook(site, obstacle);
    if (look && obstacle.kind === 'crate' && urlSwitch('scrate') !== '0') {
      const mesh = supplyCrateMesh(obstacle);
      supplyCrateMeshes.set(obstacle, mesh);
      site.group.add(mesh);
      return true;
    }
    if (!look || !isRoundCover(obstacle)) return false;
    const poly = roundObstaclePoly(obstacle);
    const wall = buildFormationWall(site, { ...look, poly, index, suffix: obstacleKey(obstacle) });
    // A cover that can break takes its shadow with it.
    if (obstacle.hp === undefined) lasting.push(poly);
    else wall.mesh.add(contactShadows([poly], site.mapId));
    coverWallRecords.set(obstacle, wall);
    return true;
  });
  if (lasting.length > 0) site.group.add(contactShadows(lasting, site.mapId));
  return covered;
}

/** Nothing where the prop generator, or the textured floor's own pictures, stand for the obstacle. */
function coverLook({ painted, look, kind, state }: ArenaSite, { x }: ArenaObstacle): CoverLook | undefined {
  const arena = painted ? plateArena(look.id) : undefined;
  if (arena?.form) return { style: arena.form, tint: arena.formTint };
  const zone = procProps() ? undefined : zoneLook(kind, state, x);
  return zone && { style: zone.stone, tint: zone.tint, growth: zone };
}
