// What turns an arena from a board into a place. The arena calls these while it builds itself.
export { GeometryCache } from './geometry-cache';
export { paintElementZones } from './ground/element-paint';
export { buildGroundDetail } from './ground/ground-detail';
export { applyLightingMood } from './ground/moods';
export { buildFloorRelief, type FloorRelief } from './ground/relief';
export { KitMap } from './kits/kit-map';
export { kitFor, kitSeed } from './kits/library';
export type { KitOutline } from './kits/types';
export { prepareDressing } from './prepare';
export { buildMapScatter, type MapScatter } from './scatter';
export { scatterSpriteUrls } from './scatter/recipes';
export { kitWanted } from './switches';
export { scatterDecals } from './textured/decals';
export { floorDistanceMask } from './textured/distance-mask';
export { tileNoiseTexture } from './textured/tile-noise';
export type { BlockerFader } from './types';
