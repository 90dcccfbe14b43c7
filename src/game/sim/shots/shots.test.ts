/*
 * Checks the shot rules through small staged duels. The damage table and the rider test call the
 * hit function directly, so flight and contact play no part there. The flight tests spawn shots
 * and let `play` run the steps, then look at the shots, the events or the fighters.
 */
import { describe, expect, it } from 'vitest';
import { _projHit, type Fighter, type ShotOptions } from '../index';
import { eventsOf, ORIGIN, play, range, STURDY } from '../testing/range';
import { spawn } from './spawn';

describe('a hit of 100', () => {
  // Each row gives changes to the shot, changes to the target and the health lost. The first: 100
  // × 1.5 for the type × 1.25 for being wet is 187.5, rounded to 188. The third: 100 × 0.4 × 0.5
  // is 20.
  it.each<[string, ShotOptions, Partial<Fighter>, number]>([
    ['storm on a wet water fighter', { type: 'storm' }, { type: 'water', wetT: 1 }, 188],
    ['with an advantage against edge resistance', { type: 'fire' }, { type: 'nature', edgeResist: 0.5 }, 125],
    ['on a shield under damage reduction', {}, { shield: 2, damageReductionT: 1 }, 20],
    ['on grit just after a melee action', {}, { grit: 0.3, lastMeleeT: 1.5 }, 70],
    ['of a super on a marked foe', { shape: 'super' }, { markT: 1, markBy: 0, markBonus: 0.6 }, 160],
    ['of old ink', { inkShot: true, inkMaxLife: 1, life: 0 }, {}, 260],
    ['of a spent pellet', { falloff: true, maxLife: 1, life: 0 }, {}, 55],
    ['of a wave, which ignores shields', { wave: true, waveBase: 100 }, { shield: 2 }, 100],
    ['on the invincible', {}, { invincibleT: 1 }, 0],
  ])('%s', (_name, shot, changes, damage) => {
    const { state, hero, target } = range('voltfox', [[100, 0]]);
    _projHit(state, spawn(state, hero, 0, { dmg: 100, ...shot }), Object.assign(target, changes));
    expect(STURDY - target.hp).toBe(damage);
  });
});

describe('a shot in flight', () => {
  it('bounces off a rock, and a wall stops it', () => {
    const { state, hero, target } = range('voltfox', [[300, 0]]);
    // Halfway to the target, so both shots meet the rock before they could hurt anyone.
    state.arena.obstacles.push({ x: ORIGIN.x + 150, y: ORIGIN.y, r: 30, kind: 'rock' });
    const bouncer = spawn(state, hero, 0, { dmg: 10, bounces: 1, life: 2 });
    const plain = spawn(state, hero, 0, { dmg: 10, life: 2 });
    play(state, 10);
    // The bouncer has turned back and used its one bounce. The plain shot is dead, and the target
    // behind the rock is unhurt.
    expect([bouncer.vx < 0, bouncer.bounces, plain.dead, target.hp]).toEqual([true, 0, true, STURDY]);
  });

  it('changes sides at a reflector and hits its former owner', () => {
    const { state, hero, target } = range('voltfox', [[300, 0]]);
    // A standing shot that belongs to the target and does no damage, there for its `reflectR`.
    spawn(state, target, Math.PI, { spd: 0, life: 2, dmg: 0, reflectR: 30 });
    spawn(state, hero, 0, { dmg: 10, life: 2 });
    // The list must match in length too, so exactly one hit is allowed, now credited to the
    // target.
    expect(eventsOf(play(state, 40), 'hit')).toMatchObject([{ idx: hero.idx, by: target.idx }]);
  });

  it('breaks a power crate, whose shard makes its finder stronger', () => {
    const { state, hero } = range('voltfox', [[0, 900]], { shards: true });
    // Read before the shard is picked up, as the pickup raises it.
    const { max } = hero;
    // Its 40 health equals the damage of the shot, so one hit is enough.
    state.arena.obstacles.push({ x: ORIGIN.x + 120, y: ORIGIN.y, r: 30, kind: 'powercrate', hp: 40 });
    spawn(state, hero, 0, { dmg: 40 });
    // `mx: 1` walks the hero towards the broken crate to collect the shard. The foe stands far off
    // to the side.
    expect(play(state, 30, { mx: 1 }).map(({ type }) => type)).toEqual(['crateBreak', 'shard']);
    expect(hero.max).toBe(Math.round(max * 1.1));
  });
});

it('the fourth counted hit of a chill rider freezes, and hits in quick succession count once', () => {
  const { state, hero, target } = range('voltfox', [[100, 0]]);
  hero.pzRider = { kind: 'chill', slowT: 1, every: 4, freezeT: 0.7 };
  // The second hit comes 0.1 after the first and is skipped, so the fifth is the fourth to count.
  // Nothing ticks the statuses down between hits, which is why the full 0.7 is seen.
  const frozenAfter = [0.3, 0.1, 0.3, 0.3, 0.3].map((pause) => {
    state.t += pause;
    _projHit(state, spawn(state, hero, 0, { dmg: 1 }), target);
    return target.frozenT;
  });
  expect(frozenAfter).toEqual([0, 0, 0, 0, 0.7]);
});
