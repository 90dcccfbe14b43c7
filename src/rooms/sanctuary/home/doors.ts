// Four doors beside the island: what is being built, who could work, the nursery and the Prism Forge.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, ticking } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { constructMsLeft, constructTotalMs } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { constructionsUnderWay, freeCreatures, portalReady, staffFigures } from '../common/figures';
import { buildingHTML } from '../common/looks';
import { openPortal } from '../common/portals';
import { roughTime } from '../common/times';
import { openManageList } from '../facility/manage';
import { facilitiesWithPlaces, openToAssign } from '../facility/next-step';

/**
 * Draws a navigation bar of four buttons, each described by one of these records and turned into
 * markup by the same doorHTML. The four builder functions read the save, the staff figures and the
 * clock anew on each call, so a door is as current as the last render. Only the construction door
 * has parts that move between renders, its remaining time and its ring, which are handed to
 * ticking as functions. A tap leads to the map, a portal, or a list for assigning workers.
 */
interface Door {
  name: string;
  art: Content;
  label: string;
  sub: Content;
  /** What waits behind it. */
  count?: number;
  /** Says more than the few words on it. */
  tip: string;
  /**
   * Taken off the record and used directly as the click listener, so an implementation must not
   * rely on `this`.
   */
  open(): void;
}

const MOST_FREE_SHOWN = 3;

export function doorsHTML(): Markup {
  const doors = [constructionDoor(), workersDoor(), nurseryDoor(), forgeDoor()];
  return html`<nav class="sh-doors" aria-label=${t('sanctuary.home.facilities')}>${doors.map(doorHTML)}</nav>`;
}

/**
 * A door without a count is treated as 0, and 0 means no badge and no ready look.
 */
function doorHTML({ name, art, label, sub, count = 0, tip, open }: Door): Markup {
  return html`<button type="button" class="sh-door ${count > 0 && 'is-ready'}" data-door=${name} title=${tip} @click=${open}>
    ${count > 0 && html`<span class="badge g">${count}</span>`}
    <span class="sh-door-art">${art}</span>
    <b data-fit="8">${label}</b><small data-ts-fixed>${sub}</small>
  </button>`;
}

/**
 * Shows the first construction under way, or the hammer and the built total when there is none.
 * The badge appears only from two upwards: one construction leaves `others` empty and gives 0,
 * three leave two others and give 3.
 */
function constructionDoor(): Door {
  const now = mvNow();
  const [next, ...others] = constructionsUnderWay(now);
  const { built, total } = staffFigures();
  return {
    name: 'build',
    art: next ? ringHTML(next) : icon('hammer', 40),
    label: t('sanctuary.home.build'),
    sub: next
      ? ticking(() => roughTime(constructMsLeft(next, mvNow())))
      : t('sanctuary.home.built-short', { built, total }),
    count: others.length > 0 ? others.length + 1 : 0,
    tip: t('sanctuary.home.open-map-aria'),
    open: () => go('sanctuarymap'),
  };
}

function ringHTML(facility: Facility): Markup {
  // Reads the clock on every call, because ticking is given this function and not a finished
  // value. With 15 of 60 minutes left the share is 1 - 0.25, written as `--v:0.750`. The clamp
  // keeps the ring between empty and full.
  const done = () => {
    const share = clamp01(1 - constructMsLeft(facility, mvNow()) / constructTotalMs(facility));
    return `--v:${share.toFixed(3)}`;
  };
  return html`<span class="sh-ring" style=${ticking(done)}>${buildingHTML(facility.type, facility.level)}</span>`;
}

/**
 * The line under the label takes the first that fits: open places, then how many of the places are
 * worked, then the text for no workers yet. With 5 slots, all worked and none open, it shows 5 of
 * 5. Without any slots `count` stays undefined and the last text is used.
 */
function workersDoor(): Door {
  const { slots, working, open } = staffFigures();
  const count = slots > 0 ? t('sanctuary.home.working-count', { a: working, b: slots }) : undefined;
  return {
    name: 'workers',
    art: freeCreaturesHTML(),
    label: t('sanctuary.home.assign'),
    sub:
      open > 0 ? t('sanctuary.home.open-slots', { n: open }) : (count ?? t('sanctuary.home.no-workers-yet')),
    count: open,
    tip: t('sanctuary.home.manage-aria'),
    open: funFlags.on('sancDomUi') ? openWorkplace : () => go('sanctuarymap'),
  };
}

/** Where there is no choice, the list of facilities would only be one more tap. */
function openWorkplace(): void {
  // Goes straight to assigning only if exactly one facility has places. With none or with several,
  // the list of facilities opens.
  const [only, ...others] = facilitiesWithPlaces();
  if (only && others.length === 0) openToAssign(only, () => {});
  else openManageList();
}

/**
 * Shows at most three of the free creatures, in the order freeCreatures gives them, and a plain
 * icon if there are none.
 */
function freeCreaturesHTML(): Content {
  const free = freeCreatures();
  if (free.length === 0) return icon('friends', 40);
  return free
    .slice(0, MOST_FREE_SHOWN)
    .map((creature) => creatureArtHTML(creature, { className: 'sh-free', isThumbnail: true, alt: '' }));
}

/**
 * When something is ready, the badge carries the number and the line below shows the building's
 * name. Otherwise that line tells how many eggs the save holds.
 */
function nurseryDoor(): Door {
  const count = portalReady('nursery', mvNow());
  const name = facilityName('nursery');
  return {
    name: 'nursery',
    art: buildingHTML('nursery'),
    label: t('sanctuary.home.hatch'),
    sub: count > 0 ? name : t('sanctuary.home.eggs-n', { n: S.eggs.length }),
    count,
    tip: count > 0 ? t('sanctuary.home.tile-aria-ready', { name, n: count }) : name,
    open: () => openPortal('nursery', 'sanctuary'),
  };
}

/**
 * Unlike the nursery door, its line is the building's name whether or not anything is ready. Only
 * the badge and the tip change.
 */
function forgeDoor(): Door {
  const count = portalReady('prismforge', mvNow());
  const name = facilityName('prismforge');
  return {
    name: 'forge',
    art: buildingHTML('prismforge'),
    label: t('sanctuary.home.merge'),
    sub: name,
    count,
    tip: count > 0 ? t('sanctuary.home.tile-aria-ready', { name, n: count }) : name,
    open: () => openPortal('prismforge', 'sanctuary'),
  };
}
