// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { t, tables, useLanguage } from '../../../game/core/texts';
import { isWhole, loadRest, loadTranslation } from './by-code';
import { codeArrived, codeRoll, pageArrived, withTexts } from './code-roll';

/**
 * What is left out means an immediate 200 with an empty table.
 */
interface Answer {
  seconds?: number;
  status?: number;
  texts?: object;
}

const SHOP_CODE = '/code/shop.js';
const SHOP_TEXTS = { 'nav.tab.shop': 'Laden' };

/** What the server says to each request for a file of texts, in turn. */
let answers: Record<string, Answer[]>;
let title: string;

beforeEach(async () => {
  // Comes first, so that the delays of the stub and the pauses of the loader both run on the faked
  // clock.
  vi.useFakeTimers();
  vi.stubGlobal('fetch', async (address: string) => {
    // Each request uses up one answer. An unknown address or an empty list gives 404.
    const { seconds = 0, status = 200, texts = {} } = answers[address]?.shift() ?? { status: 404 };
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000));
    return new Response(JSON.stringify(texts), { status });
  });
  answers = { '/code/app.de.json': [{}] };
  // Module state outlives a test. Old texts would hide the English ones, and a file still in
  // `later` would make `codeArrived` return without asking.
  tables.de = {};
  codeRoll.later.clear();
  pageArrived('/code/app.js');
  useLanguage('de');
  // Not awaited here: its timers move only when the next line runs them, so an `await` would hang.
  const isLoaded = loadTranslation('de', draw);
  await vi.runAllTimersAsync();
  await isLoaded;
  title = '';
});

afterEach(() => {
  useLanguage('en');
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function draw(): void {
  title = t('nav.tab.shop');
}

/** The shop's title on the open screen after each of these moments, in seconds. */
async function openShop(texts: Answer[], ...moments: number[]): Promise<string[]> {
  answers['/code/shop.de.json'] = texts;
  // Asks for the texts at once, so the answers must be set before it and `withTexts` called after
  // it.
  codeArrived(SHOP_CODE);
  void withTexts(Promise.resolve()).then(draw);
  const titles: string[] = [];
  let now = 0;
  for (const moment of moments) {
    // Moments count from the opening and must ascend: 2.9 and 3 advance the clock by 2.9 s, then
    // 0.1 s.
    await vi.advanceTimersByTimeAsync((moment - now) * 1000);
    now = moment;
    titles.push(title);
  }
  return titles;
}

it('holds a screen back until its texts are there', async () => {
  expect(await openShop([{ seconds: 3, texts: SHOP_TEXTS }], 2.9, 3)).toEqual(['', 'Laden']);
});

it('shows a screen in English while its texts are late, and draws it again when they come', async () => {
  // The wait ends at 4 s with the English title. The texts come at 6 s, which counts as late and
  // draws again.
  expect(await openShop([{ seconds: 6, texts: SHOP_TEXTS }], 3.9, 5, 6)).toEqual(['', 'Shop', 'Laden']);
});

it('asks again for texts that failed', async () => {
  const failures = [{ status: 502 }, { status: 404 }];
  // The 502 settles at once, so English shows. The second request at 2 s fails too, and the third
  // follows 10 s later, at 12 s.
  expect(await openShop([...failures, { texts: SHOP_TEXTS }], 1, 11, 13)).toEqual(['Shop', 'Shop', 'Laden']);
});

// Keep this test last: `arrived` is not cleared between tests, so German stays whole from here on
// and no later screen would ask for its texts.
it('asks for nothing more once the rest of the language is there', async () => {
  answers['/code/app.de.rest.json'] = [{ texts: SHOP_TEXTS }];
  const isLoaded = loadRest('de');
  await vi.runAllTimersAsync();
  await isLoaded;
  expect(isWhole('de')).toBe(true);
  expect(await openShop([{ seconds: 3, texts: { 'nav.tab.shop': 'unused' } }], 0.1, 9)).toEqual([
    'Laden',
    'Laden',
  ]);
});
