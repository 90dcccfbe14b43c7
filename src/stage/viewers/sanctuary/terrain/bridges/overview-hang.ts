// How far a bridge hangs from the straight line between its ends while the whole world is in view.
import { Vector3 } from 'three';
import { bendInOverview, SAG_IN_OVERVIEW } from '../../../protocol/sanctuary-overview';
import { DEPTH_SCALE } from '../../shared';
import { Course, hungShare } from './course';
import type { DeckLine } from './deck-line';

/** Between two other islands it makes way to the outside, at least by this share of its length. */
const ASIDE = 0.1;
/** From home's coast to the middle of a bridge that leads past it. */
const ROOM_AT_HOME = 250;
/** So near to its ends the bridge can't make way. */
const LEAST_SHARE = 0.3;

/** Of its middle, while the islands stand as the view's uniform says. */
export function hangInOverview(line: DeckLine, stands: readonly Vector3[]): Vector3 {
  const [start, end] = line.endsWhere(stands);
  const way = end.sub(start);
  const length = way.length();
  const sag = SAG_IN_OVERVIEW * length;
  const coast = line.coastToPass(stands).map((at) => at.sub(start));
  if (coast.length === 0) return new Vector3(bendInOverview({ x: way.x, y: way.z / DEPTH_SCALE }), -sag, 0);
  const across = new Vector3(-way.z, 0, way.x).divideScalar(length);
  const homeSide = coast.reduce((sum, at) => sum + at.dot(across), 0);
  const outward = across.multiplyScalar(-Math.sign(homeSide));
  const past = coast.map((at) => {
    const share = hungShare(at.dot(way) / length ** 2);
    return share < LEAST_SHARE ? 0 : (at.dot(outward) + ROOM_AT_HOME) / share;
  });
  return outward.multiplyScalar(Math.max(ASIDE * Math.abs(way.z), ...past)).setY(-sag);
}

/** Its deck between two points, in this share of the overview. */
export function courseInOverview(
  line: DeckLine,
  [start, end]: readonly [Vector3, Vector3],
  stands: readonly Vector3[],
  overview: number,
): Course {
  const hang = hangInOverview(line, stands).multiplyScalar(overview).add(line.hang);
  return new Course(start, end, hang);
}
