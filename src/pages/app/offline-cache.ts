// Starts the offline cache (`../sw.ts`), and names to it the files that the page asked for before it could see them.
import { afterPageLoad } from '../../base/platform/idle-time';
import { isNativeShell } from '../../base/platform/native-bridge';

/** A browser notes 250 files unless told otherwise, and a first visit loads more. */
const MOST_NOTED_FILES = 1000;

export async function keepForOffline(): Promise<void> {
  const { serviceWorker } = navigator;
  if (!import.meta.env.PROD || !serviceWorker || isNativeShell()) return;
  performance.setResourceTimingBufferSize(MOST_NOTED_FILES);
  await new Promise<void>(afterPageLoad);
  await serviceWorker.register('/sw.js');
  const worker = serviceWorker.controller ?? (await firstController(serviceWorker));
  const seenFrom = performance.now();
  const loaded = new Set([location.href]);
  // Those that were still on their way are heard of when they arrive.
  new PerformanceObserver((files) => {
    const unseen = files.getEntries().filter(({ startTime }) => startTime < seenFrom);
    for (const { name } of unseen) loaded.add(name);
    if (unseen.length > 0) worker?.postMessage([...loaded]);
  }).observe({ type: 'resource', buffered: true });
}

async function firstController(serviceWorker: ServiceWorkerContainer): Promise<ServiceWorker | null> {
  await new Promise((resolve) => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
  return serviceWorker.controller;
}
