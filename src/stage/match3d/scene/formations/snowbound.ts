// Walls of the frozen lands: a few blocks of violet stone under one blanket of deep snow, which the wind has drawn. The
// large calm shape keeps the eye on the fight, and the dark flank around the snow tells it from the snow that one walks on.
import {
  centroid,
  type GroundPoint,
  type Outline,
  pointAround,
  polyArea,
  resamplePoly,
  signedDistance,
  simplifyPoly,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { youngFir } from '../../scenery/stonework/firs';
import { crystals } from '../../scenery/stonework/monuments';
import { setUp } from '../../scenery/stonework/ornaments';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import { laySlabs, type Slab } from '../../scenery/stonework/slabs';
import { SNOWY_STONE } from '../../scenery/stonework/snow-cap';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { layCrust } from './snow-crust';
import { heapAround, SUNK, snowyRock } from './snow-finds';
import { layGlints } from './snow-glints';
import { dressPlateau, farthestApart, isPlateau, layHeap } from './snow-plateau';
import { carveRidges } from './snow-ridges';
import { chipEdges } from './stone-chips';

const FACETS = 5;
/** The blocks that a wall has broken into: the largest area of one, their heights, and how deep the snow on them is. */
const BLOCKS = {
  wall: { area: 17_000, heights: [54, 60], snow: 1 },
  /** High enough under deep snow to cover the stones of the wall around the arena, which reach into it. */
  land: { area: 110_000, heights: [62, 65], snow: 1.5 },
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

/** Crystals break out of the snow: far apart, and most of them at the ends. */
const CRYSTALS = {
  areaEach: 46_000,
  most: 3,
  fromEdge: 16,
  every: 30,
  /** A wall as wide as this carries them in full size. */
  fullWidth: 190,
  scales: [0.5, 0.42],
} as const;

/** Whether the snow on a wall is part of its shape. Such a wall and the border's slabs are to look like one mass. */
export function isSnowbound(style: FormationStyle, growth: Growth): boolean {
  return style === 'crystal' && growth.snow !== undefined;
}

/** Plants don't count as part of its height: nobody needs to be seen through them. */
export const snowboundWall: ShapeBuilder = (bench, outline) => {
  const isLand = isPlateau(outline);
  const stone = simplifyPoly(outline, FACETS);
  const { snow: depth, ...look } = isLand ? BLOCKS.land : BLOCKS.wall;
  const slabs = { ...SNOWY_STONE, courses: SNOWY_STONE.courses.slice(-1), ...look };
  const blocks = laySlabs(bench, stone, slabs);
  chipEdges(bench, blocks, slabs);
  const top = Math.max(...blocks.map((block) => block.top));
  const snow = layCrust(bench, stone, top, depth);
  if (!snow) return top;
  if (isLand) dressPlateau(bench, outline, snow);
  else dressWall(bench, outline, snow);
  layGlints(bench, snow);
  return snow.top;
};

function dressWall(bench: Workbench, outline: Outline, snow: Slab): void {
  const { leastArea, reach, aside, members } = GROVE;
  const area = polyArea(outline);
  const taken = scatterCrystals(bench, outline, snow);
  if (area < leastArea) {
    carveRidges(bench, snow, area, taken);
    return;
  }
  const [end] = farthestApart(snow.centre, snow.flat, 1);
  const turn = Math.atan2(end.y - snow.centre.y, end.x - snow.centre.x);
  layHeap(bench, pointAround(snow.centre, turn, aside), snow.top, reach);
  for (const { model, scale, out, bearing } of members) {
    const at = pointAround(pointAround(snow.centre, turn, -aside), turn + bearing, out);
    setUp(bench, model, { at, base: snow.top - 2, scale, yaw: 0 });
  }
}

/** Returns their places. */
function scatterCrystals(bench: Workbench, outline: Outline, snow: Slab): GroundPoint[] {
  const { areaEach, most, fromEdge, every, fullWidth, scales } = CRYSTALS;
  const area = polyArea(outline);
  const stature = Math.min(1, Math.sqrt(area) / fullWidth);
  const depth = fromEdge * stature;
  const rim = resamplePoly(inset(bevelCorners(snow.flat, depth), depth), every);
  // Where the snow is narrow, there is no room within it.
  const stands = rim.filter(({ x, y }) => signedDistance(x, y, snow.flat) > 0.7 * depth);
  if (stands.length === 0) return [];
  const first = Math.floor(bench.between(0, scales.length));
  const places = farthestApart(centroid(outline), stands, Math.min(most, 1 + Math.floor(area / areaEach)));
  for (const [place, at] of places.entries()) {
    const size = stature * scales[(first + place) % scales.length];
    heapAround(bench, at, snow.top, size);
    setUp(bench, crystals, { at, base: snow.top - SUNK * size, scale: size, yaw: 0 });
  }
  return places;
}
