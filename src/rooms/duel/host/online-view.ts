// The match page as the picture of a match that the transport runs. It decides nothing: it comes up, takes frames,
// gives the player's input, and says when it has failed. A fault in the middle gets one restart on the low tier.

import { pickFor3d } from '../../../base/audio/music/playlists';
import { S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { attempt, report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { DuelInput } from '../../../game/sim';
import type { MatchPage, RemoteOptions } from '../../../game/wire/match-page';
import type { LiveKind, SlotCosmetics } from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import { remoteDuelOptions } from '../../../game/wire/peer/remote-options';
import type { RemoteSource, RemoteView } from '../../../game/wire/remote-view';
import { config } from '../../../stage/gate/config';
import { noteClean } from '../../../stage/gate/faults';
import { note, stat } from '../../../stage/gate/log';
import { noteEnd, noteStart } from '../../../stage/gate/sentinel';
import { asFault, countFault, Match3dHostFault, RESTARTABLE, watched } from './faults';
import { createFrame, hideFrame, releaseSurfaces, removeFrame, revealFrame } from './frame';
import { matchLog } from './log';
import { prefetchMatch } from './packs';
import { applyHints, plainCopy, startPage } from './page-start';
import { resetProgress } from './progress';
import { host, type Match3dSetup, type RunningMatch } from './state';
import { hideVeil, showVeil } from './veil';
import { pollUntil, unlessAborted } from './waits';

/**
 * `onLeave` is left out because the view supplies its own, `noteQuit`.
 */
interface ViewRequest extends Omit<RemoteOptions, 'onLeave'> {
  kind: LiveKind;
  /** By seat. */
  cos: Record<string, SlotCosmetics>;
  /** The view before this one has failed. */
  isRetry?: boolean;
}

/**
 * `first` and `retry` limit the frame's creation and then, afresh, the wait for the page to be
 * ready. `restart` covers both together.
 */
const WAIT_MS = { creatures: 14_000, first: 45_000, retry: 30_000, restart: 4000 };

/**
 * Creating a view starts the loading at once. `present` then allows it to go live, `show` and
 * `input` serve it while it runs, and `end` must be called in every case, also after `fault` or
 * `finished` is set: only the abort of `life` takes down the frame, the veil and `host.match`.
 */
export class OnlineView {
  /** It takes frames. */
  live = false;
  /** The page has played the match's end; the player left from its menu. */
  finished = false;
  /**
   * Set by the page's leave call, or by a result that was ended by `quit`.
   */
  quit = false;
  fault: Match3dHostFault | null = null;

  private readonly match: RunningMatch;
  private readonly beganAt = performance.now();
  private isPresented = false;
  /**
   * Also tells the callbacks in `bringUp` whether they still matter: once this is another page or
   * undefined, a late result or error of the old page is ignored.
   */
  private page: MatchPage | undefined;
  private driver: RemoteView | null = null;
  private source: RemoteSource | null = null;

  /** After the gate has agreed. It loads unseen until `present`. */
  constructor(private readonly request: ViewRequest) {
    const tier = host.lastDecision?.tier ?? null;
    this.match = {
      setup: setupOf(request),
      tier,
      restarted: false,
      life: new AbortController(),
      decided: null,
    };
    // All tidying hangs on this signal, so it happens once, however often `end` is called.
    this.match.life.signal.addEventListener('abort', () => this.clearAway());
    host.match = this.match;
    noteStart({ kind: request.kind, tier });
    releaseSurfaces();
    resetProgress();
    matchLog('view-requested', { kind: request.kind, slot: request.setup.mySlot, role: request.setup.role });
    // A constructor can't wait, so a failure ends up in `fault` for the owner to read. What is
    // thrown after `end` is dropped by `fail`.
    this.load().catch((error) => this.fail(error));
  }

  get ended(): boolean {
    return this.match.life.signal.aborted;
  }

  present(): void {
    const { setup } = this.match;
    const { setup: seat, isRetry } = this.request;
    // The veil gets the player's own fighter first. With `mySlot` 2, seats A, B, C, D become C, A,
    // B, D.
    const players = [setup.players[seat.mySlot], ...setup.players.toSpliced(seat.mySlot, 1)];
    if (!this.live && !this.ended)
      showVeil({ ...setup, players }, { label: isRetry ? t('match3d.veil.reconnecting') : undefined });
    // `bringUp` holds a page that is ready until this is set. It stays set, so a restarted page
    // goes live without another call.
    this.isPresented = true;
  }

  /** The page takes a frame whenever it draws one, or else is given one with every call. */
  show(source: RemoteSource, seconds: number): void {
    if (funFlags.on('net3dSinglePace')) this.pull(source);
    else this.feed(source(), seconds);
  }

  input(): DuelInput | null {
    // Before the view is live, and after it has failed, the answer is null. The copy keeps the
    // caller's object apart from the page's.
    const input = this.live && attempt('match3d.input', () => this.driver?.input());
    return input ? { ...input } : null;
  }

  /** The presses in `input` have been used. */
  consume(): void {
    attempt('match3d.input', () => this.driver?.consume());
  }

  stats(): object | null {
    // The `?? null` is needed: `plainCopy` can't parse the text of undefined and would throw,
    // whereas null passes through.
    return plainCopy(attempt('match3d.pace', () => this.page?.pace()) ?? null);
  }

  hide(isHidden: boolean): void {
    // After the end, the frame could already belong to a later match.
    if (!this.ended) hideFrame(isHidden);
  }

  end(): void {
    this.match.life.abort();
  }

  private pull(source: RemoteSource): void {
    if (!this.source) matchLog('view-pull');
    this.source = source;
    // Handed over on every call, because there is no driver until the view is live, and a restart
    // brings a new one that hasn't got the source.
    if (this.driver) this.driver.source = source;
  }

  private feed(given: ReturnType<RemoteSource>, seconds: number): void {
    try {
      this.driver?.feed(given?.rs, given?.evs, seconds);
    } catch (error) {
      // A fault thrown while feeding fails the view directly. Only errors of the running match go
      // through `restartOrFail`.
      this.fail(error);
    }
  }

  private async load(): Promise<void> {
    const { setup, life } = this.match;
    const { isRetry } = this.request;
    // The configured wait serves only as a switch here: above 0 the packs get up to 14 seconds,
    // otherwise no time at all.
    await unlessAborted(
      prefetchMatch(setup.players, config().creatureWaitMs > 0 ? WAIT_MS.creatures : 0),
      life.signal,
    );
    await this.bringUp({
      limitMs: isRetry ? WAIT_MS.retry : WAIT_MS.first,
      low: Boolean(isRetry || host.lastDecision?.demoted),
    });
    matchLog('view-live', { ms: this.ageMs(), pending: this.page?.pending() });
  }

  /**
   * Used for the first load and for the restart. It brings up a held page, waits until that is
   * ready, then until the view is presented, and only then lets it run. It can return without
   * having gone live, when the page was dropped or its match ended meanwhile, so callers check
   * `live`.
   */
  private async bringUp({ limitMs, low }: { limitMs: number; low: boolean }): Promise<void> {
    const { setup, life, restarted } = this.match;
    const askedAt = performance.now();
    const page = await unlessAborted(createFrame({ timeoutMs: limitMs, low }), life.signal);
    const { setup: seat, rtt, quality, cos } = this.request;
    const remote = { setup: plainCopy(seat), rtt, quality, onLeave: () => this.noteQuit() };
    const run = startPage(page, setup, { hold: true, remote, cos });
    matchLog('frame-loaded', { ms: this.ageMs() });
    // A copy, as `host` keeps the request after the frame is gone.
    host.lastRequest = plainCopy(run.req);
    this.page = page;
    watched(run, life.signal).then(
      (result) => this.page === page && this.finish(result),
      (error) => this.page === page && this.restartOrFail(asFault(error)),
    );
    const isOver = () => this.page !== page || run.ended;
    // On a restart the time spent on the frame counts too: if that took 1500 of the 4000 ms, 2500
    // are left for the page to get ready.
    const leftMs = restarted ? limitMs - (performance.now() - askedAt) : limitMs;
    if (!(await pollUntil(() => isOver() || (page.ready() && page.remote() !== null), leftMs)))
      throw setFields(new Match3dHostFault('not ready in time', 'load-failed'), { counted: true });
    // There is no limit here, since the transport alone decides when the view is shown. The page
    // stays held meanwhile.
    await pollUntil(() => isOver() || this.isPresented, Infinity);
    if (isOver()) return;
    // The driver is taken before `live` is set, so `input` never finds a live view without having
    // asked for its driver.
    this.driver = page.remote();
    attempt('match3d.go', () => page.go());
    void revealFrame({ wasHeld: true });
    this.live = true;
  }

  private restartOrFail(fault: Match3dHostFault): void {
    const { match } = this;
    // A restart needs a view that was already live, had no restart before, a restartable kind of
    // fault and the flag. A fault that `countFault` reports as locked ends the view as well.
    const qualifies =
      this.live && !match.restarted && RESTARTABLE.includes(fault.kind) && funFlags.on('restart3d');
    if (qualifies && !countFault(fault, match).locked) void this.restartLow(fault);
    else this.fail(fault);
  }

  private async restartLow(fault: Match3dHostFault): Promise<void> {
    const { kind } = this.request;
    // Set before anything else, so that a second fault goes to `fail` instead of restarting again,
    // and so that `bringUp` applies the short shared limit.
    setFields(this.match, { restarted: true, tier: 'low' });
    matchLog('restart-low', { kind: fault.kind });
    // The page is let go of before its frame is removed, so that whatever the old match still
    // reports is ignored.
    this.letGoOfPage();
    removeFrame();
    noteStart({ kind, tier: 'low' });
    try {
      await this.bringUp({ limitMs: WAIT_MS.restart, low: true });
      // The new page was over before it went live. Its own callback in `bringUp`, or `end`, deals
      // with that.
      if (!this.live) return;
      note(`match:${kind}`, `online view restarted on the low tier after ${fault.kind}`);
      stat('restart_ok');
      matchLog('restart-ok');
    } catch (error) {
      if (this.ended) return;
      report('match3d.restart', error);
      stat('fb_restartfail');
      matchLog('restart-failed');
      // The owner sees the fault that led to the restart; the restart's own error is only
      // reported.
      this.fail(fault);
    }
  }

  private finish({ endedBy, hintsSeen }: MatchResult): void {
    attempt('match3d.hints', () => applyHints(hintsSeen));
    matchLog('frame-match-ended', { by: endedBy });
    // The match stays in place until the owner calls `end`.
    this.finished = true;
    this.quit ||= endedBy === 'quit';
  }

  private noteQuit(): void {
    matchLog('view-leave');
    this.quit = true;
  }

  private fail(error: unknown): void {
    // The first fault wins. Failing doesn't abort `life`, so `ended` remains false and the frame
    // stays until `end`.
    if (this.ended || this.fault) return;
    this.fault = countFault(asFault(error), this.match);
    this.letGoOfPage();
    matchLog('view-failed', { ms: this.ageMs(), m: this.fault.kind });
  }

  private letGoOfPage(): void {
    this.live = false;
    this.page = undefined;
    this.driver = null;
  }

  private clearAway(): void {
    // Read before `letGoOfPage`, which sets `live` to false; the log would otherwise never show a
    // live view.
    const { live, finished, quit, fault } = this;
    matchLog('net-end', { live, failed: fault !== null, quit, finished, err: fault?.kind });
    this.letGoOfPage();
    host.match = null;
    noteEnd();
    hideVeil();
    removeFrame();
    // Only a match played to its end, without a quit or a fault, counts as done and clean.
    if (!finished || quit || fault) return;
    stat('done');
    noteClean(this.request.kind);
  }

  private ageMs(): number {
    return Math.round(performance.now() - this.beganAt);
  }
}

function setupOf({ kind, setup }: ViewRequest): Match3dSetup {
  const { players: _, ...options } = remoteDuelOptions(setup);
  // A duel's arena is no map, and has the look of the same name.
  const biome = setup.ak?.startsWith('duel:') ? setup.ak.replace(':', '_') : undefined;
  // `startPage` turns `introShown` into the quick intro.
  const opts = { ...options, biome, introShown: true };
  return { kind, players: setup.players, opts, trophies: S.trophies, musicTrack: pickFor3d(S) };
}
