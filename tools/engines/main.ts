// `npm run engines [webkit|firefox] [matches|screens] [a screen]`: does the game work where Chromium is not?
// Plays the golden matches there, which must come out as in Node to the last bit, then starts the built game and takes
// pictures of ten screens, to be looked at. An engine that is not installed is left out
// (Debian: webkit2gtk-driver with xvfb, firefox-esr).
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { keys } from '../../src/game/core/keys';
import { FIXTURES } from '../../src/game/meta/testing/fixtures';
import { goldenLines } from '../../src/game/sim/golden/fingerprint';
import { serveBuiltGame } from '../built-game';
import { WITHOUT_VIEWERS } from '../fixed-start';
import { bundleGoldenMatches } from '../golden-bundle';
import { openFirefox } from './firefox';
import type { EnginePage } from './program';
import { openWebKit } from './webkit';

const ENGINES = { webkit: openWebKit, firefox: openFirefox };
const FOLDER = join(tmpdir(), 'morvalo-engines');

/** What is tapped on the way from the lobby. */
const SCREENS: Record<string, string[]> = {
  lobby: [],
  rewards: ['#homeRewardsBtn'],
  modes: ['#lobOfflineBtn'],
  profile: ['#lobTrainer'],
  settings: ['#lobTrainer', '[data-profile-tab="settings"]'],
  friends: ['#homeSocialBtn'],
  ranked: ['#rankedBtn'],
  creatures: ['[data-tab="creatures"]'],
  world: ['[data-tab="world"]'],
  shop: ['[data-tab="shop"]'],
};
const SETTLED_MS = 2500;
const PATIENCE_MS = 30_000;

const words = process.argv.slice(2);
const wants = (word: string, others: readonly string[]) =>
  words.includes(word) || !others.some((other) => words.includes(other));
let opened = 0;

for (const [name, open] of Object.entries(ENGINES)) {
  if (!wants(name, Object.keys(ENGINES))) continue;
  const page = await open();
  if (!page) {
    console.log(`${name}: not installed`);
    continue;
  }
  opened++;
  if (wants('matches', ['screens'])) await compareMatches(name, page).finally(page.close);
  else await page.close();
  if (wants('screens', ['matches'])) await takePictures(name, open);
}
if (opened === 0) process.exitCode = 2;

async function compareMatches(name: string, page: EnginePage): Promise<void> {
  await page.open('about:blank');
  const script = `${await bundleGoldenMatches()}; return golden.goldenLines();`;
  const played = await page.ask(`Function(${JSON.stringify(script)})()`);
  const differing = goldenLines().filter((line, index) => !Array.isArray(played) || played[index] !== line);
  console.log(`${name}: ${differing.length} golden matches differ`);
  for (const line of differing) console.log(`  ${line}`);
  if (differing.length > 0) process.exitCode = 1;
}

/** Each in a new browser, as for a player who has just come. */
async function takePictures(name: string, open: () => Promise<EnginePage | undefined>): Promise<void> {
  mkdirSync(FOLDER, { recursive: true });
  const { origin, close } = await serveBuiltGame();
  for (const [screen, taps] of Object.entries(SCREENS)) {
    if (!wants(screen, Object.keys(SCREENS))) continue;
    const page = await open();
    if (!page) break;
    try {
      await startGame(page, origin);
      for (const selector of taps) await tap(page, selector);
      await until(page, `!document.body.ariaBusy && !document.querySelector('.screen-waiting')`);
      await until(page, '[...document.images].every((image) => image.complete || image.loading === "lazy")');
      await new Promise((resolve) => setTimeout(resolve, SETTLED_MS));
      const path = join(FOLDER, `${name}-${screen}.png`);
      writeFileSync(path, await page.picture());
      console.log(path);
    } catch (error) {
      console.log(`${name}, ${screen}: ${error}`);
      process.exitCode = 1;
    }
    await page.close();
  }
  await close();
}

async function startGame(page: EnginePage, origin: string): Promise<void> {
  await page.open(`${origin}/icon-192.png`);
  const stored = { [keys.save]: FIXTURES.week(Date.now()), [keys.funFlags]: WITHOUT_VIEWERS };
  for (const [key, value] of Object.entries(stored)) {
    await page.ask(`void (localStorage[${JSON.stringify(key)}] = ${JSON.stringify(JSON.stringify(value))})`);
  }
  await page.open(`${origin}/?sound=0`);
  await until(page, `document.querySelector('#lobby') && !document.querySelector('#mvSplash')`);
}

async function tap(page: EnginePage, selector: string): Promise<void> {
  const element = `document.querySelector(${JSON.stringify(selector)})`;
  await until(page, element);
  await page.ask(`void ${element}.click()`);
}

async function until(page: EnginePage, condition: string): Promise<void> {
  const end = Date.now() + PATIENCE_MS;
  while (!(await page.ask(`Boolean(${condition})`))) {
    if (Date.now() > end) throw new Error(`Never came true: ${condition}`);
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}
