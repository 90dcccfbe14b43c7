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
  simplifyPoly,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { youngFir } from '../../scenery/stonework/firs';
import { crystals } from '../../scenery/stonework/monuments';
import { setUp } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet } from '../../scenery/stonework/sheet';
import { bevelCorners, inset, outward } from '../../scenery/stonework/slab-outlines';
import { addStone, laySlabs, type Slab } from '../../scenery/stonework/slabs';
import { capWithSnow, SNOWY_STONE, treadSnow } from '../../scenery/stonework/snow-cap';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { snowyRock } from './snow-finds';
import { dressPlateau, farthestApart, isPlateau, layHeap } from './snow-plateau';

const FACETS = 5;
/** The camera never sees a flank that faces farther from it. */
const FROM_BEHIND = -0.3;

/** Cracks that run up the flank and over the ledge, in under the snow: depth, height above the ledge (those below it as
 * shares of the wall's own), swing aside and half the width. */
const CRACKS = {
  every: { wall: 130, land: 230 },
  leastSide: 26,
  /** Where the stone's flat begins. */
  rim: 13.5,
  shade: 0.5,
  flank: [
    [2.2, 0.12, -5, 0.6],
    [4.4, 0.5, 2.4, 1.7],
  ],
  ledge: [
    [6.8, -6, 0, 2.8],
    [9, -0.9, 0, 3.2],
    [14, 0.6, 2.5, 2.6],
    [21, 0.6, -2, 1.6],
  ],
} as const;

/** What a wall of some width has in its middle, on either hand. */
const GROVE = {
  leastArea: 90_000,
  reach: 92,
  aside: 62,
  members: [
    { model: youngFir, scale: 1.05, out: 14, bearing: 0 },
    { model: youngFir, scale: 0.7, out: 52, bearing: 2.2 },
    { model: snowyRock, scale: 0.5, out: 44, bearing: 4 },
  ],
} as const;

/** What else breaks out of the snow or grows on it: far apart, most of it at the ends, and by turns. */
const FINDS = {
  areaEach: 25_000,
  most: 3,
  fromEdge: 44,
  /** A wall as wide as this carries them in full size. */
  fullWidth: 190,
  kinds: [
    { model: crystals, scale: 0.6 },
    { model: youngFir, scale: 0.72 },
    { model: crystals, scale: 0.46 },
    { model: snowyRock, scale: 0.62 },
  ],
} as const;

/** Whether the snow on a wall is part of its shape. Such a wall and the border's slabs are to look like one mass. */
export function isSnowbound(style: FormationStyle, growth: Growth): boolean {
  return style === 'crystal' && growth.snow !== undefined;
}

/** Plants don't count as part of its height: nobody needs to be seen through them. */
export const snowboundWall: ShapeBuilder = (bench, outline) => {
  const isLand = isPlateau(outline);
  const stone = simplifyPoly(outline, FACETS);
  const [block] = laySlabs(bench, stone, { ...SNOWY_STONE, area: Infinity });
  crackStone(bench, stone, block.top, isLand ? CRACKS.every.land : CRACKS.every.wall);
  const snow = capWithSnow(bench, stone, block.top, isLand ? 1.2 : 1);
  if (!snow) return block.top;
  if (isLand) dressPlateau(bench, outline, snow);
  else dressWall(bench, outline, snow);
  return snow.top;
};

function dressWall(bench: Workbench, outline: Outline, snow: Slab): void {
  const { leastArea, reach, aside, members } = GROVE;
  scatterFinds(bench, outline, snow);
  if (polyArea(outline) < leastArea) return;
  const [end] = farthestApart(snow.centre, snow.flat, 1);
  const turn = Math.atan2(end.y - snow.centre.y, end.x - snow.centre.x);
  layHeap(bench, pointAround(snow.centre, turn, aside), snow.top, reach);
  for (const { model, scale, out, bearing } of members) {
    const at = pointAround(pointAround(snow.centre, turn, -aside), turn + bearing, out);
    setUp(bench, model, { at, base: snow.top - 2, scale, yaw: 0 });
  }
}

function crackStone(bench: Workbench, outline: Outline, top: number, every: number): void {
  const { leastSide, shade, flank, ledge } = CRACKS;
  const course = [
    ...flank.map(([depth, share, ...rest]) => [depth, share * top, ...rest] as const),
    ...ledge.map(([depth, rise, ...rest]) => [depth, top + rise, ...rest] as const),
  ];
  const corners = bevelCorners(outline, CRACKS.rim);
  const lines = course.map(([depth]) => inset(corners, depth));
  const color = shaded(SNOWY_STONE.courses[0], shade);
  const sheet = new Sheet();
  let walked = every * bench.between(0.2, 0.8);
  for (const [side, from] of corners.entries()) {
    const next = (side + 1) % corners.length;
    const length = distanceBetween(from, corners[next]);
    walked += length;
    const out = outward(from, corners[next]);
    if (walked < every || length < leastSide || out.y < FROM_BEHIND) continue;
    walked = 0;
    // As dark as the flank also on the ledge, which would shine.
    const normal = new Vector3(out.x, 0, out.y);
    const share = bench.between(0.35, 0.65);
    const along = Math.atan2(corners[next].y - from.y, corners[next].x - from.x);
    const lips = course.map(([, height, swing, halfWidth], bend) => {
      const middle = pointBetween(lines[bend][side], lines[bend][next], share);
      return [-halfWidth, halfWidth].map((aside): Corner => {
        const { x, y } = pointAround(middle, along, swing + aside);
        return { at: new Vector3(x, height, y), normal, color };
      });
    });
    for (let bend = 1; bend < lips.length; bend++)
      sheet.face(lips[bend - 1][0], lips[bend][0], lips[bend][1], lips[bend - 1][1]);
  }
  addStone(bench, sheet.part());
}

function scatterFinds(bench: Workbench, outline: Outline, snow: Slab): void {
  const { areaEach, most, fromEdge, fullWidth, kinds } = FINDS;
  const area = polyArea(outline);
  const stature = Math.min(1, Math.sqrt(area) / fullWidth);
  const depth = fromEdge * stature;
  const stands = resamplePoly(inset(bevelCorners(outline, depth), depth), fromEdge);
  const first = Math.floor(bench.between(0, kinds.length));
  const places = farthestApart(centroid(outline), stands, Math.min(most, 1 + Math.floor(area / areaEach)));
  if (places.length > 1) treadSnow(bench, snow, places[0], snow.centre);
  for (const [place, at] of places.entries()) {
    const { model, scale } = kinds[(first + place) % kinds.length];
    setUp(bench, model, { at, base: snow.top - 3, scale: stature * scale, yaw: 0 });
  }
}
