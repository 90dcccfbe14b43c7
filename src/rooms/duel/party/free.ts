// Whether the player is free to come to a party. Nobody is torn out of a match, nor out of the search for one, nor out of the
// first steps before the first battle.
import type { End } from '../../../base/platform/lifetime';
import { isOwnTabLock, onOwnTabLock } from '../../../base/platform/tab-locks';
import { S } from '../../../base/save';
import { currentView, menusAreShown, onCover, onNavigate, type ViewName } from '../../../base/ui/navigation';
import { isLedTo, STAGE } from '../../../game/meta/onboarding/record';

/** A search for a quick match, and a friendly room that gathers: leaving these screens gives them up. */
const GATHERING: readonly ViewName[] = ['online', 'waiting'];

const RANKED = 'mv-ranked-match';

/** From the search on. Its ban and draft lie over the menus, and whatever closes them loses the match. */
export function isInRanked(): boolean {
  return isOwnTabLock(RANKED);
}

export function isFreeToCome(): boolean {
  const isBusy = isInRanked() || GATHERING.includes(currentView()) || isLedTo(S, STAGE.firstBattle);
  return menusAreShown() && !isBusy;
}

/** Hears whenever the answer may have changed. */
export function onFreedom(listener: () => void): End {
  const ends = [onCover(listener), onNavigate(listener), onOwnTabLock(RANKED, listener)];
  return () => {
    for (const end of ends) end();
  };
}
