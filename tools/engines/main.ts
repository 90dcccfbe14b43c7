// `npm run engines [webkit|firefox] [matches|screens|journeys] [a screen]`: does the game work where Chromium is not?
// Plays the golden matches there, which must come out as in Node to the last bit. Then it starts the built game: plays a
// match from the lobby to its pay, opens an invite in German, and takes pictures of ten screens, to be looked at. An
// engine that is not installed is left out (Debian: webkit2gtk-driver, firefox-esr, and xvfb for both).
import { mkdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { goldenLines } from '../../src/game/sim/golden/fingerprint';
import { serveBuiltGame } from '../built-game';
import { bundleGoldenMatches } from '../golden-bundle';
import { openFirefox } from './firefox';
import { settle, startGame, tap } from './game';
import { JOURNEYS } from './journeys';
import type { EnginePage } from './program';
import { openWebKit } from './webkit';

type Open = () => Promise<EnginePage | undefined>;

const ENGINES: Record<string, Open> = { webkit: openWebKit, firefox: openFirefox };
const KINDS = { matches: compareMatches, journeys: playJourneys, screens: takePictures };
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

const words = process.argv.slice(2);
const isWanted = (word: string, others: object) =>
  words.includes(word) || !Object.keys(others).some((other) => words.includes(other));
let opened = 0;

for (const [name, open] of Object.entries(ENGINES)) {
  if (!isWanted(name, ENGINES)) continue;
  const page = await open();
  if (!page) {
    console.log(`${name}: not installed`);
    continue;
  }
  opened++;
  await page.close();
  for (const [kind, check] of Object.entries(KINDS)) if (isWanted(kind, KINDS)) await check(name, open);
}
if (opened === 0) process.exitCode = 2;

async function compareMatches(name: string, open: Open): Promise<void> {
  const page = await open();
  if (!page) return;
  await page.open('about:blank');
  const script = `${await bundleGoldenMatches()}; return golden.goldenLines();`;
  const played = await page.ask(`Function(${JSON.stringify(script)})()`).finally(page.close);
  const differing = goldenLines().filter((line, index) => !Array.isArray(played) || played[index] !== line);
  console.log(`${name}: ${differing.length} golden matches differ`);
  for (const line of differing) console.log(`  ${line}`);
  if (differing.length > 0) process.exitCode = 1;
}

async function playJourneys(name: string, open: Open): Promise<void> {
  for (const [journey, play] of Object.entries(JOURNEYS)) {
    await inNewBrowser(`${name}, ${journey}`, open, async (page, origin) => {
      await play(page, origin);
      console.log(`${name}, ${journey}: as it should be`);
    });
  }
}

async function takePictures(name: string, open: Open): Promise<void> {
  mkdirSync(FOLDER, { recursive: true });
  for (const [screen, taps] of Object.entries(SCREENS)) {
    if (!isWanted(screen, SCREENS)) continue;
    await inNewBrowser(`${name}, ${screen}`, open, async (page, origin) => {
      await startGame(page, origin);
      for (const selector of taps) await tap(page, selector);
      await settle(page);
      const path = join(FOLDER, `${name}-${screen}.png`);
      writeFileSync(path, await page.picture());
      console.log(path);
    });
  }
}

/** As for a player who has just come. */
async function inNewBrowser(
  label: string,
  open: Open,
  work: (page: EnginePage, origin: string) => Promise<void>,
): Promise<void> {
  const page = await open();
  if (!page) return;
  const { origin, close } = await serveBuiltGame();
  try {
    await work(page, origin);
  } catch (error) {
    console.log(`${label}: ${error}`);
    process.exitCode = 1;
  }
  await page.close();
  await close();
}
