/*
 * Plays the winter through on fixture saves: which gifts wait on a given day, what opening them
 * changes, and what Santa's matches and presents pay. Opening changes the save in place, so the
 * tests build fresh saves and read old amounts before they act. The random tests draw from one
 * seeded stream, so their order and number of draws affect the later ones.
 */
import { expect, it } from 'vitest';
import { randomStream } from '../../core/rng';
import { SPECIES } from '../../rules/creatures';
import { FIXTURES } from '../testing/fixtures';
import { DOORS, giftsReady } from './advent';
import { doorContents, openDoor, openThanks } from './gift-claims';
import { rewardFor, rollPresent, santaMatchOptions } from './santa';
import { santaIsOpen, seasonTwoDates, seasonTwoDaysLeft } from './season-two';

/**
 * A date and time without a zone is read as local time, which is what the calendar and Santa's
 * opening go by.
 */
const at = (localTime: string) => new Date(localTime).getTime();
const chance = randomStream(7);

// November 27 has just the Thanksgiving gift. From December 1 a door is added each day, and
// unopened ones still wait. In February Santa stays open with the season, though no gift is left.
it.each([
  ['2026-06-01T12:00', false, 0],
  ['2026-10-15T12:00', false, 0],
  ['2026-11-27T12:00', false, 1],
  ['2026-11-30T23:59', false, 0],
  ['2026-12-01T00:00', true, 1],
  ['2026-12-15T12:00', true, 15],
  ['2026-12-26T12:00', true, 26],
  ['2027-02-10T12:00', true, 0],
  ['2027-06-01T12:00', false, 0],
])('on %s Santa is open: %s, and %i gifts wait', (day, isOpen, gifts) => {
  const [now, save] = [at(day), FIXTURES.week(at(day))];
  expect([santaIsOpen(now), giftsReady(save, now), seasonTwoDaysLeft(now) >= 0]).toEqual([
    isOpen,
    gifts,
    true,
  ]);
  // Tries the gift and every door, whether due or not. As many must pay as were counted, and none
  // may be left.
  const opened = [openThanks(save, now), ...DOORS.map((door) => openDoor(save, door, now, chance))];
  expect([opened.filter(Boolean).length, giftsReady(save, now)]).toEqual([gifts, 0]);
});

it('closes with the season', () => {
  expect([-1, 0].map((ms) => santaIsOpen(seasonTwoDates().end + ms))).toEqual([true, false]);
});

it('a door pays in the step that opens it, once, and no other number pays', () => {
  const now = at('2026-12-15T12:00');
  const save = FIXTURES.week(now);
  const { gems, coins } = save;
  const { creature } = openDoor(save, 15, now, chance) ?? {};
  expect(save).toMatchObject({ gems: gems + 600, coins: coins + 10_000, s2: { advent: [15] } });
  expect([save.creatures.at(-1), creature && SPECIES[creature.sp].rarity, creature?.lvl]).toEqual([
    creature,
    'epic',
    5,
  ]);
  const paid = JSON.stringify(save);
  // 15 is already open, 16 is not due until tomorrow, and the rest are no doors at all. The equal
  // text afterwards shows that a refusal writes nothing.
  for (const door of [15, 16, 0, -1, 1.5, 32, Number.NaN])
    expect(openDoor(save, door, now, chance)).toBeNull();
  expect(JSON.stringify(save)).toBe(paid);
});

it('the Christmas door spins for a prismatic on its day, and holds an egg after it', () => {
  const [punctual, late] = [FIXTURES.week(0), FIXTURES.week(0)];
  const { wheel } = openDoor(punctual, 25, at('2026-12-25T23:00'), chance) ?? {};
  expect(punctual.creatures.at(-1)).toMatchObject({ sp: wheel?.slots[wheel.win], prism: 1 });
  expect(openDoor(late, 25, at('2026-12-26T01:00'), chance)).toMatchObject({ egg: { rarity: 'epic' } });
  // `doorContents` must tell the two apart from the save alone. The lantern frame comes with both
  // prizes.
  expect([punctual, late].map((save) => [doorContents(save, 25).wheel, save.cosmetics?.frames])).toEqual([
    ['prismatic', ['lantern']],
    [undefined, ['lantern']],
  ]);
});

it('pays each side of a Zuzud Oduvavur, in a ring that suits the big map', () => {
  expect([rewardFor('santa', false), rewardFor('elves', false), rewardFor('draw', true)]).toEqual([
    { tro: -10, presents: 0, coal: true, won: false },
    { tro: 10, presents: 1, coal: false, won: true },
    { tro: 0, presents: 0, coal: false, won: false },
  ]);
  // Both numbers fit a map scale of 1.3: the target grows in full, 220 × 1.3 = 286, the duration
  // by half of the excess, 100 × 1.15 = 115.
  expect(santaMatchOptions(3).ring).toEqual({ target: 286, shrinkStart: 6, shrinkDur: 115 });
});

it('rolls presents at their odds', () => {
  expect(rollPresent(() => 0)).toMatchObject({ rounds: { length: 1 }, reward: { coins: 250 } });
  // The last base reward, 320 coins, times 6 for legendary is 1920; the bonus adds 1500 coins and
  // 40 gems.
  expect(rollPresent(() => 0.995)).toMatchObject({
    finalTier: 'legendary',
    reward: { coins: 3420, gems: 40 },
  });
  const tiers = Array.from({ length: 20_000 }, () => rollPresent(chance).finalTier);
  // The share of common is 0.74 cubed, about 0.405: all three draws have to stay common.
  for (const [tier, share] of Object.entries({ common: 0.405, rare: 0.261, epic: 0.232, legendary: 0.102 })) {
    expect(Math.abs(tiers.filter((rolled) => rolled === tier).length / tiers.length - share)).toBeLessThan(
      0.012,
    );
  }
});
