// One socket, from its hello to its end. Its requests are worked off in the order in which they came.
import * as v from 'valibot';
import { report } from '../../src/game/core/report';
import { BackendError, type ServerFrame, WIRE_VERSION } from '../../src/game/wire/backend/protocol';
import { admit, type Caller, isSignedIn } from './accounts';
import { Allowance } from './allowance';
import { commit } from './commit';
import { type CheckedRequest, checked, HELLO, NUMBERED, parsedOrNothing, REQUEST } from './frames';
import { runFunction } from './functions';
import type { Services } from './functions/context';
import { MINUTE, SECOND, SOCKET_LIMITS } from './limits';
import { iceServersFor } from './peers/ice-servers';
import { pathOf } from './store/kinds';
import { documentTarget, queryTarget, type Target } from './targets';
import type { Topics } from './topics';
import type { Watches } from './watches';

/** The other end, whatever carries its frames. */
export interface Peer {
  /** Null for this machine. */
  address: string | null;
  /** Where this peer reaches the server's own STUN answer. */
  stunUrl?: string;
  send(text: string): void;
  close(): void;
}

interface SessionServices extends Services {
  topics: Topics;
  watches: Watches;
}

export class Session {
  private caller: Caller | undefined;
  private hasSaidHello = false;
  private isOver = false;
  private queue = Promise.resolve();
  private deadline = setTimeout(() => this.end(), SOCKET_LIMITS.helloWithinMs).unref();
  private stopFollowingToken: (() => void) | undefined;
  private readonly watchEnds = new Map<number, () => void>();
  private readonly requests = new Allowance(
    SOCKET_LIMITS.requestBurst,
    SOCKET_LIMITS.requestsPerSecond / SECOND,
  );
  private readonly bytes = new Allowance(SOCKET_LIMITS.bytesPerMinute, SOCKET_LIMITS.bytesPerMinute / MINUTE);

  constructor(
    private readonly services: SessionServices,
    private readonly peer: Peer,
  ) {}

  /** What cannot even be answered ends the socket. */
  receive(text: string): void {
    if (this.isOver) return;
    const frame = this.bytes.take(Buffer.byteLength(text)) ? parsedOrNothing(text) : undefined;
    if (!this.hasSaidHello && v.is(HELLO, frame)) {
      this.hasSaidHello = true;
      this.inTurn(() => this.greet(frame));
    } else if (this.caller && v.is(NUMBERED, frame)) this.takeRequest(this.caller, frame);
    else this.end();
  }

  /** Commits that have come in are still made: a page sends its last ones as it closes. */
  end(): void {
    if (this.isOver) return;
    this.isOver = true;
    clearTimeout(this.deadline);
    this.stopFollowingToken?.();
    for (const endWatch of this.watchEnds.values()) endWatch();
    this.peer.close();
  }

  private async greet({ version, token }: v.InferOutput<typeof HELLO>): Promise<void> {
    const { store, topics, settings, providers } = this.services;
    if (version !== WIRE_VERSION) {
      this.send({ type: 'outdated' });
      return this.end();
    }
    const { caller, linked, newToken } = await admit(store, token ?? null, this.peer.address);
    if (this.isOver) return;
    this.caller = caller;
    clearTimeout(this.deadline);
    this.deadline = setTimeout(() => this.inTurn(async () => this.end()), SOCKET_LIMITS.lifeMs).unref();
    const checkToken = () =>
      this.inTurn(async () => {
        if (!this.isOver && !(await isSignedIn(store.reader(), caller))) this.end();
      });
    this.stopFollowingToken = topics.listen([pathOf(caller.token)], checkToken);
    // It may have been revoked in the moment before anybody listened.
    if (!newToken) checkToken();
    const { uid } = caller;
    const now = store.now();
    const iceServers = iceServersFor(settings, { uid, now, ownStunUrl: this.peer.stunUrl });
    this.send({ type: 'welcome', uid, token: newToken, now, iceServers, linked, offered: providers.offered });
  }

  private takeRequest(caller: Caller, frame: v.InferOutput<typeof NUMBERED>): void {
    const { type, n } = frame;
    const isFree = type === 'ping' || (type === 'unwatch' && this.watchEnds.has(n));
    if (!isFree && !this.requests.take(1)) this.fail(n, new BackendError('too-many', 'requests'));
    // Out of turn, so that a slow request does not look like a dead socket.
    else if (type === 'ping') this.send({ type: 'reply', n, result: this.services.store.now() });
    else {
      const work = async () => this.answer(caller, n, checked(REQUEST, frame, 'request'));
      this.inTurn(() => work().catch((error) => this.fail(n, error)));
    }
  }

  private async answer(caller: Caller, n: number, request: CheckedRequest): Promise<void> {
    if (request.type === 'unwatch') return this.unwatch(n);
    if (request.type !== 'watch')
      return this.send({ type: 'reply', n, result: await this.resultOf(caller, request) });
    const { target } = request;
    this.watch(caller, n, 'kind' in target ? documentTarget(target) : queryTarget(target));
  }

  private async resultOf(
    caller: Caller,
    request: Exclude<CheckedRequest, { type: 'watch' | 'unwatch' }>,
  ): Promise<unknown> {
    const { store } = this.services;
    if (request.type === 'commit') return commit(store, caller, request.writes, request.expect);
    if (request.type === 'call')
      return runFunction({ ...this.services, caller }, request.name, request.request);
    const reader = store.reader();
    const allowed = async <Asked extends Target>(target: Asked) => {
      if (await target.mayRead(caller.uid, reader)) return target;
      throw new BackendError('permission-denied', target.name);
    };
    if (request.type === 'read') {
      const [row] = await (await allowed(documentTarget(request.ref))).rows(reader);
      return row ? { fields: JSON.parse(row.body), version: row.version } : null;
    }
    const query = await allowed(queryTarget(request.query));
    if (request.type === 'count') return query.count(reader);
    return (await query.rows(reader)).map(({ id, body }) => ({ id, fields: JSON.parse(body) }));
  }

  private watch({ uid }: Caller, n: number, target: Target): void {
    this.unwatch(n);
    if (this.isOver) return;
    if (this.watchEnds.size >= SOCKET_LIMITS.watches) throw new BackendError('too-many', 'watches');
    const end = this.services.watches.add(target, {
      uid,
      deliver: (news) => this.peer.send(`{"type":"delivery","n":${n},${news.slice(1)}`),
      refuse: () => {
        this.unwatch(n);
        this.fail(n, new BackendError('permission-denied', target.name));
      },
    });
    this.watchEnds.set(n, end);
  }

  private unwatch(n: number): void {
    this.watchEnds.get(n)?.();
    this.watchEnds.delete(n);
  }

  private inTurn(work: () => Promise<void>): void {
    this.queue = this.queue.then(work).catch((error) => {
      if (!this.isOver && !(error instanceof BackendError)) report('backend.session', error);
      this.end();
    });
  }

  private fail(n: number, error: unknown): void {
    if (!this.isOver && !(error instanceof BackendError)) report('backend.request', error);
    const { code, detail } = error instanceof BackendError ? error : new BackendError('unavailable');
    this.send({ type: 'error', n, code, detail });
  }

  private send(frame: ServerFrame): void {
    if (!this.isOver) this.peer.send(JSON.stringify(frame));
  }
}
