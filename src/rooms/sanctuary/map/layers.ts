// How the map is put together: it draws the land and what stands on it, and these stand on top. The screen hands
// them in, so the map knows none of them.
import type { ElementIsland } from '../../../game/meta/sanctuary/islands';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Decoration } from '../../../game/meta/save/parts/sanctuary';
import type { MapState } from './state';

/** The controls, the feedback, …: asked in their order. */
export interface MapLayer {
  opened?(map: MapState): void;
  /** Once a frame. `now` is trusted time. */
  update?(map: MapState, seconds: number, now: number): void;
  /** In map units: the context is shifted and scaled already. Not called for the overview of the whole world. */
  drawWorld?(map: MapState, context: CanvasRenderingContext2D): void;
  /** In screen pixels. */
  drawScreen?(map: MapState, context: CanvasRenderingContext2D): void;
  /** In screen pixels; true when the tap was meant for it. */
  tap?(map: MapState, point: Point): boolean;
  /** Something still moves, so the map may not slow down. */
  isBusy?(map: MapState): boolean;
}

/** Where a tap on the map leads. */
export interface MapDoors {
  clearObstacle(id: string): void;
  buyIsland(id: ElementIsland): void;
  removeDecoration(decoration: Decoration): void;
}
