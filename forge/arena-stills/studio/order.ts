// What the forge asks of the studio page, and what it gets back.

import type { EventId } from '../../../src/game/meta/world/events';

export const DUEL_PREFIX = 'duel_';

export interface Viewpoint {
  /** The point looked at, in shares of the arena's width and height. */
  readonly x: number;
  readonly y: number;
  /** In world units. */
  readonly distance: number;
  /** Degrees above the ground, and around the upright axis. */
  readonly pitch: number;
  readonly yaw: number;
  /** The haze is complete at so many times the distance. */
  readonly haze?: number;
}

export interface Studio {
  /** Answers with the arena's English name. Its textures are still on their way then. */
  build(arena: string, winter: boolean, event?: EventId, isCard?: boolean): Promise<string>;
  /** Answers with a PNG as a data address. */
  shoot(view: Viewpoint): Promise<string>;
}

declare global {
  var studio: Studio;
}
