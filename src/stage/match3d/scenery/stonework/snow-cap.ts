// Violet stone under a soft blanket of snow: the walls within a snowy arena and the wall around it. The flank and the ledge
// around the snow tell a wall from the snow that one walks on.
import { ShapeUtils, Vector2, Vector3 } from 'three';
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
import {
  centroid,
  chaikin,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  polyArea,
  resamplePoly,
  signedDistance,
  simplifyPoly,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from './sheet';
import { SLAB_LOOKS } from './slab-looks';
import { bevelCorners, inset, outward } from './slab-outlines';
import type { Slab, SlabLook } from './slabs';
import type { Workbench } from './workbench';

export const SNOWY_STONE: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x5a5c96, 0x6466a2],
  edge: 0xb9bdf0,
  courses: [0x2a2a5c, 0x45478a],
  bevel: 6,
  corner: 10,
  heights: [52, 62],
  calm: true,
};
export const SNOW = 0xb4c6f4;
/** In the low sun, on the flat, and away from the sun. */
export const SNOW_TONES = { light: 0xfff1dd, snow: 0xb8c8f4, shade: 0x7c8cdc } as const;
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

/** Between the corners of its edge, which are about so many. */
const SPACING = { corners: 42, least: 18, most: 33 } as const;
/** How far the normals of its edge lean outward. */
const LEAN = 0.45;

interface Pillow {
  /** Of its flat. */
  top: number;
  /** Width of its rolled edge. */
  roll: number;
  /** Height of its edge there. */
  foot(point: GroundPoint): number;
  /** Too low for its side to look round. */
  isThin?: true;
}

/** Snow as soft as a pillow: its edge is warm toward the sun and blue away from it. */
export function layPillow(bench: Workbench, edge: Outline, { top, roll, foot, isThin }: Pillow): Slab {
  const corners = bevelCorners(spaced(edge), roll);
  const { light, snow, shade } = SNOW_TONES;
  const sides = corners.map((point, index) => {
    const out = outward(
      corners[(index + corners.length - 1) % corners.length],
      corners[(index + 1) % corners.length],
    );
    const sun = out.x * SUN.x + out.y * SUN.y;
    const normal = new Vector3(LEAN * out.x, 1, LEAN * out.y).normalize();
    return {
      normal,
      foot: foot(point),
      tone: colorMix(snow, sun > 0 ? light : shade, Math.min(1, 1.5 * Math.abs(sun))),
    };
  });
  const rings = isThin ? ROLL.toSpliced(1, 1) : ROLL;
  const loops = rings.map(({ in: inward, rise, flat }) =>
    inset(corners, inward * roll).map(({ x, y }, index): Corner => {
      const { foot: low, tone, normal } = sides[index];
      return {
        at: new Vector3(x, lerp(low, top, rise), y),
        normal: flat < 1 ? normal : UP,
        color: colorMix(tone, SNOW, flat),
      };
    }),
  );
  const sheet = new Sheet();
  for (let ring = 1; ring < loops.length; ring++)
    for (let index = 0; index < corners.length; index++) {
      const next = (index + 1) % corners.length;
      const [outer, inner] = [loops[ring - 1], loops[ring]];
      sheet.face(inner[index], inner[next], outer[next], outer[index]);
    }
  closeLid(sheet, loops[loops.length - 1]);
  bench.parts.push(sheet.part());
  const flat = inset(corners, roll);
  const centre = centroid(flat);
  return { flat, top, centre, room: signedDistance(centre.x, centre.y, flat) };
}

/** Without the corners that nobody would miss. */
function spaced(outline: Outline): Outline {
  const spacing = clamp(perimeterOf(outline) / SPACING.corners, SPACING.least, SPACING.most);
  const kept: GroundPoint[] = [];
  for (const point of outline)
    if (!kept.some((other) => distanceBetween(other, point) < spacing)) kept.push(point);
  return kept;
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

/** How the snow lies on a wall. Depths are from the wall's outline, or shares of the usual one. */
const BLANKET = {
  thickness: 13,
  roll: 13,
  margins: [16, 34],
  /** The usual depth of its edge, as a share of the wall's girth: of a narrow one, and of a wide one. */
  narrow: 0.44,
  wide: 0.34,
  step: 58,
  /** At two of five bends it hangs over the rim, and at the others it leaves the stone bare. */
  bare: [1, 1.7],
  hanging: 3,
  bends: 5,
  overhangs: 2,
  /** From this depth on the stone is flat, and over its flank the snow hangs down so far. */
  rim: 15,
  drop: [9, 22],
} as const;

/** Nothing where there is no room for snow. */
export function capWithSnow(bench: Workbench, outline: Outline, top: number, scale = 1): Slab | undefined {
  const edge = driftEdge(bench, outline, scale);
  const { thickness, roll, rim, hanging, drop } = BLANKET;
  const foot = ({ x, y }: GroundPoint) => {
    const over = clamp01((rim - signedDistance(x, y, outline)) / (rim - hanging));
    return top - 1 - over * lerp(...drop, vnoise3(x / 30, y / 30, 2));
  };
  return edge && layPillow(bench, edge, { top: top + thickness, roll: roll * scale, foot });
}

/** The outline moved inward, more here and less there; nothing where there is no room. */
function driftEdge(bench: Workbench, outline: Outline, scale: number): Outline | undefined {
  const { margins, narrow, wide, step, bare, hanging, bends, overhangs } = BLANKET;
  const girth = polyArea(outline) / perimeterOf(outline);
  const margin = Math.min(narrow * girth, scale * clamp(wide * girth, ...margins));
  const line = resamplePoly(inset(bevelCorners(outline, margin), margin), scale * step);
  const first = Math.floor(bench.between(0, bends));
  const wavering = line.map((point, index) => {
    const out = outward(line[(index + line.length - 1) % line.length], line[(index + 1) % line.length]);
    const depth = (first + index) % bends < overhangs ? hanging : margin * bench.between(...bare);
    return { x: point.x + out.x * (margin - depth), y: point.y + out.y * (margin - depth) };
  });
  const open = wavering.filter(({ x, y }) => signedDistance(x, y, outline) > 0.6 * hanging);
  return open.length > 3 ? simplifyPoly(chaikin(open, 2), 1) : undefined;
}
