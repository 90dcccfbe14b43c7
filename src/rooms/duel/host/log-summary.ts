// The diagnostics log as a few rows for the 3D status screen.
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import type { DiagnosticRow } from '../../../stage/gate/diagnostics';
import { matchLog, type N3LogEntry } from './log';

/**
 * An event in neither list is still notable, so a new event name shows up on the status screen
 * until it is added here. The element type is `unknown` because a stored entry's `ev` may be
 * anything.
 */
const QUIET_EVENTS: readonly unknown[] = [
  'visibility',
  'pagehide',
  'loop-gap',
  'frame-loaded',
  'view-requested',
  'first-input',
  'first-state',
  'guests-pending',
  'view-live',
  'view-swapped-in',
  'surfaces-released',
  'creature-packs',
  'net-start',
  'net-end',
];
/**
 * Only marks a row as not ok. `isNotable` decides beforehand whether there is a row at all.
 */
const BAD_EVENTS: readonly unknown[] = [
  'reload-in-match',
  'view-failed',
  'view-failed-2d',
  'end-for-drop',
  'away',
  'kick',
  'leave-lobby',
  'leave-match-home',
  'view-quit-leave',
  'memory-warning',
  'js-error',
  'js-reject',
  'net-fault',
  'veil-dropped',
  'bot-takeover',
];
const BAD_STATUS = /bot|failed|disconnected|peer-left/;
const STALL_MS = { notable: 3000, bad: 5000 };
const MOST = { rows: 10, valueLength: 110 };

/**
 * The totals count every entry given, while the rows below them are only the newest ten notable
 * ones, oldest of these first.
 */
export function netSummary(entries = matchLog.buffer()): DiagnosticRow[] {
  const count = (event: string) => entries.filter(({ ev }) => ev === event).length;
  const totals = `${count('net-start')} started, ${count('net-end')} ended, log ${entries.length} events`;
  const notable = entries.filter(isNotable).slice(-MOST.rows).map(rowOf);
  return [
    { k: 'Online matches (this device)', v: totals, ok: true },
    ...(notable.length ? notable : [{ k: 'Online log', v: 'nothing notable yet', ok: true }]),
  ];
}

/**
 * A boot matters only if the page before it was last marked as in a match. A stall of 2999 ms is
 * left out, one of 3000 ms is listed, and from 5000 ms `rowOf` marks it bad.
 */
function isNotable({ ev, prevPhase, ms }: N3LogEntry): boolean {
  if (ev === 'boot') return prevPhase === 'match';
  if (ev === 'stall') return finiteOr(ms, 0) >= STALL_MS.notable;
  return !QUIET_EVENTS.includes(ev);
}

/**
 * Uptime and page id are taken out so that they don't use up the 110 characters that `textOf`
 * leaves for the event's own fields.
 */
function rowOf({ t, up: _up, s: _page, ph, ev, ...fields }: N3LogEntry): DiagnosticRow {
  const time = new Date(finiteOr(t, 0)).toTimeString().slice(0, 'hh:mm:ss'.length);
  const isBad =
    BAD_EVENTS.includes(ev) ||
    (ev === 'status' && BAD_STATUS.test(String(fields.st))) ||
    (ev === 'stall' && finiteOr(fields.ms, 0) >= STALL_MS.bad);
  return { k: `${time} ${ev}${ph === 'match' ? ' (in match)' : ''}`, v: textOf(ev, fields), ok: !isBad };
}

function textOf(event: unknown, fields: N3LogEntry): string {
  if (event !== 'pace' || !isRecord(fields.f)) return JSON.stringify(fields).slice(0, MOST.valueLength);
  const { fps, cap, fi, sh, fh, bd, pf } = fields.f;
  const frames = `p50 ${fields.p50} p95 ${fields.p95} ms | fps ${fps} cap ${cap}`;
  return `${frames} | fire ${fi} shots ${sh} hid ${fh} drop ${bd}/${pf}`;
}
