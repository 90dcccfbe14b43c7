// Where an arena's water lies. Only arithmetic that all engines share: every player's copy must place things alike.
import { cos, sin } from '../../../game/core/exact-math';
import { TAU } from '../../../game/core/numbers';
import type { ArenaLayout, ArenaWater } from '../../../game/sim';
import { type GroundPoint, type Outline, pointInPoly } from '../../kit3d/geometry';

const LAKE_POINTS = 16;

/** The outlines of ponds and lakes. A pond is listed among the lakes too, and counts once. */
export function watersOf({ ponds = [], water }: Pick<ArenaLayout, 'ponds' | 'water'>): Outline[] {
  const lakes = water.filter(({ x, y }) => !ponds.some((pond) => pointInPoly(x, y, pond)));
  return [...ponds, ...lakes.map(lakeOutline)];
}

/** The point at `angle` on an ellipse around `centre`. */
export function around(centre: GroundPoint, angle: number, across: number, down = across): GroundPoint {
  return { x: centre.x + cos(angle) * across, y: centre.y + sin(angle) * down };
}

function lakeOutline(lake: ArenaWater): Outline {
  const reach = Math.max(lake.rx, lake.ry);
  return (
    lake.poly ??
    Array.from({ length: LAKE_POINTS }, (_, step) => around(lake, (TAU * step) / LAKE_POINTS, reach))
  );
}
