// A day's claims in the built game: what opens by itself, a chest that a reload cuts short, and the aura previews.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { SaveRecord } from '../src/game/meta/save-record';
import { startFrom, storedSave } from '../tools/fixed-start';
import { openGame } from './support/game';

const SIZE = { width: 640, height: 360 };
const WAITS = { timeout: 120_000 };

/** What pulses for attention never stands still. */
function press(page: Page, selector: string): Promise<void> {
  return page.locator(selector).first().dispatchEvent('click');
}

it('greets with the login and a new tier, pays an interrupted chest once, and dresses a creature', async () => {
  const change = (save: SaveRecord) => {
    // The last login is moved back by one day, so a claim is due. 760 trophies against a seen tier
    // of 0 make the new tier show up as well.
    save.daily.last -= 1;
    Object.assign(save, { coins: 1000, gems: 500, creatureTrophies: { c1: 760 }, tierSeen: { c1: 0 } });
  };
  const prepare = (page: Page) => startFrom(page, { change, has3dViewers: false });
  const { page, problems } = await openGame('/', { ...SIZE, prepare });

  await press(page, '.dx-claim');
  await page.locator('.dx-claim', { hasText: 'CONTINUE' }).waitFor();
  // 1000 coins from the save and 150 from the login. The text is polled because it may lag behind
  // the claim.
  await expect.poll(() => page.textContent('.dx [data-currency="coins"]'), WAITS).toBe('1,150');
  await page.keyboard.press('Escape');
  await page.locator('.tfx h2', { hasText: 'Gold' }).waitFor({ state: 'attached' });
  await page.keyboard.press('Escape');

  await page.click('[data-tab="shop"]');
  await press(page, '.gift-open');
  await press(page, '.cov-stage');
  // Read with the chest open but not finished: the coins are still 1150, and the reward is only
  // noted as pending. The reloads below must pay exactly that.
  const { dailyChest, coins: unpaid } = await storedSave(page);
  const { coins = 0, gems = 0 } = dailyChest?.pending?.grantedReward ?? {};
  expect([unpaid, coins + gems > 0]).toEqual([1150, true]);
  // Both rounds expect the same sums. If the chest grants 40 coins, there are 1190 after the first
  // reload and still 1190 after the second.
  for (const _ of ['pays it', 'does not pay it again']) {
    await page.reload();
    await page.click('[data-tab="shop"]');
    expect(await storedSave(page)).toMatchObject({ coins: 1150 + coins, gems: 500 + gems });
  }
  await page.getByText('Next gift in').waitFor();

  await page.click('[data-shoptab="cosmetics"]');
  await page.click('.aura-card:has([data-aura-id="gold"])');
  await page.click('[data-skin="gold"]');
  // The gems are down to just the chest's share, so the skin has cost the 500 from the start.
  expect(await storedSave(page)).toMatchObject({ gems, skins: { global: 'gold' } });
  // A canvas gets its size when it is first painted.
  const isPainted = (id: string) =>
    page.$eval(`.aura-card [data-aura-id="${id}"]`, (canvas) => canvas.hasAttribute('width'));
  await expect.poll(() => isPainted('gold'), WAITS).toBe(true);
  // Asked only after the gold aura is painted. Earlier, an unpainted canvas could simply mean that
  // no preview had been drawn yet.
  expect(await isPainted('rainbowcomet')).toBe(false);
  expect(problems).toEqual([]);
});
