// Asks the page's music to step back under a loud sound.
import { FEEL_DEFAULTS } from '../feel';

type Ducker = (depth: number, ms: number) => void;

const USUAL_MS = 500;
/** For this share of its length, a duck is not replaced by a shallower one. */
const HOLD_SHARE = 0.6;

let duckMusic: Ducker | undefined;
let held = { depth: 0, until: 0 };

export function duckMusicWith(ducker: Ducker): void {
  duckMusic = ducker;
}

export function duck(depth = FEEL_DEFAULTS.duckDepth, ms = USUAL_MS): void {
  const now = performance.now();
  if (now < held.until && depth < held.depth) return;
  held = { depth, until: now + HOLD_SHARE * ms };
  duckMusic?.(depth, ms);
}
