// Counts of what happened on each local day, kept on the device until they are uploaded.
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord, mapValues } from '../../game/core/records';
import { attempt } from '../../game/core/report';
import { DAY_MS } from '../../game/core/time-units';
import { localDate } from '../platform/clock';
import { localStore } from '../platform/storage';
import { type Backend, doc, increment, serverTime } from './index';

type Counters = Record<string, number>;

const COUNTERS_PER_UPLOAD = 40;

export function addCount(name: string, amount = 1): void {
  const days = readDays();
  const today = localDate();
  days[today] = { ...days[today], [name]: (own(days[today] ?? {}, name) ?? 0) + amount };
  storeJson(keys.usagePending, days);
}

/** Sends the first counters of the oldest day, and takes off only what was sent: counts made meanwhile survive. */
export async function uploadOldestDay(backend: Backend, uid: string): Promise<void> {
  const pending = readDays();
  const [date] = Object.keys(pending).sort();
  if (!date) return;
  const sent = Object.fromEntries(Object.entries(pending[date]).slice(0, COUNTERS_PER_UPLOAD));
  const increments = mapValues(sent, (amount) => increment(amount));
  await backend.merge(doc('usageDay', uid, dayToFileUnder(date, backend.serverNow())), {
    updatedAt: serverTime(),
    ...increments,
  });

  const days = readDays();
  const left = Object.entries(mapValues(days[date] ?? {}, (amount, name) => amount - (own(sent, name) ?? 0)));
  days[date] = Object.fromEntries(left.filter(([, amount]) => amount > 0));
  if (!Object.keys(days[date]).length) delete days[date];
  storeJson(keys.usagePending, days);
}

/** The server takes today's counts and yesterday's. Yesterday also gets what has waited longer. */
export function dayToFileUnder(date: string, now: number): string {
  const [yesterday, today] = [localDate(now - DAY_MS), localDate(now)];
  if (date < yesterday) return yesterday;
  // Dated by a clock that ran ahead.
  return date > today ? today : date;
}

export function storeJson(key: string, value: unknown): void {
  attempt('funnel.store.write', () => localStore.area().setItem(key, JSON.stringify(value)));
}

function readDays(): Record<string, Counters> {
  const stored = localStore.getJson(keys.usagePending);
  const days: Record<string, Counters> = {};
  for (const [date, counters] of Object.entries(isRecord(stored) ? stored : {})) {
    // A date becomes part of a document's path.
    if (/^\d{4}-\d\d-\d\d$/.test(date) && isRecord(counters))
      days[date] = mapValues(counters, (amount) => finiteOr(amount, 0));
  }
  return days;
}
