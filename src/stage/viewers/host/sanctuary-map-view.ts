// What the 3D view's host asks of the open map, which keeps all input and draws its labels over the view.
// Both lay the same roads: those of `game/meta/sanctuary/roads.ts`.
import type { SanctuaryWalker } from '../protocol/sanctuary';

export interface SanctuaryMapView {
  /** Holds the canvas; it gets the classes that tell whether the 3D view is loading or live. */
  readonly outer: HTMLElement;
  readonly canvas: HTMLCanvasElement;
  /** Screen pixels: a map point (x, y) stands at (x * scale + offsetX, y * scale * stretch + offsetY). */
  view(): {
    width: number;
    height: number;
    offsetX: number;
    offsetY: number;
    scale: number;
    stretch: number;
    far: number;
  };
  selectedFacility(): number | null;
  /** The one that the player is moving: it is drawn by the map. */
  movedFacility(): number | null;
  walkers(): SanctuaryWalker[];
  /** Redraw at once. */
  wake(): void;
}
