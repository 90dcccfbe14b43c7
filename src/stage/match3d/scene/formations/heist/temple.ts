// The temple: teal walls under ivory coping with terracotta and gold inlay, which stand out on its sandy floor.
import { own } from '../../../../../game/core/own';
import type { Outline } from '../../../../kit3d/geometry';
import type { ShapeBuilder, Workbench } from '../../../scenery/stonework/workbench';
import { type Footprint, footprintOf } from '../footprint';
import {
  FOOT_HEIGHT,
  layBlock,
  layFoot,
  layInlay,
  layRing,
  panel,
  polygon,
  type Stone,
  star,
} from './masonry';

/**
 * Builds one solid of a temple set from an outline and a role. A dark foot goes down first; the
 * role may then pick a round column, and otherwise the proportions decide between a single squat
 * block and a wall split into bays. The builders stack their pieces upward from that foot, handing
 * the same bench along, and return the height they reached to the caller.
 */
const FOOT = 0x1c2230;
const TEAL: Stone = { top: 0x23949a, edge: 0x52c4bc, flank: 0x22a0aa };
const IVORY: Stone = { top: 0xd6d2c4, edge: 0xf4f0e2, flank: 0xb8b0b0 };
const TERRACOTTA: Stone = { top: 0xb4503a, edge: 0xe8784a, flank: 0xcc5034 };
const GOLD: Stone = { top: 0xe0a428, edge: 0xf8d468, flank: 0xe8a428, glow: 0.15 };
const GOLD_INLAY = { color: 0xe8ac2c, glow: 0.2 };
const TEAL_INLAY = { color: 0x188690 };

const WALL_HEIGHTS = { wing: 78, divider: 86, ruin: 56, altar: 44 };
const COLUMN_HEIGHTS = { colonnade: 92, gate: 108, statue: 112 };
const BAY_LENGTH = 78;
const COPING = 13;
/** Anything less than this many times as long as wide is one block. */
const SQUAT = 1.7;

export const templeWall: ShapeBuilder = (bench, outline, role) => {
  const box = footprintOf(outline);
  layFoot(bench, outline, FOOT);
  const column = own(COLUMN_HEIGHTS, role);
  if (column) return buildColumn(bench, box, column, role === 'colonnade' ? TEAL : TERRACOTTA);
  // Tested after the columns, so a squat outline of any other role becomes an altar: a wing of 100
  // by 70 has a ratio of 1.43 and gets the altar's height of 44 instead of its own 78.
  if (box.long / box.short < SQUAT) return buildAltar(bench, box);
  return buildWall(bench, box, own(WALL_HEIGHTS, role) ?? WALL_HEIGHTS.divider, role === 'ruin');
};

function buildWall(bench: Workbench, box: Footprint, height: number, ruined: boolean): number {
  const { long, short } = box;
  layBlock(bench, panel(box, 0, long - 3, short - 3), { from: FOOT_HEIGHT, to: 21, bevel: 3 }, TERRACOTTA);
  // A wall 400 long makes round(5.13) = 5 bays of 79.6 each; a short one still gets two.
  const bays = box.bays(Math.max(2, Math.round(long / BAY_LENGTH)));
  const length = (long - 2) / bays.length;
  const tops = bays.map((along, bay) => {
    // End bays stand 8 higher, so a wing of four bays runs 86, 78, 78, 86. A ruin's bays lose up
    // to 16, which leaves the lowest neck at 56 - 16 - 13 = 27, still above the plinth's 21.
    const top = height - (ruined ? bench.between(0, 16) : 0) + (bay === 0 || bay === bays.length - 1 ? 8 : 0);
    const neck = top - COPING;
    const shade = bench.between(0.9, 1.05);
    layBlock(bench, panel(box, along, length - 4, short - 10), { from: 21, to: neck, bevel: 1, shade }, TEAL);
    // The band covers the top 9 units of the teal block and is 4 wider across, so it stands 2
    // proud on either side.
    if (!ruined)
      layBlock(bench, panel(box, along, length - 2, short - 6), { from: neck - 9, to: neck, bevel: 1 }, GOLD);
    layBlock(
      bench,
      panel(box, along, length - 2, short - 3),
      { from: neck, to: top, bevel: 5, shade },
      IVORY,
    );
    const tile = panel(box, along, length - 24, short - 25, 4);
    const gem = star(box.at(along), 0.24 * Math.min(length, short), 0.11 * Math.min(length, short), 4);
    layTile(bench, tile, gem, top, bay % 2 === 0 ? TEAL : TERRACOTTA);
    return top;
  });
  return Math.max(...tops);
}

function layTile(bench: Workbench, tile: Outline, emblem: Outline, on: number, stone: Stone): void {
  layBlock(bench, tile, { from: on, to: on + 3, bevel: 2 }, stone);
  layInlay(bench, emblem, on + 3, GOLD_INLAY);
}

function buildAltar(bench: Workbench, box: Footprint): number {
  const { centre, long, short } = box;
  const top = WALL_HEIGHTS.altar;
  const neck = top - COPING;
  layBlock(bench, panel(box, 0, long - 6, short - 6), { from: FOOT_HEIGHT, to: neck, bevel: 1 }, TEAL);
  layBlock(bench, panel(box, 0, long - 3, short - 3), { from: neck, to: top, bevel: 5 }, IVORY);
  const sun = star(centre, 0.27 * short, 0.16 * short, 8);
  layTile(bench, panel(box, 0, long - 24, short - 24), sun, top, TERRACOTTA);
  // The tile adds 3 to the coping, so an altar reports 47.
  return top + 3;
}

function buildColumn(bench: Workbench, { centre, short }: Footprint, height: number, shaft: Stone): number {
  const radius = short / 2;
  const neck = height - COPING;
  // Sizes are shares of half the short side, which keeps the column round on an oblong outline.
  const drum = (share: number, from: number, to: number, bevel: number, stone: Stone) =>
    layBlock(bench, polygon(centre, share * radius), { from, to, bevel }, stone);
  drum(0.98, FOOT_HEIGHT, 22, 4, IVORY);
  drum(0.76, 22, neck, 1, shaft);
  drum(0.86, neck - 11, neck, 1, GOLD);
  drum(1.04, neck, height, 4, IVORY);
  const inlaid = layInlay(bench, polygon(centre, 0.66 * radius), height, TEAL_INLAY);
  // Starts from the height that laying the disc returned, so the ring is stacked on the disc.
  layRing(bench, centre, [0.22 * radius, 0.4 * radius], inlaid, GOLD_INLAY);
  return height;
}
