// What lies on a snowy wall as large as a field: a terrace with firs, groves, ridges of snow, and the traces of
// travellers. They stand in groups with calm snow between them.
import { TAU } from '../../../../game/core/numbers';
import {
  boundsOf,
  chaikin,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointAround,
  pointBetween,
  polyArea,
  resamplePoly,
  signedDistance,
  simplifyPoly,
  type Tone,
} from '../../../kit3d/geometry';
import { fir, youngFir } from '../../scenery/stonework/firs';
import { setUp } from '../../scenery/stonework/ornaments';
import type { Model } from '../../scenery/stonework/plants';
import { bevelCorners, inset } from '../../scenery/stonework/slab-outlines';
import { raiseSlab, type Slab } from '../../scenery/stonework/slabs';
import {
  capWithSnow,
  layPatch,
  layPillow,
  SNOW,
  SNOW_TONES,
  SNOWY_STONE,
  treadSnow,
} from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { campfire, lantern, signpost, snowyRock, tent } from './snow-finds';
import { carveRidges } from './snow-ridges';

/** From this area on a wall is a plateau. */
const PLATEAU_AREA = 200_000;

interface Member {
  model: Model;
  scale: number;
  /** From the group's middle; bearings run on from the group's own. */
  out: number;
  bearing: number;
  yaw?: number;
}

interface Group {
  members: readonly Member[];
  /** Bearings are from the right, rather than from anywhere. */
  isSet?: true;
  /** What lies under it. */
  ground?: 'pond' | 'glow';
}

const FIRS: Group = {
  members: [
    { model: fir, scale: 1.3, out: 0, bearing: 0 },
    { model: fir, scale: 0.95, out: 78, bearing: 0.3 },
    { model: youngFir, scale: 1, out: 74, bearing: 1.5 },
    { model: snowyRock, scale: 0.5, out: 78, bearing: 3.6 },
  ],
};
const THICKET: Group = {
  members: [
    { model: fir, scale: 1.05, out: 0, bearing: 0 },
    { model: youngFir, scale: 1.2, out: 70, bearing: 0.5 },
    { model: youngFir, scale: 0.85, out: 62, bearing: 2 },
    { model: snowyRock, scale: 0.5, out: 78, bearing: 4.2 },
  ],
};
const GROVE: Group = {
  members: [
    { model: fir, scale: 1.2, out: 0, bearing: 0 },
    { model: fir, scale: 0.85, out: 74, bearing: 2.5 },
    { model: youngFir, scale: 1.1, out: 70, bearing: 0.6 },
    { model: youngFir, scale: 0.8, out: 66, bearing: 4.4 },
    { model: snowyRock, scale: 0.6, out: 92, bearing: 1.5 },
  ],
};
const ROCKS: Group = {
  members: [
    { model: snowyRock, scale: 1, out: 0, bearing: 0 },
    { model: snowyRock, scale: 0.6, out: 66, bearing: 0.6 },
    { model: snowyRock, scale: 0.42, out: 62, bearing: 2.4 },
    { model: youngFir, scale: 0.9, out: 78, bearing: 4.2 },
  ],
};

/** On a terrace. */
const WOOD: Group = {
  members: [
    { model: youngFir, scale: 1.25, out: 10, bearing: 0 },
    { model: youngFir, scale: 0.9, out: 56, bearing: 2.7 },
    { model: youngFir, scale: 0.8, out: 66, bearing: 5.9 },
    { model: snowyRock, scale: 0.4, out: 112, bearing: 3.3 },
  ],
};

const CAMP: Group = {
  isSet: true,
  ground: 'glow',
  members: [
    { model: tent, scale: 1.15, out: 60, bearing: -2.5, yaw: 0.5 },
    { model: campfire, scale: 0.8, out: 26, bearing: 0.9 },
    { model: snowyRock, scale: 0.42, out: 84, bearing: 0.5 },
    { model: youngFir, scale: 0.9, out: 112, bearing: -0.9 },
  ],
};
const POND: Group = {
  isSet: true,
  ground: 'pond',
  members: [
    { model: signpost, scale: 0.8, out: 118, bearing: 0.5, yaw: 0.2 },
    { model: snowyRock, scale: 0.62, out: 104, bearing: 2.4 },
    { model: youngFir, scale: 1.1, out: 126, bearing: -2.6 },
  ],
};
const CROSSROADS: Group = {
  isSet: true,
  members: [
    { model: signpost, scale: 0.95, out: 0, bearing: 0, yaw: -0.2 },
    { model: lantern, scale: 0.9, out: 62, bearing: -0.4, yaw: 0 },
    { model: snowyRock, scale: 0.7, out: 74, bearing: 2.6 },
    { model: youngFir, scale: 1, out: 84, bearing: -2.2 },
  ],
};
const HEARTH: Group = {
  isSet: true,
  ground: 'glow',
  members: [
    { model: campfire, scale: 1, out: 0, bearing: 0 },
    { model: snowyRock, scale: 0.5, out: 68, bearing: 2.6 },
    { model: snowyRock, scale: 0.4, out: 64, bearing: 0.5 },
    { model: youngFir, scale: 1, out: 118, bearing: 3.4 },
  ],
};
/** By the quarter in which the fight lies, from the lower right on: a story, and the groves on either hand. */
const SCENES = [
  [CAMP, FIRS, THICKET],
  [CROSSROADS, ROCKS, FIRS],
  [POND, THICKET, ROCKS],
  [HEARTH, GROVE, THICKET],
] as const;

/** A rock that breaks through near the edge, and what grows in its lee. */
const OUTCROP: Group = {
  members: [
    { model: snowyRock, scale: 0.52, out: 0, bearing: 0 },
    { model: youngFir, scale: 0.95, out: 58, bearing: 0.9 },
    { model: youngFir, scale: 0.7, out: 54, bearing: 2.3 },
  ],
};

/** The story lies in the middle of the side toward the fight. */
const PLACES = { fromEdge: 128, aside: 250, step: 50 } as const;
const OUTCROPS = { fromEdge: 52, count: 2, step: 90 } as const;
/** A group whose first member has no room there moves away from the fight by the least of these distances. */
const RETREATS = [0, 30, 60, 90, 130, 170] as const;
/** They keep so far from the edge of the snow, part of which can lie under the wall around the arena. */
const MARGIN = 14;
/** Plants may touch, but not grow through each other: as a share of both radii. */
const CROWDING = 0.72;
/** So much of the floor beyond a wall each unit of height covers, seen from the flattest match camera. */
const COVERED = 0.8;

interface Body {
  height: number;
  radius: number;
  /** Casts no shadow. */
  isFlat?: true;
}

/** At scale 1. */
const BODIES = new Map<Model, Body>([
  [fir, { height: 112, radius: 54 }],
  [youngFir, { height: 52, radius: 34 }],
  [snowyRock, { height: 54, radius: 50 }],
  [tent, { height: 66, radius: 58 }],
  [lantern, { height: 84, radius: 18 }],
  [signpost, { height: 80, radius: 22 }],
]);
const FLAT: Body = { height: 30, radius: 40, isFlat: true };

/** A soft shadow lies to the lower right of each: as shares of its radius. */
const SHADOW = { aside: 0.32, depth: 0.75 } as const;

/** It lies across the wind. */
const HEAP = { width: 0.66, turn: -0.5, thickness: 9, roll: 12, belt: 0.7 } as const;
/** It lies along the edge, behind the groups. */
const TERRACE = { fromEdge: 345, reach: 200, width: 0.5, rise: 24, shadow: 16, facets: 6 } as const;
const ICE = {
  reach: 88,
  width: 0.7,
  turn: -0.3,
  tones: [SNOW_TONES.shade, 0xdff2fa, 0x58b4d4, 0x3c94c0],
  steps: [1.1, 1.02, 0.9, 0.62],
} as const;
const GLOW = { reach: 62, width: 0.9, turn: 0, tones: [0xe8ccd0], steps: [1] } as const;

/** The snow that everything stands on. */
interface Land extends Pick<Slab, 'flat' | 'top'> {
  /** Which way the fight is. */
  fight: number;
  taken: (GroundPoint & { radius: number })[];
  /** Of the terrace, for what stands below it. */
  step: Outline;
}

/** Everything stands on the snow, which may lie a little back on a `blanket`. */
export function dressPlateau(bench: Workbench, outline: Outline, blanket: Slab, snow = blanket): void {
  const box = boundsOf(outline).centre;
  // It fills a corner of its box, and the fight is in the open one.
  const fight = Math.atan2(box.y - blanket.centre.y, box.x - blanket.centre.x);
  let brink = blanket.centre;
  while (signedDistance(brink.x, brink.y, blanket.flat) > 0) brink = pointAround(brink, fight, 10);
  const step = raiseTerrace(bench, snow, brink, fight);
  const land: Land = { ...snow, fight, step, taken: [] };
  const lineWithin = (depth: number, every: number) =>
    resamplePoly(inset(bevelCorners(snow.flat, depth), depth), every);
  const line = lineWithin(PLACES.fromEdge, PLACES.step);
  const quarter = Math.floor((((fight + TAU) % TAU) / TAU) * SCENES.length);
  const places = [0, 1, -1].map((hand) =>
    nearest(line, pointAround(brink, fight + TAU / 4, hand * PLACES.aside)),
  );
  for (const [index, group] of SCENES[quarter].entries()) settle(bench, land, places[index], group);
  const ahead = ({ x, y }: GroundPoint) =>
    (x - snow.centre.x) * Math.cos(fight) + (y - snow.centre.y) * Math.sin(fight) > 0;
  const rim = lineWithin(OUTCROPS.fromEdge, OUTCROPS.step).filter(ahead);
  for (const place of farthestApart(places[0], rim, OUTCROPS.count)) {
    settle(bench, land, place, OUTCROP);
    treadSnow(bench, snow, places[0], place);
  }
  carveRidges(bench, snow, polyArea(outline), land.taken);
}

function nearest(points: Outline, to: GroundPoint): GroundPoint {
  return points.reduce((one, other) => (distanceBetween(other, to) < distanceBetween(one, to) ? other : one));
}

/** A long heap of snow that the wind has left. */
export function layHeap(bench: Workbench, middle: GroundPoint, top: number, reach: number): void {
  const { width, turn, thickness, ...edge } = HEAP;
  const line = blob(bench, middle, reach, width, turn + bench.plusMinus(0.3));
  layPillow(bench, line, { ...edge, top: top + thickness, footAt: () => top });
}

function settle(bench: Workbench, land: Land, place: GroundPoint, { members, isSet, ground }: Group): void {
  const turn = isSet ? 0 : bench.angle();
  const seat = (middle: GroundPoint, { bearing, out }: Member) => pointAround(middle, turn + bearing, out);
  const [tallest] = members;
  const middle =
    RETREATS.map((retreat) => pointAround(place, land.fight, -retreat)).find((at) =>
      hasRoom(land, seat(at, tallest), tallest),
    ) ?? place;
  if (ground) layRings(bench, middle, land.top, ground === 'pond' ? ICE : GLOW);
  for (const member of members) {
    const at = seat(middle, member);
    if (hasRoom(land, at, member)) plant(bench, land, at, member);
  }
}

type Plant = Pick<Member, 'model' | 'scale' | 'yaw'>;

function hasRoom({ flat, step, taken }: Land, at: GroundPoint, { model, scale }: Plant): boolean {
  const { height, radius } = BODIES.get(model) ?? FLAT;
  const reach = scale * radius;
  const hidesNobody = [0, COVERED * scale * height].every(
    (beyond) => signedDistance(at.x, at.y - beyond, flat) > reach + MARGIN,
  );
  return (
    hidesNobody &&
    signedDistance(at.x, at.y, step) < -0.6 * reach &&
    taken.every((other) => distanceBetween(other, at) > CROWDING * (other.radius + reach))
  );
}

/** Without a yaw it stands as it was modelled: the low sun is part of a fir's colours. */
function plant(
  bench: Workbench,
  { top, taken }: Land,
  at: GroundPoint,
  { model, scale, yaw = 0 }: Plant,
): void {
  const { radius, isFlat } = BODIES.get(model) ?? FLAT;
  taken.push({ ...at, radius: scale * radius });
  if (!isFlat) castShade(bench, at, top + 1.5, scale * radius);
  setUp(bench, model, { at, base: top - 2, scale, yaw });
}

function castShade(bench: Workbench, { x, y }: GroundPoint, height: number, radius: number): void {
  const { aside, depth } = SHADOW;
  const middle = { x: x + aside * radius, y: y + aside * radius };
  const outline = Array.from({ length: 9 }, (_, side) => pointAround(middle, (TAU * side) / 9, radius));
  layPatch(bench, outline, height, colorMix(SNOW, SNOW_TONES.shade, depth));
}

interface Rings {
  reach: number;
  width: number;
  turn: number;
  tones: readonly Tone[];
  /** How large each ring is. */
  steps: readonly number[];
}

function layRings(bench: Workbench, middle: GroundPoint, top: number, rings: Rings): void {
  const { reach, width, turn, tones, steps } = rings;
  const outline = blob(bench, middle, reach, width, turn);
  for (const [ring, tone] of tones.entries())
    layPatch(
      bench,
      outline.map((point) => pointBetween(middle, point, steps[ring])),
      top + 0.3 + 0.3 * ring,
      tone,
    );
}

/** A step of the same stone with snow of its own and a few firs. Returns its outline. */
function raiseTerrace(bench: Workbench, snow: Slab, brink: GroundPoint, fight: number): Outline {
  const { fromEdge, reach, width, rise, shadow } = TERRACE;
  const outline = blob(bench, pointAround(brink, fight, -fromEdge), reach, width, fight + TAU / 4);
  layPatch(
    bench,
    outline.map(({ x, y }) => ({ x: x + shadow, y: y + shadow })),
    snow.top + 0.6,
    colorMix(SNOW, SNOW_TONES.shade, SHADOW.depth),
  );
  const cap = raiseTier(bench, outline, snow.top, rise);
  if (cap) settle(bench, { ...snow, top: cap.top, fight, step: [], taken: [] }, cap.centre, WOOD);
  return outline;
}

/** A smaller wall on the snow of another. */
function raiseTier(bench: Workbench, outline: Outline, base: number, rise: number): Slab | undefined {
  const { top } = raiseSlab(bench, simplifyPoly(outline, TERRACE.facets), base - 1, base + rise, SNOWY_STONE);
  return capWithSnow(bench, outline, top, { depth: 0.8 });
}

/** A long round shape that is no ellipse. */
function blob(bench: Workbench, middle: GroundPoint, reach: number, width: number, turn: number): Outline {
  const sides = 9;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const corners = Array.from({ length: sides }, (_, side) => {
    const { x, y } = pointAround({ x: 0, y: 0 }, (TAU * side) / sides, reach * bench.between(0.82, 1.12));
    return { x: middle.x + x * cos - width * y * sin, y: middle.y + x * sin + width * y * cos };
  });
  return chaikin(corners, 2);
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
