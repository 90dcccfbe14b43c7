// Who is connected, and what they use. A line is what one household or one machine can have, and its guests are the
// accounts that share it.
import { HOUR_MS } from '../../../src/game/core/time-units';
import { STORED_FOR_GOOD } from '../limits';
import type { Payer } from './payers';

export interface Connection {
  /** A player's socket, one that may become one or only loads the game, or a web request in hand. */
  kind: 'player' | 'stranger' | 'request';
  /** Whose it is, as far as is known. */
  guest: Guest;
  lastAskedAt: number;
  /** It has been let go, and may still be busy with that. */
  isLeaving?: boolean;
  /** What the process keeps for it, roughly in bytes. */
  keptLength(): number;
  close(): void;
}

/** What counts as "of late". */
const LATELY_MS = 2000;
/** A school may use more than a household. Yet accounts are soon made, so that many count for one more line. */
const PLAYERS_LIKE_A_LINE = 10;
const NEGLIGIBLE_SHARE = 0.0001;

/** What is left of a share of late after so much time. */
const fade = (ms: number) => Math.exp(-ms / LATELY_MS);

/** An account, or all of a line who have not said who they are. */
export class Guest implements Payer {
  /** What part of the process's time it has had of late. */
  share = 0;
  /** Let go a moment ago, it stays out for a while. */
  outUntil = 0;
  private news: Guest | undefined;

  constructor(readonly line: Line) {}

  /** Waits and pays for what its watches are told: news may wait where a tap may not. */
  get forNews(): Guest {
    this.news ??= new Guest(this.line);
    return this.news;
  }

  /** With its news. */
  get wholeShare(): number {
    return this.share + (this.news?.share ?? 0);
  }

  age(ms: number): void {
    this.share *= fade(ms);
    this.news?.age(ms);
  }

  pay(ms: number): void {
    this.share += ms / LATELY_MS;
    this.line.network.pay(ms);
  }

  get isOut(): boolean {
    return performance.now() < this.outUntil;
  }
}

/** All lines that one customer of a provider may have. What they use of the process's time is counted together. */
export class Network {
  readonly lines = new Set<Line>();
  share = 0;
  standsOut = false;
  /** What it has used since the last look, and what it has gone on to use while it should have waited. */
  freshMs = 0;
  unbiddenMs = 0;
  playerCount = 1;

  pay(ms: number): void {
    this.freshMs += ms / this.households;
    this.share += ms / LATELY_MS;
  }

  get households(): number {
    return 1 + this.playerCount / PLAYERS_LIKE_A_LINE;
  }

  /** For each household that it may stand for. */
  get householdShare(): number {
    return this.share / this.households;
  }

  get isPresent(): boolean {
    return [...this.lines].some((line) => line.connections.size > 0);
  }

  /** To be called after each look. */
  age(ms: number): void {
    this.freshMs = 0;
    this.share *= fade(ms);
  }

  /** No more than one address may have: a customer has addresses in plenty. */
  countPlayers(most: number): void {
    let count = 0;
    for (const line of this.lines) count += line.playerCount;
    this.playerCount = Math.min(count, most);
  }
}

export class Line {
  readonly connections = new Set<Connection>();
  readonly guests = new Map<string, Guest>();
  playerCount = 0;
  /** What it has added to the store for good, and has not been forgotten yet. */
  storedLength = 0;

  /** `isOurs` for this machine, from which nobody attacks it. */
  constructor(
    readonly isOurs: boolean,
    readonly network: Network,
  ) {
    network.lines.add(this);
  }

  /** Without a name it stands for all who have not said who they are. */
  guest(name = ''): Guest {
    const guest = this.guests.get(name) ?? new Guest(this);
    this.guests.set(name, guest);
    return guest;
  }

  present(kind: Connection['kind']): Connection[] {
    return [...this.connections].filter((each) => each.kind === kind && !each.isLeaving);
  }

  /** To be called at each look. False when there is nothing left to know of it. */
  age(ms: number, mostPlayers: number): boolean {
    this.storedLength = Math.max(0, this.storedLength - (ms * STORED_FOR_GOOD.perHour) / HOUR_MS);
    const present = new Set([...this.connections].map(({ guest }) => guest));
    // Whoever has yet to say who they are may be a player each: a school must not wait for its own to come back.
    this.playerCount = Math.min(present.size + this.present('stranger').length, mostPlayers);
    for (const [name, guest] of this.guests) {
      guest.age(ms);
      if (guest.wholeShare < NEGLIGIBLE_SHARE && !present.has(guest) && !guest.isOut)
        this.guests.delete(name);
    }
    return this.guests.size > 0 || this.storedLength > 0;
  }
}
