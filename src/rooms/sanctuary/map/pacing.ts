// How often the map is drawn: as fast as the display while it is handled, slowly while nobody touches it.
import type { End, Lifetime } from '../../../base/platform/lifetime';

interface Activity {
  /** A finger is down, something is dragged, or the camera moves. */
  isHandled: boolean;
  /** A sheet is open, or an effect plays. */
  isLively: boolean;
  msSinceInput: number;
}

const GAP = { lively: 33, idle: 66 };
const LIVELY_AFTER_INPUT_MS = 3000;
/** A timer is late more often than early, and the frame it asks for comes later still. */
const EARLY_MS = 8;

/** The pause until the next frame; 0 takes the display's next one. */
export function frameGap({ isHandled, isLively, msSinceInput }: Activity): number {
  if (isHandled) return 0;
  return isLively || msSinceInput < LIVELY_AFTER_INPUT_MS ? GAP.lively : GAP.idle;
}

/** Draws until the lifetime ends. `frame` answers with the pause after it. Returns what ends a pause at once. */
export function runPaced(lifetime: Lifetime, frame: (now: number) => number): () => void {
  let endPause: End | undefined;
  function request(): void {
    endPause = undefined;
    lifetime.nextFrame((now) => {
      let gap = GAP.idle;
      try {
        gap = frame(now);
      } finally {
        // A frame that fails is lost, and the next one comes all the same.
        if (gap > 0) endPause = lifetime.after(gap - EARLY_MS, request);
        else request();
      }
    });
  }
  request();
  return () => {
    if (!endPause) return;
    endPause();
    request();
  };
}
