// The claws shut where the saw hurts, and nowhere else.
import { expect, it } from 'vitest';
import { atlasIndex } from '../particles/sprites';
import { EffectsDriver, stageMove } from '../testing/effects-driver';
import { shownSprites } from '../testing/shown';

const FRAMES = 120;
const FORM_SECONDS = 0.6;

it.each([
  [250, true],
  [600, false],
])('a foe %d away is slashed: %s', (distance, slashed) => {
  const { state, target, input } = stageMove('leafmantis', 'super', 0, distance);
  const driver = new EffectsDriver(state);
  const slashes: number[] = [];
  for (let frame = 0; frame < FRAMES; frame++) {
    // The staged input is repeated every frame, but fire stays off until the clock has passed
    // FORM_SECONDS.
    driver.draw(driver.simulate([{ ...input, fire: driver.clock > FORM_SECONDS }]));
    const shown = shownSprites(driver.vfx.bodiesAdd).filter(({ cell }) => cell === atlasIndex('slash_04'));
    slashes.push(...shown.map(({ x, y }) => Math.hypot(x - target.x, y - target.y)));
  }
  expect(slashes.length > 0).toBe(slashed);
  // The farthest slash of the whole run decides, measured from where the target stood in that
  // frame. When none was drawn, the 0 stands alone and the bound holds.
  expect(Math.max(0, ...slashes)).toBeLessThan(80);
});
