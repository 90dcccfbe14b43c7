// The living arena and the features of the maps.
import { describe, expect, it } from 'vitest';
import { compile } from '../../arenas';
import type { MapId } from '../../arenas/ids';
import { createDuel, snapshot } from '..';
import { kill } from '../combat/elimination';
import { spawn, standingAt } from '../shots/spawn';
import { SUPERS2 } from '../supers/second';
import { eventsOf } from '../testing/range';
import { NO_STORM, openGround, play, player, press } from '../testing/scene';
import type { DuelEvent, Point } from '../types';
import { gatesWanted } from '.';

// Checks bushes, fire and puddles first, then the gates and props of real maps. Both groups have a
// helper that builds a match and hands out its state, and the cases place fighters or short-lived
// shots by hand and read the resulting events. Those events carry a kind in k, which most
// expectations compare.
describe('the living arena', () => {
  const BUSH = { x: 750, y: 750, r: 80 };
  const kinds = (events: DuelEvent[]) => eventsOf(events, 'la').map(({ k }) => k);

  function living(puddleCd?: number) {
    const state = openGround({
      players: [player({ sp: 'thornstag' }), player(), player()],
      rules: { livingArena: { puddleCd } },
    });
    // A copy, so that changes to the bush do not leak into the next case through the shared
    // constant.
    state.arena.bushes.push({ ...BUSH });
    // Parks the fighters in a row far from the bush, so that they do not touch it unless a case
    // moves them there.
    for (const fighter of state.fighters) Object.assign(fighter, { x: 100 + 100 * fighter.idx, y: 100 });
    const touch = (type: string, at: Point = BUSH) => {
      // A shot that stays in place, does no damage and expires within the 0.1 seconds played, so
      // only its element has an effect.
      spawn(state, state.fighters[0], 0, { ...standingAt(at), type, shape: 'ball', life: 0.05, dmg: 0 });
      return kinds(play(state, 0.1));
    };
    return { state, touch };
  }

  it('burns, scorches and regrows a bush', () => {
    const { state, touch } = living();
    const [lighter, victim] = state.fighters;
    // Nature does nothing to the bush, neither before the fire nor during it.
    expect([touch('nature'), touch('fire'), touch('nature')]).toEqual([[], ['ignite'], []]);
    // Both stand 50 from the middle of a bush with radius 80. The fire hurts the victim but not
    // the one who lit it, and burning leaves hide nobody.
    Object.assign(lighter, { x: 700, y: 750 });
    Object.assign(victim, { x: 800, y: 750 });
    play(state, 1);
    expect([lighter.dmgTaken, Math.round(victim.dmgTaken), victim.hidden]).toEqual([0, 10, false]);
    kill(state, victim);
    play(state, 1);
    // The bush is scorched by now, so a second fire finds nothing to light.
    expect([touch('fire', { x: 750, y: 810 }), snapshot(state).la?.k]).toEqual([[], [1, 1]]);
    expect(eventsOf(play(state, 10), 'la')).toMatchObject([{ k: 'regrow', n: 1 }]);
    expect(lighter.hidden).toBe(true);
  });

  it('douses a fire and leaves one slowing puddle at a time', () => {
    const { state, touch } = living();
    touch('fire');
    // The second splash hits open ground elsewhere, but comes too soon after the first puddle to
    // leave another.
    expect([touch('water'), touch('water', { x: 300, y: 900 })]).toEqual([['douse', 'puddle'], []]);
    const [x, y] = snapshot(state).la?.p[0] ?? [];
    Object.assign(state.fighters[1], { x, y });
    press(state);
    expect(state.fighters[1].slowT).toBe(0.2);
  });

  it('keeps the twelve newest puddles', () => {
    const { state, touch } = living(0);
    // Without a cooldown each of the 13 splashes leaves a puddle. The first, near x 150, must be
    // the one that is dropped, so the list then starts beyond 200.
    for (let puddle = 0; puddle < 13; puddle++) touch('water', { x: 150 + 100 * puddle, y: 1100 });
    expect(snapshot(state).la?.p).toHaveLength(12);
    expect(snapshot(state).la?.p[0][0]).toBeGreaterThan(200);
  });

  it('grows a bush for a nature super, in the place of the last one', () => {
    const { state } = living();
    // Nine seconds per cast are enough for the grown bush to vanish again. The second one reuses
    // its entry, so the list stays at two.
    for (const _cast of [1, 2]) {
      state.fighters[0].superReady = true;
      expect(kinds(play(state, 9, { super: true, aim: 1.5 }))).toEqual(['grow']);
    }
    expect(state.arena.bushes).toMatchObject([BUSH, { tmp: true, gone: true, noHide: true }]);
  });
});

describe('map features', () => {
  function featured(mapId: MapId) {
    const state = createDuel({
      seed: 1,
      mapId,
      players: [player(), player()],
      ring: NO_STORM,
      superRedesign: true,
      rules: { mapFeatures: true },
    });
    const config = state.rules?.mapFeatures;
    if (!config) throw new Error('no features');
    return { state, config, fighter: state.fighters[0] };
  }

  // The first two rows sit on either side of the warning at 7 seconds. At 27 one pair is shut
  // while the other is already announced.
  it.each([
    ['coliseum', 6.9, '', ''],
    ['coliseum', 7, '', 'N S'],
    ['coliseum', 27, 'N S', 'E W'],
    ['coliseum', 30, 'E W', ''],
    ['passes', 20, '', 'P1'],
    ['passes', 35, '', ''],
    ['passes', 68, 'C', ''],
    ['passes', 158, 'P1', ''],
  ])('%s at %d s shuts "%s" and warns of "%s"', (mapId, time, shut, warn) => {
    const wanted = gatesWanted(compile(mapId)?.features?.sched ?? null, time);
    expect([wanted.shut.join(' '), wanted.warn.join(' ')]).toEqual([shut, warn]);
  });

  it('hold a gate open for whoever stands in it', () => {
    const { state, config, fighter } = featured('coliseum');
    const { x, y } = fighter;
    const wall = state.arena.obstacles[config.gates[0].oi];
    // Stands in the first gate before it is due. After 12 seconds the second has shut, while the
    // first waits, its wall still marked broken and so open.
    Object.assign(fighter, { x: wall.x, y: wall.y });
    play(state, 12);
    expect([snapshot(state).mf?.g, wall.broken]).toEqual([[1, 2, 0, 0], true]);
    Object.assign(fighter, { x, y });
    // One tick after the way is free, the delayed gate closes.
    expect(eventsOf(press(state), 'mf')).toMatchObject([{ k: 'gateClose', i: 0 }]);
    expect(wall.broken).toBe(false);
  });

  it.each([
    ['coliseum', { buff: 1.25, buffT: 6 }],
    ['hollow', { flyT: 0.5 }],
  ] as const)('let a prop of the %s react once', (mapId, effect) => {
    const { state, config, fighter } = featured(mapId);
    // Puts the fighter right on the third prop. The second press shows that staying there does not
    // set it off again.
    Object.assign(fighter, config.pieces[2]);
    expect(eventsOf(press(state), 'mf')).toMatchObject([{ i: 2, idx: 0 }]);
    expect(fighter).toMatchObject(effect);
    expect(eventsOf(press(state), 'mf')).toEqual([]);
  });

  it('end a breeze without touching a form that began meanwhile', () => {
    const { state, config, fighter } = featured('passes');
    const { speed } = fighter;
    Object.assign(fighter, config.pieces[0]);
    press(state);
    // The breeze gives 1.35 and the form 1.2. After two seconds only the form's factor is left, so
    // ending the breeze must not reset the speed to a remembered value.
    expect(fighter.speed).toBe(speed * 1.35);
    SUPERS2.leafmantis.fn(state, fighter);
    play(state, 2);
    expect(fighter.speed).toBe(speed * 1.2);
    play(state, 4);
    expect(fighter.speed).toBe(speed);
  });

  it('burst clouds on shifting props', () => {
    const { state } = featured('hollow');
    // Keeps only the bursts. The eight props each appear once, in an order that is not simply
    // ascending.
    const props = eventsOf(play(state, 39), 'mf').flatMap(({ k, i }) => (k === 'burst' ? [i] : []));
    expect(props).toEqual([0, 2, 4, 6, 3, 5, 7, 1]);
  });

  it('stay silent on a plain map', () => {
    expect(snapshot(featured('commons').state).mf).toBeUndefined();
  });
});
