// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { newGame, S } from '../../../base/save';
import { buildDuelRoster } from '../../../base/save/duel-roster';
import { installMenus } from '../../../base/ui/install';
import { coverMenus, go, screenIsReady } from '../../../base/ui/navigation';
import { addRoom } from '../../../base/ui/navigation/rooms';
import { closeLayers } from '../../../base/ui/overlays';
import { findAll, pageElement } from '../../../base/ui/page';
import { offer } from '../../../base/ui/slots';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { homeRoom } from '..';
import { homeMode } from './home-modes';
import { openModePicker } from './mode-picker';

/**
 * Records which mode PLAY would launch. It is shared by the tests, so beforeEach clears its calls.
 */
const launchShowdown = vi.fn();
/**
 * The modes of the picker's tiles, in page order.
 */
const offered = () => findAll('.mode-tile').map(({ dataset }) => dataset.mode);

// The page, the menus and the home room have to be in place before beforeEach can go to the lobby.
mountAppPage();
installMenus();
addRoom(homeRoom);

// The clock is set before the new game and the first drawing, because the featured event and the
// egg times are read from Date.now().
beforeEach(() => {
  // A day on which the element war is featured.
  vi.useFakeTimers({ now: new Date('2026-12-25T12:00Z') });
  launchShowdown.mockClear();
  newGame();
  lend({ DuelApp: { launchShowdown } });
  go('home');
});

// Layers are closed so that a picker left open does not reach into the next test, and this happens
// while the fake clock still runs.
afterEach(() => {
  closeLayers();
  vi.useRealTimers();
});

describe('PLAY', () => {
  // Follows one choice through the whole chain: the tile on the second page, the save, the launch,
  // and the label of the mode button.
  it('starts the stakes chosen in the picker, and the save remembers them', () => {
    openModePicker();
    // quick, ranked and elite are gathered in __showdown, and elementwar is the event of the day.
    // No pillar appears, because no room offers a door here.
    expect(offered()).toEqual(['__showdown', 'heist', 'elementwar']);
    tap('[data-mode="__showdown"]');
    tap('[data-mode="elite"]');
    tap('#onlineBtn');
    expect(launchShowdown.mock.calls).toEqual([['elite']]);
    expect([S.lastHomeMode, textOf('#lobOfflineBtn [data-fit]')]).toEqual(['elite', 'Elite Showdown']);
  });

  // Nothing touches the save between the two checks. Moving the clock by a day takes elementwar
  // off the list, and homeMode goes to the first tile.
  it('falls back to the first mode when the event has moved on', () => {
    S.lastHomeMode = 'elementwar';
    expect(homeMode()).toBe('elementwar');
    vi.setSystemTime(new Date('2026-12-26T12:00Z'));
    expect(homeMode()).toBe('quick');
  });

  it('opens only the picker when held', async () => {
    const play = pageElement('onlineBtn');
    // Replays a mouse press as a browser sends it, including the click that follows the release.
    // That click must not start a game after a long hold.
    const press = (ms: number) => {
      play.dispatchEvent(new PointerEvent('pointerdown', { button: 0 }));
      vi.advanceTimersByTime(ms);
      play.dispatchEvent(new PointerEvent('pointerup'));
      play.dispatchEvent(new MouseEvent('click', { detail: 1 }));
    };
    // 450 ms counts as a hold and 440 ms, further down, as a tap, so the two presses pin the limit
    // between them.
    press(450);
    // The picker does not open in the same turn, so its tiles are awaited.
    await vi.waitFor(() => expect(offered()).not.toHaveLength(0));
    expect(launchShowdown).not.toHaveBeenCalled();
    tap('#modePicker .modal-x');
    press(440);
    expect(launchShowdown).toHaveBeenCalledOnce();
  });

  it('belongs to a party while one stands', () => {
    const [press, open] = [vi.fn(), vi.fn()];
    // offer returns the function that withdraws the offer. Calling it as leaveParty below gives
    // PLAY back before the next test.
    const leaveParty = offer('play', () => ({
      label: 'READY',
      press,
      mode: { name: 'Duos', note: '', open },
    }));
    // Draws the lobby again, now with the party's offer in place.
    go('home');
    tap('#onlineBtn');
    tap('#lobOfflineBtn');
    leaveParty();
    expect([press, open, launchShowdown].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
  });

  // A new game is one species short of four: the first tap is refused, and adding a voltfox is
  // enough for the second. The picker stays open after a refusal, so it is not opened again.
  it('keeps the ranked ladder locked below four species', () => {
    const openRankedHome = vi.fn();
    // Withdraws the door when the test ends, even if an expectation fails before that.
    onTestFinished(offer('rankedDoor', () => ({ open: openRankedHome })));
    openModePicker();
    tap('[data-mode="__pillar_ranked"]');
    expect(textOf('#toast')).toBe('Ranked: Needs 4 species');
    S.creatures.push({ uid: 'new', sp: 'voltfox', lvl: 1, xp: 0, stage: 0 });
    tap('[data-mode="__pillar_ranked"]');
    expect(openRankedHome).toHaveBeenCalledOnce();
  });
});

// The counter runs only for a gain of the same fighter. It starts from 20, the number last seen,
// and reaches 40 after 1300 ms, while a change of fighter shows 300 at once.
it("counts up what the fighter has won since the lobby was last seen, and not another's", () => {
  const [first, second] = S.creatures;
  const shown = () => textOf('#pcCreatureTro');
  S.creatureTrophies = { [first.uid]: 20, [second.uid]: 300 };
  S.selectedFighter = first.uid;
  go('home');
  vi.advanceTimersByTime(1300);
  // Trophies are added while the menus are covered, as during a battle, so the lobby first sees
  // them when it is uncovered.
  coverMenus(true);
  S.creatureTrophies[first.uid] = 40;
  coverMenus(false);
  expect(shown()).toBe('20');
  vi.advanceTimersByTime(1300);
  expect(shown()).toBe('40');
  S.selectedFighter = second.uid;
  go('home');
  expect(shown()).toBe('300');
});

// Here the event leads the list and the Showdowns stand one by one, unlike in the picker, which
// gathers them in one tile.
it('offers the Showdowns, the heist and one event in the battle menu, and no pillar that leads nowhere', async () => {
  go('battle');
  await screenIsReady();
  const modes = findAll('[data-battle]').map(({ dataset }) => dataset.battle);
  expect(modes).toEqual(['elementwar', 'quick', 'ranked', 'elite', 'heist']);
});

describe('the roster', () => {
  // All three creatures are of one species, so the roster has to pick one of them as the best
  // voltfox.
  const strong = { uid: 'strong', sp: 'voltfox' as const, lvl: 11, xp: 0, stage: 2 };
  const prismatic = { ...strong, uid: 'prismatic', lvl: 3, stage: 0, prism: true };
  const weak = { ...strong, uid: 'weak', lvl: 1, stage: 0 };
  const creatures = [weak, strong, prismatic];

  it('prefers a prismatic creature, unless the player chose another', () => {
    // The prismatic one wins at level 3 against level 11. The plain variant is kept apart, and
    // there the strong one beats the weak one.
    const { best, variants } = buildDuelRoster({ creatures });
    expect([best.voltfox?.uid, variants['voltfox|n'].uid]).toEqual(['prismatic', 'strong']);
    // The player's choice outranks both strength and prism, and the stage follows the chosen
    // creature: 0, not the strong one's 2.
    const chosen = buildDuelRoster({ creatures, selectedFighter: 'weak' });
    expect([chosen.best.voltfox?.uid, chosen.stage.voltfox]).toEqual(['weak', 0]);
    // Even an empty collection yields a full list of 11.
    expect(buildDuelRoster({ creatures: [] }).list).toHaveLength(11);
  });
});
