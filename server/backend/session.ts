// One socket, from its hello to its end. Its requests are worked off in the order in which they came, and no faster than
// it, its account and its address may: what waits is kept as text, and soon no more is read.
import * as v from 'valibot';
import { report } from '../../src/game/core/report';
import {
  BackendError,
  NO_REQUEST,
  type ServerFrame,
  WIRE_VERSION,
} from '../../src/game/wire/backend/protocol';
import { admit, type Caller, isSignedIn } from './accounts';
import { Backlog } from './backlog';
import { boundGuesses } from './code-guesses';
import { commit } from './commit';
import { type CheckedRequest, checked, HELLO, NUMBERED, PING, parsedOrNothing, REQUEST } from './frames';
import { runFunction } from './functions';
import type { Services } from './functions/context';
import { COSTS, SOCKET_LIMITS, USAGE_LIMITS } from './limits';
import { iceServersFor } from './peers/ice-servers';
import { pathOf } from './store/kinds';
import { documentTarget, queryTarget, type Target } from './targets';
import type { Topics } from './topics';
import { Usage, type Usages } from './usage';
import type { Ticket, Watches } from './watches';

/** The other end, whatever carries its frames. */
export interface Peer {
  /** Null for this machine. */
  address: string | null;
  /** Where this peer reaches the server's own STUN answer. */
  stunUrl?: string;
  send(text: string): void;
  close(): void;
  /** Whether more may come in. */
  listen?(isListening: boolean): void;
  /** Nothing while it reads what it is sent. */
  untilRead?(): Promise<void> | undefined;
}

interface SessionServices extends Services {
  topics: Topics;
  watches: Watches;
  accounts: Usages;
  addresses: Usages;
}

interface OwnWatch {
  target: Target;
  /** Of its whole result. */
  length: number;
  ticket: Ticket;
}

const SHORT_FRAME = 100;
/** As the game writes them. */
const CHANGES_SOMETHING = /"type":"(commit|call)"/;

export class Session {
  private caller: Caller | undefined;
  private hasSaidHello = false;
  private isOver = false;
  private readonly backlog = new Backlog(
    (frame) => this.workOff(frame),
    (error) => {
      if (!this.isOver && !(error instanceof BackendError)) report('backend.session', error);
      void this.end();
    },
  );
  private deadline = setTimeout(() => this.end(), SOCKET_LIMITS.helloWithinMs).unref();
  private stopFollowingToken: (() => void) | undefined;
  private readonly watches = new Map<number, OwnWatch>();
  private readonly usage = new Usage(USAGE_LIMITS.socket);
  /** Called at its end: whatever it is waiting for, it waits no longer. */
  private readonly exits = new Set<() => void>();
  private lastCost = 0;
  private readingTurn = Promise.resolve();
  private readingsInLine = 0;
  private pingAgainAt = 0;
  private partialLength = 0;
  private watchedLength = 0;
  private readAgainAt = 0;
  private isPaused = false;

  constructor(
    private readonly services: SessionServices,
    private readonly peer: Peer,
  ) {}

  /** What the server keeps in memory for this socket, roughly in bytes. */
  get keptLength(): number {
    const watched = [...this.watches.values()].reduce((sum, { ticket }) => sum + ticket.keptLength(), 0);
    return this.partialLength + this.backlog.length + watched;
  }

  /** Whatever comes in, before it makes a whole frame. */
  receiveBytes(count: number): void {
    this.partialLength += count;
    if (!this.caller && this.partialLength > SOCKET_LIMITS.helloBytes) void this.end();
    else void this.pauseReading(this.use('bytes', count));
  }

  /** What cannot even be answered ends the socket. */
  receive(text: string): void {
    this.partialLength = 0;
    if (this.isOver) return;
    if (this.hasSaidHello) this.takeFrame(text);
    else {
      const frame = text.length <= SOCKET_LIMITS.helloBytes ? parsedOrNothing(text) : undefined;
      this.hasSaidHello = v.is(HELLO, frame);
      if (v.is(HELLO, frame)) this.backlog.add(() => this.greet(frame));
      else void this.end();
    }
  }

  /** A ping of the socket itself. False when there have been too many to answer. */
  takePing(): boolean {
    const aheadMs = this.use('requests', COSTS.socketPing);
    void this.pauseReading(aheadMs);
    return aheadMs === 0;
  }

  /** A page sends its last commits as it closes. They are still made, and then nothing is left of it. */
  end(): Promise<void> {
    if (!this.isOver) {
      this.isOver = true;
      clearTimeout(this.deadline);
      this.stopFollowingToken?.();
      for (const n of [...this.watches.keys()]) this.unwatch(n);
      this.backlog.cut(SOCKET_LIMITS.lastRequests, (frame) => CHANGES_SOMETHING.test(frame));
      for (const exit of this.exits) exit();
      this.peer.close();
    }
    return this.backlog.done;
  }

  private async greet({ version, token, formerTokens = [] }: v.InferOutput<typeof HELLO>): Promise<void> {
    const { store, topics, settings, providers } = this.services;
    if (version !== WIRE_VERSION) {
      this.send({ type: 'outdated' });
      return void this.end();
    }
    const { playersPerAddress } = settings;
    const admission = admit(store, [token ?? [], formerTokens].flat(), this.peer.address, playersPerAddress);
    const { caller, linked, tokenToUse } = await admission.catch((error) => {
      // So that the page can tell its player.
      if (error instanceof BackendError) this.fail(NO_REQUEST, error);
      throw error;
    });
    if (this.isOver) return;
    this.caller = caller;
    clearTimeout(this.deadline);
    this.deadline = setTimeout(
      () => this.backlog.add(async () => void this.end()),
      SOCKET_LIMITS.lifeMs,
    ).unref();
    const checkToken = () =>
      this.backlog.add(async () => {
        if (!this.isOver && !(await isSignedIn(store.reader(), caller))) void this.end();
      });
    this.stopFollowingToken = topics.listen([pathOf(caller.token)], checkToken);
    // It may have been revoked in the moment before anybody listened.
    checkToken();
    const { uid } = caller;
    const now = store.now();
    const iceServers = iceServersFor(settings, { uid, now, ownStunUrl: this.peer.stunUrl });
    this.send({
      type: 'welcome',
      uid,
      token: tokenToUse,
      now,
      iceServers,
      linked,
      offered: providers.offered,
    });
  }

  private takeFrame(text: string): void {
    // Out of turn, so that neither a slow request nor a busy neighbour looks like a dead socket.
    const ping = text.length < SHORT_FRAME ? parsedOrNothing(text) : undefined;
    if (v.is(PING, ping) && (this.use('requests', 0) === 0 || performance.now() > this.pingAgainAt)) {
      this.pingAgainAt = performance.now() + SOCKET_LIMITS.freePingEveryMs;
      this.use('requests', COSTS.request);
      this.answerPing(ping);
    } else {
      this.backlog.add(text);
      void this.pauseReading();
    }
  }

  private async workOff(text: string): Promise<void> {
    if (this.lastCost > SOCKET_LIMITS.lastCost) return;
    await this.afford(COSTS.request + text.length * COSTS.perByte);
    if (!this.isOver) await this.peer.untilRead?.();
    const frame = parsedOrNothing(text);
    if (!this.caller || !v.is(NUMBERED, frame)) return void this.end();
    if (v.is(PING, frame)) return this.answerPing(frame);
    const { n } = frame;
    try {
      const request = checked(REQUEST, frame, 'request');
      // Whoever has left still wants the last commits made, but hears no answers.
      if (this.isOver && request.type !== 'commit' && request.type !== 'call') return;
      await this.afford(costBeyondOthers(request));
      await this.answer(this.caller, n, request);
    } catch (error) {
      this.fail(n, error);
    }
  }

  private answerPing({ n }: v.InferOutput<typeof PING>): void {
    this.send({ type: 'reply', n, result: this.services.store.now() });
  }

  private async answer(caller: Caller, n: number, request: CheckedRequest): Promise<void> {
    if (request.type === 'unwatch') return this.unwatch(n);
    const bounded = <Answer>(answer: () => Promise<Answer>) =>
      boundGuesses(this.services.store, caller.uid, request, answer);
    if (request.type !== 'watch') {
      const result = await bounded(() => this.resultOf(caller, request));
      return this.send({ type: 'reply', n, result });
    }
    const { target } = request;
    await bounded(async () =>
      this.watch(caller, n, 'kind' in target ? documentTarget(target) : queryTarget(target)),
    );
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
    const boards = [...this.watches.values()].filter((watch) => watch.target.isBoard).length;
    const hasTooMany =
      this.watches.size >= SOCKET_LIMITS.watches || (target.isBoard && boards >= SOCKET_LIMITS.boardWatches);
    if (hasTooMany) throw new BackendError('too-many', 'watches');
    const refuse = (error: BackendError) => {
      this.unwatch(n);
      this.fail(n, error);
    };
    const ticket = this.services.watches.add(target, {
      uid,
      aheadMs: () => this.use('requests', 0) + this.readingsInLine,
      pay: (cost) => this.use('requests', cost),
      payInTurn: (cost) => this.payInTurn(cost),
      deliver: (news, length) => {
        if (!this.noteLength(n, length)) return refuse(new BackendError('too-many', 'watched bytes'));
        this.sendText(`{"type":"delivery","n":${n},${news.slice(1)}`);
      },
      refuse: () => refuse(new BackendError('permission-denied', target.name)),
    });
    this.watches.set(n, { target, length: 0, ticket });
  }

  /** False when its watches now hold too much. */
  private noteLength(n: number, length: number): boolean {
    const watch = this.watches.get(n);
    if (!watch) return true;
    this.watchedLength += length - watch.length;
    watch.length = length;
    return this.watchedLength <= SOCKET_LIMITS.watchedBytes;
  }

  private unwatch(n: number): void {
    const watch = this.watches.get(n);
    if (!watch) return;
    this.watches.delete(n);
    this.watchedLength -= watch.length;
    watch.ticket.end();
  }

  /** All sockets of an account are one to the others in line. What it watches is another: news may wait, a tap may not. */
  private get key(): string {
    return this.caller?.uid ?? 'newcomers';
  }

  private usages(): Usage[] {
    const { accounts, addresses } = this.services;
    const usages = [this.usage];
    if (this.caller) usages.push(accounts.of(this.caller.uid));
    if (this.peer.address) usages.push(addresses.of(this.peer.address));
    return usages;
  }

  /** Tells how many milliseconds that is ahead of its time. */
  private use(what: keyof Usage, amount: number): number {
    return Math.max(...this.usages().map((usage) => usage[what].take(amount, this.key)));
  }

  /** Waits for its own turn, then for its account's, then for its address's: so it is never in a neighbour's way twice. */
  private async afford(cost: number, key = this.key): Promise<void> {
    if (!cost) return;
    for (const { requests } of this.usages()) {
      if (this.isOver) requests.take(cost);
      else await requests.takeInTurn(cost, { key, exits: this.exits });
    }
    if (this.isOver) this.lastCost += cost;
  }

  /** One of its watches at a time, however many have news. */
  private payInTurn(cost: number): Promise<void> {
    this.readingsInLine++;
    this.readingTurn = this.readingTurn
      .then(() => (this.isOver ? undefined : this.afford(cost, `${this.key} watches`)))
      .finally(() => this.readingsInLine--);
    return this.readingTurn;
  }

  /** Until it is no longer ahead of its time, and what has come in is worked off. */
  private async pauseReading(aheadMs = 0): Promise<void> {
    if (aheadMs) this.readAgainAt = performance.now() + aheadMs;
    if (this.isPaused || !this.mustPause()) return;
    this.isPaused = true;
    this.peer.listen?.(false);
    while (this.mustPause()) {
      const restMs = this.readAgainAt - performance.now();
      await (restMs > 0 ? this.rest(restMs) : this.backlog.done);
    }
    this.isPaused = false;
    this.peer.listen?.(true);
  }

  private mustPause(): boolean {
    const isBusy = this.backlog.length > SOCKET_LIMITS.waitingBytes;
    return !this.isOver && (isBusy || this.readAgainAt > performance.now());
  }

  private rest(ms: number): Promise<void> {
    return new Promise((resolve) => {
      const wake = () => {
        clearTimeout(timer);
        this.exits.delete(wake);
        resolve();
      };
      const timer = setTimeout(wake, ms).unref();
      this.exits.add(wake);
    });
  }

  private fail(n: number, error: unknown): void {
    if (!this.isOver && !(error instanceof BackendError)) report('backend.request', error);
    const { code, detail } = error instanceof BackendError ? error : new BackendError('unavailable');
    this.send({ type: 'error', n, code, detail });
  }

  private send(frame: ServerFrame): void {
    this.sendText(JSON.stringify(frame));
  }

  private sendText(text: string): void {
    if (this.isOver) return;
    this.use('requests', COSTS.delivery + text.length * COSTS.perByte);
    this.peer.send(text);
  }
}

function costBeyondOthers(request: CheckedRequest): number {
  if (request.type === 'count') return COSTS.count;
  if (request.type === 'call') return COSTS.call;
  return request.type === 'commit' ? (request.writes.length + request.expect.length) * COSTS.perDocument : 0;
}
