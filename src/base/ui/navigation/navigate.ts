// Where the player is in the menus. `go` leads elsewhere; a match covers the menus and gives them back.
import { Listeners } from '../../../game/core/listeners';
import { attempt } from '../../../game/core/report';
import type { End } from '../../platform/lifetime';
import { pageElement } from '../page';
import { onRender } from '../redraw';
import { keepSight } from '../taps/sights';
import { faceOf, hasView } from './rooms';
import { createStay, type Stay } from './stay';
import type { ViewName, Views } from './types';

type ArgumentsOf<View extends ViewName> = undefined extends Views[View]
  ? [arg?: Views[View]]
  : [arg: Views[View]];

const listeners = new Listeners<[ViewName]>('nav.listener');
const coverListeners = new Listeners('nav.cover');
let place: { view: ViewName; enter(): Stay } | undefined;
let stay: Stay | undefined;
let isCovered = false;
let isGoingBack = false;
let drawFrame = () => {};

/** Always a fresh visit, also to the view that is showing. Under a match it takes effect when the menus return. */
export function go<View extends ViewName>(view: View, ...arg: ArgumentsOf<View>): void;
export function go<View extends ViewName>(view: View, arg: Views[View]): void {
  goTo(view, arg);
}

/** "shop" or "shop:gems". False for a link that names no screen, or one that the screen refuses. */
export function followLink(link: string): boolean {
  const [view, text = ''] = link.split(':');
  return hasView(view) && followLinkTo(view, text);
}

export function currentView(): ViewName {
  return place?.view ?? 'home';
}

/** Settles when the current screen is drawn. */
export function screenIsReady(): Promise<void> {
  return stay?.ready ?? Promise.resolve();
}

export function onNavigate(listener: (view: ViewName) => void): End {
  return listeners.add(listener);
}

/** While covered the screen is left: none of its timers run. */
export function coverMenus(covered: boolean): void {
  if (covered === isCovered) return;
  keepSight();
  isCovered = covered;
  pageElement('app').hidden = covered;
  document.documentElement.classList.toggle('mv-covered', covered);
  restart();
  coverListeners.tell();
}

/** Hears when a match takes the menus' place, and when it gives them back. */
export function onCover(listener: () => void): End {
  return coverListeners.add(listener);
}

export function menusAreShown(): boolean {
  return !isCovered;
}

/** Makes `render` draw the frame and the screen. */
export function connectDrawing(frame: () => void): End {
  drawFrame = () => attempt('nav.frame', frame);
  return onRender(() => {
    drawFrame();
    stay?.draw();
  });
}

export function screenRoot(): HTMLElement | undefined {
  return stay?.root;
}

/** False at home, where there is no further way back. */
export function leaveScreen(): boolean {
  isGoingBack = true;
  const hasLeft = attempt('nav.back', () => stay?.back());
  isGoingBack = false;
  if (hasLeft) return true;
  if (currentView() === 'home') return false;
  go('home');
  return true;
}

function goTo<View extends ViewName>(view: View, arg: Views[View]): void {
  faceOf(view);
  place = { view, enter: () => createStay(view, arg, () => go('home'), isGoingBack) };
  restart();
  listeners.tell(view);
}

function followLinkTo<View extends ViewName>(view: View, text: string): boolean {
  const target = faceOf(view).fromLink?.(text);
  if (target) goTo(view, target.arg);
  return Boolean(target);
}

function restart(): void {
  keepSight();
  stay?.end();
  stay = isCovered ? undefined : place?.enter();
  pageElement('screen').scrollTop = 0;
  drawFrame();
  stay?.start();
}
