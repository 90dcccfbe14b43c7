// The map with all that lies over it.
import { go, type Screen } from '../../base/ui/navigation';
import { funFlags } from '../../game/core/flags';
import { moveWorker } from './actions';
import { askToRemove } from './build/decoration';
import { mapControls } from './controls';
import { MAP_EFFECTS } from './effects';
import { openWorkerCard } from './facility/worker-card';
import { askToClear } from './islands/clearing';
import { offerIsland } from './islands/purchase';
import { type MapLayer, sanctuaryMap, VIEW_EFFECTS } from './map';
import { setMapLayers } from './map-layers';

/**
 * Puts the map screen together from its layers and its doors, the callbacks through which the map
 * opens cards, moves workers or leaves for home. The same list of layers goes to the map and, on
 * entering, to setMapLayers, so that tellLayers reaches exactly what this map shows.
 */
export async function loadMapScreen(): Promise<Screen> {
  const layers = [VIEW_EFFECTS, await controls(), ...MAP_EFFECTS];
  const map = sanctuaryMap({
    layers,
    doors: {
      leave: () => go('sanctuary'),
      openWorker: openWorkerCard,
      moveWorker,
      clearObstacle: askToClear,
      buyIsland: offerIsland,
      removeDecoration: (decoration) => void askToRemove(decoration),
    },
  });
  return {
    ...map,
    // The layers are set before the map's own enter runs, so news told during entering already
    // finds them.
    enter(visit) {
      setMapLayers(layers);
      map.enter?.(visit);
    },
  };
}

/** Page elements over the map, or its own drawn ones where those are switched off. */
async function controls(): Promise<MapLayer> {
  // The drawn controls are imported only when the flag is off, so their code is not loaded
  // otherwise.
  if (funFlags.on('sancDomUi')) return mapControls();
  const { canvasControls } = await import('./canvas-controls');
  return canvasControls();
}
