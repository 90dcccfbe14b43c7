/*
 * Pins the map rotation to written-out answers, so that a change to the seeds, the shuffle or the
 * pools shows up as a different sequence. The last test adds maps to the shared registry and
 * leaves a switch on, and the daily choice is seeded with the ids of its pool, so the fixed
 * sequences have to be checked before it.
 */
import { expect, test } from 'vitest';
import { dailyMapId, legacyFallback, mapIdForDay, poolFor, SDMAPS } from './index';

const days = (count: number, pick: (day: number) => string) =>
  Array.from({ length: count }, (_, day) => pick(day));

test('every device meets the same maps on the same days', () => {
  expect(days(8, (day) => dailyMapId(day)).join(' ')).toBe(
    'rubble bramble passes coliseum hollow mirror canyons passes',
  );
  expect(days(2, (day) => dailyMapId(day, 'team'))).toEqual(['coliseum', 'bramble']);
  expect(days(10, mapIdForDay).join(' ')).toBe(
    'bramble canyons mirror rubble oasis bramble oasis rubble mirror canyons',
  );
  // Day -1 lies before the first cycle and reads the sorted ids from their end, while 1e12 is a
  // multiple of the 100,000 days and so equals day 0.
  expect([-1, 1e12].map((day) => dailyMapId(day, 'ffa'))).toEqual(['rubble', 'rubble']);
  expect(['coliseum', 'hollow', 'passes', 'canyons'].map(legacyFallback)).toEqual([
    'mirror',
    'oasis',
    'rubble',
    'canyons',
  ]);
});

test.each([(day: number) => dailyMapId(day), mapIdForDay])('no map is played two days running', (pick) => {
  // Day 0 is compared with `undefined` and can't match.
  expect(days(3000, pick).filter((id, day, all) => id === all[day - 1])).toEqual([]);
});

test('a pool holds the weighted legacy maps and the enabled maps of its tag', () => {
  const empty = { name: 'Trial', border: 'stone' as const, walls: [], water: [], bushes: [], spawns: [] };
  SDMAPS.register({ ...empty, id: 'teams-only', tags: ['team'], enabled: true });
  SDMAPS.register({ ...empty, id: 'unpainted' });
  const ids = (tag: string) =>
    poolFor(tag)
      .map((entry) => entry.id)
      .join(' ');
  expect(ids('ffa')).toBe('canyons mirror bramble rubble coliseum hollow passes');
  expect(ids('team')).toMatch(/passes teams-only$/);
  SDMAPS._allowUnpainted = true;
  expect(ids('ffa')).toMatch(/passes unpainted$/);
});
