// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { keys } from '../../../game/core/keys';

/**
 * Stands for a page load: the reset modules start with fresh state, while `localStorage` keeps
 * what the page before wrote.
 */
async function openPage() {
  vi.resetModules();
  const { matchLog, startLog } = await import('./log');
  const { netSummary } = await import('./log-summary');
  startLog();
  return { matchLog, netSummary, events: () => matchLog.buffer().map(({ ev }) => ev) };
}

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});

afterEach(() => {
  vi.clearAllTimers();
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

it('a death in an online match is told at the next start, and only then', async () => {
  (await openPage()).matchLog('net-start');
  // One beat has to run here, as it stores the alive marker with the phase `match`. The marker
  // from the boot still says `idle`.
  vi.advanceTimersByTime(500);
  vi.clearAllTimers();
  expect((await openPage()).events()).toEqual(['boot', 'net-start', 'boot', 'reload-in-match']);
  // The second page wrote an idle marker as it started, so the third one finds no match to report
  // and adds its boot alone.
  vi.clearAllTimers();
  expect((await openPage()).events().slice(4)).toEqual(['boot']);
});

it('keeps the newest 200 events, and sums up the notable ones', async () => {
  const { matchLog, netSummary } = await openPage();
  for (let count = 0; count < 300; count++) matchLog('surfaces-released');
  // These values sit on the limits: 2999 gets no row, 3000 is notable but ok, 5000 is bad.
  for (const ms of [2999, 3000, 5000]) matchLog('stall', { ms });
  expect(JSON.parse(localStorage.getItem(keys.n3Diag) ?? '')).toHaveLength(200);
  expect(netSummary().slice(1)).toMatchObject([
    { v: '{"ms":3000}', ok: true },
    { v: '{"ms":5000}', ok: false },
  ]);
});

it("a link cannot make a player's game send its events to a stranger", async () => {
  const request = vi.fn();
  vi.stubEnv('DEV', false);
  vi.stubGlobal('Image', request);
  history.replaceState(null, '', '?net3dlog=stranger.example');
  localStorage.setItem(keys.n3Log, 'earlier.example');
  (await openPage()).matchLog('kick');
  // No image was requested, and the host stored earlier is untouched, since only the value `off`
  // removes it.
  expect([request.mock.calls, localStorage.getItem(keys.n3Log)]).toEqual([[], 'earlier.example']);
});
