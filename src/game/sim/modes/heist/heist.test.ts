/*
 * Runs whole heist matches through the public duel functions and checks the events, snapshots and
 * state that come out. The scenes skip the walking: they move fighters by hand, open a vault
 * directly and then let the simulation step. Many waiting times sit just below or just above a sum
 * of values in the tuning table, so a change there can break a test whose logic still holds. The
 * last tests build each arena of the heist map and check that bots can cross it.
 */
import { describe, expect, it } from 'vitest';
import { HEISTMAP } from '../../../arenas';
import { createDuel, snapshot } from '../..';
import { directDamage } from '../../combat/damage';
import { spawn } from '../../shots/spawn';
import { eventsOf } from '../../testing/range';
import { NO_STORM, play, press, twoTeams } from '../../testing/scene';
import type { DuelPlayer, Fighter, Point, TimedSettings } from '../../types';
import { distance } from '../../world/geometry';
import { edgesOf, graphOf, isClear } from './bots/graph';
import { nextWaypoint } from './bots/routes';
import { openVault } from './vaults';

/** Even fighters are team 0, whose vault is on the left. */
function heistMatch(timed: Partial<TimedSettings> = {}, players: DuelPlayer[] = twoTeams(6)) {
  const state = createDuel({
    seed: 1,
    players,
    teamMode: true,
    arenaKind: 'heist',
    arena: HEISTMAP.sizeOf(),
    ring: NO_STORM,
    rules: { heist: true, timed },
  });
  const heist = state.rules?.heist;
  if (!heist) throw new Error('no heist');
  // Writes the position directly, with no check for walls or domes, so the next step sees the
  // fighter wherever the test wants it.
  const put = (fighter: Fighter, { x, y }: Point, dx = 0, dy = 0) =>
    Object.assign(fighter, { x: x + dx, y: y + dy });
  // The vault must be open first, or the dome would push fighter 0 out again. The step that
  // follows lets the egg be picked up.
  const steal = () => {
    openVault(heist.v[1]);
    put(state.fighters[0], heist.v[1]);
    press(state);
  };
  const knockOut = (victim: number, by: number) =>
    directDamage(state, state.fighters[by], state.fighters[victim], 1e4);
  return {
    state,
    heist,
    put,
    steal,
    knockOut,
    fighters: state.fighters,
    center: { x: state.W / 2, y: state.H / 2 },
  };
}

/**
 * 1.7 s is just longer than the first kickoff of 1.6 s, so the match is already in play when the
 * test gets it.
 */
function inPlay(timed?: Partial<TimedSettings>) {
  const match = heistMatch(timed);
  play(match.state, 1.7);
  return match;
}

describe('a heist', () => {
  it('needs the clock', () => {
    expect(() => createDuel({ players: twoTeams(2), arenaKind: 'heist', rules: { heist: true } })).toThrow(
      'needs the timed rule',
    );
  });

  it('counts down while nobody moves, is hurt or loses time', () => {
    const { state, fighters, knockOut } = heistMatch();
    const { x } = fighters[0];
    // Struck during the kickoff, where the rule heals damage straight back; hence the full health
    // expected below.
    knockOut(0, 1);
    const events = play(state, 1.5, { mx: 1, fire: true });
    // The countdown starts at 1.6, which rounds up to 2, so no 3 is announced. After 1.5 s the
    // kickoff still has 0.1 s to run.
    expect(events).toEqual([
      { type: 'hsTick', n: 2 },
      { type: 'hsTick', n: 1 },
    ]);
    expect([fighters[0].x, fighters[0].hp, snapshot(state).hs?.tl]).toEqual([x, fighters[0].max, 180]);
    expect(eventsOf(play(state, 0.1), 'hsGo')).toHaveLength(1);
  });

  it("stops a rival's shots at the dome until it breaks, and mends in peace", () => {
    const { state, heist, fighters } = inPlay();
    const vault = heist.v[1];
    // The ball has no speed: it is placed next to the vault, so the hit depends on the dome alone
    // and not on flight.
    const shoot = (by: number, dmg: number) => {
      spawn(state, fighters[by], 0, {
        x0: vault.x - 50,
        y0: vault.y,
        vx0: 0,
        vy0: 0,
        dmg,
        shape: 'ball',
        life: 0.1,
      });
      return press(state);
    };
    // The shield is built from the middle shot damage of all fighters, which here equals that of
    // fighter 0.
    expect(vault.max).toBe(fighters[0].projDmg * 14);
    // Fighter 1 belongs to the vault's own team, so its shot must leave the shield alone.
    shoot(1, 50);
    shoot(0, 50);
    shoot(0, 1);
    // The shot of 1 is raised to the least damage of 4, so 50 + 4 = 54 are gone. Two hits together
    // earn one super charge.
    expect([vault.hp, fighters[0].superCharge]).toEqual([vault.max - 54, 1]);
    expect(eventsOf(shoot(0, 1e4), 'hsBreach')).toEqual([{ type: 'hsBreach', team: 1, by: 0 }]);
    // Mending waits 5 s after the last hit and then needs 0.35 / 0.045, about 7.8 s, to reach the
    // share at which the dome closes. That makes about 12.8 s, between 12.6 and 13.
    expect(eventsOf(play(state, 12.6), 'hsReform')).toEqual([]);
    expect(eventsOf(play(state, 0.4), 'hsReform')).toHaveLength(1);
  });

  it('scores a carried egg, starts again, and ends with the third', () => {
    const { state, heist, fighters, put, steal } = inPlay();
    const { speed } = fighters[0];
    for (const score of [1, 2, 3]) {
      steal();
      press(state);
      expect([fighters[0].speed, fighters[0].shield]).toEqual([speed * 0.9, 5]);
      // 60 units from the home vault lies inside the scoring radius of 70.
      put(fighters[0], heist.v[0], 60);
      // Long enough for the celebration of 3.1 s and the next kickoff of 2.4 s, so each round
      // begins in play. The third capture ends the match, and no countdown follows.
      const events = play(state, 5.7);
      expect(snapshot(state).hs?.sc).toEqual([score, 0]);
      expect(eventsOf(events, 'hsTick').map(({ n }) => n)).toEqual(score < 3 ? [3, 2, 1] : []);
    }
    expect(state).toMatchObject({ over: true, winningTeam: 0, winner: 0 });
    expect(fighters.map(({ placement }) => placement)).toEqual([1, 2, 1, 2, 1, 2]);
  });

  it('passes on the super button, and refuses out of range and just after a catch', () => {
    const { state, heist, fighters, put, steal, center } = inPlay();
    steal();
    fighters[0].superReady = true;
    // The carrier still stands at the rival vault, with no teammate in reach. The super button
    // asks for a pass here, although the super is ready.
    expect(press(state, { super: true })).toEqual([{ type: 'hsPassDeny', idx: 0, why: 'range' }]);
    put(fighters[0], center);
    put(fighters[2], center, -150);
    put(fighters[4], center, 150);
    // Set by hand to stand for the wait after a catch; the 0.1 s played next uses it up.
    heist.fs[0].passCd = 0.1;
    expect(eventsOf(press(state, { pass: true }), 'hsPassDeny')).toMatchObject([{ why: 'cd' }]);
    play(state, 0.1);
    // Mate 4 stands at angle 0 and mate 2 at π. An aim of 0.5 is within 1.1 of the first only, so
    // the egg goes to 4.
    expect(eventsOf(press(state, { pass: true, manualAim: true, aim: 0.5 }), 'hsPass')).toMatchObject([
      { to: 4 },
    ]);
    // The flight takes 0.42 s, so the catch falls within this half second.
    expect(eventsOf(play(state, 0.5), 'hsPickup')).toMatchObject([{ idx: 4, c: 1 }]);
    expect(heist.fs.map(({ cy }) => cy)).toEqual([-1, -1, -1, -1, 1, -1]);
  });

  // One defender needs 2 s; a second makes the return 1.5 times as fast and a third twice as fast.
  // With nobody near, the egg goes home by itself after 14 s.
  it.each([
    [0, 14],
    [1, 2],
    [2, 4 / 3],
    [3, 1],
  ])('returns a dropped egg with %d defenders in %d s', (defenders, seconds) => {
    const { state, heist, fighters, put, steal, knockOut, center } = inPlay();
    steal();
    put(fighters[0], center);
    knockOut(0, 1);
    [
      [60, 0],
      [-60, 0],
      [0, 60],
    ]
      .slice(0, defenders)
      .forEach(([dx, dy], index) => void put(fighters[2 * index + 1], heist.e[1], dx, dy));
    // The defenders stand 60 units from the egg, inside the return radius of 80, and this step
    // lets the rule see them there.
    press(state);
    // The fallen carrier waits 6.5 s instead of 5, and the rival who struck him is credited with
    // the stop.
    expect([snapshot(state).f[0].rm, heist.fs[1].st[2]]).toEqual([6.5, 1]);
    // The two checks leave a window of 0.1 s on either side of the expected time.
    expect(eventsOf(play(state, seconds - 0.1), 'hsReturn')).toEqual([]);
    expect(eventsOf(play(state, 0.2), 'hsReturn')).toMatchObject([{ by: defenders > 0 ? 1 : -1 }]);
    play(state, 1);
    // A second after the return the shield still stands at exactly half, so mending has not begun
    // by then.
    expect([heist.e[1].st, heist.v[1].broken, heist.v[1].hp]).toEqual(['vault', false, heist.v[1].max / 2]);
  });

  it('opens both vaults in overtime, where one capture wins', () => {
    const { state, heist, fighters, put, steal } = inPlay({ duration: 5 });
    expect(eventsOf(play(state, 5.1), 'hsOvertime')).toHaveLength(1);
    play(state, 20);
    // Twenty calm seconds would close a dome in normal time; in overtime nothing mends.
    expect(heist.v.map(({ broken }) => broken)).toEqual([true, true]);
    steal();
    put(fighters[0], heist.v[0]);
    // 4 s outlast the celebration, after which the end is announced. One capture is enough, though
    // three are needed in normal time.
    expect(eventsOf(play(state, 4), 'hsEnd')).toEqual([{ type: 'hsEnd', w: 0 }]);
  });
});

describe('its bots', () => {
  it('guard in place of a human', () => {
    const players = twoTeams(6, { isBot: true, skill: 1 });
    Object.assign(players[0], { sp: 'stonegolem', lvl: 11, isBot: false });
    Object.assign(players[4], { sp: 'voltfox' });
    const { heist } = heistMatch({}, players);
    expect([0, 2, 4].map((idx) => heist.fs[idx].role)).toEqual(['breaker', 'guardian', 'runner']);
  });

  it.each(HEISTMAP.ids())('find a free way across the %s by every lane', (id) => {
    const arena = HEISTMAP.build(id);
    for (const lane of Object.keys(arena.lanes)) {
      let body = { ...arena.spawns.A[0], r: 26 };
      // The limit of 30 legs turns a route that goes round in circles into a failed test instead
      // of an endless loop.
      for (let leg = 0; leg < 30 && distance(body, arena.vaults.B) > 0; leg++) {
        const next = nextWaypoint(arena, body, arena.vaults.B, lane);
        // Each leg must be free for a body of radius 26, not just for a thin line.
        expect(isClear(arena, body, next, body.r)).toBe(true);
        body = { ...next, r: body.r };
      }
      expect(distance(body, arena.vaults.B)).toBe(0);
    }
  });
});

it.each(HEISTMAP.ids())('in the %s no straight way joins the vaults, and no waypoint is cut off', (id) => {
  const arena = HEISTMAP.build(id);
  const graph = graphOf(arena);
  // With a width of 0 even the thinnest line is blocked, and so is every real body.
  expect(isClear(arena, arena.vaults.A, arena.vaults.B, 0)).toBe(false);
  expect(graph.nodes.filter((_, node) => edgesOf(graph, node).length === 0)).toEqual([]);
});
