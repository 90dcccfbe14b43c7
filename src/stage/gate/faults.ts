// The memory of failed matches. A mode that keeps failing drops to the low tier, and then out of 3D.
import { finiteOr } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord, mapValues, setFields } from '../../game/core/records';
import type { LiveKind } from '../../game/wire/match-request';
import { config } from './config';
import { appBuild, currentDevice, deviceClass } from './device';
import { note, stat } from './log';
import { readRecord, stamp, writeValue } from './store';

interface ModeFaults {
  /** Since the last demotion. */
  n: number;
  low: boolean;
  locked: boolean;
}

/**
 * Holds one total over all modes beside a count for each mode. The total decides a lock only in a
 * record without `by`.
 */
interface Render3dFaults {
  n: number;
  kinds: string[];
  epoch: number;
  build: string;
  at?: number;
  /** Missing in records from before faults were counted by mode. */
  by?: Record<string, ModeFaults>;
}

const FORGIVEN_AFTER_MS = 7 * 24 * 60 * 60_000;
const MOST = { kinds: 8, nameLength: 24, counterLength: 16 };
const MODES_THAT_LOCK_ALL = 2;
/** The first of these is more likely the network's doing than the device's. */
const FREE_KIND = 'load-failed';

/**
 * Reading can also forget: an outdated or week-old record is replaced in storage by an empty one
 * without `at` and `by`, so the locks of all modes go with it.
 */
export function faults(): Render3dFaults {
  const record = storedFaults();
  const { unlockEpoch } = config();
  const build = currentBuild();
  // An empty build on either side doesn't count as a change, so a read before the device is known
  // doesn't drop the faults on that ground.
  const isOutdated = record.epoch < unlockEpoch || Boolean(build && record.build && build !== record.build);
  const isForgiven = record.at !== undefined && Date.now() - record.at > FORGIVEN_AFTER_MS;
  if (!isOutdated && !isForgiven) return record;
  const fresh = { n: 0, kinds: [], epoch: unlockEpoch, build: build || record.build };
  writeValue('faults', fresh);
  return fresh;
}

export function noteFault(
  kind: string,
  givenMode?: string | null,
  givenTier?: string | null,
): Render3dFaults {
  const record = faults();
  const live = readRecord('live');
  const mode = String(givenMode || live?.kind || '?').slice(0, MOST.nameLength);
  // A new entry is not yet part of the record and gets in through `by` below. `countAgainst`
  // changes it in place, so that call has to come before the write.
  const ofMode = own(record.by ?? {}, mode) ?? { n: 0, low: false, locked: false };
  // The first failed load goes into `kinds` without being counted, and its name there makes the
  // next one count.
  if (kind !== FREE_KIND || record.kinds.includes(FREE_KIND)) {
    record.n += 1;
    countAgainst(mode, ofMode, givenTier || live?.tier);
  }
  const updated = {
    n: record.n,
    kinds: [...record.kinds, kind.slice(0, MOST.nameLength)].slice(-MOST.kinds),
    epoch: config().unlockEpoch,
    build: currentBuild() || record.build,
    at: Date.now(),
    by: { ...record.by, [mode]: ofMode },
  };
  writeValue('faults', updated);
  stat(`fb_${kind.replace(/[^a-z\d]/gi, '').slice(0, MOST.counterLength)}`);
  countByClass('fault');
  return updated;
}

/**
 * Takes one fault back from the total and one from the mode, neither below zero. `low` and
 * `locked` stay as they are.
 */
export function noteClean(mode?: LiveKind): void {
  const record = faults();
  const ofMode = own(record.by ?? {}, mode ?? readRecord('live')?.kind);
  const owing = [record, ofMode].filter((count) => count !== undefined).filter(({ n }) => n > 0);
  for (const count of owing) count.n -= 1;
  // `ofMode` lies inside `record.by`, so writing the record saves both counts. With nothing owed
  // `at` keeps its value; otherwise further clean matches would put off the week after which a
  // lock ends.
  if (owing.length) writeValue('faults', { ...record, at: Date.now() });
}

/** Without a mode: whether 3D as a whole is locked. */
export function locked(mode?: LiveKind): boolean {
  const { n, by } = faults();
  if (!by) return n >= config().maxFaults;
  if (mode) return own(by, mode)?.locked ?? false;
  return Object.values(by).filter((ofMode) => ofMode.locked).length >= MODES_THAT_LOCK_ALL;
}

/**
 * A locked mode no longer counts as demoted, though its `low` may still be set.
 */
export function demoted(mode: LiveKind): boolean {
  const ofMode = own(faults().by ?? {}, mode);
  return Boolean(ofMode?.low && !ofMode.locked);
}

/** Counts the event, and once more under this device's class. */
export function countByClass(event: string): void {
  stat(event);
  stat(`${event}_${deviceClass(currentDevice()?.model)?.toLowerCase() ?? 'x'}`);
}

/** The native app's build, else the page's. Empty until the device was read and it is known which applies. */
function currentBuild(): string {
  return currentDevice() ? appBuild() || stamp() : '';
}

/**
 * With `maxFaults` at 2, two faults on the high tier set `low` and put `n` back to 0, and two more
 * lock the mode. On the low tier, or an unknown one, the first two lock it at once.
 */
function countAgainst(mode: string, ofMode: ModeFaults, tier: unknown): void {
  if (ofMode.locked) return;
  ofMode.n += 1;
  if (ofMode.n < config().maxFaults) return;
  if (!ofMode.low && tier && tier !== 'low') {
    setFields(ofMode, { low: true, n: 0 });
    stat('demote');
    note(`match:${mode}`, 'faults: this mode now plays the low tier');
  } else {
    ofMode.locked = true;
    stat('lock');
    note(`match:${mode}`, 'faults on the low tier: this mode is locked until the next build');
  }
}

function storedFaults(): Render3dFaults {
  const { n, kinds, epoch, build, at, by } = readRecord('faults') ?? {};
  // Storage may hold anything, so the fields are brought to their types here. Without a numeric
  // `at` the record doesn't age.
  return {
    n: finiteOr(n, 0),
    kinds: Array.isArray(kinds) ? kinds.map(String) : [],
    epoch: finiteOr(epoch, 0),
    build: String(build ?? ''),
    ...(typeof at === 'number' && { at }),
    ...(isRecord(by) && { by: mapValues(by, modeFaultsOf) }),
  };
}

function modeFaultsOf(stored: unknown): ModeFaults {
  const fields = isRecord(stored) ? stored : {};
  return { n: finiteOr(fields.n, 0), low: fields.low === true, locked: fields.locked === true };
}
