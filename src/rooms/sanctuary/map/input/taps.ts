// Where a tap leads: the world first, then what lies over the map, then the map itself.
import { S } from '../../../../base/save';
import { toast } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import { headquarters } from '../../../../game/meta/sanctuary/placement';
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { flyToIsland, isOverview, toggleOverview } from '../camera';
import { islandSignAt } from '../draw/island-signs';
import type { MapParts } from '../layers';
import { type MapState, toMap, type Walker } from '../state';
import { bridgeSignAt } from '../view3d/bridge-signs';
import { islandBeside, islandUnder } from '../view3d/stands';
import { lockedIslandAt, targetAt } from './targets';

const DOUBLE_TAP = { withinMs: 350, withinPx: 36 };

/**
 * Outlives a single call, since a double tap is recognised only by comparing with the tap before.
 */
let lastEmptyTap: (Point & { at: number }) | undefined;

/**
 * Offers the tap to one taker after another and stops at the first that accepts it. While a
 * facility is selected, signs, layers and workers are passed over and the tap goes straight to the
 * land.
 */
export function tapAt(map: MapState, parts: MapParts, point: Point, worker: Walker | undefined): void {
  const { sancMap } = S;
  if (!sancMap) return;
  const isFree = map.selected === null;
  if (isFree && tapWorld(map, parts, sancMap, point)) return;
  // The list runs from the lowest layer to the topmost, so it is asked in reverse; `some` stops at
  // the first layer that returns true.
  if (isFree && parts.layers.toReversed().some((layer) => layer.tap?.(map, point))) return;
  if (isFree && worker?.uid) {
    parts.doors.openWorker(worker.uid, worker.facilityId);
    return;
  }
  tapLand(map, parts, sancMap, point);
}

/** In the overview no tap gets through to the land. */
function tapWorld(map: MapState, { doors }: MapParts, sancMap: SanctuaryMap, point: Point): boolean {
  // An island's sign goes before a bridge sign, which is asked only if no name was hit and the map
  // is drawn in 3D.
  const named = isOverview(map) ? islandSignAt(map, sancMap, point) : undefined;
  const forSale = !named && map.isDrawnIn3d && bridgeSignAt(map, sancMap, point);
  if (forSale) {
    doors.buyIsland(forSale);
    return true;
  }
  if (!isOverview(map)) return false;
  // From the most exact hit to the loosest. If all three find nothing, the tap is still used up.
  const island = named ?? islandUnder(map, point) ?? islandBeside(map, point);
  if (island) flyToIsland(map, island, headquarters(sancMap.facilities));
  return true;
}

function tapLand(map: MapState, { doors }: MapParts, sancMap: SanctuaryMap, point: Point): void {
  const at = toMap(map, point);
  const target = targetAt(sancMap, at, map);
  if (target?.kind === 'facility') {
    // A second tap on the same facility deselects it; a tap on another moves the selection there.
    map.selected = map.selected === target.facility.id ? null : target.facility.id;
  } else if (target?.kind === 'decoration') doors.removeDecoration(target.decoration);
  else if (target?.kind === 'obstacle') doors.clearObstacle(target.id);
  else if (target) toast(t('sanctuary.toast.clear-to-unlock'));
  else if (map.selected !== null) map.selected = null;
  else {
    // Reached only with nothing selected: the first tap beside a selected facility merely
    // deselects it and offers no island for sale.
    const locked = lockedIslandAt(sancMap, at);
    if (locked) doors.buyIsland(locked);
    else tapEmptyLand(map, sancMap, point);
  }
}

function tapEmptyLand(map: MapState, sancMap: SanctuaryMap, point: Point): void {
  const now = performance.now();
  const before = lastEmptyTap;
  // Stored before the comparison, so a tap that comes too late or too far off can itself be the
  // first of the next pair.
  lastEmptyTap = { ...point, at: now };
  const isSecond = before && now - before.at < DOUBLE_TAP.withinMs;
  // Both limits are exclusive: 349 ms and 35 px make a double tap, 350 ms or 36 px do not.
  if (!isSecond || distance(before, point) >= DOUBLE_TAP.withinPx) return;
  // Forgotten, or a third quick tap would switch the overview straight back.
  lastEmptyTap = undefined;
  toggleOverview(map, headquarters(sancMap.facilities));
}
