// `MV.match3d`: the app's side of the match page. `play.ts` is the place to start reading.
import { register } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { describe } from '../../../stage/gate/decision';
import { arm, disarm, enabled } from './decide';
import { built, cancelEarly, early } from './early';
import { covers, joinNativeShell, releaseSurfaces } from './frame';
import { matchLog, startLog } from './log';
import { netSummary } from './log-summary';
import * as packs from './packs';
import { applyHints, hostCos, hostHints } from './page-start';
import { abort, play, take } from './play';
import { preload } from './preload';
import { progress } from './progress';
import { busy, earlyOn, host } from './state';

const match3d = {
  enabled,
  arm,
  disarm,
  take,
  early,
  earlyOn,
  built,
  cancelEarly,
  play,
  abort,
  busy,
  progress,
  covers,
  releaseSurfaces,
  hostCos,
  hostHints,
  applyHints,
  preload,
  netSummary,
  ...packs,
  // The getters here and below read `host.frame` at the moment of the call, because a frame comes
  // and goes with its match. Without a page they answer null or false.
  heroSig: () => host.frame?.page?.hero() ?? null,
  isPaused: () => host.frame?.page?.beat()?.paused ?? false,
  headOf: (slot: number) => host.frame?.page?.headOf(slot) ?? null,
  whyClassic: () => describe(host.lastDecision, host.lastKind),
  /** The last launch, for diagnostics. */
  last() {
    const { lastDecision, lastKind, lastLoadMs, lastRequest, lastResult } = host;
    return {
      decision: lastDecision,
      kind: lastKind,
      loadMs: lastLoadMs,
      request: lastRequest,
      result: lastResult,
    };
  },
};

/**
 * This adds types only. The objects reach the registry through the `register` calls in
 * `startHost`, so a new entry needs both.
 */
declare module '../../../game/core/registry' {
  interface Modules {
    match3d: typeof match3d;
    matchLog: typeof matchLog;
  }
}

/**
 * `startLog` has to come first: it reads the stored events into memory, and an event written and
 * flushed before that would replace the stored log with itself alone.
 */
export function startHost(): void {
  startLog();
  register('matchLog', matchLog);
  register('match3d', match3d);
  joinNativeShell();
  void packs.warm();
  preload();
  if (!enabled()) return;
  // Nothing waits for this import, so a button that fails to load is reported and start-up is
  // already over.
  import('./dev-button')
    .then(({ addLaunchButton }) => addLaunchButton())
    .catch((error) => report('play3d', error));
}
