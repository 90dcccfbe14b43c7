// The app shell in a real browser: what needs real storage, focus, touch or workers.
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { staticFiles } from '../server/static-files';
import { startPackServer } from '../src/base/platform/packs/testing/pack-server';
import { keys } from '../src/game/core/keys';
import { damagedSaves, HOSTILE, seasonedSave } from '../src/game/meta/testing/damaged-saves';
import { startFrom, storedSave } from '../tools/fixed-start';
import { BUILD_FOLDER } from '../tools/paths';
import { openGame } from './support/game';

/**
 * The splash leaves the page when the game can be used, so tests wait for this before they tap or
 * read anything.
 */
const usable = (page: Page) => page.waitForSelector('#mvSplash', { state: 'detached' });
const pastTheWelcome = (page: Page) => startFrom(page, { save: 'new', has3dViewers: false });

it('keeps a new game across a reload, and starts it again without a network', async () => {
  const { page, problems } = await openGame('/', { serviceWorkers: 'allow', prepare: pastTheWelcome });
  await usable(page);
  await page.click('#lobOfflineBtn');
  await page.click('[data-mode="heist"]');
  // Going offline is fair only once the page and the code it has run are in the cache.
  // `caches.match` gives undefined for a missing file, so one gap keeps the poll going.
  await expect
    .poll(
      () =>
        page.evaluate(async () => {
          // The rest is fetched for later.
          const code = performance
            .getEntriesByType('resource')
            .filter((file) => file.name.includes('/code/') && Reflect.get(file, 'initiatorType') !== 'fetch');
          const kept = await Promise.all(
            [location.href, ...code.map(({ name }) => name)].map((address) =>
              caches.match(address, { ignoreSearch: true }),
            ),
          );
          return kept.every(Boolean);
        }),
      { timeout: 120_000 },
    )
    .toBe(true);
  // Checked before the network goes, because requests that fail offline could be reported as
  // problems too.
  expect(problems).toEqual([]);

  await page.context().setOffline(true);
  await page.reload();
  await usable(page);
  expect(await page.textContent('#lobOfflineBtn')).toContain('Heist');
});

it('loads once more by itself when a file was lost on its way, and then leaves it to the player', async () => {
  let [lost, loads] = [1, 0];
  const prepare = async (page: Page) => {
    await startFrom(page);
    page.on('request', (request) => {
      // Frames inside the page navigate as well, so only the main frame counts as a load.
      if (request.isNavigationRequest() && request.frame() === page.mainFrame()) loads++;
    });
    // The counter drops only for stylesheets, because `&&` stops at other requests. With `lost` at
    // 1 the first is aborted, and the next finds 0 and passes.
    await page.route('**/*.css', (route) =>
      route.request().resourceType() === 'stylesheet' && lost-- > 0 ? route.abort() : route.continue(),
    );
  };
  const { page } = await openGame('/', { prepare });
  await usable(page);
  expect(loads).toBe(2);
  // Infinity less one is still infinity, so from here on no stylesheet arrives.
  lost = Number.POSITIVE_INFINITY;
  await page.goto('/?lang=en');
  await page.waitForSelector('text=The game did not load');
  // Two loads from before, the visit above and a single retry make 4. A page that kept on
  // reloading would go past that.
  expect(loads).toBe(4);
});

it('waits for a server that starts again, and does without what a virus scanner adds to the page', async () => {
  let [isDown, loads] = [false, 0];
  const prepare = async (page: Page) => {
    await startFrom(page, { has3dViewers: false });
    await page.route('**/*', async (route) => {
      const request = route.request();
      // While the server is down this answers everything, navigations included, before `loads` is
      // touched. Only pages that were really delivered are counted.
      if (isDown) {
        // Back a moment after the page has asked for itself, in vain.
        if (new URL(request.url()).pathname === '/') setTimeout(() => (isDown = false), 500);
        return route.fulfill({ status: 502, body: 'Bad gateway' });
      }
      if (!request.isNavigationRequest()) return route.continue();
      // True for the first navigation only. That page is still delivered, since the check above
      // has already passed, but the files it asks for meet a 502.
      isDown = loads++ === 0;
      const response = await route.fetch();
      const added = '<script src="https://scanner.invalid/x.js"></script>';
      // In the replacement, `$&` puts back the matched `</head>`, so the script lands just before
      // it. Names under `.invalid` never resolve, so the added script cannot load.
      return route.fulfill({ response, body: (await response.text()).replace('</head>', `${added}$&`) });
    });
  };
  const { page } = await openGame('/', { prepare });
  await page.waitForSelector('#lobOfflineBtn');
  await usable(page);
  expect(loads).toBe(2);
});

it('forgets a login page that stood in place of the game', async () => {
  const giveFile = staticFiles(BUILD_FOLDER);
  let isOpen = true;
  // While closed, the page itself still arrives, but any other address gets HTML with status 200.
  // Nothing fails at the network level, so the status alone does not give the login page away.
  const server = createServer((request, response) => {
    // The page may leave before a file is whole.
    if (isOpen || request.url === '/') giveFile(request, response).catch(() => response.destroy());
    else response.writeHead(200, { 'Content-Type': 'text/html' }).end('<title>Log in</title>');
  }).listen(0);
  // `close` alone waits for connections that are kept alive, so these are ended as well.
  onTestFinished(() => void server.close().closeAllConnections());
  // Port 0 lets the system choose a free one, which is known only once the server listens.
  await once(server, 'listening');
  const address = server.address();
  const origin = `http://localhost:${typeof address === 'object' && address?.port}`;
  const { page } = await openGame(origin, { serviceWorkers: 'allow', prepare: (page) => startFrom(page) });
  const device = await page.context().newCDPSession(page);
  /** As after an update, whose code nobody has yet. */
  const close = async () => {
    // The server closes before the caches are emptied. The other way round, a request in between
    // could fill them again with good files.
    isOpen = false;
    await page.evaluate(async () => {
      for (const name of await caches.keys()) await caches.delete(name);
    });
    await device.send('Network.clearBrowserCache');
  };
  const openAnew = async () => {
    isOpen = true;
    await page.reload();
    await usable(page);
  };

  // Until a service worker controls the page, a reload would not pass through it and the test
  // would miss the cache it is about.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  const { creatures } = await storedSave(page);
  await close();
  await page.reload();
  await page.waitForSelector('text=The game did not load');
  // A single reload must be enough. Had the login page been kept under the address of a code file,
  // the game would still not start.
  await openAnew();
  expect((await storedSave(page)).creatures).toEqual(creatures);

  // Now the game is already running, and the code behind a button is what turns out to be a login
  // page. The player gets a message instead of a broken screen.
  await close();
  await page.click('#rankedBtn');
  await page.waitForSelector('text=That did not load');
  await openAnew();
  await page.click('#rankedBtn');
  await page.waitForSelector('#rk-play');
});

it('starts from damaged saves, and shows a hostile name only as text', async () => {
  const { page, problems } = await openGame();
  const hostile = JSON.stringify({ ...seasonedSave(), name: HOSTILE, avatar: HOSTILE });
  for (const text of [hostile, ...damagedSaves(5).map((save) => save.text)]) {
    // The page must have finished starting before its save is replaced, or it might still write
    // its own over it.
    await usable(page);
    await page.evaluate(([key, value]) => localStorage.setItem(key, value), [keys.save, text]);
    await page.reload();
    await usable(page);
    // Had the name been parsed as markup, an element with this attribute would exist, whether or
    // not its handler had run.
    expect(await page.locator('[onerror="window.injected=1"]').count()).toBe(0);
    expect((await storedSave(page)).creatures.length).toBeGreaterThan(0);
  }
  // Reports about damaged saves are what these texts should cause, so they are left out. Any other
  // problem fails the test.
  expect(problems.filter((problem) => !/\[report\] save\.(damaged|corrupt)/.test(problem))).toEqual([]);
});

it('asks by keyboard when storage cannot be read, and overwrites nothing', async () => {
  const good = JSON.stringify(seasonedSave());
  const prepare = (page: Page) =>
    page.addInitScript(
      ([key, text]) => {
        // The good save goes in while storage still works. Only reading is broken afterwards, so a
        // careless write would still get through and be noticed at the end.
        localStorage.setItem(key, text);
        Storage.prototype.getItem = () => {
          throw new Error('access denied');
        };
      },
      [keys.save, good],
    );
  const { page } = await openGame('/', { prepare });
  await usable(page);
  const focused = [];
  // Focus goes round between two buttons: the third Tab returns to the first, and Shift+Tab goes
  // back to the second. Escape neither closes the dialog nor moves the focus.
  for (const key of ['Tab', 'Tab', 'Tab', 'Shift+Tab', 'Escape', 'Tab']) {
    await page.keyboard.press(key);
    focused.push(await page.evaluate(() => (document.activeElement?.matches('.primary') ? 'retry' : 'play')));
  }
  expect(focused).toEqual(['play', 'retry', 'play', 'retry', 'retry', 'play']);
  await page.keyboard.press('Enter');
  await page.click('#lobOfflineBtn');
  await page.click('[data-mode="heist"]');
  // Choosing a mode would normally be a reason to save. The stored text must still hold the good
  // save, although the player went on without it.
  expect([await page.locator('#saveUnreadable').count(), await storedSave(page)]).toEqual([
    0,
    JSON.parse(good),
  ]);
});

it('leaves a screen by a swipe from the edge, but not from further in', async () => {
  const { page } = await openGame('/#battle', { hasTouch: true, prepare: pastTheWelcome });
  await usable(page);
  // Hovering waits until the button stands still, so the swipe does not start while the screen is
  // still moving in.
  await page.locator('.mvsh .back').hover();
  const device = await page.context().newCDPSession(page);
  // Both swipes pass the same points and differ only in where they start. The class is read before
  // the finger lifts, as it marks a pull in progress.
  const swipeFrom = async (start: number) => {
    for (const [type, x] of [
      ['touchStart', start],
      ['touchMove', 90],
      ['touchMove', 420],
    ] as const) {
      await device.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 200 }] });
    }
    // Moves reach the page with its next frame.
    await page.evaluate(
      () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
    );
    const pulled = await page.evaluate(() => document.documentElement.classList.contains('mv-swiping-back'));
    await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    return pulled;
  };
  // The swipe that must fail goes first, since the other one leaves the screen. Starting at 30
  // pixels is too far in, while 20 still counts as the edge.
  expect([await swipeFrom(30), await swipeFrom(20)]).toEqual([false, true]);
  await page.waitForSelector('#lobby');
});

it("resumes a pack into the browser's own store and serves it after a reload", async () => {
  const server = await startPackServer();
  onTestFinished(server.close);
  // The file is a JSON string of 5000 letters, so its length after parsing shows whether both
  // halves were joined correctly.
  server.publish('art', { 'notes/a.json': `"${'a'.repeat(5000)}"` });
  server.faults.push('stall');
  const prepare = (page: Page) =>
    page.addInitScript(
      ([base, flagsKey]) => {
        localStorage.setItem(flagsKey, '{"assetPacks":true}');
        const declare = () =>
          document.head.append(
            Object.assign(document.createElement('meta'), { name: 'mv-pack-base', content: base }),
          );
        // An init script runs before the page has a head. At the first change of state the head is
        // parsed and deferred scripts have not run yet. `once` prevents a second tag when loading
        // completes.
        document.addEventListener('readystatechange', declare, { once: true });
      },
      [server.base, keys.funFlags],
    );
  const { page } = await openGame('/', { prepare });
  await page.waitForFunction(() => window.MV?.packs?.names());
  // A browser throws away what a page has not read by the time of the cut, so the cut waits for the page.
  await page.exposeFunction('cutConnections', server.cutConnections);
  // Progress may be told many times, but `??=` keeps the first call's promise, so the connections
  // are cut only once.
  await page.evaluate(`{
    let cut;
    MV.packs.ensure('art', { onProgress: () => { cut ??= cutConnections() } });
  }`);
  await page.reload();
  const address = await (
    await page.waitForFunction(() => window.MV?.packs?.url('assets/notes/a.json'))
  ).jsonValue();
  expect(await page.evaluate(async (url) => (await fetch(String(url))).json(), address)).toHaveLength(5000);
  // The first request has no range, and the second asks from some byte onwards. What arrived
  // before the cut was therefore kept, and a fresh start would show as another empty entry.
  expect(server.ranges).toEqual(['', expect.stringMatching(/^bytes=\d+-$/)]);
});
