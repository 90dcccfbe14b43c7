// The speed of the simulation: ten-bot Showdowns with shards on every built-in arena. And its memory in long matches.
import { GCProfiler, getHeapStatistics, setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { HEISTMAP, mapIds, mapScale } from '../src/game/arenas';
import {
  createDuel,
  type DuelOptions,
  type DuelState,
  FIXED_DT,
  type PhaseName,
  step,
} from '../src/game/sim';
import { scenario } from '../src/game/sim/golden/scenarios';
import { printFigure, printTiming, timeRounds } from './measure';

const MATCHES_PER_ARENA = 3;
/**
 * Milliseconds. Creation is held to 30 both for the later first matches of an arena and for the
 * repeated ones. The step budget is set only against steps with all fighters alive, so the line
 * for any step prints without one.
 */
const BUDGET_MS = { step: 0.08, creation: 30 };
/** Twenty minutes, far longer than any real match. */
const LONG_MATCH = { stretches: 5, seconds: 240 };
/**
 * Phases that share a name are added together in `timePhases`, and a phase without an entry here
 * goes to 'the rest'.
 */
const SHARES: Partial<Record<PhaseName, string>> = {
  inputs: 'bots',
  movement: 'movement and collisions',
  separation: 'movement and collisions',
  rescue: 'movement and collisions',
  actions: 'projectiles',
  projectiles: 'projectiles',
};

// The flag must be set before the new context is made. V8 installs `gc` only in contexts created
// while the flag is on, so this one lacks it and has to borrow the function from another.
setFlagsFromString('--expose-gc');
const collectGarbage: () => void = runInNewContext('gc');

export async function run(): Promise<void> {
  const shipped = { funAtk: true, starAtk: true, atkFix: true, superRedesign: true, funPacing: true };
  // The scenario number is arena * 3 + round, so arena 2 plays scenarios 6, 7 and 8, and no two
  // matches share one. `shipped` and `mapId` are spread last to win over what the scenario chose.
  const matches = mapIds().flatMap((mapId, arena) =>
    Array.from({ length: MATCHES_PER_ARENA }, (_, round) => ({
      ...scenario(arena * MATCHES_PER_ARENA + round, 'showdown').options,
      ...shipped,
      mapId,
    })),
  );
  // This has to come before the other timings: they create matches on the same arenas, after which
  // no creation would be a first one.
  timeFirstCreations(shipped);
  // The first pass also warms the engine up for the second.
  const shares = timePhases(matches);
  timeSteps(matches);
  const total = [...shares.values()].reduce((sum, ms) => sum + ms, 0);
  for (const [name, ms] of shares) printFigure(`share of ${name}`, `${((100 * ms) / total).toFixed(0)} %`);
  for (const mode of ['bush war', 'heist'] as const) measureMemory(mode, shipped);
}

/** Nothing is cached for an arena's first match. The very first also finds the engine cold, so it stands apart. */
function timeFirstCreations(shipped: DuelOptions): void {
  // One ground for each arena, one for each heist map and one for the element war, so that no
  // ground is timed twice.
  const grounds = [
    ...mapIds().map((mapId, arena) => ({ ...scenario(arena, 'showdown').options, mapId })),
    ...HEISTMAP.ids().map((id) => ({ ...scenario(0, 'heist').options, arenaKind: HEISTMAP.kindOf(id) })),
    { ...scenario(0, 'element war').options, arenaScale: mapScale() },
  ];
  const [first, ...others] = timeRounds(grounds.length, (round) =>
    createDuel({ ...grounds[round], ...shipped }),
  );
  printTiming('creating the first match of a process', [first]);
  printTiming("creating an arena's first match", others, BUDGET_MS.creation);
}

/** With respawns all fighters stay in the match, so each stretch is like the last: neither figure may climb. */
function measureMemory(mode: 'bush war' | 'heist', shipped: DuelOptions): void {
  const { options } = scenario(0, mode);
  const { stretches, seconds } = LONG_MATCH;
  // The clock is set to 2 * 5 * 240 = 2400 seconds while only 1200 are played, so time cannot run
  // out during the measurement. The heist's target of 999 likewise keeps a score from ending it.
  const rules = { ...options.rules, timed: { duration: 2 * stretches * seconds } };
  if (rules.heist) rules.heist = { capsToWin: 999 };
  // `funPacing: false` stands after `shipped`, which would otherwise turn it on again. The one
  // state is carried through all five stretches, so whatever it piles up shows in the later
  // figures.
  const state = createDuel({ ...options, ...shipped, funPacing: false, rules });
  const figures = Array.from({ length: stretches }, () =>
    measureStretch(state, Math.round(seconds / FIXED_DT)),
  );
  // If the match had ended on the way, the later stretches would not be like the first, and
  // comparing them would mean nothing.
  if (state.over) throw new Error(`the long ${mode} ended early`);
  const inKb = (bytes: number[]) => bytes.map((each) => (each / 1024).toFixed(1)).join('  ');
  printFigure(`${mode}: KB allocated a step, by ${seconds} s`, inKb(figures.map(({ perStep }) => perStep)));
  printFigure(`${mode}: KB of state after each`, inKb(figures.map(({ stateSize }) => stateSize)));
  // The first column is always 0.0, being the first stretch less itself. A later one can be
  // negative when the heap has shrunk.
  printFigure(
    `${mode}: KB more heap than after the first`,
    inKb(figures.map(({ held }) => held - figures[0].held)),
  );
}

function measureStretch(
  state: DuelState,
  steps: number,
): { perStep: number; held: number; stateSize: number } {
  // The collection comes before the profiler starts, so what it frees is not counted as allocated
  // by the steps.
  const before = heapAfterCollection();
  const profiler = new GCProfiler();
  profiler.start();
  for (let done = 0; done < steps; done++) step(state);
  // Allocation is what the heap grew by plus what collections freed on the way. With 2 MB of
  // growth and 10 MB collected, the steps allocated 12 MB. The growth is read before `held` forces
  // another collection, which would hide it.
  const grown = getHeapStatistics().used_heap_size - before;
  const collected = profiler
    .stop()
    .statistics.reduce(
      (sum, { beforeGC, afterGC }) =>
        sum + beforeGC.heapStatistics.usedHeapSize - afterGC.heapStatistics.usedHeapSize,
      0,
    );
  // The order matters: the JSON text is already garbage when `held` collects, so it does not count
  // as heap the match holds on to.
  return {
    perStep: (grown + collected) / steps,
    stateSize: JSON.stringify(state).length,
    held: heapAfterCollection(),
  };
}

function heapAfterCollection(): number {
  collectGarbage();
  return getHeapStatistics().used_heap_size;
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
      // Asked before the step, so the step in which the first fighter falls still counts as
      // crowded.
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
  // Only the steps count, not the creations. If 100 seconds of play took 0.25 seconds of stepping,
  // this prints 400 x.
  const seconds = steps.reduce((sum, ms) => sum + ms, 0) / 1000;
  printFigure('faster than real time', `${Math.round((steps.length * FIXED_DT) / seconds)} x  budget 400 x`);
}

function timePhases(matches: readonly DuelOptions[]): Map<string, number> {
  const shares = new Map<string, number>();
  let since = 0;
  // Called as a phase ends, it books the time since the previous call under that phase's name. The
  // clock is read again after the map is updated, so this bookkeeping is not charged to the next
  // phase.
  const afterPhase = (phase: PhaseName) => {
    const name = SHARES[phase] ?? 'the rest';
    shares.set(name, (shares.get(name) ?? 0) + performance.now() - since);
    since = performance.now();
  };
  for (const options of matches) {
    const state = createDuel(options);
    // Restarted after the creation, which would otherwise be booked to the first phase of the
    // match.
    since = performance.now();
    while (!state.over) step(state, [], afterPhase);
  }
  return shares;
}
