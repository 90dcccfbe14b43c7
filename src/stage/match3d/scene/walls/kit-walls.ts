// Walls put together from the instanced pieces of the dressing's kit.
import { KitMap, type KitOutline, kitFor, kitSeed, kitWanted } from '../../dressing';
import type { ArenaSite } from '../site';
import { shorelineOf } from '../water/pond-walls';
import { bankOccluder, massOccluder, pondSeed, wallSeed } from './formation-walls';
import { winterTint } from './materials';
import { isBorderWall, outlineOf } from './outlines';
import { wallRecord } from './see-through';

export interface KitWalls {
  layers: KitMap;
  /** Indexes of the obstacles that need nothing more. */
  drawn: ReadonlySet<number>;
}

export function buildKitWalls(site: ArenaSite): KitWalls | undefined {
  const { style, mapId, quality, winter, uniforms } = site;
  const kit = style && kitWanted(mapId) && kitFor(style, kitSeed(mapId));
  if (!kit) return undefined;
  const byObstacle = kitItems(site);
  const items = [...byObstacle.values()];
  const layers = new KitMap(kit, style, items, { tier: quality, uTime: uniforms.uTime, winter });
  if (layers.meshes.length === 0) return undefined;

  winterTint(site, layers.mat);
  site.group.add(...layers.meshes);
  items.forEach(({ kind, poly }, item) => {
    const height = Math.max(30, layers.heights[item]);
    const occluder = [kind === 'pond' ? bankOccluder(poly) : massOccluder(poly, height)];
    site.walls.push(
      wallRecord({
        mesh: layers.meshes[0],
        mats: [],
        poly,
        h: height,
        occ: occluder,
        onFade: (opacity) => layers.setFade(item, opacity),
      }),
    );
  });
  return { layers, drawn: new Set(byObstacle.keys()) };
}

function kitItems({ state, pondWalls, mapId }: ArenaSite): Map<number, KitOutline> {
  const onPonds = new Set(pondWalls.values());
  const items = new Map<number, KitOutline>();
  state.arena.obstacles.forEach((obstacle, index) => {
    const poly = outlineOf(obstacle);
    if (!poly) return;
    if (onPonds.has(index)) {
      items.set(index, { kind: 'pond', poly: shorelineOf(poly, index), seed: pondSeed(index) });
    } else if (obstacle.gate === undefined && !isBorderWall(poly, state)) {
      items.set(index, { kind: 'obstacle', poly, seed: wallSeed(index, mapId), grow: obstacle.grow });
    }
  });
  return items;
}
