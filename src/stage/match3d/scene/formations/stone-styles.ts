// The styles that differ only in their stone and in what stands on it.
import { crown } from '../../scenery/stonework/ornaments';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { type SlabLook, stepUp } from '../../scenery/stonework/slabs';
import type { ShapeBuilder } from '../../scenery/stonework/workbench';
import { slabShape } from './slab-shape';
import { snowboundWall } from './snowbound';

const SPIRE: SlabLook = { ...SLAB_LOOKS.basalt, foot: 0x1a1626 };

/** Big blue-grey slabs with ledges, cool against grass and earth. */
export const graniteShape = slabShape(SLAB_LOOKS.granite, (bench, slab) =>
  bench.chance(0.55)
    ? stepUp(bench, slab, bench.between(18, 34), SLAB_LOOKS.granite).top
    : crown(bench, slab, bench.pick(bench.growth.sprigs), 0.55),
);

/** Blunt columns of many heights, with lava glowing at their feet and between them. */
export const basaltShape = slabShape(SLAB_LOOKS.basalt, (bench, slab) =>
  bench.chance(0.25) ? stepUp(bench, slab, bench.between(16, 34), SPIRE).top : slab.top,
);

/** Great blocks of pale marble on dark courses, some with a column still standing. */
export const ruinShape = slabShape(SLAB_LOOKS.ruin, (bench, slab, index) => {
  if (index % 3 === 0) return crown(bench, slab, 'column');
  return bench.chance(0.45) ? stepUp(bench, slab, bench.between(16, 24), SLAB_LOOKS.ruin).top : slab.top;
});

/** Deep blue ice from which bright crystals break. */
const bareIce = slabShape(SLAB_LOOKS.crystal, (bench, slab, index) =>
  index % 3 === 2
    ? stepUp(bench, slab, bench.between(16, 28), SLAB_LOOKS.crystal).top
    : crown(bench, slab, 'crystals', 1),
);

export const crystalShape: ShapeBuilder = (bench, outline) =>
  (bench.growth.snow === undefined ? bareIce : snowboundWall)(bench, outline);

/** Pale violet rock, light against the cavern's floor, that carries glowing mushrooms. */
export const mushroomShape = slabShape(SLAB_LOOKS.mushroom, (bench, slab, index) =>
  index % 2 === 1
    ? stepUp(bench, slab, bench.between(16, 28), SLAB_LOOKS.mushroom).top
    : crown(bench, slab, 'mushrooms'),
);
