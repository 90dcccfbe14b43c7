// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { standInStorage } from '../../base/platform/testing/stand-ins';
import { save } from '../../base/save';
import { keptCopies } from '../../base/save/kept-copies';
import { currentView, go, screenIsReady } from '../../base/ui/navigation';
import { mountAppPage, textOf } from '../../base/ui/testing/app-page';
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import { damagedSaves, seasonedSave } from '../../game/meta/testing/damaged-saves';
import { boot } from './boot';
import { tabletScale } from './device-layout';

vi.mock('./music', () => ({ createMusic() {}, startMusic() {} }));
// The page starts once for each save here, so only its first start may register anything.
vi.mock('./rooms', async () => {
  const { homeRoom } = await import('../../rooms/home');
  const { addRoom } = await import('../../base/ui/navigation/rooms');
  addRoom(homeRoom);
  // Its two steps call the mocks below through arrow functions, so a test can change what a step
  // does for a single start.
  const room = {
    beforeFirstScreen: { 'test.step': () => roomStep() },
    behindSplash: { 'test.behind': () => stepBehindSplash() },
  };
  return { ROOMS: [room] };
});
vi.mock('../../stage/creatures2d', () => ({ startCreatureArt() {}, watchCreatureArt() {} }));

/**
 * Vitest lifts vi.mock above the imports, so mocks that its factory refers to have to be lifted as
 * well.
 */
const roomStep = vi.hoisted(() => vi.fn());
const stepBehindSplash = vi.hoisted(() => vi.fn());
/** What start-up works out anew from other fields. */
const DERIVED = ['device', 'lvl', '_uid', 'schema'];

async function startWith(text: string) {
  const storage = standInStorage({ [keys.save]: text });
  // Limits the counts to this start, so a second start can be judged on its own.
  report.clear();
  await boot();
  return storage;
}

mountAppPage();
beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.clearAllTimers());

it('starts from each of 200 damaged saves, keeps what can be kept, and can give back the original', {
  timeout: 240_000,
}, async () => {
  const original: Record<string, unknown> = { ...seasonedSave() };
  for (const [seed, { kind, text, intact }] of damagedSaves(200).entries()) {
    const label = `save ${seed} (${kind})`;
    const storage = await startWith(text);
    expect(textOf('#lobby #pcName'), label).toBeTruthy();
    go('battle');
    await screenIsReady();
    // The two excluded tags only say that damage was noticed. Any other tag means that something
    // failed on the way.
    expect(
      Object.keys(report.counts()).filter((tag) => !/^save\.(damaged|corrupt)$/.test(tag)),
      label,
    ).toEqual([]);
    expect(document.querySelector('[onerror]'), label).toBeNull();
    // Catches a lost number or field that was printed into the page.
    expect(document.body.innerHTML, label).not.toMatch(/NaN|undefined/);

    expect(save(), label).toBe(true);
    const saved = JSON.parse(storage.content[keys.save]);
    // Leaves out fields that start-up may rewrite, so that a difference here means lost progress.
    for (const field of intact.filter((name) => !DERIVED.includes(name) && !name.endsWith('Done'))) {
      expect(saved[field], `${label}: ${field}`).toEqual(original[field]);
    }
    // Where the odd value is one that a field may hold, the save itself still has it.
    if (!keptCopies().includes(text)) {
      // Reached only when no copy of the original was put aside. The fields taken out may change,
      // and the rest must be in the new save, which may hold more.
      const { favoriteUid, tutorialDone, welcomeDone, device, lvl, _uid, schema, ...untouched } =
        JSON.parse(text);
      expect(saved, label).toMatchObject(untouched);
    }
    // Starts again from what was just written. Empty counts, without even a damage tag, show that
    // one start repairs a save completely.
    await startWith(storage.content[keys.save]);
    expect(report.counts(), `${label}, second start`).toEqual({});
  }
});

it.each([
  ['#battle', 'battle', ''],
  ['#constructor', 'home', '#constructor'],
])('follows the address %s only to a screen that exists', async (fragment, view, left) => {
  location.hash = fragment;
  // Registered before the start, so the address is reset even if the test fails.
  onTestFinished(() => history.replaceState(null, '', '/'));
  await startWith(JSON.stringify(seasonedSave()));
  expect([currentView(), location.hash]).toEqual([view, left]);
});

it("goes on past a room's step that fails", async () => {
  // Parsing "{" throws, and only for one call. The report must name the step, and home must still
  // open.
  roomStep.mockImplementationOnce(() => JSON.parse('{'));
  await startWith(JSON.stringify(seasonedSave()));
  expect([report.counts(), currentView()]).toEqual([{ 'test.step': 1 }, 'home']);
});

it('lets the player in when a step behind the splash waits for a silent line', async () => {
  // This promise does not settle, so only the 15-second limit in boot can end the wait.
  stepBehindSplash.mockReturnValueOnce(new Promise(() => {}));
  const started = startWith(JSON.stringify(seasonedSave()));
  // The start must not be awaited before this: the clock is fake, and the limit passes only when
  // it is moved on.
  await vi.advanceTimersByTimeAsync(20_000);
  await started;
  expect(report.counts()).toEqual({ 'boot.behindSplash': 1 });
});

it('scales a tablet between 0.9 and 1.3', () => {
  expect([tabletScale(1024, 768), tabletScale(820, 1180), tabletScale(2732, 2048)]).toEqual([0.9, 1, 1.3]);
});
