// Points each speed pad along the walk to the enemy vault, in a direction with room to run.

import { atan2, cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { distance } from '../geometry';
import type { Point } from '../types';
import type { HeistArena, HeistPad, HeistPadDef, HeistTeam } from './types';

type Ground = Pick<HeistArena, 'W' | 'H' | 'walls' | 'pillars' | 'vaults'>;

interface StepField {
  columns: number;
  rows: number;
  /** Steps to the vault for each node, −1 where no path leads. */
  steps: Int32Array;
}

const NODE_SPACING = 20;
const CLEARANCE = 26;
const REACH = 260;
/**
 * Equals 195. Runs grow in steps of 20, so a run of 200 or more is cut to 195 and ties with the
 * others that are long enough.
 */
const LEAST_RUN = 0.75 * REACH;
const DIRECTIONS = 16;
// biome-ignore format: the order breaks ties
const NEIGHBOURS = [[1, 0], [-1, 0], [0, 1], [0, -1], [1, 1], [1, -1], [-1, 1], [-1, -1]] as const;
/**
 * Relies on the straight neighbours coming first in the table. The flood counts straight steps
 * alone, while `flowAngle` may also move diagonally.
 */
const STRAIGHT_NEIGHBOURS = NEIGHBOURS.slice(0, 4);

/**
 * A pad's nearer vault counts as its own, and a tie counts as A's. A step field is made when a pad
 * first needs it and shared by later pads with the same target, so an empty list searches nothing.
 */
export function orientPads(ground: Ground, pads: readonly HeistPadDef[]): HeistPad[] {
  const fields: Partial<Record<HeistTeam, StepField>> = {};
  return pads.map((pad) => {
    if (pad.dir !== undefined) return { ...pad, dir: pad.dir };
    const enemy = distance(pad, ground.vaults.A) <= distance(pad, ground.vaults.B) ? 'B' : 'A';
    fields[enemy] ??= stepFieldTo(ground, ground.vaults[enemy]);
    const flow = flowAngle(fields[enemy], pad);
    return { ...pad, dir: flow === undefined ? 0 : bestDirection(ground, pad, flow) };
  });
}

/** Whether a fighter fits at the point. */
export function heistPointOpen({ W, H, walls, pillars }: Ground, x: number, y: number): boolean {
  if (x < CLEARANCE || y < CLEARANCE || x > W - CLEARANCE || y > H - CLEARANCE) return false;
  for (const wall of walls) {
    if (Math.abs(x - wall.x) < wall.hw + CLEARANCE && Math.abs(y - wall.y) < wall.hh + CLEARANCE)
      return false;
  }
  for (const pillar of pillars) {
    const reach = pillar.r + CLEARANCE;
    // The cheap test on x spares most pillars the distance.
    if (Math.abs(x - pillar.x) < reach && distance(pillar, { x, y }) < reach) return false;
  }
  return true;
}

function stepFieldTo(ground: Ground, vault: Point): StepField {
  // One more than the number of gaps, so that the far edge has nodes too: a width of 2400 gives
  // 121 columns.
  const columns = Math.ceil(ground.W / NODE_SPACING) + 1;
  const rows = Math.ceil(ground.H / NODE_SPACING) + 1;
  const steps = new Int32Array(columns * rows).fill(-1);
  const open = new Uint8Array(steps.length);
  let start = -1;
  let startDistance = Infinity;
  for (let node = 0; node < open.length; node++) {
    const at = { x: (node % columns) * NODE_SPACING, y: Math.floor(node / columns) * NODE_SPACING };
    if (!heistPointOpen(ground, at.x, at.y)) continue;
    open[node] = 1;
    // The flood starts from the open node nearest to the vault, since the vault's own spot may be
    // closed. The node is marked open before this line, so skipping it here does not close it.
    if (distance(at, vault) >= startDistance) continue;
    start = node;
    startDistance = distance(at, vault);
  }
  if (start >= 0) flood(steps, open, columns, start);
  return { columns, rows, steps };
}

/** The outermost nodes are never open, so a step cannot wrap round a row. */
function flood(steps: Int32Array, open: Uint8Array, columns: number, start: number): void {
  const offsets = STRAIGHT_NEIGHBOURS.map(([dx, dy]) => dy * columns + dx);
  const queue = [start];
  steps[start] = 0;
  // The loop also visits nodes pushed while it runs. They come in order of distance, so the first
  // count a node gets is its lowest.
  for (const node of queue) {
    for (const offset of offsets) {
      const next = node + offset;
      if (!open[next] || steps[next] !== -1) continue;
      steps[next] = (steps[node] ?? 0) + 1;
      queue.push(next);
    }
  }
}

function stepsAt({ columns, rows, steps }: StepField, column: number, row: number): number {
  // Without this, column −1 would read the last node of the row above.
  if (column < 0 || row < 0 || column >= columns || row >= rows) return -1;
  return steps[row * columns + column] ?? -1;
}

/**
 * Walks down the step counts for up to 13 moves, 260 units, and returns the angle from the pad to
 * where it arrives. A pad whose nearest node is closed or cut off has no angle.
 */
function flowAngle(field: StepField, pad: Point): number | undefined {
  let node = { column: Math.round(pad.x / NODE_SPACING), row: Math.round(pad.y / NODE_SPACING) };
  let lowest = stepsAt(field, node.column, node.row);
  if (lowest < 0) return undefined;
  for (let step = 0; step < REACH / NODE_SPACING; step++) {
    // Held fixed while `node` changes, so that all eight neighbours are taken around the same
    // place. The lowest wins, and the first among equals.
    const { column, row } = node;
    for (const [dx, dy] of NEIGHBOURS) {
      const value = stepsAt(field, column + dx, row + dy);
      if (value < 0 || value >= lowest) continue;
      lowest = value;
      node = { column: column + dx, row: row + dy };
    }
  }
  return atan2(node.row * NODE_SPACING - pad.y, node.column * NODE_SPACING - pad.x);
}

function bestDirection(ground: Ground, pad: Point, flow: number): number {
  const choices = Array.from({ length: DIRECTIONS }, (_, index) => {
    const angle = (index * TAU) / DIRECTIONS;
    // The difference can exceed a full turn, and the short way round may cross zero: 337.5 degrees
    // against −20 differ by 357.5, a miss of just 2.5.
    const turn = Math.abs(angle - flow) % TAU;
    return {
      angle,
      run: Math.min(LEAST_RUN, straightRun(ground, pad, angle)),
      miss: Math.min(turn, TAU - turn),
    };
  });
  // Room to run comes before aim: the miss decides only between equal capped runs. If every way is
  // blocked at once, the direction closest to the flow wins.
  const { angle } = choices.reduce((best, choice) =>
    choice.run > best.run || (choice.run === best.run && choice.miss < best.miss) ? choice : best,
  );
  // Brings 337.5 degrees to −22.5, while exactly π stays.
  return angle > Math.PI ? angle - TAU : angle;
}

function straightRun(ground: Ground, pad: Point, angle: number): number {
  const dx = cos(angle);
  const dy = sin(angle);
  let run = 0;
  // The point ahead is tested before the run grows, so the result is the last distance found open,
  // at most 260.
  while (
    run < REACH &&
    heistPointOpen(ground, pad.x + dx * (run + NODE_SPACING), pad.y + dy * (run + NODE_SPACING))
  ) {
    run += NODE_SPACING;
  }
  return run;
}
