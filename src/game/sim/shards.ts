// Loose power shards: they slide, are drawn to whoever is near, and are picked up. Also the oasis's rally crate.
import { mapScale } from '../arenas';
import { applyShardPickup } from '../rules/combat';
import { matesOf } from './combat/elimination';
import { withBaseStats } from './combat/modifiers';
import { FIXED_DT } from './constants';
import type { DuelShard, DuelState, Fighter } from './types';
import { length } from './world/geometry';

const SHARD = { friction: 3.2, magnetRange: 56, magnetSpeed: 160, pickupReach: 16 };
/**
 * `x` and `y` are given before map scaling, and `at` is compared with the match clock.
 */
const RALLY = { mapId: 'oasis-clash', at: 8, x: 2000, y: 920, r: 34, hp: 80 };

export function placeRallyCrate(state: DuelState): void {
  if (state.mapId !== RALLY.mapId || state.rallySpawned || state.t < RALLY.at) return;
  // Set before the crate is added, so later steps return early and the crate comes once per state.
  state.rallySpawned = true;
  const x = Math.round(RALLY.x * mapScale());
  const y = Math.round(RALLY.y * mapScale());
  // Added at the end, which leaves the positions of the other obstacles alone. Shots remember
  // obstacles by that position in `crateHits`.
  state.arena.obstacles.push({
    x,
    y,
    r: RALLY.r,
    kind: 'powercrate',
    rot: 0,
    hp: RALLY.hp,
    maxHp: RALLY.hp,
    rally: true,
  });
  state.events.push({ type: 'rally', x, y });
}

/**
 * All shards move before anyone picks up. Fighters then collect in index order, so a shard within
 * reach of two goes to the earlier one.
 */
export function tickShards(state: DuelState): void {
  if (!state.shardsOn || state.shards.length === 0) return;
  for (const shard of state.shards) slide(state, shard);
  for (const fighter of state.fighters) {
    if (fighter.alive) pickUp(state, fighter);
  }
}

function slide(state: DuelState, shard: DuelShard): void {
  // The share of speed left after one step: a step of 0.02 would keep 1 - 3.2 × 0.02 = 0.936.
  const kept = 1 - SHARD.friction * FIXED_DT;
  shard.vx *= kept;
  shard.vy *= kept;
  shard.x += shard.vx * FIXED_DT;
  shard.y += shard.vy * FIXED_DT;
  let magnet: Fighter | null = null;
  let nearest = SHARD.magnetRange;
  for (const fighter of state.fighters) {
    // A dead fighter is given the current best gap, which fails the next test and so passes it
    // over. At equal gaps the earlier fighter keeps the shard.
    const gap = fighter.alive ? length(fighter.x - shard.x, fighter.y - shard.y) : nearest;
    if (gap >= nearest) continue;
    magnet = fighter;
    nearest = gap;
  }
  // A gap of 0 would be divided by below.
  if (!magnet || nearest === 0) return;
  // The pull as a fraction of the gap: with a step of 0.02 it covers 3.2 units, which is 0.08 of a
  // gap of 40.
  const share = (SHARD.magnetSpeed * FIXED_DT) / nearest;
  shard.x += (magnet.x - shard.x) * share;
  shard.y += (magnet.y - shard.y) * share;
}

function pickUp(state: DuelState, fighter: Fighter): void {
  const { shards } = state;
  // Goes backwards, because `splice` moves the later shards down and a forward loop would skip
  // one.
  for (let i = shards.length - 1; i >= 0; i--) {
    if (length(fighter.x - shards[i].x, fighter.y - shards[i].y) >= fighter.r + SHARD.pickupReach) continue;
    shards.splice(i, 1);
    grantShard(state, fighter);
    // One shard is granted in full to the finder and to each mate, not divided among them.
    if (state.teamMode) for (const mate of matesOf(state, fighter)) grantShard(state, mate);
  }
}

function grantShard(state: DuelState, fighter: Fighter): void {
  const { shards, unlocked, ability } = withBaseStats(fighter, () => applyShardPickup(fighter));
  state.events.push({ type: 'shard', idx: fighter.idx, n: shards });
  if (unlocked && ability) state.events.push({ type: 'shardAbility', idx: fighter.idx, ability });
}
