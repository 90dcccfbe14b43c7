// Throwing the egg to a teammate.
import type { DuelState, Fighter, HeistState } from '../../types';
import { angleTo, distance, wrapAngle } from '../../world/geometry';
import { throwEgg } from './egg-moves';
import { countNear, type HeistMatch, healthShare, isCarrying, livingOf, rivalOf, teamOf } from './match';
import { HEIST } from './tuning';

/** Foes within this distance of a receiver count against it. */
export const PRESSED_WITHIN = 260;

/**
 * Also rules out the carrier, who is among the living teammates at distance 0.
 */
const SHORTEST_PASS = 40;
/** The weights of a receiver's score. */
const AIMED = { widestAngle: 1.1, angle: 400, distance: 0.2 };
/**
 * Health and foes are weighed against distance: one foe close by costs 220, as much as being 275
 * units further from home.
 */
const UNAIMED = { nearerHome: 0.8, health: 260, foe: 220, distance: 0.15 };

/** With an aim, the teammate best in line with it; without, the one best placed to score. */
export function bestPassTarget(
  state: DuelState,
  heist: HeistState,
  carrier: Fighter,
  aim?: number | null,
): Fighter | null {
  let best: Fighter | null = null;
  // A mate scored at minus infinity does not beat this start, so with an aim the result can be
  // null although mates are in range.
  let bestScore = Number.NEGATIVE_INFINITY;
  for (const mate of livingOf(state, teamOf(carrier))) {
    const gap = distance(carrier, mate);
    if (gap < SHORTEST_PASS || gap > HEIST.PASS_RANGE || isCarrying(heist, mate)) continue;
    const score =
      typeof aim === 'number' ? aimedScore(carrier, mate, aim) : unaimedScore(state, heist, carrier, mate);
    // On a tie the mate earlier in the fighter list stays.
    if (score <= bestScore) continue;
    best = mate;
    bestScore = score;
  }
  return best;
}

/** True when the egg left; a refusal says why. */
export function tryPass(match: HeistMatch, carrier: Fighter, aim: number | null): boolean {
  const { state, heist } = match;
  // The carrier must hold an egg here, as `cy` names the egg to throw; the input filter checks
  // that first.
  const { cy: team, passCd } = heist.fs[carrier.idx];
  // During the wait after a catch no search is made, and the refusal then names the wait and not
  // the range.
  const receiver = passCd > 0 ? null : bestPassTarget(state, heist, carrier, aim);
  if (!receiver) {
    state.events.push({ type: 'hsPassDeny', idx: carrier.idx, why: passCd > 0 ? 'cd' : 'range' });
    return false;
  }
  throwEgg(match, team, carrier, receiver, { k: 'p', d: HEIST.PASS_FLIGHT, to: receiver.idx });
  state.events.push({ type: 'hsPass', team, idx: carrier.idx, to: receiver.idx });
  return true;
}

function aimedScore(carrier: Fighter, mate: Fighter, aim: number): number {
  // Wrapping keeps the gap small across the half turn, where 3.1 and −3.1 are near neighbours. A
  // mate 0.5 off and 150 away scores −200 − 30 = −230.
  const off = Math.abs(wrapAngle(angleTo(carrier, mate) - aim));
  return off > AIMED.widestAngle
    ? Number.NEGATIVE_INFINITY
    : -AIMED.angle * off - AIMED.distance * distance(carrier, mate);
}

function unaimedScore(state: DuelState, heist: HeistState, carrier: Fighter, mate: Fighter): number {
  const home = heist.v[teamOf(carrier)];
  // A healthy mate 100 units nearer home and 200 away scores 80 + 260 − 30 = 310. One foe close to
  // him brings that down to 90.
  return (
    UNAIMED.nearerHome * (distance(carrier, home) - distance(mate, home)) +
    UNAIMED.health * healthShare(mate) -
    UNAIMED.foe * countNear(state, rivalOf(mate), mate, PRESSED_WITHIN) -
    UNAIMED.distance * distance(carrier, mate)
  );
}
