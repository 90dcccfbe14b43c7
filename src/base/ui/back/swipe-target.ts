// Where an edge swipe may start, and which panel it would pull away.
import { funFlags } from '../../../game/core/flags';
import { currentView, menusAreShown } from '../navigation/navigate';
import { topLayer } from '../overlays/layers';
import { lineage, pageElement } from '../page';

const EDGE_PX = 24;
const PROBE = { beyondEdgePx: 10, fixedX: 44 };
const OWNS_DRAGS = 'input, textarea, select, [contenteditable="true"], [data-no-swipeback], canvas';
const STRIP = { rangePx: 2, rangeShare: 0.25 };

let safeInset: number | undefined;

export function forgetSafeInset(): void {
  safeInset = undefined;
}

/** What a touch at this point would pull away; null when it starts no swipe. */
export function panelAt(x: number, y: number): HTMLElement | null {
  if (!funFlags.on('swipeBack') || x > edgeZone() || !menusAreShown()) return null;
  const isClaimed = [x, edgeZone() + PROBE.beyondEdgePx, PROBE.fixedX].some((probeX) =>
    lineage(document.elementFromPoint(probeX, y)).some(
      (element) => element.matches(OWNS_DRAGS) || scrollsSideways(element),
    ),
  );
  return isClaimed ? null : topPanel();
}

/** Only what fills the screen and draws a way out is pulled away: no small dialog, no reveal. */
function topPanel(): HTMLElement | null {
  const layer = topLayer()?.el;
  if (layer) return layer.matches('.mv-full') && layer.querySelector('.back') ? layer : null;
  return currentView() === 'home' ? null : pageElement('screen');
}

function edgeZone(): number {
  safeInset ??= measureSafeInset();
  return EDGE_PX + safeInset;
}

/** A strip of cards does; a page that merely sticks out a little does not. */
function scrollsSideways(element: Element): boolean {
  const { overflowX, overflowY } = getComputedStyle(element);
  const range = element.scrollWidth - element.clientWidth;
  if (!/auto|scroll/.test(overflowX) || range <= STRIP.rangePx) return false;
  const scrollsDown =
    /auto|scroll/.test(overflowY) && element.scrollHeight - element.clientHeight > STRIP.rangePx;
  return !scrollsDown || range > element.clientWidth * STRIP.rangeShare;
}

function measureSafeInset(): number {
  const probe = document.body.appendChild(document.createElement('div'));
  probe.style.cssText = 'position:fixed;visibility:hidden;width:env(safe-area-inset-left,0px)';
  const inset = probe.offsetWidth;
  probe.remove();
  return inset;
}
