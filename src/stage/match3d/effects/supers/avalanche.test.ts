import { expect, it } from 'vitest';
import { armingLeft } from '../solids/zone-discs';
import { EffectsDriver, stageMove } from '../testing/effects-driver';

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
    discs.set(left.length, listed.length);
  }
  expect([5, 4, 3, 2, 1].map((rocks) => discs.get(rocks))).toEqual([2, 2, 2, 2, 1]);
});
