// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { ZoneEffect } from '../../../../game/sim';
import { addZone } from '../../../../game/sim/effects/zones';
import { HitFit } from '../fit/hit-fit';
import { atlasIndex } from '../particles/sprites';
import { EffectsDriver, FRAME, type Move, stageMove } from '../testing/effects-driver';
import { shownSprites } from '../testing/shown';

/**
 * Far from the origin of the map, so that a point 700 behind it still has a positive x.
 */
const CAST = { type: 'super', idx: 0, x: 1000, y: 1000, nv: 0, name: '', prism: 0 } as const;

/**
 * The zones it makes are never simulated: their age stays as set until a test changes it.
 * `addZone` appends, which is why the last effect is the new one.
 */
function casting(species: SpeciesId, move: Move) {
  const { state, hero } = stageMove(species, move, 0, 300);
  const { vfx } = new EffectsDriver(state);
  const zone = (age: number, delay: number): ZoneEffect => {
    addZone(state, hero, 'blast', { r: 75, t: 3, delay });
    return Object.assign(state.effects.at(-1) as ZoneEffect, { t: 3 - age });
  };
  return { vfx, hero, zone };
}

// The class sits on the shared document and would calm the tests that follow.
afterEach(() => document.documentElement.classList.remove('mv-rm'));

// The limit of 700 is exclusive. At 699 the noted point is used, 1000 - 699 = 301; at 700 it is
// dropped and the path starts 200 behind the caster, at 800.
it.each([
  [699, 301],
  [700, 800],
])('a step anchored at a wind-up %d away plays at x = %d', (away, x) => {
  const { vfx, hero } = casting('voidgale', 'super');
  vfx.supers.noteOrigin(0, CAST.x - away, CAST.y);
  vfx.supers.cast(CAST, hero);
  vfx.update(FRAME);
  const doors = shownSprites(vfx.flatAdd).filter(({ cell }) => cell === atlasIndex('sha_vortex'));
  expect(doors.map((door) => door.x)).toEqual([x, 1320]);
});

it('times an opening step from the moment the zone arms, once, and not for a zone met late', () => {
  const { vfx, hero, zone } = casting('boulderawk', 'classic');
  // The second zone is just past the age of 0.3 up to which a zone still gets its opening.
  const zones = [zone(0, 1), zone(0.31, 1)];
  const bouldersAfter = (seconds: number) => {
    for (const each of zones) vfx.supers.zoneFrame(each, hero);
    vfx.update(seconds);
    return vfx.spikes.chunks.pool.count;
  };
  // The clock reaches 0.7, 0.76 and 1.06 seconds. The boulder comes between the first two, and the
  // last count shows that repeated frames do not open the zone again.
  expect([0.7, 0.06, 0.3].map(bouldersAfter)).toEqual([0, 1, 1]);
});

it('emits as much from a zone at any frame rate, and only while it arms', () => {
  const sparks = (frames: number, delay: number) => {
    const { vfx, hero, zone } = casting('stonegolem', 'classic');
    const arming = zone(0, delay);
    // This one update sets the time step that every following `zoneFrame` passes on, and nothing
    // emitted afterwards ages before it is counted.
    vfx.update(20 / frames);
    for (let frame = 0; frame < frames; frame++) vfx.supers.zoneFrame(arming, hero);
    return vfx.add.count;
  };
  // Both runs stand for 20 seconds, in steps of 0.2 or 1/120, so about 480 sparks are due; the
  // margin is for chance.
  for (const frames of [100, 2400]) expect(Math.abs(sparks(frames, 1) - 24 * 20)).toBeLessThan(110);
  expect(sparks(100, 0)).toBe(0);
});

it('leaves nothing scaled when a delayed step fails', () => {
  const { vfx } = casting('blazelion', 'super');
  vfx.supers.at(0, () => JSON.parse('{'));
  expect(() => vfx.update(FRAME)).toThrow();
  // A job leaves the list before it runs, so one that throws is not tried again.
  expect([vfx.sizeFactor, HitFit.on, vfx.supers.pending]).toEqual([1, false, 0]);
});

it('casts without a flash of light or a large flare under reduced motion', () => {
  const brightest = () => {
    const { vfx, hero } = casting('lavabeast', 'classic');
    vfx.supers.cast(CAST, { ...hero, stage: 2 });
    vfx.update(0.1);
    return {
      light: vfx.supers.light?.intensity ?? 0,
      flare: Math.max(0, ...shownSprites(vfx.add).map(({ size }) => size)),
    };
  };
  const usual = brightest();
  document.documentElement.classList.add('mv-rm');
  const calm = brightest();
  // The usual cast is checked too, as the calm one would also pass if nothing were drawn at all.
  expect([usual.light > 0, usual.flare > 200, calm.light > 0, calm.flare > 200]).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
