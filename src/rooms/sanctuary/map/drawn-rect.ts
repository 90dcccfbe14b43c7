// The room that a building takes on the screen, for taps, labels and bubbles. In map units.
import { artRect, artRectIn3d } from '../../../game/meta/sanctuary/footprints';
import { type Rect, shifted } from '../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { MapState } from './state';

export function drawnRect(
  facility: Pick<Facility, 'type' | 'level' | 'x' | 'y'>,
  { isDrawnIn3d }: Pick<MapState, 'isDrawnIn3d'>,
): Rect {
  return shifted((isDrawnIn3d ? artRectIn3d : artRect)(facility.type, facility.level), facility);
}
