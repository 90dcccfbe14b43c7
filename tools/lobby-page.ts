// Drives matches that the app hosts, for journeys, benches and screenshots. See `match-page.ts` for why by hand.
import type { Frame, Page } from 'playwright-core';
import { keys } from '../src/game/core/keys';
import type { DuelState } from '../src/game/sim/types/state';
import type { MatchRequest } from '../src/game/wire/match-request';
import './match-page';

const FRAME_SECONDS = 0.1;
const LONGEST_MATCH_SECONDS = 600;
const LEAVING_LIMIT_MS = 180_000;
/** By the clock: animation frames are rare while shaders compile in software. */
const POLLING = { polling: 50 };

/** Before the page loads: the match page gets its lowest tier and its tester's hooks. */
export async function prepareQuickMatches(page: Page): Promise<void> {
  await page.addInitScript(
    ([qaKey, qualityKey]) => {
      if (window !== top) return;
      localStorage.setItem(qaKey, '1');
      localStorage.setItem(qualityKey, 'low');
    },
    [keys.p3dQa, keys.p3dQuality],
  );
}

export async function matchFrame(page: Page): Promise<Frame> {
  const element = await page.waitForSelector('#mv3dFrame', { state: 'attached' });
  const frame = await element.contentFrame();
  if (!frame) throw new Error('the match frame has gone');
  return frame;
}

/** Waits until the fight is on. The page's own loop stops once its first frames are drawn. */
export async function fightIsOn(page: Page): Promise<Frame> {
  const frame = await matchFrame(page);
  await frame.waitForFunction(
    () => {
      if (!('MV3D' in window) || !MV3D.ready()) return false;
      __session.loop.stop();
      return MV3D.hero()?.up;
    },
    undefined,
    POLLING,
  );
  return frame;
}

type PlayedMatch = Pick<MatchRequest, 'mode' | 'seed'> & Pick<DuelState, 'winner'>;

/** Lets the hero play itself, where the mode allows that, until the match has handed back. */
export async function playToEnd(page: Page): Promise<PlayedMatch> {
  const frame = await fightIsOn(page);
  const played = await frame.evaluate(
    ([dt, seconds]) => {
      const match = __session;
      if (match.cheats) match.cheats.auto = true;
      match.game.stage.hold = true;
      for (let time = 0; time < seconds && !match.ended; time += dt) match.loop.frame(dt);
      const { mode, seed } = match.options.request;
      return { mode, seed, winner: match.game.state.winner };
    },
    [FRAME_SECONDS, LONGEST_MATCH_SECONDS],
  );
  // A ranked match has the next round's frame there before this one goes.
  const end = Date.now() + LEAVING_LIMIT_MS;
  while (!frame.isDetached()) {
    if (Date.now() > end) throw new Error('the match does not hand back');
    await page.waitForTimeout(POLLING.polling);
  }
  return played;
}
