// The edges of the mechanics that the rows share.
import { describe, expect, it } from 'vitest';
import { applyShardPickup } from '../../../rules/combat';
import type { SpeciesId } from '../../../rules/creatures';
import { kill } from '../../combat/elimination';
import { withBaseStats } from '../../combat/modifiers';
import { spawn } from '../../shots/spawn';
import { eventsOf } from '../../testing/range';
import { openGround, play, player, press } from '../../testing/scene';
import type { DuelEvent, DuelState } from '../../types';
import { obstaclePenetration } from '../../world/collision';
import { SUPERS2 } from './index';
import { blinkTo, lineDash } from './jumps';
import { addMinion } from './minions';
import { skyfall } from './skyfall';
import { addZone2 } from './zones';

/** The caster at x 400 and two foes on its line, facing it; one of them far off. */
function duel(foeAhead = 300, seed = 1) {
  // The foe's 5000 health lets it outlive the damage under test, and its aim of pi points its
  // shots back at the caster.
  const state = openGround({ seed, superRedesign: true, players: [player(), player(), player()] });
  const [caster, foe, far] = state.fighters;
  Object.assign(caster, { x: 400, y: 750, aim: 0 });
  Object.assign(foe, { x: 400 + foeAhead, y: 750, aim: Math.PI, hp: 5000, max: 5000 });
  Object.assign(far, { x: 1400, y: 100 });
  // Calls the row's function directly, so no step of the match runs until a test calls `play` or
  // `press`.
  const cast = (sp: SpeciesId, by = caster) => SUPERS2[sp].fn(state, by);
  const foeShoots = () => spawn(state, foe, foe.aim, { shape: 'ball', dmg: 20, spd: 300, life: 2 });
  return { state, caster, foe, far, cast, foeShoots };
}

/**
 * Damage of each hit on one fighter, in event order, so a test can check count and amounts
 * together.
 */
const hitsOn = (events: DuelEvent[], idx: number) =>
  eventsOf(events, 'hit').flatMap((hit) => (hit.idx === idx ? [hit.dmg] : []));

function addWall(state: DuelState, x: number): void {
  // Half sizes of 30 and 200 put a corner about 202.2 from the center, so the radius of 203
  // encloses the whole wall.
  state.arena.obstacles.push({ kind: 'wall', x, y: 750, hw: 30, hh: 200, r: 203 });
}

describe('minions', () => {
  it("evict their owner's oldest, and are refused when the match is full", () => {
    const { state, caster, foe, far } = duel();
    const ids = [caster, caster, caster, caster, foe, foe, foe, far].map(
      (owner) => addMinion(state, owner, { hp: 9999 })?.id,
    );
    // The caster's fourth minion evicts id 1 and leaves it three. The foe's three fill the match
    // at six, so the last owner gets null, and no id is used up for it.
    expect(ids).toEqual([1, 2, 3, 4, 5, 6, 7, undefined]);
    expect(state.minions.map(({ id }) => id)).toEqual([2, 3, 4, 5, 6, 7]);
    // The wished 9999 is cut to the share of the owner's health that a roaming minion may have.
    expect(state.minions[0].hp).toBe(Math.round(caster.max * 0.12));
    // Walls are counted apart from other minions, so this one fits although the roaming ones are
    // full. A static minion also has the higher health limit.
    expect(addMinion(state, far, { ai: 'static', wall: true })?.hp).toBe(Math.round(far.max * 0.2));
  });

  it('leave with their owner', () => {
    const { state, caster, cast } = duel();
    cast('blazelion');
    kill(state, caster);
    // The kill itself leaves the minions in place; the next step finds their owner dead and
    // expires both.
    expect(eventsOf(press(state), 'minion').map(({ k }) => k)).toEqual(['expire', 'expire']);
  });

  it('turn a shot back on its shooter when they mirror', () => {
    const { state, foe, cast, foeShoots } = duel();
    cast('glacieraptor');
    foeShoots();
    const events = play(state, 2);
    // The shot costs the mirroring minion no health, so there is no `mnhit`, and it comes back as
    // the single hit on the foe.
    expect([hitsOn(events, foe.idx).length, eventsOf(events, 'mnhit')]).toEqual([1, []]);
  });

  it('cannot be shot from inside their cage', () => {
    const { state, foe, cast, foeShoots } = duel();
    cast('irongrove');
    foeShoots();
    expect(eventsOf(play(state, 1), 'mnhit')).toEqual([]);
    // The cage was built around the foe at x 700. From x 950 the same shot meets a post from
    // outside and takes 20 from it.
    foe.x += 250;
    foeShoots();
    expect(eventsOf(play(state, 1), 'mnhit')).toMatchObject([{ dmg: 20 }]);
  });

  it('copy each basic shot once, for a price in health', () => {
    const { state, caster, cast } = duel(900);
    cast('phantomfang');
    expect(caster.hp).toBeCloseTo(caster.max * 0.9);
    play(state, 1.1);
    press(state, { fire: true });
    play(state, 0.2);
    // One copy for each of the two ghosts. The steps after the shot add no more, because a ghost
    // remembers the fire time it has already copied.
    expect(state.projectiles.filter(({ noCharge }) => noCharge)).toHaveLength(2);
    caster.hp = caster.max * 0.19;
    cast('phantomfang');
    // At 19% health the price is refused: the super stays ready, no health is taken, and the next
    // id is still 3 after the two ghosts of the first cast.
    expect([caster.superReady, caster.hp, state.nextMinionId]).toEqual([true, caster.max * 0.19, 3]);
  });

  it('guard their owner without straying', () => {
    const { state, caster, foe } = duel();
    addMinion(state, caster, { ai: 'guard' });
    // At 300 from the owner the foe is outside the guard's default radius of 160, so it is
    // ignored. At x 540 it is 140 away and gets bitten for the default 10.
    expect(hitsOn(play(state, 1), foe.idx)).toEqual([]);
    foe.x = 540;
    expect(hitsOn(play(state, 1), foe.idx)).toEqual([10]);
  });
});

describe('zones', () => {
  it('move a fighter no faster than the cap, and leave an invincible one alone', () => {
    const { state, caster, foe } = duel();
    addZone2(state, caster, 'field2', { x: 500, y: 750, r: 600, pull: 900, swirl: 900, dps: 10 });
    foe.invincibleT = 0.5;
    play(state, 0.3);
    // The invincibility of 0.5 outlasts the 0.3 played, so neither the pull nor the damage may
    // touch the foe in that time.
    expect([foe.x, foe.dmgTaken]).toEqual([700, 0]);
    foe.invincibleT = 0;
    press(state);
    // Pull and swirl ask for 900 each, yet one step moves the foe only about 7.33 in total. The
    // distance is measured in both axes because the swirl pushes sideways.
    expect(Math.hypot(foe.x - 700, foe.y - 750)).toBeCloseTo(220 / 30);
  });

  it('slow hostile shots only', () => {
    const { state, caster, foeShoots } = duel();
    addZone2(state, caster, 'field2', { r: 900, timeScale: 0.4 });
    press(state);
    const shots = [foeShoots(), spawn(state, caster, 0, { shape: 'ball', spd: 300 })];
    const starts = shots.map(({ x }) => x);
    press(state);
    // Both shots fly at 300, which is 10 a step. The foe's is slowed to 0.4 of that and goes left,
    // hence -4; the owner's keeps its full pace.
    expect(shots.map(({ x }, index) => Math.round(x - starts[index]))).toEqual([-4, 10]);
  });

  it('share ten sky markers, scattered by seed and tick alone', () => {
    const scatter = (seed: number) => {
      const { state, caster } = duel(300, seed);
      // The state of the shared random generator is compared before and after, so a scatter that
      // drew from it would fail here.
      const before = state.rng.a;
      const plan = { pattern: 'scatter', size: 200, r: 40, dmg: 1, delay: 1 } as const;
      const casts = [7, 7, 7].map((n) => skyfall(state, caster, { ...plan, n }).map(({ x }) => x));
      // Three casts of seven ask for 21 markers, but ten is the limit: the second cast gets the
      // remaining three and the last gets none.
      expect([casts.map(({ length }) => length), state.rng.a]).toEqual([[7, 3, 0], before]);
      return casts;
    };
    expect(scatter(1)).toEqual(scatter(1));
    expect(scatter(1)).not.toEqual(scatter(2));
  });

  it('blow a mine once, and weakly, when it is shot', () => {
    const { state, caster, foe, foeShoots } = duel();
    addZone2(state, caster, 'mine', { x: 600, y: 750, r: 55, payload: { r: 85, dmg: 50 } });
    foeShoots();
    foeShoots();
    // The payload would deal 50. Being shot brings it down to 20, and the second shot must not set
    // it off again.
    expect(hitsOn(play(state, 1), foe.idx)).toEqual([20]);
  });

  it.each(['embergecko', 'scorchtalon', 'voidgale'] as const)(
    'of %s do not go off when a new cast replaces them',
    (sp) => {
      const { state, caster, foe, cast } = duel();
      cast(sp);
      const old = state.effects.filter((effect) => effect.kind === 'zone').at(-1);
      // The foe is put right on the old zone and the caster moved away, so an old zone that went
      // off on being replaced would show up as an effect.
      Object.assign(foe, { x: old?.x, y: old?.y });
      caster.y = 1300;
      cast(sp);
      expect(eventsOf(play(state, 0.2), 'atkfx')).toEqual([]);
      expect(state.effects).not.toContain(old);
    },
  );

  it('lock a portal behind its traveler, until it has stepped out', () => {
    const { state, caster, cast } = duel(900);
    cast('voidgale');
    play(state, 0.4);
    caster.x -= 85;
    // The traveler stays on the exit for the rest of the two seconds, so without the lock it would
    // be sent to and fro and give more than one event.
    expect(eventsOf(play(state, 2), 'atkfx').filter(({ k }) => k === 'portal')).toHaveLength(1);
    expect(caster.x).toBe(720);
    caster.x += 100;
    play(state, 0.2);
    caster.x -= 100;
    press(state);
    // Stepping 100 aside for a moment releases the lock. Coming back to 720 then carries the
    // caster to 315, where it first went in.
    expect(caster.x).toBe(315);
  });
});

it.each([
  ['steamdrake', 150],
  ['voltstag', 150],
  ['phantomfang', 200],
] as const)("the super of %s makes its owner's mark pay, and nobody else's", (sp, foeAhead) => {
  const damageWithMarkOf = (markBy: number) => {
    const { state, caster, foe, cast } = duel(foeAhead);
    // In line with one of the two ghosts, and out of the caster's own.
    if (sp === 'phantomfang') foe.y += 80;
    cast(sp);
    play(state, 0.2);
    // The mark is set by hand after the cast, so the two runs differ in nothing but whose mark it
    // is.
    Object.assign(foe, { markT: 4, markBy, markBonus: 0.6 });
    // This shot flies to the left, away from the foe, so it can't be what hits the foe directly.
    spawn(state, caster, Math.PI);
    play(state, 1);
    return { taken: foe.dmgTaken, marked: foe.markT > 0 };
  };
  const [own, others] = [0, 2].map(damageWithMarkOf);
  // The caster has index 0 and the distant foe index 2. The caster's own mark is used up, while
  // the other's remains and adds no damage.
  expect([own.marked, others.marked]).toEqual([false, true]);
  expect(own.taken).toBeGreaterThan(others.taken + 1);
});

describe('jumps', () => {
  it('never end in a wall', () => {
    const { state, caster } = duel(900);
    addWall(state, 600);
    lineDash(state, caster, 300);
    // The near face of the wall is at 570. The dash tests points 30 apart; 550 overlaps the wall
    // too deeply, so the caster lands on the sample before it.
    expect(caster.x).toBe(520);
    blinkTo(state, caster, { x: 605, y: 750 });
    expect(obstaclePenetration(state, caster.x, caster.y, caster.r, caster.type)).toBeLessThanOrEqual(2);
  });

  it('fall back when no foe is in range', () => {
    const { state, caster, cast } = duel(900);
    cast('ashpanther');
    // With the foe 900 away the caster stays put and no line is drawn, but it still turns
    // invisible.
    expect([caster.x, caster.invisibleT, eventsOf(state.events, 'atkfx')]).toEqual([400, 1.2, []]);
    cast('shadowpanther');
    // Here the fallback is a move of 220 along the aim, from 400 to 620.
    expect(caster.x).toBe(620);
  });
});

describe('links and chains', () => {
  it.each([
    ['a dash', ({ foe }: ReturnType<typeof duel>) => Object.assign(foe, { dashT: 0.1 })],
    ['a wall', ({ state }: ReturnType<typeof duel>) => addWall(state, 540)],
  ])('%s ends a pull without the root', (_cause, interfere) => {
    const scene = duel();
    scene.cast('rootkin');
    play(scene.state, 0.55);
    // The catch has landed and the pull is still under way, so the interference meets a live link.
    expect(scene.state.effects).toHaveLength(1);
    interfere(scene);
    play(scene.state, 0.6);
    // An unbroken pull would end by freezing the foe, so a `frozenT` of 0 proves that the link was
    // cut before it arrived.
    expect([scene.state.effects, scene.foe.frozenT]).toEqual([[], 0]);
  });

  it('a chain strikes a lone foe twice', () => {
    const { state, foe, cast } = duel();
    cast('voltfox');
    expect(hitsOn(play(state, 2), foe.idx)).toEqual([45, 27]);
  });
});

describe('a form', () => {
  it('neither stacks nor outlives itself in a shard picked up meanwhile', () => {
    const { state, caster, cast } = duel(900);
    const { projDmg, r } = caster;
    cast('thornwolf');
    cast('thornwolf');
    // The second cast must not multiply the radius again, which would give 1.44 times the base.
    expect(caster.r).toBe(r * 1.2);
    withBaseStats(caster, () => applyShardPickup(caster));
    play(state, 6.1);
    // The shard was applied to the base stats, so its tenth of extra damage remains once the form
    // is gone, while nothing of the form does.
    expect([caster.form, caster.r, caster.projDmg]).toEqual([null, r, Math.round(projDmg * 1.1)]);
  });
});
