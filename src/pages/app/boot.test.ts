// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { standInStorage } from '../../base/platform/testing/stand-ins';
import { leadCreature, S, save } from '../../base/save';
import { keptCopies } from '../../base/save/kept-copies';
import { creatureCard, screenHeader } from '../../base/ui/markup';
import { go, nav, VIEWS } from '../../base/ui/navigation';
import { renderHome } from '../../base/ui/navigation/lobby';
import { lend, mountAppPage, textOf } from '../../base/ui/testing/app-page';
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import { damagedSaves, seasonedSave } from '../../game/meta/testing/damaged-saves';
import { boot } from './boot';
import { tabletScale } from './device-layout';

// The rooms and the music have tests of their own; here a stand-in takes the lobby's place.
vi.mock('./music', () => ({ createMusic() {}, startMusic() {} }));
vi.mock('./rooms', () => ({ ROOM_STARTS: {} }));

const show = vi.fn();
/** What start-up works out anew from other fields. */
const DERIVED = ['device', 'lvl', '_uid', 'schema'];

async function startWith(text: string) {
  const storage = standInStorage({ [keys.save]: text });
  mountAppPage();
  report.clear();
  show.mockClear();
  nav.view = 'home';
  await boot();
  return storage;
}

beforeEach(() => {
  vi.useFakeTimers();
  VIEWS.home = renderHome;
  VIEWS.shop = () => screenHeader({ title: 'Shop' }) + S.creatures.map(creatureCard).join('');
  lend({ DuelApp: { show, setSelectedSp() {}, paintDuelHeader() {} } });
});
afterEach(() => vi.clearAllTimers());

it('starts from each of 200 damaged saves, keeps what can be kept, and can give back the original', async () => {
  const original: Record<string, unknown> = { ...seasonedSave() };
  for (const [seed, { kind, text, intact }] of damagedSaves(200).entries()) {
    const label = `save ${seed} (${kind})`;
    const storage = await startWith(text);
    const hasRoster = leadCreature() !== null;
    expect(hasRoster ? show.mock.lastCall : text.includes('"creatures":[]'), label).toBeTruthy();
    go('shop');
    expect(
      Object.keys(report.counts()).filter((tag) => !/^save\.(damaged|corrupt)$/.test(tag)),
      label,
    ).toEqual([]);
    expect(document.querySelector('[onerror]'), label).toBeNull();
    expect(document.body.innerHTML, label).not.toMatch(/NaN|undefined/);

    expect(save(), label).toBe(true);
    const saved = JSON.parse(storage.content[keys.save]);
    for (const field of intact.filter((name) => !DERIVED.includes(name) && !name.endsWith('Done'))) {
      expect(saved[field], `${label}: ${field}`).toEqual(original[field]);
    }
    // Where the odd value is one that a field may hold, the save itself still has it.
    if (!keptCopies().includes(text)) {
      const { favoriteUid, tutorialDone, welcomeDone, device, lvl, _uid, schema, ...untouched } =
        JSON.parse(text);
      expect(saved, label).toMatchObject(untouched);
    }
    await startWith(storage.content[keys.save]);
    expect(report.counts(), `${label}, second start`).toEqual({});
  }
});

it.each([
  ['#shop:gems', 'shop', { currency: 'gems' }, ''],
  ['#shop:constructor', 'shop', null, ''],
  ['#constructor', 'home', null, '#constructor'],
  ['#world', 'home', null, '#world'],
])('follows the address %s only to a screen that exists', async (fragment, view, viewArg, left) => {
  location.hash = fragment;
  nav.viewArg = null;
  onTestFinished(() => history.replaceState(null, '', '/'));
  await startWith(JSON.stringify(seasonedSave()));
  expect([nav.view, nav.viewArg, location.hash, show.mock.calls.length > 0]).toEqual([
    view,
    viewArg,
    left,
    view === 'home',
  ]);
});

it('goes on past a step that fails, and pays what the ranked ladder owes', async () => {
  lend({
    syncPassSeason: () => JSON.parse('{'),
    ranked: {
      rollSeason: () => ({ paid: { coins: 235 }, endedNum: 1, endedLabel: 'Gold' }),
      settleRankUpRewards() {},
      makeUpSeasonGift() {},
    },
  });
  const storage = await startWith(
    JSON.stringify({ ...seasonedSave(), tutorialDone: false, favoriteUid: 'sold' }),
  );
  expect(report.counts()).toEqual({ 'boot.passSeason': 1 });
  expect(JSON.parse(storage.content[keys.save])).toMatchObject({
    coins: 9000,
    tutorialDone: true,
    favoriteUid: null,
  });
  vi.advanceTimersByTime(1500);
  expect([textOf('.reward-title'), textOf('.reward-row b')]).toEqual(['Season 1 Over', '+235']);
});

it('scales a tablet between 0.9 and 1.3', () => {
  expect([tabletScale(1024, 768), tabletScale(820, 1180), tabletScale(2732, 2048)]).toEqual([0.9, 1, 1.3]);
});
