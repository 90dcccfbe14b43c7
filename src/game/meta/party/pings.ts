// How often a friend who is away may be called.
import { ASKING_PACES } from '../../wire/backend/sizes';

export interface PingRecord {
  /** When the current window began. */
  win: number;
  /** The pings in it, and the time of the last. */
  n: number;
  at: number;
}

export interface PingPlan {
  ok: boolean;
  newWindow: boolean;
  /** The count, and how many are left: after this ping, or as it stands when that is refused. */
  n: number;
  left: number;
  waitMs: number;
}

const { most: PING_MAX, withinMs: PING_GAP_MS, apartMs: PING_SPACING_MS } = ASKING_PACES.ping;

export function pingPlan(record: PingRecord | null, now: number): PingPlan {
  const allowed = (n: number) => ({ ok: true, newWindow: n === 1, n, left: PING_MAX - n, waitMs: 0 });
  // Also when the clock was set back: nobody waits until it is there again.
  if (!record || Math.abs(now - record.win) >= PING_GAP_MS) return allowed(1);
  const { win, n, at } = record;
  const dueAt = n >= PING_MAX ? win + PING_GAP_MS : at + PING_SPACING_MS;
  if (now >= dueAt) return allowed(n + 1);
  return { ok: false, newWindow: false, n, left: Math.max(0, PING_MAX - n), waitMs: dueAt - now };
}

/** Counting the one that the plan allows. */
export function pingsAvailable({ ok, left }: PingPlan): number {
  return ok ? left + 1 : left;
}
