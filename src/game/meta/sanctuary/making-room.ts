// What to clear next, for a player who finds no room to build.
import type { Obstacle, SanctuaryMap } from '../save/parts/sanctuary';
import { clearingTerms } from './clearing';
import type { IslandId } from './islands';
import { lockedPlots, standingObstacles, unlockClearedPlots } from './land';
import { hasRoomFor } from './placement';
import { cheapest } from './shapes';

/**
 * Of what leads to room for one of the types at the least price, the next to be cleared. Once all of it is being
 * cleared, what ends first.
 */
export function nextToClear(
  map: SanctuaryMap,
  island: IslandId,
  types: readonly string[],
): Obstacle | undefined {
  const ways = waysToRoom(map, island).sort((first, second) => priceOf(first) - priceOf(second));
  const way = ways.find((obstacles) => makesRoom(map, obstacles, island, types)) ?? ways[0] ?? [];
  return cheapest(way, ({ clearEnd }) => clearEnd ?? 0);
}

/** On one's own land each obstacle may give room by itself; a plot is won with the last of its obstacles. */
function waysToRoom(map: SanctuaryMap, island: IslandId): Obstacle[][] {
  const standing = standingObstacles(map);
  if (island !== 'earth') return standing.filter(({ isl }) => isl === island).map((obstacle) => [obstacle]);
  const locked = lockedPlots(map).map(({ id }) => id);
  const atHome = standing.filter(({ isl }) => !isl);
  const isBehind = ({ plotId }: Obstacle) => locked.includes(plotId ?? '');
  const plots = locked.map((id) => atHome.filter(({ plotId }) => plotId === id));
  const singles = atHome.filter((obstacle) => !isBehind(obstacle)).map((obstacle) => [obstacle]);
  return [...singles, ...plots.filter(({ length }) => length > 0)];
}

/** What is being cleared has been paid. */
function priceOf(obstacles: readonly Obstacle[]): number {
  const unpaid = obstacles.filter(({ clearEnd }) => clearEnd === null);
  return unpaid.reduce((sum, obstacle) => sum + clearingTerms(obstacle).coins, 0);
}

function makesRoom(
  map: SanctuaryMap,
  cleared: readonly Obstacle[],
  island: IslandId,
  types: readonly string[],
): boolean {
  const obstacles = map.obstacles.map((each) => (cleared.includes(each) ? { ...each, cleared: true } : each));
  const after = { ...map, obstacles, plots: [...map.plots] };
  unlockClearedPlots(after);
  return types.some((type) => hasRoomFor(after, type, island));
}
