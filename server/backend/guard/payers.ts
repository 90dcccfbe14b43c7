// For whom the process is working. Whatever it does was set off by somebody: by a frame, a request, or the answer of a disk
// that was asked for them. Node carries that along, so the time is counted without asking what it was spent on.
import { AsyncLocalStorage, createHook } from 'node:async_hooks';
import { setImmediate } from 'node:timers';

export interface Payer {
  pay(ms: number): void;
}

const payers = new AsyncLocalStorage<Payer | undefined>();
let current: Payer | undefined;
let since = 0;
let turnBeganAt: number | undefined;
let waitedMs = 0;
let alarmAt = 0;
const listeners = new Set<() => void>();
/** A timer that is due can look no sooner than the turn ends. */
const LONG_TURN_MS = 100;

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

/** When this was last handed from one to another. Asking for the time itself is dear, for who asks so often. */
export function lately(): number {
  return since;
}

/** How long the present turn of the event loop has lasted. Until it ends, nobody else is heard. */
export function turnMs(): number {
  return turnBeganAt === undefined ? 0 : performance.now() - turnBeganAt;
}

/** How long somebody would have waited by now who asks for something at every moment. Its growth is the lateness. */
export function totalWaitMs(): number {
  return waitedMs + turnMs() ** 2 / 2;
}

/** Calls the listener again and again in the midst of a turn that does not end. Returns its end. */
export function followLongTurns(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function hand(next: Payer | undefined): void {
  // One payer alone may keep the turn from ending, with many small events.
  if (next === current && (turnBeganAt === undefined || performance.now() < alarmAt)) return;
  const now = performance.now();
  current?.pay(now - since);
  current = next;
  since = now;
  if (turnBeganAt === undefined) {
    turnBeganAt = now;
    alarmAt = now + LONG_TURN_MS;
    payers.run(undefined, () => setImmediate(endTurn));
  } else if (now > alarmAt) {
    alarmAt = now + LONG_TURN_MS;
    for (const listener of listeners) listener();
  }
}

function endTurn(): void {
  hand(undefined);
  waitedMs = totalWaitMs();
  turnBeganAt = undefined;
}

// What Node does of its own between two calls belongs to the first.
createHook({ before: () => hand(payers.getStore()) }).enable();
