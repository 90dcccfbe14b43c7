// What the natural styles share: slabs that fill the outline, sprigs along their edges, and something on top of each.
import { garnish } from '../../scenery/stonework/ornaments';
import { laySlabs, type Slab, type SlabLook } from '../../scenery/stonework/slabs';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';

/** Returns the height reached. */
type Topping = (bench: Workbench, slab: Slab, index: number) => number;

export function slabShape(look: SlabLook, topping: Topping): ShapeBuilder {
  return (bench, outline) =>
    Math.max(
      ...laySlabs(bench, outline, look).map((slab, index) => {
        garnish(bench, slab);
        return topping(bench, slab, index);
      }),
    );
}
