// The zone layer's public face.
export { ZoneLayer } from './zone-layer';
