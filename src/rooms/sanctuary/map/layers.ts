// How the map is put together: it draws the land and what stands on it, and these stand on top. The screen hands
// them in, so the map knows none of them.
import type { Content } from '../../../base/ui/html';
import type { completeClear } from '../../../game/meta/sanctuary/clearing';
import type { collectAll, Harvest } from '../../../game/meta/sanctuary/collecting';
import type { ElementIsland } from '../../../game/meta/sanctuary/islands';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Decoration, FinishedWork, Obstacle } from '../../../game/meta/save/parts/sanctuary';
import type { MapState } from './state';

type Done<Outcome> = Extract<Outcome, { ok: true }>;
type Collected = Done<ReturnType<typeof collectAll>>;

/** What the player finds on coming back. The map has collected it already. */
export interface Arrival {
  /** When the player was here before; 0 on the first visit. */
  lastVisitMs: number;
  collected: Collected | null;
  /** The nursery wants to move in, and finds no place. */
  lacksRoomForNursery: boolean;
}

/** The controls, the feedback, …: asked in their order. */
export interface MapLayer {
  opened?(map: MapState, arrival: Arrival): void;
  /** The screen has turned, say. */
  resized?(map: MapState): void;
  /** Constructions that have ended, also those that ended while the map was closed: each comes once. */
  finished?(map: MapState, work: readonly FinishedWork[]): void;
  /** Creatures whose level has risen at work, by uid. */
  leveled?(map: MapState, uids: readonly string[]): void;
  /** A clearing has come to its end, and its reward is paid. */
  cleared?(map: MapState, obstacle: Obstacle, outcome: Done<ReturnType<typeof completeClear>>): void;
  /** Stores have been emptied into the wallet. `streak` is null while nobody works. */
  collected?(map: MapState, harvests: readonly Harvest[], streak: Collected['streak']): void;
  /** The player has just bought this island, and the camera is flying there. */
  bought?(map: MapState, island: ElementIsland): void;
  /** Once a frame. `now` is trusted time. */
  update?(map: MapState, seconds: number, now: number): void;
  /** In map units: the context is shifted and scaled already. Not called for the overview of the whole world. */
  drawWorld?(map: MapState, context: CanvasRenderingContext2D): void;
  /** In screen pixels. */
  drawScreen?(map: MapState, context: CanvasRenderingContext2D): void;
  /** What a press on one of its drawn controls does, if there is one. It is asked before anything else. */
  controlAt?(map: MapState, point: Point): (() => void) | undefined;
  /** In screen pixels; true when the tap was meant for it. Not asked while a facility is selected. */
  tap?(map: MapState, point: Point): boolean;
  /** Something still moves, so the map may not slow down. */
  isBusy?(map: MapState): boolean;
}

/** Where a tap on the map leads. */
export interface MapDoors {
  /** Back, Escape and the edge swipe, once nothing is selected and nothing is being placed. */
  leave(): void;
  /** A working creature was tapped. */
  openWorker(uid: string, facilityId: number): void;
  /** A working creature was carried to another facility. */
  moveWorker(uid: string, facilityId: number): void;
  clearObstacle(id: string): void;
  buyIsland(id: ElementIsland): void;
  removeDecoration(decoration: Decoration): void;
}

export interface MapParts {
  /** Lower ones first. A tap is offered to the topmost first. */
  layers: readonly MapLayer[];
  doors: MapDoors;
  /** Page elements over the canvas. They are drawn again by `render`, like any screen. */
  controls?(): Content;
}
