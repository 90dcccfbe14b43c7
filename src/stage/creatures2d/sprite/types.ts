// What a caller tells the sprite painter about a creature.
import type { GivenStage } from '../forms';

export interface ArtSpriteRecord {
  sp: string;
  stage?: GivenStage;
  /** Units a second; above a speed of 8 it counts as moving. */
  vx?: number;
  vy?: number;
  /** Radians; 0 is to the right. */
  aim?: number;
  /** Keeps neighbours from moving in step. */
  phase?: number;
  /** When its last attack began, on the clock of the option `t`. */
  lungeT?: number | null;
  /** Set on a hit, and let down to 0 by the caller. */
  hitFlash?: number;
  /** The direction in which the hit pushes it. */
  hitAway?: number;
  hidden?: boolean;
  isPlayer?: boolean;
  isTeammate?: boolean;
  /** Seconds since it was knocked out. */
  deadT?: number | null;
  /** Under which the painter remembers it between calls; without one, the record itself. */
  stateKey?: string;
  hat?: string | null;
}

export interface ArtSpriteOptions {
  /** Seconds. */
  t?: number;
  artFor?(species: string, letter: string): HTMLImageElement | null | undefined;
  /** Puts the art square's bottom edge this far below the anchor. */
  groundY?: number;
  /** Factor on the least size; 0 leaves the size to the radius alone. */
  minScale?: number | null;
  /** Factor on the size of the ground shadow. */
  scale?: number;
}

/** How a figure is drawn in one frame. */
export interface Figure {
  image: HTMLImageElement;
  /** Side of the art square. */
  size: number;
  /** The figure's origin, and how much of `y` is the bob. */
  x: number;
  y: number;
  bob: number;
  /** How high the bob has lifted it, 0 to 1. */
  lift: number;
  moving: boolean;
  rotation: number;
  mirror: number;
  /** Narrows it for a moment when it turns. */
  turnWidth: number;
  /** Squash about the art square's bottom edge. */
  width: number;
  height: number;
}
