// All that is stored: the documents that players see, and those that the server keeps for itself.
import { keysOf } from '../../../src/game/core/records';
import type { Documents } from '../../../src/game/wire/backend/documents';
import { type DocumentRef, type IdsOf, type Kind, PATHS } from '../../../src/game/wire/backend/paths';
import type { Provider } from '../../../src/game/wire/backend/protocol';
import type { Seat } from '../../../src/game/wire/backend/seats';

/** No frame can name these. */
const HIDDEN_PATHS = {
  account: 'accounts/*',
  /** By the hash of the token, and of the provider's name for the player. */
  token: 'tokens/*',
  identity: 'identities/*',
  signIn: 'signIns/*',
  pace: 'paces/*/of/*',
  roster: 'rosters/*',
  sitting: 'sittings/*',
  seeker: 'seekers/*',
  /** By `line` as in `Caller`. */
  address: 'addresses/*',
  /** The second has sat in a party of the first. */
  partyMate: 'partyMates/*/of/*',
} as const;

export interface Account {
  seenAt: number;
  linked: Provider[];
  mayType?: boolean;
  /** Found unused, and kept for its profile. Cleared when the player comes back. */
  isSpared?: boolean;
}

/** Who belongs to a match. It outlives the room, which is deleted when its match starts. */
export interface Roster {
  hostUid: string;
  /** The host and all who sat. */
  members: string[];
  /** Who sat in each seat last. */
  seats: Partial<Record<Seat, string>>;
  /** Whence they sat there: `line` as in `Caller`. */
  lines?: Partial<Record<Seat | 'host', string | null>>;
  renewedAt: number;
}

export interface Stored extends Documents {
  account: Account;
  token: { uid: string };
  identity: { uid: string };
  signIn: { nonce: string };
  pace: { times: number[] };
  roster: Roster;
  /** Where a player has taken seats. Some may have been left since. */
  sitting: { roomIds: string[] };
  partyMate: Record<string, never>;
  /** Who looks for others. `line` as in `Caller`, and `met` those of others who have been in an arena with the player. */
  seeker: {
    line: string | null;
    met?: string[];
    /** Of the last search for a ranked match. */
    ticket?: string;
  };
  /** `id` is all that pages may know of it. Its share of the list of open rooms is used up until then. */
  address: { id: string; listedUntil: number };
}

export type StoredKind = keyof Stored;
export type StoredRef<Of extends StoredKind = StoredKind> = DocumentRef<Of>;

export interface Place {
  collection: string;
  id: string;
}

const ALL_PATHS: Record<StoredKind, string> = { ...PATHS, ...HIDDEN_PATHS };

export function hiddenDoc<Of extends keyof typeof HIDDEN_PATHS>(
  kind: Of,
  ...ids: IdsOf<(typeof HIDDEN_PATHS)[Of]>
): StoredRef<Of> {
  return { kind, ids };
}

export function idCountOf(kind: StoredKind): number {
  return ALL_PATHS[kind].split('*').length - 1;
}

export function pathOf({ kind, ids }: StoredRef): string {
  let next = 0;
  return ALL_PATHS[kind].replaceAll('*', () => ids[next++] ?? '');
}

/** Without its last id, a reference still tells the collection. */
export function placeOf(ref: StoredRef): Place {
  const path = pathOf(ref);
  const cut = path.lastIndexOf('/');
  return { collection: path.slice(0, cut), id: path.slice(cut + 1) };
}

export function pathAt({ collection, id }: Place): string {
  return `${collection}/${id}`;
}

/** The players' document at a path such as "config/season". */
export function refAt(path: string): DocumentRef<Kind> | undefined {
  const given = path.split('/');
  for (const kind of keysOf(PATHS)) {
    const pattern = PATHS[kind].split('/');
    const fits =
      pattern.length === given.length && pattern.every((part, at) => [given[at], '*'].includes(part));
    if (fits) return { kind, ids: given.filter((_, at) => pattern[at] === '*') };
  }
  return undefined;
}
