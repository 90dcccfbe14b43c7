// The few shapes that all parts of the dressing share.
import type { Camera, Vector3 } from 'three';
import type { DuelState } from '../../../game/sim';

export type Range = readonly [least: number, most: number];

/** All that the dressing reads of a match. */
export type ArenaGround = Pick<DuelState, 'W' | 'H' | 'arena' | 'seed'>;

/** Scenery that gets out of the way. The first `count` targets are the fighters to be seen, the player's first. */
export interface BlockerFader {
  fadeBlockers(camera: Camera, targets: readonly Vector3[], count: number, dt: number): void;
}
