// The haunted hall: from the lobby to the last pumpkin by pointer, with a reload in the outro; and its drags by keys.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { STEPS } from '../src/game/meta/haunted/hints';
import { restart } from '../src/game/meta/haunted/runs';
import { CRYSTALS } from '../src/game/meta/haunted/secrets';
import { type Move, movesFor, playThrough, type Step } from '../src/game/meta/haunted/testing';
import { SYMBOLS } from '../src/game/meta/save/parts/haunted';
import { type FixedStart, setClock, startFrom, storedSave } from '../tools/fixed-start';
import { openGame } from './support/game';

/**
 * For each lock, the thing in the room that has to be clicked to open it.
 */
const PRISONERS = { chandelier: 'nightraven', melody: 'gravemoth', frame: 'shadowpanther' };

/**
 * The clock stands in October, when the house is open. The caller's change runs after the trophies
 * are set, so it can build on them or replace them.
 */
async function openHouse(change?: FixedStart['change']) {
  const prepare = (page: Page) =>
    startFrom(page, {
      time: '2026-10-20T12:00Z',
      has3dViewers: false,
      change: (save, now) => {
        save.trophies = 500;
        change?.(save, now);
      },
    });
  const { page } = await openGame('/', { width: 844, height: 390, reducedMotion: 'reduce', prepare });
  await enter(page);
  return page;
}

async function enter(page: Page): Promise<void> {
  await page.click('#homeHauntBtn');
  await page.click('#hauntedEntry .btn.primary');
  await page.waitForSelector('.hh-stage');
}

/**
 * The moves for a step are worked out once, from the run as saved when the step begins. Afterwards
 * the saved run must carry the step's flag, so a move that did nothing is noticed at its own step.
 */
async function play(page: Page, steps: readonly Step[], make: (move: Move) => Promise<void>): Promise<void> {
  // A run that is missing or null fails the test at once, as it does when the house has already
  // been left.
  const run = async () => (await storedSave(page)).haunted?.run ?? expect.fail('no run');
  for (const step of steps) {
    for (const move of movesFor(await run(), step)) await make(move);
    expect((await run()).flags).toHaveProperty(step);
  }
}

/**
 * The same id can belong to something in the room or to something carried, so both are matched.
 */
function thing(id: string): string {
  return `[data-thing=${id}], [data-item=${id}]`;
}

async function pointAt(page: Page, id: string): Promise<void> {
  // A thing that isn't visible has no box, and the test then fails with its id.
  const { x, y, width, height } = (await page.locator(thing(id)).boundingBox()) ?? expect.fail(id);
  await page.mouse.move(x + width / 2, y + height / 2);
}

async function byPointer(page: Page, move: Move): Promise<void> {
  if ('lock' in move) return openLock(page, move);
  // A move without a used item is a plain click. With one, it's a drag from the item's centre to
  // the target's.
  if (!move.used) return page.click(thing(move.on));
  await pointAt(page, move.used);
  await page.mouse.down();
  await pointAt(page, move.on);
  await page.mouse.up();
}

async function openLock(page: Page, { lock, answer }: Extract<Move, { lock: string }>): Promise<void> {
  await page.click(thing(PRISONERS[lock]));
  // The melody is played first, and the crystals take an answer only after it.
  if (lock === 'melody') await page.waitForSelector('text=Now you play it back');
  for (const [index, entry] of answer.entries()) {
    if (lock === 'melody') await page.click(`[aria-label="${CRYSTALS[Number(entry)]} crystal"]`);
    else if (lock === 'frame') await page.click(`.hh-keys >> text="${entry}"`);
    else {
      // The number of clicks is the symbol's place in the list: the third symbol has index 2 and
      // takes two clicks. The first takes none, since the face shows it already.
      const turns = SYMBOLS.map(String).indexOf(String(entry));
      if (turns > 0) await page.locator('.hh-face').nth(index).click({ clickCount: turns });
    }
  }
  // The melody has no button to confirm; its last crystal completes it.
  if (lock !== 'melody') await page.click('#hauntedLock .btn.primary');
}

async function reload(page: Page): Promise<void> {
  await page.reload();
  await page.waitForSelector('#mvSplash', { state: 'detached' });
}

it('is escaped by pointer and pays once, over a reload in the outro and the end of October', async () => {
  const page = await openHouse();
  const start = await storedSave(page);
  await page.click('.hh-skip');
  await play(page, STEPS, (move) => byPointer(page, move));
  await page.waitForSelector('.hh-story-card');
  // The reload comes after the escape but before the reward is shown, where a payment could be
  // lost or made twice.
  await reload(page);
  await enter(page);
  await page.click('.hh-skip');
  await page.waitForSelector('#hauntedEscape');
  const paid = await storedSave(page);
  // The difference to the starting balance must be one payment exactly, and the run must be
  // closed.
  expect([paid.coins - start.coins, paid.gems - start.gems, paid.haunted?.run]).toEqual([22_500, 180, null]);
  // This is polled because the marker may be written a moment after the payment.
  await expect.poll(async () => (await storedSave(page)).haunted?.marker).toBe(1);

  for (let stage = 0; stage < 4; stage++) await page.click('#hauntedEscape .btn.primary');
  await page.waitForSelector('text=Haunted Pumpkin 1 of 10');
  // In November the house is shut. What was left in the bank must then be paid out by itself, so
  // the coins grow by just what the bank says it gave.
  await setClock(page, Date.parse('2026-11-02T12:00Z'));
  await reload(page);
  await page.waitForSelector('text=The Haunted House has closed');
  const bank = (await storedSave(page)).haunted?.bank;
  expect([bank?.left, (await storedSave(page)).coins - paid.coins]).toEqual([0, bank?.got.coins]);
  expect(await page.locator('#homeHauntBtn').count()).toBe(0);
});

it('lets keys carry weights, find the paw prints and type their code', async () => {
  const page = await openHouse((save, now) => {
    // The run is played ahead in the save, so the keys start right after the mistviper is freed.
    const run = restart(save, 3, true, now);
    playThrough(run, 'free_mistviper');
  });
  await play(page, ['free_phantomfang', 'pawDone', 'free_shadowpanther'], async (move) => {
    if ('lock' in move) {
      await page.press(thing(PRISONERS[move.lock]), 'Enter');
      await page.waitForSelector('.hh-widget');
      for (const digit of [...move.answer, 'Enter']) await page.keyboard.press(String(digit));
      return;
    }
    const isInHand = await page.locator(`[data-item=${move.used}][aria-pressed=true]`).count();
    // An item that is already in hand isn't pressed again. Moves without an item skip this.
    if (move.used && !isInHand) await page.press(thing(move.used), 'Enter');
    await page.focus(thing(move.on));
    // The torch works through focus alone: the target has to be lit, and to have lost its tab
    // stop, before Enter is pressed.
    if (move.used === 'torch') await page.waitForSelector(`[data-thing=${move.on}].litnow:not([tabindex])`);
    // The key goes to whatever holds the focus now. Pressing it on the target would move the focus
    // there first.
    await page.keyboard.press('Enter');
  });
  await page.keyboard.press('Escape');
  await page.waitForSelector('#homeHauntBtn');
});
