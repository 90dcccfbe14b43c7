// The shadow clone: a weak bot copy in a slot kept for it. It never counts in the standings.
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelState, Fighter, Point, RuleConfigs } from '../../types';
import { setAside } from '../fighter-resets';
import { setFullHealth } from '../settings';

type Config = RuleConfigs['mutation'];

/** The stats of a clumsy bot, and then half its health and damage. */
const CLONE = {
  skill: 0.12,
  speed: 0.762,
  damage: 0.79,
  extraReload: 0.0763,
  reloadFactor: 1.545,
  scatter: 60,
};

export function reserveClone(state: DuelState, config: Config, api: RuleApi, owner: Fighter): void {
  config.slot[owner.idx] = state.fighters.length;
  setAside(buildClone(state, config, api, owner, owner));
}

/** Does nothing unless the owner lives, its clone is charged and none is out. */
export function deployClone(state: DuelState, config: Config, api: RuleApi, owner: Fighter): void {
  const mutated = config.st[owner.idx];
  if (!owner.alive || mutated?.id !== 'clone' || !mutated.ready || mutated.active !== null) return;
  const x = owner.x + (api.rng(config) - 0.5) * CLONE.scatter;
  const y = owner.y + (api.rng(config) - 0.5) * CLONE.scatter;
  const clone = buildClone(state, config, api, owner, api.findClearSpot(state, x, y, owner.r, owner.type));
  mutated.ready = false;
  mutated.shots = 0;
  mutated.active = clone.idx;
  state.events.push({ type: 'cloneDeploy', idx: owner.idx, c: clone.idx, x: clone.x, y: clone.y });
}

/** Takes a clone out of play; its owner starts charging the next from nothing. */
export function retireClone(config: Config, clone: Fighter): void {
  setAside(clone);
  clone.hp = 0;
  clone.eliminated = false;
  clone.placement = 0;
  const mutated = config.st.find(({ active }) => active === clone.idx);
  if (!mutated) return;
  mutated.active = null;
  mutated.shots = 0;
}

function buildClone(
  state: DuelState,
  config: Config,
  api: RuleApi,
  owner: Fighter,
  { x, y }: Point,
): Fighter {
  const { sp, lvl, stage } = owner;
  const clone = api.makeFighter(state, config.slot[owner.idx], { sp, lvl, stage }, x, y, owner.aim);
  clone.isBot = true;
  clone.isClone = true;
  clone.cloneOwner = owner.idx;
  clone.team = owner.team;
  clone.name = 'Clone';
  clone.botStyle = 'hunter';
  clone._botSkill = CLONE.skill;
  clone._strafe = 1;
  clone.speed *= CLONE.speed;
  clone.reload = state.funAtk ? clone.reload + CLONE.extraReload : clone.reload * CLONE.reloadFactor;
  clone.projDmg = Math.ceil(Math.round(clone.projDmg * CLONE.damage) / 2);
  setFullHealth(clone, Math.ceil(clone.max / 2));
  state.fighters[clone.idx] = clone;
  return clone;
}
