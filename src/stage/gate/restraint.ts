// Reasons to keep the menus' viewers flat: a weak device, or a surface whose frame has just failed.
import { localStore } from '../../base/platform/storage';
import { reducedMotion } from '../../base/ui/feel/motion';
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { MV } from '../../game/core/registry';
import { note } from './log';
import { crashLoop } from './sentinel';
import { isPilotBuild, LS, stamp } from './store';

export const COOL_MS = 20_000;
const MOST_STRIKES = 3;
const LEAST_MEMORY_GB = 3;
const CLEARED_BY_PILOT = [LS.faults, LS.live, LS.deaths, LS.alive, keys.gfxAutoLow, keys.autoTier3d];

/**
 * Held in memory only, so a reload forgets the strikes.
 */
const strikes = new Map<string, { n: number; at: number }>();

export function lowReasons(): string[] {
  const quality = MV.render?.quality;
  const isChosen = quality?.mode === 'low';
  // An entry is either a reason or no string at all, and the filter keeps the strings. A browser
  // that doesn't tell its memory is taken to have 3 GB, which is not below the limit.
  return [
    reducedMotion() && 'reduce-motion',
    quality?.low && isChosen && 'performance-mode',
    quality?.low && !isChosen && !isPilotBuild() && 'auto-low',
    finiteOr(Reflect.get(navigator, 'deviceMemory'), LEAST_MEMORY_GB) < LEAST_MEMORY_GB && 'device-memory',
    crashLoop() && 'crash-loop',
  ].filter((reason) => typeof reason === 'string');
}

export function lowDevice(surface?: string): boolean {
  const reasons = lowReasons();
  if (reasons.length && surface) note(surface, `low device: ${reasons.join(',')}`);
  return reasons.length > 0;
}

/**
 * The count doesn't fall when a rest is over, so three failures far apart also end in giving up,
 * unless `clearStrikes` came between.
 */
export function strike(key: string, why?: string): number {
  const n = (strikes.get(key)?.n ?? 0) + 1;
  strikes.set(key, { n, at: Date.now() });
  const outlook = n >= MOST_STRIKES ? 'gave up for this session' : `retry in ${COOL_MS / 1000}s`;
  note(key, `${why || 'failed'} (${outlook})`);
  return n;
}

export function struck(key: string): boolean {
  const record = strikes.get(key);
  return record !== undefined && (record.n >= MOST_STRIKES || Date.now() - record.at < COOL_MS);
}

export function clearStrikes(): void {
  strikes.clear();
}

/** Every new pilot build starts with a clean slate. True when it just did. */
export function newBuild(): boolean {
  const isNew = isPilotBuild() && stamp() && localStore.get(keys.pilotStamp) !== stamp();
  // The stamp is saved before anything is cleared. If that fails nothing is cleared, since
  // otherwise each page start would pass for a new build and wipe the faults again.
  if (!isNew || !localStore.set(keys.pilotStamp, stamp())) return false;
  for (const key of CLEARED_BY_PILOT) localStore.remove(key);
  const quality = MV.render?.quality;
  // Only an automatic quality is measured anew; a fixed mode stays as it was set.
  if (quality?.mode === 'auto') quality.resetAuto?.();
  note('pilot', `new build ${stamp()}: cleared faults, auto-low and benchmark`);
  return true;
}
