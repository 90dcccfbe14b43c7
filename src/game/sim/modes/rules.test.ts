// The small rules, the clock, the mutations and the tutorial.
import { describe, expect, it } from 'vitest';
import { snapshot } from '..';
import { kill } from '../combat/elimination';
import { runRules } from '../hooks/rules';
import { SUPERS2 } from '../supers/second';
import { eventsOf } from '../testing/range';
import { openGround, play, player, press, twoTeams } from '../testing/scene';
import type { DuelState, RuleOptions, TutorialSettings } from '../types';
import { pickSanta } from '.';
import { mutate } from './mutation/mutations';

/**
 * Plays short matches on open ground and checks the rules through events, snapshots and fighter
 * fields. Most cases set up a state with the rule under test, force a situation by writing to
 * fighters directly, then let time pass and compare. Time adds up over the calls to play within a
 * case, so their order matters, also inside an array of expectations.
 */
function knockOut(state: DuelState, victim: number, by = -1): void {
  state.fighters[victim].lastHitBy = by;
  kill(state, state.fighters[victim]);
}

/**
 * An even and an odd index are on opposite teams here, which the scoring cases below depend on.
 */
function ruled(rules: RuleOptions, count = 2): DuelState {
  return openGround({ players: twoTeams(count), teamMode: true, superRedesign: true, rules });
}

describe('setting up', () => {
  // A multiplier of 1e-9 rounds the health to 0, which is then lifted to 1. Index 7 has no fighter
  // in a match of two, so its entry must do no harm.
  it('changes and places single fighters, and skips those that are not there', () => {
    const { fighters, W, H } = ruled({
      statMods: { 0: { hpMult: 1e-9, aiSkill: 0, preArmSuper: true }, 7: { hpMult: 2 } },
      placement: { 1: [0, -170] },
    });
    expect(fighters[0]).toMatchObject({ max: 1, hp: 1, _botSkill: 0, superReady: true });
    // The tolerance of 100 leaves room for the search for a clear spot. The fighter stands above
    // the center, so looking at it means aiming down, with a sine near 1.
    expect(Math.hypot(fighters[1].x - W / 2, fighters[1].y - H / 2 + 170)).toBeLessThan(100);
    expect(Math.sin(fighters[1].aim)).toBeGreaterThan(0.8);
  });

  // The settings are unusable on purpose: index 9 does not exist among five, so the draw decides,
  // 2.7 shards are cut to 2, and a negative health factor gives way to 4.5.
  it.each([1, 2, 'north pole'])('makes the giant whom the menus expect of seed %s', (seed) => {
    const state = openGround({
      seed,
      players: twoTeams(5),
      rules: { santa: { santa: 9, shards: 2.7, hpMult: -1 } },
    });
    const giant = state.fighters[pickSanta(seed, 5)];
    const other = state.fighters[(giant.idx + 1) % 5];
    expect(snapshot(state).ss).toEqual({ i: giant.idx });
    // The factor 1.2 is what the two shards add to the health after it has been multiplied and
    // rounded.
    expect(giant).toMatchObject({
      team: 1,
      shards: 2,
      r: 40,
      max: Math.round(Math.round(other.max * 4.5) * 1.2),
    });
    expect(other.team).toBe(0);
  });
});

describe('practice', () => {
  // The lone player is fighter 0 and the crates follow as 1 to 3, so index 2 is the middle crate.
  // Its wait of 0.8 seconds lies between the two checks at 0.75 and 0.85.
  it('brings a target back at its index and home, and never ends', () => {
    const state = openGround({ players: [player()], rules: { noWin: true, crates: true } });
    const { x, y } = state.fighters[2];
    knockOut(state, 2, 0);
    expect(eventsOf(play(state, 0.75), 'respawn')).toEqual([]);
    expect(eventsOf(play(state, 0.1), 'respawn')).toEqual([{ type: 'respawn', idx: 2, tg: 'c' }]);
    expect(snapshot(state).f[2]).toMatchObject({ tg: 'c', hp: 110, x: Math.round(x), y: Math.round(y) });
  });

  it('mends broken cover after five seconds', () => {
    const state = openGround({ players: [player()], rules: { noWin: { breakCover: true } } });
    const kinds = ['rock', 'crate', 'crate', 'pillar'] as const;
    state.arena.obstacles.push(...kinds.map((kind, index) => ({ kind, x: 100 + 100 * index, y: 60, r: 30 })));
    // The obstacles arrive after the match was created, so the setup has to run again to give them
    // health.
    runRules(state, 'init');
    // The first crate is the pinata with 230, the second an ordinary one with 140, and a pillar
    // cannot become cover.
    expect(state.arena.obstacles.map(({ hp }) => hp)).toEqual([240, 230, 140, undefined]);
    const pinatas = state.arena.obstacles.filter(({ pinata }) => pinata);
    expect(pinatas).toMatchObject([{ kind: 'crate', hp: 230 }]);
    Object.assign(pinatas[0], { hp: 0, broken: true });
    // The two stretches end at 4.9 and 5.1 seconds, on either side of the mending time.
    expect(eventsOf(play(state, 4.9), 'coverRespawn')).toEqual([]);
    expect(eventsOf(play(state, 0.2), 'coverRespawn')).toHaveLength(1);
    expect(pinatas[0]).toMatchObject({ hp: 230, broken: false });
  });
});

describe('against the clock', () => {
  it("scores a foe's knock-out and respawns a whole fallen team", () => {
    const state = ruled({ timed: { duration: 6 } }, 4);
    // Of the three falls only this one scores. The next has a teammate as its last hitter, and the
    // third has none, so the score ends at 1 to 0.
    knockOut(state, 1, 0);
    knockOut(state, 3, 1);
    knockOut(state, 2);
    expect(eventsOf(play(state, 4), 'respawn').map(({ idx }) => idx)).toEqual([1, 2, 3]);
    // Placement 0 shows that a fighter who is back has no rank left over from the fall.
    expect(state.fighters[1]).toMatchObject({ alive: true, invincibleT: 2, placement: 0 });
    expect(eventsOf(play(state, 2), 'timedEnd')).toEqual([{ type: 'timedEnd', w: 0 }]);
    expect(snapshot(state).timed).toEqual({ t: 0, ot: 0, s: [1, 0], d: 1, w: 0 });
  });

  it('brings nobody back on the rope that held them as they fell', () => {
    const state = ruled({ timed: true });
    const [holder, held] = state.fighters;
    // A rope of 50 held by the other fighter would drag the victim after the respawn if it were
    // still there, so a second of standing still proves it gone.
    Object.assign(held, { tetherT: 2, tetherBy: holder.idx, tetherLen: 50 });
    knockOut(state, held.idx);
    expect(eventsOf(play(state, 4), 'respawn')).toHaveLength(1);
    const { x, y } = held;
    play(state, 1);
    expect(held).toMatchObject({ alive: true, x, y });
  });

  it('lets no fire from before a fall make a later one hotter', () => {
    const state = ruled({ heist: true, timed: true });
    const [, burning] = state.fighters;
    // Both the time left and the strength of the fire must be cleared; a strength left behind
    // could add to a later fire.
    Object.assign(burning, { pzDotT: 9, pzDotDps: 7 });
    knockOut(state, burning.idx);
    play(state, 12);
    expect(burning).toMatchObject({ alive: true, pzDotT: 0, pzDotDps: 0 });
  });

  it('plays one overtime on a tie, then calls it a draw', () => {
    const state = ruled({ timed: { duration: 1, overtime: 1 } });
    // Five seconds are asked for, but the duel stops as soon as the draw is called, so no further
    // events or ticks follow. Both fighters share placement 0 because nobody has won.
    expect(play(state, 5)).toEqual([{ type: 'overtime' }, { type: 'timedEnd', w: -1 }]);
    expect([state.tick, state.winner, state.fighters.map(({ placement }) => placement)]).toEqual([
      60,
      -1,
      [0, 0],
    ]);
  });

  it('wiggles the bush of a camper until a little after it has left', () => {
    const state = ruled({ bushWiggle: true });
    const [camper] = state.fighters;
    state.arena.bushes.push({ x: camper.x, y: camper.y, r: 60 });
    // The event list from play counts as true even when it is empty, so the result is the list of
    // wiggles from the snapshot.
    const wigglesAfter = (seconds: number) => play(state, seconds) && snapshot(state).bw;
    expect([wigglesAfter(3.9), wigglesAfter(0.3)]).toEqual([[], [[0, 0]]]);
    // Steps 200 towards the middle, well outside the bush radius of 60. The entry is still there
    // 1.5 seconds later and gone after 2.1.
    camper.x += camper.x < 750 ? 200 : -200;
    expect([wigglesAfter(1.5), wigglesAfter(0.6)]).toEqual([[[0, 1.5]], []]);
  });
});

describe('mutations', () => {
  // Each entrant gets a team of its own, so all the others are foes. The config is handed out
  // because mutate needs the same object that the running rule uses.
  function mutated(count = 10) {
    const state = openGround({
      players: twoTeams(count).map((entrant, team) => ({ ...entrant, team })),
      teamMode: true,
      superRedesign: true,
      rules: { mutation: true },
    });
    const config = state.rules?.mutation;
    if (!config) throw new Error('no mutation');
    return { state, config };
  }

  it('deal each of the ten once, every thirty seconds', () => {
    const { state } = mutated();
    // Only the first ten rows are read, as clones have rows after the entrants.
    const dealt = () =>
      snapshot(state)
        .f.slice(0, 10)
        .map(({ mu }) => mu);
    const first = dealt();
    expect(new Set(first).size).toBe(10);
    // The first wave is dealt during setup, so the one after thirty seconds is already round 2.
    expect(eventsOf(play(state, 30.1), 'mutWave')).toEqual([{ type: 'mutWave', round: 2 }]);
    expect(dealt()).not.toEqual(first);
  });

  it('ward one whole hit every three seconds', () => {
    const { state, config } = mutated(2);
    const [fighter] = state.fighters;
    mutate(state, config, fighter, 'shield');
    // Each round spends the ward by hand. A result of 0 means that exactly one was there: a
    // missing ward would give -1, a doubled one 1.
    const wardsAfterEachHit = [0.1, 3.1, 3.1].map((seconds) => {
      play(state, seconds);
      return --fighter.shield;
    });
    expect(wardsAfterEachHit).toEqual([0, 0, 0]);
  });

  it('leave nothing behind, also when they change during a form', () => {
    const { state, config } = mutated(2);
    const [fighter] = state.fighters;
    // Ghost changes none of the four compared numbers, so it serves as the baseline here and at
    // the end.
    mutate(state, config, fighter, 'ghost');
    const { r, speed, projDmg, reload } = fighter;
    mutate(state, config, fighter, 'giant');
    // The form starts on top of the giant and is still running when hyper replaces it. After 5.1
    // seconds it is over, and only the halving may remain.
    SUPERS2.leafmantis.fn(state, fighter);
    mutate(state, config, fighter, 'hyper');
    play(state, 5.1);
    expect(fighter).toMatchObject({ r, speed, projDmg: Math.round(projDmg / 2), reload: reload / 2 });
    mutate(state, config, fighter, 'ghost');
    expect(fighter).toMatchObject({ r, speed, projDmg, reload });
  });

  it('keep clones out of the standings', () => {
    const { state, config } = mutated(3);
    mutate(state, config, state.fighters[0], 'clone');
    // With three entrants the clone of fighter 0 takes index 3, and the count of living entrants
    // stays at 3 although the clone is alive as well.
    expect(eventsOf(play(state, 0.1, { clone: true }), 'cloneDeploy')).toMatchObject([{ idx: 0, c: 3 }]);
    expect(snapshot(state)).toMatchObject({
      na: 3,
      f: [{ ck: [0, 0, 1] }, {}, {}, { co: 0, alive: 1 }, { alive: 0 }, {}],
    });
    // The order of the falls sets the ranks: fighter 1 goes first and is third, fighter 0 is
    // second. The clone rows keep placement 0.
    knockOut(state, 1);
    knockOut(state, 0);
    press(state);
    expect([state.winner, state.fighters.map(({ placement }) => placement)]).toEqual([2, [2, 3, 1, 0, 0, 0]]);
  });
});

describe('the tutorial', () => {
  const lesson = (tutorial: TutorialSettings) =>
    openGround({ players: [player({ sp: 'blazelion' })], rules: { tutorial } });
  const steps = (state: DuelState, seconds = 0, input = {}) =>
    eventsOf(play(state, seconds, input), 'tutStep').map(({ step }) => step);

  it('leads from walking to the dash, with each control locked until its lesson', () => {
    const state = lesson({ hpFloor: 0.6 });
    const [pupil] = state.fighters;
    pupil.superReady = true;
    // The super is ready, yet pressing it together with dash has no effect, because the walking
    // lesson has not unlocked them.
    expect(press(state, { super: true, dash: true })).toEqual([]);
    expect(steps(state, 1, { my: 1 })).toEqual([1]);
    knockOut(state, 1, 0);
    expect(steps(state)).toEqual([2]);
    // Two of the three targets are not enough; the step moves on with the last one.
    for (const target of [2, 4]) knockOut(state, target, 0);
    expect(steps(state)).toEqual([]);
    knockOut(state, 3, 0);
    expect(steps(state)).toEqual([4, 5]);
    expect(state.fighters[5]).toMatchObject({ alive: true, sp: 'thornstag', name: 'Trainer Bot' });
    pupil.hp = 1;
    knockOut(state, 5, 0);
    // The pupil is brought up from 1 health to at least the floor of 60 percent.
    expect([steps(state, 2), pupil.hp >= 0.6 * pupil.max]).toEqual([[], true]);
    // The dash is reported as step 5 again, and the end follows between 1 and 1.2 seconds later.
    expect([steps(state, 0, { dash: true }), steps(state, 1), steps(state, 0.2)]).toEqual([[5], [], [6]]);
    expect(state).toMatchObject({ over: true, winner: 0 });
  });

  // The list has one entry per fighter, the pupil first. The whole cast exists in each lesson, and
  // only those on stage are alive.
  it.each([
    [1, [1, 1, 1, 1, 0, 0]],
    [2, [1, 0, 0, 0, 1, 0]],
    [4, [1, 0, 0, 0, 0, 1]],
  ])('resumes at lesson %d with its own cast', (resume, alive) => {
    const state = lesson({ resume });
    press(state);
    expect(snapshot(state).f.map((row) => row.alive)).toEqual(alive);
  });

  it('weakens the targets of a player who is stuck', () => {
    const state = lesson({ easy: true, resume: 1 });
    play(state, 14.1);
    expect(state.fighters[1].hp).toBeLessThan(13);
  });
});
