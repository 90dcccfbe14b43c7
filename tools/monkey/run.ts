// One monkey's life: a save, a seed and so many steps. It ends at the first fault.
import type { Browser, Page } from 'playwright-core';
import { keys } from '../../src/game/core/keys';
import { randomStream } from '../../src/game/core/rng';
import { FIXTURE_TIME, type FixtureName } from '../../src/game/meta/testing/fixtures';
import { openPage } from '../chromium';
import { startFrom } from '../fixed-start';
import { openScales, type Weight } from './growth';
import { look, type Sight, seedChance } from './in-page';
import { type Deed, type Monkey, nextDeed, SIZES, tapSomething } from './paws';
import { saveFaults } from './save-check';
import { serveQuickMatches, stayInside } from './site';

export interface Life {
  seed: number;
  steps: number;
  save: FixtureName;
}

export interface Obituary {
  /** Empty when all went well. */
  faults: string[];
  /** The step at which it ended. */
  step: number;
  /** The last deeds before the end. */
  trail: string[];
  seen: Set<string>;
  weights: Weight[];
}

interface Site {
  browser: Browser;
  origin: string;
  quickMatch: string;
}

const ADDRESS = '/?r3dguard=0&funoff=creature3d,egg3d,emblem3d,sanc3d,explore3d';
const PAUSES_MS = [0, 40, 40, 150, 150, 600];
const STEPS_PER_VISIT_HOME = 80;
const TRAIL_LENGTH = 25;
const WAY_HOME = { escapes: 10, tries: 60, pauseMs: 200 };
const LOAD_LIMIT_MS = 60_000;

export async function live(
  site: Site,
  life: Life,
  hear: (line: string) => void = () => {},
): Promise<Obituary> {
  const { page, problems } = await openPage(site.browser, {
    ...SIZES[life.seed % SIZES.length],
    baseURL: site.origin,
    hasTouch: true,
    timezoneId: 'UTC',
  });
  page.setDefaultTimeout(LOAD_LIMIT_MS);
  await page.addInitScript(seedChance, life.seed);
  await serveQuickMatches(page, site.quickMatch);
  await stayInside(page, site.origin);
  await startFrom(page, { save: life.save, has3dViewers: false });
  await page.goto(ADDRESS);
  const weigh = await openScales(page);
  const monkey = newMonkey(page, life.seed);
  const end: Obituary = { faults: problems, step: 0, trail: [], seen: new Set(), weights: [] };

  async function does({ says, act }: Deed, { view, layers }: Sight): Promise<void> {
    const line = `${end.step} [${view}${layers && ` ${layers}`}] ${says}`;
    hear(line);
    end.trail.push(line);
    if (end.trail.length > TRAIL_LENGTH) end.trail.shift();
    await act();
  }

  try {
    for (; end.step < life.steps && problems.length === 0; end.step++) {
      if (end.step % STEPS_PER_VISIT_HOME === STEPS_PER_VISIT_HOME - 1) {
        await goHome(monkey, does);
        end.weights.push(await weigh());
        problems.push(...(await storedFaults(page)));
        continue;
      }
      const sight = await seeSomething(page);
      end.seen.add(`${sight.view} ${sight.layers}`.trim());
      await does(nextDeed(monkey, sight), sight);
      await page.waitForTimeout(PAUSES_MS[Math.floor(monkey.chance() * PAUSES_MS.length)]);
    }
  } catch (error) {
    problems.push(String(error instanceof Error ? error.message : error));
  }
  if (problems.length > 0)
    await page.screenshot({ path: `/tmp/bK/fault-${life.save}-${life.seed}.png` }).catch(() => {});
  await page.close();
  return end;
}

function newMonkey(page: Page, seed: number): Monkey {
  let ahead = Date.parse(FIXTURE_TIME) - Date.now();
  return {
    page,
    chance: randomStream(seed),
    pressed: new Map(),
    now: () => Date.now() + ahead,
    jumpTo(time) {
      ahead = time - Date.now();
    },
  };
}

/** Waits out what loads, and a page that is on its way to another. */
async function seeSomething(page: Page): Promise<Sight> {
  const giveUpAt = Date.now() + LOAD_LIMIT_MS;
  while (Date.now() < giveUpAt) {
    const sight = await page.evaluate(look).catch(() => undefined);
    if (sight && !sight.isBusy && sight.targets.length > 0) return sight;
    if (sight && !sight.isBusy) await page.keyboard.press('Escape');
    await page.waitForTimeout(WAY_HOME.pauseMs);
  }
  throw new Error('dead end: nothing can be pressed, and Back leads nowhere');
}

/** By Back alone where that is enough, else as a player would look for a way. */
async function goHome(monkey: Monkey, does: (deed: Deed, sight: Sight) => Promise<void>): Promise<void> {
  for (let tries = 0; tries < WAY_HOME.tries; tries++) {
    const sight = await seeSomething(monkey.page);
    if (sight.view === 'home' && !sight.layers) return;
    const back = { says: 'goes back', act: () => monkey.page.keyboard.press('Escape') };
    const isStuck = tries >= WAY_HOME.escapes && tries % 2 === 0;
    await does(isStuck ? tapSomething(monkey, sight) : back, sight);
    await monkey.page.waitForTimeout(WAY_HOME.pauseMs);
  }
  throw new Error('dead end: no way leads home');
}

async function storedFaults(page: Page): Promise<string[]> {
  const text = await page.evaluate((key) => localStorage.getItem(key), keys.save);
  return text === null ? ['the save has gone'] : saveFaults(text);
}
