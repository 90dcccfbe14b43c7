// A species' model comes in several packs: rebuilds (epochs) and texture sizes. This picks the one for this device.
import { own } from '../../../game/core/own';
import { attempt, messageOf } from '../../../game/core/report';
import { sleep } from '../with-timeout';
import type { Progress } from './download';
import { type EnsureOptions, ensure, listedBytes } from './ensure';
import { entryOf, isCurrent, loadIndex } from './pack-index';
import { bytesOf, evictLru } from './shelf';
import { isEnabled, orReport, type PackEntry, PackError, type PackState, wasDeferred } from './state';

interface CreaturePrefetchOptions extends EnsureOptions {
  /** The most packs to fetch, and the most bytes that all chosen creature packs may take. 0 is no limit. */
  max?: number;
  budgetBytes?: number;
  /**
   * Rest between two species; the first one starts without it.
   */
  pauseMs?: number;
  /**
   * Asked before each species, and once more after the pause.
   */
  stop?(): boolean;
  /** The player asked for it. */
  user?: boolean;
}

/**
 * `ready` and `missing` share out `need`. A failed download is missing too, so `missing` can hold
 * names while `timedOut` is false.
 */
interface CreatureWait {
  need: string[];
  ready: string[];
  missing: string[];
  timedOut: boolean;
}

export function creaturePacks(state: PackState) {
  return {
    spBase,
    names: () => speciesWithPacks(state),
    state: (sp: string) => readiness(state, spBase(sp)),
    packName: (sp: string) => bestPack(state, spBase(sp)),
    // Species with no pack at all are left out: they count as needed, not as outdated.
    upgrades: () =>
      speciesWithPacks(state)
        .filter((sp) => hasAnyPack(state, sp))
        .map((sp) => bestPack(state, sp))
        .filter((name) => !isCurrent(state, name)),
    ensure: (sp: string, options?: EnsureOptions) => ensureSpecies(state, sp, options),
    prefetch: (species: string[], options: CreaturePrefetchOptions = {}) =>
      prefetchSpecies(state, species, options),
    ensureWithin: (species: string[], ms: number, options: { onProgress?: Progress } = {}) =>
      ensureWithin(state, species, ms, options.onProgress),
    evictLru: (targetBytes: number, keep?: string[]) =>
      evictLru(state, targetBytes, keep, installedBestPacks(state)),
  };
}

/** "voltfox-b.foe" gives "voltfox". */
function spBase(id: string): string {
  // The ending ".foe" has to go first, because the letter is only recognised at the end of the
  // text.
  return id.replace(/\.foe$/, '').replace(/-[abc]$/, '');
}

/** The newest epoch; then this screen's texture size, then none, then the other. Empty when there is no pack. */
function bestPack(state: PackState, sp: string): string {
  // Compares numbers, so 10 ranks above 9, which text order would reverse. An epoch without digits
  // after its first two characters counts as 0.
  const epochOf = ({ epoch }: PackEntry) => Number.parseInt(String(epoch).slice(2), 10) || 0;
  // 0 for the screen's own texture size, 1 for a pack that names none, 2 for another size. It
  // decides only between equal epochs.
  const misfitOf = ({ tex }: PackEntry) => (tex ? Number(tex !== state.tex()) * 2 : 1);
  const candidates = creatureEntries(state).filter(([, entry]) => entry.sp === sp);
  candidates.sort(
    ([, first], [, second]) => epochOf(second) - epochOf(first) || misfitOf(first) - misfitOf(second),
  );
  return candidates[0]?.[0] ?? '';
}

/**
 * Any installed pack of the species gives "have", even one of an older epoch; `upgrades` is what
 * finds those.
 */
function readiness(state: PackState, sp: string): 'none' | 'have' | 'need' {
  if (!state.creatureFlag() || !bestPack(state, sp)) return 'none';
  return hasAnyPack(state, sp) ? 'have' : 'need';
}

function hasAnyPack(state: PackState, sp: string): boolean {
  // Knows an installed pack by its name when neither the index nor the bundled list has an entry
  // for it: "cr12-voltfox-hd" belongs to "voltfox".
  const ownName = new RegExp(`^cr\\d{1,3}-${sp.replace(/[^a-z0-9]/g, '')}(-hd)?$`);
  const isOfSpecies = (entry?: PackEntry) => entry?.kind === 'creature' && entry.sp === sp;
  return [...state.installed.keys()].some(
    (name) =>
      isOfSpecies(entryOf(state, name)) || isOfSpecies(own(state.bundled, name)) || ownName.test(name),
  );
}

async function ensureSpecies(state: PackState, sp: string, options?: EnsureOptions): Promise<string> {
  if (!state.creatureFlag()) throw new PackError('creature packs are off');
  // Must come before `bestPack`, which reads the loaded index and finds nothing without it.
  await loadIndex(state);
  const name = bestPack(state, spBase(sp));
  if (!name) throw new PackError(`no creature pack for ${sp}`);
  return ensure(state, name, options);
}

async function prefetchSpecies(state: PackState, species: string[], options: CreaturePrefetchOptions) {
  const { max = 0, budgetBytes = 0, pauseMs = 0, stop = () => false } = options;
  const result: { ok: string[]; failed: { sp: string; error: string }[] } = { ok: [], failed: [] };
  // Fetches one species at a time, in the order given; the list is drawn up once, before the first
  // download.
  for (const [position, sp] of (await neededOf(state, species)).entries()) {
    // Worked out anew in each round, since the packs just fetched now count as installed. With a
    // budget of 50, 30 installed and 25 to come make 55, and the loop ends there without trying a
    // smaller pack. Only successes count towards `max`.
    const bytesAfter = bytesOf(state, installedBestPacks(state)) + listedBytes(state, [bestPack(state, sp)]);
    if (stop() || (max > 0 && result.ok.length >= max) || (budgetBytes > 0 && bytesAfter > budgetBytes))
      break;
    if (position > 0 && pauseMs > 0) {
      await sleep(pauseMs);
      // The answer may have changed during the pause.
      if (stop()) break;
    }
    try {
      // Unless the player asked for it, `speculative` and `noPrompt` are set over whatever the
      // caller passed.
      result.ok.push(
        await ensureSpecies(
          state,
          sp,
          options.user ? options : { ...options, speculative: true, noPrompt: true },
        ),
      );
    } catch (error) {
      result.failed.push({ sp, error: messageOf(error) });
      // A deferred download ends the round, though it is still listed as failed. After other
      // errors the next species gets its turn.
      if (wasDeferred(error)) break;
    }
  }
  return result;
}

/** Waits at most `ms`. Downloads that are still running then go on. */
async function ensureWithin(
  state: PackState,
  species: string[],
  ms: number,
  onProgress?: Progress,
): Promise<CreatureWait> {
  const need = await neededOf(state, species);
  // Written as a negation so that NaN also counts as no time. No download is started then.
  if (!need.length || !(ms > 0)) return { need, ready: [], missing: [...need], timedOut: false };
  const sizes = need.map((sp) => listedBytes(state, [bestPack(state, sp)]));
  const received = need.map(() => 0);
  const ready: string[] = [];
  // All downloads start together, unlike in `prefetchSpecies`.
  const downloads = need.map(async (sp, position) => {
    const noteProgress = (bytes: number) => {
      // Capped at the listed size, so that one pack cannot hide what others lack: with sizes 10
      // and 30, receiving 12 and 15 is told as 25 of 40. Calls may still come after the wait has
      // timed out.
      received[position] = Math.min(bytes, sizes[position]);
      attempt('packs.progress', () => onProgress?.(sumOf(received), sumOf(sizes)));
    };
    await ensureSpecies(state, sp, { noPrompt: true, onProgress: noteProgress });
    ready.push(sp);
    // Fills this pack's share even if its last progress call fell short.
    noteProgress(sizes[position]);
  });
  // Whichever comes first decides: the limit gives true, the last settled download false. Failures
  // settle as well, so they neither reject the wait nor prolong it.
  const timedOut = await new Promise<boolean>((resolve) => {
    const limit = setTimeout(resolve, ms, true);
    void Promise.allSettled(downloads).then(() => {
      clearTimeout(limit);
      resolve(false);
    });
  });
  // `ready` is copied because downloads that outlast the wait still add to it.
  return { need, ready: [...ready], missing: need.filter((sp) => !ready.includes(sp)), timedOut };
}

/** The distinct species that still need their pack; none while packs or the index cannot be had. */
async function neededOf(state: PackState, species: string[]): Promise<string[]> {
  if (!state.creatureFlag() || !isEnabled(state) || !(await orReport('packs.index', loadIndex(state))))
    return [];
  // Names are reduced before the duplicates go, so "voltfox-a" and "voltfox-b.foe" ask for one
  // pack.
  return [...new Set(species.map(spBase))].filter((sp) => readiness(state, sp) === 'need');
}

/**
 * Installed packs that a newer or better fitting one has replaced as the best are left out, and so
 * do not count towards the prefetch budget.
 */
function installedBestPacks(state: PackState): string[] {
  const best = speciesWithPacks(state).map((sp) => bestPack(state, sp));
  return [...state.installed.keys()].filter((name) => best.includes(name));
}

function speciesWithPacks(state: PackState): string[] {
  // An entry without a species turns into an empty list, which `flatMap` drops.
  return [...new Set(creatureEntries(state).flatMap(([, { sp }]) => sp || []))].sort();
}

/**
 * Empty until the index is loaded; `bestPack` then gives an empty name and `readiness` says
 * "none".
 */
function creatureEntries(state: PackState): [string, PackEntry][] {
  return Object.entries(state.loaded?.index.packs ?? {}).filter(([, { kind }]) => kind === 'creature');
}

function sumOf(amounts: number[]): number {
  return amounts.reduce((sum, amount) => sum + amount, 0);
}
