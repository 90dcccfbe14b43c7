// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { lend } from '../../base/ui/testing/app-page';
import { keys } from '../../game/core/keys';
import type { LiveKind } from '../../game/wire/match-request';
import * as config from './config';
import type { DecisionContext } from './decision';
import * as decision from './decision';
import { keepDevice, WEB_DEVICE } from './device';
import { diag, status } from './diagnostics';
import * as faults from './faults';
import { forgetBrokenOffLoads, persistedLog } from './log';
import { packEpoch } from './pack-names';
import * as preference from './preference';
import * as restraint from './restraint';
import * as sentinel from './sentinel';
import { LS } from './store';

/**
 * The modules are taken directly and not through `index.ts`, whose import registers `render3d`,
 * trims the log and runs `newBuild`.
 */
const gate = {
  ...config,
  ...decision,
  ...faults,
  ...preference,
  ...restraint,
  ...sentinel,
  diag,
  status,
  packEpoch,
  LS,
};
const DAY_MS = 24 * 60 * 60_000;

const store = (key: string, value: unknown) => localStorage.setItem(key, JSON.stringify(value));
const ios = (model: string) => ({ device: { platform: 'ios', model, os: '' } });
/**
 * Mode and tier are passed in, so no running match has to be stored first. A `js-error` counts
 * from the first one on, unlike a failed load.
 */
const fail = (times: number, mode: LiveKind, tier: string) => {
  for (let fault = 0; fault < times; fault++) gate.noteFault('js-error', mode, tier);
};

beforeEach(() => {
  // This empties storage only. What modules hold in memory, such as the strikes and the lines
  // already noted, lives on into the next case.
  localStorage.clear();
  // With no device read the current build is empty, so a case has to set a device before a change
  // of build can matter.
  keepDevice(null);
  vi.useFakeTimers();
  vi.spyOn(console, 'info').mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

describe('the decision', () => {
  // Each row holds the configuration document, the mode, the context and the part of the decision
  // that matters; other fields of the answer are not compared.
  const cases: [object, LiveKind, DecisionContext, object][] = [
    [{}, 'quick', {}, { use3d: true, reason: 'ok', tier: 'low', pack: '3d3-low' }],
    [{}, 'quick', { hasBundle: false }, { reason: 'no-bundle' }],
    [{}, 'duel', {}, { reason: 'mode-unsupported' }],
    [{}, 'heist', { online: true, net3d: true }, { reason: 'online' }],
    [{ enabled: false }, 'quick', { retryLow: true }, { reason: 'remote-off' }],
    [{ enabled: false }, 'quick', { force: true }, { reason: 'forced' }],
    [{ modes: {} }, 'quick', { retryLow: true }, { reason: 'mode-off' }],
    [{ modes: { quick: true } }, 'heist', {}, { reason: 'mode-off' }],
    [{ modes: { quick: true } }, 'heist', { retryLow: true }, { reason: 'retry', demoted: true }],
    [{ modes: { ranked: true } }, 'ranked_bot', {}, { reason: 'ok' }],
    [{ modes: { quick: false } }, 'solo', { retryLow: true }, { reason: 'mode-off' }],
    [{}, 'quick', ios('iPhone10,6'), { reason: 'device-class', cls: null }],
    [{ minClass3: 'B' }, 'quick', ios('iPhone12,8'), { reason: 'device-class', cls: 'C' }],
    [{}, 'quick', ios('iPad13,18'), { tier: 'medium', pack: '3d3-high' }],
    [{}, 'quick', ios('iPad13,4'), { tier: 'high' }],
    [{ percent: 12.5 }, 'quick', {}, { reason: 'not-in-rollout' }],
    [{ percent: 12.51 }, 'quick', {}, { reason: 'ok' }],
    [{ percent: 0, testers: ['me'] }, 'quick', { uid: 'me' }, { reason: 'ok' }],
    [{ minBench: 'medium' }, 'quick', { benchTier: 'low', force: true }, { reason: 'bench-low' }],
    [{}, 'quick', { packReady: (name) => name === '3d3-high' }, { pack: '3d3-high', altPack: true }],
    [{}, 'quick', { packReady: () => false }, { reason: 'pack-missing', wanted: true }],
  ];

  it.each(cases)('under %j, %s with %j', (document, mode, context, decision) => {
    // Fixes the draw that is otherwise random. At 12.5 percent the limit is 1250, and 1250 is not
    // below it, so the device stays out; 12.51 percent moves the limit to about 1251 and lets it
    // in.
    store(keys.r3dBucket, 1250);
    gate.setConfig(gate.sanitize({ ...document }));
    expect(gate.decide(mode, context)).toMatchObject(decision);
  });

  it('a browser that knows nothing, or only nonsense, gets 3D', () => {
    expect(gate.decide('quick').use3d).toBe(true);
    // The one object is wrong in a different way for each key: no list for the log, no number for
    // the bucket, and a `by` whose entry is not a record. The current `at` keeps the faults from
    // being dropped for their age.
    for (const key of Object.values(gate.LS))
      store(key, { cfg: { modes: 7, percent: 'x' }, by: { quick: 1 }, at: Date.now() });
    // `wants3d` takes only a missing default as 1, and the object just stored here is not 1.
    localStorage.removeItem(keys.r3dDef);
    expect(gate.decide('quick').use3d).toBe(true);
  });

  it('takes the newest pack family when the configured one is unknown', () => {
    lend({
      packs: { names: () => ['3d2-high', '3d10-high', '3d11-low'], status: () => ({ installed: {} }) },
    });
    // `packEpoch` asks for the high tier, so `3d11-low` is passed over. The numbers are compared
    // as numbers: 10 beats 2, while sorting by text would put `3d2` ahead.
    expect(gate.packEpoch()).toBe('3d10');
  });
});

it('a configuration is kept through a failed read, and for two weeks', async () => {
  await gate.refresh({ read: async () => ({ enabled: false, maxFaults: 400 }) });
  expect(await gate.refresh({ read: () => Promise.reject(new Error('offline')) })).toBe(false);
  // The 400 comes back as 10, so the limit on faults is capped on the way in.
  expect([gate.unavailable('quick'), gate.config().maxFaults]).toEqual(['remote-off', 10]);
  vi.advanceTimersByTime(15 * DAY_MS);
  expect([gate.unavailable('quick'), gate.cfgKnown()]).toEqual([null, false]);
});

describe('faults', () => {
  it('demote a mode, then lock it; two locked modes turn 3D off', () => {
    // The first fault brings the mode's count to 1, the second to 2, which is the limit: the mode
    // is demoted and its count starts again at 0.
    fail(2, 'quick', 'high');
    expect(gate.decide('quick', ios('iPhone15,2'))).toMatchObject({ tier: 'low', demoted: true });
    fail(2, 'quick', 'low');
    expect([gate.decide('quick').reason, gate.decide('heist').reason]).toEqual(['fault-lock', 'ok']);
    // The total runs on through the demotion and stands at 4, while the mode's own count has only
    // reached 2 since then.
    expect(gate.diag().find(({ k }) => k === 'Faults')).toMatchObject({
      v: expect.stringMatching(/^4\/2 .* \[quick:2D2\]$/),
      ok: true,
    });
    // These faults happen on the low tier already, so heist is locked without a demotion. It is
    // the second locked mode, which is what turns 3D off as a whole.
    fail(2, 'heist', 'low');
    expect(gate.wants3d()).toBe(false);
    expect(gate.status().text).toContain('Battle view Classic');
  });

  it('the first failed load is free, and a clean match takes a fault back', () => {
    // Both calls return the updated record: the first load failure leaves the total at 0, the
    // second makes it 1.
    expect([1, 2].map(() => gate.noteFault('load-failed', 'quick', 'low').n)).toEqual([0, 1]);
    gate.noteClean('quick');
    expect(gate.faults()).toMatchObject({ n: 0, by: { quick: { n: 0 } } });
  });

  // The extra millisecond is needed because a record is forgiven only when it is older than a
  // week, not at exactly seven days.
  it.each([
    ['a week', () => vi.advanceTimersByTime(7 * DAY_MS + 1)],
    ['a new build', () => gate.setDevice({ ...WEB_DEVICE, build: '8' })],
    ['a raised epoch', () => gate.setConfig({ unlockEpoch: 1 })],
  ])('are forgotten after %s', (_cause, happen) => {
    // The build has to be known before the faults are noted, so that the record carries one to
    // compare with the later build.
    gate.setDevice({ ...WEB_DEVICE, build: '7' });
    fail(2, 'quick', 'low');
    expect(gate.locked('quick')).toBe(true);
    happen();
    expect(gate.locked('quick')).toBe(false);
  });

  it.each([
    ['a week', () => vi.advanceTimersByTime(7 * DAY_MS + 1)],
    ['a release', (stamp: HTMLMetaElement) => stamp.setAttribute('content', 'second')],
  ])('lock a browser only until %s, even when clean matches have paid them off', (_cause, happen) => {
    const stamp = Object.assign(document.createElement('meta'), { name: 'mv-build-stamp', content: 'first' });
    document.head.append(stamp);
    // This device brings no build of its own, so the stamp in the page's `meta` element is the one
    // that counts.
    gate.setDevice(WEB_DEVICE);
    fail(2, 'quick', 'low');
    // Two clean matches bring both counts from 2 to 0, yet the lock stays, as it is a flag of its
    // own.
    gate.noteClean('quick');
    gate.noteClean('quick');
    expect([gate.faults().n, gate.locked('quick')]).toEqual([0, true]);
    happen(stamp);
    expect(gate.locked('quick')).toBe(false);
    // The document outlives the case, so the element would still be there for the next one.
    stamp.remove();
  });
});

describe('the marks of an earlier page', () => {
  it.each([
    ['died in sight', { life: 'gone', bg: false }, 1],
    ['was put away', { life: 'gone', bg: true }, 0],
    ['is another tab, still open', { life: 'open', bg: false }, 0],
  ])('that %s', async (_fate, mark, deaths) => {
    // Only the page life called `open` holds a lock, so `gone` counts as dead.
    vi.stubGlobal('navigator', {
      locks: { request: async () => {}, query: async () => ({ held: [{ name: 'open' }] }) },
    });
    store(keys.r3dLive, { ...mark, kind: 'quick', tier: 'high' });
    // Seen 90 seconds after its start, the page falls under the two minutes within which an end
    // counts as a quick death.
    store(keys.r3dAlive, { ...mark, at: 0, seen: 90_000 });
    await gate.noteAlive();
    await gate.checkSentinel();
    // The two numbers come from separate marks: the fault from the match's, the death from the
    // page's.
    expect([gate.faults().n, gate.recentDeaths()]).toEqual([deaths, deaths]);
  });

  it('closing the page in a match is no fault', async () => {
    // This has to come first, as the `pagehide` listener is added along with the heartbeat.
    await gate.noteAlive();
    gate.noteStart({ kind: 'quick', tier: 'high' });
    window.dispatchEvent(new Event('pagehide'));
    // With `bg` set, the next start removes the mark without noting a fault.
    expect(JSON.parse(localStorage.getItem(keys.r3dLive) ?? '')).toMatchObject({ bg: true });
  });

  it('a page that still loads leaves none', async () => {
    const loading = vi.spyOn(document, 'readyState', 'get').mockReturnValue('loading');
    await gate.noteAlive();
    loading.mockRestore();
    expect(localStorage.getItem(keys.r3dAlive)).toBeNull();
  });

  it('the log keeps no failure from after this page had begun', () => {
    const pageStart = Date.now() - performance.now();
    // The line from five seconds before the page's start is kept and the one from 2 ms after it
    // goes. Lines from the last second before the start would go too.
    store(keys.r3dLog, [
      { k: 'island: failed', t: pageStart - 5000 },
      { k: 'report:duel.load: Importing a module script failed.', t: pageStart + 2 },
    ]);
    forgetBrokenOffLoads();
    expect(persistedLog().map(({ k }) => k)).toEqual(['island: failed']);
  });
});

it('a struck surface rests for a while, and for good after three strikes', () => {
  const rested = [1, 2, 3].map(() => {
    gate.strike('island');
    const atOnce = gate.struck('island');
    // Exactly the rest period is enough, since a surface counts as struck only while less time
    // than that has passed. After the third strike the time no longer matters.
    vi.advanceTimersByTime(gate.COOL_MS);
    return [atOnce, gate.struck('island')];
  });
  expect(rested).toEqual([
    [true, false],
    [true, false],
    [true, true],
  ]);
});
