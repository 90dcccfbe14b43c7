// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { newGame, S } from '../../base/save';
import { addCreature } from '../../game/meta/collection/eggs';
import { grantCosmetics } from '../../game/meta/seasons/cosmetics';
import { myCos, withSantaCostume } from './cosmetics';

// The trusted clock never goes back, so it must not see today.
vi.hoisted(() => vi.setSystemTime('2026-06-01'));
// The tests write to the shared save, so each starts from a new game.
beforeEach(newGame);

it('is nothing without an aura or a season', () => {
  expect(myCos({ sp: 'voltfox' })).toBeNull();
});

it("is one fighter's hat, or the hats of a series by species", () => {
  // Later than the June date set at the top, so the clock moves forward, and now within the winter
  // season.
  vi.setSystemTime('2026-12-05');
  grantCosmetics(S, { hat: 'beanie', trail: 'snowsparkle' });
  addCreature(S, 'voltfox').hat = 'beanie';
  S.skins.global = 'ember';
  expect(myCos({ sp: 'voltfox' })).toEqual({ h: 'beanie', a: 'ember', t: 'snowsparkle' });
  // The krakling has no hat, so it is left out of the map instead of standing there empty.
  expect(myCos(null, [{ sp: 'voltfox' }, { sp: 'krakling' }])).toEqual({
    hs: { voltfox: 'beanie' },
    a: 'ember',
    t: 'snowsparkle',
  });
});

it('leaves the red hat to Santa alone', () => {
  const worn = { 0: { h: 'santa', a: 'ember' }, 1: { a: 'hearth' }, 2: { h: 'elf' } };
  expect(withSantaCostume(worn, 1)).toEqual({
    0: { h: 'beanie', a: 'ember' },
    1: { h: 'santa', a: 'hearth' },
    2: { h: 'elf' },
  });
  // Seat 3 wore nothing and had no entry, yet Santa's hat creates one.
  expect(withSantaCostume(worn, 3)[3]).toEqual({ h: 'santa' });
  // `toBe` checks that without Santa the very same object comes back, not a copy.
  expect(withSantaCostume(worn)).toBe(worn);
});
