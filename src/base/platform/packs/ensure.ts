// Making packs present: asking the download policy, downloading with one retry, storing, and keeping up with the index.
import { isRecord } from '../../../game/core/records';
import { messageOf, report } from '../../../game/core/report';
import { sleep } from '../with-timeout';
import { readFileTable } from './container';
import { download, type Progress } from './download';
import { entryOf, isCurrent, loadIndex } from './pack-index';
import { bytesOf, evict, evictLru, install, isPreinstalled, touch } from './shelf';
import { isEnabled, type PackEntry, PackError, type PackState, type StoredPack, wasDeferred } from './state';

export interface EnsureOptions {
  /** Nobody is waiting for it. */
  speculative?: boolean;
  noPrompt?: boolean;
  onProgress?: Progress;
}

interface PrefetchResult {
  ok: string[];
  failed: { name: string; error: string }[];
}

const PACKS_OFF = 'asset packs are off';

/** Resolves with the name once the pack is installed and current. Calls for one pack share one download. */
export function ensure(state: PackState, name: string, options: EnsureOptions = {}): Promise<string> {
  if (!isEnabled(state)) return Promise.reject(new PackError(PACKS_OFF));
  const running =
    state.downloads.get(name) ?? bring(state, name, options).finally(() => state.downloads.delete(name));
  state.downloads.set(name, running);
  return running;
}

/** One pack after the other. When the policy holds one back, the rest are not tried. */
export async function prefetch(
  state: PackState,
  names: string[],
  options: { user?: boolean; onProgress?: Progress } = {},
): Promise<PrefetchResult> {
  try {
    if (!isEnabled(state)) throw new PackError(PACKS_OFF);
    await loadIndex(state);
  } catch (error) {
    return { ok: [], failed: names.map((name) => ({ name, error: messageOf(error) })) };
  }
  const result: PrefetchResult = { ok: names.filter((name) => isCurrent(state, name)), failed: [] };
  const wanted = names.filter((name) => !result.ok.includes(name));
  const total = listedBytes(state, wanted);
  for (const [position, name] of wanted.entries()) {
    const earlier = listedBytes(state, wanted.slice(0, position));
    const onProgress = (received: number) => options.onProgress?.(earlier + received, total);
    try {
      result.ok.push(await ensure(state, name, { speculative: !options.user, noPrompt: true, onProgress }));
    } catch (error) {
      result.failed.push({ name, error: messageOf(error) });
      if (wasDeferred(error)) break;
    }
  }
  return result;
}

export async function sync(
  state: PackState,
  { autoUpdate = false } = {},
): Promise<Record<'updated' | 'removed' | 'stale', string[]>> {
  const result = { updated: [] as string[], removed: [] as string[], stale: [] as string[] };
  if (!isEnabled(state)) return result;
  await loadIndex(state, { isForced: true });
  // An index from the store may be older than the packs: only the server's word removes one.
  const mayRemove = state.loaded?.from === 'server';
  for (const name of [...state.installed.keys()]) {
    if (!entryOf(state, name) && mayRemove && !isPreinstalled(state, name)) {
      await evict(state, name);
      result.removed.push(name);
    } else if (!isCurrent(state, name)) {
      result[autoUpdate && (await update(state, name)) ? 'updated' : 'stale'].push(name);
    }
  }
  return result;
}

export function listedBytes(state: PackState, names: readonly string[]): number {
  return names.reduce((sum, name) => sum + (entryOf(state, name)?.bytes ?? 0), 0);
}

/** False when the policy holds it back. */
async function update(state: PackState, name: string): Promise<boolean> {
  try {
    await ensure(state, name, { speculative: true, noPrompt: true });
    return true;
  } catch (error) {
    if (wasDeferred(error)) return false;
    throw error;
  }
}

async function bring(state: PackState, name: string, options: EnsureOptions): Promise<string> {
  await loadIndex(state);
  const entry = entryOf(state, name);
  if (!entry) throw new PackError(`unknown pack: ${name}`);
  if (isCurrent(state, name)) return name;
  await passGate(state, name, entry, options);
  const blob = await download(state, name, entry, options.onProgress).catch(async (error) => {
    if (!(error instanceof PackError && error.code)) throw error;
    report('packs.download', error);
    await sleep(state.retryDelayMs);
    return download(state, name, entry, options.onProgress);
  });
  const table = await readFileTable(blob);
  const pack = { version: entry.version, bytes: entry.bytes, blob };
  await storeMakingRoom(state, name, pack);
  install(state, name, pack, table);
  await touch(state, name);
  return name;
}

/** A download that somebody waits for is held by the policy, and starts by itself when the network allows. */
async function passGate(
  state: PackState,
  name: string,
  { bytes }: PackEntry,
  { speculative, noPrompt }: EnsureOptions,
): Promise<void> {
  const verdict = await state.net?.gate({ bytes, speculative, noPrompt });
  if (!verdict || verdict.ok) return;
  if (!speculative) {
    state.net?.defer(name, async () => {
      await ensure(state, name, { noPrompt });
      globalThis.dispatchEvent?.(new CustomEvent('mv3d-pack', { detail: { resumed: name } }));
    });
  }
  throw new PackError(`pack download deferred: ${verdict.reason}`, 'net-deferred', verdict.reason);
}

/** On a full disk only creature packs give way. */
async function storeMakingRoom(state: PackState, name: string, pack: StoredPack): Promise<void> {
  try {
    await state.store?.put(name, pack);
  } catch (error) {
    if (!isRecord(error) || error.name !== 'QuotaExceededError') throw error;
    const installed = [...state.installed.keys()];
    const keep = [name, ...installed.filter((other) => entryOf(state, other)?.kind !== 'creature')];
    await evictLru(state, bytesOf(state, installed) - pack.bytes, keep);
    await state.store?.put(name, pack).catch((stillFull) => {
      report('packs.quota', stillFull);
      throw stillFull;
    });
  }
}
