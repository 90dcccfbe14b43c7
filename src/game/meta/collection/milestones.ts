// The three steps on a creature's way: its second form, its third, and the mega attack of its last level.
import { EVOLVE_LVL, MAXLVL } from '../../rules/creatures';
import { xpNeeded } from '../../rules/economy/levels';
import { MAX_STAGE } from '../../rules/growth';
import type { CreatureRecord } from '../save-record';

export interface Milestone {
  /** The form it brings; null for the mega attack. */
  stage: number | null;
  lvl: number;
  state: 'done' | 'ready' | 'current' | 'pending';
  /** Two for each level on the way to it. */
  pips: number;
  litPips: number;
}

const STEPS = [
  { stage: 1, from: 1, to: EVOLVE_LVL[1] },
  { stage: 2, from: EVOLVE_LVL[1], to: EVOLVE_LVL[2] },
  { stage: null, from: EVOLVE_LVL[2], to: MAXLVL },
];

export function milestonesOf(creature: CreatureRecord): Milestone[] {
  const halves = 2 * creature.lvl + Math.min(2, Math.floor((2 * creature.xp) / xpNeeded(creature.lvl)));
  return STEPS.map((step) => {
    const state = stateOf(creature, step);
    const pips = 2 * (step.to - step.from);
    const litPips = state === 'done' ? pips : Math.max(0, Math.min(pips, halves - 2 * step.from));
    return { stage: step.stage, lvl: step.to, state, pips, litPips };
  });
}

function stateOf({ lvl, stage }: CreatureRecord, step: (typeof STEPS)[number]): Milestone['state'] {
  if (step.stage === null ? lvl >= step.to : stage >= step.stage) return 'done';
  if (stage !== (step.stage === null ? MAX_STAGE : step.stage - 1) || lvl < step.from) return 'pending';
  return lvl >= step.to ? 'ready' : 'current';
}
