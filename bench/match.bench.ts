// A ten-fighter Showdown in the built match page, on each quality tier: the start, the script of a frame, what is drawn.
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser } from '../tools/chromium';
import { drawMatch, leastOfEach, type Play, playMatch } from './match-plays';
import { printFigure, printTiming } from './measure';

const BUDGETS = {
  low: { worstMs: 5.5, calls: 100, triangles: 150_000 },
  medium: {},
  high: { worstMs: 7.5, calls: 220 },
} satisfies Record<string, Budget>;
const START_BUDGET_MS = 3000;
/** No single frame may take longer. */
const LONGEST_FRAME_MS = 12;
/** The same match each time. */
const PLAYS = 3;
/** Twenty seconds, from FIGHT on. */
const FRAMES = 1200;
/** One frame of each is drawn too, which takes a hundred times as long where there is no graphics card. */
const DRAWN_SECONDS = 15;

interface Budget {
  /** What 99 of 100 frames stay under. */
  worstMs?: number;
  calls?: number;
  triangles?: number;
}

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  const request = sampleRequest('showdown');
  try {
    for (const tier of ['low', 'medium', 'high'] as const) {
      const plays: Play[] = [];
      for (let play = 0; play < PLAYS; play++)
        plays.push(await playMatch(browser, server.origin, { tier, request, frames: FRAMES }));
      print(tier, BUDGETS[tier], plays);
      const drawn = await drawMatch(browser, server.origin, { tier, request }, DRAWN_SECONDS);
      printTiming(`${tier}: a frame with its drawing`, drawn);
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

function print(tier: string, budget: Budget, plays: readonly Play[]): void {
  const most = (figure: (play: Play) => number) => Math.max(...plays.map(figure));
  const frames = leastOfEach(plays.map((play) => play.frames));
  printTiming(
    `${tier}: start in a new page`,
    plays.map(({ startMs }) => startMs),
    START_BUDGET_MS,
  );
  printTiming(`${tier}: script of a frame`, frames);
  if (budget.worstMs) printFigure(`${tier}:   budget of the worst 1%`, `${budget.worstMs} ms`);
  const longest = Math.max(...frames);
  printFigure(
    `${tier}:   longest frame`,
    `${longest.toFixed(1)} ms  budget ${LONGEST_FRAME_MS} ms  ${frames.indexOf(longest)} frames after FIGHT`,
  );
  printTiming(
    `${tier}: each collection of garbage`,
    plays.flatMap(({ collections }) => collections),
  );
  printFigure(
    `${tier}: most draw calls`,
    against(
      most(({ calls }) => calls),
      budget.calls,
    ),
  );
  printFigure(
    `${tier}: most triangles`,
    against(
      most(({ triangles }) => triangles),
      budget.triangles,
    ),
  );
}

function against(figure: number, budget?: number): string {
  return budget === undefined ? String(figure) : `${figure}  budget ${budget}`;
}
