// The special move: the catalogue lists its operations, and here they are carried out.
import { funFlags } from '../../core/flags';
import { own } from '../../core/own';
import {
  type AbilityOp,
  ALL_FOES_RANGE,
  applyOps,
  NAMES,
  specialOptionsFor,
  specialUnlockedCount,
} from '../../rules/abilities';
import { aoe } from '../combat/damage';
import { opponentsOf, opponentsWithin } from '../combat/foes';
import { setStatus } from '../combat/statuses';
import type { DuelState, Fighter } from '../types';
import { distance } from '../world/geometry';
import { dashStrike } from './dash-strike';

export function useSpecial(state: DuelState, fighter: Fighter): void {
  // A press that fails here costs nothing, as the cooldown is set only below.
  if (!funFlags.on('specials') || fighter.specialCd > 0 || fighter.dashT > 0 || fighter.superWindupT > 0)
    return;
  fighter.specialCd = fighter.specialMax;
  const ops = specialOpsOf(fighter);
  if (!ops) return;
  // The operations only name effects; these callbacks bind them to this state and fighter. `near`
  // and `aoeDamage` are centred on the fighter.
  applyOps(ops, {
    selfBuff: (status) => setStatus(fighter, status),
    allFoes(status) {
      for (const foe of opponentsOf(state, fighter))
        if (distance(fighter, foe) <= ALL_FOES_RANGE) setStatus(foe, status);
    },
    near(radius, status) {
      for (const foe of opponentsWithin(state, fighter, fighter, radius)) setStatus(foe, status);
    },
    aoeDamage: (r, dmg, status) => aoe(state, fighter, fighter, { r, dmg, status }),
    dash: (reach, dmg, hitPad) => dashStrike(state, fighter, { reach, dmg, hitPad }),
  });
  state.events.push({
    type: 'magic',
    idx: fighter.idx,
    name: own(NAMES, fighter.sp) ?? 'Magic!',
    x: fighter.x,
    y: fighter.y,
  });
}

/** Of the chosen tier, or of the highest that the fighter's stage has unlocked. */
export function specialOpsOf({ sp, specialTier, stage }: Fighter): readonly AbilityOp[] | undefined {
  const options = specialOptionsFor(sp);
  // The lowest of three limits wins: tier 2 with two options unlocked gives index 1. With nothing
  // unlocked, or an empty list, the index is -1, which finds no option, so the result is
  // undefined.
  return options[Math.min(specialTier, specialUnlockedCount(stage) - 1, options.length - 1)]?.ops;
}
