// Work that can wait until the page has nothing better to do.
import { attempt } from '../../game/core/report';

/** Runs within `limitMs`; where the browser cannot tell idle time, after `fallbackMs`. */
export function whenIdle(work: () => void, limitMs: number, fallbackMs: number): void {
  const run = () => attempt('idle.work', work);
  if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: limitMs });
  else setTimeout(run, fallbackMs);
}

export function afterPageLoad(work: () => void): void {
  if (document.readyState === 'complete') work();
  else window.addEventListener('load', work, { once: true });
}
