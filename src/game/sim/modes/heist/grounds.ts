// What the heist arena does for a fighter: speed pads and the healing shrine; and the weight of a carried egg.

import { clearModifier, setModifier } from '../../combat/modifiers';
import { heal } from '../../combat/statuses';
import { FIXED_DT } from '../../constants';
import { hundredths } from '../../rounding';
import type { Fighter } from '../../types';
import { distance } from '../../world/geometry';
import { EPSILON } from '../settings';
import type { HeistMatch } from './match';
import { HEIST } from './tuning';

/** A pad boosts again only when this much of the last boost has run. */
const PAD = { bodyShare: 0.4, rest: 0.4 };

/**
 * Both timers run down before the speed is worked out, so a boost that ends in this tick no longer
 * counts. The two factors multiply: a boosted carrier gets 0.9 × 1.5 = 1.35.
 */
export function setPace({ heist }: HeistMatch, fighter: Fighter): void {
  const record = heist.fs[fighter.idx];
  record.boostT = Math.max(0, record.boostT - FIXED_DT);
  record.passCd = Math.max(0, record.passCd - FIXED_DT);
  const speed = (record.cy >= 0 ? HEIST.CARRY_SPEED : 1) * (record.boostT > 0 ? HEIST.SPEED_PAD_MULT : 1);
  if (speed === 1) clearModifier(fighter, 'boost');
  else setModifier(fighter, 'boost', { speed });
}

export function touchPads({ state, heist, arena }: HeistMatch, fighter: Fighter): void {
  const record = heist.fs[fighter.idx];
  arena.pads.forEach((pad, index) => {
    // With 1.4 s of boost and a rest of 0.4, a pad does nothing while more than 1 s is left.
    // Someone who stays on it is therefore topped up about every 0.4 s.
    if (
      record.boostT > HEIST.SPEED_PAD_T - PAD.rest ||
      distance(pad, fighter) >= pad.r + PAD.bodyShare * fighter.r
    )
      return;
    // Must come before the timer is refilled, since only a boost started from nothing is
    // announced.
    if (record.boostT <= 0) state.events.push({ type: 'hsSpeed', idx: fighter.idx, pad: index });
    record.boostT = HEIST.SPEED_PAD_T;
    heist.padT[index] = hundredths(state.t);
  });
}

export function pulseShrine({ state, heist, arena: { shrine } }: HeistMatch): void {
  heist.shrineT += FIXED_DT;
  if (!shrine || heist.shrineT < HEIST.SHRINE_PULSE - EPSILON) return;
  // The beat restarts even if nobody stands in the shrine, so a latecomer waits for the next
  // pulse.
  heist.shrineT = 0;
  for (const fighter of state.fighters) {
    if (!fighter.alive || fighter.hp >= fighter.max || distance(shrine, fighter) >= shrine.r) continue;
    const before = fighter.hp;
    heal(fighter, Math.round(fighter.max * HEIST.SHRINE_HEAL));
    heist.shrineAt = hundredths(state.t);
    // The number shown is the health really gained. EPSILON keeps a rounding residue from lifting
    // it to the next whole number.
    state.events.push({ type: 'hsHeal', idx: fighter.idx, n: Math.ceil(fighter.hp - before - EPSILON) });
  }
}
