// Every screen, sheet and dialog at the smallest landscape size and in portrait. `npm run tour` shows them.
import { afterAll, describe, expect, it } from 'vitest';
import { openBundledSite } from '../tools/tour/site';
import { type Pass, planTour, tourFiles, visit } from '../tools/tour/walk';

const SMALLEST: Pass = {
  sizes: [
    [640, 360],
    [360, 640],
  ],
};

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

it('has a stop on every screen, and no name twice', () => {
  expect(views.filter((view) => !seenViews.has(view))).toEqual([]);
  expect(new Set(stops.map(({ name }) => name)).size).toBe(stops.length);
});
