// With the flag `menuPerf`: the art of the heavy menus is fetched in idle time.
import { assetUrl } from '../platform/assets';
import { whenIdle } from '../platform/idle-time';
import { warmImage } from './art/image-cache';
import { faceOf, rooms, viewNames } from './navigation/rooms';

/**
 * Warms the image cache with the backdrops of the views and the pictures that the rooms name, a
 * small batch per idle period, each batch asking for the next while paths remain.
 */
const PREFETCH = { perIdlePeriod: 2, idleLimitMs: 4000, fallbackMs: 300 };

export function prefetchMenuPictures(): void {
  const backdrops = viewNames().flatMap((view) => faceOf(view).backdrop ?? []);
  const waiting = [...new Set([...backdrops, ...rooms.flatMap((room) => room.pictures?.() ?? [])])];
  const fetchSome = () => {
    // `splice` also removes what it returns, so five paths take three batches: 2, 2 and 1.
    for (const path of waiting.splice(0, PREFETCH.perIdlePeriod)) warmImage(assetUrl(path));
    if (waiting.length) whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
  };
  whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
}
