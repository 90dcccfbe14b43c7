// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { newGame, S } from '../../../base/save';
import { findAll } from '../../../base/ui/page';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { type FlagName, funFlags } from '../../../game/core/flags';
import { rankOf } from '../../../game/meta/rank-ladder';
import type { MatchStats } from '../../../game/meta/result-state';
import { SPECIES } from '../../../game/rules/creatures';
import { type ArenaResultContext, closeResults, showRankUpAnimation, showResults } from '.';
import { classifyVictory } from './outcome';
import { shownPositions } from './standings';

/**
 * Inserted as markup, this would close an attribute and create an element with the id `smuggled`,
 * which a test then looks for.
 */
const HOSTILE = '"><img src=x id=smuggled>';
/**
 * Middling values. Each row of the victory titles overrides only the fields it is about, so 100
 * dealt against 90 taken stays in force elsewhere.
 */
const STATS: MatchStats = {
  won: true,
  kills: 2,
  hpPct: 0.6,
  minHpPct: 0.5,
  dmgDealt: 100,
  dmgTaken: 90,
  maxHit: 40,
  finalBlowKind: 'super',
  durationSec: 65,
};

/**
 * A result with nothing paid. Tests spread it first and override what they need, so later fields
 * win.
 */
const UNPAID = { kos: 0, reward: {}, trophyDelta: 0, rankedUp: null, rankXp: 0, seasonXp: 0, pending: false };

/**
 * Builds ten seats in order of place and marks the one at `mine` as the player's. All ten carry
 * the same name, so a test can tell when the screen replaces one. A `mine` outside 1 to 10 marks
 * nobody.
 */
const field = (mine: number, name = 'Rex') =>
  Array.from({ length: 10 }, (_, index) => ({
    name,
    sp: 'voltfox' as const,
    stage: 0,
    place: index + 1,
    kills: 0,
    isMe: index + 1 === mine,
  }));
const isUp = (selector: string) => document.querySelector(selector) !== null;

/**
 * Opens the results as after a paid match. The save gets the balance after the match, as the
 * screen expects rewards to be in it already; by default that is 50 trophies, up 30 from 20.
 * Entries in `ctx` win over the creature set here. An open dialog is closed by `showResults`
 * first, so tests may call this repeatedly.
 */
function show(place: number, ctx: ArenaResultContext = {}, [before, after] = [20, 50]): void {
  const { sp, uid } = S.creatures[0];
  S.trophies = after;
  S.seasonXp = 130;
  const context = { creatureSp: sp, creatureUid: uid, ...ctx };
  const trophies = { trophyDelta: after - before, oldTrophies: before, newTrophies: after };
  showResults({
    ...UNPAID,
    ...trophies,
    place,
    kos: 2,
    reward: { coins: 90, xp: 40 },
    seasonXp: 60,
    context: context,
  });
}

function switchOff(...flags: FlagName[]): void {
  // The real `on` is taken before the spy replaces it. Read inside the mock, it would be the mock
  // itself and call itself without end. Flags not listed keep their real answer.
  const { on } = funFlags;
  vi.spyOn(funFlags, 'on').mockImplementation((flag) => !flags.includes(flag) && on(flag));
}

beforeEach(() => {
  // The fake clock comes first, so that timers started while the page is mounted or a screen is
  // open obey `advanceTimersByTime`.
  vi.useFakeTimers();
  mountAppPage();
  newGame();
  lend({ social: { metThisMatch: () => false } });
});

afterEach(() => {
  // Closing happens while the clock is still fake, so the timers the dialog clears belong to the
  // clock that made them. The `mv-rm` class is removed because a test of reduced motion leaves it
  // on the root element.
  closeResults();
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.documentElement.classList.remove('mv-rm');
});

// The first dialog runs to its end and reports true; closing it afterwards must not report again.
// The second is closed at once and reports false. Comparing the whole call lists proves both the
// value and the single call.
it('puts Enter on the next match, and tells its news once, at the end of the story or on leaving', () => {
  const [stayed, left] = [vi.fn(), vi.fn()];
  show(1, { afterStory: stayed });
  vi.advanceTimersByTime(20_000);
  expect(document.activeElement?.id).toBe('arAgain');
  closeResults();
  show(1, { afterStory: left });
  closeResults();
  expect([stayed.mock.calls, left.mock.calls]).toEqual([[[true]], [[false]]]);
});

it.each([
  ['the attack key', () => new KeyboardEvent('keydown', { key: ' ', bubbles: true })],
  ['the place of the attack stick', () => new MouseEvent('pointerdown', { bubbles: true })],
])('takes no hammering on %s for an answer', (_, press) => {
  show(1);
  const isOutOfReach = () => document.querySelector<HTMLElement>('.arActions')?.inert;
  // Twenty presses come 1300 ms apart, 26 seconds in all, and the buttons stay inert throughout.
  // So each press starts the wait again, rather than one wait running from the opening.
  for (let presses = 0; presses < 20; presses++) {
    document.querySelector('#resultsCard')?.dispatchEvent(press());
    vi.advanceTimersByTime(1300);
    // The element in focus may have an empty id, and the matcher accepts that, as it rejects only
    // text containing `arAgain`.
    expect([isOutOfReach(), document.activeElement?.id]).toEqual([
      true,
      expect.not.stringMatching('arAgain'),
    ]);
  }
  // The last press now lies 1300 + 200 = 1500 ms back, which is calm enough: the buttons answer
  // and the focus moves.
  vi.advanceTimersByTime(200);
  expect([isOutOfReach(), document.activeElement?.id]).toEqual([false, 'arAgain']);
});

describe('the outcome', () => {
  // The tone depends on place and field size together. Second of ten is a podium, second of two a
  // loss, and second of two with a draw a podium again. A draw is ignored for first place. Fourth
  // of seven still counts as the top half, sixth of ten does not. A headline and sub in the
  // context replace the derived words.
  it.each([
    [1, {}, 'win', 'VICTORY!', 'Last one standing'],
    [1, { total: 2, draw: true }, 'win', 'VICTORY!', 'Winner'],
    [2, {}, 'podium', '2NDof 10', 'On the podium'],
    [4, { total: 7 }, 'loss', '4THof 7', 'Top half'],
    [6, {}, 'loss', '6THof 10', 'Every battle counts'],
    [2, { total: 2 }, 'loss', 'DEFEAT', 'So close'],
    [2, { total: 2, draw: true }, 'podium', 'DRAW', 'Nobody backed down'],
    [2, { total: 2, draw: true, headline: 'TIE', sub: 'Again' }, 'podium', 'TIE', 'Again'],
  ])('place %i with %j', (place, ctx, tone, headline, sub) => {
    show(place, ctx);
    expect([textOf(`.arTone-${tone} .arOutcome`), textOf('.arOutcomeSub > span')]).toEqual([headline, sub]);
    // The share button goes with the tone, not the place, so a drawn second place has it and a
    // lost duel does not.
    expect(isUp('#arShare')).toBe(tone !== 'loss');
  });

  // Most rows meet more than one condition, so they fix which title wins. A first win beats a low
  // point of 0.1, a low point of 0.29 beats a personal best, and a personal best beats a streak of
  // 3. That streak in turn beats 500 dealt against 90 taken. 180 against 90 is exactly double and
  // counts as dominating, while 149 dealt with none taken remains a plain win.
  it.each([
    [{ minHpPct: 0.1 }, { firstWin: true }, 'first'],
    [{ minHpPct: 0.29 }, { isPersonalBest: true }, 'comeback'],
    [{ minHpPct: 0.95, dmgDealt: 500, dmgTaken: 0 }, {}, 'flawless'],
    [{}, { isPersonalBest: true, streak: 3 }, 'pb'],
    [{ dmgDealt: 500 }, { streak: 3 }, 'streak'],
    [{ dmgDealt: 180 }, {}, 'dominating'],
    [{ minHpPct: null, hpPct: 0.1 }, {}, 'close'],
    [{ dmgDealt: 149, dmgTaken: 0 }, {}, 'win'],
  ])('titles a win with %j and %j', (stats, outcome, id) => {
    // The plain outcome holds nothing remarkable, so a row's title comes from the fields that the
    // row names.
    const plain = { streak: 1, isPersonalBest: false, firstWin: false };
    expect(classifyVictory({ ...STATS, ...stats }, { ...plain, ...outcome }).id).toBe(id);
  });

  // Six places are shown in each case: the top three and those around the player. For place 8
  // these are 7, 8 and 9. For place 2 the two groups overlap and the list fills up to 6; for place
  // 10 there is nobody below, so place 4 fills the gap.
  it.each([
    [8, [1, 2, 3, 7, 8, 9]],
    [2, [1, 2, 3, 4, 5, 6]],
    [10, [1, 2, 3, 4, 9, 10]],
  ])('shows the standings around place %i', (mine, places) => {
    // `shownPositions` returns positions counted from zero, hence the added one.
    expect(shownPositions(field(mine)).map((position) => position + 1)).toEqual(places);
  });

  it('calls the player by name, whatever the match called the seat', () => {
    S.name = 'Nova';
    // All ten seats are called "Player 1" here, so "Nova" can only have come from the save.
    show(7, { standings: field(7, 'Player 1') });
    expect(textOf('.arStandings .me .arWho')).toBe('Nova');
  });

  // The same text goes into each field that a match or another player can fill. One check proves
  // that it is displayed literally, the other that no element arose from it.
  it("takes others' words as text", () => {
    const knockout = { by: { name: HOSTILE, sp: HOSTILE, type: HOSTILE }, kind: HOSTILE };
    show(7, {
      standings: field(7, HOSTILE),
      knockout,
      sub: HOSTILE,
      creatureName: HOSTILE,
      modeLabel: HOSTILE,
    });
    expect(textOf('.rsqWho .title')).toBe(HOSTILE);
    expect(isUp('#smuggled')).toBe(false);
  });
});

describe('the sequence', () => {
  // The times are exact to the millisecond. Leaving out the meters saves 340 ms, and a reached
  // stop adds 400 ms to that shorter run; going from 90 to 120 trophies passes the stop at 100. A
  // change to the pace of the sequence has to be carried over here.
  it.each([
    ['both meters', [], [20, 50], 2770],
    ['no meters', ['postMatchProgress'], [20, 50], 2430],
    ['no meters and a reached stop', ['postMatchProgress'], [90, 120], 2830],
  ] as const)('with %s ends on time', (_, off, [before, after], ms) => {
    switchOff(...off);
    show(1, {}, [before, after]);
    // One millisecond short of the end must not be enough, so a sequence that ends early fails as
    // well as one that ends late.
    vi.advanceTimersByTime(ms - 1);
    expect(isUp('.rsqDone')).toBe(false);
    vi.advanceTimersByTime(1);
    expect(isUp('.rsqDone')).toBe(true);
  });

  it('shows all at once on a device that is far behind', () => {
    show(1);
    // The clock is frozen three seconds ahead of where it stood. Only 300 ms of timers then run,
    // far less than the 2770 ms of normal play, so the end can only come from catching up.
    vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 3000);
    vi.advanceTimersByTime(300);
    expect(isUp('.rsqDone')).toBe(true);
  });

  it('ends in the same state whenever it is skipped, and with reduced motion', () => {
    // Opens the dialog, waits, presses on the hero to skip, and lets five more seconds pass so
    // that leftovers of the sequence could still do damage. The snapshot takes the text and the
    // `--v` of the bars, because a bar can stand wrong while the text is right.
    const stateAfter = (ms: number) => {
      show(1, {}, [90, 205]);
      vi.advanceTimersByTime(ms);
      document.querySelector('.arHero')?.dispatchEvent(new Event('pointerdown', { bubbles: true }));
      vi.advanceTimersByTime(5000);
      return [
        textOf('.rsq'),
        ...findAll('.rsq .arBar > i').map(({ style }) => style.getPropertyValue('--v')),
      ];
    };
    // After 4000 ms the sequence has played out, so this run serves as the measure for the skipped
    // ones.
    const played = stateAfter(4000);
    expect([textOf('.rsqBig'), textOf('.rsqRoad .rsqToGo'), textOf('.rsqGain')]).toEqual([
      '205',
      '195',
      'TIER 1',
    ]);
    // From 90 to 205 trophies the match passes three stops: one is named and two are counted.
    expect(textOf('.rsqUnlock small')).toBe('UNLOCKED · +2 MORE');
    // The moments are spread over the run, from before its first step to well into it, so that
    // skipping is tried in different phases.
    for (const ms of [0, 500, 1100, 1280, 2300]) expect(stateAfter(ms)).toEqual(played);
    document.documentElement.classList.add('mv-rm');
    expect(stateAfter(0)).toEqual(played);
  });

  it('names the next prize, a use for the coins, and the mastery won', () => {
    switchOff('postMatchProgress');
    show(1);
    expect(textOf('.rsqRoad .rsqGoal > small')).toBe(SPECIES.aquaserpent.name.toUpperCase());
    expect([isUp('.arRwWhy'), isUp('[data-chip="mastery"]')]).toEqual([true, true]);
  });

  // Without a value the screen shows 2 XP. A paid 1.2 is shown as 1, and a paid 0 shows no gain at
  // all, so zero must not be treated like a missing value.
  it.each([
    [undefined, '+2 XP'],
    [1.2, '+1 XP'],
    [0, undefined],
  ])('shows the creature XP that was paid (%s)', (creatureXp, gain) => {
    show(1, { creatureXp });
    expect(textOf('[data-rsq="cre"] .rsqGain')).toBe(gain);
  });

  it('claims a reached stop in place, and stays usable when the claim fails', () => {
    // The first call returns without using `inPlace`, which stands for a claim that failed. The
    // second falls through to the implementation below, which reports success, so the same button
    // must still respond to a second tap.
    const claimRoadStop = vi.fn().mockReturnValueOnce(undefined);
    claimRoadStop.mockImplementation((_key, _button, inPlace) => inPlace({ creature: S.creatures[0] }));
    lend({ progression: { claimRoadStop } });
    show(1, {}, [90, 120]);
    tap('[data-stop="cr100"]');
    expect(isUp('.rsqClaimed')).toBe(false);
    tap('[data-stop="cr100"]');
    expect(textOf('.rsqClaimed small')).toBe('JOINED YOUR TEAM');
  });

  // Nothing is paid yet, so old and new trophies are both 95 and the 8 come from `pendingTro`. The
  // projected 103 lies past the stop at 100, yet no unlock may appear before the match is over.
  it('projects the trophies of a match that still runs, without offering a stop', () => {
    showResults({
      ...UNPAID,
      place: 4,
      oldTrophies: 95,
      newTrophies: 95,
      pending: true,
      context: { pendingTro: 8 },
    });
    vi.advanceTimersByTime(3000);
    expect([textOf('.rsqBig'), textOf('.rsqPending')]).toEqual(['103', 'REWARDS AT MATCH END']);
    expect([isUp('.rsqUnlock'), isUp('#arSpectate')]).toEqual([false, true]);
  });

  // A storm rival brings up a counter from the team, and tapping it writes the creature's `uid` to
  // the save. Against the ice rival no counter is offered.
  it('offers the creature that beats the rival, and makes it the fighter', () => {
    show(6, { knockout: { by: { name: 'Rex', sp: 'voltfox', type: 'storm' } } });
    tap('[data-counter]');
    expect(S.creatures.find(({ uid }) => uid === S.selectedFighter)?.sp).toBe('thornstag');
    show(6, { knockout: { by: { name: 'Rex', sp: 'frostbear', type: 'ice' } } });
    expect(isUp('[data-counter]')).toBe(false);
  });

  it('blames the storm for a fall in the gas, whoever had hit before', () => {
    // `kind` outranks `by`: the rival is the same as in the test before, but neither the name nor
    // a counter to it appears.
    show(6, { knockout: { by: { name: 'Rex', sp: 'voltfox', type: 'storm' }, kind: 'gas' } });
    expect([textOf('.rsqWho .title'), isUp('[data-counter]')]).toEqual(['The storm got you', false]);
  });

  it('gives way to the block-by-block reveal and a trainer level-up when its flags are off', () => {
    switchOff('roadResults', 'oneRoad');
    // The save holds the state after payment. With 10 XP left from a reward of 40, a level must
    // have been crossed, so the bar starts at level 2 and ends at level 3.
    Object.assign(S, { lvl: 3, xp: 10 });
    show(1);
    // At 500 ms the rewards, due at 450, have entered and the actions, due at 1250, have not.
    vi.advanceTimersByTime(500);
    expect([isUp('.arRewards.arRvlIn'), isUp('.arActions.arRvlIn'), isUp('.rsq')]).toEqual([
      true,
      false,
      false,
    ]);
    expect(textOf('[data-prog="trainer"] .arProgName')).toBe('Trainer Lv 2');
    // Three seconds have now passed. The last of the four numbers starts at 450 + 120 + 3 × 90 =
    // 840 ms and takes 900 ms, so all have finished counting.
    vi.advanceTimersByTime(2500);
    expect(textOf('.arLvUp .arProgName')).toBe('Trainer Lv 3');
    expect(findAll('.arRwNum').map(({ textContent }) => textContent)).toEqual(['+30', '+90', '+40', '+60']);
  });
});

describe('the ways out', () => {
  it('stops everything before the handler runs', () => {
    const detach = vi.fn();
    // The check sits inside the handler because only there can the order be seen. If it throws,
    // `toHaveReturned` below fails, even should the error be caught on the way.
    const onClose = vi.fn(() => expect(detach).toHaveBeenCalledOnce());
    show(1, { onClose, chat: { attach: () => detach } });
    tap('#arClose');
    expect(onClose).toHaveReturned();
    // No timer may outlive the dialog, whichever part of the screen started it.
    expect(vi.getTimerCount()).toBe(0);
  });

  // All three ways on are offered at once. The rematch is not even attached when a next action is
  // present.
  it('lets a next action win over a rematch and the queue', () => {
    const [action, attach, queueAgain] = [vi.fn(), vi.fn(), vi.fn()];
    show(1, { nextAction: { label: 'Train', action }, rematch: { attach }, queueAgain });
    tap('#arAgain');
    expect([action, attach, queueAgain].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 0]);
  });

  // The second tap on the same button must not search again. While the search runs, the close
  // button cancels it instead of leaving, so `onClose` stays uncalled and the dialog remains open.
  it('queues once behind the results, and a cancel restores both buttons', () => {
    const search = { secondsLeft: () => null, showScreen: vi.fn(), cancel: vi.fn() };
    const [queueAgain, onClose] = [vi.fn(() => search), vi.fn()];
    const labels = () => [textOf('#arClose'), textOf('#arAgain')];
    show(3, { queueAgain, onClose });
    tap('#arAgain');
    tap('#arAgain');
    expect(labels()).toEqual(['Cancel', 'Searching…']);
    tap('#arClose');
    vi.advanceTimersByTime(1000);
    expect(labels()).toEqual(['Home', 'Play again']);
    expect([queueAgain, search.cancel, onClose].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0]);
    expect(isUp('#results')).toBe(true);
  });

  it('closes the rank-up scene exactly once', () => {
    const onDone = vi.fn();
    showRankUpAnimation(rankOf(0), rankOf(213), onDone);
    expect(textOf('.ru-sub')).toBe('211 TROPHIES TO BRONZE\u00a0II');
    tap('#rankUpScreen button');
    tap('#rankUpScreen button');
    // Seven seconds cover both the delayed close after the tap and the automatic exit at six
    // seconds, so a second run of `onDone` from either would be noticed.
    vi.advanceTimersByTime(7000);
    expect(onDone).toHaveBeenCalledOnce();
    expect(isUp('#rankUpScreen')).toBe(false);
  });
});
