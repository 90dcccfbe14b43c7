// One facility: who works there, what it holds, and what comes next. It stands over the map or over the tab, and is
// drawn again twice a second; templates patch only what differs, so taps, focus and scrolling stay.
import './sheet.css';
import '../common/chips.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currentView } from '../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { maxLevel, producing, slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { islandOf, ownedIslands } from '../../../game/meta/sanctuary/islands';
import { facilityOf, GOODS } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { resolveDue } from '../actions';
import { storeOf } from '../common/figures';
import { amountChip, buildingHTML, islandChip } from '../common/looks';
import { facilityOutput } from '../common/outputs';
import { collectFrom } from '../effects/collecting';
import { mapState } from '../map/state';
import { footerHTML } from './footer';
import { revealBeside } from './reveal';
import { staffHTML } from './staff';

/**
 * Holds at most one open facility sheet, in `sheet`, and redraws it twice a second. Both ways in,
 * from the map and from the list, pass through `openSheet`, which closes the former sheet, stores
 * the new one and starts the refresh. When the layer closes, `forget` clears the record and the
 * map's selection. The content looks the facility up by its id at every drawing, so it follows
 * changes in the save.
 */
const REFRESH_MS = 500;
/**
 * The view each kind of sheet belongs to. `refresh` closes a sheet once the current view is a
 * different one.
 */
const VIEWS = { map: 'sanctuarymap', list: 'sanctuary' } as const;

type Origin = keyof typeof VIEWS;

interface OpenSheet {
  facilityId: number;
  origin: Origin;
  layer: Layer;
}

/**
 * Undefined while no sheet is open. It is set only in `openSheet` and cleared only in `forget`.
 */
let sheet: OpenSheet | undefined;

export function openSheetId(): number | undefined {
  return sheet?.facilityId;
}

/** Over the map, which keeps the facility in sight. */
export function openSheetOnMap(facilityId: number): void {
  const map = mapState();
  if (!map) return;
  map.selected = facilityId;
  // The map moves only once the sheet is open, since the panel's place has to be measured.
  if (openSheet(facilityId, 'map', closeFacilitySheet)) keepFacilityInSight();
}

export function keepFacilityInSight(): void {
  // A sheet from the list has no map behind it that would need to move.
  if (sheet?.origin !== 'map') return;
  revealBeside(sheet.facilityId, sheet.layer.el.querySelector<HTMLElement>('.fs-panel'));
}

/** Over the tab; `backToList` is where its way back leads. */
export function openSheetFromList(facilityId: number, backToList: () => void): void {
  // Only the way back reopens the list. When `refresh` closes the sheet because the view changed,
  // `backToList` is not called.
  openSheet(facilityId, 'list', () => {
    closeFacilitySheet();
    backToList();
  });
}

export function closeFacilitySheet(): void {
  sheet?.layer.close();
}

function openSheet(facilityId: number, origin: Origin, onBack: () => void): Layer | undefined {
  if (!facilityOf(S, facilityId)) return undefined;
  // The old sheet must go before the new one is stored: `forget` empties `sheet`, and closing
  // later would wipe the new record.
  closeFacilitySheet();
  // Comes before the first drawing, so the sheet does not open on work that has just been settled.
  resolveDue();
  const content = () => sheetHTML(facilityId, origin, onBack);
  const onClose = () => forget(facilityId);
  const layer = openLayer({ className: `fs is-${origin}`, content, onBack, onClose });
  sheet = { facilityId, origin, layer };
  layer.lifetime.every(REFRESH_MS, refresh);
  sfxPlay('ui_tap', { vol: 0.4 });
  return layer;
}

function forget(facilityId: number): void {
  sheet = undefined;
  const map = mapState();
  // Clears only its own selection. When the sheet of facility 7 replaces that of 3, `selected` is
  // already 7 by the time 3 is forgotten, and it has to stay.
  if (map?.selected === facilityId) map.selected = null;
}

function refresh(): void {
  if (!sheet) return;
  // Both the facility's absence from the save and a change of view end the sheet, before anything
  // is drawn again.
  const isGone = !facilityOf(S, sheet.facilityId) || currentView() !== VIEWS[sheet.origin];
  if (isGone) {
    closeFacilitySheet();
    return;
  }
  resolveDue();
  sheet.layer.redraw();
}

function sheetHTML(facilityId: number, origin: Origin, goBack: () => void): Content {
  const facility = facilityOf(S, facilityId);
  if (!facility) return null;
  const now = mvNow();
  // Idle means that it could produce, has slots, and nobody is assigned. A facility without slots
  // never counts as idle, so it gets no such line.
  const isIdle =
    producing(facility, now) && slotsAt(facility.type, facility.level) > 0 && !facility.assignedUids.length;
  // The foot and the staff list both receive `closeFacilitySheet`, which closes without going back
  // to the list. Only the button in the head uses `goBack`.
  return html`<div class="fs-panel" data-holds-screen>
    ${headHTML(facility, origin, goBack)}
    <div class="fs-body">
      ${collectHTML(facility, now)}
      ${isIdle && html`<p class="fs-line">${facilityOutput(facility, now)}</p>`}
      ${staffHTML(facility, { from: VIEWS[origin], leave: closeFacilitySheet })}
    </div>
    ${footerHTML(facility, now, { isFromList: origin === 'list', leave: closeFacilitySheet })}
  </div>`;
}

function headHTML(facility: Facility, origin: Origin, goBack: () => void): Markup {
  const { type, level, upgrading, assignedUids } = facility;
  const slots = slotsAt(type, level);
  // Without a map in the save this is falsy and the island chip is left out, as it is with a
  // single island.
  const hasIslands = S.sancMap && ownedIslands(S.sancMap).length > 1;
  return html`<header class="fs-head is-from-${origin}">
    ${buildingHTML(type, level, 'fs-art')}
    <div class="fs-words">
      <h2 class="title">${facilityName(type)}</h2>
      <div class="fs-chips">
        ${levelTag(type, level)}
        ${upgrading && html`<span class="sxc-chip is-gain">${t('sanctuary.sheet.working')}</span>`}
        ${hasIslands && islandChip(islandOf(facility))}
        ${slots > 0 && html`<span class="sxc-chip">${icon('friends', 14)}<b>${assignedUids.length}/${slots}</b></span>`}
      </div>
    </div>
    <button type="button" class="back ${origin === 'map' && 'back-close'}" aria-label=${t('ui.common.close')} @click=${goBack}>${icon(origin === 'map' ? 'close' : 'back', 20)}</button>
  </header>`;
}

export function levelTag(type: string, level: number): Markup {
  // At or above the highest level the tag shows the word for it instead of a number.
  const isHighest = level >= maxLevel(type);
  return html`<span class="fs-level ${isHighest && 'is-max'}">${isHighest ? t('sanctuary.home.max') : t('prism.forge.lv', { n: level })}</span>`;
}

function collectHTML(facility: Facility, now: number): Content {
  const store = storeOf(facility, now);
  // Only whole units count: a store of 0.9 shows no button, and one of 1 does. Goods below 1 are
  // also left off a button that others bring up.
  const held = GOODS.filter((good) => store[good] >= 1);
  if (held.length === 0) return null;
  // The pressed button itself goes along to `collectFrom`. The check is needed because an event's
  // `currentTarget` can be null and is not typed as an element.
  return html`<button type="button" class="btn yes small fs-collect" data-collect @click=${({
    currentTarget,
  }: Event) => currentTarget instanceof Element && collectFrom(facility.id, currentTarget)}>
    ${held.map((good) => amountChip(good, store[good], { size: 20 }))}${t('sanctuary.home.collect')}
  </button>`;
}
