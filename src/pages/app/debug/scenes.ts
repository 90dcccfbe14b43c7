// Hooks that put the save into a state worth a screenshot. The tour of screens does the same for every screen.
import { S } from '../../../base/save';
import { EVOLVE_LVL } from '../../../game/rules/creatures';
import { MAX_STAGE } from '../../../game/rules/growth';

export const SCENES = {
  mvDebugResetDaily(): void {
    S.daily.last = 0;
  },
  mvDebugMakeEvolvable(): void {
    const [first] = S.creatures;
    if (first) first.lvl = Math.max(first.lvl, EVOLVE_LVL[Math.min(first.stage + 1, MAX_STAGE)]);
    S.dna = 9999;
  },
};
