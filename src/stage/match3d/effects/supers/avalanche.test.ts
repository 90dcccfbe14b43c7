import { expect, it } from 'vitest';
import { atlasIndex } from '../particles/sprites';
import { armingLeft } from '../solids/zone-discs';
import { EffectsDriver, FRAME, stageMove } from '../testing/effects-driver';
import { shownSprites } from '../testing/shown';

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

it('leaves a rock whole for a moment where it struck', () => {
  const { state, input } = stageMove('boulderawk', 'super', 0, 300);
  const driver = new EffectsDriver(state);
  let seconds = 0;
  for (let frame = 0; frame < 150; frame++) {
    driver.draw(driver.simulate([input]));
    const struck = state.effects.find(
      (zone) => zone.kind === 'zone' && zone.ex?.i === 0 && armingLeft(zone) === 0,
    );
    const rocks = shownSprites(driver.vfx.bodiesNorm).filter(({ cell }) => cell === atlasIndex('dirt_01'));
    if (struck?.kind === 'zone' && rocks.some(({ x, y }) => Math.hypot(x - struck.x, y - struck.y) < 1))
      seconds += FRAME;
  }
  expect(seconds).toBeGreaterThan(0.1);
  expect(seconds).toBeLessThan(0.2);
});
