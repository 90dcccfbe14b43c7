// The ground of all 2D battle effects, on the WebGL sprite renderer: painted frames, particles, strokes,
// ribbons, decals and pools. It lists no running effects: whoever takes an object gives it back.
import { poolFigures } from './pools';

export { TAU } from '../../../game/core/numbers';
export { artReady, frameTexture, loadArt, loadPicture } from './atlas';
export { colourRamp, curve, mixTints } from './curves';
export { clearDecals, type Decal, layDecal, tickDecals } from './decals';
export { hollowMask, type Shimmer, shimmer } from './filters';
export { FRAMES, type FrameName, frameScale } from './frames';
export { particleSystem } from './particles';
export { type Blend, freeSprite, freeVectors, sizeTo, takeShape, takeSprite, takeVectors } from './pools';
export { newRibbon, type OwnedRibbon, ringStrip, strokeSet } from './strips';
export * from './types';
export const engineFigures = poolFigures;
