// @vitest-environment happy-dom
// The road from a launch to paid rewards, with a stand-in for the match page and for the screens around it.

import { afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { creatureByUid, leadCreature, newGame, S, SAVE_KEY } from '../../../base/save';
import { menusAreShown } from '../../../base/ui/navigation';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { santaIsOpen } from '../../../game/meta/seasons/season-two';
import { matchCreatureXp } from '../../../game/rules/economy';
import type { BattleMode } from '../../../game/rules/modes';
import { kill } from '../../../game/sim/combat/elimination';
import { setConfig } from '../../../stage/gate/config';
import { faults, noteFault } from '../../../stage/gate/faults';
import { busy } from '../host/state';
import type { IntroOptions } from '../intro/types';
import { showResults } from '../results';
import { showSantaWheel } from '../santa/wheel';
import { crashAndStartAgain } from '../testing/next-start';
import { type StandInPage, standInForFrames } from '../testing/stand-in-page';
import { type MatchCode, startMatchCode } from '.';

/**
 * Vitest moves the mocks above the imports; `vi.hoisted` makes the value ready before them.
 */
const INTRO_MS = vi.hoisted(() => 3000);

// The results are only recorded. The rank-up animation reports its end at once, or a match with a
// new rank would wait for it.
vi.mock('../results', () => ({
  showResults: vi.fn(),
  celebrate() {},
  closeResults() {},
  showRankUpAnimation: (_from: unknown, _to: unknown, done: () => void) => done(),
}));
// The rest of the module stays real. The season is closed unless a test opens it.
vi.mock('../../../game/meta/seasons/season-two', async (original) => ({
  ...(await original<object>()),
  santaIsOpen: vi.fn(() => false),
}));
vi.mock('../santa/wheel', () => ({ showSantaWheel: vi.fn(({ onDone }) => setTimeout(onDone, INTRO_MS)) }));
vi.mock('../intro', () => ({
  // The cards of a Showdown wait for their gate after the intro's time, and only then let the
  // match begin. The team cards below go by time alone.
  showShowdownIntroCards: (_cards: unknown, done: () => void, { gate }: IntroOptions) =>
    setTimeout(() => Promise.resolve(gate?.()).then(done), INTRO_MS),
  showTeamIntroCards: (_layout: unknown, _cards: unknown, done: () => void) => setTimeout(done, INTRO_MS),
  cancelIntro() {},
}));
vi.mock('../../../stage/kit3d/models/stills', () => ({ stillUrls: () => [], paintedArtPath: () => '' }));

/** The page is not asked for before. */
const CARDS_DRAWN_MS = 50;

let code: MatchCode;
let pages: StandInPage[];

/**
 * The async variant also lets promises settle between timers. `pass()` without a time therefore
 * still carries out what is due now.
 */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
const stored = () => JSON.parse(localStorage.getItem(SAVE_KEY) ?? '');
const results = () => vi.mocked(showResults).mock.calls.map(([result]) => result);
const lastPage = () => pages[pages.length - 1];
const battlesFought = () => stored().wins + stored().losses;

/**
 * The order counts: the frame exists only once the cards are drawn, and it loads while the intro
 * is still running. Afterwards the intro is over and the fight has begun.
 */
async function intoMatch(start: () => void = () => code.launchShowdown('quick')): Promise<StandInPage> {
  start();
  await pass(CARDS_DRAWN_MS);
  lastPage().load();
  await pass(INTRO_MS + 1000);
  return lastPage();
}

/**
 * Decides the match, lets the page give it back, and waits until the results have come.
 */
async function playOut(page: StandInPage, heroWins = false): Promise<void> {
  page.decide({ heroWins });
  page.handBack();
  await pass(1000);
}

/**
 * No frame, veil or exit button may remain, and the match must have let go of the screen. Without
 * a sentence the toast has to be empty, so an unexpected message fails too.
 */
async function expectBackInMenus(sentence?: string): Promise<void> {
  await pass(1000);
  expect(document.querySelectorAll('#mv3dFrame, #mv3dVeil, #practiceExit')).toHaveLength(0);
  expect({ busy: busy(), menus: menusAreShown() }).toEqual({ busy: false, menus: true });
  expect(textOf('#toast')).toBe(sentence ?? '');
}

// The match code is started once for all tests, after the clock is faked, so that its timers obey
// `pass`. Because it is shared, a test must not leave a match running.
beforeAll(() => {
  document.head.innerHTML = '<meta name="mv-has-3d" content="bundle">';
  vi.stubGlobal('fetch', async () => new Response(''));
  vi.useFakeTimers();
  code = startMatchCode();
});

beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  // Drops the recorded calls and also an implementation that throws, which one of the tests sets.
  vi.mocked(showResults).mockReset();
  localStorage.clear();
  mountAppPage();
  newGame();
  // Ten short of 200: the 20 trophies of a win lead over the border to a new rank.
  S.trophies = 190;
  pages = standInForFrames();
  lend({ DuelApp: code });
});

// Leaves whatever the test has left open and lets its timers run out, so that they don't fire in
// the next one.
afterEach(async () => {
  code.exitMatch();
  await pass(10_000);
});

describe('a Showdown', () => {
  it('is built behind the intro, pays a win, and plays again on a new seed', async () => {
    const first = await intoMatch();
    // One page, loaded while held, and let go after the intro.
    expect([pages.length, first.start.options.hold, first.wasReleased]).toEqual([1, true, true]);
    // Taken during the fight, before anything is paid.
    const before = { coins: S.coins, seasonXp: S.seasonXp };
    await playOut(first, true);

    const [{ place, reward, trophyDelta, oldTrophies, newTrophies, rankedUp, rankXp, seasonXp, context }] =
      results();
    expect([place, trophyDelta, oldTrophies, newTrophies, rankedUp?.name, rankXp]).toEqual([
      1,
      20,
      190,
      210,
      'Bronze I',
      100,
    ]);
    expect(stored()).toMatchObject({
      trophies: 210,
      wins: 1,
      coins: before.coins + Number(reward?.coins),
      seasonXp: before.seasonXp + seasonXp + 100,
    });
    expect(context).toMatchObject({ total: 10, modeLabel: 'SOLO SHOWDOWN', standings: { length: 10 } });
    expect(first.wasDisposed).toBe(true);

    // Playing again runs the whole road once more. A repeated seed would bring the same match
    // back.
    const second = await intoMatch(context?.onAgain);
    expect(second.start.request.seed).toMatch(/^\d+$/);
    expect(second.start.request.seed).not.toBe(first.start.request.seed);
    await playOut(second);
    expect(stored().matchesPlayed).toBe(2);
    expect(stored().lifeStats?.battles).toBe(2);
  });

  it('does not begin anew on a phone that takes a minute to load it', async () => {
    code.launchShowdown('quick');
    await pass(CARDS_DRAWN_MS);
    const page = lastPage();
    page.isReady = false;
    page.load();
    // The progress rises by a tenth every six seconds, so the whole takes over a minute. As long
    // as it moves, the page must be neither replaced nor given up.
    for (page.progress = 0; page.progress < 1; page.progress += 0.1) await pass(6000);
    page.isReady = true;
    await pass(1000);
    expect([pages.length, page.wasReleased]).toEqual([1, true]);
  });

  it('shows the trophies really taken, where the floor cuts a loss', async () => {
    // A loss would cost more than the single trophy there is. The results must show what was
    // taken, -1, and not the nominal loss.
    S.trophies = 1;
    const page = await intoMatch();
    kill(page.start.state, page.start.state.fighters[0]);
    await playOut(page);
    expect(results()).toMatchObject([{ trophyDelta: -1, newTrophies: 0 }]);
  });

  it.each([
    [true, 3],
    [false, 0],
  ])('books the streak with the rewards, once, before any results (won: %s)', async (heroWins, streak) => {
    // A win makes it 3 and a loss 0. A streak of 4 would mean that it was booked a second time on
    // the way to the results.
    S.resultsMeta.streak = 2;
    const page = await intoMatch();
    page.decide({ heroWins });
    // Closing the page is enough to pay: the save is checked before the page hands the match back.
    window.dispatchEvent(new Event('pagehide'));
    expect(stored().resultsMeta.streak).toBe(streak);
    page.handBack();
    await pass(1000);
    expect([stored().resultsMeta.streak, results()[0].outcome?.streak]).toEqual([streak, streak]);
  });

  it('goes back to the menus when playing again is refused', async () => {
    await playOut(await intoMatch());
    // The only way in is blocked by putting the lead creature into the nursery, where it cannot
    // fight.
    S.nursery = { uid1: leadCreature()?.uid ?? '', uid2: '', sp1: '', sp2: '', startMs: 0, durationMs: 1 };
    results()[0].context.onAgain?.();
    await expectBackInMenus(t('nursery.toast.inNursery'));
  });
});

// Five modes times eight ways out. Whatever happens after the decision, the battle must count
// once, and its results must come as often as the number beside the way says.
describe.each<[string, () => void]>([
  ['quick', () => code.launchShowdown('quick')],
  ['heist', () => code.launchShowdown('heist')],
  ['bush war', () => code.launchShowdown('bushwar')],
  ['mutation', () => code.startMutationShowdown()],
  ['Zuzud Oduvavur', () => code.startSantaShowdown()],
])('a decided %s match is paid once', (_mode, start) => {
  const battles = () => stored().lifeStats?.battles ?? 0;
  const closePage = () => window.dispatchEvent(new Event('pagehide'));
  const crash = () => crashAndStartAgain(() => pass(10_000));
  // The number is how many result screens follow. It is 0 where the player has left by choice or
  // the page is gone, and 1 where the end was cut off by a fault or a crash: then the player still
  // gets to see it, after a crash at the next start.
  const waysOut: [string, (page: StandInPage) => unknown, number][] = [
    ['the player quits', (page) => page.quit(), 0],
    ['the app leaves it', () => code.exitMatch(), 0],
    ['the page is closed', closePage, 0],
    ['the page is put away and comes back', (page) => [closePage(), page.handBack()], 1],
    ['the 3D view dies', (page) => page.fault('context-lost', { midMatch: true }), 1],
    ['the page crashes while the end is on screen', crash, 1],
    ['the page crashes before the results', (page) => [page.handBack(), pass(), crash()], 1],
    ['the player taps on before the results', (page) => [page.handBack(), pass(), code.exitMatch()], 0],
  ];

  beforeEach(() => void vi.mocked(santaIsOpen).mockReturnValue(true));
  afterEach(() => void vi.mocked(santaIsOpen).mockReset());

  it.each(waysOut)('when %s', async (_way, leave, resultScreens) => {
    document.getElementById('mvSplash')?.remove();
    const page = await intoMatch(start);
    const { timed } = page.start.state.rules ?? {};
    if (timed) setFields(timed, { timeLeft: 1, overtime: 1 });
    page.decide();
    // The decision alone has not counted the battle yet; that is left to the way out.
    expect(battles()).toBe(0);
    // A way out may return nothing, a promise or a list of both; `flat` brings them to one form.
    await Promise.all([leave(page)].flat());
    await pass(3000);
    expect([battles(), results().length]).toEqual([1, resultScreens]);
    // The page is closed and started once more. A debt that was not struck off would now be paid
    // again, or its results shown a second time.
    closePage();
    await crash();
    await pass(3000);
    expect([battles(), results().length]).toEqual([1, resultScreens]);
  });
});

describe('the other modes', () => {
  // The last number is what the results call the total: ten fighters, or two sides in a team mode.
  it.each<[BattleMode, string, number]>([
    ['elite', 'ELITE SHOWDOWN', 10],
    ['elementwar', 'ELEMENT WAR', 10],
    ['livingarena', 'LIVING ARENA', 10],
    ['heist', 'CREATURE HEIST', 2],
    ['bushwar', 'BUSH WAR', 2],
  ])('%s runs to its results', async (mode, modeLabel, total) => {
    const coins = S.coins;
    await playOut(await intoMatch(() => code.launchShowdown(mode)));
    const [{ place, kos, reward, newTrophies: newTro, context }] = results();
    // Some modes state the creature's XP, for the others it follows from place and knockouts. It
    // is compared with all the XP the creature has, which works because this is its first match.
    expect(context?.creatureXp ?? matchCreatureXp(place, kos)).toBe(creatureByUid(context?.creatureUid)?.xp);
    expect(context).toMatchObject({ modeLabel, total });
    expect(stored()).toMatchObject({ trophies: newTro, coins: coins + Number(reward?.coins) });
    context?.onClose?.();
    await expectBackInMenus();
  });

  it.each([
    ['heist', () => code.launchShowdown('heist')],
    ['bush war', () => code.launchShowdown('bushwar')],
    ['mutation match', () => code.startMutationShowdown()],
  ])("the results' scene stands between a %s and its results", async (_mode, start) => {
    const scene = () => document.getElementById('game')?.style.backgroundImage;
    const page = await intoMatch(start);
    page.decide();
    page.handBack();
    // Short of the pause before the results, so the scene is already there and they are not.
    await pass(100);
    expect([results().length, scene()]).toEqual([0, expect.stringContaining('/backgrounds/')]);
    // Leaving during that pause must take the scene away as well, or it would stay behind the
    // menus.
    code.exitMatch();
    expect(scene()).toBe('');
  });

  // The wheel takes the place of the result screen, so none is shown here, though the 20 trophies
  // and the win are booked.
  it('a won mutation match pays as a first place, and leads to its wheel', async () => {
    const showMutationWheel = vi.fn();
    lend({ world: { showMutationWheel } });
    await playOut(await intoMatch(code.startMutationShowdown), true);
    expect(showMutationWheel).toHaveBeenCalledWith(expect.objectContaining({ oldTrophies: 190 }));
    expect([results().length, stored().trophies, stored().wins]).toEqual([0, 210, 1]);
  });

  // Both ends are tried, the exit button and the page handing back. Neither may count as a match
  // played.
  it('practice ends by its button and pays nothing', async () => {
    const page = await intoMatch(() => code.startPracticeZone(undefined, { crates: true }));
    expect([page.start.request.mode, textOf('#toast')]).toEqual(['crates', t('practice.zone.crates')]);
    tap('#practiceExit');
    await expectBackInMenus(t('practice.zone.crates'));
    expect(stored().matchesPlayed).toBe(0);
    (await intoMatch(code.startPracticeZone)).handBack();
    await pass();
    expect([stored().matchesPlayed, menusAreShown()]).toEqual([0, true]);
  });
});

describe('leaving in the middle', () => {
  // The flag tells whether the frame has loaded before the player leaves, the number how long the
  // match has been under way by then.
  it.each([
    ['in the intro, before the frame has loaded', false, 0],
    ['in the intro, with the page held', true, 0],
    ['behind the veil, before the frame has loaded', false, INTRO_MS],
    ['in the fight', true, INTRO_MS + 1000],
  ])('%s leaves nothing running', async (_moment, hasLoaded, afterMs) => {
    // Counted before the launch. The same count at the end shows that no timer of the match is
    // left.
    const idleTimers = vi.getTimerCount();
    code.launchShowdown('quick');
    await pass(CARDS_DRAWN_MS);
    if (hasLoaded) pages[0].load();
    await pass(afterMs);
    code.exitMatch();
    // The frame may finish loading after the player has gone. That must not bring the match back.
    if (!hasLoaded) pages[0].load();
    await pass(INTRO_MS);
    await expectBackInMenus();
    expect([pages.length, battlesFought(), faults().n, vi.getTimerCount()]).toEqual([1, 0, 0, idleTimers]);
  });

  // The running match wins: no second page is made, and the results carry the label of the first
  // launch.
  it('a second launch does not disturb a running match', async () => {
    const page = await intoMatch();
    code.launchShowdown('elite');
    await playOut(page);
    expect([pages.length, results()[0].context.modeLabel]).toEqual([1, 'SOLO SHOWDOWN']);
  });
});

describe('failures', () => {
  // Warnings are expected in these tests and are kept out of the output.
  beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}));

  it('a page that fails before the match is tried once more on the low tier', async () => {
    // The fault comes without `midMatch`, so it counts as a failure to begin, and a second page
    // may start the match afresh.
    (await intoMatch()).fault('webgl-init');
    await pass();
    expect(lastPage().address).toContain('q=low');
    lastPage().load({ broken: true });
    await expectBackInMenus(t('duel.r3d.cant'));
    // There is no third attempt: two pages, two faults, and back to the menus.
    expect([pages.length, faults().kinds]).toEqual([2, ['webgl-init', 'load-failed']]);
  });

  // Without a network neither a second page nor a fault is due: faults are counted against a mode,
  // and this one is not to blame.
  it('a page that cannot be had without a network blames the network, and costs no mode its 3D', async () => {
    const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    // Registered at once, so the network comes back even if an expectation below fails.
    onTestFinished(() => network.mockRestore());
    code.launchShowdown('quick');
    await pass(CARDS_DRAWN_MS);
    lastPage().load({ broken: true });
    await pass(INTRO_MS);
    await expectBackInMenus(t('net.connect.offline'));
    expect([pages.length, faults().n]).toEqual([1, 0]);
  });

  it('a page that never loads is given up', async () => {
    code.launchShowdown('quick');
    // After 51 seconds the veil still asks for patience; within the next two the wait is over.
    await pass(25_000 + 25_000 + 1000);
    expect(textOf('#mv3dVeil')).toContain(t('duel.r3d.almost'));
    await pass(2000);
    await expectBackInMenus(t('duel.r3d.cant'));
  });

  it('a page that stops loading half-way is given up', async () => {
    const page = await intoMatch();
    // No progress follows from here on, unlike on the slow phone above, which is waited for
    // because it moves.
    page.isReady = false;
    await pass(50_000);
    await expectBackInMenus(t('duel.fail.midmatch'));
    expect(faults().kinds).toEqual(['load-failed']);
  });

  it('a stalled match goes on where it stood, but only once', async () => {
    const first = await intoMatch();
    // A mark in the state of the match. The second page must receive it, or the fight would begin
    // again at zero.
    first.start.state.t = 42;
    first.isDrawing = false;
    await pass(11_000);
    const second = lastPage();
    second.load();
    await pass(1000);
    expect([first.wasDisposed, second.address, second.start.state.t]).toEqual([
      true,
      '/3d/embed.html?q=low',
      42,
    ]);

    // The one restart is used up. The second fault ends the match, and as it was undecided,
    // neither a win nor a loss is booked.
    second.fault('context-lost', { midMatch: true });
    await expectBackInMenus(t('duel.fail.midmatch'));
    expect([pages.length, faults().kinds, battlesFought()]).toEqual([2, ['stalled', 'context-lost'], 0]);
  });

  // The error and the failed restart belong together. Counting both would bring the mode closer to
  // its lock than one incident should.
  it('a restart that is not ready in time is counted as one fault', async () => {
    (await intoMatch()).fault('js-error', { midMatch: true });
    await pass();
    lastPage().isReady = false;
    lastPage().load();
    await pass(4100);
    await expectBackInMenus(t('duel.fail.midmatch'));
    expect(faults().n).toBe(1);
  });

  it('a locked mode is still played, on the low tier', async () => {
    // Two faults are enough to lock the mode.
    for (const _ of [1, 2]) noteFault('js-error', 'quick', 'low');
    code.launchShowdown('quick');
    // The first page asked for is already on the low tier, without a try on a higher one.
    await pass(INTRO_MS + CARDS_DRAWN_MS);
    expect(pages.map(({ address }) => address)).toEqual(['/3d/embed.html?q=low']);
  });

  // The launch is refused before a frame is made, hence no pages.
  it('a mode that is switched off never leaves the menus', async () => {
    setConfig({ modes: { quick: true, heist: false } });
    code.launchShowdown('heist');
    await expectBackInMenus(t('duel.r3d.modeoff'));
    expect(pages).toEqual([]);
  });

  it.each<BattleMode>(['quick', 'bushwar'])(
    'results of %s that cannot be shown keep their rewards',
    async (mode) => {
      // The screen fails only after the match was booked, so the coins must be in the save
      // although nothing could be shown.
      vi.mocked(showResults).mockImplementation(() => {
        throw new Error('no screen');
      });
      const coins = S.coins;
      await playOut(await intoMatch(() => code.launchShowdown(mode)));
      await expectBackInMenus(t('duel.fail.results'));
      expect(stored().coins).toBeGreaterThan(coins);
    },
  );
});

it('the page is told of settings and hints, and its changes are kept', async () => {
  S.skins.global = 'ember';
  const page = await intoMatch();
  expect(page.start.request).toMatchObject({
    cos: { 0: { a: 'ember' } },
    hints: { typeAdv: true, shardCoach: true },
    settings: { haptics: true },
  });
  page.start.options.onSetting?.('haptics', 0);
  // Plain objects inherit a member of this name, so a lookup that doesn't ask for own keys would
  // take it for a setting.
  page.start.options.onSetting?.('constructor', 1);
  MV.match3d?.applyHints({ typeAdv: true, shardsSeen: 2 });
  expect(stored().haptics).toBe(false);
  // `typeAdv` has been seen and is not offered again. Two shards are not yet enough to end the
  // coaching.
  expect(MV.match3d?.hostHints()).toEqual({ typeAdv: false, shardCoach: true, shardsSeen: 2 });
});

// Started with nothing but a creature: the player sits in seat 0, and with the four bots the
// results count five.
it('a match without a line-up seats four fill bots', async () => {
  const page = await intoMatch(() => code.startLocal(S.creatures[0]));
  expect(page.start.state.fighters.map(({ name }) => name)).toEqual([
    'You',
    'Bot 1',
    'Bot 2',
    'Bot 3',
    'Bot 4',
  ]);
  await playOut(page, true);
  expect(results()[0].context.total).toBe(5);
});

describe('the tutorial', () => {
  const PLAN = { use3d: true, rules: { foeSp: 'voltfox' } };

  it('offers to try again until it has a plan, and then plays it', async () => {
    // The plan is asked for anew on each attempt, so changing the answer below is enough to let
    // the next one through.
    const plan = vi.fn((): object => ({ use3d: false, why: 'manifest-pending' }));
    const onDone = vi.fn();
    lend({ tutorial3d: { plan, whenReady: async () => true } });
    code.startTutorialLocal(S.creatures[0], { hpFloor: 0.5, onDone });
    await pass(20_000);
    expect(pages).toEqual([]);

    plan.mockReturnValue(PLAN);
    // The button of the dialog is the one that tries again.
    const page = await intoMatch(() => tap('[role="dialog"] .btn'));
    expect(page.start.state).toMatchObject({
      arenaKind: 'duel:tutorial',
      rules: { tutorial: { hpFloor: 0.5, foeSp: 'voltfox' } },
    });
    // The match is handed back undecided. The tutorial reports to its caller and shows no results.
    page.handBack();
    await pass(1000);
    expect([onDone.mock.calls.length, results().length]).toEqual([1, 0]);
  });

  it('does not come up over a player who left while it was loading', async () => {
    // Resolves only after the full time it is given, so the player's leaving falls into the wait.
    const whenReady = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
    lend({ tutorial3d: { plan: () => PLAN, whenReady } });
    code.startTutorialLocal(S.creatures[0]);
    code.exitMatch();
    await pass(20_000);
    expect(pages).toEqual([]);
  });
});

describe('a Zuzud Oduvavur', () => {
  afterEach(() => vi.mocked(santaIsOpen).mockReset());

  // The mock says closed by default; the launch ends in the menus with a sentence that says so.
  it('is closed without its season', async () => {
    code.launchShowdown('santa');
    await expectBackInMenus(t('modes.santa.closed'));
  });

  it("makes the wheel's choice the giant, and pays that side's trophies and presents", async () => {
    vi.mocked(santaIsOpen).mockReturnValue(true);
    const wealth = () => S.coins + S.gems + S.dna;
    const before = wealth();
    const page = await intoMatch(code.startSantaShowdown);
    // The calls of earlier tests are still recorded, so the last one is taken.
    const [[{ santa, names }]] = vi.mocked(showSantaWheel).mock.calls.slice(-1);
    // The giant stands alone in team 1, and the others are team 0.
    expect(page.start.state.fighters.map(({ team }) => team)).toEqual(
      names.map((_, seat) => Number(seat === santa)),
    );
    await playOut(page, true);
    // The wheel decides by chance, so both outcomes are allowed for. As the giant, in seat 0, the
    // player gets 30 trophies and three presents, otherwise 10 and one.
    const [trophies, presents] = santa === 0 ? [220, '+3'] : [200, '+1'];
    expect(stored()).toMatchObject({ trophies, wins: 1, matchesPlayed: 1 });
    // What a present holds is drawn, so only the sum of the three currencies can be compared.
    expect(wealth()).toBeGreaterThan(before);
    expect(results()).toMatchObject([
      { place: 1, oldTrophies: 190, context: { rewardCards: [{ amount: presents }] } },
    ]);
  });
});
