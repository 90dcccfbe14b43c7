// Stands the instanced pieces of the dressing's kit on the bare slabs of a map's walls.
import { type DressingKit, KitMap, kitFor, kitSeed, kitWanted } from '../../dressing';
import type { ArenaSite } from '../site';
import { type FormationWall, massOccluder, wallSeed } from './formation-walls';
import { winterTint } from './materials';

export function kitOf({ style, mapId }: ArenaSite): DressingKit | undefined {
  return style && kitWanted(mapId) ? kitFor(style, kitSeed(mapId)) : undefined;
}

export function crownWithKit(site: ArenaSite, kit: DressingKit, walls: readonly FormationWall[]): KitMap {
  const { style = 'granite', mapId, quality, winter, uniforms } = site;
  // The index is a wall's place among the bare ones, not in the arena. Seeds, heights and fades
  // all go by it, so the order must hold.
  const outlines = walls.map(({ seats }, index) => ({ seats, seed: wallSeed(index, mapId) }));
  const layers = new KitMap(kit, style, outlines, { tier: quality, uTime: uniforms.uTime, winter });
  winterTint(site, layers.mat);
  for (const mesh of layers.meshes) site.group.add(mesh);
  walls.forEach((wall, index) => {
    // Pieces can only raise a wall: a slab of 90 under pieces of 120 counts as 120, and under
    // pieces of 60 it stays 90.
    wall.h = Math.max(wall.h, layers.heights[index]);
    // Made anew from the raised height, or sight lines would still be tested against the slab
    // alone.
    wall.occluders = [massOccluder(wall.poly, wall.h)];
    wall.onFade = (opacity) => layers.setFade(index, opacity);
  });
  return layers;
}
