/*
 * Pins which region's ground regionUnder names for a map key, and which keys get none.
 */
import { expect, it } from 'vitest';
import { regionUnder } from './themes';

// `duel_constructor` is listed because plain objects inherit a `constructor`, which must not be
// taken for a theme.
it.each([
  ['region_thunder', 'thunder'],
  ['duel:emberfield', 'emberwild'],
  ['duel_tutorial', 'verdant'],
  ['duel_constructor', undefined],
  ['rubble', undefined],
])('under %s lies the ground of %s', (mapKey, region) => {
  expect(regionUnder(mapKey)).toBe(region);
});
