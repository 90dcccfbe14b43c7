// Every facility in one list, with what it is doing, beside the one that waits for the player. A row opens its sheet,
// which leads back here.
import './manage.css';
import '../common/pages.css';
import '../common/chips.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { ticking } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { type Layer, openPage } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import { constructMsLeft, isHiddenType, isPortal, slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { ISLAND_IDS, islandOf, ownedIslands } from '../../../game/meta/sanctuary/islands';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { resolveDue } from '../actions';
import { openBuildMenu } from '../build/menu';
import { portalReady } from '../common/figures';
import { buildingHTML, islandName } from '../common/looks';
import { baseOutput } from '../common/outputs';
import { portalNews } from '../common/portals';
import { roughTime } from '../common/times';
import { nextStepHTML } from './next-step';
import { levelTag, openSheetFromList } from './sheet';

/**
 * Shows the facilities that are not hidden as rows, below the one step worth taking next.
 * `resolveDue` runs before the page opens and then once a second while it is there. Every way out
 * closes the page first and then opens what was chosen. A row hands `openManageList` to the sheet
 * as its way back, so returning builds the list anew from the save.
 */
const REFRESH_MS = 1000;

export function openManageList(): void {
  // Runs before the page is built, so the first rows already show its results.
  resolveDue();
  const layer = openPage({
    className: 'sanc-page ml',
    title: t('sanctuary.manage.title'),
    content: listHTML,
  });
  layer.lifetime.every(REFRESH_MS, resolveDue);
}

function listHTML(layer: Layer): Content {
  const leave = (then: () => void) => () => {
    layer.close();
    then();
  };
  // The island's name helps only when there are several to tell apart; without a map in the save
  // it is left out too.
  const showsIsland = S.sancMap !== undefined && ownedIslands(S.sancMap).length > 1;
  const openRow = (id: number) => leave(() => openSheetFromList(id, openManageList));
  return html`${nextStepHTML(leave, openManageList)}
    <div class="ml-all"><div class="ml-ways">
      <button type="button" class="btn small" data-build @click=${leave(openBuildMenu)}>${icon('plus', 20)}${rich('sanctuary.map.build-decorate-html')}</button>
      <button type="button" class="btn small plain" data-map @click=${leave(() => go('sanctuarymap'))}>${icon('map', 22)}${t('sanctuary.home.open-map')}</button>
    </div>
    <div class="ml-list">${inOrder().map((facility) => rowHTML(facility, showsIsland, openRow(facility.id)))}</div></div>`;
}

/** Island by island, the HQ first. */
function inOrder(): Facility[] {
  // Each island takes two numbers, the even one for its HQ. On the second island, index 1, the HQ
  // gets 2 and the others 3, while the others on the first island get 1 and so come before both.
  const place = (facility: Facility) =>
    2 * ISLAND_IDS.indexOf(islandOf(facility)) + Number(facility.type !== 'hq');
  // The filter makes a new array, so the sort leaves the order in the save alone. Facilities with
  // equal places keep their saved order, as the sort is stable.
  return facilitiesOf(S)
    .filter(({ type }) => !isHiddenType(type))
    .sort((first, second) => place(first) - place(second));
}

function rowHTML(facility: Facility, showsIsland: boolean, open: () => void): Markup {
  const { id, type, level } = facility;
  const { look, text } = stateOf(facility);
  return html`<button type="button" class="row ml-row is-${look}" data-facility=${id} @click=${open}>
    ${buildingHTML(type, level, 'ml-art')}
    <span class="row-words"><b class="title">${facilityName(type)}</b>
      ${showsIsland && html`<small class="ml-island">${islandName(islandOf(facility))}</small>`}
      <small class="ml-state">${text}</small></span>
    ${levelTag(type, level)}
  </button>`;
}

/**
 * The first case that fits wins: building, portal, workers, idle. A facility being upgraded
 * therefore shows its remaining time even if creatures are assigned to it.
 */
function stateOf(facility: Facility): { look: 'build' | 'on' | 'idle'; text: Content } {
  const { type, level, assignedUids, upgrading } = facility;
  const now = mvNow();
  const slots = slotsAt(type, level);
  if (constructMsLeft(facility, now) > 0) {
    // Reads the clock on each call. With `now` from above, the ticking text would stay at the time
    // of the drawing.
    const time = () => roughTime(constructMsLeft(facility, mvNow()));
    const read = () =>
      upgrading
        ? t('sanctuary.manage.upgrading', { n: level + 1, time: time() })
        : t('sanctuary.manage.building', { time: time() });
    return { look: 'build', text: html`${icon('timer', 14)}${ticking(read)}` };
  }
  // Portals report what is ready and not who works, so they must branch off before the workers are
  // counted.
  if (isPortal(type)) return portalState(type);
  if (assignedUids.length > 0)
    return { look: 'on', text: t('sanctuary.manage.producing', { a: assignedUids.length, b: slots }) };
  // Without slots there is no number to give, so a plainer text is used.
  return {
    look: 'idle',
    text: slots > 0 ? t('sanctuary.manage.idle', { b: slots }) : t('sanctuary.home.idle'),
  };
}

function portalState(type: string): { look: 'on' | 'idle'; text: string } {
  const n = portalReady(type, mvNow());
  // With nothing ready the portal describes its output instead, always for level 1.
  if (n === 0) return { look: 'idle', text: baseOutput(type, 1) };
  return { look: 'on', text: portalNews(type, n) };
}
