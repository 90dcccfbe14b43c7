// The few reminders that bring a player back: an egg, the daily reward, a streak in danger. Never at night.
import { t } from '../../core/texts';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../../core/time-units';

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

const NIGHT: QuietHours = { on: true, start: 21, end: 8 };
const DAILY_READY = { hour: 10, leastMsAhead: 20 * HOUR_MS };
const LAPSE = { hour: 19.5, fromStreak: 3 };
/** Leaving one quiet window may lead into the other. */
const SHIFT_ROUNDS = 3;

/** In the order of time. One of each kind at most, so never more than three, and two of the daily kinds. */
export function planComeback(facts: ComebackFacts): ComebackNotice[] {
  return [eggNotice(facts), dailyNotice(facts), lapseNotice(facts)]
    .filter((notice) => notice !== undefined)
    .filter(({ atMs }) => isAhead(atMs, facts))
    .sort((one, other) => one.atMs - other.atMs);
}

function eggNotice(facts: ComebackFacts): ComebackNotice | undefined {
  const waiting = facts.eggs.filter(({ atMs }) => isAhead(atMs, facts));
  const egg = waiting.sort((one, other) => one.atMs - other.atMs).at(0);
  return (
    egg && {
      id: `egg_${egg.id}`,
      title: t('comeback.egg.title'),
      body: t('comeback.egg.body'),
      atMs: outOfAllQuiet(egg.atMs, facts),
    }
  );
}

function dailyNotice(facts: ComebackFacts): ComebackNotice | undefined {
  const { now, tzOffsetMin, daily } = facts;
  if (!daily) return undefined;
  const tomorrow = timeOf(localDay(now, tzOffsetMin) + 1, DAILY_READY.hour, tzOffsetMin);
  const isTooSoon = tomorrow - now < DAILY_READY.leastMsAhead;
  return {
    id: 'daily_ready',
    title: t('comeback.daily.title'),
    body: t('comeback.daily.body'),
    atMs: outOfAllQuiet(isTooSoon ? tomorrow + DAY_MS : tomorrow, facts),
  };
}

function lapseNotice({ now, tzOffsetMin, daily }: ComebackFacts): ComebackNotice | undefined {
  if (!daily || daily.streak < LAPSE.fromStreak) return undefined;
  const today = localDay(now, tzOffsetMin);
  return {
    id: 'daily_lapse',
    title: t('comeback.lapse.title', { n: daily.streak }),
    body: t('comeback.lapse.body'),
    atMs: timeOf(daily.claimedToday ? today + 1 : today, LAPSE.hour, tzOffsetMin),
  };
}

function isAhead(atMs: number, { now }: ComebackFacts): boolean {
  return atMs - now > MINUTE_MS;
}

function outOfAllQuiet(time: number, { quiet = NIGHT, tzOffsetMin }: ComebackFacts): number {
  let moved = time;
  for (let round = 0; round < SHIFT_ROUNDS; round++)
    moved = outOfQuiet(outOfQuiet(moved, quiet, tzOffsetMin), NIGHT, tzOffsetMin);
  return moved;
}

/** The window's end, when `time` lies in it. */
function outOfQuiet(time: number, { on, start, end }: QuietHours, tzOffsetMin: number): number {
  const day = localDay(time, tzOffsetMin);
  const hour = Math.floor((time - timeOf(day, 0, tzOffsetMin)) / HOUR_MS);
  const passesMidnight = start > end;
  const isQuiet = passesMidnight ? hour >= start || hour < end : hour >= start && hour < end;
  if (!on || !isQuiet) return time;
  const endToday = timeOf(day, end, tzOffsetMin);
  return endToday >= time ? endToday : timeOf(day + 1, end, tzOffsetMin);
}

/** When the player's clock shows `hour` on that day. */
function timeOf(day: number, hour: number, tzOffsetMin: number): number {
  return day * DAY_MS + hour * HOUR_MS - Math.trunc(tzOffsetMin) * MINUTE_MS;
}

export function localDay(time: number, tzOffsetMin: number): number {
  return Math.floor((time + Math.trunc(tzOffsetMin) * MINUTE_MS) / DAY_MS);
}
