/*
 * Feeds RemoteMatch with records made by a locally simulated SampleHost and checks what a player
 * would get from it: the state, the drawn positions and the input to send. The online helper pairs
 * one host with one view, and its relay carries a record and its events from the first to the
 * second. For whole matches, picture reduces both states to the same comparable shape. The other
 * cases place a fighter by hand, forge single rows or swap the view's source to reach one rule at
 * a time.
 */
import { describe, expect, it } from 'vitest';
import { blankInput, type DuelState, FIXED_DT } from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import type { RemoteSetup } from '../../../../game/wire/remote-view';
import { SampleHost } from '../../testing/sample-host';
import { type SampleChoices, sampleRequest } from '../../testing/sample-matches';
import { RemoteMatch } from './remote-match';

function online(mode: MatchModeId, choices?: SampleChoices, seat?: Partial<RemoteSetup>) {
  const host = new SampleHost(sampleRequest(mode, choices), seat);
  const view = new RemoteMatch(host.setup);
  // The default is evaluated at each call, so relay() steps the host once, while a record passed
  // in is fed without a step.
  const relay = (record = host.tick()) => view.feed(record.rs, record.evs, FIXED_DT);
  /** A record in which fighter 0 stands at `x`. */
  const placeAt = (x: number) => {
    host.state.fighters[0].x = x;
    relay(host.record());
  };
  return { host, view, relay, placeAt };
}

/** What a player would see. */
function picture({ fighters, projectiles, effects, minions, arena, rules, over }: DuelState) {
  // Timers are compared as running or not, because the viewer writes 1 or 0 for them and the host
  // counts real time.
  return {
    over,
    fighters: fighters.map(({ alive, hidden, kos, frozenT }) => [alive, hidden, kos, frozenT > 0]),
    shots: projectiles.map(({ id, shape }) => `${id} ${shape}`),
    effects: effects.map((effect) => `${effect.kind} ${effect.o} ${'mode' in effect && effect.mode}`),
    minions: minions.map(({ id, kind }) => `${id} ${kind}`),
    solid: arena.obstacles.filter(({ broken }) => !broken).map(({ kind, x }) => `${kind} ${Math.round(x)}`),
    gates: rules?.mapFeatures?.gates.map(({ st }) => st),
    eggs: rules?.heist?.e.map(({ st, c }) => [st, c]),
    score: rules?.timed && [rules.timed.score[0], rules.timed.score[1]],
  };
}

describe('fed the snapshots of a running match', () => {
  it.each([
    ['showdown', 'coliseum'],
    ['heist', 'ring'],
    ['bushwar', undefined],
  ] as const)('%s on %s shows what the host has, step for step', (mode, map) => {
    const { host, view, relay } = online(mode, { map });
    let stepsWithZones = 0;
    // Ends after 2100 ticks at the latest, or sooner when the host's match is over.
    for (let tick = 0; tick < 30 * 70 && !host.state.over; tick++) {
      // Refilled supers make the fighters leave zones behind, which the count at the end requires.
      if (tick % 150 === 0)
        for (const fighter of host.state.fighters)
          Object.assign(fighter, { superReady: true, superCharge: fighter.superMax });
      relay();
      // Draining in each tick empties the view's queue, so its length has to equal this one tick's
      // events.
      expect(view.drain()).toHaveLength(host.state.events.length);
      if (tick % 5 !== 0) continue;
      expect(picture(view.state)).toEqual(picture(host.state));
      for (const { idx, x } of host.state.fighters)
        expect(Math.abs(view.state.fighters[idx].x - x)).toBeLessThan(1);
      stepsWithZones += Number(view.state.effects.length > 0);
    }
    // Without this, a match in which no effect ever showed would pass while comparing empty lists.
    expect(stepsWithZones).toBeGreaterThan(0);
  });

  it('keeps the identity of shots and zones from record to record', () => {
    const { host, view, relay } = online('duel');
    const zone = { k: 'zone', md: 'field', o: 0, mt: 3, y: 0, r: 50, ty: 'fire', dl: 0, dt: 0 } as const;
    // The rows differ only in x, so nothing but distance can tell one zone from the other.
    const show = (...xs: number[]) =>
      relay({ rs: { ...host.record().rs, fx: xs.map((x) => ({ ...zone, x, t: 1 })) }, evs: [] });
    show(100, 900);
    const [, second] = view.state.effects;
    show(905);
    // The zone at 905 is 5 away from the one at 900 and 805 from the one at 100, so it takes over
    // the second object although it now stands at index 0.
    expect(view.state.effects[0]).toBe(second);
  });

  it('drops what no honest host sends', () => {
    const { host, view, relay } = online('livingarena');
    const bushes = view.state.arena.bushes.length;
    // A rule block is ignored when the viewer has no state for it, so the host's rules are copied
    // in to let the forged livingArena rows reach their checks.
    Object.assign(view.state, { rules: structuredClone(host.state.rules) });
    const { rs } = host.tick();
    const { x } = view.state.fighters[0];
    Object.assign(rs.fighters[0] ?? {}, { x: Number.NaN, hp: 'plenty', name: { html: 1 }, stage: 99 });
    Object.assign(rs, {
      t: Number.POSITIVE_INFINITY,
      ring: { r: null },
      projectiles: [null, { id: 1, x: 'a' }],
      fx: [{ k: 'link', o: 0, b: 99, t: 1 }],
    });
    // Bush index 1e9 is neither a known bush nor the next one, and the NaN drops the whole row in
    // p.
    rs.la = { b: [[1e9, 0, 0, 50, 0, 1, 1, 1]], p: [[Number.NaN, 0, 0, 0, 0]], k: [0, 0] };
    relay({ rs, evs: [{ type: 'rally', x: Number.NaN, y: 0 }] });
    expect(view.state.fighters[0]).toMatchObject({ x, name: 'You', stage: 2, hp: expect.any(Number) });
    // The record's infinite t is not taken over: after one feed the view's own clock stands at
    // FIXED_DT.
    expect(view.state).toMatchObject({
      t: FIXED_DT,
      projectiles: [],
      effects: [],
      events: [],
      rules: { livingArena: { pd: [] } },
    });
    expect(view.state.ring.r).toBeGreaterThan(0);
    expect(view.state.arena.bushes).toHaveLength(bushes);
  });
});

describe('drawn positions', () => {
  it('melt a correction away, but show a respawn as the jump it is', () => {
    const { view, placeAt } = online('duel');
    placeAt(500);
    expect(view.pos(0).x).toBe(500);
    // The correction of 100 is still fully hidden at first, so the drawing stays at 500, whereas
    // the jump of 300 that follows is shown at once.
    placeAt(600);
    expect(view.pos(0).x).toBe(500);
    placeAt(900);
    expect(view.pos(0).x).toBe(900);
  });

  it('coast on for a tenth of a second when records stop', () => {
    const { view, placeAt } = online('duel');
    // Eleven records, from 400 to 500 in tens, which give the fighter a steady speed and make up
    // the fed count below.
    for (let x = 400; x <= 500; x += 10) placeAt(x);
    view.source = () => null;
    // Half a second of empty pulls carries the drawing just 30 units past the last record.
    for (let frame = 0; frame < 30; frame++) view.pull(1 / 60);
    expect(view.pos(0).x).toBeCloseTo(530, 1);
    expect(view.takePace()).toEqual({ fed: 11, pulled: 0, empty: 30 });
  });
});

describe('input', () => {
  it('keeps a press between two network ticks until it has been sent', () => {
    const { view } = online('duel');
    view.advance(0.016, { ...blankInput(), fire: true });
    // This newer input no longer holds fire, so the press survives through the latch alone.
    view.advance(0.016, { ...blankInput(), mx: 1 });
    expect(view.input()).toMatchObject({ fire: true, mx: 1 });
    view.consume();
    expect(view.input()).toMatchObject({ fire: false, mx: 1 });
  });

  it('is blank for a spectator, who follows the slot that the records name', () => {
    const { host, view } = online('quickmatch', {}, { spectator: true });
    view.advance(0.016, { ...blankInput(), fire: true });
    expect(view.input()).toEqual(blankInput());
    // A slot of -1 switches the overview on and leaves follow at 3, the last slot that was named.
    const views = [3, -1].map((mySlot) => {
      view.feed({ ...host.record().rs, mySlot }, [], FIXED_DT);
      return [view.follow, view.overview];
    });
    expect(views).toEqual([
      [3, false],
      [3, true],
    ]);
  });
});
