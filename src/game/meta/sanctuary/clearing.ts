// Gaining land: clearing obstacles, which unlocks the home island's plots, and buying islands.
import { setFields } from '../../core/records';
import { grant } from '../../rules/economy';
import { charge, refuse } from '../collection/outcome';
import { bumpStat } from '../progression/stats';
import type { Obstacle } from '../save/parts/sanctuary';
import type { Reward, SaveRecord } from '../save-record';
import { skipGems } from './catalogue';
import { ISLAND_TIERS, islandObstacleLayout } from './island-obstacles';
import { type ElementIsland, islandPrice, isOwned } from './islands';
import { EARTH_TIERS, lockedPlots, unlockClearedPlots } from './land';
import { pay } from './records';

/** For the missions: whether a plot is still to be won. */
export function hasPlotsLeft({ sancMap }: SaveRecord): boolean {
  return !sancMap || lockedPlots(sancMap).length > 0;
}

export function clearingTerms({ isl, size }: Obstacle): { coins: number; ms: number; reward?: Reward } {
  return isl ? ISLAND_TIERS[size] : EARTH_TIERS[size];
}

/** 0 when no clearing runs, or its time is up. */
export function clearSkipGems({ isl, size, clearEnd }: Obstacle, now: number): number {
  const msLeft = (clearEnd ?? now) - now;
  if (isl || msLeft <= 0) return skipGems(msLeft);
  const { gemMax, ms } = EARTH_TIERS[size];
  return Math.max(1, Math.round(gemMax * Math.min(1, msLeft / ms)));
}

export function dueObstacle({ sancMap }: SaveRecord, now: number): Obstacle | undefined {
  return sancMap?.obstacles.find(({ cleared, clearEnd }) => !cleared && clearEnd !== null && clearEnd <= now);
}

/** What was begun by a clock that ran ahead must not take longer than it was to. */
export function boundClearings({ sancMap }: SaveRecord, now: number): void {
  for (const obstacle of sancMap?.obstacles ?? [])
    if (obstacle.clearEnd !== null)
      obstacle.clearEnd = Math.min(obstacle.clearEnd, now + clearingTerms(obstacle).ms);
}

function obstacleOf({ sancMap }: SaveRecord, id: string): Obstacle | undefined {
  return sancMap?.obstacles.find((obstacle) => obstacle.id === id);
}

export function startClear(save: SaveRecord, id: string, now: number) {
  const obstacle = obstacleOf(save, id);
  if (!obstacle) return refuse('missing');
  if (obstacle.cleared) return refuse('cleared');
  if (obstacle.clearEnd !== null) return refuse('busy');
  const { coins, ms } = clearingTerms(obstacle);
  const unpaid = charge(save, 'coins', coins);
  if (unpaid) return unpaid;
  obstacle.clearEnd = now + ms;
  return { ok: true, coins, ms } as const;
}

/** Pays the reward of a clearing whose time is up. `plots` are those that it has unlocked. */
export function completeClear(save: SaveRecord, id: string, now: number) {
  const obstacle = obstacleOf(save, id);
  if (!save.sancMap || !obstacle) return refuse('missing');
  if (obstacle.cleared) return refuse('cleared');
  if (obstacle.clearEnd === null || obstacle.clearEnd > now) return refuse('early');
  setFields(obstacle, { cleared: true, clearEnd: null });
  const reward: Reward = { ...clearingTerms(obstacle).reward };
  grant(save, reward);
  if (obstacle.isl) bumpStat(save, 'sancClear');
  const plots = unlockClearedPlots(save.sancMap);
  if (plots.length > 0) bumpStat(save, 'sancLand', plots.length);
  return { ok: true, reward, plots } as const;
}

/** Takes nothing when the time ran out while the dialog stood open. */
export function skipClear(save: SaveRecord, id: string, now: number) {
  const obstacle = obstacleOf(save, id);
  if (obstacle && !obstacle.cleared && obstacle.clearEnd !== null) {
    const unpaid = charge(save, 'gems', clearSkipGems(obstacle, now));
    if (unpaid) return unpaid;
    obstacle.clearEnd = now;
  }
  return completeClear(save, id, now);
}

export function buyIsland(save: SaveRecord, id: ElementIsland, now: number) {
  const map = save.sancMap;
  if (map && isOwned(map, id)) return refuse('owned');
  const cost = map && islandPrice(map);
  if (!map || !cost) return refuse('missing');
  const unpaid = pay(save, cost);
  if (unpaid) return unpaid;
  map.islands[id] = { owned: true, at: now, paid: { ...cost } };
  map.obstacles.push(...islandObstacleLayout(id).filter((obstacle) => !obstacleOf(save, obstacle.id)));
  bumpStat(save, 'sancLand');
  return { ok: true, cost } as const;
}
