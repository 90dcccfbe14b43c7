// @vitest-environment happy-dom
import { Container } from 'pixi.js';
import { expect, it, vi } from 'vitest';
import { Lifetime } from '../../../base/platform/lifetime';
import { newCreature, newSaveRecord } from '../../../game/meta/new-save';
import type * as Canvas from '../../../stage/fx2d/moves/canvas';
import { quietStage } from '../../../stage/fx2d/testing/stage';
import { showMove } from './flat-moves';

/**
 * Vitest moves `vi.mock` calls above the imports, so a spy used in their factories has to be
 * created up there too.
 */
const reports = vi.hoisted(() => vi.fn());
vi.mock('../../../game/core/report', async (actual) => ({ ...(await actual<object>()), report: reports }));

/** The test document has no WebGL: this is the canvas without its renderer. */
vi.mock('../../../stage/fx2d/moves/canvas', async (actual) => ({
  ...(await actual<typeof Canvas>()),
  async openCanvas(_place: HTMLElement, lifetime: Lifetime) {
    const host = quietStage();
    const layers = { ground: new Container(), effects: new Container() };
    host.stage.addChild(layers.ground, layers.effects);
    // Ending the lifetime destroys the stage, as a move drawn after that would find out.
    lifetime.add(() => host.stage.destroy({ children: true }));
    return { ...host, ...layers };
  },
}));

it('a move that the player left while it was loading is dropped without a fault', async () => {
  const root = document.createElement('div');
  // Without this element showMove returns before it loads anything, and the test would prove
  // nothing.
  root.innerHTML = '<div class="cd2-hero"></div>';
  const lifetime = new Lifetime('test');
  const creature = newCreature(newSaveRecord('Robin', 'phone'), 'voltfox', 1);
  const otherwise = vi.fn();
  // Not awaited on purpose: the call runs up to its first await, so the lifetime ends while the
  // move is still loading.
  const shown = showMove({ creature, root, lifetime }, 'super', otherwise);
  lifetime.end();
  await shown;
  // showMove calls both only from its catch block once the hero is found, so silence here means
  // that nothing was thrown.
  expect(reports).not.toHaveBeenCalled();
  expect(otherwise).not.toHaveBeenCalled();
});
