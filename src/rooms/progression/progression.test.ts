// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { trustedTime } from '../../base/platform/clock';
import { load, onSaveEvent, S, SAVE_KEY, type SaveRecord } from '../../base/save';
import { fmtCurrency } from '../../base/ui/format';
import { html } from '../../base/ui/html';
import { dailyTitleName } from '../../base/ui/markup/daily-title';
import { go, render, screenIsReady } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers, topLayer } from '../../base/ui/overlays';
import { findAll } from '../../base/ui/page';
import { lend, mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { type FlagName, funFlags } from '../../game/core/flags';
import { times } from '../../game/core/numbers';
import { report } from '../../game/core/report';
import { tk } from '../../game/core/texts';
import { addEgg } from '../../game/meta/collection/eggs';
import { DAILY_TITLES } from '../../game/meta/daily-titles';
import { dayAt } from '../../game/meta/day-index';
import { DAILY_CYCLE_LEN, DAILY_MILESTONES, dailyEntry } from '../../game/meta/progression/daily-rewards';
import { MISSION_LOOKS } from '../../game/meta/progression/mission-looks';
import {
  ACHIEVEMENT_POOL,
  MISSION_POOL,
  WEEKLY_MISSION_POOL,
} from '../../game/meta/progression/mission-pools';
import { missionTitle } from '../../game/meta/progression/mission-title';
import { walletOf } from '../../game/meta/progression/rewards';
import { CURRENCIES } from '../../game/meta/save-record';
import { FIXTURE_TIME, FIXTURES } from '../../game/meta/testing/fixtures';
import { progressionRoom } from '.';
import { entryLabel } from './daily/entries';
import { milestoneLabel } from './daily/streak';
import {
  celebrateTierRise,
  openDailyGift,
  openDailyLogin,
  openDueDailyLogin,
  playClaim,
  reveal,
} from './shows';
import { keepUp } from './upkeep';

// The trusted clock never goes back, so it must not see the real date.
vi.hoisted(() => vi.useFakeTimers({ now: new Date('2026-11-10T11:00:00Z') }));

/**
 * The fixtures' own time, so that their dates and the clock agree.
 */
const NOW = Date.parse(FIXTURE_TIME);
/**
 * Reads what was really written and not the copy in memory, so a claim that never reached the
 * store is caught.
 */
const stored = (): SaveRecord => JSON.parse(localStorage.getItem(SAVE_KEY) ?? '');
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/**
 * Gives each test the same known save. The change comes after the defaults, so a test can override
 * them, and keepUp runs on the loaded save as it would in the game.
 */
function startWith(change: (save: SaveRecord) => unknown = () => {}): void {
  const save = FIXTURES.week(NOW);
  // The tests below calculate from this wallet: 5000 coins, 1000 gems and 500 dna.
  Object.assign(save, { coins: 5000, gems: 1000, dna: 500, roadLvlPaid: 99, oneRoadV1: true });
  // Yesterday, so that today's login can be claimed.
  save.daily.last = dayAt(NOW) - 1;
  save.lifeStats = { battles: 2, kos: 5, wins: 100 };
  // With a base of 0 the whole of the life stats above counts: 2 battles and 5 kos make both
  // missions ready.
  save.activeMissions = ['play2', 'kos5'].map((id) => ({ id, givenAt: NOW, base: 0 }));
  change(save);
  localStorage.setItem(SAVE_KEY, JSON.stringify(save));
  load();
  keepUp();
}

function switchOff(...flags: FlagName[]): void {
  // The real function is taken out before the spy replaces it. Looked up inside the mock, it would
  // be the mock itself and call itself without end.
  const { on } = funFlags;
  vi.spyOn(funFlags, 'on').mockImplementation((flag) => !flags.includes(flag) && on(flag));
}

/** Lets every show play out, and leaves each as soon as it can be left. */
async function sitThrough(): Promise<void> {
  // Each turn waits two seconds and then goes back, so up to four layers in a row are left. The
  // last wait gives the final one time to fade.
  for (let turn = 0; turn < 4; turn++) {
    await pass(2000);
    topLayer()?.back();
  }
  await pass(3000);
}

/**
 * Compares each currency on the screen with the store, in the same format, so an amount held back
 * for a show must have been released by then.
 */
function expectWalletToShowSave(): void {
  const shown = CURRENCIES.map((currency) => textOf(`#screen [data-currency="${currency}"]`));
  expect(shown).toEqual(CURRENCIES.map((currency) => fmtCurrency(stored()[currency])));
}

beforeAll(() => {
  vi.setSystemTime(NOW);
  addRoom(progressionRoom);
  addRoom({ screens: { home: { load: () => ({ render: () => null }) } } });
  connectDrawing(() => {});
  // Draws the screen again whenever the save reports an event, which the tests rely on after a
  // claim.
  onSaveEvent(render);
});

beforeEach(() => {
  mountAppPage();
  startWith();
  lend({ collection: { noteGained() {} } });
});

afterEach(async () => {
  // Takes back the spies first, so that a switched-off flag or a full store does not reach into
  // the clean-up.
  vi.restoreAllMocks();
  // Closing one show can bring up the next in the queue, so it is done three times with a wait
  // after each.
  for (let turn = 0; turn < 3; turn++) {
    closeLayers();
    await pass(2000);
  }
  go('home');
});

it('has the texts and pictures of every mission, and the texts of every daily reward and title', () => {
  const missions = [...MISSION_POOL, ...WEEKLY_MISSION_POOL, ...ACHIEVEMENT_POOL];
  const texts = [
    ...missions.map(({ id }) => missionTitle(id)),
    ...ACHIEVEMENT_POOL.map(({ stat }) => tk(`missions.unit.${stat}`)),
    ...times(DAILY_CYCLE_LEN, (index) => entryLabel(dailyEntry(index + 1))),
    ...DAILY_MILESTONES.map(({ days }) => milestoneLabel(days)),
    ...DAILY_TITLES.map(({ id }) => dailyTitleName(id)),
  ];
  // A text that is missing reads as its key.
  expect(texts.filter((text) => /^\w+\.\S+$/.test(text))).toEqual([]);
  // A missing picture would not fail at build time, so the files are looked for on the disk.
  const paths = Object.values(MISSION_LOOKS).flatMap(({ icon, scene }) => [
    `assets/icons/missions/${icon}.webp`,
    `assets/ui/missions/bg_${scene}.jpg`,
  ]);
  expect(paths.filter((path) => !existsSync(`public/${path}`))).toEqual([]);
});

// Each row names a way to get something: how to open its screen, an optional further step, the
// button to press, and the wallet entries that differ afterwards. pays holds final balances and
// not gains, so a mission worth 150 coins reads 5150.
describe.each([
  {
    what: 'a mission',
    open: () => go('missions', 'daily'),
    button: '[data-mid="play2"] .btn',
    pays: { coins: 5150 },
  },
  {
    what: 'all missions',
    // Both missions together bring 400 coins, of which play2 gives 150.
    open: () => go('missions', 'daily'),
    button: '.msn-all .btn',
    pays: { coins: 5400 },
  },
  {
    what: 'an achievement',
    open: () => go('missions', 'ach'),
    button: '.is-claimable .btn',
    pays: { gems: 1260 },
  },
  {
    what: 'a stop of the road',
    open: () => go('road'),
    button: '[data-stop="2"] .btn',
    pays: { gems: 1036 },
  },
  {
    what: 'a stop of the pass',
    open: () => go('pass'),
    button: '[data-stop="3"] .free',
    pays: { coins: 5800 },
  },
  {
    what: 'the daily login',
    open: () => go('shop'),
    next: openDailyLogin,
    button: '.dx-claim',
    pays: { coins: 5150 },
  },
  {
    what: 'a creature',
    open: () => go('shop', { tab: 'creatures' }),
    // The tap in the shop only opens the question. The purchase happens at its confirm button, and
    // takes 400 gems here.
    next: () => tap('[data-shop-unlock]'),
    button: '#unlockconfirm',
    pays: { gems: 600 },
  },
])('$what', ({ open, next, button, pays }) => {
  // Must match the wallet that startWith sets. A row overrides only what it changes, so the other
  // currencies are checked to stay as they were.
  const before = { coins: 5000, gems: 1000, dna: 500 };
  const after = { ...before, ...pays };

  // Opens the place anew each time and returns the button that is there now. It can be called
  // again after a claim has redrawn the page.
  async function reach(): Promise<HTMLElement> {
    open();
    await screenIsReady();
    next?.();
    // Layers that have closed may still be fading.
    return findAll(button, topLayer()?.el)[0];
  }

  // Runs each way once with all the flags as they are and once with these four off, so the older
  // looks obey the same rules about storing.
  it.each<FlagName[]>([[], ['claimMoment', 'claimRoad', 'claimChest', 'dailyFlow']])(
    'is stored before it shows, and once under a double tap (off: %s)',
    async (...flags) => {
      switchOff(...flags);
      const control = await reach();
      control.click();
      // No time has passed since the click, so the reward must have been stored in the click
      // itself and not at the end of a show.
      expect(walletOf(stored())).toEqual(after);
      // The same element is clicked again, even if it has been taken off the page by now, as a
      // fast second tap might do.
      control.click();
      await sitThrough();
      expect(walletOf(stored())).toEqual(after);
      // The older missions screen has no wallet.
      go('shop');
      await screenIsReady();
      expectWalletToShowSave();
    },
  );

  it('changes nothing while the store is full, and can be had afterwards', async () => {
    const control = await reach();
    // Makes each write fail the way a browser does when its storage is full.
    const write = vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    control.click();
    await sitThrough();
    // Checks the copy in memory this time: a claim that could not be stored must be undone there
    // too, or the player would see a reward that is gone after a reload.
    expect(walletOf(S)).toEqual(before);
    expectWalletToShowSave();
    write.mockRestore();
    // The button is fetched afresh, since the failed claim must have left the reward available.
    (await reach()).click();
    expect(walletOf(stored())).toEqual(after);
  });

  it('is not had again when another tab was quicker', async () => {
    // Two states are needed: the save before the claim, and the one that another tab would leave
    // after making it.
    const untouched = JSON.stringify(stored());
    (await reach()).click();
    const ofOtherTab = JSON.stringify(stored());
    await sitThrough();
    // Back to the state before the claim, also in memory, so this tab believes that the reward is
    // still to be had.
    localStorage.setItem(SAVE_KEY, untouched);
    load();
    const control = await reach();
    // The store now runs ahead of the memory, with the reward already in it, and no event tells
    // this tab.
    localStorage.setItem(SAVE_KEY, ofOtherTab);
    control.click();
    await sitThrough();
    // Paid once in total. A claim that trusted the memory would be seen here as a second payment
    // or as a lost one.
    expect(walletOf(stored())).toEqual(after);
    expectWalletToShowSave();
  });
});

it('pays each mission once when claim-all follows a single claim, and holds the wallet back until coins land', async () => {
  // A third mission, so that two are left after the single claim. With fewer, the claim-all button
  // would be gone.
  startWith((save) => save.activeMissions?.push({ id: 'win1', givenAt: NOW, base: 0 }));
  go('missions', 'daily');
  await screenIsReady();
  tap('[data-mid="play2"] .btn');
  tap('.msn-all .btn');
  // Everything has been stored, 400 coins and 10 gems in all, while the wallet on the screen still
  // shows the old 5,000. The difference is held back until the show has played.
  expect([stored().coins, stored().gems, textOf('[data-currency="coins"]')]).toEqual([5400, 1010, '5,000']);
  await sitThrough();
  expectWalletToShowSave();
});

describe('the queue of claims', () => {
  // A picture that cannot be found, so a test can let it fail.
  const egg = { kind: 'egg', label: 'Egg', art: html`<img src="gone.webp">` } as const;

  it.each([
    ['Back', () => topLayer()?.back()],
    ['closing all layers', closeLayers],
    ['tearing it out of the page', () => topLayer()?.el.remove()],
  ])('moves on when a card goes by %s', async (_, remove) => {
    go('missions');
    await screenIsReady();
    playClaim({ reward: { gems: 260 }, tier: 'legendary' });
    reveal({ title: 'Next', items: [egg] });
    // The first card is up and the second has not come, so the two are queued and not stacked.
    expect([textOf('#clmCollect'), textOf('.rv-title')]).toEqual(['Collect', undefined]);
    // Each of the three ways skips the Collect button, and the last one goes round the layer's own
    // closing altogether. The queue must notice in each case, and the wallet must still catch up.
    remove();
    await pass(2000);
    expect(textOf('.rv-title')).toBe('Next');
    expectWalletToShowSave();
  });

  it('moves on when what follows a reveal throws', async () => {
    // An error in the caller's own function must stay with that card. It may neither stop the
    // queue nor go unreported.
    const onCollect = () => {
      throw new Error('broken');
    };
    reveal({ title: 'First', items: [egg], onCollect });
    reveal({ title: 'Second', items: [egg] });
    await pass(200);
    tap('.rv-skip');
    // Pages in the test do not load pictures, so the error is sent by hand. The tile must then put
    // a drawing in the place of the image.
    document.querySelector('.rv-tile img')?.dispatchEvent(new Event('error'));
    expect(findAll('.rv-tile svg')).toHaveLength(1);
    tap('.rv-collect');
    await pass(10);
    expect(topLayer()?.el.textContent).toContain('Second');
    // Exactly one report, under the name of the step that failed.
    expect(report.counts()['claim.collect']).toBe(1);
  });
});

describe('the daily gift', () => {
  // The numbers of taps stop the show at different points, from untouched to played through.
  it.each([0, 2, 3, 5, 12])('pays once when its show ends after %i taps', async (taps) => {
    // Rare in the first round, and no better in the second: 2,400 coins and a half more.
    vi.spyOn(Math, 'random').mockReturnValueOnce(0.9).mockReturnValue(0);
    openDailyGift();
    // Opened twice on purpose: a second call must not start a second gift.
    openDailyGift();
    for (let count = 0; count < taps; count++) {
      await pass(500);
      document.querySelector<HTMLElement>('.cov-stage')?.click();
    }
    // Before the twelfth tap nothing has been paid. After it the coins are in: 5000, plus 2400,
    // plus half of that again, makes 8600.
    expect(stored().coins).toBe(taps < 12 ? 5000 : 8600);
    // Closing a show that was not finished must pay the same 8600, and the finished one must not
    // pay again. A pending gift left in the save would be paid another time.
    closeLayers();
    await sitThrough();
    expect(stored()).toMatchObject({ coins: 8600, dailyChest: { pending: null } });
  });
});

describe('the calendar', () => {
  it('asks before an egg that finds no nest becomes a bonus, and then shows the bonus', async () => {
    startWith((save) => {
      // The sixth day is due next, and its reward is an egg. The loop below then adds eggs until
      // addEgg finds no more room.
      save.daily.cycleDay = 5;
      while (addEgg(save, 'voltfox', NOW));
    });
    openDailyLogin();
    tap('.dx-claim');
    // The question offers 150 coins instead. Nothing has been stored yet, neither the coins nor
    // the step to the next day.
    expect([textOf('.reward-chips'), stored().coins, stored().daily.cycleDay]).toEqual(['150', 5000, 5]);
    tap('[data-nests="bonus"]');
    await pass(1200);
    // The bonus was announced, no show for an egg came up, and the day counts as claimed.
    expect([textOf('#announcer'), textOf('.clm-rv'), textOf('.dx-claim')]).toEqual([
      'Claimed +150 coins',
      undefined,
      'Continue',
    ]);
  });

  it('keeps the choice of day thirty open until one is picked', async () => {
    // The next claim is day thirty, which lets the player choose.
    startWith((save) => Object.assign(save.daily, { cycleDay: 29 }));
    openDailyLogin();
    tap('.dx-claim');
    await pass(1200);
    // Leaves with the day claimed but nothing picked. The choice has to survive in the save until
    // the calendar is opened again.
    topLayer()?.back();
    await pass(500);
    openDailyLogin();
    tap('.dx-claim');
    tap('.dx-choice:last-child');
    // Picking the last choice brings 240 gems and clears the open choice.
    expect([stored().gems, stored().daily.pendingChoice]).toEqual([1240, undefined]);
  });

  it('asks for an open choice first, and then for the day that is due', async () => {
    // Two things wait here: the choice from the finished round, and the login of today.
    startWith((save) => Object.assign(save.daily, { cycleDay: 30, pendingChoice: 30 }));
    openDueDailyLogin();
    topLayer()?.back();
    await pass(500);
    tap('.dx-claim');
    // Going back from the choice does not use it up. The login begins a new round at day one, and
    // the old choice is still stored beside it.
    expect(stored().daily).toMatchObject({ cycleDay: 1, pendingChoice: 30 });
  });

  it('offers nothing while the clock is set back', () => {
    vi.spyOn(trustedTime, 'rolledBack').mockReturnValue(true);
    openDailyLogin();
    tap('.dx-claim');
    expect(stored().coins).toBe(5000);
  });
});

it('repeats a trade, each time as another deal, so that a double tap makes only one', async () => {
  go('shop', { currency: 'dna' });
  await screenIsReady();
  // Matches the end of the attribute, so whatever stands before the pair of currencies does not
  // matter.
  const trade = '[data-trade-card$="coins>dna"] .btn';
  // Looked up at each call, since the card is redrawn after a trade and an element kept from
  // before could be out of date.
  const deal = () => document.querySelector<HTMLElement>(trade)?.dataset.deal;
  const first = deal();
  tap(trade);
  // The trade cost 1000 coins and the card now carries another deal. A tap on the new card is
  // therefore a trade of its own, while a second tap that still means the old deal is not.
  expect([deal() === first, stored().coins]).toEqual([false, 4000]);
  tap(trade);
  expect(stored().coins).toBe(3000);
});

// Each row holds the end of the test's name, the button that leaves the message, and how often the
// offer should be scrolled to.
it.each([
  ['is pointed out once it can be paid, when the message was taken note of', '#ins-cancel', 1],
  ['is forgotten, when the message was waved away', '.back-close', 0],
])('an offer that was too dear %s', async (_, wayOut, times) => {
  // Far too little for the trade, so the tap brings up a message and not a purchase.
  S.coins = 10;
  go('shop', { currency: 'dna' });
  await screenIsReady();
  tap('[data-trade-card$="coins>dna"] .btn');
  tap(wayOut);
  await pass(500);
  // Placed on the prototype, so it sees the call on any element, including cards drawn later.
  const pointOut = vi.spyOn(Element.prototype, 'scrollIntoView');
  // While the coins are still missing, a redraw must not point at the offer.
  render();
  expect(pointOut).not.toHaveBeenCalled();
  S.coins = 5000;
  go('shop', { currency: 'dna' });
  await screenIsReady();
  // The contexts are the elements that were scrolled to. They are filtered because other parts of
  // the screen may scroll as well.
  expect(pointOut.mock.contexts.filter((card) => (card as Element).matches('.trade-offer'))).toHaveLength(
    times,
  );
});

it('records a tier before it celebrates it', async () => {
  go('home');
  S.creatureTrophies = { c1: 760 };
  celebrateTierRise();
  // The stored tier is read while the celebration is still on the screen. If the page were closed
  // now, it would not be shown again.
  expect([stored().tierSeen?.c1, textOf('.tfx h2')]).toEqual([3, 'Gold']);
  // A tap this early must not end the show, and neither may a redraw.
  tap('.tfx');
  render();
  expect(topLayer()).toBeDefined();
  await pass(3000);
  tap('.tfx');
  // The tier has been recorded, so a second call finds nothing new to celebrate.
  celebrateTierRise();
  expect(topLayer()).toBeUndefined();
});
