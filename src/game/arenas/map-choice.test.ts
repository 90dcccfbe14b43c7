/*
 * Drives `createMapChoice` with a made-up page, so that clock, chance, address and storage are
 * fixed by the test. `choiceOn` supplies defaults which a test can replace, and returns the choice
 * together with the list of stored heist ids. That list also answers `readLastHeist`, so
 * successive picks influence one another as they would on a real page.
 */
import { afterEach, expect, test } from 'vitest';
import { connectFlags } from '../core/flags';
import { DAY_MS } from '../core/time-units';
import { createMapChoice, type MapChoicePage } from './map-choice';
import { mapSwitches } from './rotation';

function choiceOn(page: Partial<MapChoicePage> = {}, address: Record<string, string> = {}) {
  const stored: string[] = [];
  const choice = createMapChoice({
    urlSwitch: (name) => address[name] ?? null,
    readLastHeist: () => stored.at(-1) ?? null,
    storeLastHeist: (id) => stored.push(id),
    now: () => 4.5 * DAY_MS,
    monotonicNow: () => 0,
    random: () => 0.6,
    winterDressingOn: () => false,
    mapFeatureRules: (id) => (id === 'hollow' ? { mapFeatures: true } : undefined),
    terrImg: () => ({ complete: false, naturalWidth: 0 }),
    ...page,
  });
  return { ...choice, stored };
}

// Flags and the forced map are module state that outlives a `choiceOn`, so a forced "santa" would
// otherwise reach the later tests.
afterEach(() => {
  connectFlags(undefined);
  mapSwitches._forceMap = undefined;
});

test('the map of the day gives way to the address, and the address to a forced map', () => {
  expect(choiceOn().mapParams('ffa')).toEqual({
    mapId: 'hollow',
    mapIdCap: 'mapPack',
    mapIdFallback: 'oasis',
    mapFeatures: true,
  });
  const picked = (map: string) => choiceOn({}, { map }).pickShowdownMap('ffa');
  expect(['coliseum', 'nowhere', 'constructor'].map(picked)).toEqual(['coliseum', 'hollow', 'hollow']);
  mapSwitches._forceMap = 'santa';
  expect(picked('coliseum')).toBe('santa');
});

test('without the pool there are only the legacy rotation and the temple', () => {
  // With the pool overridden to off, both picks return before they read the address, and the heist
  // pick also before it stores anything.
  connectFlags({
    readOverrides: () => ({ mapPool: false }),
    writeOverrides() {},
    switchedOff: () => null,
    warn() {},
  });
  const choice = choiceOn({}, { map: 'coliseum', heist: 'ring' });
  expect([choice.pickShowdownMap('ffa'), choice.pickHeistKind(), choice.stored]).toEqual([
    'oasis',
    'heist',
    [],
  ]);
});

test('a heist arena is not played twice running unless the address asks for it', () => {
  const drawn = choiceOn({}, { heist: 'constructor' });
  // The chance is fixed at 0.6. With nothing stored, floor(0.6 × 3) = 1 picks the garden from
  // three. Without the garden, floor(0.6 × 2) = 1 picks the ring, and without the ring, the garden
  // again.
  expect([1, 2, 3].map(drawn.pickHeistKind)).toEqual(['heist:garden', 'heist:ring', 'heist:garden']);
  const asked = choiceOn({}, { heist: 'temple' });
  expect([[1, 2].map(asked.pickHeistKind), asked.stored]).toEqual([
    ['heist', 'heist'],
    ['temple', 'temple'],
  ]);
});

test('the winter picture shows once it has loaded, and the season is asked once a second', () => {
  // Changed in place between the checks, as the page's functions read it anew at each call.
  const world = { winter: true, time: 0, image: { complete: false, naturalWidth: 0 } };
  const { bakedBgPath, winterMapsOn } = choiceOn({
    winterDressingOn: () => world.winter,
    monotonicNow: () => world.time,
    terrImg: () => world.image,
  });
  expect(bakedBgPath('mirror')).toBe('assets/terrain/maps/mirror_baked.webp');
  world.image = { complete: true, naturalWidth: 1440 };
  // "oasis-clash" borrows the picture of "oasis", "santa" and "passes" have no winter one, and
  // "toString" finds nothing because the pictures are kept in a Map.
  const names = ['oasis-clash', 'santa', 'passes', 'toString'].map((id) =>
    bakedBgPath(id)?.split('/').at(-1),
  );
  expect(names).toEqual(['oasis_winter.webp', 'santa_baked.webp', 'passes_baked.webp', undefined]);
  // The answer was taken at time 0, so at 999 it still holds although winter is over. At 1000 it
  // is asked for again.
  Object.assign(world, { winter: false, time: 999 });
  expect(winterMapsOn()).toBe(true);
  world.time = 1000;
  expect(winterMapsOn()).toBe(false);
});
