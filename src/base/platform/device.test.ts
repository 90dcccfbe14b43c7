// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { lend } from '../ui/testing/app-page';
import { gamepad } from './gamepad';
import { installHaptics, MVHaptics, mvHaptic } from './haptics';
import { power } from './power';
import { standInShell } from './testing/stand-ins';
import { belowMin, iosVersionFromUA, isNewerVersion, type OfferSituation, pickOffer } from './versions';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.clearAllTimers());

// Medium comes 20 ms after light and is dropped, while heavy at 35 ms gets through. Success in
// between is no impact, so it passes at 10 ms. The last pause gives confirm the time to finish.
it('pulses only through a phone shell, and drops impacts that crowd each other', () => {
  mvHaptic('success');
  expect(MVHaptics.available).toBe(false);
  const { calls } = standInShell();
  for (const [kind, pauseMs] of [
    ['light', 10],
    ['success', 10],
    ['medium', 15],
    ['heavy', 0],
    ['tap', 0],
    ['confirm', 260],
  ] as const) {
    mvHaptic(kind);
    vi.advanceTimersByTime(pauseMs);
  }
  // While the function given here answers false, neither call below adds a pulse.
  const end = installHaptics(() => false);
  mvHaptic('error');
  MVHaptics.selection();
  end();
  expect(calls).toEqual(['LIGHT', 'SUCCESS', 'HEAVY', 'LIGHT', 'HEAVY', 'HEAVY', 'SUCCESS']);
});

it('answers a press on an enabled control as the finger lands', () => {
  const { calls } = standInShell();
  document.body.innerHTML =
    '<button><b></b></button><button disabled><i></i></button><p class="tab-red"></p><u></u>';
  installHaptics(() => true);
  for (const [selector, pauseMs] of [
    ['b', 40],
    ['b', 50],
    ['i', 50],
    ['u', 50],
    ['p', 50],
  ] as const) {
    // The event does not bubble, so the button around the pressed element can learn of it only in
    // the capture phase. `i` lies in a disabled button, and `u` and `p` in none.
    document.querySelector(selector)?.dispatchEvent(new Event('pointerdown'));
    vi.advanceTimersByTime(pauseMs);
  }
  expect(calls).toEqual(['MEDIUM', 'MEDIUM']);
});

it('tells frames of power changes, and drops a frame that is gone', () => {
  const frame = { mvPower: vi.fn() };
  // Parsing '{' throws, as a call into a frame that is gone may. It is tried twice and then left
  // out, while the other frame hears a third report.
  const gone = { mvPower: vi.fn(() => JSON.parse('{')) };
  power.addTarget(frame);
  power.addTarget(gone);
  // A level that is no number counts as 0, as the status below shows after 'hot'.
  for (const level of [2.6, 3, 'hot']) power.setThermal(level);
  power.setBattery(0.5, 2);
  expect(frame.mvPower.mock.calls.map(([{ thermal }]) => thermal)).toEqual([0, 3, 0]);
  expect(gone.mvPower).toHaveBeenCalledTimes(2);
  expect(power.status()).toBe('uncapped | Low Power Mode off | thermal 0 | batt 50% charging');

  power.setHighFps(true);
  power.setLowPower(true);
  expect([power.effective(), power.eco()]).toEqual([true, true]);
  // The game's own setting outranks the phone's: the saver goes off although low power mode is
  // still on. A `saverFps` of 99 is not taken over but comes back as 30.
  lend({ render3d: { config: () => ({ batterySaver: false, saverFps: 99 }) } });
  expect([power.effective(), power.snapshot().saverFps]).toEqual([false, 30]);
});

it('offers only a newer, settled version that the device can run', () => {
  const latest = { version: '1.10', minOS: '16.0', released: 0 };
  const usual: OfferSituation = {
    latest,
    installed: '1.9',
    now: 10_000_000,
    dismissed: null,
    deviceOS: iosVersionFromUA('CPU OS 17_2 like'),
  };
  // Version parts compare as numbers, so 1.10 is newer than 1.9 and equal to 1.10.0. The last
  // release is 3,540,000 ms old, or 59 minutes, which is too fresh to offer.
  const changes = [
    {},
    { dismissed: '1.10' },
    { deviceOS: '15.8.1' },
    { installed: '1.10.0' },
    { latest: { ...latest, released: 6_460_000 } },
  ];
  expect(changes.map((change) => pickOffer({ ...usual, ...change }))).toEqual([
    '1.10',
    null,
    null,
    null,
    null,
  ]);
  expect(isNewerVersion('1.2.1', '1.2')).toBe(true);
  // A build that is missing or 0 is not held to be too old.
  expect(['', '0', '9', '10'].map((build) => belowMin(build, 10))).toEqual([false, false, true, false]);
});

it('latches the aim stick and fires once for each press', () => {
  const frameWith = (axes: number[], pressed = false) => {
    navigator.getGamepads = vi
      .fn()
      .mockReturnValue([null, { connected: true, axes, buttons: [{ pressed }] }]);
    return gamepad.frame();
  };
  expect([0.2, 1].map((tilt) => frameWith([tilt, 0])?.mx)).toEqual([0, 1]);
  // Aiming starts at 0.5 but survives a fall to 0.3, a tilt too small to start it. At 0.2 it ends,
  // and that frame carries the release with the direction.
  const aims = [0.3, 0.5, 0.3, 0.2].map((tilt) => frameWith([0, 0, 0, tilt]));
  expect(aims.map((frame) => frame?.aiming)).toEqual([false, true, true, false]);
  expect(aims[3]?.release?.aim).toBe(Math.PI / 2);
  expect([true, true, false, true].map((pressed) => frameWith([0, 0], pressed)?.fire)).toEqual([
    true,
    false,
    false,
    true,
  ]);
});

it('leaves the menus alone until the player has stopped hammering at the attack button', () => {
  vi.useFakeTimers();
  let isDown = false;
  navigator.getGamepads = () => [
    { connected: true, axes: [0, 0], buttons: [{ pressed: isDown }] } as unknown as Gamepad,
  ];
  // The answer says whether there was anything to do.
  const play = vi.fn(() => resultsAreShown);
  let resultsAreShown = false;
  const end = gamepad.offerMenuShortcuts({ play, home: () => false });
  // The button is up for `afterMs` and then down for 200 ms, so each call makes one new press.
  const press = (afterMs: number) => {
    isDown = false;
    vi.advanceTimersByTime(afterMs);
    isDown = true;
    vi.advanceTimersByTime(200);
  };
  gamepad.frame();
  press(5000);
  resultsAreShown = true;
  // Pauses of 600 ms count as hammering, so results that appear meanwhile are not skipped. After a
  // pause of 1500 ms the next press counts again.
  for (let shot = 0; shot < 6; shot++) press(600);
  expect(play).toHaveBeenCalledTimes(1);
  press(1500);
  expect(play).toHaveBeenCalledTimes(2);

  // Long after a match, a press that found nothing to do takes nothing from the next.
  resultsAreShown = false;
  press(20_000);
  resultsAreShown = true;
  press(600);
  // Both presses got through, from two calls to four, although the second came after the same 600
  // ms that held the shots back.
  expect(play).toHaveBeenCalledTimes(4);
  end();
  vi.useRealTimers();
});
