// Walls of the frozen lands: one block of violet stone under one soft blanket of snow. The large calm shape keeps the eye
// on the fight, and the dark flank and ledge around the snow tell it from the snow that one walks on.
import { Vector3 } from 'three';
import {
  centroid,
  distanceBetween,
  type Outline,
  pointAround,
  pointBetween,
  polyArea,
  resamplePoly,
  shaded,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { adorn } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import { addStone, laySlabs } from '../../scenery/stonework/slabs';
import { capWithSnow, SNOWY_STONE } from '../../scenery/stonework/snow-cap';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { dressPlateau, farthestApart, isPlateau, PLATEAU_SNOW } from './snow-plateau';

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

/** Whether the snow on a wall is part of its shape. Such a wall and the border's slabs are to look like one mass. */
export function isSnowbound(style: FormationStyle, growth: Growth): boolean {
  return style === 'crystal' && growth.snow !== undefined;
}

/** Plants don't count as part of its height: nobody needs to be seen through them. */
export const snowboundWall: ShapeBuilder = (bench, outline) => {
  const [block] = laySlabs(bench, outline, { ...SNOWY_STONE, area: Infinity });
  crackLedge(bench, outline, block.top);
  const isWide = isPlateau(outline);
  const snow = capWithSnow(bench, outline, block.top, isWide ? PLATEAU_SNOW : {});
  if (!snow) return block.top;
  if (isWide) dressPlateau(bench, snow);
  else growCrystals(bench, outline, snow.top);
  return snow.top;
};

function crackLedge(bench: Workbench, outline: Outline, top: number): void {
  const { every, leastSide, shade, course } = CRACKS;
  const corners = bevelCorners(outline, 27);
  const lines = course.map(([depth]) => inset(corners, depth));
  const color = shaded(SNOWY_STONE.tops[0], shade);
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
