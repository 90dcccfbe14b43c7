// The bursts on foes that a super's own body runs into. They swell as it comes and shrink as it leaves.
import { clamp01 } from '../../../../game/core/numbers';
import { type DuelState, type Fighter, isFoe, type Point } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';
import { elementKit } from '../kits';

type Burst = (vfx: EffectTools, foe: Fighter, size: number) => void;

/** How far apart the two bodies may be. */
const BEGINS_WITHIN = 30;
const WIDTH = { flare: 190, blaze: 190 } as const;

export function drawStrikes(vfx: EffectTools, state: DuelState): void {
  for (const minion of state.minions)
    if (minion.kind === 'crow') strike(vfx, state, minion.o, minion, minion.r, moonFlare);
  for (const shot of state.projectiles)
    if (shot.shape === 'super' && state.fighters[shot.ownerIdx]?.sp === 'magmabull')
      strike(vfx, state, shot.ownerIdx, shot, shot.r, blaze);
}

function strike(
  vfx: EffectTools,
  state: DuelState,
  owner: number,
  { x, y }: Point,
  radius: number,
  burst: Burst,
): void {
  for (const foe of state.fighters) {
    const reach = foe.r + radius + BEGINS_WITHIN;
    const closeness = clamp01(1 - Math.hypot(foe.x - x, foe.y - y) / reach);
    if (closeness > 0 && foe.alive && !foe.hidden && isFoe(state, owner, foe))
      burst(vfx, foe, 0.6 + 0.8 * closeness);
  }
}

function moonFlare(vfx: EffectTools, { x, y }: Fighter, size: number): void {
  const { hot, accent } = elementKit('shadow');
  vfx
    .sprite('spark_01', x, y, 40)
    .size(WIDTH.flare * size)
    .tint(accent)
    .turn(4 * size)
    .go();
  vfx
    .sprite('spark_01', x, y, 40)
    .size(0.7 * WIDTH.flare * size)
    .tint(hot)
    .turn(4 * size + 1)
    .go();
}

function blaze(vfx: EffectTools, { x, y }: Fighter, size: number): void {
  vfx
    .sprite('fire_burst', x, y, 6)
    .flat()
    .solid()
    .size(WIDTH.blaze * size)
    .turn(4 * size)
    .go();
}
