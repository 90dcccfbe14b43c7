// Every screen, sheet and dialog at the smallest landscape size and in portrait. `npm run tour` shows them.
import { afterAll, describe, expect, it } from 'vitest';
import { TRANSLATIONS } from '../src/game/core/language-tags';
import { openBundledSite } from '../tools/tour/site';
import { tapThrough } from '../tools/tour/taps';
import { type Pass, planTour, tourFiles, visit } from '../tools/tour/walk';

const SMALLEST: Pass = {
  sizes: [
    [640, 360],
    [360, 640],
  ],
};

/** One language with long words, and one without blanks between them, where the most words stand. */
const TRANSLATED_STOPS = [
  ...[
    'lobby-everything',
    'mode-picker-all',
    'profile-settings',
    'results-victory',
    'ranked-home',
    'creature',
  ],
  ...['roster', 'nursery', 'missions-daily', 'shop-auras', 'road-stops', 'sanctuary-settled', 'shop-pass'],
  ...['shop-creatures', 'lobby-party'],
];

const site = await openBundledSite();
const { stops, views } = await planTour(site, tourFiles());
const seenViews = new Set<string>();

afterAll(site.close);

describe.concurrent('the tour of screens', () => {
  it.for(stops)('$name', async (stop, { expect }) => {
    const { view, faults } = await visit(site, stop, SMALLEST);
    seenViews.add(view);
    expect(faults).toEqual([]);
  });
});

describe.concurrent.each(['de', 'ja'])('the tour in "%s"', (language) => {
  const chosen = stops.filter(({ name }) => TRANSLATED_STOPS.includes(name));
  it.for(chosen)('$name', async (stop, { expect }) => {
    expect((await visit(site, stop, { ...SMALLEST, languages: [language] })).faults).toEqual([]);
  });
});

/** Where a narrow phone has just room for one more card in a row, their names are cut first. */
describe.concurrent('cards on a phone 390 wide, in every language', () => {
  const withCards = stops.filter(({ name }) => ['roster', 'shop-creatures'].includes(name));
  it.for(withCards)('$name', async (stop, { expect }) => {
    const narrow: Pass = { sizes: [[390, 844]], languages: TRANSLATIONS };
    expect((await visit(site, stop, narrow)).faults).toEqual([]);
  });
});

const MIDDLE = { across: 0.5, down: 0.5 };
/** What comes next lies under a corner of the button only. */
const CORNER = { across: 0.8, down: 0.2 };

describe.concurrent('a second tap', () => {
  it.for([
    ['nursery-bred', '.nx-collect', CORNER],
    ['hatch-reveal', '.cx-close button', CORNER],
    ['evolution', '.cx-close button', MIDDLE],
    ['login-due', '.dx-claim', MIDDLE],
  ] as const)(
    'does nothing on "%s" that the first one had not shown',
    async ([name, selector, spot], { expect }) => {
      const found = stops.filter((stop) => stop.name === name);
      for (const stop of found)
        expect(await tapThrough(site, stop, [844, 390], { selector, spot })).toEqual([]);
      expect(found).toHaveLength(1);
    },
  );
});

it('has a stop on every screen, and no name twice', () => {
  expect(views.filter((view) => !seenViews.has(view))).toEqual([]);
  expect(new Set(stops.map(({ name }) => name)).size).toBe(stops.length);
});
