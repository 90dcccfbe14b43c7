// What is worth doing next, and where: the facility that stands large before the list of all.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { t } from '../../../game/core/texts';
import {
  constructMsLeft,
  costFor,
  isHiddenType,
  isPortal,
  producing,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { canAfford, freeCreatures, portalReady } from '../common/figures';
import { floatingHTML } from '../common/looks';
import { openPortal, portalName } from '../common/portals';
import { openAssignList } from './assign';
import { openSheetFromList } from './sheet';

/**
 * Chooses a single step to offer and draws it large with one button. The order of choice is fixed:
 * a portal with something ready, a free place for a free creature, an upgrade that can be paid
 * for, and last the HQ. Each step carries its own `take`, which runs after the list has closed and
 * receives the way back to it.
 */
interface NextStep {
  facility: Facility;
  label: string;
  take(backToList: () => void): void;
}

/** Where another creature could start to work now. */
export function facilitiesWithPlaces(): Facility[] {
  // One moment serves the whole filter, so all facilities are judged at the same time.
  const now = mvNow();
  return facilitiesOf(S).filter(
    (facility) =>
      !isHiddenType(facility.type) &&
      producing(facility, now) &&
      facility.assignedUids.length < slotsAt(facility.type, facility.level),
  );
}

/** The list lies on the facility's sheet, where the new worker then stands. */
export function openToAssign(facility: Facility, back: () => void): void {
  openSheetFromList(facility.id, back);
  openAssignList(facility.id);
}

function nextStep(): NextStep | undefined {
  const now = mvNow();
  const known = facilitiesOf(S).filter(({ type }) => !isHiddenType(type));
  // The part shared by the steps that simply open the sheet; it is spread into their results
  // below.
  const open = ({ id }: Facility) => ({ take: (back: () => void) => openSheetFromList(id, back) });
  const door = known.find(({ type }) => isPortal(type) && portalReady(type, now) > 0);
  if (door) {
    // This step ignores the way back and passes 'sanctuary' to the portal instead.
    return { facility: door, label: portalName(door.type), take: () => openPortal(door.type, 'sanctuary') };
  }
  // With no free creature the list is empty and `lacking` is undefined, so the search moves on to
  // upgrades. Otherwise the first facility with room is taken.
  const [lacking] = freeCreatures().length > 0 ? facilitiesWithPlaces() : [];
  if (lacking)
    return {
      facility: lacking,
      label: t('sanctuary.home.assign'),
      take: (back) => openToAssign(lacking, back),
    };
  // Takes the first in saved order, not the cheapest or the lowest.
  const ripe = known.find((facility) => canRise(facility, now));
  if (ripe) return { facility: ripe, label: t('sanctuary.sheet.upgrade'), ...open(ripe) };
  const hq = headquarters(known);
  // Without an HQ there is no step at all, and the section is not drawn.
  return hq && { facility: hq, label: t('sanctuary.home.manage'), ...open(hq) };
}

function canRise(facility: Facility, now: number): boolean {
  const cost = costFor(facility.type, facility.level);
  // A null cost means no further level, and work still under way rules the facility out even if
  // the price could be paid.
  return cost !== null && constructMsLeft(facility, now) === 0 && canAfford(cost);
}

/** `leave` closes the list before what follows opens. */
export function nextStepHTML(leave: (then: () => void) => () => void, backToList: () => void): Content {
  const step = nextStep();
  if (!step) return null;
  const { facility, label, take } = step;
  return html`<section class="ml-next">
    ${floatingHTML(islandOf(facility), facility)}
    <b class="title">${facilityName(facility.type)}</b>
    <button type="button" class="btn primary" data-next @click=${leave(() => take(backToList))}>${label}</button>
  </section>`;
}
