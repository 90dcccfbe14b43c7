/*
 * Follows a stored save through its whole way back into the game: salvaging broken text, migrating
 * an old record, and restoring it against a new one. Each stage is tried with spoiled input and
 * must keep as much as it can while telling damage from mere age. A first test holds the list of
 * save fields to the parts that declare them. Two short tests at the end cover the counting of
 * days and of winning streaks.
 */
import { describe, expect, it } from 'vitest';
import { report } from '../core/report';
import { dayAt, timeToNextDay } from './day-index';
import { migrateSave } from './migrations';
import { newSaveRecord } from './new-save';
import { parseRecord, restoreSave } from './restore';
import { salvageRecord } from './salvage';
import { SAVE_FIELDS } from './save-record';
import { recordOutcome } from './streak';
import { HOSTILE, seasonedSave } from './testing/damaged-saves';

/**
 * The spread hands over a copy, so a change to a top-level field doesn't reach the test's own
 * object.
 */
const restored = (stored: object) => restoreSave({ ...stored }, newSaveRecord('New', 'phone'));

it('is made of every part, and no two parts name the same field', () => {
  const files = import.meta.glob<Record<string, object>>('./save/parts/*.ts', { eager: true });
  // A file's name leads to its export: `matches.ts` must export `MATCHES`, and a dash becomes an
  // underscore. A part that breaks this pattern fails here, because `Object.keys` throws on
  // undefined.
  const fieldsOfParts = Object.entries(files).flatMap(([path, exported]) => {
    const name = path.replace(/^.*\/|\.ts$/g, '').replaceAll('-', '_');
    return Object.keys(exported[name.toUpperCase()]);
  });
  // Sorting keeps duplicates, so a field named by two parts makes the left list longer than the
  // right.
  expect(fieldsOfParts.sort()).toEqual(Object.keys(SAVE_FIELDS).sort());
});

describe('an old record', () => {
  it.each([
    [{ schema: -3 }, { schema: 1, sfxOn: true, equippedTitle: null }],
    [{ schema: 'abc' }, { schema: 1, ftue: { active: true } }],
    [
      { wins: 3, tutorialDone: true },
      { ftue: { active: false }, welcomeDone: true },
    ],
    [
      { daily: { last: 5, streak: 45 } },
      {
        daily: {
          cycleDay: 30,
          freezes: 2,
          emergencySaveLast: -9999,
          titlesUnlocked: ['committed_explorer', 'reliable_trainer'],
        },
      },
    ],
    [{ skins: { global: 'gold' } }, { skins: { owned: ['gold'] } }],
    [{ skins: { global: 'none' } }, { skins: { owned: [] } }],
    [{ creatures: [{ evo: true }, null] }, { creatures: [{ stage: 1 }, null] }],
    [{ battleTrack: 'shuffle' }, { battleTrack: 'banners-of-ash' }],
    [{ battleTrack: 'shuffle', battleTrackPicked: true }, { battleTrack: 'shuffle' }],
    [
      { seasonXp: 900, seasonClaimed: [1] },
      { seasonXp: 0, seasonClaimed: [], seasonV2: true },
    ],
  ])('%j becomes %j', (old, current) => {
    expect(migrateSave(old)).toMatchObject(current);
  });

  it('is migrated once, and a step that fails does not stop the others', () => {
    // Schema 1 marks the record as converted, so its season XP stays, while in an unmarked record
    // above it is set to 0.
    expect(migrateSave({ schema: 1, seasonXp: 5 })).toEqual({ schema: 1, seasonXp: 5 });
    // Writing to a frozen object throws in a module. The failure is reported once, and `musicOn`
    // is set all the same.
    expect(migrateSave({ skins: Object.freeze({}) })).toMatchObject({ schema: 1, musicOn: true });
    expect(report.counts()['save.migrate']).toBe(1);
  });

  it('is not taken for damaged, and still has its conversions due', () => {
    const { record, damaged } = restored({
      coins: 7,
      creatures: [{ uid: 'c9', sp: 'voltfox', lvl: 6, evo: true }],
    });
    expect(damaged).toBe(false);
    // The id counter catches up with `c9`, so that new ids start beyond it, and `evo` has become
    // stage 1. `gemsV2` is false, which leaves that conversion to be done.
    expect(record).toMatchObject({
      coins: 7,
      _uid: 9,
      gemsV2: false,
      creatures: [{ uid: 'c9', stage: 1, xp: 0 }],
    });
  });
});

describe('restoring', () => {
  it('leaves a sound save exactly as it is, fields of other versions included', () => {
    const stored = { ...seasonedSave(), novelty: [1] };
    expect(restored(stored)).toEqual({ record: stored, damaged: false });
  });

  it('sets aside an unknown species, takes back a known one, and never shares an id', () => {
    // `constructor` is a name that plain objects inherit, so a lookup that isn't limited to own
    // keys would take it for a species. The second `c1` becomes `c8`, because `c7` still belongs
    // to the creature set aside.
    const { record, damaged } = restored({
      creatures: [
        { uid: 'c1', sp: 'voltfox' },
        { uid: 'c1', sp: 'krakling' },
        { uid: 'c7', sp: 'constructor' },
      ],
      creaturesSetAside: [{ uid: 'c5', sp: 'thornstag' }],
    });
    expect(damaged).toBe(true);
    expect(record.creatures.map(({ uid, sp }) => `${uid} ${sp}`)).toEqual([
      'c1 voltfox',
      'c8 krakling',
      'c5 thornstag',
    ]);
    expect(record.creaturesSetAside).toMatchObject([{ uid: 'c7' }]);
    // Restoring the result again finds nothing to mend: one pass is enough.
    expect(restored(record).damaged).toBe(false);
  });

  // An object with `toString: 1` throws when it is turned into a string, so a check that converts
  // first would fail instead of finding the damage.
  it.each([
    [{ roadEggSp: 7, activeMissions: 'no' }, ['roadEggSp', 'activeMissions']],
    [{ avatarImg: { toString: 1 }, iconBg: { toString: 1 } }, ['avatarImg', 'iconBg']],
    [{ sanctuary: { unseenUpgrades: 3 } }, ['sanctuary.unseenUpgrades']],
  ])('takes %j for damage', (spoiled, paths) => {
    const { record, damaged } = restored({ ...seasonedSave(), ...spoiled });
    expect(damaged).toBe(true);
    for (const path of paths) expect(record).not.toHaveProperty(path);
  });

  it('checks a creature that comes back like any other', () => {
    // Neither the id nor the level is usable here: the creature comes back with a new id and at
    // level 1.
    const creaturesSetAside = [{ uid: { toString: 1 }, sp: 'krakling', lvl: HOSTILE }];
    const { record } = restored({ ...seasonedSave(), creaturesSetAside });
    expect(record.creatures.at(-1)).toMatchObject({ uid: 'c5', sp: 'krakling', lvl: 1 });
  });

  it('gives the starters to a save without creatures', () => {
    const { record } = restored({ ...seasonedSave(), creatures: [] });
    // The starters' ids go on at `c5` and don't begin again at `c1`.
    expect(record.creatures.map(({ uid }) => uid)).toEqual(['c5', 'c6', 'c7']);
  });

  it('loses next to nothing to one bad character, wherever it stands', () => {
    const save = seasonedSave();
    const text = JSON.stringify(save);
    // `JSON.parse` rejects a leading byte order mark, but salvaging must lose nothing to it.
    expect(salvageRecord(`\uFEFF${text}`)).toEqual(save);
    // A raw control character is illegal everywhere in JSON, so each pass breaks the text at one
    // place, be it in a name, a value or a bracket.
    for (let at = 0; at < text.length; at++) {
      const rescued = salvageRecord(`${text.slice(0, at)}\u0001${text.slice(at + 1)}`) ?? {};
      const lost = Object.entries(save).filter(
        ([name, value]) => JSON.stringify(rescued[name]) !== JSON.stringify(value),
      );
      expect(lost.length, `at ${at}: ${lost.map(([name]) => name)}`).toBeLessThanOrEqual(2);
      const { creatures } = restored(rescued).record;
      // Only creatures whose id was in the original save count, not any that restoring hands out.
      const kept = creatures.filter(({ uid }) => save.creatures.some((creature) => creature.uid === uid));
      expect(kept.length, `creatures at ${at}`).toBeGreaterThanOrEqual(3);
    }
  });

  // The unfinished `12` is dropped, as more digits may have followed. Complete elements of a
  // broken list are kept, and brackets inside a string don't count as structure. Reading ends at
  // garbage, so `d` is lost although it is sound. Text without one complete field gives null.
  it.each([
    ['{"a":1,"coins":12', { a: 1 }],
    ['{"a":"x,}\\"","b":[{"c":1},{"d"', { a: 'x,}"', b: [{ c: 1 }] }],
    ['{"a":1,"b":2,"c":###,"d":4}', { a: 1, b: 2 }],
    ['{', null],
    ['[1,2,', null],
  ])('salvages %s', (text, record) => {
    expect(salvageRecord(text)).toEqual(record);
  });

  it('drops a field that would replace a prototype', () => {
    // `JSON.parse` makes `__proto__` an ordinary own key, but copying it by assignment would swap
    // the prototype of the target.
    expect(Object.keys(parseRecord('{"__proto__":{"coins":1},"a":2}'))).toEqual(['a']);
  });
});

it('counts days in steps of 24 hours from local midnight of 1 January 2026', () => {
  const firstTurn = new Date(2026, 0, 2).getTime();
  // One millisecond before 2 January is still day 0.
  expect([dayAt(firstTurn - 1), dayAt(firstTurn)]).toEqual([0, 1]);
  // 185 minutes read as 3h 5m, and 59 seconds are cut down to 0m.
  expect([timeToNextDay(firstTurn - 185 * 60_000), timeToNextDay(firstTurn - 59_000)]).toEqual([
    '3h 5m',
    '0m',
  ]);
});

it('counts a streak until a loss, and calls no first damage a record', () => {
  const save = { wins: 5, resultsMeta: { streak: 0, bestDmg: 0 } };
  // The calls run in order on one save, so each builds on the last. The first 100 exceeds a best
  // of 0 without being called a record; 140.4 is one, and is stored as 140.
  expect([
    recordOutcome(save, true, 100),
    recordOutcome(save, true, 140.4),
    recordOutcome(save, false, 90),
  ]).toMatchObject([
    { streak: 1, isPersonalBest: false },
    { streak: 2, isPersonalBest: true },
    { streak: 0, isPersonalBest: false },
  ]);
  expect(save.resultsMeta.bestDmg).toBe(140);
});
