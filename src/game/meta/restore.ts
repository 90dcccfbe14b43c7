// The border between stored text and the game: whatever a record holds, what comes out is a whole,
// current save that keeps everything that can be kept.
import { isRecord } from '../core/records';
import { isSpeciesId } from '../rules/creatures';
import { soundFields } from './field-checks';
import { migrateSave, type StoredRecord } from './migrations';
import { newCreature, nextUid, STARTERS } from './new-save';
import type { CreatureRecord, SaveRecord } from './save-record';

export interface Restored {
  record: SaveRecord;
  /** Something had to be dropped or changed, so the stored text is worth keeping. */
  damaged: boolean;
}

const USABLE_UID = /^[\w-]{1,40}$/;
const COUNTED_UID = /^c(\d{1,9})$/;
/** A record without these marks is older than they are: what they stand for is still due. */
const UNMARKED = { gemsV2: false, seenRenames2026: false };

/** Throws on a text that is not the JSON of a record. */
export function parseRecord(text: string): StoredRecord {
  const parsed: unknown = JSON.parse(text, (field, value) => (field === '__proto__' ? undefined : value));
  if (!isRecord(parsed)) throw new Error('save is not an object');
  return parsed;
}

/** `fresh` is a new game; it supplies whatever the stored record lacks. */
export function restoreSave(stored: StoredRecord, fresh: SaveRecord): Restored {
  const sound = soundFields(stored);
  const fieldsDamaged = JSON.stringify(sound) !== JSON.stringify(stored);
  migrateSave(sound);
  const record: SaveRecord = { ...fresh, ...UNMARKED, creatures: [], ...sound };
  record.daily = { ...fresh.daily, ...record.daily };
  record.resultsMeta = { ...fresh.resultsMeta, ...record.resultsMeta };
  record.ftue = { ...fresh.ftue, ...record.ftue, claims: { ...fresh.ftue.claims, ...record.ftue.claims } };
  const rosterDamaged = restoreRoster(record);
  const ownedNone = Array.isArray(stored.creatures) && stored.creatures.length === 0;
  if (!record.creatures.length && !ownedNone)
    record.creatures = STARTERS.map((sp) => newCreature(record, sp));
  return { record, damaged: fieldsDamaged || rosterDamaged };
}

/** The complete values at the start of a text that was cut off or spoiled further on; null when there are none. */
export function salvageRecord(text: string): StoredRecord | null {
  const cuts = cutsAfterWholeValues(text);
  // Every cut before the first fault parses and none after it, so the last good one is found by halving.
  let salvaged: StoredRecord | null = null;
  let [low, high] = [0, cuts.length - 1];
  while (low <= high) {
    const middle = (low + high) >> 1;
    try {
      salvaged = parseRecord(text.slice(0, cuts[middle].end) + cuts[middle].closers);
      low = middle + 1;
    } catch {
      high = middle - 1;
    }
  }
  return salvaged;
}

/** Gives every creature a known species and an id of its own. True when that changed an owned one. */
function restoreRoster(record: SaveRecord): boolean {
  const owned: Partial<CreatureRecord>[] = record.creatures;
  const all: Partial<CreatureRecord>[] = [...owned, ...(record.creaturesSetAside ?? []).filter(isRecord)];
  const unknown = all.filter(({ sp }) => !isSpeciesId(sp));
  let damaged = owned.some(({ sp }) => !isSpeciesId(sp));
  for (const { uid } of all) {
    if (typeof uid === 'string') record._uid = Math.max(record._uid, Number(COUNTED_UID.exec(uid)?.[1] ?? 0));
  }
  record.creatures = [];
  const taken = new Set<string>();
  for (const creature of all) {
    const { sp, uid, lvl = 1, xp = 0, stage = 0 } = creature;
    if (!isSpeciesId(sp)) continue;
    const keptUid = uid !== undefined && USABLE_UID.test(uid) && !taken.has(uid) ? uid : nextUid(record);
    damaged ||= keptUid !== uid;
    taken.add(keptUid);
    record.creatures.push({ ...creature, uid: keptUid, sp, lvl, xp, stage });
  }
  if (unknown.length) record.creaturesSetAside = unknown;
  else delete record.creaturesSetAside;
  return damaged;
}

/** The places where the text could end, each with the brackets that are open there. */
function cutsAfterWholeValues(text: string): { end: number; closers: string }[] {
  const cuts = [];
  let closers = '';
  for (const { 0: token, index } of text.matchAll(/"(?:[^"\\]|\\.)*"?|[{}[\],]/g)) {
    if (token === '{' || token === '[') closers = (token === '{' ? '}' : ']') + closers;
    if (token === ',') cuts.push({ end: index, closers });
    if (token === '}' || token === ']') {
      closers = closers.slice(1);
      cuts.push({ end: index + 1, closers });
    }
  }
  return cuts;
}
