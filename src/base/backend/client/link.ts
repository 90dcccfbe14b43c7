// Keeps one signed-in socket open: connects, says hello, notices a socket that has gone mute, and connects again.
import { attempt } from '../../../game/core/report';
import {
  type ClientFrame,
  NO_REQUEST,
  type ServerFrame,
  type Welcome,
  WIRE_VERSION,
} from '../../../game/wire/backend/protocol';
import { type End, Lifetime } from '../../platform/lifetime';
import type { BackendStatus } from '../port';
import { deadline } from './deadline';
import { Keyring, type TokenStorage } from './keyring';

export interface Socket {
  send(text: string): void;
  close(): void;
  /** Bytes that were sent and have not left the device yet. */
  readonly bufferedAmount: number;
}

export interface SocketEvents {
  opened(): void;
  received(text: string): void;
  closed(): void;
}

export interface LinkOptions {
  openSocket(events: SocketEvents): Socket;
  tokens: TokenStorage;
}

interface LinkEvents {
  welcomed(welcome: Welcome): void;
  received(frame: Extract<ServerFrame, { n: number }>): void;
  lost(): void;
}

const RETRY_MS = { first: 500, longest: 15_000 };
const PATIENCE_MS = { hello: 10_000, routine: 10_000, afterWaking: 2000 };
const PING_EVERY_MS = 20_000;
/** A ping queues behind whatever is still being uploaded, also on a very poor connection. */
const SLOWEST_BYTES_PER_MS = 20;
/** A slower round trip says too little about the server's clock. */
const LONGEST_USEFUL_TRIP_MS = 2000;

export class Link {
  status: BackendStatus = 'connecting';
  private clockOffset: number | undefined;
  private socket: Socket | undefined;
  /** Of the present socket, or of the pause before the next one. */
  private life = new Lifetime('backend');
  private readonly deadlines = new Set<End>();
  private askedAt = 0;
  private failures = 0;
  private isClosed = false;
  private readonly keyring: Keyring;

  constructor(
    private readonly options: LinkOptions,
    private readonly events: LinkEvents,
  ) {
    this.keyring = new Keyring(options.tokens);
  }

  serverNow(): number {
    return Date.now() + (this.clockOffset ?? 0);
  }

  send(frame: ClientFrame): void {
    this.socket?.send(JSON.stringify(frame));
  }

  /** Drops the present socket, if there is one, and opens another at once. */
  connect(): void {
    this.drop();
    if (this.isClosed) return;
    const { life } = this;
    const whileCurrent =
      <Values extends unknown[]>(work: (...values: Values) => void) =>
      (...values: Values) =>
        void (life.ended || attempt('backend.socket', () => work(...values)));
    this.expectAnswer(PATIENCE_MS.hello, () => this.retryLater());
    this.socket = attempt('backend.open', () =>
      this.options.openSocket({
        opened: whileCurrent(() => this.ask(this.hello())),
        received: whileCurrent((text) => this.receive(JSON.parse(text))),
        closed: whileCurrent(() => this.retryLater()),
      }),
    );
  }

  /** The player or the network is back: the socket may have died meanwhile without a word. */
  wake(): void {
    if (this.status === 'outdated') return;
    this.failures = 0;
    if (this.socket) this.probe(PATIENCE_MS.afterWaking);
    else this.connect();
  }

  /** Its account has been left for good. The next one is a new one. */
  forgetAccount(): void {
    this.keyring.forget();
  }

  close(): void {
    this.isClosed = true;
    this.drop();
  }

  private hello(): ClientFrame {
    const [token = null, ...formerTokens] = this.keyring.show();
    return { type: 'hello', version: WIRE_VERSION, token, formerTokens };
  }

  private receive(frame: ServerFrame): void {
    for (const callOff of this.deadlines) callOff();
    this.deadlines.clear();
    if (frame.type === 'welcome') this.takeWelcome(frame);
    else if (frame.type === 'outdated') this.drop('outdated');
    else if (frame.n !== NO_REQUEST) this.events.received(frame);
    else if (frame.type === 'reply') this.setClock(Number(frame.result));
    else if (frame.type === 'error' && frame.code === 'too-many') this.retryLater('crowded');
  }

  private takeWelcome(welcome: Welcome): void {
    if (welcome.token && !this.keyring.use(welcome.token)) {
      this.connect();
      return;
    }
    this.setClock(welcome.now);
    this.status = 'online';
    this.life.every(PING_EVERY_MS, () => this.probe(PATIENCE_MS.routine));
    // Only a socket that lasts counts as a success: one that is closed at once must not be retried ever faster.
    this.life.after(RETRY_MS.longest, () => {
      this.failures = 0;
    });
    this.events.welcomed(welcome);
  }

  private probe(patienceMs: number): void {
    const uploadMs = (this.socket?.bufferedAmount ?? 0) / SLOWEST_BYTES_PER_MS;
    this.expectAnswer(patienceMs + uploadMs, () => this.connect());
    if (this.status === 'online') this.ask({ type: 'ping', n: NO_REQUEST });
  }

  private expectAnswer(withinMs: number, otherwise: () => void): void {
    this.deadlines.add(this.life.add(deadline(withinMs, otherwise)));
  }

  private ask(frame: ClientFrame): void {
    this.askedAt = Date.now();
    this.send(frame);
  }

  private setClock(serverTime: number): void {
    const now = Date.now();
    const tripMs = now - this.askedAt;
    if (this.clockOffset !== undefined && tripMs > LONGEST_USEFUL_TRIP_MS) return;
    this.clockOffset = Math.round(serverTime + tripMs / 2 - now);
  }

  /** With jitter, so that a restarted server is not met by all its players in the same moment. */
  private retryLater(status?: BackendStatus): void {
    this.drop(status);
    const longest = Math.min(RETRY_MS.longest, RETRY_MS.first * 2 ** (this.failures + 1));
    this.failures++;
    this.life.after((longest * (1 + Math.random())) / 2, () => this.connect());
  }

  private drop(status: BackendStatus = 'connecting'): void {
    this.life.end();
    this.life = new Lifetime('backend');
    this.deadlines.clear();
    this.socket?.close();
    this.socket = undefined;
    if (status === this.status) return;
    this.status = status;
    this.events.lost();
  }
}
