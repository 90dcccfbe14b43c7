// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import * as idleTime from '../../../base/platform/idle-time';
import { setFields } from '../../../game/core/records';
import { FIXED_DT } from '../../../game/sim';
import type { Match3dFault } from '../../../game/wire/match-handoff';
import { setSetting } from '../../kit3d/page/settings';
import { Stage } from '../../kit3d/stage';
import { nullRenderer } from '../../kit3d/testing/null-renderer';
import { FighterView } from '../fighters/fighter-view';
import { SampleHost } from '../testing/sample-host';
import { sampleRequest } from '../testing/sample-matches';
import { TestPage } from '../testing/test-page';

/**
 * Made anew for each test, so a `makeStage` replaced in one test does not reach the next.
 */
let page: TestPage;

beforeEach(() => {
  page = new TestPage();
});
afterEach(() => page.close());

const duel = () => sampleRequest('duel');
const isShown = (selector: string) => document.querySelector(selector) !== null;

/**
 * The page keeps a settled start after `abort`, so a null from `pace()` shows that this start has
 * let go of its controller, not merely that no match was asked for. `dispose` forgets the start
 * itself. Answers and document are checked together: no match running, an empty HUD root and no
 * loading screen.
 */
function expectNoMatch(): void {
  const { MV3D } = page;
  expect([MV3D.remote(), MV3D.pace(), MV3D.snapshot(), MV3D.beat(), MV3D.hero(), MV3D.pending()]).toEqual([
    null,
    null,
    null,
    null,
    null,
    0,
  ]);
  expect([MV3D.info().running, page.root.children.length, isShown('#loading.on')]).toEqual([false, 0, false]);
}

describe('starting', () => {
  it('answers with nothing before any match', () => {
    // Called as bare functions, without their object: they must work without `this`, and do
    // nothing when there is no start.
    for (const call of [page.MV3D.abort, page.MV3D.go, page.MV3D.back, page.MV3D.dispose]) call();
    expectNoMatch();
    expect([page.MV3D.ready(), page.MV3D.progress().frac]).toEqual([false, 0]);
  });

  it('refuses a bad request, and a second match without disturbing the first', async () => {
    // Both problems are found before the refusal and joined into one message. `startMatch` is
    // async, so its throw arrives as a rejection.
    await expect(page.MV3D.startMatch({ ...duel(), seed: '', map: '' })).rejects.toThrow(
      'bad MatchRequest: seed is required; map is required',
    );
    // The refused request left no start behind, so this one is let in. The next is a valid request
    // and fails on the running match alone, whose hero must still be up afterwards.
    await page.fight(duel());
    await expect(page.MV3D.startMatch(duel())).rejects.toThrow('a 3D match is already running');
    expect(page.MV3D.hero()?.up).toBe(true);
  });

  it('holds, ready and alive, until it is told to go', async () => {
    // A `go` before the start must not be remembered, or the held match below would begin by
    // itself.
    page.MV3D.go();
    page.start(duel(), { hold: true, quickIntro: true });
    await page.until(page.MV3D.ready);
    const frames = page.MV3D.beat()?.frames ?? 0;
    await page.pass(3000);
    expect([
      page.MV3D.ready(),
      page.MV3D.progress().done,
      page.MV3D.hero()?.up,
      isShown('#loading.on'),
    ]).toEqual([true, true, false, true]);
    // Held does not mean frozen: frames go on being counted behind the loading screen.
    expect(page.MV3D.beat()?.frames).toBeGreaterThan(frames + 100);
    page.MV3D.go();
    // A precision of -2 allows a difference of less than 50, so anything between 640 and 740
    // passes.
    expect(await page.until(() => page.MV3D.hero()?.up)).toBeCloseTo(690, -2);
    expect([isShown('#loading.on'), localStorage.getItem('mv3d.matchLive') !== null]).toEqual([false, true]);
  });

  it('a held start becomes ready even when its first frames take longer than it waits for them', async () => {
    // With `render` stubbed out the loading stages can finish while nothing is drawn. `done` and
    // `ready` therefore part ways here, and `ready` must still come once drawing works again.
    const render = vi.spyOn(Stage.prototype, 'render').mockImplementation(() => {});
    page.start(duel(), { hold: true });
    await page.until(() => page.MV3D.progress().done);
    expect(page.MV3D.ready()).toBe(false);
    render.mockRestore();
    await page.until(page.MV3D.ready);
  });

  it('shows no frame, and draws no further one, before the graphics card is done with the first', async () => {
    // Has just the members that `cardDone` touches. `fenceSync` must exist and return something
    // truthy, or `cardDone` returns at once and nothing is held back. The sync constants it passes
    // are undefined here, which does no harm as the fakes ignore their arguments.
    const card = {
      fenceSync: () => ({}),
      flush() {},
      deleteSync() {},
      UNSIGNALED: 0,
      getSyncParameter: vi.fn(),
    };
    // While the status equals `UNSIGNALED`, `cardDone` keeps polling every 8 ms. The 1000 ms
    // waited below stay well under its limit of 10,000 ms, after which it would go on regardless.
    card.getSyncParameter.mockReturnValue(card.UNSIGNALED);
    const renderer = Object.assign(nullRenderer(), {
      getContext: () => card as unknown as WebGL2RenderingContext,
    });
    const canvas = setFields(document.createElement('canvas'), { hidden: true });
    page.makeStage = () => new Stage(canvas, 'low', {}, renderer);
    page.start(duel(), { hold: true });
    // A frame number of 0 is falsy, so this waits for the first frame. It must still be the only
    // one a second later, with the canvas hidden.
    await page.until(() => page.stage?.frameNo);
    await page.pass(1000);
    expect([page.stage?.frameNo, canvas.hidden, page.MV3D.ready()]).toEqual([1, true, false]);
    // Any value other than `UNSIGNALED` ends the polling.
    card.getSyncParameter.mockReturnValue(1);
    await page.until(page.MV3D.ready);
    expect(canvas.hidden).toBe(false);
  });

  // The last column is the wait expected before the match starts without the model: 3500 for the
  // player's own side, 1200 for a foe, and 0 when no view is held back.
  it.each([
    ['the hero', 'me', 3500],
    ['a foe', 'foe', 1200],
    ['nobody', 'ally', 0],
  ])('when the model of %s never comes', async (_, side, waitMs) => {
    // A plain `function`, since the mock reads the view it was called on from `this`; an arrow
    // function could not tell the sides apart.
    vi.spyOn(FighterView.prototype, 'modelPending').mockImplementation(function (this: FighterView) {
      return this.team === side;
    });
    await page.fight(duel());
    expect(Reflect.get(window, '__modelWaitMs')).toBe(waitMs);
  });

  it('without a network is refused when most fighters have neither model nor picture', async () => {
    // `onLine` is an accessor, so its getter is replaced rather than its value.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const run = page.start(duel());
    // The failure is read from `run.error`. Its `handoff` is null because no match had come far
    // enough to be handed back.
    await page.until(() => run.error !== undefined);
    expect(run.error).toMatchObject({ kind: 'load-failed', handoff: null });
    expectNoMatch();
  });

  it('counts down only while the player is looking, and cannot be paused meanwhile', async () => {
    page.start(duel());
    await page.until(page.MV3D.ready);
    // Comes during the countdown, where it must have no effect; the last check sees that the match
    // is not paused once it begins.
    page.MV3D.back();
    page.MV3D.setForeground(false);
    await page.pass(5000);
    page.MV3D.setForeground(true);
    // Had the countdown gone on in the background, the 5000 ms there would have used it up and
    // almost no wait would be left. More than 1700 shows that it stood still.
    expect(await page.until(() => page.MV3D.hero()?.up)).toBeGreaterThan(1700);
    expect(page.MV3D.beat()?.paused).toBe(false);
  });

  it('tells the app of the settings that the player changes, not of its own', async () => {
    const onSetting = vi.fn();
    // Of the changes made here one reaches the app: `sfxVol` came from the app itself, `camYaw`
    // brings no call, and the second volume is set after `abort` has ended the mirroring.
    await page.fight({ ...duel(), settings: { sfxVol: 0.2 } }, { onSetting });
    setSetting('volume', 0.5);
    setSetting('camYaw', 0);
    page.MV3D.abort();
    setSetting('volume', 0.8);
    expect(onSetting.mock.calls).toEqual([['volume', 0.5]]);
  });
});

describe('leaving', () => {
  // The times catch the start at different depths. With 0 no time passes between `start` and
  // leaving.
  it.each([
    ['abort', 0],
    ['abort', 20],
    ['abort', 3000],
    ['dispose', 20],
    ['dispose', 3000],
  ] as const)(
    '%s after %d ms settles as a quit and leaves the page fit for the next match',
    async (call, ms) => {
      const run = page.start(duel(), { quickIntro: true });
      if (ms > 0) await page.pass(ms);
      page.MV3D[call]();
      // Gives leftovers time to show themselves before the page is checked.
      await page.pass(5000);
      expect(run.result).toMatchObject({ endedBy: 'quit', won: false, place: 2 });
      expectNoMatch();
      expect(localStorage.getItem('mv3d.matchLive')).toBeNull();
      // After `dispose` the old stage is gone too, so this also shows that a new one can be made.
      await page.fight(duel());
    },
  );

  it.each([2, 12, 24])(
    'gives the build up after %i pauses, and leaves nothing of it behind',
    async (pauses) => {
      // A device so slow that the page must be let draw after each step.
      let now = 0;
      // Each reading of the clock is a second later than the last, so any measured step looks far
      // too long and the build pauses as often as it can.
      vi.spyOn(performance, 'now').mockImplementation(() => {
        now += 1000;
        return now;
      });
      const run = page.start(duel(), { quickIntro: true });
      const built = vi.spyOn(idleTime, 'pageDrawn');
      // Leaves at an exact pause, so the build is cut off at an early, a middle and a later step.
      await page.until(() => built.mock.calls.length === pauses);
      // Makes sure that something had been built by then; otherwise the empty scene below would
      // prove nothing.
      expect(page.stage?.scene.children.some(({ type }) => type === 'Group')).toBe(true);
      page.MV3D.abort();
      await page.pass(5000);
      expect(run.result).toMatchObject({ endedBy: 'quit' });
      expectNoMatch();
      // The same number of pauses as before `abort` means that the build did not go on after it.
      expect([built.mock.calls.length, vi.getTimerCount()]).toEqual([pauses, 0]);
      // Lights and plain `Object3D` nodes may stay, since the stage outlives the match. The
      // pattern is not anchored, so `DirectionalLight` counts as a light as well.
      expect(page.stage?.scene.children.filter(({ type }) => !/Light|Object3D/.test(type))).toEqual([]);
    },
  );

  it('leaves no timer, frame or scene object behind', async () => {
    await page.fight(sampleRequest('quickmatch'));
    page.MV3D.abort();
    await page.pass(5000);
    expect(vi.getTimerCount()).toBe(0);
    expect(page.stage?.scene.children.filter(({ type }) => !/Light|Object3D/.test(type))).toEqual([]);
  });
});

describe('faults', () => {
  it('without WebGL', async () => {
    // Whatever `makeStage` throws must come out as a fault that keeps the message.
    page.makeStage = () => {
      throw new Error('no context');
    };
    await expect(page.MV3D.startMatch(duel(), { guard: {} })).rejects.toMatchObject({
      kind: 'webgl-init',
      message: 'no context',
      handoff: null,
    });
    expectNoMatch();
  });

  it('a request that the simulation chokes on', async () => {
    // `JSON.parse` returns `any`, which gets the malformed `pos` past the type checker. The
    // request also passes validation, so it fails later, as a `js-error` and not as a bad request.
    const hostile = { ...duel(), opts: JSON.parse('{ "rules": { "dummies": { "pos": 7 } } }') };
    const run = page.start(hostile, { guard: {} });
    await page.until(() => run.error);
    expect(run.error).toMatchObject({ name: 'Match3dFault', kind: 'js-error' });
    expectNoMatch();
  });

  it('a lost context hands the match back, and the next start resumes it', async () => {
    const run = await page.fight(duel(), { guard: {} });
    await page.pass(2000);
    page.stage?.canvas.dispatchEvent(new Event('webglcontextlost'));
    await page.until(() => run.error);
    const { kind, handoff } = run.error as Match3dFault;
    // That the time rounds to 3 also proves there is a handoff. Without one the comparison below
    // would be 0 with 0 and would pass for a match begun anew.
    expect([kind, Math.round(handoff?.t ?? 0)]).toEqual(['context-lost', 3]);
    expectNoMatch();
    await page.fight({ ...duel(), resume: handoff?.state });
    expect(page.MV3D.snapshot()?.t).toBeCloseTo(handoff?.t ?? 0, 1);
  });
});

describe('online', () => {
  // Joins a match whose truth lies with a sample host. Tests change `host.state` directly, and
  // nothing of it reaches the page until `relay` feeds it a record and lets 40 ms pass.
  async function watchHost() {
    const request = sampleRequest('quickmatch');
    const host = new SampleHost(request);
    const onLeave = vi.fn();
    const run = await page.fight(request, {
      guard: {},
      remote: { setup: host.setup, rtt: () => 42, onLeave },
    });
    const relay = async () => {
      const { rs, evs } = host.record();
      page.MV3D.remote()?.feed(rs, evs, FIXED_DT);
      await page.pass(40);
    };
    return { host, onLeave, run, relay };
  }

  it('plays the own seat, runs on behind the menu and past the own fall, and ends with the host', async () => {
    const { host, onLeave, run, relay } = await watchHost();
    page.press('d');
    page.press(' ');
    await relay();
    expect(page.MV3D.remote()?.input()).toMatchObject({ mx: 1, fire: true });
    // After this the shot must not be reported again, which the check of `fire` further down
    // relies on.
    page.MV3D.remote()?.consume();
    page.MV3D.back();
    // Seat 1 is the player's own. The match must outlast this fall, so `run.result` is awaited
    // only after the host declares it over.
    host.state.fighters[1].alive = false;
    await relay();
    await page.pass(4000);
    expect(page.MV3D.remote()?.input().fire).toBe(false);
    expect([page.MV3D.hero()?.alive, page.MV3D.beat()?.paused]).toEqual([false, false]);
    Object.assign(host.state, { over: true, winner: 3 });
    await relay();
    await page.until(() => run.result);
    expect(run.result).toMatchObject({ endedBy: 'over', winner: 3, won: false });
    expect(onLeave).not.toHaveBeenCalled();
  });

  // The last column counts the calls of `onLeave`: leaving with `abort` gives the seat up, while a
  // fault or a teardown keeps it.
  it.each([
    ['the player leaves', () => page.MV3D.abort(), 1],
    ['the page faults', () => window.dispatchEvent(new ErrorEvent('error', { message: 'out of memory' })), 0],
    ['the page is torn down', () => page.MV3D.dispose(), 0],
  ])('gives the seat up only when the player wants to: %s', async (_, end, leaves) => {
    const { onLeave } = await watchHost();
    end();
    await page.pass(100);
    expectNoMatch();
    expect(onLeave).toHaveBeenCalledTimes(leaves);
  });

  it('tells of seats and of the connection, with names as text', async () => {
    const { host, relay } = await watchHost();
    // If the name were parsed as markup, its `textContent` would be `Ava` without the tags.
    host.state.fighters[0].name = '<b>Ava</b>';
    await relay();
    const texts = (selector: string) =>
      [...page.root.querySelectorAll(selector)].map(({ textContent }) => textContent);
    expect(texts('#netui .pill, #netui .toasts > *')).toEqual([
      '42 ms',
      '<b>Ava</b> is away. A bot is playing for them.',
      'A bot took over',
    ]);

    page.MV3D.remote()?.setStatus('connection-lost');
    await relay();
    // Parts of the veil stay in the document while hidden, so the selector takes the visible ones.
    // A lost connection offers no button; a host who left does.
    expect(texts('.veil:not([hidden]) > :not([hidden])')).toEqual([
      'Connection lost. Trying to reconnect...',
    ]);
    page.MV3D.remote()?.setStatus('peer-left');
    await relay();
    expect(texts('.veil:not([hidden]) > :not([hidden])')).toEqual([
      'The host left the match.',
      'LEAVE MATCH',
    ]);
  });
});
