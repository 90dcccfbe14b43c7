// Fixed start positions, as offsets from the arena's center.
import { finiteOr } from '../../core/numbers';
import type { SimRule } from '../hooks/rule-types';
import { placeAt } from '../nav/clear-spot';
import type { RuleConfigs } from '../types';
import { angleTo } from '../world/geometry';
import { fromCenter } from './settings';

/**
 * Moves the fighters that have an entry to the nearest clear spot around their offset, and leaves
 * the rest where they are.
 */
export const placement: SimRule<RuleConfigs['placement']> = {
  init(state, config, api) {
    for (const fighter of state.fighters) {
      const entry = config[fighter.idx];
      if (!Array.isArray(entry)) continue;
      const [dx, dy, aim] = entry;
      const { x, y } = fromCenter(state, [dx, dy]);
      placeAt(fighter, api.findClearSpot(state, x, y, fighter.r, fighter.type));
      // Comes after the move, since the fallback aim looks from the final place towards the
      // center.
      fighter.aim = finiteOr(aim, angleTo(fighter, fromCenter(state)));
    }
  },
};
