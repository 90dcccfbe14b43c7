// Which sentence tells the player of a failed connection.
import { isRecord } from '../../../game/core/records';
import { t } from '../../../game/core/texts';

/** The first that matches. */
const CONNECT_FAILURES = [
  [/preview-sandbox/i, 'net.connect.preview'],
  [/timeout/i, 'net.connect.timeout'],
  [/^load /i, 'net.connect.load'],
  [/operation-not-allowed/i, 'net.connect.auth'],
  [/network-request-failed|offline/i, 'net.connect.offline'],
  [/not-configured/i, 'net.connect.not-configured'],
] as const;

export function connectErrMsg(failure: unknown): string {
  console.warn('[connect]', failure);
  // A code wins over a message, and anything else is turned into text as it is. With the code
  // "unavailable" and the message "timeout", the text is "unavailable"; no pattern fits it, so the
  // general sentence quotes it.
  const error = String((isRecord(failure) && (failure.code || failure.message)) || failure);
  const known = CONNECT_FAILURES.find(([pattern]) => pattern.test(error));
  return known ? t(known[1]) : t('net.connect.failed', { error });
}
