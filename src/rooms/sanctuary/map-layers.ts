// What lies over the open map hears of what is done in sheets and dialogs too.
import type { MapLayer } from './map/layers';
import { type MapState, mapState } from './map/state';

let layers: readonly MapLayer[] = [];

export function setMapLayers(present: readonly MapLayer[]): void {
  layers = present;
}

/** Does nothing while the map is closed. */
export function tellLayers(tell: (layer: MapLayer, map: MapState) => void): void {
  const map = mapState();
  if (map) for (const layer of layers) tell(layer, map);
}
