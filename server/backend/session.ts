// One socket, from its hello to its end. Its requests are worked off in the order in which they came, each when the guard has
// time for it: what waits is kept as text, and soon no more is read.
import * as v from 'valibot';
import { report } from '../../src/game/core/report';
import {
  BackendError,
  NO_REQUEST,
  type ServerFrame,
  WIRE_VERSION,
} from '../../src/game/wire/backend/protocol';
import { type Admission, admit, type Caller, hashOf, isSignedIn } from './accounts';
import { Backlog, type Backlogs } from './backlog';
import { boundGuesses } from './code-guesses';
import { commit } from './commit';
import { type CheckedRequest, checked, HELLO, NUMBERED, PING, parsedOrNothing, REQUEST } from './frames';
import { runFunction } from './functions';
import type { Services } from './functions/context';
import type { Guard } from './guard';
import type { Connection, Line } from './guard/lines';
import { workFor, workOnFor } from './guard/payers';
import { SOCKET_LIMITS } from './limits';
import { iceServersFor } from './peers/ice-servers';
import { pathOf } from './store/kinds';
import { documentTarget, queryTarget, type Target } from './targets';
import type { Topics } from './topics';
import type { Ticket, Watches } from './watches';

/** The other end, whatever carries its frames. */
export interface Peer {
  /** Null for this machine. */
  address: string | null;
  /** Where this peer reaches the server's own STUN answer. */
  stunUrl?: string;
  send(text: string): void;
  close(): void;
  /** Without a goodbye. */
  cut?(): void;
  /** What it has yet to send. */
  unsentLength?(): number;
  /** Whether more may come in. */
  listen?(isListening: boolean): void;
  /** Nothing while it reads what it is sent. */
  untilRead?(): Promise<void> | undefined;
}

interface SessionServices extends Services {
  topics: Topics;
  watches: Watches;
  guard: Guard;
  backlogs: Backlogs;
}

/**
 * The target is kept beside its ticket so that watch can count how many boards are open.
 */
interface OwnWatch {
  target: Target;
  ticket: Ticket;
}

/**
 * Longer frames are never tried as pings, so a large request is not parsed on arrival, only when
 * its turn comes.
 */
const SHORT_FRAME = 100;
/** What each takes, whatever it does. */
const SOCKET_LENGTH = 20 * 1024;
/** As the game writes them. */
const CHANGES_SOMETHING = /"type":"(commit|call)"/;

/**
 * A session moves one way: stranger, then greeted with a caller, then over. The greeting and the
 * requests share one backlog, so no request is answered before the greeting has run. Once isOver
 * is set nothing more is sent, though commits and calls still waiting may be carried out.
 */
export class Session {
  private caller: Caller | undefined;
  private hasSaidHello = false;
  private isOver = false;
  private readonly backlog = new Backlog(
    (frame) => this.workOff(frame),
    (error) => {
      // Errors of single requests are caught in workOff and answered there. What arrives here has
      // broken the session itself, and ends it.
      if (!this.isOver && !(error instanceof BackendError)) report('backend.session', error);
      void this.end();
    },
  );
  /**
   * Runs until the greeting succeeds, then greet puts the limit on the socket's whole life in its
   * place. With unref the timer does not keep the process alive.
   */
  private deadline = setTimeout(() => this.end(), SOCKET_LIMITS.helloWithinMs).unref();
  private stopFollowingToken: (() => void) | undefined;
  private readonly watches = new Map<number, OwnWatch>();
  private readonly connection: Connection;
  private partialLength = 0;
  private isPaused = false;

  constructor(
    private readonly services: SessionServices,
    private readonly peer: Peer,
  ) {
    const line = services.guard.line(peer.address);
    this.connection = {
      kind: 'stranger',
      guest: line.guest(),
      lastAskedAt: performance.now(),
      // A function, so that whoever holds the connection gets the size of the moment and not that
      // of the start.
      keptLength: () => this.keptLength,
      close: () => (peer.cut ?? peer.close)(),
    };
    line.connections.add(this.connection);
  }

  /** What the server keeps in memory for this socket, roughly in bytes. */
  get keptLength(): number {
    // For example, 20480 for the socket, 500 of an unfinished frame and 1500 waiting make 22480,
    // before unsent answers and watches are added.
    let sum = SOCKET_LENGTH + this.partialLength + this.backlog.length + (this.peer.unsentLength?.() ?? 0);
    for (const { ticket } of this.watches.values()) sum += ticket.keptLength();
    return sum;
  }

  /** Whatever comes in, before it makes a whole frame. */
  receiveBytes(count: number): void {
    workOnFor(this.connection.guest);
    this.partialLength += count;
    // The caller is unknown until the greeting is through, so the small limit also holds for a
    // frame that follows the hello at once.
    if (!this.caller && this.partialLength > SOCKET_LIMITS.helloBytes) void this.end();
    else void this.pauseReading();
  }

  /** What cannot even be answered ends the socket. */
  receive(text: string): void {
    this.partialLength = 0;
    if (this.isOver) return;
    if (this.hasSaidHello) {
      this.takeFrame(text);
      return;
    }
    // The length is tested before parsing, so an oversized hello costs no parse: it becomes
    // undefined, fails the check and ends the socket.
    const frame = text.length <= SOCKET_LIMITS.helloBytes ? parsedOrNothing(text) : undefined;
    if (!v.is(HELLO, frame)) return void this.end();
    // Set before the greeting has run, so that a frame close behind the hello is queued after it
    // and not taken for a second hello.
    this.hasSaidHello = true;
    this.backlog.add(() => this.greet(frame));
  }

  /** A page sends its last commits as it closes. They are still made, and then nothing is left of it. */
  end(): Promise<void> {
    // May be called repeatedly: the first call shuts everything down, later ones merely wait for
    // the same backlog.
    if (!this.isOver) {
      this.isOver = true;
      clearTimeout(this.deadline);
      this.stopFollowingToken?.();
      for (const n of [...this.watches.keys()]) this.unwatch(n);
      // The pattern sifts raw text without parsing it; workOff looks at the parsed type again
      // before it carries anything out.
      this.backlog.cut(SOCKET_LIMITS.lastRequests, (frame) => CHANGES_SOMETHING.test(frame));
      this.peer.close();
    }
    return this.backlog.done.then(() => {
      // Not before the backlog is done, so that the line still counts this connection while its
      // last requests are worked off.
      this.line.connections.delete(this.connection);
      if (this.caller) this.services.backlogs.remove(pathOf(this.caller.token), this.backlog);
    });
  }

  private async greet({ version, token, formerTokens = [] }: v.InferOutput<typeof HELLO>): Promise<void> {
    const { store, topics, settings, providers } = this.services;
    if (version !== WIRE_VERSION) {
      // Must go out before end, since sendText is silent afterwards.
      this.send({ type: 'outdated' });
      return void this.end();
    }
    const tokens = [token, ...formerTokens].filter((shown) => typeof shown === 'string');
    const { caller, linked, tokenToUse } = await this.enter(tokens).catch((error) => {
      // So that the page can tell its player.
      if (error instanceof BackendError) this.fail(NO_REQUEST, error);
      throw error;
    });
    // The socket may have closed while the tokens were looked up. Going on would set a timer and a
    // listener that end, already through, would not clear.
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
    // Awaited within the greeting's own job, so requests that came in meanwhile are held until
    // this is settled too.
    await this.services.backlogs.add(pathOf(caller.token), this.backlog);
  }

  private async enter(tokens: readonly string[]): Promise<Admission> {
    const { store, guard, settings } = this.services;
    const { connection, line } = this;
    // Before the store is asked, the guest is looked up by the hash of the first token shown, so
    // one who is out is turned away early.
    const known = line.guest(tokens.length > 0 ? hashOf(tokens[0]) : '');
    if (known.isOut) throw new BackendError('unavailable', 'let go');
    if (!guard.makeRoomForPlayer(known)) throw new BackendError('too-many', 'sockets');
    connection.kind = 'player';
    const admission = await admit(store, tokens, this.peer.address, settings.playersPerAddress);
    // The admitted token may not be the first one shown, so the guest is looked up again and isOut
    // tested a second time.
    connection.guest = line.guest(admission.caller.token.ids[0]);
    if (connection.guest.isOut) throw new BackendError('unavailable', 'let go');
    workOnFor(connection.guest);
    return admission;
  }

  private takeFrame(text: string): void {
    // Out of turn, so that neither a slow request nor a busy neighbour looks like a dead socket.
    const ping = text.length < SHORT_FRAME ? parsedOrNothing(text) : undefined;
    if (v.is(PING, ping)) this.answerPing(ping);
    else {
      // Pings do not count as asking, so a page that merely keeps its socket open does not renew
      // this time.
      this.connection.lastAskedAt = performance.now();
      this.backlog.add(text);
      void this.pauseReading();
    }
  }

  private async workOff(text: string): Promise<void> {
    await this.turn();
    // The work has gone on since the hello, perhaps, when nobody knew whose it was.
    workOnFor(this.connection.guest);
    // Keeps answers from piling up for a peer that reads slowly. After the end there is nobody
    // left to wait for.
    if (!this.isOver) await this.peer.untilRead?.();
    const frame = parsedOrNothing(text);
    // Without a number there is no request to address an error to, so the socket ends. A numbered
    // but malformed request gets an error and the session goes on.
    if (!this.caller || !v.is(NUMBERED, frame)) return void this.end();
    const { n } = frame;
    try {
      const request = checked(REQUEST, frame, 'request');
      // Whoever has left still wants the last commits made, but hears no answers.
      if (this.isOver && request.type !== 'commit' && request.type !== 'call') return;
      await this.answer(this.caller, n, request);
    } catch (error) {
      this.fail(n, error);
    }
  }

  private answerPing({ n }: v.InferOutput<typeof PING>): void {
    this.send({ type: 'reply', n, result: this.services.store.now() });
  }

  private async answer(caller: Caller, n: number, request: CheckedRequest): Promise<void> {
    // Here n is the number of the watch to stop, and no reply follows.
    if (request.type === 'unwatch') return this.unwatch(n);
    const bounded = <Answer>(answer: () => Promise<Answer>) =>
      boundGuesses(this.services.store, caller.uid, request, answer);
    if (request.type !== 'watch') {
      const result = await bounded(() => this.resultOf(caller, request));
      return this.send({ type: 'reply', n, result });
    }
    const { target } = request;
    // A watch gets no reply of its own: its deliveries, or a refusal, carry the same n.
    await bounded(async () =>
      this.watch(caller, n, 'kind' in target ? documentTarget(target) : queryTarget(target)),
    );
  }

  private async resultOf(
    caller: Caller,
    request: Exclude<CheckedRequest, { type: 'watch' | 'unwatch' }>,
  ): Promise<unknown> {
    const { store, guard } = this.services;
    if (request.type === 'commit') {
      const { line } = this;
      const mayGrow = guard.mayStoreMore(line);
      line.storedLength += await commit(store, caller, request, mayGrow);
      return;
    }
    if (request.type === 'call')
      return runFunction({ ...this.services, caller }, request.name, request.request);
    const reader = store.reader();
    // Asks the target's rule before any of its rows are fetched, and hands the target back so that
    // the call can be chained.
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
    // A number used again replaces its watch. Because the old one goes first, it does not count
    // against the limits: with all places taken, a replacement still fits.
    this.unwatch(n);
    if (this.isOver) return;
    const boards = [...this.watches.values()].filter((watch) => watch.target.isBoard).length;
    const hasTooMany =
      this.watches.size >= SOCKET_LIMITS.watches || (target.isBoard && boards >= SOCKET_LIMITS.boardWatches);
    if (hasTooMany) throw new BackendError('too-many', 'watches');
    const { forNews } = this.connection.guest;
    const ticket = this.services.watches.add(target, {
      uid,
      guest: forNews,
      deliver: (news) =>
        workFor(forNews, () => this.sendText(`{"type":"delivery","n":${n},${news.slice(1)}`)),
      refuse: () => {
        this.unwatch(n);
        this.fail(n, new BackendError('permission-denied', target.name));
      },
    });
    this.watches.set(n, { target, ticket });
  }

  private unwatch(n: number): void {
    const watch = this.watches.get(n);
    if (!watch) return;
    this.watches.delete(n);
    watch.ticket.end();
  }

  private get line(): Line {
    return this.connection.guest.line;
  }

  private turn(): Promise<void> | undefined {
    return this.services.guard.turn(this.connection.guest);
  }

  /** Until there is time for it, and what has come in is worked off. */
  private async pauseReading(): Promise<void> {
    // Being over ends the wait as well, so the loop below does not go on for a closed socket.
    const isBusy = () => !this.isOver && this.backlog.length > SOCKET_LIMITS.waitingBytes;
    // This is called for each piece that comes in; isPaused keeps a second call from starting
    // another pause and resuming too early.
    if (this.isPaused || !(isBusy() || this.services.guard.mustWait(this.connection.guest))) return;
    this.isPaused = true;
    this.peer.listen?.(false);
    await this.turn();
    while (isBusy()) await this.backlog.done;
    this.isPaused = false;
    this.peer.listen?.(true);
  }

  private fail(n: number, error: unknown): void {
    if (!this.isOver && !(error instanceof BackendError)) report('backend.request', error);
    // An unexpected error reaches the page as a bare "unavailable"; its details go to the report
    // alone.
    const { code, detail } = error instanceof BackendError ? error : new BackendError('unavailable');
    this.send({ type: 'error', n, code, detail });
  }

  private send(frame: ServerFrame): void {
    this.sendText(JSON.stringify(frame));
  }

  private sendText(text: string): void {
    if (this.isOver) return;
    this.peer.send(text);
  }
}
