// The match application's screens. They stand beside `#app`, and at most one of them is shown, in its place.

import { leadCreature } from '../../base/save';
import { nav, render, showOnlineFrame } from '../../base/ui/navigation';
import { byId, pageElement, showElement } from '../../base/ui/page';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { onLobbyShown } from './lobby';
import './screens.css';

const SCREENS = ['lobby', 'game'] as const;
export type ScreenId = (typeof SCREENS)[number];

let shown: ScreenId | null = null;

/** Made empty and hidden, unless its owner has built it already. */
export function screenElement(screen: ScreenId): HTMLElement {
  const present = byId(screen);
  if (present) return present;
  const element = Object.assign(document.createElement('section'), { id: screen, className: 'screen' });
  showElement(element, false);
  pageElement('bottomnav').before(element);
  return element;
}

/** Null hides them all, and leaves it to the caller to show the menus again. */
export function show(screen: ScreenId | null): void {
  shown = screen;
  for (const id of SCREENS) showElement(screenElement(id), id === screen);
  if (screen) showElement(pageElement('app'), false);
  showElement(pageElement('bottomnav'), screen === 'lobby');
  // The match page plays its own music.
  if (screen !== 'game') attempt('lobby.music', () => MV.MVMusic?.setMode('lobby'));
  if (screen !== 'lobby') return;
  nav.view = 'home';
  attempt('lobby.shown', onLobbyShown);
}

export function shownScreen(): ScreenId | null {
  return shown;
}

/** Back to the view that the match was started from. */
export function returnToMenus(): void {
  show(null);
  showElement(pageElement('app'), true);
  render();
  // Left to itself the home view hands over a moment later, which would flash the empty menus.
  if (nav.view === 'home' && leadCreature()) showOnlineFrame();
}
