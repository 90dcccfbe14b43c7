// Finds Chromium (or installs it) and opens pages that can draw WebGL2 without a graphics card.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { tapLikeAPlayer } from './seeing-player';

export interface PageOptions extends BrowserContextOptions {
  width?: number;
  height?: number;
}

export interface WatchedPage {
  page: Page;
  /** Console errors, reported failures, uncaught exceptions and failed requests, as they happen. */
  problems: string[];
}

/** The headless shell opens a page at half the cost of the whole browser. */
const COMMAND_NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome.exe',
];
const USUAL_PLACES = [
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];
const APT_INSTALL = 'DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends';
const INSTALL_COMMANDS = {
  'apt-get': `apt-get update -qq && (${APT_INSTALL} chromium-headless-shell || ${APT_INSTALL} chromium)`,
  dnf: 'dnf install -y chromium',
  apk: 'apk add chromium',
  pacman: 'pacman -S --noconfirm chromium',
};
const SWITCHES = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--ignore-gpu-blocklist',
  // Only WebGL needs the emulated graphics card: pages and 2D canvases are several times cheaper without it.
  '--disable-gpu-compositing',
  '--disable-gpu-rasterization',
  '--disable-accelerated-2d-canvas',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  // Lets two pages reach each other on a machine without a network.
  '--allow-loopback-in-peer-connection',
];
const PHONE = { width: 844, height: 390 };

export function launchBrowser(): Promise<Browser> {
  return chromium.launch({ executablePath: provideChromium(), args: SWITCHES });
}

/** A page with empty storage, the size of a phone unless told otherwise. */
export async function openPage(browser: Browser, options: PageOptions = {}): Promise<WatchedPage> {
  const { width = PHONE.width, height = PHONE.height, ...contextOptions } = options;
  // The offline cache would answer requests behind the back of `page.route`.
  const page = await browser.newPage({
    viewport: { width, height },
    locale: 'en-US',
    serviceWorkers: 'block',
    ...contextOptions,
  });
  // tsx wraps named functions in `__name`, also those that `page.evaluate` sends over.
  await page.addInitScript('globalThis.__name = (named) => named');
  await tapLikeAPlayer(page);
  return { page, problems: watchProblems(page) };
}

export function provideChromium(): string {
  const found = findChromium() ?? installChromium();
  if (found) return found;
  throw new Error('No Chromium found: install it (apt-get install chromium) or set CHROMIUM to its path.');
}

function findChromium(): string | undefined {
  const candidates = [process.env.CHROMIUM, ...COMMAND_NAMES.map(findOnPath), ...USUAL_PLACES];
  return candidates.find((path) => path && existsSync(path));
}

function installChromium(): string | undefined {
  const command = Object.entries(INSTALL_COMMANDS).find(([manager]) => findOnPath(manager))?.[1];
  if (!command) return undefined;
  console.log('Installing Chromium for the browser tests…');
  // `sudo -n` gives up at once where it would have to ask for a password.
  const [program, ...words] = [...(process.getuid?.() === 0 ? [] : ['sudo', '-n']), 'sh', '-c', command];
  spawnSync(program, words, { stdio: ['ignore', 'ignore', 'inherit'] });
  return findChromium();
}

export function findOnPath(name: string): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, name)).find((path) => existsSync(path));
}

function watchProblems(page: Page): string[] {
  const problems: string[] = [];
  page.on('pageerror', (error) => problems.push(`uncaught: ${error.stack ?? error.message}`));
  page.on('console', (message) => {
    const text = message.text();
    const repeatsFailedRequest = text.startsWith('Failed to load resource');
    // The built match page does not ask whether its shaders compiled, so only the browser warns of a broken one.
    const isBrokenShader = text.endsWith('useProgram: program not valid');
    if ((message.type() === 'error' && !repeatsFailedRequest) || isBrokenShader)
      problems.push(`console: ${text}`);
    if (text.startsWith('[report]')) problems.push(text);
  });
  page.on('response', (response) => {
    if (response.status() >= 400) problems.push(`${response.status()}: ${response.url()}`);
  });
  page.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText;
    // The page itself cancels what it no longer needs: a track it changed, a frame it closed.
    if (reason !== 'net::ERR_ABORTED') problems.push(`${reason}: ${request.url()}`);
  });
  return problems;
}
