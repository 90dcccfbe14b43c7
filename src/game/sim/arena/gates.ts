// The gates of a map become walls of the arena. They start open, which for a wall is "broken".
import type { ArenaLayout, ArenaObstacle } from '../types';
import { distance } from '../world/geometry';
import { outlineOf } from '../world/polygons';

/** Appends one wall per gate and answers where in `obstacles` each stands. */
export function mapGates(
  obstacles: ArenaObstacle[],
  features: ArenaLayout['features'],
): { id: string; oi: number }[] {
  return (features?.gates ?? []).map(({ id, poly }, gate) => {
    const { minX, minY, maxX, maxY } = outlineOf(poly);
    const centre = { x: (minX + maxX) / 2, y: (minY + maxY) / 2 };
    const r = Math.max(...poly.map((vertex) => distance(centre, vertex)));
    obstacles.push({ ...centre, r, kind: 'wall', poly, gate, broken: true });
    return { id, oi: obstacles.length - 1 };
  });
}
