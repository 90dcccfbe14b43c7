/*
 * Checks the season's dates, previews, pass totals, cosmetics, calendar and pumpkin against worked
 * numbers. Most cases pass a fixed time or a fixed chance into the functions, so results do not
 * depend on the clock. The season's dates and preview switch are module state, which some tests
 * replace through `connectSeasonTwo`; a hook puts the defaults back after each test. Season dates
 * are written in UTC, calendar days in local time.
 */
import { afterEach, expect, it } from 'vitest';
import { times } from '../../core/numbers';
import { randomStream } from '../../core/rng';
import { SPECIES_IDS } from '../../rules/creatures';
import { seasonXpBoost } from '../../rules/economy';
import { newSaveRecord } from '../new-save';
import { claimPassStop } from '../progression/pass';
import { sumRewards } from '../progression/rewards';
import { ADVENT, adventClaimable, adventReward, adventState, adventWheel, thanksOpen } from './advent';
import { botHat, cosmeticsIn, equipped, grantCosmetics, hatOf } from './cosmetics';
import { stopReward } from './pass-rewards';
import { rollPumpkin } from './pumpkin';
import { cosmeticName, rewardLabel } from './reward-names';
import { connectSeasonTwo, datesFrom, seasonTwoActive, seasonTwoDaysLeft, seasonTwoLive } from './season-two';

const [START, END] = ['2026-11-20T08:00Z', '2027-03-15T08:00Z'].map(Date.parse);
/**
 * Days below 1 run back into November: 0 is November 30 and -4 is November 26. Local time, as the
 * calendar counts its days.
 */
const december = (day: number, hour = 12) => new Date(2026, 11, day, hour).getTime();

// Without this a moved start or a preview would leak into the next test, and into the economy
// rules, which are told the start as well.
afterEach(() => connectSeasonTwo(undefined));

// The second row sits exactly on both plausible limits, which are exclusive, so both dates fall
// back. In the third a number is no date text, yet the start still counts. In the last, March 1
// plus the shortest season of 30 days passes the default end and moves it to March 31.
it.each([
  ['broken', START, END],
  [{ s2Start: '2026-10-01', s2End: '2027-12-31' }, START, END],
  [{ s2Start: '2026-10-02', s2End: 7 }, Date.parse('2026-10-02'), END],
  [{ s2Start: '2027-03-01T00:00Z' }, Date.parse('2027-03-01'), Date.parse('2027-03-31')],
])('takes its dates field by field from %j', (configuration, start, end) => {
  expect(datesFrom(configuration)).toEqual({ start, end });
});

it('runs from its start up to its end, and ends the finale of season one with a moved start', () => {
  expect([START - 1, START, END - 1, END].map(seasonTwoLive)).toEqual([false, true, true, false]);
  expect([END - 1, END + 9e8].map(seasonTwoDaysLeft)).toEqual([1, 0]);
  connectSeasonTwo({ configuration: { s2Start: '2026-12-01' }, previewOn: () => false });
  // The start now lies after `START`, so 10 XP still count as 20 at that moment.
  expect(seasonXpBoost(10, START)).toBe(20);
});

it('shows everything in a preview and hands out nothing', () => {
  const save = { ...newSaveRecord('Tess', 'phone'), seasonXp: 500 };
  expect(hatOf(save, { hat: 'elf' })).toBeNull();
  connectSeasonTwo({ configuration: null, previewOn: () => true });
  expect([seasonTwoActive(START - 1), hatOf(save, { hat: 'elf' })]).toEqual([true, 'elf']);
  // The preview makes the season active a millisecond early, but not live, so the claim is
  // refused.
  expect(claimPassStop(save, 'free', 1, START - 1)).toBeNull();
});

// Free track of season one: ten rounds of the filler give 24,000 coins, and the badge at stop 80
// takes the place of 800, which leaves 23,200.
it.each([
  [1, 'free', { coins: 23_200, gems: 2800, dna: 1600 }],
  [1, 'premium', { gems: 6030 }],
  [2, 'free', { coins: 23_200, gems: 2420, dna: 1440 }],
  [2, 'premium', { gems: 5820 }],
] as const)('the pass of season %i pays on its %s track %j', (season, track, total) => {
  const prizes = times(80, (index) => stopReward(season, track, index + 1));
  expect(sumRewards(prizes)).toEqual(total);
  const cosmetics = prizes.flatMap(cosmeticsIn);
  // One without a name is called by its id.
  expect(cosmetics.filter((cosmetic) => cosmeticName(cosmetic) === cosmetic.id)).toEqual([]);
});

it('names rewards, grants each cosmetic once and puts on only the first of a kind', () => {
  const prizes = [stopReward(2, 'free', 80), stopReward(2, 'premium', 80), stopReward(2, 'premium', 72)];
  expect(prizes.map(rewardLabel)).toEqual([
    'Badge + Earmuffs',
    'North Star Crown + Aurora Borealis',
    'Big Present',
  ]);
  const save = newSaveRecord('Tess', 'phone');
  const gained = (['snowglobe', 'giftpop', 'giftpop'] as const).map(
    (ko) => grantCosmetics(save, { ko }).length,
  );
  // The second effect is owned but not worn, since `||=` keeps the first. The repeated grant gains
  // nothing.
  expect([gained, equipped(save, 'ko')]).toEqual([[1, 1, 0], 'snowglobe']);
  expect([botHat('abc', START), botHat('', START), botHat('abc', END)]).toEqual(['santa', 'antlers', null]);
});

it('opens a door a day, and the wheel only on Christmas Day', () => {
  expect(sumRewards(ADVENT)).toEqual({ coins: 96_000, gems: 10_250, dna: 5000 });
  expect(adventClaimable(december(6), [1, 2, 3])).toEqual([4, 5, 6]);
  expect([0, 1, 31, 32].map((day) => adventState(december(day), [], 1))).toEqual([
    'locked',
    'ready',
    'ready',
    'closed',
  ]);
  expect([0, 1.5, 32].map((door) => adventState(december(31), [], door))).toEqual([
    'closed',
    'closed',
    'closed',
  ]);
  expect([25, 26].map((day) => adventReward(25, december(day))?.wheel)).toEqual(['prismatic', undefined]);
  expect([december(-5, 23), december(-4, 0), december(-1, 23), december(0, 0)].map(thanksOpen)).toEqual([
    false,
    true,
    true,
    false,
  ]);
  expect(new Set(adventWheel(SPECIES_IDS, randomStream(1)).slots).size).toBe(8);
  // With a single species left over, the wheel shrinks to one slot instead of repeating it.
  expect(adventWheel(['emberveil', 'voltfox'], () => 0.9)).toEqual({ slots: ['voltfox'], win: 0 });
});

it('fills a pumpkin by its odds', () => {
  // Zero takes the first entry of each table: three common seeds of 1000 coins and 4 gems. At
  // 0.999 it is the last: eight legendary seeds of 34,000 coins.
  expect(rollPumpkin(() => 0)).toMatchObject({ total: { coins: 3000, gems: 12 }, lucky: false });
  expect(rollPumpkin(() => 0.999)).toMatchObject({ total: { coins: 272_000, gems: 2400 }, lucky: true });
  const chance = randomStream(3);
  const { coins = 0 } = sumRewards(Array.from({ length: 20_000 }, () => rollPumpkin(chance).total));
  // 8793 is the expected value: 4.52 seeds on average, at about 1945 coins each. The mean may be
  // off by 5 percent.
  expect(coins / 20_000 / 8793).toBeCloseTo(1, 1);
});
