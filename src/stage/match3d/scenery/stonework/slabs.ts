// Chunky bevelled slabs on a dark foot: flat light tops and dark flanks, which read as a wall at a glance.
import { type BufferGeometry, type Color, ShapeUtils, Vector2, Vector3 } from 'three';
import { clamp } from '../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  type GroundPoint,
  hexColor,
  type Outline,
  perimeterOf,
  pointAround,
  pointBetween,
  polyArea,
  shaded,
  signedDistance,
} from '../../../kit3d/geometry';
import { CornerWriter } from './corner-writer';
import { tintFormation } from './packing';
import { Sheet, UP } from './sheet';
import { bevelCorners, chamfered, inset, outward, splitOutline } from './slab-outlines';
import type { Workbench } from './workbench';

export interface SlabLook {
  /** Each slab's top lies between the two. */
  tops: readonly [number, number];
  /** The light line around a top. */
  edge: number;
  /** Courses of the flank, from the ground up. */
  courses: readonly number[];
  /** The ground line and the gaps between slabs. */
  foot: number;
  footGlow?: number;
  bevel: number;
  corner: number;
  /** Largest area of one slab in a wall of the usual size. */
  area: number;
  heights: readonly [number, number];
  /** In even tones, with a crisp edge and no cracks. */
  calm?: boolean;
}

export interface Slab {
  /** The flat of its top. */
  flat: Outline;
  top: number;
  centre: GroundPoint;
  /** Distance from the centre to the edge of the flat; not positive where the slab bends around it. */
  room: number;
}

/** One level of a slab's profile. `up` is the upward share of its normal. */
interface Ring {
  depth: number;
  y: number;
  up: number;
  color: Color;
  glow?: number;
}

/** A top is this much lighter at its far left than at its near right. */
const TOP_GRADIENT = 0.5;
const CRACK = {
  leastRoom: 20,
  odds: 0.6,
  width: 2.6,
  stations: [0, 0.3, 0.55, 0.85],
  swing: 0.16,
  shade: 0.3,
};
const FOOT_HEIGHT = 7;
const GAP = 2.5;
/** How far a flank leans in from the ground to the bevel. */
const LEAN = 5;
/** A wall with room for more slabs than this gets larger ones, or it would look like paving. */
const USUAL_SLABS = 5;
const LEAST_STEP_ROOM = 20;
/** A small cover is lower than a wall: this is the width from which slabs have their full height. */
const FULL_HEIGHT_WIDTH = 130;

/** Fills the outline with slabs; the foot lies exactly on it. Slabs are any height that the look allows unless told otherwise. */
export function laySlabs(
  bench: Workbench,
  outline: Outline,
  look: SlabLook,
  heightOf = (_slab: number) => bench.between(...look.heights),
): Slab[] {
  const foot = { color: hexColor(look.foot), glow: look.footGlow };
  loft(bench, bevelCorners(outline, 1), look.corner / 2, [
    { ...foot, depth: -1, y: -2, up: 0 },
    { ...foot, depth: 1, y: FOOT_HEIGHT, up: 0.25 },
  ]);
  const stature = Math.min(1, 0.5 + (0.5 * Math.sqrt(polyArea(outline))) / FULL_HEIGHT_WIDTH);
  const area = Math.max(look.area, Math.sqrt((look.area * polyArea(outline)) / USUAL_SLABS));
  return splitOutline(outline, area, bench.rng).map((cell, slab) =>
    raiseSlab(bench, cell, 0, stature * heightOf(slab), look),
  );
}

/** A smaller slab on top of another, or that one itself where it has no room. */
export function stepUp(bench: Workbench, below: Slab, rise: number, look: SlabLook): Slab {
  if (below.room < LEAST_STEP_ROOM) return below;
  const margin = below.room * bench.between(0.15, 0.3);
  const ledge = inset(bevelCorners(below.flat, margin), margin);
  const parts = splitOutline(ledge, polyArea(ledge) * bench.between(0.76, 1.2), bench.rng);
  const largest = parts.reduce((one, other) => (polyArea(one) > polyArea(other) ? one : other));
  return raiseSlab(bench, largest, below.top, below.top + rise, { ...look, courses: look.courses.slice(-1) });
}

/** One slab on the cell, between two heights. */
export function raiseSlab(bench: Workbench, cell: Outline, base: number, top: number, look: SlabLook): Slab {
  const girth = polyArea(cell) / (perimeterOf(cell) || 1);
  const scale = Math.min(1, girth / (GAP + LEAN + look.bevel));
  const [gap, lean, bevel] = [GAP * scale, (base > 0 ? 1 : LEAN) * scale, look.bevel * scale];
  const shoulder = Math.max(base + 1, top - bevel);
  const courses = bench.lite && look.courses.length > 2 ? look.courses.slice(-2) : look.courses;
  const flank = courses.flatMap((tone, course) =>
    [0, 1].map((end): Ring => {
      const share = (course + end) / courses.length;
      return {
        depth: gap + lean * share,
        y: base + (shoulder - base) * share,
        up: 0.1,
        color: share === 0 ? colorMix(tone, look.foot, 0.7) : shaded(tone, end ? 1 : 0.8),
        glow: share === 0 && base === 0 ? look.footGlow : 0,
      };
    }),
  );
  const face = colorMix(...look.tops, bench.rng());
  const depth = gap + lean + bevel;
  const corners = bevelCorners(cell, depth);
  const edge = { up: 0.75, color: colorMix(face, look.edge, 0.8) };
  // A blend from dark to light on so narrow a face would leave black dashes where it is seen edge-on.
  const crisp = look.calm ? [{ ...edge, depth: gap + lean, y: shoulder }] : [];
  const rings = [
    ...flank,
    ...crisp,
    { ...edge, depth: depth - 0.65 * bevel, y: top - 0.25 * bevel },
    { depth, y: top, up: 1, color: face },
  ];
  loft(bench, corners, look.corner, rings, look.calm ? 0 : TOP_GRADIENT);
  const flat = inset(corners, depth);
  const centre = centroid(flat);
  const slab = { flat, top, centre, room: signedDistance(centre.x, centre.y, flat) };
  if (!look.calm && slab.room > CRACK.leastRoom && bench.chance(CRACK.odds))
    crack(bench, slab, shaded(face, CRACK.shade));
  return slab;
}

/** A zigzag that runs from the middle of an edge toward the centre and thins out. */
function crack(bench: Workbench, { flat, top, centre, room }: Slab, color: Color): void {
  const side = Math.floor(bench.rng() * flat.length);
  const mouth = pointBetween(flat[side], flat[(side + 1) % flat.length], 0.5);
  const across = Math.atan2(centre.y - mouth.y, centre.x - mouth.x) + Math.PI / 2;
  const lips = CRACK.stations.map((share, bend) => {
    const swing = bend && (bend % 2 ? 1 : -1) * CRACK.swing * room;
    return [-1, 1].map((lip) => {
      const aside = swing + lip * CRACK.width * (1 - bend / (CRACK.stations.length - 1));
      const { x, y } = pointAround(pointBetween(mouth, centre, share), across, aside);
      return { at: new Vector3(x, top + 0.6, y), normal: UP, color };
    });
  });
  const sheet = new Sheet();
  for (let bend = 1; bend < lips.length; bend++)
    sheet.face(lips[bend - 1][0], lips[bend - 1][1], lips[bend][1], lips[bend][0]);
  addStone(bench, sheet.part());
}

function addStone(bench: Workbench, part: BufferGeometry): void {
  if (bench.tint !== undefined) tintFormation(part, bench.tint);
  bench.parts.push(part);
}

/** Skins the rings from the lowest up and closes the last one with a flat lid. */
function loft(
  bench: Workbench,
  corners: Outline,
  radius: number,
  rings: Ring[],
  gradient = TOP_GRADIENT,
): void {
  const loops = rings.map(({ depth }) => chamfered(inset(corners, depth), radius));
  const facing = corners.map((from, index) => outward(from, corners[(index + 1) % corners.length]));
  const count = 2 * corners.length;
  const writer = new CornerWriter();
  const middle = centroid(corners);
  const span = Math.sqrt(polyArea(corners)) || 1;
  const put = (level: number, index: number) => {
    const { y, up, color, glow = 0 } = rings[level];
    const out = facing[(index % count) >> 1];
    const point = loops[level][index % count];
    const sideways = Math.sqrt(1 - up * up);
    const sunward = clamp((middle.x - point.x + middle.y - point.y) / (2 * span), -0.6, 0.6);
    const light = 1 + gradient * up * sunward;
    const { r, g, b } = color;
    const [normalX, normalZ] = [out.x * sideways, out.y * sideways];
    writer.add(point.x, y, point.y, normalX, up, normalZ, r * light, g * light, b * light, glow);
  };

  const last = rings.length - 1;
  for (let level = 0; level < last; level++) {
    if (rings[level].y === rings[level + 1].y) continue;
    for (let index = 0; index < count; index++) {
      put(level, index);
      put(level + 1, index);
      put(level + 1, index + 1);
      put(level, index);
      put(level + 1, index + 1);
      put(level, index + 1);
    }
  }
  const lid = loops[last].map(({ x, y }) => new Vector2(x, y));
  for (const triangle of ShapeUtils.triangulateShape(lid, [])) {
    for (const index of triangle.reverse()) put(last, index);
  }
  addStone(bench, writer.take());
}
