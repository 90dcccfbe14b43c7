// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { newGame, S } from '../../../base/save';
import { installMenus } from '../../../base/ui/install';
import { currentView, go, type Notice, render } from '../../../base/ui/navigation';
import { addRoom } from '../../../base/ui/navigation/rooms';
import { closeLayers, topLayer } from '../../../base/ui/overlays';
import { byId, findAll, pageElement } from '../../../base/ui/page';
import { offer } from '../../../base/ui/slots';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { HOUR_MS } from '../../../game/core/time-units';
import { addEgg } from '../../../game/meta/collection/eggs';
import { dayAt } from '../../../game/meta/day-index';
import type { Payout } from '../../../game/meta/progression/payout';
import { homeRoom } from '..';
import { openBellPanel, openHub } from '../hubs';
import { timeLeftLabel } from '../lobby/eggs';
import { prizePictures } from '../on-demand';

/**
 * Runs the whole home room in a happy-dom page, next to a room of blank screens, and checks what
 * the lobby, the rewards hub and the bell make of a given save. The page, the menus and the rooms
 * are set up once and stay for all tests, so whatever a test offers has to be withdrawn when it
 * ends. A test changes the shared `S` or `notices`, renders, and then reads the DOM or the lent
 * spies. Before each test the clock, the save and the spies start anew.
 */
const NOW = Date.parse('2026-11-10T12:00Z');
/**
 * Enough of a screen for `go` to arrive at, so that a test can ask `currentView()` without loading
 * the real one.
 */
const BLANK = { load: () => ({ render: () => null }) };

const showPayouts = vi.fn();
const hatchEgg = vi.fn();
let notices: Notice[] = [];

const winner = () => document.documentElement.dataset.homeAttn;
const rewardsBadge = () => document.querySelector('#homeRewardsBtn > .badge')?.className;

mountAppPage();
installMenus();
addRoom(homeRoom);
addRoom({
  screens: { missions: BLANK, road: BLANK, pass: BLANK, nursery: BLANK },
  tabs: [{ view: 'nursery', position: 3, label: () => 'Nursery' }],
  // Read through a function, because tests replace the array itself and not its contents.
  notices: () => notices,
});

beforeEach(() => {
  // The clock stands at `NOW` before the save is made and the page is drawn, so ages of eggs and
  // day numbers are exact.
  vi.useFakeTimers({ now: NOW });
  vi.clearAllMocks();
  notices = [];
  newGame();
  // With the first road reward claimed and today's login taken, nothing waits at the start. The
  // first test relies on this when it expects `none`.
  S.roadClaimed = { 0: true };
  S.daily.last = dayAt(NOW);
  // Agrees at once, so that collecting goes straight on to the payouts.
  const askForNests = (_paid: unknown, take: () => void) => take();
  lend({ progression: { showPayouts, askForNests }, collection: { hatchEgg } });
  go('home');
});

afterEach(() => {
  closeLayers();
  vi.useRealTimers();
});

function change(work: () => unknown): void {
  work();
  render();
}

describe('attention', () => {
  // Nothing is taken back between the steps, so each new winner beats all the earlier ones:
  // nursery, then road, then rewards, then invite.
  it('goes to one source at a time, and only the winner shows a number', () => {
    expect(winner()).toBe('none');
    change(() => addEgg(S, 'voltfox', NOW - 3 * HOUR_MS));
    expect(winner()).toBe('nursery');
    change(() => Object.assign(S, { trophies: 100 }));
    expect([winner(), rewardsBadge(), byId('homeRewardsBtn')?.title]).toEqual([
      'road',
      undefined,
      'Rewards: Trophy Road reward',
    ]);
    change(() => Object.assign(S.daily, { last: 0 }));
    expect([winner(), rewardsBadge()]).toEqual(['rewards', 'badge']);
    // `offer` returns the function that withdraws the offer. Without it the invite would go on
    // winning in the tests that follow.
    change(() => onTestFinished(offer('invites', () => ({ count: 1, rows: () => null }))));
    expect([winner(), rewardsBadge()]).toEqual(['invite', 'badge quiet']);
  });

  it('leaves out what a new player has not reached', () => {
    S.daily.last = 0;
    addEgg(S, 'voltfox', NOW - 3 * HOUR_MS);
    change(() =>
      onTestFinished(offer('locks', () => ({ isLocked: () => true, allowsTab: (view) => view === 'home' }))),
    );
    expect(winner()).toBe('none');
    expect(findAll('.lob-card, .passcard, .eggslot, #homeEventBtn, [data-tab="nursery"]')).toEqual([]);
  });

  it('says what waits when the button is held, and opens nothing', () => {
    change(() => Object.assign(S.daily, { last: 0 }));
    const button = pageElement('homeRewardsBtn');
    button.dispatchEvent(new PointerEvent('pointerdown'));
    // As long as `HOLD_MS` in the tile, so the hold is just complete when the click comes.
    vi.advanceTimersByTime(450);
    // A `detail` above 0 marks a click by pointer. With 0 the tile would take it for a key press
    // and open in spite of the hold.
    button.dispatchEvent(new MouseEvent('click', { detail: 1 }));
    expect([textOf('#toast'), document.body.ariaBusy ?? null, topLayer()]).toEqual([
      'Rewards: Daily reward',
      null,
      undefined,
    ]);
  });
});

describe('eggs', () => {
  // Minutes round up and hours round down: 1 ms reads as a whole minute, 2.5 hours as two. A full
  // hour still counts in minutes, and one millisecond more changes the unit.
  it.each([
    [HOUR_MS, '60m'],
    [HOUR_MS + 1, '1h'],
    [2.5 * HOUR_MS, '2h'],
    [1, '1m'],
  ])('%i ms left read %s', (ms, label) => expect(timeLeftLabel(ms)).toBe(label));

  it('ripen while the player looks, and then hatch at a tap', () => {
    change(() => Object.assign(addEgg(S, 'voltfox', NOW) ?? {}, { hatchMs: 4000 }));
    tap('.eggslot');
    expect(currentView()).toBe('nursery');
    go('home');
    // Past the 4000 ms of the egg. No render is asked for here, so the lobby has to notice the
    // ripe egg by its own timer.
    vi.advanceTimersByTime(5000);
    expect(textOf('#homeEggBtn')).toBe('HATCH');
    tap('#homeEggBtn');
    expect(hatchEgg.mock.calls).toEqual([[S.eggs[0].id]]);
  });
});

it('writes nothing into a lobby in which nothing has changed', async () => {
  addEgg(S, 'voltfox', NOW);
  S.daily.last = 0;
  // The pictures load on demand. If they came in after the watcher had started, their arrival
  // would count as a change.
  await vi.waitFor(() => expect(prizePictures()).toBeDefined());
  // Draws the pictures and the changed save, so that the watched render below has nothing new to
  // show.
  render();
  // The callback can stay empty: `takeRecords` fetches the records in the same turn, before they
  // would be delivered.
  const watcher = new MutationObserver(() => {});
  watcher.observe(pageElement('lobby'), {
    subtree: true,
    childList: true,
    attributes: true,
    characterData: true,
  });
  render();
  expect(watcher.takeRecords().map(({ target, attributeName }) => [target.nodeName, attributeName])).toEqual(
    [],
  );
});

it('collects everything once, and shows it as one sum', () => {
  Object.assign(S, { trophies: 200, daily: { ...S.daily, last: 0 } });
  openHub('rewards', null);
  const button = document.querySelector<HTMLElement>('[data-item="collectall"]');
  expect(button?.querySelector('.badge')?.textContent).toBe('4');
  button?.click();
  // The second click goes to the same element, as a quick double tap would, and must not pay
  // again.
  button?.click();
  expect(showPayouts).toHaveBeenCalledOnce();
  expect([showPayouts.mock.calls[0][1].length, S.creatures.length, winner()]).toEqual([4, 5, 'none']);
});

it('counts the egg of a long streak among those that need a nest', () => {
  const askForNests = vi.fn();
  lend({ progression: { showPayouts, askForNests } });
  // The last login was yesterday, so today's claim carries the streak on from 99 instead of
  // breaking it.
  Object.assign(S.daily, { last: dayAt(NOW) - 1, streak: 99 });
  openHub('rewards', null);
  tap('[data-item="collectall"]');
  // This stub never calls `take`, so nothing is collected. What it was handed is a function that
  // works out the payouts for a save.
  const [[paid]] = askForNests.mock.calls;
  // Run on a copy, so that `S` keeps its state.
  expect(paid(structuredClone(S)).map(({ egg }: Payout) => egg?.rarity)).toContain('epic');
});

it('lists under the bell what it counts, and says so when there is nothing', () => {
  openBellPanel();
  expect([topLayer(), textOf('#toast')]).toEqual([undefined, "You're all caught up."]);
  const open = vi.fn();
  // The title looks like markup on purpose: it has to come out as plain text in the panel. Two
  // notices of 6 make 12, which the badge shows as `9+`.
  const notice = { icon: 'gift', title: '<i>Ann', detail: '', actionLabel: 'Go', count: 6, open } as const;
  notices = [
    { ...notice, section: 'nursery' },
    { ...notice, section: 'friendreq' },
  ];
  render();
  openBellPanel();
  expect(textOf('.mv-bell-wiggle .badge')).toBe('9+');
  // The friend request was given last and is listed first, so the panel sets the order of the
  // sections.
  expect(findAll('.hub-bell h3, .hub-bell b').map(({ textContent }) => textContent)).toEqual([
    'Friend Requests',
    '<i>Ann',
    'Nursery',
    '<i>Ann',
  ]);
  tap('.hub-bell .row .btn');
  expect([open.mock.calls.length, topLayer()]).toEqual([1, undefined]);
});
