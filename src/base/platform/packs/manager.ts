// The pack manager's face, assembled from the files beside it.

import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { setFields } from '../../../game/core/records';
import { register } from '../../../game/core/registry';
import { urlSwitch } from '../address';
import { redirectAssets } from '../assets';
import { nativeBridge } from '../native-bridge';
import { creaturePacks } from './creature-packs';
import { ensure, prefetch, sync } from './ensure';
import { isCurrent, loadBundledIndex, loadIndex } from './pack-index';
import { idbStore } from './pack-store';
import { installStored, seedBundled, seedFrom, seedFromNative } from './seeding';
import { evict, evictFamily, evictLru, evictStale, hasPath, touch, urlOf } from './shelf';
import { bundledPackBase, packBase } from './source';
import { isEnabled, orReport, type PackSettings, type PackState } from './state';

/**
 * Derived from the returned object, so a member added there appears in this type and in the
 * registry's without further edits.
 */
export type Packs = ReturnType<typeof createPacks>;

const PHONE_SIDE_PX = 500;

/**
 * Each call builds its own state with fresh maps, so two managers share no installed packs or
 * running downloads unless their settings point at the same store.
 */
export function createPacks(settings: PackSettings) {
  const state: PackState = {
    ...settings,
    installed: new Map(),
    lookup: new Map(),
    bundled: {},
    downloads: new Map(),
  };
  // Fixes the state as first argument and keeps the types of the rest: `has('x')` runs
  // `isCurrent(state, 'x')`.
  const bound = <Values extends unknown[], Result>(
    operation: (state: PackState, ...values: Values) => Result,
  ) => {
    return (...values: Values) => operation(state, ...values);
  };
  return {
    init: bound(init),
    seedBundled: bound(seedBundled),
    seedFrom: bound(seedFrom),
    index: () => loadIndex(state),
    // Null means that no index is loaded yet, unlike an empty list. This never starts a load;
    // `index` does.
    names: () => (state.loaded ? Object.keys(state.loaded.index.packs) : null),
    bundledNames: async () => Object.keys(await loadBundledIndex(state)),
    has: bound(isCurrent),
    hasPath: bound(hasPath),
    url: bound(urlOf),
    ensure: bound(ensure),
    prefetch: bound(prefetch),
    sync: bound(sync),
    touch: bound(touch),
    evict: bound(evict),
    evictStale: bound(evictStale),
    evictFamily: bound(evictFamily),
    evictLru: bound(evictLru),
    status: bound(status),
    installRewriter: bound(installRewriter),
    // Dropping the loaded index makes the next `loadIndex` ask the new base. Installed packs stay,
    // and until an index is loaded again each of them counts as current.
    config: ({ base }: { base: string }): void => void setFields(state, { base, loaded: undefined }),
    creature: creaturePacks(state),
  };
}

/** Makes this page's manager and registers it as `MV.packs`. */
export function createPagePacks(overrides: Partial<PackSettings>): Packs {
  const bridge = nativeBridge();
  // The overrides are spread last and win over the defaults, which is how a 3D page replaces
  // `flagOn`.
  const packs = createPacks({
    base: packBase(),
    bundledBase: bundledPackBase(),
    store: globalThis.indexedDB ? idbStore(keys.idb.packs) : undefined,
    // The wrapper is needed because the browser's `fetch` throws when called as a method of
    // another object, as in `state.fetch(...)`.
    fetch: (address, options) => fetch(address, options),
    // The flags are read at each call, so switching one takes effect without building a new
    // manager.
    flagOn: () => funFlags.on('assetPacks') || funFlags.on('render3d'),
    creatureFlag: () => funFlags.on('creaturePacks3d'),
    // Worked out at each call from the current window size. The address switch `texfull=1` gives
    // the tablet set on any screen.
    tex: () => (urlSwitch('texfull') !== '1' && isPhoneScreen(innerWidth, innerHeight) ? 'phone' : 'tablet'),
    now: Date.now,
    idleMs: 20_000,
    retryDelayMs: 2000,
    hashTimeoutMs: 30_000,
    bgAssets: bridge?.bgAssets,
    fileSrc: (address) => bridge?.fileSrc?.(address) ?? '',
    ...overrides,
  });
  register('packs', packs);
  return packs;
}

/**
 * The shorter side decides, so turning the device changes nothing: 390 by 844 and 844 by 390 both
 * give 390, a phone, while 768 by 1024 gives 768, a tablet.
 */
function isPhoneScreen(width: number, height: number): boolean {
  return Math.min(width, height) <= PHONE_SIDE_PX;
}

/** The names of the packs now installed. */
async function init(state: PackState): Promise<string[]> {
  // Without a store nothing is installed or seeded, and asset addresses are not redirected.
  if (!state.store) return [];
  const stored = await installStored(state);
  // This comes after the stored packs are in place and before the seeding, so assets can already
  // be served from stored packs while seeding runs. The redirect looks at the state on each
  // request, so it needs no second call afterwards.
  if (state.flagOn()) installRewriter(state);
  const bundled = (await orReport('packs.bundled.seed', seedBundled(state))) ?? [];
  const native = (await orReport('packs.ba.seed', seedFromNative(state))) ?? [];
  // A pack can turn up in more than one list, and the set keeps each name once: `a, b` stored and
  // `b` bundled give `a, b`.
  return [...new Set([...stored, ...bundled, ...native])];
}

/** Every file is asked for through `assetUrl`, so that is the one place where packs step in. */
function installRewriter(state: PackState): void {
  redirectAssets((path) => urlOf(state, path) ?? undefined);
}

/**
 * A plain summary that leaves out the blobs: for each pack its version, its size and the number of
 * entries in its file table.
 */
function status(state: PackState) {
  const installed = [...state.installed].map(
    ([name, { version, table, bytes }]) => [name, { version, files: table.size, bytes }] as const,
  );
  return { enabled: isEnabled(state), base: state.base, installed: Object.fromEntries(installed) };
}

/**
 * Adds the type of `packs` to the registry's module list by declaration merging; it produces no
 * code at run time.
 */
declare module '../../../game/core/registry' {
  interface Modules {
    packs: Packs;
  }
}
