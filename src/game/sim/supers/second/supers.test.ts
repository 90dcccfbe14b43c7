// Every redesigned super, cast for real by a fighter that faces +x at idle foes.
import { describe, expect, it } from 'vitest';
import { SPECIES_IDS, type SpeciesId } from '../../../rules/creatures';
import { TICK_HZ } from '../../constants';
import { eventsOf } from '../../testing/range';
import { openGround, player, press } from '../../testing/scene';
import type { DuelEvent, DuelState, Fighter, MinionKind, TimedStatuses } from '../../types';

type Status = keyof TimedStatuses;

/**
 * What one species is expected to do. An absent field means that nothing of the kind may happen,
 * so an extra hit, status or burst fails the test. The exception is foeAt: without it the foe may
 * end up anywhere.
 */
interface Case {
  /** Where the foes stand: ahead of the caster, and aside. */
  foes: [ahead: number, aside?: number][];
  /** The damage of every hit, in order. */
  hits?: number[];
  /** Damage by fields, over all foes. */
  wear?: number;
  /** The statuses that foes suffer, and the caster gains. */
  foe?: Status[];
  self?: Status[];
  /**
   * The complete list of spawns, so a super that adds a second kind or one too many fails.
   */
  minions?: [kind: MinionKind, count: number];
  /**
   * Counts the zburst events of the whole run, whether or not a blast hits anyone; the hailstorm
   * shows 10 with its foe out of reach.
   */
  bursts?: number;
  /** Where the caster and the first foe end up, ahead of the caster's start. */
  casterAt?: number;
  /**
   * Only the first foe is measured, with a margin of 12, while the caster's place has to fit
   * within 1.
   */
  foeAt?: number;
  /** The caster's stats just after the cast, as factors. */
  form?: Partial<Record<'r' | 'speed' | 'reload' | 'range' | 'projDmg', number>>;
}

/**
 * Writes out a run of equal hits: times(3, 16) gives 16, 16, 16.
 */
const times = (count: number, damage: number) => Array<number>(count).fill(damage);

// biome-ignore format: one line a species
const CASES: Record<SpeciesId, Case> = {
  blazelion: { foes: [[100]], minions: ['cub', 2], hits: times(20, 14), foe: ['burnT'] },
  aquaserpent: { foes: [[300], [700]], hits: [70, 70], foe: ['wetT'] },
  thornstag: { foes: [[170, -40], [280]], hits: [0, 0, 40], foe: ['slowT'] },
  voltfox: { foes: [[300], [500], [700], [900]], hits: [45, 34, 26] },
  stonegolem: { foes: [[600]], minions: ['post', 3], self: ['damageReductionT'] },
  nightraven: { foes: [[400]], minions: ['crow', 3], hits: times(3, 16), self: ['invisibleT'] },
  embergecko: { foes: [[290, 74]], hits: [50], foe: ['burnT'], bursts: 1 },
  frostbear: { foes: [[900]], bursts: 10 },
  leafmantis: { foes: [[600]], form: { r: 1.1, speed: 1.2, projDmg: 1.4, reload: 0.85 } },
  cryswolf: { foes: [[100]], minions: ['totem', 1], wear: 53, foe: ['slowT'] },
  shadowpanther: { foes: [[400]], hits: [20, 25], foe: ['slowT'], self: ['invincibleT', 'invisibleT'], casterAt: 462, bursts: 1 },
  celestdragon: { foes: [[320], [320, -150]], hits: [40, 35], foe: ['frozenT'], bursts: 6 },
  magmabull: { foes: [[200], [400]], hits: [90, 90], foe: ['burnT'] },
  krakling: { foes: [[400]], hits: [36], foe: ['frozenT', 'slowT'], self: ['damageReductionT'], foeAt: 285, bursts: 1 },
  steamdrake: { foes: [[106]], wear: 12, foe: ['slowT'], foeAt: 330 },
  cinderfox: { foes: [[460]], hits: [60], foe: ['burnT'], self: ['invincibleT'], casterAt: 380, bursts: 1 },
  boltpyrax: { foes: [[360, 80]], hits: [70], foe: ['frozenT'], self: ['invincibleT'], casterAt: 369, bursts: 1 },
  lavabeast: { foes: [[160]], hits: [55], wear: 20, foe: ['burnT'], bursts: 3 },
  ashpanther: { foes: [[300]], wear: 36, foe: ['blindT'], self: ['invincibleT', 'invisibleT'], casterAt: 300, foeAt: 0 },
  tidewolf: { foes: [[260]], wear: 39, foe: ['slowT', 'wetT'] },
  glacieraptor: { foes: [[600]], minions: ['post', 3] },
  mudgolem: { foes: [[400], [540]], wear: 240, foe: ['slowT'] },
  mistviper: { foes: [[336]], wear: 20, foe: ['poisonedT', 'slowT'] },
  voltstag: { foes: [[150]], minions: ['post', 2], wear: 226, foe: ['slowT'] },
  irongrove: { foes: [[400]], minions: ['post', 8], hits: [30] },
  thornraven: { foes: [[400]], hits: times(3, 37), foe: ['poisonedT', 'slowT'], self: ['damageReductionT'], bursts: 3 },
  boulderawk: { foes: [[450]], hits: [50], wear: 12, foe: ['slowT', 'dizzyT'], bursts: 5 },
  voidwyrm: { foes: [[300]], wear: 89, foeAt: 310 },
  gravemoth: { foes: [[500]], hits: [24], foe: ['poisonedT'], self: ['slowT'] },
  scorchtalon: { foes: [[100]], hits: [40, 50], foe: ['burnT'], self: ['invincibleT'], bursts: 2 },
  thundermane: { foes: [[300]], minions: ['turret', 1], hits: times(7, 11), foe: ['slowT'] },
  emberveil: { foes: [[120, 30]], hits: [55], wear: 72, foe: ['burnT'], self: ['invincibleT'], casterAt: 240 },
  ashblaze: { foes: [[400]], hits: [70, 25], foe: ['burnT'], self: ['invisibleT'], bursts: 2 },
  torrentdrake: { foes: [[300]], wear: 40, foe: ['slowT', 'wetT'] },
  briarblade: { foes: [[200], [400], [600], [800], [800, 200], [800, 400]], hits: [50, 40, 32, 26, 21] },
  thornwolf: { foes: [[600]], form: { r: 1.2, speed: 0.92, projDmg: 1.4, range: 1.25 } },
  shockglacer: { foes: [[260]], wear: 23, foe: ['slowT'] },
  swampserpent: { foes: [[200]], hits: [40], foeAt: -90 },
  phantomfang: { foes: [[600]], minions: ['ghost', 2] },
  sparkhorn: { foes: [[400], [376, 137]], minions: ['herd', 3], hits: [40, 40], foe: ['frozenT'] },
  rootkin: { foes: [[300]], hits: [25], foe: ['frozenT'], foeAt: 70 },
  briarwing: { foes: [[300]], minions: ['turret', 1], hits: times(4, 24), foe: ['poisonedT', 'slowT'] },
  galestrike: { foes: [[300]], wear: 41 },
  // A foe that stays in the door is sent back and forth whenever its lock runs out.
  voidgale: { foes: [[320]], hits: [40], foe: ['slowT'], bursts: 2 },
  gravemoss: { foes: [[120]], minions: ['shroom', 3], wear: 216, foe: ['poisonedT'] },
  pyroclast: { foes: [[400]], hits: times(3, 40), wear: 94, foe: ['burnT', 'slowT'], bursts: 3 },
};

/**
 * Statuses outside this list go unnoticed, so a super that brings a new one needs an entry here
 * before a case can expect it.
 */
const WATCHED: Status[] = [
  'burnT',
  'poisonedT',
  'frozenT',
  'slowT',
  'wetT',
  'blindT',
  'dizzyT',
  'invincibleT',
  'invisibleT',
  'damageReductionT',
];
const START = { x: 400, y: 750 };
/**
 * Has to outlast the longest super, since the last check wants an empty field. The cubs live for
 * 10 seconds and the mines lie for 9.1.
 */
const SECONDS = 11;

/**
 * The caster is always fighter 0 and the foes follow in the order of the case. With the aim at 0,
 * ahead is +x and aside is +y.
 */
function stage(sp: SpeciesId, foes: Case['foes']): DuelState {
  const state = openGround({ superRedesign: true, players: [player({ sp }), ...foes.map(() => player())] });
  Object.assign(state.fighters[0], START, { aim: 0, superReady: true });
  foes.forEach(([ahead, aside = 0], index) => {
    // With 5000 health a foe outlives the damage listed in its case, so it can go on taking hits
    // to the end.
    Object.assign(state.fighters[index + 1], { x: START.x + ahead, y: START.y + aside, hp: 5000, max: 5000 });
  });
  return state;
}

/** Burns and poisons are noted and put out at once, so that all other damage is the super's own. */
function watch(state: DuelState) {
  const [caster] = state.fighters;
  // The super is pressed once; the ticks after that are idle. The events of this first press are
  // kept too, or an early hit would be missing from the list.
  const events: DuelEvent[] = [...press(state, { super: true })];
  const seen = { foe: new Set<Status>(), self: new Set<Status>(), events, afterCast: caster };
  for (let tick = 0; tick < SECONDS * TICK_HZ; tick++) {
    const fresh = press(state);
    events.push(...fresh);
    // Copied at once, because fighters change in place and a form wears off before the run ends. A
    // mere reference would show the restored stats.
    if (eventsOf(fresh, 'super').length > 0) seen.afterCast = { ...caster };
    for (const fighter of state.fighters) {
      // Statuses have to be read before the burn and poison below are cleared, or those two would
      // not be seen.
      for (const status of WATCHED)
        if (fighter[status] > 0) seen[fighter === caster ? 'self' : 'foe'].add(status);
      fighter.burnT = 0;
      fighter.poisonedT = 0;
    }
  }
  return seen;
}

/**
 * A matcher that can stand inside an expected object, so one comparison covers exact and
 * approximate fields alike.
 */
const near = (expected: number, margin: number) =>
  expect.toSatisfy((value: number) => Math.abs(value - expected) <= margin, `about ${expected}`);
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

describe.each(SPECIES_IDS)('the super of %s', (sp) => {
  it('does what its row says, and leaves nothing behind', () => {
    const {
      foes,
      hits = [],
      wear = 0,
      foe = [],
      self = [],
      minions,
      bursts = 0,
      casterAt = 0,
      foeAt,
      form = {},
    } = CASES[sp];
    const state = stage(sp, foes);
    const [caster, ...others] = state.fighters;
    // A copy, as the same caster object goes through the whole run and is compared with this
    // afterwards.
    const before: Fighter = { ...caster };
    const seen = watch(state);
    // Hits of 0 are kept as well, as for the vine snare with its 0, 0, 40.
    const dealt = eventsOf(seen.events, 'hit').map(({ dmg }) => dmg);

    // Wear is what the foes lost beyond their hits. The lava pool deals three hits of 40 and takes
    // 214 in all, which leaves 94. Statuses are sorted on both sides, as the order in which they
    // appear doesn't matter.
    expect({
      hits: dealt,
      wear: sum(others.map(({ dmgTaken }) => dmgTaken)) - sum(dealt),
      foe: [...seen.foe].sort(),
      self: [...seen.self].sort(),
      minions: eventsOf(seen.events, 'minion').flatMap(({ k, kd }) => (k === 'spawn' ? [kd] : [])),
      bursts: eventsOf(seen.events, 'atkfx').filter(({ k }) => k === 'zburst').length,
      casterAt: caster.x - START.x,
      foeAt: others[0].x - START.x,
    }).toEqual({
      hits,
      wear: near(wear, wear > 0 ? 3 : 1e-6),
      foe: foe.sort(),
      self: self.sort(),
      minions: minions ? Array(minions[1]).fill(minions[0]) : [],
      bursts,
      casterAt: near(casterAt, 1),
      foeAt: foeAt === undefined ? expect.any(Number) : near(foeAt, 12),
    });
    // Just after the cast each factor has to fit within 0.05; a stat that the case doesn't name
    // has to stay at 1. At the end the stats must equal the old ones exactly, so a form may leave
    // no rounding behind.
    for (const stat of ['r', 'speed', 'reload', 'range', 'projDmg'] as const) {
      expect(seen.afterCast[stat] / before[stat], stat).toBeCloseTo(form[stat] ?? 1, 1);
      expect(caster[stat], stat).toBe(before[stat]);
    }
    // Zones, minions and shots must all have run out by themselves within the watched time.
    expect([state.effects, state.minions, state.projectiles]).toEqual([[], [], []]);
  });
});
