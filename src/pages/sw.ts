// The offline cache. The network comes first, so a new release is never held back; what it gave is kept and answers
// when the network is gone or silent. Only a release's own files are taken from here at once, for they never change.
// `app/offline-cache.ts` decides what is fetched ahead, and when. Built as /sw.js, and imports nothing.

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

interface Arrival {
  response: Promise<Response>;
  kept: Promise<void>;
}

const CACHE_NAME = 'mv-offline';
/** Files of old releases are never asked for again, so they are the first to go. */
const MOST_FILES = 2000;
const GAME_FILE = /^\/$|\.(html|js|css|json|wasm|woff2?|webp|jpg|png|svg|glb|m4a|mp3)$/;
/** Each file of code is named after what it holds, so a kept one is never out of date. */
const LASTING_FILE = /^\/code\//;
const PAGE = /\/$|\.html$/;
const WHOLE_PAGE = /<\/html>\s*$/;
const APP_PAGE = /^\/(index\.html)?$/;
/** A phone that has lost its network may not know it for minutes. */
const PATIENCE_MS = 4000;
/** Whoever asks again after a line fell silent must not wait for the old answer. */
const SHARED_FOR_MS = 10_000;
const SERVER_ERRORS_FROM = 500;
/** Asset packs have a store of their own, and what the backend or an update check says holds only for now. */
const ELSEWHERE = /^\/(packs|backend|android)\//;

/** Until something arrives again. Only the first request waits in vain. */
let networkIsSilent = false;
/** Lasting files on their way: each is asked for once, however many wait for it. */
const arrivals = new Map<string, Arrival>();
/** Each of them holds a connection until its file is whole, also when the page that wanted it has gone. */
const downloads = new Set<AbortController>();

self.addEventListener('install', (event) => event.waitUntil(self.skipWaiting()));
self.addEventListener('activate', (event) =>
  event.waitUntil(dropMistaken().finally(() => self.clients.claim())),
);

// The game's alerts are shown through this worker, and a tap on one leads back to the game.
self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(showGame());
});

// The page names what its release needs, its own address first, once it has fetched all that.
self.addEventListener('message', (event) => {
  const addresses = Array.isArray(event.data) ? event.data.map(String).filter(isOurs) : [];
  event.waitUntil(startOfflineWith(addresses));
});

self.addEventListener('fetch', (event) => {
  const { method, headers, url, cache } = event.request;
  if (method !== 'GET' || headers.has('range') || cache === 'no-store' || !isOurs(url)) return;
  // "reload" is how the page asks for a file that it could not start with.
  const isLasting = LASTING_FILE.test(pathOf(url)) && cache !== 'reload';
  const answer = isLasting ? keptFirst : cache === 'only-if-cached' ? fromNetwork : networkFirst;
  event.respondWith(answer(event));
});

async function showGame(): Promise<void> {
  const [page] = await self.clients.matchAll({ type: 'window' });
  await (page ? page.focus() : self.clients.openWindow('/'));
}

async function keptFirst(event: RequestEvent): Promise<Response> {
  const address = withoutQuery(event.request.url);
  const kept = await recall(address);
  if (kept) return kept;
  const arrival = arrivals.get(address) ?? order(address);
  event.waitUntil(arrival.kept);
  return (await arrival.response).clone();
}

function order(address: string): Arrival {
  const download = new AbortController();
  downloads.add(download);
  const response = fetchTrue(new Request(address), download.signal).then(async (arrived) =>
    !arrived.ok || (await isWhatItSays(address, arrived)) ? arrived : Response.error(),
  );
  const kept = response
    .then((arrived) => keep(address, arrived.clone()))
    .catch(() => {})
    .finally(() => {
      arrivals.delete(address);
      downloads.delete(download);
    });
  const arrival = { response, kept };
  arrivals.set(address, arrival);
  setTimeout(() => arrivals.delete(address), SHARED_FOR_MS);
  return arrival;
}

/** The browser may have kept a wrong answer, and would keep it again: also in its memory, where nobody is asked. */
async function fetchTrue(request: Request, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(request, { signal });
  if (!response.ok || (await isWhatItSays(request.url, response))) return response;
  return fetch(request, { signal, cache: 'reload' });
}

async function networkFirst(event: RequestEvent): Promise<Response> {
  const { url, cache } = event.request;
  const isAppPage = APP_PAGE.test(pathOf(url));
  const kept = cache === 'default' && !isAppPage ? await recall(url) : undefined;
  if (kept && isFresh(kept)) return kept;
  const fetched = fromNetwork(event);
  // Whoever opens the game anew may have a network again, and must not get an older release.
  const patience = networkIsSilent && !isAppPage ? 0 : PATIENCE_MS;
  const answer = await Promise.race([fetched, silence(patience)]).catch(() => undefined);
  networkIsSilent = !answer;
  if (answer && answer.status < SERVER_ERRORS_FROM) return answer;
  // Stalled downloads may hold every connection that the browser allows, and the game would not open again.
  if (!answer && isAppPage) for (const download of downloads) download.abort();
  return (await recall(url)) ?? fetched.catch(() => Response.error());
}

/** As a browser's own cache judges it. A private tab has none, and a menu draws the same picture again and again. */
function isFresh({ headers }: Response): boolean {
  const [, seconds = 0] = /max-age=(\d+)/.exec(headers.get('Cache-Control') ?? '') ?? [];
  const age = (Date.now() - Date.parse(headers.get('Date') ?? '')) / 1000;
  return age >= 0 && age < Number(seconds);
}

function silence(ms: number): Promise<undefined> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/** What arrives is kept, even when it comes too late to be the answer. */
function fromNetwork(event: RequestEvent): Promise<Response> {
  const fetched = fetchTrue(event.request);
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

/** The app's page is left out: `startOfflineWith` keeps it once all of its release is here. */
async function keep(address: string, response: Response): Promise<void> {
  if (response.status !== 200 || response.headers.get('Cache-Control')?.includes('no-store')) return;
  // A full disk, or a download that was cut, only means that this file will not be there offline.
  if (!APP_PAGE.test(pathOf(address)) && (await isWhatItSays(address, response)))
    await (await caches.open(CACHE_NAME)).put(withoutQuery(address), response);
}

/**
 * A login page, a filter or a proxy may answer any address with status 200 and a text of its own, or with the game's
 * first page. Our pages name their own address, or at least their code, and may have been cut on their way.
 */
async function isWhatItSays(address: string, response: Response): Promise<boolean> {
  const path = pathOf(address);
  if (!PAGE.test(path)) return !/^text\/(html|plain)/.test(response.headers.get('Content-Type') ?? '');
  const text = await response.clone().text();
  return text.includes(LASTING_FILE.test(path) ? `"${path}"` : '"/code/') && WHOLE_PAGE.test(text);
}

/** An earlier worker kept whatever came, and a player whom that has locked out must get in again. */
async function dropMistaken(): Promise<void> {
  const cache = await caches.open(CACHE_NAME);
  const check = async ({ url }: Request) => {
    const kept = await cache.match(url);
    if (kept && !(await isWhatItSays(url, kept))) await cache.delete(url);
  };
  await Promise.all((await cache.keys()).map(check));
}

/** A new release takes the place of the old one only when it is whole, or neither would work offline. */
async function startOfflineWith(addresses: readonly string[]): Promise<void> {
  await Promise.all([...arrivals.values()].map(({ kept }) => kept));
  const [page, ...files] = await Promise.all(addresses.map(recall));
  if (!page || !files.every(Boolean)) return;
  await (await caches.open(CACHE_NAME)).put(`${location.origin}/`, page);
  await dropOldest(new Set(addresses));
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
