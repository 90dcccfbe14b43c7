/*
 * Exercises the collection rules on small saves whose creatures are called c1, c2 and so on in
 * list order. Each case builds a save, runs commands that change it in place, and compares the
 * outcome and the save with worked values. Time is passed in as a number, so waits are tested to
 * the millisecond. The list of workplaces is the one state the cases share, and it is emptied
 * after each. At the end, long seeded runs mix the commands and check after each step that the
 * totals still add up.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { randomStream } from '../../core/rng';
import { HOUR_MS } from '../../core/time-units';
import type { SpeciesId } from '../../rules/creatures';
import { parseRecord, restoreSave } from '../restore';
import type { SaveRecord } from '../save-record';
import { breedDuration, breedResult, parentsFor, recipesToDiscover } from './breeding';
import { RECIPES } from './breeding-tables';
import { nurseryUIDs, WORKPLACES } from './busy';
import { autoPick, mergeGroups } from './copies';
import { addEgg, eggMsLeft, eggSkipCost, hatch, skipEggWait } from './eggs';
import { evolve } from './evolution';
import { merge, planMerge, rollWild } from './merge';
import { milestonesOf } from './milestones';
import { checkNickname, checkTrainerName, nicknameOf } from './names';
import { collectEgg, skipCooldown, speedUpBreeding, startBreeding } from './nursery';
import { place, prepareFilling, standingUids } from './platforms';
import { orderedRoster } from './roster';
import { sell, sellValue } from './selling';
import { collectionOf } from './testing/collections';
import { train, trainingEstimate } from './training';
import { beginLateWaits, hasLateWait } from './waits';

const NOW = 1_800_000_000_000;
const FOUR = ['c1', 'c2', 'c3', 'c4'];
const foxes = (count: number) => Array.from({ length: count }, () => ({ sp: 'voltfox' as const }));

/**
 * Recalling deletes from the same set that is returned, so a test reads from its size whether a
 * creature was let go.
 */
function putToWork(...uids: string[]): Set<string> {
  const workers = new Set(uids);
  WORKPLACES.push({ workers: () => workers, recall: (_, uid) => workers.delete(uid) });
  return workers;
}

// Empties the shared array in place, since busy.ts holds that same array. A workplace left behind
// would make c1 or c3 busy in later tests.
afterEach(() => WORKPLACES.splice(0));

describe('growing', () => {
  test('eight trainings for 1760 coins reach level 5, as the estimate says', () => {
    const save = collectionOf(foxes(1), { coins: 1760 });
    expect(trainingEstimate(save, save.creatures[0], 5)).toEqual({ n: 8, coins: 1760 });
    // The loop ends at the first refusal. With 1760 coins that comes after the eighth training,
    // when the wallet is at 0.
    while (train(save, 'c1').ok);
    expect(save).toMatchObject({ coins: 0, trainBumps: 8, creatures: [{ lvl: 5, spentCoins: 1760 }] });
  });

  test('evolving asks for the level before the DNA, and keeps the old form in the dex', () => {
    const save = collectionOf([{ sp: 'voltfox', lvl: 8, stage: 1 }], { dna: 0 });
    // The wallet holds no DNA here, yet the answer is the level, because evolve looks at the level
    // before it charges.
    expect(evolve(save, 'c1')).toEqual({ ok: false, reason: 'level', lvl: 9 });
    save.creatures[0].lvl = 9;
    expect(evolve(save, 'c1')).toMatchObject({ reason: 'short', currency: 'dna' });
    save.dna = 5000;
    expect(evolve(save, 'c1')).toMatchObject({ before: { stage: 1 }, after: { stage: 2 } });
    // The price is not written out: whatever left the 5000 must be booked on the creature as
    // spentDna.
    expect(save).toMatchObject({
      evoBumps: 1,
      dexSeen: { voltfox: 2 },
      dna: 5000 - (save.creatures[0].spentDna ?? 0),
    });
  });

  test.each([
    [{ lvl: 1, xp: 20, stage: 0 }, 'current 1, pending 0, pending 0'],
    [{ lvl: 7, xp: 0, stage: 0 }, 'ready 8, pending 4, pending 0'],
    [{ lvl: 11, xp: 0, stage: 1 }, 'done 8, ready 8, done 4'],
  ])('the milestones of %o are %s', (growth, expected) => {
    const milestones = milestonesOf({ uid: 'c1', sp: 'voltfox', ...growth });
    // One joined string checks the order and number of the milestones along with their states.
    expect(milestones.map(({ state, litPips }) => `${state} ${litPips}`).join(', ')).toBe(expected);
  });

  test('favourites lead each order, and a prismatic outranks a legend', () => {
    const save = collectionOf([
      { sp: 'celestdragon' },
      { sp: 'blazelion', prism: 1 },
      { sp: 'thornstag', fav: true },
    ]);
    // The favourite c3 comes first whatever its rarity, then the prismatic c2, then the legend c1.
    expect(orderedRoster(save, 'rarity').map(({ uid }) => uid)).toEqual(['c3', 'c2', 'c1']);
  });
});

describe('selling', () => {
  test('pays for rarity and level, and refunds two fifths', () => {
    const [legend] = collectionOf([{ sp: 'celestdragon', lvl: 11, prism: 1 }]).creatures;
    expect(sellValue(legend)).toBe(5600);
    // Two fifths of 1000 coins are 400. The 200 DNA bring 1920, which is two fifths of 4800, so
    // one DNA counts as 24 coins.
    expect(sellValue({ ...legend, spentCoins: 1000, spentDna: 200 })).toBe(5600 + 400 + 1920);
  });

  test('lets a worker go, and never sells a parent or the last creature', () => {
    const save = collectionOf(foxes(3), { selectedFighter: 'c3', favoriteUid: 'c3', team: ['c1', 'c3'] });
    const workers = putToWork('c3');
    startBreeding(save, 'c1', 'c2', NOW);
    expect(sell(save, 'c1', NOW)).toMatchObject({ reason: 'breeding' });
    // c3 is worker, chosen fighter, favourite and team member at once, so this one sale has to
    // clear all four. An entry left behind would name a creature that is gone.
    expect(sell(save, 'c3', NOW).ok).toBe(true);
    expect([workers.size, save.selectedFighter, save.favoriteUid, save.team]).toEqual([
      0,
      null,
      null,
      ['c1'],
    ]);
    expect(sell(collectionOf(foxes(1)), 'c1', NOW)).toMatchObject({ reason: 'last' });
  });
});

// Each row gives the typed text, then the cleaned name or the reason for refusal, first as a
// nickname and then as a trainer name. The two differ: 13 letters are too long only for a
// nickname, and "Zoé" passes only as a trainer name. A blocked word counts as a whole word, so
// "Grass Hawk" passes, while full-width letters, accents and invisible characters do not hide one
// from the trainer check.
test.each([
  ['Lil\u2019  Fang ', "Lil' Fang", "Lil' Fang"],
  ['   ', '', 'short'],
  ['Thirteenchars', 'long', 'Thirteenchars'],
  ['Zoé', 'chars', 'Zoé'],
  ['_Rex', 'chars', 'chars'],
  ['A55-h0le', 'blocked', 'blocked'],
  ['Big Ass', 'blocked', 'blocked'],
  ['big_ass', 'chars', 'blocked'],
  ['Grass Hawk', 'Grass Hawk', 'Grass Hawk'],
  ['M0rv4lo!', 'chars', 'reserved'],
  ['Ａｄｍｉｎ', 'chars', 'reserved'],
  ['Ｂｉｔｃｈ', 'chars', 'blocked'],
  ['Bïtch', 'chars', 'blocked'],
  ['d\u034fi\u3164ck', 'chars', 'blocked'],
])('the name "%s" as a nickname gives "%s", as a trainer name "%s"', (typed, ...expected) => {
  const answers = [checkNickname(typed), checkTrainerName(typed)];
  expect(answers.map((answer) => (answer.ok ? answer.value : answer.reason))).toEqual(expected);
  expect(nicknameOf({ nick: typed })).toBe(answers[0].ok ? expected[0] : '');
});

describe('breeding', () => {
  // "constructor" is a name that plain objects inherit, so a bare lookup would take it for a
  // species. The recipes are appended as rows, which ties the list shown to players to what
  // breedResult really yields.
  test.each<readonly [string, string, string | null]>([
    ['frostbear', 'voltfox', 'glacieraptor'],
    ['blazelion', 'ashpanther', 'ashblaze'],
    ['blazelion', 'blazelion', 'magmabull'],
    ['embergecko', 'frostbear', 'magmabull'],
    ['aquaserpent', 'aquaserpent', 'krakling'],
    ['cryswolf', 'cryswolf', 'celestdragon'],
    ['constructor', 'voltfox', null],
    ...RECIPES.map(({ parents, child }) => [...parents, child] as const),
  ])('%s and %s give %s', (first, second, child) => {
    // Both orders must agree, because breedKey sorts the ids before the lookup and before the
    // hash.
    expect([breedResult(first, second), breedResult(second, first)]).toEqual([child, child]);
  });

  test('from the pair to the creature, with the rest in between', () => {
    const save = collectionOf([{ sp: 'blazelion' }, { sp: 'aquaserpent' }]);
    startBreeding(save, 'c1', 'c2', NOW);
    // The egg is refused one millisecond before this moment and given exactly on it. The rest of
    // two hours has the same sharp edge, counted here from the collection at done.
    const done = NOW + breedDuration('blazelion', 'aquaserpent');
    expect(collectEgg(save, done - 1)).toMatchObject({ reason: 'early' });
    expect(collectEgg(save, done)).toMatchObject({ egg: { sp: 'steamdrake' } });
    expect(startBreeding(save, 'c1', 'c2', done + 2 * HOUR_MS - 1)).toMatchObject({ reason: 'cooldown' });
    // Two hours are the longest hatching time of any rarity, so the egg is ripe by now. Hatching,
    // not collecting, is what enters the species among the discovered ones.
    expect(hatch(save, save.eggs[0].id, done + 2 * HOUR_MS)).toMatchObject({
      creature: { uid: 'c3', lvl: 1 },
    });
    expect(recipesToDiscover(save).map(({ child }) => child)).not.toContain('steamdrake');
    expect(startBreeding(save, 'c1', 'c2', done + 2 * HOUR_MS).ok).toBe(true);
  });

  test('skipping the cooldown needs its gems', () => {
    // An hour and a half of the two hours is over. The half hour left costs 25 gems, one more than
    // the wallet holds.
    const save = collectionOf(foxes(2), { gems: 24, lastBreedMs: NOW - 1.5 * HOUR_MS });
    expect(skipCooldown(save, NOW)).toEqual({ ok: false, reason: 'short', currency: 'gems', price: 25 });
    expect(save.lastBreedMs).not.toBeNull();
    save.gems = 25;
    skipCooldown(save, NOW);
    expect(save).toMatchObject({ gems: 0, lastBreedMs: null });
  });

  test('an egg costs the share of its wait that is left', () => {
    const egg = {
      id: 'a',
      sp: '',
      em: '',
      rarity: 'rare',
      createdMs: 0,
      hatchStartMs: 0,
      hatchMs: HOUR_MS / 2,
    };
    // The cost reads only the rarity and the two hatch times. After 10 of 30 minutes two thirds
    // are left, and 50 gems times two thirds rounds to 33. Once the time is over it is 0.
    expect([eggSkipCost(egg, HOUR_MS / 6), eggSkipCost(egg, HOUR_MS)]).toEqual([33, 0]);
  });

  test('waits that began under a date set ahead begin anew once it is put right', () => {
    const nextWeek = NOW + 7 * 24 * HOUR_MS;
    const save = collectionOf(foxes(2), { lastBreedMs: nextWeek });
    const egg = addEgg(save, 'blazelion', nextWeek);
    // The start lies a week ahead, but eggMsLeft counts from now at the latest, so an epic egg
    // shows one hour and not a week and an hour.
    expect([hasLateWait(save, NOW), eggMsLeft(egg ?? save.eggs[0], NOW)]).toEqual([true, HOUR_MS]);
    // Without this the egg would show its full hour at each later moment until the clock reached
    // the start date, and so would not ripen.
    beginLateWaits(save, NOW);
    expect([hasLateWait(save, NOW), hatch(save, save.eggs[0].id, NOW + HOUR_MS).ok]).toEqual([false, true]);
    expect(startBreeding(save, 'c1', 'c2', NOW + 2 * HOUR_MS).ok).toBe(true);
  });

  // Recalling a worker has to come after the last check that can refuse; otherwise a failed start
  // would still end its work.
  test('a start that the cooldown refuses leaves workers at their work', () => {
    const workers = putToWork('c1');
    startBreeding(collectionOf(foxes(2), { lastBreedMs: NOW }), 'c1', 'c2', NOW);
    expect(workers.size).toBe(1);
  });

  test('species that are gone block neither the nursery nor a nest', () => {
    const nursery = { uid1: 'c1', uid2: 'c2', sp1: 'gone', sp2: 'voltfox', startMs: 0, durationMs: 1 };
    const save = collectionOf(foxes(2), { nursery });
    expect(collectEgg(save, NOW)).toEqual({ ok: true, egg: null });
    expect(nurseryUIDs(save).size).toBe(0);
    // addEgg takes only known species, so the egg is laid as a voltfox and renamed. Laid at time 0
    // without a chance function, its id is egg_0.
    Object.assign(addEgg(save, 'voltfox', 0) ?? {}, { sp: 'gone' });
    hatch(save, 'egg_0', NOW);
    expect(save).toMatchObject({ eggs: [], creaturesSetAside: [{ sp: 'gone' }] });
  });

  test('a recipe spares the lead and takes the lowest level', () => {
    const lions = [1, 7, 4].map((lvl) => ({ sp: 'blazelion' as const, lvl }));
    const save = collectionOf([...lions, { sp: 'aquaserpent' }], { selectedFighter: 'c1' });
    // c1 has the lowest level but is the lead, so it sorts last. Of the other lions, c3 at level 4
    // goes before c2 at level 7.
    expect(parentsFor(save, RECIPES[1])).toMatchObject({ parents: [{ uid: 'c3' }, { uid: 'c4' }] });
  });
});

describe('merging', () => {
  test('the survivor keeps the best of all four, and all that named the others', () => {
    const save = collectionOf(
      [
        { sp: 'voltfox', lvl: 9, xp: 10, spentCoins: 5, fav: true },
        { sp: 'voltfox', lvl: 5, xp: 40, stage: 1, nick: 'Zap', spentCoins: 7 },
        { sp: 'voltfox', lvl: 5, xp: 70 },
        { sp: 'voltfox', lvl: 2 },
      ],
      {
        team: ['c3', 'c2', 'c4'],
        selectedFighter: 'c1',
        creatureTrophies: { c1: 760, c2: 4 },
        tierSeen: { c1: 3, c2: 0, c3: 0 },
        sancBonuses: { c1: { atk: 10, hp: 0, magic: 5 }, c4: { atk: 4, hp: 12 } },
      },
    );
    const before = JSON.stringify(save);
    expect(planMerge(save, FOUR, NOW)).toMatchObject({ warnings: [{ kinds: ['favorite', 'lead'] }, {}, {}] });
    // Planning must leave the save as it was, since the player may still turn back.
    expect(JSON.stringify(save)).toBe(before);
    merge(save, FOUR, NOW);
    // c2 survives at level 5 because its stage outranks c1's level 9. It then takes level 9 from
    // c1 and xp 70 from c3, and the coins add up to 5 + 7 = 12. Three team places that now mean
    // one creature become a single entry.
    expect(save).toMatchObject({
      creatures: [
        { uid: 'c2', nick: 'Zap', lvl: 9, stage: 1, xp: 70, spentCoins: 12, fav: true, prismReveal: 1 },
      ],
      team: ['c2'],
      selectedFighter: 'c2',
      prismDex: { voltfox: NOW },
    });
    // Bonuses take the higher value for each stat and are not added: atk is 10, not 14. The exact
    // comparison also shows that no entry of c1, c3 or c4 remains.
    expect([save.creatureTrophies, save.tierSeen, save.sancBonuses]).toEqual([
      { c2: 760 },
      { c2: 3 },
      { c2: { atk: 10, hp: 12, magic: 5 } },
    ]);
  });

  // The duplicate row also names the unknown c9, so it fixes that duplicates are reported before
  // missing creatures.
  test.each([
    ['count', ['c1', 'c2', 'c3', null]],
    ['duplicate', ['c1', 'c1', 'c3', 'c9']],
    ['missing', ['c1', 'c2', 'c3', 'c9']],
    ['species', ['c1', 'c2', 'c3', 'c6']],
    ['prismatic', ['c1', 'c2', 'c3', 'c5']],
    ['working', FOUR],
  ])('is refused for "%s"', (reason, uids) => {
    putToWork('c4');
    const save = collectionOf([...foxes(4), { sp: 'voltfox', prism: 1 }, { sp: 'blazelion' }]);
    expect(merge(save, uids, NOW)).toEqual({ ok: false, reason });
    // The prismatic c5 is not counted, which leaves four plain copies. c4 is at work, so three are
    // free and the group is not ready.
    expect(mergeGroups(save).get('voltfox')).toMatchObject({ total: 4, available: 3, ready: false });
  });

  test('filling takes the best copy and the least dear ones', () => {
    const save = collectionOf([
      { sp: 'voltfox', fav: true },
      ...[3, 9, 2, 4].map((lvl) => ({ sp: 'voltfox' as const, lvl })),
    ]);
    // The best copy, c3 at level 9, leads. The rest follow from the lowest level up: 2, 3, 4. The
    // favourite c1 sorts behind the unprotected ones and falls outside the four.
    expect(autoPick(save, 'voltfox')).toEqual(['c3', 'c4', 'c2', 'c5']);
  });

  test('a species without a free copy does not clear the forge; a parent steps off it', () => {
    const save = collectionOf([...foxes(2), { sp: 'blazelion' }]);
    putToWork('c3');
    place(save, 2, 'c1');
    // The only blazelion is at work, so there is nothing to fill with, and c1 must keep its
    // platform.
    expect([prepareFilling(save, 'blazelion'), standingUids(save)[2]]).toEqual([[], 'c1']);
    startBreeding(save, 'c1', 'c2', NOW);
    expect(standingUids(save)[2]).toBeNull();
  });

  test('one wild creature in 120 is prismatic', () => {
    // One in 120 is about 0.00833, so the first two draws lie just on either side of it. With ftue
    // even a draw of 0 is not prismatic.
    expect([rollWild(() => 0.0083), rollWild(() => 0.0084), rollWild(() => 0, { ftue: true })]).toEqual([
      true,
      false,
      false,
    ]);
  });
});

// The seed fixes each draw, so a failing run can be repeated exactly.
test.each([1, 2, 3, 4, 5])('random commands and reloads lose and double nothing (seed %i)', (seed) => {
  const chance = randomStream(seed);
  // Gives undefined for an empty list. That happens with eggs, hence the optional access below,
  // but not with creatures, as the last one cannot be sold and a merge leaves a survivor.
  const pick = <Entry>(entries: readonly Entry[]) => entries[Math.floor(chance() * entries.length)];
  const species: SpeciesId[] = ['voltfox', 'blazelion'];
  let save = collectionOf(foxes(6), { coins: 9000, dna: 3000, gems: 3000 });
  let now = NOW;
  const anyone = () => pick(save.creatures).uid;
  const anyEgg = () => pick(save.eggs)?.id;
  /** Coins and DNA only move between the wallet and the creatures, and an egg is a creature to come. */
  const holdings = ({ coins, dna, creatures, eggs }: SaveRecord) => ({
    coins: creatures.reduce((sum, { spentCoins = 0 }) => sum + spentCoins, coins),
    dna: creatures.reduce((sum, { spentDna = 0 }) => sum + spentDna, dna),
    lives: creatures.length + eggs.length,
  });
  // What the save should hold. Only the counted commands and the sale change it; all others must
  // leave these totals alone.
  let owed = holdings(save);
  const counted = (outcome: { ok: boolean }, lives: number) => {
    if (outcome.ok) owed.lives += lives;
    return outcome;
  };
  // The closures read the variable save when they run, so they go on with the restored record
  // after a reload. Merging counts as -3 because four copies become one.
  const commands: (() => { ok: boolean })[] = [
    () => train(save, anyone()),
    () => evolve(save, anyone()),
    () => startBreeding(save, anyone(), anyone(), now),
    () => speedUpBreeding(save, now),
    () => skipCooldown(save, now),
    () => skipEggWait(save, anyEgg(), now),
    () => hatch(save, anyEgg(), now),
    () => place(save, pick([0, 1, 2, 3]), anyone()),
    () => counted(collectEgg(save, now), 1),
    () => counted({ ok: addEgg(save, pick(species), now, chance) !== null }, 1),
    () => counted(merge(save, pick([standingUids(save), autoPick(save, pick(species))]), now), -3),
    () => {
      const sold = pick(save.creatures);
      const sale = chance() < 0.3 ? sell(save, sold.uid, now) : { ok: false };
      // The wallet gains the sale value while the coins booked on the creature leave with it. With
      // 1000 coins spent and 400 refunded, the total falls by 600, apart from the base price.
      const coins = owed.coins + sellValue(sold) - (sold.spentCoins ?? 0);
      if (sale.ok) owed = { coins, dna: owed.dna - (sold.spentDna ?? 0), lives: owed.lives - 1 };
      return sale;
    },
  ];

  for (let step = 0; step < 600; step++) {
    // Most steps keep the same time, so eggs laid in the same millisecond occur. The jumps reach
    // up to three hours, longer than the cooldown or any hatching.
    now += chance() < 0.2 ? Math.round(chance() * 3 * HOUR_MS) : 0;
    const before = JSON.stringify(save);
    // A refused command must leave no trace, not even a half-done change.
    if (!pick(commands)().ok) expect(JSON.stringify(save)).toBe(before);
    if (chance() < 0.1) {
      const restored = restoreSave(parseRecord(JSON.stringify(save)), save);
      expect(restored).toEqual({ damaged: false, record: save });
      save = restored.record;
    }
    const uids = save.creatures.map(({ uid }) => uid);
    expect(holdings(save)).toEqual(owed);
    // The sizes match only if no uid occurs twice and both parents in the nursery are still in the
    // roster.
    expect(new Set([...uids, ...nurseryUIDs(save)]).size).toBe(uids.length);
    expect(new Set(save.eggs.map(({ id }) => id)).size).toBe(Math.min(3, save.eggs.length));
    expect(Math.min(save.coins, save.gems, save.dna)).toBeGreaterThanOrEqual(0);
  }
  // Guards against a run that passes without having merged at all.
  expect(save.prismMerges).toBeGreaterThan(0);
});
