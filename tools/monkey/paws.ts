// Everything that the monkey can do, each with its share of the steps. A tap is by far the most frequent.
import type { Page } from 'playwright-core';
import { pickOne, type Random } from '../../src/game/core/chance';
import { MINUTE_MS } from '../../src/game/core/time-units';
import { setClock } from '../fixed-start';
import type { Sight, Target } from './in-page';

/**
 * The state that lasts from deed to deed. Names and families of controls are counted in the same
 * map.
 */
export interface Monkey {
  page: Page;
  chance: Random;
  /** How often each control was pressed, and each family of controls. What is new draws it most, which leads it through the whole game. */
  pressed: Map<string, number>;
  /** The page's date, which jumps. */
  now(): number;
  /**
   * Must change what `now` returns, since `jumpClock` reads the new time back from there.
   */
  jumpTo(time: number): void;
}

/**
 * Choosing and doing are separate: the words are ready before `act` runs, so a deed that fails can
 * still be named.
 */
export interface Deed {
  /** For the report of a fault. */
  says: string;
  act(): Promise<unknown>;
}

type Habit = (monkey: Monkey, sight: Sight) => Deed;

/**
 * The shares are relative and need not add up to 100. They sum to 123, so a tap comes up about 81
 * times in 100 and a reload once in 246.
 */
const HABITS: readonly [share: number, habit: Habit][] = [
  [100, tapSomething],
  [6, pressKey],
  [4, tapAnywhere],
  [4, drag],
  [3, swipeBack],
  [3, scroll],
  [1.5, jumpClock],
  [1, turnPhone],
  [0.5, reload],
];

/**
 * The wide size must stay first, because `turnPhone` tells the two apart by the width of the
 * first.
 */
export const SIZES = [
  { width: 844, height: 390 },
  { width: 360, height: 640 },
] as const;

/**
 * Repeats act as weights: Escape has three chances in eleven.
 */
const KEYS = [
  'Escape',
  'Escape',
  'Escape',
  'Tab',
  'Shift+Tab',
  'Enter',
  'Enter',
  'Space',
  'ArrowRight',
  'ArrowDown',
  'a',
];
const WORDS = ['Robin', '', '   ', '<b>{name}</b>', 'Ünïcödé 🦊🦊', 'W'.repeat(60), '-1', 'ABCD', "'; --"];
const JUMPS = {
  'a minute': MINUTE_MS,
  'half an hour': 30 * MINUTE_MS,
  'nine hours': 540 * MINUTE_MS,
  'a day': 1440 * MINUTE_MS,
  'a week': 10_080 * MINUTE_MS,
  'forty days': 57_600 * MINUTE_MS,
  'back two hours': -120 * MINUTE_MS,
} as const;

/**
 * Habit, target and details all draw from the same `chance`, so one draw more or less anywhere
 * changes everything that follows for a given seed.
 */
export function nextDeed(monkey: Monkey, sight: Sight): Deed {
  return draw(monkey.chance, HABITS)(monkey, sight);
}

export function tapSomething(monkey: Monkey, { targets }: Sight): Deed {
  const { page, chance, pressed } = monkey;
  if (targets.length === 0) return { says: 'waits', act: () => page.waitForTimeout(300) };
  const timesOf = (what: string) => pressed.get(what) ?? 0;
  // A control never pressed, of a new family, weighs 1. Pressed once in a family pressed three
  // times, it weighs 1 / (4 * 2) = 0.125, while an untouched sibling still weighs 0.5. The
  // control's own count thus matters far more than its family's.
  const weightOf = ({ name, family }: Target) =>
    1 / ((1 + timesOf(name)) ** 2 * (1 + timesOf(family)) ** 0.5);
  const target = draw(
    chance,
    targets.map((one) => [weightOf(one), one] as const),
  );
  // Counted on choosing, before the tap is carried out, so a tap that fails still makes its target
  // less likely next time.
  for (const what of [target.name, target.family]) pressed.set(what, timesOf(what) + 1);
  return { says: `taps ${target.name} (${target.x}, ${target.y})`, act: () => use(monkey, target) };
}

async function use({ page, chance }: Monkey, { kind, x, y }: Target): Promise<void> {
  // A real list would stay open over the page.
  if (kind === 'choice') {
    // The mouse only hovers here. The arrow key goes to whatever Tab has moved the focus to.
    await page.mouse.move(x, y);
    await page.keyboard.press('Tab');
    await page.keyboard.press('ArrowDown');
    return;
  }
  await page.touchscreen.tap(x, y);
  // The text goes to whatever has the focus after the tap.
  if (kind === 'field') await page.keyboard.insertText(pickOne(chance, WORDS));
}

function pressKey({ page, chance }: Monkey): Deed {
  const key = pickOne(chance, KEYS);
  return { says: `presses ${key}`, act: () => page.keyboard.press(key) };
}

function tapAnywhere({ page, chance }: Monkey): Deed {
  const { x, y } = somewhere(page, chance);
  return { says: `taps at ${x}, ${y}`, act: () => page.touchscreen.tap(x, y) };
}

function drag({ page, chance }: Monkey): Deed {
  const [from, to] = [somewhere(page, chance), somewhere(page, chance)];
  return {
    says: `drags from ${from.x}, ${from.y} to ${to.x}, ${to.y}`,
    async act() {
      await page.mouse.move(from.x, from.y);
      await page.mouse.down();
      await page.mouse.move(to.x, to.y, { steps: 3 });
      await page.mouse.up();
    },
  };
}

function swipeBack({ page }: Monkey): Deed {
  return { says: 'swipes back', act: () => swipe(page) };
}

/**
 * Playwright's touchscreen can only tap, so the swipe is sent as raw touch events. It starts 10
 * pixels from the left edge at half height; at a width of 844 it passes x = 178.8 and ends at
 * 600.8.
 */
async function swipe(page: Page): Promise<void> {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  const device = await page.context().newCDPSession(page);
  // Without a share the list of points is empty, as the end of a touch requires.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share?: number) =>
    device.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: share === undefined ? [] : [{ x: 10 + share * width, y: height / 2 }],
    });
  await touch('touchStart', 0);
  await touch('touchMove', 0.2);
  await touch('touchMove', 0.7);
  await touch('touchEnd');
  await device.detach();
}

function scroll({ page, chance }: Monkey): Deed {
  const { x, y } = somewhere(page, chance);
  // Ranges from -200 to 600, so about three scrolls in four go down.
  const down = Math.round(800 * chance() - 200);
  return {
    says: `scrolls by ${down} at ${x}, ${y}`,
    async act() {
      await page.mouse.move(x, y);
      await page.mouse.wheel(0, down);
    },
  };
}

function jumpClock(monkey: Monkey): Deed {
  const [words, ms] = pickOne(monkey.chance, Object.entries(JUMPS));
  return {
    says: `jumps ${words}`,
    async act() {
      // The jump is recorded first, as the next line sends the page what `now` then returns.
      monkey.jumpTo(monkey.now() + ms);
      await setClock(monkey.page, monkey.now());
    },
  };
}

function turnPhone({ page }: Monkey): Deed {
  const isWide = page.viewportSize()?.width === SIZES[0].width;
  return { says: 'turns the phone', act: () => page.setViewportSize(SIZES[isWide ? 1 : 0]) };
}

function reload({ page }: Monkey): Deed {
  return { says: 'reloads', act: () => page.reload({ waitUntil: 'domcontentloaded' }) };
}

/**
 * Rounding down keeps the point inside the screen. Without a viewport size it is 0, 0.
 */
function somewhere(page: Page, chance: Random): { x: number; y: number } {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  return { x: Math.floor(width * chance()), y: Math.floor(height * chance()) };
}

/**
 * Walks along the weights until the drawn amount is used up. With the habits' total of 123, a
 * chance of 0.9 gives 110.7; taking off 100, 6, 4 and 4 drops below zero at `drag`. The list must
 * not be empty.
 */
function draw<Value>(chance: Random, weighted: readonly (readonly [weight: number, value: Value])[]): Value {
  const total = weighted.reduce((sum, [weight]) => sum + weight, 0);
  let left = chance() * total;
  const drawn = weighted.find(([weight]) => {
    left -= weight;
    return left < 0;
  });
  // Rounding in the subtractions could leave a tiny rest after the last weight; the last value is
  // taken then.
  return (drawn ?? weighted[weighted.length - 1])[1];
}
