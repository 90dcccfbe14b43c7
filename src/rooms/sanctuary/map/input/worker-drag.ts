// A creature that is dragged to another facility goes to work there.
import { mvNow } from '../../../../base/platform/clock';
import { commit, S } from '../../../../base/save';
import { rnd } from '../../../../base/ui/chance';
import { toast } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import { facilityName } from '../../../../game/meta/sanctuary/footprints';
import { facilitiesOf } from '../../../../game/meta/sanctuary/records';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import { assign } from '../../../../game/meta/sanctuary/workers';
import type { MapState } from '../state';
import { dropTarget } from './targets';

/** Nothing happens where there is no free place. */
export function dropWorker(map: MapState, at: Point): void {
  const dragged = map.draggedWorker;
  map.draggedWorker = null;
  const facility = dropTarget(facilitiesOf(S), at);
  if (!dragged || !facility || facility.id === dragged.fromFacility) return;
  const result = commit((save) => assign(save, facility.id, dragged.uid, mvNow(), rnd));
  if (result.ok) toast(t('sanctuary.toast.moved-to', { name: facilityName(facility.type) }));
}
