// The speed of the simulation: ten-bot Showdowns with shards on every built-in arena.
import { mapIds } from '../src/game/arenas';
import { createDuel, type DuelOptions, FIXED_DT, type PhaseName, step } from '../src/game/sim';
import { scenario } from '../src/game/sim/golden/scenarios';
import { printFigure, printTiming } from './measure';

const MATCHES_PER_ARENA = 3;
const BUDGET_MS = { step: 0.08, creation: 30 };
const SHARES: Partial<Record<PhaseName, string>> = {
  inputs: 'bots',
  movement: 'movement and collisions',
  separation: 'movement and collisions',
  rescue: 'movement and collisions',
  actions: 'projectiles',
  projectiles: 'projectiles',
};

export async function run(): Promise<void> {
  const shipped = { funAtk: true, starAtk: true, atkFix: true, superRedesign: true, funPacing: true };
  const matches = mapIds().flatMap((mapId, arena) =>
    Array.from({ length: MATCHES_PER_ARENA }, (_, round) => ({
      ...scenario(arena * MATCHES_PER_ARENA + round, 'showdown').options,
      ...shipped,
      mapId,
    })),
  );
  // The first pass also warms the engine up for the second.
  const shares = timePhases(matches);
  timeSteps(matches);
  const total = [...shares.values()].reduce((sum, ms) => sum + ms, 0);
  for (const [name, ms] of shares) printFigure(`share of ${name}`, `${((100 * ms) / total).toFixed(0)} %`);
}

function timeSteps(matches: readonly DuelOptions[]): void {
  const creations: number[] = [];
  const steps: number[] = [];
  const crowdedSteps: number[] = [];
  for (const options of matches) {
    const before = performance.now();
    const state = createDuel(options);
    creations.push(performance.now() - before);
    while (!state.over) {
      const isCrowded = state.fighters.every((fighter) => fighter.alive);
      const start = performance.now();
      step(state);
      const ms = performance.now() - start;
      steps.push(ms);
      if (isCrowded) crowdedSteps.push(ms);
    }
  }
  printTiming('creating a match', creations, BUDGET_MS.creation);
  printTiming('a step with all ten bots alive', crowdedSteps, BUDGET_MS.step);
  printTiming('any step', steps);
  const seconds = steps.reduce((sum, ms) => sum + ms, 0) / 1000;
  printFigure('faster than real time', `${Math.round((steps.length * FIXED_DT) / seconds)} x  budget 400 x`);
}

function timePhases(matches: readonly DuelOptions[]): Map<string, number> {
  const shares = new Map<string, number>();
  let since = 0;
  const afterPhase = (phase: PhaseName) => {
    const name = SHARES[phase] ?? 'the rest';
    shares.set(name, (shares.get(name) ?? 0) + performance.now() - since);
    since = performance.now();
  };
  for (const options of matches) {
    const state = createDuel(options);
    since = performance.now();
    while (!state.over) step(state, [], afterPhase);
  }
  return shares;
}
