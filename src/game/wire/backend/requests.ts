// How a page words what it wants: queries, writes and their markers. Nothing here needs the schemas, so the
// lobby's first script can use it.
import type { Fields } from './documents';
import type { DocumentRef, Kind } from './paths';
import type { QueryName, QueryValues } from './queries';

export interface Query<Name extends QueryName = QueryName> {
  name: Name;
  values: QueryValues[Name];
  limit?: number;
}

export function query<Name extends QueryName>(
  name: Name,
  values: QueryValues[Name],
  limit?: number,
): Query<Name> {
  return { name, values, limit };
}

type NumberMarker = { $: 'serverTime' } | { $: 'increment'; by: number };
type RemoveMarker = { $: 'remove' };

export const serverTime = (): NumberMarker => ({ $: 'serverTime' });
export const increment = (by: number): NumberMarker => ({ $: 'increment', by });
export const remove = (): RemoveMarker => ({ $: 'remove' });

type Written<Value> = Value | (number extends Value ? NumberMarker : never);

/** `votes.<uid>` for each field that is a map. */
type MapEntries<Whole> = {
  [Field in keyof Whole & string as string extends keyof Whole[Field] ? `${Field}.${string}` : never]?:
    | Written<Whole[Field][keyof Whole[Field]]>
    | RemoveMarker;
};

export type WholeWrite<Of extends Kind> = { [Field in keyof Fields<Of>]: Written<Fields<Of>[Field]> };
export type PartialWrite<Of extends Kind> = {
  [Field in keyof Fields<Of>]?: Written<Fields<Of>[Field]> | RemoveMarker;
} & MapEntries<Fields<Of>>;

export interface Write {
  how: 'set' | 'merge' | 'update' | 'delete';
  ref: DocumentRef;
  fields?: object;
}

/** The four ways to write, wherever they are offered. A field that is named is replaced whole. */
export interface Writer<Result> {
  set<Of extends Kind>(ref: DocumentRef<Of>, fields: NoInfer<WholeWrite<Of>>): Result;
  /** Makes the document if it is not there. */
  merge<Of extends Kind>(ref: DocumentRef<Of>, fields: NoInfer<PartialWrite<Of>>): Result;
  /** Fails with `not-found` if the document is not there. */
  update<Of extends Kind>(ref: DocumentRef<Of>, fields: NoInfer<PartialWrite<Of>>): Result;
  delete(ref: DocumentRef): Result;
}

export function writerFor<Result>(take: (write: Write) => Result): Writer<Result> {
  return {
    set: (ref, fields) => take({ how: 'set', ref, fields }),
    merge: (ref, fields) => take({ how: 'merge', ref, fields }),
    update: (ref, fields) => take({ how: 'update', ref, fields }),
    delete: (ref) => take({ how: 'delete', ref }),
  };
}

/** Words the writes of a commit: `backend.commit([write.set(…), write.delete(…)])`. */
export const write = writerFor((worded) => worded);
