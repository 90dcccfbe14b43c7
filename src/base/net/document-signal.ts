// Signalling through the backend. Each end writes its messages into a collection of its own and watches the other's.
import { MV } from '../../game/core/registry';
import { report } from '../../game/core/report';
import type { DocumentRef } from '../../game/wire/backend/paths';
import { MOST_WRITES } from '../../game/wire/backend/protocol';
import { type Backend, doc, type Found, query, serverTime, write } from '../backend';
import { Lifetime } from '../platform/lifetime';
import { Outbox } from './outbox';
import { type SentKind, type SignalChannel, type SignalPayload, signalHandlers } from './signal-channel';

export interface SignalOptions {
  /** The one account that this end talks to. */
  to?: string;
  /** The only account that it listens to, when its own messages are for anyone. */
  expect?: string | (() => string | undefined);
  /** Leaves out what was written before this connection. */
  fresh?: boolean;
}

interface SignalAddress {
  role: 'host' | 'guest';
  room: string;
  /** "s3" for a seat, "spec-<uid>" for a spectator, "rejoin-<uid>-<time>" for who comes back. */
  peer?: string;
  prefix?: '' | 'ranked-';
}

type Heard = Found<'hostSignal' | 'guestSignal'>;

const ENDS = {
  host: { writes: 'hostSignal', hears: 'guestSignal', listensTo: 'guestSignals' },
  guest: { writes: 'guestSignal', hears: 'hostSignal', listensTo: 'hostSignals' },
} as const;
const FRESH_WAIT_MS = 4000;

/** Messages are read in the order of their times, so no two of a page may share one. */
let lastTime = 0;

export function documentSignal(backend: Backend, options: SignalAddress & SignalOptions): SignalChannel {
  const { role, room, peer, prefix = '', to, expect, fresh } = options;
  const connection = `${prefix}${room}${peer ? `-${peer}` : ''}`;
  const end = ENDS[role];
  const life = new Lifetime('net.signal');
  const outbox = new Outbox(backend, life);
  const { on, tell } = signalHandlers();
  /** What the host clears away at the end, so that the seat's next guest does not wade through it. */
  const spent: DocumentRef[] = [];

  async function post(kind: SentKind, payload: SignalPayload = {}): Promise<void> {
    if (life.ended) return;
    const ref = doc(end.writes, connection, backend.newId());
    // A refusal is the last word before closing, and has yet to be read.
    if (kind !== 'deny') spent.push(ref);
    lastTime = Math.max(lastTime + 1, backend.serverNow());
    const { sdp, candidate, r, n } = payload;
    const stamp = { ts: lastTime, from: backend.uid, serverTs: serverTime() };
    const message = { kind, sdp, candidate, r, n, to, ...stamp };
    await outbox.post(kind, () => backend.set(ref, message));
  }

  function isAccepted({ id, fields }: Heard): boolean {
    const sender = to ?? (typeof expect === 'function' ? expect() : expect);
    const isForAnother = fields.to !== undefined && fields.to !== backend.uid;
    if (!isForAnother && (!sender || fields.from === sender)) {
      spent.push(doc(end.hears, connection, id));
      return true;
    }
    const reason = isForAnother ? 'not-mine' : 'stranger';
    MV.matchLog?.(`sig-${reason}`);
    report('signal.dropped', reason, { kind: fields.kind });
    return false;
  }

  function dispatch(messages: Heard[]): void {
    for (const { fields } of messages) {
      if (!life.ended) tell(role === 'host' && fields.kind === 'join' ? 'peer-ready' : fields.kind, fields);
    }
  }

  function listen(hear: (messages: Heard[]) => void, onFailure?: () => void): void {
    const fail = (error: unknown) => {
      report('net.signal.listen', error);
      onFailure?.();
    };
    life.add(backend.watchList(query(end.listensTo, { connection }), ({ added }) => hear(added), fail));
  }

  /** Resolves once it is known what was there before. Of that a host hears what follows the last "join". */
  function listenAfresh(): Promise<void> {
    return new Promise((resolve) => {
      let isWaiting = true;
      const stopWaiting = life.add(() => {
        isWaiting = false;
        resolve();
      });
      life.after(FRESH_WAIT_MS, stopWaiting);
      listen((messages) => {
        if (!isWaiting) return dispatch(messages.filter(isAccepted));
        stopWaiting();
        const held = role === 'host' ? messages.filter(isAccepted) : [];
        dispatch(held.slice(held.findLastIndex(({ fields }) => fields.kind === 'join') + 1));
      }, stopWaiting);
    });
  }

  return {
    on,
    send: (kind, payload) => void post(kind, payload),
    async connect() {
      if (fresh) {
        await listenAfresh();
        if (role === 'guest') await post('join');
        return;
      }
      if (role === 'guest') void post('join');
      listen((messages) => dispatch(messages.filter(isAccepted)));
    },
    close() {
      life.end();
      while (role === 'host' && spent.length) {
        // What stays behind expires by itself, so a backend that is gone is no failure here.
        backend.commit(spent.splice(0, MOST_WRITES).map(write.delete)).catch(() => {});
      }
    },
  };
}
