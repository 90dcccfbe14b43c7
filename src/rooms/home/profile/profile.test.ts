// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { power } from '../../../base/platform/power';
import { newGame, S } from '../../../base/save';
import { closeLayers, topLayer } from '../../../base/ui/overlays';
import { byId, findAll, pageElement } from '../../../base/ui/page';
import { type Offers, offer } from '../../../base/ui/slots';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { ownedMasteries } from '../../../game/meta/mastery-titles';
import { masteryId, shownTitle } from '../../../game/meta/player-card';
import { openProfile } from '.';

/**
 * The ids of the setting rows in page order, so a comparison checks the order as well as the
 * presence.
 */
const rows = () => findAll('[data-setting]').map(({ dataset }) => dataset.setting);

// The fake clock comes first so that timers started by the page or its layers are under the test's
// control. Each test then begins with a new game.
beforeEach(() => {
  vi.useFakeTimers();
  mountAppPage();
  newGame();
  // The name the editor tests expect to find again when a new one is refused.
  S.name = 'Robin';
});

// Layers close while the clock is still fake, so timers they start or stop belong to the same
// clock.
afterEach(() => {
  closeLayers();
  vi.useRealTimers();
});

describe('the record', () => {
  it('has no win rate before the first match, and a favourite that a second tap clears', () => {
    openProfile();
    // With no matches the rate is a dash and not 0. The last figure is the highest creature level,
    // which is 1 in a new game.
    expect(findAll('.prof-stat > b').map(({ textContent }) => textContent)).toEqual(['0', '0', '—', '1']);
    tap('.pf-member');
    expect(S.favoriteUid).not.toBeNull();
    tap('.pf-member[aria-pressed="true"]');
    expect(S.favoriteUid).toBeNull();
  });

  it('refuses a locked frame with the way to it, and wears a free one', () => {
    openProfile();
    tap('#pfCard');
    tap('[data-option="grove"]');
    // The frame is unchanged, and the toast carries the long form of the hint.
    expect([S.card.frame, textOf('#toast')]).toEqual(['classic', 'Reach 450 trophies']);
    tap('[data-option="sunset"]');
    // Two matches, one in the preview and one in the card row of the page beneath: a single tap
    // has to redraw both layers.
    expect(findAll('.pced-preview .pc-f-sunset, #pfCard .pc-f-sunset')).toHaveLength(2);
  });
});

describe('the settings', () => {
  it('show only the rows that this platform has', () => {
    // There is no mixOn here, so the test also relies on mixRow stopping early where navigator has
    // no audioSession.
    const player = { refresh: vi.fn(), endPreview: vi.fn(), getVolume: () => 1, battleOptions: () => [] };
    lend({ MVMusic: player });
    openProfile({ tab: 'settings' });
    const always = ['sfx', 'sfxVol', 'textSize', 'colorblind', 'dash', 'emotes'];
    // The language row is filtered out, so the expectation holds with or without it.
    const shown = () => rows().filter((row) => row !== 'language');
    expect(shown()).toEqual(['music', 'musicVol', 'battleMusic', ...always]);
    // Record and settings only, since no account tab is offered here.
    expect(findAll('[role="tab"]')).toHaveLength(2);
    tap('[data-setting="music"] input');
    // Switching music off must refresh the player once and take the volume and track rows away
    // with it.
    expect([S.musicOn, player.refresh.mock.calls.length, shown()]).toEqual([false, 1, ['music', ...always]]);
    closeLayers();
    expect(player.endPreview).toHaveBeenCalled();
  });

  it('want two taps within seven seconds for the high frame rate, and never reopen by themselves', () => {
    // The property is a getter, so the spy has to name 'get'. It is restored when the test
    // finishes because afterEach does not restore mocks.
    vi.spyOn(power, 'mobile', 'get').mockReturnValue(true);
    onTestFinished(() => void vi.restoreAllMocks());
    // The wait comes after the tap, so each call sets the gap before the next tap.
    const ask = (thenWaitMs: number) => {
      tap('[role="dialog"] [data-setting="hfps"] input');
      vi.advanceTimersByTime(thenWaitMs);
    };
    openProfile({ tab: 'settings' });
    // A full 7000 ms lets the first tap lapse, so the second counts as a first again. The page is
    // then closed and the time run out once more, to show that nothing turns on or opens later.
    ask(7000);
    ask(0);
    closeLayers();
    vi.advanceTimersByTime(7000);
    expect([power.highFps, topLayer()]).toEqual([false, undefined]);
    openProfile({ tab: 'settings' });
    // 6900 ms is still inside the limit, so the next tap is the confirming one.
    ask(6900);
    expect(power.highFps).toBe(false);
    ask(0);
    expect(power.highFps).toBe(true);
  });

  it('write what the device says of its 3D as text', () => {
    // Parsed as markup, this would create an element that can be found by its id.
    const hostile = '<img id=smuggled>';
    lend({
      render3d: {
        status: () => ({ ok: false, text: hostile }),
        diag: () => [{ k: 'Device', v: hostile, ok: true }],
      },
    });
    openProfile({ tab: 'settings' });
    tap('[data-setting="r3d"]');
    // The log must show the characters literally, and the lookup by id must find nothing.
    expect([textOf('.set-log'), byId('smuggled')]).toEqual([`✓ Device: ${hostile}`, null]);
  });
});

describe('the trainer editor', () => {
  // Assigning value fires no event, so the input event is sent by hand for the editor to notice
  // the text.
  function submit(name: string): void {
    Object.assign(pageElement('tredName'), { value: name }).dispatchEvent(new Event('input'));
    tap('#tredDone');
  }

  // Runs after the outer beforeEach, so the editor opens with the name already set.
  beforeEach(() => {
    openProfile();
    tap('#pfEdit');
  });

  // The first name is stripped of spaces and angle brackets. A single letter closes the editor
  // with the old name kept, while a refused name leaves it open.
  it.each([
    [' <Kai> ', 'Kai', false],
    ['K', 'Robin', false],
    ['Admin', 'Robin', true],
  ])('given %j keeps the name %j', async (typed, kept, staysOpen) => {
    submit(typed);
    // Advancing by 0 ms lets the pending promises settle before the check.
    await vi.advanceTimersByTimeAsync(0);
    expect([S.name, byId('trainerEditor') !== null]).toEqual([kept, staysOpen]);
  });

  it('replaces a badge by a portrait only once the portraits were touched', () => {
    // The first Done comes without touching the portraits and must keep the badge. The second
    // follows a step to the next portrait, which clears the badge and stores a number.
    S.badgePic = 'season1';
    tap('#tredDone');
    expect(S.badgePic).toBe('season1');
    tap('#pfEdit');
    tap('#pcarNext');
    tap('#tredDone');
    expect([S.badgePic, typeof S.trainerPortrait]).toEqual([null, 'number']);
  });

  it('puts a trophy title on the card, also where the card had another one of its own', () => {
    // Enough trophies for one creature to own at least two mastery titles, which the test needs to
    // move from one to the other.
    S.creatureTrophies = { [S.creatures[0].uid]: 5000 };
    // The editor opened by beforeEach was drawn from the old save, so it is closed and opened
    // again after the change.
    closeLayers();
    const [first, second] = ownedMasteries(S);
    S.card.title = masteryId(first);
    openProfile();
    tap('#pfEdit');
    const titles = findAll('.tred-title:has(.mtitle)');
    // Only buttons holding a mastery title are counted, so index 0 is the first owned mastery, the
    // one the card wears.
    expect(titles.findIndex((title) => title.matches('[aria-pressed="true"]'))).toBe(0);
    titles[1].click();
    tap('#tredDone');
    expect(shownTitle(S)).toBe(masteryId(second));
  });

  it('cannot be left or sent again while a name is claimed, and saves nothing when it is taken', async () => {
    // The resolver is lifted out of the promise so that the test decides when the answer arrives.
    let answer: (status: { status: 'taken' }) => void = () => {};
    const claimName = vi.fn<Offers['nameClaim']>(() => new Promise((resolve) => (answer = resolve)));
    onTestFinished(offer('nameClaim', () => claimName));
    submit('Kai');
    // A second Done and a step back, both made while the claim is pending, must have no effect.
    tap('#tredDone');
    topLayer()?.back();
    answer({ status: 'taken' });
    await vi.advanceTimersByTimeAsync(0);
    expect([claimName.mock.calls.length, S.name, topLayer()?.el.id]).toEqual([1, 'Robin', 'trainerEditor']);
    // A claim that fails outright, unlike one answered with taken, still lets the name be saved.
    claimName.mockRejectedValue(new Error('no server'));
    submit('Kai');
    await vi.advanceTimersByTimeAsync(0);
    expect(S.name).toBe('Kai');
  });
});
