// The zone layer's public face.
export { minionTemplates, preloadMinionModels } from './minions/templates';
export type { ZoneSource } from './zone-items';
export { ZoneLayer } from './zone-layer';
