// Timing for the benches. Machines differ, so every figure also stands as a ratio to a fixed piece of
// arithmetic timed in the same run.

export interface Summary {
  median: number;
  /** The value that 99 of 100 samples stay under. */
  worst: number;
}

const REFERENCE = { rounds: 15, steps: 200_000 };

let referenceMs: number | undefined;

export function summarize(samples: readonly number[]): Summary {
  const sorted = [...samples].sort((a, b) => a - b);
  const at = (share: number) => sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * share))];
  return { median: at(0.5), worst: at(0.99) };
}

/** Milliseconds of each of `rounds` calls. */
export function timeRounds(rounds: number, work: (round: number) => unknown): number[] {
  return Array.from({ length: rounds }, (_, round) => {
    const start = performance.now();
    work(round);
    return performance.now() - start;
  });
}

export function printTiming(label: string, samplesMs: readonly number[], budgetMs?: number): void {
  const { median, worst } = summarize(samplesMs);
  const ratio = (median / reference()).toPrecision(3);
  const budget = budgetMs === undefined ? '' : `  budget ${duration(budgetMs)}`;
  printFigure(
    label,
    `median ${duration(median)}  worst 1% ${duration(worst)}  ${ratio} x reference${budget}`,
    budgetMs !== undefined && median > budgetMs,
  );
}

export function printFigure(label: string, figure: string | number, isOverBudget = false): void {
  console.log(`  ${label.padEnd(44)} ${figure}${isOverBudget ? '  OVER BUDGET' : ''}`);
  if (isOverBudget) overBudget.push(label);
}

/** All figures so far that are worse than they may be. */
export const overBudget: string[] = [];

export function reference(): number {
  referenceMs ??= summarize(timeRounds(REFERENCE.rounds, referenceWork)).median;
  return referenceMs;
}

function referenceWork(): number {
  let sum = 0;
  for (let step = 1; step <= REFERENCE.steps; step++) sum = Math.sqrt(sum + step);
  return sum;
}

function duration(ms: number): string {
  return ms < 1 ? `${(ms * 1000).toFixed(1)} µs` : `${ms.toFixed(ms < 100 ? 2 : 0)} ms`;
}
