// The page's recently used procedural props, bounded by their bytes.
import { buildProcProp, type ProcPropRecord } from './generator';

const CACHE_BYTES = 8 * 1024 * 1024;

/** In the order of use, the latest last. */
const cache = new Map<string, ProcPropRecord>();
const holders = new Map<ProcPropRecord, number>();
let cachedBytes = 0;

/** The cache owns the geometry. Whoever goes on drawing it calls `retainProcProp`. */
export function procProp(kind: string, theme: string, seed: number, lod: number): ProcPropRecord {
  const key = keyOf({ kind, theme, seed, lod });
  const known = cache.get(key);
  const prop = known ?? buildProcProp(kind, theme, seed, lod);
  cache.delete(key);
  cache.set(key, prop);
  if (!known) {
    cachedBytes += prop.bytes;
    evict();
  }
  return prop;
}

/** Keeps the geometry on the graphics card, even if the cache drops it, until `dispose` is called. */
export function retainProcProp(prop: ProcPropRecord): { dispose(): void } {
  holders.set(prop, (holders.get(prop) ?? 0) + 1);
  let held = true;
  const dispose = (): void => {
    if (!held) return;
    held = false;
    const left = (holders.get(prop) ?? 1) - 1;
    if (left > 0) holders.set(prop, left);
    else holders.delete(prop);
    freeIfUnused(prop);
  };
  return { dispose };
}

function evict(): void {
  for (const [key, prop] of cache) {
    if (cachedBytes <= CACHE_BYTES || cache.size === 1) return;
    cache.delete(key);
    cachedBytes -= prop.bytes;
    freeIfUnused(prop);
  }
}

function freeIfUnused(prop: ProcPropRecord): void {
  if (!holders.has(prop) && cache.get(keyOf(prop)) !== prop) prop.geo.dispose();
}

function keyOf({ kind, theme, seed, lod }: Pick<ProcPropRecord, 'kind' | 'theme' | 'seed' | 'lod'>): string {
  return `${kind}|${theme}|${seed}|${lod}`;
}
