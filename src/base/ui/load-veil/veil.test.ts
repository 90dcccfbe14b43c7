// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MVLoadVeil } from '.';

beforeEach(() => vi.useFakeTimers());
// Real timers and the real parent window come back here, so the parent stubbed in the last test
// can't reach another one.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// In winter, coliseum keeps its plain picture because it isn't among the winter maps. Oasis is
// among them but has no winter picture, so it gets none instead of its plain one.
it.each([
  ['heist-ring', false, 'heist_ring'],
  ['heist', false, 'heist_temple'],
  ['duel:tutorial', false, 'tutorial_trainyard'],
  ['canyons', true, 'canyons_winter'],
  ['coliseum', true, 'coliseum'],
  ['oasis', true, undefined],
  ['oasis-clash', false, undefined],
])('the map %s (winter %s) shows %s', (mapId, winter, picture) => {
  expect(MVLoadVeil.art(mapId, '/assets/', winter)).toEqual(
    picture ? [`/assets/loading/maps/${picture}.webp`] : [],
  );
});

it('shows four of six foes before the others, takes words as text, and falls through missing pictures', () => {
  const foes = Array.from({ length: 6 }, () => ({ urls: ['foe.webp'] }));
  // The accent fails the check for a hex colour, so the default is expected below. The empty first
  // address of the hero is dropped before loading starts.
  const { el } = MVLoadVeil.create({
    show: true,
    map: '<img src=x>',
    accent: 'red;',
    foes,
    hero: { urls: ['', 'a.webp', 'b.webp'] },
  });
  const count = (selector: string) => el.querySelectorAll(selector).length;
  expect([count('.mvLV-foe'), count('.mvLV-shape'), el.querySelector('.mvLV-more')?.textContent]).toEqual([
    4,
    2,
    '+2',
  ]);
  expect([el.querySelector('.mvLV-map')?.textContent, el.style.getPropertyValue('--accent')]).toEqual([
    '<img src=x>',
    '#ffb347',
  ]);
  // Each error event makes the loader move on to the next address. After b.webp fails the list is
  // empty and the image is removed, so the third look finds no element.
  const tried = [1, 2, 3].map(() => {
    const hero = el.querySelector('.mvLV-hero');
    const source = hero?.getAttribute('src');
    hero?.dispatchEvent(new Event('error'));
    return source;
  });
  expect(tried).toEqual(['/a.webp', '/b.webp', undefined]);
});

it('has a bar that never moves back and never creeps past 92 %', () => {
  const veil = MVLoadVeil.create({ show: true });
  const percent = () => veil.el.querySelector('.mvLV-bar')?.getAttribute('aria-valuenow');
  veil.set(0.7);
  veil.set(0.5);
  expect(percent()).toBe('70');
  veil.creep(true);
  // Each tick of 140 ms covers 6 % of what is left up to 0.92: from 0.7 the first one adds 0.0132.
  // A minute holds 428 ticks, enough for the rounded value to reach 92.
  vi.advanceTimersByTime(60_000);
  expect(percent()).toBe('92');
});

it('stays up when it is shown again during its fade', () => {
  const veil = MVLoadVeil.create({ show: true });
  veil.hide();
  veil.show();
  // This goes well past the 300 ms fade. Had show() not cleared the timer set by hide(), the veil
  // would have lost its "on" class by now.
  vi.advanceTimersByTime(1000);
  expect(veil.el.className).toBe('mvLV on');
  veil.hide();
  vi.advanceTimersByTime(300);
  expect(veil.el.className).toBe('mvLV');
});

it('goes on with the words and the bar of the veil that it comes to lie on', () => {
  const below = MVLoadVeil.create({
    show: true,
    mode: 'Wild Duel',
    map: 'Tide Reef',
    tip: 'Hide in a bush.',
  });
  below.set(0.3);
  // Read before the second veil is shown, since show() makes that one the latest and words() would
  // then answer for it.
  const words = MVLoadVeil.words();
  vi.stubGlobal('parent', { location, MVLoadVeil: { words: () => words } });
  const above = MVLoadVeil.create({ show: true, mode: '1v1 Duel', map: 'Reef' });
  const read = () => [above.words.mode, above.words.map, above.words.tip, above.words.progress];
  expect(read()).toEqual(['Wild Duel', 'Tide Reef', 'Hide in a bush.', 0.3]);
  above.set(0.5);
  // The bar took over at 0.3, so half of the work fills half of the remaining 0.7: 0.3 + 0.7 × 0.5
  // = 0.65.
  expect(above.words.progress).toBeCloseTo(0.65);
});
