// Which buildings an island may still get, whether or not there is room for them yet.
import { keysOf } from '../../core/records';
import type { SanctuaryMap } from '../save/parts/sanctuary';
import { COSTS, type FacilityType, isHiddenType, isPortal } from './catalogue';
import { type IslandId, islandOf, isOwned } from './islands';

/** One of each type on an island, and one of each portal in all. */
export function canBuildTypeOn(map: SanctuaryMap, island: IslandId, type: string): boolean {
  if (type === 'hq' || isHiddenType(type) || !isOwned(map, island)) return false;
  return !map.facilities.some(
    (facility) => facility.type === type && (isPortal(type) || islandOf(facility) === island),
  );
}

/** Without the portals, which nobody builds by hand. */
export function stillToBuild(map: SanctuaryMap, island: IslandId): FacilityType[] {
  return keysOf(COSTS).filter((type) => !isPortal(type) && canBuildTypeOn(map, island, type));
}
