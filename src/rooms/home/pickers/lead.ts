// Choosing the creature that fights next.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, creatureByUid, S, save } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { go } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { nurseryUIDs, recallWorker, workerUids } from '../../../game/meta/collection/busy';
import { speciesOf } from '../../../game/rules/combat';

/**
 * Stores which creature fights next and remembers that the choice is fresh. makeLead does the
 * storing, after selectLeadFromProfile has dealt with creatures that are busy. The flag here is
 * set by makeLead and used up by takeLeadPulse.
 */
let isLeadNew = false;

export function selectLeadFromProfile(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  // A creature in the nursery is refused before anything changes.
  if (nurseryUIDs(S).has(uid)) {
    toast(t('nursery.toast.inNursery'));
    return;
  }
  // A worker is called back first. Only the toast depends on the recall succeeding; the creature
  // becomes lead either way.
  if (workerUids(S).has(uid) && commit((save) => ({ ok: recallWorker(save, uid, mvNow()) })).ok)
    toast(t('nursery.toast.recalled'));
  makeLead(creature);
  haptic('confirm');
  go('home');
}

export function makeLead(creature: CreatureRecord): void {
  S.selectedFighter = creature.uid;
  save();
  MV.sfx?.cry(creature.sp, 'select', { type: speciesOf(creature).type, stage: creature.stage });
  isLeadNew = true;
}

/** True once after a choice: the stage that shows the lead next lets it pop. */
export function takeLeadPulse(): boolean {
  const wasNew = isLeadNew;
  // Reading clears the flag, so a second drawing does not pop again.
  isLeadNew = false;
  return wasNew;
}
