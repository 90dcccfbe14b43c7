// Training targets that come back: dummies, which may wander, and crates. They are fighters after the players.

import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { setFields } from '../../core/records';
import type { RuleApi, SimRule } from '../hooks/rule-types';
import { placeAt } from '../nav/clear-spot';
import type { DuelInput, DuelState, Fighter, Point, RuleConfig, RuleConfigs, TargetSettings } from '../types';
import { angleTo } from '../world/geometry';
import { endWithSurvivor } from './endings';
import { expose, halt } from './fighter-resets';
import { fromCenter, ON_LAND, setFullHealth } from './settings';

/**
 * Builds two rules from one factory, for dummies and for crates, that add their targets to the
 * fighters and keep them there. Setup notes an index, a home and a waiting time for each slot. A
 * kill starts the slot's wait, and the tick counts it down and puts a fresh target at the same
 * index. Living targets that do not wander are put back home each tick.
 */
type TargetKind = NonNullable<Fighter['target']>;
type Config = RuleConfigs['dummies'];

const DEFAULTS: Record<TargetKind, TargetSettings> = {
  d: {
    pos: [
      [-220, -200],
      [0, -260],
      [220, -200],
    ],
    sp: 'stonegolem',
    lvl: 1,
    stage: 2,
    hp: 80,
    name: 'Dummy',
    respawn: 0.8,
  },
  c: {
    pos: [
      [-80, -55],
      [0, -100],
      [80, -55],
    ],
    sp: 'stonegolem',
    lvl: 1,
    stage: 0,
    hp: 110,
    r: 32,
    name: '',
    respawn: 0.8,
  },
};

const WANDER = { speed: 80, leastSeconds: 1.2, moreSeconds: 1.5 };
const HOME_CLEARANCE = 30;

export const dummies = targetRule('d');
export const crates = targetRule('c');

/** Walks one way for a while, then draws another. */
export function wanderInput(target: Fighter, config: RuleConfig, api: RuleApi): DuelInput {
  // A new target has no time left, so it draws a heading on its first call.
  target._wT = (target._wT ?? 0) - api.FIXED_DT;
  if (target._wT <= 0) {
    target._wA = api.rng(config) * TAU;
    // Lasts from 1.2 up to 2.7 seconds.
    target._wT = WANDER.leastSeconds + api.rng(config) * WANDER.moreSeconds;
  }
  const heading = target._wA ?? 0;
  return { ...api.blankInput(), mx: cos(heading), my: sin(heading) };
}

/** The nearest place with room for a target. */
export function targetHome(state: DuelState, { x, y }: Point, api: RuleApi): Point {
  return api.findClearSpot(state, x, y, HOME_CLEARANCE, ON_LAND);
}

function targetRule(kind: TargetKind): SimRule<Config> {
  const wanders = (config: Config) => kind === 'd' && Boolean(config.move);
  return {
    init: (state, config, api) => setUp(state, config, api, kind),

    botInput(_state, config, api, fighter) {
      // Null leaves players and targets of the other kind to someone else; a blank input would
      // make them stand still.
      if (fighter.target !== kind) return null;
      return wanders(config) ? wanderInput(fighter, config, api) : api.blankInput();
    },

    onKill(_state, config, _api, fighter) {
      if (fighter.target === kind && fighter._slot !== undefined) config.wait[fighter._slot] = config.respawn;
    },

    postTick(state, config, api) {
      config.idx.forEach((idx, slot) => {
        const target = state.fighters[idx];
        if (!target.alive) {
          awaitRespawn(state, config, api, kind, slot);
          return;
        }
        expose(target);
        if (kind === 'c') target.ammo = 0;
        // Wanderers leave here, or they would be pulled home after each step. The rest lose
        // whatever push or speed a hit gave them.
        if (wanders(config)) return;
        placeAt(target, config.home[slot]);
        halt(target);
      });
      if (kind === 'd' && config.infiniteAmmo) refillHumans(state);
    },

    winCheck: endWhenOnePlayerIsLeft,

    snapshot(_state, config, _api, snapshot) {
      for (const idx of config.idx) snapshot.f[idx].tg = kind;
    },
  };
}

/** Crates stand right before the first player; dummies around the center, wherever there is room. */
function setUp(state: DuelState, config: Config, api: RuleApi, kind: TargetKind): void {
  // The defaults come first, so the settings of the match win.
  setFields(config, { ...DEFAULTS[kind], ...config });
  const [player] = state.fighters;
  const center = kind === 'c' && player ? player : fromCenter(state);
  const wishes = config.pos.map(([dx, dy]) => ({ x: center.x + dx, y: center.y + dy }));
  // Crates take their places as wished, without a search for room, so their arrangement before the
  // player stays intact.
  config.home = kind === 'c' ? wishes : wishes.map((wish) => targetHome(state, wish, api));
  config.wait = wishes.map(() => 0);
  // Counted from the present length before any target is added. If both rules run, the second
  // one's targets follow those of the first.
  config.idx = wishes.map((_, slot) => state.fighters.length + slot);
  for (const slot of wishes.keys()) placeTarget(state, config, api, kind, slot);
  // Slot 1 is the middle crate by default, straight above the player, so the aim points up.
  if (kind === 'c' && player && config.home[1]) player.aim = angleTo(player, config.home[1]);
}

function placeTarget(state: DuelState, config: Config, api: RuleApi, kind: TargetKind, slot: number): void {
  const { sp, lvl, stage } = config;
  const { x, y } = config.home[slot];
  const target = api.makeFighter(state, config.idx[slot], { sp, lvl, stage }, x, y, Math.PI / 2);
  target.isBot = true;
  target.name = config.name;
  target.target = kind;
  target._slot = slot;
  target.speed = kind === 'd' && config.move ? WANDER.speed : 0;
  setFullHealth(target, config.hp);
  if (kind === 'c') {
    target.r = config.r ?? target.r;
    target.type = 'crate';
    target.hasSuper = false;
    target.ammo = 0;
  }
  // Puts a new object in the place of the old one, so nothing from the earlier life remains, and a
  // reference held across a respawn points to the fallen target.
  state.fighters[target.idx] = target;
}

function awaitRespawn(state: DuelState, config: Config, api: RuleApi, kind: TargetKind, slot: number): void {
  // The kill sets the wait to 0.8 by default, and it stops at 0 so that no rounding remainder is
  // left below it.
  config.wait[slot] = Math.max(0, config.wait[slot] - api.FIXED_DT);
  if (config.wait[slot] > 0) return;
  placeTarget(state, config, api, kind, slot);
  state.events.push({ type: 'respawn', idx: config.idx[slot], tg: kind });
}

function refillHumans(state: DuelState): void {
  for (const fighter of state.fighters) if (fighter.alive && !fighter.isBot) fighter.ammo = fighter.ammoMax;
}

function endWhenOnePlayerIsLeft(state: DuelState): boolean {
  const players = state.fighters.filter((fighter) => !fighter.target);
  const standing = players.filter((fighter) => fighter.alive);
  // A lone player can practice on, as it takes at least two for a win. If all fell together, the
  // survivor passed on is undefined.
  if (players.length > 1 && standing.length <= 1) endWithSurvivor(state, standing[0]);
  // True also when nobody has won, so the targets, which are fighters too, do not count in the
  // decision.
  return true;
}
