// Stone laid in courses: walls, ledges, battlements and stepped plinths.
import type { Vector3 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01 } from '../../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  type GroundPoint,
  type Outline,
  pointBetween,
  scalePoly,
  shaded,
  type Tone,
} from '../../../../kit3d/geometry';
import { point } from '../../../../kit3d/props/mesh/space';
import { type FacilityBuildContext, OUTLINE_LIFT } from '../site';
import { edgesOf, widerPlan } from './plans';
import { box, quad } from './solids';

interface WallOptions {
  /** The height of a course; else the site's. */
  course?: number;
  /** The width of a stone. */
  stone?: number;
  /**
   * Another seed gives the same plan another pattern of stone tones.
   */
  seed?: number;
  /** How much narrower the wall is at its top. */
  taper?: number;
  tint?: Tone;
  /** Green in the lowest courses. */
  mossy?: boolean;
  /** Whether the foot is darker. */
  foot?: boolean;
}

/**
 * Moss thins out over these courses and is gone above them.
 */
const MOSSY_COURSES = 3;

/**
 * Lays one flat quad per stone, course by course and side by side, then hands over a plain prism
 * with the same taper as the outline, so the joints do not shape it.
 */
export function masonryWall(
  site: FacilityBuildContext,
  plan: Outline,
  bottom: number,
  top: number,
  options: WallOptions = {},
): void {
  const { taper = 0, seed = 1, foot = true } = options;
  // The course height is a wish: the wall is cut into whole courses that fill it exactly. A wall
  // of 1 with courses of 0.12 gets 8 of 0.125, and stones about 0.3 wide. Even a very low wall
  // gets one course.
  const courses = Math.max(1, Math.round((top - bottom) / (options.course ?? site.course)));
  const height = (top - bottom) / courses;
  const width = options.stone ?? 2.4 * height;
  site.mesh.detail(() => {
    for (let course = 0; course < courses; course++) {
      // The top of a course uses the same factor as the bottom of the next, so a tapering wall has
      // no gaps. With a taper of 0.2 and 4 courses the factors are 1, 0.95, 0.9, 0.85 and 0.8.
      // Both plans keep their order of corners, which lets `high[side]` match `edge`.
      const low = edgesOf(scalePoly(plan, 1 - (taper * course) / courses));
      const high = edgesOf(scalePoly(plan, 1 - (taper * (course + 1)) / courses));
      const [y0, y1] = [bottom + course * height, bottom + (course + 1) * height];
      // The first courses get 0.8, 0.88 and 0.96, and from the fourth on the shade is 1.
      const shade = foot ? 0.8 + 0.2 * clamp01(course / 2.5) : 1;
      // Runs on from side to side within a course, so the sides do not repeat each other's tones.
      let stone = 0;
      for (const [side, edge] of low.entries()) {
        const facing = point(edge.outward.x, 0, edge.outward.y);
        const joints = jointsOf(Math.max(1, Math.round(edge.length / width)), course % 2 === 1);
        for (let joint = 1; joint < joints.length; joint++) {
          const tone = stoneTone(site, 7 * course + side, stone++, seed, course, options);
          const [left, right] = [joints[joint - 1], joints[joint]];
          const corners = [
            raised(pointBetween(edge.from, edge.to, left), y0),
            raised(pointBetween(edge.from, edge.to, right), y0),
            raised(pointBetween(high[side].from, high[side].to, right), y1),
            raised(pointBetween(high[side].from, high[side].to, left), y1),
          ] as const;
          // Each stone is darker at its lower corners than at its upper ones, which sets the
          // courses apart. The foot's shade touches the lower corners alone.
          const tones = [0.8 * shade, 0.86 * shade, 1.06, 0.99].map((factor) => shaded(tone, factor));
          quad(site, corners, [tones[0], tones[1], tones[2], tones[3]], facing);
        }
      }
    }
  });
  outlinePrism(site, plan, bottom, scalePoly(plan, 1 - taper), top);
}

/** Where the joints of a course lie along an edge. Every other course is shifted by half a stone. */
function jointsOf(stones: number, shifted: boolean): number[] {
  // Three stones have joints at 0, 1/3, 2/3 and 1, or, when shifted, at 0, 1/6, 1/2, 5/6 and 1,
  // with a half stone at either end. A single stone is not shifted, as that would merely split it.
  if (!shifted || stones === 1) return Array.from({ length: stones + 1 }, (_, joint) => joint / stones);
  const inner = Array.from({ length: stones }, (_, joint) => (joint + 0.5) / stones);
  return [0, ...inner, 1];
}

function stoneTone(
  { palette }: FacilityBuildContext,
  row: number,
  stone: number,
  seed: number,
  course: number,
  { tint, mossy }: WallOptions,
): Tone {
  // A hash of the stone's place, not a draw from `site.rng`, so the same stone keeps its tone and
  // a new wall's tones do not shift later random numbers.
  const chance = solidHash(row, stone, seed);
  let tone = colorMix(palette.stone, palette.stoneLo, 0.5 * chance);
  if (chance > 0.93) tone = colorMix(tone, palette.trim, 0.14);
  if (tint !== undefined) tone = colorMix(tone, tint, 0.2);
  if (!mossy || course >= MOSSY_COURSES) return tone;
  // The hash is weighted by 0.35, 0.23 and 0.12 in the three mossy courses.
  const moss = 0.35 * (1 - course / MOSSY_COURSES) * solidHash(course, stone, 5);
  return colorMix(tone, palette.leaf, moss);
}

/** With a bottom, without which the camera would see no line along the wall's foot. */
function outlinePrism(
  { mesh }: FacilityBuildContext,
  low: Outline,
  bottom: number,
  high: Outline,
  top: number,
): void {
  const middle = centroid(low);
  // Held at `top`, so a wall lower than the lift does not turn its outline upside down.
  const foot = Math.min(bottom + OUTLINE_LIFT, top);
  const centre = raised(middle, foot);
  const corners = low.flatMap((from, index) => {
    const next = (index + 1) % low.length;
    const [a, b] = [raised(from, foot), raised(low[next], foot)];
    const [c, d] = [raised(high[next], top), raised(high[index], top)];
    const normal = b.clone().sub(a).cross(c.clone().sub(a));
    // Compares the normal with the way from the middle to the edge, both level and doubled to save
    // halving. The winding thus comes out right whichever way round the plan runs.
    const outward = normal.x * (a.x + b.x - 2 * middle.x) + normal.z * (a.z + b.z - 2 * middle.y) > 0;
    // Two triangles for the side and one of the bottom's fan. The second order is the first one
    // mirrored.
    return outward ? [a, b, c, a, c, d, b, a, centre] : [a, c, b, a, d, c, a, b, centre];
  });
  mesh.outlineOnly(corners);
}

/** A band from `y` upwards that sticks out of the wall by `reach`. */
export function ledge(
  site: FacilityBuildContext,
  plan: Outline,
  { y, height, reach }: { y: number; height: number; reach: number },
  tone: Tone,
  glow = 0,
): void {
  const [low, face, lid] = [shaded(tone, 0.8), shaded(tone, 1.04), shaded(tone, 1.16)];
  // `widerPlan` keeps the order of the corners, so `rim` and `inner` have matching sides. The band
  // gets an outer face and a lid back to the wall, but no underside.
  const rim = edgesOf(widerPlan(plan, reach));
  const inner = edgesOf(plan);
  site.mesh.detail(() => {
    for (const [side, { from, to, outward }] of rim.entries()) {
      const [a, b] = [raised(from, y), raised(to, y)];
      const [c, d] = [raised(to, y + height), raised(from, y + height)];
      quad(site, [a, b, c, d], [low, low, face, face], point(outward.x, 0, outward.y), { glow });
      const [e, f] = [raised(inner[side].to, y + height), raised(inner[side].from, y + height)];
      quad(site, [d, c, e, f], [lid, lid, lid, lid], point(0, 1, 0), { glow });
    }
  });
}

/** A flat floor of stones that meet in the middle. */
export function stoneFloor(
  site: FacilityBuildContext,
  plan: Outline,
  y: number,
  tone: Tone = site.palette.stone,
  seed = 3,
): void {
  // The stones are a fan around the centroid, so the plan should be one whose corners can all be
  // seen from there.
  const middle = raised(centroid(plan), y);
  site.mesh.detail(() => {
    for (const [side, { from, to }] of edgesOf(plan).entries()) {
      const stone = shaded(colorMix(tone, site.palette.stoneLo, 0.3 * solidHash(side, seed, 0)), 1.08);
      const rim = [raised(from, y), raised(to, y)].map((at) => ({ at, colour: stone }));
      site.mesh.triF(rim[0], rim[1], { at: middle, colour: shaded(stone, 0.94) }, point(0, 1, 0));
    }
  });
}

export function battlements(
  site: FacilityBuildContext,
  plan: Outline,
  y: number,
  { height = 0.1, merlon = 0.085, thick = 0.07 } = {},
): void {
  const { stone, stoneLo } = site.palette;
  site.mesh.detail(() => {
    for (const [side, { from, to, length, outward }] of edgesOf(plan).entries()) {
      // A slot holds a merlon and its gap. A side of 1 with merlons of 0.085 gets 6 slots, and the
      // width is then 0.1, because a merlon takes at most 60% of its slot.
      const slots = Math.max(1, Math.round(length / (2 * merlon)));
      for (let slot = 0; slot < slots; slot++) {
        const at = pointBetween(from, to, (slot + 0.5) / slots);
        const width = Math.min(1.2 * merlon, (0.6 * length) / slots);
        const tone = colorMix(stone, stoneLo, 0.4 * solidHash(side, slot, 0));
        // The angle from the front towards +x, which is 0 for a side that looks to the front.
        const turn = Math.atan2(outward.x, outward.y);
        box(site, [at.x, y, at.y], [width, height, thick], tone, { turn, bevel: 0.012 });
      }
    }
  });
}

/** A stepped base. Returns its height. */
export function plinth(
  site: FacilityBuildContext,
  plan: Outline,
  steps: number,
  stepHeight = 0.07,
  inset = 0.06,
): number {
  for (let step = 0; step < steps; step++) {
    // The lowest step is the widest and the top one is the plan itself: three steps with an inset
    // of 0.06 reach out by 0.12, 0.06 and 0.
    const tread = widerPlan(plan, (steps - 1 - step) * inset);
    const [y0, y1] = [step * stepHeight, (step + 1) * stepHeight];
    // A course as high as the step makes each step a single row of stones.
    masonryWall(site, tread, y0, y1, { course: stepHeight, seed: 40 + step, foot: step === 0 });
    stoneFloor(site, tread, y1, site.palette.stone, 8 + step);
  }
  return steps * stepHeight;
}

function raised({ x, y: z }: GroundPoint, y: number): Vector3 {
  return point(x, y, z);
}
