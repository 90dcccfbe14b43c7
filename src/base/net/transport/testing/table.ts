// A host and its guests at one table, joined by the simulated network and moved a frame at a time.
import { setFields, withFields } from '../../../../game/core/records';
import { SPECIES_IDS } from '../../../../game/rules/creatures';
import type { DuelState } from '../../../../game/sim';
import type { MatchPlayer } from '../../../../game/wire/match-request';
import { DuelGuest, DuelHost, type DuelNetStatus, type GuestOptions, type HostOptions } from '..';
import { type Line, simulatedNetwork } from './simulated-network';

interface Clock extends Required<Pick<Line, 'now' | 'after'>> {
  pass(ms: number): Promise<unknown>;
}

/** Sixty a second, in whole milliseconds. */
const FRAME_MS = [17, 17, 16];
const CONNECT_MS = 1000;

export function lineUp(people: number, fighters = people): MatchPlayer[] {
  return Array.from({ length: fighters }, (_, seat) => ({
    sp: SPECIES_IDS[(3 + 7 * seat) % SPECIES_IDS.length],
    lvl: 6,
    stage: 1,
    name: `Player ${seat}`,
    isBot: seat >= people,
  }));
}

export class Table {
  readonly network: ReturnType<typeof simulatedNetwork>;
  readonly host: DuelHost;
  readonly guests: DuelGuest[] = [];
  /** The host's first, then each guest's. */
  readonly statuses: DuelNetStatus[][] = [[]];
  /** Their pages stand still. */
  readonly paused = new Set<DuelHost | DuelGuest>();
  onFrame = () => {};

  private readonly onlySignals: ReturnType<Table['network']['signalPair']>;
  private frames = 0;

  constructor(
    readonly clock: Clock,
    private readonly options: Partial<HostOptions> = {},
    line: Line = {},
  ) {
    this.network = simulatedNetwork(setFields(line, { now: clock.now, after: clock.after }));
    withFields(globalThis, { RTCPeerConnection: this.network.PeerConnection });
    this.onlySignals = this.network.signalPair();
    this.host = new DuelHost({
      params: { seed: 'table' },
      now: clock.now,
      signal: this.onlySignals.host,
      ...options,
      onStatus: (status) => this.statuses[0].push(status),
    });
    this.host.start();
    void this.onlySignals.host.connect();
  }

  get state(): DuelState {
    if (!this.host.state) throw new Error('no match has started');
    return this.host.state;
  }

  /** The next seat, unless `open` lets the guest in otherwise. */
  async seat(
    options: Partial<GuestOptions> = {},
    open?: (signal: GuestOptions['signal']) => void,
  ): Promise<DuelGuest> {
    const isOnlyGuest = !this.options.maxGuests && !open;
    const signals = isOnlyGuest ? this.onlySignals : this.network.signalPair();
    const statuses: DuelNetStatus[] = [];
    const guest = new DuelGuest({
      localCreature: lineUp(1)[0],
      now: this.clock.now,
      signal: signals.guest,
      ...options,
      onStatus: (status) => statuses.push(status),
    });
    this.statuses.push(statuses);
    this.guests.push(guest);
    if (open) open(signals.host);
    else this.host.addGuestSlot(this.guests.length, signals.host);
    guest.start();
    await signals.guest.connect();
    await this.play(CONNECT_MS);
    return guest;
  }

  /** Seats that many, and starts a match in which only bots can fall. */
  async begin(guests: number, fighters = guests + 1): Promise<void> {
    while (this.guests.length < guests) await this.seat();
    this.host.hostStart(lineUp(guests + 1, fighters));
    for (const fighter of this.state.fighters.slice(0, guests + 1)) setFields(fighter, { hp: 1e8, max: 1e8 });
    await this.play(CONNECT_MS);
  }

  async play(ms: number): Promise<void> {
    for (const until = this.clock.now() + ms; this.clock.now() < until; ) {
      await this.clock.pass(FRAME_MS[this.frames++ % FRAME_MS.length]);
      this.onFrame();
      for (const net of [this.host, ...this.guests]) if (!this.paused.has(net)) net.tick();
    }
  }

  close(): void {
    for (const net of [this.host, ...this.guests]) net.close();
  }

  /** The host's end of the connection that was opened as that one, counted from 1. */
  line(guest: number) {
    return this.network.connections.filter(({ isOfferer }) => isOfferer)[guest - 1];
  }
}

/** A clock that moves only the network. The transport's own timers stay on the real one. */
export function networkClock(): Clock {
  let now = 0;
  const due: { at: number; work(): void }[] = [];
  return {
    now: () => now,
    after(ms, work) {
      const at = now + ms;
      due.splice(due.findLastIndex((other) => other.at <= at) + 1, 0, { at, work });
    },
    async pass(ms) {
      const until = now + ms;
      for (let next = due[0]; next && next.at <= until; next = due[0]) {
        now = next.at;
        due.shift()?.work();
      }
      now = until;
      await null;
    },
  };
}
