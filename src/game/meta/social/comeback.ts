// The few reminders that bring a player back: an egg, the daily reward, a streak in danger. Never at night.
import { t } from '../../core/texts';
import { DAY_MS } from '../day-index';

interface QuietHours {
  on: boolean;
  start: number;
  end: number;
}

export interface ComebackFacts {
  now: number;
  /** East of UTC. */
  tzOffsetMin: number;
  quiet?: QuietHours;
  eggs: readonly { id: string; atMs: number }[];
  daily: { claimedToday: boolean; streak: number } | null;
}

export interface ComebackNotice {
  id: string;
  title: string;
  body: string;
  atMs: number;
}

const MINUTE_MS = 60_000;
const HOUR_MS = 3_600_000;
const NIGHT: QuietHours = { on: true, start: 21, end: 8 };
const DAILY_READY = { hour: 10, leastMsAhead: 20 * HOUR_MS };
const LAPSE = { hour: 19.5, fromStreak: 3 };
/** Leaving one quiet window may lead into the other. */
const SHIFT_ROUNDS = 3;

/** In the order of time. One of each kind at most, so never more than three, and two of the daily kinds. */
export function planComeback({
  now,
  tzOffsetMin,
  quiet = NIGHT,
  eggs,
  daily,
}: ComebackFacts): ComebackNotice[] {
  const offsetMs = Math.trunc(tzOffsetMin) * MINUTE_MS;
  const today = localDay(now, tzOffsetMin);
  const at = (day: number, hour: number) => day * DAY_MS + hour * HOUR_MS - offsetMs;
  const isAhead = ({ atMs }: { atMs: number }) => atMs - now > MINUTE_MS;
  const byTime = (one: { atMs: number }, other: { atMs: number }) => one.atMs - other.atMs;

  function outOfQuiet(time: number, { on, start, end }: QuietHours): number {
    const day = localDay(time, tzOffsetMin);
    const hour = Math.floor((time - at(day, 0)) / HOUR_MS);
    const isQuiet = on && (start > end ? hour >= start || hour < end : hour >= start && hour < end);
    if (!isQuiet) return time;
    return at(day, end) >= time ? at(day, end) : at(day + 1, end);
  }

  function shifted(time: number): number {
    let moved = time;
    for (let round = 0; round < SHIFT_ROUNDS; round++) moved = outOfQuiet(outOfQuiet(moved, quiet), NIGHT);
    return moved;
  }

  const notices: ComebackNotice[] = [];
  const egg = eggs.filter(isAhead).sort(byTime).at(0);
  if (egg)
    notices.push({
      id: `egg_${egg.id}`,
      title: t('comeback.egg.title'),
      body: t('comeback.egg.body'),
      atMs: shifted(egg.atMs),
    });
  if (daily) {
    const tomorrow = at(today + 1, DAILY_READY.hour);
    const atMs = shifted(tomorrow - now < DAILY_READY.leastMsAhead ? tomorrow + DAY_MS : tomorrow);
    notices.push({
      id: 'daily_ready',
      title: t('comeback.daily.title'),
      body: t('comeback.daily.body'),
      atMs,
    });
  }
  if (daily && daily.streak >= LAPSE.fromStreak) {
    const atMs = at(daily.claimedToday ? today + 1 : today, LAPSE.hour);
    notices.push({
      id: 'daily_lapse',
      title: t('comeback.lapse.title', { n: daily.streak }),
      body: t('comeback.lapse.body'),
      atMs,
    });
  }
  return notices.filter(isAhead).sort(byTime);
}

export function localDay(time: number, tzOffsetMin: number): number {
  return Math.floor((time + Math.trunc(tzOffsetMin) * MINUTE_MS) / DAY_MS);
}
