// `MV.matchLog`: the last events around matches, kept so that they outlive a page that the system kills.
import { isDevelopmentPage, urlSwitch } from '../../../base/platform/address';
import { isNativeShell, platform } from '../../../base/platform/native-bridge';
import { localStore } from '../../../base/platform/storage';
import { visibleInterval } from '../../../base/platform/visible-interval';
import { toast } from '../../../base/ui/overlays';
import { keys } from '../../../game/core/keys';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { messageOf } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';

/** `t` wall clock, `up` since this page load, `s` its id, `ev` the event, `ph` the phase; then the event's fields. */
export type N3LogEntry = Record<string, unknown>;

/**
 * Cutting waits for the 241st event and then goes down to 200, so the array isn't copied for each
 * event once it is full.
 */
const RING = { kept: 200, cutAbove: 240 };
/**
 * While idle, every tenth beat refreshes the alive marker, about every 5 seconds; in a match every
 * beat does.
 */
const BEAT = { everyMs: 500, stallAboveMs: 1500, idleMarkEvery: 10 };
const DEATH = { countsForMs: 3 * MINUTE_MS, noticeAfterMs: 5000, noticeMs: 7000 };
/**
 * These don't cause a storage write of their own. The next beat or the next other event saves
 * them.
 */
const FREQUENT = ['stall', 'loop-gap'];
const ERROR_LENGTH = 120;

const sid = Math.random().toString(36).slice(2, 6);
let ring: N3LogEntry[] = [];
let isDirty = false;
let phase: 'idle' | 'match' = 'idle';
/**
 * Set by `matchLog` only. Events that this module writes itself, such as `boot` or `visibility`,
 * don't hide what the game was last doing when the page died.
 */
let lastEvent: string | null = null;
let sink: string | null = null;

export function matchLog(event: string, fields: N3LogEntry = {}): void {
  lastEvent = event;
  write(event, fields);
}
matchLog.sid = sid;
// A copy, so a caller can filter or sort it without changing the ring.
matchLog.buffer = (): N3LogEntry[] => [...ring];

export function startLog(): void {
  sink = chooseSink();
  const stored = localStore.getJson(keys.n3Diag);
  ring = Array.isArray(stored) ? stored.filter(isRecord) : [];
  noteHowLastPageEnded();
  startBeat();
  const noteError = (event: string, error: unknown) =>
    write(event, { m: messageOf(error).slice(0, ERROR_LENGTH) });
  window.addEventListener('pagehide', () => write('pagehide'));
  window.addEventListener('error', ({ message }) => noteError('js-error', message));
  window.addEventListener('unhandledrejection', ({ reason }) => noteError('js-reject', reason));
}

/** Anybody can send a player a link, so only a developer's page may name a host that gets every event. */
function chooseSink(): string | null {
  // `off` clears the stored host on any page. On a developer's page another value is stored, and
  // so holds for later loads that don't name one.
  const asked = urlSwitch('net3dlog');
  if (asked === 'off') localStore.remove(keys.n3Log);
  if (!isDevelopmentPage()) return null;
  if (asked && asked !== 'off') localStore.set(keys.n3Log, asked);
  return localStore.get(keys.n3Log);
}

function noteHowLastPageEnded(): void {
  const stored = localStore.getJson(keys.n3Alive);
  const marker = isRecord(stored) ? stored : undefined;
  const agoMs = marker ? Date.now() - finiteOr(marker.t, 0) : null;
  // The old marker was read above, before `markAlive` replaces it with an idle one. That
  // replacement is also why one death is reported at one start only.
  write('boot', { ua: navigator.userAgent.slice(-40), prevPhase: marker?.ph, prevAgoMs: agoMs });
  markAlive();
  // A marker without a usable time counts from 0, which makes it far older than three minutes, so
  // it is never taken for a death.
  if (marker?.ph !== 'match' || agoMs === null || agoMs >= DEATH.countsForMs) return;
  write('reload-in-match', { agoMs, last: marker.last });
  // Elsewhere it was the player who reloaded the page, or opened another tab.
  if (!isNativeShell() || platform.android) return;
  setTimeout(() => toast(t('match3d.log.interrupted'), DEATH.noticeMs), DEATH.noticeAfterMs);
}

function startBeat(): void {
  let beats = 0;
  let lastBeatAt: number | undefined;
  const beat = () => {
    const now = performance.now();
    // The first beat, and the first after a visibility change, has no predecessor and gives a gap
    // of 0. Beats are due every 500 ms, so a gap of 1600 ms is written as a stall, and one of 1500
    // ms is not.
    const gap = now - (lastBeatAt ?? now);
    if (gap > BEAT.stallAboveMs) write('stall', { ms: Math.round(gap) });
    lastBeatAt = now;
    beats += 1;
    if (phase === 'match' || beats % BEAT.idleMarkEvery === 0) markAlive();
    flush();
  };
  visibleInterval(beat, BEAT.everyMs, { catchUp: false });
  document.addEventListener('visibilitychange', () => {
    // Forgetting the last beat keeps the time spent hidden from being counted as a stall.
    lastBeatAt = undefined;
    write('visibility', { v: document.visibilityState });
  });
}

function write(ev: string, fields: N3LogEntry = {}): void {
  // The entry is built before the phase changes, so `net-start` itself carries `idle` and
  // `net-end` carries `match`. The event's fields come last and would replace a base field of the
  // same name.
  const entry = { t: Date.now(), up: Math.round(performance.now()), s: sid, ev, ph: phase, ...fields };
  if (ev === 'net-start') phase = 'match';
  if (ev === 'net-end') phase = 'idle';
  ring.push(entry);
  if (ring.length > RING.cutAbove) ring = ring.slice(-RING.kept);
  isDirty = true;
  if (!FREQUENT.includes(ev)) flush();
  if (sink) new Image().src = `https://${sink}/e?d=${encodeURIComponent(JSON.stringify(entry))}`;
}

function flush(): void {
  // The ring may hold up to 240 entries in memory, but storage never gets more than the newest
  // 200.
  if (isDirty) localStore.setJson(keys.n3Diag, ring.slice(-RING.kept));
  isDirty = false;
}

function markAlive(): void {
  localStore.setJson(keys.n3Alive, { t: Date.now(), ph: phase, last: lastEvent });
}
