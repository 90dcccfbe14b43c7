// The backend as a page sees it, over any socket. Tests run this very client against the real server.
import { Listeners } from '../../../game/core/listeners';
import { report } from '../../../game/core/report';
import type { CallName, CallReplies } from '../../../game/wire/backend/calls';
import type { Fields } from '../../../game/wire/backend/documents';
import { newId } from '../../../game/wire/backend/ids';
import type { DocumentRef, Kind } from '../../../game/wire/backend/paths';
import {
  BackendError,
  type Delivery,
  type Expectation,
  errorCodeOf,
  type ReadResult,
  type Welcome,
} from '../../../game/wire/backend/protocol';
import { type Query, type Write, writerFor } from '../../../game/wire/backend/requests';
import type { End } from '../../platform/lifetime';
import { sleep } from '../../platform/with-timeout';
import type { Backend, BackendStatus, ListChange, Transaction } from '../port';
import { Link, type LinkOptions } from './link';
import { Requests } from './requests';
import { WatchedRows } from './watch';

export interface Client extends Backend {
  /** Resolves at the first welcome. Until then `uid` is empty. */
  signedIn: Promise<void>;
  /** To be called when the player or the network comes back. */
  wake(): void;
  close(): void;
}

/**
 * Kept under its number for as long as the watch lasts. The target stays with it because every
 * welcome asks for it again.
 */
interface Watch {
  target: DocumentRef | Query;
  deliver(delivery: Delivery): void;
  fail(error: BackendError): void;
}

/**
 * The pause grows with the tries: up to 50 ms after the first collision, up to 200 ms after the
 * fourth. The fifth is thrown to the caller.
 */
const TRANSACTION = { tries: 5, longestPauseMs: 50 };
const CALLS_THAT_LEAVE_THE_ACCOUNT: readonly CallName[] = ['signOut', 'accountDelete'];
/**
 * Stands in `account` before the first welcome and after leaving, so that the getters need no
 * check for null.
 */
const NOBODY: Welcome = { type: 'welcome', uid: '', now: 0, iceServers: [], linked: [], offered: [] };

/**
 * Watches and requests draw their numbers from the same counter, so the number on a frame tells
 * which of them it answers. The link's handlers use `requests`, which is created after the link;
 * hence `link.connect()` has to wait until both exist.
 */
export function createClient(options: LinkOptions): Client {
  const watches = new Map<number, Watch>();
  const statusListeners = new Listeners('backend.status');
  let account = NOBODY;

  const link: Link = new Link(options, {
    welcomed(welcome) {
      // The account is replaced before anyone is told, so a status listener that reads `uid` gets
      // the new one. Open watches are sent again under their old numbers, and their callers notice
      // no change of connection.
      account = welcome;
      for (const [n, { target }] of watches) link.send({ type: 'watch', target, n });
      requests.sendWaiting();
      statusListeners.tell();
    },
    // A delivery whose watch has ended is dropped. Any other frame without a watch belongs to a
    // request.
    received(frame) {
      const watch = watches.get(frame.n);
      if (frame.type === 'delivery') watch?.deliver(frame);
      else if (!watch) requests.settle(frame);
      else if (frame.type === 'error') {
        // Removed before the caller hears of it, so that the next welcome does not ask again for a
        // watch that the server has refused.
        watches.delete(frame.n);
        watch.fail(new BackendError(frame.code, frame.detail));
      }
    },
    // The watches stay in the map through a loss, for the next welcome to renew.
    lost() {
      if (link.status === 'outdated') requests.failAll('outdated');
      else requests.failUnanswered();
      statusListeners.tell();
    },
  });
  const requests = new Requests(link);

  function onStatus(listener: (status: BackendStatus) => void): End {
    return statusListeners.add(() => listener(link.status));
  }

  function watchRows<Of extends Kind>(
    target: DocumentRef | Query,
    onChange: (change: ListChange<Of>) => void,
    onFailure = (error: BackendError) => report('backend.watch', error),
  ): End {
    const n = requests.nextNumber();
    const rows = new WatchedRows<Of>();
    const deliver = (delivery: Delivery) => {
      const change = rows.apply(delivery);
      if (change) onChange(change);
    };
    watches.set(n, { target, deliver, fail: onFailure });
    // While offline the watch is only noted down; `welcomed` sends it.
    if (link.status === 'online') link.send({ type: 'watch', target, n });
    return () => {
      // `delete` answers false if the watch has failed or was ended before, so ending it twice
      // sends one `unwatch` at most.
      if (watches.delete(n) && link.status === 'online') link.send({ type: 'unwatch', n });
    };
  }

  const readVersioned = <Of extends Kind>(ref: DocumentRef<Of>) =>
    requests.ask<ReadResult<Fields<Of>>>({ type: 'read', ref });

  async function commit(writes: readonly Write[], expect: readonly Expectation[] = []): Promise<void> {
    // Without writes nothing is sent, so the expectations of a transaction that only read are not
    // compared either.
    if (writes.length) await requests.ask({ type: 'commit', writes, expect });
  }

  // Reads go to the server at once, writes are gathered and sent together at the end, so `work`
  // does not see its own writes. Each read notes the version it found: a document at version 7 is
  // expected to be at 7 still, a missing one at null.
  async function tryTransaction<Result>(
    work: (transaction: Transaction) => Promise<Result>,
  ): Promise<Result> {
    const writes: Write[] = [];
    const expect: Expectation[] = [];
    const result = await work({
      ...writerFor((write) => void writes.push(write)),
      async read(ref) {
        const found = await readVersioned(ref);
        expect.push({ ref, version: found?.version ?? null });
        return found?.fields ?? null;
      },
    });
    await commit(writes, expect);
    return result;
  }

  /** The next welcome tells who this device is now. */
  async function signInAgain(): Promise<void> {
    link.connect();
    // A failure is reported and not thrown, so the caller goes on with whichever account is known
    // by then.
    await requests.ask({ type: 'ping' }).catch((error) => report('backend.signInAgain', error));
  }

  function leaveAccount(): void {
    // Forgotten before connecting, so that the new connection does not start out with the account
    // just left.
    link.forgetAccount();
    account = NOBODY;
    link.connect();
  }

  /** The answer got lost, but the server no longer knows the account by which this device was signed in. */
  async function goneAnyway<Reply>(error: unknown): Promise<Reply> {
    // Copied before the wait, because a welcome may replace `account` meanwhile. If the uid is
    // still the same afterwards, the call did not take effect and its error is thrown on; a
    // different uid counts as success.
    const { uid } = account;
    if (errorCodeOf(error) === 'unavailable') await signInAgain();
    if (account.uid === uid) throw error;
    // As both calls answer.
    return { ok: true } as Reply;
  }

  // Listens before `connect`, so that the first welcome cannot be missed. Later ones change
  // nothing, as a promise resolves once.
  const signedIn = new Promise<void>((resolve) => onStatus((status) => status === 'online' && resolve()));
  link.connect();

  return {
    ...writerFor((write) => commit([write])),
    // Getters, because `account` is replaced as a whole. A plain property would keep the value
    // from before the first welcome, and so would a copy made by spreading the client.
    get uid() {
      return account.uid;
    },
    get linked() {
      return account.linked;
    },
    get offered() {
      return account.offered;
    },
    get status() {
      return link.status;
    },
    onStatus,
    signedIn,
    serverNow: () => link.serverNow(),
    iceServers: () => account.iceServers,
    newId: () => newId((bytes) => crypto.getRandomValues(bytes)),
    read: async (ref) => (await readVersioned(ref))?.fields ?? null,
    list: (query) => requests.ask({ type: 'list', query }),
    count: (query) => requests.ask({ type: 'count', query }),
    // One document is watched as a list of at most one row; no row means that it does not exist,
    // and gives null.
    watch: <Of extends Kind>(
      ref: DocumentRef<Of>,
      onChange: (fields: Fields<Of> | null) => void,
      onFailure?: (error: BackendError) => void,
    ) => watchRows<Of>(ref, ({ rows }) => onChange(rows[0]?.fields ?? null), onFailure),
    watchList: watchRows,
    commit: (writes) => commit(writes),
    // `work` runs anew on each try, up to five times, so it should have no effects outside its
    // transaction. Errors other than `aborted` end the loop at once.
    async transaction(work) {
      for (let tries = 1; ; tries++) {
        try {
          return await tryTransaction(work);
        } catch (error) {
          if (errorCodeOf(error) !== 'aborted' || tries === TRANSACTION.tries) throw error;
        }
        // Two who collided must not meet again in the same step.
        await sleep(Math.random() * TRANSACTION.longestPauseMs * tries);
      }
    },
    async call(name, request, timeoutMs) {
      type Reply = CallReplies[typeof name];
      const leaves = CALLS_THAT_LEAVE_THE_ACCOUNT.includes(name);
      const answer = requests.ask<Reply>({ type: 'call', name, request }, timeoutMs);
      // Only calls that leave the account may turn a lost answer into a success. Any error that
      // remains is thrown here, before `leaveAccount`, so a refused sign-out keeps the player
      // signed in.
      const reply = await (leaves ? answer.catch(goneAnyway<Reply>) : answer);
      // Without a pause, so that no page can end between leaving the account and leaving its trainer.
      if (leaves) leaveAccount();
      else if (name === 'signInFinish') await signInAgain();
      return reply;
    },
    wake: () => link.wake(),
    // Open watches end without a word to their `onFailure`, while requests still pending fail with
    // `closed`.
    close() {
      link.close();
      watches.clear();
      requests.failAll('closed');
    },
  };
}
