// The granite style: big blue-grey slabs, cool against grass and earth, with ledges and pads of moss.
import { laySlabs, type SlabLook, stepUp } from './slabs';
import type { ShapeBuilder } from './workbench';

const GRANITE: SlabLook = {
  tops: [0x7f8cac, 0x9ea8c0],
  edge: 0xc8d2e6,
  courses: [0x4a5480, 0x5f6c9a],
  foot: 0x1e2038,
  bevel: 9,
  corner: 13,
  area: 19000,
  heights: [56, 92],
};
const MOSS: SlabLook = {
  ...GRANITE,
  tops: [0x56942e, 0x6aa436],
  edge: 0x8cc048,
  courses: [0x3c7428],
  bevel: 5,
};

export const graniteShape: ShapeBuilder = (bench, outline) =>
  Math.max(
    ...laySlabs(bench, outline, GRANITE).map((slab) => {
      if (bench.chance(0.55)) return stepUp(bench, slab, bench.between(18, 34), GRANITE).top;
      return bench.chance(0.5) ? stepUp(bench, slab, 7, MOSS).top : slab.top;
    }),
  );
