// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { load, SAVE_KEY, type SaveRecord } from '../../base/save';
import { go, screenIsReady } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers } from '../../base/ui/overlays';
import { lend, mountAppPage, tap } from '../../base/ui/testing/app-page';
import { FIXTURES } from '../../game/meta/testing/fixtures';
import { openGifts } from './calendar';
import { startDressing } from './dressing';
import { openHatPicker } from './wardrobe/hat-picker';

// Hoisted above the imports, so that modules which read the clock while loading already see this
// date. Without a zone it is local time: noon on 15 December wherever the tests run.
vi.hoisted(() => vi.useFakeTimers({ now: new Date('2026-12-15T12:00') }));

/**
 * Reads what was really written to storage, not the save in memory.
 */
const stored = (): SaveRecord => JSON.parse(localStorage.getItem(SAVE_KEY) ?? '');
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

beforeAll(() => {
  addRoom({ screens: { home: { load: () => ({ render: () => null }) } } });
  connectDrawing(() => {});
});

// The save must be in storage before `load` reads it. It owns only the santa hat yet wears the elf
// one, and its nickname contains markup; the hat test relies on both.
beforeEach(() => {
  const save = FIXTURES.week(Date.now());
  save.cosmetics = { hats: ['santa'], ko: [], trails: [], frames: [] };
  Object.assign(save.creatures[0], { hat: 'elf', nick: '<b>Rumbo</b>' });
  mountAppPage();
  localStorage.setItem(SAVE_KEY, JSON.stringify(save));
  load();
});

afterEach(closeLayers);

it('a door is stored at the tap, and shown once although the calendar is closed on it', async () => {
  const showGain = vi.fn();
  const { gems } = stored();
  lend({ progression: { showGain, askForNests: (_paid: unknown, take: () => void) => take() } });
  openGifts();
  // Door 2 is tapped twice and must pay once; door 16 is still a day ahead and must stay shut. The
  // gain is on record at once but is not shown until the calendar has closed.
  for (const door of [2, 2, 16]) tap(`[data-door="${door}"]`);
  expect([stored().gems - gems, stored().s2?.advent, showGain.mock.calls]).toEqual([200, [2], []]);
  closeLayers();
  await pass(2000);
  expect(showGain).toHaveBeenCalledTimes(1);
});

it('only an owned hat can be put on, and a nickname is text', () => {
  const wearAfter = (hat: string) => {
    openHatPicker(stored().creatures[0].uid);
    expect(document.querySelector('#hatPicker h2 b')).toBeNull();
    tap(`[data-hat="${hat}"]`);
    tap('#hatPicker [data-done]');
    return stored().creatures[0].hat;
  };
  // Each round begins with what the one before it stored. The unowned top hat therefore leaves
  // santa on, and only `none` takes it off.
  expect(['elf', 'santa', 'tophat', 'none'].map(wearAfter)).toEqual([undefined, 'santa', 'santa', undefined]);
});

it('snow rests behind a dialog and under reduced motion, and falls again afterwards', async () => {
  // Requests for a canvas context are counted as the sign that snow is being drawn.
  const drawings = vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null);
  // Lets the change settle for 200 ms and forgets the calls made meanwhile, then watches for 500
  // ms. Without the clearing, a last frame from before the change would count as falling snow.
  const isFallingAfter = async (change: () => unknown) => {
    change();
    await pass(200);
    drawings.mockClear();
    await pass(500);
    return drawings.mock.calls.length > 0;
  };
  startDressing();
  go('home');
  await screenIsReady();
  expect(await isFallingAfter(openGifts)).toBe(false);
  expect(await isFallingAfter(closeLayers)).toBe(true);
  expect(await isFallingAfter(() => document.documentElement.classList.add('mv-rm'))).toBe(false);
});
