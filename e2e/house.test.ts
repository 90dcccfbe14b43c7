// What holds for the game as a whole, however many rooms it has.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { expect, inject, it } from 'vitest';
import { startFrom } from '../tools/fixed-start';
import { fightIsOn, prepareQuickMatches } from '../tools/lobby-page';
import { ROOT } from '../tools/paths';
import { openGame } from './support/game';
import { SMALL } from './support/quick-matches';

const FIRST_SCRIPT_LIMIT_KB = 200;
/** All but the file that comes with the page's own script. */
const LATER_TEXTS = /\/code\/(?!index-[\w-]+\.de\.json).*\.de\.(rest\.)?json$/;
const LATE_TEXTS_MS = 10_000;
/** Registered only where the game's files come in packs. */
const NOT_IN_A_BROWSERS_APP = ['packs', 'netPolicy'];
/** Registered only while a player is guided; the journey of the first ten minutes uses them. */
const ONLY_FOR_NEW_PLAYERS = ['MVOnb', 'liveCoach', 'tutorial3d'];

/**
 * Read once, when the tests are loaded. Tests and tours are left out, so a name that only they use
 * or register doesn't count.
 */
const sources = readdirSync(join(ROOT, 'src'), { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.test|\.tour)\.ts$/.test(file))
  .map((file) => ({ file, code: readFileSync(join(ROOT, 'src', file), 'utf8') }));

/**
 * Returns what the pattern's first group caught, each name once. The pattern needs the g flag,
 * without which matchAll throws.
 */
function namesIn(files: typeof sources, pattern: RegExp): Set<string> {
  return new Set(files.flatMap(({ code }) => [...code.matchAll(pattern)].map(([, name]) => name)));
}

/**
 * Works in two passes and relies on the indentation. The first cuts out the body of each
 * interface, up to a brace indented by two spaces. The second takes the names indented by exactly
 * four, so the fields of a nested type, at six, aren't taken for members.
 */
function declaredIn(files: typeof sources): Set<string> {
  const blocks = [...namesIn(files, /interface (?:Modules|RoomFaces) \{\n(.*?)\n {2}\}/gs)];
  return namesIn(
    blocks.map((code) => ({ file: '', code })),
    /^ {4}(\w+)[(<:]/gm,
  );
}

async function prepare(page: Page): Promise<void> {
  await startFrom(page);
  await prepareQuickMatches(page);
}

it('registers every declared member of MV', () => {
  // Registrations are found by their text, so the name has to be a plain literal in single quotes.
  const registered = namesIn(sources, /\bregister(?:Module)?\(\s*'(\w+)'/g);
  expect([...declaredIn(sources)].filter((name) => !registered.has(name))).toEqual([]);
});

it('finds every member of MV that some code asks for on the started game', async () => {
  const asked = [...namesIn(sources, /\bMV\.(\w+)/g)].filter(
    (name) => ![...NOT_IN_A_BROWSERS_APP, ...ONLY_FOR_NEW_PLAYERS].includes(name),
  );
  const { page } = await openGame('/?r3dguard=0', { ...SMALL, prepare, reducedMotion: 'reduce' });
  await page.click('#onlineBtn');
  const match = await fightIsOn(page);
  // The lobby and the match each have their own MV, and a member may be present in either. It's
  // worked out anew at each poll because parts of the game arrive after the start.
  const missing = async () => {
    const present = await Promise.all(
      [page, match].map((frame) => frame.evaluate(() => Object.keys(window.MV ?? {}))),
    );
    return asked.filter((name) => !present.flat().includes(name));
  };
  await expect.poll(missing).toEqual([]);
});

it(`keeps the first script under ${FIRST_SCRIPT_LIMIT_KB} KB`, async () => {
  const fetchText = async (path: string) => (await fetch(new URL(path, inject('gameOrigin')))).text();
  // Counts every script that the page's own HTML names, whether it's loaded or only announced
  // there.
  const paths = [...(await fetchText('/')).matchAll(/"(\/code\/[^"]+\.js)"/g)].map(([, path]) => path);
  const sizes = await Promise.all(paths.map(async (path) => gzipSync(await fetchText(path)).length));
  // This check has to come first: with no paths the sum below would throw, and the message would
  // say nothing about the cause.
  expect(paths.length).toBeGreaterThan(0);
  expect(sizes.reduce((sum, size) => sum + size) / 1024).toBeLessThan(FIRST_SCRIPT_LIMIT_KB);
});

it('speaks German on a slow line as soon as the texts are there, without a tap', async () => {
  const { page, problems } = await openGame('/?lang=de', {
    async prepare(fresh) {
      await startFrom(fresh, { has3dViewers: false });
      await fresh.route(LATER_TEXTS, async (route) => {
        // Each matching file waits ten seconds, so the shop is opened while its texts are still on
        // the way. No further tap follows, and the German word must appear by itself.
        await new Promise((resolve) => setTimeout(resolve, LATE_TEXTS_MS));
        await route.continue();
      });
    },
  });
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.click('[data-tab="shop"]');
  await page.getByText('Kosmetik').waitFor();
  expect(problems).toEqual([]);
});

it('offers a reload when its script does not come', async () => {
  // No script of the game runs, so the link has to be there without its help.
  const cutOff = (page: Page) => page.route('**/code/*.js', (route) => route.fulfill({ status: 404 }));
  const { page } = await openGame('/', { prepare: cutOff });
  const reload = page.getByRole('link', { name: 'Reload' });
  await reload.waitFor();
  // The block is lifted before the click, or the reload would meet the same missing files.
  await page.unrouteAll();
  await reload.click();
  await page.waitForSelector('#mvSplash', { state: 'detached' });
});

it('keeps the focus on the way to a screen, a sheet and back, by keys alone', async () => {
  const { page, problems } = await openGame('/#battle', {
    prepare: (fresh) => startFrom(fresh, { has3dViewers: false }),
  });
  // Not every control has an id; for one without, its view's name is returned.
  const focused = () =>
    page.evaluate(() => document.activeElement?.id || document.activeElement?.getAttribute('data-view'));
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.press('.bm #pickCircle', 'Enter');
  await page.press('.mv-picker .card:not(.on)', 'Enter');
  // Choosing a card closes the sheet, and the focus must return to the button that opened it.
  expect(await focused()).toBe('pickCircle');
  await page.keyboard.press('Escape');
  expect([await focused(), problems]).toEqual(['home', []]);
});
