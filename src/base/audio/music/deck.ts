// The player's one output, so that two tracks can never sound at once. It plays a file from its stems
// when they are decoded, and from a media element otherwise.
import { allowRefusal, approach, quickFade, resumeContext } from '../web-audio';
import { ElementRun, type TrackListener } from './element-run';
import { existingEngine, keepEngineAwakeWhile, VOLUME_SMOOTHING_SECONDS } from './engine';
import { loadStems, readyStems } from './stem-cache';
import { StemRun } from './stem-run';

export type Ducker = (depth?: number, ms?: number) => void;

interface Loan {
  run: ElementRun;
  /** Sounds that ask the music to step back now mean the borrower's. */
  duck: Ducker;
}

export class Deck {
  loan: Loan | undefined;
  private readonly element: ElementRun;
  private stemRun: StemRun | undefined;
  private volume = 0;
  /** Stems did not start last time, and are left alone until the engine is seen running. */
  private stemsBlocked = false;

  constructor(private readonly listener: Required<TrackListener>) {
    this.element = new ElementRun({ ...listener, ended: () => !this.stemRun && listener.ended() });
    keepEngineAwakeWhile(() => this.playing || this.loan?.run.running === true);
  }

  get playing(): boolean {
    return (this.stemRun ?? this.element).running;
  }

  load(file: string, loops: boolean, position = 0): void {
    this.takeBack();
    this.pause();
    if (existingEngine()?.context.state === 'running') this.stemsBlocked = false;
    const stems = this.stemsBlocked || position > 0 ? undefined : readyStems(file);
    const stalled = (at: number) => this.fallBackToElement(file, loops, at);
    this.stemRun = stems && new StemRun(stems, loops, { ended: this.listener.ended, stalled });
    if (stems) return;
    this.element.load(file, loops, position);
    void loadStems(file);
  }

  /** Rejects when the browser refuses. */
  async play(): Promise<void> {
    if (this.stemRun) this.stemRun.start(this.volume);
    else await this.element.start();
  }

  pause(): void {
    (this.stemRun ?? this.element).stop();
  }

  setVolume(volume: number): void {
    this.volume = volume;
    this.element.setVolume(volume);
    if (this.stemRun) approach(this.stemRun.stems.engine.output, volume, VOLUME_SMOOTHING_SECONDS);
  }

  quickFade(): void {
    this.element.quickFade();
    if (this.stemRun) quickFade(this.stemRun.stems.engine.output);
  }

  /** In a tap: what was started on a sleeping engine starts again on the woken one. */
  wakeEngine(): void {
    const context = existingEngine()?.context;
    if (!context || context.state === 'running') return;
    resumeContext(context);
    if (!this.stemRun?.running) return;
    this.stemRun.stop();
    this.stemRun.start(this.volume);
  }

  allowRouting(): void {
    this.element.allowRouting();
  }

  rest(): void {
    this.element.rest();
  }

  /**
   * Phones let only an element begin by itself that a tap has started before. So a match plays on this one, until the
   * menus' music goes on.
   */
  lend(duck: Ducker): ElementRun {
    this.takeBack();
    this.pause();
    this.stemRun = undefined;
    const run = new ElementRun();
    run.swapElements(this.element);
    this.loan = { run, duck };
    return run;
  }

  /** What the borrower still does to its run is heard no more. */
  takeBack(run = this.loan?.run): void {
    if (!run || run !== this.loan?.run) return;
    this.loan = undefined;
    run.unload();
    run.swapElements(this.element);
  }

  private fallBackToElement(file: string, loops: boolean, position: number): void {
    this.stemRun = undefined;
    this.stemsBlocked = true;
    this.element.load(file, loops, position);
    allowRefusal(this.play());
  }
}
