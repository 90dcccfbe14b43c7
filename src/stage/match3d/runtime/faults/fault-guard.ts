// Watches one match and turns trouble that the page cannot recover from into exactly one fault,
// which carries the match's state so that the app can resume it.
import { isHarmlessNotice, messageOf } from '../../../../game/core/report';
import type { DuelState } from '../../../../game/sim';
import {
  FAULT_GUARD_CONFIG,
  type FaultGuardConfig,
  type FaultKind,
  type HandoffSnapshot,
  Match3dFault,
  makeHandoff,
} from '../../../../game/wire/match-handoff';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { FrameBudget, LONGEST_COUNTED_FRAME } from './frame-budget';

/**
 * Gathers uncaught errors, rejected promises, lost graphics contexts and slow frames, and leads
 * them all to `fault`, which reports at most once. `arm` supplies the receiver and starts the
 * listeners; `frame` is to be called for each frame and moves a clock of play seconds that dates
 * errors and paces checkpoints. The abort signal removes the listeners and also marks the guard as
 * spent. A fault carries the live state, or the last checkpoint if that cannot be had.
 */
interface GuardedMatch {
  win: Window;
  canvas: HTMLCanvasElement;
  state(): DuelState | undefined;
  mode: MatchModeId;
  seed: string;
}

/**
 * One match is enough to fault, without waiting for the error count.
 */
const FATAL_ERROR = /webgl|context lost|shader|out of memory|invalid array length|maximum call stack/i;
/** Failed downloads and refused playback. */
const HARMLESS_REJECTION =
  /load failed|failed to fetch|network|abort|decode|play\(\)|not\s?allowed|interrupted/i;

export class FaultGuard {
  private readonly cfg: FaultGuardConfig;
  private readonly budget: FrameBudget;
  private readonly life = new AbortController();
  private fail?: (fault: Match3dFault) => void;
  private lastCheckpoint: HandoffSnapshot | null = null;
  /** Seconds of running play. */
  private clock = 0;
  private sinceCheckpoint = 0;
  /**
   * In seconds of play, so errors do not grow old while the match is paused.
   */
  private errorTimes: number[] = [];
  private contextLosses = 0;
  private graceTimer?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly env: GuardedMatch,
    overrides: Partial<FaultGuardConfig> = {},
  ) {
    // An override of undefined or NaN is dropped here; spread as it is, it would wipe out the
    // default.
    const usable = Object.entries(overrides).filter(([, value]) => Number.isFinite(value));
    this.cfg = { ...FAULT_GUARD_CONFIG, ...Object.fromEntries(usable) };
    this.budget = new FrameBudget(this.cfg);
  }

  /**
   * Meant to be called once: a second call would add the listeners again and count every error
   * twice.
   */
  arm(fail: (fault: Match3dFault) => void): void {
    const { win, canvas } = this.env;
    const { signal } = this.life;
    this.fail = fail;
    win.addEventListener(
      'error',
      ({ error, message }) => this.onError(messageOf(error) || message || 'error'),
      { signal },
    );
    win.addEventListener('unhandledrejection', ({ reason }) => this.onRejection(reason), { signal });
    canvas.addEventListener('webglcontextlost', (event) => this.onContextLost(event), { signal });
    // Stops the grace timer but leaves the count of losses, so the next loss faults at once.
    canvas.addEventListener('webglcontextrestored', () => clearTimeout(this.graceTimer), { signal });
  }

  frame(dt: number, active: boolean, stuck: boolean): void {
    if (this.life.signal.aborted) return;
    // Paused frames and overlong ones, as after a return from the background, do not move the
    // clock.
    if (active && dt > 0 && dt < LONGEST_COUNTED_FRAME) {
      this.clock += dt;
      this.sinceCheckpoint += dt;
    }
    if (this.sinceCheckpoint >= this.cfg.checkpointSec) {
      this.sinceCheckpoint = 0;
      // A failed snapshot keeps the older checkpoint, and the next try comes a full interval
      // later.
      this.lastCheckpoint = this.snapshot('checkpoint') ?? this.lastCheckpoint;
    }
    if (this.budget.push(dt, active, stuck)) {
      this.fault(
        'frame-budget',
        `frames over ${this.cfg.budgetMs} ms for ${this.cfg.overSec} s on a pinned tier`,
      );
    }
  }

  handoff(): HandoffSnapshot | null {
    return this.snapshot('live') ?? this.lastCheckpoint;
  }

  fault(kind: FaultKind, message: string): void {
    if (this.life.signal.aborted) return;
    // Disposing comes first, so that an error thrown while the state is packed or the receiver
    // runs cannot raise a second fault.
    this.dispose();
    this.fail?.(new Match3dFault(kind, message, this.handoff()));
  }

  dispose(): void {
    this.life.abort();
    clearTimeout(this.graceTimer);
  }

  private snapshot(source: HandoffSnapshot['source']): HandoffSnapshot | null {
    return makeHandoff(this.env.state(), this.env.mode, this.env.seed, source);
  }

  private onError(text: string): void {
    if (isHarmlessNotice(text)) return;
    if (FATAL_ERROR.test(text)) {
      this.fault('js-error', text);
      return;
    }
    const { errorBudget, errorWindowSec } = this.cfg;
    // The window includes its edge: with 10 s and the clock at 11, an error from second 1 still
    // counts and one from second 0 is dropped.
    this.errorTimes = [...this.errorTimes.filter((time) => this.clock - time <= errorWindowSec), this.clock];
    const count = this.errorTimes.length;
    if (count >= errorBudget)
      this.fault('js-error', `${count} uncaught errors in ${errorWindowSec} s: ${text}`);
  }

  private onRejection(reason: unknown): void {
    // The name is tested along with the message, because a refusal such as NotAllowedError may
    // show only there.
    if (reason instanceof Error && !HARMLESS_REJECTION.test(`${reason.name} ${reason.message}`))
      this.onError(reason.message);
  }

  private onContextLost(event: Event): void {
    // Without this the browser never tries to give the context back.
    event.preventDefault();
    // The first loss starts the grace timer; the second faults directly, and `dispose` clears a
    // timer still running.
    if (++this.contextLosses >= 2) this.fault('context-lost', 'WebGL context lost twice');
    else
      this.graceTimer = setTimeout(
        () => this.fault('context-lost', 'WebGL context lost and not restored'),
        this.cfg.contextGraceMs,
      );
  }
}
