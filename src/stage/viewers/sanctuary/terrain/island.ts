// One floating island: its flat top and the cliff that hangs from it, two draws in all.
import { type BufferGeometry, Group, Mesh } from 'three';
import { hashText } from '../../../../game/core/rng';
import { flatPoly } from '../../../kit3d/geometry';
import { releaseSceneTree } from '../../../kit3d/page/dispose';
import type { SceneIsland } from '../../protocol/sanctuary';
import type { Detail, IslandRing, ViewUniforms } from '../shared';
import { bridgeFree } from './bridgeheads';
import { buildCliff, cliffMaterial } from './cliff';
import { groundMaterial } from './ground/ground-material';
import { type GroundLayers, paintGroundSplat } from './ground/splat';
import { islandLook } from './looks';
import { islandRing, ringOnMap, ringOutline } from './ring';

export interface IslandModel {
  /** Stands at the origin: all its points are world points. */
  group: Group;
  ring: IslandRing;
  dispose(): void;
}

const RING_STEP: Record<Detail, number> = { 1: 24, 2: 40 };
const BRIDGE_ROOM = 70;

export function buildIsland(
  island: SceneIsland,
  layers: GroundLayers,
  uniforms: ViewUniforms,
  detail: Detail,
): IslandModel {
  const { id, owned } = island;
  const look = islandLook(id);
  const seed = hashText(id);
  const uLock = { value: owned ? 0 : 1 };
  const ring = islandRing(island, RING_STEP[detail]);

  const ground = groundMaterial(look, paintGroundSplat(ringOnMap(ring), layers), uniforms, uLock);
  const top = new Mesh(topGeometry(ring), ground);
  top.receiveShadow = true;
  const cliff = new Mesh(
    buildCliff(ring, look, seed, detail, bridgeFree(id, BRIDGE_ROOM)),
    cliffMaterial(look, uniforms, uLock),
  );
  const group = new Group().add(top, cliff);
  group.name = `island:${id}`;
  return { group, ring, dispose: () => releaseSceneTree(group) };
}

/** Its shader works from world positions, so it needs no texture coordinates. */
function topGeometry(ring: IslandRing): BufferGeometry {
  return flatPoly(ringOutline(ring)).deleteAttribute('uv');
}
