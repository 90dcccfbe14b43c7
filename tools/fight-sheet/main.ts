// Can a fight be read at a glance? Takes a picture of a busy fight in every arena and mode, on low and on high, and
// lays them out in grey at half size: own fighter, foes, walls, bushes, attacks and storm must all still show.
// npm run sheet -- [words that a fight's name contains] [q=low|high] [out=folder]
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { MatchRequest } from '../../src/game/wire/match-request';
import { openDevPage } from '../dev-page';
import { startMatch } from '../match-page';
import { sheetFights } from './fights';

const PHONE = { width: 844, height: 390 };
const COLUMNS = 4;
const STAGING = '/tools/fight-sheet/stage-fight.ts';

/**
 * Arguments without "=" are words to look for. The others are read below like the query of an
 * address, so `q=low out=pics` becomes `q=low&out=pics`.
 */
const words = process.argv.slice(2).filter((word) => !word.includes('='));
const choice = new URLSearchParams(process.argv.slice(2).join('&'));
const tiers = choice.get('q')?.split(',') ?? ['low', 'high'];
const folder = choice.get('out') ?? join(tmpdir(), 'morvalo-fights');
/**
 * One matching word is enough: `heist duos` takes every fight with either in its name.
 */
const fights = [...sheetFights()].filter(
  ([name]) => words.length === 0 || words.some((word) => name.includes(word)),
);
if (fights.length === 0) {
  console.error(`No such fight. There are: ${[...sheetFights().keys()].join(' ')}`);
  process.exit(2);
}

mkdirSync(folder, { recursive: true });
const { page, problems, origin, close } = await openDevPage('/3d/embed.html', { ...PHONE, hasTouch: true });
try {
  const pictures = new Map<string, Buffer>();
  for (const tier of tiers) {
    // The quality stands in the address, so each tier needs the page loaded anew; the fights of a
    // tier then share that page.
    await page.goto(`${origin}/3d/embed.html?q=${tier}&govern=0&sound=0&hints=0&autoplay`);
    for (const [name, request] of fights) {
      const picture = await pictureOf(page, request);
      pictures.set(`${name} ${tier}`, picture);
      writeFileSync(join(folder, `${name}-${tier}.png`), picture);
    }
  }
  // Reached only when every fight succeeded. After a failure the single pictures written so far
  // remain.
  await writeSheet(page, pictures, join(folder, 'sheet.png'));
  console.log(`${join(folder, 'sheet.png')}, and each picture in colour beside it`);
} finally {
  // Also runs after a failure, and names a problem that came up in many fights just once.
  for (const problem of new Set(problems)) console.log(problem);
  await close();
}

async function pictureOf(page: Page, request: MatchRequest): Promise<Buffer> {
  await startMatch(page, request, { byHand: true });
  // A picture taken earlier could lack fighters whose models are still pending.
  await page.waitForFunction(() => __session.game.views.every((view) => !view.modelPending()));
  // The loop stops only after the shaders are compiled. From then on `stageFight` alone moves the
  // match on, frame by frame, so the scene stands still for the screenshot.
  await page.evaluate(() => __session.game.stage.compileScene().then(() => __session.loop.stop()));
  // Passed as text, so that the import is resolved by the page and its server and not by Node. The
  // promise it yields is awaited before the screenshot.
  await page.evaluate(`import('${STAGING}').then(({ stageFight }) => stageFight(__session))`);
  const picture = await page.screenshot({ animations: 'disabled' });
  // The next fight starts in the same page, so this one has to end first.
  await page.evaluate(() => MV3D.abort());
  return picture;
}

async function writeSheet(page: Page, pictures: Map<string, Buffer>, path: string): Promise<void> {
  const width = PHONE.width / 2;
  // Sorting by name puts the tiers of a fight side by side, "duel high" before "duel low".
  const cells = [...pictures]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(
      ([name, picture]) =>
        `<div>${name}<br><img width="${width}" src="data:image/png;base64,${picture.toString('base64')}"></div>`,
    );
  await page.goto('about:blank');
  // Four columns of 422 pixels make 1688. The height of 1 doesn't matter, as `fullPage` takes in
  // all the rows.
  await page.setViewportSize({ width: COLUMNS * width, height: 1 });
  await page.setContent(
    `<body style="margin:0;display:flex;flex-wrap:wrap;font:12px sans-serif;filter:grayscale(1)">${cells.join('')}`,
  );
  await page.screenshot({ path, fullPage: true });
}
