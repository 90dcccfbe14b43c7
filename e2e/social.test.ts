// Friends on three devices, with the real backend and real data channels.
import type { Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { doc, serverTime } from '../src/base/backend';
import { playerAt } from '../src/base/backend/testing/players';
import { becomeTrainer, befriendByCode } from '../src/base/social/testing/company';
import type { FixedStart } from '../tools/fixed-start';
import { accountOf, launchDevices, leaveStanding, runClocks, viewIsLive } from './support/online';
import { MANY_MATCHES } from './support/quick-matches';

/**
 * Seats 0 to 11. `leaveStanding` gives 1e6 hp to a fighter whose `idx` is in this list, and cuts
 * the rest to 1 hp at most.
 */
const EVERY_SEAT = [...Array(12).keys()];
/**
 * Shorter than the 180 seconds that `openDevice` sets as the page's default, so a slow notice of a
 * closed page fails the test.
 */
const OFFLINE_WITHIN_MS = 30_000;

const named = (name: string): FixedStart => ({ change: (save) => Object.assign(save, { name }) });
/**
 * The section is part of the selector: finding the same name under `online` after `requests`
 * proves that the row has moved.
 */
const rowOf = (name: string, section: string) => `[data-section=${section}] .friend-row:has-text("${name}")`;

/**
 * Gives the player's own code as it stands on the button, in the form `name#tag`. The test splits
 * it at the `#`; the other callers just need the panel open.
 */
async function openFriends(page: Page): Promise<string> {
  await page.click('#homeSocialBtn');
  return page.innerText('button.own-code');
}

it('friends meet by code and by link, chat, play, emote, watch, leave and block', MANY_MATCHES, async () => {
  const openDevice = await launchDevices();
  const devices = await Promise.all(['Annika', 'Boris', 'Cyrus'].map((name) => openDevice(named(name))));
  const [annika, boris, cyrus] = devices.map(({ page }) => page);
  // `openDevice` leaves each clock standing, and the part before the match needs time to pass.
  await runClocks(true, annika, boris, cyrus);
  const [name, tag] = (await openFriends(annika)).split('#');

  await openFriends(boris);
  await boris.click('#friendsAdd');
  // Typed in capitals, whatever the case of the code on show: the request has to reach Annika all
  // the same.
  await boris.fill('.code-form [name=name]', name.toUpperCase());
  await boris.fill('.code-form [name=tag]', tag);
  await boris.keyboard.press('Enter');
  await boris.click('.code-box [data-deed=add]');
  await boris.keyboard.press('Escape');
  await annika.click(`${rowOf('Boris', 'requests')} [data-deed=accept]`);
  await boris.waitForSelector(rowOf('Annika', 'online'));

  // The link leads into the game; the switches of a journey are added on the way.
  const leadsTo = (await cyrus.request.get(`/f/${name}-${tag}`, { maxRedirects: 0 })).headers().location;
  // The redirect was not followed, so its target can be joined with the switches Cyrus's page
  // already has. The `&` relies on that target having a query of its own. Loading anew also runs
  // the clock script again, and a new clock starts out running.
  await cyrus.goto(`${leadsTo}&${new URL(cyrus.url()).searchParams}`);
  await cyrus.click('#friendInvite:has-text("Annika") [data-deed=add]');
  await annika.click(`${rowOf('Cyrus', 'requests')} [data-deed=accept]`);
  await cyrus.waitForSelector('#friendInvite', { state: 'detached' });
  await openFriends(cyrus);

  await annika.click(`${rowOf('Boris', 'online')} [data-deed=play]`);
  await boris.click('#inviteJoin');
  await annika.waitForSelector('.podium[data-kind=member]');
  // The preset can reach Annika only once the chat between the two devices is on. While `MV` or
  // the chat is missing the answer is `undefined`, and the poll goes on.
  await expect
    .poll(() => boris.evaluate(async () => (await window.MV?.social.partyChat())?.isOn()), {
      timeout: 60_000,
    })
    .toBe(true);
  await boris.click('#qcBtn');
  await boris.click('[data-preset=good_luck]');
  await annika.click('#qcBtn');
  // Both texts must be in one message, so the words are matched together with their sender.
  await annika.waitForSelector('.chat-message:has-text("Boris"):has-text("Good luck!")');
  for (const page of [annika, boris]) await page.keyboard.press('Escape');

  await annika.click('#onlineBtn[aria-disabled=false]:has-text("START")');
  await Promise.all(
    [annika, boris].map(async (page) => {
      // Attached is enough here: the clocks have to stop while the match is still loading, and
      // `viewIsLive` then waits for the frame to be revealed. The match page keeps its own time,
      // as the device clock is installed in the top window only.
      await page.waitForSelector('#mv3dFrame', { state: 'attached' });
      await runClocks(false, page);
      await viewIsLive(page);
    }),
  );
  // Works on the host alone and throws elsewhere, so it runs on the device that started the match.
  // With every seat spared nobody falls, and the match is still on when Cyrus comes to watch.
  await leaveStanding(annika, EVERY_SEAT);
  await runClocks(false, cyrus);
  await cyrus.click(`${rowOf('Annika', 'online')} [data-deed=watch]`);
  await viewIsLive(cyrus);
  // All three go on together, once the watcher's view is live as well.
  await runClocks(true, annika, boris, cyrus);
  await annika.waitForSelector('.net-eye.on:has-text("1")');
  // A bubble lasts two seconds: the others look out for it before it is sent.
  const bubbles = [boris, cyrus].map((page) => page.evaluate(noticeBubble));
  await annika.click('.talk-button');
  await annika.click('.talk-disc[data-emote=nice]');
  // The bubble has to appear for a player in the match and for one who just watches.
  expect(await Promise.all(bubbles)).toEqual(['Nice!', 'Nice!']);
  // The match stands still while Cyrus, whose clock runs on, leaves it.
  await runClocks(false, annika, boris);

  // Done while both pages are open, because `accountOf` reads the token from the page's
  // localStorage. The account it returns outlives the page and is used after Annika's has closed.
  const [watcher, watched] = await Promise.all([cyrus, annika].map(accountOf));
  await cyrus.click('#netOverlay button:has-text("Leave")');
  await cyrus.waitForSelector('#mv3dFrame', { state: 'detached' });
  await cyrus.evaluate(() => window.MV?.social.openFriends());
  await cyrus.waitForSelector(rowOf('Annika', 'online'));
  expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
  for (const page of [boris, annika]) await page.close();
  await cyrus.waitForSelector(rowOf('Annika', 'offline'), { timeout: OFFLINE_WITHIN_MS });

  await cyrus.click(`${rowOf('Annika', 'offline')} .friend-who`);
  await cyrus.click('[data-deed=block]');
  await cyrus.click('.mv-question .danger');
  await cyrus.waitForSelector('.friends-stands');
  // Read as Annika, from her side of the friendship: a block by Cyrus has to remove her entry too,
  // not just his own.
  expect(await watched.read(doc('friend', watched.uid, watcher.uid))).toBeNull();
});

it('a friend who called while the game was closed is there at the next start', async () => {
  const { page } = await (await launchDevices())(named('Berta'));
  await runClocks(true, page);
  const [berta, alma] = [await accountOf(page), await playerAt(inject('gameOrigin'))];
  onTestFinished(() => alma.close());
  await becomeTrainer(alma, 'Alma');
  // Null as long as the profile or its tag does not exist. The tag is half of the code that Alma
  // needs, so the test polls for it before she uses it.
  const tagOfBerta = async () => (await berta.read(doc('privateProfile', berta.uid)))?.tag ?? null;
  await expect.poll(tagOfBerta).not.toBeNull();
  await befriendByCode(alma, berta, { uid: berta.uid, name: 'Berta', tag: await tagOfBerta() });
  // Leaving the page ends the game but keeps its stored account. The ping is written while no game
  // is open, and going back is the next start.
  await page.goto('about:blank');
  await alma.set(doc('ping', berta.uid, alma.uid), { fromName: 'Alma', at: serverTime(), n: 1, win: null });
  await page.goBack();
  await page.waitForSelector('#pingCard:has-text("Alma")');
});

/**
 * Runs inside the page, so it must not use anything from this module. The promise settles with the
 * first bubble found after a change in the body; later calls of `resolve` have no effect.
 */
function noticeBubble(): Promise<string | undefined> {
  return new Promise((resolve) => {
    const look = () => {
      const bubble = document.querySelector('.talk-bubble');
      if (bubble) resolve(bubble.textContent?.trim());
    };
    new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
  });
}
