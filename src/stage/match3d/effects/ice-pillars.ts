// Ice that has broken out of the ground: plain attacks leave it standing, and so does hail.
import { smoothstep } from '../../../game/core/numbers';
import { type DuelState, obstaclePenetration, type Point } from '../../../game/sim';
import { outOfBody } from './drawn-body';

/** The free ground that it needs round its middle, in its radii. */
const ROOM = 0.3;

/** So far towards the camera, a wall hides the foot of what stands behind it. */
const HIDDEN_BEHIND = 30;

/** How far its middle has to be from that of a body, in bodies, to stand clear of it. */
const CLEAR = { from: 1.1, to: 2, height: 30 } as const;

/** From 0, on a fighter or a helper, to 1, clear of all. One who hides is not given away. */
export function besideFighters(state: DuelState | null, at: Readonly<Point>): number {
  if (!state) return 1;
  let nearest: number = CLEAR.to;
  for (const fighter of state.fighters)
    if (fighter.alive && !fighter.hidden && fighter.invisibleT <= 0)
      nearest = Math.min(nearest, outOfBody(fighter, at, CLEAR.height));
  for (const minion of state.minions) nearest = Math.min(nearest, outOfBody(minion, at, CLEAR.height));
  return smoothstep(CLEAR.from, CLEAR.to, nearest);
}

/**
 * Ice needs open ground. On a wall's top, where nobody fights, or on water it would look painted on. Ice shows above
 * walls, so behind one it seems to stand on top, and only what can still hurt somebody is shown there.
 */
export function groundForIce(
  state: DuelState | null,
  x: number,
  y: number,
  radius: number,
): 'open' | 'behind-wall' | 'none' {
  if (!state) return 'open';
  const room = ROOM * radius;
  if (obstaclePenetration(state, x, y, room, 'ice') > 0) return 'none';
  return obstaclePenetration(state, x, y + HIDDEN_BEHIND, room, 'water') > 0 ? 'behind-wall' : 'open';
}
