// What concerns the fighters together once all have moved: coming back, keeping apart, getting out of pockets.
import { TAU } from '../../core/numbers';
import { rng } from '../../core/rng';
import { eliminateTeam, standingMateOf } from '../combat/elimination';
import { FIXED_DT } from '../constants';
import { kitOf } from '../hooks/super-kit';
import { navLayoutOf } from '../nav/cache';
import { nudgeOut, placeAt, settle } from '../nav/clear-spot';
import type { DuelState, Fighter } from '../types';
import { length, pointAt } from '../world/geometry';
import { rescueFromPocket, runDown } from './motion';

const RESPAWN = { radiiFromMate: 2.4, shield: 2 };

/**
 * A fallen duo member's timer runs only while a mate stands. Once none does, the whole team is
 * eliminated, whatever time was left. A `respawnT` of zero or less means that no return is
 * pending.
 */
export function respawnDuoMembers(state: DuelState): void {
  if (!state.duos) return;
  for (const fighter of state.fighters) {
    if (fighter.alive || fighter.eliminated || fighter.respawnT <= 0) continue;
    const mate = standingMateOf(state, fighter);
    if (!mate) {
      eliminateTeam(state, fighter.team);
      continue;
    }
    fighter.respawnT = runDown(fighter.respawnT, FIXED_DT);
    // `runDown` ends on exactly 0, so this comparison is reliable; the fighter is alive afterwards
    // and the loop skips it.
    if (fighter.respawnT === 0) respawnBeside(state, fighter, mate);
  }
}

export function separateFighters(state: DuelState): void {
  const { fighters } = state;
  for (let i = 0; i < fighters.length; i++) {
    if (!fighters[i].alive) continue;
    // Starting at `i + 1` handles each pair once. Later pairs see the positions that earlier
    // pushes left behind.
    for (let j = i + 1; j < fighters.length; j++) {
      if (fighters[j].alive) separatePair(state, fighters[i], fighters[j]);
    }
  }
  if (state.minions.length > 0) kitOf(state)?.separate(state);
}

export function rescueFighters(state: DuelState): void {
  const layout = navLayoutOf(state);
  for (const fighter of state.fighters) {
    // The count of steps in a pocket is kept on the fighter between calls; a dead fighter's count
    // stays as it was.
    if (fighter.alive) fighter._pocketT = rescueFromPocket(state, layout, fighter, fighter._pocketT);
  }
}

function respawnBeside(state: DuelState, fighter: Fighter, mate: Fighter): void {
  fighter.alive = true;
  fighter.hp = fighter.max;
  // The angle comes from the match's own random stream, so an extra draw here would shift every
  // later one. A mate of radius 20 gets its partner 48 away.
  placeAt(fighter, pointAt(mate, rng(state.rng) * TAU, mate.r * RESPAWN.radiiFromMate));
  settle(state, fighter);
  fighter.reviveShieldT = RESPAWN.shield;
  // Taking the greater value keeps a longer invincibility that is already running.
  fighter.invincibleT = Math.max(fighter.invincibleT, RESPAWN.shield);
  state.events.push({ type: 'respawn', idx: fighter.idx });
}

function separatePair(state: DuelState, first: Fighter, second: Fighter): void {
  const dx = second.x - first.x;
  const dy = second.y - first.y;
  const gap = length(dx, dy);
  // Bodies on the same spot have no direction to part in, and the division below would be by zero.
  if (gap === 0 || gap >= first.r + second.r) return;
  // Each body takes half the overlap. With radii of 20 and a gap of 30 the overlap is 10, `push`
  // is 1/6, and both move 5.
  const push = (first.r + second.r - gap) / 2 / gap;
  first.x -= dx * push;
  first.y -= dy * push;
  second.x += dx * push;
  second.y += dy * push;
  // The push ignores obstacles, so both bodies are checked again at their new places.
  nudgeOut(state, first);
  nudgeOut(state, second);
}
