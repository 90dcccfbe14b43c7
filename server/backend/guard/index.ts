// Keeps the server alive and quick, whatever anybody does to it. Two signs tell that it is in trouble: its event loop answers
// late, or its memory fills. Then the line that has used most of late is served last, and let go if that does not help.
import { constants, PerformanceObserver } from 'node:perf_hooks';
import { getHeapStatistics } from 'node:v8';
import { attempt } from '../../../src/game/core/report';
import { MINUTE_MS } from '../../../src/game/core/time-units';
import { CONNECTIONS_PER_PLAYER, STORED_FOR_GOOD, USUAL_PLAYERS_PER_ADDRESS } from '../limits';
import { type Connection, type Guest, Line } from './lines';
import { noteOnceADay } from './notes';
import { followLongTurns, totalWaitMs } from './payers';
import { Queue } from './queue';

const LOOK_EVERY_MS = 100;
/** How long it takes the event loop, on average, to hear of what somebody asks. */
const LATE_MS = 2;
/**
 * So much of the process's time is shared out: who wants little has it, and the rest goes to the others in equal parts. What
 * somebody uses beyond that is extra. Who uses little more than most others do has that as well.
 */
const ORDINARY = { ofTime: 0.25, timesUsual: 2 };
/** Who uses that much, and so many times as much as most others do, may be let go. */
const STANDS_OUT = { share: 0.05, timesUsual: 10 };
/** What all together may have of it who use more. */
const EXTRA = { least: 0.2, most: 1, whenLate: 0.7, whenCalm: 1.1 };
/** So much they may save up, and so much they may cost beyond it, by merely being there. */
const EXTRA_MS = { saved: 20, owed: -300 };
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
  private readonly queue = new Queue({
    isExtra: (guest) => this.isExtra(guest),
    isLeft: () => this.extraMs > 0,
  });
  /** What most lines use of the process's time, and more. */
  private usualShare = 0;
  /** A line that uses no more than this is ordinary, and never waits. */
  private ordinaryShare = 1;
  /** What all the others may have beyond it. It shrinks while the process answers late. */
  private extraShare = EXTRA.most;
  /** What is left of that for now. */
  private extraMs = EXTRA_MS.saved;
  private lookedAt = performance.now();
  private waitedMs = totalWaitMs();
  private readonly looks = setInterval(() => attempt('guard.look', () => this.look()), LOOK_EVERY_MS).unref();
  private readonly stopFollowing = followLongTurns(() => attempt('guard.look', () => this.look()));
  private readonly collections = new PerformanceObserver((list) => {
    if (list.getEntries().some(isWholeCollection)) attempt('guard.memory', () => this.free(excessBytes()));
  });

  constructor(private readonly playersPerAddress: number) {
    this.collections.observe({ entryTypes: ['gc'] });
  }

  /** `address` is null for this machine. */
  line(address: string | null): Line {
    const notePayment = (payer: Line, ms: number) => {
      if (!this.isOrdinary(payer)) this.extraMs -= ms * (1 - this.ordinaryShare / payer.share);
    };
    const line = this.lines.get(address) ?? new Line(address === null, notePayment);
    this.lines.set(address, line);
    return line;
  }

  /** Nothing when this guest may go ahead, and otherwise its turn. Those who are off wait for nothing. */
  turn(guest: Guest, isOff = () => false): Promise<void> | undefined {
    return this.queue.turn(guest, isOff);
  }

  /** Whether this guest is served last. Each has its part of what a line may use, whatever its neighbours do. */
  isExtra({ line, share }: Guest): boolean {
    if (this.extraShare === EXTRA.most || this.isOrdinary(line)) return false;
    return share > this.ordinaryShare / line.guestCount;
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

  private isOrdinary(line: Line): boolean {
    return line.isOurs || line.share <= this.ordinaryShare;
  }

  private look(): void {
    const now = performance.now();
    const ms = now - this.lookedAt;
    const isLate = totalWaitMs() - this.waitedMs > LATE_MS * ms;
    this.lookedAt = now;
    this.waitedMs = totalWaitMs();
    this.extraShare *= isLate ? EXTRA.whenLate : EXTRA.whenCalm;
    this.extraShare = Math.min(EXTRA.most, Math.max(EXTRA.least, this.extraShare));
    this.extraMs = Math.min(EXTRA_MS.saved, this.extraMs + ms * this.extraShare);
    if (this.extraMs < EXTRA_MS.owed) this.letGoBusiest();
    for (const [address, line] of this.lines) if (!line.tidy(ms)) this.lines.delete(address);
    const present = [...this.lines.values()].filter((line) => line.connections.size);
    present.sort((one, other) => one.share - other.share);
    // Of a quarter, so that many abusers do not make themselves the usual ones.
    this.usualShare = present[Math.floor(present.length / 4)]?.share ?? 0;
    this.ordinaryShare = Math.max(this.usualShare * ORDINARY.timesUsual, equalPart(present));
  }

  /** What somebody costs by merely being there cannot be made to wait. */
  private letGoBusiest(): void {
    const [busiest] = [...this.lines.values()]
      .filter(({ isOurs, share }) => !isOurs && share > this.usualShare * STANDS_OUT.timesUsual)
      .filter(({ share }) => share > STANDS_OUT.share)
      .sort((one, other) => other.share - one.share);
    this.extraMs = 0;
    if (!busiest) return;
    noteOnceADay(NOTES.late);
    const greedy = busiest.greedy(this.ordinaryShare);
    for (const guest of greedy) guest.outUntil = performance.now() + OUT_FOR_MS;
    for (const connection of busiest.connections) if (greedy.includes(connection.guest)) letGo(connection);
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
      const burden = kept / heapLimit() + line.share;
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

/** What is left for each who wants more, when those who want less have theirs. The lines come in that order. */
function equalPart(lines: Line[]): number {
  let left = ORDINARY.ofTime;
  let weights = lines.reduce((sum, { weight }) => sum + weight, 0);
  for (const { share, weight } of lines) {
    if (share * weights > left) return left / weights;
    left -= share * weight;
    weights -= weight;
  }
  return 1;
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
