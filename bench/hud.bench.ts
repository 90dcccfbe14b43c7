// What the match interface costs in a ten-fighter Showdown on a phone-sized screen, with the player aiming all the time.
import type { Page } from 'playwright-core';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startMatch } from '../tools/match-page';
import { printFigure, printTiming } from './measure';
import { meterOn } from './page-cost';

const BUDGET = { scriptMs: 1.5, drawCalls: 20 } as const;
/** Forty seconds of play. The page's clock is coarse, so each sample is the mean of a few frames. */
const PLAY = { samples: 240, framesPerSample: 10 } as const;
/** Ten seconds, one frame of the match in each of the display. */
const SHOWN_FRAMES = 600;
/** What counts as the interface: these methods of these layers. */
const TIMED = {
  layers: [
    'hud',
    'matchHud',
    'hints',
    'combatText',
    'marks',
    'status',
    'movement',
    'pickups',
    'objectives',
    'telegraph',
    'aimGuides',
  ],
  methods: ['update', 'stormUpdate', 'onEvents', 'event', 'damage', 'kill', 'callout', 'superIcon'],
} as const;
const HINTS = { typeAdv: true, shardCoach: true, shardsSeen: 0 };

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const { page } = await openPage(browser, { width: 844, height: 390, hasTouch: true });
    await page.goto(`${server.origin}/3d/embed.html?q=low&govern=0&sound=0&autoplay&god`);
    await startMatch(page, { ...sampleRequest('showdown'), hints: HINTS }, { byHand: true });
    const { times, drawCalls } = await measureInterface(page);
    const measure = await meterOn(page);
    const { all, script } = await measure(() => showFrames(page));
    printTiming('script of the interface in a frame', times, BUDGET.scriptMs);
    printFigure('style, layout and paint of a frame', `${((all - script) / SHOWN_FRAMES).toFixed(2)} ms`);
    printFigure('most draw calls of the interface', `${drawCalls}  budget ${BUDGET.drawCalls}`);
  } finally {
    await browser.close();
    await server.close();
  }
}

/**
 * With nothing drawn in 3D, all that the browser does between the scripts is for the interface. It counts as script only
 * what runs in its own callbacks, and nothing that follows an `await`.
 */
function showFrames(page: Page): Promise<void> {
  return page.evaluate((frames) => {
    const { loop, game } = __session;
    game.stage.hold = true;
    return new Promise<void>((resolve) => {
      let left = frames;
      const show = () => {
        loop.frame(1 / 60);
        if (--left > 0) requestAnimationFrame(show);
        else resolve();
      };
      requestAnimationFrame(show);
    });
  }, SHOWN_FRAMES);
}

/** Times the layers by wrapping their methods, while the loop is run by hand. */
function measureInterface(page: Page) {
  return page.evaluate(
    async ({ samples, framesPerSample, timed }) => {
      const { loop, game, layers, reader } = __session;
      let spent = 0;
      for (const layerName of timed.layers) {
        const layer = layers[layerName];
        for (const name of timed.methods) {
          const method = layer && Reflect.get(layer, name);
          if (!layer || !method) continue;
          Reflect.set(layer, name, (...values: unknown[]) => {
            if (layerName === 'aimGuides')
              values[1] = { ...reader, localAiming: true, manual: true, localAim: game.hero.aim };
            const begin = performance.now();
            method.apply(layer, values);
            spent += performance.now() - begin;
          });
        }
      }

      const figures = { times: [] as number[], drawCalls: 0 };
      loop.stop();
      game.stage.hold = true;
      for (let sample = 0; sample < samples && !__session.ended; sample++) {
        spent = 0;
        for (let frame = 0; frame < framesPerSample; frame++) loop.frame(1 / 60);
        await new Promise(requestAnimationFrame);
        figures.times.push(spent / framesPerSample);
        let drawn = 0;
        game.stage.scene.traverseVisible(({ name, parent, type }) => {
          const family = [name, parent?.name];
          if (
            type === 'Mesh' &&
            ['floormarks', 'lightshapes', 'pickups', 'objectives'].some((own) => family.includes(own))
          )
            drawn++;
        });
        figures.drawCalls = Math.max(figures.drawCalls, drawn);
      }
      return figures;
    },
    { ...PLAY, timed: TIMED },
  );
}
