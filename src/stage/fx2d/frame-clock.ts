// Numbers the frames of 2D drawing, so that painters can tell which calls belong to one picture.

const SELF_DRIVEN = { frames: 30, afterQuietMs: 100 };

let frameId = 0;
let lastRealFrame = Number.NEGATIVE_INFINITY;
let framesLeft = 0;

export const frameClock = {
  /** For callers that have a frame loop of their own. */
  beginFrame(): void {
    frameId++;
    lastRealFrame = performance.now();
  },
  /** Keeps the id moving for a while on behalf of callers that have none. */
  tick(): void {
    if (isDriven() || typeof requestAnimationFrame === 'undefined') return;
    if (framesLeft === 0) requestAnimationFrame(advance);
    framesLeft = SELF_DRIVEN.frames;
  },
  id: (): number => frameId,
};

function isDriven(): boolean {
  return performance.now() - lastRealFrame < SELF_DRIVEN.afterQuietMs;
}

function advance(): void {
  if (!isDriven()) frameId++;
  if (--framesLeft > 0) requestAnimationFrame(advance);
}
