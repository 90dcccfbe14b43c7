// The lobby and the profile in a real browser: what needs layout, storage and a reload.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { addEgg } from '../src/game/meta/collection/eggs';
import { startFrom, storedSave } from '../tools/fixed-start';
import { openGame } from './support/game';

const usable = (page: Page) => page.waitForSelector('#mvSplash', { state: 'detached' });
/** The boxes of the lobby's controls. */
const layout = (page: Page) =>
  page.$$eval('#lobby button, #navTiles > *', (buttons) =>
    buttons.map((button) => JSON.stringify([button.id, button.getBoundingClientRect()])),
  );

it('keeps every control in its place while the rest arrives, and collects all rewards once', async () => {
  // The promise runs its function at once, so by the time the route needs it the empty function
  // has been replaced by the real release.
  let sendTheRest = () => {};
  const held = new Promise<void>((release) => {
    sendTheRest = release;
  });
  const prepare = async (page: Page) => {
    await startFrom(page, { change: (save, now) => addEgg(save, 'voltfox', now), has3dViewers: false });
    // The request for the pictures is held, not refused, which keeps the lobby half loaded for as
    // long as the test wants.
    await page.route('**/code/prize-pictures*', (route) => held.then(() => route.continue()));
  };
  const { page, problems } = await openGame('/', {
    prepare,
    width: 844,
    height: 390,
    reducedMotion: 'reduce',
  });
  await usable(page);
  // A font that arrives late changes the width of labels, and would look like a control that
  // moved.
  await page.evaluate(() => document.fonts.ready);
  // The places for friends come with the sign-in, which may take its time.
  await page.waitForSelector('.lob-seat');
  const atFirst = await layout(page);
  // Shows that the hold works: the egg's picture isn't there when the first positions are taken.
  expect(await page.locator('#homeEggBtn .egg').count()).toBe(0);
  sendTheRest();
  await page.waitForSelector('#homeEggBtn .egg');
  // Each entry holds a control's id and its box as text, so a shift of a fraction of a pixel, a
  // new control or another order all fail.
  expect(await layout(page)).toEqual(atFirst);

  const before = await storedSave(page);
  await page.click('#homeRewardsBtn');
  await page.click('[data-item="collectall"]');
  await page.reload();
  await usable(page);
  // The rewards bring three creatures. This is read after the reload, so they must have been
  // saved, and saved once.
  expect((await storedSave(page)).creatures.length).toBe(before.creatures.length + 3);
  expect(await page.locator('.lob-road.claim').count()).toBe(0);
  expect(problems).toEqual([]);
});

it('keeps the settings, the portrait and the card over a reload', async () => {
  const prepare = (page: Page) => startFrom(page, { has3dViewers: false });
  const { page, problems } = await openGame('/', {
    prepare,
    width: 844,
    height: 390,
    reducedMotion: 'reduce',
  });
  // Reads the state from the controls themselves, so the same function serves before the change,
  // after it and after the reload.
  const settings = async () => ({
    switches: await page.$$eval('input.toggle', (inputs) => inputs.map((input) => input.matches(':checked'))),
    choices: await page.locator('[data-setting] [aria-pressed="true"]').allTextContents(),
    volume: await page.inputValue('[data-setting="sfxVol"] input'),
  });
  await page.click('#lobTrainer');
  await page.click('#pfCard');
  await page.click('[data-option="sunset"]');
  await page.keyboard.press('Escape');
  await page.click('#pfEdit');
  // Scrolling is what selects a portrait here, so the last dot must light up before the picture is
  // noted and the choice is confirmed.
  await page.locator('#pcarTrack').evaluate((track) => track.scrollTo({ left: track.scrollWidth }));
  await page.waitForSelector('.pcar-dot.on:last-child');
  const portrait = await page.getAttribute('.pcar-card:last-child img', 'src');
  await page.click('#tredDone');

  await page.click('[data-profile-tab="settings"]');
  const atFirst = await settings();
  for (const row of ['music', 'colorblind', 'dash', 'emotes']) await page.click(`[data-setting="${row}"]`);
  await page.click('[data-value="xl"]');
  await page.fill('[data-setting="sfxVol"] input', '35');
  // Two lookaheads find both classes in whatever order they stand.
  expect(await page.getAttribute('html', 'class')).toMatch(/(?=.*mv-text-xl)(?=.*mv-cb)/);
  const chosen = await settings();
  // Exactly four switches may have changed: one for each row clicked, and no other along with
  // them.
  expect(chosen.switches.filter((isOn, index) => isOn !== atFirst.switches[index])).toHaveLength(4);

  await page.reload();
  expect(await page.getAttribute('#lobTav img', 'src')).toBe(portrait);
  await page.click('#lobTrainer');
  await page.waitForSelector('#pfCard .pc-f-sunset');
  await page.click('[data-profile-tab="settings"]');
  // The volume is written out, so a slider that had ignored the 35 from the start can't pass by
  // agreeing with itself.
  expect(await settings()).toEqual({ ...chosen, volume: '35' });
  expect(problems).toEqual([]);
});
