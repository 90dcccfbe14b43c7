// The ruin style: great blocks of pale marble on dark courses, some with a column still standing.

import { colorMix } from '../../../kit3d/geometry';
import { ruinColumn } from './ruin-column';
import { laySlabs, type Slab, type SlabLook, stepUp } from './slabs';
import type { Finish, ShapeBuilder, Workbench } from './workbench';

const MASONRY: SlabLook = {
  tops: [0xb4a8a8, 0xd2c8bc],
  edge: 0xf2eadc,
  courses: [0x86607c, 0x2c9498, 0xa88ca0],
  foot: 0x2e1c2c,
  bevel: 6,
  corner: 6,
  area: 11000,
  heights: [48, 74],
};

const MARBLE: Finish = {
  color: (_x, _y, _z, normalY) => colorMix(0xa894a4, 0xdcd2c2, normalY),
  crease: 35,
};
const COLUMN = { leastRoom: 17, widest: 21, every: 3 };

export const ruinShape: ShapeBuilder = (bench, outline) =>
  Math.max(
    ...laySlabs(bench, outline, MASONRY).map((slab, index) => {
      // Slabs 0, 3, 6 and so on get a column only if their room is above 17. One that is too tight
      // falls through to the next line and may be stepped up or left flat like the rest.
      if (index % COLUMN.every === 0 && slab.room > COLUMN.leastRoom) return standColumn(bench, slab);
      return bench.chance(0.45) ? stepUp(bench, slab, bench.between(16, 24), MASONRY).top : slab.top;
    }),
  );

function standColumn(bench: Workbench, { centre, top, room }: Slab): number {
  // The share of the room keeps the column clear of the slab's edge: room 20 gives radius 13, and
  // from about 32.3 on the cap of 21 holds.
  const radius = Math.min(COLUMN.widest, 0.65 * room);
  // The base lies one unit below the slab's top, so no gap shows under the foot.
  const plan = {
    at: centre,
    base: top - 1,
    radius,
    height: bench.between(70, 105),
    broken: bench.chance(0.6),
  };
  return ruinColumn(bench, plan, MARBLE);
}
