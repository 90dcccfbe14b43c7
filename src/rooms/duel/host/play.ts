// One match against bots in the frame, from the gate's decision to the result. A fault in the middle gets one
// restart on the low tier. Whatever happens, the frame and the veil are gone when `play` settles.
import { funFlags } from '../../../game/core/flags';
import { attempt, report } from '../../../game/core/report';
import type { LiveKind } from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import { config } from '../../../stage/gate/config';
import { describe, noteRefusal, refusal } from '../../../stage/gate/decision';
import { noteClean } from '../../../stage/gate/faults';
import { note, stat } from '../../../stage/gate/log';
import { isMode3d } from '../../../stage/gate/modes';
import { noteEnd, noteStart } from '../../../stage/gate/sentinel';
import { decideLaunch, disarm, isForced, type Launch } from './decide';
import { cancelEarly, isReady, takeEarly } from './early';
import { asFault, countFault, Match3dHostFault, RESTARTABLE, watched } from './faults';
import { createFrame, releaseSurfaces, removeFrame, revealFrame } from './frame';
import { matchLog } from './log';
import { prefetchMatch, prepare } from './packs';
import { applyHints, safeCopy, startPage } from './page-start';
import { resetProgress } from './progress';
import { type EarlyLoad, type FrameRun, host, type Match3dSetup, type RunningMatch } from './state';
import { hideVeil, showVeil } from './veil';
import { pollUntil, unlessAborted } from './waits';

/**
 * Runs a launch in two steps: `take` settles the decision and leaves it in `host`, and `play`
 * reads the tier from there and carries the match through. `play` gets a page either from an early
 * load or from a new frame, then waits in `playToEnd`, which may swap in a second page once. The
 * `life` signal of the match ties it together: each long wait ends when it aborts, and its abort
 * listener is the one place that clears up. So leaving, failing and finishing all take the same
 * way out.
 */
const WAIT_MS = {
  tutorialLoad: 20_000,
  grace: 3000,
  heldPage: 12_000,
  restart: 4000,
  takeOver: 2500,
};

/** Whether this launch will play. `host.lastDecision` tells why not. */
export function take(kind: LiveKind | null, launch: Omit<Launch, 'force'> = {}): boolean {
  const force = isForced();
  disarm();
  const decision = isMode3d(kind) ? decideLaunch(kind, { ...launch, force }) : refusal('unmapped');
  host.lastKind = kind;
  host.lastDecision = decision;
  if (decision.use3d) return true;
  note(`match:${kind || '?'}`, isMode3d(kind) ? decision.reason : 'unmapped launch');
  noteRefusal(decision.reason);
  cancelEarly();
  void prepare(decision);
  console.info(`[3d] refused: ${describe(decision, kind)}`);
  return false;
}

/**
 * Null when `abort` ended it; rejects with a `Match3dHostFault`. `onDecided` hears of the player's result as soon as
 * nothing can change it.
 */
export async function play(
  setup: Match3dSetup,
  onDecided?: RunningMatch['onDecided'],
): Promise<MatchResult | null> {
  // From this check until `host.match` is set nothing is awaited, so two calls cannot both get
  // through. The throw comes before the `try`, so it leaves the running match alone.
  if (host.match) throw new Error('a 3D match is already running');
  const tier = host.lastDecision?.tier ?? null;
  const match: RunningMatch = {
    setup,
    tier,
    restarted: false,
    life: new AbortController(),
    decided: null,
    onDecided,
  };
  const earlyLoad = takeEarly(setup);
  const beganAt = performance.now();
  host.match = match;
  // Registered before any wait listens to the signal, so `host.match` is already null when `abort`
  // returns. A controller aborts only once: the `finally` of an abandoned match therefore cannot
  // clear away the match that followed it.
  match.life.signal.addEventListener('abort', () => clearAway(earlyLoad));
  noteStart({ kind: setup.kind, tier });
  try {
    const run = await (earlyLoad ? releaseHeldPage(match, earlyLoad) : startNewPage(match));
    host.lastLoadMs = Math.round(performance.now() - beganAt);
    host.lastRequest = structuredClone(run.req);
    // The `await` has to stay inside the `try`, or a rejection would get past the `catch` below.
    return conclude(match, await playToEnd(match, run));
  } catch (error) {
    // Asked first, because taking the frame away can itself cause errors, and those are not faults
    // of the match.
    if (match.life.signal.aborted) return null;
    throw countFault(asFault(error), match);
  } finally {
    match.life.abort();
  }
}

/** Ends the match, or its loading, at once: another can start in the same moment. */
export function abort(): void {
  host.match?.life.abort();
}

/** Settles when the match page begins to cover the screen, or when there is nothing to cover it any more. */
export async function takenOver(): Promise<void> {
  // The result of the poll is dropped: after 2.5 s this settles too, without telling the caller
  // that nothing covered the screen.
  await pollUntil(() => !host.match || Boolean(host.frame?.revealed), WAIT_MS.takeOver);
}

function clearAway(earlyLoad: EarlyLoad | null): void {
  earlyLoad?.life.abort();
  host.match = null;
  noteEnd();
  hideVeil();
  removeFrame();
}

/**
 * The progress is reset before the veil appears, because `showVeil` reads it at once and would
 * otherwise open at the height the last start reached.
 */
async function startNewPage({ setup, life: { signal } }: RunningMatch): Promise<FrameRun> {
  resetProgress();
  showVeil(setup);
  releaseSurfaces();
  await unlessAborted(prefetchMatch(setup.players), signal);
  const loading = createFrame({
    timeoutMs: setup.opts.tut3d ? WAIT_MS.tutorialLoad : undefined,
    graceMs: config().loadGraceMs ?? WAIT_MS.grace,
    low: host.lastDecision?.demoted,
  }).catch((error) => Promise.reject(new Match3dHostFault(error, 'load-failed')));
  return startPage(await unlessAborted(loading, signal), setup);
}

/**
 * Both calls of `showVeil` can apply to one start; the second does nothing while a veil stands. A
 * page that is still not ready after 12 s is told to go all the same, since the result of
 * `readyWithin` is not used.
 */
async function releaseHeldPage(
  { setup, life: { signal } }: RunningMatch,
  load: EarlyLoad,
): Promise<FrameRun> {
  if (!load.settled) showVeil(setup);
  const run = await unlessAborted(load.run, signal);
  if (!run) throw new Match3dHostFault('3D frame did not load', 'load-failed');
  if (!isReady(run)) showVeil(setup, { instant: true });
  await readyWithin(run, WAIT_MS.heldPage, signal);
  attempt('match3d.go', () => run.page.go());
  return run;
}

/**
 * Calls itself with the new page after a restart. That happens at most once, because `restartLow`
 * sets `restarted` before it tries and `mayRestart` refuses from then on.
 */
async function playToEnd(match: RunningMatch, run: FrameRun): Promise<MatchResult> {
  const { signal } = match.life;
  void revealFrame({ wasHeld: run.hold });
  try {
    return safeCopy(await unlessAborted(watched(run, signal), signal));
  } catch (error) {
    // Leaving outranks every fault: nothing is restarted or noted for a match that the player has
    // left.
    signal.throwIfAborted();
    const fault = asFault(error);
    if (match.decided) {
      // Only the last flourish was lost.
      note(`match:${match.setup.kind}`, `${fault.kind} after the match was decided`);
      return match.decided;
    }
    const restarted = mayRestart(match, fault) && (await restartLow(match, fault));
    if (!restarted) throw fault;
    return playToEnd(match, restarted);
  }
}

function mayRestart(match: RunningMatch, fault: Match3dHostFault): boolean {
  const qualifies = !match.restarted && fault.handoff && RESTARTABLE.includes(fault.kind);
  // `countFault` stands last, so that a fault which cannot restart anyway is not counted here;
  // `play` counts it when it is thrown.
  return Boolean(qualifies && funFlags.on('restart3d')) && !countFault(fault, match).locked;
}

async function restartLow(
  match: RunningMatch,
  { kind, handoff }: Match3dHostFault,
): Promise<FrameRun | null> {
  const { setup, life } = match;
  const beganAt = performance.now();
  const spentMs = () => Math.round(performance.now() - beganAt);
  match.restarted = true;
  match.tier = 'low';
  matchLog('restart-low', { kind });
  // The veil must stand before the broken frame goes, or the screen behind would show through.
  showVeil(setup, { instant: true });
  removeFrame();
  try {
    const page = await unlessAborted(createFrame({ timeoutMs: WAIT_MS.restart, low: true }), life.signal);
    noteStart({ kind: setup.kind, tier: 'low' });
    const run = startPage(
      page,
      { ...setup, opts: { ...setup.opts, introShown: true } },
      { resume: handoff?.state },
    );
    // Loading and getting ready share one budget of 4 s: a frame that took 1500 ms leaves 2500 ms.
    // With nothing left, `pollUntil` still looks once before it gives up.
    if ((await readyWithin(run, WAIT_MS.restart - spentMs(), life.signal)) && !run.ended) {
      note(`match:${setup.kind}`, `restarted in 3D on the low tier after ${kind}`);
      stat('restart_ok');
      matchLog('restart-ok', { ms: spentMs() });
      return run;
    }
  } catch (error) {
    // An abort is passed on, so that `play` gives null. Any other error only makes the restart
    // fail, and the first fault is then thrown.
    life.signal.throwIfAborted();
    report('match3d.restart', error);
  }
  matchLog('restart-failed', { ms: spentMs() });
  stat('fb_restartfail');
  return null;
}

function readyWithin(run: FrameRun, ms: number, signal: AbortSignal): Promise<boolean> {
  // The poll looks at the signal as well, so that it stops asking for animation frames once the
  // match is abandoned.
  return unlessAborted(
    pollUntil(() => signal.aborted || isReady(run), ms),
    signal,
  );
}

function conclude({ setup, restarted }: RunningMatch, result: MatchResult): MatchResult {
  attempt('match3d.hints', () => applyHints(result.hintsSeen));
  host.lastResult = result;
  // A match that was quit is remembered as the last result but counts neither as done nor as
  // clean; a restarted one counts as done only.
  if (result.endedBy === 'quit') return result;
  stat('done');
  if (!restarted) noteClean(setup.kind);
  return result;
}
