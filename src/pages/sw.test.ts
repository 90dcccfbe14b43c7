// The offline cache before a network that plays tricks.
import { beforeEach, expect, it, vi } from 'vitest';

const ORIGIN = 'https://game.test';
const NEVER = new Promise<Response>(() => {});

interface Fetched {
  request: Request;
  respondWith(answer: Promise<Response>): void;
  waitUntil(work: Promise<unknown>): void;
}

let kept = new Map<string, string>();
let network: Record<string, () => Promise<Response>> = {};
let onFetch = (_event: Fetched) => {};

beforeEach(async () => {
  vi.useFakeTimers();
  vi.resetModules();
  kept = new Map();
  vi.stubGlobal('location', new URL(ORIGIN));
  vi.stubGlobal('caches', {
    match: async (address: string) => (kept.has(address) ? new Response(kept.get(address)) : undefined),
    open: async () => ({
      put: async (address: string, response: Response) => void kept.set(address, await response.text()),
    }),
  });
  vi.stubGlobal('fetch', (asked: Request | string) => {
    const { pathname } = new URL(typeof asked === 'string' ? asked : asked.url);
    return network[pathname]?.() ?? Promise.reject(new TypeError('no network'));
  });
  vi.stubGlobal('self', {
    addEventListener(type: string, listener: (event: Fetched) => void) {
      if (type === 'fetch') onFetch = listener;
    },
  });
  await import('./sw');
});

/** What the page gets, once all that the worker does beside it is over. */
async function ask(path: string): Promise<string> {
  const works: Promise<unknown>[] = [];
  let answer = NEVER;
  onFetch({
    request: new Request(ORIGIN + path),
    respondWith(response) {
      answer = response;
    },
    waitUntil: (work) => void works.push(work),
  });
  await vi.advanceTimersByTimeAsync(5000);
  const text = await (await answer).text();
  await Promise.race([Promise.all(works), vi.advanceTimersByTimeAsync(100)]);
  return text;
}

const gives =
  (text: string, status = 200) =>
  async () =>
    new Response(text, { status });

it.each([
  ['gone', undefined],
  ['silent', () => NEVER],
  ['up, but its server is down', gives('Bad gateway', 502)],
])('answers with what it kept while the network is %s', async (_how, answer) => {
  network = { '/a.webp': gives('picture') };
  await ask('/a.webp');
  network = answer ? { '/a.webp': answer } : {};
  expect(await ask('/a.webp')).toBe('picture');
});

it('lets a new release take the place of the old one only with all of its code', async () => {
  const page = (code: string) => gives(`<script src="/code/${code}.js"></script>`);
  network = { '/': page('old'), '/code/old.js': gives('old code') };
  await ask('/');
  network = { '/': page('new') };
  expect(await ask('/')).toContain('new');
  network = {};
  expect(await ask('/')).toContain('old');
  network = { '/': page('new'), '/code/new.js': gives('new code') };
  await ask('/');
  network = {};
  expect([await ask('/'), await ask('/code/new.js')]).toEqual([expect.stringContaining('new'), 'new code']);
});

it('leaves everything to the network while storage fails', async () => {
  vi.stubGlobal('caches', { match: () => Promise.reject(new Error('denied')), open: () => NEVER });
  network = { '/code/a.js': gives('code') };
  expect(await ask('/code/a.js')).toBe('code');
});
