/*
 * Stages small matches, lets fighters attack in them and reads the outcome from the state and its
 * events. `range` sets up a shooter with foes at given offsets, and `play` advances that state by
 * a number of steps under one input and hands back the events, which eventsOf narrows to one type.
 * A table pins the shots of the mechanics, a sweep runs the species under four sets of options,
 * and single cases cover timing, aim, chaining, lag and cooldown. Successive plays go on from the
 * same state, so their order and step counts matter.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import { connectFlags } from '../../core/flags';
import { SPECIES_IDS } from '../../rules/creatures';
import { type DuelState, deepClone, seedMarkerOf } from '../index';
import { eventsOf, ORIGIN, play, range, STURDY } from '../testing/range';
import { dashStrike } from './dash-strike';
import { ATTACK_MECHANICS } from './mechanics';
import { tickPhasedAttack } from './phased';

/**
 * Aimed by hand along positive x, so autoAim and its random error stay out of the results.
 */
const FIRE = { fire: true, manualAim: true, aim: 0 };

/** Runs of like things in the world, as "count shape damage". */
function inventory({ projectiles, effects }: DuelState): string {
  // A lob is listed by its landing damage, since `meteDmg` comes first and a missing or zero one
  // gives way to `dmg`. Zones show `dmg`, or `dps` where they have none, and other effects are
  // left out.
  const things = [
    ...projectiles.map((shot) => `${shot.shape} ${shot.meteDmg || shot.dmg}`),
    ...effects.flatMap((effect) =>
      effect.kind === 'zone' ? `${effect.mode} ${effect.dmg ?? effect.dps}` : [],
    ),
  ];
  // A Set keeps the order of first appearance, so the text follows the order of the lists,
  // projectiles before effects. One "antler 100" and four "blast 35" read "1 antler 100, 4 blast
  // 35".
  return [...new Set(things)]
    .map((thing) => `${things.filter((other) => other === thing).length} ${thing}`)
    .join(', ');
}

describe('a mechanic with its default tuning and 100 damage', () => {
  // With 100 damage put in, the numbers read as percentages. `own` is the shape the test gives the
  // shooter, so it marks shots that take the fighter's own. The comparison covers the whole table,
  // so a new mechanic fails until it has a row.
  const FIRED = {
    combo: '1 swipe 100',
    charge: '1 antler 100',
    lavacharge: '1 antler 100, 4 blast 35',
    clawlunge: '3 clawslash 90',
    pounce: '1 shadowpool 30, 1 pounceclaw 140',
    surge: '1 jet 100',
    riptide: '1 jet 80, 1 tidewave 70',
    chain: '1 chainbolt 100',
    talonbounce: '1 own 100',
    sparkbounce: '1 bounce 90',
    ricochet: '1 bounce 100',
    tetherlash: '1 chainbolt 90',
    markshot: '1 fork 70',
    rearlance: '1 pierce 100, 1 pierce 60',
    antlerfork: '1 bolt 100, 2 bolt 45',
    shotgun: '5 pellet 100',
    gallop: '3 surge 60',
    pressure: '5 torrent 75',
    shockring: '6 thunder 90',
    ricochetclaw: '3 frostclaw 85',
    venomlink: '3 own 100',
    howlecho: '5 howl 100, 4 howl 45',
    bubbletrio: '3 swampshot 55',
    featherfield: '5 wingblade 80',
    gustfan: '1 windblade 100, 2 windblade 60',
    swoop: '2 feather 90',
    veilcurtain: '3 veil 60',
    crosslance: '2 voidlance 100',
    boomerang: '1 boomerang 100',
    foxmine: '1 boomerang 100',
    sawboomerang: '1 boomerang 100',
    tidepair: '1 boomerang 100, 1 wave 60',
    halo: '4 halo 50, 1 own 100',
    quillring: '5 quillring 80',
    orbitburst: '3 ball 60',
    puddle: '1 own 100',
    inkcloud: '1 ink 100',
    sporemine: '1 sporemine 50',
    crystalmine: '1 icebolt 80',
    gravwell: '1 own 60',
    ashburst: '1 own 50',
    reflector: '1 shockring 25',
    thornwall: '9 field 80',
    icewall: '3 stomp 60',
    rootline: '3 rootline 80',
    wallline: '5 thornmine 50',
    thornmine: '2 thornmine 130',
    split: '1 own 130',
    starcluster: '3 meteor 80',
    barrage: '3 drop 210',
  };

  it('fires what its row says', () => {
    const fired = Object.entries(ATTACK_MECHANICS).map(([name, mechanic]) => {
      const { state, hero } = range('voltfox', [[0, 900]]);
      // An empty `starP` makes `tuned` fall back on the default of each key.
      Object.assign(hero, { starP: {}, projShape: 'own' });
      mechanic({ state, fighter: hero, angle: 0, damage: 100, extras: { burnOnHit: 3 } });
      // A phased attack starts in its windup and has no shots yet, so a whole second is ticked
      // before counting.
      tickPhasedAttack(state, hero, 1);
      // Extras are spread last in `shoot`, so a mechanic's own options cannot drop them. An empty
      // list passes here; that shots exist at all is checked by the table.
      expect(
        state.projectiles.every((shot) => shot.burnOnHit === 3),
        `${name} carries the empowered burn`,
      ).toBe(true);
      return [name, inventory(state)];
    });
    expect(Object.fromEntries(fired)).toEqual(FIRED);
  });
});

describe.each([
  ['star attacks', {}],
  ['star attacks without the fixes', { atkFix: false }],
  ['attack profiles', { starAtk: false }],
  ['plain shapes', { funAtk: false }],
])('with %s', (_name, options) => {
  it("every species' attack hurts a foe in front of it and leaves nothing behind for good", () => {
    // Collects the names of failing species, so that a failure says which ones. The foes stand in
    // line at four distances to suit both short and long reaches.
    const failing = SPECIES_IDS.filter((sp) => {
      const { state } = range(
        sp,
        [
          [110, 0],
          [160, 0],
          [230, 0],
          [310, 0],
        ],
        options,
      );
      play(state, 1, { ...FIRE, aimDist: 0.5 });
      // Time for shots, zones and hit logs to run out. Logs are counted below too, as one that
      // stayed behind would pile up over a match.
      play(state, 200);
      const leftovers = state.projectiles.length + state.effects.length + Object.keys(state.hitLogs).length;
      return leftovers > 0 || state.fighters[0].dmgDealt === 0;
    });
    expect(failing).toEqual([]);
  });
});

describe('firing', () => {
  it('waits for the first second, for a whole round of ammo, and for a super begun in the same step', () => {
    for (const [change, input] of [
      [{ t: 0.9 }, {}],
      [{ ammo: 0.5 }, {}],
      [{ superReady: true }, { super: true }],
    ] as const) {
      const { state, hero } = range('voltfox', [[300, 0]]);
      // `t` belongs to the match, while `ammo` and `superReady` belong to the fighter.
      Object.assign('t' in change ? state : hero, change);
      expect(eventsOf(play(state, 1, { ...FIRE, ...input }), 'fire')).toEqual([]);
    }
  });

  it.each(['celestdragon', 'pyroclast'] as const)('charges the super of %s by a lob that lands', (sp) => {
    const { state, hero, target } = range(sp, [[150, 0]], { superRedesign: true });
    // Fired without a manual aim, so the lob has to find the foe by itself.
    play(state, 1, { fire: true });
    // Stops at the landing, before any splinter can hit.
    while (target.dmgTaken === 0 && state.t < 5) play(state, 1);
    expect(hero.superCharge).toBeGreaterThan(0);
  });

  it('keeps a forged aim distance within the range', () => {
    // The aim distance is a share, held between 0 and 1: 50 lands at the full 340 and -3 at the
    // nearest 50. NaN must end at 340 and not spread into the position.
    for (const [aimDist, reach] of [
      [50, 340],
      [-3, 50],
      [Number.NaN, 340],
    ]) {
      const { state } = range('boulderawk', [[0, 900]]);
      play(state, 1, { ...FIRE, aimDist });
      expect(state.projectiles[0].lx - ORIGIN.x).toBeCloseTo(reach);
    }
  });

  it('strings a combo, whose third hit strikes six steps after its press', () => {
    const { state } = range('blazelion', [[0, 900]]);
    // Presses fire for one step, lets go for `steps` more, and gives the combo number of each fire
    // event in that time.
    const pressAndWait = (steps: number) =>
      eventsOf([...play(state, 1, FIRE), ...play(state, steps)], 'fire').map(({ n }) => n);
    // Ample ammo, so that no press has to wait for a reload.
    state.fighters[0].ammo = 9;
    // The third press and five more steps bring no event yet. The next step, the sixth after the
    // press, brings the strike.
    expect([pressAndWait(14), pressAndWait(14), pressAndWait(5)]).toEqual([[1], [2], []]);
    expect(eventsOf(play(state, 1), 'fire')).toMatchObject([{ k: 'combo', n: 3 }]);
  });

  it('chains to two more foes at 60 % and no further', () => {
    const { state, hero } = range(
      'voltfox',
      [
        [200, 0],
        [200, 150],
        [200, 300],
        [200, 450],
      ],
      { starAtk: false },
    );
    play(state, 1, FIRE);
    // Both jumps deal 60 % of the base damage; the second is not cut again. The fourth foe stands
    // as near to the third as the others to each other, so it is the limit that spares it.
    const jump = Math.round(hero._baseDmg * 0.6);
    expect(eventsOf(play(state, 20), 'hit').map(({ idx, dmg }) => [idx, dmg])).toEqual([
      [1, hero._baseDmg],
      [2, jump],
      [3, jump],
    ]);
  });

  it('plants a seed, and lashes to it even in a copy of the match', () => {
    const planted = range('rootkin', [[0, 900]], { funAtk: false }).state;
    play(planted, 1, { ...FIRE, aimDist: 1 });
    play(planted, 20);
    // The seed has to be found from the copied state alone, so a link to an object of the old
    // match would not do.
    const state = deepClone(planted);
    expect(seedMarkerOf(state, state.fighters[0])?.x).toBeCloseTo(ORIGIN.x + 360);
    play(state, 1, FIRE);
    play(state, 21);
    expect(state.projectiles.map((shot) => shot.shape)).toEqual(['thornline2']);
  });
});

describe('a dash strike', () => {
  it.each([
    [0, false],
    [200, true],
  ])('with %i ms of lag hits a foe who has since stepped aside: %s', (latencyMs, isHit) => {
    const { state, hero, target } = range('cinderfox', [[120, 0]]);
    // Twelve steps with the foe in its old place give the match a past to look back on. The two
    // steps after the move are shorter than 200 ms, so the lagged view still reaches back before
    // it.
    play(state, 12, { latencyMs });
    target.y += 80;
    play(state, 2, { latencyMs });
    dashStrike(state, hero, { reach: 200, dmg: 50 });
    expect(STURDY - target.hp).toBe(isHit ? 50 : 0);
    // The dash covers its full reach whether it hits or not.
    expect(hero.x).toBeCloseTo(ORIGIN.x + 200);
  });
});

it('a special needs its flag, and then its cooldown', () => {
  const { state, hero } = range('voltfox', [[100, 0]]);
  // Without the flag the press must not start a cooldown either.
  expect([eventsOf(play(state, 1, { special: true }), 'magic'), hero.specialCd]).toEqual([[], 0]);
  // Registered before the flags are connected, so they are reset even when an assertion below
  // fails, and later tests do not inherit them.
  onTestFinished(() => connectFlags(undefined));
  connectFlags({
    readOverrides: () => ({ specials: true }),
    writeOverrides() {},
    switchedOff: () => null,
    warn() {},
  });
  // The button is held throughout. The first 570 steps allow one cast, and the next 60 bring the
  // second, so the cooldown has to end between the two marks.
  expect(eventsOf(play(state, 19 * 30, { special: true }), 'magic')).toHaveLength(1);
  expect(eventsOf(play(state, 2 * 30, { special: true }), 'magic')).toHaveLength(1);
});
