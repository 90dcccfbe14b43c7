/*
 * Checks match pay, levels, daily caps and prices through the `economy` object, against exact
 * numbers. Chance and time are passed in as arguments, which keeps the results repeatable. Many of
 * the functions change the plain save or creature they are given, so cases look at both the
 * returned value and the record. Flags and the season start live outside the save.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import type { ShowdownMode } from '../modes';
import { withFlags } from '../testing/flags';
import { economy, type Ledger } from './index';

/**
 * A draw of 0 passes every gem chance, since the code asks whether the draw is below it; 0.99
 * fails them.
 */
const lucky = { rng: () => 0, now: 0 };
const unlucky = { rng: () => 0.99, now: 0 };

describe('a placement', () => {
  // With two knock-outs, coins are 30 + 14 × 10 + 18 × 2 = 206.
  it('pays the winner', () => {
    expect(economy.placementReward(1, 2, lucky)).toEqual({
      tro: 20,
      reward: { coins: 206, xp: 125, dna: 10, gems: 5 },
      seasonXp: 45,
    });
  });

  it('pays DNA on the podium only', () => {
    const dnaOf = (place: number) => economy.placementReward(place, 1, unlucky).reward.dna;
    expect([3, 4].map(dnaOf)).toEqual([8, undefined]);
  });

  // Seven places are spread over ten: third lands on 1 + 2 × 9 / 6 = 4, hence 14. Second lands on
  // 2.5 and takes the better place, hence 18. `Math.round` lifts halves, so -2.5 becomes -2.
  it.each<[ShowdownMode, number, number[]]>([
    ['ranked', 10, [25, 23, 20, 18, -2, -5, -7, -10, -12, -15]],
    ['elite', 10, [30, 27, 24, 21, -3, -6, -9, -12, -15, -18]],
    ['quick', 7, [20, 18, 14, -2, -6, -8, -12]],
    ['quick', 3, [20, -2, -12]],
    ['ranked', 2, [25, -15]],
  ])('moves trophies in %s with %d places', (mode, totalPlaces, trophies) => {
    expect(
      trophies.map(
        (_, index) => economy.placementReward(index + 1, 0, { ...unlucky, mode, totalPlaces }).tro,
      ),
    ).toEqual(trophies);
  });

  // The first row gives 5 × 2 for the win, then 12 × (1 + floor(2 × 0.7)) = 24. A draw equal to
  // the chance fails, as 0.6 does.
  it.each<[number, ShowdownMode, number[], number?]>([
    [1, 'elite', [0.5, 0.4, 0.7], 34],
    [2, 'elite', [0.4, 0.2], 12],
    [1, 'quick', [0.6], undefined],
    [3, 'elite', [], undefined],
  ])('draws gems for place %d in %s only as far as it qualifies', (place, mode, draws, gems) => {
    // The extra 0 must be left over at the end, which proves that no draw was made beyond those
    // listed.
    const left = [...draws, 0];
    expect(
      economy.placementReward(place, 0, { now: 0, mode, rng: () => left.shift() ?? 0 }).reward.gems,
    ).toBe(gems);
    expect(left).toHaveLength(1);
  });

  it.each([0, -1, Number.NaN])('counts %d as the last place', (place) => {
    const save: Ledger = { trophies: 50 };
    expect(economy.applyMatchResult(save, null, { ...lucky, place, totalPlayers: 4 })).toMatchObject({
      place: 4,
      tro: -12,
    });
    expect(save).toMatchObject({ trophies: 38, losses: 1 });
    expect(save.wins).toBeUndefined();
  });
});

describe('booking a match', () => {
  // The creature gains 36 × 0.02 = 0.72, reaching 40.22; level 1 takes 40, so 0.22 carries over.
  it('keeps trophies above zero, season XP under its ceiling, and mends broken numbers', () => {
    const save: Ledger = { trophies: 3, seasonXp: 7999, coins: Number.NaN };
    const creature = { lvl: 1, xp: 39.5 };
    const result = economy.applyMatchResult(save, creature, { ...unlucky, place: 10, kills: Number.NaN });
    expect(result).toMatchObject({ tro: -12, oldTro: 3, newTro: 0, creatureLeveled: true });
    expect(save).toEqual({ trophies: 0, seasonXp: 8000, coins: 44, losses: 1, matchesPlayed: 1, lvl: 1 });
    expect(creature.xp).toBeCloseTo(0.22);
  });

  it('holds a creature at the level cap', () => {
    const creature = { lvl: 11, xp: 339.5 };
    expect(economy.gainCreatureXp(creature, 1.8)).toBe(false);
    expect(creature).toEqual({ lvl: 11, xp: 340 });
  });

  // The doubled span includes its first moment and excludes its last.
  it('doubles season XP from the finale until season two starts', () => {
    const { S1_FINALE_FROM: from, DEFAULT_SEASON_TWO_START: until } = economy;
    expect([from - 1, from, until - 1, until].map((now) => economy.seasonXpBoost(10, now))).toEqual([
      10, 20, 20, 10,
    ]);
    expect(economy.rankedRoadResult(false, false, from)).toEqual({ tro: -15, seasonXp: 40 });
    expect(economy.rankedRoadResult(false, true, from).seasonXp).toBe(0);
    // Registered before the change, so the shared season start is restored even if a later
    // assertion fails.
    onTestFinished(() => economy.setSeasonTwoStart(until));
    economy.setSeasonTwoStart(until + 5);
    expect(economy.seasonXpBoost(10, until)).toBe(20);
    withFlags({ s1Finale: false });
    expect(economy.seasonXpBoost(10, from)).toBe(10);
  });

  // All three moves share one save: the last climb passes index 4 again but is paid only for
  // reaching 5.
  it('pays a rank peak once', () => {
    const save: Ledger = {};
    expect(
      [
        [2, 4],
        [4, 3],
        [3, 5],
      ].map(([from, to]) => economy.peakRankXp(save, from, to)),
    ).toEqual([200, 0, 100]);
  });
});

describe('trainer levels', () => {
  // Level 5 takes 4700 XP, so its gate is 470 trophies, rounded to 450.
  it('follow trophies on the one road, and never fall', () => {
    expect([1, 2, 5, 12, 40, 500].map(economy.levelGateTrophies)).toEqual([
      0, 100, 450, 2250, 21650, 3146200,
    ]);
    expect([99, 100, 1000, 1e9].map(economy.trophyLevel)).toEqual([1, 2, 7, 500]);
    const save: Ledger = { lvl: 4, xp: 0, trophies: 0 };
    expect(economy.grant(save, { xp: 5000 })).toBe(0);
    expect(save).toEqual({ lvl: 4, xp: 0, trophies: 0 });
    expect(economy.shownReward({ xp: 5, coins: 1 })).toEqual({ coins: 1 });
  });

  // Level 3 must be noted as paid before the trophies raise the level to 7, or the gems for four
  // levels would be lost.
  it('count as paid up to the level at which the road was entered', () => {
    const save: Ledger = { lvl: 3, trophies: 1000 };
    expect([economy.migrateOneRoad(save), economy.migrateOneRoad(save)]).toEqual([true, false]);
    expect(save).toMatchObject({ lvl: 7, roadLvlPaid: 3 });
    expect(economy.roadLevelGems(save.roadLvlPaid, 1000)).toEqual({ gems: 40, lvl: 7 });
  });

  // The level costs 800 of the 1050 XP and adds 10 gems. `roadLvlPaid` rises too, so the road
  // won't pay for that level again.
  it('follow XP without it', () => {
    withFlags({ oneRoad: false });
    const save: Ledger = { roadLvlPaid: 1 };
    expect(economy.grant(save, { xp: 1050, gems: 1 })).toBe(1);
    expect(save).toEqual({ lvl: 2, xp: 250, gems: 11, roadLvlPaid: 2 });
  });
});

describe('daily caps and prices', () => {
  // An offset of -60 puts local time an hour ahead, so 23:00 UTC is midnight there.
  it('start again at local midnight', () => {
    const save: Ledger = {};
    const midnight = Date.UTC(2026, 0, 1, 23);
    expect(
      [midnight - 2, midnight - 1, midnight].map((now) => economy.bumpDaily(save, 'rankedLoss', now, -60)),
    ).toEqual([1, 2, 1]);
  });

  it('cut the rewards past the cap', () => {
    const reward = { coins: 103, gems: 3, xp: 9 };
    expect([10, 11].map((count) => economy.rankedLossReward(reward, count))).toEqual([reward, { xp: 9 }]);
    expect([5, 6].map((count) => economy.partyHeistReward(reward, count))).toEqual([
      reward,
      { coins: 25, gems: 0, xp: 9 },
    ]);
  });

  // `toString` exists on every plain object, so a bare lookup would find it instead of falling
  // back.
  it('fall back to common, and hand out fresh records', () => {
    expect(['voidwyrm', 'toString'].map(economy.creatureGemPrice)).toEqual([2500, 400]);
    economy.eggFullFallback('rare').coins = 0;
    expect(['rare', 'toString'].map(economy.eggFullFallback)).toEqual([
      { coins: 300, gems: 35 },
      { coins: 150 },
    ]);
  });
});
