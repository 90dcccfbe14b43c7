/*
 * Checks the simulation mostly from outside: a match is created with `createDuel` or `range`,
 * advanced with `play`, and judged by its state, its events or its snapshot. Some tests call inner
 * functions such as `kill` and `setModifier`, or write straight into a fighter, to reach a
 * situation without playing up to it. Durations are given as counts of steps, thirty to the
 * second, so 240 steps are eight seconds. Where chance plays a part, fixed seeds or ranges of
 * seeds keep the runs repeatable.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import { keysOf } from '../core/records';
import { randomStream } from '../core/rng';
import { TIMED_STATUSES } from '../rules/data/statuses';
import { kill } from './combat/elimination';
import { clearModifier, setModifier } from './combat/modifiers';
import { assignSpawns } from './fighters/start-positions';
import {
  blankInput,
  createDuel,
  type DuelOptions,
  genArena,
  kinematicsOf,
  obstaclePenetration,
  predictionView,
  predictMove,
  sanitizeInput,
  setServerSwitches,
  snapshot,
  step,
} from './index';
import { eventsOf, ORIGIN, play, range } from './testing/range';

/**
 * The players are alike except for what `more` returns for their index. It is spread last, so it
 * can also replace the character and the level.
 */
const squad = (count: number, more: (idx: number) => object = () => ({})) =>
  Array.from({ length: count }, (_, idx) => ({ sp: 'voltfox' as const, lvl: 5, ...more(idx) }));

describe('creating a match', () => {
  it('without options gives the default pair on a small random arena', () => {
    const { W, fighters, ring } = createDuel();
    expect([W, fighters.map(({ sp }) => sp), ring.target, ring.shrinkDur]).toEqual([
      950,
      ['blazelion', 'aquaserpent'],
      180,
      150,
    ]);
  });

  it('treats unknown and inherited ids as none', () => {
    // Every plain object inherits a `constructor` key, so a bare lookup by that id would find a
    // function instead of nothing. Going through `JSON.parse` gets the ill-typed options past the
    // compiler.
    expect(createDuel(JSON.parse('{ "mapId": "constructor", "mapEdges": false }'))).toEqual(createDuel());
    expect(createDuel({ arenaKind: 'duel:constructor' }).arena.biome).toBe('stone');
  });

  it.each([
    [{ lvl: undefined }, { lvl: 1 }],
    [{ lvl: '7', stage: Number.NaN, specialTier: -3 }, { lvl: 1 }],
    [{ lvl: 1e6 }, { lvl: 11 }],
    [{ sanc: { atk: 1e9, hp: 1e9, magic: 'x' } }, { sanc: { atk: 20, hp: 20 } }],
    [{ skill: Number.NaN, botStyle: 'constructor' }, {}],
    [{ skill: 40 }, { skill: 1 }],
    [{ sp: 'constructor', name: 7, team: {} }, { sp: 'blazelion' }],
  ])('takes a player with %j for one with %j', (forged, sound) => {
    const fightersOf = (fields: object) =>
      createDuel({ players: squad(2, () => ({ isBot: true, ...fields })) }).fighters;
    // Whole fighters are compared, so a forged value that leaks into any field fails the test, not
    // just one in the field it was given for.
    expect(fightersOf(forged)).toEqual(fightersOf(sound));
  });

  it("leaves the bots' characters alone when other things are switched on or one style is given", () => {
    const characters = (options: DuelOptions) =>
      createDuel({ players: squad(6, () => ({ isBot: true })), ...options }).fighters.map(
        ({ personality }) => personality,
      );
    const players = squad(6, (idx) => ({ isBot: true, botStyle: idx === 0 ? 'keeper' : undefined }));
    // All six characters are compared, including that of the first bot, which is the one with a
    // style of its own.
    expect(characters({ shards: true, elemZones: true, players })).toEqual(characters({}));
  });

  it('gives mates consecutive spawns, and the last one to whoever is left over', () => {
    // Team 1 comes first and takes `a` and `b` for its members at 0 and 2. Team 0 gets `c` for the
    // member at 1, and as no spawn is left, the member at 3 gets `c` as well.
    expect(assignSpawns([1, 0, 1, 0], ['a', 'b', 'c'])).toEqual(['a', 'c', 'b', 'c']);
  });

  it('starts nobody inside a power crate', () => {
    for (let seed = 0; seed < 20; seed++) {
      const state = createDuel({ seed, mapId: 'oasis-clash', shards: true, players: squad(10) });
      for (const { x, y, r, type } of state.fighters)
        expect(obstaclePenetration(state, x, y, r, type)).toBeCloseTo(0);
    }
  });

  it('mirrors a themed arena through its centre', () => {
    for (let seed = 0; seed < 20; seed++) {
      const { obstacles, bushes } = genArena({
        seed,
        W: 1500,
        H: 900,
        shards: true,
        arenaKind: 'duel:verdant',
      });
      const things = [...obstacles, ...bushes];
      // A thing at x, y and its mirror image at 1500 - x, 900 - y add up to 2400, so the mean of x
      // + y over all things must be 1200.
      expect(things.reduce((sum, { x, y }) => sum + x + y, 0) / things.length).toBeCloseTo(750 + 450);
    }
  });

  it('asks the options, then the environment of a server, then the flags', () => {
    // The switches outlive the test that sets them. Resetting them in this hook, and not on the
    // last line, also covers a failed expectation, which would otherwise change the matches of
    // later tests.
    onTestFinished(() => setServerSwitches(null));
    expect(createDuel()).toMatchObject({ funAtk: true, starAtk: true, atkFix: true, sr2: true });
    setServerSwitches({ MV_SUPER_REDESIGN: '0' });
    expect(createDuel()).toMatchObject({ starAtk: true, atkFix: false, sr2: false });
    // `funAtk: false` overrules an explicit `starAtk: true`, while `superRedesign: true` outranks
    // the '0' that the environment still holds.
    expect(createDuel({ funAtk: false, starAtk: true, superRedesign: true })).toMatchObject({
      starAtk: false,
      sr2: true,
    });
  });
});

it('input from outside comes out finite, in range and with known fields only', () => {
  expect([null, 7, 'x'].map(sanitizeInput)).toEqual(Array(3).fill(blankInput()));
  const forged = {
    mx: 5,
    my: -Infinity,
    aim: Number.NaN,
    manualAim: 'yes',
    aimDist: 9,
    latencyMs: 1e9,
    hp: 1,
  };
  // The infinite `my` becomes 0 and not -1, because values that are not finite are replaced before
  // the clamp. The finite 5 is clamped to 1, and `hp` is dropped as an unknown field.
  expect(sanitizeInput(forged)).toEqual({
    ...blankInput(),
    mx: 1,
    manualAim: true,
    aimDist: 1,
    latencyMs: 400,
  });
  // The remainder of a division by four whole turns stays below about 25.13, hence the 26.
  expect(Math.abs(sanitizeInput({ aim: 1e308 }).aim ?? Number.NaN)).toBeLessThan(26);
  // Numeric strings are not converted. An optional field with an unusable value is left out and
  // gets no default.
  expect(sanitizeInput({ aimDist: '1', latencyMs: Number.NaN })).toEqual(blankInput());
});

describe('a step', () => {
  it('dashes for nine steps at three times the speed, and again 91 steps later', () => {
    const { state, hero } = range('voltfox', [[0, 900]]);
    play(state, 1, { dash: true });
    play(state, 12);
    // Thirteen steps have been played but nine count, as the hero stands still once the dash is
    // over.
    expect(hero.x - ORIGIN.x).toBeCloseTo((9 * 3 * hero.speed) / 30);
    // These 78 steps bring the count to 91 with the dash held down throughout. The next step is
    // the 92nd, 91 after the one that began the first dash.
    expect(eventsOf(play(state, 78, { dash: true }), 'dash')).toEqual([]);
    expect(eventsOf(play(state, 1, { dash: true }), 'dash')).toHaveLength(1);
  });

  it('calls it a draw when the last two fall together, and then changes nothing any more', () => {
    const { state } = range('voltfox', [[300, 0]]);
    // With so little health left, the burn finishes both in the same step.
    for (const fighter of state.fighters) Object.assign(fighter, { hp: 0.1, burnT: 1, regenDelay: 3 });
    play(state, 1);
    // The fallen are placed one after the other even within one step, so their places differ and
    // the draw shows only in `winner`.
    expect([state.winner, state.fighters.map(({ placement }) => placement)]).toEqual([-1, [2, 1]]);
    const ended = JSON.stringify(state);
    expect(JSON.stringify(step(state))).toBe(ended);
  });

  it('brings a duo member back after eight seconds, unless the mate falls too', () => {
    const state = createDuel({
      teamMode: true,
      duos: true,
      ring: { shrinkStart: 99 },
      players: squad(6, (idx) => ({ team: idx >> 1 })),
    });
    // The teams are 0 and 1, 2 and 3, 4 and 5. Fighter 0 still has a living mate and may return,
    // while 2 and 3 fall together and leave as the third of three teams.
    for (const idx of [0, 2, 3]) kill(state, state.fighters[idx]);
    expect(eventsOf(play(state, 238), 'respawn')).toEqual([]);
    expect(eventsOf(play(state, 3), 'respawn')).toEqual([{ type: 'respawn', idx: 0 }]);
    expect(snapshot(state)).toMatchObject({
      teamsLeft: 2,
      f: [{ alive: 1, rvs: 1 }, {}, { pl: 3, el: 1 }, { pl: 3 }, {}, {}],
    });
  });

  it('drops half of the shards of the fallen, once', () => {
    const { state, target } = range(
      'voltfox',
      [
        [300, 0],
        [600, 0],
      ],
      { shards: true },
    );
    target.shards = 5;
    kill(state, target);
    kill(state, target);
    // Of five shards three drop and two stay. The second `kill` must find the target already dead,
    // or it would drop from the remaining two and add another event.
    expect([state.shards.length, target.shards, state.events.length]).toEqual([3, 2, 1]);
  });
});

it('a form, a boost and a shard each leave the others as they were', () => {
  const { state, hero } = range('voltfox', [[0, 900]], { shards: true });
  const { speed, projDmg } = hero;
  setModifier(hero, 'form', { speed: 1.2, projDmg: 1.4 });
  setModifier(hero, 'boost', { speed: 1.35 });
  // The shard lies where the hero stands, so a single step is enough to pick it up.
  state.shards.push({ id: 1, ...ORIGIN, vx: 0, vy: 0 });
  play(state, 1);
  // The shard's tenth is rounded into the base value first and the form multiplies that, with a
  // second rounding. Multiplying by 1.1 and 1.4 at once could differ by one.
  expect(hero.projDmg).toBe(Math.round(Math.round(projDmg * 1.1) * 1.4));
  clearModifier(hero, 'form');
  expect([hero.speed, hero.projDmg]).toEqual([speed * 1.35, Math.round(projDmg * 1.1)]);
  clearModifier(hero, 'boost');
  // The equality is exact on purpose: dividing a boost out again could leave a rounding remainder
  // in the speed.
  expect(hero.speed).toBe(speed);
});

it("a guest's prediction lands exactly where the host's step does, among walls and under statuses", () => {
  // The match has to keep running for all 1800 steps, because a step after the end changes nothing
  // while `predictMove` would go on moving its guess.
  const state = createDuel({
    mapId: 'canyons',
    ring: { shrinkStart: 999 },
    players: squad(1),
    rules: { noWin: { breakCover: false } },
  });
  const [hero] = state.fighters;
  const { seed, W, H, mapId } = state;
  const view = predictionView({ seed, W, H, mapId }, state.arena);
  const draw = randomStream(3);
  const hindrances = [{ kvx: 400 }, ...keysOf(TIMED_STATUSES).map((status) => ({ [status]: 0.4 }))];
  for (let round = 0; round < 60; round++) {
    Object.assign(hero, hindrances[round % hindrances.length]);
    // Taken after the hindrance is set and before the host plays, so both sides start the round
    // from the same values.
    const guess = kinematicsOf(hero);
    const input = { mx: draw() * 2 - 1, my: draw() * 2 - 1, dash: draw() < 0.5 };
    play(state, 30, input);
    for (let steps = 0; steps < 30; steps++) predictMove(view, guess, input);
    // Compared without a tolerance, so the prediction has to do the same arithmetic in the same
    // order as the step.
    expect(guess).toEqual(kinematicsOf(hero));
  }
});

describe('the pacing director', () => {
  it('sends a bot after a human who has been alone for six seconds, and calls it off at the first blow', () => {
    const { state, hero, target } = range('voltfox', [[900, 0]], { funPacing: true });
    // The bot is kept from closing in by itself, since contact would end the human's time alone.
    Object.assign(target, { isBot: true, speed: 0, dashCd: 99 });
    // 175 steps are just short of six seconds, and the ten that follow go just past them.
    play(state, 175);
    expect(target._pHunt).toBe(-1);
    play(state, 10);
    expect(target._pHunt).toBe(hero.idx);
    // Raising the damage total stands in for a blow, so no shot has to land.
    hero.dmgTaken += 1;
    play(state, 1);
    expect(target._pHunt).toBe(-1);
  });

  it('announces a rich crate and delivers it three seconds later', () => {
    const state = createDuel({ mapId: 'canyons', shards: true, funPacing: true, players: squad(10) });
    const [announced] = eventsOf(play(state, 150), 'objTele');
    expect(snapshot(state).pace?.o).toEqual([[announced.x, announced.y, 1, -1, 90, 0]]);
    play(state, 70);
    // The delivered crate is appended to the obstacles, which is why the last one is looked at.
    expect(state.arena.obstacles.at(-1)).toMatchObject({ x: announced.x, y: announced.y, hp: 90, cache: 3 });

    // Fields wear a crate down in fractions, and 0 would tell a viewer that it is broken.
    state.arena.obstacles[state.arena.obstacles.length - 1].hp = 0.3;
    // The health of 0.3 must reach the viewer as 1 in both places. Before delivery the same column
    // of the pace row held -1.
    const { pace, crates } = snapshot(state);
    expect([pace?.o[0][3], crates?.at(-1)]).toEqual([1, 1]);
  });
});
