// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { report } from '../../../game/core/report';
import { HOSTILE } from '../../../game/meta/testing/damaged-saves';
import { standInStorage } from '../../platform/testing/stand-ins';
import { newGame, S } from '../../save';
import { notifBellHTML, notifCenterSources } from '../frame';
import { creatureCard, iconizeCurrency, walletHTML } from '../markup';
import { findAll, pageElement } from '../page';
import { lend, mountAppPage, tap, textOf } from '../testing/app-page';
import { swipeDragEnd, swipeDragMove, swipeDragStart } from './creature-swipe';
import { action, go, nav, render, renderFlags, screenState, VIEWS } from './index';
import { installNavigation } from './install';

const tiles = () =>
  findAll('#navTiles [data-go]').map(
    ({ dataset, classList }) => dataset.go + (classList.contains('on') ? '*' : ''),
  );

beforeAll(() => {
  mountAppPage();
  installNavigation();
});
beforeEach(() => {
  vi.useFakeTimers();
  standInStorage();
  newGame();
  report.clear();
  for (const view of Object.keys(VIEWS)) if (view !== 'home') delete VIEWS[view];
  VIEWS.creatures = () => `<div class="msn-body">${S.creatures.map(creatureCard).join('')}</div>`;
  VIEWS.creature = () => '<div class="detail"></div>';
  go('creatures');
});
afterEach(() => vi.clearAllTimers());

describe('screens', () => {
  it('offers only the screens that exist', () => {
    expect(tiles()).toEqual(['home', 'creatures*']);
    expect(walletHTML({ plus: 'gems' })).not.toContain('<button');
    expect(notifBellHTML(3)).toBe('');
    action('walletshop', 'gems');
    action('constructor');
    expect(nav.view).toBe('creatures');

    VIEWS.shop = VIEWS.sanctuary = VIEWS.nursery = () => '';
    action('walletshop', 'gems');
    expect([nav.view, nav.viewArg]).toEqual(['shop', { currency: 'gems' }]);
    go('nursery');
    expect(tiles()).toEqual(['home', 'creatures', 'sanctuary*', 'shop']);
  });

  it('shows a way home when a screen fails to draw', () => {
    const show = vi.fn();
    lend({ DuelApp: { show, setSelectedSp() {}, paintDuelHeader() {} } });
    VIEWS.world = () => JSON.parse('{');
    go('world');
    expect(textOf('.empty-t')).toBe('Something glitched');
    tap('#screen .btn');
    expect(show).toHaveBeenCalledWith('lobby');
    pageElement('app').style.display = '';
  });

  it('waits for the lobby, unless the player has gone elsewhere meanwhile', () => {
    const show = vi.fn();
    go('home');
    vi.advanceTimersByTime(100);
    go('creatures');
    lend({ DuelApp: { show, setSelectedSp() {}, paintDuelHeader() {} } });
    vi.advanceTimersByTime(100);
    expect(show).not.toHaveBeenCalled();
    go('home');
    vi.advanceTimersByTime(1);
    expect(show).toHaveBeenCalledOnce();
    pageElement('app').style.display = '';
  });

  it('keeps the scroll position across a redraw, but not across a tab switch', () => {
    const scroller = () => findAll('.msn-body')[0];
    scroller().scrollTop = 120;
    render();
    expect(scroller().scrollTop).toBe(120);
    renderFlags.swap = true;
    render();
    expect([scroller().scrollTop, scroller().classList.contains('mv-tabin')]).toEqual([0, true]);
  });

  it('leaves the forge tab unless asked to hold it', () => {
    screenState.crTab = 'merge';
    renderFlags.crTabHold = true;
    go('creatures');
    expect(screenState.crTab).toBe('merge');
    go('creatures');
    expect(screenState.crTab).toBe('collection');
  });
});

describe('taps', () => {
  it('toggles a favourite without opening its card, which also opens by keyboard', () => {
    tap('[data-fav="c2"]');
    expect([S.creatures[1].fav, nav.view]).toEqual([true, 'creatures']);
    findAll('[data-creature="c2"]')[0].dispatchEvent(
      new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }),
    );
    expect([nav.view, nav.viewArg]).toEqual(['creature', 'c2']);
  });

  it('pays for a skip only when the gems are there', () => {
    const showInsufficientResourceScreen = vi.fn();
    lend({ nurseryMsLeft: () => 500, showInsufficientResourceScreen });
    S.nursery = { startMs: 10_000, durationMs: 1000 };
    action('speedup');
    expect([S.gems, S.nursery.startMs]).toEqual([4, 9500]);
    action('speedup');
    expect([S.gems, S.nursery.startMs]).toEqual([4, 9500]);
    expect(showInsufficientResourceScreen).toHaveBeenCalledExactlyOnceWith('gems', 200);
  });

  it('leafs through the roster in a ring, but not on a vertical drag', () => {
    lend({ orderedRoster: () => S.creatures });
    const drag = (...points: [number, number][]) => {
      swipeDragStart(findAll('.detail')[0], 0, 0);
      for (const point of points) swipeDragMove(...point);
      swipeDragEnd(true);
      vi.advanceTimersByTime(300);
      return nav.viewArg;
    };
    go('creature', 'c1');
    expect([drag([71, 0]), drag([-71, 0]), drag([-70, 0]), drag([0, 11], [-200, 11])]).toEqual([
      'c3',
      'c1',
      'c1',
      'c1',
    ]);
  });
});

describe('the top bar', () => {
  it('counts a gain up after it has landed, and shows a loss at once', () => {
    S.coins = 100;
    render();
    S.coins = 250;
    render();
    render();
    expect(textOf('#cv-coins')).toBe('100');
    vi.advanceTimersByTime(2000);
    expect(textOf('#cv-coins')).toBe('250');
    S.coins = 900;
    render();
    S.coins = 40;
    render();
    vi.advanceTimersByTime(2000);
    expect(textOf('#cv-coins')).toBe('40');
  });

  it('adds up the notices and hands names on as plain text', () => {
    lend({
      DuelApp: { friendRequests: () => [{ fromName: HOSTILE }] },
      inviteWatch: { wiggleUntil: 0 },
      missionCount: () => 3,
      sancStorageFillHr: () => 8,
      sancStorageCapHours: () => 10,
    });
    S.sancMap = {};
    const { count, items } = notifCenterSources();
    expect([count, items.map(({ type }) => type)]).toEqual([5, ['friendreq', 'mission', 'sanctuary']]);
    expect(items[0].title).toBe(`${HOSTILE} wants to be friends`);
    expect([9, 12].map((pending) => /badge">(.*?)</.exec(notifBellHTML(pending))?.[1])).toEqual(['9', '9+']);
  });
});

it('never puts an icon inside a tag, where a name could break out of its attribute', () => {
  const markup = '<b title="{coins}">5</b>';
  expect(iconizeCurrency(markup)).toBe(markup);
});
