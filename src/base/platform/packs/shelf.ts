// The installed packs: putting one up, finding a file in them, and taking packs away again.
// Files are served as slices of their container and never copied out.
import { finiteOr } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';
import { type FileTable, mediaTypeOf, pathKeyOf } from './container';
import { META_PREFIX, PART_PREFIX } from './pack-store';
import { orReport, type PackState, type StoredPack } from './state';

/** Packs that come in epochs: the first group is the epoch, the second what the packs of one line share. */
const EPOCH_NAMES = [/^3d(\d{1,3})-()(?:low|high)$/, /^cr3d(\d{1,3})-(.+?)(?:-hd)?$/];

/** The latest installed pack wins a path that several hold. */
export function install(state: PackState, name: string, stored: StoredPack, table: FileTable): void {
  uninstall(state, name);
  const pack = { ...stored, table, urls: new Map<string, string>() };
  state.installed.set(name, pack);
  for (const pathKey of table.keys()) state.lookup.set(pathKey, pack);
}

export function hasPath(state: PackState, address: string): boolean {
  return state.lookup.has(pathKeyOf(address) ?? '');
}

/** An address that answers with the pack's copy of the file; null when no pack holds it. */
export function urlOf(state: PackState, address: string): string | null {
  const pathKey = pathKeyOf(address) ?? '';
  const pack = state.lookup.get(pathKey);
  const file = pack?.table.get(pathKey);
  if (!pack || !file) return null;
  const url =
    pack.urls.get(pathKey) ??
    URL.createObjectURL(pack.blob.slice(file.offset, file.offset + file.length, mediaTypeOf(pathKey)));
  pack.urls.set(pathKey, url);
  return url;
}

export async function touch(state: PackState, name: string): Promise<void> {
  if (state.installed.has(name))
    await orReport('packs.touch', state.store?.put(META_PREFIX + name, { usedAt: state.now() }));
}

export function isPreinstalled(state: PackState, name: string): boolean {
  return Boolean(own(state.bundled, name) ?? state.installed.get(name)?.bundled);
}

export async function evict(state: PackState, name: string): Promise<void> {
  uninstall(state, name);
  for (const key of [name, PART_PREFIX + name, META_PREFIX + name])
    await orReport('packs.evict', state.store?.del(key));
}

/** Removes the packs that a later epoch of their line has replaced. */
export function evictStale(state: PackState): Promise<string[]> {
  const packs = [...state.installed.keys()].flatMap((name) => {
    const [, epoch, line] = EPOCH_NAMES.map((pattern) => pattern.exec(name)).find(Boolean) ?? [];
    return epoch && !isPreinstalled(state, name) ? [{ name, line, epoch: Number(epoch) }] : [];
  });
  const stale = packs.filter((pack) =>
    packs.some(({ line, epoch }) => line === pack.line && epoch > pack.epoch),
  );
  return evictAll(
    state,
    stale.map(({ name }) => name),
  );
}

/** Removes packs and half-finished downloads whose names begin with `prefix`. */
export async function evictFamily(
  state: PackState,
  prefix: string,
  keep: readonly string[] = [],
): Promise<string[]> {
  const storedKeys = ((await orReport('packs.resume', state.store?.keys())) ?? []).map(String);
  const partial = storedKeys
    .filter((key) => key.startsWith(PART_PREFIX))
    .map((key) => key.slice(PART_PREFIX.length));
  const family = [...new Set([...state.installed.keys(), ...partial])].filter((name) =>
    name.startsWith(prefix),
  );
  return evictAll(
    state,
    family.filter((name) => !keep.includes(name) && !isPreinstalled(state, name)),
  );
}

/** Removes the longest unused of `names` until they fit. Protected packs count but stay, so the target may be missed. */
export async function evictLru(
  state: PackState,
  targetBytes: number,
  keep: readonly string[] = [],
  names = [...state.installed.keys()],
): Promise<string[]> {
  const packs = await Promise.all(
    names.map(async (name) => ({ name, usedAt: await lastUseOf(state, name) })),
  );
  const removed: string[] = [];
  let total = bytesOf(state, names);
  for (const { name } of packs.sort((first, second) => first.usedAt - second.usedAt)) {
    if (total <= targetBytes) break;
    if (keep.includes(name) || isPreinstalled(state, name)) continue;
    total -= bytesOf(state, [name]);
    removed.push(name);
  }
  return evictAll(state, removed);
}

export function bytesOf(state: PackState, names: readonly string[]): number {
  return names.reduce((sum, name) => sum + (state.installed.get(name)?.bytes ?? 0), 0);
}

async function evictAll(state: PackState, names: string[]): Promise<string[]> {
  for (const name of names) await evict(state, name);
  return names;
}

async function lastUseOf(state: PackState, name: string): Promise<number> {
  const meta = await orReport('packs.meta.read', state.store?.get(META_PREFIX + name));
  return isRecord(meta) ? finiteOr(meta.usedAt, 0) : 0;
}

function uninstall(state: PackState, name: string): void {
  const pack = state.installed.get(name);
  if (!pack) return;
  for (const pathKey of pack.table.keys())
    if (state.lookup.get(pathKey) === pack) state.lookup.delete(pathKey);
  for (const url of pack.urls.values()) URL.revokeObjectURL(url);
  state.installed.delete(name);
}
