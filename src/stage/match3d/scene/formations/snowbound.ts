// Walls of the frozen lands: one block of dark ice under one soft blanket of snow. The large calm shape keeps the eye
// on the fight, and the dark flank and ledge around the snow tell it from the snow that one walks on.
import { type Color, Vector3 } from 'three';
import { clamp } from '../../../../game/core/numbers';
import {
  centroid,
  chaikin,
  colorMix,
  distanceBetween,
  type GroundPoint,
  hexColor,
  type Outline,
  perimeterOf,
  pointAround,
  pointBetween,
  polyArea,
  resamplePoly,
  shaded,
  signedDistance,
  simplifyPoly,
} from '../../../kit3d/geometry';
import { adorn } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { bevelCorners, inset, outward } from '../../scenery/stonework/slab-outlines';
import { addStone, laySlabs, raiseSlab, type SlabLook } from '../../scenery/stonework/slabs';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';

const ICE: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x28529a, 0x2e5aa2],
  edge: 0x78b0e8,
  courses: [0x182864],
  bevel: 6,
  corner: 10,
  heights: [52, 62],
  calm: true,
};
const SNOW = 0x88aad8;
const BLANKET: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [SNOW, SNOW],
  edge: 0xb4cef2,
  courses: [0x5078bc],
  bevel: 10,
  corner: 16,
  calm: true,
};
/** How far the snow keeps from the wall's outline: by a share of a narrow wall's width, and how its edge wavers. */
const DRIFT = { margins: [24, 38], narrow: 0.6, wide: 0.36, waver: 0.4, step: 64, thickness: 12 } as const;
/** Where its edge comes nearer to the outline than this share of the margin, it would fold over. */
const LEAST_MARGIN = 0.5;

/** Cracks in the ledge, which run in under the snow: depth, height above the ledge, swing aside and half the width. */
const CRACKS = {
  every: 260,
  leastSide: 34,
  shade: 0.35,
  course: [
    [9, -0.9, 0, 4.5],
    [16, 0.6, 4, 3.2],
    [27, 0.6, -3, 2.4],
    [44, 0.6, 3, 1],
  ],
} as const;

/** Long soft waves in wide fields of snow: each a crest with a shade below it that thins out. */
const WAVES = { least: 60, most: 190, count: 5, shade: 0x6c90cc, depth: 0.4, arch: 0.28, segments: 12 };

/** Crystals break out in a few groups far apart, most of them at corners, each of one large shaft and smaller ones. */
const CRYSTALS = {
  areaEach: 90_000,
  most: 4,
  fromEdge: 46,
  scales: [0.6, 0.4, 0.5],
  /** A wall as wide as this carries them in full size. */
  fullWidth: 200,
  companion: { scale: 0.5, away: 58 },
};

export const snowboundWall: ShapeBuilder = (bench, outline) => {
  const [block] = laySlabs(bench, outline, { ...ICE, area: Infinity });
  crackLedge(bench, outline, block.top);
  const edge = driftEdge(bench, outline);
  if (!edge) return block.top;
  const { top } = raiseSlab(bench, edge, block.top - 1, block.top + DRIFT.thickness, BLANKET);
  rollSnow(bench, edge, top);
  growCrystals(bench, outline, top);
  return top;
};

function crackLedge(bench: Workbench, outline: Outline, top: number): void {
  const { every, leastSide, shade, course } = CRACKS;
  const corners = bevelCorners(outline, 27);
  const lines = course.map(([depth]) => inset(corners, depth));
  const color = shaded(ICE.tops[0], shade);
  const sheet = new Sheet();
  let walked = every * bench.between(0.2, 0.8);
  for (const [side, from] of corners.entries()) {
    const next = (side + 1) % corners.length;
    const length = distanceBetween(from, corners[next]);
    walked += length;
    if (walked < every || length < leastSide) continue;
    walked = 0;
    const share = bench.between(0.35, 0.65);
    const along = Math.atan2(corners[next].y - from.y, corners[next].x - from.x);
    const lips = course.map(([, rise, swing, halfWidth], bend) => {
      const middle = pointBetween(lines[bend][side], lines[bend][next], share);
      return [-halfWidth, halfWidth].map((aside): Corner => {
        const { x, y } = pointAround(middle, along, swing + aside);
        return { at: new Vector3(x, top + rise, y), normal: UP, color };
      });
    });
    for (let bend = 1; bend < lips.length; bend++)
      sheet.face(lips[bend - 1][0], lips[bend][0], lips[bend][1], lips[bend - 1][1]);
  }
  addStone(bench, sheet.part());
}

/** The outline moved inward, more here and less there; nothing where there is no room. */
function driftEdge(bench: Workbench, outline: Outline): Outline | undefined {
  const { margins, waver, step } = DRIFT;
  const girth = polyArea(outline) / perimeterOf(outline);
  const margin = Math.min(DRIFT.narrow * girth, clamp(DRIFT.wide * girth, ...margins));
  const line = resamplePoly(inset(bevelCorners(outline, margin), margin), step);
  const wavering = line.map((point, index) => {
    const out = outward(line[(index + line.length - 1) % line.length], line[(index + 1) % line.length]);
    const reach = bench.plusMinus(waver * margin);
    return { x: point.x + out.x * reach, y: point.y + out.y * reach };
  });
  const open = wavering.filter(({ x, y }) => signedDistance(x, y, outline) > LEAST_MARGIN * margin);
  return open.length > 3 ? simplifyPoly(chaikin(open, 3), 0.6) : undefined;
}

function rollSnow(bench: Workbench, edge: Outline, top: number): void {
  const [snow, shade] = [hexColor(SNOW), hexColor(WAVES.shade)];
  const sheet = new Sheet();
  for (const { x, y } of bench.scatter(edge, WAVES.least, WAVES.most, WAVES.count)) {
    const reach = Math.min(0.9 * signedDistance(x, y, edge), WAVES.most);
    if (reach < WAVES.least) continue;
    const lean = bench.plusMinus(0.3);
    const line = Array.from({ length: WAVES.segments + 1 }, (_, index) => {
      const along = (2 * index) / WAVES.segments - 1;
      const swell = 1 - along * along;
      const crest = y + reach * (lean * along - WAVES.arch * swell);
      const corner = (down: number, color: Color): Corner => ({
        at: new Vector3(x + reach * along, top + 0.5, crest + down),
        normal: UP,
        color,
      });
      return [
        corner(0, colorMix(snow, shade, Math.sqrt(swell))),
        corner(WAVES.depth * reach * swell, snow),
      ] as const;
    });
    for (let index = 1; index < line.length; index++) {
      const [[crest, foot], [nextCrest, nextFoot]] = [line[index - 1], line[index]];
      sheet.face(crest, foot, nextFoot, nextCrest);
    }
  }
  addStone(bench, sheet.part());
}

function growCrystals(bench: Workbench, outline: Outline, base: number): void {
  const { areaEach, most, fromEdge, scales, fullWidth, companion } = CRYSTALS;
  const area = polyArea(outline);
  const stature = Math.min(1, Math.sqrt(area) / fullWidth);
  const depth = fromEdge * stature;
  const stands = resamplePoly(inset(bevelCorners(outline, depth), depth), fromEdge);
  const groups = farthestApart(centroid(outline), stands, Math.min(most, 1 + Math.floor(area / areaEach)));
  for (const [group, at] of groups.entries()) {
    const scale = stature * scales[group % scales.length];
    adorn(bench, 'crystals', { at, base: base - 4, scale });
    const beside = pointAround(at, bench.angle(), companion.away * scale);
    adorn(bench, 'crystals', { at: beside, base: base - 4, scale: companion.scale * scale });
  }
}

/** Each is the one farthest from `start` and from those before it. */
function farthestApart(start: GroundPoint, points: Outline, count: number): GroundPoint[] {
  const chosen = [start];
  const remoteness = (point: GroundPoint) =>
    Math.min(...chosen.map((other) => distanceBetween(point, other)));
  while (chosen.length <= count)
    chosen.push(points.reduce((one, other) => (remoteness(other) > remoteness(one) ? other : one)));
  return chosen.slice(1);
}
