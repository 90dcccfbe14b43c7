// The index that says which packs there are: from the server, else as last stored, else as preinstalled.
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';
import { INDEX_KEY, NOT_A_PACK } from './pack-store';
import {
  addressIn,
  orReport,
  type PackEntries,
  type PackEntry,
  type PackIndex,
  type PackState,
} from './state';

/** With only the preinstalled index to go by, the server is asked again at most this often. */
const RETRY_AFTER_MS = 15_000;

export async function loadIndex(state: PackState, { isForced = false } = {}): Promise<PackIndex> {
  const { loaded } = state;
  // Only a preinstalled index falls due again. Tried at 100,000, it is still returned at 115,000,
  // and the server is asked from 115,001 on.
  const retryIsDue = loaded?.from === 'bundle' && state.now() - loaded.triedAt > RETRY_AFTER_MS;
  if (loaded && !isForced && !retryIsDue) return loaded.index;
  // Set before the fetch is awaited, so calls that come in meanwhile get the index at hand instead
  // of each starting a fetch.
  if (loaded) loaded.triedAt = state.now();
  const fresh = state.base
    ? await orReport('packs.index.fetch', fetchIndex(state, addressIn(state.base, 'index.json')))
    : undefined;
  if (fresh) {
    state.loaded = { index: fresh, from: 'server', triedAt: state.now() };
    await orReport('packs.index.write', state.store?.put(INDEX_KEY, fresh));
    return fresh;
  }
  // This also replaces an index that came from the server earlier. After a failed forced load
  // `from` is no longer `server`, which keeps `sync` from removing packs.
  state.loaded = await fallbackIndex(state, state.now());
  // Nothing stays in `state.loaded` in this case, so the next call tries everything again.
  if (!state.loaded) throw new Error('pack index unavailable');
  return state.loaded.index;
}

export async function fallbackIndex(state: PackState, triedAt: number): Promise<PackState['loaded']> {
  const stored = asIndex(await orReport('packs.index.read', state.store?.get(INDEX_KEY)));
  if (stored) return { index: stored, from: 'store', triedAt };
  // Copied, so that the index has its own object and not the one in `state.bundled`.
  const packs = { ...(await loadBundledIndex(state)) };
  return Object.keys(packs).length ? { index: { schema: 1, packs }, from: 'bundle', triedAt } : undefined;
}

export async function loadBundledIndex(state: PackState): Promise<PackEntries> {
  // The promise is kept, so callers at the same time wait for one read, and later ones don't
  // repeat it.
  state.bundledLoad ??= readBundledIndex(state);
  await state.bundledLoad;
  return state.bundled;
}

export function entryOf(state: PackState, name: string): PackEntry | undefined {
  return own(state.loaded?.index.packs ?? {}, name);
}

/** Installed, and not known to be out of date. */
export function isCurrent(state: PackState, name: string): boolean {
  // An installed pack that the index doesn't list counts as current, so packs work with no index
  // loaded. `sync` therefore looks for a missing entry before it asks this.
  const pack = state.installed.get(name);
  const entry = entryOf(state, name);
  return pack !== undefined && (!entry || entry.version === pack.version);
}

/** Leaves out what could not be fetched or would be taken for one of the store's own keys. */
export function usableEntries(packs: unknown): PackEntries {
  const usable: PackEntries = {};
  for (const [name, entry] of Object.entries(isRecord(packs) ? packs : {})) {
    // One unusable entry is left out by itself and doesn't spoil the rest of the index.
    if (isEntry(entry) && !name.startsWith(NOT_A_PACK)) usable[name] = entry;
  }
  return usable;
}

async function readBundledIndex(state: PackState): Promise<void> {
  if (!state.bundledBase) return;
  const index = await orReport(
    'packs.bundled.index',
    fetchIndex(state, addressIn(state.bundledBase, 'bundled.json')),
  );
  state.bundled = index?.packs ?? {};
}

async function fetchIndex(state: PackState, address: string): Promise<PackIndex | undefined> {
  // `no-store` goes past the browser's HTTP cache, which could otherwise hide a newly published
  // index.
  const response = await state.fetch(address, { cache: 'no-store' });
  if (!response.ok) throw new Error(`pack index failed: ${response.status}`);
  return asIndex(await response.json());
}

/**
 * The server's, the stored and the preinstalled index all pass through here. Any other schema
 * gives undefined, which `loadIndex` treats like a failed fetch and `fallbackIndex` like an empty
 * store.
 */
function asIndex(value: unknown): PackIndex | undefined {
  return isRecord(value) && value.schema === 1 && isRecord(value.packs)
    ? { schema: 1, packs: usableEntries(value.packs) }
    : undefined;
}

/**
 * `file` is needed to build the address, and `bytes` for the size check, the resume point and the
 * progress totals.
 */
function isEntry(entry: unknown): entry is PackEntry {
  return isRecord(entry) && typeof entry.file === 'string' && typeof entry.bytes === 'number';
}
