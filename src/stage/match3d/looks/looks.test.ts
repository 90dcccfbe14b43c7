// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { LookId } from '../../../game/arenas/ids';
import { keysOf } from '../../../game/core/records';
import type { MatchModeId } from '../../../game/wire/match-modes';
import {
  ARENA_LOOKS,
  arenaLook,
  arenaTextureUrls,
  fitGroundTo,
  formationStyleOf,
  groundImageUrl,
  isWinterMap,
  lookIdOf,
  sceneryLook,
  setWinterForced,
  TEX_ALBEDO,
  usesPaintedGround,
  WALL_MATERIALS,
  winterOn,
} from './index';

/**
 * replaceState swaps the query without loading a page, so a switch that is read on each call sees
 * the new value at once. One read while its module loads, such as `gradesOff`, does not follow it.
 */
const visit = (query: string) => history.replaceState(null, '', `/?${query}`);

// Address, forced winter and stubbed globals outlive a test, so they are put back here. The flag
// behind `fitGroundTo` is not among them; the one test that sets it has to end on a mode that
// clears it.
afterEach(() => {
  visit('');
  setWinterForced(false);
  vi.unstubAllGlobals();
});

it('gives every painted map a wall material with a known albedo', () => {
  const lacking = keysOf(ARENA_LOOKS).filter(
    (id) => usesPaintedGround(id) && !TEX_ALBEDO[WALL_MATERIALS[id]?.tex ?? ''],
  );
  expect(lacking).toEqual([]);
  // 19 regions, 11 duel arenas and 3 heist maps make 33, and the base looks bring the rest. A new
  // arena changes this number.
  expect(Object.keys(ARENA_LOOKS)).toHaveLength(44);
});

it('falls back for ids from outside', () => {
  // 'constructor' is inherited by plain objects, so a lookup that did not ask for own keys would
  // take it for a map.
  for (const id of ['nowhere', 'constructor', '']) {
    expect([id, `duel_${id}`].map(lookIdOf)).toEqual(['coliseum', 'duel_neutralarena']);
  }
});

it('derives a plate arena from its base, but not its formation style', () => {
  const glacier = arenaLook('region_glacier');
  // `paintedLook` mixes the region's sunlight with a warm white, so the exact number is left open.
  // Wall and water equal mirror's because their tables copy the base map's row.
  expect(glacier).toEqual({
    ...arenaLook('mirror'),
    id: 'region_glacier',
    label: 'Glacier',
    fog: 0xb8dcf8,
    sunColor: expect.any(Number),
    ambient: 'dust',
  });
  expect(sceneryLook('duel_canyon')).toBe(sceneryLook('canyons'));
  // Nightfall is built on hollow, whose own style is 'mushroom'; the style comes from the arena's
  // `form` instead.
  expect([formationStyleOf.duel_nightfall, formationStyleOf.duel_tutorial]).toEqual(['ruin', 'granite']);
});

it.each<[LookId, string, string]>([
  ['canyons', '', '/assets/terrain/maps/canyons_ground.webp'],
  ['canyons', 'winter=1', '/assets/terrain/maps/canyons_winter_ground.webp'],
  ['santa', 'winter=1', '/assets/terrain/maps/santa_ground.webp'],
  ['region_glacier', '', '/region-plates/glacier_ground.webp'],
  ['duel_tutorial', '', '/assets/terrain/maps/trainyard_baked.webp'],
])('finds the ground of %s at ?%s', (mapId, query, url) => {
  // The address has to change first, since the ground and the winter switches are read during the
  // calls below.
  visit(query);
  expect(groundImageUrl(mapId)).toBe(url);
  expect(arenaTextureUrls(mapId, arenaLook(mapId))).toContain(url);
});

it('keeps the plain look on the textured floor, even in winter', () => {
  visit('ground=3d&winter=1');
  expect(arenaLook('canyons')).toBe(ARENA_LOOKS.canyons);
  visit('winter=1');
  expect(arenaLook('canyons').floor).toBe('snow_02');
});

it('paints the ground of a mode that is made for it, whatever the setting', () => {
  visit('ground=3d');
  const isPainted = (mode: MatchModeId) => {
    fitGroundTo(mode);
    return usesPaintedGround('coliseum');
  };
  // The order matters: 'elementwar' wins over ?ground=3d, then 'showdown' clears the flag and lets
  // the address decide again.
  expect((['elementwar', 'showdown'] as const).map(isPainted)).toEqual([true, false]);
});

it('lets force beat the address, and the address beat the season', () => {
  visit('season=2');
  expect(winterOn()).toBe(false);
  vi.stubGlobal('parent', { location });
  expect([isWinterMap('mirror'), isWinterMap('santa')]).toEqual([true, false]);
  visit('season=2&winter=0');
  expect(winterOn()).toBe(false);
  setWinterForced(true);
  expect(winterOn()).toBe(true);
});
