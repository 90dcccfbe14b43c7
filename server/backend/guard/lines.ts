// Who is connected, and what they use. A line is what one household or one machine can have, and its guests are the
// accounts that share it.
import { HOUR_MS } from '../../../src/game/core/time-units';
import { STORED_FOR_GOOD } from '../limits';
import { lately, type Payer } from './payers';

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

/** What part of the process's time somebody has had of late. */
class Use {
  private booked = 0;
  private bookedAt = 0;

  spend(ms: number): void {
    this.booked = this.share + ms / LATELY_MS;
    this.bookedAt = lately();
  }

  get share(): number {
    return this.booked * Math.exp((this.bookedAt - lately()) / LATELY_MS);
  }
}

export class Guest implements Payer {
  /** Let go a moment ago, it stays out for a while. */
  outUntil = 0;
  private readonly use = new Use();

  constructor(readonly line: Line) {}

  pay(ms: number): void {
    this.use.spend(ms);
    this.line.pay(ms);
  }

  get share(): number {
    return this.use.share;
  }

  get isOut(): boolean {
    return performance.now() < this.outUntil;
  }
}

export class Line {
  readonly connections = new Set<Connection>();
  /** What it has added to the store for good, and has not been forgotten yet. */
  storedLength = 0;
  private readonly use = new Use();
  private readonly guests = new Map<string, Guest>();
  private players = 1;

  /** `isOurs` for this machine, from which nobody attacks it. */
  constructor(
    readonly isOurs: boolean,
    private readonly notePayment: (line: Line, ms: number) => void,
  ) {}

  /** Without a name it stands for all who have not said who they are. */
  guest(name = ''): Guest {
    const guest = this.guests.get(name) ?? new Guest(this);
    this.guests.set(name, guest);
    return guest;
  }

  pay(ms: number): void {
    this.use.spend(ms);
    this.notePayment(this, ms);
  }

  get guestCount(): number {
    return this.guests.size;
  }

  get weight(): number {
    return 1 + this.players / PLAYERS_LIKE_A_LINE;
  }

  /** What it uses, measured by its weight. */
  get share(): number {
    return this.use.share / this.weight;
  }

  /**
   * Whoever uses the most, and the accounts that use about as much: they open the door for no newcomer. A neighbour may look
   * busy for a moment, when the process itself was kept waiting.
   */
  greedy(ordinaryShare: number): Guest[] {
    const [most, ...others] = [...this.guests.values()].sort((one, other) => other.share - one.share);
    const least = Math.max(ordinaryShare, most.share / 4);
    return [most, ...others.filter((guest) => guest !== this.guest() && guest.share > least)];
  }

  present(kind: Connection['kind']): Connection[] {
    return [...this.connections].filter((each) => each.kind === kind && !each.isLeaving);
  }

  /** To be called now and again. False when there is nothing left to know of it. */
  tidy(ms: number): boolean {
    this.storedLength = Math.max(0, this.storedLength - (ms * STORED_FOR_GOOD.perHour) / HOUR_MS);
    const present = new Set([...this.connections].map(({ guest }) => guest));
    this.players = Math.max(1, present.size);
    for (const [name, guest] of this.guests) {
      if (guest.share < NEGLIGIBLE_SHARE && !present.has(guest) && !guest.isOut) this.guests.delete(name);
    }
    return this.guests.size > 0 || this.storedLength > 0;
  }
}
