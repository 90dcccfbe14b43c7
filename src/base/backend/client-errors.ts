// The last net: a failure that nobody caught is shown to the player and, at a slow pace, recorded in the backend.
import { isRecord } from '../../game/core/records';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { toast } from '../ui/overlays/toast';
import { connectBackend } from './index';

const LIMITS = { toast: 140, record: 2000, recordEveryMs: 5000 };

let lastRecordAt = 0;

export function catchUncaughtFailures(): void {
  window.addEventListener('error', ({ error, message, filename, lineno }) =>
    attempt('clientError', () => reportClientError(error ?? message, `${filename ?? ''}:${lineno}`)),
  );
  window.addEventListener('unhandledrejection', ({ reason }) =>
    attempt('clientError', () => reportClientError(reason, 'unhandledrejection')),
  );
}

export function reportClientError(error: unknown, where: string): void {
  const text = String((isRecord(error) && error.stack) || error);
  console.error('[MV]', where, text);
  toast(`Error (${where}): ${String(error).slice(0, LIMITS.toast)}`);
  const now = Date.now();
  if (now - lastRecordAt < LIMITS.recordEveryMs) return;
  lastRecordAt = now;
  const record = {
    msg: text.slice(0, LIMITS.record),
    where,
    ts: now,
    role: MV.LOBBY?.role ?? null,
    roomId: MV.LOBBY?.roomId ?? null,
    ua: navigator.userAgent,
  };
  // A failure here must stay silent, or it would come straight back to this function.
  connectBackend()
    .then((backend) => backend?.add('mvClientErrors', record))
    .catch(() => {});
}
