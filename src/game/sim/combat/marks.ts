// The mark that some attacks leave on a foe, and how its owner's super makes it pay.
import { showFx } from '../effects/attack-fx';
import type { DuelState, Fighter } from '../types';
import { wound } from './damage';

export const USUAL_MARK_BONUS = 0.5;

/** Uses up the owner's mark on the target and answers its bonus as a share; 0 without one. */
export function popMark(state: DuelState, target: Fighter, owner: Fighter): number {
  if (target.markT <= 0 || target.markBy !== owner.idx) return 0;
  target.markT = 0;
  showFx(state, 'markpop', target, { idx: target.idx });
  return target.markBonus || USUAL_MARK_BONUS;
}

/** A field has no one blow that a mark could swell, so there the bonus is a share of the owner's shot. */
export function burstMark(state: DuelState, target: Fighter, owner: Fighter): void {
  const dmg = Math.round(owner.projDmg * popMark(state, target, owner));
  if (dmg === 0) return;
  wound(state, owner.idx, target, dmg, 'ability');
  const { idx, x, y } = target;
  state.events.push({ type: 'hit', idx, by: owner.idx, x, y, dmg, dtype: owner.type, crit: false });
}
