// The frames of the card, and what opens each. The order counts: bots draw from it.
import type { GiftTier } from '../progression/rewards';
import { RANKS, rankFamily } from '../rank-ladder';

/**
 * `frameUnlocked` judges these and `unlockHint` words them, each with a case for every kind, so a
 * new kind needs a case in both.
 */
type Unlock =
  | { by: 'free' }
  | { by: 'level'; lvl: number }
  | { by: 'rank'; rank: string }
  | { by: 'achievement'; id: string }
  | { by: 'badge'; id: 'season1' | 'haunted' }
  | { by: 'mastery'; tier: number }
  | { by: 'cosmetic' };

/**
 * The id is a parameter because `FrameId` is itself derived from the table. Checking the table
 * against the default would make the type refer to itself, so it is checked against
 * `FrameDef<string>`.
 */
export interface FrameDef<Id extends string = FrameId> {
  id: Id;
  rarity: GiftTier;
  unlock: Unlock;
  /** A file of assets/icons/aura, drawn behind the creature. */
  aura?: string;
}

/**
 * A union of the literal ids, which `as const` keeps from widening to string. A new row extends it
 * by itself.
 */
export type FrameId = (typeof TABLE)[number]['id'];

const FREE: Unlock = { by: 'free' };
/**
 * It carries no key of its own: ownership is looked up by the id of the frame that uses it.
 */
const WINTER: Unlock = { by: 'cosmetic' };
const level = (lvl: number): Unlock => ({ by: 'level', lvl });
/**
 * The name must match what `rankFamily` returns, capital included, or `rankThreshold` finds no
 * rung for it.
 */
const rank = (name: string): Unlock => ({ by: 'rank', rank: name });
const achievement = (id: string): Unlock => ({ by: 'achievement', id });

/**
 * Besides the order, the number of rows of one rarity matters to bots, since they pick among
 * those: a new free, level, rank, achievement or mastery row can change the frames of existing
 * bots. Rows opened by a badge or a cosmetic are filtered out before the pick. The classic frame
 * must stay first, because `frameOf` falls back to the first row.
 */
const TABLE = [
  { id: 'classic', rarity: 'common', unlock: FREE },
  { id: 'midnight', rarity: 'common', unlock: FREE },
  { id: 'sunset', rarity: 'common', unlock: FREE },
  { id: 'grove', rarity: 'rare', unlock: level(5) },
  { id: 'tidal', rarity: 'rare', unlock: level(10) },
  { id: 'storm', rarity: 'rare', unlock: level(20) },
  { id: 'inferno', rarity: 'rare', unlock: level(30) },
  { id: 'bronze', rarity: 'epic', unlock: rank('Bronze') },
  { id: 'silver', rarity: 'epic', unlock: rank('Silver') },
  { id: 'gold', rarity: 'epic', unlock: rank('Gold'), aura: 'gold' },
  { id: 'laurel', rarity: 'epic', unlock: { by: 'mastery', tier: 2 } },
  { id: 'champion', rarity: 'epic', unlock: achievement('ach_wins100'), aura: 'crimson' },
  { id: 'apex', rarity: 'epic', unlock: achievement('ach_kos1000') },
  { id: 'explorer', rarity: 'epic', unlock: achievement('ach_exp25') },
  { id: 'devoted', rarity: 'epic', unlock: achievement('ach_daily30') },
  { id: 'crystal', rarity: 'legendary', unlock: rank('Crystal'), aura: 'frost' },
  { id: 'diamond', rarity: 'legendary', unlock: rank('Diamond'), aura: 'prism' },
  { id: 'master', rarity: 'legendary', unlock: rank('Master'), aura: 'cosmic' },
  { id: 'mythic', rarity: 'legendary', unlock: achievement('ach_legend5'), aura: 'cosmic' },
  { id: 'season1', rarity: 'legendary', unlock: { by: 'badge', id: 'season1' }, aura: 'gold' },
  { id: 'haunted', rarity: 'legendary', unlock: { by: 'badge', id: 'haunted' }, aura: 'gold' },
  { id: 'frosted', rarity: 'rare', unlock: WINTER },
  { id: 'gingerbread', rarity: 'epic', unlock: WINTER },
  { id: 'lantern', rarity: 'epic', unlock: WINTER },
] as const satisfies readonly FrameDef<string>[];

/**
 * The wider type gives every row an optional `aura`, where the literal types have it on some rows
 * only.
 */
export const FRAMES: readonly FrameDef[] = TABLE;

/** The classic frame for whatever names none. */
export function frameOf(id: unknown): FrameDef {
  // The comparison is strict, so an id of any type may be passed in, and one that is no string
  // just finds nothing.
  return FRAMES.find((frame) => frame.id === id) ?? FRAMES[0];
}

/** The trophies of a named rank's first rung. */
export function rankThreshold(name: string): number {
  // An unknown name gives infinity, which no trophy count reaches, so a misspelt rank leaves its
  // frame locked instead of opening it to everyone.
  return RANKS.find((rung) => rankFamily(rung.name) === name)?.min ?? Number.POSITIVE_INFINITY;
}
