// The face of the arenas: showdown maps (also gathered as `SDMAPS`) and heist arenas (`HEISTMAP`).

import { register } from '../core/registry';
import { boundaryBoundsAt, boundaryPolygon } from './border';
import {
  bakedArtPath,
  EDGE,
  EXTRA,
  MAP_BORDER,
  MAPS,
  registerMap,
  setClassicDressing,
  solidWater,
} from './catalogue';
import { compile } from './compile';
import { GRID, mapScale, TILE } from './field';
import { neighbourhoodSpawns } from './neighbourhoods';
import { mapPointClear } from './point-clear';
import { dailyMapId, legacyFallback, mapIdForDay, mapSwitches, poolFor, todayMapId } from './rotation';
import { pickSpawns } from './spawns';

export {
  BORDER_AMPLITUDE,
  boundaryBoundsAt,
  boundaryPolygon,
  EDGE_SEEDS,
  edgeOffset,
  hashNoise,
} from './border';
export { bakedArtPath, EXTRA, MAPS, mapIds, solidWater } from './catalogue';
export { compile } from './compile';
export { holdVisibleOutline, setEdgeTable } from './edges';
export { FIELD, mapScale, ringAtScale } from './field';
export { HEISTMAP } from './heist';
export type * from './heist/types';
export { isMapId, type MapId } from './ids';
export { neighbourhoodSpawns } from './neighbourhoods';
export { mapPointClear } from './point-clear';
export { dailyMapId, dayNumber, legacyFallback, mapIdForDay, poolFor, todayMapId } from './rotation';
export { pickSpawns } from './spawns';
export type * from './types';

export const SDMAPS = {
  TILE,
  GRID,
  get MAP_SCALE(): number {
    return mapScale();
  },
  get _forceMap(): string | undefined {
    return mapSwitches._forceMap;
  },
  set _forceMap(id: string | undefined) {
    mapSwitches._forceMap = id;
  },
  get _allowUnpainted(): boolean {
    return mapSwitches._allowUnpainted;
  },
  set _allowUnpainted(on: boolean) {
    mapSwitches._allowUnpainted = on;
  },
  MAPS,
  MAP_BORDER,
  EDGE,
  EXTRA,
  register: registerMap,
  setClassicDressing,
  solidWater,
  compile,
  mapPointClear,
  pickSpawns,
  neighbourhoodSpawns,
  poolFor,
  dailyMapId,
  mapIdForDay,
  todayMapId,
  legacyFallback,
  bakedArtPath,
  boundaryBoundsAt,
  boundaryPolygon,
};

declare module '../core/registry' {
  interface Modules {
    SDMAPS: typeof SDMAPS;
  }
}
register('SDMAPS', SDMAPS);
