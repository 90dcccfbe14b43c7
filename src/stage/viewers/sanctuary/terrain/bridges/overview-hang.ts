// How far a bridge hangs from the straight line between its ends while the whole world is in view.
import { Vector3 } from 'three';
import { SAG_IN_OVERVIEW } from '../../../protocol/sanctuary-overview';
import { hungShare } from './course';
import type { DeckLine } from './deck-line';

/**
 * From so high up one sees no sag where a bridge leads up or down the screen: it would look like a ladder. There it hangs
 * to the side, by a share of its length.
 */
const ASIDE = { fromHome: 0.14, between: 0.1 };
/** From home's coast to the middle of a bridge that leads past it. */
const ROOM_AT_HOME = 250;
/** So near to its ends the bridge can't make way. */
const LEAST_SHARE = 0.3;

/** Of its middle, while the islands stand as the view's uniform says. */
export function hangInOverview(line: DeckLine, stands: readonly Vector3[]): Vector3 {
  const [start, end] = line.endsWhere(stands);
  const way = end.sub(start);
  const length = way.length();
  const across = new Vector3(-way.z, 0, way.x).divideScalar(length);
  const coast = line.coastToPass(stands).map((at) => at.sub(start));
  const sag = -SAG_IN_OVERVIEW * length;
  if (coast.length === 0)
    return across.multiplyScalar(ASIDE.fromHome * Math.sign(way.x) * Math.abs(way.z)).setY(sag);
  const homeSide = coast.reduce((sum, at) => sum + at.dot(across), 0);
  const outward = across.multiplyScalar(-Math.sign(homeSide));
  const past = coast.map((at) => {
    const share = hungShare(at.dot(way) / length ** 2);
    return share < LEAST_SHARE ? 0 : (at.dot(outward) + ROOM_AT_HOME) / share;
  });
  return outward.multiplyScalar(Math.max(ASIDE.between * Math.abs(way.z), ...past)).setY(sag);
}
