// What lies on a snowy wall as large as a field: a few groups of firs, bushes, crystals and stones near its edge, broad
// drifts in warm light, and calm snow between them.
import { Vector3 } from 'three';
import {
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointAround,
  polyArea,
  resamplePoly,
  signedDistance,
} from '../../../kit3d/geometry';
import type { OrnamentName } from '../../looks/types';
import { adorn, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import type { Slab, SlabLook } from '../../scenery/stonework/slabs';
import { SNOW, SNOW_TONES } from '../../scenery/stonework/snow-cap';
import { layWindDrift } from '../../scenery/stonework/wind-drift';
import type { Workbench } from '../../scenery/stonework/workbench';

/** From this area on a wall is a plateau. */
const PLATEAU_AREA = 200_000;

/** Its edge is a broad line of warm light. */
export const PLATEAU_SNOW: Partial<SlabLook> = { bevel: 18, edge: SNOW_TONES.light };

const DRIFTS = {
  least: 110,
  most: 250,
  count: 3,
  width: 0.34,
  bow: 0.07,
  turn: -0.42,
  crowding: 0.9,
} as const;
/** A drift and the smaller one before it, as shares of the room around them. */
const FAMILY = [
  { aside: -0.12, ahead: -0.08, scale: 0.88 },
  { aside: 0.32, ahead: 0.3, scale: 0.5 },
] as const;

/** Groups stand far apart, this far within the edge. */
const GROVES = { count: 3, fromEdge: 125, step: 60 } as const;

/** They stand away from the fight, and are worth fewer triangles than what one hides in. */
const LEAVES = 9;

interface Member {
  name: OrnamentName;
  scale: number;
  /** From the group's middle; bearings run on from a random one. */
  out: number;
  bearing: number;
}

/** The tallest first. Those that would hide somebody behind the wall are left out. */
const MEMBERS: readonly Member[] = [
  { name: 'fir', scale: 1.2, out: 0, bearing: 0 },
  { name: 'fir', scale: 0.85, out: 74, bearing: 0.3 },
  { name: 'leafyBush', scale: 0.8, out: 82, bearing: 2.2 },
  { name: 'leafyBush', scale: 0.55, out: 96, bearing: 3.2 },
  { name: 'crystals', scale: 0.5, out: 92, bearing: 4.6 },
];
/** They keep so far from the edge of the snow, part of which can lie under the wall around the arena. */
const MARGIN = 30;
/** How high each stands at scale 1. */
const STATURE: Partial<Record<OrnamentName, number>> = { fir: 112, leafyBush: 44, crystals: 70 };
/** So much of the floor beyond a wall each unit of height covers, seen from the flattest match camera. */
const COVERED = 0.8;
/** A soft shadow lies to the lower right of each: as shares of its radius. */
const SHADOW = { reach: 1.05, aside: 0.32, sides: 14, depth: 0.75 } as const;

export function dressPlateau(bench: Workbench, snow: Slab): void {
  const { count, fromEdge, step } = GROVES;
  const places = resamplePoly(inset(bevelCorners(snow.flat, fromEdge), fromEdge), step);
  const groves = farthestApart(snow.centre, places, count);
  bench.leaves = LEAVES;
  for (const middle of groves) plantGrove(bench, snow, middle);
  layDrifts(bench, snow, groves);
}

function plantGrove(bench: Workbench, { flat, top }: Slab, middle: GroundPoint): void {
  const turn = bench.angle();
  for (const { name, scale, out, bearing } of MEMBERS) {
    const at = pointAround(middle, turn + bearing, out);
    const radius = scale * ORNAMENT_RADIUS;
    const covered = COVERED * scale * (STATURE[name] ?? 0);
    const fits = [0, covered].every((beyond) => signedDistance(at.x, at.y - beyond, flat) > radius + MARGIN);
    if (!fits) continue;
    castShade(bench, at, top + 0.6, radius);
    adorn(bench, name, { at, base: top - 2, scale });
  }
}

function castShade(bench: Workbench, at: GroundPoint, height: number, radius: number): void {
  const { reach, aside, sides, depth } = SHADOW;
  const middle = new Vector3(at.x + aside * radius, height, at.y + aside * radius);
  const corner = (side: number, share: number, tone: Corner['color']): Corner => {
    const { x, y } = pointAround({ x: middle.x, y: middle.z }, (-2 * Math.PI * side) / sides, share * radius);
    return { at: new Vector3(x, height, y), normal: UP, color: tone };
  };
  const shade = colorMix(SNOW, SNOW_TONES.shade, depth);
  const sheet = new Sheet();
  for (let side = 0; side < sides; side++)
    sheet.face(
      { at: middle, normal: UP, color: shade },
      corner(side, reach, shade),
      corner(side + 1, reach, shade),
    );
  bench.parts.push(sheet.part());
}

function layDrifts(bench: Workbench, { flat, top }: Slab, groves: readonly GroundPoint[]): void {
  const { least, most, count, width, bow, turn, crowding } = DRIFTS;
  for (const { x, y } of bench.scatter(flat, least, most, count)) {
    const room = Math.min(
      signedDistance(x, y, flat),
      ...groves.map((grove) => crowding * distanceBetween(grove, { x, y })),
    );
    const reach = Math.min(0.95 * room, most);
    if (reach < least) continue;
    const lean = turn + bench.plusMinus(0.15);
    for (const { aside, ahead, scale } of FAMILY)
      layWindDrift(
        bench,
        {
          middle: pointAround(pointAround({ x, y }, lean, ahead * reach), lean + Math.PI / 2, aside * reach),
          height: top + 0.4,
          length: 2 * scale * reach,
          width: width * scale * reach,
          bow,
          turn: lean,
        },
        { ...SNOW_TONES, land: SNOW },
      );
  }
}

/** Each is the one farthest from `start` and from those before it. */
export function farthestApart(start: GroundPoint, points: Outline, count: number): GroundPoint[] {
  const chosen = [start];
  const remoteness = (point: GroundPoint) =>
    Math.min(...chosen.map((other) => distanceBetween(point, other)));
  while (chosen.length <= count)
    chosen.push(points.reduce((one, other) => (remoteness(other) > remoteness(one) ? other : one)));
  return chosen.slice(1);
}

export function isPlateau(outline: Outline): boolean {
  return polyArea(outline) > PLATEAU_AREA;
}
