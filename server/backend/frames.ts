// The border: nothing that a socket sends goes further before it has been checked here.
import * as v from 'valibot';
import { isOwnKey } from '../../src/game/core/own';
import { entriesOf, isRecord, keysOf } from '../../src/game/core/records';
import { CALL_REQUESTS } from '../../src/game/wire/backend/calls';
import { DOCUMENTS, type Fields } from '../../src/game/wire/backend/documents';
import { id, listOf, text, whole } from '../../src/game/wire/backend/documents/field-types';
import { type DocumentRef, type Kind, PATHS } from '../../src/game/wire/backend/paths';
import { BackendError, MOST_FORMER_TOKENS, MOST_WRITES } from '../../src/game/wire/backend/protocol';
import { QUERIES } from '../../src/game/wire/backend/queries';
import { SOCKET_LIMITS } from './limits';
import { idCountOf } from './store/kinds';

/** Of ids in a path, and of characters in a version and in what a refusal tells. */
const MOST = { ids: 3, version: 64, refusal: 80 };

const ref = v.pipe(
  v.object({ kind: v.picklist(keysOf(PATHS)), ids: listOf(id, MOST.ids) }),
  v.check(({ kind, ids }) => ids.length === idCountOf(kind)),
);
const query = v.object({
  name: v.picklist(keysOf(QUERIES)),
  values: v.unknown(),
  limit: v.optional(whole(1)),
});
const write = v.object({
  how: v.picklist(['set', 'merge', 'update', 'delete']),
  ref,
  fields: v.optional(v.custom<Record<string, unknown>>(isRecord)),
});

/** Nothing for the kinds whose fields may have any name. */
export const FIELDS_OF: Partial<Record<Kind, v.ObjectEntries>> = Object.fromEntries(
  entriesOf(DOCUMENTS).flatMap(([kind, schema]) => ('entries' in schema ? [[kind, schema.entries]] : [])),
);

export const HELLO = v.object({
  type: v.literal('hello'),
  version: v.number(),
  token: v.nullish(v.string()),
  formerTokens: v.optional(listOf(v.string(), MOST_FORMER_TOKENS)),
});
export const NUMBERED = v.object({ type: v.string(), n: whole(0, Number.MAX_SAFE_INTEGER) });
export const PING = v.object({ ...NUMBERED.entries, type: v.literal('ping') });
export const REQUEST = v.variant('type', [
  v.object({ type: v.literal('read'), ref }),
  v.object({ type: v.picklist(['list', 'count']), query }),
  v.object({ type: v.literal('watch'), target: v.union([ref, query]) }),
  v.object({ type: v.literal('unwatch') }),
  v.object({
    type: v.literal('commit'),
    writes: listOf(write, MOST_WRITES),
    expect: listOf(v.object({ ref, version: v.nullable(text(MOST.version)) }), MOST_WRITES),
  }),
  v.object({ type: v.literal('call'), name: v.picklist(keysOf(CALL_REQUESTS)), request: v.unknown() }),
]);

export type CheckedRequest = v.InferOutput<typeof REQUEST>;
export type AskedQuery = v.InferOutput<typeof query>;

/** Gives a copy with nothing but what the schema lists. A refusal names the field, never its value. */
export function checked<Output>(
  schema: v.GenericSchema<unknown, Output>,
  input: unknown,
  what: string,
): Output {
  const result = v.safeParse(schema, input, { abortEarly: true });
  if (result.success) return result.output;
  const field = v.getDotPath(result.issues[0]) ?? '';
  throw new BackendError('invalid', `${what} ${field}`.slice(0, MOST.refusal).trim());
}

export function checkedDocument<Of extends Kind>({ kind }: DocumentRef<Of>, fields: unknown): Fields<Of> {
  return checked(DOCUMENTS[kind], fields, kind);
}

/** Of the fields that a newer page writes, an older server stores those that it can check. */
export function isKnownField(kind: Kind, name: string): boolean {
  const entries = FIELDS_OF[kind];
  return !entries || isOwnKey(entries, name);
}

/**
 * Checks the fields that were written, and takes the stored ones as they are: a newer version, which served the players
 * yesterday or serves them beside this one, may have put there what this one does not know.
 */
export function checkedChange<Of extends Kind>(
  ref: DocumentRef<Of>,
  fields: object,
  written: ReadonlySet<string>,
): Fields<Of> {
  const entries = FIELDS_OF[ref.kind];
  if (!entries) return checkedDocument(ref, fields);
  const isWritten = ([name]: [string, unknown]) => written.has(name);
  const change = Object.fromEntries(Object.entries(fields).filter(isWritten));
  const schema = v.object(Object.fromEntries(Object.entries(entries).filter(isWritten)));
  // With the stored ones, which some version has checked, it is whole again.
  return { ...fields, ...checked(schema, change, ref.kind) } as Fields<Of>;
}

/** The parser's own complaint quotes the text, so it must go nowhere. */
export function parsedOrNothing(json: string): unknown {
  try {
    return isTooIntricate(json) ? undefined : JSON.parse(json);
  } catch {
    return undefined;
  }
}

/** Looks at every sign but those within texts, which is cheap: a large frame is one long text. */
function isTooIntricate(json: string): boolean {
  const { frameDepth, frameValues } = SOCKET_LIMITS;
  let [depth, values] = [0, 0];
  for (let at = 0; at < json.length; at++) {
    const sign = json[at];
    if (sign === '"') at = endOfText(json, at);
    else if (sign === '[' || sign === '{') depth++;
    else if (sign === ']' || sign === '}') depth--;
    else if (sign === ',') values++;
    if (depth > frameDepth || values > frameValues) return true;
  }
  return false;
}

/** Where the text that opens at `start` is closed. */
function endOfText(json: string, start: number): number {
  let at = start + 1;
  while (at < json.length && json[at] !== '"') at += json[at] === '\\' ? 2 : 1;
  return at;
}
