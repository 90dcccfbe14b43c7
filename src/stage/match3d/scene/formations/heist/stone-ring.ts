// The ring: blue standing stones with glowing runes, and the stepped plaza in their middle.
import { TAU } from '../../../../../game/core/numbers';
import { type GroundPoint, type Outline, pointAround } from '../../../../kit3d/geometry';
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

const FOOT = 0x1a1a30;
const BLUESTONE: Stone = { top: 0x8e9cd0, edge: 0xbcc8f0, flank: 0x6c72bc };
const STEP: Stone = { top: 0x6874b0, edge: 0xa4b0e4, flank: 0x585aa4 };
const CARVED = { color: 0x34346a };
const RUNE = { color: 0x4ee0cc, glow: 0.5 };
/** As wide as it is, it must not outshine the fight. */
const DIAL = { color: 0x3c8c98, glow: 0.1 };

/** It blocks, so it rises as high as a fighter before its first step. Wide, low steps would look like a way up. */
const PLAZA = { leastArea: 60000, rises: [52, 13], tread: 15, knob: 12, rays: 8 };
const PODIUM: Stone = { top: 0x8e9ad0, edge: 0xd0daff, flank: 0x40407a };
/** From this many times as long as wide, an obstacle is a row of stones. */
const ROW = 1.7;
const CAP_HEIGHT = 9;

export const stoneRingWall: ShapeBuilder = (bench, outline) => {
  const box = footprintOf(outline);
  layFoot(bench, outline, FOOT);
  if (box.width * box.depth > PLAZA.leastArea) return buildPlaza(bench, box);
  const round = outline.length > 4;
  if (round) return raiseStone(bench, box.centre, polygon(box.centre, box.short / 2), box.short, 92);
  const bays = box.bays(box.long / box.short < ROW ? 1 : Math.round(box.long / (1.2 * box.short)));
  const length = box.long / bays.length;
  const heights = bays.map((along) => {
    const stone = panel(box, along, length - 3, box.short - 3, 0.2 * box.short);
    return raiseStone(bench, box.at(along), stone, Math.min(length, box.short), bench.between(56, 80));
  });
  return Math.max(...heights);
};

/** A rough stone under a smaller cap, which bears a rune. */
function raiseStone(
  bench: Workbench,
  at: GroundPoint,
  outline: Outline,
  width: number,
  height: number,
): number {
  const hewn = (share: number) =>
    outline.map(({ x, y }) => {
      const reach = share * bench.between(0.94, 1);
      return { x: at.x + (x - at.x) * reach, y: at.y + (y - at.y) * reach };
    });
  const shade = bench.between(0.88, 1.08);
  const bevel = Math.min(6, 0.09 * width);
  const waist = height * bench.between(0.35, 0.55);
  const top = height + CAP_HEIGHT;
  layBlock(bench, hewn(1), { from: FOOT_HEIGHT, to: waist, bevel: bevel / 2, shade }, STEP);
  layBlock(bench, hewn(0.94), { from: waist, to: height, bevel, shade }, BLUESTONE);
  layBlock(bench, hewn(0.62), { from: height, to: top, bevel: bevel / 2, shade: 1.1 * shade }, BLUESTONE);
  const carved = layInlay(bench, polygon(at, 0.21 * width), top, CARVED);
  layInlay(bench, star(at, 0.18 * width, 0.07 * width, bench.pick([3, 4])), carved, RUNE);
  return top;
}

function buildPlaza(bench: Workbench, box: Footprint): number {
  const { centre, long, short } = box;
  let top = FOOT_HEIGHT;
  let trim = 0;
  for (const [step, rise] of PLAZA.rises.entries()) {
    trim = 4 + 2 * PLAZA.tread * step;
    const slab = panel(box, 0, long - trim, short - trim, 6 + 12 * step);
    layBlock(bench, slab, { from: top, to: top + rise, bevel: 6, shade: 0.9 + 0.1 * step }, PODIUM);
    top += rise;
  }
  buildDial(bench, centre, 0.36 * (short - trim), top);
  const [reachX, reachY] = [box.width, box.depth].map((side) => (side - trim) / 2 - 36);
  for (const sideX of [-1, 1]) {
    for (const sideY of [-1, 1]) {
      const at = { x: centre.x + sideX * reachX, y: centre.y + sideY * reachY };
      layBlock(bench, polygon(at, 21), { from: top, to: top + PLAZA.knob, bevel: 4 }, BLUESTONE);
      layInlay(bench, star(at, 11, 4, 4), top + PLAZA.knob, RUNE);
    }
  }
  return top + PLAZA.knob;
}

function buildDial(bench: Workbench, centre: GroundPoint, radius: number, on: number): void {
  const top = on + 8;
  layBlock(bench, polygon(centre, 1.16 * radius, 16), { from: on, to: top, bevel: 4 }, BLUESTONE);
  const carved = layInlay(bench, polygon(centre, radius, 16), top, CARVED);
  layRing(bench, centre, [0.84 * radius, 0.9 * radius], carved, DIAL);
  layInlay(bench, star(centre, 0.52 * radius, 0.22 * radius, PLAZA.rays), carved, DIAL);
  for (let ray = 0; ray < PLAZA.rays; ray++) {
    const at = pointAround(centre, (TAU * (ray + 0.5)) / PLAZA.rays, 0.66 * radius);
    layInlay(bench, polygon(at, 0.07 * radius, 6), carved, DIAL);
  }
}
