// The ruin kit: marble columns, broken walls, tumbled blocks, a fallen drum and an arch.
import { Vector3 } from 'three';
import { pointAround, type Random, rectangleOutline } from '../../../../kit3d/geometry';
import { MARBLE, type Pillar, pillar } from '../../../scenery/stonework/monuments';
import { type Hoop, ORIGIN, Sheet } from '../../../scenery/stonework/sheet';
import { SLAB_LOOKS } from '../../../scenery/stonework/slab-looks';
import { raiseSlab, type SlabLook } from '../../../scenery/stonework/slabs';
import type { Workbench } from '../../../scenery/stonework/workbench';
import type { DressingKit } from '../types';
import { type SlabRecipe, type SlabRow, slabPieces } from './slab-piece';

/**
 * Builds ruins out of two kinds of part. Blocks and the lintel are outlines raised to slabs in the
 * `ASHLAR` look, while columns and the drum are modelled on a `Sheet` through `turned`. The
 * recipes add to the bench they get, and `slabPieces` merges what lies there, running the recipe
 * anew for each level with the same seed. Random choices therefore have to come from the bench, or
 * the two levels would differ.
 */
const ASHLAR: SlabLook = {
  ...SLAB_LOOKS.ruin,
  tops: [0xc8bcb8, 0xe0d8c8],
  courses: [0x846884],
  bevel: 4,
  corner: 4,
};
const BLOCK = { length: 46, depth: 40, height: 24 };
const ARCH = { foot: 34, height: 78, girth: 0.6 };

const PIECES: readonly SlabRow[] = [
  ['column-tall', 'accent', column({ height: 130, isWhole: true })],
  ['column-snapped', 'accent', column({ height: 88, isWhole: false })],
  ['column-stump', 'accent', column({ height: 46, isWhole: false })],
  ['wall-a', 'mass', wall([2, 2, 1])],
  ['wall-b', 'mass', wall([2, 1])],
  ['wall-corner', 'mass', corner],
  ['rubble-a', 'mass', rubble(3)],
  ['rubble-b', 'mass', rubble(2)],
  ['drum', 'accent', drum],
  ['arch', 'mass', arch],
  ['wall-low-a', 'edge', wall([2])],
  ['wall-low-b', 'edge', wall([1])],
  ['rubble-bank-a', 'edge', rubble(2)],
  ['rubble-bank-b', 'edge', rubble(1)],
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'ruin', pieces: slabPieces(rng, PIECES) };
}

function column(shape: Pillar): SlabRecipe {
  return (bench) => turned(bench, (sheet) => pillar(sheet, ORIGIN, shape));
}

/** By the number of blocks in each course, from the ground up. */
function wall(courses: readonly number[]): SlabRecipe {
  return (bench) => {
    // Every course is centred by the ground course, not by its own count, so that blocks stand
    // above one another. Before jitter, [2, 2, 1] puts the lower blocks at -23 and 23 and the
    // single top one at -23, which leaves a step.
    courses.forEach((blocks, course) => {
      for (let block = 0; block < blocks; block++)
        lay(bench, (block - (courses[0] - 1) / 2) * BLOCK.length + bench.plusMinus(2), 0, course);
    });
  };
}

function corner(bench: Workbench): void {
  const [left, back] = [-BLOCK.length / 2, -BLOCK.depth / 2];
  lay(bench, -left, back, 0);
  lay(bench, left, -back, 0);
  lay(bench, left, back, 0);
  lay(bench, left, back, 1);
}

function rubble(blocks: number): SlabRecipe {
  return (bench) => {
    for (let block = 0; block < blocks; block++) {
      // Bearings of 0, 2.2 and 4.4 spread up to three blocks around the middle, and a lone block
      // stays at the centre. Only the turn and height of each are random.
      const at = pointAround({ x: 0, y: 0 }, 2.2 * block, blocks > 1 ? 27 : 0);
      const turn = bench.angle();
      const outline = [0, 1, 2, 3].map((quarter) =>
        pointAround(at, turn + (quarter * Math.PI) / 2, 28 - 3 * block),
      );
      raiseSlab(bench, outline, 0, bench.between(20, 34), ASHLAR);
    }
  };
}

function drum(bench: Workbench): void {
  const [dark, base, light] = MARBLE;
  const hoops: Hoop[] = [
    [0, -26, dark],
    [20, -26, base],
    [20, 26, light],
    [0, 26, dark],
  ];
  const lying = { sides: 12, ribs: 0.1, faceted: true, axis: new Vector3(0, 0, 1), turn: Math.PI / 2 };
  // The axis lies 20 up, equal to the hoop radius, so the drum rests on the ground.
  turned(bench, (sheet) => sheet.lathe(new Vector3(0, 20, 0), hoops, lying));
}

function arch(bench: Workbench): void {
  for (const side of [-1, 1])
    turned(bench, (sheet) => pillar(sheet, new Vector3(side * ARCH.foot, 0, 0), { ...ARCH, isWhole: true }));
  // The lintel starts at the height given to the columns, 78, and reaches 56 to each side, 22 past
  // the column axes at 34.
  raiseSlab(bench, rectangleOutline({ x: 0, y: 0 }, 56, 20), ARCH.height, ARCH.height + 18, ASHLAR);
}

function lay(bench: Workbench, x: number, y: number, course: number): void {
  // One unit over on each side: blocks set 46 apart are 48 long, so they overlap by 2 before
  // jitter.
  const outline = rectangleOutline({ x, y }, BLOCK.length / 2 + 1, BLOCK.depth / 2 + 1);
  raiseSlab(bench, outline, course * BLOCK.height, (course + 1) * BLOCK.height, ASHLAR);
}

function turned(bench: Workbench, model: (sheet: Sheet) => void): void {
  const sheet = new Sheet();
  model(sheet);
  bench.parts.push(sheet.part());
}
