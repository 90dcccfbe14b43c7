// Packs that need no download: those in the store, those that came with the app, and those that the phone
// fetched while the app was closed.
import { isRecord } from '../../../game/core/records';
import { readFileTable } from './container';
import { sha256Of } from './hashing';
import { fallbackIndex, loadBundledIndex, usableEntries } from './pack-index';
import { NOT_A_PACK } from './pack-store';
import { install, touch } from './shelf';
import {
  addressIn,
  orReport,
  type PackEntries,
  type PackEntry,
  type PackState,
  type StoredPack,
} from './state';

interface LocalFolder {
  base: string;
  /** It came with the app and is signed with it, so the size of its packs is check enough. */
  isBundled: boolean;
}

/** A stored container that cannot be read is deleted. */
export async function installStored(state: PackState): Promise<string[]> {
  const storedKeys = ((await orReport('packs.store.del', state.store?.keys())) ?? []).map(String);
  const names: string[] = [];
  for (const name of storedKeys.filter((key) => !key.startsWith(NOT_A_PACK))) {
    const stored = await orReport('packs.store.read', state.store?.get(name));
    if (!isStoredPack(stored)) continue;
    try {
      const table = await readFileTable(stored.blob);
      // Installing it again would revoke the addresses that are handed out, under files still being loaded.
      const installed = state.installed.get(name);
      if (!installed || installed.version !== stored.version) install(state, name, stored, table);
      names.push(name);
    } catch {
      await orReport('packs.store.del', state.store?.del(name));
    }
  }
  return names;
}

/** Runs once for each manager. */
export function seedBundled(state: PackState): Promise<string[]> {
  state.bundledSeeding ??= takeBundled(state);
  return state.bundledSeeding;
}

/** Installs the packs of a local folder, each verified by its hash. */
export function seedFrom(state: PackState, base: string, packs: unknown): Promise<string[]> {
  return seed(state, { base, isBundled: false }, usableEntries(packs));
}

export async function seedFromNative(state: PackState): Promise<string[]> {
  const { bgAssets } = state;
  const listing = await bgAssets?.list();
  if (!bgAssets || !listing?.dir) return [];
  const base = state.fileSrc?.(addressIn(`file://${listing.dir}`, '')) ?? '';
  const entries = usableEntries((isRecord(listing.packs) && listing.packs.packs) || listing.packs);
  const seeded = await seed(state, { base, isBundled: false }, entries);
  const names = Object.keys(entries).filter((name) => state.installed.has(name));
  const have = Object.fromEntries([...state.installed].map(([name, { version }]) => [name, version]));
  await orReport('packs.ba.done', bgAssets.done({ names, have }));
  return seeded;
}

async function takeBundled(state: PackState): Promise<string[]> {
  if (!state.store || !state.flagOn()) return [];
  const names = await seed(
    state,
    { base: state.bundledBase, isBundled: true },
    await loadBundledIndex(state),
  );
  const fallback = state.loaded ? undefined : await fallbackIndex(state, Number.NEGATIVE_INFINITY);
  state.loaded ??= fallback;
  return names;
}

async function seed(state: PackState, folder: LocalFolder, entries: PackEntries): Promise<string[]> {
  if (!state.store || !folder.base || !state.flagOn()) return [];
  const names: string[] = [];
  for (const [name, entry] of Object.entries(entries)) {
    if (state.installed.has(name)) continue;
    const tag = folder.isBundled ? 'packs.bundled' : 'packs.seed';
    await orReport(tag, seedOne(state, folder, name, entry));
    if (state.installed.has(name)) names.push(name);
  }
  return names;
}

async function seedOne(
  state: PackState,
  { base, isBundled }: LocalFolder,
  name: string,
  entry: PackEntry,
): Promise<void> {
  const response = await state.fetch(addressIn(base, entry.file));
  if (!response.ok) throw new Error(`local pack missing: ${response.status}`);
  const blob = await response.blob();
  if (blob.size !== entry.bytes) throw new Error('local pack size mismatch');
  if (!isBundled && (await sha256Of(blob, state.hashTimeoutMs)) !== entry.sha256)
    throw new Error('local pack hash mismatch');
  const table = await readFileTable(blob);
  const fetched: StoredPack = {
    version: entry.version,
    bytes: entry.bytes,
    blob,
    ...(isBundled && { bundled: true }),
  };
  // The stored copy lies on disk, where the fetched one would stay in memory.
  const stored = await orReport(
    'packs.local.write',
    state.store?.put(name, fetched).then(() => state.store?.get(name)),
  );
  install(state, name, isStoredPack(stored) ? stored : fetched, table);
  if (!isBundled) await touch(state, name);
}

function isStoredPack(value: unknown): value is StoredPack {
  return isRecord(value) && value.blob instanceof Blob && typeof value.bytes === 'number';
}
