/*
 * Checks what a player's save gains from regions, chests, taming, arenas and the wheel, and which
 * event a day belongs to. Tests that need a save take a new player's from the fixtures at one
 * fixed moment, and where luck is involved `draws` supplies the numbers. The functions under test
 * write to the save they are given, so gains are measured against values noted before or against
 * another new save.
 */
import { describe, expect, it } from 'vitest';
import { SPECIES } from '../../rules/creatures';
import { addEgg } from '../collection/eggs';
import { statOf } from '../progression/stats';
import { FIXTURES } from '../testing/fixtures';
import { openChest } from './chests';
import { daysToNextPick, todaysEvent } from './events';
import { tame, wildSkill } from './taming';
import { rechargeMinutes, winArena } from './timed-arenas';
import { readyRegions, regionCooldownText, visitRegion } from './visits';
import { claimSpin, earnSpin, pickWheelSlice, WHEEL_TOTAL } from './wheel';

const NOW = Date.parse('2026-11-10T12:00:00Z');
const MINUTE = 60_000;
const fresh = () => FIXTURES.new(NOW);
/**
 * Hands out the values in order and then 0 for each further draw, so a test lists just the draws
 * it cares about.
 */
const draws =
  (...values: number[]) =>
  () =>
    values.shift() ?? 0;

describe('a region', () => {
  it('opens by level, and rests a day after a visit', () => {
    const save = fresh();
    expect(visitRegion(save, 'thunder', NOW)).toEqual({ ok: false, reason: 'locked' });
    expect(visitRegion(save, 'verdant', NOW).ok).toBe(true);
    expect(visitRegion(save, 'verdant', NOW + 1)).toEqual({ ok: false, reason: 'cooling' });
    expect(readyRegions(save, NOW)).toEqual(['emberwild', 'tidereef']);
    // One visit is on record after three tries: neither the locked region nor the second try left
    // a trace.
    expect(save.regions).toEqual({ verdant: { explored: 1, lastVisit: NOW } });
  });

  // Started minutes count in full, so half a minute reads 1m and 59.5 reads 1h 0m. The last row
  // looks at the clock an hour before the visit, where more than the whole day of rest is left.
  it.each([
    [0, ''],
    [0.5, '1m'],
    [59.5, '1h 0m'],
    [90, '1h 30m'],
    [1500, '25h 0m'],
  ])('with %d minutes of rest left reads "%s"', (minutes, text) => {
    const save = fresh();
    visitRegion(save, 'verdant', NOW);
    expect(regionCooldownText(save, 'verdant', NOW + (1440 - minutes) * MINUTE)).toBe(text);
  });
});

it.each([
  [0, 0, 'coins', 60],
  [0.49, 0.999, 'coins', 179],
  [0.5, 0.999, 'dna', 19],
  [0.74, 0.999, 'coins', 79],
  [0.92, 0.5, 'gems', 24],
] as const)('a chest drawn with %d and %d pays %s: %d', (kind, size, holds, amount) => {
  const save = fresh();
  const before = save[holds];
  openChest(save, draws(kind, size), true);
  expect([save[holds] - before, statOf(save, 'explores')]).toEqual([amount, 1]);
  openChest(save, draws(), false);
  expect(statOf(save, 'explores')).toBe(1);
});

it('a tamed creature joins at the stage of its level, and a prismatic one is recorded', () => {
  const save = fresh();
  const { creature } = tame(save, { sp: 'krakling', lvl: 9, prism: 1 }, NOW);
  expect(save.creatures.filter(({ uid }) => uid === creature.uid)).toMatchObject([
    { sp: 'krakling', lvl: 9, stage: 2, xp: 0, prism: 1 },
  ]);
  expect(save.prismDex.krakling).toBe(NOW);
  expect([wildSkill(999, 0.5), wildSkill(1000, 0.05), wildSkill(30_000, 1)]).toEqual([0.2, 0.82, 0.97]);
});

it('a won arena pays once and recharges for three hours, by itself', () => {
  const save = fresh();
  const { coins, gems } = save;
  // The calls run from left to right at the same moment, so the second meets the recharge that the
  // first began.
  expect([winArena(save, 'speedtrial', NOW).ok, winArena(save, 'speedtrial', NOW).ok]).toEqual([true, false]);
  expect([save.coins - coins, save.gems - gems, save.event_speedtrial_at]).toEqual([200, 40, NOW]);
  // The recharge is 180 minutes and a started minute counts in full: after 179.5 there is still 1
  // left.
  expect(
    [60, 179.5, 180].map((passed) => rechargeMinutes(save, 'speedtrial', NOW + passed * MINUTE)),
  ).toEqual([120, 1, 0]);
  expect(rechargeMinutes(save, 'crystalcave', NOW)).toBe(0);
});

// Day 0 is 1 January 2026. Day 228 is 17 August, before the turns begin, so it has the fixed
// event. From day 230 each event has two days in the order of the hall: the fifth gets 238 and
// 239, and 239 has one day left.
it.each([
  [228, 'mutationshow', 2],
  [230, 'crystalcave', 2],
  [231, 'crystalcave', 1],
  [232, 'coinrush', 2],
  [239, 'speedtrial', 1],
] as const)('day %d belongs to %s for %d more', (day, event, days) => {
  const noon = new Date(2026, 0, 1 + day, 12).getTime();
  expect([todaysEvent(noon), daysToNextPick(noon)]).toEqual([event, days]);
});

describe('the wheel', () => {
  // Points on the wheel are written as summed weights and divided by the total, because a draw
  // lies between 0 and 1.
  const [COMMON_EGG, RARE_EGG, EPIC] = [93, 95.5, 107.0005].map((weight) => weight / WHEEL_TOTAL);
  function spun(draw: number, save = fresh()) {
    earnSpin(save);
    return { save, prize: claimSpin(save, NOW, draws(draw)) };
  }

  it('draws by weight', () => {
    // Draws just before and after a border: the first slice ends near 12, and the twelfth begins
    // near 107.
    expect(
      [0, 11.9, 12.1, 106.9, 107.0005].map((weight) => pickWheelSlice(draws(weight / WHEEL_TOTAL))),
    ).toEqual([0, 0, 1, 10, 11]);
  });

  it('pays a spin once', () => {
    const { save } = spun(0);
    expect(claimSpin(save, NOW, draws(0))).toEqual({ ok: false, reason: 'noSpin' });
    expect(save.dna - fresh().dna).toBe(100);
  });

  it('lays an egg that is hatching already, or pays its worth while the nests are full', () => {
    expect(spun(COMMON_EGG).save.eggs).toMatchObject([
      { rarity: 'common', hatchStartMs: NOW, hatchMs: 15 * MINUTE },
    ]);
    const full = fresh();
    // The loop has no body: `addEgg` itself fills the nests until it reports that none is free.
    while (addEgg(full, 'voltfox', NOW));
    expect(spun(RARE_EGG, full).prize).toEqual({ ok: true, idx: 9, reward: { coins: 300, gems: 35 } });
    expect(full.gems - fresh().gems).toBe(35);
  });

  it('gives an epic creature at level 1', () => {
    // Cutting off as many creatures as a new player owns leaves the ones that the spin added.
    const added = spun(EPIC).save.creatures.slice(fresh().creatures.length);
    expect(added.map(({ sp, lvl }) => [SPECIES[sp].rarity, lvl])).toEqual([['epic', 1]]);
  });
});
