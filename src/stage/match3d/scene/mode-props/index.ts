// The props of the modes that have their own: first the obstacles, then the mode's dressing.

import type { ModePropsKind } from '../../scenery/mode-kinds';
import { dressBushWar } from './bush-war';
import { dressDuel } from './duel';
import { dressElementWar } from './element-war';
import { dressHeist } from './heist';
import { dressLivingArena } from './living-arena';
import { dressMutation } from './mutation';
import { buildObstacleProps } from './obstacle-props';
import type { ModeDressing, ModeMotion, PropYard } from './prop-yard';

/**
 * The Record type demands an entry for every kind, so a new mode without a dressing fails to
 * compile.
 */
const DRESSINGS: Record<ModePropsKind, ModeDressing> = {
  elementwar: dressElementWar,
  bushwar: dressBushWar,
  heist: dressHeist,
  mutation: dressMutation,
  duel: dressDuel,
  living: dressLivingArena,
};

/**
 * The obstacle sprites are in place before the dressing runs. What comes back is the dressing's
 * own motion, or undefined when nothing in it has to move, so callers must allow for both.
 */
export function buildModeProps(yard: PropYard, kind: ModePropsKind): ModeMotion | undefined {
  buildObstacleProps(yard);
  return DRESSINGS[kind](yard);
}
