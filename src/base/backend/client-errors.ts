// The last net: a failure that nobody caught is shown to the player and, at a slow pace, recorded in the backend.
import { isRecord } from '../../game/core/records';
import { attempt, isHarmlessNotice } from '../../game/core/report';
import { connectBackend, doc, serverTime } from './index';

type Show = (text: string) => unknown;

interface RoomInPlay {
  role: 'host' | 'guest';
  roomId: string;
}

const LIMITS = { shown: 140, record: 2000, where: 300, userAgent: 400, recordEveryMs: 5000 };
/** What an error's words may have picked up: an address's query, a token or key, quoted JSON such as the save. */
const PRIVATE = [/[?#]\w+=[^\s:)]*/g, /[\w-]{40,}/g, /[{[]\s*"\w.*/g, /".*"(?=\S* is not valid JSON)/gs];

let lastRecordAt = 0;
let roomInPlay: RoomInPlay | null = null;

export function catchUncaughtFailures(show: Show): void {
  window.addEventListener('error', ({ error, message, filename, lineno }) =>
    attempt('clientError', () => reportClientError(error ?? message, `${filename ?? ''}:${lineno}`, show)),
  );
  window.addEventListener('unhandledrejection', ({ reason }) =>
    attempt('clientError', () => reportClientError(reason, 'unhandledrejection', show)),
  );
}

/** Error records name the online room that the player is in. */
export function noteRoomForErrors(room: RoomInPlay | null): void {
  roomInPlay = room;
}

export function reportClientError(error: unknown, where: string, show: Show): void {
  if (isHarmlessNotice(String(error))) return;
  const text = String((isRecord(error) && error.stack) || error);
  console.error('[MV]', where, text);
  show(`Error (${where}): ${String(error).slice(0, LIMITS.shown)}`);
  if (Date.now() - lastRecordAt < LIMITS.recordEveryMs) return;
  lastRecordAt = Date.now();
  const record = {
    msg: withoutPrivate(text, LIMITS.record),
    where: withoutPrivate(where, LIMITS.where),
    ts: serverTime(),
    role: roomInPlay?.role ?? null,
    roomId: roomInPlay?.roomId ?? null,
    ua: navigator.userAgent.slice(0, LIMITS.userAgent),
  };
  // A failure here must stay silent, or it would come straight back to this function.
  connectBackend()
    .then((backend) => backend.set(doc('clientError', backend.newId()), record))
    .catch(() => {});
}

function withoutPrivate(text: string, longest: number): string {
  return PRIVATE.reduce((rest, pattern) => rest.replace(pattern, '…'), text.slice(0, longest));
}
