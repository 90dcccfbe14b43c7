// Element war: every zone gets its element's clutter and two ringed emblems on the floor.
import { AdditiveBlending, PlaneGeometry, RingGeometry } from 'three';
import { own } from '../../../../game/core/own';
import { typeColor } from '../../../kit3d/element-colors';
import { mergeAll } from '../../../kit3d/geometry';
import { ZONE_COUNT } from '../props/obstacle-art';
import { laidFlat, markMaterial, markMesh } from '../sprites';
import type { ModeDressing, PropYard } from './prop-yard';

const ELEMENT_CLUTTER = {
  fire: ['clutter_embers', 'clutter_molten', 'clutter_cracked_earth'],
  water: ['clutter_shells', 'clutter_pebbles', 'clutter_moss'],
  storm: ['clutter_crystal', 'clutter_pebbles', 'clutter_frost'],
  nature: ['clutter_grass', 'clutter_flower_triple', 'clutter_fern'],
  ice: ['clutter_frost', 'clutter_crystal', 'clutter_pebbles'],
};
const EMBLEM_ROWS = [0.3, 0.7];

export const dressElementWar: ModeDressing = (yard) => {
  const { W, H, elemZones } = yard.site.state;
  const width = W / ZONE_COUNT;
  elemZones?.forEach((element, zone) => {
    const area = { x0: width * zone + 40, x1: width * (zone + 1) - 40, y0: 100, y1: H - 100 };
    yard.scatter({
      names: own(ELEMENT_CLUTTER, element) ?? ELEMENT_CLUTTER.nature,
      count: 70,
      sizes: [34, 64],
      area,
    });
    addEmblems(yard, element, width * (zone + 0.5), width);
  });
  return undefined;
};

function addEmblems({ site, group }: PropYard, element: string, x: number, zoneWidth: number): void {
  const rows = EMBLEM_ROWS.map((share) => share * site.state.H);
  const size = Math.min(0.55 * zoneWidth, 210);
  const radius = Math.min(0.37 * zoneWidth, 140);
  const icons = rows.map((y) => laidFlat(new PlaneGeometry(size, size), x, y, 0.9));
  const rings = rows.map((y) => laidFlat(new RingGeometry(radius, radius + 7, 48), x, y, 0.85));
  const map = site.textures.sprite(`/assets/icons/types/${encodeURIComponent(element)}.webp`);
  group.add(
    markMesh(mergeAll(icons), markMaterial({ map, opacity: 0.5 }, 3), 2),
    markMesh(
      mergeAll(rings),
      markMaterial({ color: typeColor(element), opacity: 0.5, blending: AdditiveBlending }),
      2,
    ),
  );
}
