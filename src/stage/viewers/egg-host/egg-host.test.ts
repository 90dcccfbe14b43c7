// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { FRAME, heardBy, muteFrames, pass, putAt, reply } from '../testing/host-page';
import { egg3d, installEggHost } from '.';
import { eggGeometry } from './measure';

/**
 * `vi.mock` is lifted above the imports, so the function its factory uses has to be hoisted with
 * it.
 */
const art = vi.hoisted(() => ({ load: vi.fn() }));
vi.mock('../../creatures2d/stills/hand-over', async (original) => ({
  ...(await original()),
  loadPicture: art.load,
}));

const frame = () => document.querySelector<HTMLIFrameElement>(FRAME);

function layEgg(width: number, left = 100): HTMLElement {
  const egg = document.body.appendChild(document.createElement('img'));
  egg.dataset.egg3dR = 'rare';
  putAt(egg, left, 100, width);
  return egg;
}

/**
 * The first wait gives the host time to scan and open its frame, the second lets it act on the
 * reply.
 */
async function answer(type: string, origin?: string): Promise<void> {
  await pass(600);
  const open = frame();
  if (open) reply(open, type, {}, origin);
  await pass(200);
}

beforeAll(() => {
  vi.useFakeTimers();
  muteFrames();
  vi.stubGlobal('createImageBitmap', async () => ({ close() {} }));
  // A probe that finds no element counts as uncovered, so no egg here is dropped for lying under
  // something.
  Object.assign(document, { elementFromPoint: () => null });
  // Installing scans at once, so the timers and stubs must be in place before it.
  installEggHost();
});

beforeEach(() => {
  egg3d.release();
  document.body.replaceChildren();
  art.load.mockReset().mockResolvedValue({});
});

it('shows the six largest eggs in 3D once its own frame is ready, and closes when they are gone', async () => {
  const eggs = [10, 20, 30, 40, 50, 60, 70].map((width) => layEgg(width));
  const live = () => eggs.map((egg) => egg.hasAttribute('data-egg-live'));
  await answer('boot');
  await answer('ready', 'https://elsewhere.example');
  // A `ready` from another origin must not bring the eggs live. The tap is refused for the same
  // reason, yet it is still recorded.
  expect([live().includes(true), egg3d.hatchTap(eggs[6], 0.5)]).toEqual([false, false]);
  await answer('ready');
  // The egg of width 10 is large enough to measure, but it is the seventh by size and only six are
  // taken.
  expect(live()).toEqual([false, true, true, true, true, true, true]);
  const open = frame();
  // For the widest egg, cx is 100 + 70 / 2 = 135 and ew is 0.66 * 70 = 46.2. The kick and frac
  // come from the tap made before the frame was ready.
  expect(open && heardBy(open).at(-1)?.eggs).toContainEqual(
    expect.objectContaining({ cx: 135, ew: 46.2, rarity: 'rare', pal: null, p: 0.85, frac: 0.5, kick: 1 }),
  );
  // Below the 0.95 that `isSolid` asks of each ancestor, so every egg goes back to flat.
  document.body.style.opacity = '0.5';
  await pass(600);
  expect(live().includes(true)).toBe(false);
  document.body.style.opacity = '';
  for (const egg of eggs) egg.remove();
  await pass(4600);
  expect(frame()).toBeNull();
});

it('asks for art that will not load only a few times, and leaves its egg flat', async () => {
  art.load.mockResolvedValue(null);
  const egg = layEgg(50);
  await answer('boot');
  await answer('ready');
  await pass(9000);
  expect(art.load).toHaveBeenCalledTimes(1);
  // The pauses of 10, 30 and 90 seconds add up to 130, so this wait takes in all three repeats:
  // four loads with the first.
  await pass(140_000);
  expect([art.load.mock.calls.length, egg.hasAttribute('data-egg-live')]).toEqual([4, false]);
});

// The failure count is module state that `release` does not clear. After this test no frame opens
// again, so tests that need one must come before it.
it('rests after a failure, and gives up after the third', async () => {
  layEgg(50);
  const recoveries = [];
  for (let failure = 0; failure < 3; failure++) {
    await answer('error');
    expect(frame()).toBeNull();
    await pass(15_000);
    recoveries.push(egg3d.allowed());
  }
  expect(recoveries).toEqual([true, true, false]);
});

it('measures a drawn egg as it is drawn, in a box of another shape too', () => {
  const egg = document.body.appendChild(document.createElementNS('http://www.w3.org/2000/svg', 'svg'));
  putAt(egg, 0, 0, 128);
  // The first matrix agrees with the box. The second gives half the scale the box implies, far
  // beyond the tolerated error, so the box decides and the width comes out the same.
  const [drawn, withoutZoom] = [
    { a: 2, b: 0 },
    { a: 1, b: 0 },
  ].map((matrix) => {
    Object.assign(egg, { getScreenCTM: () => matrix });
    return eggGeometry(egg)?.ew;
  });
  expect(drawn).toBeCloseTo(104 / 1.07);
  expect(withoutZoom).toBeCloseTo(104 / 1.07);
});
