// The covers of duel and region arenas: supply crates, and a small formation for every round obstacle.
import type { Mesh } from 'three';
import { urlSwitch } from '../../../../base/platform/address';
import type { ArenaObstacle } from '../../../../game/sim';
import { plateArena } from '../looks';
import type { ArenaSite } from '../site';
import { buildFormationWall } from './formation-walls';
import { isRoundCover, obstacleKey, roundObstaclePoly } from './outlines';
import type { WallRecord } from './see-through';
import { supplyCrateMaker } from './supply-crate';

/** Where the view of breakable practice cover finds the mesh of each obstacle. */
export const supplyCrateMeshes = new WeakMap<ArenaObstacle, Mesh>();
export const coverWallRecords = new WeakMap<ArenaObstacle, WallRecord>();

/** Returns the obstacles that got a mesh. */
export function buildDuelCovers(site: ArenaSite): ArenaObstacle[] {
  const arena = site.painted ? plateArena(site.look.id) : undefined;
  if (!arena) return [];
  const { obstacles } = site.state.arena;
  const covered =
    urlSwitch('scrate') === '0' ? [] : obstacles.filter((obstacle) => obstacle.kind === 'crate');
  const supplyCrateMesh = supplyCrateMaker();
  for (const obstacle of covered) {
    const mesh = supplyCrateMesh(obstacle);
    supplyCrateMeshes.set(obstacle, mesh);
    site.group.add(mesh);
  }

  const { form: style, formTint: tint, lodMin: lowest, scale } = arena;
  obstacles.forEach((obstacle, index) => {
    if (!style || !isRoundCover(obstacle)) return;
    const poly = roundObstaclePoly(obstacle, undefined, scale);
    coverWallRecords.set(
      obstacle,
      buildFormationWall(site, { poly, index, style, suffix: obstacleKey(obstacle), tint, lowest }),
    );
    covered.push(obstacle);
  });
  return covered;
}
