// Finds every text that a document can hold, however deep, and what it is used for.
import * as v from 'valibot';
import type { TextUse } from './field-types';

interface TextField {
  /** The fields that lead to it. A `*` stands for every entry of a list or a map. */
  path: string[];
  use?: TextUse;
}

/** The parts of a schema, whichever kind of schema has them. */
interface Schema extends v.GenericSchema {
  entries?: Record<string, Schema>;
  wrapped?: Schema;
  item?: Schema;
  options?: readonly Schema[];
  key?: Schema;
  value?: Schema;
}

const EACH = '*';
/** What the game itself has listed, and what is no text at all. */
const WORDLESS = ['boolean', 'number', 'literal', 'picklist'];

/** A schema of a sort that is not known here counts as a text without a use. */
export function textsIn(schema: Schema, path: string[] = []): TextField[] {
  const { type, entries, wrapped, item, options, key, value } = schema;
  if (WORDLESS.includes(type)) return [];
  if (entries) return Object.entries(entries).flatMap(([name, entry]) => textsIn(entry, [...path, name]));
  if (wrapped) return textsIn(wrapped, path);
  if (item) return textsIn(item, [...path, EACH]);
  if (options) return options.flatMap((option) => textsIn(option, path));
  if (key && value) return [...keysOfMap(key, path), ...textsIn(value, [...path, EACH])];
  const { use }: { use?: TextUse } = v.getMetadata(schema);
  return [{ path, use }];
}

/** As there are in a document; none where a field is absent. */
export function valuesAt(value: unknown, [step, ...rest]: readonly string[]): unknown[] {
  if (step === undefined) return [value];
  if (typeof value !== 'object' || value === null) return [];
  const found = step === EACH ? Object.values(value) : [new Map(Object.entries(value)).get(step)];
  return found.flatMap((inner) => valuesAt(inner, rest));
}

/** `valuesAt` doesn't reach them, so they can be ids, but never words. */
function keysOfMap(key: Schema, path: string[]): TextField[] {
  const { use }: { use?: TextUse } = v.getMetadata(key);
  return [{ path: [...path, EACH], use: use === 'id' ? use : undefined }];
}
