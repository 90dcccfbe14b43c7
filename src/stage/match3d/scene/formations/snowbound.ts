// Walls of the frozen lands: one block of violet stone under one soft blanket of snow. The large calm shape keeps the eye
// on the fight, and the dark flank and ledge around the snow tell it from the snow that one walks on.
import { Vector3 } from 'three';
import {
  centroid,
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointAround,
  pointBetween,
  polyArea,
  resamplePoly,
  shaded,
  signedDistance,
  simplifyPoly,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { youngFir } from '../../scenery/stonework/leafy';
import { adorn, setUp } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import { addStone, laySlabs, type Slab, stepUp } from '../../scenery/stonework/slabs';
import { capWithSnow, SNOWY_STONE } from '../../scenery/stonework/snow-cap';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { snowyRock } from './snow-finds';
import { dressPlateau, farthestApart, isPlateau } from './snow-plateau';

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

/** The blocks of a small wall are all as high, and one carries a step of bare stone. */
const BLOCKS = { area: 27_000, heights: [52, 52], step: 24, facets: 3.5 } as const;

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

/** What else stands on a small wall. */
const GUESTS = { leastArea: 20_000, models: [youngFir, snowyRock], scale: [0.5, 0.64] } as const;

/** Whether the snow on a wall is part of its shape. Such a wall and the border's slabs are to look like one mass. */
export function isSnowbound(style: FormationStyle, growth: Growth): boolean {
  return style === 'crystal' && growth.snow !== undefined;
}

/** Plants don't count as part of its height: nobody needs to be seen through them. */
export const snowboundWall: ShapeBuilder = (bench, outline) =>
  isPlateau(outline) ? plateau(bench, outline) : smallWall(bench, outline);

function plateau(bench: Workbench, outline: Outline): number {
  const [block] = laySlabs(bench, simplifyPoly(outline, BLOCKS.facets), { ...SNOWY_STONE, area: Infinity });
  crackLedge(bench, outline, block.top);
  const snow = capWithSnow(bench, outline, block.top, 1.2);
  if (snow) dressPlateau(bench, outline, snow);
  return snow?.top ?? block.top;
}

/** A few blocks under one pillow of snow, which a step at one end breaks through. */
function smallWall(bench: Workbench, outline: Outline): number {
  const slabs = laySlabs(bench, simplifyPoly(outline, BLOCKS.facets), {
    ...SNOWY_STONE,
    area: BLOCKS.area,
    heights: BLOCKS.heights,
  });
  const [{ top }] = slabs;
  const snow = capWithSnow(bench, outline, top);
  const middle = centroid(outline);
  const remoteness = ({ centre }: Slab) => distanceBetween(centre, middle);
  const last = slabs.reduce((one, other) => (remoteness(one) > remoteness(other) ? one : other));
  const step = slabs.length > 1 ? stepUp(bench, last, BLOCKS.step, SNOWY_STONE) : undefined;
  if (!snow) return top;
  growCrystals(bench, outline, ({ x, y }) =>
    step && signedDistance(x, y, step.flat) > 0 ? step.top : snow.top,
  );
  return snow.top;
}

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

/** The last place is for a seedling or a stone. */
function growCrystals(bench: Workbench, outline: Outline, heightAt: (point: GroundPoint) => number): void {
  const { areaEach, most, fromEdge, scales, fullWidth, companion } = CRYSTALS;
  const area = polyArea(outline);
  const stature = Math.min(1, Math.sqrt(area) / fullWidth);
  const depth = fromEdge * stature;
  const stands = resamplePoly(inset(bevelCorners(outline, depth), depth), fromEdge);
  const groups = Math.min(most, 1 + Math.floor(area / areaEach));
  const hasGuest = area > GUESTS.leastArea;
  const places = farthestApart(centroid(outline), stands, groups + Number(hasGuest));
  for (const [group, at] of places.slice(0, groups).entries()) {
    const base = heightAt(at) - 4;
    const scale = stature * scales[group % scales.length];
    adorn(bench, 'crystals', { at, base, scale });
    if (hasGuest) continue;
    const beside = pointAround(at, bench.angle(), companion.away * scale);
    adorn(bench, 'crystals', { at: beside, base, scale: companion.scale * scale });
  }
  for (const at of places.slice(groups))
    setUp(bench, bench.pick(GUESTS.models), {
      at,
      base: heightAt(at) - 2,
      scale: bench.between(...GUESTS.scale),
    });
}
