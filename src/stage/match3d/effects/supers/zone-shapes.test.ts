// A super's bold shape covers the ground on which the simulation acts.
import { Group } from 'three';
import { expect, it } from 'vitest';
import { atlasIndex } from '../particles/sprites';
import { EffectsDriver, stageMove } from '../testing/effects-driver';
import { shownSprites } from '../testing/shown';

/**
 * Plays each super for 80 frames and measures the widest sprite of its shape in the last one. Its
 * half width must lie between 0.95 and 1.2 of the radius.
 */
const FRAMES = 80;

it.each([
  ['voidwyrm', 'sha_vortex', 160],
  ['galestrike', 'twirl_02', 130],
  ['scorchtalon', 'rune_fire', 100],
  ['cryswolf', 'rune_ice', 135],
] as const)('%s draws its %s over a radius of %d', (species, sprite, radius) => {
  const { state, input } = stageMove(species, 'super', 0, 300);
  const driver = new EffectsDriver(state, new Group());
  for (let frame = 0; frame < FRAMES; frame++) driver.draw(driver.simulate([input]));
  const shapes = [driver.vfx.flatAdd, driver.vfx.flatNorm]
    .flatMap(shownSprites)
    .filter(({ cell }) => cell === atlasIndex(sprite));
  // Size is a full width, hence the half. With no matching sprite the maximum is -Infinity, and
  // the test fails.
  const widest = Math.max(...shapes.map(({ size }) => size)) / 2;
  expect(widest / radius).toBeGreaterThan(0.95);
  expect(widest / radius).toBeLessThan(1.2);
});
