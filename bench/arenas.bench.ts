// How long an arena takes to compile, to build and to fill with fighters.

import { compile, HEISTMAP, mapIds, pickSpawns } from '../src/game/arenas';
import { dropCompiledCopies } from '../src/game/arenas/catalogue';
import { printTiming, timeRounds } from './measure';

const COMPILE_BUDGET_MS = 5;
const ROUNDS = 60;

export async function run(): Promise<void> {
  for (const id of mapIds()) {
    const afresh = () => {
      dropCompiledCopies();
      compile(id);
    };
    afresh();
    printTiming(`compile ${id}`, timeRounds(ROUNDS, afresh), COMPILE_BUDGET_MS);
  }
  for (const id of HEISTMAP.ids()) {
    printTiming(
      `build heist ${id}`,
      timeRounds(ROUNDS, () => HEISTMAP.build(id)),
    );
  }
  const inNeighbourhoods = (seed: number) => pickSpawns('rubble', { seed, neighbourhoods: true });
  printTiming('ten neighbourhood spawns', timeRounds(ROUNDS, inNeighbourhoods));
}
