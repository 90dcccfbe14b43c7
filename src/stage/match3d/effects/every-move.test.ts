// Every attack and every super, played by the real simulation.
import { Group } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import { report } from '../../../game/core/report';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { HitFit } from './fit/hit-fit';
import { EffectsDriver, MOVES, stageMove } from './testing/effects-driver';
import { allFinite, shownDangers, shownSprites, shownStones } from './testing/shown';

const FRAMES = 130;

// The report outlives a test, and failures left from one species would be blamed on the next.
beforeEach(() => report.clear());

describe.each(MOVES)('%s', (move) => {
  it.each(SPECIES_IDS)('of %s is drawn where it is, with finite numbers', (species) => {
    const scene = new Group();
    const { state, input } = stageMove(species, move, 2, 260);
    const driver = new EffectsDriver(state, scene);
    const { vfx } = driver;
    // Shapes are gathered in a set, so a shot missed in many frames is named once.
    const undrawn = new Set<string>();
    let acted = false;
    for (let frame = 0; frame < FRAMES; frame++) {
      const events = driver.simulate([input]);
      driver.draw(events);
      // Once true it stays true. A super counts only if its event comes in a frame that also shows
      // light on the ground.
      acted ||=
        move === 'attack'
          ? state.projectiles.length + vfx.spikes.spikes.layer.count > 0
          : events.some(({ type }) => type === 'super') && vfx.flatAdd.count > 0;
      // The simulation and the drawing run in every frame, but the costly comparison only in each
      // sixth.
      if (frame % 6 !== 0) continue;
      const { data, stride, count } = driver.shots.streaks.layer;
      // The third number of an instance is the ground's y, because height is the second axis in
      // the scene.
      const streaks = Array.from({ length: count }, (_, index) => ({
        x: data[index * stride],
        y: data[index * stride + 2],
      }));
      // Small or faint sprites do not count as showing a shot.
      const drawn = [
        ...vfx.buffers.flatMap(shownSprites).filter(({ size, alpha }) => size >= 16 && alpha > 0.2),
        ...streaks,
        ...shownStones(vfx.thorns.layer),
        ...shownDangers(vfx.zones),
      ];
      for (const shot of state.projectiles) {
        // A shot that only hurts where it lands has to be marked there, not where it flies.
        const [x, y] = shot.landOnly ? [shot.lx, shot.ly] : [shot.x, shot.y];
        // A root that is still arming shows only the line that creeps towards it.
        if (shot.armT <= 0 && !drawn.some((piece) => Math.hypot(piece.x - x, piece.y - y) < shot.r + 16))
          undrawn.add(shot.shape);
      }
      expect(allFinite(scene)).toBe(true);
    }
    // One comparison for all three, so that a failure shows them together.
    expect({ acted, undrawn: [...undrawn], failures: report.list() }).toEqual({
      acted: true,
      undrawn: [],
      failures: [],
    });
    // The fit is shared by the whole effects code: left on, it would move and scale whatever is
    // drawn next.
    expect([HitFit.on, vfx.sizeFactor]).toEqual([false, 1]);
  });
});
