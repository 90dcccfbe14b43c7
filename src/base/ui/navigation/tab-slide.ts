// A tap on the bottom navigation slides the new screen in from the side its tile stands on.
import { reducedMotion } from '../feel/motion';
import { byId, closestTo, findAll, isLaidOut, pageElement } from '../page';
import { slideIn } from './scrolling';
import { nav } from './state';

/** Looks before and after whoever routes the tap, and slides only when the screen really changed. */
export function slideBetweenTabs(bar: HTMLElement): void {
  let tap: { from: string; to: string; order: (string | undefined)[] } | undefined;
  const noteTap = (event: Event) => {
    const to = closestTo(event, '[data-go]')?.dataset.go;
    const order = findAll('[data-go]', bar).map(({ dataset }) => dataset.go);
    tap = to ? { from: currentTab(), to, order } : undefined;
  };
  bar.addEventListener('click', noteTap, true);
  document.addEventListener('click', () => {
    if (tap && tap.to !== tap.from && tap.to === currentTab()) {
      slideTab(tap.to, tap.order.indexOf(tap.to) < tap.order.indexOf(tap.from));
    }
    tap = undefined;
  });
}

function currentTab(): string {
  return isLaidOut(byId('lobby')) ? 'home' : nav.view;
}

function slideTab(view: string, fromLeft: boolean): void {
  const sideways = fromLeft ? 'mv-tabin-l' : 'mv-tabin-r';
  if (view === 'home') {
    slideIn(byId('lobbyScroll'), 'mv-tabin-x');
    if (!reducedMotion()) slideIn(byId('stageSlot'), sideways);
    return;
  }
  const page = pageElement('screen').firstElementChild;
  slideIn(page, reducedMotion() || page?.classList.contains('nofade') ? 'mv-tabin-x' : sideways);
}
