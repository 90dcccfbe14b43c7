// Making zones. What they do each step is in `tick.ts`.
import type { DuelState, Fighter, ZoneEffect, ZoneMode, ZoneOptions } from '../types';

/**
 * The zone returned is the very object in `state.effects`, so a caller's later changes to it take
 * hold in the match. Defaults fill in for undefined, not for null.
 */
export function addZone(
  state: DuelState,
  owner: Fighter,
  mode: ZoneMode,
  options: ZoneOptions = {},
): ZoneEffect {
  const {
    x = owner.x,
    y = owner.y,
    r = 100,
    t = 3,
    delay = 0,
    type = owner.type,
    status = null,
    dps = 0,
    fired = false,
    cd = 0,
    ...more
  } = options;
  // `maxT` keeps the full duration while `t` can run down. Further options are spread last and win
  // over the fields above them.
  const zone: ZoneEffect = {
    kind: 'zone',
    mode,
    o: owner.idx,
    x,
    y,
    r,
    t,
    maxT: t,
    delay,
    type,
    status,
    dps,
    fired,
    cd,
    ...more,
  };
  state.effects.push(zone);
  return zone;
}

/** The look of a burst, nothing more. */
export function zoneBurst(
  state: DuelState,
  owner: Fighter,
  x: number,
  y: number,
  r: number,
  type?: string,
): void {
  // Goes out as an event and leaves `state.effects` alone.
  state.events.push({
    type: 'atkfx',
    k: 'zburst',
    idx: owner.idx,
    x: Math.round(x),
    y: Math.round(y),
    r: Math.round(r),
    dtype: type ?? owner.type,
  });
}
