// A bush gives away whoever camps in it.
import type { SimRule } from '../hooks/rule-types';
import { tenths } from '../rounding';
import type { RuleConfigs } from '../types';
import { fillNumbers } from './settings';

export const bushWiggle: SimRule<RuleConfigs['bushWiggle']> = {
  init(_state, config) {
    fillNumbers(config, { after: 4, hold: 2 });
    // Maps the index of a bush to the match time at which it last had a camper.
    config.w = {};
  },

  postTick(state, config) {
    for (const { alive, inBushIdx, inBushT } of state.fighters) {
      // The mark is renewed in every step while the camper stays, so `hold` counts from the moment
      // it leaves or dies: with a hold of 2, the bush stays marked for two more seconds.
      if (alive && inBushIdx >= 0 && inBushT >= config.after) config.w[inBushIdx] = state.t;
    }
    for (const [bush, markedAt] of Object.entries(config.w)) {
      if (state.t - markedAt > config.hold) delete config.w[Number(bush)];
    }
  },

  snapshot(state, config, _api, snapshot) {
    snapshot.bw = Object.entries(config.w).map(([bush, markedAt]) => [
      Number(bush),
      tenths(state.t - markedAt),
    ]);
  },
};
