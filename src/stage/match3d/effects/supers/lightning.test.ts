/*
 * Stages each species' super twice, with the foe left in place and with it moved 400 along y, and
 * looks for a star_08 flash within 60 of its centre.
 */
import { expect, it } from 'vitest';
import { atlasIndex } from '../particles/sprites';
import { EffectsDriver, stageMove } from '../testing/effects-driver';
import { shownSprites } from '../testing/shown';

it.each(['voltfox', 'sparkhorn'] as const)(
  '%s lights up the foe that it strikes, and no other',
  (species) => {
    const isLit = (side: number) => {
      const { state, input } = stageMove(species, 'super', 0, 300);
      const [, foe] = state.fighters;
      foe.y += side;
      const driver = new EffectsDriver(state);
      // The first flash near the foe ends the run early, so false means that 80 frames passed
      // without one.
      for (let frame = 0; frame < 80; frame++) {
        driver.draw(driver.simulate([input]));
        const flashes = shownSprites(driver.vfx.flatAdd).filter(({ cell }) => cell === atlasIndex('star_08'));
        if (flashes.some(({ x, y }) => Math.hypot(x - foe.x, y - foe.y) < 60)) return true;
      }
      return false;
    };
    expect([isLit(0), isLit(400)]).toEqual([true, false]);
  },
);
