// Live results. A commit only marks a watch as stale; it is then read once for all who share it, and what has
// changed goes out. States in between may be skipped, the last one never is.
import { setImmediate as nextRound, setTimeout as pause } from 'node:timers/promises';
import { report } from '../../src/game/core/report';
import type { Delivery, Patch } from '../../src/game/wire/backend/protocol';
import { isSameJson } from '../../src/game/wire/backend/same-json';
import type { Guard } from './guard';
import type { Guest } from './guard/lines';
import { workFor } from './guard/payers';
import type { Row, Store } from './store';
import type { Target } from './targets';
import type { Topics } from './topics';

interface Watcher {
  uid: string;
  /** Who pays for the work. */
  guest: Guest;
  /** The JSON of a `Delivery` without its type and number. */
  deliver(json: string): void;
  refuse(): void;
}

export interface Ticket {
  end(): void;
  /** This watcher's share of what is kept for all who watch the same. */
  keptLength(): number;
}

/** A school's friends stand in hundreds of lists, and are kept once. */
interface SharedRow extends Row {
  /** How many watches hold it. */
  holders: number;
}

interface Watch {
  target: Target;
  /** Whether each has had the whole result. */
  watchers: Map<Watcher, boolean>;
  rows: SharedRow[];
  /** Of all rows together. */
  length: number;
  readAt: number;
  isStale: boolean;
  isBeingRead: boolean;
  stopListening(): void;
  endRest?(): void;
}

type News = Omit<Delivery, 'type' | 'n'>;

const READ_AGAIN_MS = 1000;
/** A list of 160 KB is read once a second. */
const REST_MS_PER_CHARACTER = 1 / 160;
const NEVER_RESTS_BELOW = 16 * 1024;
/** What a watch takes besides its rows, and what each topic takes that it listens to. */
const WATCH_LENGTH = 1000;
const TOPIC_LENGTH = 400;
/** So long may deliveries follow each other before the sockets are heard. */
const LONGEST_ROUND_MS = 10;

export class Watches {
  private readonly byKey = new Map<string, Watch>();
  /** By version, which no two rows share. */
  private readonly shared = new Map<string, SharedRow>();

  constructor(
    private readonly store: Store,
    private readonly topics: Topics,
    private readonly guard: Guard,
  ) {}

  add(target: Target, watcher: Watcher): Ticket {
    const watch = this.byKey.get(target.key) ?? this.open(target);
    watch.watchers.set(watcher, false);
    watch.endRest?.();
    void this.markStale(watch);
    return {
      end: () => this.remove(watch, watcher),
      keptLength: () => WATCH_LENGTH + lengthOf(watch) / watch.watchers.size,
    };
  }

  private open(target: Target): Watch {
    const stopListening = this.topics.listen(target.topics, () => void this.markStale(watch));
    const watch: Watch = {
      target,
      watchers: new Map(),
      rows: [],
      length: 0,
      readAt: 0,
      isStale: false,
      isBeingRead: false,
      stopListening,
    };
    this.byKey.set(target.key, watch);
    return watch;
  }

  private remove(watch: Watch, watcher: Watcher): void {
    if (!watch.watchers.delete(watcher) || watch.watchers.size) return;
    watch.stopListening();
    watch.endRest?.();
    this.byKey.delete(watch.target.key);
    // Somebody may still be waiting to pay for it.
    this.keep(watch, []);
  }

  private keep(watch: Watch, rows: Row[]): void {
    const kept = rows.map((row) => {
      const shared = this.shared.get(row.version) ?? { ...row, holders: 0 };
      this.shared.set(row.version, shared);
      shared.holders++;
      return shared;
    });
    for (const row of watch.rows) if (--row.holders === 0) this.shared.delete(row.version);
    watch.rows = kept;
  }

  private async markStale(watch: Watch): Promise<void> {
    watch.isStale = true;
    if (watch.isBeingRead) return;
    watch.isBeingRead = true;
    while (watch.isStale && watch.watchers.size) {
      try {
        const guest = leastBusy(watch.watchers);
        const turn = hasNewcomer(watch) ? undefined : this.guard.turn(guest);
        if (turn) await unlessEnded(watch, (end) => void turn.then(end));
        await this.rest(watch);
        watch.isStale = false;
        if (watch.watchers.size) await workFor(guest, () => this.refresh(watch));
      } catch (error) {
        if (watch.watchers.size) report('backend.watch', error);
        watch.isStale = true;
        await pause(READ_AGAIN_MS, undefined, { ref: false });
      }
    }
    watch.isBeingRead = false;
  }

  /** Long lists are read less often. */
  private async rest(watch: Watch): Promise<void> {
    const { length, readAt } = watch;
    if (length <= NEVER_RESTS_BELOW || hasNewcomer(watch)) return;
    const restMs = readAt + length * REST_MS_PER_CHARACTER - performance.now();
    if (restMs <= 0) return;
    let timer: NodeJS.Timeout | undefined;
    await unlessEnded(watch, (end) => {
      timer = setTimeout(end, restMs).unref();
    });
    clearTimeout(timer);
  }

  /** Everything is read before anything is sent, so that after a failure all still stand where they stood. */
  private async refresh(watch: Watch): Promise<void> {
    const { target, watchers } = watch;
    const reader = this.store.reader();
    const present = [...watchers];
    const rows = await target.rows(reader);
    await this.store.driver.untilOnDisk(target.topics);
    const changes = changesBetween(watch.rows, rows, present);
    const due = present.filter(([, isServed]) => changes || !isServed);
    const verdicts = await Promise.all(due.map(([{ uid }]) => target.mayRead(uid, reader)));

    if (!watchers.size) return;
    this.keep(watch, rows);
    watch.length = rows.reduce((sum, { body }) => sum + body.length, 0);
    watch.readAt = performance.now();
    let whole: string | undefined;
    let roundBeganAt = watch.readAt;
    for (const [index, [watcher, isServed]] of due.entries()) {
      if (performance.now() - roundBeganAt > LONGEST_ROUND_MS) {
        await nextRound();
        roundBeganAt = performance.now();
      }
      if (!watchers.has(watcher)) continue;
      watchers.set(watcher, true);
      if (!verdicts[index]) watcher.refuse();
      else if (isServed && changes) watcher.deliver(changes);
      else {
        whole ??= wholeResult(rows);
        watcher.deliver(whole);
      }
    }
  }
}

function hasNewcomer({ watchers }: Watch): boolean {
  for (const isServed of watchers.values()) if (!isServed) return true;
  return false;
}

/** Whoever comes new to the watch ends the wait: the first result is never late. */
function unlessEnded(watch: Watch, wait: (end: () => void) => void): Promise<void> {
  return new Promise((end) => {
    watch.endRest = end;
    wait(end);
  });
}

/** The work is for all who watch, so whoever has used least of late pays for it. */
function leastBusy(watchers: Watch['watchers']): Guest {
  const guests = Array.from(watchers.keys(), ({ guest }) => guest);
  return guests.reduce((one, other) => (other.share < one.share ? other : one));
}

function lengthOf({ target, rows }: Watch): number {
  const kept = rows.reduce((sum, { body, holders }) => sum + body.length / holders, 0);
  return kept + target.key.length * 3 + target.topics.length * TOPIC_LENGTH;
}

function wholeResult(rows: Row[]): string {
  const patches = rows.map(({ id, body }) => `{"id":${JSON.stringify(id)},"put":${body}}`);
  return `{"whole":true,"patches":[${patches.join()}],"order":${JSON.stringify(rows.map(({ id }) => id))}}`;
}

/** Null when there is nothing to tell, or nobody who knows the old rows. */
function changesBetween(before: Row[], after: Row[], watchers: [Watcher, boolean][]): string | null {
  if (!watchers.some(([, isServed]) => isServed)) return null;
  const oldBodies = new Map(before.map(({ id, body }) => [id, body]));
  const patches = after.flatMap((row) => patchOf(oldBodies.get(row.id), row) ?? []);
  const isSameOrder =
    before.length === after.length && after.every(({ id }, index) => id === before[index].id);
  if (isSameOrder && !patches.length) return null;
  const news: News = { whole: false, patches, order: isSameOrder ? undefined : after.map(({ id }) => id) };
  return JSON.stringify(news);
}

function patchOf(oldBody: string | undefined, { id, body }: Row): Patch | null {
  if (body === oldBody) return null;
  const fields: Record<string, unknown> = JSON.parse(body);
  if (oldBody === undefined) return { id, put: fields };
  const old: Record<string, unknown> = JSON.parse(oldBody);
  const put = Object.entries(fields).filter(([name, value]) => !isSameJson(value, old[name]));
  const drop = Object.keys(old).filter((name) => !(name in fields));
  if (!put.length && !drop.length) return null;
  return { id, put: Object.fromEntries(put), drop: drop.length ? drop : undefined };
}
