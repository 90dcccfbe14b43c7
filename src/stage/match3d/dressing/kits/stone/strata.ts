// The strata kit: mesas, hoodoos, boulders and ledges of sunlit sandstone, and cacti.
import { TAU } from '../../../../../game/core/numbers';
import { type Outline, pointAround, type Random } from '../../../../kit3d/geometry';
import { adorn } from '../../../scenery/stonework/ornaments';
import { SLAB_LOOKS } from '../../../scenery/stonework/slab-looks';
import { raiseSlab, type SlabLook } from '../../../scenery/stonework/slabs';
import type { Workbench } from '../../../scenery/stonework/workbench';
import type { DressingKit } from '../types';
import { type SlabRecipe, type SlabRow, slabPieces } from './slab-piece';

/** Radius and thickness of each tier, from the ground up. */
type Tiers = readonly (readonly [number, number])[];

/**
 * Makes sandstone pieces by piling rough six-sided slabs, given in the table as a radius and
 * thickness for each tier. `stack` turns the tiers into a recipe, `roughRound` draws a fresh
 * outline for each of them from the bench, and each slab starts at the top of the one below. Cacti
 * skip this and come from `adorn`.
 */
const CENTRE = { x: 0, y: 0 };
const SANDSTONE: SlabLook = {
  ...SLAB_LOOKS.strata,
  tops: [0xd0804c, 0xe09c5c],
  edge: 0xf8d098,
  courses: [0x742420, 0xa84828],
  bevel: 7,
  corner: 10,
};

const PIECES: readonly SlabRow[] = [
  [
    'mesa-a',
    'mass',
    stack([
      [70, 34],
      [50, 30],
      [32, 26],
    ]),
  ],
  [
    'mesa-b',
    'mass',
    stack([
      [62, 48],
      [44, 40],
    ]),
  ],
  [
    'mesa-c',
    'mass',
    stack(
      [
        [76, 30],
        [44, 34],
      ],
      1.2,
    ),
  ],
  [
    'mesa-d',
    'mass',
    stack([
      [60, 36],
      [48, 34],
      [36, 32],
    ]),
  ],
  ['butte-e', 'mass', stack([[72, 42]], 1.15)],
  [
    'hoodoo-a',
    'accent',
    stack([
      [30, 26],
      [20, 34],
      [32, 20],
    ]),
  ],
  [
    'hoodoo-b',
    'accent',
    stack([
      [28, 34],
      [18, 40],
      [27, 18],
    ]),
  ],
  ['cactus-a', 'accent', cactus(0.75)],
  ['cactus-b', 'accent', cactus(0.55)],
  ['boulder-a', 'accent', stack([[34, 26]])],
  [
    'boulder-b',
    'accent',
    stack([
      [32, 20],
      [20, 16],
    ]),
  ],
  ['ledge-a', 'edge', stack([[24, 24]], 1.5)],
  ['ledge-b', 'edge', stack([[22, 18]], 1.4)],
  [
    'ledge-c',
    'edge',
    stack(
      [
        [26, 18],
        [18, 14],
      ],
      1.5,
    ),
  ],
  ['ledge-d', 'edge', stack([[20, 14]], 1.3)],
];

/**
 * Rows draw their seeds from `rng` in order, so a row put in the middle reseeds those after it,
 * while one added at the end leaves the rest as they were.
 */
export function buildKit(rng: Random): DressingKit {
  return { kind: 'strata', pieces: slabPieces(rng, PIECES) };
}

function stack(tiers: Tiers, stretch = 1): SlabRecipe {
  return (bench) => {
    let base = 0;
    // The next tier starts at the top that `raiseSlab` reports, not at a sum of thicknesses, so
    // the tiers meet even if the two differ. By thickness alone `mesa-a` changes tier at 34 and 64
    // and ends at 90.
    for (const [radius, thickness] of tiers)
      base = raiseSlab(bench, roughRound(bench, radius, stretch), base, base + thickness, SANDSTONE).top;
  };
}

function cactus(scale: number): SlabRecipe {
  return (bench) => adorn(bench, 'cactus', { at: CENTRE, base: 0, scale });
}

function roughRound(bench: Workbench, radius: number, stretch: number): Outline {
  const corners = 6;
  const turn = bench.angle();
  return Array.from({ length: corners }, (_, corner) => {
    // Corners are 60 degrees apart and stray by at most 12, so neighbours keep at least 36 between
    // them and the outline cannot cross itself.
    const bearing = turn + (TAU * (corner + bench.plusMinus(0.2))) / corners;
    const { x, y } = pointAround(CENTRE, bearing, radius * bench.between(0.9, 1.1));
    return { x: x * stretch, y };
  });
}
