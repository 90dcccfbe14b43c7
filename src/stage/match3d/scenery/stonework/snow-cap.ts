// Violet stone under a soft blanket of snow: the walls within a snowy arena and the wall around it. The flank and the ledge
// around the snow tell a wall from the snow that one walks on.
import { ShapeUtils, Vector2, Vector3 } from 'three';
import { lerp, smoothstep, TAU } from '../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pointAround,
  pointBetween,
  polyArea,
  signedDistance,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from './sheet';
import { SLAB_LOOKS } from './slab-looks';
import { bevelCorners, inset, outward } from './slab-outlines';
import type { Slab, SlabLook } from './slabs';
import { cornersOf, nestedLines, rounded, snowLine, tongues } from './snow-line';
import type { Workbench } from './workbench';

export const SNOWY_STONE: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x5a4a92, 0x64529c],
  edge: 0xbca8ee,
  courses: [0x4e409c, 0x6c58b8],
  foot: 0x2e2468,
  bevel: 6,
  corner: 10,
  heights: [52, 62],
  calm: true,
};
/** Small stones are greyer than walls, or they would look like gems: their flanks, from dark to light. */
export const LOOSE_STONE = [0x4c5a94, 0x8090c4] as const;
export const SNOW = 0xb0bbed;
/** In the low sun, on the flat, and away from the sun. */
export const SNOW_TONES = { light: 0xfaf0f2, snow: 0xb2bcee, shade: 0x7c82d6 } as const;
/** What the low sun makes of green leaves. */
export const SUNLIT_GREEN = 0x8cc878;
/** Toward the low sun at the upper left, over the ground. */
export const SUN = { x: -0.7, y: -0.7 } as const;

/** How the top of a pillow is drawn: past its lip lies a belt of light toward the sun, or of half shade away from it. */
const BELT = {
  lift: 0.25,
  lip: 0.5,
  light: 4,
  shade: 23,
  tone: 0.5,
  warmth: 0.2,
  waver: [0.6, 1],
  wave: 70,
} as const;
/** Where the light on the sides of snow comes from: the camera sees those that face it, so they turn to shade a little sooner. */
export const SIDE_LIGHT = { x: -0.45, y: -0.89 } as const;
/** How far the normals of its side lean outward, in the light and away from it, where the sun isn't to graze it. */
const LEAN = [0.45, 1.1] as const;

/** Seen closely, the snow's edge is to be a curve and no row of straight lines. */
const COARSENESS = { close: 0.6, lite: 1.2 } as const;

interface Pillow {
  top: number;
  /** The height of its edge. */
  footAt: (point: GroundPoint) => number;
  /** Width of its rolled edge. */
  roll: number;
  /** How broad its belts are, against those of a thick layer on a wide wall. */
  belt: number;
  /** How far its edge hangs down in tongues, against that of a wide wall. */
  hanging?: number;
}

/** Soft and uneven ones, most of all toward the camera. They are drawn only where one sees them closely. */
const TONGUES = { length: 84, reach: 15, lip: 0.8, aside: 0.45, wave: 70 } as const;

/** Snow as soft as a pillow within a snow line, in a few clear tones: warm toward the sun and blue away from it. */
export function layPillow(
  bench: Workbench,
  line: Outline,
  { top, footAt, roll, belt, hanging = 0 }: Pillow,
): Slab {
  const lip = BELT.lip * roll;
  const depths = [0, lip, roll, Math.max(roll + 1, lip + BELT.waver[1] * BELT.shade * belt)];
  const lines = nestedLines(line, depths);
  const [edge, brow, flat, deepest, course] = bench.lite
    ? cornersOf([...lines, line], COARSENESS.lite)
    : cornersOf(withTongues(lines.map(rounded), hanging), COARSENESS.close);
  const { light, snow, shade } = SNOW_TONES;
  const half = colorMix(SNOW, shade, BELT.tone);
  const plain = colorMix(SNOW, SNOW, 0);
  const facing = (loop: Outline, index: number) =>
    outward(loop[(index + loop.length - 1) % loop.length], loop[(index + 1) % loop.length]);
  const sides = edge.map((foot, index) => {
    const out = facing(edge, index);
    const way = facing(course, index);
    const sun = way.x * SIDE_LIGHT.x + way.y * SIDE_LIGHT.y;
    const turned = Math.min(1, 1.5 * Math.abs(sun));
    const waver = lerp(...BELT.waver, vnoise3(foot.x / BELT.wave, foot.y / BELT.wave, 5));
    const width = turned * belt * (sun > 0 ? BELT.light : waver * BELT.shade);
    const inner = pointBetween(brow[index], deepest[index], width / (depths[3] - lip));
    const lean = sun > 0 ? LEAN[0] : lerp(...LEAN, turned);
    const normal = new Vector3(lean * out.x, 1, lean * out.y).normalize();
    const color = colorMix(snow, sun > 0 ? light : shade, sun > 0 ? BELT.warmth * turned : turned);
    const belted = sun > 0 ? colorMix(light, light, 0) : half;
    return {
      foot: { at: new Vector3(foot.x, footAt(foot), foot.y), normal, color },
      lip: { at: new Vector3(brow[index].x, top, brow[index].y), normal, color },
      lid: { at: new Vector3(brow[index].x, top, brow[index].y), normal: UP, color: plain },
      brow: { at: new Vector3(brow[index].x, top + BELT.lift, brow[index].y), normal: UP, color: belted },
      inner: { at: new Vector3(inner.x, top + BELT.lift, inner.y), normal: UP, color: belted },
    };
  });
  const sheet = new Sheet();
  for (const [index, one] of sides.entries()) {
    const next = sides[(index + 1) % sides.length];
    sheet.face(one.lip, next.lip, next.foot, one.foot);
    // At a tight end the belt meets itself, and would fold over.
    for (const corners of [
      [one.inner, next.inner, next.brow],
      [one.inner, next.brow, one.brow],
    ])
      if (liesFaceUp(corners)) sheet.face(...corners);
  }
  closeLid(
    sheet,
    sides.map(({ lid }) => lid),
  );
  bench.parts.push(sheet.part());
  const centre = centroid(flat);
  return { flat, top, centre, room: signedDistance(centre.x, centre.y, flat) };
}

/** Only its edge and its lip have them, so the flat stays calm. The last line is the edge without any. */
function withTongues([edge, lip, ...inner]: readonly Outline[], scale: number): Outline[] {
  if (scale === 0) return [edge, lip, ...inner, edge];
  const { length, reach, aside, wave } = TONGUES;
  const moves = tongues(edge, length * scale, ({ x, y }, out) => {
    const side = lerp(aside, 1, smoothstep(-0.2, 0.6, out.y));
    return scale * reach * side * (0.4 + vnoise3(x / wave, y / wave, 11));
  });
  const moved = (line: Outline, share: number) =>
    line.map(({ x, y }, index) => ({ x: x + share * moves[index].x, y: y + share * moves[index].y }));
  return [moved(edge, 1), moved(lip, TONGUES.lip), ...inner, edge];
}

function liesFaceUp([{ at: from }, { at: one }, { at: other }]: readonly Corner[]): boolean {
  return (one.z - from.z) * (other.x - from.x) > (one.x - from.x) * (other.z - from.z);
}

/** A flat shape in one tone. */
export function layPatch(bench: Workbench, outline: Outline, height: number, tone: Tone): void {
  const color = colorMix(tone, tone, 0);
  const sheet = new Sheet();
  closeLid(
    sheet,
    bevelCorners(outline, 0).map(({ x, y }) => ({ at: new Vector3(x, height, y), normal: UP, color })),
  );
  bench.parts.push(sheet.part());
}

function closeLid(sheet: Sheet, corners: readonly Corner[]): void {
  const flat = corners.map(({ at }) => new Vector2(at.x, at.z));
  for (const triangle of ShapeUtils.triangulateShape(flat, []))
    sheet.face(...triangle.reverse().map((index) => corners[index]));
}

const LEAST_FIT = 0.2;
/**
 * How the snow lies on a wall. Here it hangs over the edge a little, there it leaves a ledge of stone bare, and in a few
 * bays on one side the wind has swept it farther back.
 */
const BLANKET = {
  thickness: 15,
  sunk: 3,
  roll: 15,
  overhang: 4,
  /** How far an overhang reaches down. */
  hang: 15,
  ledge: 14,
  bay: 42,
  /** From which girth on a wall has bays, and from which on whole ones. */
  bayGirths: [75, 110],
  /** Where the wind comes from. */
  wind: { x: -0.35, y: 0.94 },
  /** How long the bends are, and the bays. */
  wave: 105,
  gap: 64,
  /** On a narrow wall all of it is smaller: the ledge is at most this share of the girth. */
  narrow: 0.2,
} as const;
/** Heavy snow bulges only a little, or its edge would be torn. */
const HANGING = 0.5;
/** Round a bared place the snow has slid off: so much farther in, from the second radius to the first. */
const BARED = { reach: 44, radius: [30, 74] } as const;
/** From the outline inward to where the stone's flat begins. */
const STONE_RIM = 14;
/** So far toward the wind it is measured whether a side faces it. */
const PROBE = 12;

interface Lying {
  /** Against the snow on a wide wall. */
  depth?: number;
  /** Round this place the stone is bare. */
  bareAt?: GroundPoint;
}

/** Nothing where there is no room for snow. */
export function capWithSnow(
  bench: Workbench,
  outline: Outline,
  top: number,
  { depth = 1, bareAt }: Lying = {},
): Slab | undefined {
  const { thickness, sunk, roll, overhang, hang, ledge, bay, bayGirths, wind, wave, gap, narrow } = BLANKET;
  const girth = (2 * polyArea(outline)) / perimeterOf(outline);
  const fit = Math.min(depth, (narrow * girth) / ledge);
  if (fit < LEAST_FIT) return undefined;
  const room = bareAt ? 0 : smoothstep(...bayGirths, girth);
  const slide = bareAt ? BARED.reach : 0;
  const depthAt = ({ x, y }: GroundPoint) => {
    const gone = bareAt ? smoothstep(BARED.radius[1], BARED.radius[0], distanceBetween({ x, y }, bareAt)) : 0;
    const gust = vnoise3(x / wave, y / wave, 7);
    const windward =
      signedDistance(x, y, outline) - signedDistance(x + PROBE * wind.x, y + PROBE * wind.y, outline);
    const swept =
      smoothstep(0.2, 0.8, windward / PROBE) * smoothstep(0.4, 0.6, vnoise3(x / gap, y / gap, 13));
    return fit * (overhang + ledge * smoothstep(0.3, 0.45, gust) + room * bay * swept + slide * gone);
  };
  const over = fit * overhang;
  const line = snowLine(
    inset(bevelCorners(outline, -over), -over),
    fit * (overhang + ledge + room * bay + slide),
    depthAt,
  );
  return layPillow(bench, line, {
    top: top + fit * thickness,
    footAt: ({ x, y }) =>
      top - fit * lerp(hang, sunk, smoothstep(0, STONE_RIM, signedDistance(x, y, outline))),
    roll: fit * roll,
    belt: Math.min(1, fit),
    hanging: HANGING * fit,
  });
}

const TRACK = {
  pace: 24,
  aside: 5.5,
  length: 6.5,
  width: 3.8,
  sides: 6,
  liteSides: 4,
  depth: 0.45,
  room: 12,
} as const;

/** Where somebody walked over the snow. */
export function treadSnow(bench: Workbench, { flat, top }: Slab, from: GroundPoint, to: GroundPoint): void {
  const { pace, aside, length, width, depth, room } = TRACK;
  const sides = bench.byDetail(TRACK.sides, TRACK.liteSides);
  const course = Math.atan2(to.y - from.y, to.x - from.x);
  const color = colorMix(SNOW, SNOW_TONES.shade, depth);
  const sheet = new Sheet();
  for (let step = 0; step * pace < distanceBetween(from, to); step++) {
    const middle = pointAround(from, course, step * pace);
    const { x, y } = pointAround(middle, course + Math.PI / 2, step % 2 ? aside : -aside);
    if (signedDistance(x, y, flat) < room) continue;
    const print = Array.from({ length: sides }, (_, side) => {
      const bearing = (-TAU * side) / sides;
      const toe = pointAround({ x, y }, course, length * Math.cos(bearing));
      const at = pointAround(toe, course + Math.PI / 2, width * Math.sin(bearing));
      return { at: new Vector3(at.x, top + 0.4, at.y), normal: UP, color };
    });
    sheet.face(...print);
  }
  bench.parts.push(sheet.part());
}
