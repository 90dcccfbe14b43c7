// The few shapes that all parts of the dressing share.
import type { DuelState } from '../../../game/sim';

export type Range = readonly [least: number, most: number];

/** All that the dressing reads of a match. */
export type ArenaGround = Pick<DuelState, 'W' | 'H' | 'arena' | 'seed'>;
