// Keeps a copy of the arena as the host has it: which walls and crates stand, and the crates that come in mid-match.
import type { ArenaObstacle, DuelSnapshot } from '../../sim';
import { OBJECTIVE_PHASE } from '../../sim/pacing/objectives';

type Ground = Pick<DuelSnapshot, 'walls' | 'crates' | 'rally' | 'pace'>;

const LATE_CRATES = { radius: 34, mostCaches: 16 } as const;

export function takeGround(obstacles: ArenaObstacle[], ground: Ground): void {
  addLateCrates(obstacles, ground);
  takeHealth(
    obstacles.filter(({ kind, hw }) => kind === 'wall' && hw === undefined),
    ground.walls,
  );
  takeHealth(
    obstacles.filter(({ kind }) => kind === 'powercrate'),
    ground.crates,
  );
}

/** Without them a guest would run into unseen crates. */
function addLateCrates(obstacles: ArenaObstacle[], { rally, pace }: Ground): void {
  const crate = { kind: 'powercrate', r: LATE_CRATES.radius, rot: 0 } as const;
  if (isNumberRow(rally, 3) && !obstacles.some((known) => known.rally)) {
    const [x, y, hp] = rally;
    obstacles.push({ ...crate, x, y, hp, maxHp: hp, rally: true });
  }
  for (const row of Array.isArray(pace?.o) ? pace.o : []) {
    if (!isNumberRow(row, 6)) continue;
    const [x, y, phase, hp, maxHp, pobj] = row;
    const stands =
      phase === OBJECTIVE_PHASE.spawned &&
      Number.isInteger(pobj) &&
      pobj >= 0 &&
      pobj < LATE_CRATES.mostCaches;
    if (stands && !obstacles.some((known) => known.pobj === pobj))
      obstacles.push({ ...crate, x, y, hp, maxHp, pobj });
  }
}

function takeHealth(obstacles: readonly ArenaObstacle[], healths: Ground['walls']): void {
  if (!healths) return;
  obstacles.forEach((obstacle, index) => {
    const hp = healths[index];
    // Null: the wall stands and has no health to lose.
    if (hp === null) obstacle.broken = false;
    if (hp === null || !Number.isFinite(hp)) return;
    if (obstacle.hp !== undefined) obstacle.hp = hp;
    obstacle.broken = hp <= 0;
  });
}

function isNumberRow(row: unknown, length: number): row is number[] {
  return Array.isArray(row) && row.length === length && row.every(Number.isFinite);
}
