// What minions and mines meet: the bodies of fighters, blasts and shots.
import { isFoe } from '../../combat/foes';
import { passesThrough, placeAt } from '../../nav/clear-spot';
import type { DuelState, Fighter, Minion, Point, Projectile } from '../../types';
import { pushOut } from '../../world/collision';
import { distance, nearestOnSegment } from '../../world/geometry';
import { isFriend } from '../aiming';
import { hurtMinion, minionFoe } from './minions';
import { detonateMine } from './traps';
import { isActive } from './zones';

/** A mine that is shot does only this share of its damage. */
const SHOT_MINE = { share: 0.4, hitR: 20 };

/** A standing minion gives no ground; a moving one and a fighter each give half. */
export function separate(state: DuelState): void {
  for (const minion of state.minions) {
    // Lane minions and those marked as not solid are walked through by everyone.
    if (minion.ai === 'lane' || minion.solid === false) continue;
    const owner = state.fighters[minion.o];
    for (const fighter of state.fighters) {
      // Friends of the owner walk through a minion unless it has `blocks`, in which case it stops
      // them as well.
      const passes =
        !fighter.alive || passesThrough(fighter) || (!minion.blocks && isFriend(state, owner, fighter));
      if (!passes) pushApart(state, minion, fighter);
    }
  }
}

export function aoeMinions(
  state: DuelState,
  attacker: Fighter,
  x: number,
  y: number,
  r: number,
  damage: number,
): void {
  for (const minion of state.minions) {
    if (!minionFoe(state, attacker.idx, minion) || distance({ x, y }, minion) >= r + minion.r) continue;
    // The owner's shard and ability factors are applied here, so callers must pass the unscaled
    // damage.
    hurtMinion(state, minion, damage * attacker.shardDmg * attacker.abilityScale);
  }
}

/** Tests the way that a shot has flown in this step against minions, then against armed mines. */
export function projVsMinions(
  state: DuelState,
  shot: Projectile,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
): void {
  const shooter = state.fighters[shot.ownerIdx];
  if (!shooter) return;
  // Measures from the nearest point of the flown segment, so a fast shot cannot jump over a small
  // target between two steps.
  const passesWithin = (point: Point, r: number) =>
    distance(nearestOnSegment({ x: x0, y: y0 }, { x: x1, y: y1 }, point), point) <=
    r + Math.max(shot.r, shot.hitR);

  for (const minion of state.minions) {
    // An earlier minion in the list may have used up the shot, which must then strike nothing
    // more.
    if (shot.dead) return;
    if (canHit(state, shot, shooter, minion) && passesWithin(minion, minion.r))
      hitMinion(state, shot, minion);
  }
  for (const mine of state.effects) {
    if (shot.dead) return;
    // A mine that has gone off or is not yet active cannot be shot.
    if (mine.kind !== 'zone' || mine.mode !== 'mine' || mine.fired || !isActive(mine)) continue;
    if (
      mine.o === shot.ownerIdx ||
      !isFoe(state, mine.o, shooter) ||
      !passesWithin(mine, mine.hitR ?? SHOT_MINE.hitR)
    )
      continue;
    detonateMine(state, mine, state.fighters[mine.o], SHOT_MINE.share);
    shot.dead = true;
  }
}

/**
 * With an overlap of 10 a moving minion and the fighter go 5 each, while beside a static one the
 * fighter goes the full 10.
 */
function pushApart(state: DuelState, minion: Minion, fighter: Fighter): void {
  const gap = distance(minion, fighter);
  const overlap = minion.r + fighter.r - gap;
  if (overlap <= 0) return;
  // With both centres on the same point there is no direction, so the fighter is sent along
  // positive x.
  const outX = gap > 0 ? (fighter.x - minion.x) / gap : 1;
  const outY = gap > 0 ? (fighter.y - minion.y) / gap : 0;
  const yielded = minion.ai === 'static' ? 0 : overlap / 2;
  minion.x -= outX * yielded;
  minion.y -= outY * yielded;
  fighter.x += outX * (overlap - yielded);
  fighter.y += outY * (overlap - yielded);
  // Being shoved may have put the fighter into an obstacle. Only the fighter is corrected, not the
  // minion.
  pushOut(state, fighter, fighter.r, fighter.type);
}

function canHit(state: DuelState, shot: Projectile, shooter: Fighter, minion: Minion): boolean {
  // A shooter standing inside the minion's cage cannot hit it; shots from outside can.
  const caged = minion.cage !== undefined && distance(minion.cage, shooter) < minion.cage.r;
  return minionFoe(state, shot.ownerIdx, minion) && !caged && !shot.mnHit?.includes(minion.id);
}

function hitMinion(state: DuelState, shot: Projectile, minion: Minion): void {
  // The shot turns back and now belongs to the minion's owner, without hurting the minion. `refl`
  // allows this once, so two reflecting minions cannot pass a shot between them for good.
  if (minion.reflect && !shot.refl) {
    shot.refl = true;
    shot.ownerIdx = minion.o;
    shot.vx = -shot.vx;
    shot.vy = -shot.vy;
    return;
  }
  hurtMinion(state, minion, shot.wave ? shot.waveBase : shot.dmg);
  if (shot.pierce || shot.wave) {
    // A piercing shot or a wave may overlap a minion for several steps; remembering the id makes
    // it hurt each one once.
    shot.mnHit = [...(shot.mnHit ?? []), minion.id];
  } else {
    shot.dead = true;
    placeAt(shot, minion);
  }
}
