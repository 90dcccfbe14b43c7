/*
 * Plays the classic supers on a test range and checks what they do to a foe at a set distance. A
 * table gives the expected first damage and status for each species, and one parametrised test
 * runs through it, so a changed number in `SUPERS` usually needs a changed row here. Two further
 * tests use Magma Eruption: one for the delay between press and effect, one for damage scaling and
 * the prismatic echo.
 */
import { describe, expect, it } from 'vitest';
import { SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import { _useSuper, type TimedStatuses } from '../index';
import { eventsOf, play, range, STURDY } from '../testing/range';

/**
 * Without a status the status check passes by itself.
 */
type Case = [distance: number, firstDamage: number, status?: keyof TimedStatuses];

/**
 * Thirty steps make a second, so 25 a second is 0.833 a step.
 */
const perStep = (dps: number) => dps / 30;

// biome-ignore format: a table
const CASES: Record<SpeciesId, Case> = {
  blazelion: [150, perStep(25), 'burnT'], aquaserpent: [300, 70, 'wetT'], thornstag: [150, 45, 'slowT'],
  voltfox: [400, 55], stonegolem: [150, 100, 'slowT'], nightraven: [100, 150, 'slowT'],
  embergecko: [400, 35], frostbear: [280, 20, 'frozenT'], leafmantis: [200, perStep(9), 'poisonedT'],
  cryswolf: [120, perStep(11), 'slowT'], shadowpanther: [500, 40, 'slowT'], celestdragon: [200, 130, 'frozenT'],
  magmabull: [400, 90, 'burnT'], krakling: [500, 36, 'frozenT'], steamdrake: [400, 35, 'burnT'],
  cinderfox: [120, 80, 'burnT'], boltpyrax: [280, 90, 'slowT'], lavabeast: [190, 80, 'burnT'],
  ashpanther: [120, perStep(34), 'blindT'], tidewolf: [300, 80, 'wetT'], glacieraptor: [280, 56, 'frozenT'],
  mudgolem: [500, perStep(24), 'slowT'], mistviper: [400, perStep(10), 'poisonedT'], voltstag: [400, 55, 'frozenT'],
  irongrove: [250, 60, 'slowT'], thornraven: [500, 3 * 65, 'poisonedT'], boulderawk: [450, 32, 'slowT'],
  voidwyrm: [330, 68, 'slowT'], gravemoth: [300, 70, 'poisonedT'], scorchtalon: [300, 85, 'burnT'],
  thundermane: [340, 8, 'slowT'], emberveil: [275, 55 + perStep(17), 'burnT'], ashblaze: [500, 80, 'burnT'],
  torrentdrake: [400, 40, 'wetT'], briarblade: [120, 70], thornwolf: [120, 75],
  shockglacer: [400, 45, 'frozenT'], swampserpent: [250, 65, 'slowT'], phantomfang: [160, 115, 'slowT'],
  sparkhorn: [120, 85, 'frozenT'], rootkin: [250, 55, 'slowT'], briarwing: [340, 26, 'poisonedT'],
  galestrike: [200, 22, 'slowT'], voidgale: [320, 92, 'slowT'], gravemoss: [180, 95, 'poisonedT'],
  pyroclast: [500, perStep(17), 'burnT'],
};

describe('the classic supers', () => {
  it.each(SPECIES_IDS)('%s', (sp) => {
    const [distance, firstDamage, status] = CASES[sp];
    const { state, hero, target } = range(sp, [[distance, 0]]);
    // Shorter than one step of 1/30, so the super goes off without a press or a full windup.
    hero.superWindupT = 0.01;
    let first = 0;
    let hadStatus = false;
    // 130 steps are 4.33 seconds. The loop runs on after the first hit because a status may come
    // later: Fire Breath alone lasts 4 seconds, or 120 steps.
    for (let steps = 0; steps < 130; steps++) {
      play(state, 1);
      // Zero is falsy, so this keeps looking until damage appears and then holds that first total.
      first ||= hero.dmgDealt;
      hadStatus ||= status === undefined || target[status] > 0;
    }
    // A burn or a poison given before the foe's own turn already ticks in the same step.
    expect(first - firstDamage).toBeGreaterThan(-1e-9);
    // Whole numbers leave room for one extra tick, up to 10 a second (0.333). Per-step values must
    // match closely, except Ember Trail's, where a hit and a field tick add up.
    expect(first - firstDamage).toBeLessThan(
      Number.isInteger(firstDamage) || sp === 'emberveil' ? 0.34 : 1e-9,
    );
    expect(hadStatus).toBe(true);
  });

  it('go off in the eleventh step after the press', () => {
    const { state, hero } = range('lavabeast', [[100, 0]]);
    hero.superReady = true;
    // The step of the press and ten more must stay silent; the next one carries the event.
    expect(eventsOf([...play(state, 1, { super: true }), ...play(state, 10)], 'super')).toEqual([]);
    expect(eventsOf(play(state, 1), 'super')).toMatchObject([{ name: 'Magma Eruption', nv: 0 }]);
  });

  it('grow with shards and ability, and a prismatic caster echoes them', () => {
    const { state, hero, target } = range('lavabeast', [[100, 0]], {
      players: [
        { sp: 'lavabeast', lvl: 8, stage: 1, prism: 1 },
        { sp: 'voltfox', lvl: 1 },
      ],
    });
    hero.shardDmg = 1.5;
    _useSuper(state, hero);
    // 80 × 1.5 for the shards × 1.2 for the ability is 144. The match is exact, so the echo may
    // not take hp in the same call.
    expect(STURDY - target.hp).toBe(80 * 1.5 * 1.2);
    expect([state.effects.map(({ kind }) => kind), state.projectiles.length, hero.pzOverT]).toEqual([
      ['prismfield'],
      8,
      4,
    ]);
  });
});
