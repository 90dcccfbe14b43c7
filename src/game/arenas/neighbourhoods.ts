// Free-for-all starts in small neighbourhoods: each fighter begins near a few others and far from the rest.

import { atan2, cos, sin } from '../core/exact-math';
import { TAU } from '../core/numbers';
import { makeRng, type RngState, rng } from '../core/rng';
import { distance, vertexMean } from './geometry';
import type { Point, PointTest, SpawnPoint } from './types';

const HOOD_TUNING = {
  TARGET: 640,
  MIN: 440,
  SOFT_MIN: 540,
  HARD_MIN: 380,
  MAX: 760,
  INTER: 780,
  CENTRE_MIN: 980,
  STEP: 40,
  MARGIN: 110,
} as const;

const SEED_SALT = 0x4e424844;
const ATTEMPTS = 24;
const FIGHTERS_PER_HOOD = 2.5;
const FIRST_HOOD_SIZE = 3;
const CENTRES = { marginX: 300, marginY: 260, shrink: 0.88, mostShrinks: 60 };
const PENALTY = { tooClose: 1000, belowMin: 4, firstTooFar: 6, tooFar: 2 };

interface Placed extends Point {
  hood: number;
}

/** Where each row of the grid begins and ends in the list of its free points. */
interface Row {
  y: number;
  first: number;
  end: number;
}

/** Undefined when the map has no room for it; the caller then uses the map's own spawns. */
export function neighbourhoodSpawns(
  W: number,
  H: number,
  count: number,
  seed: number,
  isClear: PointTest,
): SpawnPoint[] | undefined {
  const chance = makeRng((seed ^ SEED_SALT) >>> 0);
  const candidates = freeGridPoints(W, H, isClear);
  const { marginX, marginY } = CENTRES;
  const central = candidates.filter(
    ({ x, y }) => x > marginX && x < W - marginX && y > marginY && y < H - marginY,
  );
  const sizes = hoodSizes(count);
  const rows = rowsOf(candidates);
  let best: Placed[] | undefined;
  let bestScore = Infinity;
  for (let attempt = 0; attempt < ATTEMPTS && bestScore > 0; attempt++) {
    const centres = pickCentres(central, sizes.length, chance);
    if (!centres) break;
    const placed = placeFighters(candidates, rows, centres, sizes, chance);
    const score = scoreOf(placed);
    if (score >= bestScore) continue;
    best = placed;
    bestScore = score;
  }
  return best && withFacings(best, { x: W / 2, y: H / 2 });
}

export function hoodSizes(count: number): number[] {
  if (count <= FIRST_HOOD_SIZE) return [count];
  const hoods = Math.max(2, Math.round(count / FIGHTERS_PER_HOOD));
  const sizes = Array.from(
    { length: hoods },
    (_, hood) => Math.floor(count / hoods) + (hood < count % hoods ? 1 : 0),
  );
  if ((sizes[0] ?? 0) >= FIRST_HOOD_SIZE) return sizes;
  // The first is never smaller than a later one, so only the last can be the giver.
  return sizes.map((size, hood) => size + (hood === 0 ? 1 : 0) - (hood === hoods - 1 ? 1 : 0));
}

function freeGridPoints(W: number, H: number, isClear: PointTest): Point[] {
  const { MARGIN, STEP } = HOOD_TUNING;
  const points: Point[] = [];
  for (let y = MARGIN; y <= H - MARGIN; y += STEP) {
    for (let x = MARGIN; x <= W - MARGIN; x += STEP) {
      if (isClear(x, y)) points.push({ x, y });
    }
  }
  return points;
}

function rowsOf(points: readonly Point[]): Row[] {
  const rows: Row[] = [];
  for (const [index, { y }] of points.entries()) {
    const row = rows.at(-1);
    if (row?.y === y) row.end = index + 1;
    else rows.push({ y, first: index, end: index + 1 });
  }
  return rows;
}

function pickCentres(central: readonly Point[], count: number, chance: RngState): Point[] | undefined {
  const centres: Point[] = [];
  // From each point to the nearest centre so far.
  const gaps = new Float64Array(central.length).fill(Infinity);
  let apart: number = HOOD_TUNING.CENTRE_MIN;
  let shrinks = 0;
  while (centres.length < count) {
    const centre = drawPoint(central, gaps, apart, chance);
    if (centre) {
      centres.push(centre);
      if (centres.length < count) narrowGaps(gaps, central, centre);
    } else if (++shrinks > CENTRES.mostShrinks) return undefined;
    else apart *= CENTRES.shrink;
  }
  return centres;
}

/** One of the points with a gap of at least `apart`; draws nothing when there is none. */
function drawPoint(
  points: readonly Point[],
  gaps: Float64Array,
  apart: number,
  chance: RngState,
): Point | undefined {
  let eligible = 0;
  for (let i = 0; i < gaps.length; i++) if (gaps[i] >= apart) eligible++;
  if (eligible === 0) return undefined;
  let toSkip = Math.floor(rng(chance) * eligible);
  for (let i = 0; i < gaps.length; i++) if (gaps[i] >= apart && toSkip-- === 0) return points[i];
  return undefined;
}

function narrowGaps(gaps: Float64Array, points: readonly Point[], centre: Point): void {
  for (let i = 0; i < gaps.length; i++) gaps[i] = Math.min(gaps[i], distance(centre, points[i]));
}

function placeFighters(
  candidates: readonly Point[],
  rows: readonly Row[],
  centres: Point[],
  sizes: number[],
  chance: RngState,
): Placed[] {
  const { TARGET, MIN, INTER, HARD_MIN } = HOOD_TUNING;
  const placed: Placed[] = [];
  centres.forEach((centre, hood) => {
    const size = sizes[hood] ?? 0;
    const radius = size <= 1 ? 0 : TARGET / (2 * sin(Math.PI / size));
    const turn = rng(chance) * TAU;
    for (let member = 0; member < size; member++) {
      const angle = turn + (TAU * member) / size;
      const target = { x: centre.x + radius * cos(angle), y: centre.y + radius * sin(angle) };
      const { x, y } =
        nearest(candidates, rows, target, placed, (other) => (other.hood === hood ? MIN : INTER)) ??
        nearest(candidates, rows, target, placed, () => HARD_MIN) ??
        nearest(candidates, rows, target, [], () => 0) ??
        centre;
      placed.push({ x, y, hood });
    }
  });
  return placed;
}

/**
 * The nearest candidate that keeps its gap to each of the others, and of equally near ones the first. Rows are taken by
 * their distance from the target: most are too far away to be looked at.
 */
function nearest(
  candidates: readonly Point[],
  rows: readonly Row[],
  target: Point,
  others: readonly Placed[],
  gapTo: (other: Placed) => number,
): Point | undefined {
  const gaps = others.map(gapTo);
  let best = -1;
  let bestSquared = Infinity;
  let after = 0;
  while (after < rows.length && rows[after].y < target.y) after++;
  let before = after - 1;
  while (before >= 0 || after < rows.length) {
    const isBefore =
      after >= rows.length || (before >= 0 && target.y - rows[before].y < rows[after].y - target.y);
    const { y, first, end } = isBefore ? rows[before--] : rows[after++];
    const dy = y - target.y;
    if (dy * dy > bestSquared) break;
    for (let i = first; i < end; i++) {
      const dx = candidates[i].x - target.x;
      const squared = dx * dx + dy * dy;
      if (squared > bestSquared || (squared === bestSquared && i > best)) continue;
      if (!keepsGaps(candidates[i], others, gaps)) continue;
      best = i;
      bestSquared = squared;
    }
  }
  return candidates[best];
}

function keepsGaps(point: Point, others: readonly Point[], gaps: readonly number[]): boolean {
  for (let i = others.length - 1; i >= 0; i--) if (distance(others[i], point) < gaps[i]) return false;
  return true;
}

/** Lower is better. The first fighter is the player, who above all should not start far from a fight. */
function scoreOf(placed: readonly Placed[]): number {
  if (placed.length < 2) return 0;
  const { HARD_MIN, MIN, SOFT_MIN, MAX } = HOOD_TUNING;
  let score = 0;
  placed.forEach((fighter, index) => {
    const gap = Math.min(
      ...placed.filter((other) => other !== fighter).map((other) => distance(other, fighter)),
    );
    if (gap < HARD_MIN) score += PENALTY.tooClose;
    score +=
      Math.max(0, MIN - gap) * PENALTY.belowMin +
      Math.max(0, SOFT_MIN - gap) +
      Math.max(0, gap - MAX) * (index === 0 ? PENALTY.firstTooFar : PENALTY.tooFar);
  });
  return score;
}

function withFacings(placed: readonly Placed[], arenaCentre: Point): SpawnPoint[] {
  return placed.map((fighter) => {
    const neighbours = placed.filter((other) => other !== fighter && other.hood === fighter.hood);
    const aim = neighbours.length > 0 ? vertexMean(neighbours) : arenaCentre;
    return {
      x: fighter.x,
      y: fighter.y,
      facing: atan2(aim.y - fighter.y, aim.x - fighter.x),
      hood: fighter.hood,
    };
  });
}
