// The script of a 2D move in a frame, and what fifty visits to its canvas leave behind.
import { SPECIES_IDS, type SpeciesId } from '../src/game/rules/creatures';
import { openPage } from '../tools/chromium';
import { openDevSite } from '../tools/dev-page';
import type { ShownMove } from '../tools/effects-2d/main';
import { printFigure, printTiming } from './measure';

/**
 * Opens the dev page of the 2D moves and takes two results from it: the script time of a frame for
 * each kind of move, over a sample of the species, and the counts of WebGL2 objects around a batch
 * of canvas visits. The counts live in a global of the page, which countGraphics fills and run
 * reads back.
 */
const BUDGET_MS = 3;
const VISITS = 50;
/** Every so many species: without a graphics card, all of them take very long. */
const SPECIES_STEP = 6;
const MOVES: ShownMove[] = ['super', 'classic', 'special'];
const LOAD_LIMIT_MS = 120_000;

declare global {
  /** What is alive in the page. */
  var graphicsAlive: { contexts: number; textures: number; buffers: number };
}

export async function run(): Promise<void> {
  const site = await openDevSite();
  try {
    const { page } = await openPage(site.browser, { width: 500, height: 420 });
    page.setDefaultTimeout(LOAD_LIMIT_MS);
    // Must be registered before the page is opened, or the objects made while it loads would be
    // missed.
    await page.addInitScript(countGraphics);
    await page.goto(`${site.origin}/tools/effects-2d/index.html`);
    await page.waitForFunction(() => window.timeMove2D);
    const species = SPECIES_IDS.filter((_, index) => index % SPECIES_STEP === 0);
    for (const move of MOVES) {
      const timeMove = (sp: SpeciesId) =>
        page.evaluate(([id, kind]) => window.timeMove2D?.(id, kind) ?? [], [sp, move] as const);
      // The result of this first run is dropped, which keeps the costs of a move's first showing
      // out of the samples.
      await timeMove(species[0]);
      const samples: number[] = [];
      for (const sp of species) samples.push(...(await timeMove(sp)));
      printTiming(`a frame of a ${move}`, samples, BUDGET_MS);
    }
    // These visits come before the first count, so that things made once and then kept are already
    // there. A rise between the two counts then belongs to the second batch.
    await page.evaluate((visits) => window.reopenCanvas2D?.(visits), VISITS);
    const before = await page.evaluate(() => ({ ...graphicsAlive }));
    await page.evaluate((visits) => window.reopenCanvas2D?.(visits), VISITS);
    const after = await page.evaluate(() => ({ ...graphicsAlive }));
    for (const what of ['contexts', 'textures', 'buffers'] as const)
      printFigure(`${what} before and after ${VISITS} visits`, `${before[what]} and ${after[what]}`);
  } finally {
    await site.close();
  }
}

/** Runs in the page, before its own code. */
function countGraphics(): void {
  const alive = { contexts: 0, textures: 0, buffers: 0 };
  globalThis.graphicsAlive = alive;
  const graphics = WebGL2RenderingContext.prototype;
  // The originals are taken before the prototype changes. Each wrapper passes its own context on
  // as `this`, because WebGL methods throw without one.
  const { createTexture, deleteTexture, createBuffer, deleteBuffer } = graphics;
  graphics.createTexture = function () {
    alive.textures++;
    return createTexture.call(this);
  };
  graphics.deleteTexture = function (texture) {
    alive.textures--;
    deleteTexture.call(this, texture);
  };
  graphics.createBuffer = function () {
    alive.buffers++;
    return createBuffer.call(this);
  };
  graphics.deleteBuffer = function (buffer) {
    alive.buffers--;
    deleteBuffer.call(this, buffer);
  };
  // A canvas returns the same context when asked again, and the set keeps it from being counted
  // twice. Being weak, it does not keep contexts alive itself. Nothing lowers the count of
  // contexts, so it tells how many were made.
  const counted = new WeakSet<object>();
  const canvas = HTMLCanvasElement.prototype;
  const { getContext } = canvas;
  Object.defineProperty(canvas, 'getContext', {
    value(this: HTMLCanvasElement, kind: string, ...settings: unknown[]) {
      const context = Reflect.apply(getContext, this, [kind, ...settings]);
      if (context instanceof WebGL2RenderingContext && !counted.has(context)) {
        counted.add(context);
        alive.contexts++;
      }
      return context;
    },
  });
}
