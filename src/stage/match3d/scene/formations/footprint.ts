// The box of a heist obstacle, measured along its long side and across it, whichever way it lies.
import { boundsOf, type GroundPoint, type Outline } from '../../../kit3d/geometry';
import type { Triple } from '../../looks/types';

export interface Footprint {
  centre: GroundPoint;
  width: number;
  depth: number;
  long: number;
  short: number;
  /** The ground point at these offsets from the centre. */
  at(along: number, across?: number): GroundPoint;
  /** Sizes in x, y and z. */
  size(along: number, height: number, across: number): Triple;
  /** Offsets along the long side of the middles of `count` equal bays. */
  bays(count: number): number[];
}

export function footprintOf(outline: Outline): Footprint {
  const { centre, width, depth } = boundsOf(outline);
  const liesAlongX = width >= depth;
  const long = Math.max(width, depth);
  return {
    centre,
    width,
    depth,
    long,
    short: Math.min(width, depth),
    at: (along, across = 0) =>
      liesAlongX
        ? { x: centre.x + along, y: centre.y + across }
        : { x: centre.x + across, y: centre.y + along },
    size: (along, height, across) => (liesAlongX ? [along, height, across] : [across, height, along]),
    bays: (count) => Array.from({ length: count }, (_, bay) => ((bay + 0.5) * long) / count - long / 2),
  };
}
