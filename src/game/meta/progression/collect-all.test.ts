/*
 * Checks that claiming everything at once pays as many rewards as the count announced, and spares
 * what needs a choice or is out of reach. The clock stands still and every draw is 0.5, so count
 * and claim judge the same state. Each test prepares its own save, which the claim changes in
 * place.
 */
import { expect, it } from 'vitest';
import { dayAt } from '../day-index';
import { claimableStops } from '../road-stops';
import { FIXTURE_TIME, FIXTURES } from '../testing/fixtures';
import { canClaimDaily } from './claimable';
import { collectAll, collectableCount } from './collect-all';

const NOW = Date.parse(FIXTURE_TIME);
const CLOCK = { now: () => NOW, rolledBack: () => false };
const ALL = { daily: true, missions: true, road: true };

it('leaves the grand prize and a day of choice to the player, and pays the rest once', () => {
  const save = Object.assign(FIXTURES.week(NOW), { trophies: 300_000 });
  // The next day of the cycle is 29 % 30 + 1 = 30, the choice.
  Object.assign(save.daily, { last: dayAt(NOW) - 1, cycleDay: 29 });
  const count = collectableCount(save, CLOCK, ALL);
  expect(collectAll(save, CLOCK, () => 0.5, ALL)?.payouts).toHaveLength(count);
  expect([claimableStops(save).map(({ key }) => key), canClaimDaily(save, CLOCK)]).toEqual([['100'], true]);
  expect(collectAll(save, CLOCK, () => 0.5, ALL)).toBeNull();
});

it('takes nothing from a source that is out of reach', () => {
  const save = FIXTURES.week(NOW);
  save.daily.last -= 1;
  const before = JSON.stringify(save);
  expect(collectAll(save, CLOCK, () => 0.5, { daily: false, missions: false, road: false })).toBeNull();
  expect(JSON.stringify(save)).toBe(before);
});

it('leaves nothing behind when the claim of the day completes a mission', () => {
  const save = FIXTURES.week(NOW);
  save.daily.last = dayAt(NOW) - 1;
  // The base equals the claims so far, so only the claim made inside the same call can count
  // towards it.
  save.activeMissions = [{ id: 'daily', givenAt: NOW, base: save.lifeStats?.dailyClaimed ?? 0 }];
  collectAll(save, CLOCK, () => 0.5, ALL);
  expect(collectableCount(save, CLOCK, ALL)).toBe(0);
});
