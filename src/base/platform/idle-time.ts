// Work that can wait until the page has nothing better to do.
import { attempt } from '../../game/core/report';

/** Runs within `limitMs`; where the browser cannot tell idle time, after `fallbackMs`. */
export function whenIdle(work: () => void, limitMs: number, fallbackMs: number): void {
  const run = () => attempt('idle.work', work);
  if (typeof requestIdleCallback === 'function') requestIdleCallback(run, { timeout: limitMs });
  else setTimeout(run, fallbackMs);
}

/** What ran in the frame itself would keep it from being shown. */
export async function pageDrawn(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await new Promise((resolve) => setTimeout(resolve));
}

let lastTask = Promise.resolve();

/** Comes to its callers one after another, each in a task of its own, so that the page can draw between them. */
export function ownTask(): Promise<void> {
  lastTask = lastTask.then(nextTask);
  return lastTask;
}

/** Not by a timer: browsers hold back each one of a row by 4 ms. */
function nextTask(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}

export function afterPageLoad(work: () => void): void {
  if (document.readyState === 'complete') work();
  else window.addEventListener('load', work, { once: true });
}
