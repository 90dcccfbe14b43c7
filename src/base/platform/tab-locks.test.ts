// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Lifetime } from './lifetime';
import { claimTabLock, holdTabLock, isOwnTabLock, isTabLockHeld, onOwnTabLock } from './tab-locks';

const LONGEST_ANSWER_MS = 10_000;

/** One for each name, as in a browser whose connection is safe. */
function standInLocks() {
  const held: { name: string }[] = [];
  async function request(name: string, ...rest: unknown[]): Promise<void> {
    const take = rest.at(-1) as (lock: object | null) => Promise<void> | undefined;
    if (held.some((lock) => lock.name === name)) return take(null);
    const lock = { name };
    held.push(lock);
    await take(lock);
    held.splice(held.indexOf(lock), 1);
  }
  return { request, query: async () => ({ held }) };
}

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function soon<Answer>(answer: Promise<Answer>): Promise<Answer> {
  await vi.advanceTimersByTimeAsync(LONGEST_ANSWER_MS);
  return answer;
}

const claim = (life = new Lifetime()) => soon(claimTabLock('mv-ranked-match', life));
const isHeld = () => soon(isTabLockHeld('mv-ranked-match'));

it.each([
  ['with locks', standInLocks],
  ['without locks', () => undefined],
])('%s only one tab can have it, for as long as it wants', async (_, locks) => {
  vi.stubGlobal('navigator', { locks: locks() });
  const [search, match] = [new Lifetime(), new Lifetime()];
  const heard: boolean[] = [];
  onOwnTabLock('mv-ranked-match', () => heard.push(isOwnTabLock('mv-ranked-match')));
  expect([await claim(search), await claim()]).toEqual([true, false]);
  expect([await isHeld(), await soon(isTabLockHeld('mv-online-seat'))]).toEqual([true, false]);
  search.end();
  expect([await claim(match), await isHeld()]).toEqual([true, true]);
  match.end();
  expect(heard).toEqual([true, false, true, false]);
});

it.each([
  ['closed', () => window.dispatchEvent(new Event('pagehide'))],
  ['gone in a crash', () => {}],
])('without locks one is free again once its page is %s', async (_, leave) => {
  vi.stubGlobal('navigator', {});
  holdTabLock('mv-ranked-match', new Lifetime());
  expect(await isHeld()).toBe(true);
  leave();
  vi.clearAllTimers();
  expect(await isHeld()).toBe(false);
});
