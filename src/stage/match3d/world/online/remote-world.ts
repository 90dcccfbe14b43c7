// Writes one world record into the viewer's own state, field by field.
import { finiteOr } from '../../../../game/core/numbers';
import { isRecord } from '../../../../game/core/records';
import { type DuelState, FIXED_DT } from '../../../../game/sim';
import { takeGround } from '../../../../game/wire/peer/ground';
import type { NetRenderState } from '../../../../game/wire/remote-view';
import { allFinite, numberRows, takeNumbers } from './checked';
import { copyFighter } from './remote-fighters';
import { takeRuleBlocks } from './remote-rules';
import { takeEffects, takeProjectiles } from './remote-things';

/** `localTime` stands in for the match time where the host sends none. */
export function takeRecord(state: DuelState, record: NetRenderState, localTime: number): void {
  // Fighters are matched by `idx`, not by their order in the record. One whose row is missing or
  // is not a record keeps the state it had.
  for (const fighter of state.fighters) {
    const row = record.fighters[fighter.idx];
    if (row && isRecord(row)) copyFighter(fighter, row);
  }
  // Projectiles are handed over with each record, while effects and shards are touched only when
  // the record carries them, so their old lists stay otherwise.
  takeProjectiles(state, record.projectiles);
  if (record.fx) takeEffects(state, record.fx);
  if (record.shards)
    state.shards = numberRows(record.shards).map(([id, x, y]) => ({ id, x, y, vx: 0, vy: 0 }));
  takeNumbers(state.ring, { r: record.ring?.r });

  state.t = finiteOr(record.t, localTime);
  // Derived from the time just written, so it has to follow it: at `t` = 10 * FIXED_DT the tick is
  // 10.
  state.tick = Math.round(state.t / FIXED_DT);
  state.over = Boolean(record.over);
  state.winner = allFinite(record.winner) ? Number(record.winner) : null;
  // A negative team means none: -1 gives null, 0 stays 0, and a missing value becomes NaN in the
  // comparison, fails it and ends as null.
  state.winningTeam = Number(record.winningTeam) < 0 ? null : (record.winningTeam ?? null);

  takeGround(state.arena.obstacles, record);
  takeRuleBlocks(state, record);
}
