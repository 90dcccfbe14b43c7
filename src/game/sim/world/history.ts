// Where everyone stood in the last moments, so that a lagging guest's rush hits what that guest saw.
import { clamp01, lerp } from '../../core/numbers';
import { REWIND_WINDOW_MS } from '../constants';
import type { DuelState, Point, PositionRecord } from '../types';

export function recordPositions(state: DuelState): void {
  const { posHistory, fighters } = state;
  let expired: PositionRecord | undefined;
  while (posHistory.length > 0 && state.t - posHistory[0].t > REWIND_WINDOW_MS / 1000)
    expired = posHistory.shift();
  const record = expired ?? { t: 0, pos: [] };
  record.t = state.t;
  for (let idx = 0; idx < fighters.length; idx++) {
    record.pos[idx] ??= { x: 0, y: 0 };
    record.pos[idx].x = fighters[idx].x;
    record.pos[idx].y = fighters[idx].y;
  }
  posHistory.push(record);
}

/** By fighter index; null while the history is too short. */
export function rewindPositions({ posHistory, t }: DuelState, latencyMs: number): Point[] | null {
  if (posHistory.length < 2) return null;
  const then = t - latencyMs / 1000;
  const firstLater = posHistory.findIndex((record) => record.t >= then);
  const later = firstLater < 0 ? posHistory.length - 1 : Math.max(1, firstLater);
  const from = posHistory[later - 1];
  const to = posHistory[later];
  const share = clamp01((then - from.t) / (to.t - from.t || 1));
  return from.pos.map(({ x, y }, idx) => ({
    x: lerp(x, to.pos[idx].x, share),
    y: lerp(y, to.pos[idx].y, share),
  }));
}
