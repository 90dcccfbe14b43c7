// The match's one loop on the display's frames: gate, controls, time scale, world.
import { clamp } from '../../../../game/core/numbers';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { reduceMotionOn } from '../../../kit3d/switches';
import { readControls } from './input-binding';
import type { RunningMatch } from './running-match';

const LONGEST_FRAME = 0.1;
const FPS_SMOOTHING = 0.05;
const SPARSE_EVERY_MS = 45;

export class FrameLoop {
  fps = 60;
  /** While nothing is drawn yet and the fighters' models need the time more. */
  sparse = false;
  private last = 0;
  private request = 0;

  constructor(private readonly match: RunningMatch) {}

  run(): void {
    this.last = performance.now();
    this.request = requestAnimationFrame(this.onAnimationFrame);
    this.match.life.add(() => this.stop());
  }

  stop(): void {
    cancelAnimationFrame(this.request);
  }

  /** One frame of `dt` seconds. It took longer, `elapsed`, on a machine that cannot keep up. */
  frame(dt: number, elapsed = dt): void {
    const { game, options, pause, time, cheats } = this.match;
    if (options.net) heroRef.i = options.net.heroSlot();
    readControls(this.match);
    cheats?.apply(dt);
    if (pause.userPaused) {
      game.frame(0);
      return;
    }
    game.slow = time.step(dt, reduceMotionOn());
    options.net?.remote.pull(dt);
    game.frame(dt);
    // While the stage is held the frames go into loading, and say nothing about the speed of drawing.
    if (!game.stage.hold) game.stage.governor?.update(elapsed, this.match.started && !this.match.ended);
  }

  private readonly onAnimationFrame = (now: number): void => {
    // Asked for first, so that an error further down does not freeze the picture. The fault guard counts such errors.
    this.request = requestAnimationFrame(this.onAnimationFrame);
    const { frameGate } = this.match;
    if (frameGate.cap > 0 && !frameGate.gate(now)) return;
    if (this.sparse && now - this.last < SPARSE_EVERY_MS) return;
    const elapsed = (now - this.last) / 1000;
    const dt = clamp(elapsed, 0, LONGEST_FRAME);
    this.last = now;
    this.fps += (1 / Math.max(dt, 0.001) - this.fps) * FPS_SMOOTHING;
    this.frame(dt, elapsed);
  };
}
