// The whole match page without a browser: a renderer that draws nothing, no files, and a clock that the test turns.

import { Light } from 'three';
import { vi } from 'vitest';
import { keys } from '../../../game/core/keys';
import { setFields } from '../../../game/core/records';
import type { MatchStartOptions } from '../../../game/wire/match-page';
import type { MatchRequest } from '../../../game/wire/match-request';
import type { MatchResult } from '../../../game/wire/match-result';
import { Stage } from '../../kit3d/stage';
import { nullRenderer } from '../../kit3d/testing/null-renderer';
import { AppLifecycle } from '../runtime/app-lifecycle';
import { MatchController } from '../runtime/controller/match-controller';
import { createMatchPage } from '../runtime/match-page';

/**
 * A test constructs the page, which replaces timers, network and image decoding, then starts a
 * match and moves fake time forward until some condition holds. The stage is made when the match
 * page first asks for it and kept until it is dropped. Starting returns a record at once, and
 * waiting lets the pending promises fill it in. Closing comes last, because it gives the real
 * clock back.
 */
interface Run {
  result?: MatchResult;
  error?: unknown;
}

const LONGEST_WAIT_MS = 30_000;
const FRAME_MS = 16;

export class TestPage {
  readonly root = setFields(document.createElement('div'), { id: 'ui' });
  readonly lifecycle = new AppLifecycle();
  stage: Stage | undefined;
  /**
   * Can be replaced by a test, but a new maker only counts while no stage exists.
   */
  makeStage = () => new Stage(document.createElement('canvas'), 'low', {}, nullRenderer());

  /**
   * Field initialisers run in order and before the constructor's body, so `root` and `lifecycle`
   * must stand above this, and the page is created before the stubs are in place.
   */
  readonly MV3D = createMatchPage({
    root: this.root,
    lifecycle: this.lifecycle,
    stage: () => {
      this.stage ??= this.makeStage();
      return this.stage;
    },
    // Unlike `stage`, this never makes one.
    current: () => this.stage,
    tier: () => 'low',
    clear: (dispose) => {
      // The sun's target is no `Light`, so it needs its own exception. `filter` also copies the
      // list, so removing children in the loop below skips none.
      const made = this.stage?.scene.children.filter(
        (object) => !(object instanceof Light) && object !== this.stage?.sun.target,
      );
      for (const object of made ?? []) dispose(object.removeFromParent());
    },
    drop: () => {
      this.stage?.dispose();
      this.stage = undefined;
    },
  });

  constructor() {
    vi.useFakeTimers();
    // Answers with a 404 instead of rejecting, so callers meet a missing file, not a broken
    // network.
    vi.stubGlobal('fetch', async () => new Response(null, { status: 404 }));
    Reflect.set(HTMLCanvasElement.prototype, 'transferControlToOffscreen', undefined);
    vi.spyOn(HTMLImageElement.prototype, 'decode').mockRejectedValue(new Error('no files here'));
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    setFields(window, { innerWidth: 844, innerHeight: 390 });
    localStorage.setItem(keys.p3dQa, '1');
    document.body.append(this.root);
  }

  get match(): MatchController {
    const published: unknown = Reflect.get(window, '__session');
    if (published instanceof MatchController) return published;
    throw new Error('no match is running');
  }

  /** The record fills in when the start settles. */
  start(request: MatchRequest, options: MatchStartOptions = {}): Run {
    const run: Run = {};
    // Handling the rejection here keeps a failed start from surfacing as an unhandled one; tests
    // have to look at `error`.
    this.MV3D.startMatch(request, options).then(
      (result) => setFields(run, { result }),
      (error) => setFields(run, { error }),
    );
    return run;
  }

  /** Starts, and plays until the fight is on. */
  async fight(request: MatchRequest, options: MatchStartOptions = {}): Promise<Run> {
    const run = this.start(request, { quickIntro: true, ...options });
    // An error ends the wait too, so a failed start is thrown on the next line instead of running
    // out the full wait.
    await this.until(() => this.MV3D.hero()?.up || run.error);
    if (run.error) throw run.error;
    return run;
  }

  async pass(ms: number): Promise<void> {
    // The async variant lets promise callbacks run between timers, which the start needs in order
    // to settle.
    await vi.advanceTimersByTimeAsync(ms);
  }

  /** Answers with the milliseconds it took. */
  async until(condition: () => unknown): Promise<number> {
    // Time counts on the fake clock: up to 1875 frames of 16 ms. The condition is checked before
    // the first step, so one that already holds returns 0.
    for (let waited = 0; waited < LONGEST_WAIT_MS; waited += FRAME_MS) {
      if (condition()) return waited;
      // Modules that the start loads on demand arrive in real time, which the turned clock would outrun.
      if (waited % (20 * FRAME_MS) === 0) await vi.dynamicImportSettled();
      await this.pass(FRAME_MS);
    }
    // Prints the condition's source, which tells which wait failed.
    throw new Error(`never came true: ${condition}`);
  }

  press(key: string, type: 'keydown' | 'keyup' = 'keydown'): void {
    window.dispatchEvent(new KeyboardEvent(type, { key }));
  }

  close(): void {
    // The page is disposed while the fake timers and mocks still stand, so its teardown meets the
    // same clock it ran on.
    this.MV3D.dispose();
    this.root.remove();
    vi.restoreAllMocks();
    vi.useRealTimers();
  }
}
