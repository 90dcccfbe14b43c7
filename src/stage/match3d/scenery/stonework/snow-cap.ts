// Violet stone under a soft blanket of snow: the walls within a snowy arena and the wall around it. The flank and the ledge
// around the snow tell a wall from the snow that one walks on.
import { ShapeUtils, Vector2, Vector3 } from 'three';
import { lerp, TAU } from '../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pointAround,
  polyArea,
  signedDistance,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from './sheet';
import { SLAB_LOOKS } from './slab-looks';
import { bevelCorners, outward } from './slab-outlines';
import type { Slab, SlabLook } from './slabs';
import { cornersOf, nestedLines, snowLine } from './snow-line';
import type { Workbench } from './workbench';

export const SNOWY_STONE: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x5856a0, 0x6260aa],
  edge: 0xc4c0fa,
  courses: [0x5450ac, 0x7670cc],
  foot: 0x322e7c,
  bevel: 6,
  corner: 10,
  heights: [52, 62],
  calm: true,
};
/** Small stones are greyer than walls, or they would look like gems: their flanks, from dark to light. */
export const LOOSE_STONE = [0x4c5a94, 0x8090c4] as const;
export const SNOW = 0xb4c6f4;
/** In the low sun, on the flat, and away from the sun. */
export const SNOW_TONES = { light: 0xfff1dd, snow: 0xb8c8f4, shade: 0x7c8cdc } as const;
/** What the low sun makes of green leaves. */
export const SUNLIT_GREEN = 0x8cc878;
/** Toward the low sun at the upper left, over the ground. */
export const SUN = { x: -0.7, y: -0.7 } as const;

/** Rings of a pillow's rolled edge, from the outside in: shares of its width and of its height, and how far each is
 * already as flat snow. */
const ROLL = [
  { in: 0, rise: 0, flat: 0 },
  { in: 0.3, rise: 0.72, flat: 0 },
  { in: 0.86, rise: 1, flat: 0 },
  { in: 1, rise: 1, flat: 1 },
] as const;
/** The light and shade of a thin layer, against those of a thick one. */
const THIN = 0.6;
/** How far the normals of its edge lean outward. */
const LEAN = 0.45;

interface Pillow {
  /** Of its edge and of its flat. */
  heights: readonly [number, number];
  /** Width of its rolled edge. */
  roll: number;
  /** Too low for its side to look round. */
  isThin?: true;
}

/** Snow as soft as a pillow within a snow line: its edge is warm toward the sun and blue away from it. */
export function layPillow(bench: Workbench, line: Outline, { heights, roll, isThin }: Pillow): Slab {
  const rings = isThin ? ROLL.toSpliced(1, 1) : ROLL;
  const depths = rings.map(({ in: inward }) => inward * roll);
  const lines = cornersOf(nestedLines(line, depths));
  const { light, snow, shade } = SNOW_TONES;
  const sides = lines[0].map((_, index, { length }) => {
    const out = outward(lines[0][(index + length - 1) % length], lines[0][(index + 1) % length]);
    const sun = out.x * SUN.x + out.y * SUN.y;
    return {
      normal: new Vector3(LEAN * out.x, 1, LEAN * out.y).normalize(),
      tone: colorMix(snow, sun > 0 ? light : shade, (isThin ? THIN : 1) * Math.min(1, 1.5 * Math.abs(sun))),
    };
  });
  const loops = rings.map(({ rise, flat }, ring) =>
    lines[ring].map(({ x, y }, index): Corner => {
      const { tone, normal } = sides[index];
      return {
        at: new Vector3(x, lerp(...heights, rise), y),
        normal: flat < 1 ? normal : UP,
        color: colorMix(tone, SNOW, flat),
      };
    }),
  );
  const sheet = new Sheet();
  for (let ring = 1; ring < loops.length; ring++)
    for (let index = 0; index < lines[0].length; index++) {
      const next = (index + 1) % lines[0].length;
      const [outer, inner] = [loops[ring - 1], loops[ring]];
      sheet.face(inner[index], inner[next], outer[next], outer[index]);
    }
  closeLid(sheet, loops[loops.length - 1]);
  bench.parts.push(sheet.part());
  const flat = lines[lines.length - 1];
  const centre = centroid(flat);
  return { flat, top: heights[1], centre, room: signedDistance(centre.x, centre.y, flat) };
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
/** How the snow lies on a wall. Around it a ledge of stone stays bare: its width wavers between shares of the usual one,
 * which is narrower on a narrow wall. */
const BLANKET = {
  thickness: 15,
  sunk: 3,
  roll: 15,
  ledge: 17,
  waver: [0.8, 1.35],
  wave: 80,
  narrow: 0.21,
} as const;

/** Nothing where there is no room for snow. */
export function capWithSnow(bench: Workbench, outline: Outline, top: number, scale = 1): Slab | undefined {
  const { thickness, sunk, roll, waver, wave, narrow } = BLANKET;
  const girth = (2 * polyArea(outline)) / perimeterOf(outline);
  const fit = Math.min(scale, (narrow * girth) / BLANKET.ledge);
  if (fit < LEAST_FIT) return undefined;
  const ledge = fit * BLANKET.ledge;
  const line = snowLine(outline, ledge, ({ x, y }) => ledge * lerp(...waver, vnoise3(x / wave, y / wave, 7)));
  const heights = [top - sunk, top + Math.min(1, fit) * thickness] as const;
  return layPillow(bench, line, { heights, roll: fit * roll });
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
