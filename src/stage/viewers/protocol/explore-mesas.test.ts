/*
 * Checks that `lyingWell` drops spots on stairs yet keeps more than half of a grid laid over the
 * field. The stairs are found by painting the relief on a fake canvas that records its paths, so
 * `watchPens` has to replace `document` before `paintRelief` runs.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { times } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import type { Spot } from '../../../game/meta/world/field';
import { regionField } from '../../../game/meta/world/region-field';
import { REGIONS } from '../../../game/meta/world/regions';
import { isInside } from './explore-outline';
import { lyingWell, paintRelief } from './explore-relief';

const NARROWEST_TREAD = 48;

afterEach(() => void vi.unstubAllGlobals());

/** Every path that is painted. */
function watchPens(): Spot[][] {
  // Starts with an empty path, so that a `lineTo` before the first `beginPath` has somewhere to
  // go.
  const paths: Spot[][] = [[]];
  const known: Record<string, unknown> = {
    beginPath: () => paths.push([]),
    lineTo: (x: number, y: number) => paths[paths.length - 1].push({ x, y }),
    createImageData: () => ({ data: { set() {} } }),
  };
  // Any other method does nothing and returns something that passes for a gradient; assignments
  // are accepted and forgotten.
  const pen = new Proxy(known, {
    get: (_, name: string) => known[name] ?? (() => ({ addColorStop() {} })),
    set: () => true,
  });
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) });
  return paths;
}

it('leaves no pebble on the stairs of the peaks, and most of those beside them', () => {
  const lead = { sp: 'voltfox', stage: 1, lvl: 5 } as const;
  const field = { id: 'stonepeak', ...regionField(REGIONS.stonepeak, lead, randomStream(1), 'never') };
  const paths = watchPens();
  paintRelief(field);
  // `moveTo` isn't recorded, so a tread is a path with four `lineTo` calls whose first side is
  // wide.
  const treads = paths.filter(
    (path) => path.length === 4 && Math.abs(path[1].x - path[0].x) > NARROWEST_TREAD,
  );
  const pebbles = times(75 ** 2, (index) => ({ x: 20 * (index % 75), y: 20 * Math.floor(index / 75) }));
  const isOnStairs = (spot: Spot) => treads.some((tread) => isInside(tread, spot));
  const left = lyingWell(pebbles, field);
  // The first value proves that stairs were found and hit; without it, the second could pass on an
  // empty list.
  expect([pebbles.some(isOnStairs), left.some(isOnStairs)]).toEqual([true, false]);
  expect(left.length / pebbles.length).toBeGreaterThan(0.5);
});
