// Changes a record into another without replacing the objects in it, because screens and matches hold on to
// the save's creatures and sub-records.
import { isRecord } from '../../game/core/records';

export function overwriteInPlace(target: object, source: object): void {
  for (const field of Object.keys(target)) {
    if (!Object.hasOwn(source, field)) Reflect.deleteProperty(target, field);
  }
  if (Array.isArray(target) && Array.isArray(source)) target.length = source.length;
  for (const [field, value] of Object.entries(source)) {
    const present: unknown = Reflect.get(target, field);
    if (Array.isArray(present) && Array.isArray(value)) overwriteInPlace(present, value);
    else if (isRecord(present) && isRecord(value) && present.uid === value.uid)
      overwriteInPlace(present, value);
    else Reflect.set(target, field, value);
  }
}

/** Notes what every object under `root` holds now. Returns the function that puts all of it back. */
export function checkpoint(root: object): () => void {
  const contents = new Map<object, [field: string, value: unknown][]>();
  function note(value: unknown): void {
    if (typeof value !== 'object' || value === null || contents.has(value)) return;
    contents.set(value, Object.entries(value));
    Object.values(value).forEach(note);
  }
  note(root);
  return () => {
    for (const [holder, entries] of contents) {
      if (Array.isArray(holder)) holder.length = 0;
      else for (const field of Object.keys(holder)) Reflect.deleteProperty(holder, field);
      for (const [field, value] of entries) Reflect.set(holder, field, value);
    }
  };
}
