// The paintings of the menus are fetched in idle time, so that a screen appears whole at its first opening. The
// navigation decodes them: all at once would take 24 MB from every match.
import { funFlags } from '../../game/core/flags';
import { assetUrl } from '../platform/assets';
import { whenIdle } from '../platform/idle-time';
import { cachedImage } from './art/image-cache';
import { faceOf, rooms, shownTabs, viewNames } from './navigation/rooms';

const PREFETCH = { perIdlePeriod: 2, idleLimitMs: 3000, fallbackMs: 1200 };

/** Those of the tabs; with the flag `menuPerf` those of every screen, and whatever else the rooms name. */
export function prefetchMenuPictures(): void {
  const ofAll = funFlags.on('menuPerf');
  const views = ofAll ? viewNames() : shownTabs().map(({ view }) => view);
  const backdrops = views.flatMap((view) => faceOf(view).backdrop ?? []);
  const more = ofAll ? rooms.flatMap((room) => room.pictures?.() ?? []) : [];
  const waiting = [...new Set([...backdrops, ...more])];
  const fetchSome = () => {
    for (const path of waiting.splice(0, PREFETCH.perIdlePeriod)) cachedImage(assetUrl(path));
    if (waiting.length) whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
  };
  whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
}
