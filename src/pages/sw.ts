// The offline cache. The network comes first, so a new release is never held back; what it gave is kept and answers
// when it is gone. Only code is taken from here at once. Built as /sw.js, and imports nothing.

interface LastingEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}

interface OfflineWorker {
  skipWaiting(): Promise<void>;
  clients: { claim(): Promise<void> };
  addEventListener(type: 'install' | 'activate', listener: (event: LastingEvent) => void): void;
  addEventListener(type: 'message', listener: (event: LastingEvent & { data: unknown }) => void): void;
  addEventListener(
    type: 'fetch',
    listener: (
      event: LastingEvent & { request: Request; respondWith(answer: Promise<Response>): void },
    ) => void,
  ): void;
}

declare const self: OfflineWorker;

const CACHE_NAME = 'mv-offline';
/** Files of old releases are never asked for again, so they are the first to go. */
const MOST_FILES = 1500;
const GAME_FILE = /^\/$|\.(html|js|css|json|wasm|woff2?|webp|jpg|png|svg|glb|m4a|mp3)$/;
/** Each file of code is named after what it holds, so a kept one is never out of date. */
const LASTING_FILE = /^\/code\//;
/** Asset packs have a store of their own, and what the backend or an update check says holds only for now. */
const ELSEWHERE = /^\/(packs|backend|android)\//;

self.addEventListener('install', (event) => event.waitUntil(self.skipWaiting()));
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

// The page names what it loaded before this worker was there to see it.
self.addEventListener('message', (event) => {
  const addresses = Array.isArray(event.data) ? event.data.map(String).filter(isOurs) : [];
  const fetches = addresses.map(
    async (address) => (await recall(address)) ?? keep(address, await fetch(address)),
  );
  event.waitUntil(Promise.allSettled(fetches).then(() => dropOldest(new Set(addresses.map(withoutQuery)))));
});

self.addEventListener('fetch', (event) => {
  const { request } = event;
  if (request.method !== 'GET' || request.headers.has('range') || !isOurs(request.url)) return;
  const fetched = async () => {
    const response = await fetch(request);
    event.waitUntil(keep(request.url, response.clone()));
    return response;
  };
  const answer = LASTING_FILE.test(new URL(request.url).pathname)
    ? recall(request.url).then((kept) => kept ?? fetched())
    : fetched().catch(async () => (await recall(request.url)) ?? Response.error());
  event.respondWith(answer);
});

function isOurs(address: string): boolean {
  if (!address.startsWith(`${location.origin}/`)) return false;
  const path = withoutQuery(address).slice(location.origin.length);
  return GAME_FILE.test(path) && !ELSEWHERE.test(path);
}

async function keep(address: string, response: Response): Promise<void> {
  if (response.status !== 200 || response.headers.get('Cache-Control')?.includes('no-store')) return;
  // A full disk only means that this file will not be there offline.
  await (await caches.open(CACHE_NAME)).put(withoutQuery(address), response).catch(() => {});
}

function recall(address: string): Promise<Response | undefined> {
  return caches.match(withoutQuery(address), { cacheName: CACHE_NAME, ignoreVary: true });
}

/** But nothing that the page has just started with. */
async function dropOldest(inUse: ReadonlySet<string>): Promise<void> {
  const cache = await caches.open(CACHE_NAME);
  const kept = await cache.keys();
  const idle = kept.filter(({ url }) => !inUse.has(url));
  const tooMany = Math.max(0, kept.length - MOST_FILES);
  await Promise.all(idle.slice(0, tooMany).map((request) => cache.delete(request)));
}

/** The files are static: a query is only ever for the page to read. */
function withoutQuery(address: string): string {
  return address.replace(/[?#].*/, '');
}

export {};
