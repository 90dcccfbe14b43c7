// What the painters of the world are given. The pen works in map units: it is shifted and scaled already.
import type { Point, Rect } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import type { Pen } from '../../../../stage/fx2d/canvas';

export interface Scene {
  pen: Pen;
  /** Screen pixels of a map unit. */
  scale: number;
  /** In map units. What lies outside need not be drawn. */
  visible: Rect;
  /** Seconds of animation. */
  time: number;
  /** Trusted time. */
  now: number;
  sancMap: SanctuaryMap;
}

/** A width that never gets thinner than so many pixels on the screen. */
export function atLeastPx({ scale }: Pick<Scene, 'scale'>, units: number, px: number): number {
  return Math.max(units, px / scale);
}

export function isVisible({ visible }: Scene, { x0, y0, x1, y1 }: Rect, margin = 0): boolean {
  return (
    x1 + margin >= visible.x0 &&
    x0 - margin <= visible.x1 &&
    y1 + margin >= visible.y0 &&
    y0 - margin <= visible.y1
  );
}

export function isPointVisible(scene: Scene, { x, y }: Point, margin: number): boolean {
  return isVisible(scene, { x0: x, y0: y, x1: x, y1: y }, margin);
}
