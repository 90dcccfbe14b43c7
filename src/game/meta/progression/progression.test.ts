/*
 * Checks the rules of progression by changing plain save records and reading back what was paid,
 * stored or refused. A test builds its own save, passes the time in as a number or a fixed clock,
 * and calls the same functions in the order in which a player would trigger them. Currencies start
 * at zero unless a test sets them, so a wallet shows exactly what was paid. The random stream is
 * shared by the whole file, so adding or moving a draw changes what later tests get from it.
 */
import { describe, expect, it } from 'vitest';
import { mapValues } from '../../core/records';
import { randomStream } from '../../core/rng';
import { DAY_MS } from '../../core/time-units';
import { createTrustedClock } from '../../core/trusted-clock';
import { SPECIES } from '../../rules/creatures';
import { withFlags } from '../../rules/testing/flags';
import { addCreature, addEgg } from '../collection/eggs';
import { dayAt } from '../day-index';
import { newSaveRecord } from '../new-save';
import { STAGE } from '../onboarding/record';
import { enterSanctuary } from '../sanctuary/entering';
import { filled } from '../save/fields';
import { SAVE_FIELDS, type SaveRecord } from '../save-record';
import { buildWholeSanctuary } from '../testing/sanctuary';
import type { RegionId } from '../world/regions';
import { auraSections, auraState, buySkin, SKINS } from './auras';
import { rollDailyChestPlan, settleDailyChest, startDailyChestClaim } from './daily-gift';
import {
  applyDailyChoice,
  applyDailyClaim,
  dailyCycleDayPreview,
  displayedDailyTitle,
  wearDailyTitle,
} from './daily-login';
import { shownStreak } from './login-streak';
import {
  claimMission,
  claimMissions,
  missionsOf,
  msUntilRefresh,
  readyMissions,
  refreshMissions,
} from './missions';
import { claimPassStop, syncPassSeason } from './pass';
import { walletOf } from './rewards';
import { claimRoadStop, drawRoadEggs } from './road';
import { buyCreature, SHOP_POOL, shopCreatureOffers } from './shop';
import { rotateShop } from './shop-rotation';
import { bumpStat, countMatch } from './stats';
import { markTierSeen, noteUnseenTiers, pendingTierRise } from './tier-rise';
import { applyTrade, dailyOffers, findOffer } from './trade';

/**
 * Day 200 after the first of January, in July and so well away from WINTER, which lies in season
 * two of the pass.
 */
const NOW = noonOf(200);
const WINTER = Date.parse('2026-12-05T12:00:00Z');
const chance = randomStream(7);

/**
 * Midday in local time. Whole days are added in milliseconds, so a clock change can shift the hour
 * by one but not the date.
 */
function noonOf(day: number): number {
  return new Date(2026, 0, 1, 12).getTime() + day * DAY_MS;
}

/**
 * `changes` replace whole top-level fields. To alter only part of `daily`, use `streaker`, which
 * merges into it.
 */
function player(changes: Partial<SaveRecord> = {}): SaveRecord {
  return { ...newSaveRecord('Tess', 'phone'), coins: 0, gems: 0, dna: 0, ...changes };
}

/**
 * The last claim was yesterday unless `daily` says otherwise, so today's claim is due and no day
 * was missed.
 */
function streaker(daily: Partial<SaveRecord['daily']>): SaveRecord {
  const save = player();
  Object.assign(save.daily, { last: dayAt(NOW) - 1, ...daily });
  return save;
}

const clockAt = (now: number) => createTrustedClock({ clock: () => now });
/**
 * A scripted chance: each call takes the next number, and 0 follows once they are used up.
 */
const draws =
  (...numbers: number[]) =>
  () =>
    numbers.shift() ?? 0;

describe('the daily login', () => {
  // Two freezes and the emergency save cover three missed days, so 3 keeps the streak and 4 breaks
  // it, with everything spent all the same. The save is ready again at exactly 90 days: 89 is too
  // early, and a single missed day then resets the streak to 1.
  it.each([
    { missed: 1, freezes: 2, savedAgo: 999, streak: 11, left: 1, usedEmergency: false },
    { missed: 3, freezes: 2, savedAgo: 90, streak: 11, left: 0, usedEmergency: true },
    { missed: 4, freezes: 2, savedAgo: 90, streak: 1, left: 0, usedEmergency: true },
    { missed: 1, freezes: 0, savedAgo: 89, streak: 1, left: 0, usedEmergency: false },
  ])('covers a gap as far as it can, and previews the day it pays: %j', (gap) => {
    const today = dayAt(NOW);
    // `last` turns the sum in `gapAt` around: today - last - 1 gives back `missed`.
    const save = streaker({
      last: today - gap.missed - 1,
      streak: 10,
      cycleDay: 10,
      freezes: gap.freezes,
      emergencySaveLast: today - gap.savedAgo,
    });
    expect(dailyCycleDayPreview(save, clockAt(NOW))).toBe(gap.streak);
    // Read before the claim, while the waiting claim still adds one: 10 + 1 = 11, or 0 + 1 = 1
    // after a break. After the claim the stored streak alone must give the same number.
    const promised = shownStreak(save, clockAt(NOW));
    expect(applyDailyClaim(save, clockAt(NOW), chance)?.gapInfo.usedEmergency).toBe(gap.usedEmergency);
    expect(save.daily).toMatchObject({ streak: gap.streak, cycleDay: gap.streak, freezes: gap.left });
    expect([promised, shownStreak(save, clockAt(NOW))]).toEqual([gap.streak, gap.streak]);
  });

  it('takes a title off for good, and lets an unchosen one rise with the streak', () => {
    const save = streaker({ streak: 7, titlesUnlocked: ['committed_explorer', 'reliable_trainer'] });
    // Chosen at a streak of 7, this title gives way to the higher one at 30. Chosen again at 30,
    // further down, it stays.
    wearDailyTitle(save, 'committed_explorer', NOW);
    save.daily.streak = 30;
    expect(displayedDailyTitle(save, NOW)?.id).toBe('reliable_trainer');
    // A year without a claim is more than any freeze covers, so the streak is lost and its title
    // with it.
    expect(displayedDailyTitle(save, NOW + 365 * DAY_MS)?.id).toBeUndefined();
    wearDailyTitle(save, null, NOW);
    // JSON drops properties that are undefined, so taking a title off has to be stored in a form
    // that survives saving and loading.
    expect(displayedDailyTitle(filled(SAVE_FIELDS, JSON.parse(JSON.stringify(save))), NOW)).toBeUndefined();
    wearDailyTitle(save, 'committed_explorer', NOW);
    expect(displayedDailyTitle(save, NOW)?.id).toBe('committed_explorer');
  });

  it('says what it paid for an egg without a nest', () => {
    const save = streaker({ streak: 20, cycleDay: 20 });
    // The loop needs no body: it lays eggs until `addEgg` refuses one, which means that the nests
    // are full.
    while (addEgg(save, 'voltfox', NOW));
    expect(applyDailyClaim(save, clockAt(NOW), chance)?.paid).toEqual({
      reward: { coins: 300, gems: 50 },
      nestsWereFull: true,
    });
    // Starting from nothing, the wallet must equal the reward that was reported, so nothing is
    // paid in silence.
    expect(walletOf(save)).toEqual({ coins: 300, gems: 50, dna: 0 });
  });

  it('pays the choice of day 30 once', () => {
    const save = streaker({ streak: 29, cycleDay: 29 });
    expect(applyDailyClaim(save, clockAt(NOW), chance)?.title?.id).toBe('reliable_trainer');
    // The four picks run in order on one save. An index that does not exist is refused without
    // using up the choice, the first valid one is paid, and after it neither the same nor another
    // pick counts.
    const picks = [2, 1, 1, 0].map((index) => applyDailyChoice(save, index, NOW, chance) !== null);
    expect([picks, save.gems, save.eggs]).toEqual([[false, true, false, false], 240, []]);
  });

  // The milestone's freeze is added only where there is room: with two in hand it is not. The
  // wallet is the same in both rows, so nothing is paid in its place.
  it.each([
    [0, 1],
    [2, 0],
  ])('with %i freezes, the 200th day adds %i', (freezes, gained) => {
    const save = streaker({ streak: 199, cycleDay: 19, freezes });
    expect(applyDailyClaim(save, clockAt(NOW), chance)?.milestone?.freezesGained).toBe(gained);
    expect(walletOf(save)).toEqual({ coins: 3300, gems: 535, dna: 20 });
  });
});

describe('the daily gift', () => {
  it.each([
    ['legendary', [0, 0, 0.999, 0.7], { coins: 70000, gems: 432 }],
    ['epic', [0.96, 0, 0, 0, 0, 0, 0.2], { coins: 13900, gems: 94 }],
    ['rare', [0, 0, 0.9, 0, 0, 0, 0], { coins: 3600 }],
  ])('of tier %s survives a restart and pays once', (chestTier, numbers, grantedReward) => {
    const opened = player();
    const pending = startDailyChestClaim(opened, 'chest', clockAt(NOW), draws(...numbers));
    expect(pending).toMatchObject({ chestTier, grantedReward });
    // A trip through JSON does what a restart does: only what is stored in the save comes back,
    // and the gift must still be pending there.
    const save = filled(SAVE_FIELDS, JSON.parse(JSON.stringify(opened)));
    expect(startDailyChestClaim(save, 'chest', clockAt(NOW), chance)).toBeNull();
    // The array is evaluated from left to right, so the coins are read before the first settling.
    // They are still 0, because opening a gift stores it and settling pays it.
    expect([save.coins, settleDailyChest(save), settleDailyChest(save)]).toEqual([0, pending, null]);
    expect(save).toMatchObject(grantedReward);
  });

  it("pays yesterday's gift before it stores today's", () => {
    const save = player();
    startDailyChestClaim(save, 'pumpkin', clockAt(NOW), () => 0);
    startDailyChestClaim(save, 'chest', clockAt(NOW + DAY_MS), chance);
    // These are the sums of the first gift alone. The second has been opened but not settled, so
    // it is not in the wallet yet.
    expect(save).toMatchObject({ coins: 3000, gems: 12 });
  });

  it('climbs as often as promised', () => {
    const tiers = Array.from({ length: 40_000 }, () => rollDailyChestPlan(chance).finalTier);
    for (const [tier, share] of Object.entries({
      common: 0.512,
      rare: 0.22,
      epic: 0.215,
      legendary: 0.053,
    })) {
      // With 40,000 rolls the share of the commonest tier has a standard error of about 0.0025, so
      // 0.008 allows roughly three of them. A smaller sample would need a wider margin.
      expect(Math.abs(tiers.filter((one) => one === tier).length / tiers.length - share)).toBeLessThan(0.008);
    }
  });
});

describe('missions', () => {
  // With a base of 0, progress is the whole lifetime counter, not just what was added since the
  // slot was dealt.
  const slot = (id: string, givenAt = NOW) => ({ id, givenAt, base: 0 });
  const idsOf = (save: SaveRecord, now: number) => missionsOf(save, 'daily', now).map(({ id }) => id);

  it('expire after a day unless they are finished, and are not dealt again at once', () => {
    // One win finishes `win1` but brings `play2` only to 1 of 2. The second `win1` must go as a
    // duplicate, and `gone` as an id that the pool does not have.
    const save = player({ activeMissions: [slot('play2'), slot('win1'), slot('win1'), slot('gone')] });
    countMatch(save, { won: true, kills: 0, tro: -3 });
    expect(msUntilRefresh(save, 'daily', NOW + 1000)).toBe(DAY_MS - 1000);
    // Exactly one day is already too old. `gone` is dropped without being reported, since only
    // missions that still exist can expire.
    expect(refreshMissions(save, NOW + DAY_MS, () => 0)).toEqual(['play2']);
    expect(new Set(idsOf(save, NOW)).size).toBe(12);
    expect(idsOf(save, NOW)).not.toContain('play2');
    expect(readyMissions(save, 'daily', NOW).map(({ id }) => id)).toEqual(['win1']);
  });

  it('lead nowhere that is still closed, and drop a slot that does', () => {
    const save = player({ activeMissions: [slot('sancAsg3')] });
    enterSanctuary(save, NOW, chance);
    const seen: Record<string, boolean> = {};
    // The save keeps this very `seen` object, so setting `seen.sanctuary` further down opens the
    // tab without touching the save again.
    save.ftue2 = { v: 1, stage: STAGE.done, seen, egg: false };
    const leadThere = () => missionsOf(save, 'weekly', NOW).some(({ stat }) => stat.startsWith('sanc'));
    refreshMissions(save, NOW, chance);
    expect([idsOf(save, NOW).filter((id) => id.startsWith('sanc')), leadThere()]).toEqual([[], false]);
    seen.sanctuary = true;
    // No refresh is needed in between: whether a weekly mission has a place is worked out at each
    // reading.
    expect(leadThere()).toBe(true);
  });

  it('stop at twelve claims a day', () => {
    const save = player();
    refreshMissions(save, NOW, chance);
    // 99 is above the highest daily goal, which is 50, so one call finishes every slot, whatever
    // was dealt.
    const finishAll = () => {
      for (const { stat } of missionsOf(save, 'daily', NOW))
        if (stat !== 'legendaryOwned') bumpStat(save, stat, 99);
    };
    finishAll();
    const [first] = idsOf(save, NOW);
    // The second claim of the same id finds nothing: its slot is gone, and the fresh one cannot
    // have that id, because the claimed slot is still excluded while it is drawn.
    expect([first, first].map((id) => claimMission(save, 'daily', id, NOW, chance)?.id)).toEqual([
      first,
      undefined,
    ]);
    // The slot that was refilled after the first claim started from the counters of that moment,
    // so it has to be finished anew.
    finishAll();
    // Twelve are ready, but one claim was already made today. After eleven more the cap of 12
    // empties the list, and the last id is no longer found.
    expect(claimMissions(save, 'daily', NOW, chance)).toHaveLength(11);
    refreshMissions(save, NOW, chance);
    expect(idsOf(save, NOW)).toEqual([]);
    refreshMissions(save, NOW + DAY_MS, chance);
    expect(idsOf(save, NOW + DAY_MS).filter((id) => id.startsWith('sanc'))).toEqual([]);
    enterSanctuary(save, NOW, randomStream(1));
    // What expired in the refresh before was kept out of that deal. Now it may be drawn again, and
    // with the sanctuary open the list fills up to twelve.
    refreshMissions(save, NOW + DAY_MS, chance);
    expect(idsOf(save, NOW + DAY_MS)).toHaveLength(12);
  });

  it('never ask for building where all is built that a player can build', () => {
    const save = player();
    const map = buildWholeSanctuary(save, NOW);
    // `lacksFacility` passes over types that no menu builds, so a sanctuary without this one must
    // still count as complete.
    map.facilities = map.facilities.filter(({ type }) => type !== 'prismforge');
    // Unfinished slots expire after a day, so each round deals anew and gives a wrong goal another
    // chance to turn up.
    for (let day = 0; day < 9; day++) {
      refreshMissions(save, NOW + day * DAY_MS, chance);
      expect(idsOf(save, NOW).filter((id) => /^sanc(Land|Plc|Upg)/.test(id))).toEqual([]);
    }
  });

  it('ask for walks only where enough regions are open and rested, with one to spare', () => {
    const walksAskedFor = (lvl: number, lastVisits: Partial<Record<RegionId, number>> = {}) => {
      const regions = mapValues(lastVisits, (lastVisit = 0) => ({ explored: 1, lastVisit }));
      const save = player({ lvl, regions });
      const asked = new Set<string>();
      for (let day = 0; day < 9; day++) {
        // The milliseconds hardly move the time, so the regions rest equally long in every round.
        // Emptying the slots afterwards makes each round a complete deal.
        refreshMissions(save, NOW + day, chance);
        for (const id of idsOf(save, NOW)) if (id.startsWith('explore')) asked.add(id);
        save.activeMissions = [];
      }
      return [...asked].toSorted();
    };
    expect(walksAskedFor(1)).toEqual([]);
    // A goal of 3 needs more than 3 ready regions. At level 3 that is met, but one region visited
    // half a day ago is enough to fail it, so exactly four are open. A goal of 5 needs at least
    // six, which level 6 has.
    expect(walksAskedFor(3)).toEqual(['explore3']);
    expect(walksAskedFor(3, { verdant: NOW - DAY_MS / 2 })).toEqual([]);
    expect(walksAskedFor(6)).toEqual(['explore3', 'explore5']);
  });

  it('of the week count only inside their week', () => {
    const save = player({ lifeStats: { wins: 40 } });
    // 40 wins are more than the goal of 15, but before the first refresh no week is running and
    // nothing counts.
    expect(claimMissions(save, 'weekly', NOW, chance)).toEqual([]);
    refreshMissions(save, NOW, chance);
    // The week began with a base of 40, so 55 - 40 makes exactly the 15 that are asked for.
    bumpStat(save, 'wins', 15);
    bumpStat(save, 'battles', 30);
    expect(claimMission(save, 'weekly', 'wk_win15', NOW, chance)).not.toBeNull();
    // The week's last millisecond still counts. At seven full days the unclaimed mission is lost,
    // even before a refresh begins the next week.
    expect(readyMissions(save, 'weekly', NOW + 7 * DAY_MS - 1).map(({ id }) => id)).toEqual(['wk_play30']);
    expect(readyMissions(save, 'weekly', NOW + 7 * DAY_MS)).toEqual([]);
  });

  it('of the week that came with an update are not finished at once', () => {
    // A running week with no base for wins. Were the base taken as 0, the 40 old wins would finish
    // `wk_win15` at once; the refresh fills in 40, and progress starts at 0.
    const save = player({ lifeStats: { wins: 40 }, weeklyBase: {}, weeklyResetAt: NOW + DAY_MS });
    refreshMissions(save, NOW, chance);
    expect(readyMissions(save, 'weekly', NOW)).toEqual([]);
  });

  it('count each legend once', () => {
    const save = player();
    for (const sp of ['celestdragon', 'celestdragon'] as const) addCreature(save, sp);
    expect(missionsOf(save, 'ach', NOW).find(({ id }) => id === 'ach_legend5')?.progress).toBe(1);
  });
});

it('celebrates the highest rise first, and never a creature that was only just seen', () => {
  const save = player({ creatureTrophies: { c1: 240, c2: 240, c3: 900 } });
  // Takes the present tiers as seen, so the 900 trophies of c3 bring no celebration. Only the
  // later rises do: c1 to 260 and c2 to 760.
  noteUnseenTiers(save);
  countMatch(save, { won: true, kills: 0, tro: 20, creature: { uid: 'c1' } });
  countMatch(save, { won: true, kills: 0, tro: 520, creature: { uid: 'c2' } });
  const shown = [];
  // Ends only because `markTierSeen` takes each rise off the pending ones. The order shows that
  // height decides, since c1 rose first.
  for (let rise = pendingTierRise(save); rise; rise = pendingTierRise(save)) {
    shown.push([rise.creature.uid, rise.milestone]);
    markTierSeen(save, rise);
  }
  expect(shown).toEqual([
    ['c2', 3],
    ['c1', 1],
  ]);
});

describe('the trophy road', () => {
  it('pays the level gems of skipped stops with the later one, and the egg that it showed', () => {
    const save = player({ trophies: 424 });
    // Has to come before the claims: it stores the species in the save, so that the egg paid is
    // the one that was shown.
    drawRoadEggs(save, chance);
    const claim = (key: string) => claimRoadStop(save, key, NOW, chance);
    // Stop 2 is claimed ahead of stop 1 and takes the level gems of both, so stop 1 later pays its
    // egg and no gems, and the total stays at 66.
    expect(claim('2')).toMatchObject({ reward: { gems: 66 }, levelGems: 30 });
    expect(claim('1')).toMatchObject({ levelGems: 0, egg: { sp: save.roadEggSp?.[1] } });
    expect(claim('cr200')?.creature).toMatchObject({ sp: 'voltfox', lvl: 3 });
    // Already claimed, not yet reached, claimed again, and a name that every plain object
    // inherits, which must not pass for a stop.
    expect(['2', '3', 'cr200', 'constructor'].map(claim)).toEqual([null, null, null, null]);
    expect(save.gems).toBe(66);
  });

  it('keeps the grand prize until a creature below legend is picked', () => {
    const save = player({ trophies: 229_568 });
    // No pick and a legend are refused without marking the stop as claimed, or the valid pick
    // after them would get nothing.
    const picks = [undefined, 'celestdragon', 'voltfox', 'voltfox'] as const;
    const gained = picks.map((pick) => claimRoadStop(save, '100', NOW, chance, pick)?.creature?.sp);
    expect(gained).toEqual([undefined, undefined, 'voltfox', undefined]);
  });
});

describe('the pass', () => {
  it('refuses what is no reached stop', () => {
    const save = player({ seasonXp: 299 });
    // 299 season XP reach stop 2 but not stop 3. The odd numbers are in no list of open stops, and
    // the second 2 has been claimed by then.
    const paid = [0, -1, 1.5, 3, 81, Number.NaN, 2, 2].map((stop) => claimPassStop(save, 'free', stop, NOW));
    expect(paid.filter(Boolean)).toMatchObject([{ reward: { gems: 100 } }]);
  });

  it.each([true, false])('wraps season one up once, with its gift or without (%s)', (s1Finale) => {
    withFlags({ s1Finale });
    const save = player({ seasonXp: 8000, trophies: 200 });
    // The save still belongs to season one, so nothing can be claimed at a winter date until
    // `syncPassSeason` has turned it over.
    expect(claimPassStop(save, 'free', 1, WINTER)).toBeNull();
    expect(syncPassSeason(save, WINTER)).toEqual({
      coins: 23_200,
      dna: 1600,
      gems: 2800 + 6030 + 1400 + (s1Finale ? 300 : 0),
    });
    expect(save).toMatchObject({ seasonXp: 0, passSeason: 2, badges: ['season1'], peakRankIdx: 1 });
    // The same season changes nothing. A clock set back to summer and forward again turns the
    // season twice, but `s1Settled` keeps the wrap-up from being paid again.
    expect([WINTER, NOW, WINTER].map((now) => syncPassSeason(save, now))).toEqual([null, null, null]);
  });

  it('puts a first hat on the lead, and leaves it there', () => {
    const save = player({ seasonXp: 100, passSeason: 2, selectedFighter: 'c2' });
    expect(claimPassStop(save, 'free', 1, WINTER)?.cosmetics).toEqual([{ kind: 'hat', id: 'santa' }]);
    claimPassStop(save, 'premium', 1, WINTER);
    // Both hats are owned, but the lead still wears the first: `||=` fills only an empty head.
    expect([save.creatures[1].hat, save.cosmetics?.hats]).toEqual(['santa', ['santa', 'elf']]);
  });
});

describe('the shop', () => {
  it('sells forty creatures, the cheapest first, each once', () => {
    const save = player({ gems: 800 });
    expect(SHOP_POOL).toHaveLength(40);
    const [first, ...others] = shopCreatureOffers(save, NOW, 'en');
    expect([first, ...others.slice(0, 2)].map((sp) => SPECIES[sp].name)).toEqual([
      'Bumpus',
      'Skitter',
      'Snuffle',
    ]);
    // The first purchase leaves 400 of 800 gems. The repeat is refused as owned before the price
    // matters, and 900 is then too much.
    const bought = [first, first, 'voltfox' as const].map((sp) => buyCreature(save, sp, 1, NOW));
    expect(bought).toMatchObject([{ ok: true }, { reason: 'owned' }, { reason: 'short', price: 900 }]);
    expect([save.gems, shopCreatureOffers(save, NOW, 'en')]).toEqual([400, others]);
  });

  it('rotates the same six on every device', () => {
    const save = player({ gems: 9999 });
    const offersOn = (day: number) => {
      rotateShop(save, noonOf(day));
      return save.shopRotation?.ids.join(' ');
    };
    expect(offersOn(350)).toBe('magmabull galestrike briarwing frostbear gravemoth shadowpanther');
    const untouched = structuredClone(save);
    // A creature gained elsewhere gives up its place to another, while one bought from the
    // rotation keeps its place for the day.
    addCreature(save, 'galestrike');
    buyCreature(save, 'frostbear', 1, noonOf(350));
    expect(offersOn(350)).toBe('magmabull lavabeast briarwing frostbear gravemoth shadowpanther');
    // Puts the fields back as they were before the two creatures came, so that the next day's six
    // do not depend on them.
    Object.assign(save, untouched);
    expect(offersOn(351)).toBe('irongrove leafmantis steamdrake voltstag krakling briarblade');
  });

  it('trades at the same rates on every device, for one day of UTC', () => {
    const first = Date.UTC(2026, 0, 1);
    const deals = (now: number) =>
      dailyOffers(now).map((deal) => `${deal.giveAmt} ${deal.give} ${deal.getAmt} ${deal.get}`);
    expect(deals(first)).toEqual(['5000 coins 80 gems', '500 dna 6000 coins', '2500 coins 140 dna']);
    expect(deals(first + DAY_MS)).toEqual(['500 dna 6450 coins', '2500 coins 130 dna', '100 dna 25 gems']);
    const [offer] = dailyOffers(first);
    // An offer can be found by its id up to the last millisecond of its UTC day, and no longer at
    // the next midnight.
    expect([DAY_MS - 1, DAY_MS].map((later) => findOffer(offer.id, first + later))).toEqual([
      offer,
      undefined,
    ]);
    const save = player({ coins: 9999 });
    // 9999 coins would nearly pay twice, but the second 5000 is not there: the trade is refused
    // whole and the wallet stays as it was.
    expect([applyTrade(save, offer), applyTrade(save, offer), save.coins, save.gems]).toEqual([
      true,
      false,
      4999,
      80,
    ]);
  });

  it('sells an aura in its window only, and charges once', () => {
    // The gaps skip two entries, so `silk` is the fifth aura.
    const [classic, gold, , , silk] = SKINS;
    const save = player({ gems: 500 });
    // Months count from 0, so these are 30 September, 1 October, late on 10 November and 11
    // November, in local time: both edges of the window.
    const states = [
      new Date(2026, 8, 30),
      new Date(2026, 9, 1),
      new Date(2026, 10, 10, 23),
      new Date(2026, 10, 11),
    ];
    expect(states.map((date) => auraState(save, silk, +date))).toEqual([
      'later',
      'onSale',
      'onSale',
      'later',
    ]);
    // Runs in order on one save. Buying puts the aura on at once, which is why the second `gold`
    // is already worn, and changing between owned auras costs nothing.
    const answers = [silk, SKINS[30], gold, gold, classic, gold, SKINS[2]].map((aura) =>
      buySkin(save, aura, NOW),
    );
    expect(answers).toEqual(['later', 'pass', 'bought', 'worn', 'equipped', 'equipped', 'tooFewGems']);
    // Added by hand, since it is not for sale at NOW: the sections must also cope with an owned
    // aura whose window is closed.
    save.skins.owned?.push(silk.id);
    const sections = auraSections(save, +new Date(2027, 0, 6), true);
    expect(sections.map(({ title, auras }) => `${title} ${auras.length}`).join()).toBe(
      'winter 4,allYear 18,halloween 1,pass 4,comingBack 4',
    );
  });
});
