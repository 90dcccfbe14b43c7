// Who shall work here: the free creatures, best first, and those that work elsewhere.
import './assign.css';
import '../common/chips.css';
import '../common/pages.css';
import { mvNow } from '../../../base/platform/clock';
import { displayName, leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, emptyState } from '../../../base/ui/markup';
import { type Layer, openPage, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import { nurseryUIDs } from '../../../game/meta/collection/busy';
import { isHiddenType, slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { workerMult } from '../../../game/meta/sanctuary/rates';
import { facilitiesOf, facilityOf } from '../../../game/meta/sanctuary/records';
import { sanctuaryWorkerUids } from '../../../game/meta/sanctuary/workers';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { CreatureRecord } from '../../../game/meta/save-record';
import { speciesOf } from '../../../game/rules/combat';
import { putToWork } from '../actions';
import { buildingHTML } from '../common/looks';
import { outputChip } from './output-chip';

/**
 * Opens a page on which the player picks a creature for one facility. A facility that is missing
 * or already full opens no page. The content looks the facility up by its id and sorts the
 * creatures into two lists, the free ones by worth and those at work elsewhere. Rows of both lists
 * share one handler, which closes the page and passes the facility and the creature to
 * `putToWork`.
 */
export function openAssignList(facilityId: number): void {
  const facility = facilityOf(S, facilityId);
  if (!facility) return;
  if (isFull(facility)) {
    toast(t('sanctuary.toast.slot-full'));
    return;
  }
  openPage({
    className: 'sanc-page al',
    title: t('sanctuary.assign.title'),
    content: (layer) => listHTML(facilityId, layer),
  });
}

/**
 * A facility without slots counts as full as well, since 0 >= 0.
 */
function isFull({ type, level, assignedUids }: Facility): boolean {
  return assignedUids.length >= slotsAt(type, level);
}

function listHTML(facilityId: number, layer: Layer): Content {
  const facility = facilityOf(S, facilityId);
  // The facility was there when the page opened, but the content looks it up anew and must cope
  // with its absence.
  if (!facility) return null;
  const busy = sanctuaryWorkerUids(S);
  const breeding = nurseryUIDs(S);
  // A creature in the nursery that has no work appears in neither list, so it cannot be picked
  // here.
  const free = S.creatures.filter(({ uid }) => !busy.has(uid) && !breeding.has(uid));
  // Those who already work in this facility are left out of both lists: they are busy, but not
  // elsewhere.
  const elsewhere = S.creatures.filter(({ uid }) => busy.has(uid) && !facility.assignedUids.includes(uid));
  // The page closes before the work is assigned. A free creature and one that moves take the same
  // path, so `putToWork` has to deal with both.
  const choose = (uid: string) => {
    layer.close();
    putToWork(facilityId, uid);
  };
  return html`${headHTML(facility)}
    <div class="list al-list">${byWorth(free, facility).map((creature) => freeHTML(creature, facility, choose))}</div>
    ${free.length === 0 && emptyHTML(breeding.size > 0 && busy.size === 0)}
    ${
      elsewhere.length > 0 &&
      html`<h3 class="kicker">${t('sanctuary.assign.elsewhere')}</h3>
      <div class="list al-list">${elsewhere.map((creature) => busyHTML(creature, choose))}</div>`
    }`;
}

/**
 * Sorts the given array in place. That is harmless for `free`, a new array from `filter`, but
 * handing over `S.creatures` itself would reorder the save.
 */
function byWorth(creatures: CreatureRecord[], facility: Facility): CreatureRecord[] {
  // Worth is measured for the island the facility stands on, so the same creature can rank
  // differently in another one.
  const worth = (creature: CreatureRecord) => workerMult(creature, islandOf(facility));
  // A difference of 0 falls through to the level: of two creatures with multiplier 1.2, at levels
  // 3 and 9, the one at 9 comes first.
  return creatures.sort((first, second) => worth(second) - worth(first) || second.lvl - first.lvl);
}

function headHTML({ type, level, assignedUids }: Facility): Markup {
  return html`<div class="al-head">${buildingHTML(type, level)}<b class="title">${facilityName(type)}</b>
    <span class="sxc-chip">${icon('friends', 14)}<b>${assignedUids.length}/${slotsAt(type, level)}</b></span></div>`;
}

function freeHTML(creature: CreatureRecord, facility: Facility, choose: (uid: string) => void): Markup {
  return html`<button type="button" class="row al-row r-${speciesOf(creature).rarity}" data-assign=${creature.uid} @click=${() => choose(creature.uid)}>
    ${portraitHTML(creature)}
    <span class="row-words"><b class="title">${displayName(creature)}</b><small>${t('prism.forge.lv', { n: creature.lvl })}</small>${leadNoteHTML(creature)}</span>
    ${outputChip(facility, creature, mvNow())}${icon('plus', 20)}
  </button>`;
}

function busyHTML(creature: CreatureRecord, choose: (uid: string) => void): Markup {
  // Hidden facilities are skipped, so a creature that works in one gets the general wording
  // instead of a name.
  const workplace = facilitiesOf(S).find(
    ({ type, assignedUids }) => !isHiddenType(type) && assignedUids.includes(creature.uid),
  );
  const name = workplace ? facilityName(workplace.type) : t('sanctuary.assign.another');
  return html`<button type="button" class="row al-row" data-takes data-move=${creature.uid} @click=${() => choose(creature.uid)}>
    ${portraitHTML(creature)}
    <span class="row-words"><b class="title">${displayName(creature)}</b><small>${t('sanctuary.assign.at', { name })}</small>${leadNoteHTML(creature)}</span>
    <span class="sxc-chip">${t('sanctuary.assign.move-here')}</span>
  </button>`;
}

/** Pressing PLAY takes the lead from its work, so whoever puts it there should know. */
function leadNoteHTML({ uid }: CreatureRecord): Content {
  // Without a lead creature the comparison is with undefined, which matches no uid, and the note
  // stays away.
  return (
    uid === leadCreature()?.uid &&
    html`<small class="al-lead">${icon('crown', 14)}${t('sanctuary.assign.lead')}</small>`
  );
}

function portraitHTML(creature: CreatureRecord): Markup {
  // The alt text is empty because the name stands in words beside the picture in both kinds of
  // row.
  return creatureArtHTML(creature, { className: 'al-art', isThumbnail: true, alt: '' });
}

function emptyHTML(areBreeding: boolean): Markup {
  // The caller asks for the breeding text only when the nursery holds someone and nobody works.
  // With one creature breeding and another at work, the busy text is shown.
  const title = areBreeding ? rich('sanctuary.assign.breeding') : rich('sanctuary.assign.busy');
  return emptyState({ icon: icon('friends', 48), title });
}
