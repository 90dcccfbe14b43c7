// The zone layer's public face.
export { minionTemplates, preloadMinionModels } from './minions/templates';
export { ZoneLayer } from './zone-layer';
