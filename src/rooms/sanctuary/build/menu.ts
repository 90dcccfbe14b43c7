// What can be built, placed for decoration, or moved, on the island that the player is looking at.
import './menu.css';
import '../common/pages.css';
import '../common/chips.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { currencyIconHTML, typeIconHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { type Layer, openPage } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { commaList } from '../../../game/core/lists';
import { keysOf } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import {
  COSTS,
  DECOR_WIDTHS,
  type DecorKind,
  type FacilityType,
  isHiddenType,
  isPortal,
  maxLevel,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import { facilityName, layoutLevel } from '../../../game/meta/sanctuary/footprints';
import { type IslandId, islandOf, ownedIslands } from '../../../game/meta/sanctuary/islands';
import { nextToClear } from '../../../game/meta/sanctuary/making-room';
import { canBuildTypeOn, facilitiesOn, hasRoomFor } from '../../../game/meta/sanctuary/placement';
import type { Facility, Obstacle, SanctuaryMap } from '../../../game/meta/save/parts/sanctuary';
import { openCard } from '../common/dialog';
import { canAfford } from '../common/figures';
import { buildingHTML, decorationHTML, islandName, priceChips, timeChip } from '../common/looks';
import { baseOutput } from '../common/outputs';
import { askToClear } from '../islands/clearing';
import { flyTo, focusIsland } from '../map/camera';
import { mapState } from '../map/state';
import { beginPlacing } from './placement';

/**
 * Opens a page of tabs for the island in view and hands the player's choice over to placing on the
 * map. The island, the offers with their room and the obstacle in the way are worked out once, on
 * opening; the chosen tab is a variable of that same call. Tiles are made again at each draw, so
 * whether a price can be paid follows the save. A choice closes the menu before placing begins.
 * Nothing is paid here: a new building only takes its cost along.
 */
type BuildableType = Exclude<FacilityType, 'hq' | 'prismforge' | 'nursery'>;
type Tab = 'build' | 'decor' | 'move';

interface Offer {
  type: BuildableType;
  hasRoom: boolean;
}

const ICONS: Record<Tab, IconName> = { build: 'hammer', decor: 'leaf', move: 'refresh' };
/**
 * The compiler does not check what a type predicate claims. This test must therefore leave out the
 * same types as `BuildableType`, or a tile would look for a purpose and a description that do not
 * exist.
 */
const BUILDABLE = keysOf(COSTS).filter((type): type is BuildableType => type !== 'hq' && !isPortal(type));

/**
 * Functions rather than finished texts, so that the words are looked up when a tile is drawn and
 * not when the module loads.
 */
const PURPOSES: Record<BuildableType, () => Content> = {
  training: () => html`${icon('barbell', 16)}${t('sanctuary.build.short-training')}`,
  research: () => html`${currencyIconHTML('dna', 16)}${t('sanctuary.build.short-research')}`,
  habitat: () => html`${icon('star', 16)}${t('sanctuary.build.short-habitat')}`,
  magiclibrary: () => html`${icon('timer', 16)}${t('sanctuary.build.short-magiclibrary')}`,
  gemshrine: () => html`${currencyIconHTML('gems', 16)}${t('sanctuary.build.short-gemshrine')}`,
  explorergate: () => html`${currencyIconHTML('coins', 16)}${t('sanctuary.build.short-explorergate')}`,
};

const DESCRIPTIONS: Record<BuildableType, () => string> = {
  training: () => t('sanctuary.fac.training.desc'),
  research: () => t('sanctuary.fac.research.desc'),
  habitat: () => t('sanctuary.fac.habitat.desc'),
  magiclibrary: () => t('sanctuary.fac.magiclibrary.desc'),
  gemshrine: () => t('sanctuary.fac.gemshrine.desc'),
  explorergate: () => t('sanctuary.fac.explorergate.desc'),
};

export function openBuildMenu(): void {
  const { sancMap } = S;
  // Without a sanctuary map in the save there is nothing to build on, and the menu does not open.
  if (!sancMap) return;
  const map = mapState();
  // While no map is showing there is no view to take the island from, so the first choice is
  // `earth`.
  const island = map ? focusIsland(map) : 'earth';
  // Looking for room takes a while, and nothing moves behind the menu.
  const offers = BUILDABLE.filter((type) => canBuildTypeOn(sancMap, island, type)).map((type) => ({
    type,
    hasRoom: hasRoomFor(sancMap, type, island),
  }));
  // Types that may be built here but find no room. Only if there are some is an obstacle looked
  // for; otherwise the build tab shows no hint about clearing.
  const crowded = offers.filter(({ hasRoom }) => !hasRoom).map(({ type }) => type);
  const obstacle = crowded.length > 0 ? nextToClear(sancMap, island, crowded) : undefined;
  // With nothing to build, the menu starts on the decorations instead of on a mere note.
  let tab: Tab = offers.length > 0 ? 'build' : 'decor';
  openPage({
    className: 'sanc-page bm',
    title: rich('sanctuary.map.build-decorate-html'),
    content: (layer) => {
      const choose = (chosen: Tab) => {
        tab = chosen;
        layer.redraw();
      };
      // `panes` gives a function for each tab and only the chosen one is called, so the other tabs
      // cost nothing to draw.
      return html`<div class="bm-top">${tabsHTML(tab, movable(island).length > 0, choose)}${elsewhereHTML(sancMap, island)}</div>
        ${panes(offers, island, obstacle, layer)[tab]()}`;
    },
  });
}

function tabsHTML(open: Tab, canMove: boolean, choose: (tab: Tab) => void): Markup {
  const titles = {
    build: t('sanctuary.home.facilities'),
    decor: t('sanctuary.build.tab-decor'),
    move: t('sanctuary.build.tab-move'),
  };
  // The tab for moving is left out when the island has no building that can be moved.
  const tabs = keysOf(titles).filter((tab) => tab !== 'move' || canMove);
  return html`<div class="tabs" role="tablist">${tabs.map(
    (
      tab,
    ) => html`<button type="button" role="tab" data-pane=${tab} aria-selected=${tab === open} @click=${() => choose(tab)}>
      ${icon(ICONS[tab], 20)}${titles[tab]}</button>`,
  )}</div>`;
}

function panes(
  offers: readonly Offer[],
  island: IslandId,
  obstacle: Obstacle | undefined,
  layer: Layer,
): Record<Tab, () => Content> {
  const grid = (tiles: Content) => html`<div class="bm-grid">${tiles}</div>`;
  return {
    // Without offers a note says that all is built. Otherwise the way to more room, if there is
    // one, stands above the tiles.
    build: () =>
      offers.length > 0
        ? [obstacle && wayToRoomHTML(obstacle, layer), grid(offers.map((offer) => offerHTML(offer, layer)))]
        : html`<p class="bm-note">${t('sanctuary.build.all-built', { name: islandName(island) })}</p>`,
    decor: () => grid(keysOf(DECOR_WIDTHS).map((kind) => decorHTML(kind, layer))),
    move: () => grid(movable(island).map((facility) => moveHTML(facility, layer))),
  };
}

/** Straight to what has to go first. What is cleared already only waits for the map to be opened. */
function wayToRoomHTML({ id, clearEnd, x, y }: Obstacle, layer: Layer): Markup {
  // Null means that clearing has not begun. With an end at 5,000 it is still running at 4,999 and
  // done from 5,000 on.
  const isDone = clearEnd !== null && clearEnd <= mvNow();
  const begin = () => {
    // The menu goes first, so that the flight to the obstacle can be seen. Without a map only the
    // flight is skipped. `isDone` dates from the draw, so a press does what the label on the
    // button promised.
    layer.close();
    const map = mapState();
    if (map) flyTo(map, { x, y }, map.limits.home);
    if (isDone) go('sanctuarymap');
    else askToClear(id);
  };
  const running = isDone ? t('sanctuary.home.open-map') : t('sanctuary.obst.clearing');
  return html`<div class="bm-way"><span>${t('sanctuary.toast.clear-to-unlock')}</span>
    <button type="button" class="btn primary small" data-make-room @click=${begin}>${clearEnd === null ? t('sanctuary.obst.start') : running}</button></div>`;
}

/**
 * Hidden types are left out. Both the tab and its tiles ask here, so they agree on whether there
 * is anything to move.
 */
function movable(island: IslandId): Facility[] {
  return S.sancMap ? facilitiesOn(S.sancMap, island).filter(({ type }) => !isHiddenType(type)) : [];
}

function offerHTML({ type, hasRoom }: Offer, layer: Layer): Markup {
  // The first entry of the cost list is the price of a new building; the later ones are not used
  // here.
  const [cost] = COSTS[type];
  const canPay = canAfford(cost);
  // Needs both. `hasRoom` dates from the opening of the menu, while the funds are checked at each
  // draw.
  const isOpen = hasRoom && canPay;
  const name = facilityName(type);
  const begin = () => {
    layer.close();
    // Only coins and DNA go along as the cost; the building time is shown on the tile but not
    // passed on.
    beginPlacing({ kind: 'new', type, cost: { coins: cost.coins, dna: cost.dna } }, name);
  };
  const price = html`${priceChips(cost, S)}${timeChip(cost.ms)}`;
  // The tile's main button is disabled when the building cannot be placed, but the info button
  // stays usable, so its details can still be read. Both lead to the same `begin`.
  return html`<article class="bm-tile ${isOpen ? 'is-ok' : 'is-off'}">
    <button type="button" class="bm-hit" data-build=${type} aria-label=${t('sanctuary.home.build-aria', { name })} ?disabled=${!isOpen} @click=${begin}>
      ${isOpen && html`<span class="bm-mark">${icon('plus', 18)}</span>`}</button>
    ${buildingHTML(type)}
    <div class="bm-words"><b class="title wraps" data-fit="9">${name}</b><small>${PURPOSES[type]()}</small><div class="bm-price">${price}</div></div>
    ${!hasRoom && html`<span class="bm-full">${t('sanctuary.build.full')}</span>`}
    <button type="button" class="iconbtn bm-info" aria-label=${t('sanctuary.build.info')} @click=${() => openDetails(type, price, isOpen, begin)}>${icon('info', 20)}</button>
  </article>`;
}

/**
 * Price, `isOpen` and `begin` come from the tile, so the card offers placing under the same
 * conditions as the tile it was opened from.
 */
function openDetails(type: BuildableType, price: Content, isOpen: boolean, begin: () => void): void {
  const highest = maxLevel(type);
  // Compares the first level with the highest: 1 place growing to 3 reads "1 → 3".
  const [first, last] = [slotsAt(type, 1), slotsAt(type, highest)];
  openCard(() => ({
    title: facilityName(type),
    sub: DESCRIPTIONS[type](),
    art: buildingHTML(type),
    chips: price,
    facts: [
      {
        icon: icon('up', 18),
        label: t('sanctuary.info.production'),
        value: html`<span class="sxd-whole">${baseOutput(type, 1)} →</span> <span class="sxd-whole">${baseOutput(type, highest)}</span>`,
      },
      { icon: icon('friends', 18), label: t('sanctuary.fx.perk.slots'), value: `${first} → ${last}` },
      { icon: icon('star', 18), label: t('sanctuary.sheet.max-level'), value: highest },
    ],
    actions: [
      {
        name: 'place',
        label: t('sanctuary.place.btn-place'),
        look: 'primary',
        isOff: !isOpen,
        // Two layers are open by now. The card closes itself, and `begin` then closes the menu
        // beneath it and starts the placing.
        press: (card) => {
          card.close();
          begin();
        },
      },
    ],
  }));
}

function decorHTML(kind: DecorKind, layer: Layer): Markup {
  const name = t(`sanctuary.decor.${kind}`);
  const begin = () => {
    layer.close();
    // No cost is passed, as decorations are free. The width goes along because it differs by kind.
    beginPlacing({ kind: 'decoration', name: kind, width: DECOR_WIDTHS[kind] }, name);
  };
  return html`<button type="button" class="bm-tile is-ok is-small" data-decorate=${kind} @click=${begin}>
    ${decorationHTML(kind)}<b class="title" data-fit="9">${name}</b><span class="sxc-chip sxc-free"><b>${t('sanctuary.build.free-tag')}</b></span>
  </button>`;
}

function moveHTML(facility: Facility, layer: Layer): Markup {
  const { id, type, level, x, y } = facility;
  const name = facilityName(type);
  const begin = () => {
    layer.close();
    // What is placed carries the level from `layoutLevel`, while the picture on the tile uses the
    // building's own level. The id ties the move to the building that already stands.
    const what = {
      kind: 'moved',
      type,
      facilityId: id,
      level: layoutLevel(facility),
      island: islandOf(facility),
    } as const;
    // Unlike the other two kinds, a move hands over a position: the one where the building stands
    // now.
    beginPlacing(what, name, { x, y });
  };
  return html`<button type="button" class="bm-tile is-ok is-small" data-relocate=${id} @click=${begin}>
    ${buildingHTML(type, level)}<b class="title" data-fit="9">${name}</b>
  </button>`;
}

/** Where else there is something left to build. */
function elsewhereHTML(map: SanctuaryMap, island: IslandId): Content {
  // Counts the types that each other island still allows, without the slow search for room. An
  // island that allows 2 is listed with a 2, and one that allows none is dropped.
  const others = ownedIslands(map)
    .filter((id) => id !== island)
    .map((id) => ({ id, left: BUILDABLE.filter((type) => canBuildTypeOn(map, id, type)).length }))
    .filter(({ left }) => left > 0);
  if (others.length === 0) return null;
  const list = commaList(others.map(({ id, left }) => `${islandName(id)} ${left}`));
  return html`<span class="pill" title=${t('sanctuary.build.free-slots', { list })}>${others.map(({ id, left }) => html`${typeIconHTML(id, 22)}<b>${left}</b>`)}</span>`;
}
