// Brings an arena's own gates, props and clouds into the match. On an arena without any it does nothing.
import { compile } from '../../../arenas';
import type { SimRule } from '../../hooks/rule-types';
import { wholePoint } from '../../rounding';
import type { RuleConfigs } from '../../types';
import { GATE, workGates } from './gates';
import { endBoosts, workClouds, workProps } from './props';

/**
 * Copies the features of the arena into `config` at the start, then works gates, props, boosts and
 * clouds after each step. Without features `config.on` is false, and both postTick and snapshot
 * return at once, though init still fills in the lists.
 */
export const mapFeatures: SimRule<RuleConfigs['mapFeatures']> = {
  init(state, config, api) {
    const map = state.mapId ? compile(state.mapId) : undefined;
    const features = map?.features;
    const gates = features ? api.mapGates(state.arena.obstacles, features) : [];
    config.on = Boolean(features);
    // Null instead of undefined, because a JSON copy drops undefined fields.
    config.F = {
      react: features?.react ?? null,
      sched: features?.sched ?? null,
      clouds: features?.clouds ?? null,
    };
    config.gates = gates.map((gate) => ({ ...gate, st: GATE.open }));
    config.pieces = features ? (map.dressing?.react.map(wholePoint) ?? []) : [];
    // `cd` and `lit` run parallel to `pieces` and hold match times, not countdowns. Zero means
    // ready from the start and not lit.
    config.cd = config.pieces.map(() => 0);
    config.lit = config.pieces.map(() => 0);
    config.boost = {};
    config.cl = [];
    config.burst = -1;
  },

  postTick(state, config) {
    if (!config.on) return;
    workGates(state, config);
    // Props come before endBoosts, so a breeze caught just as an old boost runs out extends it
    // before it can be cleared.
    workProps(state, config);
    endBoosts(state, config);
    workClouds(state, config);
  },

  snapshot(state, config, _api, snapshot) {
    if (!config.on) return;
    // Whole tenths of a second: 2.34 s left is sent as 23.
    const tenthsLeft = (until: number) => Math.max(0, Math.round((until - state.t) * 10));
    snapshot.mf = {
      g: config.gates.map(({ st }) => st),
      c: config.cd.map(tenthsLeft),
      l: config.lit.map(tenthsLeft),
      k: config.cl.map(({ i, until }) => [i, tenthsLeft(until)]),
    };
  },
};
