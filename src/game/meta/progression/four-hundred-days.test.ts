// A regular player from June to July: gaps, two changes of summer time, a wrong clock, and both turns of the season.
import { afterAll, expect, it, vi } from 'vitest';
import { randomStream } from '../../core/rng';
import { DAY_MS } from '../../core/time-units';
import { createTrustedClock } from '../../core/trusted-clock';
import { applyMatchResult } from '../../rules/economy';
import { dayAt } from '../day-index';
import { newSaveRecord } from '../new-save';
import { roadStops } from '../road-stops';
import { filled } from '../save/fields';
import { CURRENCIES, type Reward, SAVE_FIELDS, type SaveRecord } from '../save-record';
import { PASS_TRACKS, passSeasonId, SEASON_STOPS } from './claimable';
import { settleDailyChest, startDailyChestClaim } from './daily-gift';
import { applyDailyChoice, applyDailyClaim, type DailyClaimResult } from './daily-login';
import { claimMissions, MISSION_KINDS, refreshMissions } from './missions';
import { claimPassStop, syncPassSeason } from './pass';
import { sumRewards, walletOf } from './rewards';
import { claimRoadStop } from './road';
import { countMatch } from './stats';

// Set before any date is made, since the days are built and read in local time.
vi.stubEnv('TZ', 'Europe/Berlin');
afterAll(() => vi.unstubAllEnvs());

const DAYS = 400;
/** Two freezes, then the emergency save; a gap before that has recharged; a gap after. */
const AWAY = [10, 20, 30, 60, 150];
/** On this day the device stands three days ahead, and is put right the day after. */
const WRONG_CLOCK_DAY = 170;

function playFourHundredDays() {
  const chance = randomStream(400);
  // The clock reads this variable at each call, so setting it moves the time for the whole game.
  let deviceTime = 0;
  const clock = createTrustedClock({ clock: () => deviceTime });
  let save = newSaveRecord('Tess', 'phone');
  // The streak is copied at the claim, because the save's own goes on changing.
  const logins = new Map<number, DailyClaimResult & { streak: number }>();
  const receipts: string[] = [];

  /** Tries every claim of the game, and says under which name each paid what. */
  function claimAll(day: number): [string, Reward][] {
    const now = clock.now();
    // Comes before the pass claims below, because an ended season has to be closed before stops of
    // the new one can be open.
    const paid: [string, Reward | null | undefined][] = [['wrap-up', syncPassSeason(save, now)]];
    const login = applyDailyClaim(save, clock, chance);
    if (login) logins.set(day, { ...login, streak: save.daily.streak });
    paid.push([`login ${dayAt(now)}`, login?.paid.reward]);
    paid.push([`milestone ${login?.milestone?.days}`, login?.milestone?.paid.reward]);
    paid.push([`choice ${dayAt(now)}`, applyDailyChoice(save, day % 2, now, chance)?.paid.reward]);
    startDailyChestClaim(save, day % 3 ? 'chest' : 'pumpkin', clock, chance);
    paid.push([`gift ${dayAt(now)}`, settleDailyChest(save)?.grantedReward]);
    for (const kind of MISSION_KINDS) {
      // Read before the claim, as the mission was dealt. The same mission may come again on
      // another day, so its receipt needs more than the id to be unique; an achievement pays once
      // ever and needs no more.
      const dealt = new Map(save.activeMissions?.map(({ id, givenAt, base }) => [id, `${givenAt} ${base}`]));
      for (const { id, reward } of claimMissions(save, kind, now, chance)) {
        paid.push([`${id} ${{ daily: dealt.get(id), weekly: save.weeklyResetAt, ach: '' }[kind]}`, reward]);
      }
    }
    // Reaches 300 trophies past the player's own, so that stops still ahead are tried as well.
    for (const { key } of roadStops().filter(({ min }) => min <= save.trophies + 300)) {
      paid.push([`road ${key}`, claimRoadStop(save, key, now, chance)?.reward]);
    }
    for (const track of PASS_TRACKS) {
      for (let stop = 1; stop <= SEASON_STOPS; stop += track === 'free' ? 1 : 2) {
        paid.push([
          `pass ${passSeasonId(now)} ${track} ${stop}`,
          claimPassStop(save, track, stop, now)?.reward,
        ]);
      }
    }
    // Refused claims drop out here. An empty reward stays, so the login on a day of choice still
    // leaves its receipt.
    return paid.flatMap(([name, reward]) => (reward ? [[name, reward]] : []));
  }

  function fight(): void {
    const [place, kills] = [1 + Math.floor(chance() * 7), Math.floor(chance() * 4)];
    const [creature] = save.creatures;
    const match = { place, kills, totalPlayers: 10, totalPlaces: 10, rng: chance, now: clock.now() };
    const { tro } = applyMatchResult(save, creature, match);
    countMatch(save, { won: place === 1, onPodium: place <= 3, kills, tro, creature });
  }

  function visit(day: number): void {
    refreshMissions(save, clock.now(), chance);
    for (let match = 0; match < 3; match++) fight();
    // Taken after the matches, so that their income stays out of the sum. From here each currency
    // must grow by exactly what the receipts say.
    const before = walletOf(save);
    const paid = claimAll(day);
    receipts.push(...paid.map(([name]) => name));
    const total = sumRewards(paid.map(([, reward]) => reward));
    for (const currency of CURRENCIES) expect(save[currency] - before[currency]).toBe(total[currency] ?? 0);
    // On each visited day that 20 divides, the first egg goes at both visits, which makes room for
    // later ones.
    save.eggs = save.eggs.slice(day % 20 ? 0 : 1);
    save = reloaded(save);
  }

  for (let day = 0; day < DAYS; day++) {
    for (const hour of AWAY.includes(day) ? [] : [8, 21]) {
      // Built from calendar fields, so it stays 8 and 21 o'clock when summer time changes; adding
      // whole days in milliseconds would drift by an hour. The second visit tries every claim
      // again on the same day.
      deviceTime = new Date(2026, 5, 10 + day, hour).getTime() + (day === WRONG_CLOCK_DAY ? 3 * DAY_MS : 0);
      visit(day);
    }
  }
  return { save, logins, receipts };
}

/** Storage turns NaN into null and the checks repair that, so a record that differs afterwards was unsound. */
function reloaded(save: SaveRecord): SaveRecord {
  const loaded = filled(SAVE_FIELDS, JSON.parse(JSON.stringify(save)));
  expect(loaded).toEqual(save);
  return loaded;
}

it('pays a regular player everything once, and keeps the streak by its rules', () => {
  const { save, logins, receipts } = playFourHundredDays();
  // Proves that the time zone took effect: without summer time the run would miss what it is meant
  // to cross.
  expect(new Date(2026, 6).getTimezoneOffset()).not.toBe(new Date(2026, 11).getTimezoneOffset());
  // Keeps each name that has occurred before, so an empty list means that nothing was paid twice.
  expect(receipts.filter((name, index) => receipts.indexOf(name) !== index)).toEqual([]);
  expect(receipts).toEqual(
    expect.arrayContaining(['wrap-up', 'pass 1 free 1', 'pass 2 free 80', 'road cr2000']),
  );

  const gaps = [...logins].filter(([, { gapInfo }]) => gapInfo.missed > 0);
  // Day 9 ends at streak 10, and the freeze for day 10 lets day 11 make it 11. Day 60 finds
  // neither freeze nor emergency save, so day 61 starts at 1. The wrong clock skips three days at
  // once, which breaks the streak again.
  expect(
    gaps.map(([day, { streak, gapInfo }]) => [day, streak, gapInfo.usedFreezes, gapInfo.usedEmergency]),
  ).toEqual([
    [11, 11, 1, false],
    [21, 20, 1, false],
    [31, 29, 0, true],
    [61, 1, 0, false],
    [151, 90, 0, true],
    [WRONG_CLOCK_DAY, 1, 0, false],
  ]);
  // The claim was booked three days ahead, on day 173, so the next one comes on day 174.
  const waited = [1, 2, 3].map((later) => WRONG_CLOCK_DAY + later);
  const unclaimed = Array.from({ length: DAYS }, (_, day) => day).filter((day) => !logins.has(day));
  expect(unclaimed).toEqual([...AWAY, ...waited]);
  // Day 174 makes the streak 2, and 225 days later day 399 makes it 227. The one freeze is from
  // the milestone of 200; the 50 reached anew after each break pays nothing.
  expect(save.daily).toMatchObject({ streak: 227, freezes: 1, milestonesClaimed: [50, 100, 200] });
  expect(save.daily.titlesUnlocked).toHaveLength(5);
  expect(save.badges).toEqual(['season1', 'season2']);
});
