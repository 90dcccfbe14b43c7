// What one write makes of a document's fields. Whether the outcome is sound and allowed is asked afterwards.
import { isRecord } from '../../src/game/core/records';
import { BackendError } from '../../src/game/wire/backend/protocol';
import type { Write } from '../../src/game/wire/backend/requests';

type Loose = Record<string, unknown>;

/**
 * Gives the new fields, or null for a deletion, and leaves `current` as it was. An update of `{a:
 * {x: 1, y: 2}}` with `'a.x': 5` makes `{a: {x: 5, y: 2}}`, while a set starts from nothing and
 * makes `{a: {x: 5}}`.
 */
export function afterWrite(
  current: object | null,
  { how, fields = {} }: Write,
  now: number,
  isKnown: (name: string) => boolean,
): object | null {
  if (how === 'delete') return null;
  if (how === 'update' && !current) throw new BackendError('not-found');
  const next: Loose = how === 'set' ? {} : { ...current };
  for (const [path, value] of Object.entries(fields)) {
    // Only the first dot divides: `a.b.c` writes the entry `b.c` of `a`.
    const dot = path.indexOf('.');
    const field = safeName(dot < 0 ? path : path.slice(0, dot));
    if (!isKnown(field)) continue;
    if (dot < 0) {
      assign(next, field, value, now);
      continue;
    }
    // `next` is a shallow copy, so the nested record needs its own, or `current` would change too.
    // Anything but a record gives way to an empty one.
    const entries = isRecord(next[field]) ? { ...next[field] } : {};
    assign(entries, path.slice(dot + 1), value, now);
    next[field] = entries;
  }
  return next;
}

/** The names of the fields that a partial write touches. */
export function fieldsWrittenBy({ fields = {} }: Write): string[] {
  // `a.x` and `a.y` give `a` twice.
  return Object.keys(fields).map((path) => path.split('.')[0]);
}

function assign(target: Loose, givenName: string, value: unknown, now: number): void {
  const name = safeName(givenName);
  const old = target[name];
  if (!isRecord(value) || !('$' in value)) target[name] = value;
  else if (value.$ === 'remove') delete target[name];
  else if (value.$ === 'serverTime') target[name] = now;
  else if (value.$ === 'increment' && typeof value.by === 'number') {
    // Counts from 0 where no number stands: by 3 makes 3.
    target[name] = (typeof old === 'number' ? old : 0) + value.by;
  } else throw new BackendError('invalid', 'marker');
}

/** `__proto__`, `constructor` and their kin are no fields. */
function safeName(name: string): string {
  // `in` finds inherited names too.
  if (name in Object.prototype) throw new BackendError('invalid', 'field name');
  return name;
}
