// Walls of the frozen lands: violet stone under deep snow. Great ones lie under one blanket, which the wind has drawn. A long
// one has broken into blocks that have sunk each in its own way, and not on every block has the snow stayed: so it stands out
// from the snow that one walks on, and from other walls.
import { lerp, smoothstep } from '../../../../game/core/numbers';
import {
  type Outline,
  pointAround,
  pointBetween,
  polyArea,
  simplifyPoly,
  vnoise3,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { youngFir } from '../../scenery/stonework/firs';
import { setUp } from '../../scenery/stonework/ornaments';
import { inset } from '../../scenery/stonework/slab-outlines';
import { laySlabs, type Slab } from '../../scenery/stonework/slabs';
import { capWithSnow, layPillow, SNOWY_STONE } from '../../scenery/stonework/snow-cap';
import { snowLine } from '../../scenery/stonework/snow-line';
import type { ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { carveFlake } from './carved-flake';
import { snowyRock } from './snow-finds';
import { layGlints } from './snow-glints';
import { dressPlateau, farthestApart, isPlateau, layHeap } from './snow-plateau';

const FACETS = 5;
const STONE = { ...SNOWY_STONE, courses: SNOWY_STONE.courses.slice(-1) };
/** The blocks under one blanket: the largest area of one, their heights, and how deep the snow on them is. */
const MASSES = {
  wide: { area: 17_000, heights: [54, 60], snow: 1 },
  /** High enough under deep snow to cover the stones of the wall around the arena, which reach into it. */
  land: { area: 110_000, heights: [62, 65], snow: 1.5 },
} as const;

/** A smaller wall's blocks have these heights in turn, and snow lies on them in these ways. */
const BLOCKS = {
  area: 21_000,
  heights: [58, 44, 54, 38],
  covers: ['bared', 'carving', 'deep', 'deep'],
  /** Beyond the flat of a block its snow hangs over the edge. */
  over: 16,
} as const;
/** A young fir stands on the bare end of a block, so far from it as a share of the way to the middle. */
const SPRIG = { scale: [0.58, 0.72], fromEnd: 0.3 } as const;

/** So far behind the edge of the snow on a great wall, which would be a blank sheet otherwise. */
const DRIFT = { back: [18, 56], wave: 190, thickness: 7, roll: 12, belt: 1 } as const;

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

/** Whether the snow on a wall is part of its shape. Such a wall and the border's slabs are to look like one mass. */
export function isSnowbound(style: FormationStyle, growth: Growth): boolean {
  return style === 'crystal' && growth.snow !== undefined;
}

/** Plants don't count as part of its height: nobody needs to be seen through them. */
export const snowboundWall: ShapeBuilder = (bench, outline) => {
  if (polyArea(outline) < GROVE.leastArea) return brokenWall(bench, outline);
  const isLand = isPlateau(outline);
  const stone = simplifyPoly(outline, FACETS);
  const { snow: depth, ...mass } = isLand ? MASSES.land : MASSES.wide;
  const blocks = laySlabs(bench, stone, { ...STONE, ...mass });
  const top = Math.max(...blocks.map((block) => block.top));
  const snow = capWithSnow(bench, stone, top, { depth });
  if (!snow) return top;
  if (isLand) dressPlateau(bench, outline, snow, layDrift(bench, snow));
  else plantGrove(bench, snow);
  layGlints(bench, snow);
  return snow.top;
};

/** The wind has laid a second sheet on the first. Returns the upper one. */
function layDrift(bench: Workbench, snow: Slab): Slab {
  if (bench.lite) return snow;
  const { back, wave, thickness, ...edge } = DRIFT;
  const line = snowLine(snow.flat, back[1], ({ x, y }) =>
    lerp(...back, smoothstep(0.3, 0.7, vnoise3(x / wave, y / wave, 21))),
  );
  return layPillow(bench, line, { ...edge, top: snow.top + thickness, footAt: () => snow.top });
}

function brokenWall(bench: Workbench, outline: Outline): number {
  const { area, heights, covers } = BLOCKS;
  const first = 2 * Math.floor(bench.between(0, covers.length / 2));
  const inTurn = <Item>(list: readonly Item[], block: number) => list[(first + block) % list.length];
  const blocks = laySlabs(bench, simplifyPoly(outline, FACETS), { ...STONE, area }, (block) =>
    inTurn(heights, block),
  );
  const tops = blocks.map((block, index) => coverBlock(bench, block, inTurn(covers, index)));
  return Math.max(...tops);
}

/** Returns the height reached. */
function coverBlock(bench: Workbench, block: Slab, cover: (typeof BLOCKS.covers)[number]): number {
  const { centre, flat, top } = block;
  if (cover === 'carving') {
    carveFlake(bench, block);
    return top;
  }
  const [end] = farthestApart(centre, flat, 1);
  const isBared = cover === 'bared';
  const snow = capWithSnow(bench, inset(flat, -BLOCKS.over), top, { bareAt: isBared ? end : undefined });
  if (!snow) return top;
  if (isBared) {
    const at = pointBetween(end, centre, SPRIG.fromEnd);
    setUp(bench, youngFir, { at, base: top - 2, scale: bench.between(...SPRIG.scale), yaw: 0 });
  }
  layGlints(bench, snow);
  return snow.top;
}

function plantGrove(bench: Workbench, snow: Slab): void {
  const { reach, aside, members } = GROVE;
  const [end] = farthestApart(snow.centre, snow.flat, 1);
  const turn = Math.atan2(end.y - snow.centre.y, end.x - snow.centre.x);
  layHeap(bench, pointAround(snow.centre, turn, aside), snow.top, reach);
  for (const { model, scale, out, bearing } of members) {
    const at = pointAround(pointAround(snow.centre, turn, -aside), turn + bearing, out);
    setUp(bench, model, { at, base: snow.top - 2, scale, yaw: 0 });
  }
}
