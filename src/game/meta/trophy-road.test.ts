/*
 * Pins the rank ladder and the trophy road to exact numbers, so a change to the curve or the
 * rewards shows up here. The ladder tests call functions that depend on their arguments alone. The
 * road tests share one list of stops, built when the suite is set up, and pass in small saves with
 * just the fields that are needed. Paying gems and drawing an egg write to those saves, so the
 * order of the calls inside a test matters.
 */
import { describe, expect, it } from 'vitest';
import { SPECIES } from '../rules/creatures';
import { fmtRounded, RANKS, rankLabel, rankOf } from './rank-ladder';
import {
  claimableStops,
  levelGemsShown,
  payLevelGems,
  roadAt,
  roadEggSpecies,
  roadStops,
  trophyRoadReward,
} from './road-stops';

describe('the trophy ladder', () => {
  it('climbs through 101 rungs with blended colours', () => {
    expect(RANKS).toHaveLength(101);
    expect(RANKS.slice(-2).map(({ min }) => min)).toEqual([221_178, 229_568]);
    expect(RANKS[2]).toMatchObject({ name: 'Bronze II', colour: '#db9246' });
    expect(rankLabel('Crystal III')).toBe('Crystal\u00a0III');
  });

  // Progress is the share of the way from a rung's own minimum to the next. Bronze III runs from
  // 648 to 872, so 871 is 223 / 224 of the way. A missing or negative count is treated as 0, and
  // the top rung has no next minimum and a progress of 1.
  it.each([
    [undefined, 'Rookie', 0, 200],
    [-5, 'Rookie', 0, 200],
    [199, 'Rookie', 0.995, 200],
    [200, 'Bronze I', 0, 424],
    [871, 'Bronze III', 223 / 224, 872],
    [229_567, 'Grandmaster III', 8389 / 8390, 229_568],
    [900_000, 'Legend', 1, null],
  ])('puts %s trophies at %s', (trophies, name, progress, nextMin) => {
    expect(rankOf(trophies)).toMatchObject({ name, progress, nextMin });
  });

  // The unit is chosen before rounding, which is why 999_999 reads 1000k and not 1M. From ten
  // thousand on the decimal is dropped.
  it('shortens counts, rounding halves up', () => {
    const counts = [999, 1000, 1150, 9999, 10_500, 999_999, 1_000_000, 1_500_000];
    expect(counts.map(fmtRounded)).toEqual(['999', '1k', '1.2k', '10k', '11k', '1000k', '1M', '1.5M']);
  });
});

describe('the trophy road', () => {
  const stops = roadStops();

  // The 101 ranks and 7 creature stops make 108. Ranks are keyed by rung and creatures by 'cr' and
  // their trophies; '1' and 'cr200' both stand at 200.
  it('has 108 stops, the rank first where two meet', () => {
    expect(stops).toHaveLength(108);
    expect(stops.slice(0, 5).map(({ key }) => key)).toEqual(['0', 'cr100', '1', 'cr200', 'cr400']);
    expect(stops.flatMap(({ creatureSp }) => creatureSp ?? [])).toEqual([
      'aquaserpent',
      'voltfox',
      'nightraven',
      'leafmantis',
      'steamdrake',
      'cinderfox',
      'ashpanther',
    ]);
  });

  it.each([
    [2, { r: { gems: 36 } }],
    [3, { r: { coins: 46 } }],
    [5, { r: { dna: 7 } }],
    [6, { r: { gems: 2 } }],
    [99, { r: { dna: 174 } }],
    [31, { rarity: 'common' }],
    [34, { rarity: 'rare' }],
    [58, { rarity: 'epic' }],
    [79, { rarity: 'legend' }],
    [100, { kind: 'grand' }],
  ])('rung %i holds %j', (rung, reward) => {
    expect(trophyRoadReward(rung)).toMatchObject(reward);
  });

  it('knows where a player stands and what waits', () => {
    // From 100 to 200 it is 100 trophies, so 150 is half way. Of the two stops at 200 the rank is
    // named as next.
    expect(roadAt(150)).toMatchObject({ prevMin: 100, pct: 0.5, toGo: 50, next: { key: '1' } });
    expect(roadAt(300_000)).toMatchObject({ next: null, pct: 1, toGo: 0 });
    // Standing exactly at 200 reaches both stops there. Four are reached and two claimed, which
    // leaves two.
    const waiting = claimableStops({ trophies: 200, roadClaimed: { 0: true, cr200: true } });
    expect(waiting.map(({ key }) => key)).toEqual(['cr100', '1']);
  });

  it('pays the gems of each level once, whichever stop is claimed first', () => {
    const [first, second] = stops.filter(({ key }) => key === '1' || key === '2');
    const save = { gems: 0, roadLvlPaid: undefined };
    // Must come before the paying, which changes `save`. What is shown for the second stop is its
    // own 10, yet claiming it first pays 30, as the unpaid 20 of the first come along.
    expect([first, second].map((stop) => levelGemsShown(save, stop))).toEqual([20, 10]);
    expect([second, first].map((stop) => payLevelGems(save, stop))).toEqual([30, 0]);
    expect(save).toEqual({ gems: 30, roadLvlPaid: 4 });
    expect(levelGemsShown(save, first)).toBe(0);
  });

  it('keeps the species of an egg until it no longer has the rarity', () => {
    const save = { roadEggSp: { 4: 'blazelion' as const } };
    // The stored blazelion is not common, so a new species is drawn and stored. The call below
    // passes a different chance and still gets that species, so it was read from the save.
    const drawn = roadEggSpecies(save, '4', 'common', () => 0);
    expect(Object.entries(SPECIES).find(([sp]) => sp === drawn)?.[1].rarity).toBe('common');
    expect(roadEggSpecies(save, '4', 'common', () => 0.99)).toBe(drawn);
  });
});
