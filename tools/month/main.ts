// `npm run month -- [days] [folder]` plays the built game from an empty browser, a day after the other, by taps. It
// tells what came of each day, keeps pictures for somebody to look at, and fails on whatever breaks.
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { keys } from '../../src/game/core/keys';
import { DAY_MS } from '../../src/game/core/time-units';
import { FIXTURE_TIME } from '../../src/game/meta/testing/fixtures';
import { serveBuiltGame } from '../built-game';
import { launchBrowser, openPage } from '../chromium';
import { setClock, storedSave } from '../fixed-start';
import { prepareQuickMatches } from '../lobby-page';
import { saveFaults } from '../monkey/save-check';
import { bundleQuickMatch, serveQuickMatches } from '../monkey/site';
import { ERRANDS, type Errand } from './errands';
import { fight, goHome, type Player, sees, snap, tap } from './player';

const [days = '30', folder = join(tmpdir(), 'morvalo-month')] = process.argv.slice(2);
/** The first day and each fifth after it has real matches. In between they are only reckoned, which is much faster. */
const REAL_MATCH_DAYS = 5;
const WAIT_LIMIT_MS = 180_000;
const SANCTUARY_TAB = '[data-tab="sanctuary"]';
/** Creatures that live in 3D are too slow to draw where there is no graphics card. */
const ADDRESS = '/?r3dguard=0&sound=0&funoff=creature3d,egg3d,emblem3d,sanc3d,explore3d';

const quickMatch = await bundleQuickMatch(['played']);
const game = await serveBuiltGame();
const browser = await launchBrowser();
const { page, problems } = await openPage(browser, { baseURL: game.origin, timezoneId: 'UTC' });
page.setDefaultTimeout(WAIT_LIMIT_MS);
const player: Player = { page, folder, day: 1, hasQuickMatches: false };
const faults: string[] = [];
try {
  await prepareQuickMatches(page);
  for (; player.day <= Number(days); player.day++) await liveOneDay();
} finally {
  await browser.close();
  await game.close();
}
if (faults.length) process.exitCode = 1;

async function liveOneDay(): Promise<void> {
  player.hasQuickMatches = (player.day - 1) % REAL_MATCH_DAYS > 0;
  const endQuickMatches = player.hasQuickMatches ? await serveQuickMatches(page, quickMatch) : undefined;
  await setClock(page, Date.parse(FIXTURE_TIME) + (player.day - 1) * DAY_MS);
  await page.goto(ADDRESS);
  if (player.day === 1) await begin();
  await goHome(player);
  await snap(player, 'home');
  const done: string[] = [];
  for (const errand of ERRANDS) {
    if (player.day % errand.everyDays === 0 && (await goOn(errand))) done.push(errand.name);
  }
  const text = await page.evaluate((key) => localStorage.getItem(key) ?? '', keys.save);
  complain('save', saveFaults(text));
  complain('missions', await closedDoors());
  await tell(done);
  await endQuickMatches?.();
}

async function begin(): Promise<void> {
  await tap(player, '[data-starter="aquaserpent"]');
  await snap(player, 'starter');
  await tap(player, '#obdChoose');
  await fight(player);
  await sees(player, '#arAgain', WAIT_LIMIT_MS);
  await snap(player, 'first-results');
}

async function goOn({ name, run }: Errand): Promise<boolean> {
  let isDone = false;
  try {
    isDone = await run(player);
    await goHome(player);
  } catch (error) {
    complain(name, [String(error).split('\n')[0]]);
    await snap(player, `lost-at-${name}`);
    await page.goto(ADDRESS);
    await goHome(player);
  }
  complain(name, problems.splice(0));
  return isDone;
}

/** Missions that send the player where no tab leads yet. */
async function closedDoors(): Promise<string[]> {
  const { activeMissions = [] } = await storedSave(page);
  const hasSanctuary = await sees(player, SANCTUARY_TAB);
  return activeMissions
    .filter(({ id }) => id.startsWith('sanc') && !hasSanctuary)
    .map(({ id }) => `${id} needs the Sanctuary, which is closed`);
}

function complain(where: string, found: readonly string[]): void {
  for (const fault of found) {
    faults.push(fault);
    console.log(`     FAULT in ${where}: ${fault}`);
  }
}

async function tell(done: readonly string[]): Promise<void> {
  const save = await storedSave(page);
  const { coins, gems, dna, trophies, lvl, creatures, eggs } = save;
  const best = Math.max(...creatures.map((creature) => creature.lvl));
  console.log(
    `day ${player.day}: ${trophies} trophies, trainer ${lvl}, ${creatures.length} creatures up to level ${best}, ` +
      `${eggs.length} eggs, ${coins} coins, ${gems} gems, ${dna} DNA; ${done.join(', ')}`,
  );
}
