// One monkey's life: a save, a seed and so many steps. It ends at the first fault.
import type { Page } from 'playwright-core';
import { pickOne, type Random } from '../../src/game/core/chance';
import { keys } from '../../src/game/core/keys';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import { FIXTURE_TIME, type FixtureName } from '../../src/game/meta/testing/fixtures';
import { openPage, type WatchedPage } from '../chromium';
import { startFrom } from '../fixed-start';
import { growthFaults, openScales, type Weight } from './growth';
import { look, type Sight, seedChance } from './in-page';
import { type Deed, type Monkey, nextDeed, SIZES, tapSomething } from './paws';
import { saveFaults } from './save-check';
import { type Jungle, serveQuickMatches } from './site';

export interface Life {
  seed: number;
  steps: number;
  save: FixtureName;
  /** A slow machine takes fewer steps in this time. */
  limitMs?: number;
  /** How often it walks the same way at the end, which shows what grows with every time. */
  rounds?: number;
}

export interface Obituary {
  /** Empty when all went well. */
  faults: string[];
  /** The step at which it ended. */
  step: number;
  /** The last deeds before the end. */
  trail: string[];
  /** Every screen, with what lay over it. */
  seen: string[];
  /** At each visit home. Other rooms were seen and the page was loaded again in between, so they go up and down. */
  weights: Weight[];
  /** After each of the rounds at the end. */
  roundWeights: Weight[];
  /** What the page showed at its end, if there was a fault. */
  picture?: Buffer;
}

/** The 3D viewers are left out: there are thousands of steps to go. */
const ADDRESS = '/?sound=0&r3dguard=0&funoff=creature3d,egg3d,emblem3d,sanc3d,explore3d';
const PAUSES_MS = [0, 40, 40, 150, 150, 600];
const MOVING_SEEDS = 4;
const STEPS_PER_VISIT_HOME = 50;
const TRAIL_LENGTH = 30;
const WAY_HOME = { escapes: 10, tries: 60, pauseMs: 200 };
const LOAD_LIMIT_MS = 60_000;
const MOST_DOORS = 30;
const DOOR_PAUSE_MS = 400;

export async function live(jungle: Jungle, life: Life): Promise<Obituary> {
  const { page, problems } = await openGame(jungle, life);
  const weigh = await openScales(page);
  const monkey = newMonkey(page, chanceOf(life));
  const seen = new Set<string>();
  const trail: string[] = [];
  const weights: Weight[] = [];
  const roundWeights: Weight[] = [];
  const endsAt = Date.now() + (life.limitMs ?? Number.POSITIVE_INFINITY);
  let step = 0;

  async function does({ says, act }: Deed, { view, layers }: Sight): Promise<void> {
    trail.push(`${step} [${view}${layers && ` ${layers}`}] ${says}`);
    await act();
  }

  try {
    for (; step < life.steps && Date.now() < endsAt && problems.length === 0; step++) {
      if (step % STEPS_PER_VISIT_HOME === STEPS_PER_VISIT_HOME - 1) {
        await goHome(monkey, does);
        weights.push(await weigh());
        problems.push(...(await storedFaults(page)));
        continue;
      }
      const sight = await seeSomething(page);
      seen.add(`${sight.view} ${sight.layers}`.trim());
      await does(nextDeed(monkey, sight), sight);
      await page.waitForTimeout(pickOne(monkey.chance, PAUSES_MS));
    }
    // A short life never came home, and its page may be on its way to another.
    await seeSomething(page);
    if (problems.length === 0) problems.push(...(await storedFaults(page)));
    for (let round = 0; round < (life.rounds ?? 0) && problems.length === 0; round++) {
      await openEveryDoor(monkey, does);
      roundWeights.push(await weigh());
    }
    problems.push(...growthFaults(roundWeights));
  } catch (error) {
    problems.push(error instanceof Error ? error.message : String(error));
  }
  const faults = [...problems];
  const picture = faults.length ? await page.screenshot().catch(() => undefined) : undefined;
  await page.close();
  return {
    faults,
    step,
    trail: trail.slice(-TRAIL_LENGTH),
    seen: [...seen].sort(),
    weights,
    roundWeights,
    picture,
  };
}

async function openGame({ browser, origin, quickMatch }: Jungle, life: Life): Promise<WatchedPage> {
  const watched = await openPage(browser, {
    ...SIZES[life.seed % SIZES.length],
    // Movement and fine pictures cost most of the time where everything is drawn in software.
    deviceScaleFactor: 0.5,
    reducedMotion: life.seed % MOVING_SEEDS === 0 ? 'no-preference' : 'reduce',
    hasTouch: true,
    timezoneId: 'UTC',
  });
  const { page } = watched;
  page.setDefaultTimeout(LOAD_LIMIT_MS);
  page.on('popup', (popup) => popup.close().catch(() => {}));
  await page.addInitScript(seedChance, life.seed);
  await serveQuickMatches(page, quickMatch);
  await startFrom(page, { save: life.save, has3dViewers: false });
  await page.goto(origin + ADDRESS, { waitUntil: 'domcontentloaded' });
  return watched;
}

function chanceOf({ seed, save }: Life): Random {
  return randomStream(hashSeed(`${save} ${seed}`));
}

function newMonkey(page: Page, chance: Random): Monkey {
  let aheadMs = Date.parse(FIXTURE_TIME) - Date.now();
  return {
    page,
    chance,
    pressed: new Map(),
    now: () => Date.now() + aheadMs,
    jumpTo(time) {
      aheadMs = time - Date.now();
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

/** Each button of the lobby once, and home again. */
async function openEveryDoor(
  monkey: Monkey,
  does: (deed: Deed, sight: Sight) => Promise<void>,
): Promise<void> {
  const { page } = monkey;
  const opened = new Set<string>();
  while (opened.size < MOST_DOORS) {
    await goHome(monkey, does);
    const sight = await seeSomething(page);
    const door = sight.targets.find(({ kind, name }) => kind === 'button' && !opened.has(name));
    if (!door) return;
    opened.add(door.name);
    const { name, x, y } = door;
    await does({ says: `opens ${name}`, act: () => page.touchscreen.tap(x, y) }, sight);
    await page.waitForTimeout(DOOR_PAUSE_MS);
  }
}

/** By Back alone where that is enough, else as a player would look for a way. */
async function goHome(monkey: Monkey, does: (deed: Deed, sight: Sight) => Promise<void>): Promise<void> {
  const back = { says: 'goes back', act: () => monkey.page.keyboard.press('Escape') };
  for (let tries = 0; tries < WAY_HOME.tries; tries++) {
    const sight = await seeSomething(monkey.page);
    if (sight.view === 'home' && !sight.layers) return;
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
