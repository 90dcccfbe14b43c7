// Starts the offline cache (`../sw.ts`), and fetches through it what the game may need without a network. All of that is
// for later, so it comes slowly, and not at all while a match loads or plays.
import { TRACKS_TO_KEEP } from '../../base/audio/music/kept-tracks';
import { assetUrl } from '../../base/platform/assets';
import { afterPageLoad } from '../../base/platform/idle-time';
import { isNativeShell } from '../../base/platform/native-bridge';
import { readNetwork } from '../../base/platform/packs/network';
import { type ReleaseFiles, releaseUrl } from '../../base/platform/release';
import { sleep } from '../../base/platform/with-timeout';
import { allCreatureArt } from '../../base/ui/art/creature-pictures';
import { MV } from '../../game/core/registry';

/** A browser notes 250 files unless told otherwise, and a first visit loads more. */
const MOST_NOTED_FILES = 1000;
const FILES_AT_ONCE = 2;
const LOOK_AGAIN_MS = 1000;

export async function keepForOffline(): Promise<void> {
  const { serviceWorker } = navigator;
  if (!import.meta.env.PROD || !serviceWorker || isNativeShell()) return;
  performance.setResourceTimingBufferSize(MOST_NOTED_FILES);
  await new Promise<void>(afterPageLoad);
  await serviceWorker.register('/sw.js');
  const seenFrom = serviceWorker.controller ? 0 : await firstControl(serviceWorker);
  const { first, later, looks }: ReleaseFiles = await (await fetch(releaseUrl('files.json'))).json();
  const startWith = (files: string[]) => serviceWorker.controller?.postMessage(files.map(fullAddress));

  await fetchAll(first);
  // By now those have arrived that were on their way.
  const unseen = filesBefore(seenFrom);
  await fetchAll(unseen.filter((address) => address.startsWith(fullAddress('/code/'))));
  // An earlier release that is whole goes on until this one is, too.
  if (!(await caches.match('/'))) startWith(first);
  await fetchAll(later);
  startWith([...first, ...later]);
  // A fight takes any of them, and is refused offline when most are missing.
  await fetchAll(allCreatureArt().map(fullAddress));
  // Most browsers have these, and need not ask for them again.
  await fetchAll(unseen, { cache: 'only-if-cached', mode: 'same-origin' });
  // A match can do without: it then has flat pictures for creatures, and no music.
  const { metered, saveData } = readNetwork();
  if (!metered && !saveData) await fetchAll([...looks, ...TRACKS_TO_KEEP.map(assetUrl)]);
}

/** When the worker began to see what the page asks for. */
async function firstControl(serviceWorker: ServiceWorkerContainer): Promise<number> {
  await new Promise((resolve) => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
  return performance.now();
}

function filesBefore(time: number): string[] {
  const files = performance.getEntriesByType('resource').filter(({ startTime }) => startTime < time);
  return [...new Set(files.map(({ name }) => name))].filter((name) => name.startsWith(fullAddress('/')));
}

function fullAddress(path: string): string {
  return location.origin + path;
}

/** The worker keeps whatever passes through it. What does not come now is asked for at the next visit. */
async function fetchAll(addresses: readonly string[], how?: RequestInit): Promise<void> {
  const waiting = [...addresses];
  const fetchThem = async () => {
    for (let address = waiting.shift(); address; address = waiting.shift()) {
      await noMatch();
      if (await caches.match(address, { ignoreSearch: true })) continue;
      const answer = await fetch(address, how).catch(() => undefined);
      // The server has moved on to another release.
      if (answer?.status === 404) waiting.length = 0;
      await answer?.arrayBuffer().catch(() => {});
    }
  };
  await Promise.all(Array.from({ length: FILES_AT_ONCE }, fetchThem));
}

/** What is for later must not hold up a match that loads. */
export async function noMatch(): Promise<void> {
  while (MV.match3d?.busy() || MV.match3d?.earlyOn()) await sleep(LOOK_AGAIN_MS);
}
