// The garden style: a clipped, flowering hedge between two rows of planter stones.
import { smoothstep } from '../../../../game/core/numbers';
import { type ColorRule, colorMix, fbmNoise3, noiseAt, vnoise3 } from '../../../kit3d/geometry';
import { footprintOf } from './footprint';
import type { Finish, ShapeBuilder } from './workbench';

/**
 * Grows the hedge as one mound over the outline, then sets a row of blocks along each long side.
 * The mound's shape and its colour rule are given the same offset and height, so leaves and
 * flowers follow how high the hedge really stands.
 */
const PLANTER: Finish = {
  color: (x, y, z, normalY) =>
    colorMix(colorMix(0x9a9484, 0xb9b19a, noiseAt(0.2, x, y, z)), 0x6f8f3c, normalY > 0.7 ? 0.25 : 0),
  crease: 35,
};

export const hedgeShape: ShapeBuilder = (bench, outline) => {
  const offset = bench.between(0, 50);
  const height = bench.between(64, 72);
  const hedge = bench.mound(outline, {
    step: bench.byDetail(6.5, 10),
    faceted: 34,
    maxVerts: bench.byDetail(8000, 3200),
    // The height is 0 at the edge and full from a depth of 14. The root steepens the sides:
    // halfway in, at 7, it is already 0.71 of the full height instead of 0.5.
    fn: (x, z, depth) => {
      const lumps =
        0.16 * (fbmNoise3(0.09 * x + offset, 1, 0.09 * z, 3) - 0.5) + 0.035 * vnoise3(0.5 * x, 3, 0.5 * z);
      return height * Math.sqrt(smoothstep(0, 14, depth)) * (1 + lumps);
    },
    col: hedgeColor(offset, height),
  });

  const box = footprintOf(outline);
  // A length of 230 gives 5 shares of 46, each with a stone of 42.3, which leaves the joints.
  const count = Math.max(2, Math.round(box.long / 46));
  for (const side of [-1, 1]) {
    for (const along of box.bays(count)) {
      bench.bake(
        bench.block(...box.size((0.92 * box.long) / count, 8, 9), 2),
        { at: box.at(along, side * (box.short / 2 + 2)), lift: 3.2, yaw: bench.plusMinus(0.03) },
        PLANTER,
      );
    }
  }
  return Math.max(hedge.top, height);
};

function hedgeColor(offset: number, height: number): ColorRule {
  return (x, y, z, normalY) => {
    // Lumps can lift a leaf above the planned height, so the share is capped at 1.
    const rise = Math.min(1, y / height);
    const shoots = 1.1 * (noiseAt(0.32, x, y, z) - 0.35) * (0.4 + 0.6 * rise);
    const sun = normalY > 0.75 ? 0.45 * fbmNoise3(0.07 * x + offset, 0.05 * y, 0.07 * z, 3) : 0;
    const leaves = colorMix(colorMix(colorMix(0x1f4a1c, 0x3f7d2c, rise), 0x6aa83c, shoots), 0x86bd4a, sun);
    const blooms = rise > 0.25 && vnoise3(0.4 * x + 9, 0.4 * y, 0.4 * z) > 0.88;
    return blooms ? colorMix(leaves, vnoise3(0.9 * x, y, 0.9 * z) > 0.5 ? 0xf4a3c6 : 0xfff0c4, 0.85) : leaves;
  };
}
