/*
 * Builds a table of named stops, each a recipe for bringing one screen or dialog of the game into
 * a known state. A stop may first edit a save through `change`, then calls `open`, and may add
 * selectors to tap or wait for, feature switches or a fixed clock time. The helpers above the
 * table make those edits, so that related stops start from the same numbers. Nothing is drawn or
 * written while the table is built: save and texts are read only once a stop's functions are
 * called.
 */
import { S } from '../../base/save';
import { go } from '../../base/ui/navigation';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { setFields } from '../../game/core/records';
import { t } from '../../game/core/texts';
import { addEgg } from '../../game/meta/collection/eggs';
import { dayAt } from '../../game/meta/day-index';
import type { Payout } from '../../game/meta/progression/payout';
import { rollPumpkin } from '../../game/meta/seasons/pumpkin';
import { showPayouts } from './claims/payouts';
import { openDailyLogin } from './daily/calendar';
import { showPresentUnwraps } from './gift/presents';
import { showPumpkinSmash } from './gift/pumpkin';
import { showTierRoll } from './gift/roll';
import { showShortfall } from './shop/dialogs';
import { celebrateTierRise } from './tiers/celebration';
import { claimRoadStop } from './tracks/road-claims';

/**
 * `change` is optional on a stop. Without the undefined case, the helpers can be typed by it and
 * also call one another directly.
 */
type Change = NonNullable<Stop['change']>;

/**
 * Goes with `onPass(2)` in both winter stops, so that the clock and the season stored in the save
 * agree.
 */
const WINTER = '2026-12-15T12:00Z';
const onDone = () => {};
/**
 * Three payouts with an egg and two whose egg found no nest, so that both kinds show in one list.
 * Three stops share it; the longer one spreads it into a new array and leaves this one as it is.
 */
const MANY_EGGS: Payout[] = [
  { reward: { coins: 2400, gems: 48, dna: 30 }, egg: { sp: 'voltfox', rarity: 'rare' } },
  { reward: {}, egg: { sp: 'stonegolem', rarity: 'common' } },
  { reward: {}, egg: { sp: 'frostbear', rarity: 'common' } },
  { reward: { coins: 300 }, nestsWereFull: true },
  { reward: { coins: 300 }, nestsWereFull: true },
];

/**
 * Replaces the three records whole instead of merging: earlier claims vanish and only `ach_exp25`
 * counts as claimed, so the result does not depend on what the save held before.
 */
const withMissionsDone: Change = (save, now) => {
  save.lifeStats = { battles: 4, wins: 100, kos: 7, top3: 1, trophies: 340, trained: 1 };
  const ids = ['play2', 'play6', 'kos5', 'kos12', 'top3x2', 'train4', 'explore3', 'sancAsg3', 'daily'];
  save.activeMissions = ids.map((id) => ({ id, givenAt: now - 4_000_000, base: 0 }));
  save.achClaimed = { ach_exp25: true };
};
/**
 * Emptying the list first makes these three eggs the only ones, whatever lay in the nests before.
 */
const withFullNests: Change = (save, now) => {
  save.eggs = [];
  for (const sp of ['voltfox', 'frostbear', 'steamdrake'] as const) addEgg(save, sp, now);
};
/** Claimed today, so that the calendar does not open by itself. */
const onStreak =
  (streak: number, daysAgo = 0): Change =>
  (save, now) =>
    setFields(save.daily, { streak, cycleDay: streak % 30, last: dayAt(now) - daysAgo });
/**
 * Stops 1 to 10 are claimed, which makes 11, the stop that `pass-winter` opens at, the first
 * unclaimed one. The array is made anew on each call, so no two saves share it.
 */
const onPass =
  (passSeason: 1 | 2): Change =>
  (save) =>
    setFields(save, { passSeason, seasonXp: 1230, seasonClaimed: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] });
/**
 * Sets the balance, it does not add to it. With 40 gems, the shortfall stop asks for 100 and
 * reports 60 missing.
 */
const withGems =
  (gems: number): Change =>
  (save) =>
    setFields(save, { gems });
/**
 * Used as an `open` step, not as a change: it writes to the live save just before the celebration,
 * which has to find the new trophies there. All creatures but `c1` lose their entry.
 */
const riseTo = (trophies: number) => () => {
  S.creatureTrophies = { c1: trophies };
  celebrateTierRise();
};

export const TOUR: Tour = {
  'missions-daily': { change: withMissionsDone, open: () => go('missions', 'daily') },
  'missions-achievements': { change: withMissionsDone, open: () => go('missions', 'ach') },
  'missions-all-claimed': {
    // The count is stored with today's index, taken from `now`, so it belongs to the current day
    // on whatever date the stop is opened.
    change: (save, now) => setFields(save, { missionClaims: { day: dayAt(now), n: 12 } }),
    open: () => go('missions', 'daily'),
  },
  'claim-card': {
    change: withMissionsDone,
    open: () => go('missions', 'ach'),
    taps: ['.is-claimable .btn'],
    waitsFor: '#clmCollect',
  },
  'claim-reveal': {
    open: () =>
      showPayouts(t('home.collect.title'), [
        { reward: { coins: 2400, gems: 48 }, egg: { sp: 'voltfox', rarity: 'rare' } },
      ]),
    waitsFor: '.rv-collect',
  },

  'claim-many-eggs': {
    open: () => showPayouts(t('home.collect.title'), MANY_EGGS),
    waitsFor: '.rv-collect',
  },
  'claim-a-dozen': {
    // Five fixed payouts plus one for each creature in the save, so the total follows the save:
    // seven creatures make twelve.
    open: () =>
      showPayouts(t('home.collect.title'), [
        ...MANY_EGGS,
        ...S.creatures.map((creature) => ({ reward: {}, creature })),
      ]),
    waitsFor: '.rv-collect',
  },

  'login-due': { change: onStreak(11, 1), open: () => {}, waitsFor: '.dx-due' },
  'login-claimed': { change: onStreak(19), open: openDailyLogin },
  'login-summary': { change: onStreak(11, 2), open: () => {}, taps: ['.dx-claim'], waitsFor: '.dx-summary' },
  'login-titles': { change: onStreak(64), open: openDailyLogin, taps: ['.dx-titles'] },
  'login-choice': {
    change: (save) => setFields(save.daily, { pendingChoice: 30 }),
    // Nothing to open by hand: the pending choice brings up the calendar by itself, and the stop
    // only waits for it.
    open: () => {},
    waitsFor: '.dx-choice',
  },
  'login-without-nest': {
    // Both edits are needed: the pending choice gives something to tap, and the full nests lead
    // from that tap to the question about nests.
    change(save, now) {
      setFields(save.daily, { pendingChoice: 30 });
      withFullNests(save, now);
    },
    open: () => {},
    taps: ['.dx-choice'],
    waitsFor: '[data-nests]',
  },

  'gift-roll': {
    open: () =>
      showTierRoll([['common', 'epic', 'rare']], {
        wrapping: 'chest',
        title: t('rewards.roll.dailyChest'),
        onDone,
      }),
    taps: ['.cov-stage', '.cov-stage'],
  },
  'gift-seeds': {
    // A constant in place of the random source gives the same pumpkin on every run.
    open: () =>
      showPumpkinSmash(
        rollPumpkin(() => 0.98),
        { onDone },
      ),
    taps: ['.cov-stage', '.cov-stage', '.cov-stage'],
    waitsFor: '.pk-seeds > .on:last-child',
  },
  'tier-gold': { open: riseTo(760) },

  'road-stops': {
    // Number keys turn into strings in an object, so 0 and 1 sit beside `cr100` as '0' and '1'.
    change: (save) => setFields(save, { trophies: 520, roadClaimed: { 0: true, cr100: true, 1: true } }),
    open: () => go('road'),
  },
  'road-creature': {
    // With no claims left in the record, `cr400` is still there to be claimed.
    change: (save) => setFields(save, { trophies: 520, roadClaimed: {} }),
    open: () => claimRoadStop('cr400'),
    waitsFor: '.rv-collect',
  },
  'road-grand-prize': { open: () => claimRoadStop('100'), taps: ['.pick-cards > :nth-child(2)'] },
  'pass-first-season': { change: onPass(1), open: () => go('pass', { track: 'free' }) },
  'pass-winter': { time: WINTER, change: onPass(2), open: () => go('pass', { stop: 11 }) },

  'shop-gift': { open: () => go('shop') },
  'shop-gift-taken': {
    change: (save, now) => setFields(save, { dailyChest: { last: dayAt(now), pending: null } }),
    open: () => go('shop'),
  },
  'shop-pass': { change: onPass(1), open: () => go('shop', { tab: 'pass' }) },
  'shop-pass-winter': { time: WINTER, change: onPass(2), open: () => go('shop', { tab: 'pass' }) },
  'shop-auras': {
    change: withGems(650),
    open: () => go('shop', { tab: 'cosmetics' }),
    taps: ['.aura-card:nth-child(7)'],
  },
  'shop-creatures': { change: withGems(260), open: () => go('shop', { tab: 'creatures' }) },
  'shop-unlock': {
    change: withGems(950),
    // The button to tap is drawn only while the gems cover the price of the creature on show, so
    // 950 must not fall below that price.
    open: () => go('shop', { tab: 'creatures' }),
    taps: ['[data-shop-unlock]'],
  },
  'shop-trade': { open: () => go('shop', { currency: 'gems' }) },
  'shop-trade-short': {
    change: (save) => setFields(save, { coins: 640, dna: 55 }),
    open: () => go('shop', { currency: 'gems' }),
    taps: ['.trade-offer .btn'],
  },
  'shop-shortfall': { change: withGems(40), open: () => showShortfall('gems', 100) },
  'shop-older': { switches: 'funoff=shopV3', open: () => go('shop') },
  'shop-older-creatures': {
    switches: 'funoff=shopV3',
    change: withGems(260),
    open: () => go('shop', { tab: 'creatures' }),
  },

  // While their flags are off.
  'missions-without-moments': {
    switches: 'funoff=claimMoment',
    change: withMissionsDone,
    open: () => go('missions', 'daily'),
    waitsFor: '.msn-plain-head',
  },
  'presents-without-reveal': {
    switches: 'funoff=claimChest',
    open: () =>
      showPresentUnwraps([
        { rounds: [], reward: { gems: 20 } },
        { rounds: [], reward: { coins: 900, gems: 5 } },
      ]),
    waitsFor: '.unwrapped',
  },
  'collected-without-reveal': {
    switches: 'funoff=claimChest',
    change: withFullNests,
    // The same payouts as in `claim-many-eggs`, but with the flag off they end in `.reward-modal`
    // instead of `.rv-collect`.
    open: () => showPayouts(t('home.collect.title'), MANY_EGGS),
    waitsFor: '.reward-modal',
  },
  'shop-older-header': { switches: 'funoff=uiHeader1', open: () => go('shop'), waitsFor: '.vh' },
  'road-older-header': { switches: 'funoff=uiHeader1', open: () => go('road'), waitsFor: '.vh' },
  'creatures-older-header': { switches: 'funoff=uiHeader1', open: () => go('creatures'), waitsFor: '.vh' },
  'world-older-header': { switches: 'funoff=uiHeader1', open: () => go('world'), waitsFor: '.vh' },
};
