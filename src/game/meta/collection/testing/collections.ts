// Saves with a chosen roster, for tests, journeys and the tour of screens.
import { newCreature, newSaveRecord } from '../../new-save';
import { parseRecord, restoreSave } from '../../restore';
import type { CreatureRecord, SaveRecord } from '../../save-record';

export type CreaturePlan = Pick<CreatureRecord, 'sp'> & Partial<CreatureRecord>;

/** The creatures are "c1", "c2" and so on. */
export function collectionOf(roster: readonly CreaturePlan[], fields: Partial<SaveRecord> = {}): SaveRecord {
  const fresh = newSaveRecord('Tester', 'phone');
  const save = { ...restoreSave(parseRecord(JSON.stringify(fresh)), fresh).record, _uid: 0, ...fields };
  save.creatures = roster.map((plan) => ({ ...newCreature(save, plan.sp), ...plan }));
  return save;
}
