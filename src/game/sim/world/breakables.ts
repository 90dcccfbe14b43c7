// Damage to power crates and breakable cover.
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { rng } from '../../core/rng';
import type { ArenaLayout, ArenaObstacle, DuelState, Point } from '../types';
import { length } from './geometry';
import { type SolidIndex, solidsOf } from './solids';

const SPILL_SPEED = { least: 30, spread: 40 };
/** Of a hundred breaks of practice cover, those below these numbers are big and medium surprises. */
const SURPRISE_BELOW = { big: 12, medium: 52 };

const crateLists = new WeakMap<SolidIndex, readonly ArenaObstacle[]>();

/** Broken ones included, in arena order. */
export function powerCratesOf(arena: ArenaLayout): readonly ArenaObstacle[] {
  const index = solidsOf(arena);
  let crates = crateLists.get(index);
  if (!crates) {
    crates = arena.obstacles.filter((obstacle) => obstacle.kind === 'powercrate');
    crateLists.set(index, crates);
  }
  return crates;
}

/** The standing crate nearest to the point, strictly within `range`. */
export function nearestCrate(arena: ArenaLayout, from: Point, range: number): ArenaObstacle | null {
  let nearest: ArenaObstacle | null = null;
  let nearestGap = range;
  for (const crate of powerCratesOf(arena)) {
    if (crate.broken) continue;
    const gap = length(crate.x - from.x, crate.y - from.y);
    if (gap >= nearestGap) continue;
    nearest = crate;
    nearestGap = gap;
  }
  return nearest;
}

/** Viewers take 0 as broken, so a sliver of health must not round down to it. */
export function shownHealth({ broken, hp = 0 }: ArenaObstacle): number {
  return broken ? 0 : Math.max(1, Math.round(hp));
}

export function damageCrate(state: DuelState, crate: ArenaObstacle, amount: number): void {
  if (!state.shardsOn || crate.kind !== 'powercrate' || crate.broken || crate.hp === undefined) return;
  crate.hp -= amount;
  if (crate.hp > 0) return;
  crate.hp = 0;
  crate.broken = true;
  const { x, y } = crate;
  state.events.push({ type: 'crateBreak', x, y });
  for (let shard = 0; shard < (crate.cache ?? 1); shard++) {
    const angle = rng(state.rng) * TAU;
    const speed = SPILL_SPEED.least + rng(state.rng) * SPILL_SPEED.spread;
    state.shards.push({ id: state.nextShardId++, x, y, vx: cos(angle) * speed, vy: sin(angle) * speed });
  }
}

export function crackCratesInCircle(state: DuelState, x: number, y: number, r: number, amount: number): void {
  if (!state.shardsOn) return;
  for (const crate of powerCratesOf(state.arena)) {
    if (!crate.broken && length(crate.x - x, crate.y - y) < r + crate.r) damageCrate(state, crate, amount);
  }
}

/** Polygon walls never break this way. */
export function damageCover(state: DuelState, obstacle: ArenaObstacle, amount: number): void {
  if (obstacle.broken || obstacle.hp === undefined || obstacle.poly) return;
  const { x, y, kind, r } = obstacle;
  obstacle.hp -= amount;
  if (obstacle.hp > 0) {
    state.events.push({ type: 'coverHit', x, y, hp: obstacle.hp, max: obstacle.maxHp ?? 0, kind, r });
    return;
  }
  obstacle.hp = 0;
  obstacle.broken = true;
  if (!obstacle.cover) {
    state.events.push({ type: 'wallBreak', x, y });
    return;
  }
  obstacle.breaks = (obstacle.breaks ?? 0) + 1;
  obstacle.sur = surpriseOf(obstacle, obstacle.breaks);
  state.events.push({ type: 'wallBreak', x, y, kind, r, s: obstacle.sur });
}

/** From a hash of the place, so that the world's stream is left alone. */
function surpriseOf({ x, y, pinata }: ArenaObstacle, breaks: number): number {
  const hash =
    Math.imul(Math.round(x), 73856093) ^ Math.imul(Math.round(y), 19349663) ^ Math.imul(breaks, 83492791);
  const roll = (hash >>> 0) % 100;
  if (pinata || roll < SURPRISE_BELOW.big) return 2;
  return roll < SURPRISE_BELOW.medium ? 1 : 0;
}
