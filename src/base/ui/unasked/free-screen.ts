// Whether something that the player did not ask for may come up now.
import { currentView, menusAreShown } from '../navigation/navigate';
import { rooms } from '../navigation/rooms';
import { topLayer } from '../overlays/layers';

/** What holds the player's eye without being a layer marks itself with `data-holds-screen`. */
const IN_THE_WAY = '#mvSplash, [data-holds-screen], .mv-fullscreen-open';
const TEXT_FIELD = 'input, textarea, [contenteditable]';

export function nothingLiesOnTop(): boolean {
  return menusAreShown() && !topLayer() && !document.querySelector(IN_THE_WAY);
}

/** In the lobby or on another tab's own screen, and not typing. */
export function screenIsFree(): boolean {
  const view = currentView();
  const isOnTab = view === 'home' || rooms.some(({ screens }) => screens?.[view]?.tab === view);
  return isOnTab && nothingLiesOnTop() && !document.activeElement?.matches(TEXT_FIELD);
}

export function lobbyIsFree(): boolean {
  return currentView() === 'home' && screenIsFree();
}
