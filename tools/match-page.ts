// Drives the match page from Node, for journeys, benches and screenshots. Without a graphics card a drawn frame
// costs a tenth of a second or more, so the match is played by hand: many frames undrawn, then one for the picture.
import type { Page } from 'playwright-core';
import type { MatchPage, MatchStartOptions } from '../src/game/wire/match-page';
import type { MatchRequest } from '../src/game/wire/match-request';
import type { MatchResult } from '../src/game/wire/match-result';
import type { MatchController } from '../src/stage/match3d/runtime/controller/match-controller';

/** How a start ended: a result, or the fields of what it was rejected with. */
export interface Outcome {
  result?: MatchResult;
  error?: { name: string; message: string; kind?: string; handoff?: { t: number; state: string } | null };
}

/** The match page's globals, as code sent into the page sees them. */
declare global {
  const MV3D: MatchPage;
  const __session: MatchController;
  var __outcome: Promise<Outcome>;
}

export interface StartOptions extends MatchStartOptions {
  /** Take the frames over as soon as the first ones are drawn, which spares drawing the intro. */
  byHand?: boolean;
  /** Stop the page's own frames when the fight begins: `loop.frame` draws the very first one, and all plays are alike. */
  stopAtFight?: boolean;
}

/** Starts a match, with the QA switch on, and waits until the fight is on. */
export async function startMatch(
  page: Page,
  request: MatchRequest,
  options: StartOptions = {},
): Promise<void> {
  await page.waitForFunction(() => 'MV3D' in window);
  const failure = await page.evaluate(
    async ([request, options]) => {
      localStorage.setItem('mv3d.qa', '1');
      globalThis.__outcome = MV3D.startMatch(request, { quickIntro: true, ...options }).then(
        (result) => ({ result }),
        (error) => ({ error: { ...error, name: error.name, message: error.message } }),
      );
      let running = true;
      void __outcome.then(() => {
        running = false;
      });
      // No event tells of the fight's first tick, and waking up later would miss frames: the session's own flag does.
      const stopWhenStarted = (session: MatchController) => {
        let started = false;
        Object.defineProperty(session, 'started', {
          get: () => started,
          set: (on: boolean) => {
            started = on;
            if (on) session.loop.stop();
          },
        });
      };
      let watched = !options.stopAtFight;
      while (running && !MV3D.hero()?.up) {
        if (!watched && '__session' in window && __session) {
          watched = true;
          stopWhenStarted(__session);
        }
        if (options.byHand && MV3D.ready()) __session.loop.stop();
        await new Promise((resolve) => setTimeout(resolve, 15));
      }
      return MV3D.hero()?.up ? undefined : __outcome;
    },
    [request, options] as const,
  );
  if (failure) throw new Error(`the match did not start: ${failure.error?.message}`);
}

/** Stops the page's own loop: from now on only `playFrames` moves the match. */
export function takeOverFrames(page: Page): Promise<void> {
  return page.evaluate(() => __session.loop.stop());
}

/** Plays so many seconds, or until the match ends. Only the last frame is drawn. */
export function playFrames(page: Page, seconds: number, framesPerSecond = 30): Promise<void> {
  return page.evaluate(
    ([frames, dt]) => {
      const match = __session;
      for (let frame = frames; frame > 0 && !match.ended; frame--) {
        match.game.stage.hold = frame > 1;
        match.loop.frame(dt);
      }
      match.game.stage.hold = false;
    },
    [Math.max(1, Math.round(seconds * framesPerSecond)), 1 / framesPerSecond],
  );
}

export function outcomeOf(page: Page): Promise<Outcome> {
  return page.evaluate(() => __outcome);
}
