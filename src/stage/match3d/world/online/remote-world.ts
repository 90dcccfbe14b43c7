// Writes one world record into the viewer's own state, field by field.
import { finiteOr } from '../../../../game/core/numbers';
import { isRecord } from '../../../../game/core/records';
import { type ArenaObstacle, type DuelState, FIXED_DT } from '../../../../game/sim';
import { OBJECTIVE_PHASE } from '../../../../game/sim/pacing/objectives';
import type { NetRenderState } from '../../../../game/wire/remote-view';
import { allFinite, numberRows, takeNumbers } from './checked';
import { copyFighter } from './remote-fighters';
import { takeRuleBlocks } from './remote-rules';
import { takeEffects, takeProjectiles } from './remote-things';

const LATE_CRATES = { radius: 34, mostCaches: 16 } as const;

/** `localTime` stands in for the match time where the host sends none. */
export function takeRecord(state: DuelState, record: NetRenderState, localTime: number): void {
  for (const fighter of state.fighters) {
    const row = record.fighters[fighter.idx];
    if (row && isRecord(row)) copyFighter(fighter, row);
  }
  takeProjectiles(state, record.projectiles);
  if (record.fx) takeEffects(state, record.fx);
  if (record.shards)
    state.shards = numberRows(record.shards).map(([id, x, y]) => ({ id, x, y, vx: 0, vy: 0 }));
  takeNumbers(state.ring, { r: record.ring?.r });

  state.t = finiteOr(record.t, localTime);
  state.tick = Math.round(state.t / FIXED_DT);
  state.over = Boolean(record.over);
  state.winner = allFinite(record.winner) ? Number(record.winner) : null;
  state.winningTeam = Number(record.winningTeam) < 0 ? null : (record.winningTeam ?? null);

  const { obstacles } = state.arena;
  addLateCrates(obstacles, record);
  if (record.walls)
    takeHealth(
      obstacles.filter(({ kind, hw }) => kind === 'wall' && hw === undefined),
      record.walls,
    );
  if (record.crates)
    takeHealth(
      obstacles.filter(({ kind }) => kind === 'powercrate'),
      record.crates,
    );
  takeRuleBlocks(state, record);
}

/** The rally crate and supply caches appear in mid-match. Without them the viewer would run into unseen crates. */
function addLateCrates(obstacles: ArenaObstacle[], { rally, pace }: NetRenderState): void {
  const crate = { kind: 'powercrate', r: LATE_CRATES.radius, rot: 0 } as const;
  for (const [x, y, hp] of numberRows(rally && [rally])) {
    if (!obstacles.some((known) => known.rally))
      obstacles.push({ ...crate, x, y, hp, maxHp: hp, rally: true });
  }
  for (const [x, y, phase, hp, maxHp, pobj] of numberRows(pace?.o)) {
    const stands =
      phase === OBJECTIVE_PHASE.spawned &&
      Number.isInteger(pobj) &&
      pobj >= 0 &&
      pobj < LATE_CRATES.mostCaches;
    if (stands && !obstacles.some((known) => known.pobj === pobj))
      obstacles.push({ ...crate, x, y, hp, maxHp, pobj });
  }
}

function takeHealth(obstacles: readonly ArenaObstacle[], healths: readonly (number | null)[]): void {
  obstacles.forEach((obstacle, index) => {
    const hp = healths[index];
    // Null: the wall stands and has no health to lose.
    if (hp === null) obstacle.broken = false;
    if (hp === null || !allFinite(hp)) return;
    if (obstacle.hp !== undefined) obstacle.hp = hp;
    obstacle.broken = hp <= 0;
  });
}
