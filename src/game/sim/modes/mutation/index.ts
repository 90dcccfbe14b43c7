// The Mutation Showdown: a new mutation for everyone every 30 seconds. The entrants alone decide the standings.
import type { SimRule } from '../../hooks/rule-types';
import { bit, tenths } from '../../rounding';
import type { DamageKind, DuelState, Fighter, RuleConfigs } from '../../types';
import { endWithSurvivor } from '../endings';
import { EPSILON, fillNumbers, positiveOr } from '../settings';
import { deployClone, reserveClone, retireClone } from './clones';
import { actAfterStep, actBeforeStep, dealWave, entrantsOf } from './mutations';

/**
 * Deals mutations in waves on a fixed clock and runs the shadow clones that one of them grants.
 * Init reserves a fighter slot for a clone of each entrant, and hits with basic shots charge it
 * through damageFilter. An input then deploys it, and its death hands it back to be charged anew.
 * Clones sit in the same fighter list as entrants, so counts and placements go through
 * livingEntrants, which leaves them out.
 */
type Config = RuleConfigs['mutation'];

const WAVE_SECONDS = 30;
const DEFAULTS = { endOnDeath: 0, cloneHits: 10 };
/** Only basic shots charge a clone. */
const CHARGING_HITS: readonly (DamageKind | '')[] = ['attack', 'wave', 'meteor'];

export const mutation: SimRule<Config> = {
  init(state, config, api) {
    fillNumbers(config, DEFAULTS);
    config.every = positiveOr(config.every, WAVE_SECONDS);
    // This must be read before the clones are reserved, as that makes the list longer. With ten
    // entrants it is 10, and any index from 10 up is no entrant.
    config.n0 = state.fighters.length;
    config.round = 0;
    config.nextAt = config.every;
    config.pid = state.nextPid;
    config.st = [];
    config.slot = [];
    for (const owner of entrantsOf(state, config)) reserveClone(state, config, api, owner);
    dealWave(state, config, api);
  },

  preTick(state, config, api) {
    // The tolerance keeps a wave from coming a step late when the summed time falls just short.
    // Adding to `nextAt`, not to the current time, keeps waves at 30, 60 and 90 s without drift.
    if (state.t + EPSILON >= config.nextAt) {
      config.nextAt += config.every;
      dealWave(state, config, api);
    }
    for (const fighter of livingEntrants(state, config))
      actBeforeStep(state, fighter, config.st[fighter.idx]);
  },

  inputFilter(state, config, api, fighter, input) {
    // deployClone checks for itself whether a clone may come out, so the input can be passed on at
    // any time.
    if (input.clone) deployClone(state, config, api, fighter);
    return input;
  },

  damageFilter(state, config, _api, victim, _amount, byIdx) {
    const mutated = config.st[byIdx];
    // An attacker without a mutation, such as a negative index, drops out here. Once ready,
    // further hits are not counted until the clone has been out. With the default of 10, the tenth
    // hit makes it ready and sends the event once.
    if (mutated?.id !== 'clone' || mutated.ready || !CHARGING_HITS.includes(victim.lastHitKind)) return;
    mutated.shots++;
    mutated.ready = mutated.shots >= config.cloneHits;
    if (mutated.ready) state.events.push({ type: 'cloneReady', idx: byIdx });
  },

  onKill(state, config, _api, victim) {
    if (victim.isClone) retireClone(config, victim);
    else victim.placement = livingEntrants(state, config).length + 1;
  },

  postTick: actAfterStep,

  winCheck(state, config) {
    const living = livingEntrants(state, config);
    // An index without a fighter gives undefined, which is not false, so -1 turns this ending off.
    const watchedFell = state.fighters[config.endOnDeath]?.alive === false;
    // The survivor is passed on only if exactly one is left. If all fell together, or the watched
    // fighter fell while several live, there is none.
    if (living.length <= 1 || watchedFell)
      endWithSurvivor(state, living.length === 1 ? living[0] : undefined);
    return true;
  },

  snapshot(state, config, _api, snapshot) {
    snapshot.na = livingEntrants(state, config).length;
    snapshot.mut = { r: config.round, nx: Math.max(0, tenths(config.nextAt - state.t)) };
    // `f` is read by fighter index, so it needs rows for the reserved clone slots too. `co` tells
    // such a row who owns the clone.
    config.st.forEach(({ id, ready, shots, active }, idx) => {
      snapshot.f[idx].mu = id;
      if (id === 'clone')
        snapshot.f[idx].ck = [bit(ready), Math.min(shots, config.cloneHits), bit(active !== null)];
      snapshot.f[config.slot[idx]].co = idx;
    });
  },
};

function livingEntrants(state: DuelState, config: Config): Fighter[] {
  // Both tests are needed: a deployed clone is alive too, and only its index gives it away.
  return state.fighters.filter((fighter) => fighter.alive && fighter.idx < config.n0);
}
