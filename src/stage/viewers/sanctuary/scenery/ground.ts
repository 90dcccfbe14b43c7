// What the scene leaves free for scenery: no piece may stand in a building, on a road or in another piece.
import { clamp01 } from '../../../../game/core/numbers';
import type { GroundPoint } from '../../../kit3d/geometry';
import type { SanctuaryScene } from '../../protocol/sanctuary';

export interface Circle extends GroundPoint {
  r: number;
}

export interface SceneryGround {
  keep: SanctuaryScene['keep'];
  roads: readonly (readonly GroundPoint[])[];
  /** Cleared obstacles too: the land won by clearing stays open. */
  occupied: readonly Circle[];
  inner: SanctuaryScene['inner'];
}

export function sceneryGround(scene: SanctuaryScene): SceneryGround {
  const obstacles = scene.obstacles.map(({ x, y, r }) => ({ x, y, r }));
  const decorations = scene.decor.map(({ x, y, w }) => ({ x, y, r: w / 2 }));
  return {
    keep: scene.keep,
    roads: scene.roads.map(pointsOf),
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
  return occupied.some((circle) => Math.hypot(circle.x - x, circle.y - y) < circle.r + radius);
}

export function roadDistance({ roads }: SceneryGround, point: GroundPoint): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (const road of roads)
    for (let index = 1; index < road.length; index++)
      nearest = Math.min(nearest, segmentDistance(point, road[index - 1], road[index]));
  return nearest;
}

function segmentDistance({ x, y }: GroundPoint, from: GroundPoint, to: GroundPoint): number {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const share = clamp01(((x - from.x) * dx + (y - from.y) * dy) / (dx * dx + dy * dy || 1));
  return Math.hypot(x - from.x - dx * share, y - from.y - dy * share);
}
