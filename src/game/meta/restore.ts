// The border between stored text and the game: whatever a record holds, what comes out is a whole,
// current save that keeps everything that can be kept.
import { isRecord } from '../core/records';
import { isSpeciesId } from '../rules/creatures';
import { migrateSave, type StoredRecord } from './migrations';
import { giveStarters, nextUid } from './new-save';
import { filled } from './save/fields';
import { SAVE_FIELDS, type SaveRecord } from './save-record';

export interface Restored {
  record: SaveRecord;
  /** Something had to be dropped or changed, so the stored text is worth keeping. */
  damaged: boolean;
}

const COUNTED_UID = /^c(\d{1,9})$/;
/** A record without these marks is older than they are: what they stand for is still due. */
const UNMARKED = { gemsV2: false, seenRenames2026: false };

/** Throws on a text that is not the JSON of a record. */
export function parseRecord(text: string): StoredRecord {
  const parsed: unknown = JSON.parse(text, (field, value) => (field === '__proto__' ? undefined : value));
  if (!isRecord(parsed)) throw new Error('save is not an object');
  return parsed;
}

/** `fresh` is a new game; it supplies the name and the device where the stored record has none. */
export function restoreSave(stored: StoredRecord, fresh: Pick<SaveRecord, 'name' | 'device'>): Restored {
  const fieldsDamaged = !holdsAllOf(filled(SAVE_FIELDS, stored), stored);
  const current = migrateSave(parseRecord(JSON.stringify(stored)));
  sortOutUnknownSpecies(current);
  for (const [name, value] of Object.entries({ ...UNMARKED, device: fresh.device })) current[name] ??= value;
  const record: SaveRecord = filled(SAVE_FIELDS, current);
  record.name ||= fresh.name;
  const idsDamaged = giveOwnIds(record);
  // No screen gives a first creature, so a save without one could never play.
  if (!record.creatures.length) giveStarters(record);
  return { record, damaged: fieldsDamaged || idsDamaged };
}

/** True when `sound` is `stored` with nothing but additions. */
function holdsAllOf(sound: unknown, stored: unknown): boolean {
  if (Array.isArray(sound) && Array.isArray(stored))
    return stored.every((entry, index) => holdsAllOf(sound[index], entry));
  if (isRecord(sound) && isRecord(stored))
    return Object.entries(stored).every(([name, value]) => holdsAllOf(sound[name], value));
  return sound === stored;
}

/** Sets aside the creatures of unknown species, and takes back those whose species is known again. */
function sortOutUnknownSpecies(stored: StoredRecord): void {
  const all = [stored.creatures, stored.creaturesSetAside].filter(Array.isArray).flat().filter(isRecord);
  const unknown = all.filter(({ sp }) => !isSpeciesId(sp));
  stored.creatures = all.filter(({ sp }) => isSpeciesId(sp));
  stored.creaturesSetAside = unknown.length ? unknown : undefined;
}

/** Gives every creature an id of its own. True when that changed one. */
export function giveOwnIds(record: SaveRecord): boolean {
  for (const { uid } of [...record.creatures, ...(record.creaturesSetAside ?? []).filter(isRecord)]) {
    if (typeof uid === 'string') record._uid = Math.max(record._uid, Number(COUNTED_UID.exec(uid)?.[1] ?? 0));
  }
  const taken = new Set<string>();
  let changed = false;
  for (const creature of record.creatures) {
    if (!creature.uid || taken.has(creature.uid)) {
      creature.uid = nextUid(record);
      changed = true;
    }
    taken.add(creature.uid);
  }
  return changed;
}
