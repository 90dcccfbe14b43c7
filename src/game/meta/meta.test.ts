import { describe, expect, it } from 'vitest';
import { report } from '../core/report';
import { dayAt, timeToNextDay } from './day-index';
import { migrateSave } from './migrations';
import { newSaveRecord } from './new-save';
import { parseRecord, restoreSave, salvageRecord } from './restore';
import { seasonedSave } from './testing/damaged-saves';

const restored = (stored: object) => restoreSave({ ...stored }, newSaveRecord('New', 'phone'));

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
    expect(migrateSave({ schema: 1, seasonXp: 5 })).toEqual({ schema: 1, seasonXp: 5 });
    expect(migrateSave({ skins: Object.freeze({}) })).toMatchObject({ schema: 1, musicOn: true });
    expect(report.counts()['save.migrate']).toBe(1);
  });

  it('is not taken for damaged, and still has its conversions due', () => {
    const { record, damaged } = restored({
      coins: 7,
      creatures: [{ uid: 'c9', sp: 'voltfox', lvl: 6, evo: true }],
    });
    expect(damaged).toBe(false);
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
    expect(restored(record).damaged).toBe(false);
  });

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
    expect(Object.keys(parseRecord('{"__proto__":{"coins":1},"a":2}'))).toEqual(['a']);
  });
});

it('counts days in steps of 24 hours from local midnight of 1 January 2026', () => {
  const firstTurn = new Date(2026, 0, 2).getTime();
  expect([dayAt(firstTurn - 1), dayAt(firstTurn)]).toEqual([0, 1]);
  expect([timeToNextDay(firstTurn - 185 * 60_000), timeToNextDay(firstTurn - 59_000)]).toEqual([
    '3h 5m',
    '0m',
  ]);
});
