// The room that a building takes on the screen, for taps, labels and bubbles. In map units.
import { artRect } from '../../../game/meta/sanctuary/footprints';
import { type Rect, shifted } from '../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { MapState } from './state';

/** The 3D buildings stand on the same ground as the painted ones, and reach higher by this share of their width. */
const ROOF_IN_3D = 0.26;

export function drawnRect(
  facility: Pick<Facility, 'type' | 'level' | 'x' | 'y'>,
  { isDrawnIn3d }: Pick<MapState, 'isDrawnIn3d'>,
): Rect {
  const rect = shifted(artRect(facility.type, facility.level), facility);
  return isDrawnIn3d ? { ...rect, y0: rect.y0 - ROOF_IN_3D * (rect.x1 - rect.x0) } : rect;
}
