// The course of a road from a facility to the HQ or to its island's bridge. The map and the 3D view lay the same one.
// No rule depends on it, so plain sines will do: there are thousands of points.
import { hashText, randomStream } from '../../core/rng';
import type { Facility, SanctuaryMap } from '../save/parts/sanctuary';
import { isHiddenType } from './catalogue';
import { bridgeEnd, islandOf } from './islands';
import type { Point } from './shapes';

/** Lengths are map units. */
export interface RoadPoint extends Point {
  /** From 0 at the HQ to 1 at the facility. */
  t: number;
  /** The direction of travel, and the one across it. */
  angle: number;
  across: number;
  width: number;
  /** How ragged its two sides are here. */
  edges: readonly [number, number];
}

export interface Road {
  from: Point;
  to: Point;
  length: number;
  points: RoadPoint[];
  /** Where the course stopped drawing, so that what lies along the road is the same on every visit too. */
  chance: () => number;
}

const FULL_TURN = 6.28;
const CONTROLS = { first: { at: 0.33, sway: 0.34 }, second: { at: 0.68, sway: 0.26 }, lift: -7 };
const SEGMENTS = { least: 18, length: 3.2 };

export function roadCourse(facility: Pick<Facility, 'id' | 'x' | 'y'>, end: Point): Road {
  const chance = randomStream(hashText(`road${facility.id}`));
  const from = { x: end.x, y: end.y };
  const to = { x: facility.x, y: facility.y };
  const way = { x: to.x - from.x, y: to.y - from.y };
  const length = Math.hypot(way.x, way.y) || 1;
  const control = ({ at, sway }: { at: number; sway: number }): Point => {
    const aside = (chance() - 0.5) * sway;
    return {
      x: from.x + way.x * at - way.y * aside,
      y: from.y + way.y * at + way.x * aside + CONTROLS.lift,
    };
  };
  const curve = [from, control(CONTROLS.first), control(CONTROLS.second), to] as const;
  const segments = Math.max(SEGMENTS.least, Math.round(length / SEGMENTS.length));
  const phases = [chance() * FULL_TURN, chance() * FULL_TURN] as const;
  const points = Array.from({ length: segments + 1 }, (_, index): RoadPoint => {
    const t = index / segments;
    const here = alongCurve(curve, t);
    const ahead = alongCurve(curve, Math.min(t + 0.02, 1));
    const angle = t === 1 ? 0 : Math.atan2(ahead.y - here.y, ahead.x - here.x);
    const across = angle + Math.PI / 2;
    const wobble = 1.3 * Math.sin(11 * t + phases[0]) + 0.6 * Math.sin(23 * t + phases[1]);
    return {
      t,
      angle,
      across,
      x: here.x + Math.cos(across) * wobble,
      y: here.y + Math.sin(across) * wobble,
      width: 30 - 7 * t + 1.4 * Math.sin(7 * t + phases[1]),
      edges: [(chance() - 0.5) * 1.6, (chance() - 0.5) * 1.6],
    };
  });
  return { from, to, length, points, chance };
}

/** One for every facility but the HQ, in stored order. None without an HQ. */
export function sanctuaryRoads(map: SanctuaryMap): Road[] {
  const hq = map.facilities.find(({ type }) => type === 'hq');
  if (!hq) return [];
  return map.facilities
    .filter((facility) => facility !== hq && !isHiddenType(facility.type))
    .map((facility) => {
      const island = islandOf(facility);
      return roadCourse(facility, island === 'earth' ? hq : bridgeEnd(island, 'earth'));
    });
}

function alongCurve([from, first, second, to]: readonly [Point, Point, Point, Point], t: number): Point {
  const back = 1 - t;
  const [a, b, c, d] = [back * back * back, 3 * back * back * t, 3 * back * t * t, t * t * t];
  return {
    x: a * from.x + b * first.x + c * second.x + d * to.x,
    y: a * from.y + b * first.y + c * second.y + d * to.y,
  };
}
