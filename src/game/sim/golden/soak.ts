// Plays a numbered match to its end and lists whatever must never happen in one.
import { STUCK_DEPTH } from '../constants';
import {
  createDuel,
  type DuelState,
  type Fighter,
  obstaclePenetration,
  type PhaseName,
  step,
} from '../index';
import { passesThrough } from '../nav/clear-spot';
import { type Scenario, scenario } from './scenarios';

interface SoakResult {
  mode: Scenario['mode'];
  state: DuelState;
  faults: string[];
}

const STEPS_PER_FULL_CHECK = 150;

export function soakMatch(number: number): SoakResult {
  const { mode, limit, options } = scenario(number);
  const state = createDuel(options);
  const faults: string[] = [];
  // Pulls and blinks later in a step may leave a body in a wall until the next one; after the rescue none may be.
  const checkBodies = (phase: PhaseName) => {
    if (phase !== 'rescue') return;
    for (const fighter of state.fighters) {
      if (!Number.isFinite(fighter.x + fighter.y + fighter.hp + fighter.aim))
        faults.push(`fighter ${fighter.idx} is not finite`);
      else if (isInsideWall(state, fighter)) faults.push(`fighter ${fighter.idx} is inside a wall`);
    }
  };
  while (!state.over && state.t < limit && faults.length === 0) {
    step(state, [], checkBodies);
    if (state.over || state.tick % STEPS_PER_FULL_CHECK === 0) faults.push(...nonFiniteNumbers(state));
  }
  if (faults.length === 0 && !state.over) faults.push('did not end');
  if (state.over && !arePlacementsSound(state))
    faults.push(`placements ${state.fighters.map((fighter) => fighter.placement)}`);
  return {
    mode,
    state,
    faults: faults.map((fault) => `match ${number} (${mode}), step ${state.tick}: ${fault}`),
  };
}

function isInsideWall(state: DuelState, fighter: Fighter): boolean {
  const { x, y, r, type } = fighter;
  return fighter.alive && !passesThrough(fighter) && obstaclePenetration(state, x, y, r, type) > STUCK_DEPTH;
}

function nonFiniteNumbers(state: DuelState): string[] {
  const found: string[] = [];
  JSON.stringify(state, (key, value) => {
    if (typeof value === 'number' && !Number.isFinite(value)) found.push(`"${key}" is ${value}`);
    return value;
  });
  return found;
}

/** Mates share a place, the teams' places are 1, 2, 3 and so on, and a draw against the clock has none. */
function arePlacementsSound(state: DuelState): boolean {
  const entrants = state.fighters.slice(0, state.n);
  if (state.rules?.timed && state.winningTeam === -1)
    return entrants.every((fighter) => fighter.placement === 0);
  if (!state.duos && !state.rules?.timed) {
    // Here everyone is placed alone as they fall; only those left standing share the first place.
    const fallen = entrants.filter((fighter) => !fighter.alive).sort((a, b) => b.placement - a.placement);
    const areFirst = entrants.every((fighter) => !fighter.alive || fighter.placement === 1);
    return areFirst && fallen.every((fighter, rank) => fighter.placement === entrants.length - rank);
  }
  const places = new Map(entrants.map((fighter) => [fighter.team, fighter.placement]));
  const areShared = entrants.every((fighter) => places.get(fighter.team) === fighter.placement);
  return areShared && [...places.values()].sort((a, b) => a - b).every((place, rank) => place === rank + 1);
}
