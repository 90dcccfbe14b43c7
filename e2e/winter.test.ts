// A December day in the built game: a door, a stop of the pass, a hat that goes into battle, and the season's end.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { leadOf } from '../src/game/meta/collection/roster';
import { setClock, startFrom, storedSave } from '../tools/fixed-start';
import { fightIsOn, playToEnd, prepareQuickMatches } from '../tools/lobby-page';
import { openGame } from './support/game';
import { SMALL } from './support/quick-matches';

/**
 * Runs before the page loads, so the game's first look at the clock already shows December.
 */
async function prepare(page: Page): Promise<void> {
  await startFrom(page, { time: '2026-12-15T12:00Z', has3dViewers: false });
  await prepareQuickMatches(page);
}

it('opens a door, wins a hat and wears it to a Zuzud Oduvavur, until winter ends', async () => {
  const { page, problems } = await openGame('/?r3dguard=0', { ...SMALL, prepare, reducedMotion: 'reduce' });
  // Sends the click straight to the first match, without waiting for it to be visible, at rest or
  // uncovered. What moves or lies on top cannot hold the journey up.
  const press = (selector: string) => page.locator(selector).first().dispatchEvent('click');
  await page.waitForSelector('#lobby .s2-snow');
  const { gems } = await storedSave(page);

  await press('#homeRewardsBtn');
  await press('[data-item="pass"]');
  await press('.s2-chip');
  await press('[data-door="2"]');
  // Pressed twice on purpose: the save must then list door 2 once and hold 200 gems more, not 400.
  await press('[data-door="2"]');
  expect(await storedSave(page)).toMatchObject({ gems: gems + 200, s2: { advent: [2] } });
  await press('#winterCalendar .back');

  await press('[data-stop="1"] .free');
  await press('.rv-collect');
  await press('[data-stop="1"] .premium');
  await page.getByRole('button', { name: 'Wear it' }).click();
  await press('[data-hat="elf"]');
  await press('#hatPicker [data-done]');
  await page.keyboard.press('Escape');
  await page.waitForSelector('#homeSantaBtn');
  const dressed = await storedSave(page);
  const { sp = '', hat } = leadOf(dressed) ?? {};
  // The hat is checked in two places: in the save, and on the pedestal that the lobby shows.
  expect([hat, await page.evaluate((sp) => window.MV?.MVSeason2UI?.pedestalHat('lobby', sp), sp)]).toEqual([
    'elf',
    'elf',
  ]);

  await press('#homeSantaBtn');
  await press('#santaSheet .primary');
  const frame = await fightIsOn(page);
  const { cos, opts } = await frame.evaluate(() => __session.options.request);
  // The wheel may make the player the giant, who wears its own.
  const rule = opts.rules?.santa;
  // `rule.santa` is compared with seat 0, the same seat whose hat is read from `cos[0]`. If the
  // rule is absent or not an object, nobody is taken for the giant and the elf's hat is expected.
  const isGiant = rule instanceof Object && rule.santa === 0;
  expect(cos?.[0]?.h).toBe(isGiant ? 'santa' : 'elf');
  expect((await playToEnd(page)).mode).toBe('santa');
  await page.locator('.ar-modal', { hasText: 'ZUZUD ODUVAVUR' }).waitFor();
  const paid = await storedSave(page);
  // How the fight ends is not fixed, so five different changes pass. They are counted from
  // `dressed`, the save read just before the battle.
  expect([30, 10, 0, -10, -20]).toContain(paid.trophies - dressed.trophies);
  expect(paid.matchesPlayed).toBe(51);
  await press('#arClose');
  // The button has to be back before the clock jumps; otherwise its absence in June would prove
  // nothing.
  await page.waitForSelector('#homeSantaBtn');

  await setClock(page, Date.parse('2027-06-01T12:00Z'));
  // The list counts as detached only when none of the three is left: button, snow and Christmas
  // scene.
  await page.waitForSelector('#homeSantaBtn, .s2-snow, .lob-scene[src*="christmas"]', { state: 'detached' });
  expect(problems).toEqual([]);
});
