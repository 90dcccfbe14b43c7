/*
 * Pins battle numbers, shard bonuses, attack profiles and specials to exact literals, so a change
 * in the rule tables or in a rounding step shows up here. Most tables go through `toMatchObject`,
 * which checks just the fields a row names. Creatures and operations are plain records handed to
 * the rule functions; shard tests instead change one fighter in place, so the order of their calls
 * matters.
 */
import { describe, expect, it } from 'vitest';
import { applyOps, describeOps, scaleOps, specialOptionsFor } from './abilities';
import { ARCHETYPES, profileFor, sustainedDps } from './attack-profiles';
import {
  abilityCount,
  applyShardLoss,
  applyShardPickup,
  type CreatureLike,
  fighterStats,
  type ShardHolder,
  typeMult,
} from './combat';
import { SPECIES } from './creatures';
import { formFor } from './prism';

describe('battle numbers', () => {
  // Stages 5 and -1 are clamped to 2 and 0. The last row uses `JSON.parse` to get an id past the
  // type check: health and type come from the fallback species, while range and shape are looked
  // up by the raw id and so keep their defaults.
  it.each<[CreatureLike, object]>([
    [
      { sp: 'blazelion', lvl: 1 },
      { max: 130, atk: 34, r: 22, range: 540, projDmg: 12, special: 'burst' },
    ],
    [
      { sp: 'thornstag', lvl: 4, stage: 1 },
      { max: 237, atk: 52, r: 26, range: 360, special: 'heal', specialName: 'Regrowth' },
    ],
    [
      { sp: 'frostbear', lvl: 11, stage: 5 },
      { max: 496, atk: 115, r: 30, stage: 2, speed: 158 * 1.09 },
    ],
    [
      { sp: 'frostbear', lvl: 11, stage: 2, prism: 1 },
      { max: 644, atk: 138, prism: 1 },
    ],
    [
      { sp: 'voltfox', lvl: 9, stage: -1 },
      { stage: 0, special: 'burst', specialName: 'Spark Nip' },
    ],
    [
      JSON.parse('{ "sp": "constructor", "lvl": 1 }'),
      { max: 130, type: 'fire', projShape: 'ball', range: 360 },
    ],
  ])('of %o', (creature, expected) => {
    expect(fighterStats(creature)).toMatchObject(expected);
  });

  it('unlocks the mega ability only at the last stage and level', () => {
    // Each pair is level, then stage. Level 3 at stage 2 still has one ability, and neither 11 at
    // stage 1 nor 10 at stage 2 reaches the third.
    const counts = [
      [3, 2],
      [4, 0],
      [11, 1],
      [10, 2],
      [11, 2],
    ].map(([lvl, stage]) => abilityCount({ sp: 'voltfox', lvl, stage }));
    expect(counts).toEqual([1, 2, 2, 2, 3]);
  });

  // The factors are not symmetric. Ice stands outside the cycle, so it gets 1.25 against water,
  // while water finds ice at neither neighbouring position and gets 1.
  it.each([
    ['fire', 'nature', 1.5],
    ['shadow', 'fire', 1.5],
    ['fire', 'shadow', 0.66],
    ['fire', 'water', 1],
    ['ice', 'water', 1.25],
    ['water', 'ice', 1],
  ])('%s against %s counts %d', (attack, target, factor) => {
    expect(typeMult(attack, target)).toBe(factor);
  });

  it("lays a species' prismatic rider over its type's form", () => {
    const form = formFor(SPECIES, 'cinderfox');
    expect(form.rider).toEqual({ kind: 'burn', t: 3, dps: 7 });
    expect(form.echo.map(({ op }) => op)).toEqual(['field', 'shards', 'overdrive']);
    // A second call must still give three echoes; a form that appended to a shared list would
    // grow.
    expect(formFor(SPECIES, 'cinderfox').echo).toHaveLength(3);
  });
});

describe('shards', () => {
  function holder(type: string, shards: number): ShardHolder {
    const fighter = { type, hp: 300, max: 500, projDmg: 20, range: 300, speed: 100, reload: 0.2 };
    for (let taken = 0; taken < shards; taken++) applyShardPickup(fighter);
    return fighter;
  }

  it('heal by what they add, and give it back when lost', () => {
    const fighter = holder('fire', 6);
    // Each shard adds a tenth of the starting values, without compounding: 500 + 6 × 50 = 800 and
    // 20 + 6 × 2 = 32. Health rises by the same 300.
    expect(fighter).toMatchObject({ max: 800, hp: 600, projDmg: 32 });
    // Asking for more shards than are held stops at zero. Health ends at the restored maximum of
    // 500, and the unlocked ability stays recorded.
    expect(applyShardLoss(fighter, 9)).toBe(0);
    expect(fighter).toMatchObject({ max: 500, hp: 500, projDmg: 20, shardDmg: 1, shardAbility: 'fire' });
  });

  it.each([
    ['water', { range: 360 }],
    ['storm', { speed: 100 * 1.15 }],
    ['earth', { shield: 188 }],
    ['shadow', { ammoMax: 4, reload: 0.2 * 0.85 }],
  ])('unlock the %s ability once, with the fifth', (type, expected) => {
    const fighter = holder(type, 4);
    expect(applyShardPickup(fighter)).toEqual({ shards: 5, unlocked: true, ability: type });
    // Dropping to four and picking up again crosses the threshold twice. A bonus applied both
    // times would take the water range from 360 to 432.
    applyShardLoss(fighter, 1);
    expect(applyShardPickup(fighter).unlocked).toBe(false);
    expect(fighter).toMatchObject(expected);
  });
});

describe('attack profiles', () => {
  it('normalize the damage of the archetypes', () => {
    // Compared by position, so reordering the archetype table fails this too.
    expect(Object.values(ARCHETYPES).map(({ dmgMult }) => dmgMult)).toEqual([
      1, 0.945, 1.379, 0.77, 1.428, 1.26, 1.265,
    ]);
    expect(sustainedDps(null, 10)).toBe(15);
  });

  // A star row replaces the ordinary row instead of merging with it: leafmantis falls from a shot
  // speed factor of 1.2 back to 1. An unknown species takes its archetype from the shape.
  it.each([
    ['nobody', 'ball', true, { archetype: 'standard', reload: 0.14, ammoMax: 3, mechanic: null }],
    ['leafmantis', 'blade', false, { archetype: 'sniper', projSpeedMult: 1.2, mechanic: null }],
    ['leafmantis', 'blade', true, { projSpeedMult: 1, mechanic: 'sawboomerang', starParams: { hover: 0.5 } }],
    ['boulderawk', 'drop', false, { archetype: 'artillery', dmgMult: 1.2, mechanic: null }],
    ['boulderawk', 'drop', true, { mechanic: 'barrage', range: 340 }],
    ['irongrove', 'vine', false, { ammoMax: 4, dmgMult: 0.945, rangeMult: 0.92, botReach: 250 }],
  ])('of %s (%s, star attacks %s)', (sp, shape, star, expected) => {
    expect(profileFor(sp, shape, star)).toMatchObject(expected);
  });
});

describe('specials', () => {
  it('grow longer or harder by tier', () => {
    // Without a damage operation the third tier is the longest one. `buff` is scaled like a
    // duration: 1.5 × 1.7 = 2.55, rounded to 2.6.
    expect(specialOptionsFor('embergecko').map(({ ops }) => ops[0][1])).toEqual([
      { phaseT: 5, buff: 1.5, buffT: 4 },
      { phaseT: 7, buff: 2.1, buffT: 5.6 },
      { phaseT: 8.5, buff: 2.6, buffT: 6.8 },
    ]);
    // A damage operation selects the harder third tier, with damage × 1.6 and times × 1.15; the
    // radius of 200 is left alone.
    expect(specialOptionsFor('stonegolem')[2]).toEqual({
      name: 'Earthshake III',
      ops: [
        ['D', 200, 80, { frozenT: 2.3 }],
        ['S', { damageReductionT: 4 }],
      ],
      desc: 'Hits nearby foes for 80 damage with a freeze; you gain damage reduction. Hits much harder.',
    });
    // Missing timers must pass through as null, since scaling them would throw.
    expect(scaleOps([['D', 100, 10, null]], 2, 2)).toEqual([['D', 100, 20, null]]);
    expect(specialOptionsFor('nobody')).toEqual([]);
  });

  it('describe themselves, naming each effect once', () => {
    expect(
      describeOps([
        ['A', { slowT: 1, blindT: 1 }],
        ['N', 9, { slowT: 2, wetT: 1 }],
      ]),
    ).toBe('Afflicts nearby foes with a slow, blindness and a soak (bonus shock dmg).');
    // `buff` is a factor without wording of its own; `buffT` is what names an attack boost.
    expect(
      describeOps([
        ['DASH', 9],
        ['S', { buff: 2 }],
      ]),
    ).toBe('You gain a forward dash.');
    expect(describeOps([])).toBe('A signature move.');
  });

  it('run their operations in order', () => {
    const calls: unknown[] = [];
    const note = (...values: unknown[]) => void calls.push(values);
    // One recorder serves all five callbacks, so `calls` keeps a single sequence. The dash's 40
    // and 22 are constants added by `applyOps`, not part of the operation.
    applyOps(specialOptionsFor('sparkhorn')[0].ops, {
      selfBuff: note,
      allFoes: note,
      near: note,
      aoeDamage: note,
      dash: note,
    });
    expect(calls).toEqual([
      [200, 40, 22],
      [150, { dizzyT: 3.5 }],
    ]);
  });
});
