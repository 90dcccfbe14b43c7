// The tiles of the bottom navigation. A tile shows only when its screen exists and the onboarding allows it.
// The bar itself is never written anew: the lobby's play buttons live in it too.
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { S } from '../../save/store';
import { eggsReadyCount, nurserySpeedCost } from '../../save/waits';
import { currencyIconHTML, iconImageHTML } from '../markup/icon-images';
import { forgeViewOn, hasView, nav, sanctuaryHomeOn } from '../navigation/state';
import { classes, findAll, pageElement } from '../page';

export interface NavTile {
  /** Its view, which also names its icon. */
  v: string;
  /** Its label. */
  t: string;
  badge?: number;
  badgeClass?: string;
  href?: string;
}

/** The lobby passes "home" when it shows. */
export function renderNav(forcedTab?: string): void {
  const bar = pageElement('bottomnav');
  const existing = allTiles(forcedTab !== undefined).filter(({ v }) => hasView(v));
  const allowed = existing.filter(({ v }) => MV.MVFtue2?.navAllowed(v) ?? true);
  const current = forcedTab ?? currentTab();
  drawTiles(allowed, existing.length - allowed.length, current);
  bar.classList.toggle('nav-tab-active', current !== 'home');
  attempt('nav.rail', () => MV.MVHomeHub?.schedule());
  const offersSkip = forcedTab === undefined && nav.view === 'nursery' && isBreeding();
  bar.classList.toggle('nursery-skip-active', offersSkip);
  if (!offersSkip) return;
  const price = { icon: currencyIconHTML('gems', 14), cost: nurserySpeedCost() };
  pageElement('nurserySkipBtn').innerHTML = t('nursery.skip.wait', price);
}

export function navHTML(tiles: readonly NavTile[], current: string | null): string {
  return tiles.map((tile) => tileHTML(tile, tile.v === current)).join('');
}

function allTiles(forced: boolean): NavTile[] {
  const bellIsInSight = forced || nav.view === 'home' || nav.view === 'missions';
  const eggs = eggsReadyCount();
  return [
    {
      v: 'home',
      t: t('nav.tab.home'),
      badge: bellIsInSight ? 0 : MV.inviteWatch?.pending,
      badgeClass: 'bell',
    },
    { v: 'creatures', t: t('nav.tab.creatures') },
    { v: 'world', t: t('nav.tab.world') },
    ...(sanctuaryHomeOn() ? [] : [{ v: 'nursery', t: t('nav.tab.nursery'), badge: eggs }]),
    {
      v: 'sanctuary',
      t: t('nav.tab.sanctuary'),
      badge: (MV.sancNavBadge?.() ?? 0) + (sanctuaryHomeOn() ? eggs : 0),
    },
    { v: 'shop', t: t('nav.tab.shop'), badge: MV.canClaimDailyChest?.() ? 1 : 0, badgeClass: 'g' },
  ];
}

function currentTab(): string {
  if (nav.view === 'missions') return 'home';
  return (nav.view === 'nursery' && sanctuaryHomeOn()) || forgeViewOn() ? 'sanctuary' : nav.view;
}

/** While the tiles stay the same only the mark moves, so that it can glide and the focus stays. */
function drawTiles(tiles: NavTile[], hidden: number, current: string): void {
  const container = pageElement('navTiles');
  const markup = navHTML(tiles, null);
  const signature = `${markup}|${hidden}`;
  // "Home" alone would lead nowhere.
  container.hidden = tiles.length + hidden < 2;
  if (container.dataset.signature !== signature || !container.childElementCount) {
    container.innerHTML = markup;
    container.dataset.signature = signature;
    attempt('nav.pad', () => MV.MVFtue2?.padNav(container, hidden));
  }
  for (const tile of findAll('[data-go]', container)) {
    const isCurrent = tile.classList.toggle('on', tile.dataset.go === current);
    tile.setAttribute('aria-current', isCurrent ? 'page' : 'false');
  }
}

function tileHTML({ v: view, t: label, badge, badgeClass, href }: NavTile, isCurrent: boolean): string {
  const count = badge ? `<span class="${classes('badge', badgeClass)}">${esc(badge)}</span>` : '';
  const content = `${count}${iconImageHTML(`nav/${view}`, 44)}${esc(label)}`;
  const className = classes('nav', isCurrent && 'on');
  return href
    ? `<a class="${className}" href="${esc(href)}">${content}</a>`
    : `<button type="button" class="${className}" data-go="${esc(view)}">${content}</button>`;
}

function isBreeding(): boolean {
  return S.nursery !== null && !MV.nurseryDone?.() && (MV.nurseryMsLeft?.() ?? 0) > 0;
}
