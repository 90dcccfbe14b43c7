// Keeps the server alive and quick, whatever anybody does to it: whoever keeps its event loop from answering the others is
// made to wait (`turns.ts`), and whoever fills its memory is let go.
import { constants, PerformanceObserver } from 'node:perf_hooks';
import { getHeapStatistics } from 'node:v8';
import { attempt } from '../../../src/game/core/report';
import { MINUTE_MS } from '../../../src/game/core/time-units';
import { networkOf } from '../addresses';
import { CONNECTIONS_PER_PLAYER, STORED_FOR_GOOD, USUAL_PLAYERS_PER_ADDRESS } from '../limits';
import { type Connection, type Guest, Line, Network } from './lines';
import { noteOnceADay } from './notes';
import { followLongRounds } from './payers';
import { Turns } from './turns';

const LOOK_EVERY_MS = 100;
const OUT_FOR_MS = 4000;
/** Of what is in use after a collection, not of what still lies about. */
const FULL_SHARE_OF_HEAP = 0.4;
/** Who has asked for nothing for so long makes place. An open page says every 15 s that its player is there. */
const SILENT_MS = MINUTE_MS;
/** One player may have a few at once. */
const TABS = 5;

const NOTES = {
  crowded: 'An address has more players than PLAYERS_PER_ADDRESS allows: some were turned away.',
  full: 'The memory was filling: those who took most of it were let go.',
  late: 'Somebody kept the server from answering the others, and was let go.',
};

export class Guard {
  private readonly lines = new Map<string | null, Line>();
  private readonly networks = new Map<string, Network>();
  private readonly turns = new Turns();
  private lookedAt = performance.now();
  private readonly looks = setInterval(() => attempt('guard.look', () => this.look()), LOOK_EVERY_MS).unref();
  private readonly stopFollowing = followLongRounds(() => attempt('guard.look', () => this.look()));
  private readonly collections = new PerformanceObserver((list) => {
    if (list.getEntries().some(isWholeCollection)) attempt('guard.memory', () => this.free(excessBytes()));
  });

  constructor(private readonly playersPerAddress: number) {
    this.collections.observe({ entryTypes: ['gc'] });
  }

  /** `address` is null for this machine. */
  line(address: string | null): Line {
    const line = this.lines.get(address) ?? new Line(address === null, this.networkFor(address));
    this.lines.set(address, line);
    return line;
  }

  /** Nothing when this guest may go ahead, and otherwise its turn. */
  turn(guest: Guest): Promise<void> | undefined {
    return this.turns.turn(guest);
  }

  /** Whether whatever this guest asks for must wait now. */
  mustWait(guest: Guest): boolean {
    return this.turns.mustWait(guest);
  }

  /** Whoever has not said who they are has a place for as long as nobody else needs it. */
  makeRoomForStranger(line: Line): void {
    const strangers = line.present('stranger');
    if (line.isOurs || strangers.length < this.playersPerAddress * CONNECTIONS_PER_PLAYER) return;
    letGo(strangers.reduce((one, other) => (other.lastAskedAt < one.lastAskedAt ? other : one)));
  }

  /**
   * There is always room for another player: where a line is full, the account with the most sockets makes place, or one
   * that does nothing. False when all have just one and use it, and for the account that has taken the room itself.
   */
  makeRoomForPlayer(newcomer: Guest): boolean {
    const players = newcomer.line.present('player');
    if (newcomer.line.isOurs || players.length < this.playersPerAddress) return true;
    const counts = new Map<Guest, number>();
    for (const { guest } of players) counts.set(guest, (counts.get(guest) ?? 0) + 1);
    const socketsOf = ({ guest }: Connection) => counts.get(guest) ?? 0;
    const [first] = players.sort(
      (one, other) => socketsOf(other) - socketsOf(one) || one.lastAskedAt - other.lastAskedAt,
    );
    if (first.guest === newcomer && socketsOf(first) > TABS) return false;
    if (socketsOf(first) > 1 || performance.now() - first.lastAskedAt > SILENT_MS) letGo(first);
    else noteOnceADay(NOTES.crowded);
    return Boolean(first.isLeaving);
  }

  mayStoreMore(line: Line): boolean {
    const most = (STORED_FOR_GOOD.atOnce * this.playersPerAddress) / USUAL_PLAYERS_PER_ADDRESS;
    return line.isOurs || line.storedLength < most;
  }

  close(): void {
    clearInterval(this.looks);
    this.stopFollowing();
    this.collections.disconnect();
  }

  private networkFor(address: string | null): Network {
    // Who is never looked at never stands out.
    if (address === null) return new Network();
    const name = networkOf(address);
    const network = this.networks.get(name) ?? new Network();
    this.networks.set(name, network);
    return network;
  }

  private look(): void {
    const ms = performance.now() - this.lookedAt;
    this.lookedAt += ms;
    for (const [address, line] of this.lines) {
      if (line.age(ms, this.playersPerAddress)) continue;
      this.lines.delete(address);
      line.network.lines.delete(line);
    }
    for (const network of this.networks.values()) network.countPlayers(this.playersPerAddress);
    const present = [...this.networks.values()].filter(({ isPresent }) => isPresent);
    for (const network of this.turns.look(present, ms)) this.letGoBusiest(network);
    for (const [name, network] of this.networks) {
      network.age(ms);
      if (!network.lines.size) this.networks.delete(name);
    }
  }

  /** Whoever uses the most there, and the accounts that use about as much: they open the door for no newcomer. */
  private letGoBusiest(network: Network): void {
    noteOnceADay(NOTES.late);
    network.unbiddenMs = 0;
    const guests = [...network.lines].flatMap((line) => [...line.guests.values()]);
    const most = Math.max(...guests.map(({ wholeShare }) => wholeShare));
    for (const guest of guests) {
      const isAccount = guest !== guest.line.guest();
      if (guest.wholeShare === most || (isAccount && guest.wholeShare > most / 4))
        guest.outUntil = performance.now() + OUT_FOR_MS;
    }
    for (const { connections } of network.lines)
      for (const connection of connections) if (connection.guest.isOut) letGo(connection);
  }

  /** Lets those go who take the most of the memory, until so many bytes are free. */
  free(bytes: number): void {
    if (bytes <= 0) return;
    let excess = bytes;
    let [worst, most]: [Line | undefined, number] = [undefined, 0];
    for (const line of this.lines.values()) {
      let kept = 0;
      for (const connection of line.connections) {
        if (connection.isLeaving) excess -= connection.keptLength();
        else kept += connection.keptLength();
      }
      // Not all that the process keeps can be counted, and whoever keeps it busy most likely has the rest.
      const burden = kept / heapLimit() + line.network.householdShare;
      if (!line.isOurs && burden > most) [worst, most] = [line, burden];
    }
    if (!worst || excess <= 0) return;
    noteOnceADay(NOTES.full);
    const present = [...worst.connections].map((connection) => ({
      connection,
      length: connection.keptLength(),
    }));
    for (const { connection, length } of present.sort((one, other) => other.length - one.length)) {
      if (excess <= 0) return;
      excess -= length;
      letGo(connection);
    }
  }
}

/** What is in use beyond the bound, just after a collection. */
function excessBytes(): number {
  const { heapUsed, external } = process.memoryUsage();
  return heapUsed + external - heapLimit() * FULL_SHARE_OF_HEAP;
}

function heapLimit(): number {
  return getHeapStatistics().heap_size_limit;
}

function letGo(connection: Connection): void {
  connection.isLeaving = true;
  connection.close();
}

function isWholeCollection(entry: PerformanceEntry & { detail?: unknown }): boolean {
  const { detail } = entry;
  return (
    typeof detail === 'object' &&
    detail !== null &&
    'kind' in detail &&
    detail.kind === constants.NODE_PERFORMANCE_GC_MAJOR
  );
}
