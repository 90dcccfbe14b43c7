// The places of a facility, each with its worker or waiting for one. A portal has a door instead.

import { mvNow } from '../../../base/platform/clock';
import { displayName, leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, typeIconHTML } from '../../../base/ui/markup';
import type { PlainView } from '../../../base/ui/navigation';
import { fmtPercent, t } from '../../../game/core/texts';
import { creatureOf } from '../../../game/meta/collection/roster';
import { isPortal, producing, slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { elementMult } from '../../../game/meta/sanctuary/rates';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { speciesOf } from '../../../game/rules/combat';
import { portalReady } from '../common/figures';
import { buildingHTML } from '../common/looks';
import { openPortal, portalName, portalNews } from '../common/portals';
import { openAssignList } from './assign';
import { outputChip } from './output-chip';
import { openWorkerCard } from './worker-card';

/**
 * Builds the staff part of a facility's sheet: an enter button for a portal, a line of text when
 * the level gives no places, otherwise a row with one card for each place. staffHTML makes that
 * choice, then hands a place to workerHTML if a uid stands at its index and to emptyPlaceHTML if
 * not. A tap leads on to the portal, the list of candidates or the worker's card. The markup is
 * worked out from the facility record, the save and the clock at the moment of the call, and
 * nothing is kept between calls.
 */
interface SheetWays {
  /** The view that the sheet stands over. */
  from: PlainView;
  leave(): void;
}

/**
 * Gives null for a portal that is not producing yet, so such a sheet has no staff part at all. The
 * portal check comes before slotsAt, so portals never reach the text about missing places.
 */
export function staffHTML(facility: Facility, ways: SheetWays): Content {
  const { type, level, assignedUids } = facility;
  const isOpen = producing(facility, mvNow());
  if (isPortal(type)) return isOpen ? portalHTML(type, ways) : null;
  const slots = slotsAt(type, level);
  if (slots === 0) return html`<p class="fs-line">${t('sanctuary.sheet.no-slots')}</p>`;
  // The slots decide how many cards there are, not the list of uids. With 3 slots and one assigned
  // uid, index 0 becomes a worker and indexes 1 and 2 become empty places.
  const cards = Array.from({ length: slots }, (_, index) => {
    const uid = assignedUids.at(index);
    return uid === undefined ? emptyPlaceHTML(facility, index, isOpen) : workerHTML(facility, uid);
  });
  return html`<div class="fs-staff">${cards}</div>`;
}

/** The label says what a tap does: the sheet of a portal has no other purpose. */
function portalHTML(type: string, { from, leave }: SheetWays): Markup {
  const count = portalReady(type, mvNow());
  // The sheet is left first and the portal opened second. The portal is given the view under the
  // sheet as its origin, not the sheet itself.
  const enter = () => {
    leave();
    openPortal(type, from);
  };
  return html`<button type="button" class="fs-portal is-${type === 'nursery' ? 'nursery' : 'forge'}" data-portal=${type} @click=${enter}>
    ${buildingHTML(type)}
    <span><b class="title">${portalName(type)}</b>${count > 0 && html`<small>${portalNews(type, count)}</small>`}</span>
    ${icon('play', 22)}
  </button>`;
}

/**
 * The index only marks the button in the page. The assign list is given just the facility's id, so
 * it does not learn which empty place was tapped. While the facility is not producing, the button
 * is disabled and shows a lock.
 */
function emptyPlaceHTML({ id }: Facility, index: number, isOpen: boolean): Markup {
  return html`<button type="button" class="fs-place" data-place=${index} ?disabled=${!isOpen} @click=${() => openAssignList(id)}>
    <span class="fs-plus">${icon(isOpen ? 'plus' : 'lock', 26)}</span>
    <b>${isOpen ? t('sanctuary.card.assign') : t('sanctuary.card.after-build')}</b>
  </button>`;
}

function workerHTML(facility: Facility, uid: string): Markup {
  const creature = creatureOf(S, uid);
  // A uid without a creature in the roster still fills its place, as a plain box that cannot be
  // tapped. The row therefore keeps its length and the later workers keep their positions.
  if (!creature) return html`<div class="fs-place"><b>${t('sanctuary.card.creature')}</b></div>`;
  const { rarity, type } = speciesOf(creature);
  const isAtHome = elementMult(creature, islandOf(facility)) > 1;
  // Without a lead creature the comparison is with undefined, which no uid equals, so no crown
  // appears.
  return html`<button type="button" class="fs-place is-taken r-${rarity}" data-worker=${uid} @click=${() => openWorkerCard(uid, facility.id)}>
    ${isAtHome && html`<span class="fs-bonus">+${fmtPercent(25)}</span>`}
    ${uid === leadCreature()?.uid && html`<span class="fs-lead" title=${t('sanctuary.assign.lead')}>${icon('crown', 18)}</span>`}
    ${creatureArtHTML(creature, { className: 'fs-creature', isThumbnail: true, alt: '' })}
    <b data-fit="8">${displayName(creature)}</b>
    <small>${typeIconHTML(type, 16)}${t('prism.forge.lv', { n: creature.lvl })}</small>
    ${outputChip(facility, creature, mvNow())}
  </button>`;
}
