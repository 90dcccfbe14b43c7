// For whom the process is working. Whatever it does was set off by somebody: by a frame, a request, or the answer of a disk
// that was asked for them. Node carries that along, so the time is counted without asking what it was spent on.
import { AsyncLocalStorage, createHook } from 'node:async_hooks';
import { setImmediate } from 'node:timers';

export interface Payer {
  pay(ms: number): void;
}

/** A round of the event loop. Until it ends, nobody else is heard. */
interface Round {
  settledAt: number;
  workedMs: number;
}

const payers = new AsyncLocalStorage<Payer | undefined>();
/** What each owes for this round, by the clock. */
const bills = new Map<Payer, number>();
const listeners = new Set<() => void>();
/** A timer that is due can look no sooner than the round ends. */
const LONG_ROUND_MS = 100;
let current: Payer | undefined;
let since = 0;
let round: Round | undefined;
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

/** Calls the listener again and again in the midst of a round that does not end. Returns its end. */
export function followLongRounds(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function hand(next: Payer | undefined): void {
  // One payer alone may keep the round from ending, with many small events.
  if (next === current && round && performance.now() < round.settledAt + LONG_ROUND_MS) return;
  const now = performance.now();
  if (current) bills.set(current, (bills.get(current) ?? 0) + now - since);
  current = next;
  since = now;
  if (!round) {
    round = { settledAt: now, workedMs: 0 };
    payers.run(undefined, () => setImmediate(endRound));
  } else if (now > round.settledAt + LONG_ROUND_MS) {
    settle(round, now);
    for (const listener of listeners) listener();
  }
}

function endRound(): void {
  hand(undefined);
  if (round) settle(round, performance.now());
  round = undefined;
}

/** Where the process was not given the processor, or waited for a disk, nobody pays, and nobody has waited for another. */
function settle(round: Round, now: number): void {
  const { user, system } = process.cpuUsage();
  const spentMs = (user + system) / 1000 - processorMs;
  processorMs += spentMs;
  const ms = now - round.settledAt;
  if (ms <= 0) return;
  const workedMs = Math.min(ms, spentMs);
  for (const [payer, billedMs] of bills) payer.pay((billedMs * workedMs) / ms);
  bills.clear();
  waitedMs += workedMs * (round.workedMs + workedMs / 2);
  round.workedMs += workedMs;
  round.settledAt = now;
}

// What Node does of its own between two calls belongs to the first.
createHook({ before: () => hand(payers.getStore()) }).enable();
