// Makes single fighters stronger or weaker at the start: difficulty tiers, practice and the first wins.
import type { SimRule } from '../hooks/rule-types';
import type { Fighter, RuleConfigs, StatMod } from '../types';
import { armSuper } from './fighter-resets';
import { setFullHealth } from './settings';

/**
 * Applies a fighter's entry, if there is one, to its health, damage, reload, speed and bot skill.
 * A multiplier that is missing or 0 leaves its value alone.
 */
export const statMods: SimRule<RuleConfigs['statMods']> = {
  init(state, config) {
    for (const fighter of state.fighters) {
      const mod = config[fighter.idx];
      if (mod) applyMod(fighter, mod);
    }
  },
};

function applyMod(
  fighter: Fighter,
  { hpMult, dmgMult, reloadMult, speedMult, aiSkill, preArmSuper }: StatMod,
): void {
  if (hpMult) setFullHealth(fighter, fighter.max * hpMult);
  if (dmgMult) fighter.projDmg = Math.max(1, Math.round(fighter.projDmg * dmgMult));
  if (reloadMult) fighter.reload *= reloadMult;
  if (speedMult) fighter.speed *= speedMult;
  // Here 0 is a real skill, so only a missing value keeps the old one.
  fighter._botSkill = aiSkill ?? fighter._botSkill;
  if (preArmSuper && fighter.hasSuper) armSuper(fighter);
}
