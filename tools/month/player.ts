// Somebody who plays by taps: sees what a screen offers, takes it, and finds the way home.
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { playToEnd } from '../lobby-page';
import { look } from '../monkey/in-page';

export interface Player {
  page: Page;
  /** Where the pictures go. */
  folder: string;
  day: number;
  /** Else each match is drawn and played to its end. */
  hasQuickMatches: boolean;
}

/** What a dialog or a show asks for, first things first; Back leads out of the rest. */
const NEXT_STEPS = [
  '#arClose',
  '.dx-claim:enabled',
  '[data-collect-earnings]',
  '[data-cheer]',
  '.cx-close button',
  '.cov-stage',
  '#obdName .primary',
  '.btn.yes:enabled',
  // Neither PLAY nor "Play again", which shine through what is fading.
  '.btn.primary:enabled:not(#onlineBtn, #arAgain)',
];
/** The match page, or the veil before it. */
export const MATCH = '#mv3dFrame, #mv3dVeil';
const PATIENCE = { tries: 60, pauseMs: 250 };
/** A picture of something half faded in tells little. */
const ENTRANCE_MS = 700;
const GLIMPSE_MS = 1500;
/** A busy machine takes its time to answer. */
const PRESS_LIMIT_MS = 6000;
const GLANCE_MS = 50;

export async function snap({ page, folder, day }: Player, what: string): Promise<void> {
  mkdirSync(folder, { recursive: true });
  await page.waitForTimeout(ENTRANCE_MS);
  await page.screenshot({ path: join(folder, `${String(day).padStart(2, '0')}-${what}.png`) });
}

/** Whether it is there to be pressed, now or in a moment. */
export async function sees({ page }: Player, selector: string, withinMs = 0): Promise<boolean> {
  const giveUpAt = Date.now() + withinMs;
  // Playwright's own waiting counts frames, and those are rare where everything is drawn in software.
  while (!(await page.locator(selector).first().isVisible())) {
    if (Date.now() >= giveUpAt) return false;
    await page.waitForTimeout(GLANCE_MS);
  }
  return true;
}

/** What pulses for attention never stands still, so nothing waits for that. */
export async function tap({ page }: Player, selector: string, timeout?: number): Promise<void> {
  await page.locator(selector).first().click({ force: true, timeout });
}

export async function tapIfSeen(player: Player, selector: string, withinMs = GLIMPSE_MS): Promise<boolean> {
  if (!(await sees(player, selector, withinMs))) return false;
  // It may have gone again by now.
  return tap(player, selector, PRESS_LIMIT_MS).then(
    () => true,
    () => false,
  );
}

/** Takes what is offered on the way, as often as something new opens by itself. */
export async function goHome(player: Player): Promise<void> {
  const { page } = player;
  for (let tries = 0; tries < PATIENCE.tries; tries++) {
    const sight = await page.evaluate(look).catch(() => undefined);
    if (sight && !sight.isBusy) {
      if (sight.view === 'home' && !sight.layers) return;
      // Some offers lead only deeper in, so Back has its turn whatever is offered.
      const isOffered = sight.layers && tries % 3 > 0 && (await takeNextStep(player));
      if (!isOffered) await page.keyboard.press('Escape');
    }
    await page.waitForTimeout(PATIENCE.pauseMs);
  }
  await snap(player, 'lost');
  throw new Error('no way leads home');
}

async function takeNextStep({ page }: Player): Promise<boolean> {
  const point = await page.evaluate(pointOnFirst, NEXT_STEPS);
  if (point) await page.mouse.click(point.x, point.y);
  return Boolean(point);
}

/** Of the first that nothing lies over. */
function pointOnFirst(selectors: readonly string[]): { x: number; y: number } | undefined {
  for (const selector of selectors) {
    for (const control of document.querySelectorAll(selector)) {
      const { x, y, width, height } = control.getBoundingClientRect();
      const middle = { x: x + width / 2, y: y + height / 2 };
      if (width && control.contains(document.elementFromPoint(middle.x, middle.y))) return middle;
    }
  }
  return undefined;
}

/** The creature fights by itself. */
export async function fight({ page, hasQuickMatches }: Player): Promise<void> {
  if (!hasQuickMatches) await playToEnd(page);
  // Such a match may be over before anybody looks.
  else await page.waitForSelector(MATCH, { state: 'detached' });
}
