// The ring: old standing stones, joined in pairs by a lintel, and the paved barrow in their middle. A sign on them glows
// in the colour of the team whose nest is near.
import { HEISTMAP } from '../../../../../game/arenas';
import { TAU } from '../../../../../game/core/numbers';
import { type GroundPoint, type Outline, pointAround, rectangleOutline } from '../../../../kit3d/geometry';
import { adorn } from '../../../scenery/stonework/ornaments';
import type { ShapeBuilder, Workbench } from '../../../scenery/stonework/workbench';
import { type Footprint, footprintOf } from '../footprint';
import { FOOT_HEIGHT, layBlock, layFoot, layInlay, layRing, panel, polygon, type Stone } from './masonry';

const FOOT = 0x1c1c30;
const GRANITE: Stone = { top: 0x8490b8, edge: 0xc0cae8, flank: 0x565c94 };
const WEATHERED: Stone = { top: 0x6c769c, edge: 0xa0aac8, flank: 0x4a5084 };
const PAVING: Stone = { top: 0x6c789c, edge: 0x98a4c4, flank: 0x4c5480 };
const KERB: Stone = { top: 0x7c88b0, edge: 0xb8c4e4, flank: 0x44487c };
const MOSS = { color: 0x5c8444 };
const TURF = { color: 0x3c5c54 };

const CARVED = { color: 0x262a50 };
const SIGNS = { A: 0x2c84ff, B: 0xff4834, none: 0xe8a830 };
const SIGN_GLOW = 0.35;
/** From the middle of the arena, in shares of its width. */
const NO_MANS_LAND = 0.24;

const HEIGHTS = { menhir: [64, 84], post: 56, lintel: 76, round: 92 } as const;
const POST_SHARE = 0.7;

/** It blocks, so it rises as high as a fighter before its first step. Wide, low steps would look like a way up. */
const BARROW = { leastArea: 60000, rises: [52, 10], tread: 16 };
const DISC = { radii: [62, 112, 160], stones: [10, 15], joint: 5, height: 5 };
const SLAB = { size: 50, joint: 5, height: 4, missing: 0.1 };
/** Of the gates on the barrow. They stand far enough in to hide nobody behind it. */
const GATE = { outX: 186, outY: 122, turn: 0.62, width: 112, depth: 34, post: 52, lintel: 74 };
const ALTAR = 1.45;
/** From this many times as long as wide, an obstacle is a row of stones. */
const ROW = 1.7;

export const stoneRingWall: ShapeBuilder = (bench, outline) => {
  const box = footprintOf(outline);
  layFoot(bench, outline, FOOT);
  if (box.width * box.depth > BARROW.leastArea) return buildBarrow(bench, box);
  if (outline.length > 4)
    return raiseMenhir(bench, box.centre, polygon(box.centre, box.short / 2), box.short, HEIGHTS.round);
  const pairs = box.long / box.short < ROW ? 0 : Math.max(1, Math.round(box.long / (2.4 * box.short)));
  if (pairs === 0) {
    const stone = panel(box, 0, box.long - 3, box.short - 3, 0.2 * box.short);
    return raiseMenhir(bench, box.centre, stone, box.short, bench.between(...HEIGHTS.menhir));
  }
  for (const along of box.bays(pairs)) joinStones(bench, box, along, box.long / pairs);
  return HEIGHTS.lintel;
};

/** A rough stone, mossy on its shaded side, with the sign on top. */
function raiseMenhir(
  bench: Workbench,
  at: GroundPoint,
  outline: Outline,
  width: number,
  height: number,
): number {
  const shade = bench.between(0.9, 1.08);
  const waist = height * bench.between(0.4, 0.6);
  layBlock(bench, hewn(bench, at, outline, 1), { from: FOOT_HEIGHT, to: waist, bevel: 4, shade }, WEATHERED);
  layBlock(
    bench,
    hewn(bench, at, outline, 0.9),
    { from: waist, to: height, bevel: 0.14 * width, shade },
    GRANITE,
  );
  const moss = { x: at.x + 0.16 * width, y: at.y + 0.14 * width };
  const carved = layInlay(bench, hewn(bench, moss, polygon(moss, 0.16 * width, 7), 1), height, MOSS);
  laySign(bench, at, 0.21 * width, carved);
  return height;
}

function hewn(bench: Workbench, at: GroundPoint, outline: Outline, share: number): Outline {
  return outline.map(({ x, y }) => {
    const reach = share * bench.between(0.9, 1);
    return { x: at.x + (x - at.x) * reach, y: at.y + (y - at.y) * reach };
  });
}

function joinStones(bench: Workbench, box: Footprint, along: number, length: number): void {
  const { short } = box;
  for (const side of [-1, 1]) {
    const post = panel(box, along + (side * length) / 4, (POST_SHARE * length) / 2, short - 6, 9);
    const shade = bench.between(0.9, 1.05);
    layBlock(bench, post, { from: FOOT_HEIGHT, to: HEIGHTS.post, bevel: 4, shade }, WEATHERED);
  }
  const at = box.at(along);
  const lintel = hewn(bench, at, panel(box, along, length - 6, short - 4, 11), 1);
  const shade = bench.between(0.94, 1.06);
  layBlock(bench, lintel, { from: HEIGHTS.post, to: HEIGHTS.lintel, bevel: 7, shade }, GRANITE);
  const moss = box.at(along + (bench.chance(0.5) ? 0.34 : -0.34) * length, 0.1 * short);
  layInlay(bench, hewn(bench, moss, polygon(moss, 0.2 * short, 7), 1), HEIGHTS.lintel, MOSS);
  laySign(bench, at, 0.25 * short, HEIGHTS.lintel);
}

/** A ring round a dot, on a dark disc. */
function laySign(bench: Workbench, at: GroundPoint, radius: number, on: number): void {
  const { W } = HEISTMAP.sizeOf('ring');
  const team = Math.abs(at.x - W / 2) < NO_MANS_LAND * W ? 'none' : at.x < W / 2 ? 'A' : 'B';
  const sign = { color: SIGNS[team], glow: SIGN_GLOW };
  const carved = layInlay(bench, polygon(at, 1.25 * radius), on, CARVED);
  layRing(bench, at, [0.62 * radius, radius], carved, sign);
  layInlay(bench, polygon(at, 0.34 * radius, 6), carved, sign);
}

/** Kerbs with turf between them, and on it a paved disc among loose slabs. */
function buildBarrow(bench: Workbench, box: Footprint): number {
  const { centre, long, short } = box;
  let top = FOOT_HEIGHT;
  let trim = 0;
  for (const [step, rise] of BARROW.rises.entries()) {
    trim = 4 + 2 * BARROW.tread * step;
    const slab = panel(box, 0, long - trim, short - trim, 6 + 12 * step);
    layBlock(bench, slab, { from: top, to: top + rise, bevel: 6, shade: 0.92 + 0.08 * step }, KERB);
    top += rise;
  }
  const inner = trim + 2 * BARROW.tread;
  const turf = layInlay(bench, panel(box, 0, long - inner, short - inner, 16), top, TURF);
  const [discRadius] = DISC.radii.slice(-1);
  for (const slab of slabsOn(bench, centre, box.width - inner, box.depth - inner, discRadius + 8))
    layBlock(
      bench,
      slab,
      { from: top, to: turf + SLAB.height, bevel: 3, shade: bench.between(0.88, 1.04) },
      PAVING,
    );
  for (const [ring, count] of DISC.stones.entries()) {
    for (let stone = 0; stone < count; stone++) {
      const wedge = wedgeOf(
        centre,
        DISC.radii[ring],
        DISC.radii[ring + 1],
        (stone + 0.5 * ring) / count,
        1 / count,
      );
      const shade = bench.between(0.92, 1.08);
      layBlock(bench, wedge, { from: top, to: turf + DISC.height, bevel: 3, shade }, GRANITE);
    }
  }
  return turf + DISC.height;
}

/** What all are after, carved in stone, amid four old gates that look at it. */
export function crownBarrow(bench: Workbench, centre: GroundPoint, base: number): void {
  adorn(bench, 'eggAltar', { at: centre, base, scale: ALTAR, yaw: 0 });
  for (const [sideX, sideY] of [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ]) {
    const at = { x: centre.x + sideX * GATE.outX, y: centre.y + sideY * GATE.outY };
    const turn = -GATE.turn * sideX * sideY;
    const shade = bench.between(0.94, 1.06);
    const post = base + GATE.post;
    for (const end of [-1, 1]) {
      const stone = turned(at, turn, 0.3 * end * GATE.width, 0.26 * GATE.width, GATE.depth);
      layBlock(bench, stone, { from: base, to: post, bevel: 4, shade }, WEATHERED);
    }
    const lintel = hewn(bench, at, turned(at, turn, 0, GATE.width, GATE.depth + 8), 1);
    layBlock(bench, lintel, { from: post, to: base + GATE.lintel, bevel: 7, shade }, GRANITE);
    const moss = pointAround(at, turn, 0.3 * GATE.width);
    layInlay(bench, hewn(bench, moss, polygon(moss, 10, 7), 1), base + GATE.lintel, MOSS);
  }
}

/** A rectangle whose long side lies at an angle, moved along it. */
function turned(at: GroundPoint, angle: number, along: number, length: number, depth: number): Outline {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return rectangleOutline({ x: along, y: 0 }, length / 2, depth / 2).map(({ x, y }) => ({
    x: at.x + x * cos - y * sin,
    y: at.y + x * sin + y * cos,
  }));
}

/** Those that keep clear of the disc, without a few that are lost. */
function slabsOn(
  bench: Workbench,
  centre: GroundPoint,
  width: number,
  depth: number,
  clear: number,
): Outline[] {
  const [columns, rows] = [width, depth].map((side) => Math.round(side / SLAB.size));
  const [across, down] = [width / columns, depth / rows];
  const slabs: Outline[] = [];
  for (let cell = 0; cell < columns * rows; cell++) {
    const at = {
      x: centre.x + ((cell % columns) + 0.5) * across - width / 2,
      y: centre.y + (Math.floor(cell / columns) + 0.5) * down - depth / 2,
    };
    const slab = hewn(bench, at, rectangleOutline(at, (across - SLAB.joint) / 2, (down - SLAB.joint) / 2), 1);
    const isClear = slab.every(({ x, y }) => Math.hypot(x - centre.x, y - centre.y) > clear);
    if (isClear && !bench.chance(SLAB.missing)) slabs.push(slab);
  }
  return slabs;
}

/** `from` and `share` are parts of a full turn. */
function wedgeOf(centre: GroundPoint, inner: number, outer: number, from: number, share: number): Outline {
  const corner = (radius: number, part: number) => {
    const gap = DISC.joint / radius / 2;
    const angle = TAU * (from + share * part) + gap * (1 - 2 * part);
    return pointAround(centre, angle, radius);
  };
  const reach = outer - DISC.joint;
  return [corner(inner, 0), corner(reach, 0), corner(reach, 0.5), corner(reach, 1), corner(inner, 1)];
}
