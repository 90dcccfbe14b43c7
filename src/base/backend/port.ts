// What the game may ask of its backend. Every failure is a `BackendError`: `errorCodeOf(error)` tells which.
import type { CallName, CallReplies, CallRequests } from '../../game/wire/backend/calls';
import type { Fields, Found } from '../../game/wire/backend/documents';
import type { DocumentRef, Kind } from '../../game/wire/backend/paths';
import type { BackendError, IceServer, Provider } from '../../game/wire/backend/protocol';
import type { KindFoundBy, QueryName } from '../../game/wire/backend/queries';
import type { Query, Write, Writer } from '../../game/wire/backend/requests';
import type { End } from '../platform/lifetime';

/**
 * "outdated": the server has moved on, and only a reload helps. "crowded": it takes no more players from this network,
 * and is asked again now and then.
 */
export type BackendStatus = 'connecting' | 'online' | 'outdated' | 'crowded';

export interface ListChange<Of extends Kind> {
  /** The whole result, in the query's order. */
  rows: Found<Of>[];
  added: Found<Of>[];
  changed: Found<Of>[];
  removed: Found<Of>[];
}

/** Its writes are only noted, and committed together once the work has returned. */
export interface Transaction extends Writer<void> {
  read<Of extends Kind>(ref: DocumentRef<Of>): Promise<Fields<Of> | null>;
}

/** `set`, `merge`, `update` and `delete` each commit one write, and resolve once it is on disk. */
export interface Backend extends Writer<Promise<void>> {
  /** Changes when the device signs out or switches to another account. */
  readonly uid: string;
  /** The providers that the account is linked to, and those that the operator has set up. */
  readonly linked: readonly Provider[];
  readonly offered: readonly Provider[];
  readonly status: BackendStatus;
  onStatus(listener: (status: BackendStatus) => void): End;

  /** Milliseconds on the server's clock. Every stored time is written and compared with this one. */
  serverNow(): number;
  iceServers(): IceServer[];
  /** 20 random letters and digits. */
  newId(): string;

  read<Of extends Kind>(ref: DocumentRef<Of>): Promise<Fields<Of> | null>;
  list<Name extends QueryName>(query: Query<Name>): Promise<Found<KindFoundBy<Name>>[]>;
  count(query: Query): Promise<number>;

  /**
   * Tells the document as it is, then every change; states in between may be skipped. It outlives a lost
   * connection. A refusal ends it and goes to `onFailure`, or to `report` without one.
   */
  watch<Of extends Kind>(
    ref: DocumentRef<Of>,
    onChange: (fields: Fields<Of> | null) => void,
    onFailure?: (error: BackendError) => void,
  ): End;
  /** The same for a query. The first time, every row counts as added. */
  watchList<Name extends QueryName>(
    query: Query<Name>,
    onChange: (change: ListChange<KindFoundBy<Name>>) => void,
    onFailure?: (error: BackendError) => void,
  ): End;

  /** Up to 20 writes, all or nothing. After `unavailable` it is unknown whether they were made. */
  commit(writes: readonly Write[]): Promise<void>;
  /** Runs `work` again, five times at most, when something that it read has changed meanwhile. */
  transaction<Result>(work: (transaction: Transaction) => Promise<Result>): Promise<Result>;

  /**
   * After a sign-in, `uid` and `linked` are already the new ones. After signing out or deleting the account, `uid` is
   * empty until the device has been given another.
   */
  call<Name extends CallName>(
    name: Name,
    request: CallRequests[Name],
    timeoutMs?: number,
  ): Promise<CallReplies[Name]>;
}
