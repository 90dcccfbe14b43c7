// The basalt style: blunt blue-black columns of many heights, with lava glowing at their feet and between them.
import { laySlabs, type SlabLook, stepUp } from './slabs';
import type { ShapeBuilder } from './workbench';

const BASALT: SlabLook = {
  tops: [0x6c6c90, 0x8c8aac],
  edge: 0xb8b4d4,
  courses: [0x3a2844, 0x464068],
  foot: 0xe8480c,
  footGlow: 0.6,
  bevel: 6,
  corner: 9,
  area: 8500,
  heights: [48, 98],
};
const SPIRE: SlabLook = { ...BASALT, foot: 0x1a1626 };

export const basaltShape: ShapeBuilder = (bench, outline) =>
  Math.max(
    ...laySlabs(bench, outline, BASALT).map((slab) =>
      bench.chance(0.25) ? stepUp(bench, slab, bench.between(16, 34), SPIRE).top : slab.top,
    ),
  );
