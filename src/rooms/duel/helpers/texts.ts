// Which sentence tells the player of a seat, a failed connection, a refused request or an absent friend.
import { mvNow } from '../../../base/platform/clock';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { t, tn } from '../../../game/core/texts';
import { tsMs } from './timing';

/** The first that matches. */
const CONNECT_FAILURES = [
  [/preview-sandbox/i, 'net.connect.preview'],
  [/timeout/i, 'net.connect.timeout'],
  [/^load /i, 'net.connect.load'],
  [/operation-not-allowed/i, 'net.connect.auth'],
  [/network-request-failed|offline/i, 'net.connect.offline'],
  [/not-configured/i, 'net.connect.not-configured'],
] as const;
const MINUTES = { hour: 60, day: 24 * 60, week: 7 * 24 * 60 };
const MINUTE_MS = 60_000;

/**
 * An empty name is replaced as well as a missing one.
 */
export function seatBotText(name: string | undefined, botTookOver: boolean): { toast: string } {
  return {
    toast: t(botTookOver ? 'match.seat.bot-toast' : 'match.seat.back-toast', { name: name || 'Trainer' }),
  };
}

/**
 * Takes whatever was thrown. A record is judged by its `code`, then its `message`; anything else,
 * or a record with neither, is turned into text whole.
 */
export function connectErrMsg(failure: unknown): string {
  console.warn('[connect]', failure);
  const error = String((isRecord(failure) && (failure.code || failure.message)) || failure);
  // Order decides when several patterns fit: "load rooms timeout" is told as a timeout, because
  // that pattern stands before the one for "load ". A text that fits none is shown to the player
  // inside the general sentence.
  const known = CONNECT_FAILURES.find(([pattern]) => pattern.test(error));
  return known ? t(known[1]) : t('net.connect.failed', { error });
}

/**
 * Only the exact messages are recognised. Anything else, including a failure that is no record,
 * gets the general "failed" sentence.
 */
export function requestErrorText(failure: unknown): string {
  const { message, days }: Record<string, unknown> = isRecord(failure) ? failure : {};
  // Without a usable number of days the sentence speaks of 1.
  if (message === 'cooldown') return tn('friends.request.cooldown', finiteOr(days, 1));
  if (message === 'rate-capped') return t('friends.request.rate-capped');
  return t(message === 'refused' ? 'friends.request.refused' : 'friends.request.failed');
}

/**
 * A time that `tsMs` cannot read comes back as 0 and is shown as offline, not as long ago.
 */
export function friendLastSeenText({ lastSeen }: { lastSeen?: unknown }): string {
  const seenAt = tsMs(lastSeen);
  if (!seenAt) return 'Offline';
  // Each unit is rounded down: 119 minutes reads as 1 hour. A time slightly in the future, from
  // clocks that differ, gives negative minutes and so counts as just now.
  const minutes = Math.floor((mvNow() - seenAt) / MINUTE_MS);
  if (minutes < 1) return t('friends.seen.now');
  if (minutes < MINUTES.hour) return t('friends.seen.minutes', { n: minutes });
  if (minutes < MINUTES.day) return t('friends.seen.hours', { n: Math.floor(minutes / MINUTES.hour) });
  if (minutes < MINUTES.week) return t('friends.seen.days', { n: Math.floor(minutes / MINUTES.day) });
  return t('friends.seen.week');
}

/**
 * Every mode other than `santa` gets the heist sentence.
 */
export function modeUpdateMsg(mode: string): string {
  return t(mode === 'santa' ? 'party.update.santa' : 'party.update.heist');
}
