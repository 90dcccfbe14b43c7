// Live results. A commit only marks a watch as stale; it is then read once for all who share it, and what has
// changed goes out. States in between may be skipped, the last one never is.
import { setTimeout as pause } from 'node:timers/promises';
import { report } from '../../src/game/core/report';
import type { Delivery, Patch } from '../../src/game/wire/backend/protocol';
import { isSameJson } from '../../src/game/wire/backend/same-json';
import type { Row, Store } from './store';
import type { Target } from './targets';
import type { Topics } from './topics';

interface Watcher {
  uid: string;
  /** The JSON of a `Delivery` without its type and number. */
  deliver(json: string): void;
  refuse(): void;
}

interface Watch {
  target: Target;
  /** Whether each has had the whole result. */
  watchers: Map<Watcher, boolean>;
  rows: Row[];
  isStale: boolean;
  isBeingRead: boolean;
  stopListening(): void;
}

type News = Omit<Delivery, 'type' | 'n'>;

const READ_AGAIN_MS = 1000;

export class Watches {
  private readonly byKey = new Map<string, Watch>();

  constructor(
    private readonly store: Store,
    private readonly topics: Topics,
  ) {}

  /** Returns its end. */
  add(target: Target, watcher: Watcher): () => void {
    const watch = this.byKey.get(target.key) ?? this.open(target);
    watch.watchers.set(watcher, false);
    void this.markStale(watch);
    return () => this.remove(watch, watcher);
  }

  private open(target: Target): Watch {
    const stopListening = this.topics.listen(target.topics, () => void this.markStale(watch));
    const watch: Watch = {
      target,
      watchers: new Map(),
      rows: [],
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
    this.byKey.delete(watch.target.key);
  }

  private async markStale(watch: Watch): Promise<void> {
    watch.isStale = true;
    if (watch.isBeingRead) return;
    watch.isBeingRead = true;
    while (watch.isStale && watch.watchers.size) {
      watch.isStale = false;
      try {
        await this.refresh(watch);
      } catch (error) {
        if (watch.watchers.size) report('backend.watch', error);
        watch.isStale = true;
        await pause(READ_AGAIN_MS, undefined, { ref: false });
      }
    }
    watch.isBeingRead = false;
  }

  /** Everything is read before anything is sent, so that after a failure all still stand where they stood. */
  private async refresh(watch: Watch): Promise<void> {
    const { target, watchers } = watch;
    const reader = this.store.reader();
    const present = [...watchers];
    const rows = await target.rows(reader);
    const changes = changesBetween(watch.rows, rows, present);
    const due = present.filter(([, isServed]) => changes || !isServed);
    const verdicts = await Promise.all(due.map(([{ uid }]) => target.mayRead(uid, reader)));

    watch.rows = rows;
    let whole: string | undefined;
    for (const [index, [watcher, isServed]] of due.entries()) {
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
