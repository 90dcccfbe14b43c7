// The backend in a real browser: the game beside a backend that fails, the sign-in pop-up, and peers that meet.
import type { Browser, Page } from 'playwright-core';
import { createServer } from 'vite';
import { expect, it, onTestFinished } from 'vitest';
import { type Environment, throwawaySettings } from '../server/backend/settings';
import { startIdentityProvider } from '../server/backend/testing/identity-provider';
import { faultyProxy } from '../server/backend/testing/proxy';
import { backendPlugin } from '../server/backend/vite-plugin';
import { ROOT } from '../server/paths';
import { launchBrowser, openPage } from '../tools/chromium';
import type * as Bare from './support/bare-page';

/**
 * Only a type here. The value exists in the page, once `openDevice` has loaded the module there.
 */
declare const bare: typeof Bare;

const PATIENT = { timeout: 120_000 };
const { TEST_TURN_URL, TEST_TURN_SECRET } = process.env;

/** The backend's modules in a page without the game around them. */
async function startBareGame(environment: Environment = {}): Promise<{ origin: string; browser: Browser }> {
  // Hot reloading and file watching are off, so a change on disk cannot reload a page in the
  // middle of a test.
  const server = await createServer({
    root: ROOT,
    logLevel: 'error',
    plugins: [backendPlugin(throwawaySettings(environment))],
    optimizeDeps: { noDiscovery: true, include: [] },
    server: { host: '127.0.0.1', port: 0, hmr: false, ws: false, watch: null },
  });
  await server.listen();
  const browser = await launchBrowser();
  onTestFinished(async () => {
    await browser.close();
    await server.close();
  });
  // Port 0 lets the system choose, so the real port can be read only after `listen`.
  return { origin: `http://localhost:${new URL(server.resolvedUrls?.local[0] ?? '').port}`, browser };
}

async function openDevice(browser: Browser, origin: string): Promise<Page> {
  // With the microphone allowed, Chromium offers peers its local addresses instead of mDNS names,
  // which might not resolve on the machine that runs the test.
  const { page } = await openPage(browser, { permissions: ['microphone'] });
  page.context().setDefaultTimeout(PATIENT.timeout);
  await page.goto(`${origin}/e2e/support/bare-page.html`);
  // Sent as a string, so the import reaches the page as written and is resolved by the server
  // there. The call returns once `bare` is set.
  await page.evaluate("import('/e2e/support/bare-page.ts').then((module) => { window.bare = module })");
  return page;
}

it('signs in through the pop-up, and finds the cloud save on a second device', async () => {
  const provider = await startIdentityProvider();
  onTestFinished(provider.close);
  const { origin, browser } = await startBareGame(provider.environment);
  // The provider's settings go into the server and the server's origin goes back to the provider,
  // so this can only follow both starts.
  provider.admit(origin);
  const addresses: string[] = [];
  const signIn = async (page: Page, inPopUp: (popUp: Page) => Promise<unknown>) => {
    // Listening on the context covers the pop-up's requests as well as the page's, and it begins
    // before the click so that the first ones are caught.
    page.context().on('request', (request) => addresses.push(request.url()));
    const [popUp] = await Promise.all([page.waitForEvent('popup'), page.click('button')]);
    await popUp.fill('[name=login]', 'ann');
    // The pop-up may close itself before the click is reported done.
    await inPopUp(popUp).catch(() => {});
    return page.evaluate(() => bare.lastSignIn);
  };
  const agree = (popUp: Page) => popUp.click('text=Sign in');

  const phone = await openDevice(browser, origin);
  const cancelled = { ok: false, reason: 'cancelled' };
  // Closing the pop-up and declining in it must look the same to the game.
  expect(await signIn(phone, (popUp) => popUp.close())).toEqual(cancelled);
  expect(await signIn(phone, (popUp) => popUp.click('text=Not now'))).toEqual(cancelled);
  // Read before the sign-in succeeds: the first device keeps the id it already had, and the second
  // is moved to that same id, with `linkedExisting` telling the two cases apart.
  const uid = await phone.evaluate(() => bare.backend.uid);
  expect(await signIn(phone, agree)).toEqual({ ok: true, uid, linkedExisting: false });
  await phone.evaluate(() => bare.saveToCloud('progress'));

  const tablet = await openDevice(browser, origin);
  expect(await signIn(tablet, agree)).toEqual({ ok: true, uid, linkedExisting: true });
  expect(await tablet.evaluate(() => bare.loadFromCloud())).toBe('progress');
  // The pattern is how a JSON Web Token begins. None may show up in an address, where histories
  // and logs would keep it.
  expect(addresses.filter((address) => /eyJ[\w-]+\./.test(address))).toEqual([]);
});

it('connects two devices through a room, directly and by a relay', async () => {
  const { origin, browser } = await startBareGame({ ICE_URLS: TEST_TURN_URL, TURN_SECRET: TEST_TURN_SECRET });
  const [host, guest] = [await openDevice(browser, origin), await openDevice(browser, origin)];
  const meet = async (policy: RTCIceTransportPolicy) => {
    // A new room for each meeting, so the second cannot profit from the connection of the first.
    const roomId = await host.evaluate(() => bare.openRoom());
    // Both sides must run at once, as each waits for the other's greeting. The results are what
    // was received, so the host's comes first and names the guest.
    return Promise.all([
      host.evaluate(([id, way]) => bare.greetPeer(id, 'host', way), [roomId, policy] as const),
      guest.evaluate(([id, way]) => bare.greetPeer(id, 'guest', way), [roomId, policy] as const),
    ]);
  };
  expect(await meet('all')).toEqual(['Hello from the guest', 'Hello from the host']);
  // The 'relay' policy makes the browser use relayed candidates only, so this cannot succeed over
  // a direct path and needs a relay to be configured.
  if (TEST_TURN_URL) expect(await meet('relay')).toEqual(['Hello from the guest', 'Hello from the host']);
  else
    process.stderr.write(
      'No connection was forced through a relay: TEST_TURN_URL is not set (see .ci/services).\n',
    );
});

it('finds out on coming back to the front that a proxy has gone mute, and catches up', async () => {
  const { origin, browser } = await startBareGame();
  const proxy = await faultyProxy(origin);
  onTestFinished(proxy.close);
  // Only the guest goes through the proxy. The host talks to the server directly and can still
  // remove the room when the proxy is mute.
  const [host, guest] = [await openDevice(browser, origin), await openDevice(browser, proxy.origin)];
  const roomId = await host.evaluate(() => bare.openRoom());
  await guest.evaluate((id) => bare.showRoomInTitle(id), roomId);
  await expect.poll(() => guest.title(), PATIENT).toBe('open');

  // From here on only the test lets the page's time pass.
  await guest.clock.pauseAt(Date.now() + PATIENT.timeout);
  // Muted after the guest's clock has stopped, so no timer of the page can notice the silence
  // before the test brings it to the front.
  proxy.goMute();
  await host.evaluate((id) => bare.rooms.removeRoom(id), roomId);
  await guest.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The guest gets 2.9 seconds of its own time to give up on the silent connection. The poll after
  // it waits in real time, because the network's answers do not follow the page's clock.
  await guest.clock.runFor(2900);
  await expect.poll(() => guest.title(), PATIENT).toBe('gone');
});
