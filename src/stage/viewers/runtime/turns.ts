// Long work in short turns: a viewer's frame shares its thread with the menus.

const LONGEST_WORK_MS = 8;

/** Like a plain loop, but it pauses for the menus, which share this page's thread. */
export async function eachInTurns<Item>(items: Iterable<Item>, work: (item: Item) => void): Promise<void> {
  let since = performance.now();
  for (const item of items) {
    work(item);
    if (performance.now() - since < LONGEST_WORK_MS) continue;
    await nextTask();
    since = performance.now();
  }
}

/** By a message, since timers crawl in a hidden page. */
export function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = () => resolve(port1.close());
    port2.postMessage(null);
  });
}
