// Notifications that the running page sends when a wait is over. Nothing is stored: a closed page sends none.

import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { BREED_CD_MS } from '../../game/meta/collection/nursery';
import { assetUrl } from '../platform/assets';
import { S } from './store';

export interface Reminder {
  atMs: number;
  title: string;
  body: string;
}

const NOTIF_ICON = 'icon-192.png';
/** A timer set for longer than this would fire at once. */
const LONGEST_TIMER_MS = 2_147_000_000;

/**
 * Handles of the timers set by the last `scheduleNotifs`, kept so that the next call can cancel
 * them.
 */
let timers: ReturnType<typeof setTimeout>[] = [];

export function notifSupported(): boolean {
  return typeof Notification !== 'undefined';
}

export function notifGranted(): boolean {
  return notifSupported() && Notification.permission === 'granted';
}

async function notifSend(title: string, body: string): Promise<void> {
  // Checked again here, since permission can be withdrawn between setting the timer and its
  // firing.
  if (!notifGranted()) return;
  const message = { body, icon: assetUrl(NOTIF_ICON) };
  // Chrome on Android lets only a service worker notify, and throws for the constructor.
  const worker = await navigator.serviceWorker?.getRegistration();
  // A worker that is registered but not yet active cannot notify, so the constructor is used then
  // too.
  if (worker?.active) await worker.showNotification(title, message);
  else new Notification(title, message);
}

/**
 * Replaces the whole plan with one worked out from `S` as it is now, so a later change to the eggs
 * or the nursery needs another call. Without permission the old timers are still cancelled and
 * none are set.
 */
export function scheduleNotifs(): void {
  for (const timer of timers) clearTimeout(timer);
  const now = Date.now();
  // Moments already past are dropped, not told late: an egg begun 50 s ago with `hatchMs` 60,000
  // gets a timer of 10,000 ms, one begun 70 s ago gets none.
  timers = (notifGranted() ? reminders() : [])
    .filter(({ atMs }) => atMs > now && atMs - now < LONGEST_TIMER_MS)
    .map(({ atMs, title, body }) =>
      setTimeout(() => notifSend(title, body).catch((error) => report('notif.send', error)), atMs - now),
    );
}

function reminders(): Reminder[] {
  const planned: Reminder[] = [];
  if (S.nursery) {
    const body = t(funFlags.on('sanctuaryHome') ? 'notif.breed.bodySanctuary' : 'notif.breed.body');
    planned.push({ atMs: S.nursery.startMs + S.nursery.durationMs, title: t('notif.breed.title'), body });
  }
  if (S.lastBreedMs) {
    planned.push({
      atMs: S.lastBreedMs + BREED_CD_MS,
      title: t('notif.nursery.title'),
      body: t('notif.nursery.body'),
    });
  }
  for (const { hatchStartMs, hatchMs } of S.eggs) {
    planned.push({
      atMs: hatchStartMs + hatchMs,
      title: t('comeback.egg.title'),
      body: t('comeback.egg.body'),
    });
  }
  // The hook may be unset, and then adds nothing.
  return [...planned, ...(MV.mvSancNotifPlan?.() ?? [])];
}
