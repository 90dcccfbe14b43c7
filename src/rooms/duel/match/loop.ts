// `MV.matchLoop`: the frame loop around a match that this page steps itself.
import { MV, register } from '../../../game/core/registry';

interface LoopEnvironment {
  raf?(frame: (time: number) => void): unknown;
  now?(): number;
}

/** Times are in milliseconds, `dt` in seconds. */
interface LoopHandlers {
  alive(time: number): boolean;
  /** NEXT skips `after`. */
  before(time: number, dt: number): unknown;
  after(time: number, dt: number): unknown;
}

export const NEXT = Object.freeze({ signal: 'next' });
export const STOP = Object.freeze({ signal: 'stop' });

/** A stall must not come back as one huge step. */
const LONGEST_FRAME_SECONDS = 0.25;

export const matchLoop = { install, NEXT, STOP };

declare module '../../../game/core/registry' {
  interface Modules {
    matchLoop: typeof matchLoop;
  }
}
register('matchLoop', matchLoop);

function install({
  raf = (frame) => requestAnimationFrame(frame),
  now = () => performance.now(),
}: LoopEnvironment = {}) {
  function create({ alive, before, after }: LoopHandlers) {
    let handledAt = now();
    function goesOn(time: number): boolean {
      if (!alive(time)) return false;
      if (MV.render?.quality?.paceSkip?.(time)) return true;
      // A frame's time is its beginning, which may lie before the loop was made.
      const dt = Math.min(LONGEST_FRAME_SECONDS, Math.max(0, time - handledAt) / 1000);
      handledAt = time;
      const signal = before(time, dt);
      return signal === NEXT || (signal !== STOP && after(time, dt) !== STOP);
    }
    function frame(time: number): void {
      if (goesOn(time)) raf(frame);
    }
    return { start: (): void => void raf(frame), frame };
  }
  return { create, NEXT, STOP };
}
