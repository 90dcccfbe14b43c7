// The ground that the sanctuary floats on. Everything is made from the scene message: the same message, the same world.
// Whatever is built here is released with `releaseSceneTree`; what all builds share is spared by it.
export { Bridges, buildBridges } from './bridges';
export type { GroundLayers } from './ground/splat';
export { buildIsland, type IslandModel, islandCliff } from './island';
export { asDrawn } from './ring';
export { buildCloudDeck } from './sky/cloud-deck';
export { buildFalls } from './sky/falls';
export { buildCloudPuffs } from './sky/puffs';
