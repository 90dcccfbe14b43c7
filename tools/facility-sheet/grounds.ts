// A garden round a building, for pictures that must be wider than the building itself.
import { between, colorMix, shaded } from '../../src/stage/kit3d/geometry';
import {
  type FacilityModel,
  finishModel,
  newSite,
} from '../../src/stage/viewers/sanctuary/buildings/factory';
import { turned } from '../../src/stage/viewers/sanctuary/buildings/kit/turned';
import { placeProp, shrub } from '../../src/stage/viewers/sanctuary/buildings/parts/greenery';

/** Half the width, and how far it reaches to the front and the back. */
export interface Lawn {
  radiusX: number;
  radiusZ: number;
}

const EDGE = 0x8a6a42;
const HEIGHT = 0.035;
/** A tree needs this much room beside the building. */
const TREE_ROOM = 0.24;

/** `taken` is half the width of what stands on it. */
export function buildGrounds({ radiusX, radiusZ }: Lawn, taken: number, seed: number): FacilityModel {
  const site = newSite('habitat', 1, seed, 1);
  const { leaf, leafHi } = site.palette;
  const profile = [
    [1, -0.06],
    [0.99, HEIGHT - 0.012],
    [0.96, HEIGHT],
    [0, HEIGHT],
  ] as const;
  turned(
    site,
    [0, 0, 0],
    profile,
    40,
    ({ p, disp: ring }, colour) => {
      const light = 0.9 + 0.08 * Math.sin(9 * p.x) * Math.cos(7 * p.z);
      colour.copy(ring === 0 ? shaded(EDGE, 1) : shaded(colorMix(leaf, leafHi, 0.45), light));
      return 0;
    },
    { wide: radiusX, deep: radiusZ, flat: false },
  );
  const room = radiusX - taken;
  for (const side of [-1, 1]) {
    const middle = side * (taken + room * 0.5);
    if (room > TREE_ROOM) {
      const size = Math.min(0.95, 0.55 + room * 0.6);
      placeProp(site, 'tree', 'meadow', side + 3, [middle, HEIGHT, -0.3 * radiusZ], size);
    }
    for (const z of [0.12, 0.4]) {
      const x = middle * (1 - 0.28 * z) + between(site.rng, -0.03, 0.03);
      shrub(site, [x, HEIGHT, z * radiusZ], 0.09 + 0.12 * Math.min(room, 0.5), 3);
    }
  }
  return finishModel(site);
}
