// Every arena of every mode on the low tier, where a weak phone must keep up.
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser } from '../tools/chromium';
import { sheetFights } from '../tools/fight-sheet/fights';
import { leastOfEach, playMatch } from './match-plays';
import { printFigure, summarize } from './measure';

/**
 * Plays each fight of sheetFights twice on the low tier and prints its worst frame time, draw
 * calls and triangles under a line with the budget. Both lines go through figures, so they share
 * one form and can be compared by eye; nothing here checks a result against the budget.
 */
const BUDGET = { worstMs: 8, calls: 100, triangles: 150_000 } as const;
const PLAYS = 2;
/** Ten seconds. */
const FRAMES = 600;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  printFigure('budget', figures(BUDGET));
  try {
    for (const [name, request] of sheetFights()) {
      const match = { tier: 'low', request, frames: FRAMES } as const;
      const plays = [];
      for (let play = 0; play < PLAYS; play++) plays.push(await playMatch(browser, server.origin, match));
      const { worst } = summarize(leastOfEach(plays.map(({ frames }) => frames)));
      // Calls and triangles come from the first play alone, while the time draws on both.
      const [{ calls, triangles }] = plays;
      printFigure(name, figures({ worstMs: worst, calls, triangles }));
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

function figures({ worstMs, calls, triangles }: Record<keyof typeof BUDGET, number>): string {
  return `worst 1% ${worstMs.toFixed(1)} ms  ${calls} calls  ${triangles} triangles`;
}
