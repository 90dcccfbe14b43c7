// `npm run soak [count] [first]` plays numbered bot matches over all modes and reports faults and lopsided species.
import { soakMatch } from '../src/game/sim/golden/soak';

/** A species may win this many times its fair share before it is called out. */
const LOPSIDED = 3;

/**
 * With the arguments 50 and 200 it plays matches 200 to 249.
 */
const [count = 1000, first = 0] = process.argv.slice(2).map(Number);
const faults: string[] = [];
const lengths = new Map<string, number[]>();
const records = new Map<string, { wins: number; fairShare: number }>();

for (let number = first; number < first + count; number++) {
  const { mode, state, faults: found } = soakMatch(number);
  faults.push(...found);
  lengths.set(mode, [...(lengths.get(mode) ?? []), state.t]);
  // Only the first `n` places of `fighters` are counted as having taken part.
  const entrants = state.fighters.slice(0, state.n);
  const winners = entrants.filter((fighter) => fighter.placement === 1);
  for (const fighter of entrants) {
    const record = records.get(fighter.sp) ?? { wins: 0, fairShare: 0 };
    record.wins += Number(winners.includes(fighter));
    // Several fighters can share first place, so the expected wins grow with the winners: 2
    // winners among 10 entrants add 0.2 to each entrant, whether it won or not.
    record.fairShare += winners.length / entrants.length;
    records.set(fighter.sp, record);
  }
}

for (const [mode, seconds] of lengths) {
  const mean = seconds.reduce((sum, length) => sum + length, 0) / seconds.length;
  console.log(
    `${mode.padEnd(14)} ${seconds.length} matches, ${mean.toFixed(0)} s on average, ${Math.max(...seconds).toFixed(0)} s at most`,
  );
}

/**
 * Six wins where 2.0 were expected give 3.00, which the strict comparison with LOPSIDED below does
 * not call out yet.
 */
const ranking = [...records]
  .map(([sp, { wins, fairShare }]) => ({ sp, times: wins / fairShare }))
  .sort((a, b) => b.times - a.times);
const listed = (rows: typeof ranking) =>
  rows.map(({ sp, times }) => `${sp} ${times.toFixed(2)}`).join(', ') || 'none';
console.log(
  `\nWins as a multiple of the fair share\n  most:  ${listed(ranking.slice(0, 5))}\n  least: ${listed(ranking.slice(-5))}`,
);
console.log(`  above ${LOPSIDED}: ${listed(ranking.filter(({ times }) => times > LOPSIDED))}`);

console.log(`\n${faults.length} faults in ${count} matches`);
for (const fault of faults) console.log(`  ${fault}`);
// Faults alone decide the exit code; a lopsided species is just printed. Setting the code instead
// of exiting at once lets the output finish.
process.exitCode = faults.length > 0 ? 1 : 0;
