// The painter. A sprite is built in two steps: a silhouette from brush strokes, then flat tones by depth.
export { clamp01, lerp, smoothstep, TAU } from '../../../src/game/core/numbers';
export * from './brush';
export * from './field';
export * from './paint';
export * from './plane';
