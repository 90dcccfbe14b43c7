// How long a start waits for creature models. Those that come later replace their sprites in mid-match.

interface ModelWaitLimits {
  capMs: number;
  /** How long the others may take once the hero's model is there. */
  graceMs: number;
}

interface ModelWaitState {
  elapsedMs: number;
  /** When the hero's model was first seen ready. */
  heroReadyMs: number | undefined;
  othersPending: boolean;
  /** The foes' sprites have arrived. */
  streamed: boolean;
}

export const MODEL_POLL_MS = 50;

/** Behind the app's intro cards, or while the others load too, waiting costs the player nothing. */
export function modelWaitLimits(held: boolean, online: boolean): ModelWaitLimits {
  if (online) return { capMs: 9000, graceMs: 2500 };
  return held ? { capMs: 9000, graceMs: 9000 } : { capMs: 3500, graceMs: 1200 };
}

export function modelWaitDone(
  { elapsedMs, heroReadyMs, othersPending, streamed }: ModelWaitState,
  limits: ModelWaitLimits,
): boolean {
  if (elapsedMs >= limits.capMs) return true;
  if (heroReadyMs === undefined) return false;
  return (!othersPending && streamed) || elapsedMs - heroReadyMs >= limits.graceMs;
}
