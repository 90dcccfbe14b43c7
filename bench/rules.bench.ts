// The battle numbers of every species at every stage and level.
import { fighterStats } from '../src/game/rules/combat';
import { MAXLVL, SPECIES_IDS } from '../src/game/rules/creatures';
import { printTiming, timeRounds } from './measure';

const BUDGET_MS = 5;
const ROUNDS = 200;

export async function run(): Promise<void> {
  // Every species is paired with three stages and the levels 1 to `MAXLVL`; ten species and 50
  // levels would make 1500 creatures.
  const creatures = SPECIES_IDS.flatMap((sp) =>
    [0, 1, 2].flatMap((stage) =>
      Array.from({ length: MAXLVL }, (_, index) => ({ sp, stage, lvl: index + 1 })),
    ),
  );
  // One sample is a pass over the whole list, which is built beforehand and not timed.
  const samples = timeRounds(ROUNDS, () => creatures.map(fighterStats));
  printTiming(`fighterStats of ${creatures.length} creatures`, samples, BUDGET_MS);
}
