// Draws as little as a viewer can get away with: every frame while something moves, a few while it idles,
// and none while it stands still or is out of sight.
import { withFields } from '../../../game/core/records';

export type FrameMode = 'full' | 'idle' | 'static';

interface FrameSchedulerOptions {
  name: string;
  mode(): FrameMode;
  /** `dt` in seconds, `now` in milliseconds. */
  draw(dt: number, now: number): void;
  idleFps?: number;
  maxDt?: number;
  running?(): boolean;
  raf?(callback: FrameRequestCallback): number;
  caf?(request: number): void;
  /** False keeps the counters off the page's globals. */
  expose?: boolean;
}

export interface FrameSchedulerStats {
  name: string;
  ticks: number;
  drawn: number;
  skipped: number;
  /** Stretches of not running. */
  paused: number;
  /** No frame is requested until the next `wake`. */
  parked: boolean;
  mode: FrameMode | 'paused';
}

export interface FrameScheduler {
  readonly stats: FrameSchedulerStats;
  wake(): void;
  /** For good. */
  stop(): void;
  setIdleFps(fps: number): void;
}

export const IDLE_FPS = 20;
const FIRST_STEP = 1 / 60;
const LONGEST_STEP = 0.1;
/** Frames never come exactly on time; without this every third would be one late. */
const TOLERANCE_MS = 2;

export function createFrameScheduler(options: FrameSchedulerOptions): FrameScheduler {
  const { name, maxDt = LONGEST_STEP, raf = requestAnimationFrame, caf = cancelAnimationFrame } = options;
  const stats: FrameSchedulerStats = {
    name,
    ticks: 0,
    drawn: 0,
    skipped: 0,
    paused: 0,
    parked: false,
    mode: 'idle',
  };
  let idleFps = options.idleFps ?? IDLE_FPS;
  let request: number | undefined;
  let lastDraw = Number.NEGATIVE_INFINITY;
  let isFirstStep = true;
  let isStopped = false;

  const requestFrame = (): void => {
    if (!isStopped) request ??= raf(onFrame);
  };

  function onFrame(now: number): void {
    request = undefined;
    stats.ticks++;
    const mode = options.running?.() === false ? 'paused' : options.mode();
    if (mode === 'paused' && stats.mode !== 'paused') stats.paused++;
    stats.mode = mode;
    stats.parked = mode === 'paused' || mode === 'static';
    if (stats.parked) return;
    // Before drawing, so that a draw that throws does not end the loop.
    requestFrame();
    if (mode === 'idle' && !(idleFps > 0 && now - lastDraw >= 1000 / idleFps - TOLERANCE_MS)) {
      stats.skipped++;
      return;
    }
    const dt = isFirstStep ? FIRST_STEP : Math.min(maxDt, Math.max(0, (now - lastDraw) / 1000));
    isFirstStep = false;
    lastDraw = now;
    stats.drawn++;
    options.draw(dt, now);
  }

  if (options.expose !== false) withFields(globalThis, { __viewerStats: stats });
  requestFrame();
  return {
    stats,
    wake() {
      if (isStopped || request !== undefined) return;
      isFirstStep = true;
      stats.parked = false;
      requestFrame();
    },
    stop() {
      isStopped = true;
      if (request !== undefined) caf(request);
    },
    setIdleFps(fps) {
      if (fps > 0) idleFps = fps;
    },
  };
}
