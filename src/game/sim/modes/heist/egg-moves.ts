// Every change of an egg's place. An egg is named by the team that owns it.
import { setFields } from '../../../core/records';
import { bit, wholePoint } from '../../rounding';
import type { Egg, EggFlight, EggPlace, Fighter, Point } from '../../types';
import { expose } from '../fighter-resets';
import { ON_LAND } from '../settings';
import type { HeistMatch } from './match';
import { HEIST } from './tuning';
import { pushOutOfDome } from './vaults';

const EGG = { r: 16, domeMargin: 18, homeFlight: 0.9 };

export function eggAt(place: EggPlace, { x, y }: Point): Egg {
  return { st: place, x, y, z: 0, c: -1, dt: 0, rp: 0, ct: 0, rb: -1, fl: null };
}

/** Puts the egg into a new place, out of the hands of whoever held it. */
export function moveEgg({ heist }: HeistMatch, team: number, place: EggPlace, at: Point): Egg {
  const egg = heist.e[team];
  if (egg.c >= 0) heist.fs[egg.c].cy = -1;
  return setFields(egg, eggAt(place, at));
}

export function pickUp(match: HeistMatch, team: number, fighter: Fighter): void {
  const { state, heist } = match;
  const from = heist.e[team].st;
  const record = heist.fs[fighter.idx];
  moveEgg(match, team, 'carried', heist.e[team]).c = fighter.idx;
  record.cy = team;
  if (from === 'flying') record.passCd = HEIST.PASS_CATCH_CD;
  fighter.superWindupT = 0;
  fighter.shield = Math.max(fighter.shield, HEIST.CARRY_WARD);
  expose(fighter);
  state.events.push({
    type: 'hsPickup',
    team,
    idx: fighter.idx,
    v: bit(from === 'vault'),
    c: bit(from === 'flying'),
  });
}

/** It lands where someone can reach it: outside walls and whole domes. */
export function drop(match: HeistMatch, team: number, at: Point): void {
  const { state, heist, api } = match;
  const spot = api.resolveObstacleCollision(state, at.x, at.y, EGG.r, ON_LAND);
  for (const vault of heist.v) pushOutOfDome(vault, spot, EGG.domeMargin);
  moveEgg(match, team, 'dropped', spot);
  state.events.push({ type: 'hsDrop', team, ...wholePoint(spot) });
}

export function throwEgg(
  match: HeistMatch,
  team: number,
  from: Point,
  to: Point,
  flight: Pick<EggFlight, 'k' | 'd' | 'to'>,
): void {
  const egg = moveEgg(match, team, 'flying', from);
  egg.fl = { ...flight, fx: egg.x, fy: egg.y, tx: to.x, ty: to.y, t: 0 };
}

/** `by` is the returner, or -1 when the egg has waited long enough. */
export function sendHome(match: HeistMatch, team: number, by: number): void {
  const { state, heist } = match;
  throwEgg(match, team, heist.e[team], heist.v[team], { k: 'r', d: EGG.homeFlight, to: -1 });
  if (by >= 0) heist.fs[by].st[1]++;
  state.events.push({ type: 'hsReturn', team, by });
}

export function arriveHome(match: HeistMatch, team: number): void {
  const { state, heist } = match;
  const vault = heist.v[team];
  moveEgg(match, team, 'vault', vault);
  if (!heist.ot) {
    vault.broken = false;
    vault.hp = Math.max(vault.hp, HEIST.RETURN_SHIELD * vault.max);
    vault.lastHitT = state.t;
  }
  state.events.push({ type: 'hsHome', team });
}
