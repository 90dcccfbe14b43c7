// What the scene leaves free for scenery: no piece may stand in a building, on a road or in another piece.
import { clamp01 } from '../../../../game/core/numbers';
import { boundsOf, type GroundPoint, type OutlineBounds } from '../../../kit3d/geometry';
import type { SanctuaryScene } from '../../protocol/sanctuary';

export interface Circle extends GroundPoint {
  r: number;
}

interface Road {
  line: readonly GroundPoint[];
  /** Spares the search along roads that are far off. */
  box: OutlineBounds;
}

export interface SceneryGround {
  keep: SanctuaryScene['keep'];
  roads: readonly Road[];
  /** Cleared obstacles too: the land won by clearing stays open. */
  occupied: readonly Circle[];
  inner: SanctuaryScene['inner'];
}

export function sceneryGround(scene: SanctuaryScene): SceneryGround {
  const obstacles = scene.obstacles.map(({ x, y, r }) => ({ x, y, r }));
  const decorations = scene.decor.map(({ x, y, w }) => ({ x, y, r: w / 2 }));
  return {
    keep: scene.keep,
    roads: scene.roads.map(pointsOf).map((line) => ({ line, box: boundsOf(line) })),
    occupied: [...obstacles, ...decorations],
    inner: scene.inner,
  };
}

export function pointsOf(line: readonly (readonly [number, number])[]): GroundPoint[] {
  return line.map(([x, y]) => ({ x, y }));
}

/** Whether the point lies in the part of an island where the player builds. */
export function isInner({ inner }: SceneryGround, { x, y }: GroundPoint): boolean {
  return inner.some((zone) => ((x - zone.x) / zone.rx) ** 2 + ((y - zone.y) / zone.ry) ** 2 < 1);
}

export function isKept({ keep }: SceneryGround, { x, y }: GroundPoint, margin: number): boolean {
  return keep.some(
    ({ x0, y0, x1, y1 }) => x > x0 - margin && x < x1 + margin && y > y0 - margin && y < y1 + margin,
  );
}

export function isOccupied({ occupied }: SceneryGround, { x, y }: GroundPoint, radius: number): boolean {
  return occupied.some((circle) => (circle.x - x) ** 2 + (circle.y - y) ** 2 < (circle.r + radius) ** 2);
}

export function isNearRoad({ roads }: SceneryGround, point: GroundPoint, distance: number): boolean {
  return roads.some(
    ({ line, box }) =>
      point.x > box.minX - distance &&
      point.x < box.maxX + distance &&
      point.y > box.minY - distance &&
      point.y < box.maxY + distance &&
      line.some((to, index) => index > 0 && isNearSegment(point, line[index - 1], to, distance)),
  );
}

function isNearSegment({ x, y }: GroundPoint, from: GroundPoint, to: GroundPoint, distance: number): boolean {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const share = clamp01(((x - from.x) * dx + (y - from.y) * dy) / (dx * dx + dy * dy || 1));
  return (x - from.x - dx * share) ** 2 + (y - from.y - dy * share) ** 2 < distance * distance;
}
