// The records of the pedestals that stand in the page, in their still and their canvas form.

import type { SpeciesId } from '../../../game/rules/creatures';
import type { ArtSpriteOptions, ArtSpriteRecord } from '../sprite/types';

export type Reaction = 'win' | 'loss' | 'tap' | 'beat' | 'nap';

export interface PedestalOptions {
  /** Names the pedestal; "home" and "lobby" greet the player after a match. */
  key?: string;
  /** Played once, just after the creature appears. */
  reaction?: 'win' | 'loss' | null;
  /** Do not take over before the image's entrance animation has ended. */
  waitForAnimation?: boolean;
  no3d?: boolean;
  /** When absent, the season is asked. */
  hat?: string | null;
  /** Priority among the live viewers. */
  pri?: number;
}

export interface Stand {
  readonly img: HTMLImageElement;
  readonly key: string;
  readonly sp: SpeciesId;
  readonly stage: string;
  readonly options: PedestalOptions;
  lastPoke: number;
  lastCry: number;
}

export interface StillPedestal extends Stand {
  readonly still: true;
  done: boolean;
  detach(): void;
}

/** Where the art square lies in the image's parent, and the canvas around it, in layout pixels. */
export interface PedestalBox {
  x: number;
  y: number;
  side: number;
  canvasWidth: number;
  canvasHeight: number;
  /** Canvas pixels for one layout pixel. */
  scale: number;
}

/** Offsets, speeds and sizes are shares of the art square's side. */
export interface PuffParticle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  bornAt: number;
  life: number;
  size: number;
  spin: number;
}

/** Times are those of `performance.now()`. */
export interface PedestalItem extends Stand {
  readonly canvas: HTMLCanvasElement;
  readonly pen: CanvasRenderingContext2D;
  /** The species' element, or "". */
  readonly type: string;
  readonly sprite: ArtSpriteRecord;
  readonly spriteOptions: ArtSpriteOptions;
  reaction: Reaction | null;
  reactT0: number | null;
  /** The last look found it on the screen. */
  visible: boolean;
  lookedAt: number;
  dirty: boolean;
  /** Drawn at least once. */
  shown: boolean;
  awaitsEntrance: boolean;
  stoppedAnimation: boolean;
  box: PedestalBox | null;
  lastLayout: number;
  objectPosition: readonly [number, number] | null;
  shadow: CanvasGradient | null;
  glow: CanvasGradient | null;
  glowT0: number;
  puff: PuffParticle[];
  puffAt: number;
  nextBeat: number;
  lastDraw: number | null;
  /** The sprite's own clock in seconds; it slows down in a nap. */
  spriteTime: number;
}

export const NEVER = Number.NEGATIVE_INFINITY;

export const canvasPedestals: PedestalItem[] = [];
export const stillPedestals: StillPedestal[] = [];

export function leaveList<Entry>(list: Entry[], entry: Entry): void {
  if (list.includes(entry)) list.splice(list.indexOf(entry), 1);
}
