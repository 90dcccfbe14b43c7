/*
 * Tests the sanctuary through its public commands on a save that has been through a reload. The
 * first two groups check fixed cases of the economy and the land, with amounts that can be worked
 * out by hand. The last test plays hundreds of random commands per seed and checks rules that must
 * hold after each one. Time and chance are always passed in, so a failing seed can be replayed.
 */
import { describe, expect, test } from 'vitest';
import { pickOne } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { HOUR_MS, MINUTE_MS } from '../../core/time-units';
import { newCreature, newSaveRecord } from '../new-save';
import { parseRecord, restoreSave } from '../restore';
import type { SaveRecord } from '../save-record';
import { COSTS, skipGems, slotsAt } from './catalogue';
import { buyIsland, completeClear, hasPlotsLeft, skipClear, startClear } from './clearing';
import { collectAll, collectFacility } from './collecting';
import { build, move, placeDecoration, removeDecoration, skipConstruction, upgrade } from './construction';
import { enterSanctuary } from './entering';
import { catchWisp, openCrate, tideCrate } from './finds';
import { artRect, artRectIn3d, protectedRectOf } from './footprints';
import { islandObstacleLayout } from './island-obstacles';
import { BUY_IDS, ISLAND_IDS, onIsland } from './islands';
import { PLOTS, START_ZONE, standingObstacles } from './land';
import { firstSpotFor, stillToBuild } from './placement';
import { pendingTotals, settle, splitWhole } from './production';
import { claimableMilestones, claimMilestone } from './rank';
import { addFacility, addGoods, anyGoods, GOODS, noGoods } from './records';
import { distanceToRect, overlapArea, type Point, shifted } from './shapes';
import { spreadFacilities } from './spread';
import { updateStreak } from './work-streak';
import { assign, recall } from './workers';

const NOW = 1_800_000_000_000;
const TYPES = ['training', 'research', 'habitat', 'gemshrine', 'explorergate', 'prismforge'] as const;
/**
 * Misses the HQ's gem find at any length of time, since that chance stops at 0.25. Totals then
 * hold production alone.
 */
const unlucky = () => 0.999;
const hoursOn = (hours: number) => NOW + hours * HOUR_MS;
/**
 * Goes through JSON text, so a value that does not survive being written out shows up as a
 * difference.
 */
const reloaded = (save: SaveRecord) => restoreSave(parseRecord(JSON.stringify(save)), save);

/** `uid` is a rare creature at level 1, which earns 1.1 times the plain rate. */
function visited(seed = 1) {
  const fresh = newSaveRecord('Robin', 'phone');
  for (let count = 0; count < 6; count++) fresh.creatures.push(newCreature(fresh, 'voltfox', 1 + count));
  const save = reloaded({ ...fresh, coins: 900_000, dna: 20_000, gems: 3000 }).record;
  enterSanctuary(save, NOW, randomStream(seed));
  const map = save.sancMap;
  if (!map) throw new Error('Entering made no map');
  return { save, map, hq: map.facilities[0], uid: save.creatures[3].uid };
}

describe('the economy', () => {
  test('prices, shares and the streak follow their tables', () => {
    expect(COSTS.magiclibrary[0]).toEqual({ coins: 500, dna: 10, ms: 5 * MINUTE_MS });
    expect(COSTS.training[2]).toMatchObject({ dna: 125, ms: 41 * MINUTE_MS });
    expect([0, 1, 5, 10, 60, 600, 1440].map((minutes) => skipGems(minutes * MINUTE_MS))).toEqual([
      0, 1, 2, 4, 11, 53, 98,
    ]);
    // Ten split three ways is 3.33 each, and the one left over goes to the earliest. Seven split 2
    // to 1 is 4.67 and 2.33, so the larger fraction gets the spare one. Weights of zero must not
    // divide by zero.
    expect([splitWhole(10, [1, 1, 1]), splitWhole(7, [2, 1]), splitWhole(5, [0, 0])]).toEqual([
      [4, 3, 3],
      [5, 2],
      [0, 0],
    ]);
    // All four calls change this one object, so their order matters. Day 101 is missed and the
    // shield covers it; day 103 is missed too soon after that, and the streak starts over.
    const streak = { day: 3, lastDay: 100, shieldDay: null };
    expect([102, 102, 104, 105].map((day) => updateStreak(streak, day))).toEqual([
      'shield',
      'same',
      'reset',
      'next',
    ]);
  });

  test('a full store pays once, and recalling first does not make doubling cheap', () => {
    const { save, hq, uid } = visited();
    assign(save, hq.id, uid, NOW, unlucky);
    // Ten hours of work, but a level 1 HQ stores only 6. At 60 coins times 1.1 that banks 6 × 66 =
    // 396.
    recall(save, uid, hoursOn(10), unlucky);
    expect(collectAll(save, hoursOn(11), unlucky)).toMatchObject({
      totals: { coins: 396 },
      effHr: 0,
      doublePrice: 24,
    });
    expect(save.coins).toBe(900_396);
  });

  test('hours in which nobody worked do not keep the first worker from earning', () => {
    const { save, hq, uid } = visited();
    // Ten idle hours are more than the store holds. If they stayed counted in `bankHr`, no room
    // would be left and the hour worked would pay nothing instead of 66.
    assign(save, hq.id, uid, hoursOn(10), unlucky);
    expect(pendingTotals(save, hoursOn(11)).coins).toBe(66);
  });

  test('an upgrade pays the old rate until it ends', () => {
    const { save, hq, uid } = visited();
    assign(save, hq.id, uid, NOW, unlucky);
    upgrade(save, hq.id, NOW, unlucky);
    // The upgrade takes ten minutes, which pay 66 / 6 = 11 coins. The two hours at level 2 pay 75
    // × 1.1 for the HQ × 1.1 for the creature, or 181.5; the half coin stays in the carry.
    expect(collectAll(save, hoursOn(2 + 1 / 6), unlucky)).toMatchObject({
      totals: { coins: 11 + 181 },
      finished: [{ level: 2 }],
    });
  });

  test('a building finished with gems produces at once', () => {
    const { save, map, uid } = visited();
    const lab = addFacility(map, 'research', START_ZONE, {
      constructEnd: hoursOn(1 / 12),
      lastCollectMs: hoursOn(1 / 12),
    });
    assign(save, lab.id, uid, NOW, unlucky);
    expect(skipConstruction(save, lab.id, NOW, unlucky)).toMatchObject({ price: 2 });
    // Two hours at 5 × 1.1 dna make 11. Counted from the planned end five minutes later, they
    // would make 10.54 and pay only 10.
    expect(pendingTotals(save, hoursOn(2)).dna).toBe(11);
  });

  test.each(['hq', 'research', 'gemshrine', 'training'])(
    'many small settlements of %s equal one large',
    (type) => {
      // Settles the same 7.3 hours in 97 steps and in one. Each small step makes a fraction of a
      // good, so the results agree only if `carry` passes the remainder on.
      const [small, large] = [97, 1].map((steps) => {
        const { save, map } = visited();
        const assignedUids = save.creatures.slice(4, 6).map(({ uid }) => uid);
        const facility = addFacility(map, type, START_ZONE, { level: 3, lastCollectMs: NOW, assignedUids });
        for (let step = 1; step <= steps; step++)
          settle(save, facility, hoursOn((7.3 * step) / steps), unlucky);
        // Training fills no bank, so its attack bonus is compared as well. Rounding hides the tiny
        // error of adding 97 floating-point parts.
        return { ...facility.bank, atk: Number((save.sancBonuses?.[assignedUids[0]]?.atk ?? 0).toFixed(6)) };
      });
      expect(small).toEqual(large);
      // Two empty results would be equal too, so something must have been earned.
      expect(Math.max(...Object.values(large))).toBeGreaterThan(0);
    },
  );

  test('a creature in the hidden library leaves it for its new job', () => {
    const { save, map, hq, uid } = visited();
    const library = addFacility(map, 'magiclibrary', START_ZONE, { assignedUids: [uid] });
    // Leaving the hidden library is not reported as a move, though the creature is taken off its
    // list.
    expect(assign(save, hq.id, uid, NOW, unlucky)).toMatchObject({ ok: true, moved: false });
    expect([library.assignedUids, hq.assignedUids]).toEqual([[], [uid]]);
  });
});

describe('the land', () => {
  test('an older map is rebuilt, and a newer one keeps its islands', () => {
    const { save, map } = visited();
    buyIsland(save, 'fire', NOW);
    addFacility(map, 'crystalshrine', { x: 1900, y: 800 }, { bank: { ...noGoods(), crystals: 2 } });
    // A version above the current 3 must be left alone, with its bought island and its obstacles.
    map.version = 4;
    const before = JSON.stringify(map.obstacles);
    enterSanctuary(save, NOW, unlucky);
    expect([save.sancMap?.islands.fire.owned, JSON.stringify(save.sancMap?.obstacles)]).toEqual([
      true,
      before,
    ]);
    map.version = 2;
    enterSanctuary(save, NOW, randomStream(2));
    expect(save.sancMap).toMatchObject({ version: 3, plots: ['e'] });
    // The rebuild turns the old shrine into a gem shrine and its 2 crystals into 24 gems.
    expect(save.sancMap?.facilities.find(({ type }) => type === 'gemshrine')?.bank.gems).toBe(24);
  });

  test('the last obstacle unlocks a plot, and hurrying a finished clearing is free', () => {
    const { save, map } = visited();
    const painted = map.obstacles.filter(({ art }) => art);
    for (const { id } of painted) startClear(save, id, NOW);
    expect(completeClear(save, 'w_0', NOW)).toMatchObject({ reason: 'early' });
    // After two hours the clearings have run out, so hurrying them costs no gems. The second round
    // repeats every id to show that nothing is unlocked or charged twice.
    for (const { id } of [...painted, ...painted]) skipClear(save, id, hoursOn(2));
    expect([save.gems, map.plots, hasPlotsLeft(save)]).toEqual([3000, ['w', 'n', 'e', 's'], false]);
    expect(painted.filter(({ clearEnd }) => clearEnd !== null)).toEqual([]);
  });

  test('a clearing that was begun on a clock far ahead ends as if begun today', () => {
    const { save } = visited();
    // The clock was 9000 hours ahead when this began. Entering at the right time must bring the
    // end back within a day.
    startClear(save, 'w_0', hoursOn(9000));
    enterSanctuary(save, NOW, unlucky);
    expect(completeClear(save, 'w_0', hoursOn(24))).toMatchObject({ ok: true });
  });

  test.each(BUY_IDS)('%s is covered in obstacles that stand on it', (id) => {
    const layout = islandObstacleLayout(id);
    expect(layout.length).toBeGreaterThan(8);
    expect(layout.filter((obstacle) => !onIsland(id, obstacle))).toEqual([]);
  });

  test.each(ISLAND_IDS)(
    'the spots offered on a cleared %s island leave room for every building',
    (island) => {
      const { map } = visited();
      map.islands[island] = { owned: true };
      map.plots = PLOTS.map(({ id }) => id);
      for (const obstacle of map.obstacles) obstacle.cleared = true;
      // Each building is placed before the next spot is sought, so an early one that takes too
      // much ground is noticed. A type without a spot stays in `stillToBuild` and is named by the
      // last check.
      for (const type of stillToBuild(map, island)) {
        const spot = firstSpotFor(map, type, island);
        if (spot) addFacility(map, type, spot);
      }
      expect(stillToBuild(map, island)).toEqual([]);
    },
  );

  test('in a new sanctuary no obstacle stands in a building', () => {
    for (let seed = 1; seed <= 30; seed++) {
      const { map } = visited(seed);
      const pictures = map.facilities.map((each) => shifted(artRectIn3d(each.type, each.level), each));
      const isHidden = (place: Point) => pictures.some((picture) => distanceToRect(place, picture) === 0);
      const hidden = standingObstacles(map).filter(isHidden);
      // The seed is part of the comparison so that a failure tells which map to look at.
      expect([seed, hidden]).toEqual([seed, []]);
    }
  });

  test('on cleared ground the nursery appears, and crowded buildings move apart', () => {
    expect(shifted(artRect('training', 1), { x: 1000, y: 800 })).toMatchObject({
      x0: expect.closeTo(904.69),
      y0: expect.closeTo(717.27),
    });
    const { save, map, hq } = visited();
    for (const obstacle of map.obstacles) obstacle.cleared = true;
    enterSanctuary(save, NOW, unlucky);
    // Placed exactly on the HQ, the worst overlap there can be. Only x and y are taken from it.
    addFacility(map, 'habitat', hq);
    expect(map.facilities.map(({ type }) => type)).toEqual(['hq', 'nursery', 'habitat']);
    expect(spreadFacilities(map)).toBe(true);
    const rects = map.facilities.map(protectedRectOf);
    expect(
      rects.filter((rect) => rects.some((other) => other !== rect && overlapArea(rect, other) > 0)),
    ).toEqual([]);
  });
});

/**
 * Runs one random command and returns its result. Many are bound to be refused, which is wanted:
 * the caller checks that a refusal changes nothing.
 */
function randomCommand(save: SaveRecord, now: number, chance: () => number): { ok: boolean } {
  const map = save.sancMap;
  if (!map) throw new Error('The map is gone');
  const facility = pickOne(chance, map.facilities);
  const { uid } = pickOne(chance, save.creatures);
  const { id } = pickOne(chance, map.obstacles);
  const type = pickOne(chance, TYPES);
  const spot = () =>
    firstSpotFor(
      map,
      type,
      pickOne(
        chance,
        ISLAND_IDS.filter((each) => map.islands[each]),
      ),
    ) ?? START_ZONE;
  // The commands are wrapped in functions so that only the one picked runs. `assign` is listed
  // twice to come up twice as often, because without workers little else would be tested.
  return pickOne<() => { ok: boolean }>(chance, [
    () => build(save, type, spot(), now),
    () => move(save, facility.id, spot(), now),
    () => upgrade(save, facility.id, now, chance),
    () => skipConstruction(save, facility.id, now, chance),
    () => assign(save, facility.id, uid, now, chance),
    () => assign(save, facility.id, uid, now, chance),
    () => recall(save, uid, now, chance),
    () => collectFacility(save, facility.id, now, chance),
    () => startClear(save, id, now),
    () => skipClear(save, id, now),
    () => completeClear(save, id, now),
    () => buyIsland(save, pickOne(chance, BUY_IDS), now),
    () => claimMilestone(save, claimableMilestones(save, now)[0]?.rank ?? 3, now, chance),
    () => placeDecoration(save, 'lantern', spot()),
    () => removeDecoration(save, map.decor[0] ?? { n: 'lantern', x: 0, y: 0 }),
    () => catchWisp(save, now, chance),
    () => tideCrate(save, now - 5 * HOUR_MS, now, chance),
    () => openCrate(save, chance),
  ])();
}

/**
 * What all stores pay for three hours in which no rate changes, emptied also at these shares of the time. All building
 * has long ended by then. Finds are left to chance.
 */
function afternoonOf(save: SaveRecord, now: number, shares: readonly number[]) {
  // Local noon ten days on. The three hours stay within one day, so the streak cannot change
  // between visits, and they are fewer than the 6 that the smallest store holds, so nothing is cut
  // off.
  const noon = new Date(now + 10 * 24 * HOUR_MS).setHours(12, 0, 0, 0);
  const totals = noGoods();
  // Empties the stores first, uncounted, so that each run starts from the same point.
  collectAll(save, noon, unlucky);
  for (const share of [...shares, 1]) {
    const collected = collectAll(save, noon + 3 * HOUR_MS * share, unlucky);
    if (collected.ok) addGoods(totals, collected.totals);
  }
  return totals;
}

test.each([1, 2, 3, 4])(
  'random play %i with clock jumps and reloads keeps the books sound',
  (seed) => {
    const chance = randomStream(seed);
    let { save } = visited(seed);
    let now = NOW;
    let earned = false;
    for (let step = 1; step <= 400; step++) {
      // Includes steps back of 2 and 27 hours, as when a player sets the clock back. These must
      // neither pay twice nor make anything negative.
      now += pickOne(chance, [0, 0, 0.01, 0.4, 3, 30, -2, -27]) * HOUR_MS;
      const before = JSON.stringify(save);
      if (!randomCommand(save, now, chance).ok) expect(JSON.stringify(save)).toBe(before);
      const facilities = save.sancMap?.facilities ?? [];
      const working = facilities.flatMap(({ assignedUids }) => assignedUids);
      // A creature listed in two facilities would make the set smaller than the list.
      expect(new Set(working).size).toBe(working.length);
      expect(
        facilities.filter(({ type, level, assignedUids }) => assignedUids.length > slotsAt(type, level)),
      ).toEqual([]);
      expect(GOODS.filter((good) => !Number.isInteger(save[good]) || save[good] < 0)).toEqual([]);
      if (step % 50 > 0) continue;
      collectAll(save, now, chance);
      const { record, damaged } = reloaded(save);
      // A reload must find no damage and give back the same map. Play then goes on from the
      // reloaded save, so later steps build on it.
      expect([damaged, record.sancMap]).toEqual([false, save.sancMap]);
      save = record;
      enterSanctuary(save, now, chance);
      // The stores were emptied at this very moment, so entering and collecting again must pay
      // nothing.
      expect(collectAll(save, now, chance)).toMatchObject({ totals: noGoods() });
      // Sorted, because the visits have to follow one another in time.
      const visits = Array.from({ length: 9 }, chance).sort((first, second) => first - second);
      // Each run gets its own reloaded copy, since collecting changes the save. Nine extra visits
      // at random times must pay exactly what a single one does.
      const [once, often] = [[], visits].map((shares) => afternoonOf(reloaded(save).record, now, shares));
      expect(often).toEqual(once);
      earned ||= anyGoods(once);
    }
    // Guards against a run in which every comparison was between empty totals.
    expect(earned).toBe(true);
    expect(save.lifeStats?.sancPlace).toBeGreaterThan(0);
    expect(save.lifeStats?.sancCollect).toBeGreaterThan(0);
  },
  30_000,
);
