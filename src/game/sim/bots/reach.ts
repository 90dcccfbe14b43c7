// From how far a bot uses its attack, its special and its super.
import { own } from '../../core/own';
import { type AbilityOp, ALL_FOES_RANGE } from '../../rules/abilities';
import { specialOpsOf } from '../attacks/special';
import { superRowOf } from '../supers/release';
import type { DuelState, Fighter } from '../types';

const USUAL_RANGE = 360;
/** Shapes that fall short of their fighter's range, at the usual range. */
// biome-ignore format: a table
const SHAPE_REACH = {
  slash: 173, vine: 190, icebolt: 230, voidlance: 230, blaze: 250, clawslash: 250,
  lunge: 270, wingblade: 270, burst: 270, embers: 270, spinedive: 270,
  thornvolley: 290, veil: 290, howl: 310, windblade: 310, spore: 310, lob: 310,
};
const BEYOND_RANGE = 1.1;
const BEYOND_DASH = 40;

export function botReach(fighter: Fighter): number {
  if (fighter.profReach) return fighter.profReach;
  const reach = own(SHAPE_REACH, fighter.projShape);
  return reach ? (reach * fighter.range) / USUAL_RANGE : fighter.range;
}

export function specialReach(bot: Fighter): number {
  bot._spReach ||= Math.max(0, ...(specialOpsOf(bot) ?? []).map(reachOfOp)) || bot.range * BEYOND_RANGE;
  return bot._spReach;
}

export function superReach(state: DuelState, bot: Fighter): number {
  return superRowOf(state, bot).reach ?? bot.range * BEYOND_RANGE;
}

function reachOfOp(op: AbilityOp): number {
  if (op[0] === 'S') return 0;
  if (op[0] === 'A') return ALL_FOES_RANGE;
  return op[0] === 'DASH' ? op[1] + BEYOND_DASH : op[1];
}
