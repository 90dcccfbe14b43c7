// The listeners of the menus, put up once for the life of the page.
import { MV } from '../../../game/core/registry';
import { formatEndsIn } from '../../../game/rules/rotation';
import { mvNow } from '../../platform/clock';
import { visibleInterval } from '../../platform/visible-interval';
import { guardNetworkControls } from '../frame/offline';
import { closestTo, findAll, pageElement } from '../page';
import { updateScrollFade } from './bind-screen';
import { listenToCreatureSwipes } from './creature-swipe';
import { renderHome, showMenus } from './lobby';
import { go } from './render';
import { hasView, VIEWS } from './state';
import { slideBetweenTabs } from './tab-slide';
import { listenToTaps } from './taps';

/**
 * Wires the menus to the page: it registers the lobby as the home view, attaches the tap, swipe,
 * scroll and resize listeners, and keeps event countdowns current. It has to run before the first
 * draw, because `render` falls back on `VIEWS.home` for a view it does not know. Nothing here is
 * taken down again, so a second call would make swipes react twice.
 */
const COUNTDOWN_MS = 30_000;

export function installNavigation(): void {
  const screen = pageElement('screen');
  VIEWS.home = renderHome;
  listenToTaps(screen);
  listenToCreatureSwipes(screen);
  screen.addEventListener('scroll', updateScrollFade, { passive: true });
  window.addEventListener('resize', updateScrollFade);
  slideBetweenTabs(pageElement('bottomnav'));
  guardNetworkControls();
  document.addEventListener('click', followFrameTap);
  visibleInterval(refreshEventCountdowns, COUNTDOWN_MS);
}

/** The top bar's parts also stand in the lobby, so their taps are heard on the whole page. */
function followFrameTap(event: Event): void {
  if (closestTo(event, '.mv-bell-btn')) {
    MV.inviteWatch?.toggle();
  } else if (closestTo(event, '#currbar') && hasView('shop')) {
    const currency = closestTo(event, '[data-currency]')?.dataset.currency;
    // A tap on the bar beside the currencies still opens the shop, with no currency chosen.
    go('shop', currency ? { currency } : null);
  } else if (closestTo(event, '.hdr-missions')) {
    // The menus come back before `go` draws, since drawing leaves the bottom bar alone while they
    // are hidden.
    showMenus();
    go('missions');
  }
}

/**
 * Only the text of the lines is replaced, without a redraw. An event already over counts as 0 ms
 * left.
 */
function refreshEventCountdowns(): void {
  for (const line of findAll('.mv-event-ends[data-ends-at]')) {
    const msLeft = Math.max(0, Number(line.dataset.endsAt) - mvNow());
    line.textContent = (line.dataset.prefix ?? 'ENDS IN ') + formatEndsIn(msLeft);
  }
}
