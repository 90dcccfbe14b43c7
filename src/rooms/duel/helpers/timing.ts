// How long online play waits, and times as the backend gives them.
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import type { DuelInput } from '../../../game/sim';

const SILENCE_MS = { warn: 3000, lost: 6500 };
const START_WAIT_MS = { team: 36_000, other: 8000 };
const TEAM_MODES = ['duos', 'trio', 'heist', 'santa'];
const DEAD_ZONE = 0.08;

/** The host is heard in two ways; the more recent one counts. */
export function hostSilenceStage(ageMs = 0, otherAgeMs?: number | null): 'ok' | 'warn' | 'lost' {
  const silence = Math.min(ageMs, otherAgeMs ?? ageMs);
  if (silence >= SILENCE_MS.lost) return 'lost';
  return silence >= SILENCE_MS.warn ? 'warn' : 'ok';
}

export function guestStartWaitMs(mode = ''): number {
  return TEAM_MODES.includes(mode) ? START_WAIT_MS.team : START_WAIT_MS.other;
}

/** A party's room also disappears because its match is starting. */
export function guestRoomGoneAction(
  lobby?: { countdownFired?: boolean; started?: boolean } | null,
): 'wait' | 'leave' {
  return lobby?.countdownFired && !lobby.started ? 'wait' : 'leave';
}

export function stillInput(input?: Partial<DuelInput> | null): boolean {
  if (!input || input.fire || input.special || input.super) return false;
  return Math.abs(input.mx ?? 0) < DEAD_ZONE && Math.abs(input.my ?? 0) < DEAD_ZONE;
}

/** From a backend timestamp, a record with `seconds` or a number; 0 for anything else. */
export function tsMs(time: unknown): number {
  if (!isRecord(time)) return finiteOr(time, 0);
  const { toMillis, seconds } = time;
  if (typeof toMillis !== 'function') return finiteOr(seconds, 0) * 1000;
  return finiteOr(
    attempt('time.read', () => toMillis.call(time)),
    0,
  );
}

/** The local calendar day, as in 2026-12-01. */
export function ptDay(ms: number): string {
  const date = new Date(ms);
  const pad = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${pad(date.getMonth() + 1)}-${pad(date.getDate())}`;
}
