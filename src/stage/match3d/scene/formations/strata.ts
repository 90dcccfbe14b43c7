// The canyon style: terraced slabs of banded red rock, and saguaros.
import { colorMix, noiseAt } from '../../../kit3d/geometry';
import { crown } from '../../scenery/stonework/ornaments';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { stepUp } from '../../scenery/stonework/slabs';
import type { Finish } from '../../scenery/stonework/workbench';
import { slabShape } from './slab-shape';

/**
 * Broad noise blends two reds, and faces that point mostly upward take 0.3 of a pale sand, so the
 * terraces stand out from their flanks.
 */
export const RED_ROCK: Finish = {
  color: (x, y, z, normalY) =>
    colorMix(colorMix(0xa9452a, 0xd9733d, noiseAt(0.1, x, y, z)), 0xf0c58a, normalY > 0.7 ? 0.3 : 0),
  crease: 32,
};

export const strataShape = slabShape(SLAB_LOOKS.strata, (bench, slab) => {
  if (bench.chance(0.22)) return crown(bench, slab, 'cactus', 0.6);
  let terrace = slab;
  // Each step rests on the one before, and the first failed draw ends the climb. Of the slabs
  // without a cactus about 30 in 100 stay plain, 21 get one step and 49 get two.
  for (let step = 0; step < 2 && bench.chance(0.7); step++)
    terrace = stepUp(bench, terrace, bench.between(20, 30), SLAB_LOOKS.strata);
  return terrace.top;
});
