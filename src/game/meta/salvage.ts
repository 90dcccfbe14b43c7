// Reads what can be read of a save text that is no longer JSON: cut off, or spoiled somewhere in the middle.
import { isRecord } from '../core/records';
import type { StoredRecord } from './migrations';
import { parseRecord } from './restore';
import { SAVE_FIELDS } from './save-record';

const TOKEN = /"(?:[^"\\]|\\.)*"?|[{}[\],]/g;
const FIELD_START = /"(\w+)":/g;
/** A creature is a flat record, so it can be found wherever its list broke. */
const CREATURE_TEXT = /\{"uid":[^{}]*"sp":[^{}]*\}/g;
/** No nested record shares this many field names with the save, as a creature shares `lvl` and `xp`. */
const FIELDS_THAT_PROVE_TOP_LEVEL = 6;

/** Null when nothing in the text can be used. */
export function salvageRecord(text: string): StoredRecord | null {
  const record = wholeValuesAtStart(text) ?? {};
  addFieldsAfterFaults(record, text);
  addStrayCreatures(record, text);
  return Object.keys(record).length ? record : null;
}

/** Starts reading again at each field of the save that is still missing. */
function addFieldsAfterFaults(record: StoredRecord, text: string): void {
  for (const { 1: name, index } of text.matchAll(FIELD_START)) {
    if (!isSaveField(name) || Object.hasOwn(record, name)) continue;
    const rest = `{${text.slice(index)}`;
    const toTheEnd = recordIn(rest);
    const run = toTheEnd ?? wholeValuesAtStart(rest) ?? {};
    if (!toTheEnd && Object.keys(run).filter(isSaveField).length < FIELDS_THAT_PROVE_TOP_LEVEL) continue;
    for (const [field, value] of Object.entries(run)) record[field] ??= value;
    if (toTheEnd) return;
  }
}

function addStrayCreatures(record: StoredRecord, text: string): void {
  const listStart = text.indexOf('"creatures":');
  const listEnd = text.indexOf('}]', listStart);
  const list = text.slice(Math.max(0, listStart), listEnd < 0 ? undefined : listEnd + 1);
  const found = [...list.matchAll(CREATURE_TEXT)].map(([creature]) => recordIn(creature));
  const read = Array.isArray(record.creatures) ? record.creatures.filter(isRecord) : [];
  const strays = found.filter((creature) => creature && !read.some(({ uid }) => uid === creature.uid));
  if (strays.length) record.creatures = [...read, ...strays];
}

function isSaveField(name: string): boolean {
  return Object.hasOwn(SAVE_FIELDS, name);
}

/** The complete values before the first fault. */
function wholeValuesAtStart(text: string): StoredRecord | null {
  const cuts = cutsAfterWholeValues(text);
  // Every cut before the first fault parses and none after it, so the last good one is found by halving.
  let salvaged: StoredRecord | null = null;
  let [low, high] = [0, cuts.length - 1];
  while (low <= high) {
    const middle = (low + high) >> 1;
    const record = recordIn(text.slice(0, cuts[middle].end) + cuts[middle].closers);
    salvaged = record ?? salvaged;
    if (record) low = middle + 1;
    else high = middle - 1;
  }
  return salvaged;
}

/** The places where the text could end, each with the brackets that are open there. */
function cutsAfterWholeValues(text: string): { end: number; closers: string }[] {
  const cuts = [];
  let closers = '';
  for (const { 0: token, index } of text.matchAll(TOKEN)) {
    if (token === '{' || token === '[') closers = (token === '{' ? '}' : ']') + closers;
    if (token === ',') cuts.push({ end: index, closers });
    if (token === '}' || token === ']') {
      closers = closers.slice(1);
      cuts.push({ end: index + 1, closers });
    }
  }
  return cuts;
}

function recordIn(text: string): StoredRecord | null {
  try {
    return parseRecord(text);
  } catch {
    return null;
  }
}
