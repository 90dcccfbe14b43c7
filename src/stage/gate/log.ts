// Why things fell back from 3D, and how often things happened: for the diagnostics and the usage counts.
import { MVFunnel } from '../../base/backend/funnel';
import { localStore } from '../../base/platform/storage';
import { finiteOr } from '../../game/core/numbers';
import { isRecord, mapValues } from '../../game/core/records';
import { LS, readList, readRecord, writeValue } from './store';

/** The old page may hear of it before the new one's clock begins. */
const LEAVE_MARGIN_MS = 1000;
const MOST = { ring: 40, persisted: 20, lineLength: 160 };

/** How often each line was noted, oldest first. */
const ring = new Map<string, number>();

export function note(surface: string, text: string): void {
  const line = `${surface}: ${text}`;
  const seen = ring.get(line) ?? 0;
  ring.set(line, seen + 1);
  if (seen) return;
  for (const old of [...ring.keys()].slice(0, -MOST.ring)) ring.delete(old);
  console.info(`[3d-fallback] ${line}`);
  // Not through `writeValue`: its report of a failure would be noted here in turn.
  const entry = { k: line.slice(0, MOST.lineLength), t: Date.now() };
  localStore.setJson(LS.log, [...persistedLog(), entry].slice(-MOST.persisted));
}

export function recentNotes(): { line: string; times: number }[] {
  return [...ring].map(([line, times]) => ({ line, times }));
}

export function persistedLog(): { k: string; t: number }[] {
  return readList('log')
    .filter(isRecord)
    .map(({ k, t }) => ({ k: String(k), t: finiteOr(t, 0) }));
}

/**
 * A reload breaks off what is still loading, and the old page lives on for long enough to log that as failures. They are
 * the lines from after this page's own start.
 */
export function forgetBrokenOffLoads(): void {
  const leftAt = Date.now() - performance.now() - LEAVE_MARGIN_MS;
  const log = persistedLog();
  const kept = log.filter(({ t }) => t < leftAt);
  if (kept.length < log.length) localStore.setJson(LS.log, kept);
}

export function stat(name: string, amount = 1): void {
  const counts = stats();
  writeValue('stats', { ...counts, [name]: (counts[name] ?? 0) + (amount || 1) });
  MVFunnel.count(`r3d_${name}`);
}

function stats(): Record<string, number> {
  return mapValues(readRecord('stats') ?? {}, (count) => Math.trunc(finiteOr(count, 0)));
}
