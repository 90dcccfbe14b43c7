// The garden: dark clipped hedges in bloom, in brick planters that part them from the lawn.
import { IcosahedronGeometry } from 'three';
import { type ColorRule, colorMix, type GroundPoint, noiseAt } from '../../../../kit3d/geometry';
import type { ShapeBuilder, Workbench } from '../../../scenery/stonework/workbench';
import { footprintOf } from '../footprint';
import { FOOT_HEIGHT, layBlock, layFoot, layInlay, panel, polygon, type Stone, star } from './masonry';

/**
 * Stacks foot, brick, kerb and hedge, each block starting at the height where the one below ends,
 * and then plants rows of rounded tufts on the flat top. One inset function shapes all the blocks
 * above the foot, for round and rectangular outlines alike, so their steps stay even all round.
 */
const FOOT = 0x2a1820;
const BRICK: Stone = { top: 0xa84430, edge: 0xc86040, flank: 0xd05c3c };
const KERB: Stone = { top: 0xc4b8a0, edge: 0xe0d8c4, flank: 0x9a8878 };
const HEDGE: Stone = { top: 0x1a6a3c, edge: 0x2c8a48, flank: 0x1c7044 };
const PETALS = [0xf080b0, 0xf4ecdc, 0xf8c040];
const HEIGHTS = { brick: 24, kerb: 31, hedge: 58 };
const TUFT = { spacing: 30, flatness: 0.62, bloomChance: 0.45 };

/**
 * Squaring with the sign kept holds the light green to the upper faces: a slope of 0.5 gets a
 * quarter of it, and a face turned down gets no positive share.
 */
const tuftColor: ColorRule = (x, y, z, normalY) =>
  colorMix(0x16643c, colorMix(0x34943c, 0x6cb444, noiseAt(0.05, x, y, z)), normalY * Math.abs(normalY));

export const gardenWall: ShapeBuilder = (bench, outline) => {
  const box = footprintOf(outline);
  const { centre, long, short } = box;
  const round = outline.length > 4;
  const inward = (margin: number) =>
    round ? polygon(centre, short / 2 - margin, 12) : panel(box, 0, long - 2 * margin, short - 2 * margin);
  layFoot(bench, outline, FOOT);
  layBlock(bench, inward(2.5), { from: FOOT_HEIGHT, to: HEIGHTS.brick, bevel: 1 }, BRICK);
  // The smaller margin lets the kerb overhang the brick by 2.
  layBlock(bench, inward(0.5), { from: HEIGHTS.brick, to: HEIGHTS.kerb, bevel: 2.5 }, KERB);
  layBlock(bench, inward(7), { from: HEIGHTS.kerb, to: HEIGHTS.hedge, bevel: 4 }, HEDGE);

  // The 14 is the hedge's inset on both sides. A wall of 200 by 100 gets round(86 / 42) = 2 rows,
  // a radius of 24.1 and round(186 / 33.7) = 6 tufts in each row.
  const rows = round ? 1 : Math.max(1, Math.round((short - 14) / (1.4 * TUFT.spacing)));
  const radius = (0.56 * Math.max(2, short - 14)) / rows;
  const count = round ? 1 : Math.max(1, Math.round((long - 14) / (1.4 * radius)));
  for (let row = 0; row < rows; row++) {
    const across = ((row + 0.5) / rows - 0.5) * (short - 14);
    for (const along of box.bays(count))
      plantTuft(bench, box.at(along * (1 - 20 / long), across), radius * bench.between(0.92, 1.1));
  }
  return HEIGHTS.hedge + TUFT.flatness * radius;
};

function plantTuft(bench: Workbench, at: GroundPoint, radius: number): void {
  // The centre lies 3 below the hedge top, so the lower half of the tuft is buried and no gap
  // shows.
  const lift = HEIGHTS.hedge - 3;
  const rise = TUFT.flatness * radius;
  bench.bake(
    new IcosahedronGeometry(1, 1),
    { at: bench.near(at, 2), lift, yaw: bench.angle(), scale: [radius, rise, radius] },
    { color: tuftColor, crease: 80 },
  );
  if (!bench.chance(TUFT.bloomChance)) return;
  const bloom = bench.near(at, 0.35 * radius);
  // The flower lies level with the tuft's crown, not on its slope, so the leaves do not cut
  // through it.
  layInlay(bench, star(bloom, 6.5, 4, 5), lift + rise, { color: bench.pick(PETALS) });
}
