// How far a bridge hangs from the straight line between its ends while the whole world is in view.
import { Vector3 } from 'three';
import { brokenSagInOverview, SAG_IN_OVERVIEW } from '../../../protocol/sanctuary-overview';
import { Course, hungShare } from './course';
import type { DeckLine } from './deck-line';

/**
 * From so high up one sees no sag where a bridge leads up or down the screen: it would look like a ladder. There it hangs
 * to the side, by a share of its length.
 */
const ASIDE = { fromHome: 0.14, between: 0.1, broken: 0.05 };
/** Of a broken one, what still stands already turns towards its other end. */
const LEAN = { whole: 1, broken: 0.65 };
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
  const sag = SAG_IN_OVERVIEW * length;
  if (coast.length === 0) {
    // Broken ones part from each other.
    const aside = line.isWhole ? ASIDE.fromHome * Math.abs(way.z) : -ASIDE.broken * way.z;
    const low = line.isWhole ? sag : brokenSagInOverview({ x: way.x, y: way.z });
    return across.multiplyScalar(Math.sign(way.x) * aside).setY(-low);
  }
  const homeSide = coast.reduce((sum, at) => sum + at.dot(across), 0);
  const outward = across.multiplyScalar(-Math.sign(homeSide));
  const past = coast.map((at) => {
    const share = hungShare(at.dot(way) / length ** 2);
    return share < LEAST_SHARE ? 0 : (at.dot(outward) + ROOM_AT_HOME) / share;
  });
  return outward.multiplyScalar(Math.max(ASIDE.between * Math.abs(way.z), ...past)).setY(-sag);
}

export function leanInOverview({ isWhole }: DeckLine): number {
  return isWhole ? LEAN.whole : LEAN.broken;
}

/** Its deck between two points, in this share of the overview. */
export function courseInOverview(
  line: DeckLine,
  [start, end]: readonly [Vector3, Vector3],
  stands: readonly Vector3[],
  overview: number,
): Course {
  const hang = hangInOverview(line, stands).multiplyScalar(overview).add(line.hang);
  return new Course(start, end, hang, leanInOverview(line));
}
