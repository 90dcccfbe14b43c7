// `MV3D`: what the app can ask of this page. One match at a time; the stage outlives them.
import { isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { makeHandoff } from '../../../game/wire/match-handoff';
import type { MatchPage, MatchPageInfo, MatchStartOptions } from '../../../game/wire/match-page';
import { type MatchRequest, requestFromLive, validateRequest } from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import { sceneTextureBytes } from '../../kit3d/page/dispose';
import { prefetchedMB } from '../../kit3d/page/prefetch';
import type { QualityTier } from '../../kit3d/quality/tiers';
import type { Stage } from '../../kit3d/stage';
import { matchMusic } from '../audio/match-music';
import { setMatchLang } from '../hud/texts';
import { StartProgress } from './start/load-progress';
import { MatchStart, type MatchSurface } from './start/match-start';

/**
 * What `dispose` and `info` need beyond what a start is given. `current` must not make a stage,
 * since `info` can be asked before any match.
 */
interface PageSurface extends MatchSurface {
  /** The stage, when there is one already. */
  current(): Stage | undefined;
  /**
   * Used by `info` while there is no stage whose quality could be read.
   */
  tier(): QualityTier;
  /** Gives the graphics context back; the next `stage()` makes a new one. */
  drop(): void;
}

/** Online the host decides how many play. */
const HEAD_COUNT_PROBLEM = /^\w+ plays \d/;
const MIB = 1024 * 1024;

/**
 * The returned methods share one `start` and use no `this`. A settled start stays until the next
 * one or `dispose`, so later questions still go through it and find its controller gone.
 */
export function createMatchPage(surface: PageSurface): MatchPage {
  let start: MatchStart | undefined;
  const running = () => start !== undefined && !start.settled;

  async function startMatch(request: MatchRequest, options?: MatchStartOptions): Promise<MatchResult> {
    // Nothing is awaited between this check and setting `start`, so two calls in a row cannot both
    // get through.
    if (running()) throw new Error('a 3D match is already running');
    // With `remote`, a problem that begins like `duel plays 2` is dropped; offline it still
    // refuses the request.
    const problems = validateRequest(request).filter(
      (problem) => !(options?.remote && HEAD_COUNT_PROBLEM.test(problem)),
    );
    if (problems.length > 0) throw new Error(`bad MatchRequest: ${problems.join('; ')}`);
    setMatchLang(request.lang);
    // Reached only by a valid request, so a refused one changes neither the language nor the
    // earlier start.
    start = new MatchStart(request, options ?? {}, surface);
    return start.outcome;
  }

  // The start is cancelled while its stage still exists; audio and stage go after it.
  function dispose(): void {
    start?.cancel();
    start = undefined;
    attempt('match.closeAudio', () => matchMusic.closeAudio());
    attempt('match.dropStage', () => surface.drop());
  }

  return {
    version: 1,
    startMatch,
    remote: () => start?.net?.remote ?? null,
    // Offline there is nothing to spread from `net`. Online the remote's value wins where both
    // have the same key.
    pace: () =>
      start?.controller ? { ...start.controller.counters.pace(), ...start.net?.remote.takePace() } : null,
    abort: () => start?.abort(),
    go: () => start?.go(),
    ready: () => start?.ready(surface.current()) ?? false,
    pending: () => start?.controller?.game.views.filter((view) => view.modelPending()).length ?? 0,
    // Without a start a fresh progress is read, which gives a fraction of 0 at the first stage.
    progress: () => (start?.progress ?? new StartProgress()).read(),
    back: () => start?.controller?.togglePause(),
    // A start without a controller has no state to pass on, and `makeHandoff` is then called with
    // undefined.
    snapshot: () =>
      start
        ? makeHandoff(start.controller?.game.state, start.request.mode, start.request.seed, 'live')
        : null,
    beat: () => start?.controller?.beat() ?? null,
    hero: () => start?.controller?.heroSig() ?? null,
    headOf: (slot) => start?.controller?.layers.hud.headOf(slot) ?? null,
    unlock: () => matchMusic.unlockAudio(),
    setForeground: (foreground) => surface.lifecycle.set(foreground ? 'foreground' : 'background'),
    dispose,
    info: () => pageInfo(surface, running()),
    requestFromLive,
  };
}

function pageInfo(surface: PageSurface, running: boolean): MatchPageInfo {
  const stage = surface.current();
  // Chromium's own addition, absent from the standard typings and from other browsers, where
  // `heapMB` is then 0.
  const heap: unknown = Reflect.get(performance, 'memory');
  return {
    music: matchMusic.musicState(),
    running,
    memoryWarnings: surface.lifecycle.memoryWarnings,
    tier: stage?.quality ?? surface.tier(),
    textures: stage?.renderer.info.memory.textures ?? 0,
    geometries: stage?.renderer.info.memory.geometries ?? 0,
    sceneTexMB: inMiB(stage ? sceneTextureBytes(stage.scene).bytes : 0),
    prefetchedMB: Number(prefetchedMB().toFixed(1)),
    targetMB: inMiB(stage?.targetBytes() ?? 0),
    heapMB: inMiB(isRecord(heap) ? Number(heap.usedJSHeapSize) : 0),
  };
}

/**
 * To one decimal: 1,572,864 bytes give 1.5.
 */
function inMiB(bytes: number): number {
  return Number((bytes / MIB).toFixed(1));
}
