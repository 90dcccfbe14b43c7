// A seasoned player's save, and the ways in which storage, other versions and mischief can spoil it.
import { setFields } from '../../core/records';
import { randomStream } from '../../core/rng';
import { migrateSave } from '../migrations';
import { newCreature, newSaveRecord } from '../new-save';
import type { SaveRecord } from '../save-record';

interface DamagedSave {
  kind: string;
  text: string;
  /** The top-level fields that the damage did not reach. */
  intact: string[];
}

/**
 * Closes an attribute and a tag, then sets `window.injected` if it is parsed as HTML, which a test
 * can look for. The `{coins}` at the end looks like a placeholder in a text.
 */
export const HOSTILE = '"><img src=x onerror="window.injected=1">{coins}';

const SPOILERS: Record<string, unknown[]> = {
  'wrong type': [null, 'abc', true, [], [null, 7], { a: 1 }, 5],
  'huge number': [1e308, -1e308, 2 ** 53, -1, 0.5],
  'hostile text': [HOSTILE, '__proto__', 'constructor', 'x'.repeat(5000)],
};

export function seasonedSave(): SaveRecord {
  const record = migrateSave(newSaveRecord('Mirella', 'phone'));
  record.creatures.push({ ...newCreature(record, 'voltfox', 9), stage: 2 });
  setFields(record, {
    coins: 8765,
    gems: 321,
    dna: 99,
    wins: 12,
    matchesPlayed: 40,
    selectedFighter: 'c4',
  });
  return setFields(record, { creatureTrophies: { c4: 640 }, tutorialDone: true, welcomeDone: true });
}

/**
 * The kinds take turns and the seed comes from the position, so the same position gets the same
 * damage on each run. Position 7 of five kinds, for instance, is 'wrong type' with seed 8.
 */
export function damagedSaves(count: number): DamagedSave[] {
  const kinds = ['cut', 'later version', ...Object.keys(SPOILERS)];
  return Array.from({ length: count }, (_, seed) =>
    damage(kinds[seed % kinds.length], randomStream(seed + 1)),
  );
}

function damage(kind: string, chance: () => number): DamagedSave {
  const pick = <Entry>(list: Entry[]) => list[Math.floor(chance() * list.length)];
  const record: Record<string, unknown> = { ...seasonedSave() };
  const fields = Object.keys(record);
  if (kind === 'cut') {
    const whole = JSON.stringify(record);
    // Between 1 and `whole.length` - 2 characters stay, so the closing brace is always lost and
    // the text does not parse.
    const text = whole.slice(0, 1 + Math.floor(chance() * (whole.length - 2)));
    // The length up to and including this field, with a closing brace that stands where the comma
    // would be. In {"a":1,"b":2} field a ends at 7, so it counts as intact once its comma
    // survived; a number cut short cannot pass for a whole one.
    const endOf = (index: number) =>
      JSON.stringify(Object.fromEntries(Object.entries(record).slice(0, index + 1))).length;
    return { kind, text, intact: fields.filter((_, index) => endOf(index) <= text.length) };
  }
  if (kind === 'later version') {
    const text = JSON.stringify({ ...record, schema: 2 + Math.floor(chance() * 50), novelty: { depth: 3 } });
    return { kind, text, intact: fields.filter((field) => field !== 'schema') };
  }
  // The three draws may name the same field twice. The last comes from a short list, so one of
  // those five is hit each time.
  const spoiled = [pick(fields), pick(fields), pick(['name', 'creatures', 'daily', 'coins', 'ftue'])];
  // `holder` and `key` point at the slot to spoil. While it holds a non-empty object or list, the
  // walk goes one level deeper three times out of four, so the damage lands at varying depths.
  for (const field of spoiled) {
    let [holder, key]: [object, string] = [record, field];
    for (
      let inner = record[field];
      inner instanceof Object && Object.keys(inner).length && chance() < 0.75;
      inner = Reflect.get(holder, key)
    ) {
      [holder, key] = [inner, pick(Object.keys(inner))];
    }
    // The copy matters when a field is drawn twice: the second walk may step into the value just
    // placed and would otherwise change the list in SPOILERS.
    Reflect.set(holder, key, structuredCopy(pick(SPOILERS[kind])));
  }
  // A field drawn for damage is left out as a whole, even if one value deep inside it changed.
  return { kind, text: JSON.stringify(record), intact: fields.filter((field) => !spoiled.includes(field)) };
}

function structuredCopy(value: unknown): unknown {
  return JSON.parse(JSON.stringify(value));
}
