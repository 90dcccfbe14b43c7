// A creature that is dragged to another facility goes to work there.
import { S } from '../../../../base/save';
import { facilitiesOf } from '../../../../game/meta/sanctuary/records';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { MapDoors } from '../layers';
import type { MapState } from '../state';
import { dropTarget } from './targets';

/** Nothing happens over open land, nor where it works already. */
export function dropWorker(map: MapState, { moveWorker }: MapDoors, at: Point): void {
  const dragged = map.draggedWorker;
  map.draggedWorker = null;
  const facility = dropTarget(facilitiesOf(S), at);
  if (dragged && facility && facility.id !== dragged.fromFacility) moveWorker(dragged.uid, facility.id);
}
