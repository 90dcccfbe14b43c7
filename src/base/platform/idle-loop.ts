// A frame loop for light animation: held to a frame rate, and parked while the player is away.
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { isAway, onAway } from './visibility';
import type { Repeater } from './visible-interval';

interface IdleLoopOptions {
  fps?: number;
  visibleOnly?: boolean;
  /** The loop ends at the first frame in which this says false. */
  active?: () => boolean;
}

/** Ends the loop by returning false. Times are in milliseconds. */
type FrameWork = (now: number, elapsed: number) => unknown;

const DEFAULT_FPS = 30;
/** Frames arrive a little early; without slack a 30 fps loop would wait for every third of 60. */
const FRAME_SLACK_MS = 2;

/** The loop is not started yet. */
export function idleLoop(work: FrameWork, options: IdleLoopOptions = {}): Repeater {
  const { fps = DEFAULT_FPS, visibleOnly = true, active } = options;
  const periodMs = 1000 / (fps > 0 ? fps : DEFAULT_FPS);
  let stopListening: (() => void) | undefined;
  let pendingFrame: number | undefined;
  let lastRun: number | undefined;

  const isWanted = () => stopListening !== undefined;

  function schedule(): void {
    if (isWanted() && !(visibleOnly && isAway())) pendingFrame ??= requestAnimationFrame(frame);
  }

  function park(): void {
    if (pendingFrame !== undefined) cancelAnimationFrame(pendingFrame);
    pendingFrame = undefined;
  }

  function resume(): void {
    if (pendingFrame === undefined) lastRun = undefined;
    schedule();
  }

  function runIfDue(now: number): boolean {
    if (active && !active()) return false;
    const elapsed = lastRun === undefined ? periodMs : now - lastRun;
    if (elapsed < periodMs - FRAME_SLACK_MS) return true;
    lastRun = now;
    return work(now, elapsed) !== false;
  }

  function frame(now: number): void {
    pendingFrame = undefined;
    try {
      if (runIfDue(now)) schedule();
      else stop();
    } catch (error) {
      report('idleLoop', error);
      stop();
    }
  }

  function start(): void {
    stopListening ??= onAway((away) => (away && visibleOnly ? park() : resume()));
    resume();
  }

  function stop(): void {
    stopListening?.();
    stopListening = undefined;
    park();
  }

  return { start, stop, running: isWanted };
}

declare module '../../game/core/registry' {
  interface Modules {
    idleLoop: typeof idleLoop;
  }
}
register('idleLoop', idleLoop);
