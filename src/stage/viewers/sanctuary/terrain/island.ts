// One floating island: its flat top and the cliff that hangs from it, two draws in all.
import { type BufferGeometry, Group, Mesh } from 'three';
import { hashText } from '../../../../game/core/rng';
import { ISLAND_IDS } from '../../../../game/meta/sanctuary/islands';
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
  /** After a building, a road or a clearing has come or gone: the rock below stays as it is. */
  repaint(layers: GroundLayers): void;
  dispose(): void;
}

const RING_STEP: Record<Detail, number> = { 1: 24, 2: 40 };
const BRIDGE_ROOM = 70;

export function buildIsland(
  island: SceneIsland,
  layers: GroundLayers,
  uniforms: ViewUniforms,
  detail: Detail,
  rock: BufferGeometry = islandCliff(island, detail),
): IslandModel {
  const { id, owned } = island;
  const look = islandLook(id);
  const uLock = { value: owned ? 0 : 1 };
  const ring = islandRing(island, RING_STEP[detail]);

  const splat = paintGroundSplat(ringOnMap(ring), layers);
  const ground = groundMaterial(look, splat, uniforms, uLock, uniforms.uFeet.value[ISLAND_IDS.indexOf(id)]);
  const top = new Mesh(topGeometry(ring), ground);
  top.receiveShadow = true;
  const cliff = new Mesh(rock, cliffMaterial(look, uniforms, uLock));
  const group = new Group().add(top, cliff);
  group.name = `island:${id}`;
  const repaint = (changed: GroundLayers) => {
    splat.texture.source = paintGroundSplat(ringOnMap(ring), changed).texture.source;
    splat.texture.needsUpdate = true;
  };
  return { group, ring, repaint, dispose: () => releaseSceneTree(group) };
}

/** By far the largest part of the work, and the same for every state of the ground: a worker may do it ahead. */
export function islandCliff(island: SceneIsland, detail: Detail): BufferGeometry {
  const { id } = island;
  const ring = islandRing(island, RING_STEP[detail]);
  return buildCliff(ring, islandLook(id), hashText(id), detail, bridgeFree(id, BRIDGE_ROOM));
}

/** Its shader works from world positions, so it needs no texture coordinates. */
function topGeometry(ring: IslandRing): BufferGeometry {
  return flatPoly(ringOutline(ring)).deleteAttribute('uv');
}
