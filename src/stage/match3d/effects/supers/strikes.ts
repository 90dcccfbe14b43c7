// The bursts on foes that a super's own body runs into. They swell as it comes and shrink as it leaves.
import { clamp01 } from '../../../../game/core/numbers';
import { type DuelState, isFoe, type Projectile } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';

/** How far apart the two bodies may be. */
const BEGINS_WITHIN = 30;
const BLAZE_WIDTH = 190;

export function drawStrikes(vfx: EffectTools, state: DuelState): void {
  for (const shot of state.projectiles)
    if (shot.shape === 'super' && state.fighters[shot.ownerIdx]?.sp === 'magmabull') blaze(vfx, state, shot);
}

function blaze(vfx: EffectTools, state: DuelState, { ownerIdx, x, y, r }: Projectile): void {
  for (const foe of state.fighters) {
    const closeness = clamp01(1 - Math.hypot(foe.x - x, foe.y - y) / (foe.r + r + BEGINS_WITHIN));
    if (closeness === 0 || !foe.alive || foe.hidden || !isFoe(state, ownerIdx, foe)) continue;
    const size = 0.6 + 0.8 * closeness;
    vfx
      .sprite('fire_burst', foe.x, foe.y, 6)
      .flat()
      .solid()
      .size(BLAZE_WIDTH * size)
      .turn(4 * size)
      .go();
  }
}
