// What is being placed and follows the finger: where it may stand.
import { S } from '../../../base/save';
import { decorationFits, type Objection, spotTest } from '../../../game/meta/sanctuary/placement';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { MapState, Placing } from './state';

/** Null where it may stand. */
export function objectionTo({ what }: Placing, spot: Point): Objection | null {
  const { sancMap } = S;
  if (!sancMap) return { reason: 'off' };
  if (what.kind === 'decoration') return decorationFits(sancMap, spot) ? null : { reason: 'not-land' };
  if (what.kind === 'new') return spotTest(sancMap, what.type)(spot);
  const facility = facilityOf(S, what.facilityId);
  return facility ? spotTest(sancMap, facility)(spot) : { reason: 'off' };
}

/** Puts the thing that is being placed there, and tells whether it may stay. */
export function placeAt({ placing }: MapState, spot: Point): void {
  if (!placing) return;
  placing.spot = { x: spot.x, y: spot.y };
  placing.isValid = objectionTo(placing, spot) === null;
}
