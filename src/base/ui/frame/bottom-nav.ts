// The bottom navigation: one tile for each tab that the rooms have handed in.
import { attempt } from '../../../game/core/report';
import { assetUrl } from '../../platform/assets';
import { warmImage } from '../art/image-cache';
import { fitLabels } from '../feel/fit-labels';
import { html, type Markup, renderInto, repeat } from '../html';
import { iconImageHTML } from '../markup/icon-images';
import { currentView, go, menusAreShown, screenRoot } from '../navigation/navigate';
import { faceOf, hasView, shownTabs } from '../navigation/rooms';
import { slideIn } from '../navigation/scrolling';
import type { Tab } from '../navigation/types';
import { pageElement } from '../page';
import { tabIsAllowed } from './locks';

const MOST_ON_BADGE = 99;

export function drawBottomNav(): void {
  const tabs = shownTabs().filter(({ view }) => tabIsAllowed(view));
  const lit = tabs.find(({ view }) => view === litTab());
  // "Home" alone would lead nowhere.
  const isShown = menusAreShown() && litTab() !== undefined && tabs.length > 1;
  const bar = pageElement('bottomnav');
  bar.hidden = !isShown;
  pageElement('app').classList.toggle('has-tabs', isShown);
  const tiles = repeat(
    tabs,
    // One more makes all of them narrower, and their names are fitted anew.
    ({ view }) => `${view} of ${tabs.length}`,
    (tab) => tileHTML(tab, lit),
  );
  renderInto(bar, html`<div id="navTiles">${tiles}</div>`);
  fitLabels(bar);
}

function litTab(): string | undefined {
  return hasView(currentView()) ? faceOf(currentView()).tab : undefined;
}

function tileHTML(tab: Tab, lit?: Tab): Markup {
  const count = attempt('nav.badge', () => tab.badge?.()) ?? 0;
  return html`<button type="button" class="nav ${tab === lit && 'on'}" data-tab=${tab.view}
      aria-current=${tab === lit ? 'page' : 'false'} @pointerenter=${() => warmBackdrop(tab.view)}
      @click=${() => openTab(tab, lit)}>
    ${iconImageHTML(`nav/${tab.view}`, 44)}<span data-fit="7">${tab.label()}</span>
    ${count > 0 && html`<span class="badge">${Math.min(count, MOST_ON_BADGE)}</span>`}
  </button>`;
}

/** Under the finger that is about to open the screen. */
function warmBackdrop(view: Tab['view']): void {
  const { backdrop } = faceOf(view);
  if (backdrop) warmImage(assetUrl(backdrop));
}

/** The new screen slides in from the side its tile stands on. */
function openTab(tab: Tab, from?: Tab): void {
  if (tab.view === currentView()) return;
  go(tab.view);
  if (from && !faceOf(tab.view).isKept) slideIn(screenRoot(), tab.position < from.position ? -1 : 1);
}
