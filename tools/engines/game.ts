// The built game in such a browser: its start, taps and waits.
import { keys } from '../../src/game/core/keys';
import { FIXTURES } from '../../src/game/meta/testing/fixtures';
import { WITHOUT_VIEWERS } from '../fixed-start';
import type { EnginePage } from './program';

const PATIENCE_MS = 60_000;
const LOOK_EVERY_MS = 200;
const SETTLED_MS = 2500;
/** Before that, the menus take a tap for the second half of the one before. */
const SEEN_AFTER_MS = 850;

/** A player of one week. `query` is what the address says beside that. */
export async function startGame(page: EnginePage, origin: string, query = ''): Promise<void> {
  await page.open(`${origin}/icon-192.png`);
  const stored = { [keys.save]: FIXTURES.week(Date.now()), [keys.funFlags]: WITHOUT_VIEWERS };
  for (const [key, value] of Object.entries(stored)) await store(page, key, JSON.stringify(value));
  await page.open(`${origin}/?sound=0${query}`);
  await until(page, `document.querySelector('#lobby') && !document.querySelector('#mvSplash')`);
  await settle(page);
}

/** One that loads late does so only when it comes into view. */
const PICTURES_ARE_THERE = `[...document.images].every((image) => {
  const { top, bottom, left, right } = image.getBoundingClientRect();
  const isInView = image.checkVisibility() && bottom > 0 && right > 0 && top < innerHeight && left < innerWidth;
  return image.complete || (image.loading === 'lazy' && !isInView);
})`;

/** Until a picture shows the screen as a player sees it. */
export async function settle(page: EnginePage): Promise<void> {
  await until(page, `!document.body.ariaBusy && !document.querySelector('.screen-waiting')`);
  await until(page, PICTURES_ARE_THERE);
  await new Promise((resolve) => setTimeout(resolve, SETTLED_MS));
}

export async function store(page: EnginePage, key: string, text: string): Promise<void> {
  await page.ask(`void (localStorage[${JSON.stringify(key)}] = ${JSON.stringify(text)})`);
}

/** A real tap, which also lets the page sound. */
export async function tap(page: EnginePage, selector: string): Promise<void> {
  const element = `document.querySelector(${JSON.stringify(selector)})`;
  await until(page, element);
  await page.ask(`void ${element}.scrollIntoView({ block: 'nearest' })`);
  await new Promise((resolve) => setTimeout(resolve, SEEN_AFTER_MS));
  const middle = `(({ x, y, width, height }) => [x + width / 2, y + height / 2].map(Math.round).join())`;
  const look = () => page.ask(`${middle}(${element}.getBoundingClientRect())`);
  // A screen that has just come may still move.
  for (let before: unknown, now = await look(); ; before = now, now = await look()) {
    if (now === before) {
      const [x, y] = String(now).split(',').map(Number);
      return page.tap(x, y);
    }
    await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY_MS));
  }
}

export async function until(page: EnginePage, condition: string, patienceMs = PATIENCE_MS): Promise<void> {
  const end = Date.now() + patienceMs;
  while (!(await page.ask(`Boolean(${condition})`))) {
    if (Date.now() > end) throw new Error(`Never came true: ${condition}`);
    await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY_MS));
  }
}
