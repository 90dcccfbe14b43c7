/*
 * Runs a save through the guidance of a new player, from the picked starter and the stages to the
 * locked doors, eased fights, first wins, coach and news. Most cases start from a save built by
 * `guided`, call the rule on it and compare the fields or the returned value. The rules change the
 * save in place, so the order of calls within a case matters, and several cases repeat a call to
 * show that nothing is paid or given twice. Random draws come from seeded streams and time from a
 * fixed moment, which keeps results repeatable.
 */
import { describe, expect, it } from 'vitest';
import { randomStream } from '../../core/rng';
import { MAXLVL, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import type { HeroSignature } from '../../wire/match-page';
import { addCreature, addEgg } from '../collection/eggs';
import { newSaveRecord } from '../new-save';
import type { SaveRecord } from '../save-record';
import { visitRegion } from '../world/visits';
import { createState, update } from './coach';
import { bonusesOnOffer, payMilestone, takeBonus } from './first-wins';
import { introDue, introsFound } from './news';
import { beginGuidance, convertCrystals, mayNeedGuide, spareOlderSave } from './record';
import { botShaping, firstFoes, showdownMercy, tameShaping, tameTarget } from './shaping';
import * as stages from './stages';
import { castTutorial } from './tutorial-cast';
import { lockedKeys, newlyOpened, noteOpened, UNLOCKS } from './unlocks';

const NOW = Date.parse('2026-11-10T12:00Z');
const speciesIn = (save: SaveRecord) => save.creatures.map(({ sp }) => sp);

/**
 * Builds a save at the wanted stage with one thornstag. `beginGuidance` adds its record only while
 * the `ftue` flag is on, so the cases need that flag. `fields` go in last and overrule whatever
 * the earlier steps have set.
 */
function guided(stage: number, fields: Partial<SaveRecord> = {}): SaveRecord {
  const save = newSaveRecord('Robin', 'phone');
  beginGuidance(save);
  stages.pickStarter(save, 'thornstag');
  stages.reachStage(save, stage);
  return Object.assign(save, fields);
}

describe('the stages', () => {
  // Columns are the stage, the matches played and the stage earned. One match is enough for stage
  // 3 even from stage 0, a second changes nothing, the third earns 4 and the fifth 5.
  it.each([
    [0, 0, 0],
    [0, 1, 3],
    [3, 2, 3],
    [3, 3, 4],
    [2, 5, 5],
  ])('stage %i with %i matches has earned stage %i', (stage, matchesPlayed, earned) => {
    expect(stages.stageEarned(guided(stage, { matchesPlayed }))).toBe(earned);
  });

  // `guided` has already picked the thornstag, so the blazelion here is a second pick. The save
  // without a guidance record keeps all its starters.
  it('keeps only the picked starter, and takes no second pick', () => {
    const save = guided(0);
    stages.pickStarter(save, 'blazelion');
    expect(save).toMatchObject({ creatures: [{ sp: 'thornstag', lvl: 3 }], unlocked: ['thornstag'] });
    const unguided = newSaveRecord('Robin', 'phone');
    stages.pickStarter(unguided, 'aquaserpent');
    expect(speciesIn(unguided)).toEqual(['aquaserpent', 'blazelion', 'thornstag']);
  });

  it('makes up a name to ask for later, but keeps one that the player gave', () => {
    const [nameless, named] = [guided(0), guided(0, { nameWasChosen: true })];
    for (const save of [nameless, named]) stages.nameAutomatically(save, randomStream(1));
    expect([nameless.name, nameless.ftue2?.nameLater]).toEqual([expect.stringMatching(/\d\d$/), 1]);
    expect([named.name, named.ftue2?.nameLater]).toEqual(['Robin', undefined]);
  });

  // Twenty matches, a finished tutorial and inactive first wins rule out the other reasons for a
  // guide. At stage 5 the stage is no reason either, so that row rests on the egg still being
  // owed.
  it.each([3, 4, 5])('owes the first egg at stage %i, and gives it once', (stage) => {
    const save = guided(stage, { matchesPlayed: 20, tutorialDone: true });
    save.ftue.active = false;
    expect([stages.firstEggIsDue(save), mayNeedGuide(save)]).toEqual([true, true]);
    stages.openFirstEgg(save);
    // Takes the hatched creature away again. The second opening then finds no such species in the
    // save, so only a remembered gift can keep it from giving another.
    save.creatures.pop();
    stages.openFirstEgg(save);
    expect([speciesIn(save), stages.firstEggIsDue(save)]).toEqual([['thornstag'], false]);
  });

  // The creature has 40 XP at level 3 and gets the missing 60, which makes level 4 with 0 XP. The
  // second round runs at level 4 and adds nothing, and the 10 trophies come once.
  it('tops only the first training up to a level, and pays the tutorial once', () => {
    const save = guided(3);
    const [creature] = save.creatures;
    creature.xp = 40;
    const added = [1, 2].map(() => {
      stages.payTutorialBonus(save);
      return stages.finishFirstTraining(save, creature.uid, creature.lvl);
    });
    expect([creature.lvl, creature.xp, save.ftue2?.stage, save.trophies]).toEqual([4, 0, 4, 10]);
    expect(added).toEqual([60, 0]);
  });

  // Neither save has been welcomed, so the guidance record alone tells them apart: the one without
  // it counts as older and has its tutorial marked done.
  it('sends no older save back to the start', () => {
    const [older, fresh] = [newSaveRecord('Ann', 'phone'), newSaveRecord('Bo', 'phone')];
    beginGuidance(fresh);
    for (const save of [older, fresh]) spareOlderSave(save);
    expect([older.tutorialDone, lockedKeys(older, false), fresh.welcomeDone]).toEqual([true, [], false]);
  });
});

describe('the doors', () => {
  // Lists the open doors in the order of `UNLOCKS`, so the expected strings must follow that order
  // too.
  const open = (save: SaveRecord, sanctuaryIsHome = false) =>
    UNLOCKS.filter((key) => !lockedKeys(save, sanctuaryIsHome).includes(key)).join(' ');

  // The last two rows reach level 8 and 15 matches separately. Either limit opens everything by
  // itself, even at stage 3.
  it.each([
    [0, 0, 1, ''],
    [3, 1, 1, 'creatures'],
    [5, 1, 1, 'creatures world missions daily'],
    [5, 3, 3, 'creatures world missions daily shop modes nursery'],
    [5, 5, 5, UNLOCKS.slice(0, -1).join(' ')],
    [3, 1, 8, UNLOCKS.join(' ')],
    [3, 15, 1, UNLOCKS.join(' ')],
  ])('stage %i, %i matches and level %i open "%s"', (stage, matchesPlayed, lvl, keys) => {
    expect(open(guided(stage, { matchesPlayed, lvl }))).toBe(keys);
  });

  // `save.eggs` holds nothing here, so the pair in `save.nursery` has to count as a reason of its
  // own. The check before it shows that four matches do not open the sanctuary.
  it('stay open while a pair breeds, whose egg is still to come', () => {
    const save = guided(5, { matchesPlayed: 4 });
    expect(open(save, true)).not.toContain('sanctuary');
    const [uid1, uid2] = [save.creatures[0].uid, addCreature(save, 'voltfox').uid];
    save.nursery = { uid1, uid2, sp1: 'thornstag', sp2: 'voltfox', startMs: NOW, durationMs: 1 };
    expect(open(save, true)).toMatch(/nursery .*sanctuary/);
  });

  // At stage 0 with no matches nothing else opens a door: the egg accounts for the nursery, and
  // the second thornstag for the prism.
  it('open early for an egg and for twins', () => {
    const save = guided(0);
    addEgg(save, 'voltfox', NOW);
    addCreature(save, 'thornstag');
    expect([open(save), open(save, true)]).toEqual(['nursery prism', 'nursery sanctuary prism']);
  });

  it('stay once a tab has opened, but not what is no tab', () => {
    const save = guided(0);
    addEgg(save, 'voltfox', NOW);
    addCreature(save, 'thornstag');
    // Must come before the egg and the twin are taken away, because it notes what is open at this
    // moment. Afterwards the nursery and the sanctuary stay, while the prism closes with the twin.
    noteOpened(save, newlyOpened(save, true), []);
    save.eggs = [];
    save.creatures.pop();
    expect(open(save, true)).toBe('nursery sanctuary');
  });
});

describe('the first fights', () => {
  const NINE = [...'123456789'];

  // Columns are wins, losses, bots left, own health and foe health. Seven losses stop at the last
  // row of the table, with 3 bots, 2.4 and 0.4. After one win losses no longer count, and all nine
  // bots stay.
  it.each([
    [0, 0, 5, 1.5, 0.6],
    [0, 2, 3, 2.1, 0.46],
    [0, 7, 3, 2.4, 0.4],
    [1, 7, 9, 1.25, 0.8],
  ])('after %i wins and %i losses there are %i bots', (wins, losses, count, own, foe) => {
    const { bots, statMods } = showdownMercy(guided(3, { wins, losses }), 'quick', NINE) ?? {};
    // Place 0 is the player and the bots follow from 1, so place `count` is the last bot.
    expect([bots?.length, statMods?.[0]?.hpMult, statMods?.[count]?.hpMult]).toEqual([count, own, foe]);
  });

  it('are left alone after two wins, in other modes, and outside the first taming', () => {
    expect(showdownMercy(guided(3, { wins: 2 }), 'quick', NINE)).toBeNull();
    expect(showdownMercy(guided(3), 'ranked', NINE)).toBeNull();
    expect([3, 4, 5].map((stage) => Boolean(tameShaping(guided(stage))))).toEqual([false, true, false]);
    expect([1, 2, 3].map((wins) => botShaping(guided(5, { wins })))).toEqual([{}, { minSkill: 0.12 }, {}]);
  });

  it('are against four young commons of other species', () => {
    const foes = firstFoes({ sp: 'thornstag', lvl: 3 }, randomStream(2));
    expect(foes.map(({ lvl }) => lvl)).toEqual([1, 1, 1, 1]);
    expect(foes.map(({ sp }) => sp)).not.toContain('thornstag');
  });

  // Nothing is tamed, so the two missing starters stay unowned. The loop moves on only because a
  // visited region is no longer ready at `NOW`, and it ends when none is left. The leafmantis is
  // no starter: it comes up once the remaining region offers none.
  it('send the player after a starter, as long as a region is open', () => {
    const save = guided(4);
    const sought: SpeciesId[] = [];
    for (let target = tameTarget(save, NOW); target; target = tameTarget(save, NOW)) {
      sought.push(target.sp);
      visitRegion(save, target.region, NOW);
    }
    expect(sought).toEqual(['blazelion', 'aquaserpent', 'leafmantis']);
  });
});

describe('the first wins', () => {
  // Five wins are there from the start, yet each call pays one step. Training costs 170, so 10
  // coins are topped up with 160, and the bonus of 200 makes 370. The offer is empty until the
  // second step has been paid.
  it('pay one milestone a win, each once', () => {
    const save = guided(3, { wins: 5, coins: 10 });
    expect(payMilestone(save, 0)).toMatchObject({ step: 'win1', coins: 160 });
    expect([bonusesOnOffer(save), payMilestone(save, 0)?.step]).toEqual([[], 'win2']);
    expect([takeBonus(save, 'coins').ok, takeBonus(save, 'dna').ok, save.coins]).toEqual([true, false, 370]);
    expect([payMilestone(save, 0)?.step, payMilestone(save, 0)]).toEqual(['win3', undefined]);
    expect(speciesIn(save)).toEqual(['thornstag', 'cinderfox']);
  });

  // A lead at `MAXLVL` leaves no trainee, hence no coins. The cinderfox is owned beforehand, so
  // the third win adds none but still ends the first wins.
  it('give no coins for a creature that cannot train, and no second prize', () => {
    const save = guided(3, { wins: 3, coins: 0 });
    save.creatures[0].lvl = MAXLVL;
    addCreature(save, 'cinderfox');
    for (const _ of '123') payMilestone(save, 0);
    expect([save.coins, save.creatures.length, save.ftue.active]).toEqual([0, 2, false]);
  });
});

it('the coach says move, then aim, and speaks of the super for nine seconds', () => {
  const state = createState();
  const hero: HeroSignature = { x: 0, y: 0, alive: true, ready: false, fires: 2, supers: 0, up: false };
  // Rows hold the time, the change to the hero, the expected hint and the deed, if any. The fight
  // is first seen at 5000, so hints begin at 6200. The super is ready from 7000 and is spoken of
  // up to and including 16,000.
  const script: [number, Partial<HeroSignature>, string | null, string?][] = [
    [0, {}, null],
    [5000, { up: true }, null],
    [6200, { x: 49 }, 'move'],
    [6300, { x: 50 }, 'aim'],
    [6400, { alive: false }, null],
    [6500, { alive: true, fires: 3 }, null, 'fire'],
    [7000, { ready: true }, 'super'],
    [16_000, {}, 'super'],
    [16_001, {}, null],
    [17_000, { supers: 1 }, null, 'super'],
  ];
  // Changes add up on the same `hero`. The coach copies the hero when first seen, so later changes
  // do not shift its starting point.
  for (const [now, change, show, deed] of script)
    expect(update(state, Object.assign(hero, change), now), `${now}`).toEqual({
      show,
      events: deed ? [deed] : [],
    });
});

// The hero is a blazelion throughout. With fewer models one species may fill two parts, as the
// irongrove does. When a part cannot be filled, `why` names it.
it.each([
  [
    SPECIES_IDS,
    { biome: 'rubble', rules: { foeSp: 'thornstag', staticSp: 'aquaserpent', moverSp: 'aquaserpent' } },
  ],
  [
    ['blazelion', 'irongrove', 'voltfox'],
    { rules: { foeSp: 'irongrove', staticSp: 'irongrove', moverSp: 'voltfox' } },
  ],
  [['blazelion', 'irongrove'], { why: 'no-mesh-for-moverSp' }],
  [['blazelion'], { why: 'no-mesh-for-foeSp' }],
  [[], { why: 'hero-has-no-mesh' }],
])('the tutorial is cast from the models there are (%#)', (models, casting) => {
  expect(castTutorial('blazelion', models)).toMatchObject(casting);
});

describe('news', () => {
  // Without crystals the save has 204 gems, and 10 crystals add 120. The note is left only where
  // `gemsV2` was not yet set.
  it.each([
    [10, false, 324, 120],
    [10, true, 324, undefined],
    [0, false, 204, undefined],
  ])('%i crystals become gems once (had gems: %s)', (crystals, gemsV2, gems, gemsNote) => {
    const save = guided(5, { crystals, gemsV2 });
    // The first call deletes `crystals`, so the second adds 0 and leaves the note as it was.
    for (const _ of '12') convertCrystals(save);
    expect([save.gems, save.gemsNote, save.gemsV2]).toEqual([gems, gemsNote, true]);
  });

  // Both limits are met exactly: 250 trophies, and three thornstags counting the starter. That is
  // why only the locks decide between the two.
  it('introduces the forge before the nursery, and neither while locked or when found', () => {
    const save = guided(5, { trophies: 250 });
    for (const _ of '12') addCreature(save, 'thornstag');
    const dueWith = (...locked: string[]) => introDue(save, (key) => locked.includes(key));
    expect([dueWith(), dueWith('prism'), dueWith('prism', 'nursery')]).toEqual([
      'forge',
      'nursery',
      undefined,
    ]);
    // An egg under way counts as finding the nursery, whatever the view. The forge is found here
    // only by looking at it.
    addEgg(save, 'voltfox', NOW);
    expect([introsFound(save, 'home'), introsFound(save, 'forge')]).toEqual([
      ['nursery'],
      ['forge', 'nursery'],
    ]);
  });
});
