// Builds the match in an invisible frame while the intro cards play, and holds it there until `play` takes it.
import { pageDrawn } from '../../../base/platform/idle-time';
import { attempt, messageOf } from '../../../game/core/report';
import { config } from '../../../stage/gate/config';
import { note } from '../../../stage/gate/log';
import { decideLaunch, isForced } from './decide';
import { createFrame, releaseSurfaces, removeFrame } from './frame';
import { prefetchMatch } from './packs';
import { startPage } from './page-start';
import { progress, resetProgress } from './progress';
import { busy, type EarlyLoad, type FrameRun, host, type Match3dSetup } from './state';
import { preloadVeil } from './veil';
import { pollUntil, unlessAborted, within } from './waits';

const LEAST_PACK_WAIT_MS = 7000;
const EXPIRY_MS = 45_000;
const BUILT = { limitMs: 45_000, standstillMs: 15_000 };

export function early(setup: Match3dSetup): void {
  if (host.early || busy() || !decideLaunch(setup.kind, { force: isForced() }).use3d) return;
  resetProgress();
  const life = new AbortController();
  const run = loadHeld(setup, life.signal).finally(() => {
    load.settled = true;
  });
  const expiry = setTimeout(cancelEarly, EXPIRY_MS);
  const load: EarlyLoad = { setup, run, life, expiry, veilPictures: preloadVeil(setup), settled: false };
  host.early = load;
}

/** Hands the pending load over when it was made for these very players and options; drops any other. */
export function takeEarly({ players, opts }: Match3dSetup): EarlyLoad | null {
  const load = host.early;
  if (load?.setup.players !== players || load.setup.opts !== opts) {
    cancelEarly();
    return null;
  }
  clearTimeout(load.expiry);
  host.early = null;
  return load;
}

export function cancelEarly(): void {
  if (!host.early) return;
  clearTimeout(host.early.expiry);
  host.early.life.abort();
  host.early = null;
  removeFrame();
}

/** The gate that intro cards wait on. A load that failed opens it too: `play` is where that is told. */
export async function built(ms = BUILT.limitMs): Promise<boolean> {
  const load = host.early;
  if (!load) return false;
  // Or a slow phone would have to begin anew just before it is ready.
  clearTimeout(load.expiry);
  load.expiry = setTimeout(cancelEarly, ms + EXPIRY_MS);
  const giveUpAt = performance.now() + ms;
  const run = await within(load.run, ms);
  if (!run) return run === null;
  const hasStalled = standstillWatch();
  await pollUntil(() => host.early !== load || isReady(run) || hasStalled(), giveUpAt - performance.now());
  return isReady(run);
}

/** Also true for a run that has ended: there is nothing more to wait for. */
export function isReady(run: FrameRun): boolean {
  return run.ended || attempt('match3d.built', () => run.page.ready()) === true;
}

async function loadHeld(setup: Match3dSetup, signal: AbortSignal): Promise<FrameRun | null> {
  try {
    // First the player sees the cards.
    await unlessAborted(pageDrawn(), signal);
    releaseSurfaces();
    await unlessAborted(pageDrawn(), signal);
    await unlessAborted(
      prefetchMatch(setup.players, Math.max(LEAST_PACK_WAIT_MS, config().creatureWaitMs)),
      signal,
    );
    return startPage(await unlessAborted(createFrame(), signal), setup, { hold: true });
  } catch (error) {
    if (!signal.aborted) note('match', `early load failed: ${messageOf(error)}`);
    return null;
  }
}

function standstillWatch(): () => boolean {
  let last = { frac: progress().frac, at: performance.now() };
  return () => {
    const { frac } = progress();
    if (frac !== last.frac) last = { frac, at: performance.now() };
    return performance.now() - last.at > BUILT.standstillMs;
  };
}
