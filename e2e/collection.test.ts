// The collection by real taps, with a reload in the middle of each show.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { HOUR_MS } from '../src/game/core/time-units';
import { addEgg } from '../src/game/meta/collection/eggs';
import { collectionOf } from '../src/game/meta/collection/testing/collections';
import { newCreature } from '../src/game/meta/new-save';
import type { SaveRecord } from '../src/game/meta/save-record';
import { FIXTURE_TIME } from '../src/game/meta/testing/fixtures';
import { setClock, startFrom, storedSave } from '../tools/fixed-start';
import { openGame } from './support/game';

/**
 * The later clock settings count from this moment, so 9 and 11.5 hours are both measured from the
 * start and not from each other.
 */
const START = Date.parse(FIXTURE_TIME);
const PATIENT = { timeout: 120_000 };
const SMALL = { width: 640, height: 360 };

/** Three calves, and two lions whose egg holds the fourth. */
function breeder(save: SaveRecord): void {
  // The uids follow the order of the list: c1 is the trained lion, c2 to c4 are the calves and c5
  // is the second lion. The steps below pick creatures by these names.
  const { creatures, _uid } = collectionOf([
    { sp: 'blazelion', lvl: 3 },
    ...[1, 2, 3].map(() => ({ sp: 'magmabull' as const })),
    { sp: 'blazelion' },
  ]);
  // The two counters start at zero so that the test can expect absolute values, such as 4 after
  // four trainings.
  Object.assign(save, {
    creatures,
    _uid,
    team: [],
    eggs: [],
    selectedFighter: 'c1',
    trainBumps: 0,
    evoBumps: 0,
  });
  // The later balances are traced from these: 1000 coins less 170 for the first training leave
  // 830, and 100 dna less 55 for the evolution leave 45.
  Object.assign(save, { coins: 1000, gems: 400, dna: 100 });
}

/**
 * Changing the hash through replaceState fires no hashchange, so the running game doesn't follow
 * the link. Only the reload does, and it starts from whatever the save holds at that instant.
 */
async function reloadInto(page: Page, link: string): Promise<void> {
  await page.evaluate((hash) => history.replaceState(null, '', `#${hash}`), link);
  await page.reload();
  await page.waitForSelector('#mvSplash', { state: 'detached' });
}

// One long chain on one save: every step builds on the state the last one left, so a step that is
// moved or dropped changes the numbers expected after it.
it('trains, evolves, renames, breeds, hatches, merges and sells, and no reload loses or repeats a step', async () => {
  const prepare = (page: Page) => startFrom(page, { change: breeder, has3dViewers: false });
  const { page, problems } = await openGame('/#creatures', { ...SMALL, reducedMotion: 'reduce', prepare });
  // Only the named fields are compared, but a list must have the same length. That is why empty
  // objects stand in for creatures: five of them say there are exactly five.
  const expectSave = async (fields: object) => expect(await storedSave(page)).toMatchObject(fields);
  // The last match in the document is taken, since the same label can stand on more than one
  // button and a click needs a single one.
  const tap = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();

  await page.click('[data-creature="c1"] .crx-open');
  await page.click('.cd2-train');
  await reloadInto(page, 'creature:c1');
  await expectSave({ coins: 830, trainBumps: 1, lifeStats: { trained: 1 } });

  // 190, 250 and 270 coins; the fourth would cost 330.
  await page.hover('.cd2-train');
  // The button is held, not clicked, and one hold has to buy three trainings in a row: 830 - 190 -
  // 250 - 270 = 120 coins. It's released only once the game says the fourth can't be paid.
  await page.mouse.down();
  await page.getByText('Not enough coins').waitFor();
  await page.mouse.up();
  await expectSave({ coins: 120, trainBumps: 4 });
  expect(await page.locator('[role="dialog"]').count()).toBe(0);

  await page.click('.cd2-evolve');
  // The reload must fall inside the show, so it waits for the show to appear but not for its end.
  await page.waitForSelector('.evofx');
  await reloadInto(page, 'creature:c1');
  await page.click('.cd2-pencil');
  // A curly apostrophe and a double space go in. The nameplate must show a straight one and a
  // single space.
  await page.fill('.cd2-nickname input', 'Lil\u2019  Roar');
  await page.press('.cd2-nickname input', 'Enter');
  expect(await page.textContent('.cd2-nameplate')).toContain("Lil' Roar");
  await expectSave({ dna: 45, evoBumps: 1, creatures: [{ lvl: 5, stage: 1 }, {}, {}, {}, {}] });

  await page.keyboard.press('Escape');
  await page.click('[data-tab="sanctuary"]');
  await page.click('[data-door="nursery"]');
  await page.click('.nx-start');
  // The two lions are the parents, and what they lay is a magmabull egg.
  for (const uid of ['c1', 'c5']) await page.click(`[data-bpick="${uid}"]`);
  await tap('Breed');
  await setClock(page, START + 9 * HOUR_MS);
  await page.click('.nx-collect');
  // Unchanged gems show that the waiting was done by the clock and nothing was paid to shorten it.
  await expectSave({ nursery: null, gems: 400, eggs: [{ sp: 'magmabull' }] });

  await setClock(page, START + 11.5 * HOUR_MS);
  await tap('HATCH');
  // After this single tap the page is reloaded, so the save must already have exchanged the egg
  // for a sixth creature.
  await page.click('#_hew');
  await reloadInto(page, 'forge');
  await expectSave({ eggs: [], creatures: [{}, {}, {}, {}, {}, { sp: 'magmabull', lvl: 1 }] });

  await page.click('.pz-row[data-sp="magmabull"]');
  await page.click('.pz-merge');
  await tap('MERGE');
  await page.waitForSelector('#pzCine');
  await reloadInto(page, 'forge');
  // Four calves became one: 6 - 4 + 1 = 3 creatures, with c2 as the survivor. The pending reveal
  // is stored too, which lets the cut-off show be taken up after the reload.
  await expectSave({ prismMerges: 1, creatures: [{}, { uid: 'c2', prism: 1, prismReveal: 1 }, {}] });
  await tap('CONTINUE');
  // Once the player has continued, the mark must go, or the reveal would still count as pending.
  expect((await storedSave(page)).creatures[1]).not.toHaveProperty('prismReveal');

  await page.click('[data-creature="c2"]');
  await page.click('.cd2-sell');
  // A pattern is used because the label goes on after these words.
  await tap(/^Sell for/);
  await reloadInto(page, 'creatures');
  // The coins stood at 120 and end at 920, while gems and dna stay as they were. Only the two
  // lions remain.
  await expectSave({ coins: 920, gems: 400, dna: 45, creatures: [{ uid: 'c1' }, { uid: 'c5' }] });
  expect(problems).toEqual([]);
});

it('cracks a 3D egg under the taps, and gives the flat one back when the viewer is lost', async () => {
  const change = (save: SaveRecord, now: number) => {
    addEgg(save, 'voltfox', now - 3 * HOUR_MS);
    // With the hatched one they are four, which the player is told at once.
    save.creatures.push(newCreature(save, 'voltfox', 1));
  };
  const prepare = (page: Page) => startFrom(page, { change });
  const { page, problems } = await openGame('/?r3dguard=0&funoff=creature3d#nursery', { ...SMALL, prepare });
  // The egg and the buttons never stand still, which a usual click waits for.
  const tapEgg = (clickCount: number) => page.click('#_hew', { clickCount, force: true });
  // This is asked on the page itself, not in the viewer's frame, so it tells which of the two eggs
  // is showing its cracks.
  const isFlatCracked = () => page.locator('#_hcr').isVisible();

  await page.getByRole('button', { name: 'HATCH', exact: true }).click();
  await page.waitForSelector('#_hew [data-egg-live]', { state: 'attached' });
  await tapEgg(9);
  // If no such frame exists, the polls below get undefined and fail on their expectation. Nine
  // taps bring the viewer's egg to 0.5.
  const viewer = page.frames().find((frame) => frame.url().includes('eggview'));
  await expect
    .poll(() => viewer?.evaluate('__egg.info().eggs'), PATIENT)
    .toMatchObject([{ frac: 0.5, hasBaby: true }]);
  expect(await isFlatCracked()).toBe(false);

  await viewer?.evaluate('__egg.lose()');
  await expect.poll(isFlatCracked, PATIENT).toBe(true);
  // The nine taps made before the loss still count: another nine are enough to bring up the button
  // for collecting.
  await tapEgg(9);
  // A key press doesn't wait for the button to stand still, as a click would.
  await page.getByRole('button', { name: 'COLLECT' }).press('Enter');
  await page.waitForSelector('.pz-notice');
  expect(problems).toEqual([]);
});

/** Taken in the page: a slow one gives up on 3D before anybody can ask. */
function noteFirstLook(): void {
  // The promise settles at the first change that finds the 3D attack view in the document, and
  // holds what had been shown and fetched up to then. Disconnecting first keeps it to one
  // measurement.
  const note = new Promise((resolve) => {
    new MutationObserver((_changes, observer) => {
      if (!document.querySelector('.cd2-atk3d')) return;
      observer.disconnect();
      const files = performance.getEntriesByType('resource').map(({ name }) => name);
      const paintings = files.filter((name) => /vfx\/(super|cores|shots)/.test(name)).length;
      resolve({ strips: document.querySelectorAll('.cd2-strip').length, paintings });
    }).observe(document, { childList: true, subtree: true, attributeFilter: ['class'] });
  });
  // It's left on the window so that the test can ask for it later. Evaluating it waits for the
  // promise.
  Object.assign(window, { firstLook: note });
}

it('shows a super in 2D only where the creature is a picture', async () => {
  const open = async (has3dViewers: boolean) => {
    const fetched: string[] = [];
    const prepare = async (page: Page) => {
      // The listener and the script must be in place before the page is opened, or early requests
      // and the first look would be missed.
      page.on('request', (request) => fetched.push(request.url()));
      await page.addInitScript(noteFirstLook);
      await startFrom(page, { change: breeder, has3dViewers });
    };
    return { ...(await openGame('/#creature:c1', { ...SMALL, prepare })), fetched };
  };
  const flat = await open(false);
  await flat.page.waitForSelector('.cd2-strip');
  await flat.page.click('[data-attack="super"] .cd2-watch');
  await flat.page.waitForSelector('.cd2-hero > canvas', PATIENT);
  await expect.poll(() => flat.fetched.join(), PATIENT).toContain('super-v2.webp');
  expect(flat.problems).toEqual([]);

  const living = await open(true);
  // Where the creature is alive, neither a flat strip nor one of its paintings may have been there
  // at the first look.
  expect(await living.page.evaluate('firstLook')).toEqual({ strips: 0, paintings: 0 });
});
