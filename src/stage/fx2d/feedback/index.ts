// Hits, knock-outs, statuses and floating texts on a plain 2D canvas. The caller owns the state: it spawns into it,
// ticks it and draws it. All of it is cosmetic and rolls its own dice.
import type { Pen } from '../canvas';
import { drawMagicBursts, drawMuzzles } from './draw-flashes';
import { drawFloats } from './draw-floats';
import { drawParts } from './draw-parts';
import type { Projector, VfxState } from './types';

export * from './bursts';
export * from './overlays';
export * from './spawners';
export { warmPending, warmSprites } from './sprites';
export * from './statuses';
export * from './tick';
export type * from './types';
export { drawFloats, drawMagicBursts, drawMuzzles, drawParts };

export function create(): VfxState {
  return { floats: [], muzzles: [], parts: [], magicBursts: [] };
}

export function draw(pen: Pen, state: VfxState, project: Projector, scale = 1): void {
  drawMuzzles(pen, state.muzzles, project, scale);
  drawParts(pen, state.parts, project, scale);
  drawMagicBursts(pen, state.magicBursts, project, scale);
  drawFloats(pen, state.floats, project);
}
