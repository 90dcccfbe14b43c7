// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { lend } from '../../../base/ui/testing/app-page';
import { podiumFeetData } from '../measured/podium-feet';
import { keyOf, sweep } from '../podium/podium-feet';
import { MVStill } from '../stills';
import { imageIn, layOut, openPage, settle, switchOff } from '../testing/page';
import { followPreference, MVPedestal, offerToLiveHost } from '.';
import { poseFor } from './poses';
import type { Reaction } from './stands';

/**
 * Both addresses end in the form name `blazelion-c`, which is all that `attach` needs to find the
 * species and the stage.
 */
const PAINTED = '/assets/creatures/blazelion-c.webp';
const STILL = '/models/creatures/blazelion-c.still-s.webp';
const { attach, poke, noteResult, _items: canvases, _stills: stills } = MVPedestal;

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/**
 * With `still3d` off, `stillMode` is false, so `attach` takes the canvas form. That form imports
 * its loop on demand, hence the wait for the import, and then 300 ms in which the loop can draw.
 */
async function standOnCanvas() {
  switchOff('still3d');
  attach(imageIn(), { key: 'lobby' });
  await vi.dynamicImportSettled();
  await pass(300);
  return canvases[0];
}

vi.useFakeTimers();
// Loading the loop's module once in advance leaves the import inside `attach` nothing to fetch
// while the timers are faked.
beforeAll(() => import('./canvas-loop'));
beforeEach(() => {
  openPage(
    `<div id="lobby"><div id="stageSlot"><div id="pcArt"><span class="mv-hatwrap"><img src="${PAINTED}"></span></div></div></div>`,
  );
  layOut(imageIn());
  lend({ MVStill });
  // The test page has no real layout to hit, so the image's parent is named as the topmost
  // element. A test can cover the creature by swapping this function.
  document.elementFromPoint = () => imageIn().parentElement;
});

it('stands as a still until the live host is there, and again when its viewer fails', async () => {
  attach(imageIn(), { key: 'lobby' });
  await settle();
  expect([stills.length, imageIn().getAttribute('src')]).toEqual([1, STILL]);

  const host = { release: vi.fn(), attach: vi.fn((..._: unknown[]) => ({ live: true })) };
  lend({ MVPedestal3D: host });
  offerToLiveHost();
  // The fifth argument is the callback that `attachLive` hands over for a failed viewer. It
  // attaches again with `no3d` set, so the second offer passes this still by and the host's
  // `attach` stays at one call.
  const [, , species, stage, fallBack] = host.attach.mock.calls[0];
  expect([stills.length, species, stage]).toEqual([0, 'blazelion', 'c']);
  if (typeof fallBack === 'function') fallBack();
  offerToLiveHost();
  expect([stills.length, host.attach.mock.calls.length]).toEqual([1, 1]);
});

it('changes between canvas and still with the 3D preference, and never leaves the image hidden', async () => {
  const item = await standOnCanvas();
  expect([item.shown, item.canvas.style.width, imageIn().style.visibility]).toEqual([
    true,
    '280px',
    'hidden',
  ]);
  switchOff('');
  followPreference();
  await settle();
  expect([
    canvases.length,
    item.canvas.isConnected,
    imageIn().getAttribute('src'),
    imageIn().style.visibility,
  ]).toEqual([0, false, STILL, '']);
  switchOff('still3d');
  followPreference();
  // No wait is needed in this direction: `attach` detaches the still first, and since `stillMode`
  // is already false, that puts the painted art back at once.
  expect([canvases.length, stills.length, imageIn().getAttribute('src')]).toEqual([1, 0, PAINTED]);
});

it('draws at most 30 pictures a second, and stops for good when its screen is gone', async () => {
  const item = await standOnCanvas();
  // Each drawn figure asks `artFor` for its image, so the calls stand for pictures. A second at 30
  // a second gives about 30, and the limits leave some slack.
  const artFor = vi.spyOn(item.spriteOptions, 'artFor');
  await pass(1000);
  expect(artFor.mock.calls.length).toBeGreaterThan(20);
  expect(artFor.mock.calls.length).toBeLessThan(33);
  document.body.replaceChildren();
  await pass(1000);
  expect([canvases.length, vi.getTimerCount()]).toEqual([0, 0]);
});

it('answers taps that are far enough apart, and cries less often', async () => {
  const cry = vi.fn();
  lend({ sfx: { cry } });
  const item = await standOnCanvas();
  const start = performance.now();
  const answered: number[] = [];
  // The taps fall at 0, 300, 500 and 1000 ms. The one at 300 is within 380 ms of the first, so it
  // is taken but starts no reaction. The cry needs 900 ms between two, so only the taps at 0 and
  // 1000 are heard.
  for (const wait of [0, 300, 200, 500]) {
    await pass(wait);
    expect(poke('lobby')).toBe(true);
    answered.push(Math.round((item.reactT0 ?? 0) - start));
  }
  expect([answered, cry.mock.calls.length, poke('elsewhere')]).toEqual([[0, 0, 500, 1000], 2, false]);
});

// Each row holds the result, a leap of the clock in milliseconds, and the reaction wanted. A
// defeat is greeted with a nap, not with `loss`, and after a leap of eleven minutes even a win is
// no longer greeted.
it.each([
  [true, 0, 'win'],
  [false, 0, 'nap'],
  ['neutral', 0, null],
  [true, 660_000, null],
])('greets the result %s, first seen after %i ms, with %s', async (result, covered, reaction) => {
  const item = await standOnCanvas();
  switchOff('still3d,heroLife');
  const uncovered = document.elementFromPoint;
  document.elementFromPoint = () => document.body;
  noteResult(result);
  // This moves the date on without firing the timers in between, so the greeting ages while the
  // creature is still covered.
  vi.setSystemTime(Date.now() + covered);
  await pass(900);
  document.elementFromPoint = uncovered;
  await pass(400);
  expect(item.reaction).toBeNull();
  await pass(300);
  expect(item.reaction).toBe(reaction);
});

it('keeps a greeting for the live creature while only its still stands there', async () => {
  attach(imageIn(), { key: 'lobby' });
  noteResult(true);
  // A still cannot play the greeting, so it has to outlast these three seconds and reach the host
  // that arrives afterwards.
  await pass(3000);
  const greet = vi.fn(() => true);
  const cry = vi.fn();
  lend({ MVPedestal3D: { greet }, sfx: { cry } });
  await pass(3000);
  expect(greet.mock.calls).toEqual([['lobby', true]]);
  expect(cry).toHaveBeenCalledOnce();
});

it('stops looking when only a still ever stands there', async () => {
  attach(imageIn(), { key: 'lobby' });
  noteResult(true);
  await pass(9000);
  const look = vi.spyOn(document, 'elementFromPoint');
  await pass(1000);
  expect(look).not.toHaveBeenCalled();
});

it('tells the mood of a place', () => {
  // Second of two is a loss, while in a field of ten the border runs between fourth and fifth
  // place.
  const places = [
    [1, 2],
    [2, 2],
    [4, 10],
    [5, 10],
  ];
  expect(places.map(([place, players]) => MVPedestal.resultMood(place, players))).toEqual([
    'win',
    'loss',
    'neutral',
    'loss',
  ]);
});

// The times sit where the result is easy to work out: at 240 ms a tap is halfway through its jump,
// (0.24 - 0.08) / 0.32 = 0.5, so its arc is 1. At 700 ms the ice beat has just reached its end.
it.each<[Reaction, string, number, object | null]>([
  ['win', '', -120, { sy: 1.1, sx: 0.93 }],
  ['win', '', 320, { dy: -0.16, sy: 1.07, shadowK: 0.55 }],
  ['tap', '', 240, { dy: -0.1, sy: 1.025, sx: 0.98 }],
  ['nap', '', 700, { nap: 1, sy: 0.84, rot: 0.07 }],
  ['loss', '', 1000, { sy: 0.91, rot: 0.09 }],
  ['beat', 'earth', 140, { dy: -0.035, shadowK: 0.85 }],
  ['beat', 'fire', 500, { rot: -0.075 }],
  ['beat', 'ice', 700, null],
])('poses %s %s at %i ms', (reaction, type, ms, expected) => {
  const item = { reaction: reaction as Reaction | null, type, reactT0: 0 };
  const pose = poseFor(item, ms);
  for (const [name, value] of Object.entries(expected ?? {}))
    expect(Reflect.get(pose, name), name).toBeCloseTo(value, 5);
  // A finished reaction is cleared on the item itself, which the row with null checks.
  expect(item.reaction).toBe(expected && reaction);
});

it('moves the wrapper so that the feet stand on the podium, and back when 3D art is off', () => {
  document.documentElement.classList.add('pilot-landscape');
  imageIn().src = `${STILL}#mv-blazelion-c`;
  sweep();
  // The shares are multiplied by 200, the image's smaller side in this page, and rounded as
  // `pixels` does it.
  const [dx, dy] = podiumFeetData.s['blazelion-c'].map((share) => (200 * share).toFixed(1));
  expect(imageIn('.mv-hatwrap[data-pf]').style.translate).toBe(`${dx}px ${dy}px`);
  switchOff('podiumFeet');
  sweep();
  expect(imageIn('.mv-hatwrap:not([data-pf])').style.translate).toBe('');
  // Only painted art directly in the creatures folder gets a key, so the address in the `thumb`
  // folder gives null.
  expect(['data:,x', '/assets/creatures/thumb/voltfox-a.webp', PAINTED].map(keyOf)).toEqual([
    null,
    null,
    'a:blazelion-c',
  ]);
});
