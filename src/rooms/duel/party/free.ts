// Whether the player is free to come to a party. Nobody is torn out of a match, nor out of the search for one.
import type { End } from '../../../base/platform/lifetime';
import { isOwnTabLock, onOwnTabLock } from '../../../base/platform/tab-locks';
import { currentView, menusAreShown, onCover, onNavigate, type ViewName } from '../../../base/ui/navigation';

/** A search for a quick match, and a friendly room that gathers: leaving these screens gives them up. */
const GATHERING: readonly ViewName[] = ['online', 'waiting'];

const RANKED = 'mv-ranked-match';

/** From the search on. Its ban and draft lie over the menus, and whatever closes them loses the match. */
export function isInRanked(): boolean {
  return isOwnTabLock(RANKED);
}

export function isFreeToCome(): boolean {
  return menusAreShown() && !isInRanked() && !GATHERING.includes(currentView());
}

/** Hears whenever the answer may have changed. */
export function onFreedom(listener: () => void): End {
  const ends = [onCover(listener), onNavigate(listener), onOwnTabLock(RANKED, listener)];
  return () => {
    for (const end of ends) end();
  };
}
