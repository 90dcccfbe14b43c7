// What the server does of its own accord when players write a document of a kind. Most kinds need nothing.
import type { Fields } from '../../../src/game/wire/backend/documents';
import type { DocumentRef, Kind } from '../../../src/game/wire/backend/paths';
import type { Write } from '../../../src/game/wire/backend/requests';
import type { Caller } from '../accounts';
import { addressListedBy, noteHost, placeInList } from '../room-list';
import type { Step, Store } from '../store';
import type { StoredRef } from '../store/kinds';
import { checkSeeker, notePlay, withoutEmptyWin } from '../unplayed';
import { queuesPairedBy } from './ranked';
import { noteRoster } from './rosters';

/** What all of a commit's writes to one document come to. */
export interface Outcome<Of extends Kind = Kind> {
  ref: DocumentRef<Of>;
  before: Fields<Of> | null;
  after: Fields<Of> | null;
}

export interface Duties<Of extends Kind> {
  /** What else nobody may write meanwhile. */
  locks?(write: Write, caller: Caller): StoredRef[];
  /** Gives what is to be stored. */
  complete?(
    step: Step,
    caller: Caller,
    before: Fields<Of> | null,
    after: Fields<Of>,
  ): Fields<Of> | Promise<Fields<Of>>;
  /** Once it is written, and still a part of the commit. */
  note?(step: Step, caller: Caller, id: string, after: Fields<Of>): Promise<void>;
  /** Once the commit is done. */
  followUp?(store: Store, caller: Caller, outcome: Outcome<Of>): Promise<void>;
}

export const DUTIES: { readonly [Of in Kind]?: Duties<Of> } = {
  room: { locks: addressListedBy, complete: placeInList, note: noteRoster },
  matchMates: { followUp: (store, caller, { ref }) => noteHost(store, caller, ref.ids[0]) },
  rankedQueue: {
    async complete(step, caller, _before, after) {
      await checkSeeker(step, caller, after);
      return after;
    },
  },
  rankedMatch: {
    locks: queuesPairedBy,
    complete: (_step, _caller, before, after) => withoutEmptyWin(before, after),
    followUp: (store, _caller, { before, after }) => notePlay(store, before, after),
  },
};
