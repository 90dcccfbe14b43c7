// An even beat, also while the page is hidden: its own timers come once a second then, but those of a worker do not.
import { attempt } from '../../game/core/report';
import type { Lifetime } from './lifetime';

export function steadyTicks(life: Lifetime, everyMs: number, work: () => void): void {
  // Until the worker beats, and where it cannot be loaded, the page's own timer does what it can.
  const stopTimer = life.every(everyMs, work);
  if (typeof Worker === 'undefined') return;
  const worker = new Worker(new URL('./steady-ticks-worker.ts', import.meta.url), { type: 'module' });
  life.add(() => worker.terminate());
  worker.onerror = (event) => event.preventDefault();
  worker.onmessage = () => {
    stopTimer();
    if (!life.ended) attempt('steadyTicks', work);
  };
  worker.postMessage(everyMs);
}
