// The offline cache. The network comes first, so a new release is never held back; what it gave is kept and answers
// when the network is gone or silent. Only code is taken from here at once. Built as /sw.js, and imports nothing.

interface LastingEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}

interface RequestEvent extends LastingEvent {
  request: Request;
  respondWith(answer: Promise<Response>): void;
}

interface AlertEvent extends LastingEvent {
  notification: Notification;
}

interface OfflineWorker {
  skipWaiting(): Promise<void>;
  clients: {
    claim(): Promise<void>;
    matchAll(wanted: { type: 'window' }): Promise<{ focus(): Promise<unknown> }[]>;
    openWindow(path: string): Promise<unknown>;
  };
  addEventListener(type: 'install' | 'activate', listener: (event: LastingEvent) => void): void;
  addEventListener(type: 'message', listener: (event: LastingEvent & { data: unknown }) => void): void;
  addEventListener(type: 'fetch', listener: (event: RequestEvent) => void): void;
  addEventListener(type: 'notificationclick', listener: (event: AlertEvent) => void): void;
}

declare const self: OfflineWorker;

/** Until something arrives again. Only the first request waits in vain. */
let networkIsSilent = false;

const CACHE_NAME = 'mv-offline';
/** Files of old releases are never asked for again, so they are the first to go. */
const MOST_FILES = 1500;
const GAME_FILE = /^\/$|\.(html|js|css|json|wasm|woff2?|webp|jpg|png|svg|glb|m4a|mp3)$/;
/** Each file of code is named after what it holds, so a kept one is never out of date. */
const LASTING_FILE = /^\/code\//;
const PAGE = /^\/$|\.html$/;
const CODE_IN_PAGE = /(?<=")\/code\/[^"]+/g;
/** A phone that has lost its network may not know it for minutes. */
const PATIENCE_MS = 4000;
const SERVER_ERRORS_FROM = 500;
/** Asset packs have a store of their own, and what the backend or an update check says holds only for now. */
const ELSEWHERE = /^\/(packs|backend|android)\//;

self.addEventListener('install', (event) => event.waitUntil(self.skipWaiting()));
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));

// The game's alerts are shown through this worker, and a tap on one leads back to the game.
self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(showGame());
});

// The page names what it loaded before this worker was there to see it.
self.addEventListener('message', (event) => {
  const addresses = Array.isArray(event.data) ? event.data.map(String).filter(isOurs) : [];
  const fetches = addresses.map(
    async (address) => (await recall(address)) ?? keep(address, await fetch(address)),
  );
  event.waitUntil(Promise.allSettled(fetches).then(() => dropOldest(new Set(addresses.map(withoutQuery)))));
});

self.addEventListener('fetch', (event) => {
  const { method, headers, url } = event.request;
  if (method !== 'GET' || headers.has('range') || !isOurs(url)) return;
  event.respondWith(LASTING_FILE.test(pathOf(url)) ? keptFirst(event) : networkFirst(event));
});

async function showGame(): Promise<void> {
  const [page] = await self.clients.matchAll({ type: 'window' });
  await (page ? page.focus() : self.clients.openWindow('/'));
}

async function keptFirst(event: RequestEvent): Promise<Response> {
  return (await recall(event.request.url)) ?? fromNetwork(event);
}

async function networkFirst(event: RequestEvent): Promise<Response> {
  const fetched = fromNetwork(event);
  const answer = await Promise.race([fetched, patience()]).catch(() => undefined);
  networkIsSilent = !answer;
  if (answer && answer.status < SERVER_ERRORS_FROM) return answer;
  return (await recall(event.request.url)) ?? fetched.catch(() => Response.error());
}

function patience(): Promise<undefined> {
  return new Promise((resolve) => setTimeout(resolve, networkIsSilent ? 0 : PATIENCE_MS));
}

/** What arrives is kept, even when it comes too late to be the answer. */
function fromNetwork(event: RequestEvent): Promise<Response> {
  const fetched = fetch(event.request);
  const copied = fetched.then((response) => {
    networkIsSilent = false;
    return response.clone();
  });
  event.waitUntil(copied.then((copy) => keep(event.request.url, copy)).catch(() => {}));
  return fetched;
}

function isOurs(address: string): boolean {
  if (!address.startsWith(`${location.origin}/`)) return false;
  const path = pathOf(address);
  return GAME_FILE.test(path) && !ELSEWHERE.test(path);
}

function pathOf(address: string): string {
  return new URL(address).pathname;
}

async function keep(address: string, response: Response): Promise<void> {
  if (response.status !== 200 || response.headers.get('Cache-Control')?.includes('no-store')) return;
  // A full disk, or a download that was cut, only means that this file will not be there offline.
  const isWhole = !PAGE.test(pathOf(address)) || (await keepCodeOf(response.clone()));
  if (isWhole) await (await caches.open(CACHE_NAME)).put(withoutQuery(address), response);
}

/** A new release's page takes the place of the old one only with its code, or neither would start offline. */
async function keepCodeOf(page: Response): Promise<boolean> {
  const files = (await page.text()).match(CODE_IN_PAGE) ?? [];
  const addresses = files.map((path) => location.origin + path);
  await Promise.all(addresses.map(async (file) => (await recall(file)) ?? keep(file, await fetch(file))));
  return (await Promise.all(addresses.map(recall))).every(Boolean);
}

/** Storage that fails counts as empty. */
async function recall(address: string): Promise<Response | undefined> {
  return caches
    .match(withoutQuery(address), { cacheName: CACHE_NAME, ignoreVary: true })
    .catch(() => undefined);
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
