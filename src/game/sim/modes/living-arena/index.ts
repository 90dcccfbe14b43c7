// The living arena: bushes and ground react to the elements fired across them. It draws no numbers and ends no match.
import { setFields } from '../../../core/records';
import { NEVER } from '../../constants';
import type { SimRule } from '../../hooks/rule-types';
import { bit, tenths } from '../../rounding';
import type { Circle, DuelState, Fighter, LivingArenaSettings } from '../../types';
import { distance } from '../../world/geometry';
import { fillNumbers } from '../settings';
import { ageBushes, type LivingArena, livingBushes } from './bushes';
import { agePuddles } from './puddles';
import { touchWithCones, touchWithEvents, touchWithShots } from './touches';

/**
 * Runs the living arena as a rule and keeps its whole state in `config`. After each step, attacks
 * touch the ground first, then bushes and puddles age, and then fighters close to changed ground
 * get a time stamp in `near`. onKill reads those stamps to count, next to all kills, the kills
 * that happened around such ground. The snapshot packs bushes, puddles and both counts into short
 * arrays that are read by position.
 */
const DEFAULTS: LivingArenaSettings = {
  burnT: 1.5,
  burnDps: 10,
  scorchT: 10,
  puddleR: 60,
  puddleT: 5,
  puddleMax: 12,
  puddleSlow: 0.2,
  puddleCd: 0.8,
  tmpBushR: 56,
  tmpBushT: 8,
  superFireR: 140,
  nearPad: 10,
  nearWindow: 2,
};

export const livingArena: SimRule<LivingArena> = {
  init(_state, config) {
    fillNumbers(config, DEFAULTS);
    setFields(config, {
      bs: {},
      pd: [],
      pcd: {},
      near: {},
      seen: [],
      kills: 0,
      tk: 0,
    } satisfies Partial<LivingArena>);
  },

  postTick(state, config, api) {
    // Touches come before ageing, so a bush lit in this step burns fighters at once and a new
    // puddle slows them at once.
    touchWithShots(state, config, api);
    touchWithEvents(state, config, api);
    touchWithCones(state, config);
    ageBushes(state, config, api);
    agePuddles(state, config);
    // Taken after ageing, so that ground which has just gone back to normal no longer counts.
    const patches = livingPatches(state, config);
    for (const fighter of state.fighters) {
      if (fighter.alive && isNear(config, patches, fighter)) config.near[fighter.idx] = state.t;
    }
  },

  onKill(state, config, _api, victim) {
    // An index without a stamp falls back on NEVER. With a window of 2, a stamp from 10 s still
    // counts at 12 s but not at 12.5 s.
    const wasNear = (idx: number) => state.t - (config.near[idx] ?? NEVER) <= config.nearWindow;
    config.kills++;
    // One kill raises `tk` at most once, whichever test holds. The last test covers a victim who
    // is near such ground now but has no recent stamp, since stamps are set only at the end of
    // postTick.
    if (
      wasNear(victim.idx) ||
      wasNear(victim.lastHitBy) ||
      isNear(config, livingPatches(state, config), victim)
    )
      config.tk++;
  },

  snapshot(state, config, _api, snapshot) {
    const left = (end: number) => Math.max(0, tenths(end - state.t));
    const age = (start: number) => tenths(state.t - start);
    snapshot.la = {
      b: livingBushes(config).map(([index, { s, t, t0, tmp }]) => {
        const { x, y, r } = state.arena.bushes[index];
        return [index, Math.round(x), Math.round(y), r, s, left(t), age(t0), bit(tmp)];
      }),
      p: config.pd.map(({ x, y, r, t0, t }) => [x, y, r, age(t0), left(t)]),
      k: [config.kills, config.tk],
    };
  },
};

/**
 * Only bushes with a record are included: temporary, burning or scorched ones. Untouched bushes
 * are no patches.
 */
function livingPatches(state: DuelState, config: LivingArena): Circle[] {
  return [...livingBushes(config).map(([index]) => state.arena.bushes[index]), ...config.pd];
}

/**
 * Measured from edge to edge: a puddle of radius 60, a pad of 10 and a fighter of radius 20 make
 * 90 between the centers.
 */
function isNear(config: LivingArena, patches: readonly Circle[], fighter: Fighter): boolean {
  return patches.some((patch) => distance(patch, fighter) <= patch.r + config.nearPad + fighter.r);
}
