/*
 * Follows the throw from the first frame that has a mine: after about 0.25 the lowest stone must
 * be above 100, and about 0.3 later each mine must have a stone on it.
 */
import { expect, it } from 'vitest';
import { EffectsDriver, FRAME, stageMove } from '../testing/effects-driver';
import { shownStones } from '../testing/shown';

it('throws each mine through the air, and has it lie in its place by the time that the simulation says', () => {
  const { state, input } = stageMove('embergecko', 'super', 0, 900);
  const driver = new EffectsDriver(state);
  const mines = () =>
    state.effects.flatMap((effect) => (effect.kind === 'zone' && effect.mode === 'mine' ? effect : []));
  const stones = () => shownStones(driver.vfx.spikes.chunks.layer);
  while (mines().length === 0) driver.draw(driver.simulate([input]));
  for (let flown = 0; flown < 0.25; flown += FRAME) driver.draw(driver.simulate([]));
  expect(Math.min(...stones().map(({ height }) => height))).toBeGreaterThan(100);
  for (let flown = 0; flown < 0.3; flown += FRAME) driver.draw(driver.simulate([]));
  // Height counts as a third side of the distance, so a stone right above its place does not pass.
  for (const { x, y } of mines())
    expect(stones().some((stone) => Math.hypot(stone.x - x, stone.y - y, stone.height) < 1)).toBe(true);
});
