/*
 * Both tests play a whole super through the simulation and the effects, frame by frame, and
 * collect what is shown in a map. The first counts ground discs by rocks still to fall, the second
 * adds up how long boulders lie at each distance from the caster.
 */
import { expect, it } from 'vitest';
import { armingLeft } from '../solids/zone-discs';
import { EffectsDriver, FRAME, stageMove } from '../testing/effects-driver';
import { shownStones } from '../testing/shown';

it('lays one lane and the ring at its end under a row of rocks, for as long as rocks are to fall', () => {
  const { state, input } = stageMove('boulderawk', 'super', 0, 300);
  const driver = new EffectsDriver(state);
  const discs = new Map<number, number>();
  for (let frame = 0; frame < 150; frame++) {
    driver.draw(driver.simulate([input]));
    const left = state.effects.filter((zone) => zone.kind === 'zone' && zone.ex?.sk && armingLeft(zone) > 0);
    const listed = driver.vfx.zones.pool.items.filter(
      ({ fade, zone }) => zone?.kind === 'zone' && zone.mode === 'blast' && fade > 0.17,
    );
    // Later frames overwrite earlier ones, so each number of rocks keeps the disc count of its
    // last frame.
    discs.set(left.length, listed.length);
  }
  // With one rock left, the next and the last are the same zone, so lane and ring share one disc.
  expect([5, 4, 3, 2, 1].map((rocks) => discs.get(rocks))).toEqual([2, 2, 2, 2, 1]);
});

it('lands each rock where its blast is or on the foe within it, and leaves it whole there for a moment', () => {
  const { state, input } = stageMove('boulderawk', 'super', 0, 300);
  const [hawk, foe] = state.fighters;
  const driver = new EffectsDriver(state);
  /** Seconds for which a boulder lies so far from the hawk. */
  const lying = new Map<number, number>();
  for (let frame = 0; frame < 150; frame++) {
    driver.draw(driver.simulate([input]));
    for (const { x, height } of shownStones(driver.vfx.spikes.chunks.layer)) {
      const along = Math.round(x - hawk.x);
      if (Math.abs(height) < 1) lying.set(along, (lying.get(along) ?? 0) + FRAME);
    }
  }
  // Places merely touched drop out, and the map's insertion order is the order of landing.
  const [first, ...others] = [...lying].filter(([, seconds]) => seconds > 0.1);
  expect(first[0]).toBe(70);
  expect(first[1]).toBeLessThan(0.2);
  expect(others).toHaveLength(4);
  expect(others[3][0]).toBe(Math.round(foe.x - hawk.x));
});
