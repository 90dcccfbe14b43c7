// For whom the process is working. Whatever it does was set off by somebody: by a frame, a request, or the answer of a disk
// that was asked for them. Node carries that along, so the time is counted without asking what it was spent on.
import { AsyncLocalStorage, createHook } from 'node:async_hooks';
import { setImmediate } from 'node:timers';

export interface Payer {
  pay(ms: number): void;
}

/** A turn of the event loop. Until it ends, nobody else is heard. */
interface Turn {
  settledAt: number;
  workedMs: number;
}

const payers = new AsyncLocalStorage<Payer | undefined>();
/** What each owes for this turn, by the clock. */
const bills = new Map<Payer, number>();
const listeners = new Set<() => void>();
/** A timer that is due can look no sooner than the turn ends. */
const LONG_TURN_MS = 100;
let current: Payer | undefined;
let since = 0;
let turn: Turn | undefined;
let waitedMs = 0;
let processorMs = 0;

/** All that `work` sets off is done for this payer, too. */
export function workFor<Result>(payer: Payer | undefined, work: () => Result): Result {
  const interrupted = current;
  hand(payer);
  try {
    return payers.run(payer, work);
  } finally {
    hand(interrupted);
  }
}

/** Until the end of what Node has called now, and for all that this sets off. */
export function workOnFor(payer: Payer | undefined): void {
  payers.enterWith(payer);
  hand(payer);
}

/** Whenever it is called, it is done for whom the process is working now. */
export function forSamePayer<Values extends unknown[], Result>(
  work: (...values: Values) => Result,
): (...values: Values) => Result {
  const payer = payers.getStore();
  return (...values) => workFor(payer, () => work(...values));
}

/** How long somebody would have waited by now who asks for something at every moment. Its growth is the lateness. */
export function totalWaitMs(): number {
  return waitedMs;
}

/** Calls the listener again and again in the midst of a turn that does not end. Returns its end. */
export function followLongTurns(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function hand(next: Payer | undefined): void {
  // One payer alone may keep the turn from ending, with many small events.
  if (next === current && turn && performance.now() < turn.settledAt + LONG_TURN_MS) return;
  const now = performance.now();
  if (current) bills.set(current, (bills.get(current) ?? 0) + now - since);
  current = next;
  since = now;
  if (!turn) {
    turn = { settledAt: now, workedMs: 0 };
    payers.run(undefined, () => setImmediate(endTurn));
  } else if (now > turn.settledAt + LONG_TURN_MS) {
    settle(turn, now);
    for (const listener of listeners) listener();
  }
}

function endTurn(): void {
  hand(undefined);
  if (turn) settle(turn, performance.now());
  turn = undefined;
}

/** Where the process was not given the processor, or waited for a disk, nobody pays, and nobody has waited for another. */
function settle(turn: Turn, now: number): void {
  const { user, system } = process.cpuUsage();
  const spentMs = (user + system) / 1000 - processorMs;
  processorMs += spentMs;
  const ms = now - turn.settledAt;
  if (ms <= 0) return;
  const workedMs = Math.min(ms, spentMs);
  for (const [payer, billedMs] of bills) payer.pay((billedMs * workedMs) / ms);
  bills.clear();
  waitedMs += workedMs * (turn.workedMs + workedMs / 2);
  turn.workedMs += workedMs;
  turn.settledAt = now;
}

// What Node does of its own between two calls belongs to the first.
createHook({ before: () => hand(payers.getStore()) }).enable();
