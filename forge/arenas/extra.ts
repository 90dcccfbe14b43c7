// Solves the plan of a newer arena: spawns nudged into their limits, clumps of bushes grown, props scattered.

import { FIELD } from '../../src/game/arenas/field';
import { distance, insidePolygon } from '../../src/game/arenas/geometry';
import type { Circle, DressingProp, GateDef, Point } from '../../src/game/arenas/types';
import { TAU } from '../../src/game/core/numbers';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import type { FittedWall } from './fit';
import { at, clearance, toTenths } from './outline';
import { type PropPlan, scatterProps } from './props';
import { edgeDistance, HALF_TURN, imagesOf, type Transform } from './symmetry';

/**
 * `radii` starts with the bush the clump grows from. The first transform in `symmetry` is skipped
 * when images are compared, so it must be the one that leaves the clump in place.
 */
interface ClumpPlan {
  radii: number[];
  symmetry: readonly Transform[];
  near: Point;
  /** The first bush stands exactly at `near`. */
  exact?: boolean;
  /** The clump joins its own mirror image across this centre line. */
  straddles?: 'x' | 'y';
}

interface SpawnPlan {
  /** Each of these has a partner under the half turn. */
  paired: Point[];
  single: Point[];
  /**
   * Distances are in field units, while `widestGap` is the largest angle in degrees, seen from the
   * centre, between neighbouring spawns.
   */
  limits: {
    centre: readonly [least: number, most: number];
    widestGap: number;
    walls: number;
    edge: number;
    bushes: number;
    apart: number;
    react: number;
  };
  /** So many bushes stand near enough to a spawn that compilation moves them. */
  besideBushes: number;
}

export interface ExtraPlan {
  walls: FittedWall[];
  /** The last walls are ponds. */
  ponds: number;
  clumps: ClumpPlan[];
  spawns: SpawnPlan;
  props: PropPlan;
}

export interface SolvedExtra {
  bushes: Circle[];
  spawns: Point[];
  props: DressingProp[];
}

/**
 * Shared by all steps of a solve: `bushes` starts empty and is filled in place, so each clump and
 * the second settling see what was planted before.
 */
interface Ground {
  blocking: Point[][];
  react: readonly Point[];
  bushes: Circle[];
}

const CENTRE = { x: FIELD.W / 2, y: FIELD.H / 2 };
/**
 * `spacing` and `apart` govern neighbours: the first is a share of two radii within a clump, the
 * second a free gap between separate clumps.
 */
const CLUMP = { spacing: 0.78, apart: 14, tries: 6000, goodEnough: 25 };
const BESIDE_SPAWN = 70;
const SPAWN_STEPS = 6000;

/**
 * Spawns and bushes depend on each other, so spawns settle roughly without bushes, clumps grow
 * around them, and the spawns settle again among the bushes. Props come last and avoid everything.
 * One random stream runs through it all, so a change to an early step alters the later ones.
 */
export function solveExtra(
  id: string,
  plan: ExtraPlan,
  react: readonly Point[],
  gates: readonly GateDef[],
): SolvedExtra {
  const random = randomStream(hashSeed(id));
  const ground: Ground = { blocking: plan.walls.map((wall) => wall.outline), react, bushes: [] };
  const rough = settleSpawns(plan.spawns, [...plan.spawns.paired, ...plan.spawns.single], ground, random);
  for (const clump of plan.clumps) {
    ground.bushes.push(
      ...growClump(clump, ground, allSpawns(plan.spawns, rough), plan.spawns.limits.bushes, random),
    );
  }
  const spawns = allSpawns(plan.spawns, settleSpawns(plan.spawns, rough, ground, random));
  const avoids = (point: Point) =>
    react.some((prop) => distance(prop, point) < 70) ||
    gates.some(({ poly }) => insidePolygon(poly, point.x, point.y));
  return {
    bushes: ground.bushes,
    spawns,
    props: scatterProps(plan.props, { ...ground, spawns, avoids }, random),
  };
}

/**
 * Only one spawn of each pair is stored and moved; its partner is derived here. The points must
 * therefore keep their order, paired ones first.
 */
function allSpawns({ paired }: SpawnPlan, points: Point[]): Point[] {
  return [...imagesOf(points.slice(0, paired.length), HALF_TURN), ...points.slice(paired.length)];
}

/** Random steps, each kept when it breaks the limits less. */
function settleSpawns(plan: SpawnPlan, start: Point[], ground: Ground, random: () => number): Point[] {
  let points = start;
  let fault = spawnFault(plan, allSpawns(plan, points), ground);
  for (let step = 0; step < SPAWN_STEPS && fault > 0; step++) {
    const moving = Math.floor(random() * points.length);
    // Cubing favours small steps: a draw of 0.5 gives a reach of 50 and 0.1 gives 0.4, while a
    // rare one near 1 leaps almost 400 out of a dead end.
    const reach = 400 * random() ** 3;
    const moved = points.map((point, index) => (index === moving ? stepFrom(point, reach, random) : point));
    const movedFault = spawnFault(plan, allSpawns(plan, moved), ground);
    if (movedFault >= fault) continue;
    points = moved;
    fault = movedFault;
  }
  if (fault > 0)
    throw new Error(`the spawns miss their limits by ${fault.toFixed(1)}: ${JSON.stringify(points)}`);
  return points;
}

/**
 * Adds up how far each limit is missed, so 0 means that all are met, and a partial improvement
 * still shows as a lower sum for `settleSpawns` to follow.
 */
function spawnFault(
  { limits, besideBushes }: SpawnPlan,
  spawns: Point[],
  { blocking, react, bushes }: Ground,
): number {
  const short = (value: number, least: number) => Math.max(0, least - value);
  // The arguments are swapped to make `short` test an upper limit. Each degree too many weighs as
  // much as ten units of distance.
  let fault = short(limits.widestGap, widestGap(spawns)) * 10;
  for (const spawn of spawns) {
    const fromCentre = distance(spawn, CENTRE);
    fault += short(fromCentre, limits.centre[0]) + short(limits.centre[1], fromCentre);
    fault += short(clearance(blocking, spawn), limits.walls) + short(edgeDistance(spawn), limits.edge);
    for (const other of spawns) fault += other === spawn ? 0 : short(distance(other, spawn), limits.apart);
    for (const prop of react) fault += short(distance(prop, spawn), limits.react);
    for (const bush of bushes) fault += short(distance(bush, spawn) - bush.r, limits.bushes);
  }
  const gaps = bushes
    .map((bush) => Math.min(...spawns.map((spawn) => distance(spawn, bush) - bush.r)))
    .sort((a, b) => a - b);
  // The nearest `besideBushes` bushes should be within 69 of a spawn and the others beyond 71,
  // which keeps every gap clear of the threshold of 70. With one such bush and gaps of 68 and 75
  // the fault is 0; with none, the 68 adds 0.3.
  gaps.forEach((gap, rank) => {
    fault += (rank < besideBushes ? short(BESIDE_SPAWN - 1, gap) : short(gap, BESIDE_SPAWN + 1)) / 10;
  });
  return fault;
}

function widestGap(spawns: Point[]): number {
  const angles = spawns
    .map(({ x, y }) => (Math.atan2(y - CENTRE.y, x - CENTRE.x) * 360) / TAU)
    .sort((a, b) => a - b);
  // The last angle is compared with the first, and the remainder closes the circle: -170, 0 and
  // 100 give gaps of 170, 100 and 90.
  return Math.max(...angles.map((angle, index) => (at(angles, index + 1) - angle + 360) % 360));
}

/** Of many clumps thrown down about the wanted place, the fitting one that lies nearest to it. */
function growClump(
  plan: ClumpPlan,
  ground: Ground,
  spawns: Point[],
  spawnGap: number,
  random: () => number,
): Circle[] {
  // An exact clump is a single bush with its images, placed without any test for room.
  if (plan.exact) return imagesOf([{ ...plan.near, r: at(plan.radii, 0) }], plan.symmetry);
  // All images are tested, not just the bush itself, because walls and spawns need not share the
  // clump's symmetry.
  const fits = (bush: Circle) =>
    imagesOf([bush], plan.symmetry).every(
      (image) =>
        edgeDistance(image) >= image.r + 10 &&
        spawns.every((spawn) => distance(spawn, image) >= image.r + spawnGap) &&
        ground.react.every((prop) => distance(prop, image) >= image.r + 22) &&
        ground.bushes.every((other) => distance(other, image) >= image.r + other.r + CLUMP.apart) &&
        clearance(ground.blocking, image) >= image.r + 1,
    );
  const stray = (clump: Circle[]) => clump.reduce((sum, bush) => sum + distance(bush, plan.near), 0);
  const found: Circle[][] = [];
  for (let attempt = 0; attempt < CLUMP.tries && found.length < CLUMP.goodEnough; attempt++) {
    // The search widens as it goes on, from 60 at the start to 310 halfway and almost 560 at the
    // end, so near places are tried first.
    const clump = throwClump(plan, 60 + (500 * attempt) / CLUMP.tries, fits, random);
    if (clump && keepsFromItsImages(clump, plan)) found.push(clump);
  }
  if (found.length === 0) throw new Error(`no room for a clump near ${plan.near.x}, ${plan.near.y}`);
  return imagesOf(
    found.reduce((a, b) => (stray(b) < stray(a) ? b : a)),
    plan.symmetry,
  );
}

function throwClump(plan: ClumpPlan, reach: number, fits: (bush: Circle) => boolean, random: () => number) {
  const [firstRadius = 0, ...laterRadii] = plan.radii;
  const first = { ...stepFrom(plan.near, reach * random(), random), r: firstRadius };
  // Set 0.85 of its radius before the line, a bush of radius 60 is 51 from it and about 102 from
  // its mirror image, so the two overlap.
  if (plan.straddles) first[plan.straddles] = Math.round(CENTRE[plan.straddles] - firstRadius * 0.85);
  if (!fits(first)) return undefined;
  const clump = [first];
  for (const r of laterRadii) {
    // Twelve places are thrown around bushes already in the clump. Radii of 60 and 50 put the new
    // centre 85.8 from its parent, which overlaps yet stays above the 77 demanded below.
    const throws = Array.from({ length: 12 }, () => {
      const parent = at(clump, Math.floor(random() * clump.length));
      return { ...stepFrom(parent, (parent.r + r) * CLUMP.spacing, random), r };
    });
    const next = throws.find(
      (bush) => clump.every((other) => distance(other, bush) > (other.r + r) * 0.7) && fits(bush),
    );
    // One bush without a place gives up the whole clump; `growClump` then starts afresh.
    if (!next) return undefined;
    clump.push(next);
  }
  return clump;
}

function keepsFromItsImages(clump: Circle[], { symmetry, straddles }: ClumpPlan): boolean {
  const touching = symmetry
    .slice(1)
    .filter((transform) =>
      clump.some((bush) =>
        clump.some((other) => distance(transform(other), bush) < bush.r + other.r + CLUMP.apart),
      ),
    );
  const overlapsAxis = straddles && clump.some((bush) => bush[straddles] > CENTRE[straddles] - bush.r * 0.7);
  // A straddling clump must touch exactly one of its images, any other none at all. Its bushes
  // must also stay at least 0.7 of their radius before the line, which the first, at 0.85, does.
  return touching.length === (straddles ? 1 : 0) && !overlapsAxis;
}

function stepFrom({ x, y }: Point, reach: number, random: () => number): Point {
  const angle = random() * TAU;
  return toTenths({ x: x + Math.cos(angle) * reach, y: y + Math.sin(angle) * reach });
}
