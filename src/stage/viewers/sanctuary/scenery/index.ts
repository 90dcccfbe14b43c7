// What grows and stands on the sanctuary's islands. For each build of the scenery:
//   const ground = sceneryGround(scene);
//   placeScenery(layer, scene);                                         obstacles and decorations
//   dressIsland(layer, island, ground, dressingDensity(island, tier));  trees and stones of their own
//   buildGroundCover(islands, ground, { uTime, sway, tier });           grass and flowers
// Fill a layer, let it `prepare`, `commit` it once and add its `root`; its `smokers`, `halos` and `pools` are for the
// effects. Each step may run for one island at a time, with a layer for each, to stay short.
export { dressIsland, dressingDensity } from './dress-island';
export { IslandLandmarks, prepareLandmarks } from './far';
export { sceneryGround } from './ground';
export { buildGroundCover } from './ground-cover';
export { placeScenery } from './place-scenery';
export {
  type HaloSource,
  type PoolSource,
  SceneryLayer,
  type SmokeSource,
} from './scenery-layer';
export { sceneryShadowTexture } from './shadow-texture';
