// Two rich power crates that are announced and then appear where they bring people together.

import { lerp } from '../../core/numbers';
import { setFields } from '../../core/records';
import { nearestFoe } from '../combat/foes';
import { navGrid } from '../nav/cache';
import { navNearestInComp } from '../nav/grid';
import type { DuelState, Fighter, PacingObjective, PacingState, Point, World } from '../types';
import { powerCratesOf } from '../world/breakables';
import { distance, moveTowards } from '../world/geometry';

/**
 * `tele` and `spawn` are compared with `state.t`, and `drop` becomes the crate's `cache`. An
 * entry's position in this list is its `k`, which also ends up on the crate as `pobj`.
 */
const OBJS = [
  { tele: 4, spawn: 7, drop: 3, hp: 90 },
  { tele: 22, spawn: 25, drop: 2, hp: 60 },
];
/**
 * Phases only move forward, and nothing here leaves `spawned` or `cancelled`. pacingDigest shows
 * just the announced and spawned ones.
 */
export const OBJECTIVE_PHASE = { waiting: 0, announced: 1, spawned: 2, cancelled: 3 } as const;

const CRATE_RADIUS = 34;
/**
 * Fighters and crates are kept away from by a fixed radius around their centre; for a bush the
 * number is added to its own radius.
 */
const KEEP_AWAY = { fighter: 130, bush: 46, crate: 90 };
const FIRST = { neighbours: 2, towardsCentre: 0.45 };
const LATER = { quietFor: 3, gap: 300, towardsFoe: 0.55, insideRing: 250, leastRadius: 120 };

export function pacingRecord(
  world: World,
  fighters: readonly Fighter[],
  hoods: number[] | null,
  withObjectives: boolean,
): PacingState {
  const humans = fighters.filter((fighter) => !fighter.isBot).map((fighter) => fighter.idx);
  // Without humans, fighter 0 is watched instead, so `focus` is never empty and `focus[0]` below
  // always exists. The lookup relies on each `idx` being the fighter's place in the list.
  const focus = humans.length > 0 ? humans : [0];
  const pacing: PacingState = {
    focus,
    quiet: Object.fromEntries(focus.map((idx) => [idx, 0])),
    objs: [],
    hoods,
  };
  if (!withObjectives) return pacing;
  const subject = fighters[focus[0]];
  const wished = hoods
    ? betweenNeighbourhoods(fighters, hoods, subject)
    : amongNeighbours(world, fighters, subject);
  const first = objectiveSpot(world, fighters, wished);
  // Only the first objective gets its spot now, from the starting positions. A null `x` tells
  // announce to choose one when the time comes, from where the fighters are by then.
  pacing.objs = OBJS.map((objective, k) => ({
    k,
    ...objective,
    phase: OBJECTIVE_PHASE.waiting,
    ...(k === 0 ? first : { x: null, y: null }),
  }));
  return pacing;
}

/**
 * At most one step per call, so an objective is announced in an earlier tick than it is delivered.
 */
export function tickObjective(state: DuelState, pacing: PacingState, objective: PacingObjective): void {
  if (objective.phase === OBJECTIVE_PHASE.waiting && state.t >= objective.tele)
    announce(state, pacing, objective);
  else if (objective.phase === OBJECTIVE_PHASE.announced && state.t >= objective.spawn)
    deliver(state, objective);
}

function announce(state: DuelState, pacing: PacingState, objective: PacingObjective): void {
  if (objective.x === null) setFields(objective, laterSpot(state, pacing));
  const { k, x, y } = objective;
  // laterSpot gives null when nobody is alive. An objective still without a spot is cancelled for
  // good, and no event is sent.
  if (x === null || y === null) {
    objective.phase = OBJECTIVE_PHASE.cancelled;
    return;
  }
  objective.phase = OBJECTIVE_PHASE.announced;
  state.events.push({ type: 'objTele', k, x, y });
}

function deliver(state: DuelState, objective: PacingObjective): void {
  const { k, x, y, hp, drop } = objective;
  if (x === null || y === null) return;
  objective.phase = OBJECTIVE_PHASE.spawned;
  // `pobj` ties the crate to its objective; pacingDigest finds it by that to show its health.
  state.arena.obstacles.push({
    x,
    y,
    r: CRATE_RADIUS,
    kind: 'powercrate',
    rot: 0,
    hp,
    maxHp: hp,
    cache: drop,
    pobj: k,
  });
  state.events.push({ type: 'objSpawn', k, x, y });
}

/**
 * The midpoint between the subject's group and the nearest other group. Each group counts once,
 * whatever its size: middles at x 200 and 800 give 500. With a single group it is that group's own
 * middle.
 */
function betweenNeighbourhoods(
  fighters: readonly Fighter[],
  hoods: readonly number[],
  subject: Fighter,
): Point {
  const middleOf = (hood: number) => centroid(fighters.filter((fighter) => hoods[fighter.idx] === hood));
  const home = middleOf(hoods[subject.idx]);
  const others = [...new Set(hoods)].filter((hood) => hood !== hoods[subject.idx]).map(middleOf);
  return centroid([home, ...nearestFirst(home, others).slice(0, 1)]);
}

/**
 * The middle of the subject and its two nearest neighbours, then 45% of the way to the world's
 * centre: from x 400 in a world 2000 wide to 670.
 */
function amongNeighbours(world: World, fighters: readonly Fighter[], subject: Fighter): Point {
  const others = fighters.filter((fighter) => fighter !== subject);
  const middle = centroid([subject, ...nearestFirst(subject, others).slice(0, FIRST.neighbours)]);
  return between(middle, { x: world.W / 2, y: world.H / 2 }, FIRST.towardsCentre);
}

/** Near a human who has been quiet, else near whoever is loneliest; always well inside the ring. */
function laterSpot(state: DuelState, pacing: PacingState): Point | null {
  // Takes the first match in `focus` order, not the one who has been quiet longest.
  const quiet = pacing.focus.find((idx) => state.fighters[idx].alive && pacing.quiet[idx] >= LATER.quietFor);
  const subject = quiet === undefined ? loneliest(state) : state.fighters[quiet];
  if (!subject) return null;
  const centre = { x: state.ring.cx, y: state.ring.cy };
  const foe = nearestFoe(state, subject, subject);
  // A foe further off than 300 draws the spot a little past halfway towards it. Otherwise it goes
  // 300 units towards the ring's centre, a share of 0.5 from 600 away.
  const spot =
    foe && distance(subject, foe) > LATER.gap
      ? between(subject, foe, LATER.towardsFoe)
      : between(subject, centre, LATER.gap / (distance(subject, centre) || 1));
  const fromCentre = distance(spot, centre);
  // A ring of radius 900 allows 650 from its centre. One of 300 would leave 50, so the least
  // radius of 120 applies.
  const limit = Math.max(LATER.leastRadius, state.ring.r - LATER.insideRing);
  if (fromCentre > limit) moveTowards(spot, centre, fromCentre, fromCentre - limit);
  return objectiveSpot(state, state.fighters, spot);
}

/**
 * A fighter with no foe found has an infinite gap and beats everyone with one. Equal gaps keep the
 * earlier fighter.
 */
function loneliest(state: DuelState): Fighter | null {
  let found: Fighter | null = null;
  let widest = -1;
  for (const fighter of state.fighters.filter(({ alive }) => alive)) {
    const foe = nearestFoe(state, fighter, fighter);
    const gap = foe ? distance(fighter, foe) : Number.POSITIVE_INFINITY;
    if (gap <= widest) continue;
    found = fighter;
    widest = gap;
  }
  return found;
}

/**
 * Takes the nearest main cell outside the circles to avoid, or the wished point itself if there is
 * none. Dead fighters and broken crates do not count, and the result is rounded to whole units.
 */
function objectiveSpot(world: World, fighters: readonly Fighter[], wished: Point): Point {
  const avoid = [
    ...fighters.filter(({ alive }) => alive).map(({ x, y }) => ({ x, y, r: KEEP_AWAY.fighter })),
    ...world.arena.bushes.map(({ x, y, r }) => ({ x, y, r: r + KEEP_AWAY.bush })),
    ...powerCratesOf(world.arena)
      .filter(({ broken }) => !broken)
      .map(({ x, y }) => ({ x, y, r: KEEP_AWAY.crate })),
  ];
  const grid = navGrid(world);
  const { x, y } = navNearestInComp(grid, wished.x, wished.y, grid.main, avoid) ?? wished;
  return { x: Math.round(x), y: Math.round(y) };
}

/**
 * Sorts a copy, as the caller's list is read-only.
 */
function nearestFirst(from: Point, points: readonly Point[]): Point[] {
  return [...points].sort((a, b) => distance(from, a) - distance(from, b));
}

/**
 * Needs at least one point, since an empty list gives NaN. Callers pass the subject, a home middle
 * or a group that has members.
 */
function centroid(points: readonly Point[]): Point {
  const mean = (axis: 'x' | 'y') => points.reduce((sum, point) => sum + point[axis], 0) / points.length;
  return { x: mean('x'), y: mean('y') };
}

function between(from: Point, to: Point, share: number): Point {
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) };
}
