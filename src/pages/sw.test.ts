// The offline cache before a network that plays tricks.
import { beforeEach, expect, it, vi } from 'vitest';

/**
 * Runs the worker's script under fake timers with fake globals: a map for the cache, a table of
 * answers by path for the network, and a record of its listeners. A test fills the table, sends
 * events through tell or ask, and checks the text that comes back, what is kept, and which paths
 * were asked for or given up. The records and the worker's module start afresh before each test,
 * but the network table does not, so each test sets it before asking.
 */
const ORIGIN = 'https://game.test';
/**
 * A request that neither arrives nor fails, as on a stalled line.
 */
const NEVER = new Promise<Response>(() => {});

/**
 * One shape for fetch, message and activate events; each listener uses only its part of it.
 */
interface WorkerEvent {
  request: Request;
  data: unknown;
  respondWith(answer: Promise<Response>): void;
  waitUntil(work: Promise<unknown>): void;
}

type Answer = () => Promise<Response>;

/**
 * Keyed by full address, while network, asked and givenUp go by path alone.
 */
let kept = new Map<string, Response>();
let network: Record<string, Answer> = {};
let asked: string[] = [];
/**
 * Paths whose request was aborted through its signal.
 */
let givenUp: string[] = [];
/** Until the last answer came. */
let waitedMs = 0;
let listeners: Record<string, (event: WorkerEvent) => void> = {};

beforeEach(async () => {
  vi.useFakeTimers();
  // Makes the import below run the worker's script again instead of returning the module already
  // loaded.
  vi.resetModules();
  kept = new Map();
  asked = [];
  givenUp = [];
  listeners = {};
  // A body can be read only once, so each reader gets a clone and the kept response stays usable.
  const match = async (address: string) => kept.get(address)?.clone();
  vi.stubGlobal('location', new URL(ORIGIN));
  vi.stubGlobal('caches', {
    match,
    open: async () => ({
      match,
      put: async (address: string, response: Response) => void kept.set(address, response),
      keys: async () => [...kept.keys()].map((url) => ({ url })),
      delete: async (address: string) => kept.delete(address),
    }),
  });
  // A path that is missing from the table fails with a TypeError, as fetch does without a network.
  // An abort is only noted; it does not settle the answer.
  vi.stubGlobal('fetch', (request: Request | string, { signal }: RequestInit = {}) => {
    const { pathname } = new URL(typeof request === 'string' ? request : request.url);
    asked.push(pathname);
    signal?.addEventListener('abort', () => givenUp.push(pathname));
    return network[pathname]?.() ?? Promise.reject(new TypeError('no network'));
  });
  vi.stubGlobal('self', {
    addEventListener: (type: string, listener: (event: WorkerEvent) => void) => {
      listeners[type] = listener;
    },
    clients: { claim: async () => {} },
  });
  // Comes last because the script finds its globals and adds its listeners while it loads.
  await import('./sw');
});

/** What the page gets, once all that the worker does beside it is over. */
async function tell(
  type: string,
  { path = '/', cache, data }: { path?: string; cache?: RequestCache; data?: unknown } = {},
) {
  const askedAt = Date.now();
  const works: Promise<unknown>[] = [];
  let answer: Promise<Response> | undefined;
  listeners[type]({
    request: new Request(ORIGIN + path, { cache }),
    data,
    respondWith(response) {
      // Measured on the fake clock, so waitedMs holds simulated time up to the answer, without the
      // work that follows.
      answer = response.finally(() => {
        waitedMs = Date.now() - askedAt;
      });
    },
    waitUntil: (work) => void works.push(work),
  });
  // Lets the worker's own time limits run out without real waiting. An answer that takes longer
  // than these five seconds would leave the next line hanging.
  await vi.advanceTimersByTimeAsync(5000);
  const text = await (await answer)?.text();
  // Work that never ends must not hang the test, so it gets 100 ms more of fake time at most.
  await Promise.race([Promise.all(works), vi.advanceTimersByTimeAsync(100)]);
  return text;
}

const ask = (path: string, cache?: RequestCache) => tell('fetch', { path, cache });

/** As the server says of a release's files, also of the copy of its page. */
const LASTING = { Date: new Date().toUTCString(), 'Cache-Control': 'max-age=31536000' };

/**
 * Yields a function that builds a new response at each call, since one response could be read only
 * once.
 */
const gives =
  (text: string, type = 'text/javascript', status = 200, headers = {}): Answer =>
  async () =>
    new Response(text, { status, headers: { 'Content-Type': type, ...headers } });

/**
 * Like the sign-in page of a public network: status 200 and HTML for whatever was asked, but
 * without the release address that page puts in.
 */
const LOGIN = gives('<p>Log in', 'text/html');
/** The address that a page tells is that of its copy in the folder of its release. */
const page = (release: string) =>
  gives(`<meta content="/code/${release}/index.html"></html>`, 'text/html', 200, LASTING);

/**
 * Plays one opening of the game: the page, its files, then the message that lists them by full
 * address, as the app's page sends it. A file that answers 404 leaves the release incomplete.
 */
async function visit(release: string, files: Record<string, Answer>): Promise<void> {
  network = { '/': page(release), [`/code/${release}/index.html`]: page(release), ...files };
  await ask('/');
  const needed = [`/code/${release}/index.html`, `/code/${release}.js`];
  for (const path of needed) await ask(path);
  await tell('message', { data: needed.map((path) => ORIGIN + path) });
}

it.each([
  ['gone', undefined],
  ['silent', () => NEVER],
  ['up, but its server is down', gives('Bad gateway', 'text/plain', 502)],
])('answers with what it kept while the network is %s', async (_how, answer) => {
  network = { '/a.webp': gives('picture', 'image/webp') };
  await ask('/a.webp');
  // With no answer given the table is empty, so the request fails at once.
  network = answer ? { '/a.webp': answer } : {};
  expect(await ask('/a.webp')).toBe('picture');
  // Only the first request waits in vain.
  expect([await ask('/a.webp'), waitedMs < 100]).toEqual(['picture', true]);
});

it('lets a new release take the place of the old one only when it is whole', async () => {
  await visit('old', { '/code/old.js': gives('old code') });
  await visit('new', { '/code/new.js': gives('Not found', 'text/plain', 404) });
  // With a network the new page is served although its code is missing; offline, the next check
  // gets the old release, page and code together.
  expect(await ask('/')).toContain('new');
  network = {};
  expect([await ask('/'), await ask('/code/old.js')]).toEqual([expect.stringContaining('old'), 'old code']);
  await visit('new', { '/code/new.js': gives('new code') });
  network = {};
  expect([await ask('/'), await ask('/code/new.js')]).toEqual([expect.stringContaining('new'), 'new code']);
});

it('gives the new release to who opens the game as soon as the network is back', async () => {
  await visit('old', { '/code/old.js': gives('old code') });
  network = {};
  // This request fails first, so the worker has just met a dead network when the page is asked
  // for.
  await ask('/a.webp');
  // 300 ms is longer than the 100 ms within which a kept picture must come after a failure, so the
  // worker has to wait for the page here rather than fall back to the old one.
  network = { '/': () => new Promise((resolve) => setTimeout(() => resolve(page('new')()), 300)) };
  expect(await ask('/')).toContain('new');
});

it('keeps no web page in place of a file, of another page or of the game', async () => {
  await visit('old', { '/code/old.js': gives('code') });
  const paths = ['/', '/code/a.js', '/a.webp', '/code/old/3d/embed.html'];
  network = Object.fromEntries(paths.map((path) => [path, LOGIN]));
  // Code must never arrive as the sign-in page, while the game's address and a picture let it
  // through, so the player can see it.
  for (const path of paths) expect(await ask(path)).toBe(path.startsWith('/code/') ? '' : '<p>Log in');
  network = { '/code/old/3d/embed.html': page('old') };
  await ask('/code/old/3d/embed.html');
  // The game's address has no answer now, so the old page has to come from the cache, which shows
  // that the sign-in page did not replace it.
  network = { '/code/a.js': gives('code'), '/a.webp': gives('picture', 'image/webp') };
  expect([await ask('/code/a.js'), await ask('/a.webp'), await ask('/')]).toEqual([
    'code',
    'picture',
    expect.stringContaining('old'),
  ]);
  expect([...kept.keys()]).not.toContain(`${ORIGIN}/code/old/3d/embed.html`);

  // Some servers give the game's first page for every address, and the browser may have kept that.
  const answers = [gives('<script src="/code/b.js">', 'text/html'), gives('code')];
  // Hands out the answers in turn: HTML first, code second. The test passes only if the worker
  // asks again after the wrong type.
  network = { '/code/b.js': () => answers.splice(0, 1)[0]() };
  expect(await ask('/code/b.js')).toBe('code');
  const pages = [LOGIN, page('new')];
  network = { '/': () => pages.splice(0, 1)[0]() };
  expect(await ask('/')).toContain('new');
});

it('frees a player whom an earlier worker has locked out', async () => {
  await visit('old', { '/code/old.js': gives('code') });
  // Written straight into the map, past the worker's own checks, to set up the state that
  // activation has to clear.
  kept.set(`${ORIGIN}/code/old.js`, await LOGIN());
  kept.set(`${ORIGIN}/`, await LOGIN());
  await tell('activate');
  network = { '/code/old.js': gives('code') };
  expect(await ask('/code/old.js')).toBe('code');
  expect(kept.has(`${ORIGIN}/`)).toBe(false);
});

it('gets a file anew that the page could not start with', async () => {
  await visit('old', { '/code/old.js': gives('code') });
  // A file cut short under the right type. The request with reload must pass over it and also
  // replace it, as the plain request after it shows.
  kept.set(`${ORIGIN}/code/old.js`, await gives('co')());
  expect([await ask('/code/old.js', 'reload'), await ask('/code/old.js')]).toEqual(['code', 'code']);
});

it('asks once for code that several wait for, and for a picture while it is fresh', async () => {
  // Holds the answer back until both requests are waiting; the resolver takes the place of this
  // empty function at once.
  let arrive = (_response: Response) => {};
  const arrival = new Promise<Response>((resolve) => {
    arrive = resolve;
  });
  const headers = { Date: new Date().toUTCString(), 'Cache-Control': 'max-age=60' };
  network = { '/code/a.js': () => arrival, '/a.webp': gives('picture', 'image/webp', 200, headers) };
  const answers = [ask('/code/a.js'), ask('/code/a.js')];
  arrive(await gives('code')());
  expect(await Promise.all(answers)).toEqual(['code', 'code']);
  for (const _ of [1, 2]) expect(await ask('/a.webp')).toBe('picture');
  // Four requests by the page, two by the worker. The fake clock moves on with each ask, but the
  // picture is still younger than its 60 seconds.
  expect(asked).toEqual(['/code/a.js', '/a.webp']);
  // Now the picture is past its max-age, so a third request goes out.
  vi.advanceTimersByTime(60_000);
  await ask('/a.webp');
  expect(asked).toHaveLength(3);
});

it('gives up stalled downloads when the game does not open', async () => {
  network = { '/code/a.js': () => NEVER, '/code/b.js': gives('code'), '/a.webp': () => NEVER };
  // Not awaited, because an answer that never comes would keep tell from finishing.
  void ask('/code/a.js');
  await ask('/code/b.js');
  void ask('/a.webp');
  await vi.advanceTimersByTimeAsync(5000);
  // Five seconds of stalling alone abort nothing.
  expect(givenUp).toEqual([]);
  network = { '/': () => NEVER };
  void ask('/');
  await vi.advanceTimersByTimeAsync(5000);
  // Once the game's own page stalls too, the stalled code is dropped; the picture's request is
  // left alone.
  expect(givenUp).toEqual(['/code/a.js']);
});

it('leaves everything to the network while storage fails', async () => {
  // Storage fails in two ways here: a lookup rejects, and opening never settles. The worker may
  // wait for neither.
  vi.stubGlobal('caches', { match: () => Promise.reject(new Error('denied')), open: () => NEVER });
  network = { '/code/a.js': gives('code') };
  expect(await ask('/code/a.js')).toBe('code');
});
